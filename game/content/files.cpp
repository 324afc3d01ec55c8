#include "game/content/files.h"

#include "engine/engine.h"
#include "game/level.h"

namespace {

const std::string SOUNDS = "common/audio/";

bool Exists(const Level& level, const std::string& path) {
  return level.engine.sound.Length("assets/levels/" + path) > 0;
}

}  // namespace

std::string PicturePath(const Level& level, const std::string& object, const std::string& picture) {
  if (picture.starts_with("assets/")) return picture;
  const std::string& source = level.scene.Get(object).source;
  return source.substr(0, source.rfind('/') + 1) + picture;
}

std::string SoundPath(const Level& level, const std::string& sound) {
  const std::string own = SOUNDS + level.plan.name + "/" + sound;
  return Exists(level, own) ? own : SOUNDS + sound;
}

bool HasSound(const Level& level, const std::string& sound) { return Exists(level, SoundPath(level, sound)); }
