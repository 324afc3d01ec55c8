// A player who only ever follows the hint must get from the beginning of a level to its end. On the way it is
// asked for in every place that can be entered, and whatever it points at must be within reach.
#include "game/help/hints.h"

#include <gmock/gmock.h>

#include <algorithm>

#include "game/content/director.h"
#include "game/content/ways.h"
#include "game/help/tutorial_pages.h"
#include "game/interface/cards/thought_bar.h"
#include "game/interface/interface.h"
#include "game/places/navigation.h"
#include "game/places/room.h"
#include "game/play/mini_games.h"
#include "game/play/notes.h"
#include "game/player/progress.h"
#include "tests/driver.h"
#include "tests/levels/played.h"
#include "tests/players/player.h"

namespace {

constexpr int MOST_HINTS = 150, MOST_SKIPS = 8;  // for one step
constexpr int LOOKS_AROUND = 12, HINTS_TO_A_REST = 10;
const std::string GLOW = "anm_int_effects_ho_hint_";
constexpr Rect SCREEN{-171, 0, 1366, 768};

class HintFollower : public Player {
 public:
  HintFollower(Driver& driver, const std::string& level) : Player(driver, level, Style::SOMEHOW) {
    driver.settle_tick = HURRIED_TICK;
    collects = closes_notes = false;
    driver.after_step = [this] { CheckPage(); };
  }

  void Play() {
    Do("start --tutorial " + level_name);
    Read();
    const int nth = EveryNth(level().plan.progress.size(), LOOKS_AROUND);
    for (int done = -1, hints = 0, look_at = CountDone() + 1; Read() && !testing::Test::HasFailure();
         ++hints) {
      if (const int now = CountDone(); std::exchange(done, now) != now) hints = 0;
      if (done >= look_at && IsFreeToGo()) {
        look_at = done + nth;
        LookAround();
        continue;
      }
      const std::string place = level().navigation.PlaceInFront();
      const bool is_new = std::exchange(place_, place) != place;
      if (is_new && (place.starts_with("ho_") || place.starts_with("mg_"))) CheckNothingIsCovered(place);
      const bool in_puzzle = !level().mini_games.GetCurrentMiniGame().empty();
      if (hints % HINTS_TO_A_REST == HINTS_TO_A_REST - 1) Rest();
      if (hints > (in_puzzle ? MOST_SKIPS : MOST_HINTS)) {
        Solve("the hint leads in a circle");
      } else if (in_puzzle) {
        Run("skip");
      } else if (!level().interface.IsHudVisible()) {
        PlayAStep();
      } else if (!FollowHint()) {
        EXPECT_FALSE(level().room.GetCurrent().starts_with("ho_"))
            << "no hint in " << level().navigation.PlaceInFront();
        Solve("the hint shows nothing");
      }
      if (hints > 2 * MOST_HINTS) GiveUp("neither hint nor moves lead on");
    }
  }

 private:
  bool Read() {
    if (!Attend()) return false;
    level().interface.BBTHide();
    Do("settle");
    return Attend();
  }

  // No clock runs behind a card, least of all one that decides the ending.
  void Rest() {
    if (level().room.GetCurrent().starts_with("rm_")) return;
    level().interface.CharacterInfShow();
    if (level().interface.GetIntShown() != "int_character_inf") return;
    Do("read");  // the first time there is a page about it
    const std::uint64_t saved = level().progress.Version();
    driver.Run("wait 13");
    EXPECT_EQ(level().progress.Version(), saved)
        << "something goes on unseen in " << level().navigation.PlaceInFront();
    level().interface.HideInt();
    Do("settle");
  }

  // --- Following
  // What is seen to glow.
  std::vector<std::string> Glowing() {
    std::vector<std::string> objects;
    for (const Placed& placed : level().scene.Layout()) {
      const std::string& name = placed.object->name;
      if (name.starts_with(GLOW) && SCREEN.Contains(placed.at({0, 0})))
        objects.push_back(name.substr(GLOW.size()));
    }
    std::ranges::stable_partition(objects, [this](const std::string& name) { return CanCarry(name); });
    return objects;
  }
  bool FollowHint() {
    // Without `settle`, which would wait until the glow has gone.
    if (driver.Run("hint") != "ok") return false;
    driver.Run("wait 0.6");
    if (level().interface.GetIntShown() == "int_dialog_hint") {
      Do("click obj_int_dialog_hint_teleport_button");
      return true;
    }
    const std::vector<std::string> objects = Glowing();
    if (objects.size() == 2 && CanCarry(objects[0])) {
      Do(CommandFor(objects));
    } else {
      for (const std::string& object : objects) PressOn(object);
    }
    return !objects.empty();
  }
  // Whatever lies on top there gets the press.
  void PressOn(const std::string& object) {
    const Vec point = driver.engine().input.PointOn(object).value_or(level().scene.PositionIn(object));
    Do("press " + std::to_string(point.x) + " " + std::to_string(point.y));
  }
  // Only a game may leave the player alone: a puzzle, or a scare that is over before the button has recharged.
  void Solve(const std::string& otherwise) {
    std::string possible;
    for (const ProgressRow& row : level().plan.progress) {
      const HintRecord* step = level().hints.Find(row.event);
      if (!step || IsDone(row.event) || !step->IsPossible()) continue;
      const bool is_game =
          row.event.starts_with("win_") && PlaceOf(*step) == level().navigation.PlaceInFront();
      if (is_game) return Take(row.event);
      possible += " " + row.event;
    }
    GiveUp(otherwise + "; possible are:" + possible);
  }

  // --- Looking around
  void CheckHint(const std::string& place) {
    const Hints::Pointer hint = level().hints.GetHint();
    EXPECT_TRUE(hint.is_step || !hint.objects.empty() || !hint.room.empty()) << "nothing to do in " << place;
    if (hint.objects.empty()) return;
    // The bar opens and scrolls to an item, and its drop does not mind what lies over the place.
    const std::string& first = hint.objects.front();
    EXPECT_TRUE(level().interface.InventoryHas(first) || driver.CanPress(first)) << first << " in " << place;
    const std::string& last = hint.objects.back();
    EXPECT_TRUE(last == first || driver.engine().input.PointOn(last)) << last << " in " << place;
  }
  // A page of the tutorial leaves free what it speaks of.
  void CheckPage() {
    if (level().interface.GetIntShown() != "int_tutorial") return;
    const std::string text = level().scene.Get("txt_int_tutorial").writing.key;
    if (std::exchange(page_, text) == text) return;
    for (const TutorialArrow& arrow : FindTutorialPage(std::stoi(text.substr(text.rfind('_') + 1)))->arrows) {
      EXPECT_FALSE(driver.engine().input.Overlap("grd_int_tutorial", arrow.target))
          << text << " covers " << arrow.target;
    }
  }
  // The heads-up display, and a thought, must leave room for whatever can be clicked.
  void CheckNothingIsCovered(const std::string& place) {
    const Scene& scene = level().scene;
    const Input& input = driver.engine().input;
    for (const Placed& placed : scene.Layout()) {
      const std::string& name = placed.object->name;
      if (!placed.takes_input || placed.object->bindings.empty() || !scene.IsBelow(name, Scene::LEVEL))
        continue;
      if (name.ends_with("_afar")) continue;  // its gate leads to the same place
      const auto point = input.PointOn(name);
      const std::string hit = point ? input.ObjectAt(*point) : "";
      EXPECT_FALSE(scene.IsBelow(hit, Scene::INTERFACE)) << hit << " covers " << name << " in " << place;
      EXPECT_TRUE(!point || point->y > ThoughtBar::HEIGHT) << "a thought covers " << name << " in " << place;
    }
  }
  // What is due may take the player elsewhere at any time.
  bool IsIn(const std::string& place) { return Read() && level().navigation.PlaceInFront() == place; }
  void VisitZones(const std::string& place) {
    CheckHint(place);
    CheckNothingIsCovered(place);
    std::vector<std::string> gates;
    for (const Placed& placed : level().scene.Layout()) {
      if (placed.object->name.starts_with("gzz_")) gates.push_back(placed.object->name);
    }
    for (const std::string& gate : gates) {
      if (!IsIn(place) || !driver.CanPress(gate)) continue;
      Do("click " + gate);
      const std::string zone = level().navigation.PlaceInFront();
      if (zone != place && IsIn(zone)) VisitZones(zone);
      if (zone == place || !IsIn(zone)) continue;
      level().navigation.CloseSubRoom();
      Do("settle");
    }
  }
  bool IsFreeToGo() {
    return level().navigation.PlaceInFront().starts_with("rm_") && level().notes.NoteIsClose() &&
           level().interface.IsHudVisible();
  }
  void LookAround() {
    const std::string start = level().room.GetCurrent();
    std::vector<std::string> rooms;
    for (const ModulePlan& module : level().plan.modules) {
      if (module.name.starts_with("rm_") && module.name != start) rooms.push_back(module.name);
    }
    rooms.push_back(start);
    for (const std::string& room : rooms) {
      if (!Read() || !IsFreeToGo()) return;
      if (level().room.GetCurrent() != room && level().director.CanTravelTo(room)) Do("goto " + room);
      if (IsIn(room)) VisitZones(room);
    }
  }

  std::string place_, page_;  // that were looked at last, the page in the tutorial
};

class Follower : public testing::TestWithParam<std::string> {};

TEST_P(Follower, GetsToTheEnd) {
  Driver driver;
  HintFollower(driver, GetParam()).Play();
}

INSTANTIATE_TEST_SUITE_P(Levels, Follower, PlayedLevels(), LevelName);

// It is entered again from the bar, and only its ending leads back there.
TEST(FinishedChapter, IsLeftByTheHint) {
  Driver driver;
  driver.Run("start sample");
  for (const ProgressRow& row : driver.level().plan.progress)
    driver.Run("set progress.std." + row.event + ".done 1");
  for (const char* line : {"switch sample", "read", "hint"}) EXPECT_EQ(driver.Run(line), "ok") << line;
  EXPECT_EQ(driver.Run("windows"), "ok int_dialog_hint");
}

}  // namespace
