// The dialogs of a phone: what the platform says, the energy tutorial, and what is typed for an account.
#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "game/dialogs/dialogs.h"
#include "game/phone/dialogs/system_message.h"
#include "game/phone/port.h"
#include "game/places/room.h"
#include "tests/playing.h"

using testing::HasSubstr;
using testing::Not;

namespace {

class PhoneDialogsTest : public Playing {
 protected:
  std::string Shown() {
    return level().dialogs.IsOpen(SystemMessage::NAME) ? Ask("get txt_dialog_system text").substr(18) : "";
  }
  bool HasButton(const std::string& side) {
    return Ask("get dialog_system_button_" + side + " visible") == "true";
  }
  Phone& phone() { return driver.engine().phone; }
};

TEST_F(PhoneDialogsTest, EveryMessageHasItsButtonsAndEscapeOnlyClosesIt) {
  struct Case {
    const char *kind, *buttons, *press, *then;  // `then` is the message that follows
  };
  const Case cases[] = {
      {"serverversion", "left right", "left", ""},
      {"anotheruser", "center", "center", ""},
      {"login_choice", "left right", "right", ""},
      {"contentsaveerror", "left right", "right", ""},
      {"netexit", "left right", "right", "connectrestored"},
      {"serverexit", "left right", "left", ""},
      {"connectrestored", "center", "center", ""},
      {"mail_notfound", "center", "center", ""},
      {"mail_used", "left right", "right", "mail_changed"},
      {"mail_wrong", "left right", "left", ""},
      {"mail_changed", "center", "center", ""},
      {"name_used", "center", "center", ""},
      {"try_sign_error", "center", "center", ""},
      {"account_info", "center", "center", ""},
      {"personaldata", "left right", "left", "loaddata"},
      {"loaddata", "center", "center", ""},
  };
  Do("start --platform android menu game");
  phone().SetConsent(true);
  for (const Case& message : cases) {
    SCOPED_TRACE(message.kind);
    const std::string show = std::string("show dialog ") + message.kind;
    Do({show, "key escape"});
    EXPECT_EQ(Shown(), "");
    EXPECT_TRUE(phone().HasConsent());
    Do(show);
    EXPECT_EQ(Shown(), message.kind);
    std::string buttons;
    for (const std::string side : {"left", "center", "right"})
      if (HasButton(side)) buttons += (buttons.empty() ? "" : " ") + side;
    EXPECT_EQ(buttons, message.buttons);
    Do(std::string("click dialog_system_button_") + message.press);
    Do("wait 1");
    EXPECT_EQ(Shown(), message.then);
    while (Ask("windows") != "") Do("key escape");
  }
}

TEST_F(PhoneDialogsTest, MessagesComeOneAfterTheOther) {
  Do("start --platform android menu game");
  for (const char* kind : {"netexit", "name_used", "mail_wrong"}) level().port.Show("dialog", kind);
  for (const char* kind : {"netexit", "name_used", "mail_wrong"}) {
    Do("wait 1");
    EXPECT_EQ(Shown(), kind);
    Do("key escape");
  }
  Do("wait 1");
  EXPECT_EQ(Ask("windows"), "");
}

TEST_F(PhoneDialogsTest, WithoutAConnectionTheServerDoesNotAnswer) {
  Do("start --offline --platform android menu game");
  Do({"show dialog netexit", "click dialog_system_button_right", "wait 6"});
  EXPECT_EQ(Shown(), "serverexit");
  // The player need not wait.
  Ask("click dialog_system_button_right");
  Ask("wait 1");
  Do({"click spr_loading_close", "wait 6"});
  EXPECT_EQ(Shown(), "");
}

TEST_F(PhoneDialogsTest, DeletedDataLeavesThePlayersAndAsksForConsentAgain) {
  Do("start --platform android --edition free --profiles " + folder.path() + " menu game");
  const auto players = driver.engine().store.Names();
  phone().SetConsent(true);
  phone().FinishTutorialStep(2);
  Do({"show dialog personaldata", "click dialog_system_button_right", "wait 2"});
  EXPECT_EQ(Ask("room"), "rm_intro");
  EXPECT_TRUE(level().dialogs.IsOpen("gdpr"));
  EXPECT_EQ(phone().TutorialStep(), 0);
  EXPECT_EQ(driver.engine().store.Names(), players);
}

TEST_F(PhoneDialogsTest, WhoIsTiredIsLedToTheEnergyAndToldOfItOnce) {
  Do("start --edition free --platform android sample");
  Do("read");
  const auto tutorial = [this] { return Ask("get txt_port_tutorial_text text"); };
  const auto is_shown = [this] { return Ask("get port_tutorial visible") == "true"; };
  Do("show tutorial 2");
  EXPECT_EQ(tutorial(), "str_port_tutorial_2");
  Do("click port_tutorial_button");  // leads to the screen, and the next stage explains that
  Do("wait 1");
  EXPECT_TRUE(level().dialogs.IsOpen("energy"));
  EXPECT_EQ(tutorial(), "str_port_tutorial_4");
  Do({"click spr_tutorial_close", "key escape"});
  EXPECT_FALSE(is_shown());
  EXPECT_EQ(Ask("get obj_energy_panel visible"), "false");  // it has come with the notice
  EXPECT_EQ(Ask("windows"), "");
  Do("show tutorial 2");
  EXPECT_FALSE(is_shown());
  Do("show tutorial 3");
  EXPECT_TRUE(is_shown());
}

TEST_F(PhoneDialogsTest, WhatIsTypedForAnAccountIsNeitherKeptNorTraced) {
  Do("start --platform ios --profiles " + folder.path() + " menu game");
  Ask("messages");
  const std::string secret = "Wintermoth7", address = "ida@moth.example";
  Do({"show dialog signin", "click dialog_signin_name", "type " + address, "click dialog_signin_password",
      "type " + secret});
  EXPECT_THAT(Ask("get ted_dialog_signin_password text"), Not(HasSubstr(secret)));
  Do({"click dialog_signin_button_signin", "wait 1"});
  EXPECT_EQ(Shown(), "try_sign_error");
  Do({"key escape", "show dialog myaccount", "wait 1", "key escape", "click dialog_myaccount_button_female"});
  std::string heard = Ask("messages");
  for (const std::string& trace : driver.TakeTraces()) heard += trace;
  driver.engine().store.SaveAll();
  driver.engine().SaveSettings();
  for (const auto& file : std::filesystem::recursive_directory_iterator(folder.path())) {
    if (!file.is_regular_file()) continue;
    std::ifstream in(file.path());
    heard.append(std::istreambuf_iterator<char>(in), {});
  }
  EXPECT_THAT(heard, Not(HasSubstr(secret)));
  EXPECT_THAT(heard, Not(HasSubstr(address)));
  EXPECT_THAT(heard, Not(HasSubstr("female")));
}

TEST_F(PhoneDialogsTest, AllBoxesOfAQuestionTurnItsOneAnswer) {
  Do("start --platform android menu game");
  Do({"show dialog system_with_check", "click dialog_system_with_check_list_2"});
  EXPECT_EQ(Ask("state system_with_check.default"), "false");
  Do("click dialog_system_with_check_list_1");
  EXPECT_EQ(Ask("state system_with_check.default"), "true");
  EXPECT_EQ(Ask("get spr_dialog_system_with_check_list_2_check_light alp"), "0.0");
}

TEST_F(PhoneDialogsTest, ALongTextIsDrawnByItsBarAndStopsAtItsEnd) {
  Do("start --platform android menu game");
  Do({"show dialog privacy", "hold obj_dialog_privacy_scroll_button", "hover 946 700", "release"});
  EXPECT_EQ(Ask("get obj_dialog_privacy_scroll_button y"), "520.0");
  const double hidden = -std::stod(Ask("get obj_dialog_privacy y"));
  EXPECT_GT(hidden, 0);
  // The text goes as far as its length asks for, and the bar a little less than the pointer.
  Do({"hold obj_dialog_privacy_scroll_button", "hover 946 600"});
  const double before = std::stod(Ask("get obj_dialog_privacy y"));
  Do({"hover 946 547", "release"});
  EXPECT_NEAR(std::stod(Ask("get obj_dialog_privacy y")) - before, hidden / 10, 0.01);
}

TEST_F(PhoneDialogsTest, TwoFingersEnlargeASearchAndNothingElse) {
  Do("start --platform android sample");
  Do("read");
  const auto scale = [this] { return std::stod(Ask("get " + Ask("room") + " scale_x")); };
  const std::string pinch = R"(send Event_Pinch {"x": 300, "y": 200, "factor": 2})";
  Do(pinch);
  EXPECT_EQ(scale(), 1);
  Do("goto ho_attic");
  Do(pinch);
  EXPECT_EQ(scale(), 2);
  EXPECT_EQ(std::stod(Ask("get ho_attic x")), -300);
  // It goes with the fingers, as far as there is picture.
  Do(R"(send Event_Pinch {"x": 340, "y": 180, "factor": 1, "dx": 40, "dy": -20})");
  EXPECT_EQ(std::stod(Ask("get ho_attic x")), -260);
  EXPECT_EQ(std::stod(Ask("get ho_attic y")), -220);
  Do(R"(send Event_Pinch {"x": 340, "y": 780, "factor": 1, "dy": 600})");
  EXPECT_EQ(std::stod(Ask("get ho_attic y")), 0);
  Do({pinch, pinch});
  EXPECT_EQ(scale(), 3);
  Do("hint");  // what it points at may lie anywhere
  EXPECT_EQ(scale(), 1);
  Do({pinch, "goto rm_kitchen", "goto ho_attic"});
  EXPECT_EQ(scale(), 1);
}

}  // namespace
