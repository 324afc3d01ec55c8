#include "game/phone/dialogs/system_message.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/dialogs/dialogs.h"
#include "game/interface/controls/frames.h"
#include "game/level.h"
#include "game/operations.h"
#include "game/phone/layout.h"
#include "game/phone/port.h"
#include "game/places/navigation.h"
#include "game/play/input_lock.h"
#include "game/telling/audio.h"
#include "game/telling/delays.h"

namespace {

constexpr const char* MESSAGE = "txt_dialog_system";
constexpr double TEXT_HEIGHT = 165;    // what the window has room for
constexpr double HIDE_SECONDS = 0.35;  // the window before has closed by then
constexpr double RECONNECT_SECONDS = 5;
constexpr const char *RECONNECT = "tmr_internet_reconnect",
                     *RESTORED = "Event_Application_InternetConnectionRestored";

}  // namespace

SystemMessage::SystemMessage(Level& level)
    : AnswerDialog(level, NAME), subscriptions_(level.engine.messages) {
  const Action close = [this] { Close(); };
  const Row reconnect{.left = Answer{"back", close}, .right = Answer{"retry", [this] { ReConnect(); }}};
  // The account page tries again in the same window.
  const Row mail{.left = Answer{"cancel", close}, .right = Answer{"retry", [this] { Open("mail_changed"); }}};
  buttons = {
      // The server
      {"serverversion", {.left = Answer{"back", close}, .right = Answer{"update", [this] { Update(); }}}},
      {"anotheruser", {.center = Answer{"update", [this] { AnotherUserRetry(); }}}},
      {"login_choice", {.left = Answer{"cancel", close}, .right = Answer{"continue", close}}},
      {"contentsaveerror", {.left = Answer{"back", close}, .right = Answer{"retry", close}}},
      {"netexit", reconnect},
      {"serverexit", reconnect},
      {"connectrestored", Ok()},
      // The account
      {"mail_notfound", Ok()},
      {"mail_used", mail},
      {"mail_wrong", mail},
      {"mail_changed", Ok()},
      {"name_used", Ok()},
      {"try_sign_error", {.center = Answer{"ok", [this] { TrySignErrorOk(); }}}},
      {"account_info", {.center = Answer{"ok", [this] { AccountInfoAccept(); }}}},
      // What is kept of the player
      {"personaldata",
       {.left = Answer{"loaddata", [this] { LoadData(); }},
        .right = Answer{"deletedata", [this] { DeleteData(); }}}},
      {"loaddata", Ok()},
  };
  level.operations.Define("LoadingClose", [this](const auto&) { EndReconnect(""); });
}

void SystemMessage::Ask(const std::string& kind) {
  if (system_is_show_) return system_dialog_queue_.push_back(kind);
  system_is_show_ = true;
  level.dialogs.DialogWindowShow(NAME, kind);
}

void SystemMessage::Open(const std::string& kind) {
  AnswerDialog::Open(kind);
  scene.Set("txt_dialog_system_title", {.text = "str_dialog_system_" + kind + "_title"});
  if (kind == "loaddata") ReportData();
  FrameGridSet(scene, "dialog_system", {550, 300}, {.corner = {72, 72}, .mid = {2, 2}});
  // A long report is written smaller.
  scene.Set(MESSAGE, {.scale = std::min(1.0, TEXT_HEIGHT / scene.Size(MESSAGE).y)});
  SetButtonColor(scene, Button("right"), kind == "personaldata" ? ButtonColor::RED : ButtonColor::GREEN);
  for (const char* side : {"left", "center", "right"}) SetButtonWidth(scene, Button(side));
}

void SystemMessage::ButtonMouseDown(const std::string& side, const std::string& param) {
  side == "close" ? Close() : AnswerDialog::ButtonMouseDown(side, param);
}

void SystemMessage::Close() {
  Dialog::Close();
  if (system_dialog_queue_.empty()) {
    system_is_show_ = false;
    return;
  }
  level.delays.DelayInBackground(
      HIDE_SECONDS,
      [this, next = system_dialog_queue_.front()] { level.dialogs.DialogWindowShow(NAME, next); },
      Port::ROOT);
  system_dialog_queue_.pop_front();
}

// --- The server

void SystemMessage::Update() {
  level.engine.device.IsPhone() ? void(level.engine.phone.OpenPage("store")) : level.engine.Quit();
  Close();
}

void SystemMessage::AnotherUserRetry() {
  level.engine.messages.Send("Event_Application_AnotherUser_Retry");
  Close();
}

void SystemMessage::ReConnect() {
  subscriptions_.On(RESTORED, [this](const Value&) { EndReconnect("connectrestored"); });
  level.delays.DelayFunc(
      RECONNECT_SECONDS, [this] { EndReconnect("serverexit"); }, Port::ROOT, RECONNECT);
  level.port.Show("loading");
  level.engine.messages.Send("Command_Application_InternetReconnect");
  Close();
}

void SystemMessage::EndReconnect(const std::string& result) {
  if (scene.Exists(RECONNECT)) scene.Delete(RECONNECT);
  subscriptions_.End(RESTORED);
  level.port.Hide("loading");
  if (!result.empty()) Ask(result);
}

void SystemMessage::TrySignErrorOk() {
  Close();
  level.port.Show("dialog", "signin");
}

void SystemMessage::AccountInfoAccept() {
  level.engine.Trace("port_dialog -> AccountInfoAccept");
  Close();
}

// --- What is kept of the player

void SystemMessage::LoadData() {
  Dialog::Close();
  level.dialogs.DialogWindowShow(NAME, "loaddata");
}

void SystemMessage::ReportData() {
  const Engine& engine = level.engine;
  std::string players;
  for (const std::string& player : engine.store.Names()) players += (players.empty() ? "" : ", ") + player;
  const bool has_energy = engine.phone.EnergyKind() != "none";
  scene.Set(MESSAGE, {.text = has_energy ? "str_dialog_system_loaddata_energy" : "str_dialog_system_loaddata",
                      .param0 = players,
                      .param1 = std::to_string(engine.phone.Energy())});
}

// The players and their games stay: they are deleted in the list of players.
void SystemMessage::DeleteData() {
  Dialog::Close();
  level.engine.phone.DeletePersonalData();
  level.engine.SaveSettings();
  system_is_show_ = false;
  level.audio.StopAllMus();
  level.audio.StopAllEnv();
  level.navigation.GotoRoom("rm_intro");
}
