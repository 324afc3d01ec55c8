/*
 * Runs the battle on a few numbers saved in the player's progress, from which the bars, the points
 * and the clock are drawn. LeaveGhost opens a round by saving the ghost's strength; on a refresh
 * Fight starts the clock, and the clock calls Score, which saves a point or a blow and asks for
 * the next refresh. The finds are kept apart from these numbers: Completed reads them, and a round
 * that is won takes strength from the ghost only when LeaveGhost is played.
 */
#include "levels/level1/ho_incave/battle.h"

#include "game/content/director.h"
#include "game/content/seek.h"
#include "game/interface/search/search_list.h"
#include "game/level.h"
#include "game/names.h"
#include "game/play/clock.h"
#include "game/play/input_lock.h"
#include "game/player/progress.h"

namespace level1::cave {
namespace {

constexpr double TIME_COLOR_POINT = 12;
constexpr int POINTS_A_BLOW = 3;
// A blow takes half of a strength that runs from 1 to 0, so the second one brings the player to
// exactly 0.
constexpr double BLOW = 0.5, BAR_TRAVEL = 210, BAR_SECONDS = 0.3;
constexpr const char* CLOCK = "tmr_incave_hp_ghost";

const Value::json_pointer POINTS("/state/ghost/cur_point"), GHOST("/state/ghost/cur_level_hp"),
    PLAYER("/state/player/cur_level_hp");

// The fallback matters before anything is saved: IsRaging passes 0 for the ghost, so no battle has
// begun, while the bars pass 1 and stand full.
double Saved(Level& level, const Value::json_pointer& field, double otherwise) {
  const Value* entry = level.progress.Find(level.progress.current, "win_incave");
  return entry && entry->contains(field) ? entry->at(field).get<double>() : otherwise;
}

void Save(Level& level, const Value::json_pointer& field, const Value& value) {
  level.progress.Entry("win_incave")[field] = value;
}

// Gives a copy that lies over the list.
std::string Lift(Scene& scene, const std::string& object) {
  const Vec at = scene.PositionIn(object, SearchList::NAME);
  scene.Clone(object, "_lifted", SearchList::NAME);
  scene.Set(object + "_lifted", {.x = at.x, .y = at.y, .alp = 1, .input = false});
  return object + "_lifted";
}

constexpr Numbered Point{"spr_incave_hp_ghost_point"};

// Remembers nothing of the battle but the round that its clock runs for; strengths and points are
// read afresh from the progress each time.
class Fight : public Actor {
 public:
  Fight(Place& place, const Steps& blow) : Actor(place), blow_(blow) { place.Mention(blow); }

 private:
  void Refresh() override {
    const Steps gauges = {Gauges()};
    place.IsShown() ? level.stage.PlayBeside(gauges) : level.stage.Apply(gauges);
    // Each round has a fresh clock.
    const double round = IsRaging() ? Saved(level, GHOST, 0) : 0;
    // std::exchange stores the new round and gives back the old one. The refresh after a point
    // finds the same strength and leaves the clock running; going from 1 to 0.5 starts it afresh,
    // and 0 stops it.
    if (std::exchange(round_, round) == round) return;
    round > 0 ? RunClock(level, CLOCK, TIME_COLOR_POINT, [this] { Score(); }) : StopClock(level, CLOCK);
  }

  bool IsRaging() const {
    const bool has_begun = Saved(level, GHOST, 0) > 0;
    return has_begun && !Any({PlayerIsBeaten(), Completed(3), "win_incave"})(level);
  }

  Step Gauges() const {
    // At a strength of 0.5 a bar has moved by 210 * 0.5 = 105, the ghost's to the left and the
    // player's to the right.
    const auto lost = [this](const Value::json_pointer& who) {
      return BAR_TRAVEL * (1 - Saved(level, who, 1));
    };
    Steps steps = {Animate("spr_incave_hp_ghost_level", Track::X, {{BAR_SECONDS, -lost(GHOST)}}),
                   Animate("spr_incave_hp_player_level", Track::X, {{BAR_SECONDS, lost(PLAYER)}})};
    for (int point = 1; point <= POINTS_A_BLOW; ++point) {
      // They go out when the bar has come to rest.
      if (point > Saved(level, POINTS, 0) && scene.Get(Point(point)).alp > 0)
        steps.push_back(Animate(Point(point), Track::ALPHA, {{BAR_SECONDS, 1}, {BAR_SECONDS, 0}}));
      if (point <= Saved(level, POINTS, 0)) steps.push_back(Show(Point(point)));
    }
    return Together(steps);
  }

  void Score() {
    const int points = int(Saved(level, POINTS, 0)) + 1;
    // The third point is shown although 0 is saved for it (3 % 3), so Gauges finds all three lit
    // and fades them out.
    level.stage.Apply({Show(Point(points))});
    Save(level, POINTS, points % POINTS_A_BLOW);
    if (points == POINTS_A_BLOW) {
      Save(level, PLAYER, Saved(level, PLAYER, 1) - BLOW);
      level.stage.PlayBeside(blow_);
      level.input_lock.LockFor(BAR_SECONDS);
    }
    level.director.Refresh();
  }

  const Steps blow_;
  double round_ = 0;  // what the ghost has left in the one that the clock runs for
};

}  // namespace

std::string TaskName(int stage, int number) {
  return "stage" + std::to_string(stage) + "_obj" + std::to_string(number);
}

Condition Reached(int stage) { return WasNoted("win_incave", "stage" + std::to_string(stage)); }

Condition Completed(int stage) {
  const int last = stage == 1 ? KEEPSAKES : SEALS_A_ROUND;
  return Condition([=](Level& level) {
    for (int number = 1; number <= last; ++number) {
      if (!IsFound(level, "incave", TaskName(stage, number))) return false;
    }
    return true;
  });
}

Condition PlayerIsBeaten() {
  return Condition([](Level& level) { return Saved(level, PLAYER, 1) <= 0; });
}

Step LeaveGhost(double strength) {
  return Do([strength](Level& level) {
    Save(level, GHOST, strength);
    Save(level, POINTS, 0);
    level.director.Refresh();
  });
}

Step FlyToList(const std::string& task) {
  const std::string seal = "spr_incave_" + task, picture = "spr_incave_taskpanel_" + task;
  return Step([=](const Cue& cue, const Action& done) {
    Scene& scene = cue.level.scene;
    const std::string flying = Lift(scene, seal), waiting = Lift(scene, picture);
    scene.Set(seal, {.alp = 0});
    const Vec goal = scene.PositionIn(picture, SearchList::NAME);
    // Both halves last 1.666 seconds: 0.333 + 0.733 + 0.6 for the seal, 0.833 + 0.833 for the
    // picture. The cave locks the input for the same time, so a change here has to be made there
    // too. The copies are deleted when both have gone out.
    cue.Run(
        {Together({InOrder({Scale(flying, 1.4, 0.333),
                            Together({Move(flying, goal, 0.733, Curve::LINEAR), Scale(flying, 0.9, 0.733)}),
                            Fade(flying, 0, 0.6)}),
                   InOrder({Wait(0.833), Fade(waiting, 0, 0.833)})}),
         Delete(flying), Delete(waiting)},
        done);
  });
}

Row Battle(const Steps& blow) { return Own<Fight>(blow); }

}  // namespace level1::cave
