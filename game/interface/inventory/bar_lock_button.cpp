#include "game/interface/inventory/bar_lock_button.h"

#include "engine/engine.h"
#include "game/interface/controls/fades.h"
#include "game/interface/interface.h"
#include "game/level.h"

namespace {

constexpr const char *BUTTON = "obj_int_button_lock", *LIGHT = "spr_int_button_lock_focus";

}  // namespace

void BarLockButton::Init(double z) {
  Widget::Init(z);
  scene.Attach(name, "obj_int_inventory_lock");
  scene.Bind(BUTTON, On::PRESS, [this] { MouseDown(); });
  if (level.engine.device.IsPhone()) return;
  scene.Bind(BUTTON, On::ENTER, [this] {
    level.SetCursor("CURSOR_HAND");
    scene.Play("anm_int_button_lock_focus", "DoAnim");
    FadeTo(scene, LIGHT, 1);
  });
  scene.Bind(BUTTON, On::LEAVE, [this] {
    level.SetCursor("CURSOR_DEFAULT");
    FadeTo(scene, LIGHT, 0);
  });
}

void BarLockButton::Load() {
  level.interface.InventoryAutoHideSet(Read(level.kx_global, "inventory_autohide", false), true);
}

void BarLockButton::SetLock(bool autohide) {
  const std::string state = autohide ? "on" : "off";
  scene.Set("spr_int_button_lock", {.picture = "assets/interface/button_lock/lock_" + state});
  scene.Set("txt_int_button_lock", {.text = "str_int_button_lock_" + state});
}

void BarLockButton::MouseDown() {
  level.engine.messages.Send("Event_ButtonLock_Click");
  level.interface.InventoryAutoHideGet() ? level.interface.InventoryClose() : level.interface.InventoryOpen();
}
