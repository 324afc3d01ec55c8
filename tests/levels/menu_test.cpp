// From the first card to the first room, and back: what the player meets before and between the games.
#include <gmock/gmock.h>

#include <random>

#include "game/dialogs/dialogs.h"
#include "game/interface/interface.h"
#include "game/play/input_lock.h"
#include "game/story.h"
#include "tests/driver.h"
#include "tests/scratch_folder.h"

using testing::HasSubstr;

namespace {

class MenuTest : public testing::Test {
 protected:
  // The small test level stands in for the story.
  MenuTest() {
    driver.levels = {{.name = "bar", .start = [](Level& level) { level.game.LevelSwitch("sample"); }}};
  }
  ~MenuTest() override {
    // Nothing was asked of an object, a picture, a sound or a text that is not there.
    EXPECT_THAT(driver.TakeComplaints(), testing::IsEmpty());
    driver.engine().scene.ForEach([&](const Object& object) {
      const std::string& key = object.writing.key;
      EXPECT_TRUE(key.empty() || driver.engine().strings.Has(key)) << object.name << " says " << key;
    });
  }

  void Start(const std::string& options = "", const std::string& level = "") {
    Run("start --profiles " + folder.path() + " " + options + " " + level);
  }
  std::string Run(const std::string& line) {
    const std::string answer = driver.Run(line);
    EXPECT_THAT(answer, testing::StartsWith("ok")) << line;
    return answer.size() > 3 ? answer.substr(3) : "";
  }
  void Click(const std::string& object) {
    Run("click " + object);
    Run("settle");
  }
  // Clicks whatever comes on the way, as somebody does who only wants to play.
  void Hurry() {
    Run("wait 1.2");
    for (int card = 0; card < 3; ++card) {
      Run("click spr_intro_logo");
      Run("wait 1.7");
    }
    Click("obj_int_dialog_video_skip");
  }
  void StartAsNewPlayer(const std::string& options = "") {
    Start(options);
    Hurry();
    Run("type Anna");
    Click("dialog_addprofile_button_center");
  }
  // The first click in a room ends the thought with which it greets.
  void TakeKnife() {
    driver.level().interface.BBTHide();
    Run("settle");
    Click("spr_kitchen_knife");
    EXPECT_EQ(Run("inventory"), "knife");
  }
  bool IsOpen(const std::string& dialog) { return driver.level().dialogs.IsOpen(dialog); }
  std::string Message() { return IsOpen("common") ? Run("get txt_dialog_common text") : ""; }
  Scene& scene() { return driver.engine().scene; }

  const ScratchFolder folder;
  Driver driver;
};

TEST_F(MenuTest, ANewPlayerComesToTheFirstRoomAndFindsHisWayBack) {
  StartAsNewPlayer();
  EXPECT_EQ(Run("get txt_menu_but_profile says"), "ANNA");
  Run("set progress.ext.beg_levelext.done 1");  // which is offered only beside a story that has begun
  Click("menu_button_play");
  Click("dialog_gamemode_button_center");
  EXPECT_EQ(Run("room"), "rm_kitchen");
  TakeKnife();
  Run("switch menu game");
  EXPECT_EQ(Run("room"), "rm_menu");

  // From the running program, and from a new one.
  for (const bool restart : {false, true}) {
    if (restart) {
      Start();
      Hurry();
    }
    Click("menu_button_play");
    ASSERT_TRUE(IsOpen("playchoice"));
    EXPECT_EQ(Run("get txt_dialog_playchoice_std_button_play text"), "str_dialog_playchoice_continue");
    Click("dialog_playchoice_std_button_play");
    EXPECT_EQ(Run("room"), "rm_kitchen");
    EXPECT_EQ(Run("inventory"), "knife");
  }
}

TEST_F(MenuTest, TheIntroGoesOnByItselfAndEndsWhereASkippedOneDoes) {
  Start();
  Run("wait 4");
  EXPECT_EQ(Run("get obj_intro_logo_makerlogo visible"), "true");
  Run("wait 4");
  EXPECT_EQ(Run("get obj_intro_logo_sound visible"), "true");
  Run("settle");
  EXPECT_EQ(Run("room"), "rm_menu");
  EXPECT_TRUE(IsOpen("addprofile"));
}

TEST_F(MenuTest, WithoutEffectsTheLakeLiesStill) {
  Start("", "menu game");
  const auto moves = [this] {
    Run("wait 1");          // the light of the last button goes out
    Run("shot /dev/null");  // all comes to rest
    Run("wait 1");
    return driver.engine().painter.Paint();
  };
  Run("settle");
  scene().Set("menu_but_gear", {.visible = false});  // it turns on every machine
  EXPECT_TRUE(moves());
  Click("menu_but_options");
  Click("dialog_options_perfmode");
  Click("dialog_options_button_center");
  EXPECT_FALSE(moves());
}

TEST_F(MenuTest, EffectsThatAreSwitchedOnOnAndroidStayOn) {
  const std::string light = "get spr_dialog_options_perfmode_check_light alp";
  Start("--platform android", "menu game");
  Run("settle");
  Click("menu_but_options");
  EXPECT_EQ(Run(light), "0.0");
  Click("dialog_options_perfmode");
  Click("dialog_options_button_center");
  for (const bool restart : {false, true}) {
    restart ? Start("--platform android", "menu game") : void(Run("switch menu game"));
    Run("settle");
    Click("menu_but_options");
    EXPECT_EQ(Run(light), "1.0") << restart;
  }
}

TEST_F(MenuTest, AButtonWithoutWordsTellsItsNameUnderThePointer) {
  Start("--edition collector", "menu game");
  EXPECT_EQ(Run("get menu_port_hub_sub_menu visible"), "false") << "it flashes up behind the gear";
  Run("settle");
  for (const std::string button : {"menu_but_gear", "menu_but_strguide", "menu_but_sneakpeak"}) {
    Run("hover " + button);
    Run("wait 1");
    EXPECT_EQ(Run("get txt_int_popup text"), "txt_" + button);
  }
}

TEST_F(MenuTest, TheGuideLiesInTheMenuAlsoWhereHintsCostEnergy) {
  Start("--edition collector,free", "menu game");
  Run("settle");
  Click("menu_but_strguide");
  EXPECT_EQ(Run("windows"), "int_strategy_guide");
}

TEST_F(MenuTest, TheFreeEditionLooksForItsServerFirst) {
  Start("--edition free");
  driver.engine().phone.user_id = "-1";  // what a server answers that knows nobody
  Run("wait 20");
  EXPECT_EQ(Run("room"), "rm_intro");
  driver.engine().phone.user_id = "anna";
  driver.engine().phone.SetConsent(true);
  Run("click intro_connect_fail_ok");
  Run("wait 1");
  // The player is asked for everything again, and no key answers for him.
  for (const std::string key : {"escape", "return"}) Run("key " + key);
  EXPECT_TRUE(IsOpen("gdpr"));
  Click("dialog_gdpr_button_center");
  EXPECT_EQ(Run("room"), "rm_menu");
}

// --- The credits

TEST_F(MenuTest, TheCreditsRollAndLeadBack) {
  StartAsNewPlayer();
  Run("click menu_but_credits");
  Run("wait 2");
  EXPECT_THAT(driver.Run("click obj_credits_btn_quit"), HasSubstr("error"));
  int pages = 0;
  for (std::string last; Run("room") == "rm_credits"; Run("wait 1")) {
    const std::vector<std::string> page = scene().Children("obj_credits_screen_to_show");
    if (!page.empty() && page.front() != std::exchange(last, page.front())) ++pages;
    ASSERT_LT(pages, 20);
  }
  EXPECT_EQ(pages, 9);  // the seven of the texts and two marks
  EXPECT_EQ(Run("room"), "rm_menu");
}

TEST_F(MenuTest, TheCreditsCanBeSeenInTheMiddleOfAGame) {
  Start("", "sample");
  Run("settle");
  // The last chapter may be played before the second, so its end finishes nothing.
  Run("set progress.std.see_finalstory3.done 1");
  driver.level().interface.BBTHide();
  driver.level().dialogs.DialogWindowShow("options", "game");
  Run("settle");
  Run("click dialog_options_button_credits");
  Run("wait 6");
  EXPECT_EQ(Run("room"), "rm_credits");
  Click("obj_credits_btn_quit");
  EXPECT_EQ(Run("room"), "rm_kitchen");
  EXPECT_EQ(Run("state progress.std.common.gamewin"), "false");
  EXPECT_EQ(Run("exists tmr_mus_env"), "yes");
  TakeKnife();
}

TEST_F(MenuTest, CreditsThatWereLeftAsTheyFadedRollAgain) {
  StartAsNewPlayer();
  Run("click menu_but_credits");
  Run("wait 5");
  for (int i = 0; i < 200 && scene().Get("rm_credits").alp == 1; ++i) Run("wait 0.5");
  Run("key escape");
  Run("settle");
  Run("click menu_but_credits");
  Run("wait 6");
  EXPECT_EQ(Run("room"), "rm_credits");
}

TEST_F(MenuTest, TheCreditsCloseAStoryThatIsOverAndItCanBeToldAgain) {
  StartAsNewPlayer();
  Run("switch sample");
  TakeKnife();
  EndStory(driver.level());
  Run("wait 6");
  Click("obj_credits_btn_quit");
  EXPECT_EQ(driver.level().param, "game");
  Start("", "menu game");
  EXPECT_EQ(Run("state progress.std.common.gamewin"), "true");
  EXPECT_EQ(Run("state progress.std.common.gamestart"), "false");

  // The chapters begin anew with the story around them.
  Run("set currentprogress \"bar\"");
  Run("set progress.bar.common.gamewin true");
  Run("settle");
  for (const char* button :
       {"menu_button_play", "dialog_playchoice_std_button_play", "dialog_common_button_left"})
    Click(button);
  Run("click dialog_gamemode_button_center");
  EXPECT_EQ(Run("windows"), "");  // over the film
  Run("settle");
  EXPECT_EQ(Run("room"), "rm_kitchen");
  EXPECT_EQ(Run("inventory"), "");
}

// Whoever clicks about wildly must still be able to play: from wherever that has led, a few sensible clicks
// start a game.
class WildClicks : public MenuTest, public testing::WithParamInterface<unsigned> {
 protected:
  // What takes a click at this moment, the plain ground aside.
  std::vector<std::string> Clickable() {
    std::vector<std::string> objects;
    for (const Placed& placed : scene().Layout()) {
      if (placed.takes_input && placed.object->bindings.contains(On::PRESS))
        objects.push_back(placed.object->name);
    }
    return objects;
  }
  void ClickWildly(std::mt19937& random) {
    const auto draw = [&](int limit) { return int(random() % limit); };
    const std::vector<std::string> objects = Clickable();
    Vec point{double(draw(1366)) - 171, double(draw(768))};
    if (!objects.empty() && draw(10) > 1) {
      point = driver.engine().input.PointOn(objects[draw(objects.size())]).value_or(point);
    }
    Run("press " + std::to_string(point.x) + " " + std::to_string(point.y));
    if (draw(12) == 0) Run("key escape");
    if (draw(12) == 0) Run("key return");
    if (draw(3) == 0) Run("wait " + std::to_string(draw(80) / 100.0));
  }
  bool IsPlaying() { return !driver.level().IsMenu() && Run("room") == "rm_kitchen"; }
  // The one click that leads on; false where there is none.
  bool ClickOn() {
    for (const char* way_on : {"spr_intro_logo",
                               "obj_int_dialog_video_skip",
                               "dialog_common_button_center",
                               "dialog_common_button_right",
                               "dialog_system_button_center",
                               "dialog_system_button_left",
                               "dialog_privacy_button_center",
                               "dialog_gdpr_button_center",
                               "dialog_addprofile_button_center",
                               "dialog_addprofile_button_right",
                               "dialog_gamemode_custom_button_center",
                               "dialog_gamemode_button_center",
                               "dialog_gamemode_button_left",
                               "dialog_playchoice_std_button_play",
                               "dialog_options_button_center",
                               "dialog_profile_button_right",
                               "spr_menu_but_back_button",
                               "obj_credits_btn_quit",
                               "btn_sequel_back",
                               "spr_sequel_screen_black",
                               "btn_extra_mainmenu",
                               "menu_button_play"}) {
      if (scene().Exists(way_on) && driver.Run(std::string("click ") + way_on) == "ok") return true;
    }
    return false;
  }
};

TEST_P(WildClicks, NeverLockTheGameUp) {
  std::mt19937 random(GetParam());
  Start();
  for (int i = 0; i < 400; ++i) {
    ClickWildly(random);
    if (driver.engine().HasQuit()) Start();  // whoever quits comes back
    if (!driver.level().IsMenu()) Run("switch menu game");
  }
  for (int i = 0; i < 20 && !IsPlaying(); ++i) {
    Run("wait 1.5");
    ClickOn();
  }
  Run("settle");
  EXPECT_TRUE(IsPlaying()) << "ends in " << Run("room") << " with " << Run("windows");
  EXPECT_FALSE(driver.level().input_lock.IsLocked());
  if (Run("inventory").empty()) TakeKnife();
}

INSTANTIATE_TEST_SUITE_P(Seeds, WildClicks, testing::Range(1u, 13u));

}  // namespace
