// A player who only ever follows the hint must get from the beginning of a level to its end. On the way it is
// asked for in every place that can be entered, and whatever it points at must be within reach.
#include "game/help/hints.h"

#include <gmock/gmock.h>

#include <algorithm>

#include "game/interface/interface.h"
#include "game/names.h"
#include "game/places/navigation.h"
#include "game/places/room.h"
#include "game/play/scenes.h"
#include "game/player/progress.h"
#include "tests/driver.h"
#include "tests/scratch_folder.h"

namespace {

constexpr int MOST_HINTS = 1000;
const std::string GLOW = "anm_int_effects_ho_hint_";

class Follower : public testing::TestWithParam<const char*> {
 protected:
  std::string Do(const std::string& command) {
    const std::string answer = driver.Run(command);
    EXPECT_FALSE(answer.starts_with("error")) << command << ": " << answer;
    return answer.size() > 3 ? answer.substr(3) : "";
  }
  // The player has read what there was to read.
  void Settle() {
    Do("settle");
    level().interface.BBTHide();
    Do("settle");
  }
  Level& level() { return driver.level(); }
  // The steps that a hint can help with, and that are not done.
  std::string Left() {
    std::string left;
    for (const ProgressRow& row : level().plan.progress) {
      if (level().hints.Find(row.event) && !level().progress.IsEventDone(row.event)) left += row.event + " ";
    }
    return left;
  }

  bool IsInReach(const std::string& object) {
    const Input& input = driver.engine().input;
    const auto point = input.PointOn(object);
    return point && input.ObjectAt(*point) == object;
  }

  // --- Following
  std::vector<std::string> Glowing() {
    std::vector<std::string> objects;
    for (const Placed& placed : driver.engine().scene.Layout()) {
      const std::string& name = placed.object->name;
      if (name.starts_with(GLOW)) objects.push_back(name.substr(GLOW.size()));
    }
    // What is dragged comes first.
    std::ranges::partition(objects, [](const std::string& name) { return name.starts_with("inv_"); });
    return objects;
  }
  void FollowHint() {
    const std::string open = Do("windows");
    if (open == "int_dialog_ho") return (void)Do("click obj_int_dialog_ho_focus");
    if (open == "int_dialog_character") {
      const std::string answer = "spr_int_dialog_character_choise_1";
      return (void)Do(IsInReach(answer) ? "click " + answer : "press 512 640");
    }
    if (!level().scenes.GetCurrentMiniGame().empty()) {
      while (level().interface.ButtonSkipGetTime() > 0) Do("wait 1");
      return (void)Do("click obj_int_button_skip_button");
    }
    while (level().interface.ButtonHintGetTime() > 0) Do("wait 1");
    Do("click obj_int_button_hint_button");
    Do("wait 0.6");
    if (Do("windows").find("int_dialog_hint") != std::string::npos) {
      return (void)Do("click obj_int_dialog_hint_teleport_button");
    }
    const std::vector<std::string> objects = Glowing();
    ASSERT_FALSE(objects.empty()) << "nothing is shown";
    if (objects.size() == 2 && objects[0].starts_with("inv_")) {
      Do("drag " + objects[0] + " " + objects[1]);
    } else {
      for (const std::string& object : objects) Do("click " + object);
    }
  }

  // --- Looking around
  void CheckHint(const std::string& place) {
    const Hints::Pointer hint = level().hints.GetHint();
    EXPECT_TRUE(!hint.objects.empty() || !hint.room.empty()) << "nothing to do in " << place;
    for (const std::string& object : hint.objects) {
      // The bar opens and scrolls to an item.
      const bool carried = object.starts_with("inv_") && level().scene.IsBelow(object, "obj_int_inventory");
      EXPECT_TRUE(carried || IsInReach(object)) << object << " in " << place;
    }
  }
  // The heads-up display must leave room for whatever can be clicked.
  void CheckNothingIsCovered(const std::string& place) {
    const Scene& scene = driver.engine().scene;
    const Input& input = driver.engine().input;
    for (const Placed& placed : scene.Layout()) {
      const std::string& name = placed.object->name;
      const auto point =
          placed.takes_input && !placed.object->bindings.empty() ? input.PointOn(name) : std::nullopt;
      if (!point || !scene.IsBelow(name, Scene::LEVEL)) continue;
      const std::string hit = input.ObjectAt(*point);
      EXPECT_FALSE(scene.IsBelow(hit, Scene::INTERFACE)) << hit << " covers " << name << " in " << place;
    }
  }
  void VisitZones() {
    const std::string place = Do("room") + " " + Do("zones");
    CheckHint(place);
    CheckNothingIsCovered(place);
    std::vector<std::string> gates;
    for (const Placed& placed : driver.engine().scene.Layout()) {
      const std::string& name = placed.object->name;
      if (name.starts_with("gzz_") && IsInReach(name)) gates.push_back(name);
    }
    for (const std::string& gate : gates) {
      Do("click " + gate);
      Settle();
      VisitZones();
      level().navigation.CloseSubRoom();
      Settle();
    }
  }
  void LookAround() {
    const std::string start = Do("room"), zones = Do("zones");
    if (!start.starts_with("rm_") || !zones.empty() || !Do("windows").empty()) return;
    for (const ModulePlan& room : level().plan.modules) {
      const bool seen = level().progress.IsEventDone("opn_" + GetObjectName(room.name));
      if (!room.name.starts_with("rm_") || !seen) continue;
      level().navigation.GotoRoom(room.name);
      Settle();
      VisitZones();
    }
    level().navigation.GotoRoom(start);
    Settle();
  }

  Driver driver;
};

TEST_P(Follower, GetsToTheEnd) {
  Do(std::string("start ") + GetParam());
  Settle();
  for (int hints = 0; !Left().empty(); ++hints) {
    ASSERT_LT(hints, MOST_HINTS) << "still to do: " << Left();
    LookAround();
    FollowHint();
    Settle();
    ASSERT_FALSE(HasFailure()) << "in " << Do("room") << " " << Do("zones") << ", still to do: " << Left();
  }
}

// Whoever leaves the game in the middle of a step, time and again, also gets there.
TEST_P(Follower, GetsToTheEndInShortVisits) {
  const ScratchFolder players;
  const std::string start = "start --profiles " + players.path() + " " + GetParam();
  Do(start);
  Settle();
  for (int visits = 0; !Left().empty(); ++visits) {
    ASSERT_LT(visits, MOST_HINTS) << "still to do: " << Left();
    // Each one has another length.
    for (int step = 0; step < 2 * visits % 7; ++step) {
      FollowHint();
      Settle();
      if (Left().empty()) return;
    }
    FollowHint();
    Do("wait " + std::to_string(0.1 * (9 * (visits + 1) % 23)));
    Do("close");
    Do(start);
    Settle();
    ASSERT_FALSE(HasFailure()) << "in " << Do("room") << ", still to do: " << Left();
  }
}

INSTANTIATE_TEST_SUITE_P(Levels, Follower, testing::Values("sample"),
                         [](const auto& info) { return std::string(info.param); });

}  // namespace
