/*
 * Counts what the player does and gives the achievements whose threshold is met. A place or game
 * goes through start, stop and win: its stopwatch starts or goes on, then stands still with its
 * time saved in the entry of the event, and at the win is read and deleted. Finds are noted by a
 * second clock shared by all places, which shows how closely they follow each other. Counters and
 * awards lie under "achievements" in kx_global, and GiveAchiev is where an award becomes held.
 */
#include "game/player/achievements.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/game.h"
#include "game/level.h"
#include "game/names.h"
#include "game/player/progress.h"

namespace {

// A counter never jumps, so that each of its thresholds is met.
const std::vector<Achievement> LIST = {
    {"not_skip_mg_1", "win_mg", 3, 1},
    {"not_skip_mg_2", "win_mg", 5, 11},
    {"not_skip_mg_3", "win_mg", 10, 12},
    {"not_skip_mg_4", "win_mg", 18, 13},
    {"not_skip_mg_5", "win_mg", 1, 10},
    {"not_skip_ho_1", "win_ho", 3, 2},
    {"not_skip_ho_2", "win_ho", 5, 7},
    {"not_skip_ho_3", "win_ho", 10, 22},
    {"not_skip_ho_4", "win_ho", 14, 21},
    {"not_skip_ho_5", "win_ho", 1, 20},
    {"ho_three_1", "ho_3", 3, 17},
    {"ho_three_2", "ho_3", 5, 18},
    {"ho_three_3", "ho_3", 10, 19},
    {"ho_three_obj_three", "", 1, 4},
    {"ho_five_obj_five", "", 1, 16},
    {"ho_ten_obj_ten", "", 1, 8},
    {"ho_ten_min", "", 1, 15},
    {"ho_one_min", "", 1, 14},
    {"mg_one_min_1", "win_mg_one_min", 1, 9},
    {"get_collect_2", "get_collect", 12, 5},
    {"get_morph_collect", "get_morph_collect", 26, 6},
    {"get_collect2_2", "get_collect2", 23, 3},
    {"finish_chapter_1", "", 1, 23},
    {"finish_chapter_2", "", 1, 24},
    {"finish_chapter_3", "", 1, 25},
};

// So many finds within as many seconds.
constexpr std::pair<std::size_t, const char*> SERIES[] = {
    {3, "ho_three_obj_three"}, {5, "ho_five_obj_five"}, {10, "ho_ten_obj_ten"}};

// In seconds. The limits differ at the edge: a mini-game won in exactly 60 still counts as fast, a
// scene must stay below 60, and a scene of exactly 180 still counts for ho_3.
constexpr double SERIES_SCENE = 180, FAST_SCENE = 60, SLOW_SCENE = 600, FAST_GAME = 60;

// A stopwatch is a timer that is never left to run out.
constexpr double LONGEST = 1e6;
constexpr const char* CLOCK = "tmr_achiev_clock";  // never rests
std::string WatchOf(const std::string& name) { return "tmr_achiev_" + name; }

// Clamped before the step, so that a negative saved count gives 1 and a huge one cannot overflow
// the int.
int OneMore(const Value& count) { return int(std::clamp(count.get<double>(), 0.0, 1e6)) + 1; }

}  // namespace

// The counters start as numbers because OneMore reads a number; a new counter needs its 0 here
// too.
Value Achievements::NewRecord() {
  Value record = {{"count",
                   {{"get_collect", 0},
                    {"get_collect2", 0},
                    {"get_morph_collect", 0},
                    {"win_mg", 0},
                    {"win_mg_one_min", 0},
                    {"win_ho", 0},
                    {"ho_3", 0},
                    {"secret", 0},
                    {"hard_mode", Value::array()},
                    {"secret_names", EmptyRecord()}}}};
  // These lie beside "count" in the same record, so no achievement may bear that name.
  for (const Achievement& achievement : LIST) record[achievement.name] = {{"done", 0}};
  return record;
}

const Achievement* Achievements::AtPosition(int position) {
  const auto found = std::ranges::find(LIST, position, &Achievement::position);
  return found == LIST.end() ? nullptr : &*found;
}

bool Achievements::IsHeld(const std::string& name) const {
  return Read(level_.kx_global["achievements"][name], "done", false);
}

// --- Awards

void Achievements::Count(const std::string& counter) {
  Value& counter_value = level_.kx_global["achievements"]["count"][counter];
  const int count = OneMore(counter_value);
  counter_value = count;
  for (const Achievement& achievement : LIST) {
    // Equal, not at least: the third "win_ho" gives not_skip_ho_1, the fourth gives nothing. Since
    // "ho_3" can fall back to 0, its thresholds may be met again; GiveAchiev then finds the award
    // held already.
    if (achievement.counter == counter && achievement.threshold == count) GiveAchiev(achievement.name);
  }
}

void Achievements::GiveAchiev(const std::string& name) {
  if (!level_.game.HasBonusRooms()) return;
  level_.engine.phone.LogEvent("GotAchievs", {{"achive_name", name}});
  // Has to be asked before "done" is set below, or no award would ever be new. One that is held is
  // still logged and passed to on_given, with is_new false.
  const bool is_new = !IsHeld(name);
  if (is_new) {
    level_.kx_global["achievements"][name]["done"] = 1;
    level_.progress.SaveSoon();
  }
  if (on_given) on_given(name, is_new);
}

// --- Stopwatches

void Achievements::StartWatch(const std::string& name) {
  Scene& scene = level_.scene;
  const std::string watch = WatchOf(name);
  // Made with the first stopwatch and shared by all places; PassingHoCheck does nothing while it
  // is missing.
  if (!scene.Exists(CLOCK)) {
    scene.Create(CLOCK, Kind::TIMER, "cmn_timers");
    scene.StartTimer(CLOCK, LONGEST);
  }
  // A watch that stands still only goes on. Starting it again would set it back to the time last
  // saved.
  if (scene.Exists(watch)) return scene.RunTimer(watch, true);
  scene.Create(watch, Kind::TIMER, "cmn_timers");
  const double before = Read(level_.progress.Entry("win_" + name), "time_passing", 0.0);
  // The timer runs down, so time already spent is taken off the start: after 40 saved seconds it
  // begins at 999960, and Seconds gives 40 again.
  scene.StartTimer(watch, LONGEST - before);
  // Also enters the name into finds_, which is the list that KeepTimes goes through. Mini-games
  // get in this way too, with no finds.
  finds_[name].clear();
}

void Achievements::StopWatch(const std::string& name) {
  KeepTime(name);
  level_.scene.RunTimer(WatchOf(name), false);
}

void Achievements::KeepTime(const std::string& name) {
  // Without a watch, as after a win, the saved time stays as it was.
  if (const auto seconds = Seconds(name)) level_.progress.Entry("win_" + name)["time_passing"] = *seconds;
}

void Achievements::KeepTimes() {
  for (const auto& [name, finds] : finds_) KeepTime(name);
}

std::optional<double> Achievements::Seconds(const std::string& name) const {
  const std::string watch = WatchOf(name);
  if (!level_.scene.Exists(watch)) return {};
  return LONGEST - level_.scene.TimeLeft(watch);
}

// --- Searches

void Achievements::PassingHoStart(const std::string& place) {
  if (!level_.progress.IsReplay()) StartWatch(GetObjectName(place));
}

void Achievements::PassingHoStop(const std::string& place) {
  if (!level_.progress.IsReplay()) StopWatch(GetObjectName(place));
}

void Achievements::PassingHoCheck(const std::string& place) {
  const std::string name = GetObjectName(place);
  if (level_.progress.IsReplay() || !level_.scene.Exists(CLOCK)) return;
  const double now = Seconds(name).value_or(LONGEST);  // none once all is found
  KeepTime(name);
  std::vector<double>& finds = finds_[name];
  finds.push_back(level_.scene.TimePassed(CLOCK));
  for (const auto& [count, achievement] : SERIES) {
    // With finds at 10, 20, 21 and 22.5 on the clock, the fourth closes a series of three: 22.5 -
    // 20 is 2.5 seconds, within 3. The third find itself is measured by the stopwatch, from the
    // start of the search.
    if (finds.size() < count || IsHeld(achievement)) continue;
    // The first series begins when the player begins to search.
    const double seconds = finds.size() == count ? now : finds.back() - finds[finds.size() - count];
    if (seconds <= double(count)) GiveAchiev(achievement);
  }
}

// Marks the win as counted at once, so that a second call for it gives none. The caller gets a
// copy of the entry: good for reading, but changes to it are not saved.
std::optional<Value> Achievements::TakeWin(const std::string& name) {
  Value& entry = level_.progress.Entry("win_" + name);
  if (level_.progress.IsReplay() || Read(entry, "counted", false)) return {};
  entry["counted"] = true;
  return entry;
}

void Achievements::PassingHoWin(const std::string& place) {
  const std::string name = GetObjectName(place);
  const auto entry = TakeWin(name);
  if (!entry) return;
  if (!Read(*entry, "hint_clk", false)) Count("win_ho");
  const auto seconds = Seconds(name);
  // A win without a watch has counted for "win_ho" above, but there is no time to judge it by.
  if (!seconds) return;
  if (*seconds <= SERIES_SCENE) {
    Count("ho_3");
  } else {
    // ho_3 counts quick wins in a row: after two of them, a scene of 181 seconds puts it back to
    // 0.
    level_.kx_global["achievements"]["count"]["ho_3"] = 0;
  }
  if (*seconds > SLOW_SCENE) GiveAchiev("ho_ten_min");
  if (*seconds < FAST_SCENE) GiveAchiev("ho_one_min");
  // From here on Seconds gives none for this place, so KeepTimes leaves its saved time alone.
  level_.scene.Delete(WatchOf(name));
}

// --- Mini-games

void Achievements::PassingMgStart(const std::string& game) {
  if (!level_.progress.IsReplay()) StartWatch(game);
}

void Achievements::PassingMgStop(const std::string& game) {
  if (!level_.progress.IsReplay()) StopWatch(game);
}

void Achievements::PassingMgWin(const std::string& name) {
  const auto entry = TakeWin(name);
  if (!entry) return;
  if (!Read(*entry, "skip_clk", false)) {
    Count("win_mg");
    const auto seconds = Seconds(name);
    if (seconds && *seconds <= FAST_GAME) Count("win_mg_one_min");
  }
  // Outside the check above, because a skipped game has to lose its watch as well.
  if (level_.scene.Exists(WatchOf(name))) level_.scene.Delete(WatchOf(name));
}

// --- What is only counted

void Achievements::PassingSecretWin(const std::string& place) {
  Value& counts = level_.kx_global["achievements"]["count"];
  // A place not yet in the record comes up as null here. Noting it by name makes "secret" count
  // different places, however often one is replayed.
  Value& won = counts["secret_names"]["win_" + GetObjectName(place)];
  if (!won.is_null()) return;
  won = true;
  counts["secret"] = OneMore(counts["secret"]);
}

void Achievements::PassingBestEnd(const std::string& end, int chapter) {
  if (end == "red") GiveAchiev("finish_chapter_" + std::to_string(chapter));
}

void Achievements::CountHardMode(int mode) {
  Value& modes = level_.kx_global["achievements"]["count"]["hard_mode"];
  // While no story is under way the list starts empty, so that modes of the last one do not mix
  // with the new; later calls add to it, each mode once.
  if (!level_.progress.IsUnderWay("std")) modes = Value::array();
  if (std::ranges::find(modes, Value(mode)) == modes.end()) modes.push_back(mode);
}
