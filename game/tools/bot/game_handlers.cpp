#include "game/tools/bot/game_handlers.h"

#include <algorithm>

#include "game/content/stage.h"
#include "game/help/hints.h"
#include "game/interface/interface.h"
#include "game/interface/reading.h"
#include "game/level.h"
#include "game/tools/bot/bot.h"

namespace {

constexpr int LONGEST_TALK = 100;  // steps

// Quick's diary takes more clicks on one object than the bot has patience for, and so does what lies in it.
constexpr const char* DIARY[] = {"clk_turningdiary", "get_threads", "get_charmremovalamulet"};
// Refuses to be skipped, and has no hint.
constexpr const char* LAST_GAME = "win_finalgame";

// The bot's own rules know searches, and the mini-games that fill the screen. In a close-up, in a room or in the panel
// of an item there may be a puzzle or a small search as well, a scene may go on with a puzzle, and any puzzle may come
// without a skip button: then its hint names what to click next.
bool PlayByHint(Bot& bot, Level& level, const HintRecord& step) {
  if (bot.SkipMiniGame()) return true;
  if (!level.interface.TaskMiniPanelGetHoHint().empty()) {
    bot.BotStepHo();
  } else if (!step.inv_obj.empty()) {
    bot.hand.Combine(step.use_place, step.inv_obj);
  } else if (const std::string& next = step.use_place.empty() ? step.get_obj : step.use_place;
             !next.empty()) {
    bot.hand.Click(next);
  } else {
    return !step.zz.starts_with("mg_");
  }
  return true;
}

// Clicks whatever can be clicked there, one thing after the other.
bool TryAll(Bot& bot, Level& level, const std::string& root, int& turn) {
  std::vector<std::string> things = bot.ThingsIn(root);
  std::erase_if(things, [&](const std::string& thing) {
    const bool is_of_interface = thing.find("_int_") != thing.npos;
    return is_of_interface || !CanPress(level, thing);
  });
  if (!things.empty()) bot.hand.Click(things[turn++ % things.size()]);
  return !things.empty();
}

// A talk may stop until the player has done something in it: taken a call, for instance. No hint leads there.
Bot::Handler GetOnWithTalk(Bot& bot, Level& level) {
  return [&, turn = 0, patience = 0]() mutable {
    if (TryAll(bot, level, "int_dialog_character", turn)) patience = LONGEST_TALK;
    return patience-- > 0;
  };
}

// What went in may do its work while the player has the game in hand.
bool IsAtWork(Level& level, const HintRecord& step) {
  return step.type == HintRecord::Type::USE && level.stage.IsBusy() &&
         !level.interface.InventoryHas(step.inv_obj);
}

bool IsPlayedByHint(const std::string& event, const HintRecord& step) {
  const bool is_won = step.type == HintRecord::Type::WIN;
  const bool is_search = is_won && step.zz.starts_with("ho_");
  return std::ranges::count(DIARY, event) > 0 || ((is_won || event.starts_with("win_")) && !is_search);
}

}  // namespace

void AddGameHandlers(Bot& bot, Level& level) {
  for (const ProgressRow& row : level.plan.progress) {
    bot.AddLockHandler(row.event, GetOnWithTalk(bot, level));
    const HintRecord* step = level.hints.Find(row.event);
    if (!step) continue;
    // What there is to do for it may change: a scene has a search first, and then a puzzle.
    bot.AddActionHandler(row.event, [&, event = row.event, step] {
      return IsAtWork(level, *step) || (IsPlayedByHint(event, *step) && PlayByHint(bot, level, *step));
    });
  }
  bot.AddActionHandler(LAST_GAME,
                       [&, turn = 0]() mutable { return TryAll(bot, level, "mg_finalgame", turn); });
}
