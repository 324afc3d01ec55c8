#include "levels/level1/rm_villageplace/shadows.h"

#include "game/content/director.h"
#include "game/content/steps.h"
#include "game/level.h"

namespace level1 {
namespace {

constexpr Name SHADOWS = "obj_villageplace_shadows", TIMER = "tmr_villageplace_shadow";
constexpr Name UNLESS_CHOSEN = "snakes", THOUGHT = "bbt_villageplace_ghost_in_fog";
constexpr double CROSSING = 5, STRIDE = 0.25;

double SecondsBetween(const std::string& phobia) {
  return phobia == "rats" ? 33.2 : phobia == "insects" ? 21.18 : 20;
}

Steps Cross(const std::string& phobia) {
  const std::string shadow = "spr_villageplace_shadow_" + phobia, picture = "shadow_" + phobia;
  const Steps strides = {ChangePicture(shadow, picture + "-b"), Wait(STRIDE), ChangePicture(shadow, picture),
                         Wait(STRIDE)};
  return {PlaySound("aud_shadow_" + phobia), Show(shadow),
          Together({Animate(SHADOWS, Track::X, {{0, 300}, {CROSSING, 720}}),
                    Animate(SHADOWS, Track::ALPHA, {{1, 0.9}, {CROSSING - 1, 0.9}, {CROSSING, 0}}),
                    Repeat(int(CROSSING / STRIDE / 2), strides)})};
}

}  // namespace

ShadowsInTheFog::ShadowsInTheFog(Place& place)
    : Actor(place),
      haunted_({"dlg_ghost2", Not("win_memoriesdeath")}),
      going_by_(ByPhobia(Fear::CREATURES, UNLESS_CHOSEN, Cross)) {
  place.Mention({going_by_, Say(THOUGHT)});
}

void ShadowsInTheFog::Refresh() {
  const bool haunted = haunted_(level);
  if (std::exchange(was_haunted_, haunted) || !haunted || !place.IsShown()) return;
  is_news_ = true;
  WaitForNext();
}

void ShadowsInTheFog::PreOpen() {
  if (haunted_(level)) WaitForNext();
}

// The one timer hangs in the room: a new visit starts it afresh, and it stands still while the player is away.
void ShadowsInTheFog::WaitForNext() {
  const std::string phobia = MainPhobia(level.progress, Fear::CREATURES, std::string(UNLESS_CHOSEN));
  scene.StartBackgroundTimer(TIMER, SecondsBetween(phobia), [this] { GoBy(); });
}

void ShadowsInTheFog::GoBy() {
  if (!haunted_(level)) return;
  WaitForNext();
  // Behind a close-up or a talk nobody would see it.
  if (level.director.Front() != &place || level.stage.IsBusy()) return;
  const Cue cue{.level = level, .clock = place.Root()};
  cue.Run({going_by_});
  if (std::exchange(is_news_, false)) cue.Run({Wait(CROSSING / 2), Say(THOUGHT)});
}

}  // namespace level1
