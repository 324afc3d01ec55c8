/*
 * Turns channel names into channels of the engine and puts "assets/levels/" before the paths.
 */
#include "game/core/audio.h"

#include "engine/engine.h"
#include "game/framework/level.h"

namespace {

Channel ChannelOf(const std::string& name) {
  if (name == "env" || name == "mus_env") return Channel::ENV;
  if (name == "mus") return Channel::SOUNDTRACK;
  // A name not listed counts as an effect.
  return name == "voc" ? Channel::VOICE : Channel::SFX;
}

}  // namespace

void Audio::PlayAudio(const std::string& channel, const std::string& path, bool loop, double fade) {
  level_.engine.sound.Play("assets/levels/" + path, ChannelOf(channel), loop, fade);
}

// Only the path picks the sound, so it must equal the one played.
void Audio::StopAudio(const std::string& /*channel*/, const std::string& path, double fade) {
  level_.engine.sound.Stop("assets/levels/" + path, fade);
}
