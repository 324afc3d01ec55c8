// What this game's events need beyond the bot's general rules.
#pragma once

class Bot;
class Level;

void AddGameHandlers(Bot& bot, Level& level);
