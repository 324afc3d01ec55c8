#include "game/interface/inventory/bar_lock_button.h"

#include "engine/engine.h"
#include "game/interface/controls/controls.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/telling/audio.h"

namespace {

constexpr const char* BUTTON = "obj_int_button_lock";
constexpr const char* SAVED = "inventory_autohide";

}  // namespace

void BarLockButton::Init(double z) {
  Widget::Init(z);
  scene.Attach(name, "obj_int_inventory_lock");
  scene.Bind(BUTTON, On::PRESS, [this] { MouseDown(); });
  if (level.engine.device.IsPhone()) return;
  scene.Bind(BUTTON, On::ENTER, [this] { level.controls.DialogButtonMouseEnter(name); });
  scene.Bind(BUTTON, On::LEAVE, [this] { level.controls.DialogButtonMouseLeave(name); });
}

void BarLockButton::Load() {
  level.interface.InventoryAutoHideSet(Read(level.kx_global, SAVED, false), true);
}

void BarLockButton::SetLock(bool autohide) {
  const std::string state = autohide ? "on" : "off";
  scene.Set("spr_int_button_lock", {.picture = "assets/interface/button_lock/lock_" + state});
  scene.Set("txt_int_button_lock", {.text = "str_int_button_lock_" + state});
}

void BarLockButton::MouseDown() {
  const bool autohide = !level.interface.InventoryAutoHideGet();
  level.interface.InventoryAutoHideSet(autohide);
  level.kx_global[SAVED] = autohide;
  level.audio.PlayAudio("sfx", autohide ? "common/audio/aud_inv_unlock" : "common/audio/aud_inv_lock");
  if (autohide) {
    level.interface.InventoryClose();
  } else {
    level.interface.InventoryOpen();
  }
}
