// What only phones and the free-to-play edition have: energy, the back key, reminders, and exits that glow.
#include <gmock/gmock.h>

#include <ctime>

#include "game/dialogs/dialogs.h"
#include "game/interface/interface.h"
#include "game/phone/analytics.h"
#include "game/phone/energy_gate.h"
#include "game/phone/layout.h"
#include "game/phone/notifications.h"
#include "game/phone/port.h"
#include "game/places/navigation.h"
#include "game/play/input_lock.h"
#include "game/player/progress.h"
#include "tests/playing.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class PhoneTest : public Playing {
 protected:
  void Start(const std::string& options) {
    Ask("start " + options);
    driver.engine().phone.on_check = [this](const Value& question) {
      if (!question["only_ask"])
        spent.push_back(question["kind"].get<std::string>() + " " + question["action"].get<std::string>());
    };
    driver.engine().phone.on_event = [this](const std::string& event, const Value& record) {
      if (event == "virtualCurrencyPayment") payments.push_back(record["purchaseId"]);
    };
    Ask("settle");
    driver.level().interface.BBTHide();  // the thought of the first visit
    Ask("settle");
    spent.clear();
  }
  void PressBack() {
    driver.engine().messages.Send("Event_Android_BackPressed");
    Ask("settle");
  }
  Scene& scene() { return driver.engine().scene; }

  std::vector<std::string> spent, payments;
};

// --- Energy

TEST_F(PhoneTest, EveryActionCostsEnergyAndARefusalIsExplained) {
  Start("--edition collector,free sample");
  EXPECT_EQ(Ask("exists obj_int_button_guide"), "no");  // it would make hints worthless
  EXPECT_TRUE(level().energy.CheckEnergy("get_axe"));
  EXPECT_TRUE(level().energy.CheckEnergy("hint"));
  EXPECT_THAT(spent, ElementsAre("get get_axe", "hint rm_kitchen"));
  EXPECT_THAT(payments, ElementsAre("axe", "kitchen"));

  while (level().energy.CheckEnergy("use_axe")) {
  }
  Ask("settle");
  EXPECT_EQ(Ask("get txt_port_tutorial_text text"), "str_port_tutorial_2");
  Ask("click port_tutorial_button");
  Ask("settle");
  EXPECT_TRUE(level().dialogs.IsOpen("energy"));
  Ask("key escape");
  Ask("settle");
  // A mere question explains nothing.
  EXPECT_FALSE(level().energy.CheckEnergy("use_axe", true));
  EXPECT_EQ(Ask("windows"), "");
  // A real step is not taken either.
  Ask("click spr_kitchen_knife");
  Ask("settle");
  EXPECT_EQ(Ask("inventory"), "");
  EXPECT_EQ(Ask("done get_knife"), "no");

  Start("sample");
  for (int i = 0; i < 100; ++i) EXPECT_TRUE(level().energy.CheckEnergy("use_axe"));
}

TEST_F(PhoneTest, TheSceneEnteredLastIsPaidForOnce) {
  Start("--edition free sample");
  for (const char* scene : {"ho_a", "ho_a", "ho_b", "ho_b", "ho_a"})
    EXPECT_TRUE(level().energy.OpenHo(scene));
  EXPECT_EQ(spent.size(), 3u);
}

// --- The back key

TEST_F(PhoneTest, TheBackKeyStepsBackThroughAllThatIsOpen) {
  Start("--platform android sample");
  Ask("click gzz_kitchen_cupboard");
  Ask("settle");
  level().dialogs.DialogWindowShow("common", "quit");
  Ask("settle");
  // While the platform is waited for, nothing can be done.
  Ask("show loading");
  PressBack();
  Ask("key escape");
  Ask("settle");
  EXPECT_EQ(Ask("windows"), "int_window port_loading");
  level().port.Hide("loading");
  PressBack();
  EXPECT_FALSE(level().dialogs.IsOpen("common"));
  EXPECT_EQ(Ask("zones"), "zz_cupboard");
  PressBack();
  EXPECT_EQ(Ask("zones"), "");
  Ask("messages");
  PressBack();
  EXPECT_THAT(Ask("messages"), testing::HasSubstr("Event_ButtonMenu_Click"));

  Start("--platform android menu game");
  level().dialogs.DialogWindowShow("addprofile", "new");
  Ask("settle");
  PressBack();
  EXPECT_TRUE(level().dialogs.IsOpen("addprofile"));
  Ask("click dialog_addprofile_button_center");
  Ask("settle");
  Ask("click menu_but_gear");
  Ask("settle");
  PressBack();
  EXPECT_EQ(Ask("get menu_port_hub_sub_menu visible"), "false");
  PressBack();
  EXPECT_EQ(Ask("get txt_dialog_common text"), "str_dialog_common_quit");
}

TEST_F(PhoneTest, EscapeIsTheBackKeyOfAComputer) {
  Start("sample");
  Ask("settle");
  // It puts away what lies over the room.
  for (const char* view : {"map", "charinf"}) {
    Ask(std::string("click obj_int_button_") + view + "_button");
    Ask("settle");
    EXPECT_NE(Ask("windows"), "");
    Ask("key escape");
    Ask("settle");
    EXPECT_EQ(Ask("windows"), "");
  }
  Ask("key escape");
  // What plays goes on.
  level().input_lock.Lock(true);
  Ask("key escape");
  EXPECT_TRUE(level().input_lock.IsLocked());
  level().input_lock.Lock(false);
  Ask("key escape");
  Ask("settle");
  EXPECT_TRUE(level().dialogs.IsOpen("options"));
}

// --- Reminders

TEST_F(PhoneTest, RemindersComeInTheEvening) {
  constexpr std::int64_t HOUR = 3600, DAY = 24 * HOUR;
  Start("--platform android --edition free menu game");
  std::tm evening{.tm_hour = 18, .tm_mday = 10, .tm_mon = 5, .tm_year = 126, .tm_isdst = -1};
  const double six = double(std::mktime(&evening));
  double now = six;
  driver.engine().device.clock = [&now] { return now; };
  const auto time_of = [&](const std::string& type) -> std::int64_t {
    for (const Value& event : GetNotifications(driver.engine())) {
      if (event["type"] == type) return event["time"];
    }
    return -1;
  };
  driver.engine().phone.seconds_to_free_energy = HOUR / 2;
  EXPECT_EQ(time_of("free_energy"), HOUR);
  driver.engine().phone.seconds_to_free_energy = 2 * HOUR;
  EXPECT_EQ(time_of("free_energy"), 25 * HOUR);
  EXPECT_EQ(time_of("absence_game_3"), 3 * DAY + HOUR);
  now = six + 2 * HOUR;
  EXPECT_EQ(time_of("absence_game_90"), 90 * DAY + 23 * HOUR);

  EXPECT_EQ(time_of("energy_restore"), -1);  // nothing is missing
  for (int i = 0; i < 3; ++i) level().energy.CheckEnergy("use_axe");
  const auto full = std::int64_t(30 * Phone::SECONDS_PER_ENERGY);
  EXPECT_NEAR(time_of("energy_restore"), full, Phone::SECONDS_PER_ENERGY);
  EXPECT_EQ(time_of("energy_restore_8hours"), time_of("energy_restore") + 8 * HOUR);
}

// --- Exits

TEST_F(PhoneTest, AnExitGlowsFromTheStepThatOpensIt) {
  Start("sample");
  const std::string exit = "grm_kitchen_trail";
  const auto glows = [&] {
    double most = 0;
    for (int i = 0; i < 30; ++i) Ask("wait 0.1"), most = std::max(most, scene().Get(exit + "_focus").alp);
    return most > 0.5;
  };
  EXPECT_FALSE(glows());
  Ask("give use_key");
  EXPECT_TRUE(glows());
  // The pointer changes nothing.
  Ask("hover " + exit);
  EXPECT_TRUE(glows());
}

// --- What the platform hears

TEST_F(PhoneTest, ThePlatformHearsWhenNothingIsLeftToDo) {
  Start("sample");
  Value& state = level().kx_global;
  state["achievements"] = {{"count", {{"hard_mode", Value::array()}}}, {"ho_one_min", {{"done", 1}}}};
  for (const char* story : {"bar", "ext"}) {
    EXPECT_FALSE(level().analytics.IsAllProgressDone());
    state["progress"][story]["common"]["gamewin"] = true;
  }
  EXPECT_TRUE(level().analytics.IsAllProgressDone());
  state["achievements"]["ho_ten_min"]["done"] = 0;
  EXPECT_FALSE(level().analytics.IsAllProgressDone());
}

// --- Layout

TEST_F(PhoneTest, ButtonsAndRowsFollowTheirWords) {
  Start("menu game");
  const auto add = [&](const std::string& name, double width, Name parent) {
    scene().Create(name, Kind::PICTURE, parent);
    scene().Set(name, {.scale = width / 64, .picture = "assets/levels/common/black"});  // 64 wide
  };
  add("one", 40, "rm_menu");
  add("two", 100, "rm_menu");
  SetObjectsCentered(scene(), {"one", "two"});
  EXPECT_DOUBLE_EQ(scene().Get("one").x, -57.5);
  EXPECT_DOUBLE_EQ(scene().Get("two").x, 27.5);

  const std::string button = "menu_but_support";
  scene().Delete("txt_" + button);
  add("icon", 40, button);
  for (const auto& [asked, words, width] : {std::tuple{0, 100, 240}, {300, 100, 300}, {0, 290, 410}}) {
    if (scene().Exists("words")) scene().Delete("words");
    add("words", words, button);
    SetButtonWidth(scene(), button, asked);
    EXPECT_EQ(scene().Size("spr_" + button).x, width);
    EXPECT_EQ(scene().Get(button).area->w, width - 70);
  }
}

}  // namespace
