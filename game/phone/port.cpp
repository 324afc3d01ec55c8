#include "game/phone/port.h"

#include <numbers>

#include "engine/engine.h"
#include "engine/scene/scenefile.h"
#include "game/dialogs/dialogs.h"
#include "game/interface/controls/fades.h"
#include "game/interface/interface.h"
#include "game/interface/overlays.h"
#include "game/level.h"
#include "game/names.h"
#include "game/phone/dialogs/account.h"
#include "game/phone/dialogs/confirm_cost.h"
#include "game/phone/dialogs/consent.h"
#include "game/phone/dialogs/energy_screen.h"
#include "game/phone/dialogs/promotion.h"
#include "game/phone/dialogs/rating.h"
#include "game/phone/dialogs/sign_in.h"
#include "game/phone/dialogs/system_message.h"
#include "game/phone/dialogs/text_viewer.h"
#include "game/phone/notifications.h"
#include "game/places/navigation.h"
#include "game/places/room.h"

namespace {

constexpr double DEPTH = 9980;
constexpr const char* WHEEL = "spr_port_loading";
constexpr double TURN_SECONDS = 2;

}  // namespace

Port::Port(Level& level)
    : back_key(level),
      energy_panel(level),
      pinch_zoom(level),
      energy_tutorial_(level),
      level_(level),
      subscriptions_(level.engine.messages) {}

void Port::Init() {
  level_.engine.strings.Load("assets/levels/common/port/texts");
  AddDialogs();
  energy_panel.Init();
  energy_tutorial_.Init();
  level_.scene_file.Load("assets/levels/common/port/scene.xml", Scene::INTERFACE_INTERNAL);
  level_.scene.Set(ROOT, {.z = DEPTH});
  screens["loading"] = {[this](const std::string&) { ShowLoading(); }, [this] { HideLoading(); }};
  screens["tutorial"] = {[this](const std::string& stage) { energy_tutorial_.Show(std::stoi(stage)); },
                         [this] { energy_tutorial_.Hide(); }};
  screens["energy_panel"] = {[this](const std::string&) { energy_panel.Show(); },
                             [this] { energy_panel.Hide(); }};
  screens["dialog"] = {[this](const std::string& name) { ShowDialog(name); }};

  subscriptions_.On("Event_LocalNotifications_GetInfo", [this](const Value&) {
    level_.engine.phone.UpdateNotifications({{"events", GetNotifications(level_.engine)}});
  });
  subscriptions_.On("Event_HeartBeatError", [this](const Value&) { HeartBeatError(); });
}

void Port::AddDialogs() {
  Dialogs& dialogs = level_.dialogs;
  dialogs.Add(std::make_unique<ConsentDialog>(level_));
  dialogs.Add(std::make_unique<SystemMessage>(level_));
  dialogs.Add(std::make_unique<TextViewer>(level_));
  dialogs.Add(std::make_unique<EnergyScreen>(level_));
  dialogs.Add(std::make_unique<ConfirmCost>(level_));
  dialogs.Add(std::make_unique<RatingDialog>(level_));
  dialogs.Add(std::make_unique<PromotionDialog>(level_));
  dialogs.Add(std::make_unique<SignInDialog>(level_));
  AddPasswordDialogs(level_);
  dialogs.Add(std::make_unique<AccountDialog>(level_));
  dialogs.Add(std::make_unique<BirthdayDialog>(level_));
  AddPasswordChange(level_);
}

void Port::CheckConnections(Action func_after) {
  func_after_ = std::move(func_after);
  subscriptions_.On("Event_Application_LoadingComplete", [this](const Value&) { LoadingComplete(); });
  level_.engine.messages.Send("Event_Menu_LoadingComplete");
}

void Port::LoadingComplete() {
  is_game_started_ = true;
  const Action after = func_after_;
  subscriptions_.End("Event_Application_LoadingComplete");
  if (after) after();
}

// The server has forgotten the player. In a game he is left in peace.
void Port::HeartBeatError() {
  level_.engine.Trace("[common] Handle_Event_HeartBeatError");
  if (level_.room.GetCurrent() != "rm_menu") return;
  IsGameStartedOff();
  level_.navigation.GotoRoom("rm_intro");
}

// --- Screens

void Port::Show(const std::string& screen, const std::string& what) {
  const auto found = screens.find(screen);
  if (found != screens.end() && found->second.show) found->second.show(what);
}

void Port::Hide(const std::string& screen) {
  const auto found = screens.find(screen);
  if (found != screens.end() && found->second.hide) found->second.hide();
}

void Port::ShowDialog(const std::string& name) {
  auto& message = level_.dialogs.Get<SystemMessage>();
  message.buttons.contains(name) ? message.Ask(name) : level_.dialogs.DialogWindowShow(name);
}

void Port::ShowLoading() {
  if (!level_.overlays.IsOnHold()) level_.interface.AddIntToList(LOADING);
  level_.scene.Set(LOADING, {.alp = 0});
  FadeIn(level_.scene, LOADING);
  level_.scene.Loop(WHEEL, Track::ANGLE, {{0, 0}, {TURN_SECONDS, -2 * std::numbers::pi}});
}

void Port::HideLoading() {
  if (level_.overlays.IsOnHold()) level_.scene.Set(LOADING, {.alp = 1});  // seen, however short the wait was
  level_.interface.RemoveIntFromList(LOADING);
  FadeOut(level_.scene, LOADING);
}

void Port::Scale(bool on, std::string room) {
  if (room.empty()) room = level_.navigation.GetCurrentRoom();
  const bool may_zoom = on && GetObjectPrefix(room) == "ho";
  Device& device = level_.engine.device;
  device.multi_touch = may_zoom || (on && device.IsPhone() && !device.tablet);
  level_.engine.messages.Send("Command_Level_SetZoom", {{"zoom", may_zoom}});
}

// --- Who and what

std::string Port::GetUserId() const {
  const std::string& id = level_.engine.phone.user_id;
  return id.empty() ? "UNKNOWN" : id;
}

std::string Port::GetTypeServer() const {
  std::string host = level_.engine.config.Get("server.host", "default");
  if (host == "default") return "E_DEV";
  for (const std::string scheme : {"https://", "http://"}) {
    if (host.starts_with(scheme)) host.erase(0, scheme.size());
  }
  return host.substr(0, host.find('.'));
}

std::string Port::GetVersion(const std::string& component) const {
  const auto& versions = level_.engine.phone.versions;
  const auto found = versions.find(component);
  return found == versions.end() ? "" : found->second;
}
