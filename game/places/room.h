// Shows one room at a time and changes it through a black screen. A room is any full-screen place: a room, a
// hidden-object scene or a mini-game.
#pragma once

#include <map>
#include <string>

#include "engine/scene/scene.h"

class Level;

class Room {
 public:
  static constexpr const char* HUB = "room_hub";  // where rooms wait that are not shown
  static constexpr double FADE_TIME = 0.25;       // to black, and again out of it

  explicit Room(Level& level) : level_(level) {}
  void Init();

  // From the call on: PreClose of the old room at once; its Close, the save and PreOpen of the new one after
  // 0.25 s; Open of the new one after 0.5 s. The player can do nothing meanwhile. A second call before the
  // old room is hidden only changes where the switch ends.
  void Switch(const std::string& newroom);
  // The same, but `elsewhere` begins another level in the black.
  void SwitchLevel(const Action& elsewhere);
  // Until the room shown has opened.
  bool IsSwitching() const { return state_ != State::SHOWN; }
  // Runs once, right before the room's next Open.
  void BeforeOpen(const std::string& room, Action action) { before_open_[room] = std::move(action); }

  // Parks a scene object.
  void Define(const std::string& name);
  // The room on screen; empty before the first.
  const std::string& GetCurrent() const { return current_; }
  // Freezes and releases the room under a zone.
  void SetCurrentRoomActive(bool active);
  void SetCurrentRoomInput(bool input);
  // A view that fills the screen lies over the room, which stands still meanwhile.
  void Cover(bool covered);

 private:
  enum class State { SHOWN, LEAVING, ENTERING };
  void GoBlack(const Action& end);
  void Leave();
  void Enter();
  void Open();
  void Fade(double alp, const Action& end);

  Level& level_;
  State state_ = State::SHOWN;
  bool covered_ = false;
  std::string current_, next_;
  std::map<std::string, Action> before_open_;
};
