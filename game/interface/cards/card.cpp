#include "game/interface/cards/card.h"

#include "game/interface/interface.h"
#include "game/level.h"
#include "game/play/input_lock.h"
#include "game/telling/audio.h"

namespace {

void PlaySound(Level& level, const char* sound) {
  if (sound) level.audio.PlayAudio("sfx", std::string("common/audio/") + sound);
}

}  // namespace

void Card::Open(Action closed) {
  EndNow();
  closed_ = std::move(closed);
  if (!std::exchange(shown_, true)) level.interface.AddIntToList(name);
  PlaySound(level, manner_.opens);
  FadeIn(scene, body_, manner_.fading, [this] { Opened(); });
}

void Card::Hide() {
  if (!std::exchange(shown_, false)) return;
  level.interface.RemoveIntFromList(name);
  PlaySound(level, manner_.closes);
  level.input_lock.CustomLock(true, name);  // no press goes through what fades
  FadeOut(scene, body_, manner_.fading, [this] { EndNow(); });
}

void Card::EndNow() {
  level.input_lock.CustomLock(false, name);
  if (const Action closed = std::exchange(closed_, {})) closed();
}
