#include "game/interface/inventory/pickup.h"

#include "game/interface/interface.h"
#include "game/level.h"
#include "game/places/navigation.h"

namespace {

constexpr double FLASH_SECONDS = 1.666, LEAVE_SECONDS = 0.25;

std::string CarrierOf(const std::string& object) { return "obj_pickup_" + object; }

// A group in the layer, at the object's place, in which things look as they do where the object hangs.
void CreateCarrier(Scene& scene, const std::string& carrier, const std::string& object,
                   const std::string& layer) {
  const std::string space = scene.Parent(object);
  const auto in_layer = [&](Vec point) { return scene.FromField(layer, scene.ToField(space, point)); };
  const Vec origin = in_layer({0, 0}), across = in_layer({1, 0}) - origin, down = in_layer({0, 1}) - origin;
  const Vec at = scene.PositionIn(object, layer);
  scene.Create(carrier, Kind::GROUP, layer);
  scene.Set(carrier, {.x = at.x,
                      .y = at.y,
                      .scale_x = Length(across),
                      .scale_y = Length(down),
                      .ang = std::atan2(across.y, across.x),
                      .input = false});
}

// A burst of stars in the carrier.
void Glitter(Scene& scene, const std::string& carrier, const std::string& suffix) {
  for (const char* light : {"anm_int_effects_find", "pfx_int_effects_find"})
    scene.Clone(light, suffix, carrier);
  scene.Play("anm_int_effects_find" + suffix);
}

}  // namespace

void PickUp(Level& level, const std::string& object, double seconds, Action end, Here here) {
  Scene& scene = level.scene;
  const std::string carrier = CarrierOf(object);
  if (scene.Exists(object)) {
    CreateCarrier(scene, carrier, object, Interface::TOP);
    scene.Attach(object, carrier);
    scene.Set(object, {.x = 0, .y = 0, .input = false});
    Glitter(scene, carrier, "_" + object);
  }
  scene.Animate(
      carrier, Track::ALPHA, {{0, 1}, {seconds / 2, 1}, {seconds, 0}},
      [&scene, carrier, end = std::move(end)] {
        if (scene.Exists(carrier)) scene.Delete(carrier);
        if (end) end();
      },
      here);
}

void LeaveBehind(Scene& scene, const std::string& object) {
  const std::string carrier = CarrierOf(object);
  if (!scene.Exists(carrier)) return;
  scene.Animate(carrier, Track::ALPHA, {{LEAVE_SECONDS, 0}}, [&scene, carrier] { scene.Delete(carrier); });
}

void FlashOver(Level& level, const std::string& object, Action end, Here here) {
  Scene& scene = level.scene;
  const std::string suffix = "_" + object, carrier = "obj_flash" + suffix, copy = object + "_effect";
  scene.Set(object, {.input = false}, here);
  // In the place itself, so that it does not outlast that on the screen.
  CreateCarrier(scene, carrier, object, level.navigation.PlaceAround(object));
  scene.Clone(object, "_effect", carrier, here);
  scene.Set(copy, {.x = 0, .y = 0});
  Glitter(scene, carrier, suffix);
  scene.Animate(carrier, Track::ALPHA, {{0, 1}, {FLASH_SECONDS, 0}}, [&scene, carrier, end = std::move(end)] {
    scene.Delete(carrier);
    if (end) end();
  });
}
