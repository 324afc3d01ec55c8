// The two memories of the village square: wrong moves, reset and skip by stages, and what their answers leave behind.
#include "game/places/module.h"
#include "game/player/traits.h"
#include "tests/playing.h"

namespace {

class Memory : public Playing {
 protected:
  void Enter(const std::string& game, const std::string& events) {
    game_ = game;
    Do({"start level1", "read", "give opn_villageplace " + events, "goto mg_" + game});
  }
  void Reload() { Do({"switch level1"}); }
  void Reset() { level().FindModule("mg_" + game_)->Reset("win_" + game_), Ask("settle"); }
  bool TakesInput(const std::string& object) { return level().scene.Get(object).input; }
  std::string Saved(const std::string& field) { return Ask("state progress.std.win_" + game_ + "." + field); }

  std::string game_;
};

class Childhood : public Memory {
 protected:
  void SetUp() override { Enter("childhoodmemories", "see_memories1"); }
  static std::string Thing(const std::string& id) { return "spr_childhoodmemories_obj_" + id; }
  void Drop(const std::string& thing, const std::string& gap) {
    Do({"drag " + Thing(thing) + " obj_childhoodmemories_use_obj_" + gap});
  }
  int Wits() { return level().traits.Values()["intelligent"]; }
};

TEST_F(Childhood, AThingFitsOnlyItsOwnGapAndAResetTakesTheColourBack) {
  Drop("1_1", "1_2");
  EXPECT_TRUE(TakesInput(Thing("1_1")));
  EXPECT_FALSE(TakesInput(Thing("1_2")));
  for (const char* id : {"1_1", "1_2", "1_3"}) Drop(id, id);
  Reload();
  EXPECT_TRUE(TakesInput(Thing("1_4")));
  EXPECT_EQ(level().scene.Get("spr_childhoodmemories_colour_1_3").alp, 1);
  Reset();
  EXPECT_TRUE(TakesInput(Thing("1_1")));
  EXPECT_EQ(level().scene.Get("spr_childhoodmemories_colour_1_3").alp, 0);
}

TEST_F(Childhood, ASkipLeavesTheChoiceToThePlayerAndAResetKeepsIt) {
  const int before = Wits();
  Do({"skip", "answer 2"});
  Drop("2_2_1", "2_2_1");
  Reset();
  EXPECT_TRUE(TakesInput(Thing("2_2_1")));
  Do({"skip"});
  EXPECT_TRUE(IsDone("win_childhoodmemories"));
  EXPECT_EQ(Saved("choice"), "2");
  EXPECT_EQ(Wits(), before + 1);
}

TEST_F(Childhood, WithoutAnAnswerSheSaysNothing) {
  const int before = Wits();
  Do({"skip", "wait 25"});
  EXPECT_TRUE(TakesInput(Thing("2_1_1")));
  EXPECT_EQ(Wits(), before - 1);
}

TEST_F(Childhood, WhoeverLeavesBeforeTheAnswerIsAskedAgainAndAfterItIsNot) {
  const int before = Wits();
  Do({"skip"});
  ASSERT_EQ(Ask("windows"), "int_timed_choice");
  Reload();
  Drop("1_6", "1_6");
  Do({"answer 2"});
  Reload();
  EXPECT_TRUE(TakesInput(Thing("2_2_1")));
  EXPECT_EQ(Wits(), before + 1);
}

class ShadowPlay : public Memory {
 protected:
  void SetUp() override { Enter("memoriesdeath", "use_burninglantern use_puppet"); }
  // Most cards are out of sight without the rope.
  void PressCards(const std::string& cards) {
    for (const char card : cards) {
      level().scene.GetBinding(std::string("spr_memoriesdeath_list_") + card, On::PRESS).action();
      Ask("settle");
    }
  }
  void Answer(int n) { Do({"click spr_memoriesdeath_circle_chose_" + std::to_string(n)}); }

  const std::string girl_ = "spr_memoriesdeath_white_girl";
};

TEST_F(ShadowPlay, BeginsWhenSevenPiecesOverlapAsInThePicture) {
  const std::pair<const char*, bool> cases[] = {
      {"7654321", true},  {"6254371", true},   {"1234567", false},  {"6543217", false}, {"7265431", false},
      {"7654381", false}, {"97654321", false}, {"976543219", true}, {"176543211", true}};
  for (const auto& [cards, begins] : cases) {
    PressCards(cards);
    EXPECT_EQ(TakesInput("spr_memoriesdeath_circle_chose_1"), begins) << cards;
    Reset();
  }
}

TEST_F(ShadowPlay, TheGirlCanBeMovedOnlyAfterHerLastWords) {
  Do({"skip", "skip"});
  EXPECT_FALSE(TakesInput(girl_));
  Answer(3);
  Do({"click " + girl_, "drag " + girl_ + " 500 400"});
  EXPECT_EQ(level().scene.Get(girl_).x, 845);
  Reset();
  EXPECT_FALSE(TakesInput(girl_));
  Answer(1);
  Reload();
  EXPECT_EQ(Saved("choise"), "1");
  Answer(2);
  Do({"skip"});
  EXPECT_TRUE(IsDone("win_memoriesdeath"));
  EXPECT_EQ(Saved("choise"), "2");
}

}  // namespace
