// The sounds of the game, by channel:
//
//   "sfx"      effects, played once and forgotten
//   "env"      the ambience of a place: a new one takes the old one's place, unless a set is asked for
//   "mus"      named music; a new track ends the old one and the ambient music
//   "mus_env"  the ambient music, track after track
//   "voc"      voices
//
// Paths are relative to "assets/levels/". What the level started is remembered, so that it can be stopped
// later.
//
// An ambience may have calls, as a crow in the wind: "aud_yard_env.1", "aud_yard_env.2" and so on are heard now and
// then while it plays.
#pragma once

#include <map>
#include <random>
#include <string>
#include <vector>

#include "engine/scene/scene.h"

class Level;
class Sound;

class Audio {
 public:
  static constexpr double STOP_FADE = 0.5;

  Audio(Level& level, Sound& sound);
  ~Audio();

  // A loop that already plays goes on as it is.
  void PlayAudio(const std::string& channel, const std::string& path, bool loop = false, double fade = 0);
  void StopAudio(const std::string& channel, const std::string& path, double fade = 0);
  void StopAllEnv(const std::string& except = "", double fade = STOP_FADE);
  void StopAllMus(const std::string& except = "");
  void StopAllVoc(const std::string& except = "");
  // Makes these the ambience: stops the others and starts what is missing.
  void EnvPlay(const std::vector<std::string>& paths, double fade = 0);

  // Without a path the ambient music of the chapter, at random and never the same track twice in a row. With
  // one that track first, or again and again.
  void PlayMusEnv(const std::string& path = "", bool loop = false);
  void StopMusEnv();
  // The menu's music, again and again.
  void PlayMainTheme();

  // While somebody speaks, music and ambience step back. Over the volumes that the player has set, which stay
  // as they are.
  void VolumeFadingOn();
  void VolumeFadingOff();
  // For a film, which has sounds of its own, and music if there is a path. After VolumeFadingOff the ambience is heard
  // again; music there is when somebody starts it.
  void Hush(const std::string& music = "");

 private:
  void Start(const std::string& channel, const std::string& path, bool loop, double fade);
  void StopAll(const std::string& channel, const std::vector<std::string>& except, double fade = STOP_FADE);
  std::string DrawAmbientTrack();
  void WaitForCall();
  void Call();

  Level& level_;
  Sound& sound_;
  std::map<std::string, std::vector<std::string>> playing_;  // by channel, in the order of starting
  int last_track_ = 0;                                       // of the ambient music
  bool calls_ = false;
  std::minstd_rand dice_;  // its own: how long a track is must not decide what a puzzle looks like
};
