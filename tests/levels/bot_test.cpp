// The developers' bot plays every level to its end. What it cannot get done by playing is known, and has a reason.
#include "game/tools/bot/bot.h"

#include <gmock/gmock.h>

#include <map>
#include <ranges>
#include <sstream>

#include "game/player/progress.h"
#include "game/tools/tools.h"
#include "tests/driver.h"
#include "tests/levels/played.h"

namespace {

constexpr double LONGEST_PLAY = 4 * 3600;  // seconds

// The events of a run that it sets done directly, with the reason.
const std::map<std::string, std::map<std::string, std::string>> SET_DIRECTLY = {
    {"level3",
     {{"get_protectivetalisman1", "Lu gives it, and the bot's first answer was her death"},
      {"get_protectivetalisman2", "Zud gives it, and has died in the same way"}}},
};

struct Run {
  std::string name, level;
  std::string from = {};  // a step: all before it is set done by the developers' panel
  std::string options = "--edition collector";
  double tick = HURRIED_TICK;
  std::string until = {};  // an event, in place of the level's end
};

const std::string FREE = "--edition free --platform ios --size 1024x768";

// Each level from its beginning, and what is played in another way: with energy, by a new player, or by whoever has jumped
// there.
const Run RUNS[] = {
    {"sample", "sample"},
    {"bar", "bar"},
    {"level1", "level1"},
    {"level2", "level2"},
    {"level3", "level3"},
    {"levelext", "levelext"},
    {"bar_with_energy", "bar", "", FREE},
    {"level2_with_energy", "level2", "", FREE},
    {.name = "level1_with_tutorial",
     .level = "level1",
     .options = "--edition collector --tutorial",
     .until = "choice_1_1"},
    {"level2_behind_the_maze", "level2", "opn_inhospital"},
    {"levelext_in_the_diary", "levelext", "get_threads"},
    // As fast as for a developer, so that thoughts are still being read as the bot comes to its next step.
    {.name = "levelext_on_the_way_back",
     .level = "levelext",
     .from = "opn_cave",
     .tick = Engine::TICK * BotSettings::SPEED,
     .until = "see_comeback2"}};

class BotRun : public testing::TestWithParam<Run> {
 protected:
  const Bot& bot() { return *driver_.game().tools()->bot; }

  // The frame story finds each chapter that it leads into finished.
  void PassChapter() {
    const std::string ending = "see_finalstory" + std::string(1, driver_.level().plan.name.back());
    driver_.Run("set progress.std." + ending + R"( {"done": 1, "start": 1, "state": {"ending": 3}})");
    driver_.Run("switch bar");
  }

  // Until the level has led on to another one, or the bot has asked for the end of the program.
  void Play(const std::string& level, double tick, const std::string& until) {
    for (double passed = 0; passed < LONGEST_PLAY; passed += tick / BotSettings::SPEED) {
      driver_.engine().Step(tick / BotSettings::SPEED);
      if (driver_.engine().HasQuit()) return;
      if (driver_.level().plan.name == level) {
        if (!until.empty() && driver_.level().progress.IsEventDone(until)) return;
        continue;
      }
      if (level != "bar" || driver_.level().IsMenu()) return;
      PassChapter();
    }
    FAIL() << "the bot finds no end";
  }

  // Each bot tells them as it stops or goes with its level, which may start again at once; the last one may still play.
  std::vector<std::string> SetDirectly(const std::string& level) {
    std::vector<std::string> events;
    if (driver_.level().plan.name == level && !driver_.engine().HasQuit()) events = bot().set_directly();
    const std::string report = "BotLog: set done directly in " + level + ":";
    for (const std::string& trace : driver_.TakeTraces()) {
      if (!trace.starts_with(report)) continue;
      std::istringstream names(trace.substr(report.size()));
      for (std::string event; names >> event;) events.push_back(event);
    }
    return events;
  }

  Driver driver_;
};

TEST_P(BotRun, ReachesTheEnd) {
  const auto& [name, level, from, options, tick, until] = GetParam();
  ASSERT_EQ(driver_.Run("start --tools bot.start=1 " + options + " " + level), "ok");
  if (!from.empty()) driver_.game().tools()->stepping.InsertFastExecuterFunc(from);
  Play(level, tick, until);
  const bool has_ended = driver_.level().plan.name != level || driver_.Run("room") == "ok rm_credits";
  EXPECT_TRUE(until.empty() ? has_ended : driver_.level().progress.IsEventDone(until))
      << "it has stopped early";
  const auto known = SET_DIRECTLY.find(name);
  std::vector<std::string> expected;
  if (known != SET_DIRECTLY.end())
    std::ranges::copy(std::views::keys(known->second), std::back_inserter(expected));
  EXPECT_THAT(SetDirectly(level), testing::UnorderedElementsAreArray(expected));
}

INSTANTIATE_TEST_SUITE_P(Levels, BotRun, testing::ValuesIn(RUNS),
                         [](const auto& run) { return run.param.name; });

}  // namespace
