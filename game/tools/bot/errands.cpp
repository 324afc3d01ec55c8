// Bot: how it gets to a place, and does there what the hint shows.
#include <algorithm>

#include "engine/engine.h"
#include "game/content/director.h"
#include "game/content/place.h"
#include "game/content/stage.h"
#include "game/content/ways.h"
#include "game/help/hints.h"
#include "game/interface/interface.h"
#include "game/interface/reading.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/module.h"
#include "game/places/room.h"
#include "game/play/buttons.h"
#include "game/play/mini_games.h"
#include "game/play/notes.h"
#include "game/player/progress.h"
#include "game/tools/bot/bot.h"
#include "game/tools/bot/log.h"
#include "game/tools/tools.h"

namespace {

constexpr const char* MAP = "int_map";
constexpr const char *HINT_BUTTON = "int_button_hint", *HINT_CARD = "obj_int_dialog_hint_impl";
constexpr double CARD_DELAY = 1;
constexpr std::size_t BY_GATES = 100;  // the map serves only where no gate does

bool IsGate(const std::string& object) {
  const std::string kind = GetObjectPrefix(object);
  return kind == "gzz" || kind == "grm" || kind == "gho" || kind == "gmg";
}

}  // namespace

// --- Ways

// The bot closes what only waits to be read, as soon as a player would have read it.
bool Bot::Read(const HintRecord* step) {
  std::string page = NextToRead(level_);
  if (page.empty()) return false;
  if (!level_.notes.NoteIsClose()) {
    // There may be something to do in an open note. Where it is to be clicked the hint knows.
    if (step && (CanPress(level_, step->get_obj) || CanPress(level_, step->use_place))) return false;
    page = level_.hints.GetHint().objects.front();
  }
  Lock(true);
  After(CARD_DELAY, [this, page] {
    Lock(false);
    hand.Click(page);
    BotStepWait();
  });
  return true;
}

bool Bot::GoTo(const std::string& place) {
  const bool reads_map = level_.interface.GetIntShown() == MAP;
  if (!reads_map && level_.navigation.PlaceInFront() == place) return false;
  const std::vector<std::string> clicks =
      reads_map ? std::vector{run_.marker} : ClicksTowards(level_, place, BY_GATES);
  if (clicks.empty()) return true;
  const std::string& next = clicks.front();
  run_.marker = clicks.back();
  if (hand.ShowItem(next)) hand.BotTryObjClick(next, LeadsBack(next));
  return true;
}

// From a scene or a mini-game to its room, or to a room that opened earlier.
bool Bot::LeadsBack(const std::string& gate) const {
  const auto& ways = level_.director.ways;
  const auto way = std::ranges::find(ways, gate, &Director::Way::gate);
  if (way == ways.end() || GetObjectPrefix(way->to) != "rm") return false;
  const auto opening = [this](const std::string& place) {
    return std::ranges::find(level_.plan.progress, "opn_" + GetObjectName(place), &ProgressRow::event);
  };
  return opening(way->to) < opening(way->from->module);
}

// --- In the place

// The developer sees in the log which things are covered or off. Gates lead away.
bool Bot::BotTryTouch() {
  BotTrace(level_, "BotTryTouch");
  const Place* place = level_.director.Front();
  if (!place) return false;
  for (const std::string& object : ThingsIn(place->Root())) {
    int& touches = run_.touches[object];
    if (touches >= BotSettings::TOUCHES) continue;
    if (!hand.BotTryObjClick(object, false, "BotTryTouch Error: >> " + object)) continue;
    ++touches;
    return true;
  }
  return false;
}

std::vector<std::string> Bot::ThingsIn(const std::string& root) const {
  std::vector<std::string> things;
  for (const std::string& object : level_.scene.Children(root)) {
    if (!level_.scene.Get(object).input || IsGate(object)) continue;
    if (level_.scene.GetBinding(object, On::PRESS)) things.push_back(object);
    std::ranges::copy(ThingsIn(object), std::back_inserter(things));
  }
  return things;
}

bool Bot::TryAll(const std::string& root) {
  std::vector<std::string> things = ThingsIn(root);
  std::erase_if(things, [this](const std::string& thing) {
    const bool is_of_interface = thing.find("_int_") != thing.npos;
    return is_of_interface || !CanPress(level_, thing);
  });
  if (!things.empty()) hand.Click(things[run_.turn++ % things.size()]);
  return !things.empty();
}

// What went in may do its work while the player has the game in hand.
bool Bot::IsAtWork(const HintRecord& step) const {
  return step.type == HintRecord::Type::USE && level_.stage.IsBusy() &&
         !level_.interface.InventoryHas(step.inv_obj);
}

bool Bot::Act(const std::string& event, const HintRecord& step) {
  using Type = HintRecord::Type;
  if (IsAtWork(step) || Handle(When::ACTION, event)) return true;
  if (BotTryTouch()) {
    // Looking around is no failure.
    --run_.tries, --run_.all_tries;
    return true;
  }
  const auto fail = [&](const std::string& why) {
    BotLog(level_, "BotStep: " + why + " " + event);
    return BotStepSkip(event);
  };
  const bool is_puzzle = event.starts_with("win_");
  switch (step.type) {
    case Type::GET:
      return hand.BotTryObjClick(step.get_obj) || fail("не удалось подобрать предмет для прогресса");
    case Type::USE:
      return !hand.ShowItem(step.inv_obj) || hand.BotTryObjUse(step.inv_obj, step.use_place) ||
             fail("не удалось применить предмет для прогресса");
    case Type::CLICK:
      return (is_puzzle && SkipMiniGame()) || hand.BotTryObjClick(step.use_place) ||
             fail(is_puzzle ? "не удалось открыть/скипнуть ммг или выигрышная анимация слишком долгая"
                            : "не удалось кликнуть по зоне клика для прогресса");
    case Type::WIN:
      if (step.zz.starts_with("ho_")) return WinScene(event);
      if (step.zz.starts_with("mg_")) return SkipMiniGame() || fail("не удалось cкипнуть мг");
      level_.interface.DialogShow("BotStep: неправильный тип хинта для ммг? " + event);
      return StopWith("BotStep: неправильный тип хинта для ммг? " + event);
    case Type::SEE: break;  // plays by itself
  }
  return true;
}

bool Bot::SkipMiniGame() {
  Module* module = level_.mini_games.GetCurrentMiniGame().empty() ? nullptr : level_.buttons.MiniGameModule();
  if (module) module->Skip(level_.mini_games.GetMiniGameEvent());
  return module;
}

// By the developers' key for it. A scene that has no list on the screen does not listen to that.
bool Bot::WinScene(const std::string& event) {
  level_.engine.input.Key("space");
  if (!level_.progress.IsEventDone(event)) BotStepHo();
  return true;
}

void Bot::BotStepHo() {
  BotTrace(level_, "BotStepHo");
  std::vector<HintTarget> targets = level_.interface.TaskPanelGetHoHint();
  if (targets.empty()) targets = level_.interface.TaskMiniPanelGetHoHint();
  if (targets.size() == 1) hand.Click(targets[0].object);
  if (targets.size() == 2) hand.Combine(targets[0].object, targets[1].object);
}

// --- Hints

bool Bot::AskForHint(const std::string& event) {
  // A hint that leads elsewhere would close the panel that the bot has opened for the event.
  if (!TakesInput(HINT_BUTTON) || !level_.interface.GetCurrentInv().empty()) return false;
  if (TakesInput(HINT_CARD)) return hand.BotTryObjClick("obj_int_dialog_hint_teleport");
  const std::string place = level_.navigation.PlaceInFront();
  if (run_.hint_place == place && run_.hint_event == event) return false;
  level_.hints.DeleteHintFx();
  level_.interface.ButtonHintReload(0);
  hand.Click("obj_int_button_hint_button");
  run_.hint_place = place;
  run_.hint_event = event;
  tools_.SaveScreenshot(SCREENSHOTS);
  return true;
}
