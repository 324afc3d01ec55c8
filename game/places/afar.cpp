#include "game/places/afar.h"

#include "game/level.h"
#include "game/names.h"
#include "game/places/events.h"

namespace {

constexpr std::string_view AFAR = "_afar";

// Nothing of the copy can be taken, so it must not draw the eye. The glow of a hint would never fade in it.
void DeleteSparkles(Scene& scene, const std::string& object) {
  if (GetObjectPrefix(object) == "gfx" || object.starts_with("obj_hint_")) return scene.Delete(object);
  for (const std::string& child : scene.Children(object)) DeleteSparkles(scene, child);
}

}  // namespace

void ShowZoneFromAfar(Level& level, const std::string& zone) {
  const std::string stem = "obj_" + GetObjectName(zone), suffix(AFAR);
  const std::string things = stem + "_things", place = stem + suffix;
  if (!level.scene.Exists(place)) return;
  // After a reload the zone still lies as on the first day.
  level.events.CallRoomEventHandlers(zone);
  level.scene.Clone(things, suffix, place);
  level.scene.Set(place, {.input = false});
  DeleteSparkles(level.scene, place);
}

void ShowZonesFromAfar(Level& level, const std::string& room) {
  for (const std::string& child : level.scene.Children(room)) {
    if (child.ends_with(AFAR)) {
      ShowZoneFromAfar(level, "zz_" + GetObjectName(child.substr(0, child.size() - AFAR.size())));
    } else {
      // The place of a copy may lie in a group that is tinted or hidden as a whole.
      ShowZonesFromAfar(level, child);
    }
  }
}
