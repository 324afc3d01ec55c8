#include "game/tools/bot/log.h"

#include "engine/engine.h"
#include "game/level.h"

void BotLog(const Level& level, const std::string& text) { level.engine.Trace("BotLog: " + text); }
void BotTrace(const Level& level, const std::string& operation) { level.engine.Trace("****** " + operation); }
