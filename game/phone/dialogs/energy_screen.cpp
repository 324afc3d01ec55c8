#include "game/phone/dialogs/energy_screen.h"

#include <string>

#include "engine/engine.h"
#include "game/dialogs/dialogs.h"
#include "game/level.h"
#include "game/phone/port.h"

namespace {

constexpr const char* TICK = "tmr_dialog_energy";
constexpr const char* COSTS[] = {"get", "hint", "skip", "resetmg", "openho"};  // what a player decides on

}  // namespace

EnergyScreen::EnergyScreen(Level& level) : Dialog(level, NAME), subscriptions_(level.engine.messages) {
  subscriptions_.On("Event_EnergyUpdate", [this](const Value&) {
    if (this->level.dialogs.IsOpen(NAME)) ShowBalance();
  });
}

void EnergyScreen::Open(const std::string& sender) {
  const Phone& phone = level.engine.phone;
  for (const std::string kind : COSTS)
    scene.Set("txt_dialog_energy_cost_" + kind, {.literal = std::to_string(phone.EnergyCost(kind))});
  ShowBalance();
  if (sender != "tutorial") level.port.Show("tutorial", "1");
}

void EnergyScreen::Close() {
  level.port.Hide("tutorial");
  scene.RunTimer(TICK, false);
  Dialog::Close();
}

void EnergyScreen::ShowBalance() {
  const Phone& phone = level.engine.phone;
  scene.Set("txt_dialog_energy_balance",
            {.param0 = std::to_string(phone.Energy()), .param1 = std::to_string(Phone::MAX_ENERGY)});
  const int seconds = int(phone.SecondsToEnergy());
  scene.Set("txt_dialog_energy_next",
            {.text = seconds < 0 ? "str_dialog_energy_full" : "str_dialog_energy_next",
             .param0 = std::to_string(seconds)});
  scene.StartBackgroundTimer(TICK, 1, [this] { ShowBalance(); });
}
