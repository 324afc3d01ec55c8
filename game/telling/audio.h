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
#pragma once

#include <map>
#include <string>
#include <vector>

class Level;
class Sound;

class Audio {
 public:
  Audio(Level& level, Sound& sound) : level_(level), sound_(sound) {}
  ~Audio();

  // A loop that already plays goes on as it is.
  void PlayAudio(const std::string& channel, const std::string& path, bool loop = false, double fade = 0);
  void StopAudio(const std::string& channel, const std::string& path, double fade = 0);
  void StopAllEnv(const std::string& except = "");
  void StopAllMus(const std::string& except = "");
  void StopAllVoc(const std::string& except = "");
  // Makes these the ambience: stops the others and starts what is missing.
  void EnvPlay(const std::vector<std::string>& paths, double fade = 0);

  // Without a path the ambient music of the chapter, at random and never the same track twice in a row. With
  // one that track first, or again and again.
  void PlayMusEnv(const std::string& path = "", bool loop = false);
  void StopMusEnv();

  // While somebody speaks, music and ambience step back. Over the volumes that the player has set, which stay
  // as they are.
  void VolumeFadingOn();
  void VolumeFadingOff();
  // For a film, which has sounds of its own: music and ambience go on unheard, until VolumeFadingOff.
  void Hush();

 private:
  void Start(const std::string& channel, const std::string& path, bool loop, double fade);
  void StopAll(const std::string& channel, const std::vector<std::string>& except);
  void EndAmbientTrack();
  std::string DrawAmbientTrack();

  Level& level_;
  Sound& sound_;
  std::map<std::string, std::vector<std::string>> playing_;  // by channel, in the order of starting
  int last_track_ = 0;                                       // of the ambient music
};
