#include "game/places/prefetch.h"

#include "engine/engine.h"
#include "game/game.h"
#include "game/level.h"

namespace {

void Collect(const Object& object, const Pictures& pictures, std::vector<std::string>& paths) {
  if (!object.visible) return;
  if (!object.picture.empty()) paths.push_back(pictures.Frame(object.picture, object.frame));
  for (const Object* child : object.children) Collect(*child, pictures, paths);
}

}  // namespace

void Prefetch(Level& level, const std::string& root) {
  const Object* object = level.scene.Find(root);
  if (!object || !level.game.has_window) return;
  std::vector<std::string> paths;
  Collect(*object, level.engine.pictures, paths);
  level.engine.pictures.Prefetch(paths);
}
