// The page of the player's account: his name, his password, his birthday. As nobody has an account here, nothing that
// is chosen on it is kept or sent, and every opening says so.
#pragma once

#include <string>

#include "game/phone/dialogs/form.h"

class AccountDialog : public FormDialog {
 public:
  static constexpr const char* NAME = "myaccount";
  explicit AccountDialog(Level& level);

  void Open(const std::string&) override;
  void Close() override;
  void ButtonMouseDown(const std::string& button, const std::string& param) override;

 private:
  void PlaceLinks();
  void FitInformation();
  void TryChangeSex(const std::string& sex);
  void TryShowInformation(bool on);

  std::string current_sex_ = "other";
  bool information_opened_ = false;
};

// Day, month and year on three wheels.
class BirthdayDialog : public FormDialog {
 public:
  static constexpr const char* NAME = "birthdaychange";
  explicit BirthdayDialog(Level& level);

  void Open(const std::string&) override;

 private:
  struct Wheel {
    std::string name;  // "day"
    int first, last;   // the numbers on it
    int chosen;
  };
  double Step(const Wheel& wheel) const;
  // On the number that lies nearest to the mark.
  bool Settle(Wheel& wheel);

  Wheel wheels_[3];
  double number_height_ = 0;
};

// Behind the account's password.
void AddPasswordChange(Level& level);
