// The carved wall by firelight. What is looked for is part of the carving, and fills with gold when it is found. The last
// of the twelve makes the sun go down, and behind it lies the picture plate.
#include "game/content/seek.h"
#include "game/names.h"
#include "levels/levelext/levelext.h"

namespace {

constexpr int CARVED = 12, AT_ONCE = 5;
constexpr int COCKEREL = 2;  // on the rim of the sun
constexpr double GILD_SECONDS = 0.6;

constexpr Numbered Carved{"obj"};
std::string Gold(int number) { return "spr_basrelief_" + Carved(number) + "_light"; }

// The last few pictures of the list stand in its middle.
Step CentreList() {
  constexpr double HALF_A_PICTURE = 60, HALF = GILD_SECONDS / 2;
  Steps moves;
  for (int missing = 1; missing < AT_ONCE; ++missing) {
    const int found = CARVED - AT_ONCE + missing;
    const Condition next = missing == AT_ONCE - 1 ? Never() : FoundAtLeast("basrelief", found + 1);
    moves.push_back(
        If({FoundAtLeast("basrelief", found), Not(next)},
           {Wait(HALF), Move("obj_basrelief_taskpanel_crop", {HALF_A_PICTURE * missing, 0}, HALF)}));
  }
  return Together(moves);
}

std::vector<Task> Tasks() {
  std::vector<Task> tasks;
  for (int number = 1; number <= CARVED; ++number) {
    const Condition shines = number == COCKEREL ? Not(Handled("basrelief", "open_cover")) : Condition();
    tasks.push_back({.name = Carved(number),
                     .lasting = {If(shines, {Show(Gold(number))})},
                     .play = {PlaySound("aud_hide_sfx"),
                              If(FoundAtLeast("basrelief", CARVED), {PlaySound("aud_win_ho_basrelief")}),
                              Together({Wait(GILD_SECONDS), CentreList()})}});
  }
  tasks.push_back({.name = "obj13", .behind = {"open_cover"}, .listed = FoundAtLeast("basrelief", CARVED)});
  return tasks;
}

// The sun goes down, and lays its head on her arm. The cockerel on its rim goes along, in a gilt of its own.
Step SunGoesDown() {
  constexpr Name SUN = "anm_basrelief_func_open_cover";
  constexpr double SECONDS = 2.2;
  return InOrder({Show("spr_basrelief_gilt"), Hide(Gold(COCKEREL)),
                  Together({Move(SUN, {354, 268}, SECONDS), Turn(SUN, 0.42, SECONDS)})});
}

Handling OpenCover() {
  Names carved;
  for (int number = 1; number <= CARVED; ++number) carved.push_back(Carved(number));
  return {.name = "open_cover",
          .behind = carved,
          .play = {PlaySound("aud_basrelief_opn_cover"), SunGoesDown()},
          .lasting = {SunGoesDown()}};
}

}  // namespace

Rows levelext::BasRelief() {
  return {
      Ambience{"aud_basrelief_env"},
      Exit{"rm_roundroom"},
      Visit{.begins = {CentreList()}},
      Look{{Sway("spr_basrelief_firelight", Track::ALPHA, 0.55, 1, 0.7)}},
      Seek{.tasks = Tasks(),
           .handlings = {{.name = "enter", .play = {Say("bbt_basrelief_enter_first")}}, OpenCover()},
           .pictures = true,
           .at_once = AT_ONCE,
           .reward = "pictureplate"},
  };
}
