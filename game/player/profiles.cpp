/*
 * Builds the saved state of a new player, winds story lines back and loads saves. NewState makes
 * the whole default tree, which ProfileInit uses as the state itself and Load as the pattern for
 * Complete, so a field added to it reaches older saves at their next load. ProgressReset empties a
 * record and leaves the common part and the counters to ProgressRewind.
 */
#include "game/player/profiles.h"

#include "engine/engine.h"
#include "game/level.h"
#include "game/player/achievements.h"
#include "game/player/collectibles.h"
#include "game/player/older_saves.h"
#include "game/player/progress.h"

namespace {

// The story lines, and the level that each begins with.
constexpr std::pair<const char*, const char*> STORY_LINES[] = {
    {"std", "level1"}, {"ext", "levelext"}, {"scr", "levelscr"}, {"exp", "levelexp"}, {"bar", "bar"}};

Value NewStoryLine(const std::string& type) {
  std::string chapter;
  for (const auto& [line, level] : STORY_LINES) {
    if (line == type) chapter = level;
  }
  return {{"common",
           {{"gamestart", false},
            {"gamewin", false},
            {"chapter", chapter},
            {"hinttimer", 0},
            {"diary", {{"pages", Value::array()}, {"current", 0}, {"max", 0}}}}}};
}

// What the phone platform counts.
const Value COUNTERS = {
    {"investigation", 1},          {"energy_count", 0},          {"level", 0},
    {"level1_progress_count", 0},  {"level2_progress_count", 0}, {"level3_progress_count", 0},
    {"levelext_progress_count", 0}};

// The explanations begin anew with each story.
Value NewTutorial() {
  Value pages;
  for (int page = 1; page <= 27; ++page) pages["tutorial_page_" + std::to_string(page)] = {{"shown", 0}};
  return {{"start", 0},
          {"done", 0},
          {"state", {{"no", 0}, {"currentpage", "tutorial_page_1"}, {"pages", pages}}}};
}

Value NewState(const Engine& engine) {
  const bool collector = engine.device.edition.collector;
  Value state = {{"project",
                  {{"name", engine.strings.Get(collector ? "window_title_ce" : "window_title")},
                   {"version", engine.config.Get("version")}}},
                 {"gamemode", 0},
                 {"gamemode_custom",
                  {{"skip", true},
                   {"hint", true},
                   {"cursor", true},
                   {"plus_inv", true},
                   {"sparkle_area", true},
                   {"tutorial", true},
                   {"tasks", true},
                   {"text", true},
                   {"hint_value", 60},
                   {"skip_value", 60}}},
                 {"inventory_autohide", false},
                 {"currentprogress", "std"},
                 {"progress", EmptyRecord()}};
  for (const auto& [type, level] : STORY_LINES) state["progress"][type] = NewStoryLine(type);
  state.update(COUNTERS);
  state["achievements"] = Achievements::NewRecord();
  Collectibles::AddRecords(state);
  state["see_tutorial"] = NewTutorial();
  return state;
}

// Numbers and booleans pass for each other. Comparing types alone would also part signed from
// unsigned: a 60 parsed from JSON is unsigned, the 60 in the defaults signed.
bool IsAlike(const Value& a, const Value& b) {
  const auto is_figure = [](const Value& value) { return value.is_number() || value.is_boolean(); };
  return is_figure(a) ? is_figure(b) : a.type() == b.type();
}

// Puts in the fields that the record lacks or has as something else, in the records within it too. False if
// there was one of the latter.
bool Complete(Value& record, const Value& defaults) {
  bool was_sound = true;
  for (const auto& [field, value] : defaults.items()) {
    // Asked first, because [] on the next line adds a missing field as null. So a missing field is
    // filled in without counting as damage, while a text in place of 0 is replaced and makes the
    // result false.
    const bool is_there = record.contains(field);
    Value& own = record[field];
    if (!IsAlike(own, value)) {
      was_sound &= !is_there;
      own = value;
    } else if (own.is_object() && value.is_object()) {
      // The call is made even when damage was found before; with && the remaining records would
      // stay incomplete.
      was_sound &= Complete(own, value);
    }
  }
  return was_sound;
}

}  // namespace

std::string ProfileNameTrim(const std::string& name) {
  const auto first = name.find_first_not_of(' ');
  // In "  Ann " the name runs from 2 to 4, so 3 characters are kept. Only spaces are cut, and a
  // name of nothing else becomes empty.
  return first == name.npos ? "" : name.substr(first, name.find_last_not_of(' ') - first + 1);
}

void Profiles::ProfileInit() {
  level_.engine.store.Untie();
  level_.kx_global = NewState(level_.engine);
}

void Profiles::ProgressReset(const std::string& type, bool keep_win) {
  Value& global = level_.kx_global;
  Progress& progress = level_.progress;
  // Read before the record is emptied. The flag is written back only after the rewind, which sets
  // it to false.
  const bool was_won = progress.IsWon(type);
  progress.Record(type) = EmptyRecord();
  ProgressRewind(type);
  // The frame story can be played again as if for the first time.
  progress.Common(type)["gamewin"] = keep_win && was_won && type != "bar";
  global["inventory_autohide"] = false;
  if (type == "std") global.erase("skip_count");
}

void Profiles::ProgressRewind(const std::string& type) {
  Value& global = level_.kx_global;
  // The merge is one level deep: the common part is replaced whole, with any task or room in it,
  // and the entries of events stay.
  level_.progress.Record(type).update(NewStoryLine(type));
  if (type == "std") global["achievements"]["count"]["hard_mode"] = Value::array();
  // Not lost for good: the next Load finds it missing and puts the defaults back.
  global.erase("see_tutorial");
  global.update(COUNTERS);
}

bool Profiles::Load() {
  if (!level_.engine.store.Load()) return false;
  Value& global = level_.kx_global;
  // The state is already mended when the store is asked. If Reject returns true, the load fails;
  // otherwise the game goes on with the mended state.
  if (!Complete(global, NewState(level_.engine)) && level_.engine.store.Reject()) return false;
  BringUpToDate(global);
  // Records that the game makes when it needs them.
  for (const char* record : {"openho", "ho_and_mg", "bbt", "wrongapply"}) {
    if (!global[record].is_object()) global.erase(record);
  }
  return true;
}
