// Every scene and mini-game can be played again and every room revisited, and the story takes no notice.
#include "game/replay.h"

#include "game/interface/interface.h"
#include "game/interface/overlays.h"
#include "game/names.h"
#include "levels/levels.h"
#include "tests/players/player.h"
#include "tests/playing.h"
#include "tests/sample/sample.h"

namespace {

struct Entry {
  std::string level, module;
  friend void PrintTo(const Entry& entry, std::ostream* out) { *out << entry.module; }
};

std::vector<Entry> Entries(bool rooms) {
  std::vector<LevelPlan> levels = AllLevels();
  levels.push_back(SampleLevel());
  std::vector<Entry> entries;
  for (const LevelPlan& plan : levels) {
    for (const ModulePlan& module : plan.modules) {
      const bool is_room = module.name.starts_with("rm_");
      const bool is_revisited = plan.name.starts_with("level") && module.name != "rm_barcounter";
      if (is_room == rooms && (!is_room || is_revisited)) entries.push_back({plan.name, module.name});
    }
  }
  return entries;
}

class Replay : public Playing, public testing::WithParamInterface<Entry> {
 protected:
  void SetUp() override {
    Do({"start --edition collector " + GetParam().level, "switch menu game"});
    story_ = Story();
    Enter();
  }
  void TearDown() override { EXPECT_EQ(Story(), story_); }

  void Enter() {
    StartReplay(level(), GetParam().level, GetParam().module);
    Ask("settle");
    EXPECT_EQ(Ask("room"), GetParam().module);
  }
  // By the gate that leads to a room.
  void Leave() {
    for (const Placed& placed : level().scene.Layout()) {
      if (!placed.takes_input || !placed.object->name.starts_with("grm_") || placed.object->bindings.empty())
        continue;
      Do({"click " + placed.object->name});
      break;
    }
    EXPECT_TRUE(level().IsMenu());
  }

 private:
  Value Story() {
    Value state = level().kx_global;
    state["progress"].erase("scr");
    return {state["progress"], state["currentprogress"]};
  }

  Value story_;
};

using AnyReplay = Playing;

TEST_F(AnyReplay, GoesOnAfterALookAtTheCredits) {
  Do({"start --edition collector sample", "switch sample replay:ho_attic", "key escape"});
  for (const char* command : {"click dialog_options_button_credits", "wait 2"}) Ask(command);
  ASSERT_EQ(Ask("room"), "rm_credits");
  for (const char* command : {"key escape", "wait 3"}) Ask(command);
  EXPECT_EQ(Ask("room"), "ho_attic");
}

// What has played only once and who has gone in the end is the same for whoever comes back to look.
TEST_F(AnyReplay, ShowsARoomAsItsStoryLeftIt) {
  struct Sight {
    std::string room, object, alp;
  };
  for (const auto& [room, object, alp] : {Sight{"rm_mysteriousforest", "spr_mysteriousforest_sewn", "1.0"},
                                          Sight{"rm_roundroom", "spr_roundroom_dream", "1.0"},
                                          Sight{"rm_cave", "spr_cave_salesman_awake", "0.0"}}) {
    Do({"start --edition collector levelext replay:" + room});
    EXPECT_EQ(Ask("get " + object + " alp"), alp) << object;
  }
}

TEST_F(AnyReplay, LooksDownFromARevisitedTrailAndComesBack) {
  Do({"start --edition collector level1 replay:rm_mountaintrail", "click gmg_mountaintrail_findway"});
  EXPECT_EQ(Ask("room"), "mg_findway");
  Do({"click grm_findway_mountaintrail"});
  EXPECT_EQ(Ask("room"), "rm_mountaintrail");
  Do({"click grm_revisit_extra"});
  EXPECT_EQ(Ask("room"), "rm_extra");
}

TEST_F(AnyReplay, HasNothingToSkipInARevisitedRoom) {
  Do({"start --edition collector level1 replay:rm_mountaintrail", "click obj_int_button_skip_button"});
  EXPECT_EQ(Ask("get txt_int_dialog text"), "hnt_not_ready");
}

TEST_F(AnyReplay, HasOneSignForThoughtsInEveryChapter) {
  for (const std::string entry : {"levelext replay:mg_monsters", "level1 replay:mg_findway"}) {
    Do("start --edition collector " + entry);
    level().interface.BBTShow("bbt_a_thought");
    EXPECT_EQ(Ask("get anm_blackbartext_lipsing_cyclical visible"), "true") << entry;
  }
}

using GameReplay = Replay;

TEST_P(GameReplay, CanBeLeftAndGoesOn) {
  const std::string entry = "state progress.scr.win_" + GetObjectName(GetParam().module);
  Do({"read"});
  const std::string state = Ask(entry + ".state");
  EXPECT_EQ(Ask(entry + ".start"), "1");
  Leave();
  Enter();
  EXPECT_EQ(Ask(entry + ".state"), state);
}

TEST_P(GameReplay, CanBeWonAndLeadsBackToTheExtras) {
  Player(driver, GetParam().level, Player::Style::SOMEHOW).PlayToTheEnd();
  EXPECT_EQ(Ask("room"), "rm_extra");
  EXPECT_EQ(Ask("state progress.scr.win_" + GetObjectName(GetParam().module) + ".done"), "0");
}

class Revisit : public Replay {
 protected:
  std::vector<std::string> Collectibles() {
    std::vector<std::string> objects;
    for (const Placed& placed : level().scene.Layout()) {
      const std::string& name = placed.object->name;
      if (name.starts_with("spr_" + GetObjectName(GetParam().module) + "_collect") &&
          placed.object->bindings.contains(On::PRESS))
        objects.push_back(name);
    }
    return objects;
  }
};

TEST_P(Revisit, NothingPlaysAndWhatWasLeftCanBeFetched) {
  Ask("wait 2");
  EXPECT_TRUE(level().overlays.IsClear());
  const auto lies_here = [](const ProgressRow& row) { return row.room == GetParam().module; };
  EXPECT_EQ(std::ssize(Collectibles()), std::ranges::count_if(level().plan.progress, lies_here));
  for (const std::string& object : Collectibles()) Do({"click " + object, "wait 6"});
  Leave();
  Enter();
  EXPECT_THAT(Collectibles(), testing::IsEmpty());
}

const auto NAME = [](const auto& info) { return info.param.level + "_" + info.param.module; };
INSTANTIATE_TEST_SUITE_P(Levels, GameReplay, testing::ValuesIn(Entries(false)), NAME);
INSTANTIATE_TEST_SUITE_P(Levels, Revisit, testing::ValuesIn(Entries(true)), NAME);

}  // namespace
