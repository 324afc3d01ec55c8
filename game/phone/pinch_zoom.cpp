#include "game/phone/pinch_zoom.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/level.h"
#include "game/places/room.h"

namespace {

constexpr double LARGEST = 3;
constexpr Rect WIDEST_FIELD{-171, 0, 1366, 768};  // always filled by the enlarged place

}  // namespace

PinchZoom::PinchZoom(Level& level) : level_(level), subscriptions_(level.engine.messages) {
  subscriptions_.On("Event_Pinch", [this](const Value& pinch) {
    Pinch({Read(pinch, "x", 0.0), Read(pinch, "y", 0.0)}, Read(pinch, "factor", 1.0),
          {Read(pinch, "dx", 0.0), Read(pinch, "dy", 0.0)});
  });
  subscriptions_.On("Command_Level_SetZoom", [this](const Value& command) {
    is_allowed_ = Read(command, "zoom", false);
    if (!is_allowed_) Reset();
  });
  subscriptions_.On("Command_Level_ResetZoomHO", [this](const Value&) { Reset(); });
}

void PinchZoom::EnableZoom(bool on) {
  const Device& device = level_.engine.device;
  if (!device.IsPhone() || device.tablet)
    level_.engine.messages.Send("Command_Level_SetZoom", {{"zoom", on}});
}

void PinchZoom::EnableHoZoom(const std::string& object, bool on, bool only_object) {
  if (only_object) level_.engine.messages.Send("Command_Level_SetZoom", {{"zoom", false}});
  if (level_.engine.device.IsPhone() && level_.scene.Exists(object))
    level_.scene.Set(object, {.candrag = on, .canzoom = on});
}

void PinchZoom::Pinch(Vec point, double factor, Vec moved) {
  const std::string target = TargetAt(point);
  if (target.empty() || !level_.engine.device.multi_touch) return;
  Scene& scene = level_.scene;
  if (target != enlarged_) {
    Reset();
    const Object& object = scene.Get(target);
    enlarged_ = target, home_ = {object.x, object.y}, home_scale_ = object.scale_x;
  }
  const Object& object = scene.Get(target);
  const double scale = std::clamp(object.scale_x * factor, home_scale_, home_scale_ * LARGEST);
  if (scale <= home_scale_) return Reset();

  // What lies between the fingers goes with them.
  const Vec centre = scene.FromField(object.parent->name, point),
            before = scene.FromField(object.parent->name, point - moved);
  Vec place = centre - (before - Vec{object.x, object.y}) * (scale / object.scale_x);
  if (target == level_.room.GetCurrent()) {
    const auto fill = [scale](double at, double start, double length) {
      return std::clamp(at, (start + length) * (1 - scale), start * (1 - scale));
    };
    place = {fill(place.x, WIDEST_FIELD.x, WIDEST_FIELD.w), fill(place.y, WIDEST_FIELD.y, WIDEST_FIELD.h)};
  }
  scene.Set(target, {.x = place.x, .y = place.y, .scale = scale});
}

// The thing under the fingers that may be enlarged by itself, or else the place.
std::string PinchZoom::TargetAt(Vec point) const {
  const std::string hit = level_.engine.input.ObjectAt(point);
  for (const Object* object = level_.scene.Find(hit); object; object = object->parent) {
    if (object->canzoom) return object->name;
  }
  return is_allowed_ ? level_.room.GetCurrent() : "";
}

void PinchZoom::Reset() {
  if (!enlarged_.empty() && level_.scene.Exists(enlarged_))
    level_.scene.Set(enlarged_, {.x = home_.x, .y = home_.y, .scale = home_scale_});
  enlarged_.clear();
}
