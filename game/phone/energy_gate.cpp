#include "game/phone/energy_gate.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/level.h"
#include "game/names.h"
#include "game/phone/port.h"
#include "game/places/navigation.h"
#include "game/places/room.h"
#include "game/play/items.h"
#include "game/player/progress.h"

namespace {

// The part before the underscore, or the whole word.
std::string KindOf(const std::string& action) { return action.substr(0, action.find('_')); }

}  // namespace

EnergyGate::~EnergyGate() { level_.engine.phone.ReturnReserve(); }

bool EnergyGate::PayFor(const std::string& event, const std::string& action) {
  if (under_way_.contains({event, action})) return true;
  if (!CheckEnergy(action)) return false;
  if (event.empty() || level_.progress.IsEventDone(event)) return true;  // a paper that is read once more
  under_way_[{event, action}] = level_.engine.phone.EnergyCost(KindOf(action));
  KeepInReserve();
  return true;
}

void EnergyGate::Settle(const std::string& event) {
  if (std::erase_if(under_way_, [&](const auto& paid) { return paid.first.first == event; }) > 0)
    KeepInReserve();
}

void EnergyGate::KeepInReserve() {
  int reserve = 0;
  for (const auto& [step, cost] : under_way_) reserve += cost;
  level_.engine.phone.SetReserve(reserve);
}

bool EnergyGate::CheckEnergy(const std::string& action, bool just_check) {
  const std::string kind = KindOf(action);
  const bool is_about_room = kind == "hint" || kind == "openho" || kind == "resetmg";
  const std::string reported = is_about_room ? CurrentRoom() : action;
  const std::string place = "location:" + level_.room.GetCurrent() + ", step:" + GetLastTriggerNotDone();
  if (kind == "openho" && IsPaid(reported, place)) return true;

  Phone& phone = level_.engine.phone;
  const bool allowed = phone.CheckEnergy(kind, reported, place, just_check);
  if (!allowed && !just_check) {
    level_.items.HideDeployInv();
    level_.port.Show("tutorial", phone.TutorialStep() == 2 ? "3" : "2");
  } else {
    // The cost is written with the step that it has paid for.
    if (!just_check && phone.EnergyCost(kind) > 0) level_.progress.SaveSoon();
    phone.LogEvent("virtualCurrencyPayment", {{"purchaseId", GetObjectName(reported)},
                                              {"purchaseType", kind},
                                              {"purchaseAmount", 1},
                                              {"purchasePrice", 10},
                                              {"purchaseCurrency", "energy"}});
  }
  return allowed;
}

bool EnergyGate::OpenHo(const std::string& room) {
  Value& openho = level_.kx_global["openho"];
  if (openho.is_null()) ForgetHo();
  if (GetObjectPrefix(room) != "ho" || level_.engine.phone.EnergyKind() != "energy") return true;
  openho["next_step_name"] = room;
  if (!level_.room.GetCurrent().empty()) return CheckEnergy("openho");
  if (CheckEnergy("openho", true)) CheckEnergy("openho");
  return true;
}

void EnergyGate::ForgetHo() {
  level_.kx_global["openho"] = {{"open_status", "closed"}, {"previous_ho_name", "empty"}};
}

// Otherwise keeps in mind what is entered now, and whether it is paid for with this.
bool EnergyGate::IsPaid(const std::string& room, const std::string& place) {
  Value& openho = level_.kx_global["openho"];
  const std::string next = Read(openho, "next_step_name", "");
  if (Read(openho, "open_status", "") == "opened" && next == Read(openho, "previous_ho_name", ""))
    return true;
  const bool covered = level_.engine.phone.CheckEnergy("openho", room, place, true);
  openho["open_status"] = covered ? "opened" : "closed";
  openho["previous_ho_name"] = next;
  return false;
}

std::string EnergyGate::CurrentRoom() const {
  const std::string& recorded = level_.navigation.GetCurrentRoom();
  const std::string& shown = level_.room.GetCurrent();
  return !recorded.empty() ? recorded : !shown.empty() ? shown : "empty";
}

std::string EnergyGate::GetLastTriggerNotDone() const {
  const auto& steps = level_.plan.progress;
  const auto next = std::ranges::find_if(
      steps, [&](const ProgressRow& step) { return !level_.progress.IsEventDone(step.event); });
  return next == steps.end() ? "not_progress" : next->event;
}
