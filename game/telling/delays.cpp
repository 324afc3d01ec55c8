#include "game/telling/delays.h"

#include "game/level.h"
#include "game/player/progress.h"
#include "game/telling/audio.h"

namespace {

constexpr const char* TIMERS = "cmn_timers";

}  // namespace

void Delays::DelayFunc(double seconds, Action action, const std::string& parent, const std::string& name) {
  const std::string timer = name.empty() ? "tmr_delayfunc_timer_" + std::to_string(++count_) : name;
  Scene& scene = level_.scene;
  scene.Create(timer, Kind::TIMER, parent.empty() ? TIMERS : parent);
  scene.StartTimer(timer, seconds, [&scene, timer, action = std::move(action)] {
    // First, so that the action may ask for the next call under the same name.
    scene.Delete(timer);
    if (action) action();
  });
}

void Delays::PlayTimer(Action action, double seconds) {
  if (!level_.scene.Exists(SHARED_TIMER)) level_.scene.Create(SHARED_TIMER, Kind::TIMER, TIMERS);
  level_.scene.StartTimer(SHARED_TIMER, seconds, std::move(action));
}

void Delays::HoldTimer(bool held) {
  if (level_.scene.Exists(SHARED_TIMER)) level_.scene.Set(SHARED_TIMER, {.active = !held});
}

void Delays::AnimPlay(const std::string& animation, Action end, const std::string& sound, Here here) {
  const Object& object = level_.scene.Get(animation, here);
  if (object.name.empty()) {
    if (end) end();
    return;
  }
  if (object.alp == 0) level_.scene.Set(animation, {.alp = 1});
  level_.scene.Play(animation, "", std::move(end), here);
  if (const std::string path = SoundPath(sound); !path.empty()) level_.audio.PlayAudio("sfx", path);
}

std::string Delays::SoundPath(const std::string& sound) const {
  const std::string common = "common/audio/";
  if (sound.empty() || sound.starts_with(common)) return sound;
  if (sound.find('/') != sound.npos) return "";
  const std::string chapter = level_.progress.Chapter();
  return common + chapter + (chapter == "level3" ? "/sfx/" : "/") + sound;
}
