// The one who leaves things half done: comes back to every search and every puzzle, and wins it all the same.
#include <gmock/gmock.h>

#include "game/content/director.h"
#include "game/content/place.h"
#include "game/content/ways.h"
#include "game/interface/interface.h"
#include "game/interface/search/search_list.h"
#include "game/interface/search/small_search_list.h"
#include "game/places/room.h"
#include "tests/driver.h"
#include "tests/levels/played.h"
#include "tests/levels/recorded.h"

namespace {

// --- How a place looks

// By the things that are seen.
using Look = std::map<std::string, std::string>;
const std::string MOVES = "moves";  // by itself

// What is meant to stay as it is when all else begins anew.
const std::set<std::string> STAY = {"spr_altar_brush"};  // dipped in paint

bool MovesByItself(const Scene& scene, const Object* object) {
  constexpr Track TRACKS[] = {Track::X,     Track::Y,     Track::XY,    Track::SCALE_X, Track::SCALE_Y,
                              Track::SCALE, Track::ANGLE, Track::ALPHA, Track::COLOUR};
  for (; object; object = object->parent) {
    const auto moves = [&](Track track) { return scene.IsAnimated(object->name, track); };
    if (std::ranges::any_of(TRACKS, moves)) return true;
  }
  return false;
}

Look LookAt(const Scene& scene, const std::string& place) {
  Look look;
  for (const Placed& placed : scene.Layout()) {
    const Object& object = *placed.object;
    const bool is_seen = placed.drawn && placed.alp > 0.01 && !object.picture.empty();
    if (!is_seen || !scene.IsBelow(object.name, place) || STAY.contains(object.name)) continue;
    const Vec at = placed.at({0, 0});
    const Colour colour = placed.colour;
    std::ostringstream words;
    words << object.picture;
    for (const double number : {at.x, at.y, placed.alp * 100, colour.r * 100, colour.g * 100, colour.b * 100})
      words << " " << std::lround(number);
    look[object.name] = MovesByItself(scene, &object) ? MOVES : words.str();
  }
  return look;
}

// Without the names: two of the same kind may have changed places.
std::string Difference(const Look& before, const Look& now) {
  const auto resting = [](const Look& look, const Look& other) {
    std::multiset<std::string> things;
    for (const auto& [object, words] : look) {
      const auto same = other.find(object);
      if (words != MOVES && (same == other.end() || same->second != MOVES)) things.insert(words);
    }
    return things;
  };
  const auto then = resting(before, now), seen = resting(now, before);
  std::vector<std::string> things = {"gone:"};
  std::ranges::set_difference(then, seen, std::back_inserter(things));
  things.push_back("new:");
  std::ranges::set_difference(seen, then, std::back_inserter(things));
  std::string difference;
  for (const std::string& thing : things) difference += thing + "\n";
  return things.size() > 2 ? difference : "";
}

std::set<std::string> GroupsInSight(const Scene& scene, const std::string& place) {
  std::set<std::string> groups;
  for (const Placed& placed : scene.Layout()) {
    const Object& object = *placed.object;
    const bool is_seen = object.kind == Kind::GROUP && !object.children.empty() && placed.alp > 0.01;
    if (is_seen && scene.IsBelow(object.name, place)) groups.insert(object.name);
  }
  return groups;
}

// --- The player

class Leaver : public Recorded {
 public:
  Leaver(Driver& driver, const std::string& level) : Recorded(driver, level) { map_from = 100; }

 private:
  void Play() override {
    Do("start --edition collector " + level_name);
    PlayToTheEnd();
  }

  bool IsFirstTime(const std::string& task) { return left_.insert(task).second; }

  void PlayMoves(const std::string& event, std::size_t first, std::size_t end) override {
    if (event.starts_with("win_") && IsFirstTime(event)) {
      const std::size_t done = CountMoves(event) > 1 ? PlayHalf(event, first) : RunAgainstTheClock();
      if (!Attend() || IsDone(event)) return;
      first = driver.CanPress(RESET) ? Reset(event), first : done;
      LeaveAndReturn();
    }
    Recorded::PlayMoves(event, first, end);
  }

  // Gives the next move.
  std::size_t PlayHalf(const std::string& event, std::size_t next) {
    const std::size_t half = CountMoves(event) / 2, most = std::min(half + 3, CountMoves(event));
    const auto move = [&] {
      if (!Attend() || IsDone(event)) return;
      looks_.push_back(LookAround());
      Recorded::PlayMoves(event, next, next + 1);
    };
    looks_.clear();
    for (; next < half; ++next) move();
    // A stage may have begun just now.
    do move();
    while (++next < most && Difference(looks_.back(), LookAround()).empty());
    return next;
  }

  // What has no moves but the skip never goes the same way twice. But all of it hangs in the same groups.
  std::size_t RunAgainstTheClock() {
    looks_.clear();
    groups_ = GroupsInSight(level().scene, level().navigation.PlaceInFront());
    Do("wait 8");
    return 0;
  }

  // It leads back to the start, or to that of a stage.
  void Reset(const std::string& event) {
    Do("click " + RESET);
    if (looks_.empty()) {
      EXPECT_EQ(GroupsInSight(level().scene, level().navigation.PlaceInFront()), groups_)
          << "after the reset of " << event;
      return;
    }
    const Look now = LookAround();
    std::vector<std::string> differences;
    for (const Look& look : looks_) differences.push_back(Difference(look, now));
    EXPECT_EQ(*std::ranges::min_element(differences, {}, &std::string::size), "")
        << "after the reset of " << event;
  }

  Look LookAround() {
    // The pointer lights up what it lies on.
    if (driver.CanPress(RESET)) Do("hover " + RESET);
    return LookAt(level().scene, level().navigation.PlaceInFront());
  }

  // What is solved by its hints is begun for each move.
  void Begin(const std::string& event) override {
    constexpr int SOME = 3;
    if (event.starts_with("win_") && !HasMoves(event) && ++begun_[event] == SOME) LeaveAndReturn();
  }

  bool Search() override {
    const int all = FindsLeft();
    if (all > 1 && IsFirstTime(level().navigation.PlaceInFront())) {
      while ((FindsLeft() > all / 2 || IsShutIn()) && SearchOn()) continue;
      if (!Attend()) return true;
      LeaveAndReturn();
    }
    return Recorded::Search();
  }

  int FindsLeft() {
    const auto left = [](const TaskLines* list) {
      return list && list->search() ? list->search()->Left() : 0;
    };
    const Interface& interface = level().interface;
    return left(interface.Find<SearchList>()) + left(interface.Find<SmallSearchList>());
  }

  std::vector<std::string> WayOut() { return ClicksTowards(level(), Outside(), map_from); }
  // A close view lies over the way out.
  bool IsShutIn() {
    const std::vector<std::string> way = WayOut();
    return !way.empty() && !driver.CanPress(way.front());
  }
  std::string Outside() {
    const Place* place = level().director.Find(level().navigation.PlaceInFront());
    return place->from ? place->from->name : level().room.GetCurrent();
  }

  // Where there is a way out.
  void LeaveAndReturn() {
    constexpr int MOST_WAYS = 5;
    const std::string place = level().navigation.PlaceInFront();
    if (WayOut().empty()) return;
    for (const std::string& goal : {Outside(), place}) {
      for (int ways = 0; Attend() && level().navigation.PlaceInFront() != goal; ++ways) {
        if (ways == MOST_WAYS) GiveUp("no way leads back to " + goal);
        GoTowards(goal);
      }
    }
  }

  std::set<std::string> left_;  // events, and the places of searches
  std::map<std::string, int> begun_;
  std::vector<Look> looks_;  // before each move
  std::set<std::string> groups_;
};

class HalfDone : public testing::TestWithParam<std::string> {};

TEST_P(HalfDone, ReachesAnEnding) {
  Driver driver;
  Leaver(driver, GetParam()).ExpectAnEnding();
}

INSTANTIATE_TEST_SUITE_P(Levels, HalfDone, PlayedLevels(), LevelName);

}  // namespace
