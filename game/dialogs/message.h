// A text in a box with up to three buttons: questions before something is lost, and notices.
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>

#include "engine/scene/scene.h"
#include "game/dialogs/dialog.h"

class MessageDialog : public Dialog {
 public:
  static constexpr const char* NAME = "common";
  explicit MessageDialog(Level& level);

  struct Answer {
    std::string text;  // "yes": the label is the text of "str_common_yes"
    Action func;
  };
  struct Row {
    std::optional<Answer> left = {}, center = {}, right = {};
  };
  // By kind; the text is that of "str_dialog_common_" and the kind. Rooms may add kinds of their own.
  std::map<std::string, Row> buttons;
  // The rows that most kinds have; No and OK close the message.
  Row Ok();
  Row YesNo(Action yes);

  void Open(const std::string& kind) override;
  void ButtonMouseDown(const std::string& side, const std::string&) override;
  std::string ReturnButton() const override;
  std::string EscapeButton() const override;

 private:
  const std::optional<Answer>& Find(const std::string& side) const;

  void NoAudio();
  void Corrupt();
  void DelProfile();
  void Reset();
  void StartNewGame(const std::string& type);
  void PerfModeOff();
  void SeeContinue(bool yes);

  std::string current_;
};
