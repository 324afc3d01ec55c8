// The set behind the portal: the kitchen of Alex's childhood. Its things are found four at a time, and after each four
// some of the dummies of the search party fall.
#include "game/content/seek.h"
#include "game/level.h"
#include "levels/level3/level3.h"

namespace {

const std::vector<int> OBJECTS[] = {{1, 2, 3, 12}, {4, 5, 6, 7}, {8, 9, 10, 11}};
const std::vector<int> DOLLS[] = {{1}, {2, 3, 4, 5}, {6, 7, 8, 9}};
// Each fall startles one of them, and it is glimpsed as it goes, also by a player who fears something else.
constexpr const char* STARTLED[] = {"spr_movieset_rats", "spr_movieset_snake2", "spr_movieset_snakes"};

std::string After(int stage) { return "collapse" + std::to_string(stage + 1); }

Names NamesIn(int stage) {
  Names names;
  for (const int object : OBJECTS[stage]) names.push_back("obj" + std::to_string(object));
  return names;
}

std::vector<Task> Tasks() {
  std::vector<Task> tasks;
  for (int stage = 0; stage < std::ssize(OBJECTS); ++stage) {
    for (const std::string& name : NamesIn(stage)) {
      tasks.push_back(
          {.name = name, .listed = stage == 0 ? Condition() : Handled("movieset", After(stage - 1))});
    }
  }
  return tasks;
}

Step Collapse(int stage) {
  Steps falls = {PlaySound("aud_change_figures_ho_movieset"),
                 Animate(STARTLED[stage], Track::ALPHA, {{0, 1}, {1.5, 0, Curve::EASE_IN_OUT}})};
  for (const int number : DOLLS[stage]) {
    const std::string doll = "spr_movieset_doll_" + std::to_string(number);
    falls.push_back(
        InOrder({Wait(0.1 * (number % 3)), Turn(doll, number % 2 ? 1.45 : -1.45, 0.7, Curve::EASE_IN),
                 Fade(doll, 0, 0.5)}));
  }
  return Together(falls);
}

// The next things are on the list at once.
Handling EndOf(int stage) {
  Steps list;
  for (const std::string& name : NamesIn(stage + 1)) list.push_back(Show("spr_movieset_taskpanel_" + name));
  return {.name = After(stage),
          .behind = NamesIn(stage),
          .play = {Collapse(stage)},
          .lasting = {Collapse(stage)},
          .after = list};
}

// The last fall while the last find still glitters.
struct LastFall {
  void Install(Place& place) const {
    place.Watch({FoundAtLeast("movieset", 12), Not("win_movieset")}, [&level = place.level](bool falls) {
      if (falls) level.stage.PlayBeside({Collapse(2)});
    });
  }
};

// Rats leave with the first dummy and snakes with the last; insects stay.
Steps Creature(const std::string& phobia) {
  const std::string creature = "spr_movieset_" + phobia;
  const Condition gone = phobia == "rats"     ? Handled("movieset", After(0))
                         : phobia == "snakes" ? Condition("win_movieset")
                                              : Never();
  return {If(gone, {Hide(creature)}, {Show(creature), Sway(creature, Track::X, 340, 420, 7)})};
}

}  // namespace

Rows level3::MovieSet() {
  return {
      // Only a replay can be left by it: the portal leads one way.
      Exit{.to = "rm_cornfield", .needs = Never()},
      Visit{.begins = {FallSilent()}},  // the street's noises stay behind the portal
      Look{{ByPhobia(Fear::WEAPONS, "guns",
                     [](const std::string& phobia) -> Steps { return {Show("spr_movieset_" + phobia)}; })}},
      Look{{ByPhobia(Fear::CREATURES, "rats", Creature)}},
      Seek{.tasks = Tasks(),
           .handlings = {{.name = "enter",
                          .needs = Not(InReplay()),
                          .play = {GiveTask("lvl3_9")},
                          .after = {Say("bbt_movieset_start")}},
                         EndOf(0),
                         EndOf(1)},
           .list = {.pictures = true},
           .lasting = {Collapse(2)}},
      LastFall{},
      Due{.needs = "win_movieset", .play = {GoTo("rm_cornfield")}},
  };
}
