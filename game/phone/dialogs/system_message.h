// What the platform has to say: a lost connection, another user, a name that is taken, what is kept of the player. The
// messages come one at a time, in the order in which they were asked for.
#pragma once

#include <deque>
#include <string>

#include "engine/messages.h"
#include "game/dialogs/answers.h"

class SystemMessage : public AnswerDialog {
 public:
  static constexpr const char* NAME = "system";
  explicit SystemMessage(Level& level);

  // At once, or behind those that wait. What is opened directly takes the place of the message on the screen.
  void Ask(const std::string& kind);

  void Open(const std::string& kind) override;
  void Close() override;  // the next one comes up
  void ButtonMouseDown(const std::string& side, const std::string& param) override;
  // Never the answer at the right, which may delete or quit.
  std::string EscapeButton() const override { return "close"; }

 private:
  void Update();
  void AnotherUserRetry();
  void ReConnect();
  void EndReconnect(const std::string& result);  // and says so, if there is anything to say
  void TrySignErrorOk();
  void AccountInfoAccept();
  void LoadData();  // in a window of its own
  void ReportData();
  void DeleteData();

  std::deque<std::string> system_dialog_queue_;
  bool system_is_show_ = false;
  Subscriptions subscriptions_;
};
