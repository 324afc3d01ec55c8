#include "game/phone/dialogs/sign_in.h"

#include "engine/engine.h"
#include "game/dialogs/dialogs.h"
#include "game/level.h"
#include "game/phone/layout.h"
#include "game/phone/port.h"

namespace {

const std::string BUTTON = "dialog_signin_button_";
constexpr int FIRST_IOS_WITH_APPLE = 13;

// "Name 12.4" is 12; 0 for anything else.
int MajorVersion(const std::string& system) {
  const auto blank = system.find(' ');
  return blank == system.npos ? 0 : std::atoi(system.c_str() + blank);
}

}  // namespace

SignInDialog::SignInDialog(Level& level)
    : FormDialog(level, NAME,
                 {{"signin", {"", [this] { TrySignIn("", "Name/Pass"); }}},
                  {"signin_fb", {"", [this] { TrySignIn("fb", "Fb"); }}},
                  {"signin_apple", {"", [this] { TrySignIn("apple", "Apple ID"); }}},
                  {"signin_google", {"", [this] { TrySignIn("google", "Google"); }}},
                  {"forgot", {"", [this] { this->level.dialogs.DialogWindowShow("forgot"); }}}}),
      subscriptions_(level.engine.messages) {
  subscriptions_.On("Event_Sign_CallBackInfo", [this](const Value& answer) { HandleCallBackInfo(answer); });
}

void SignInDialog::Open(const std::string& param) {
  FormDialog::Open(param);
  // It looks filled in, whatever was typed before.
  scene.Set("ted_dialog_signin_password", {.literal = "********"});
  SetButtonWidth(scene, BUTTON + "signin");
  for (const std::string route : {"fb", "apple", "google"}) {
    SetButtonWhiteWidth(scene, BUTTON + route);
    SetObjectsCentered(scene, {"spr_" + BUTTON + route + "_icon", "txt_" + BUTTON + route + "_name"});
  }
  const Engine& engine = level.engine;
  const bool has_apple =
      engine.device.platform != "ios" || MajorVersion(engine.phone.system_version) >= FIRST_IOS_WITH_APPLE;
  scene.Set(BUTTON + "apple",
            {.alp = has_apple ? 1 : 0, .visible = has_apple, .active = has_apple, .input = has_apple});
}

void SignInDialog::TrySignIn(const std::string& route, const std::string& called) {
  Trace("Try login using " + called);
  level.engine.phone.SignIn(route);
  Close();
}

void SignInDialog::HandleCallBackInfo(const Value& answer) {
  const std::string result = Read(answer, "result", "");
  // The name, the number and the address of the player stay out of the trace.
  level.engine.Trace("port_dialog_signin -> CallBackInfo " + result);
  if (result == "error") level.port.Show("dialog", "try_sign_error");
  if (result == "canceled" || result == "unknown") level.port.Show("dialog", NAME);
}

void AddPasswordDialogs(Level& level) {
  const auto replace = [&level] {
    level.dialogs.DialogWindowHide("forgot");
    level.dialogs.DialogWindowShow("resetpassword");
  };
  level.dialogs.Add(std::make_unique<FormDialog>(
      level, "forgot",
      FormDialog::Buttons{{"send", {"Try recover Pass", replace}}, {"back", {"Forgot -> just back"}}}));
  level.dialogs.Add(std::make_unique<FormDialog>(
      level, "resetpassword", FormDialog::Buttons{{"send", {"resetpassword -> changePass"}}}));
}
