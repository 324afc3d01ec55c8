/*
 * Shows the settings in kx_global["gamemode_custom"] as checks and sliders and writes each change
 * back there at once; the game mode itself is updated only when the dialog is left by its button.
 */
#include "game/dialogs/custom_mode.h"

#include "game/interface/controls/controls.h"
#include "game/level.h"
#include "game/places/modes.h"

namespace {

constexpr double SHORTEST = 15, LONGEST = 90;  // seconds of a recharge

// From 0 to 1 onto seconds: 0 gives 15, 0.6 gives 60 and 1 gives 90.
double Seconds(double value) { return SHORTEST + (LONGEST - SHORTEST) * value; }

}  // namespace

void CustomModeDialog::Open(const std::string&) {
  for (const char* help :
       {"hint", "skip", "tutorial", "cursor", "plus_inv", "sparkle_area", "tasks", "text"}) {
    ShowCheck(help);
  }
  ShowSlider("hint");
  ShowSlider("skip");
}

void CustomModeDialog::ShowCheck(const std::string& help) {
  const bool on = Read(level.kx_global["gamemode_custom"], help, true);
  scene.Set("spr_dialog_gamemode_custom_" + help + "_check_light", {.alp = on ? 1 : 0});
}

void CustomModeDialog::ShowSlider(const std::string& button) {
  const std::string field = button + "_value", control = "dialog_gamemode_custom_" + button;
  Slider& slider = level.controls.GetSlider(control);
  slider.on_change = [this, field](double value) {
    level.kx_global["gamemode_custom"][field] = Seconds(value);
  };
  slider.say = [](double value) { return std::to_string(int(Seconds(value))) + " s"; };
  // The reverse of Seconds: without a kept value, 60 seconds put the slider at 45 / 75 = 0.6.
  slider.Set((Read(level.kx_global["gamemode_custom"], field, 60.0) - SHORTEST) / (LONGEST - SHORTEST));
  // Lit until the pointer has been there.
  scene.Set("spr_" + control + "_scroll_slider_focus", {.alp = 1});
}

void CustomModeDialog::ButtonMouseDown(const std::string& button, const std::string& help) {
  if (button != "check") {
    Close();
    return level.modes.UpdateGameMode();
  }
  Value& custom = level.kx_global["gamemode_custom"];
  // The default must match that of ShowCheck: a help never set shows as on, so the first click
  // turns it off.
  custom[help] = !Read(custom, help, true);
  ShowCheck(help);
}
