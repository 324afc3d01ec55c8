// The sounds of the game, by channel: "sfx", "env", "mus", "mus_env" and "voc".
#pragma once

#include <string>

class Level;

class Audio {
 public:
  explicit Audio(Level& level) : level_(level) {}

  // The path is relative to "assets/levels/".
  void PlayAudio(const std::string& channel, const std::string& path, bool loop = false, double fade = 0);
  void StopAudio(const std::string& channel, const std::string& path, double fade = 0);

 private:
  Level& level_;
};
