// Shows one room at a time and changes it through a black screen. A room is any full-screen place: a room, a
// hidden-object scene or a mini-game.
#pragma once

#include <string>

#include "engine/scene.h"

class Level;

class Room {
 public:
  static constexpr const char* HUB = "room_hub";  // where rooms wait that are not shown

  explicit Room(Level& level) : level_(level) {}
  void Init();

  // From the call on: PreClose of the old room at once; its Close, the save and PreOpen of the new one after
  // 0.25 s; Open of the new one after 0.5 s.
  void Switch(const std::string& newroom);
  // Parks a scene object.
  void Define(const std::string& name);
  // The room on screen; empty before the first.
  const std::string& GetCurrent() const { return current_; }
  void SetAutosave(bool on) { autosave_ = on; }
  // Freezes and releases the room under a zone.
  void SetCurrentRoomActive(bool active);
  void SetCurrentRoomInput(bool input);

 private:
  void Leave(const std::string& old_room, const std::string& newroom);
  void Enter(const std::string& room);
  void Fade(double from, double to, Action end);

  Level& level_;
  std::string current_;
  bool autosave_ = false;
};
