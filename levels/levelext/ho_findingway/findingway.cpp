// Dreams that an alarm clock has torn in two lie about the hollow between the roots. Two halves make one whole again: then
// somebody sleeps on, and his lamp goes out. Nine have no other half, for those dreams were finished.
#include "game/content/seek.h"
#include "game/level.h"
#include "levels/levelext/levelext.h"

namespace {

constexpr int TORN = 12, ODD = 9;
constexpr double ON_TOP = 10;  // above all that hides a half
constexpr double SECONDS = 0.3;
constexpr Colour GLAD, CROSS{1, 0.25, 0.2};

std::string Halo(const std::string& half) { return half + "_choice"; }

Steps Choose(const std::string& half, bool chosen) {
  return {Put(half, {.z = chosen ? ON_TOP : 0}), Fade(Halo(half), chosen ? 1 : 0, SECONDS)};
}

// Both flare up in red, and lie as they lay.
Steps FlareUp(const std::string& one, const std::string& other) {
  Steps flare, fade, settle;
  for (const std::string& half : {one, other}) {
    const std::string halo = Halo(half);
    flare.push_back(Together({Put(half, {.z = ON_TOP}), Tint(halo, CROSS, SECONDS), Fade(halo, 1, SECONDS)}));
    fade.push_back(Together({Shake(half, 3, SECONDS), Fade(halo, 0, SECONDS)}));
    settle.push_back(Put(half, {.z = 0}));
    settle.push_back(Put(halo, {.colour = GLAD}));
  }
  return {PlaySound("aud_clk_figure_wrng_ho_findingway"), Together(flare), Together(fade), InOrder(settle)};
}

// They meet half-way. Their pictures have the middle of the whole in common, so upright they fit.
Steps Join(const std::string& one, const std::string& other) {
  return {PlaySound("aud_clk_figure_dwn_ho_findingway"), Put(other, {.z = ON_TOP}),
          Fade(Halo(other), 1, SECONDS), Await([=](Level& level, const Action& done) {
            const Object &a = level.scene.Get(one), &b = level.scene.Get(other);
            const Vec middle{(a.x + b.x) / 2, (a.y + b.y) / 2};
            Steps meet;
            for (const std::string& half : {one, other}) {
              meet.push_back(Together({Move(half, middle, SECONDS), Turn(half, 0, SECONDS),
                                       Scale(half, 1, SECONDS), Tint(half, GLAD, SECONDS)}));
            }
            level.stage.Play({Together(meet)}, done);
          })};
}

std::vector<Task> Dreams() {
  std::vector<Task> dreams;
  for (int number = 1; number <= TORN; ++number) {
    const std::string lamp = "spr_findingway_lamp" + std::to_string(number);
    dreams.push_back({.name = "obj_" + std::to_string(number), .lasting = {Hide(lamp)}, .is_pair = true});
  }
  return dreams;
}

Names Finished() {
  Names halves;
  for (int number = TORN + 1; number <= TORN + ODD; ++number)
    halves.push_back("spr_findingway_obj_" + std::to_string(number));
  return halves;
}

}  // namespace

Rows levelext::FindingWay() {
  return {
      Exit{"rm_mysteriousforest"},
      Ambience{"aud_findingway_env"},
      Due{.once = Once{"win_findingway", "beenthere"},
          .play = {Meanwhile({Wait(1), Say("bbt_findingway_enter_first")})}},
      Seek{.tasks = Dreams(),
           .list = {.title = "txt_findingway_title"},
           .halves = {.sound = "aud_clk_figure_up_ho_findingway",
                      .choose = Choose,
                      .refuse = FlareUp,
                      .join = Join,
                      .odd = Finished()},
           // By then she stands in the wood.
           .after = {If(Not(InReplay()), {Meanwhile({Wait(1), Say("bbt_findingway_win")})})}},
  };
}
