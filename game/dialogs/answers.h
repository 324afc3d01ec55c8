// A dialog that shows one of several kinds of message, each with up to three buttons of its own.
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>

#include "engine/scene/scene.h"
#include "game/dialogs/dialog.h"

class AnswerDialog : public Dialog {
 public:
  using Dialog::Dialog;

  struct Answer {
    std::string
        text;  // "yes": the label is the text of "str_common_yes" or, failing that, of "str_system_yes"
    Action func;
  };
  struct Row {
    std::optional<Answer> left = {}, center = {}, right = {};
  };
  // By kind; the text is that of "str_dialog_NAME_" and the kind. Rooms may add kinds of their own.
  std::map<std::string, Row> buttons;
  // The rows that most kinds have; No and OK close the message.
  Row Ok();
  Row YesNo(Action yes);

  void Open(const std::string& kind) override;
  void ButtonMouseDown(const std::string& side, const std::string&) override;
  std::string ReturnButton() const override { return Find("center") ? "center" : "left"; }
  std::string EscapeButton() const override { return Find("center") ? "center" : "right"; }

 private:
  const std::optional<Answer>& Find(const std::string& side) const;

  std::string current_;
};
