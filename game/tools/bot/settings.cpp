#include "game/tools/bot/settings.h"

#include <cstdlib>

#include "engine/platform/config.h"

namespace {

// What is no number counts as not set.
double Number(const std::string& text, double otherwise) {
  char* end = nullptr;
  const double number = std::strtod(text.c_str(), &end);
  return text.empty() || *end ? otherwise : number;
}

bool YesNo(const std::string& text, bool otherwise) { return text.empty() ? otherwise : text == "true"; }

}  // namespace

BotSettings::BotSettings(const Config& config) {
  const auto text = [&config](const char* name) { return config.Get(std::string("bot.") + name, ""); };
  step_wait = Number(text("step_wait"), step_wait);
  game_lock_check_max = Number(text("game_lock_check_max"), game_lock_check_max);
  no_hint_skip = YesNo(text("no_hint_skip"), no_hint_skip);
  allow_skip = YesNo(text("allow_skip"), allow_skip);
  hint_on_step = YesNo(text("hint_on_step"), hint_on_step);
  start = int(Number(text("start"), start));
  clicker = config.Table("bot.clicker");
}
