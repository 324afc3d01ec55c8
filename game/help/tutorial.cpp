#include "game/help/tutorial.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/game.h"
#include "game/help/tutorial_pages.h"
#include "game/interface/cards/bonus_cards.h"
#include "game/interface/cards/tutorial_bubble.h"
#include "game/interface/interface.h"
#include "game/interface/inventory/inventory.h"
#include "game/interface/views/film_screen.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/modes.h"
#include "game/places/navigation.h"
#include "game/player/progress.h"

namespace {

// What the player wants to see.
constexpr int ALL = 0, IMPORTANT = 1, NONE = -1;

constexpr Numbered NameOf{"tutorial_page_"};

bool PointsIntoInventory(const TutorialPage& page) {
  return std::ranges::any_of(page.arrows,
                             [](const TutorialArrow& arrow) { return arrow.target.starts_with("inv_"); });
}

bool IsAboutCollectibles(int page) { return page == 18 || page == Tutorial::KEEPSAKES; }

}  // namespace

Tutorial::Tutorial(Level& level) : level_(level), subscriptions_(level.engine.messages) {
  subscriptions_.On("Event_Tutorial_Click",
                    [this](const Value& record) { Tutorial_Click(Read(record, "button_id", "")); });
}

// --- What is wanted, and what was seen

Value& Tutorial::State() { return level_.kx_global["see_tutorial"]["state"]; }

bool Tutorial::TutorialIsShown(int page) const {
  const Value none = EmptyRecord();
  const Value state = level_.kx_global.value("see_tutorial", none).value("state", none);
  return Read(state.value("pages", none).value(NameOf(page), none), "shown", false);
}

void Tutorial::TutorialSetShown(int page) { State()["pages"][NameOf(page)]["shown"] = 1; }

bool Tutorial::IsWanted(int page) {
  const Modes::Mode mode = level_.modes.GetGameMode();
  const bool explains = mode == Modes::CASUAL || (mode == Modes::CUSTOM && level_.modes.Has("tutorial"));
  const int wanted = Read(State(), "no", ALL);
  const TutorialPage* found = FindTutorialPage(page);
  return explains && found && !TutorialIsShown(page) &&
         (wanted == ALL || (wanted == IMPORTANT && found->noskip));
}

// --- One page after the other

void Tutorial::TutorialShow(int page, Action after) {
  requests_.push_back({page, std::move(after)});
  if (!busy_) ShowNext();
}

void Tutorial::ShowNext() {
  auto* bubble = level_.interface.Find<TutorialBubble>();
  busy_ = true;
  for (; !requests_.empty(); EndRequest()) {
    const int page = requests_.front().page;
    if (!bubble || !IsWanted(page)) continue;
    // Some editions have none.
    if (IsAboutCollectibles(page) && !level_.game.HasBonusRooms()) {
      TutorialSetShown(page);
      Continue(page);
      continue;
    }
    const Action show = [=, this] {
      page_ = page;
      State()["currentpage"] = NameOf(page);
      if (PointsIntoInventory(*FindTutorialPage(page))) KeepInventoryOpen(true);
      bubble->Show(*FindTutorialPage(page), Read(State(), "no", ALL) == ALL);
    };
    auto* film = level_.interface.Find<FilmScreen>();
    return film ? film->WhenGone(show) : show();
  }
  busy_ = false;
}

void Tutorial::EndRequest() {
  const Action after = std::move(requests_.front().after);
  requests_.pop_front();
  if (after) after();
}

void Tutorial::Tutorial_Click(const std::string& answer) {
  const int page = std::exchange(page_, 0);
  if (page == 0) return;
  if (std::exchange(opened_inventory_, false)) KeepInventoryOpen(false);
  level_.interface.Find<TutorialBubble>()->Hide([this] { ShowNext(); });
  TutorialSetShown(page);
  const bool declines = answer == "no" || answer == "skipall";
  if (declines) State()["no"] = answer == "no" ? IMPORTANT : NONE;
  Value& saved = level_.kx_global["see_tutorial"];
  if (answer != "empty") saved["start"] = 1;
  if (declines) saved["done"] = 1;
  Continue(page);
  EndRequest();
}

// What a page leads to.
void Tutorial::Continue(int page) {
  const auto next = [this](int following) { requests_.insert(requests_.begin() + 1, {following, {}}); };
  const bool in_room = !level_.navigation.IsInSubRoom();
  switch (page) {
    case 1:
    case 10:
    case 13: return next(page + 1);
    case 16:
      // It follows that one; whoever opens the map late has got further.
      return level_.progress.Task() == "talkghost" ? level_.interface.KeyTaskAdd("explorevillage") : void();
    case 18:
      if (auto* card = level_.interface.Find<PieceCard>()) card->Hide();
      return in_room ? next(KEEPSAKES) : void();
    case KEEPSAKES:
      if (auto* card = level_.interface.Find<CollectibleCard>()) card->Hide();
      return in_room ? next(20) : void();
  }
}

void Tutorial::KeepInventoryOpen(bool on) {
  auto* inventory = level_.interface.Find<Inventory>();
  if (!inventory || inventory->GetAutohide() != on) return;
  opened_inventory_ = on;
  inventory->SetAutohide(!on);
  on ? inventory->Show() : inventory->Hide();
}
