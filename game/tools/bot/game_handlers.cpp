#include "game/tools/bot/game_handlers.h"

#include <algorithm>

#include "game/help/hints.h"
#include "game/interface/interface.h"
#include "game/interface/reading.h"
#include "game/level.h"
#include "game/tools/bot/bot.h"

namespace {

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

bool IsSearch(const HintRecord& step) {
  return step.type == HintRecord::Type::WIN && step.zz.starts_with("ho_");
}

}  // namespace

void AddGameHandlers(Bot& bot, Level& level) {
  for (const ProgressRow& row : level.plan.progress) {
    const HintRecord* step = level.hints.Find(row.event);
    const bool is_won = row.event.starts_with("win_") || (step && step->type == HintRecord::Type::WIN);
    if (!step || !(is_won || std::ranges::count(DIARY, row.event) > 0)) continue;
    // What there is to do for it may change: a scene has a search first, and then a puzzle.
    bot.AddActionHandler(row.event, [&, step] { return !IsSearch(*step) && PlayByHint(bot, level, *step); });
  }
  bot.AddActionHandler(LAST_GAME, [&] { return bot.TryAll("mg_finalgame"); });
}
