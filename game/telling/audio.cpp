#include "game/telling/audio.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/level.h"
#include "game/telling/delays.h"

namespace {

constexpr const char* FOLDER = "assets/levels/";
constexpr const char* MUSIC_TIMER = "tmr_mus_env";
constexpr double AMBIENT_FADE = 2;
constexpr double SHORTEST_PAUSE = 5, LONGEST_PAUSE = 30;  // between two calls
constexpr std::size_t MOST_CALLS = 6;
constexpr double SHORTEST_TRACK = 10;  // a track that is not there is a while of silence

const std::map<std::string, Channel> CHANNELS = {{"sfx", Channel::SFX},
                                                 {"env", Channel::ENV},
                                                 {"mus", Channel::SOUNDTRACK},
                                                 {"mus_env", Channel::SOUNDTRACK},
                                                 {"voc", Channel::VOICE}};

// What the sliders of the options play while they are moved; the room's own sounds go on under it.
bool IsVolumeTest(const std::string& path) { return path.starts_with("common/ad_temp_"); }

// What one hears of each channel while somebody speaks, for the volumes that the player has set.
struct Levels {
  double voice, music, ambience;
};

Levels SpeechLevels(const Levels& set) {
  constexpr double SILENT = 0.15, NEAR = 0.3, FAR = 0.9;
  const double lead = set.voice - set.music;
  if (set.music <= SILENT || set.voice <= SILENT || lead >= FAR) return set;
  const double reach = lead < NEAR ? NEAR : FAR;
  const double ambience = set.voice - set.ambience < reach ? 0.6 : set.ambience;
  return lead < NEAR ? Levels{0.7, 0.2, ambience} : Levels{0.8, 0.3, ambience};
}

}  // namespace

Audio::Audio(Level& level, Sound& sound)
    : level_(level), sound_(sound), dice_(level.engine.device.Random(1, 1'000'000)) {}

Audio::~Audio() { VolumeFadingOff(); }

void Audio::PlayAudio(const std::string& channel, const std::string& path, bool loop, double fade) {
  if (!CHANNELS.contains(channel)) return;
  std::vector<std::string>& playing = playing_[channel];
  if (loop && std::find(playing.begin(), playing.end(), path) != playing.end()) return;
  if (channel == "env" && !IsVolumeTest(path)) StopAllEnv();
  if (channel == "mus" && !IsVolumeTest(path)) StopAllMus();
  Start(channel, path, loop, fade);
}

void Audio::Start(const std::string& channel, const std::string& path, bool loop, double fade) {
  sound_.Play(FOLDER + path, CHANNELS.at(channel), loop, fade);
  if (channel != "sfx") playing_[channel].push_back(path);
  if (channel == "env" && !std::exchange(calls_, true)) WaitForCall();
}

void Audio::StopAudio(const std::string& channel, const std::string& path, double fade) {
  std::erase(playing_[channel], path);
  sound_.Stop(FOLDER + path, fade);
}

void Audio::StopAll(const std::string& channel, const std::vector<std::string>& except, double fade) {
  std::erase_if(playing_[channel], [&](const std::string& path) {
    const bool stays = std::find(except.begin(), except.end(), path) != except.end();
    if (!stays) sound_.Stop(FOLDER + path, fade);
    return !stays;
  });
}

void Audio::StopAllEnv(const std::string& except, double fade) { StopAll("env", {except}, fade); }

void Audio::StopAllMus(const std::string& except) {
  StopAll("mus", {except});
  StopMusEnv();
}

void Audio::StopAllVoc(const std::string& except) { StopAll("voc", {except}); }

void Audio::EnvPlay(const std::vector<std::string>& paths, double fade) {
  StopAll("env", paths);
  for (const std::string& path : paths) {
    const std::vector<std::string>& playing = playing_["env"];
    if (std::find(playing.begin(), playing.end(), path) == playing.end()) Start("env", path, true, fade);
  }
}

// --- Calls

void Audio::WaitForCall() {
  const double seconds = std::uniform_real_distribution(SHORTEST_PAUSE, LONGEST_PAUSE)(dice_);
  level_.delays.DelayInBackground(
      seconds, [this] { Call(); }, "");
}

void Audio::Call() {
  std::vector<std::string> calls;
  for (const std::string& ambience : playing_["env"]) {
    const auto call = [&](int number) { return ambience + "." + std::to_string(number); };
    for (int number = 1; sound_.Length(FOLDER + call(number)) > 0; ++number) calls.push_back(call(number));
  }
  // Where there are few, the die has sides for silence, so that each is as rare.
  const std::size_t drawn =
      std::uniform_int_distribution<std::size_t>(1, std::max(calls.size(), MOST_CALLS))(dice_);
  if (drawn <= calls.size()) Start("env", calls[drawn - 1], false, 0);
  WaitForCall();
}

// --- Ambient music

void Audio::PlayMusEnv(const std::string& path, bool loop) {
  if (!sound_.HasDevice()) return;
  const std::string track = path.empty() ? DrawAmbientTrack() : path;
  if (!path.empty()) last_track_ = 0;
  StopMusEnv();
  Start("mus_env", track, loop, 0);
  if (loop) return;
  level_.delays.DelayFunc(
      std::max(sound_.Length(FOLDER + track), SHORTEST_TRACK), [this] { PlayMusEnv(); },
      Scene::INTERFACE,  // music goes on while the level stands still
      MUSIC_TIMER);
}

std::string Audio::DrawAmbientTrack() {
  int track = last_track_;
  while (track == last_track_) track = std::uniform_int_distribution(1, level_.plan.ambient_tracks)(dice_);
  last_track_ = track;
  return "common/audio/mus_env/aud_track" + std::to_string(track) + "_mus_env";
}

void Audio::StopMusEnv() {
  if (level_.scene.Exists(MUSIC_TIMER)) level_.scene.Delete(MUSIC_TIMER);
  for (const std::string& track : std::exchange(playing_["mus_env"], {}))
    sound_.Stop(FOLDER + track, AMBIENT_FADE);
}

void Audio::PlayMainTheme() { PlayAudio("mus", "common/audio/aud_maintheme_mus", true); }

// --- Speech

void Audio::VolumeFadingOn() {
  const Levels set{sound_.Volume(Channel::VOICE), sound_.Volume(Channel::SOUNDTRACK),
                   sound_.Volume(Channel::ENV)};
  const Levels heard = SpeechLevels(set);
  const auto change = [this](Channel channel, double from, double to) {
    sound_.SetFactor(channel, from > 0 ? to / from : 1);
  };
  change(Channel::VOICE, set.voice, heard.voice);
  change(Channel::SOUNDTRACK, set.music, heard.music);
  change(Channel::ENV, set.ambience, heard.ambience);
}

void Audio::VolumeFadingOff() {
  for (const Channel channel : {Channel::VOICE, Channel::SOUNDTRACK, Channel::ENV})
    sound_.SetFactor(channel, 1);
}

void Audio::Hush(const std::string& music) {
  sound_.SetFactor(Channel::ENV, 0);
  StopAllMus();
  if (!music.empty()) Start("mus", music, false, 0);
}
