// How the room behind the clock looks when its player comes home from each of the three nights.
#include "tests/playing.h"

namespace {

class RoundRoom : public Playing {
 protected:
  void ComeHomeAfter(const std::string& events) {
    Do({"start levelext", "give opn_roundroom use_lighter4_1 win_basrelief " + events, "switch levelext",
        "goto rm_roundroom", "read"});
  }
  bool IsSeen(const std::string& object) { return Ask("get " + object + " alp") != "0.0"; }
};

TEST_F(RoundRoom, ADoorStandsOpenUntilItsGuestIsInBed) {
  const std::string first = "use_skullkey opn_gloomycemetery", second = " use_doorring see_anm_portal2",
                    third = " use_birdwing see_anm_portal3";
  struct Visit {
    std::string events, open;
  };
  for (const Visit& visit :
       {Visit{first, "1"}, Visit{first + " see_comeback1", ""}, Visit{first + " see_comeback1" + second, "2"},
        Visit{first + " see_comeback1" + second + " see_comeback2" + third, "3"}}) {
    ComeHomeAfter(visit.events);
    for (const std::string door : {"1", "2", "3"}) {
      EXPECT_EQ(IsSeen("spr_roundroom_portal" + door), door == visit.open)
          << door << " after " << visit.events;
    }
  }
}

TEST_F(RoundRoom, TheWhitePanSinksForKindness) {
  for (const std::string answer : {"1", "2"}) {
    ComeHomeAfter("use_skullkey opn_gloomycemetery");
    Ask(R"(set progress.ext.choice4_1 {"state":{"choice":)" + answer + "}}");
    Do({"give see_comeback1", "goto rm_roundroom", "read", "goto zz_mysteriousaltar"});
    const double white = std::stod(Ask("get spr_mysteriousaltar_white y"));
    const double black = std::stod(Ask("get spr_mysteriousaltar_black y"));
    EXPECT_EQ(white > black, answer == "1") << white << " " << black;
    Do({"goto rm_barcounter", "goto rm_roundroom"});
    EXPECT_EQ(Ask("state progress.ext.see_endofgame.state"), answer == "1" ? "1" : "-1");
  }
}

// In the free edition. The doors want both letters.
TEST_F(RoundRoom, ALetterOnTheAltarWaitsForTheEnergyToTakeItOrComesWithWhatLiesBesideIt) {
  const std::string start = "start --edition free --profiles " + folder.path() + " levelext";
  const struct {
    std::string letter, event, beside, before;
  } letters[] = {{"riddle2", "clk_readingnote_mysteriousaltar", "doorring", ""},
                 {"riddle3", "clk_readingnote2_mysteriousaltar", "dancerfigurine",
                  " see_comeback2 get_riddle2 clk_readingnote_mysteriousaltar get_doorring"}};
  for (const auto& [letter, event, beside, before] : letters) {
    const std::string small = "spr_mysteriousaltar_" + letter;
    const auto come_to_altar = [&](int energy) {
      Do({start, "read", "goto rm_roundroom", "read", "goto zz_mysteriousaltar", "read"});
      driver.engine().phone.SetEnergy(energy);
    };
    const auto read_letter = [&] { Do({"click " + small, "click " + small + "_big", "read"}); };
    Do({start, "give opn_roundroom see_comeback1 use_deathsymbol use_infinitysymbol" + before, "close"});
    come_to_altar(0);
    read_letter();
    EXPECT_FALSE(IsDone("get_" + letter));
    Ask("close");
    come_to_altar(Phone::MAX_ENERGY);
    read_letter();
    EXPECT_TRUE(IsDone("get_" + letter)) << letter;

    Do({"set progress.ext.get_" + letter + " null", "set progress.ext." + event + " null", "close"});
    come_to_altar(Phone::MAX_ENERGY);
    Do("click spr_mysteriousaltar_" + beside);
    EXPECT_TRUE(IsDone("get_" + letter) && IsDone(event)) << letter;
    EXPECT_GT(driver.engine().phone.Energy(), Phone::MAX_ENERGY - 20) << letter;
  }
}

}  // namespace
