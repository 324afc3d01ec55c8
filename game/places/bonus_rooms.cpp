#include "game/places/bonus_rooms.h"

#include "game/interface/cards/bonus_cards.h"
#include "game/interface/interface.h"
#include "game/interface/overlays.h"
#include "game/level.h"
#include "game/places/navigation.h"
#include "game/places/room.h"
#include "game/telling/delays.h"

namespace {

constexpr double FADE_SECONDS = 0.3;

}  // namespace

bool BonusRooms::Visit(const std::string& room) {
  if (!level_.overlays.MayLeave()) return false;
  EnterBonusRm(room);
  return true;
}

void BonusRooms::EnterBonusRm(const std::string& room) {
  if (!level_.FindModule(room)) return;
  // Whoever looks at what was collected has done with the close-up.
  if (!room.starts_with("rm_collectibles")) level_.navigation.SetZonesAside(true);
  level_.overlays.PutAway();
  level_.navigation.GotoRoom(room, true);
  // Only now, since the room that is left puts its own away and brings others back.
  ShowHud(false);
  // What the room was about to do waits for the player.
  level_.delays.HoldTimer("bonus room", true);
}

void BonusRooms::ShowHud(bool shown) {
  level_.interface.HudSetVisible(shown, "bonus room", FADE_SECONDS);
  // The card of a won search has yet to hand over its prize.
  level_.interface.WidgetSetInput("InterfaceWidget_DialogHo", shown);
  level_.interface.WidgetSetVisible("InterfaceWidget_DialogHo", shown, true, FADE_SECONDS);
  if (auto* awards = level_.interface.Find<AchievementCard>()) awards->StepAside(!shown, FADE_SECONDS);
}

void BonusRooms::ExitBonusRm() {
  level_.navigation.SetZonesAside(false);
  ShowHud(true);
  level_.delays.HoldTimer("bonus room", false);
}
