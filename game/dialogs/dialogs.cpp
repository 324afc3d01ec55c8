/*
 * Registers the system dialogs, opens and closes their windows, and brings clicks and keys to the
 * dialog they are meant for. Names tie it together: the window "wnd_dialog_options" belongs to the
 * dialog "options". Init has to come first, since requests for a dialog that is not registered are
 * ignored. Clicks arrive through the operation "ButtonMouseDown"; Return and Escape end in the
 * same function, so they sound and act like a click.
 */
#include "game/dialogs/dialogs.h"

#include "engine/engine.h"
#include "engine/scene/scenefile.h"
#include "game/dialogs/custom_mode.h"
#include "game/dialogs/game_mode.h"
#include "game/dialogs/message.h"
#include "game/dialogs/new_player.h"
#include "game/dialogs/options.h"
#include "game/dialogs/play_choice.h"
#include "game/dialogs/players.h"
#include "game/dialogs/screen_notice.h"
#include "game/interface/controls/controls.h"
#include "game/interface/interface.h"
#include "game/interface/overlays.h"
#include "game/level.h"
#include "game/operations.h"
#include "game/telling/audio.h"

namespace {

const std::string WINDOW = "wnd_dialog_";

// The handle of a slider ends so; its track answers the same hand.
constexpr std::string_view HANDLE = "_scroll_slider", TRACK = "_scroll";

}  // namespace

Dialogs::Dialogs(Level& level) : level_(level) {}

Dialogs::~Dialogs() = default;

void Dialogs::Init() {
  Add(std::make_unique<MessageDialog>(level_));
  Add(std::make_unique<NewPlayerDialog>(level_));
  Add(std::make_unique<PlayersDialog>(level_));
  Add(std::make_unique<PlayChoiceDialog>(level_));
  Add(std::make_unique<GameModeDialog>(level_));
  Add(std::make_unique<CustomModeDialog>(level_));
  Add(std::make_unique<OptionsDialog>(level_));
  Add(std::make_unique<ScreenNoticeDialog>(level_));
  // In the menu this stays false, which keeps ScreenModeChanged from opening its notice there.
  is_enabled_show_window = !level_.IsMenu();
  level_.operations.Define("ButtonMouseDown",
                           [this](const auto& call) { ButtonMouseDown(call[0], call[1], call[2]); });
}

Dialog* Dialogs::Find(const std::string& name) const {
  for (const auto& dialog : dialogs_) {
    if (dialog->name == name) return dialog.get();
  }
  return nullptr;
}

Dialog* Dialogs::FindByWindow(const std::string& window) const {
  // Null for windows that are not system dialogs.
  return window.starts_with(WINDOW) ? Find(window.substr(WINDOW.size())) : nullptr;
}

void Dialogs::DialogWindowShow(const std::string& name, const std::string& param) {
  Dialog* dialog = Find(name);
  if (!dialog) return;
  const std::string window = WINDOW + name, folder = "assets/dialogs/" + name;
  // Texts and scene are loaded at the first showing only; the window in the scene is the sign that
  // this has happened.
  if (!level_.scene.Exists(window)) {
    level_.engine.strings.Load(folder + "/texts");
    level_.scene_file.Load(folder + "/scene.xml");
  }
  level_.engine.Trace(name + " command = " + param);
  // The window gets the filling as a function, with its own copy of the parameter.
  level_.interface.WindowShow({.window = window, .func = [dialog, param] { dialog->Open(param); }});
}

void Dialogs::DialogWindowHide(const std::string& name) { level_.interface.WindowHide(WINDOW + name); }

bool Dialogs::IsOpen(const std::string& name) const {
  // Without a window stack nothing can be open.
  const auto* windows = level_.interface.Find<WindowStack>();
  return windows && windows->IsOpen(WINDOW + name);
}

void Dialogs::ButtonMouseDown(const std::string& dialog, const std::string& button,
                              const std::string& param) {
  level_.engine.Trace("[ dialog ] " + dialog + " " + button);
  button_click_sound();
  if (Dialog* found = Find(dialog)) found->ButtonMouseDown(button, param);
}

void Dialogs::button_click_sound() { level_.audio.PlayAudio("sfx", "common/audio/aud_click_menu"); }

void Dialogs::ScreenModeChanged(bool done) {
  const std::string& changing = Get<OptionsDialog>().changing();
  // The notice names the setting that was being changed; in the other cases the two checks are
  // refreshed if the options are open.
  if (!done && is_enabled_show_window)
    return DialogWindowShow("togglescreen", changing == "widescreen" ? "wide" : "full");
  if (IsOpen("options")) Get<OptionsDialog>().CheckSet({"fullscreen", "widescreen"});
}

// --- The keyboard

bool Dialogs::KeyDown(const std::string& key) {
  const auto* windows = level_.interface.Find<WindowStack>();
  const std::string window = windows ? windows->GetTop() : "";
  Dialog* dialog = FindByWindow(window);
  // False tells that no dialog is on top. While one is, the answer is true for every key, even one
  // that does nothing.
  if (!dialog) return false;
  // A window that still flies takes no answer, nor does one under the spinner.
  if (!level_.scene.Get(window).input || level_.overlays.IsOnHold()) return true;

  Input& input = level_.engine.input;
  // The choice counts only while the pointer is still on it. Once the mouse has moved away, Return
  // presses the dialog's own button again.
  const bool has_chosen = !chosen_.empty() && input.ObjectAt(input.Cursor()) == chosen_;
  if (key == "tab") {
    ChooseNext(window);
  } else if (key == "return" && has_chosen) {
    // The pointer is already on the control, so this acts as a mouse click there.
    input.Press();
    input.Release();
  } else if ((key == "left" || key == "right") && has_chosen && chosen_.ends_with(HANDLE)) {
    // From "dialog_gamemode_custom_hint_scroll_slider" this leaves "dialog_gamemode_custom_hint",
    // the name the slider goes by.
    const std::string slider = chosen_.substr(0, chosen_.size() - HANDLE.size());
    level_.controls.GetSlider(slider).Nudge(key == "left" ? -1 : 1);
    // The pointer follows the handle, or has_chosen could be false at the next key.
    input.Move(*input.PointOn(chosen_));
  } else if (key == "return" || key == "escape") {
    const std::string button = key == "return" ? dialog->ReturnButton() : dialog->EscapeButton();
    if (!button.empty()) ButtonMouseDown(dialog->name, button);
  }
  return true;
}

void Dialogs::ChooseNext(const std::string& window) {
  Input& input = level_.engine.input;
  std::vector<std::string> controls;
  // The order of the layout is the order in which Tab goes through the controls.
  for (const Placed& placed : level_.scene.Layout()) {
    const std::string& name = placed.object->name;
    // The keys on the screen are for those who have no others.
    if (!placed.object->bindings.contains(On::PRESS) || name.starts_with(window) || name.ends_with(TRACK))
      continue;
    const auto point = placed.takes_input ? input.PointOn(name) : std::nullopt;
    // Kept only if a click at that point would hit the control itself, which leaves out those
    // covered by something else.
    if (point && input.ObjectAt(*point) == name) controls.push_back(name);
  }
  if (controls.empty()) return;
  const auto chosen = std::ranges::find(controls, chosen_);
  // After the last control comes the first again, and so it does when the earlier choice is no
  // longer in the list.
  chosen_ = chosen == controls.end() || chosen + 1 == controls.end() ? controls.front() : *(chosen + 1);
  // The pointer itself goes there, so that the control lights up as for the mouse.
  input.Move(*input.PointOn(chosen_));
}
