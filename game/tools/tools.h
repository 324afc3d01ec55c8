// The developers' tools of a running level. They are made hidden at its start and go with it. The rest of the game
// calls them through hooks.h; README.md tells how they are used.
#pragma once

#include <memory>
#include <string>

#include "game/tools/stepping.h"

class Bot;
class DevConsole;
class DevPanel;
class HotKeys;
class Level;
class Review;
class SoundHelper;
class StoryLists;
class ToolList;
class TouchPanel;

class Tools {
 public:
  explicit Tools(Level& level);
  ~Tools();

  Level& level;
  Stepping stepping;
  const std::unique_ptr<DevPanel> panel;
  const std::unique_ptr<StoryLists> lists;
  const std::unique_ptr<DevConsole> console;
  const std::unique_ptr<Review> review;
  const std::unique_ptr<SoundHelper> sound_helper;
  const std::unique_ptr<ToolList> tool_list;
  const std::unique_ptr<HotKeys> keys;
  const std::unique_ptr<Bot> bot;
  const std::unique_ptr<TouchPanel> touch_panel;  // only on a phone

  // True for a key that is not for the game.
  bool KeyDown(const std::string& key);
  // See hooks.h
  void EventDone(const std::string& event);

  // With the time of day.
  void LogTrace(const std::string& text) const;
  // The whole interface but for the tools themselves.
  void InterfaceSetVisible(bool visible);
  // What the player sees now, as a new file in a folder of that name beside the saved games. Gives the file, or nothing
  // when it cannot be written.
  std::string SaveScreenshot(const std::string& folder) const;

 private:
  void DefineCommands();
};
