#include "levels/level1/rm_villageplace/shadows.h"

#include "game/content/steps.h"
#include "game/interface/overlays.h"
#include "game/level.h"

namespace level1 {
namespace {

constexpr Name SHADOWS = "obj_villageplace_shadows", TIMER = "tmr_villageplace_shadow";
constexpr Name UNLESS_CHOSEN = "snakes", THOUGHT = "bbt_villageplace_ghost_in_fog";
constexpr double CROSSING = 5, STRIDE = 0.25, AGAIN = 3;

double SecondsUntil(const std::string& phobia) {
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
  thinks_ = true;
  ComeBy();
}

void ShadowsInTheFog::PreOpen() {
  if (haunted_(level)) ComeBy();
}

// The one timer hangs in the room: a new visit starts it afresh, and it stands still while the player is away.
void ShadowsInTheFog::ComeBy() {
  ComeByIn(SecondsUntil(MainPhobia(level.progress, Fear::CREATURES, std::string(UNLESS_CHOSEN))));
}

void ShadowsInTheFog::ComeByIn(double seconds) {
  scene.StartBackgroundTimer(TIMER, seconds, [this] {
    if (!haunted_(level)) return;
    // Behind a talk or a memory nobody would see it.
    if (!level.overlays.MayLeave()) return ComeByIn(AGAIN);
    if (std::exchange(thinks_, false)) level.stage.PlayBeside({Say(THOUGHT)});
    Cue{.level = level, .clock = place.Root()}.Run({going_by_});
  });
}

}  // namespace level1
