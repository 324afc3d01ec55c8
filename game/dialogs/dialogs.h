// The system dialogs: messages, players, story lines, game modes, options. They are windows on the window
// stack; each is made when the level starts, and its scene data is read when it opens first.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/messages.h"
#include "game/dialogs/dialog.h"

class Dialogs {
 public:
  explicit Dialogs(Level& level);
  ~Dialogs();
  void Init();

  // An open dialog is only filled again.
  void DialogWindowShow(const std::string& name, const std::string& param = "");
  void DialogWindowHide(const std::string& name);
  bool IsOpen(const std::string& name) const;

  // Every click on a control of a dialog: the click sound, then the dialog's answer.
  void ButtonMouseDown(const std::string& dialog, const std::string& button, const std::string& param = "");
  void button_click_sound();

  // Return and Escape answer the top dialog. Tab goes from control to control, which Return then presses and
  // the arrows move. False when no dialog is there to answer.
  bool KeyDown(const std::string& key);

  // The screen was changed, or refused to be.
  void ScreenModeChanged(bool done);
  // Whether that may open a notice: in the menu only from launch on, once all that comes first is settled.
  bool is_enabled_show_window = true;

  void Add(std::unique_ptr<Dialog> dialog) { dialogs_.push_back(std::move(dialog)); }
  // The dialog of that class.
  template <class D>
  D& Get() const {
    return static_cast<D&>(*Find(D::NAME));
  }
  // Null for an unknown name.
  Dialog* Find(const std::string& name) const;
  // The dialog that "wnd_dialog_options" shows; null for other windows.
  Dialog* FindByWindow(const std::string& window) const;

 private:
  void ChooseNext(const std::string& window);

  Level& level_;
  std::string chosen_;  // the control that Tab has reached
  std::vector<std::unique_ptr<Dialog>> dialogs_;
};
