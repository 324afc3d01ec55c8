#include "tests/players/player.h"

#include <algorithm>
#include <random>

#include "engine/platform/folders.h"
#include "game/content/director.h"
#include "game/content/place.h"
#include "game/content/ways.h"
#include "game/help/hints.h"
#include "game/interface/interface.h"
#include "game/interface/reading.h"
#include "game/names.h"
#include "game/places/modes.h"
#include "game/places/room.h"
#include "game/play/mini_games.h"
#include "game/player/progress.h"
#include "tests/driver.h"

namespace {

constexpr int MOST_TRIES = 60;    // of one step: a puzzle that is solved by its hints takes one for each move
constexpr int MOST_WAITS = 6;     // for something to happen by itself
constexpr int MOST_TURNS = 500;   // of the wheels of a lock
constexpr int MOST_CLICKS = 300;  // on one way, in one search, in one talk
constexpr const char *TALK = "int_dialog_character", *CHOICE = "int_timed_choice";

bool IsAnswer(const std::string& move) { return move.starts_with("answer "); }
bool IsReading(const std::string& move) { return move == "read" || IsAnswer(move); }

}  // namespace

Player::Player(Driver& driver, std::string level, Style style)
    : driver(driver),
      level_name(std::move(level)),
      style_(style),
      moves_(ReadMoves(level_name, [](const std::string& fault) { throw Stuck(fault); })) {}

void Player::PlayToTheEnd() {
  while (!HasEnded()) PlayAStep();
}

void Player::PlayAStep() {
  if (!Attend()) return;
  if (const int done = CountDone(); std::exchange(done_, done) != done) tries.clear(), replies_ = 0;

  // One that has not worked lets the others go first.
  std::map<int, std::vector<std::string>> by_tries;
  for (const ProgressRow& row : level().plan.progress) {
    if (!IsDone(row.event) && ObstacleTo(row.event).empty()) by_tries[tries[row.event]].push_back(row.event);
  }
  if (by_tries.empty()) return ++tries["waiting"] > MOST_WAITS ? GiveUp(WhatIsLeft()) : Do("wait 5");
  const std::string event = Choose(by_tries.begin()->second);
  if (++tries[event] > MOST_TRIES) GiveUp(event + " does not get done");
  Take(event);
}

// --- What the player knows

Level& Player::level() { return driver.level(); }
bool Player::IsInLevel() { return level().plan.name == level_name; }
bool Player::IsDone(const std::string& event) { return level().progress.IsEventDone(event); }

bool Player::HasEnded() { return !IsInLevel() && (level_name != "bar" || level().IsMenu()); }

int Player::CountDone() {
  return int(std::ranges::count_if(level().plan.progress, [this](auto& row) { return IsDone(row.event); }));
}

// What is clicked to take it; empty for any other event.
std::string Player::CollectibleOf(const std::string& event) {
  if (!event.starts_with("get_collect")) return "";
  const std::string room =
      GetObjectName(std::ranges::find(level().plan.progress, event, &ProgressRow::event)->room);
  if (room.empty()) return "";
  if (event.starts_with("get_collect_morph")) return "obj_" + room + "_collect_morph_item";
  if (event.starts_with("get_collect_item")) return "spr_" + room + "_collect_item";
  return "spr_" + room + "_collect2_item" + event.substr(event.rfind('_') + 1);
}

std::string Player::PlaceOfStep(const std::string& event) {
  if (const HintRecord* step = level().hints.Find(event)) return PlaceOf(*step);
  const std::string collectible = CollectibleOf(event);
  if (!collectible.empty()) return collects ? level().navigation.PlaceAround(collectible) : "";
  // What is optional has no hint. Its moves are played once, when all above it in the list is done.
  if (style_ != Style::BY_THE_BOOK || !HasMoves(event) || played_.contains(event)) return "";
  const Moves& moves = moves_.at(event);
  const auto next = std::ranges::find_if(level().plan.progress, [&](const ProgressRow& row) {
    const HintRecord* step = level().hints.Find(row.event);
    return row.event == event || (step && !IsDone(row.event));
  });
  return next->event != event || moves.commands.empty() || IsReading(moves.commands.front()) ? ""
                                                                                             : moves.module;
}

std::string Player::ObstacleTo(const std::string& event) {
  const std::string place = PlaceOfStep(event);
  if (place.empty()) return "no row tells how it is done";
  if (const HintRecord* step = level().hints.Find(event); step && !step->IsPossible()) {
    const Place* rows = level().director.Find(place);
    if (rows && !rows->CanBeReached()) return place + " is shut";
    const bool lacks = step->type == HintRecord::Type::USE && !level().interface.InventoryHas(step->inv_obj);
    return lacks ? step->inv_obj + " is not in the bar" : "its needs are not met";
  }
  if (place == level().navigation.PlaceInFront()) {
    const std::string collectible = CollectibleOf(event);
    return collectible.empty() || driver.CanPress(collectible) ? "" : collectible + " is out of reach";
  }
  const std::vector<std::string> clicks = ClicksTowards(level(), place, map_from);
  if (clicks.empty()) return "no way leads to " + place;
  const bool works = level().interface.InventoryHas(clicks.front()) || driver.CanPress(clicks.front());
  return works ? "" : "on the way to " + place + ", " + clicks.front() + " is out of reach";
}

std::string Player::WhatIsLeft() {
  constexpr int MOST_NAMED = 5;
  std::string left;
  int named = 0;
  for (const ProgressRow& row : level().plan.progress) {
    if (!IsDone(row.event) && ++named <= MOST_NAMED)
      left += "\n  " + row.event + ": " + ObstacleTo(row.event);
  }
  return left.empty() ? "all is done, but the level does not end" : "nothing can be done" + left;
}

// --- Steps

std::string Player::Run(const std::string& command) {
  const std::string answer = driver.Run(command), settled = driver.Run("settle");
  driver.EndThought();
  return answer.starts_with("error") ? answer : settled;
}

void Player::Do(const std::string& command) {
  const std::string answer = Run(command);
  if (answer.starts_with("error")) GiveUp("'" + command + "' gives " + answer);
}

void Player::GiveUp(const std::string& why) {
  const std::string overlay = level().interface.GetIntShown();
  throw Stuck("in " + level().navigation.PlaceInFront() + (overlay.empty() ? "" : " under " + overlay) +
              ": " + why);
}

void Player::Take(const std::string& event) {
  Collect();
  if (IsOver(event)) return;
  Begin(event);
  const std::string place = PlaceOfStep(event);
  for (int clicks = 0; level().navigation.PlaceInFront() != place; ++clicks) {
    if (clicks > MOST_CLICKS) GiveUp("the way to " + place + " has no end");
    GoTowards(place);
    // Much can happen on the way.
    if (!Attend()) return;
    Collect();
    if (IsOver(event) || !ObstacleTo(event).empty()) return;
  }
  style_ == Style::BY_THE_BOOK ? Perform(event) : PerformSomehow(event);
}

void Player::GoTowards(const std::string& place) {
  for (const std::string& object : ClicksTowards(level(), place, map_from)) {
    Do("click " + object);
    if (driver.HasToRead() && IsInLevel()) Do("read");
  }
}

void Player::Collect() {
  for (const ProgressRow& row : level().plan.progress) {
    if (!collects || row.room.empty() || IsDone(row.event) || !driver.CanPress(CollectibleOf(row.event)))
      continue;
    Begin(row.event);
    Do("click " + CollectibleOf(row.event));
    if (!Attend()) return;
  }
}

void Player::Perform(const std::string& event) {
  if (HasMoves(event) && !played_.contains(event)) {
    // Moves that begin with the talk leave it to the row to start it.
    const std::vector<std::string>& moves = moves_.at(event).commands;
    if (moves.empty() || IsReading(moves.front())) PerformByHint(event);
    PlayMoves(event);
    if (Attend() && !IsDone(event)) GiveUp("the moves of " + event + " do not get it done");
  } else if (!PerformByHint(event) && !Search()) {
    if (!level().mini_games.GetCurrentMiniGame().empty()) GiveUp("no moves.txt tells how to reach " + event);
    Do("wait 1");
  }
}

void Player::PerformSomehow(const std::string& event) {
  // What somebody has left half done is not solved by the moves from its start, but its hints lead on from there.
  if (HasMoves(event) && tries[event] % 2 == 0 && FollowHints(event)) return;
  if (HasMoves(event)) PlayMoves(event);
  if (IsOver(event) || !Attend() || PlaceOfStep(event) != level().navigation.PlaceInFront()) return;
  if (HasMoves(event) && !IsDone(event) && !driver.CanPress(RESET)) TurnUntilOpen(event);
  if (IsDone(event) || !ObstacleTo(event).empty() || PerformByHint(event) || Search()) return;
  if (level().mini_games.GetCurrentMiniGame().empty()) return Do("wait 1");
  Skip();
  // A puzzle that cannot be skipped is played again from its beginning.
  if (Attend() && !IsDone(event) && driver.CanPress(RESET) && tries[event] % 2 == 0) Do("click " + RESET);
}

// False when there is none.
bool Player::FollowHints(const std::string& event) {
  for (int steps = 0; steps < MOST_TRIES; ++steps) {
    const bool can_go_on = Attend() && !IsOver(event) && ObstacleTo(event).empty() &&
                           PlaceOfStep(event) == level().navigation.PlaceInFront();
    if (!can_go_on || !PerformByHint(event)) return steps > 0;
  }
  return true;
}

// A lock without a reset stands as somebody has left it, so that the moves from its start lead nowhere.
void Player::TurnUntilOpen(const std::string& event) {
  std::vector<std::string> wheels;
  for (const std::string& move : moves_.at(event).commands) {
    const std::string wheel = move.substr(move.find(' ') + 1);
    if (!move.starts_with("click ") || !driver.CanPress(wheel)) return;
    if (!std::ranges::count(wheels, wheel)) wheels.push_back(wheel);
  }
  if (wheels.empty()) return;
  std::minstd_rand random;
  for (int turns = 0; turns < MOST_TURNS && !IsDone(event); ++turns) {
    const std::string& wheel = wheels[random() % wheels.size()];
    if (!Attend() || !driver.CanPress(wheel)) return;
    Do("click " + wheel);
  }
}

// False when the record names nothing to click.
bool Player::PerformByHint(const std::string& event) {
  const HintRecord* step = level().hints.Find(event);
  if (!step) return false;
  const bool is_use = step->type == HintRecord::Type::USE;
  std::vector<std::string> objects = {step->get_obj, step->use_place, step->inv_obj};
  std::erase(objects, "");
  if (objects.empty()) return false;
  Do(is_use ? "drag " + step->inv_obj + " " + step->use_place : CommandFor(objects));
  // Two that are swapped.
  if (!is_use && objects.size() == 2 && driver.CanPress(objects[1]) && !CanCarry(objects[0]))
    Do("click " + objects[1]);
  return true;
}

bool Player::CanCarry(const std::string& object) { return bool(level().scene.GetBinding(object, On::DROP)); }

std::string Player::CommandFor(const std::vector<std::string>& objects) {
  if (objects.size() == 2 && CanCarry(objects[0])) return "drag " + objects[0] + " " + objects[1];
  // The gap, and what belongs there.
  if (objects.size() == 2 && CanCarry(objects[1])) return "drag " + objects[1] + " " + objects[0];
  return "click " + objects[0];
}

bool Player::SearchOn() {
  std::vector<std::string> objects;
  for (auto hint : {&Interface::TaskPanelGetHoHint, &Interface::TaskMiniPanelGetHoHint}) {
    for (const HintTarget& target : (level().interface.*hint)()) objects.push_back(target.object);
  }
  if (objects.empty()) return false;
  Do(CommandFor(objects));
  return true;
}

bool Player::Search() {
  for (int clicks = 0; clicks < MOST_CLICKS; ++clicks) {
    if (!IsInLevel()) return true;
    if (!SearchOn()) return clicks > 0;
  }
  GiveUp("the search has no end");
}

// Whoever plays in hardcore changes the mode for it, as the options allow.
void Player::Skip() {
  const int mode = level().modes.GetGameMode();
  if (mode == Modes::HARDCORE) Do("set gamemode " + std::to_string(Modes::CASUAL));
  Run("skip");
  if (mode == Modes::HARDCORE) Do("set gamemode " + std::to_string(mode));
}

void Player::PlayMoves(const std::string& event, std::size_t first, std::size_t end) {
  played_.insert(event);
  const std::vector<std::string>& moves = moves_.at(event).commands;
  const bool in_talk = IsAsked();
  for (std::size_t i = first; i < std::min(end, moves.size()) && IsInLevel(); ++i) {
    if (style_ == Style::BY_THE_BOOK) {
      Do(moves[i]);
    } else if (!IsReading(moves[i])) {
      if (!in_talk && IsCovered()) Attend();
      if (IsOver(event)) return;
      Run(moves[i]);
    }
  }
}

// --- What waits for the player

bool Player::Attend() {
  for (int clicks = 0; clicks < MOST_CLICKS; ++clicks) {
    if (HasEnded()) return false;
    if (!IsInLevel()) {
      PassChapter();
    } else if (driver.HasToRead() && (closes_notes || IsCovered())) {
      Do("read");
    } else if (IsAsked()) {
      Respond();
    } else if (level().interface.GetIntShown() == "int_window") {
      Do("key escape");
    } else {
      return true;
    }
  }
  GiveUp("there is no end of it");
}

// A chapter has players of its own. The frame story finds it finished, with the best ending.
void Player::PassChapter() {
  const std::string ending = "see_finalstory" + level().plan.name.substr(std::string_view("level").size());
  Begin(ending);
  Do("set progress.std." + ending + R"( {"done": 1, "start": 1, "state": {"ending": 3}})");
  Do("switch " + level_name);
}

bool Player::IsCovered() {
  const std::string overlay = level().interface.GetIntShown();
  return !overlay.empty() && overlay != "int_deploy_inv";
}

bool Player::IsAsked() {
  const std::string overlay = level().interface.GetIntShown();
  return overlay == TALK || overlay == CHOICE;
}

void Player::Respond() {
  const std::string event = EventThatAsks();
  const std::vector<int> answers = NumbersOnOffer();
  const bool goes_by_moves = style_ == Style::BY_THE_BOOK ? !played_.contains(event) : answers.empty();
  if (HasMoves(event) && goes_by_moves) {
    // The talk of a row that is clicked may also have begun by itself.
    const std::vector<std::string>& moves = moves_.at(event).commands;
    const HintRecord* step = level().hints.Find(event);
    const bool is_clicked = step && step->type != HintRecord::Type::SEE;
    Begin(event);
    return PlayMoves(event, is_clicked ? std::ranges::find_if(moves, IsReading) - moves.begin() : 0);
  }
  if (answers.empty()) GiveUp("no moves.txt tells how to get on in this talk");
  Do(Reply(answers));
}

// What is due here; or else what can be done here, or has no hint, and has moves for a talk.
std::string Player::EventThatAsks() {
  std::string other;
  for (const ProgressRow& row : level().plan.progress) {
    if (IsDone(row.event)) continue;
    const HintRecord* step = level().hints.Find(row.event);
    if (step && (PlaceOf(*step) != level().navigation.PlaceInFront() || !step->IsPossible())) continue;
    if (step && step->type == HintRecord::Type::SEE) return row.event;
    const auto moves = moves_.find(row.event);
    const bool talks = moves != moves_.end() && std::ranges::any_of(moves->second.commands, IsReading);
    if (talks && other.empty() && (step || moves->second.module == level().room.GetCurrent()))
      other = row.event;
  }
  return other;
}

std::vector<int> Player::NumbersOnOffer() {
  std::vector<int> numbers;
  for (const std::string& answer : AnswersOnOffer(level())) {
    numbers.push_back(std::stoi(answer.substr(answer.rfind('_') + 1)));
  }
  return numbers;
}

// The first, unless that leads in a circle.
std::string Player::Reply(const std::vector<int>& answers) {
  constexpr int PATIENCE = 8;
  return "answer " + std::to_string(answers[replies_++ / PATIENCE % answers.size()]);
}
