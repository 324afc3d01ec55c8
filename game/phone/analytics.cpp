#include "game/phone/analytics.h"

#include <algorithm>
#include <cstdio>

#include "engine/engine.h"
#include "game/game.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/room.h"
#include "game/player/progress.h"
#include "game/telling/delays.h"

namespace {

constexpr double LONGEST_SCENE = 9999;  // seconds
constexpr int REPORTED_ENTRY_COST = 20;
constexpr const char* OUT_OF_REACH = "get_morph_collect";  // no chapter has a thing that changes its shape

std::string TimerOf(const std::string& scene) { return "tmr_enter_subgame_" + scene; }

// Whether it leads through the chapter.
bool IsMilestone(const std::string& event) {
  const std::string kind = GetObjectPrefix(event);
  return kind == "opn" || kind == "use" || kind == "win";
}

std::string Percent(double part) {
  char text[16];
  std::snprintf(text, sizeof text, "%.2f %%", 100 * part);
  return text;
}

}  // namespace

void Analytics::EnterRoom(const std::string& from, const std::string& to) {
  Phone& phone = level_.engine.phone;
  phone.LogEvent("ChangeLocation", {{"name_out", from}, {"name_input", to}});
  const std::string kind = GetObjectPrefix(to);
  if (kind != "ho" && kind != "mg") return;
  Value& entered = level_.kx_global["ho_and_mg"];
  if (!level_.scene.Exists(TimerOf(to))) {
    Value event = {{"eventName", to}};
    if (entered.contains("previous")) event["source"] = entered["previous"];
    phone.LogEvent("startProgressionEvent", event);
  }
  StartTimer(to);
  level_.kx_global["energy_count"] = phone.Energy();
  entered["previous"] = to;
}

// --- The clock of a scene

void Analytics::StartTimer(const std::string& scene) {
  level_.engine.Trace("START:: subgame_type = " + GetObjectPrefix(scene) + " name = " + scene);
  const std::string timer = TimerOf(scene);
  if (!level_.scene.Exists(timer)) level_.delays.DelayFunc(LONGEST_SCENE, {}, Scene::LEVEL, timer);
  level_.scene.RunTimer(timer, true);
}

double Analytics::StopTimer(const std::string& scene) {
  level_.engine.Trace("STOP:: subgame_type = " + GetObjectPrefix(scene) + " name = " + scene);
  const std::string timer = TimerOf(scene);
  if (!level_.scene.Exists(timer)) return LONGEST_SCENE;
  const double seconds = level_.scene.TimePassed(timer);
  level_.scene.RunTimer(timer, false);
  if (GetObjectPrefix(scene) != "mg") level_.scene.Delete(timer);
  return seconds;
}

// --- Steps of the story

void Analytics::EventDone(const std::string& event) {
  if (rests) return;
  if (IsMilestone(event)) {
    ReportMilestone(event, "std");
    ReportMilestone(event, "ext");
  }
  if (!level_.engine.device.IsPhone()) return;
  Phone& phone = level_.engine.phone;
  const std::string kind = GetObjectPrefix(event), name = GetObjectName(event);
  if (kind == "opn") phone.LogEvent("UnlockLocation", {{"new_loc_name", name}});
  if (kind == "get") phone.LogEvent("GetItem", {{"item_name", name}});
  if (kind == "win") ReportMiniGame();
}

bool Analytics::IsAllProgressDone() {
  for (const char* story : {"bar", "ext"}) {
    if (!level_.progress.IsWon(story)) return false;
  }
  // Beside the awards stand the counts that lead to them.
  int awards = 0;
  for (const auto& [name, award] : level_.kx_global["achievements"].items()) {
    if (!award.is_object() || !award.contains("done") || name == OUT_OF_REACH) continue;
    if (!Read(award, "done", false)) return false;
    ++awards;
  }
  if (awards == 0) return false;
  level_.engine.phone.LogEvent("EndContent");
  return true;
}

void Analytics::ReportMilestone(const std::string& event, const std::string& progress_type) {
  const Value* common = level_.progress.Find(progress_type, "common");
  if (!common) return;
  const std::string chapter = Read(*common, "chapter", "");
  // The chapters of a type are one story.
  int all = 0, before = 0, place = 0;
  for (const LevelPlan& plan : level_.game.levels()) {
    if (plan.progress_type != progress_type) continue;
    if (plan.name == chapter) before = all;
    for (const ProgressRow& row : plan.progress) {
      if (!IsMilestone(row.event)) continue;
      ++all;
      if (plan.name == chapter && row.event == event) place = all;
    }
  }
  if (place == 0) return;

  const std::string counter = chapter + "_progress_count";
  const int count = Read(level_.kx_global, counter, 0) + 1;
  level_.kx_global[counter] = count;
  // At the end the story is over, whatever was left out on the way.
  const std::string percent = Percent(place == all ? 1 : double(before + count) / all);
  const bool bonus = progress_type == "ext";
  level_.engine.phone.LogEvent(
      bonus ? "GameProgressBonus" : "GameProgressMain",
      {{bonus ? "game_progress_bonus" : "game_progress_main", percent}, {"progress_name", event}});
}

void Analytics::SceneWon(const std::string& scene) {
  if (!level_.engine.device.IsPhone()) return;
  Phone& phone = level_.engine.phone;
  Value& global = level_.kx_global;
  const int hints = Read(global, "ho_hint_use", 0);
  phone.LogEvent("CompleteHO", {{"ho_name", GetObjectName(scene)},
                                {"use_hint", hints > 0 ? "true" : "false"},
                                {"count_use_hint", std::to_string(hints)}});
  global["level"] = Read(global, "level", 0) + 1;
  phone.LogEvent("levelUp", {{"level", global["level"]}});

  // Energy that came back meanwhile hides some of what the hints have cost.
  const int cost = hints * phone.EnergyCost("hint");
  const int less = Read(global, "energy_count", phone.Energy()) - phone.Energy();
  phone.LogEvent("finishProgressionEvent", {{"eventName", scene},
                                            {"duration", StopTimer(scene)},
                                            {"spent", std::max(less, cost) + REPORTED_ENTRY_COST},
                                            {"earned", std::max(cost - less, 0)}});
  global["ho_hint_use"] = 0;
}

void Analytics::ReportMiniGame() {
  const std::string room = level_.room.GetCurrent(), kind = GetObjectPrefix(room);
  if (kind == "ho") return;  // SceneWon tells of it
  Phone& phone = level_.engine.phone;
  const std::string name = room.empty() ? "empty" : GetObjectName(room), scene = "mg_" + name;
  const int level = Read(level_.kx_global, "level", 0) + 1;
  level_.kx_global["level"] = level;
  phone.LogEvent("levelUp", {{"level", level}});

  Value& resets = level_.kx_global["ho_and_mg"]["current_mg_reset"];
  const int skip_cost = skip_mg ? phone.EnergyCost("skip") : 0;
  phone.LogEvent("CompleteMiniGame", {{"mg_name", name + "|" + scene},
                                      {"use_skip", skip_mg ? "yes" : "no"},
                                      {"count_use_reset", resets.is_number() ? resets : Value(0)}});
  skip_mg = false;
  resets = 0;

  // Energy also comes back while the player thinks.
  const int used = Read(level_.kx_global, "energy_count", 0) - phone.Energy();
  const int spent = std::max(used, skip_cost);
  phone.LogEvent(
      "finishProgressionEvent",
      {{"eventName", scene}, {"duration", StopTimer(scene)}, {"spent", spent}, {"earned", spent - used}});
}
