#include "game/places/module.h"

#include "engine/engine.h"
#include "game/level.h"
#include "game/player/modes.h"

void Module::Carry(const std::string& object, Carrying carrying, Here here) {
  ::Carry(level.scene, level.engine.input, object, std::move(carrying), here);
  level.scene.Bind(
      object, On::ENTER, [this] { level.modes.SetCursor("CURSOR_GET"); }, here);
  level.scene.Bind(
      object, On::LEAVE, [this] { level.modes.SetCursor("CURSOR_DEFAULT"); }, here);
}

bool Module::Overlap(Name one, Name other) const { return level.engine.input.Overlap(one, other); }
