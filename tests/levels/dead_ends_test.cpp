// Three players who do not go by the walkthrough, and must reach an ending all the same.
#include <gmock/gmock.h>

#include <random>

#include "game/interface/interface.h"
#include "game/places/modes.h"
#include "game/places/navigation.h"
#include "game/player/progress.h"
#include "game/tools/tools.h"
#include "tests/driver.h"
#include "tests/levels/played.h"
#include "tests/levels/recorded.h"

namespace {

// --- The one who is called away

constexpr int PARTS = 2, VISITS = 60;

// Leaves the game in the middle of whatever plays. Only the saved state outlives that, so the moments that matter are
// those at which it has just changed. A talk that was broken off is taken up again only when nothing else can be done.
class Interrupted : public Recorded {
 public:
  Interrupted(Driver& driver, const std::string& level, int part) : Recorded(driver, level), part_(part) {}

 private:
  struct Leaving {};                      // no std::exception, which the driver would take for its own
  static constexpr int MOST_CHANGES = 3;  // between two steps: answers, finds, moves

  void Play() override {
    driver.after_step = [this] {
      if (IsMomentToLeave()) throw Leaving();
    };
    for (int visit = 0;; ++visit) {
      try {
        Do("start --profiles " + folder_.path() + " " + level_name);
        return PlayToTheEnd();
      } catch (const Leaving&) {
        tries.clear();
        const bool is_killed = visit % 3 == 2;
        log += is_killed ? "# killed meanwhile\n" : "# closed meanwhile\n";
        if (!is_killed) driver.Run("close");
      }
    }
  }

  std::string Choose(const std::vector<std::string>& steps) override {
    const auto is_no_talk = [](const std::string& event) { return !event.starts_with("dlg_"); };
    const auto first = std::ranges::find_if(steps, is_no_talk);
    return first == steps.end() ? steps.front() : *first;
  }

  bool IsMomentToLeave() {
    if (level().plan.name != level_name) return false;
    const std::pair state(level().progress.Version(), level().navigation.GetCurrentRoom());
    if (std::exchange(state_, state) == state) return false;
    const std::pair stage(CountDone(), state.second);
    changes_ = std::exchange(stage_, stage) == stage ? changes_ + 1 : 1;
    if (changes_ > MOST_CHANGES || !met_.emplace(stage, changes_).second) return false;
    const int nth = EveryNth(2 * level().plan.progress.size(), PARTS * VISITS);
    return int(met_.size()) % (PARTS * nth) == part_ * nth;
  }

  const int part_;
  const ScratchFolder folder_;
  std::pair<std::uint64_t, std::string> state_;
  std::pair<int, std::string> stage_;  // how many steps are done, and where the player is
  int changes_ = 0;
  std::set<std::pair<decltype(stage_), int>> met_;
};

class CalledAway : public testing::TestWithParam<LevelPart> {};

TEST_P(CalledAway, ReachesAnEnding) {
  Driver driver;
  Interrupted(driver, std::get<0>(GetParam()), std::get<1>(GetParam())).ExpectAnEnding();
}

INSTANTIATE_TEST_SUITE_P(Levels, CalledAway, LevelParts(PARTS), PartName);

// --- The hasty one

constexpr int SEEDS = 3, SEEDS_IN_FULL = 24;

// Plays in hardcore, runs ahead, leaves lying what can be left and does not mind what is asked. With an odd seed it is
// the free edition, where the energy runs out now and then.
class Runner : public Recorded {
 public:
  Runner(Driver& driver, const std::string& level, int seed)
      : Recorded(driver, level), seed_(seed), random_(seed) {
    collects = false;
  }

 private:
  bool OneIn(unsigned times) { return random_() % times == 0; }
  bool PaysEnergy() const { return seed_ % 2 == 1; }

  void Play() override {
    Recorded::Run("start --seed " + std::to_string(seed_) + (PaysEnergy() ? " --edition free " : " ") +
                  level_name);
    driver.engine().device.clock = [now = now_] { return *now; };
    Do("set gamemode " + std::to_string(Modes::HARDCORE));
    level().modes.UpdateGameMode();
    PlayToTheEnd();
  }

  std::string Choose(const std::vector<std::string>& steps) override {
    map_from = OneIn(2) ? 1 : 100;
    std::vector<std::string> leading_on = steps;
    std::erase_if(leading_on, [](const std::string& event) { return event.starts_with("get_"); });
    const std::vector<std::string>& liked = leading_on.empty() || OneIn(8) ? steps : leading_on;
    return OneIn(3) ? liked[random_() % liked.size()] : liked.back();
  }

  std::string Reply(const std::vector<int>& answers) override {
    const bool runs_out = level().interface.GetIntShown() == "int_timed_choice";
    if (runs_out && OneIn(3)) return "wait 20";
    return "answer " + std::to_string(answers[random_() % answers.size()]);
  }

  std::string Run(const std::string& command) override {
    if (PaysEnergy()) {
      Phone& phone = driver.engine().phone;
      *now_ += Phone::MAX_ENERGY * Phone::SECONDS_PER_ENERGY;
      phone.Step();
      // A page stays open until there is energy to put it away, and while he reads no time passes for that.
      if (OneIn(6) && command != "read") {
        log += "# without energy:\n";
        while (phone.CheckEnergy("get", "", "", false)) continue;
      }
    }
    return Recorded::Run(command);
  }

  const int seed_;
  std::mt19937 random_;
  const std::shared_ptr<double> now_ = std::make_shared<double>(2e9);
};

class Hasty : public testing::TestWithParam<LevelPart> {};

TEST_P(Hasty, ReachesAnEnding) {
  const auto [level, first] = GetParam();
  for (int seed = first; seed < SEEDS_IN_FULL && !HasFailure();
       seed += SEEDS * EveryNth(SEEDS_IN_FULL, SEEDS)) {
    Driver driver;
    Runner(driver, level, seed).ExpectAnEnding();
  }
}

INSTANTIATE_TEST_SUITE_P(Levels, Hasty, LevelParts(SEEDS), PartName);

// --- The developer

constexpr int JUMPS = 3;

// Has the tools complete the story up to some step, or nearly all of it and then undo it down to there.
class Jumper : public Recorded {
 public:
  Jumper(Driver& driver, const std::string& level, std::size_t target, bool from_the_end)
      : Recorded(driver, level), target_(target), from_the_end_(from_the_end) {}

 private:
  void Play() override {
    Do("start --edition collector --tools " + level_name);
    // The ending may begin to play at once.
    if (from_the_end_) JumpTo(LastStep(), "wait 1");
    JumpTo(target_, "settle");
    if (level_name == "bar") ComeBackToBar();
    PlayToTheEnd();
  }

  // Of the story itself; collectibles follow it.
  std::size_t LastStep() {
    const auto& steps = level().plan.progress;
    const auto last =
        std::find_if(steps.rbegin(), steps.rend(), [](const auto& row) { return row.room.empty(); });
    return steps.rend() - last - 1;
  }

  // The chapters that the frame story has led into are over by then.
  void ComeBackToBar() {
    constexpr const char* INTO_CHAPTERS[] = {"see_transtostory", "clk_toconsole2", "clk_toconsole3"};
    for (int chapter = 1; const char* event : INTO_CHAPTERS) {
      const std::string ending = "set progress.std.see_finalstory" + std::to_string(chapter++);
      if (IsDone(event)) driver.Run(ending + R"( {"done": 1, "start": 1, "state": {"ending": 3}})");
    }
    Do(from_the_end_ ? "press 512 500" : "switch bar");
  }

  void JumpTo(std::size_t position, const std::string& then) {
    const std::string event = level().plan.progress[position].event;
    log += "# " + event + " is the next step\n";
    driver.game().tools()->stepping.InsertFastExecuterFunc(event);
    driver.Run(then);
  }

  const std::size_t target_;
  const bool from_the_end_;
};

class Jumping : public testing::TestWithParam<LevelPart> {};

TEST_P(Jumping, ReachesAnEnding) {
  const auto [level, part] = GetParam();
  Driver driver;
  driver.Run("start " + level);
  const std::size_t steps = driver.level().plan.progress.size();
  const std::size_t nth = EveryNth(steps, JUMPS);
  for (std::size_t target = 1 + part * nth; target < steps && !HasFailure(); target += JUMPS * nth) {
    for (const bool from_the_end : {false, true})
      Jumper(driver, level, target, from_the_end).ExpectAnEnding();
  }
}

INSTANTIATE_TEST_SUITE_P(Levels, Jumping, LevelParts(JUMPS), PartName);

}  // namespace
