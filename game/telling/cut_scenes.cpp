#include "game/telling/cut_scenes.h"

#include "engine/engine.h"
#include "game/interface/interface.h"
#include "game/interface/views/film_screen.h"
#include "game/level.h"
#include "game/telling/audio.h"

namespace {

constexpr const char* MUSIC = "mus";
const std::string AUDIO = "common/audio/";

// It has the name of the storyboard, and lies beside it.
std::string MusicOf(const Object& video, Sound& sound) {
  const bool exists = !video.story.empty() && sound.Length(video.story) > 0;
  return exists ? video.story.substr(std::string_view("assets/levels/").size()) : "";
}

}  // namespace

void CutScenes::Play(const std::string& video, const Screening& screening, Action end, Here here) {
  auto* screen = level_.interface.Find<FilmScreen>();
  if (screen && !screen->GetDialogVideoActive().empty())
    return screen->WhenGone([=, this] { Play(video, screening, end, here); });
  playing_ = true;
  level_.interface.BBTHide();
  const std::string music = MusicOf(level_.scene.Get(video), level_.engine.sound);
  level_.audio.Hush(music);
  if (!music.empty()) heard_.emplace_back(MUSIC, music);
  for (const std::string& sound : screening.sounds) Sound("sfx", sound);
  Sound("voc", screening.voice);
  if (!screening.plays_on.empty()) level_.audio.PlayAudio("voc", AUDIO + screening.plays_on);
  shots_begun_ = 0;
  level_.scene.EveryFrame(
      video, [this, video](double) { SoundShots(video); }, here);

  const Action finish = [=, this] { End(video, end); };
  level_.scene.Play(video, "", finish, here);
  level_.interface.DialogVideoShow(video, {.block_input = true, .skip = finish});
}

void CutScenes::Sound(const std::string& channel, const std::string& name) {
  if (name.empty()) return;
  heard_.emplace_back(channel, AUDIO + name);
  level_.audio.PlayAudio(channel, heard_.back().second);
}

// By the video's own time, so that the sounds keep their places when it is paused.
void CutScenes::SoundShots(const std::string& video) {
  const Object& object = level_.scene.Get(video);
  const Storyboard& board = level_.engine.storyboards.Get(object.story);
  double part = 0;
  const Shot* now = board.At(object.played, part);
  for (; now && board.shots.data() + shots_begun_ <= now; ++shots_begun_) {
    for (const std::string& sound : board.shots[shots_begun_].sounds) Sound("sfx", sound);
  }
}

void CutScenes::End(const std::string& video, const Action& end) {
  if (!std::exchange(playing_, false)) return;
  constexpr double SOUND_FADE = 0.2, MUSIC_FADE = 1;
  level_.scene.StopPlaying(video);
  if (level_.scene.Exists(video)) level_.scene.EveryFrame(video, {});
  level_.interface.DialogVideoHide();
  for (const auto& [channel, path] : std::exchange(heard_, {}))
    level_.audio.StopAudio(channel, path, channel == MUSIC ? MUSIC_FADE : SOUND_FADE);
  level_.audio.VolumeFadingOff();
  if (end) end();
}
