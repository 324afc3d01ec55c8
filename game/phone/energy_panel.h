// The bar with the player's energy, which slides in at the top of the menu and beside the options: the balance,
// and when the next unit comes back. Coins have neither bar nor countdown.
#pragma once

#include <string>

#include "engine/messages.h"

class Level;
class Scene;

class EnergyPanel {
 public:
  explicit EnergyPanel(Level& level);
  void Init();

  void Show();
  void Hide();
  // From the end of the way in to the beginning of the way out.
  bool GetShowState() const { return is_shown_; }
  void ShowTimer();
  void HideTimer();

 private:
  std::string Root() const;
  bool HasTimer() const;
  void ShowBalance();
  void SetGridFiller();  // the bar alone
  void SetTimerVisible(bool on);
  void CountDown();  // now, and from now on every second
  void Update();
  void OnPauseShow();
  void OnPauseResume();

  Level& level_;
  Scene& scene_;
  Subscriptions subscriptions_;
  bool is_shown_ = false, is_timer_shown_ = false;
};
