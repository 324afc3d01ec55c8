#include "levels/menu/rm_extra/miniature.h"

#include <pugixml.hpp>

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
  // Nothing happens here, and no way leads out.
  const auto usual = level.scene_file.expansions;
  for (const char* element : {"moment", "way_back"})
    level.scene_file.expansions[element] = [](pugi::xml_node) {};
  level.scene_file.Load("assets/levels/" + chapter + "/" + room + "/scene.xml", group);
  level.scene_file.expansions = usual;
  ShowZonesFromAfar(level, room);
  // The close-ups and films have come along.
  for (const std::string& child : level.scene.Children(group)) {
    if (child != room) level.scene.Delete(child);
  }
  DeleteLures(level.scene, room);
}
