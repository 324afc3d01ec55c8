// The extras and the rooms behind them: what is locked, what is given to the player, and the ways back.
#include <filesystem>
#include <set>

#include "game/places/bonus_rooms.h"
#include "game/places/navigation.h"
#include "game/player/profiles.h"
#include "game/player/progress.h"
#include "tests/playing.h"

using testing::HasSubstr;

namespace {

const std::string ARCHIVE = "btn_extra_buttons_archives_", EXPEDITION = "btn_extra_buttons_expedition_";

class Extras : public Playing {
 protected:
  Extras() { Do({"start --edition collector menu game", "click menu_but_extra"}); }

  std::string Message() { return Ask("get txt_dialog_common text"); }
  void Answer(const std::string& side) { Do({"click dialog_common_button_" + side}); }
  bool IsHeard(const std::string& track) {
    return driver.engine().sound.IsPlaying("assets/levels/common/audio/" + track);
  }
};

TEST_F(Extras, APictureIsReallySavedOrThePlayerIsTold) {
  const ScratchFolder documents;
  driver.engine().device.documents = documents.path();
  Do({"click btn_extra_wallpapers", "click btn_extra_change_lft", "click btn_extra_set"});
  Answer("left");
  EXPECT_EQ(Ask("windows"), "");
  EXPECT_TRUE(std::filesystem::exists(documents.path() + "/wallpapers_6.png"));

  driver.engine().device.documents = documents.path() + "/wallpapers_6.png";  // no folder
  Do({"click btn_extra_set"});
  Answer("left");
  EXPECT_EQ(Message(), "str_dialog_common_picturefailed");
}

TEST_F(Extras, ALookAtTheAwardsOrTheCreditsLeadsBackToTheCloseUp) {
  Do({"start --edition collector level1", "read", "click gzz_mountaintrail_blockage"});
  for (const auto& [room, zones] : {std::pair{"rm_achievements", "zz_blockage"},
                                    {"rm_credits", "zz_blockage"},
                                    {"rm_collectibles", ""}}) {
    EXPECT_TRUE(level().bonus_rooms.Visit(room));
    Ask("wait 1");
    EXPECT_EQ(Ask("room"), room);
    EXPECT_FALSE(level().scene.IsLive("zz_blockage")) << room;
    level().navigation.GotoRoom(level().navigation.GetCurrentRoom());
    Ask("wait 0.5");
    EXPECT_EQ(Ask("zones"), zones) << room;  // at once, without growing again
    EXPECT_FALSE(level().zones.IsAnim()) << room;
    Ask("settle");
  }
}

TEST_F(Extras, OneTrackPlaysAtATimeAndOnlyOnItsPage) {
  Do({"click btn_extra_music", "click btn_extra_music_prev"});
  EXPECT_TRUE(IsHeard("aud_track1_mus_env"));
  EXPECT_FALSE(IsHeard("aud_maintheme_mus"));
  Do({"click btn_extra_music_4"});
  EXPECT_FALSE(IsHeard("aud_track1_mus_env"));
  Do({"click btn_extra_music_3", "click btn_extra_wallpapers"});
  EXPECT_FALSE(IsHeard("aud_mg_mus"));
}

TEST_F(Extras, AButtonLightsUpAndSoundsUnderThePointer) {
  Do({"click btn_extra_archives", "wait 3"});
  ASSERT_FALSE(IsHeard("aud_guidance"));
  Do({"hover " + ARCHIVE + "arrow_lft"});
  EXPECT_TRUE(IsHeard("aud_guidance"));
  Do({"wait 3"});
  EXPECT_EQ(Ask("get spr_" + ARCHIVE + "arrow_lft_focus alp"), "1.0");
}

TEST_F(Extras, AGameThatWasWonIsPlayedAgainFromItsStartEveryTime) {
  Do({"click btn_extra_archives"});
  EXPECT_EQ(Ask("get " + ARCHIVE + "play input"), "false");
  Do({"set progress.std.win_findway {\"done\":1}", "click " + ARCHIVE + "arrow_lft"});
  EXPECT_EQ(Ask("get txt_extra_buttons_archives_play_count says"), "12/12");
  Do({"click " + ARCHIVE + "arrow_rgt"});
  for (int time = 0; time < 2; ++time) {
    Do({"click " + ARCHIVE + "play", "read"});
    ASSERT_EQ(Ask("room"), "mg_findway");
    Do({"skip"});
    ASSERT_EQ(Ask("room"), "rm_extra");
  }
}

TEST_F(Extras, ASecondGameLocksTheArchiveButNotTheExpedition) {
  Do({"set progress.std.win_findway {\"done\":1}", "set progress.ext.common.gamewin true"});
  for (const char* story : {"std", "ext"}) level().profiles.ProgressReset(story, true);
  Do({"click btn_extra_archives"});
  EXPECT_EQ(Ask("get " + ARCHIVE + "play input"), "false");
  Do({"click btn_extra_expedition"});
  EXPECT_EQ(Ask("get obj_extra_buttons_expedition visible"), "true");
}

// What the archive and the expedition list by hand, and what the chapters have.
TEST_F(Extras, EveryGameSceneAndRoomOfTheStoriesHasAPageThatFillsTheWindow) {
  std::set<std::string> expected, shown;
  for (const LevelPlan& plan : driver.game().levels()) {
    for (const ModulePlan& module : plan.modules) {
      const bool is_room = module.name.starts_with("rm_"), is_story = plan.name.starts_with("level");
      if (is_story || (plan.name == "bar" && !is_room)) expected.insert(module.name);
    }
  }
  expected.erase("rm_barcounter");  // there is nothing to search for
  const auto size = [this](const std::string& picture) { return level().scene.Size(picture); };
  const Vec window = size("spr_extra_bonus_back");
  Do({"set progress.ext.common.gamewin true", "click btn_extra_archives"});
  for (const char* tab : {"mg", "ho"}) {
    Do({"click " + ARCHIVE + tab});
    for (int page = 0; page < 13; ++page) {
      Do({"click " + ARCHIVE + "arrow_rgt"});
      const std::string picture = Ask("get spr_extra_buttons_archives_screen picture");
      EXPECT_EQ(Length(size("spr_extra_buttons_archives_screen") - window), 0) << picture;
      for (const std::string& module : expected)
        if (picture.ends_with("-" + module) || picture.ends_with("/" + module + "/back"))
          shown.insert(module);
    }
  }
  Do({"click btn_extra_expedition"});
  for (int page = 0; page < 24; ++page) {
    for (const std::string& room : level().scene.Children("obj_extra_buttons_expedition_room"))
      shown.insert(room);
    if (page < 23) Do({"click " + EXPEDITION + "arrow_rgt"});
  }
  EXPECT_EQ(shown, expected);
}

TEST_F(Extras, TheExpeditionTellsWhatStillLiesInARoom) {
  Do({"click btn_extra_expedition"});
  EXPECT_EQ(Message(), "str_dialog_common_unlockexp");
  Answer("center");
  Do({"set progress.ext.common.gamewin true", "click btn_extra_expedition", "click " + EXPEDITION + "play",
      "click spr_mountaintrail_collect2_item1", "wait 6", "click grm_revisit_extra"});
  EXPECT_EQ(Ask("get spr_extra_buttons_expedition_lbl_puzz alp"), "0.5");
  EXPECT_EQ(Ask("get spr_extra_buttons_expedition_lbl_morph alp"), "1.0");
}

// A room's scene data may change under the menu's feet: any name that clashes or is gone shows here.
TEST_F(Extras, TheExpeditionShowsEachRoomAloneAndKeepsItsSecrets) {
  level().scene.on_missing = [](const std::string& name, const char*, const Here&) { ADD_FAILURE() << name; };
  Do({"set progress.ext.common.gamewin true", "click btn_extra_expedition"});
  EXPECT_TRUE(Exists("spr_mountaintrail_back"));
  EXPECT_FALSE(Exists("spr_mountaintrail_collect_item"));
  for (int page = 1; page <= 24; ++page) {
    EXPECT_EQ(level().scene.Children("obj_extra_buttons_expedition_room").size(), 1) << page;
    level().scene.ForEach([&](const Object& object) {
      EXPECT_FALSE(object.picture.ends_with("/way_back")) << object.name << " leads nowhere";
    });
    Do("press 512 300");
    if (page < 24) Do("click " + EXPEDITION + "arrow_rgt");
  }
  EXPECT_EQ(Ask("room"), "rm_extra");
  EXPECT_THAT(driver.TakeComplaints(), testing::IsEmpty());
}

TEST_F(Extras, APieceFitsOnlyItsOwnPlaceAndTheLastOneGivesThePicture) {
  const auto lay = [this](int piece, int place) {
    const std::string n = std::to_string(piece);
    Do({"drag spr_collectibles2_puzle_" + n + "_puz_" + n + " spr_collectibles2_puzles_use_puz_" +
        std::to_string(place)});
  };
  for (int piece = 1; piece <= 23; ++piece) {
    level().kx_global["collectibles2"]["get_collect2_obj_" + std::to_string(piece)] = {
        {"done", true}, {"is_used", piece > 1}};
  }
  Do({"click btn_extra_collectibles_2"});
  lay(1, 2);
  EXPECT_EQ(Ask("get obj_collectibles2_page1 visible"), "false");
  lay(1, 1);
  EXPECT_EQ(Ask("get obj_collectibles2_page1 visible"), "true");
  Do({"click obj_collectibles2_btn_reset"});
  EXPECT_EQ(Ask("get obj_collectibles2_page1_setscreensaver visible"), "false");
  lay(7, 7);
  EXPECT_EQ(Ask("state collectibles2.get_collect2_obj_7.is_used"), "true");
}

TEST_F(Extras, AKindOfAwardShowsTheLastStepOfAnUnbrokenRow) {
  for (const char* award : {"not_skip_ho_1", "not_skip_ho_5", "ho_three_2"}) {
    level().kx_global["achievements"][award]["done"] = 1;
  }
  Do({"click btn_extra_achievements"});
  EXPECT_THAT(Ask("get spr_achievements_group_1_icon picture"), HasSubstr("not_skip_ho_1"));
  EXPECT_EQ(Ask("get spr_achievements_group_3_glow visible"), "false");
  Do("hover spr_achievements_group_1");
  EXPECT_EQ(Ask("get txt_achievements_window_title says"), "Three searches, no hint");
  Do({"click obj_achievements_btn_exit"});
  EXPECT_EQ(Ask("room"), "rm_extra");
}

TEST_F(Extras, AVisitFromAStoryLeadsBackIntoIt) {
  Do({"switch level1", "read", "click obj_int_button_map_button", "click obj_map_btn_collectibles"});
  EXPECT_TRUE(IsHeard("aud_maintheme_mus"));
  Do({"click obj_collectibles_btn_exit"});
  EXPECT_EQ(Ask("room"), "rm_mountaintrail");
  EXPECT_FALSE(IsHeard("aud_maintheme_mus"));
  EXPECT_TRUE(IsHeard("level1/aud_mountaintrail_env"));
  EXPECT_EQ(Ask("exists tmr_mus_env"), "yes");
  Do({"click obj_int_button_map_button", "click obj_map_btn_achiev", "click obj_achievements_btn_exit"});
  EXPECT_EQ(Ask("exists tmr_mus_env"), "yes");
}

TEST_F(Extras, TheSneakPeekIsBrowsedInACircle) {
  Do({"goto rm_sequel", "click spr_sequel_screen_3", "click btn_sequel_rgt"});
  EXPECT_EQ(Ask("get spr_sequel_screen_1 scale_x"), "1.0");
  EXPECT_EQ(Ask("get spr_sequel_screen_3 y"), "160.0");
  Do({"click spr_sequel_screen_1", "click btn_sequel_back"});
  EXPECT_EQ(Ask("room"), "rm_menu");
}

TEST_F(Extras, TheSneakPeekSaysWhenItsPageCannotBeOpened) {
  driver.engine().config.Set("pages.store", "no address");
  Do({"goto rm_sequel", "click btn_sequel_rate"});
  EXPECT_EQ(Message(), "str_dialog_common_nopage");
}

TEST_F(Extras, TheDownloadScreenWaitsForThePhoneAndIsNoDeadEnd) {
  const std::string changed = "Event_ObbDownloadStateChanged";
  const struct {
    std::string answer, message, state, text, room;
  } cases[] = {{"download", changed, "OBB_STATE_PAUSED_ROAMING", "txt_obb_progress", "rm_obb"},
               {"download", "Event_ObbDownloadCompleted", "", "txt_obb_progress", "rm_intro"},
               {"download", changed, "OBB_STATE_FAILED_SDCARD_FULL", "txt_obb_failed", "rm_intro"},
               {"error", changed, "OBB_STATE_IDLE", "txt_obb_failed", "rm_intro"},
               {"ready", changed, "OBB_STATE_FAILED", "null", "rm_intro"}};
  for (const auto& one : cases) {
    SCOPED_TRACE(one.answer + " " + one.state);
    Do({"switch menu game"});
    driver.engine().phone.expansion = one.answer;
    level().navigation.GotoRoom("rm_obb");
    Ask("wait 1");
    driver.engine().messages.Send(one.message, {{"state", one.state}});
    Ask("wait 0.5");
    EXPECT_EQ(Ask("get txt_obb_progress text"), one.text);
    Ask("wait 5");
    EXPECT_EQ(Ask("room"), one.room);
  }
}

}  // namespace
