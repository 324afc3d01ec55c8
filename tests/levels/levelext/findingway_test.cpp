// The halved dreams: what belongs together, what does not, and what the hint says while half of one waits.
#include "game/interface/interface.h"
#include "tests/playing.h"

using testing::ElementsAre;

namespace {

class FindingWay : public Playing {
 protected:
  void Arrive() { Do({"goto ho_findingway", "read"}); }
  void Click(std::initializer_list<const char*> halves) {
    for (const char* half : halves) Do("click spr_findingway_obj_" + std::string(half));
  }
  std::vector<std::string> Hint() {
    std::vector<std::string> objects;
    for (const auto& target : level().interface.TaskPanelGetHoHint())
      objects.push_back(target.object.substr(std::string("spr_findingway_obj_").size()));
    return objects;
  }
  // The halves that light up.
  std::vector<std::string> Chosen() {
    std::vector<std::string> chosen;
    level().scene.ForEach([&](const Object& object) {
      if (object.name.starts_with("spr_findingway_") && object.name.ends_with("_choice") && object.alp > 0)
        chosen.push_back(object.name);
    });
    return chosen;
  }
};

TEST_F(FindingWay, OnlyTwoHalvesInARowMakeAWhole) {
  Do({"start levelext", "give opn_mysteriousforest use_unusualspyglass"});
  Arrive();
  const struct {
    std::initializer_list<const char*> clicks;
    bool is_chosen, is_whole;
  } cases[] = {
      {{"1_1", "1_1"}, false, false},        // put back
      {{"1_1", "2_2"}, false, false},        // two dreams
      {{"1_2", "13"}, false, false},         // one that was finished
      {{"13", "1_1"}, false, false},         //
      {{"13", "13"}, false, false},          //
      {{"1_1", "2_2", "1_2"}, true, false},  // not in a row
      {{"1_1"}, false, true},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(testing::PrintToString(std::vector<std::string>(one.clicks.begin(), one.clicks.end())));
    Click(one.clicks);
    EXPECT_EQ(!Chosen().empty(), one.is_chosen);
    EXPECT_EQ(!Exists("spr_findingway_obj_1_1"), one.is_whole);
  }
  Do({"switch levelext", "goto ho_findingway"});
  EXPECT_FALSE(Exists("spr_findingway_obj_1_2"));
  EXPECT_EQ(Ask("get spr_findingway_lamp1 alp"), "0.0");
  EXPECT_EQ(Ask("get spr_findingway_lamp2 alp"), "1.0");
}

TEST_F(FindingWay, TheHintLeadsToThePartnerOfAChosenHalf) {
  Do({"start levelext", "give opn_mysteriousforest use_unusualspyglass"});
  Arrive();
  EXPECT_EQ(Hint().size(), 2u);
  Click({"4_2"});
  EXPECT_THAT(Hint(), ElementsAre("4_1"));
  Click({"4_2", "20"});
  EXPECT_EQ(Hint().size(), 2u);
}

// There is no card: whoever has put the last one together stands in the wood, and thinks about it.
TEST_F(FindingWay, TheLastWholeLeadsOutOfTheHollow) {
  Do({"start levelext", "give opn_mysteriousforest use_unusualspyglass"});
  Arrive();
  for (int number = 12; number > 0; --number) {
    EXPECT_EQ(Ask("room"), "ho_findingway");
    const std::string half = "click spr_findingway_obj_" + std::to_string(number);
    Do({half + "_1", half + "_2"});
  }
  EXPECT_EQ(Ask("room"), "rm_mysteriousforest");
  Ask("wait 1");
  EXPECT_EQ(Ask("get txt_int_blackbartext text"), "bbt_findingway_win");
}

}  // namespace
