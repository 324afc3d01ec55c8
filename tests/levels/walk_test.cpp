// Plays whole levels by their walkthroughs. After every single step the program is ended and started again:
// the player must find the same room, the same items, and the same things to click.
#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>
#include <random>
#include <set>

#include "game/content/director.h"
#include "game/content/ways.h"
#include "game/interface/interface.h"
#include "game/names.h"
#include "game/places/navigation.h"
#include "game/places/room.h"
#include "game/play/mini_games.h"
#include "game/play/notes.h"
#include "game/player/progress.h"
#include "game/story.h"
#include "tests/driver.h"
#include "tests/levels/played.h"
#include "tests/players/walkthrough.h"
#include "tests/scratch_folder.h"

namespace fs = std::filesystem;

namespace {

constexpr int PARTS = 3, RELOADS = 120;
const std::vector<std::string> GATES = {"grm", "gho", "gmg", "gzz"};

std::string Do(Driver& driver, const std::string& command) {
  const std::string answer = driver.Run(command);
  EXPECT_FALSE(answer.starts_with("error")) << command << ": " << answer;
  return answer;
}

// Everything in the level that can be clicked, wherever the pointer would have to go for it.
std::set<std::string> Clickable(Driver& driver) {
  std::set<std::string> objects;
  for (const Placed& placed : driver.engine().scene.Layout()) {
    const bool in_level = driver.engine().scene.IsBelow(placed.object->name, Scene::LEVEL);
    if (in_level && placed.takes_input && !placed.object->bindings.empty())
      objects.insert(placed.object->name);
  }
  return objects;
}

struct View {
  std::string room, items;
  std::set<std::string> clickable, done;

  explicit View(Driver& driver)
      : room(driver.Run("room")), items(driver.Run("inventory")), clickable(Clickable(driver)) {
    for (const ProgressRow& row : driver.level().plan.progress) {
      if (driver.level().progress.IsEventDone(row.event)) done.insert(row.event);
    }
  }
};

class Walking : public testing::Test {
 protected:
  void Start(const std::string& level) {
    level_ = level;
    Start(player_, folder_.path());
  }
  void Start(Driver& driver, const std::string& players) const {
    Do(driver, WALK_START + ("--profiles " + players + " " + level_));
    Do(driver, "settle");
  }

  // Another program goes on from what is on the disk now. False when this is no moment to compare.
  bool ExpectTheSameAfterAReload() {
    // A card, a panel or a note over the room is a moment that nobody returns to.
    Level& level = player_.level();
    if (level.plan.name != level_ || !level.interface.overlays().empty() || !level.notes.NoteIsClose())
      return false;
    // The shadow play is meant to begin its last act again, the sign on the chapel's doors its first line, and Quick's
    // diary and Tarry's notices to be shut.
    for (const std::string passing : {"spr_memoriesdeath_white_girl", "spr_chapeldoors_dot_6",
                                      "obj_rebonfire_diary_big", "obj_bulletinboard_mho_exit_hint"}) {
      if (Clickable(player_).contains(passing)) return false;
    }
    // A glass that was not shaken is empty again.
    if (Clickable(player_).contains("spr_barcounter_mixer_btn_reset")) return false;
    // What is on the disk now, as if the program had been killed.
    const ScratchFolder copy;
    fs::copy(folder_.path(), copy.path(), fs::copy_options::recursive);
    Driver returned;
    returned.settle_tick = HURRIED_TICK;  // not so the player, whose moves may have to be in time
    Start(returned, copy.path());
    Do(returned, "read");
    // Whoever has won a search goes on in the room before it.
    const std::string place = level.room.GetCurrent();
    if (place.starts_with("ho_") && level.progress.IsEventDone("win_" + GetObjectName(place)))
      Do(returned, "goto " + place);
    for (const std::string& zone : level.navigation.GetListSubRoom()) {
      returned.level().director.OpenZone(zone);
      Do(returned, "read");
    }
    EXPECT_THAT(returned.TakeComplaints(), testing::IsEmpty());
    const View before(player_), after(returned);
    EXPECT_TRUE(std::ranges::includes(after.done, before.done)) << "a step was not saved";
    // What waited for a click may play by itself when its place is entered.
    if (after.done != before.done || !returned.level().interface.overlays().empty()) return false;
    EXPECT_EQ(after.room, before.room);
    EXPECT_EQ(after.items, before.items);
    // A scene or a mini-game may put back what was only moved about.
    if (level.room.GetCurrent().starts_with("rm_") && level.mini_games.GetCurrentMiniGame().empty()) {
      EXPECT_EQ(after.clickable, before.clickable);
    }
    return true;
  }

  std::string level_;
  const ScratchFolder folder_;
  Driver player_;
};

class Walk : public Walking, public testing::WithParamInterface<LevelPart> {
 protected:
  void ExpectTheBestEnding() {
    const Level& now = player_.level();
    const LevelPlan& plan = *player_.game().FindPlan(level_);
    EXPECT_NE(now.plan.name, level_) << "the level has not led on";
    for (const ProgressRow& row : plan.progress) {
      const bool is_optional = row.event == "see_scare_in_water";  // nobody has to touch the water
      EXPECT_TRUE(is_optional || now.progress.IsDoneIn(plan.progress_type, row.event))
          << row.event << " was left out";
    }
    if (std::isdigit(level_.back())) {
      EXPECT_EQ(ChapterEnding(now, level_.back() - '0'), 3);
    }
  }

  // What can be taken in a close-up is seen from the room, too, and a click on it never opens another one.
  void ExpectThingsFromAfarToLeadToNoOther() {
    const Level& level = player_.level();
    const std::string room = level.room.GetCurrent();
    if (level.plan.name != level_ || level.navigation.PlaceInFront() != room) return;
    for (const std::string& thing : Clickable(player_)) {
      if (!thing.ends_with("_afar")) continue;
      const std::string hit = player_.engine().input.ObjectAt(level.scene.PositionIn(thing));
      const std::string name = GetObjectName(thing), close_up = "zz_" + name.substr(0, name.find('_'));
      EXPECT_TRUE(GetObjectPrefix(hit) != "gzz" || hit == GateOf(room, close_up))
          << thing << " lies under " << hit;
    }
  }

  // Whatever else lies in its place, a gate that takes input can be hit somewhere.
  void ExpectOpenGatesToAnswer() {
    const Level& level = player_.level();
    if (level.plan.name != level_ || !level.interface.overlays().empty() || !level.notes.NoteIsClose())
      return;
    const std::string front = player_.level().navigation.PlaceInFront();
    if (GetObjectPrefix(front) == "ho") return;  // there, a close view may lie over the way back
    for (const std::string& object : Clickable(player_)) {
      const bool is_gate = std::ranges::count(GATES, GetObjectPrefix(object)) > 0;
      if (is_gate && level.scene.IsBelow(object, front) && player_.engine().input.PointOn(object)) {
        EXPECT_TRUE(player_.CanPress(object)) << object << " is covered in " << front;
      }
    }
  }
};

TEST_P(Walk, NothingChangesWhenTheGameIsLeftAfterAnyStep) {
  const auto [level, part] = GetParam();
  const std::vector<std::string> steps = ReadWalkthrough(level);
  ASSERT_FALSE(steps.empty()) << level << " has no walkthrough";
  const std::size_t first = steps.size() * part / PARTS, end = steps.size() * (part + 1) / PARTS;
  Start(level);
  int compared = 0;
  bool is_due = false;  // until the next moment that can be compared
  for (std::size_t i = 0; i < end; ++i) {
    SCOPED_TRACE("step " + std::to_string(i + 1) + ": " + steps[i]);
    Do(player_, steps[i]);
    Do(player_, "settle");
    EXPECT_THAT(player_.TakeComplaints(), testing::IsEmpty());
    if (i >= first) ExpectOpenGatesToAnswer(), ExpectThingsFromAfarToLeadToNoOther();
    is_due |= i >= first && i % EveryNth(steps.size(), RELOADS) == 0;
    if (!HasFailure() && is_due && ExpectTheSameAfterAReload()) {
      is_due = false;
      ++compared;
    }
    if (HasFailure()) return;
  }
  EXPECT_GT(compared, 0);
  if (end == steps.size()) ExpectTheBestEnding();
}

INSTANTIATE_TEST_SUITE_P(Levels, Walk, LevelParts(PARTS), PartName);

class Walkthrough : public testing::TestWithParam<std::string> {};

TEST_P(Walkthrough, IsWhatRowsAndMovesSay) {
  std::ostringstream played, kept;
  PrintWalkthrough(GetParam(), played);
  kept << std::ifstream(WalkthroughFile(GetParam())).rdbuf();
  EXPECT_TRUE(played.str() == kept.str())
      << "Print it anew: build-draft/drive --walk " << GetParam() << " > its folder's walkthrough.txt";
}

INSTANTIATE_TEST_SUITE_P(Levels, Walkthrough, PlayedLevels(), LevelName);

// Somebody who clicks and drags wherever they like, faster than anything ends, never locks the game up.
TEST_F(Walking, NoClickIsOneTooMany) {
  constexpr int ROUNDS = 40, CLICKS = 15;
  const auto settle = [this] {
    Do(player_, "settle");
    player_.level().interface.BBTHide();
    Do(player_, "settle");
  };
  player_.levels = {{.name = "menu"}};
  Start("sample");
  std::mt19937 random(1);
  const auto draw = [&](std::size_t count) { return random() % count; };
  std::string log;
  int compared = 0;
  for (int round = 0; round < ROUNDS && !HasFailure(); ++round) {
    for (int i = 0; i < CLICKS; ++i) {
      std::vector<std::string> things;
      for (const Placed& placed : player_.engine().scene.Layout()) {
        if (placed.takes_input && !placed.object->bindings.empty()) things.push_back(placed.object->name);
      }
      if (things.empty()) break;  // the menu of this test
      const std::string thing = things[draw(things.size())];
      const std::string step =
          draw(4) ? "click " + thing : "drag " + thing + " " + things[draw(things.size())];
      log += step + " -> " + player_.Run(step) + "\n";
      if (draw(3) == 0) Do(player_, "wait 0.3");
    }
    settle();
    if (player_.level().IsMenu()) Start("sample");
    while (player_.level().interface.overlays().size() > 0 && draw(4)) {
      log += "back from " + player_.level().interface.HideInt() + "\n";
      settle();
    }
    compared += ExpectTheSameAfterAReload();
  }
  EXPECT_GT(compared, ROUNDS / 2);
  if (HasFailure()) std::cout << log;
}

}  // namespace
