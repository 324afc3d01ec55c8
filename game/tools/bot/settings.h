// How the bot plays. "bot.NAME=VALUE" on the command line changes the first part; README.md lists the names.
#pragma once

#include <map>
#include <string>

class Config;

struct BotSettings {
  explicit BotSettings(const Config& config);

  double step_wait = 1;              // seconds between two steps
  double game_lock_check_max = 100;  // so many steps in a row may find the input locked
  bool no_hint_skip = true;          // an event without a hint is passed over, even if nothing else may be
  bool allow_skip = true;            // what cannot be played is set done
  bool hint_on_step = false;         // asks for the hint in each new place
  int start = 0;                     // a function key: plays that level, and whatever follows, then quits
  std::map<std::string, std::string> clicker;  // events that are left to themselves

  static constexpr double SPEED = 2;        // of the game, while the bot plays
  static constexpr int MOST_REPEATS = 25;   // of one event, before the bot counts as stuck
  static constexpr int MOST_ATTEMPTS = 3;   // on one object in a row
  static constexpr int TOUCHES = 1;         // of each object that can be clicked in a place
  static constexpr int WAITS_FOR_ITEM = 3;  // before one that takes no input is switched on
};
