#include "levels/menu/rm_extra/miniature.h"

#include <pugixml.hpp>
#include <utility>

#include "engine/scene/scenefile.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/afar.h"

namespace {

// Nothing here can be clicked, so nothing sparkles. And where a collectible lies is for the player to find out.
void DeleteLures(Scene& scene, const std::string& object) {
  if (GetObjectPrefix(object) == "gfx" || object.ends_with("_glimmer") ||
      object.find("_collect") != object.npos)
    return scene.Delete(object);
  for (const std::string& child : scene.Children(object)) DeleteLures(scene, child);
}

}  // namespace

void ShowMiniature(Level& level, const std::string& group, const std::string& chapter,
                   const std::string& room) {
  for (const std::string& child : level.scene.Children(group)) level.scene.Delete(child);
  const auto leave_out = [](pugi::xml_node) {};
  const auto usual = std::exchange(level.scene_file.expansions["moment"], leave_out);
  level.scene_file.Load("assets/levels/" + chapter + "/" + room + "/scene.xml", group);
  level.scene_file.expansions["moment"] = usual;
  ShowZonesFromAfar(level, room);
  // The close-ups and films have come along.
  for (const std::string& child : level.scene.Children(group)) {
    if (child != room) level.scene.Delete(child);
  }
  DeleteLures(level.scene, room);
}
