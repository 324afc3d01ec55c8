// The game's talk with the phone platform, beside the play itself: the checks before the first game, the
// screens that lie over everything, the reminders for a player who stays away, and the back key. On a
// computer all is well at once and nobody asks for the rest.
#pragma once

#include <functional>
#include <map>
#include <string>

#include "engine/messages.h"
#include "engine/scene/scene.h"
#include "game/phone/back_key.h"
#include "game/phone/energy_panel.h"
#include "game/phone/energy_tutorial.h"
#include "game/phone/pinch_zoom.h"

class Level;

class Port {
 public:
  static constexpr const char* ROOT = "port_common";  // the screens hang here
  static constexpr const char* LOADING = "port_loading";

  explicit Port(Level& level);
  void Init();

  // Runs the action when the platform has checked its connections; of several actions the last one.
  void CheckConnections(Action func_after);
  bool IsGameStarted() const { return is_game_started_; }
  void IsGameStartedOff() { is_game_started_ = false; }

  // --- Screens: "loading", "tutorial", "dialog", "energy_panel". One that is not there is passed over.
  struct Screen {
    std::function<void(const std::string& what)> show;
    Action hide = {};
  };
  std::map<std::string, Screen> screens;
  // A dialog by its name, or a system message by its kind; a stage of the tutorial.
  void Show(const std::string& screen, const std::string& what = "");
  void Hide(const std::string& screen);

  // --- Who plays, and on what.
  std::string GetUserId() const;  // "UNKNOWN" for somebody without an account
  std::string GetTypeServer() const;
  std::string GetVersion(const std::string& component) const;  // "game", "server" or "content"

  // Whether the place may be enlarged by two fingers, if it is one where there is something to search for. A phone
  // takes several fingers in every place, for the things in it that can be enlarged by themselves.
  void Scale(bool on, std::string room = "");

  BackKey back_key;
  EnergyPanel energy_panel;
  PinchZoom pinch_zoom;

 private:
  void AddDialogs();
  void ShowDialog(const std::string& name);
  void ShowLoading();
  void HideLoading();
  void LoadingComplete();
  void HeartBeatError();

  EnergyTutorial energy_tutorial_;
  Level& level_;
  Subscriptions subscriptions_;
  bool is_game_started_ = false;
  Action func_after_;
};
