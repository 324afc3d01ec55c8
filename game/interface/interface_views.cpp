#include "game/interface/cards/bonus_cards.h"
#include "game/interface/interface.h"
#include "game/interface/views/character_sheet.h"
#include "game/interface/views/map.h"
#include "game/interface/views/strategy_guide.h"
#include "game/level.h"

void Interface::MapShow() {
  if (Map* map = Find<Map>()) map->Show();
}

void Interface::LockMapRoom(const std::string& room, bool locked) {
  if (Map* map = Find<Map>()) map->LockMapRoom(room, locked);
}

void Interface::ShowAchievements(const std::string& achievement) {
  if (AchievementCard* card = Find<AchievementCard>()) card->Show(achievement);
}

void Interface::StrategyGuideShow(std::optional<int> page) {
  StrategyGuide* guide = Find<StrategyGuide>();
  if (guide) guide->Show(page.value_or(Read(level_.kx_global, "strategy_guide_page", 0)));
}

void Interface::CharacterInfShow() {
  if (CharacterSheet* sheet = Find<CharacterSheet>()) sheet->Show();
}
