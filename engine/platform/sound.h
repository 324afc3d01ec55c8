// Sounds by path on four channels. A missing file is silence.
//
// What plays is kept here by the clock of the game, from the lengths of the files, so that the game runs the
// same way with a speaker and without one.
#pragma once

#include <array>
#include <functional>
#include <map>
#include <string>
#include <vector>

class Speaker;

enum class Channel { SFX, ENV, SOUNDTRACK, VOICE };

class Sound {
 public:
  Sound(Speaker& speaker, std::string folder) : speaker_(speaker), folder_(std::move(folder)) {}

  void Play(const std::string& path, Channel channel, bool loop = false, double fade = 0);
  // Every playing copy of the path.
  void Stop(const std::string& path, double fade = 0);
  void StopChannel(Channel channel, double fade = 0);
  void StopAll();
  // Pauses and resumes what plays now. What starts during a pause is heard.
  void PauseAll(bool paused);
  // Silence while nobody looks at the window; whatever was paused before stays so after it.
  void Hold(bool on);
  // A looped sound plays until it is stopped, also when its file is missing. One that fades out has stopped.
  bool IsPlaying(const std::string& path) const;

  void SetVolume(Channel channel, double volume);  // 0 to 1
  double Volume(Channel channel) const { return volumes_[int(channel)]; }
  // A change on top of that for a while, as when music steps back behind speech; 1 for none.
  void SetFactor(Channel channel, double factor);
  // What comes out of both.
  double HeardVolume(Channel channel) const;
  bool HasDevice() const;
  // The length of the file in seconds, 0 when it is missing.
  double Length(const std::string& path) { return Find(path).seconds; }

  void Step(double seconds);

  // Hears every sound that starts, and whether its file is there.
  std::function<void(const std::string& path, Channel channel, bool exists)> on_play;

 private:
  struct File {
    std::string name;  // empty for a missing one
    double seconds = 0;
  };
  struct Playing {
    std::string path;
    Channel channel;
    int voice;  // of the speaker, 0 for none
    bool loop;
    double left;   // seconds, for a sound that is not looped
    double level;  // of the fade, 0 to 1
    double slope;  // change of the level per second
    bool paused = false;
  };
  const File& Find(const std::string& path);
  double Loudness(const Playing& playing) const { return playing.level * HeardVolume(playing.channel); }
  void Update(Channel channel);
  void StopSome(const std::function<bool(const Playing&)>& chosen, double fade);
  void RemoveEnded();

  Speaker& speaker_;
  std::string folder_;
  std::map<std::string, File> files_;
  std::vector<Playing> playing_;
  std::array<double, 4> volumes_{1, 1, 1, 1}, factors_{1, 1, 1, 1};
};
