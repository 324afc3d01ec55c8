// The small windows of an account. Nobody has an account here: what is typed into them is neither kept nor sent.
#pragma once

#include <map>
#include <string>

#include "engine/scene/scene.h"
#include "game/dialogs/dialog.h"

class FormDialog : public Dialog {
 public:
  struct Button {
    std::string trace;
    Action action = {};  // closes the window if there is none
  };
  using Buttons = std::map<std::string, Button>;
  FormDialog(Level& level, const std::string& name, Buttons buttons)
      : Dialog(level, name), buttons_(std::move(buttons)) {}

  // With empty fields, and the first of them to be typed into.
  void Open(const std::string&) override;
  void Close() override;
  void ButtonMouseDown(const std::string& button, const std::string&) override;
  // Somebody who types may well press Return.
  std::string ReturnButton() const override { return ""; }
  std::string EscapeButton() const override { return "close"; }

 protected:
  void Trace(const std::string& line) const;

 private:
  void ClearFields();

  Buttons buttons_;
};
