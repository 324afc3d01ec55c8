// The developers' tools of a running level. They are made hidden at its start and go with it. The rest of the game
// knows only hooks.h; README.md tells how they are used.
#pragma once

#include <memory>
#include <string>

#include "engine/messages.h"
#include "game/tools/auto_player.h"
#include "game/tools/stepping.h"

class Level;

class Tools {
 public:
  // Tells of every key that no text field took: {key}, by the names that Input has.
  static constexpr const char* KEY = "Event_Application_ToolKey";

  explicit Tools(Level& level);
  ~Tools();

  Level& level;
  Stepping stepping;
  std::unique_ptr<AutoPlayer> bot;  // null while there is none

  // --- What the game tells; see hooks.h
  void UpdateRoom(const std::string& room);
  void StartUpdateSubroom(const std::string& zone);
  void SetLock(bool on);

  // With the time of day.
  void LogTrace(const std::string& text) const;
  // The whole interface but for the tools themselves.
  void InterfaceSetVisible(bool visible);

 private:
  Subscriptions subscriptions_;
};
