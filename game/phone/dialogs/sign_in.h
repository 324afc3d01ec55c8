// Signing in to an account, by name and password or by way of others. The platform answers; this copy of the game has
// no accounts, and says so.
#pragma once

#include "engine/messages.h"
#include "game/phone/dialogs/form.h"

class SignInDialog : public FormDialog {
 public:
  static constexpr const char* NAME = "signin";
  explicit SignInDialog(Level& level);

  void Open(const std::string&) override;

 private:
  void TrySignIn(const std::string& route, const std::string& called);
  void HandleCallBackInfo(const Value& answer);

  Subscriptions subscriptions_;
};

// What lies behind its link: a forgotten password, and a new one.
void AddPasswordDialogs(Level& level);
