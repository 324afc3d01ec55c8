// The player's items: the bar, its lock button, and the panel of a composite item.
#include "game/interface/interface.h"
#include "game/interface/inventory/bar_lock_button.h"
#include "game/interface/inventory/inventory.h"
#include "game/interface/inventory/item_panel.h"
#include "game/level.h"

void Interface::InventoryItemAdd(const std::string& item, const std::string& scene_object,
                                 const std::string& picture, Action landed) {
  if (auto* inventory = Find<Inventory>())
    inventory->AddObject(item, scene_object, picture, std::move(landed));
}

void Interface::InventoryItemRemove(const std::string& item) {
  if (auto* inventory = Find<Inventory>()) inventory->DeleteObject(item);
}

void Interface::InventoryItemLend(const std::string& item) {
  if (auto* inventory = Find<Inventory>()) inventory->LendObject(item);
}

bool Interface::InventoryHas(const std::string& item) const {
  const auto* inventory = Find<Inventory>();
  return inventory && inventory->Has(item);
}

void Interface::InventoryShowObject(const std::string& item) {
  if (auto* inventory = Find<Inventory>()) inventory->ShowObject(item);
}

void Interface::ObjDoNotDrop() {
  if (auto* inventory = Find<Inventory>()) inventory->ObjectDoNotDrop();
}

void Interface::InventoryOpen() {
  if (auto* inventory = Find<Inventory>()) inventory->Show();
}

void Interface::InventoryClose() {
  if (auto* inventory = Find<Inventory>()) inventory->Hide();
}

void Interface::InventoryAutoHideSet(bool autohide, bool at_once) {
  if (auto* inventory = Find<Inventory>()) inventory->SetAutohide(autohide, at_once);
  if (auto* button = Find<BarLockButton>()) button->SetLock(autohide);
}

bool Interface::InventoryAutoHideGet() const {
  const auto* inventory = Find<Inventory>();
  return !inventory || inventory->GetAutohide();
}

std::string Interface::GetCurrentInv() const {
  const auto* panel = Find<ItemPanel>();
  return panel && panel->IsOnScreen() ? panel->GetCurrentName() : "";
}
