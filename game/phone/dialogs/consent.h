// Asks a new player on a phone whether the game may keep data about him. The only way on is to accept.
#pragma once

#include "game/dialogs/dialog.h"

class ConsentDialog : public Dialog {
 public:
  static constexpr const char* NAME = "gdpr";
  explicit ConsentDialog(Level& level) : Dialog(level, NAME) {}

  void Open(const std::string&) override;
  // "accept" tells "Event_Consent_Accepted"; "privacypolicy" and "termsofuse" show what there is to read before.
  void ButtonMouseDown(const std::string& button, const std::string&) override;
  // Nobody agrees by a key that he presses to get on.
  std::string ReturnButton() const override { return ""; }
  std::string EscapeButton() const override { return ""; }
};
