#include "game/content/planned_module.h"

#include <algorithm>

#include "game/content/director.h"
#include "game/content/files.h"
#include "game/content/puzzle.h"
#include "game/content/rows/shared.h"
#include "game/interface/overlays.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/navigation.h"
#include "game/player/achievements.h"
#include "game/player/progress.h"
#include "game/replay.h"
#include "game/telling/audio.h"

namespace {

// Null unless the player could make a move in it now.
Puzzle* PuzzleInPlay(Level& level, const std::string& event) {
  const auto found = level.director.puzzles.find(event);
  const bool in_play = found != level.director.puzzles.end() && found->second->IsInPlay();
  return in_play && !level.stage.IsBusy() ? found->second : nullptr;
}

}  // namespace

PlannedModule::PlannedModule(Level& level, const std::string& name, Rows (*rows)())
    : Module(level, name), rows_(rows), place_(level.director.AddPlace(name, name)) {}

ModulePlan Plan(const std::string& name, Rows (*rows)()) {
  return {name, [rows](Level& level, const std::string& module) {
            return std::make_unique<PlannedModule>(level, module, rows);
          }};
}

void PlannedModule::Init() {
  if (IsGame()) return InitGame();
  place_.Install(rows_());
  if (GetObjectPrefix(name) == "rm") InitRoom();
}

// A replay is left as soon as it is won, before any row can go on with the story; the story when nothing is left.
void PlannedModule::InitGame() {
  const Action leave = [this] { Leave(); };
  place_.WhenDue({InReplay(), "win_" + place_.prefix}, leave);
  place_.Install(rows_());
  place_.WhenDue(Condition([this](Level&) { return place_.IsFinished() && !exitroom.empty(); }), leave);
}

void PlannedModule::Leave() {
  if (!level.progress.IsReplay()) return void(level.navigation.GotoRoom(exitroom));
  level.achievements.PassingSecretWin(name);
  LeaveReplay(level);
}

void PlannedModule::InitRoom() {
  if (std::ranges::count(level.director.ambiences, &place_, &Director::Noise::place) == 0) {
    place_.Install({Ambience{"aud_" + place_.prefix + "_env"}});
  }
  // Unless a row has it: an arrival that counts only once it has played.
  const std::string event = "opn_" + place_.prefix;
  if (std::ranges::count(place_.events(), event) > 0) return;
  first_visit_ = event;
  place_.Mention(Mention::Kind::STEP, event);
}

void PlannedModule::PreOpen() {
  if (!first_visit_.empty() && !level.progress.IsEventDone(first_visit_)) level.director.Finish(first_visit_);
  // All scenes share theirs, and all mini-games.
  if (IsGame() && place_.has_music(level))
    level.audio.PlayMusEnv(SoundPath(level, "aud_" + GetObjectPrefix(name) + "_mus"), true);
  place_.Tell(Place::Moment::PRE_OPEN);
  const bool is_free = !IsRevisit(level) && !level.navigation.IsInSubRoom() && !level.stage.IsBusy() &&
                       !level.overlays.IsWaiting();
  // A mini-game is seen first.
  if (is_free && GetObjectPrefix(name) != "mg") place_.BeginWhatIsDue();
}

void PlannedModule::Close() {
  if (IsGame()) level.audio.PlayMusEnv();
  place_.Tell(Place::Moment::CLOSE);
}

bool PlannedModule::UseItem(const std::string& item) {
  const Place* front = level.director.Front();
  return front && front->module == name && front->UseItem(item);
}

void PlannedModule::Reset(const std::string& event) {
  if (Puzzle* puzzle = PuzzleInPlay(level, event)) puzzle->Reset();
}

void PlannedModule::Skip(const std::string& event) {
  if (Puzzle* puzzle = PuzzleInPlay(level, event)) puzzle->Skip();
}

std::string PlannedModule::GetInfo() {
  const auto found = level.director.puzzles.find("win_" + place_.prefix);
  return found == level.director.puzzles.end() ? "" : found->second->RulesPage();
}
