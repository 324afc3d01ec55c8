// A button that has to recharge after each use: a ring fills while it sleeps. The hint and the skip of a
// mini-game differ only in their settings.
//
// How long a recharge lasts follows the game mode. What is left of it is saved as a part of the whole, so
// that it goes on in another mode, or after the next start, where it was.
#pragma once

#include <string>

#include "game/interface/buttons/hud_button.h"

class RechargeButton : public HudButton {
 public:
  void Init(double z) override;

  void Show();
  void Hide() override;  // the recharge goes on

  // Starts a recharge of which that part is left, in whole seconds: 1 for a whole one, 0 for none.
  void Reload(double part);
  // The part that is left.
  double GetTime() const;

 protected:
  struct Settings {
    const char* name;             // "hint": of the switch of the custom mode, and of the configured time
    const char *message, *state;  // what a click sends, and the field that tells whether the button is ready
    double longest_when_free;     // seconds left, in the free-to-play edition
    bool lights_up_always = false;  // under the pointer, also while it sleeps or on a phone
    bool begins_ready = true;       // if not, it only looks so until the first Reload
  };
  RechargeButton(Level& level, const std::string& name, const Settings& settings);

  virtual void MouseDown();
  virtual void ModeChanged() {}
  // The picture of the button that is awake; the other ones are called after it.
  virtual std::string Look() const { return "button"; }

 private:
  double FullTime() const;
  // The seconds until the recharge proper begins.
  double Unwinding() const;
  void SetReady(bool ready);
  // The recharge is over, and the button ready once it looks so.
  void WakeUp();
  // Lets the ring go on from where the recharge is.
  void FillRing();

  const Settings settings_;
  const std::string button_, timer_, awake_, asleep_, ring_, focus_;
  double full_ = 0;  // seconds of a whole recharge
  double left_ = 0;  // of the present one, when it began; 0 when it is over
  bool ready_ = true;
};

class ButtonHint : public RechargeButton {
 public:
  static constexpr const char* NAME = "int_button_hint";
  explicit ButtonHint(Level& level);
  void Load() override;

 private:
  // In the frame story a snake comes to live in it.
  std::string Look() const override;
};

class ButtonSkip : public RechargeButton {
 public:
  static constexpr const char* NAME = "int_button_skip";
  explicit ButtonSkip(Level& level);

 private:
  void MouseDown() override;
  // In chains for a player who wants to solve everything alone.
  void ModeChanged() override;
};
