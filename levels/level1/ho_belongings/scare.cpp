#include "levels/level1/ho_belongings/scare.h"

#include "engine/engine.h"
#include "game/content/director.h"
#include "game/content/rows/shared.h"
#include "game/level.h"
#include "game/names.h"
#include "game/player/progress.h"
#include "game/telling/delays.h"

namespace {

constexpr const char* EVENT = "see_scare2";
constexpr const char *SCARE = "obj_belongings_scare", *FIGURE = "obj_belongings_figure";
constexpr const char *FACE = "spr_belongings_figure", *TEETH = "spr_belongings_teeth";
constexpr const char* HAND = "spr_belongings_hand";
constexpr const char* TIMER = "tmr_belongings_scare2";

constexpr int CIRCLES = 6;
constexpr double CIRCLE_SECONDS = 1.6, BITE_SECONDS = 2.62;
constexpr Vec HAND_AWAY{-230, 520}, HAND_BITTEN{14, 44};

constexpr Numbered Circle{"spr_belongings_circle"};

Step Wear(const std::string& object, const std::string& look) {
  return ByPhobia(Fear::FIGURES, "clowns",
                  [&](const std::string& fear) -> Steps { return {ChangePicture(object, fear + look)}; });
}

Steps Leap() {
  return {PlaySound("aud_anim_scr_doll_oldkitchen"),
          Together({Shake("spr_belongings_closed_backpack", 6, 0.6), Shake("obj_belongings_inside", 6, 0.6)}),
          Wear(FACE, ""),
          Hide(TEETH),
          Put(HAND, {.x = HAND_AWAY.x, .y = HAND_AWAY.y, .alp = 0}),
          Put(FIGURE, {.x = 512, .y = 380, .scale = 0.2, .ang = 0}),
          Together({Fade(SCARE, 1, 0.1), Shake("obj_belongings_ground", 14, 0.5),
                    Animate(FIGURE, Track::SCALE, {{0.14, 1.7}, {0.4, 1.6}, {0.9, 1, Curve::EASE_IN_OUT}})}),
          Sway(FIGURE, Track::ANGLE, -0.04, 0.04, 1.8),
          Tell("bbt_belongings_see_spook2")};
}

Steps Bite() {
  return {
      PlaySound("aud_doll_attack_belongings"),
      Wear(FACE, "-bite"),
      Wear(TEETH, "-teeth"),
      Together({Fade(HAND, 1, 0.1), Move(HAND, HAND_BITTEN, 0.3, Curve::EASE_IN)}),
      Show(TEETH),
      Together({Animate(FIGURE, Track::SCALE, {{0.1, 1.25}, {0.5, 1}}), Shake("obj_belongings_ground", 12)}),
      Tell("bbt_belongings_spook2"),
      PlayVoice("aud_hero_hos_voc"),
      Sway(FIGURE, Track::ANGLE, -0.07, 0.07, 0.45),
      Wait(BITE_SECONDS)};
}

// The hand comes free, and the thing is flung into the boughs.
Steps Release() {
  return {
      Stop(FIGURE), PlaySound("aud_hitonthedoll_belongings"),
      Together({Move(HAND, HAND_AWAY, 0.4, Curve::EASE_IN), Fade(HAND, 0, 0.4)}),
      Together({Move(FIGURE, {1100, 40}, 0.7, Curve::EASE_OUT), Scale(FIGURE, 0.15, 0.7),
                Turn(FIGURE, 4, 0.7, Curve::EASE_OUT), Animate(SCARE, Track::ALPHA, {{0.4, 1}, {0.8, 0}})})};
}

}  // namespace

Condition BelongingsScare::IsDue() { return {FoundAtLeast("belongings", 6), Not(EVENT)}; }

std::vector<Seek::Clue> BelongingsScare::Circles() {
  std::vector<Seek::Clue> clues;
  for (int circle = 1; circle <= CIRCLES; ++circle) clues.push_back({Circle(circle)});
  return clues;
}

BelongingsScare::BelongingsScare(Place& place) : Actor(place), leap_(Leap()), bite_(Bite()) {
  for (const Steps& steps : {leap_, bite_}) place.Mention(steps);
  win_ = Performance(place, EVENT, Release(),
                     {If(Not(InReplay()), {Say("bbt_belongings_win_spook2")}),
                      If(IsOpen("belongings", "backpack"), {PlaySound("aud_clk_cloth1_ho_belongings")},
                         {PlaySound("aud_clk_cloth2_ho_belongings")})});
  const Condition due = place.Add({EVENT, FoundAtLeast("belongings", 6), {}, std::nullopt});
  place.WhenDue({due, Condition([this](Level&) { return !fighting_; })}, [this] { Begin(); });
  for (int circle = 1; circle <= CIRCLES; ++circle) OnPress(Circle(circle), [=, this] { Hit(circle); });
}

void BelongingsScare::Begin() {
  fighting_ = true;
  level.engine.messages.Send("Command_Level_ResetZoomHO");
  level.stage.Play(leap_, [this] { BeginWave({1, 2, 3}); });
}

void BelongingsScare::BeginWave(std::vector<int> circles) {
  circles_ = std::move(circles);
  next_ = 0;
  ShowNextCircle();
}

void BelongingsScare::ShowNextCircle() {
  HideCircle();
  if (next_ >= circles_.size()) next_ = 0;
  shown_ = circles_[next_++];
  const std::string circle = Circle(shown_);
  scene.Set(circle, {.input = true});
  scene.Animate(circle, Track::ALPHA, {{0, 0}, {0.3, 1}, {1.3, 1}, {CIRCLE_SECONDS, 0}});
  scene.Animate(circle, Track::SCALE, {{0, 1.3}, {0.3, 1}, {CIRCLE_SECONDS, 0.9}});
  scene.Create(TIMER, Kind::GROUP, SCARE);
  level.delays.DelayInBackground(
      CIRCLE_SECONDS, [this] { ShowNextCircle(); }, TIMER);
}

void BelongingsScare::HideCircle() {
  if (shown_ == 0) return;
  level.stage.Apply({Put(Circle(std::exchange(shown_, 0)), {.alp = 0, .input = false}), Delete(TIMER)});
}

void BelongingsScare::Hit(int circle) {
  HideCircle();
  std::erase(circles_, circle);
  level.stage.PlayBeside({PlaySound("aud_clk_circle_doll_belongings"), Meanwhile({Shake(FIGURE, 16, 0.25)})});
  if (!circles_.empty()) return ShowNextCircle();
  circle <= 3 ? level.stage.Play(bite_, [this] { BeginWave({4, 5, 6}); }) : win_();
}

// In a replay it is not remembered, and so comes again to whoever has found nothing since.
void BelongingsScare::PreOpen() {
  if (!level.progress.IsReplay() || FoundAtLeast("belongings", 7)(level)) return;
  level.progress.Entry(EVENT)["done"] = 0;
  level.director.Refresh();
}

void BelongingsScare::PreClose() {
  fighting_ = false;
  HideCircle();
  level.stage.Apply({Stop(FIGURE), Hide(SCARE)});
}
