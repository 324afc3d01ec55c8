// One player, one sitting and no short cut: from the first launch through all three chapters to the credits, and through
// Eve's own night to hers.
#include "game/places/room.h"
#include "game/play/notes.h"
#include "game/story.h"
#include "tests/players/player.h"
#include "tests/playing.h"

namespace {

class StoryPlayer : public Player {
 public:
  StoryPlayer(Driver& driver, int second_chapter)
      : Player(driver, "bar", Style::BY_THE_BOOK),
        console_("clk_toconsole" + std::to_string(second_chapter)) {}

  std::vector<std::string> chapters;  // as they were played

 private:
  std::string Choose(const std::vector<std::string>& steps) override {
    return std::ranges::count(steps, console_) ? console_ : steps.front();
  }
  void PassChapter() override {
    chapters.push_back(level().plan.name);
    Player(driver, chapters.back(), Style::BY_THE_BOOK).PlayToTheEnd();
  }

  const std::string console_;
};

// Kind to what she fears, as the moves have it, or to nobody.
class Eve : public Player {
 public:
  Eve(Driver& driver, bool is_kind)
      : Player(driver, "levelext", is_kind ? Style::BY_THE_BOOK : Style::SOMEHOW), is_kind_(is_kind) {}

 private:
  std::string Reply(const std::vector<int>& answers) override {
    if (is_kind_) return Player::Reply(answers);
    return level().room.GetCurrent() == "rm_cave" ? "answer 1" : "answer 2";
  }

  const bool is_kind_;
};

class WholeStory : public Playing, public testing::WithParamInterface<int> {
 protected:
  void LaunchAsANewPlayer() {
    Ask("start --edition collector");
    Ask("wait 1.2");
    for (int card = 0; card < 3; ++card) Ask("click spr_intro_logo"), Ask("wait 1.7");
    Do({"read", "type Anna", "click dialog_addprofile_button_center", "click menu_button_play",
        "click dialog_gamemode_button_center"});
  }
};

TEST_P(WholeStory, LeadsToTheCredits) {
  const int second = GetParam(), third = 5 - second;
  LaunchAsANewPlayer();
  ASSERT_EQ(level().plan.name, "bar") << Ask("windows");

  // The first click only brings the question whether everything is to be explained.
  Do({"read", "click obj_therapistoffice_clk_therapist", "read"});

  bool saw_credits = false;
  driver.after_step = [&] { saw_credits |= level().room.GetCurrent() == "rm_credits"; };
  StoryPlayer player(driver, second);
  player.PlayToTheEnd();

  EXPECT_THAT(player.chapters, testing::ElementsAre("level1", "level" + std::to_string(second),
                                                    "level" + std::to_string(third)));
  for (const int chapter : {1, 2, 3}) EXPECT_EQ(ChapterEnding(level(), chapter), 3) << chapter;
  EXPECT_TRUE(saw_credits);
  EXPECT_EQ(Ask("room"), "rm_menu");

  const bool is_kind = second == 2;
  std::string napkin;
  saw_credits = false;
  driver.after_step = [&] {
    saw_credits |= level().room.GetCurrent() == "rm_credits";
    if (level().notes.GetOpenNote() != "spr_barcounter_napkin") return;
    for (const char* text : {"txt_barcounter_napkin_1", "txt_barcounter_napkin_2"})
      if (level().scene.Get(text).alp == 1) napkin = text;
  };
  // The menu tells that something has opened.
  Do({"click dialog_common_button_center", "click menu_but_extra", "click btn_extra_bonus_chapter",
      "click dialog_gamemode_button_center"});
  ASSERT_EQ(level().plan.name, "levelext") << Ask("windows");
  Eve(driver, is_kind).PlayToTheEnd();
  EXPECT_EQ(napkin, is_kind ? "txt_barcounter_napkin_1" : "txt_barcounter_napkin_2");
  EXPECT_TRUE(saw_credits);
  EXPECT_THAT(driver.TakeComplaints(), testing::IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(SecondChapter, WholeStory, testing::Values(2, 3), testing::PrintToStringParamName());

}  // namespace
