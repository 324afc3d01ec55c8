#include "game/interface/overlays.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/help/tutorial.h"
#include "game/interface/interface.h"
#include "game/interface/inventory/item_panel.h"
#include "game/interface/search/won_search_card.h"
#include "game/level.h"
#include "game/phone/port.h"
#include "game/places/room.h"
#include "game/play/input_lock.h"
#include "game/play/items.h"
#include "game/play/notes.h"
#include "game/telling/conversations.h"

namespace {

enum Kinds {
  // What the player only looks at.
  CARD = 2,
  VIEW = 4,   // fills the screen
  PANEL = 8,  // is played in, as a zone is
  // What the story waits for.
  NOTICE = 16,  // any click answers it
  SCENE = 32,
  PRIZE = 64,  // comes back after a look at the awards
  WINDOW = 128,
  // What the game itself waits for; nothing that the player does ends it.
  SPINNER = 256,
};

struct Overlay {
  const char* widget;
  Kinds kind;
  int closes;         // the kinds that make way for it
  bool asks = false;  // the back key is no answer: it opens the menu over it
};

constexpr Overlay OVERLAYS[] = {
    {"int_dialog", CARD, CARD},
    {"int_dialog_hint", CARD, CARD | PANEL},
    {"int_character_inf", CARD, CARD},
    {"int_character_new", CARD, CARD},
    {"int_puzzlehelp", VIEW, CARD},
    {"int_map", VIEW, CARD | PANEL},
    {"int_strategy_guide", VIEW, CARD},
    {"int_deploy_inv", PANEL, CARD},
    {"int_complex_inv", PANEL, CARD},
    {"int_dialog_ho", PRIZE, CARD | VIEW},
    {"int_dialog_task", NOTICE, CARD | PANEL},
    {"int_tutorial", NOTICE, 0},  // explains what lies below it
    {"int_dialog_video", SCENE, CARD | VIEW},
    {"int_dialog_character", SCENE, CARD | VIEW, true},
    {"int_window", WINDOW, CARD},
    {EnergyTutorial::NAME, NOTICE, CARD},
    {Port::LOADING, SPINNER, CARD},
};
constexpr Overlay ANY_OTHER{"", SCENE, CARD | VIEW, true};

const Overlay& Find(const std::string& widget) {
  const auto found = std::ranges::find(OVERLAYS, widget, &Overlay::widget);
  return found == std::end(OVERLAYS) ? ANY_OTHER : *found;
}

bool IsOpen(const Level& level, int kinds) {
  return std::ranges::any_of(level.interface.overlays(),
                             [kinds](const std::string& widget) { return Find(widget).kind & kinds; });
}

}  // namespace

// --- Questions

bool Overlays::IsClear() const {
  if (level_.engine.IsPaused() || level_.scene.IsLevelPaused()) return false;
  if (!MayLeave() || level_.tutorial.IsBusy()) return false;
  return level_.engine.input.Dragged().empty() && level_.notes.NoteIsClose() && !IsOpen(level_, ~PANEL);
}

bool Overlays::IsWaiting() const { return HoldsPlayer() || IsOpen(level_, PRIZE); }

bool Overlays::HoldsPlayer() const {
  // A conversation goes on while its widget fades away. What follows a film begins below that.
  return IsOpen(level_, NOTICE | SCENE | SPINNER) || level_.conversations.IsRunning();
}

bool Overlays::IsOnHold() const { return IsOpen(level_, SPINNER); }

bool Overlays::MayLeave() const { return !IsUnderWay() && !HoldsPlayer(); }

bool Overlays::IsUnderWay() const {
  return level_.engine.IsSwitching() || level_.room.IsSwitching() || level_.zones.IsAnim() ||
         level_.input_lock.IsLocked();
}

bool Overlays::IsFilm() const {
  const auto* film = level_.interface.Find<FilmScreen>();
  return film && !film->GetDialogVideoActive().empty();
}

// --- Closing

void Overlays::MakeWayFor(const std::string& widget) { Close(Find(widget).closes, widget); }

void Overlays::MakeWayForPlace() { Close(CARD); }

void Overlays::PutAway() { Close(CARD | VIEW | PANEL); }

void Overlays::Close(int kinds, const std::string& except) {
  Interface& interface = level_.interface;
  if (!level_.engine.input.Dragged().empty()) level_.engine.input.CancelDrag();
  interface.PopupDrop();
  if (kinds & PANEL) level_.items.HideDeployInv();  // as by its own button: what lies ready in it is taken
  // A copy, since each leaves the list as it closes.
  for (const std::string& widget : std::vector(interface.overlays())) {
    if (widget != except && (Find(widget).kind & kinds)) interface.HideInt(widget);
  }
}

bool Overlays::StepBack() {
  if (IsOnHold()) return true;
  Interface& interface = level_.interface;
  auto* windows = interface.Find<WindowStack>();
  if ((windows && windows->GetIntShown()) || IsUnderWay()) return true;
  const std::string open = interface.overlays().empty() ? "" : interface.overlays().back();
  const bool waits_behind_awards = open == WonSearchCard::NAME && !level_.scene.Get(open).input;
  if (waits_behind_awards) return false;
  const bool is_note_in_front = open.empty() || Find(open).kind == PANEL;
  const Action put_note_away =
      is_note_in_front ? level_.scene.GetBinding(level_.notes.GetLargeNote(), On::PRESS).action : Action();
  if (!level_.engine.input.Dragged().empty()) {
    level_.engine.input.CancelDrag();
  } else if (put_note_away) {
    put_note_away();
  } else if (open == ItemPanel::NAME) {
    level_.items.HideDeployInv();
  } else if (!Find(open).asks) {
    interface.HideInt(open);
  } else {
    return IsFilm();  // one that fades away already
  }
  return true;
}
