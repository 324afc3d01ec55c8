// The one who has seen it all: with everything won, or nothing, this player clicks about in the menu and the rooms behind
// it, begins stories, leaves them, begins anew and cancels. Whenever somebody sensible presses Play then, the story goes
// on where it was left, and in the end it leads to its credits.
#include <gmock/gmock.h>

#include <random>

#include "game/interface/interface.h"
#include "game/places/room.h"
#include "game/player/progress.h"
#include "game/replay.h"
#include "tests/levels/played.h"
#include "tests/players/player.h"

namespace {

constexpr unsigned SEEDS = 8, SEEDS_IN_FULL = 200;

class SeenItAll : public Player {
 public:
  SeenItAll(Driver& driver, unsigned seed)
      : Player(driver, "bar", Style::SOMEHOW),
        has_won_(seed % 2 == 1),
        launch_(std::string("start --edition collector") + (seed % 4 < 2 ? "" : ",free") + " --profiles " +
                folder_.path()),
        random_(seed) {
    driver.settle_tick = HURRIED_TICK;
    driver.after_step = [this] { Watch(); };
  }

  void ExpectTheCredits() {
    try {
      BeginAsANewPlayer();
      if (has_won_) WinEverything();
      for (int visits = Draw(4); visits >= 0; --visits) {
        ClickAbout();
        saw_credits_ = false;
        PressPlay();
        for (int steps = Draw(12); steps > 0 && !HasEnded(); --steps) PlayAStep();
        if (visits > 0 && !level().IsMenu()) Leave();
      }
      PlayToTheEnd();
      if (!saw_credits_) GiveUp("the story has ended without credits");
    } catch (const Stuck& stuck) {
      ADD_FAILURE() << "After\n" << log_ << "stuck " << stuck.what();
    }
    EXPECT_THAT(driver.TakeComplaints(), testing::IsEmpty()) << "After\n" << log_;
  }

 private:
  unsigned Draw(unsigned limit) { return random_() % limit; }

  std::string Run(const std::string& command) override {
    log_ += command + "\n";
    return Player::Run(command);
  }

  // --- What he has behind him

  void BeginAsANewPlayer() {
    Do(launch_);
    driver.engine().device.documents = folder_.path();
    Do("type Anna");
    Do("click dialog_addprofile_button_center");
  }

  void WinEverything() {
    for (const char* chapter : {"1", "2", "3"})
      Do(std::string("set progress.std.see_finalstory") + chapter +
         R"( {"done": 1, "state": {"ending": 3}})");
    Do(R"(set progress.std.common {"gamestart": true, "gamewin": false, "chapter": "level3"})");
    Do(R"(set progress.bar.win_finalgame {"done": 1})");
    Do(R"(set progress.bar.common {"gamestart": false, "gamewin": true, "chapter": "bar"})");
    for (const char* event : {"beg_levelext", "see_endofgame"})
      Do(std::string("set progress.ext.") + event + R"( {"done": 1})");
    Do(R"(set progress.ext.common {"gamestart": false, "gamewin": true, "chapter": "levelext"})");
    Do(R"(set currentprogress "bar")");
  }

  // --- What he does

  void ClickAbout() {
    constexpr int CLICKS = 60;
    for (int clicks = 0; clicks < CLICKS; ++clicks) {
      std::vector<std::string> objects = Pressable();
      std::ranges::shuffle(objects, random_);
      // Half of the time he looks for what he has pressed least.
      if (Draw(2) == 0)
        std::ranges::stable_sort(objects, {}, [this](auto& object) { return pressed_[object]; });
      const bool turns_back = objects.empty() || Draw(12) == 0;
      if (!turns_back) ++pressed_[objects.front()];
      Run(turns_back ? "key escape" : "click " + objects.front());
      if (driver.engine().HasQuit()) ComeBack();
      if (!level().IsMenu()) Leave();
    }
  }

  // But for what would end his story: the list of players, and the consent to be one.
  std::vector<std::string> Pressable() {
    std::vector<std::string> objects;
    for (const Placed& placed : level().scene.Layout()) {
      if (placed.takes_input && placed.object->bindings.contains(On::PRESS))
        objects.push_back(placed.object->name);
    }
    std::erase_if(objects, [this](const std::string& object) {
      return object == "menu_but_my_profile" || object == "menu_but_personaldata" || !driver.CanPress(object);
    });
    return objects;
  }

  // Through the options, or with the window.
  void Leave() {
    if (Draw(4) > 0 && driver.CanPress("obj_int_button_menu")) {
      Do("click obj_int_button_menu");
      Do("click dialog_options_button_left");
    } else {
      Run("close");
      ComeBack();
    }
    if (!level().IsMenu()) GiveUp("this does not lead to the menu");
  }

  void ComeBack() {
    Do(launch_ + " menu game");
    driver.engine().device.documents = folder_.path();
  }

  // --- Somebody sensible

  void PressPlay() {
    constexpr int MOST_PRESSES = 12;
    // A new story begins in the office.
    const std::string story = level().progress.IsUnderWay("bar") ? left_ : "bar";
    for (int presses = 0; level().room.GetCurrent() != "rm_menu" || !driver.CanPress("menu_button_play");
         ++presses) {
      if (presses == MOST_PRESSES) GiveUp("there is no way back to Play");
      Do("key escape");
    }
    for (const char* button : {"menu_button_play", "dialog_playchoice_std_button_play",
                               "dialog_common_button_left", "dialog_gamemode_button_center"}) {
      if (level().IsMenu() && driver.CanPress(button)) Do(std::string("click ") + button);
    }
    if (level().plan.name != story) GiveUp("Play leads to " + level().plan.name + ", and not to " + story);
    Do("read");
  }

  void Watch() {
    const std::string& type = level().plan.progress_type;
    if ((type == "bar" || type == "std") && ReplayedModule(level()).empty()) left_ = level().plan.name;
    saw_credits_ |= level().room.GetCurrent() == "rm_credits";
  }

  std::map<std::string, int> pressed_;
  const bool has_won_;
  const ScratchFolder folder_;
  const std::string launch_;
  std::mt19937 random_;
  std::string log_, left_;  // the part of the story where he was last
  bool saw_credits_ = false;
};

class Seen : public testing::TestWithParam<unsigned> {};

TEST_P(Seen, TheStoryGoesOnAllTheSame) {
  for (unsigned seed = GetParam(); seed < SEEDS_IN_FULL && !HasFailure();
       seed += SEEDS * EveryNth(SEEDS_IN_FULL, SEEDS)) {
    Driver driver;
    SeenItAll(driver, seed).ExpectTheCredits();
  }
}

INSTANTIATE_TEST_SUITE_P(Levels, Seen, testing::Range(0u, SEEDS));

}  // namespace
