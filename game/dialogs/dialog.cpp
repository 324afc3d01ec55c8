/*
 * Gives all dialogs their closing, which goes by name through Dialogs, and their standard buttons.
 */
#include "game/dialogs/dialog.h"

#include "game/dialogs/dialogs.h"
#include "game/level.h"

Dialog::Dialog(Level& level, std::string name) : name(std::move(name)), level(level), scene(level.scene) {}

void Dialog::Close() { level.dialogs.DialogWindowHide(name); }

void Dialog::ButtonsSet(bool left, bool center, bool right) {
  const std::pair<const char*, bool> buttons[] = {{"left", left}, {"center", center}, {"right", right}};
  for (const auto& [side, on] : buttons) {
    // A button that is off also takes no input.
    scene.Set(Button(side), {.visible = on, .active = on, .input = on});
  }
}
