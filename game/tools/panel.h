// The panel that Alt+F1 shows: where the player is, whether the input is locked, and the buttons of the lists. It
// counts time, and hears of the game, also while it is hidden.
#pragma once

#include <map>
#include <string>

#include "engine/scene/scene.h"
#include "game/tools/frame_rate.h"

class Level;
class Tools;

class DevPanel {
 public:
  static constexpr const char* ROOT = "cheater";
  static constexpr double ABOVE_WINDOWS = 5000;  // and so above whatever locks the input
  // Time passes for what hangs here, whether the panel is shown or not.
  static constexpr const char* TIMERS = "hub_cheater_timers";

  explicit DevPanel(Tools& tools);
  ~DevPanel();

  void HandleAltF1();
  void UpdateRoom(const std::string& room);
  void StartUpdateSubroom(const std::string& zone);
  void SetLock(bool on);

  // "room", "progress" and "execute", and what fills each before it opens. At most one is open.
  std::map<std::string, Action> fill;
  // Opens or closes it.
  void ButtonDown(const std::string& list);
  void Close();

  void SkipVideo();

 private:
  void Bind(const std::string& object, Action press);
  void ShowStatus();
  void ShowFps();
  void ChangeMode();
  void HeightChange(double half);
  void SoundOnOff();

  Tools& tools_;
  Level& level_;
  Scene& scene_;
  bool on_screen_ = false, is_tall_ = false, is_sound_on_ = true;
  FrameRate frame_rate_;
};
