#include "levels/menu/rm_extra/miniature.h"

#include "engine/scene/scenefile.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/afar.h"

namespace {

// What a room's rows would hide or move: scene data that holds several moments at once, and what covers the view.
const std::pair<std::string, std::string> LEFT_OUT[] = {
    {"rm_nearlake", "obj_nearlake_scene_2"},       {"rm_nearlake", "obj_nearlake_scene_3"},
    {"rm_nearlake", "obj_nearlake_scene_1"},       {"rm_nearlake", "obj_nearlake_fail_anims"},
    {"rm_inchapel", "obj_inchapel_window_glitch"}, {"rm_inhospital", "anm_inhospital_flashlight"}};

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
  ClearMiniature(level, group);
  level.scene_file.Load("assets/levels/" + chapter + "/" + room + "/scene.xml", group);
  ShowZonesFromAfar(level, room);
  // The close-ups and films have come along.
  for (const std::string& child : level.scene.Children(group)) {
    if (child != room) level.scene.Delete(child);
  }
  DeleteLures(level.scene, room);
  for (const auto& [its_room, object] : LEFT_OUT) {
    if (its_room == room) level.scene.Delete(object);
  }
}

void ClearMiniature(Level& level, const std::string& group) {
  for (const std::string& child : level.scene.Children(group)) level.scene.Delete(child);
}
