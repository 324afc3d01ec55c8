// The story charts: which blocks the saved chapters light, and the board's handle.
#include "levels/bar/rm_storycharts/charts.h"

#include <filesystem>

#include "engine/platform/folders.h"
#include "tests/playing.h"

namespace {

class Charts : public Playing {
 protected:
  Charts() { Do({"start bar"}); }
  // Each event is done, with these fields.
  void Save(const Value& entries) {
    level().kx_global["progress"]["std"].update(entries);
    for (const auto& entry : entries.items()) level().kx_global["progress"]["std"][entry.key()]["done"] = 1;
  }
};

TEST_F(Charts, LightTheWayThatWasTaken) {
  const struct {
    int chart;
    const char* saved;
    std::set<int> lit;
    int ending;
  } CASES[] = {
      {1,
       R"({"choice_1_1": {"state": {"choice": 2}}, "dlg_ghost_youthmemories": {}})",
       {1, 3, 6, 20, 22, 24},
       0},
      {1, R"({"win_memoriesdeath": {"choise": 3}, "see_finalstory1": {}})", {31, 34, 37, 39, 40, 43}, 1},
      {2,
       R"({"choice_2_2": {"state": {"choice": 3}}, "dlg_friends5": {}})",
       {21, 22, 25, 26, 28, 30, 31, 37},
       0},
      {2, R"({"dlg_friends5": {"state": {"choice": 2}}})", {30, 31, 33, 36, 37}, 0},
      {2, R"({"win_corridors": {}, "see_finalstory2": {"state": {"ending": 3}}})", {38, 39, 45}, 1},
      {2, R"({"win_corridors": {"state": {"result": 2}}, "see_finalstory2": {}})", {38, 40, 43, 46}, 2},
      {3, R"({"dlg_lu1": {}, "see_lusfate": {"state": 1}, "dlg_lu2": {}})", {1, 4, 5, 16, 18, 19, 21, 23}, 0},
      {3,
       R"({"see_lusfate": {"state": 2}, "dlg_lu2": {}, "choice_3_2": {}, "dlg_zud3": {}})",
       {16, 17, 31, 32, 34},
       0},
  };
  for (const auto& one : CASES) {
    level().kx_global["progress"]["std"] = EmptyRecord();
    Save(Value::parse(one.saved));
    const bar::Path path = bar::PathTaken(level().progress, one.chart);
    EXPECT_EQ(path.lit, one.lit) << one.saved;
    EXPECT_EQ(path.ending, one.ending) << one.saved;
  }
}

TEST_F(Charts, OnlyAFinishedChapterIsShownAndTheHandleReachesItsButton) {
  Save(Value::parse(R"({"see_finalstory1": {}, "see_finalstory3": {}})"));
  Do({"give dlg_eve2 dlg_eve3", "goto rm_storycharts"});
  EXPECT_EQ(Ask("get grm_storycharts_bar_sign alp"), "1.0");
  EXPECT_EQ(Ask("get spr_storycharts_select_story_2 input"), "false");
  EXPECT_EQ(Ask("get spr_storycharts_select_story_3 input"), "true");

  Do({"click spr_storycharts_select_story_1"});
  EXPECT_TRUE(IsDone("first_scroll"));
  Do({"drag 980 204 980 371.5"});
  EXPECT_DOUBLE_EQ(std::stod(Ask("get obj_storycharts_graph1 y")), -1370);
  Do({"drag obj_storycharts_board_scroll 980 700", "click obj_storycharts_graph1_replay"});
  EXPECT_EQ(Ask("room"), "rm_mountaintrail");
  EXPECT_TRUE(IsDone("see_finalstory3"));
}

TEST_F(Charts, TheVillagesBlackEndingIsTheOneThatWasSeen) {
  for (const auto& [choice, still] : {std::pair(1, "film_knock"), {3, "film_four"}}) {
    Save({{"choice_1_1", {{"state", {{"choice", choice}}}}}});
    Do({"goto rm_storycharts"});
    EXPECT_THAT(level().scene.Get("spr_storycharts_graph1_ending_1").picture, testing::EndsWith(still));
    Do({"goto rm_bar", "read"});
  }
}

// All lines in which a chapter's people talk, choose and think.
std::string Said(int chapter) {
  std::string all;
  const std::string folder = DataFolder() + "/assets/levels/level" + std::to_string(chapter);
  for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
    const std::string name = file.path().filename();
    if (name != "texts.txt" && !name.starts_with("dlg_")) continue;
    ReadLines(file.path(), {}, [&all](const std::string& line) { all += line + "\n"; });
  }
  return all;
}

// What was said and what was on offer stands there in the words of the chapter. Everything else is told by Eve, of
// somebody.
TEST_F(Charts, RepeatTheChaptersWordForWord) {
  const std::set<std::string> tellings = {"Tess", "She", "Lu", "Alex"};
  for (int chart = 1; chart <= bar::CHARTS; ++chart) {
    const std::string said = Said(chart);
    for (const bar::Block& block : bar::BlocksOf(chart)) {
      std::string text = level().engine.strings.Get("txt_storycharts_graph" + std::to_string(chart) +
                                                    "_panel_" + std::to_string(block.number));
      const bool is_quote = text.starts_with('"');
      const bool is_offer =
          block.kind == bar::Block::Kind::OPTION && !tellings.contains(text.substr(0, text.find(' ')));
      if (!is_quote && !is_offer) continue;
      std::erase(text, '"');
      EXPECT_NE(said.find(text.substr(1)), said.npos) << "nobody says in chapter " << chart << ": " << text;
    }
  }
}

}  // namespace
