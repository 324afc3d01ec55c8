#include "levels/level1/ho_drawes/cabinet.h"

#include <deque>
#include <set>

#include "game/content/director.h"
#include "game/level.h"
#include "game/player/progress.h"

using level1::Cabinet;
using enum Cabinet::Column;

namespace {

constexpr const char* EVENT = "win_drawes";
constexpr double COLUMN_WIDTH = 310, SLIDE_SECONDS = 0.6;

struct Case {
  const char* object;
  double up, down;
  const char* door = nullptr;
};
constexpr Case CASES[] = {{"obj_drawes_left_big", 182, 503},
                          {"obj_drawes_center_big", 202, 504, "spr_drawes_door"},
                          {"obj_drawes_right_top", 187, 490, "spr_drawes_door_2"}};

constexpr int TALL = -1;

struct Arrow {
  const char* object;
  int moves;  // the case of that column, or the tall one
  int by;     // -1 is up or left
};
constexpr Arrow ARROWS[] = {
    {"spr_drawes_silver_arrow_top", LEFT, -1},   {"spr_drawes_silver_arrow_bottom", LEFT, 1},
    {"spr_drawes_arrow_top_center", CENTRE, -1}, {"spr_drawes_arrow_bottom_center", CENTRE, 1},
    {"spr_drawes_arrow_top", RIGHT, -1},         {"spr_drawes_arrow_bottom", RIGHT, 1},
    {"spr_drawes_arrow_left", TALL, -1},         {"spr_drawes_arrow_right", TALL, 1},
};

bool LeadsOn(const Arrow& arrow, const Cabinet& cabinet) {
  if (arrow.moves == TALL) return cabinet.covered != (arrow.by < 0 ? LEFT : RIGHT);
  return cabinet.up[arrow.moves] == (arrow.by > 0);
}

bool CanBePressed(const Arrow& arrow, const Cabinet& cabinet) {
  return LeadsOn(arrow, cabinet) && arrow.moves != cabinet.covered;
}

Cabinet After(const Arrow& arrow, Cabinet cabinet) {
  if (arrow.moves == TALL) {
    cabinet.covered += arrow.by;
  } else {
    cabinet.up[arrow.moves] = arrow.by < 0;
    if (arrow.by < 0 && CASES[arrow.moves].door) cabinet.door_open[arrow.moves] ^= true;
  }
  return cabinet;
}

// Null when it is as wanted already, or never can be.
const Arrow* FirstArrow(const Cabinet& from, const std::function<bool(const Cabinet&)>& wanted) {
  std::deque<std::pair<Cabinet, const Arrow*>> ways = {{from, nullptr}};
  for (std::set<Cabinet> seen = {from}; !ways.empty(); ways.pop_front()) {
    const auto& [cabinet, first] = ways.front();
    if (wanted(cabinet)) return first;
    for (const Arrow& arrow : ARROWS) {
      if (CanBePressed(arrow, cabinet) && seen.insert(After(arrow, cabinet)).second)
        ways.emplace_back(After(arrow, cabinet), first ? first : &arrow);
    }
  }
  return nullptr;
}

Cabinet Now(Level& level) {
  const Value::json_pointer path("/state/cabinet");
  const Value* entry = level.progress.Find(level.progress.current, EVENT);
  if (!entry || !entry->contains(path)) return {};
  const Value& parts = entry->at(path);
  return {parts.at("covered"), parts.at("up"), parts.at("door_open")};
}

// A door changes while its case still hides it.
Step SlideTo(const Cabinet& cabinet) {
  Steps all = {
      Animate("obj_drawes_big", Track::X, {{SLIDE_SECONDS, (cabinet.covered - CENTRE) * COLUMN_WIDTH}})};
  for (const int column : {LEFT, CENTRE, RIGHT}) {
    const Case& one = CASES[column];
    const bool shut = !cabinet.door_open[column];
    if (one.door) all.push_back(Put(one.door, {.alp = shut ? 1 : 0}));
    all.push_back(Animate(one.object, Track::Y, {{SLIDE_SECONDS, cabinet.up[column] ? one.up : one.down}}));
  }
  Steps steps = {Together(all)};
  for (const Arrow& arrow : ARROWS)
    steps.push_back(Put(arrow.object, {.alp = LeadsOn(arrow, cabinet) ? 1 : 0}));
  return InOrder(steps);
}

class Arrows : public Actor {
 public:
  explicit Arrows(Place& place) : Actor(place) {
    for (const Arrow& arrow : ARROWS) {
      const auto can_be_pressed = [&arrow](const Cabinet& cabinet) { return CanBePressed(arrow, cabinet); };
      place.Claim(
          arrow.object, level1::CabinetIs(can_be_pressed), [this, &arrow] { Move(arrow); }, "");
    }
  }

 private:
  // Only the finds outlast the level.
  void Refresh() override {
    if (std::exchange(loaded_, true)) return;
    if (!level.progress.IsEventStart(EVENT) || level.progress.IsEventDone(EVENT)) return;
    for (const char* field : {"state", "use_key", "use_knife", "open_pot"})
      level.progress.Entry(EVENT).erase(field);
  }

  void PreOpen() override { level.stage.Apply({SlideTo(Now(level))}); }

  void Move(const Arrow& arrow) {
    const Cabinet next = After(arrow, Now(level));
    Steps steps = {PlaySound("aud_slide_drawes")};
    for (const Arrow& other : ARROWS) {
      if (other.moves == arrow.moves) steps.push_back(Hide(other.object));
    }
    steps.push_back(SlideTo(next));
    level.stage.Play(steps, [this, next] {
      level.progress.Entry(EVENT)["state"]["cabinet"] = {
          {"covered", next.covered}, {"up", next.up}, {"door_open", next.door_open}};
      level.director.Refresh();
    });
  }

  bool loaded_ = false;
};

}  // namespace

Row level1::CabinetArrows() { return Own<Arrows>(); }

Condition level1::CabinetIs(std::function<bool(const Cabinet&)> test) {
  return Condition([test = std::move(test)](Level& level) { return test(Now(level)); });
}

std::vector<Seek::Clue> level1::WayTo(std::function<bool(Level&, const Cabinet&)> wanted) {
  std::vector<Seek::Clue> clues;
  for (const Arrow& arrow : ARROWS) {
    const auto is_first = [wanted, &arrow](Level& level) {
      return FirstArrow(Now(level), [&](const Cabinet& cabinet) { return wanted(level, cabinet); }) == &arrow;
    };
    clues.push_back({arrow.object, Condition(is_first)});
  }
  return clues;
}
