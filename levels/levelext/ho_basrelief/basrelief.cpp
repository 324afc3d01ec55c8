// The carved wall by firelight. What is looked for is part of the carving, and fills with gold when it is found. The last
// of the twelve makes the sun go down, and behind it lies the picture plate.
#include "game/content/seek.h"
#include "game/level.h"
#include "game/names.h"
#include "levels/levelext/levelext.h"

namespace {

constexpr int CARVED = 12, AT_ONCE = 5;
constexpr int COCKEREL = 2;  // on the rim of the sun
constexpr double GILD_SECONDS = 0.3, MOVE_SECONDS = 0.3;

constexpr Numbered Carved{"obj"};
std::string Gold(int number) { return "spr_basrelief_" + Carved(number) + "_light"; }

// What the wall and the list do at a find, beside the game. For whoever comes back it is long done.
struct Follow {
  Condition find;
  Steps steps;

  void Install(Place& place) const {
    place.Mention(steps);
    place.Watch(find, [this, &place](bool found) {
      Stage& stage = place.level.stage;
      if (found) place.IsShown() ? stage.PlayBeside(steps) : stage.Apply(steps);
    });
  }
};

Rows Gild() {
  Rows rows;
  for (int number = 1; number <= CARVED; ++number)
    rows.push_back(Follow{Found("basrelief", Carved(number)), {Fade(Gold(number), 1, GILD_SECONDS)}});
  return rows;
}

// The last few pictures of the list stand in its middle.
Rows CentreList() {
  constexpr double HALF_A_PICTURE = 60;
  Rows rows;
  for (int missing = 1; missing < AT_ONCE; ++missing) {
    rows.push_back(Follow{
        FoundAtLeast("basrelief", CARVED - AT_ONCE + missing),
        {Wait(MOVE_SECONDS),
         Move("obj_basrelief_taskpanel_crop", {HALF_A_PICTURE * missing, 0}, MOVE_SECONDS, Curve::LINEAR)}});
  }
  return rows;
}

// The sun lays its head on her arm. The cockerel on its rim goes along, in a gilt of its own.
Follow SunGoesDown() {
  constexpr Name SUN = "anm_basrelief_func_open_cover";
  constexpr double SECONDS = 2.2;
  return {FoundAtLeast("basrelief", CARVED),
          {PlaySound("aud_win_ho_basrelief"), PlaySound("aud_basrelief_opn_cover"),
           Show("txt_basrelief_taskpanel_task"),
           Together({Move(SUN, {354, 268}, SECONDS), Turn(SUN, 0.42, SECONDS),
                     InOrder({Fade("spr_basrelief_gilt", 1, GILD_SECONDS), Hide(Gold(COCKEREL))})})}};
}

std::vector<Task> Tasks() {
  std::vector<Task> tasks;
  for (int number = 1; number <= CARVED; ++number) tasks.push_back({.name = Carved(number)});
  tasks.push_back({.name = "obj13", .listed = FoundAtLeast("basrelief", CARVED)});
  return tasks;
}

}  // namespace

Rows levelext::BasRelief() {
  return {
      Ambience{"aud_basrelief_env"},
      Exit{"rm_roundroom"},
      Look{{Sway("spr_basrelief_firelight", Track::ALPHA, 0.55, 1, 0.7)}},
      Seek{.tasks = Tasks(),
           .handlings = {{.name = "enter", .play = {Say("bbt_basrelief_enter_first")}}},
           .list = {.pictures = true, .at_once = AT_ONCE, .shrinks = MOVE_SECONDS, .moves_up = MOVE_SECONDS},
           .reward = "pictureplate"},
      Gild(),
      CentreList(),
      SunGoesDown(),
  };
}
