// A text in a box with up to three buttons: questions before something is lost, and notices.
#pragma once

#include "game/dialogs/answers.h"

class MessageDialog : public AnswerDialog {
 public:
  static constexpr const char* NAME = "common";
  explicit MessageDialog(Level& level);

  void Open(const std::string& kind) override;

 private:
  void NoAudio();
  void Corrupt();
  void DelProfile();
  void Reset();
  void StartNewGame(const std::string& type);
  void PerfModeOff();
  void SeeContinue(bool yes);
};
