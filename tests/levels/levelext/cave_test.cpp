// Quick's cave: the hours that can be lit, and when, and a way home that shuts only behind whoever has all she needs.
#include "tests/playing.h"

namespace {

class QuicksCave : public Playing {
 protected:
  void ComeWith(const std::string& events) {
    Do({"start levelext",
        "give opn_roundroom see_anm_portal2 opn_villagesquare opn_outskirts opn_cave use_loadedblowgun "
        "see_putsellertosleep clk_attachingshackles " +
            events,
        "goto rm_cave", "read"});
  }
  void OpenTheWheel() { Do({"click gzz_cave_magicspinningwheel", "read"}); }
  void Light(const std::string& hours) {
    std::istringstream words(hours);
    for (std::string hour; words >> hour;) Do("click spr_obj_magicspinningwheel_mmg_sector_" + hour);
  }
  std::string Lit() {
    std::string lit;
    for (int hour = 1; hour <= 23; ++hour) {
      const std::string name = std::to_string(hour);
      if (Ask("get spr_obj_magicspinningwheel_mmg_sector_" + name + " alp") == "1.0") lit += name + " ";
    }
    return lit;
  }
};

struct Try {
  std::string clicks, lit;
};

TEST_F(QuicksCave, AnHourIsLitOnlyWhereAThreadLeadsToIt) {
  ComeWith("use_spinningwheel");
  OpenTheWheel();
  for (const Try& attempt : {
           Try{"2 17 23", ""},
           {"1 1 15 16", "1 15 16 "},
           {"13 12 11 9 10 6", "1 9 10 11 12 13 15 16 "},  // 10 through 12; from 9 no thread leads to 6
           {"17 18 23", ""},                               // too early: all go out
           {"1 2 3 18", "1 2 3 18 "},
       }) {
    Light(attempt.clicks);
    EXPECT_EQ(Lit(), attempt.lit) << attempt.clicks;
  }
  Do({"switch levelext", "read"});
  OpenTheWheel();
  EXPECT_EQ(Lit(), "1 2 3 18 ");
  Light("19");
  EXPECT_EQ(Lit(), "1 2 3 18 19 ");
}

TEST_F(QuicksCave, ALitWheelStaysOneWhenTheGameIsLeftWhileItTurns) {
  ComeWith("use_spinningwheel");
  OpenTheWheel();
  Light("1 2 3 4 5 6 7 8 9 11 12 10 14 13 16 15 22 21 20 17 18 19");
  Ask("click spr_obj_magicspinningwheel_mmg_sector_23");
  Ask("wait 0.5");
  EXPECT_FALSE(IsDone("win_magicspinningwheel"));
  EXPECT_EQ(Ask("get obj_int_button_skip_impl input"), "true") << "its buttons go only with the end";
  Do({"switch levelext", "read"});
  OpenTheWheel();
  EXPECT_TRUE(IsDone("win_magicspinningwheel"));
  Do("click obj_magicspinningwheel_openingbox");
  Do({"switch levelext", "read"});
  OpenTheWheel();
  Do("click spr_magicspinningwheel_musicbox");
  EXPECT_TRUE(IsDone("get_musicbox"));
}

// The way home shuts the branch, and without the music box and its crank the last door would never open.
TEST_F(QuicksCave, SheGoesHomeAsSoonAsSheHasTheMusicBoxAndItsCrank) {
  for (const std::string missing : {"get_musicbox", "get_boxlever"}) {
    const std::string other = missing == "get_musicbox" ? "get_boxlever" : "get_musicbox";
    ComeWith("use_devicedetail win_release see_ritualcancel " + other);
    Do({"answer 2", "read"});
    EXPECT_EQ(Ask("room"), "rm_cave") << missing;
    Ask("click obj_cave_quick");
    Ask("wait 0.5");
    EXPECT_TRUE(driver.ShowsThought()) << missing;  // of what he waits for
    Do({"give " + missing, "read"});
    EXPECT_EQ(Ask("room"), "rm_roundroom") << missing;
  }
}

}  // namespace
