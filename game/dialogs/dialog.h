// One system dialog. Its window "wnd_dialog_NAME" comes from "assets/dialogs/NAME/scene.xml".
#pragma once

#include <string>

class Level;
class Scene;

class Dialog {
 public:
  Dialog(Level& level, std::string name);
  virtual ~Dialog() = default;
  Dialog(const Dialog&) = delete;

  const std::string name;  // "options"

  // Fills the window for the parameter; also while it is open.
  virtual void Open(const std::string& param) = 0;
  virtual void Close();
  // A control of the dialog was clicked: "left", "center" or "right" for its standard buttons, or a word of
  // its own, with what the control stands for.
  virtual void ButtonMouseDown(const std::string& button, const std::string& param) = 0;

  // The buttons that the Return and the Escape key press; empty for none.
  virtual std::string ReturnButton() const { return "center"; }
  virtual std::string EscapeButton() const { return "center"; }

 protected:
  // Which of the standard buttons are there.
  void ButtonsSet(bool left, bool center, bool right);
  std::string Button(const std::string& side) const { return "dialog_" + name + "_button_" + side; }

  Level& level;
  Scene& scene;
};
