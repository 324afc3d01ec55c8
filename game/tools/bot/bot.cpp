#include "game/tools/bot/bot.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/content/director.h"
#include "game/content/place.h"
#include "game/content/ways.h"
#include "game/game.h"
#include "game/help/hints.h"
#include "game/interface/cards/tutorial_bubble.h"
#include "game/interface/interface.h"
#include "game/interface/reading.h"
#include "game/interface/views/talk_panel.h"
#include "game/level.h"
#include "game/names.h"
#include "game/phone/energy_gate.h"
#include "game/phone/energy_tutorial.h"
#include "game/phone/port.h"
#include "game/places/navigation.h"
#include "game/places/room.h"
#include "game/play/input_lock.h"
#include "game/player/progress.h"
#include "game/tools/bot/game_handlers.h"
#include "game/tools/bot/log.h"
#include "game/tools/tools.h"

namespace {

constexpr const char* TIMER = "tmr_bot";
constexpr const char *FILM = "int_dialog_video", *FILM_SKIP = "obj_int_dialog_video_skip";
constexpr const char *TALK = TalkPanel::NAME, *TALK_SKIP = "obj_int_dialog_character_skip";
constexpr const char* CHOICE = "int_timed_choice";

constexpr Vec MIDDLE{512, 384}, OUTSIDE{9999, 9999};
constexpr double START_DELAY = 0.5;
constexpr int PAGES = BotSettings::MOST_REPEATS / 2;  // of a talk that are clicked before it is skipped
constexpr int MOST_HELD = 3;
constexpr int REFILL = 5;  // the least

}  // namespace

Bot::Bot(Tools& tools)
    : hand(tools), tools_(tools), level_(tools.level), settings_(tools.level.engine.config) {
  AddGameHandlers(*this, level_);
  if (settings_.start > 0) After(START_DELAY, [this] { StartByItself(); });
}

Bot::~Bot() {
  if (level_.scene.Exists(TIMER)) level_.scene.Delete(TIMER);
  if (is_running_) Report();
}

void Bot::Report() const {
  std::string events;
  for (const std::string& event : set_directly_) events += " " + event;
  BotLog(level_, "set done directly in " + level_.plan.name + ":" + events);
}

// --- Start and stop

// In the menu a function key leads to the level, where there is a bot that starts by itself, too.
void Bot::StartByItself() {
  if (!level_.navigation.GetCurrentRoom().empty()) return BotStart();
  level_.engine.input.Key("f" + std::to_string(settings_.start));
}

void Bot::BotStart() {
  BotTrace(level_, "BotStart");
  if (level_.IsMenu()) return;
  level_.interface.InventoryAutoHideSet(false);
  for (const Director::Way& way : level_.director.ways) tools_.LogTrace(way.from->name + " > " + way.to);
  hand.Reset();
  // With new energy it goes on where it was. Anew, it would spend that on the same hints.
  if (!is_refilled_) {
    run_ = {};
    level_.engine.phone.SetEnergy(0);
  }
  is_running_ = true;
  level_.engine.time_factor = BotSettings::SPEED;
  tools_.LogTrace("BotStart " + Value(BotSettings::SPEED).dump() + " " + level_.navigation.GetCurrentRoom());
  BotStep();
}

void Bot::BotStop() {
  BotTrace(level_, "BotStop");
  Halt();
  Report();
  tools_.SaveScreenshot(SCREENSHOTS);
  if (settings_.start > 0) level_.engine.Quit();
}

void Bot::Halt() {
  BotLog(level_, "BotStop");
  is_running_ = false;
  if (level_.scene.Exists(TIMER)) level_.scene.Delete(TIMER);
  Lock(false);
  level_.engine.time_factor = 1;
}

bool Bot::StopWith(const std::string& why) {
  BotLog(level_, why);
  BotStop();
  return false;
}

void Bot::Toggle() { is_running_ && !is_in_step_ ? BotStop() : BotStart(); }

void Bot::BotRestartCurrentLevel() {
  BotTrace(level_, "BotRestartCurrentLevel");
  const std::string chapter = level_.progress.Chapter();
  BotStop();
  level_.game.LevelSwitch(chapter);
}

// --- Steps

// There is one timer, so that a new call replaces the one that waits.
void Bot::After(double seconds, Action action) {
  level_.scene.Create(TIMER, Kind::TIMER, Scene::INTERFACE);
  level_.scene.StartBackgroundTimer(TIMER, seconds, std::move(action));
}

void Bot::BotStepWait() {
  BotTrace(level_, "BotStepWait");
  After(settings_.step_wait, [this] { BotStep(); });
}

void Bot::BotStep() {
  BotTrace(level_, "BotStep");
  is_in_step_ = true;
  level_.engine.Trace("BotStep_obj_in_transporter_steps = " + std::to_string(run_.held));
  if (TakeStep()) BotStepWait();
  is_in_step_ = false;
}

bool Bot::TakeStep() {
  // Somebody looks at the options.
  if (level_.scene.IsLevelPaused()) return true;
  if (IsInCredits()) {
    return StopWith("BotStep: игра кончилась, последний удачный шаг выполнен для прогресса '" +
                    OrNil(previous_) + "'");
  }
  const std::string event = hand.event = NextEvent();
  const std::string top = level_.interface.GetIntShown();
  if (top == EnergyTutorial::NAME) return HearOfEnergy(event);
  // The energy screen, or the game cannot be saved.
  if (top == WindowStack::NAME) return level_.engine.input.Key("escape"), true;
  if (IsLocked()) {
    if (run_.locked <= settings_.game_lock_check_max || Handle(When::LOCK, previous_) || ActWithinTalk())
      return true;
    return StopWith(
        "BotStep: Игра заблокированна (BOT_GAME_LOCK_CHECK_MAX), последний выполненный прогресс " +
        OrNil(previous_));
  }
  if (hand.IsDragging()) return true;
  if (Handle(When::FORCE, event)) {
    BotLog(level_, "BotStep: ожидание ExecuteForceHandler для прогресса " + event);
    return true;
  }
  if (settings_.hint_on_step && AskForHint(event)) return true;
  if (IsStuckAt(event)) {
    BotLog(level_,
           "BotStep: бот залип на прогрессе (BOT_GAME_PRG_REPIATS_COUNT), последний выполненный прогресс " +
               OrNil(previous_));
    return BotStepSkip(event);
  }
  if (HoldsSomething()) return true;
  run_.held = 0;
  if (event.empty()) {
    return StopWith("прогресс для следующего шага не найден, последний удачный шаг выполнен для прогресса '" +
                    OrNil(previous_) + "'");
  }
  const bool goes_on = WorkOn(event);
  previous_ = event;
  return goes_on;
}

// What was passed over comes last.
std::string Bot::NextEvent() const {
  std::string later;
  for (const ProgressRow& row : level_.plan.progress) {
    if (level_.progress.IsEventDone(row.event)) continue;
    if (!run_.passed_over.contains(row.event)) return row.event;
    if (later.empty()) later = row.event;
  }
  return later;
}

bool Bot::WorkOn(const std::string& event) {
  const HintRecord* step = level_.hints.Find(event);
  if (Read(step)) return false;
  if (step) {
    const std::string place = PlaceOf(*step).empty() ? level_.navigation.PlaceInFront() : PlaceOf(*step);
    level_.engine.Trace("gate = " + place);
    return GoTo(place) || Act(event, *step);
  }
  if (event.starts_with("opn_")) {
    const std::string name = GetObjectName(event), room = "rm_" + name;
    const std::string place = level_.scene.Exists(room) ? room : "ho_" + name;
    if (GoTo(place)) return true;
    BotLog(level_, "BotStep: не удается пройти в " + place + " (" + event + ")");
    return BotStepSkip(event);
  }
  BotLog(level_, "BotStep: не найден хинт для " + event);
  // It plays by itself on the way, or can be left out.
  return (settings_.no_hint_skip && run_.passed_over.insert(event).second) || BotStepSkip(event);
}

bool Bot::IsInCredits() const {
  return level_.navigation.GetCurrentRoom() == "rm_credits" || level_.room.GetCurrent() == "rm_credits";
}

// --- What keeps it from playing

void Bot::Lock(bool on) { level_.input_lock.CustomLock(on, "bot_lock_now"); }

bool Bot::TakesInput(const std::string& object) const {
  const Object* found = level_.scene.Find(object);
  return found && found->input && level_.scene.Counts(*found);
}

bool Bot::IsLocked() {
  bool is_locked = true;
  level_.interface.BBTHide();  // it lies over all that takes input
  if (level_.input_lock.IsLocked() || level_.engine.IsSwitching()) {
  } else if (TakesInput(FILM)) {
    GetOnWithFilm();
  } else if (TakesInput(TALK) || TakesInput(CHOICE)) {
    GetOnWithTalk();
  } else {
    is_locked = false;
  }
  run_.locked = is_locked ? run_.locked + 1 : 0;
  if (!is_locked) run_.answers = run_.patience = 0;
  return is_locked;
}

void Bot::GetOnWithFilm() {
  if (TakesInput(FILM_SKIP)) level_.interface.Find<FilmScreen>()->SkipClick();
}

void Bot::GetOnWithTalk() {
  // A page of the tutorial lies over the answers that it explains.
  if (level_.interface.GetIntShown() == TutorialBubble::NAME) return hand.Click(NextToRead(level_));
  const std::vector<std::string> answers = AnswersOnOffer(level_);
  if (!answers.empty()) return Answer(answers);
  if (!TakesInput(TALK)) return;
  const bool skips = run_.locked >= PAGES + 1 && TakesInput(TALK_SKIP);
  skips ? level_.interface.Find<TalkPanel>()->SkipClick() : hand.BotMouseClick(MIDDLE);
}

// The first, unless that leads in a circle.
void Bot::Answer(const std::vector<std::string>& answers) {
  constexpr int PATIENCE = 8;
  hand.Click(answers[run_.answers++ / PATIENCE % answers.size()]);
}

// A talk may stop until the player has done something in it: taken a call, for instance. No hint leads there.
bool Bot::ActWithinTalk() {
  constexpr int LONGEST_TALK = 100;  // steps
  if (TryAll(TALK)) run_.patience = LONGEST_TALK;
  return run_.patience-- > 0;
}

// A long search, and a puzzle that is played move by move, get on all the time.
bool Bot::IsStuckAt(const std::string& event) {
  if (event.empty()) return false;
  const Value* entry = level_.progress.Find(level_.progress.current, event);
  const Value now = entry ? *entry : Value();
  const bool gets_on = std::exchange(run_.entry, now) != now;
  run_.tries = std::exchange(run_.tried, event) == event && !gets_on ? run_.tries + 1 : 1;
  ++run_.all_tries;
  // A run may take its time to begin.
  return run_.tries > BotSettings::MOST_REPEATS && run_.all_tries > BotSettings::MOST_REPEATS + 1;
}

bool Bot::HoldsSomething() {
  const Engine& engine = level_.engine;
  const bool holds = is_refilled_ || !engine.input.Dragged().empty() || engine.transporter.HasPendingEnds();
  if (run_.held >= MOST_HELD || !holds) return false;
  if (++run_.held == MOST_HELD) {
    BotLog(level_,
           "BotTryObjClick >> kx_interface_transporter >> в руках бота предмет? предидущий прогресс >> '" +
               (previous_.empty() ? "FALSE" : previous_) + "'");
    hand.BotMouseUp(OUTSIDE);
  }
  is_refilled_ = false;
  return true;
}

// --- What the game knows better

void Bot::AddForceHandler(const std::string& event, Handler handler) {
  BotTrace(level_, "AddForceHandler");
  handlers_[{When::FORCE, event}] = std::move(handler);
}
void Bot::AddActionHandler(const std::string& event, Handler handler) {
  BotTrace(level_, "AddActionHandler");
  handlers_[{When::ACTION, event}] = std::move(handler);
}
void Bot::AddStackHandler(const std::string& event, Handler handler) {
  BotTrace(level_, "AddStackHandler");
  handlers_[{When::STACK, event}] = std::move(handler);
}
void Bot::AddLockHandler(const std::string& event, Handler handler) {
  BotTrace(level_, "AddLockHandler");
  handlers_[{When::LOCK, event}] = std::move(handler);
}

bool Bot::Handle(When when, const std::string& event) {
  if (when == When::ACTION && settings_.clicker.contains(event)) {
    if (left_alone_.insert(event).second) {
      BotLog(level_, "ExecuteActionHandler from config >> " + event);
      BotLog(level_, settings_.clicker.at(event));
    }
    return true;
  }
  const auto handler = handlers_.find({when, event});
  return handler != handlers_.end() && handler->second();
}

// --- What it cannot do by playing

bool Bot::BotStepSkip(const std::string& event) {
  BotTrace(level_, "BotStepSkip");
  if (!level_.energy.CheckEnergy(event, true)) return Refill(event);
  if (Handle(When::STACK, event)) return true;
  if (!settings_.allow_skip) {
    return StopWith("BotStepSkip: бот не смог выполнить '" + event + "' и был остановлен");
  }
  Complete(event);
  return true;
}

void Bot::Complete(const std::string& event) {
  set_directly_.push_back(event);
  tools_.stepping.Complete(event);
  BotLog(level_, "BotStepSkip: програмное выполнение прогресса " + event);
}

// The notice takes its time to go, and may have another page.
bool Bot::HearOfEnergy(const std::string& event) {
  if (!is_refilled_) return Refill(event);
  level_.port.Hide("tutorial");
  return true;
}

// Gives the player a little energy and starts again, without the end that a stop may mean. What lies on the way to the
// event costs some, too, and may do so again: whoever comes back for the same event gets twice as much.
bool Bot::Refill(const std::string& event) {
  is_refilled_ = true;
  level_.port.Hide("tutorial");
  const int cost = std::max(REFILL, level_.engine.phone.EnergyCost(GetObjectPrefix(event)));
  refill_ = std::exchange(refilled_for_, event) == event ? std::min(2 * refill_, Phone::MAX_ENERGY) : cost;
  level_.engine.phone.SpendEnergy(-refill_);
  Halt();
  BotStart();
  return false;
}
