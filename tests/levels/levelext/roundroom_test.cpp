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
  }
}

}  // namespace
