// Everything that the game stands on, and the order of a frame. The engine knows no word of the game.
#pragma once

#include <functional>
#include <memory>
#include <set>
#include <string>

#include "engine/backend/backend.h"
#include "engine/drawing/painter.h"
#include "engine/drawing/pictures.h"
#include "engine/drawing/typesetter.h"
#include "engine/messages.h"
#include "engine/platform/config.h"
#include "engine/platform/device.h"
#include "engine/platform/phone.h"
#include "engine/platform/sound.h"
#include "engine/platform/store.h"
#include "engine/platform/strings.h"
#include "engine/scene/input.h"
#include "engine/scene/scene.h"
#include "engine/scene/storyboard.h"
#include "engine/scene/transporter.h"

class Engine {
 public:
  static constexpr const char* VERSION = "1.0";

  struct Setup {
    std::string data;      // the folder that holds "assets"
    std::string profiles;  // where players are kept
    Screen screen;
  };

  Engine(const Setup& setup, Speaker& speaker, Window& window);
  ~Engine();

  const Setup setup;
  Config config;
  Messages messages;
  Device device;
  Strings strings;
  Pictures pictures;
  Typesetter typesetter;
  Storyboards storyboards;
  Scene scene;
  Input input;
  Transporter transporter;
  Sound sound;
  Store store;
  Phone phone;
  Painter painter;
  Window& window;

  // One step of play: timers, animations, frame animations, videos, then a pending level switch. Input is
  // given to `input` between the steps.
  void Step(double real_seconds);
  static constexpr double TICK = 1.0 / 60;
  // How fast time passes in the game, for developers. A level switch ends it.
  double time_factor = 1;
  // The pictures that were shown so far, by whoever has a window.
  std::uint64_t frames = 0;

  // Runs what the game has bound to input or to time. A fault in it does not end the game: it is traced, and
  // everybody hears SCRIPT_ERROR {what, bad_value}, the latter for a Value of another kind than was asked for.
  bool Attempt(const Action& action);
  static constexpr const char* SCRIPT_ERROR = "Event_notEngine_ScriptHub_Script_Error";
  // A save that has failed is tried again every second; this is heard whenever it fails again.
  static constexpr const char* SAVE_FAILED = "Event_Application_SaveFailed";
  // All that was meant to be saved is on the disk after all.
  static constexpr const char* SAVED_AGAIN = "Event_Application_SavedAgain";

  // The window changed: everybody who lays something out hears "Command_Interface_UpdateTextures".
  void SetScreen(Screen screen);
  const Screen& screen() const { return screen_; }
  bool IsWide() const { return screen_.ApplicationWidth() > 1024; }
  // How much is seen on each side of the field: 0 at 4:3, 171 at 16:9.
  double Margin() const { return (screen_.ApplicationWidth() - 1024) / 2; }
  // Whether there is room for what is laid out for 16:9.
  bool IsFullyWide() const { return screen_.ApplicationWidth() >= 1360; }
  // False when the window has no room for more than the field. Everybody hears the answer within the call, as
  // for the full screen.
  bool SetWide(bool on);
  void SetGamma(double gamma);  // 0.5 dark to 1.5 bright
  double Gamma() const { return gamma_; }

  // Volumes, gamma, full and wide screen, system cursor and performance mode: the next start takes them up.
  bool SaveSettings();

  // Leaves the level when the running callback has returned; then no input, timer or end action of the old
  // one runs any more. `start` builds the new level; `leave` takes the old one down.
  void SwitchLevel(Action leave, Action start);
  bool IsSwitching() const { return bool(start_); }

  void SetCursor(int number);
  // The desktop's own shape stands in when the player wants no pictures, or when there is none.
  void LoadCursor(int number, const std::string& picture, Pointer shape = Pointer::ARROW);
  void UseSystemCursor(bool on);
  bool UsesSystemCursor() const { return system_cursor_; }
  int cursor() const { return cursor_; }

  // The window lost or regained the player's attention: "Command_Pause_Show" and "Command_Pause_Hide". In
  // between no step does anything and all sound is held.
  void Pause(bool paused);
  bool IsPaused() const { return paused_; }

  // Asks for the end. Whoever runs the steps then says goodbye with Close: "Event_Application_Closing", after
  // which the players and the settings are saved; false when they could not be.
  void Quit() { quit_ = true; }
  bool HasQuit() const { return quit_; }
  bool Close();

  // A line for whoever looks for a fault; goes to the standard error stream, or to `on_trace`.
  void Trace(const std::string& line);
  std::function<void(const std::string& line)> on_trace;
  // The same for what is a fault for certain: something that is named and missing, a handler that has failed.
  void Complain(const std::string& line);
  std::function<void(const std::string& line)> on_complaint;

 private:
  void TakeUpSettings();
  void RetrySave(double seconds);
  void TraceFailedSave();

  // For what may come again with every frame.
  void ComplainOnce(const std::string& line);
  std::set<std::string> traced_;

  double since_save_ = 0;
  bool has_traced_save_ = false;
  std::string last_fault_;

  Screen screen_;
  double gamma_ = 1;
  Action leave_, start_;
  struct Cursor {
    std::string picture;
    Pointer shape = Pointer::ARROW;
  };
  void ShowCursor();
  std::vector<Cursor> cursors_;
  int cursor_ = 0;
  bool system_cursor_ = false, paused_ = false, quit_ = false;
};
