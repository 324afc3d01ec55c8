#include "game/play/buttons.h"

#include "engine/engine.h"
#include "game/dialogs/dialogs.h"
#include "game/help/guide.h"
#include "game/help/hints.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/phone/energy_gate.h"
#include "game/places/modes.h"
#include "game/places/module.h"
#include "game/places/navigation.h"
#include "game/places/room.h"
#include "game/play/autosave.h"
#include "game/play/mini_games.h"
#include "game/player/progress.h"
#include "game/telling/audio.h"
#include "game/telling/delays.h"

namespace {

// The mark of a hint goes with the card of one, in the time that this takes.
void PutHintAway(Level& level) {
  level.delays.DelayFunc(
      0.3, [&level] { level.hints.DeleteHintFx(); }, Scene::INTERFACE);
}

}  // namespace

Buttons::Buttons(Level& level) : level_(level), subscriptions_(level.engine.messages) {
  const auto on = [this](const std::string& button, void (Buttons::*click)()) {
    subscriptions_.On("Event_Button" + button + "_Click", [this, click](const Value&) { (this->*click)(); });
  };
  on("Menu", &Buttons::ButtonMenu_Click);
  on("Map", &Buttons::ButtonMap_Click);
  on("Guide", &Buttons::ButtonGuide_Click);
  on("Task", &Buttons::ButtonTask_Click);
  on("Reset", &Buttons::ButtonReset_Click);
  on("Lock", &Buttons::ButtonLock_Click);
  subscriptions_.On("Event_ButtonCharinf_Click",
                    [this](const Value&) { level_.interface.CharacterInfShow(); });
  subscriptions_.On("Event_ButtonInfo_Click", [this](const Value&) {
    level_.interface.DialogShow(level_.mini_games.GetRules());
    level_.audio.PlayAudio("sfx", "common/audio/aud_info_mg");
  });
  // The engine then saves the players.
  subscriptions_.On("Event_Application_Closing", [this](const Value&) {
    if (!level_.IsMenu()) SaveInterfaceTimers(level_);
  });
  subscriptions_.On("Event_PanelNotification_Click", [this](const Value& record) {
    level_.engine.Trace("Notification Panel Clicked. Notification type: " +
                        Read(record, "notification_type", ""));
  });
  subscriptions_.On("Event_ButtonSkip_Click",
                    [this](const Value& record) { ButtonSkip_Click(Read(record, "skip_ready", false)); });
}

void Buttons::ButtonMenu_Click() {
  PutHintAway(level_);
  level_.dialogs.DialogWindowShow("options", "game");
}

void Buttons::ButtonMap_Click() {
  PutHintAway(level_);
  level_.audio.PlayAudio("sfx", "common/audio/aud_openmap");
  level_.navigation.CloseSubRoomAll();
  level_.interface.MapShow();
}

void Buttons::ButtonGuide_Click() {
  Engine& engine = level_.engine;
  engine.phone.LogOnPhone("OpenStrategyGuide");
  if (!Guide::IsIn(engine.device.edition)) {
    engine.phone.OpenPage("guide");
    return;
  }
  PutHintAway(level_);
  level_.audio.PlayAudio("sfx", "common/audio/aud_click_menu");
  level_.interface.StrategyGuideShow();
}

void Buttons::ButtonTask_Click() {
  level_.engine.phone.LogOnPhone("ClickTask");
  level_.interface.DialogTaskShow(level_.progress.Task(), "current_task");
}

void Buttons::ButtonLock_Click() {
  const bool autohide = !level_.interface.InventoryAutoHideGet();
  level_.interface.InventoryAutoHideSet(autohide);
  level_.kx_global["inventory_autohide"] = autohide;
  level_.audio.PlayAudio("sfx", autohide ? "common/audio/aud_inv_unlock" : "common/audio/aud_inv_lock");
}

// --- Mini-games

Module* Buttons::MiniGameModule() const {
  const bool in_panel = !level_.interface.GetCurrentInv().empty() && level_.plan.combination;
  return level_.FindModule(in_panel ? level_.plan.combination->name : level_.room.GetCurrent());
}

void Buttons::ButtonReset_Click() {
  level_.audio.PlayAudio("sfx", "common/audio/aud_reset_mg");
  if (Module* module = MiniGameModule()) module->Reset(level_.mini_games.GetMiniGameEvent());
}

void Buttons::ButtonSkip_Click(bool ready) {
  if (!level_.modes.Has("skip")) return level_.interface.DialogShow("str_skip_hardcore");
  if (!ready) return level_.interface.DialogShow("hnt_not_ready");
  const std::string event = level_.mini_games.GetMiniGameEvent();
  if (level_.engine.device.edition.free_to_play && !level_.energy.PayFor(event, "skip")) return;
  level_.audio.PlayAudio("sfx", "common/audio/aud_skip");
  level_.progress.Entry(event)["skip_clk"] = true;
  level_.kx_global["skip_count"] = Read(level_.kx_global, "skip_count", 0) + 1;
  if (Module* module = MiniGameModule()) module->Skip(event);
  level_.interface.ButtonSkipReload(1);
}
