// The buttons of the heads-up display, and what belongs to them.
#include "game/interface/buttons/recharge_button.h"
#include "game/interface/buttons/reset_button.h"
#include "game/interface/buttons/rules_panel.h"
#include "game/interface/buttons/task_button.h"
#include "game/interface/cards/task_card.h"
#include "game/interface/interface.h"
#include "game/interface/inventory/inventory.h"
#include "game/level.h"
#include "game/player/progress.h"

void Interface::ButtonHintShow() {
  if (auto* button = Find<ButtonHint>()) button->Show();
}

void Interface::ButtonHintHide() {
  if (auto* button = Find<ButtonHint>()) button->Hide();
}

void Interface::ButtonHintReload(double part) {
  if (auto* button = Find<ButtonHint>()) button->Reload(part);
}

double Interface::ButtonHintGetTime() const {
  const auto* button = Find<ButtonHint>();
  return button ? button->GetTime() : 0;
}

void Interface::ButtonSkipShow() {
  if (auto* button = Find<ButtonSkip>()) button->Show();
}

void Interface::ButtonSkipHide() {
  if (auto* button = Find<ButtonSkip>()) button->Hide();
}

void Interface::ButtonSkipReload(double part) {
  if (auto* button = Find<ButtonSkip>()) button->Reload(part);
}

// Whoever comes back to a puzzle that is played again need not wait any more.
double Interface::ButtonSkipGetTime() const {
  const auto* button = Find<ButtonSkip>();
  return button && !level_.progress.IsReplay() ? button->GetTime() : 0;
}

void Interface::ButtonResetShow() {
  if (auto* button = Find<ResetButton>()) button->Show();
}

void Interface::ButtonResetHide() {
  if (auto* button = Find<ResetButton>()) button->Hide();
}

void Interface::ButtonInfoShow(const std::string& rules) {
  WidgetSetInput(Inventory::TYPE, false);
  WidgetSetVisible(Inventory::TYPE, false, true);
  if (auto* panel = Find<RulesPanel>()) panel->Show(rules);
}

void Interface::ButtonInfoChange(const std::string& rules) {
  if (auto* panel = Find<RulesPanel>()) panel->Write(rules);
}

void Interface::ButtonInfoHide() {
  WidgetSetInput(Inventory::TYPE, true);
  WidgetSetVisible(Inventory::TYPE, true, true);
  if (auto* panel = Find<RulesPanel>()) panel->Hide();
  DialogHide();
}

// --- The player's task

void Interface::ButtonTaskHide() {
  if (auto* button = Find<TaskButton>()) button->Hide();
}

void Interface::ButtonTaskShow(double seconds) {
  if (auto* button = Find<TaskButton>()) button->Show(seconds);
}

void Interface::DialogTaskShow(const std::string& task, const std::string& state, Action closed) {
  if (auto* card = Find<TaskCard>()) card->Toggle(task, state, std::move(closed));
}

void Interface::KeyTaskSet(const std::string& task) {
  level_.progress.SetTask(task);
  if (auto* button = Find<TaskButton>()) button->Update();
}

void Interface::KeyTaskAdd(const std::string& task, Action closed) {
  KeyTaskSet(task);
  DialogTaskShow(task, "new_task", std::move(closed));
}

void Interface::KeyTaskDone(const std::string& task, Action closed) {
  KeyTaskSet("");
  if (!task.empty()) DialogTaskShow(task, "done_task", std::move(closed));
}
