#include "game/telling/cut_scenes.h"

#include "game/interface/interface.h"
#include "game/interface/views/dialog_video.h"
#include "game/level.h"
#include "game/telling/audio.h"
#include "game/telling/delays.h"

void CutScenes::Play(const std::string& video, const std::string& sound, Action end, Here here) {
  const DialogVideo* panel = level_.interface.Find<DialogVideo>();
  if (playing_ || (panel && !panel->GetDialogVideoActive().empty())) {
    constexpr double A_MOMENT = 0.1;
    return level_.delays.DelayFunc(A_MOMENT, [=, this] { Play(video, sound, end, here); });
  }
  playing_ = true;
  level_.audio.Hush();
  if (!sound.empty()) level_.audio.PlayAudio("sfx", "common/audio/" + sound);

  const Action finish = [=, this] { End(video, sound, end); };
  level_.scene.Play(video, "", finish, here);
  level_.interface.DialogVideoShow(video, {.block_input = true, .skip = finish});
}

void CutScenes::End(const std::string& video, const std::string& sound, const Action& end) {
  if (!std::exchange(playing_, false)) return;
  constexpr double SOUND_FADE = 0.2;
  level_.scene.StopPlaying(video);
  level_.interface.DialogVideoHide();
  if (!sound.empty()) level_.audio.StopAudio("sfx", "common/audio/" + sound, SOUND_FADE);
  level_.audio.VolumeFadingOff();
  if (end) end();
}
