// What a walk through the old kitchen does not show: latches that block, other orders, and the cabinet's wrong moves.
#include "game/interface/interface.h"
#include "tests/playing.h"

namespace {

class OldKitchen : public Playing {
 protected:
  void Enter(const std::string& events, const std::string& place) {
    Do({"start level1", "read", "give see_monster3 see_scare1 " + events, "goto rm_oldkitchen"});
    if (!place.empty()) Do({"goto " + place});
  }
  const Object& Get(const std::string& object) { return level().scene.Get(object); }
};

TEST_F(OldKitchen, ABlockedLatchJerksToWhatIsInItsWayAndSpringsBack) {
  const struct {
    std::string before;
    char latch;
    double jerk;
  } cases[] = {{"", '1', -0.02},     {"", '5', 0.02},     {"3", '2', 0.41},   {"23", '1', -0.48},
               {"2123", '1', -0.82}, {"212", '1', -1.07}, {"21", '4', 0.28},  {"435321", '4', 1.45},
               {"421", '4', 1.03},   {"4353", '5', 0.96}, {"4213", '5', 0.82}};
  Enter("", "zz_window");
  for (const auto& one : cases) {
    SCOPED_TRACE(one.before + " then " + one.latch);
    Do({"set progress.std.win_window.value [false,false,false,false,false]"});
    for (const char latch : one.before) Do({std::string("click spr_window_item_") + latch});
    const Object& latch = Get(std::string("obj_window_item_") + one.latch);
    const double from = latch.ang;
    Ask(std::string("click spr_window_item_") + one.latch);
    double furthest = from;
    driver.after_step = [&] {
      if (std::abs(latch.ang - from) > std::abs(furthest - from)) furthest = latch.ang;
    };
    Ask("settle");
    driver.after_step = {};
    EXPECT_NEAR(furthest, one.jerk, 0.03 * std::abs(one.jerk - from));  // no frame shows the very end
    EXPECT_DOUBLE_EQ(latch.ang, from);
  }
}

TEST_F(OldKitchen, TheStoveBurnsAndCastsInEveryOrder) {
  const std::vector<std::string> orders[] = {{"paper", "flint", "fan", "silverbar"},
                                             {"silverbar", "fan", "paper", "flint"},
                                             {"paper", "silverbar", "flint", "fan"}};
  for (const auto& order : orders) {
    Enter("win_window use_forceps", "zz_hearth");
    for (const std::string& item : order) level().interface.InventoryItemAdd("inv_" + item, "");
    Do({"wait 3", "drag inv_flint obj_hearth_use_flint4"});
    int lacking = 3;
    for (const std::string& item : order) {
      EXPECT_FALSE(Get("spr_hearth_gongplate").input);
      Do({"drag inv_" + item + " obj_hearth_use_silverbar"});
      lacking -= item != "silverbar";
      EXPECT_EQ(Get("obj_hearth_fire").alp, lacking == 0) << item;
    }
    Do({"click spr_hearth_gongplate"});
  }
}

TEST_F(OldKitchen, ThePlayerIsOnlyShutInWithAllThatTheFireworkNeeds) {
  const std::pair<std::string, bool> cases[] = {{"get_fireworksrecipe get_wick", false},
                                                {"get_fireworksrecipe", true},
                                                {"get_wick", true},
                                                {"get_fireworksrecipe get_wick get_ancientfirework", true}};
  for (const auto& [events, is_open] : cases) {
    Enter(events, "");
    Do({"click grm_oldkitchen_abandonedvillage"});
    EXPECT_EQ(Ask("room"), is_open ? "rm_abandonedvillage" : "rm_oldkitchen") << events;
    EXPECT_NE(driver.ShowsThought(), is_open) << events;
  }
}

TEST_F(OldKitchen, TheCabinetsDoorTurnsOverAtEachRiseAndOnlyFindsOutlastTheLevel) {
  Enter("win_window get_forceps use_handlelocker", "ho_drawes");
  EXPECT_FALSE(Get("spr_drawes_obj7").input);  // not yet asked for
  EXPECT_EQ(Get("spr_drawes_taskpanel_block_obj6").alp, 1);
  Do({"click spr_drawes_obj4", "click spr_drawes_obj7"});
  for (const bool open : {true, false, true}) {
    Do({"click spr_drawes_arrow_bottom", "click spr_drawes_arrow_top"});
    EXPECT_EQ(Get("spr_drawes_key_2").input, open);
  }
  Do({"click spr_drawes_arrow_left"});
  EXPECT_FALSE(Get("spr_drawes_key_2").input);  // its lock is covered
  Do({"drag spr_drawes_knife obj_drawes_use_knife", "switch level1", "goto ho_drawes"});

  EXPECT_EQ(Get("obj_drawes_big").x, 0);
  EXPECT_TRUE(Exists("spr_drawes_knife"));
  EXPECT_FALSE(Exists("spr_drawes_obj7"));
}

}  // namespace
