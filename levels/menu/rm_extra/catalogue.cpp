#include "levels/menu/rm_extra/catalogue.h"

#include <algorithm>
#include <span>

#include "engine/engine.h"
#include "game/content/steps.h"
#include "game/game.h"
#include "game/interface/controls/pages.h"
#include "game/level.h"
#include "game/names.h"
#include "game/phone/energy_gate.h"
#include "game/player/collectibles.h"
#include "game/player/progress.h"
#include "game/replay.h"
#include "levels/menu/bonus_room.h"
#include "levels/menu/rm_extra/miniature.h"

namespace {

struct Entry {
  std::string module, chapter;
};

const Entry GAMES[] = {
    {"mg_findway", "level1"},    {"mg_memoriesdeath", "level1"}, {"mg_childhoodmemories", "level1"},
    {"mg_boardgame", "level2"},  {"mg_corridors", "level2"},     {"mg_stainedglass", "level3"},
    {"mg_moviescene", "level3"}, {"mg_finalgame", "bar"},        {"mg_angelsanddemons", "levelext"},
    {"mg_monsters", "levelext"}, {"mg_release", "levelext"},     {"mg_fate", "levelext"}};

const Entry SCENES[] = {
    {"ho_belongings", "level1"},  {"ho_drawes", "level1"},       {"ho_incave", "level1"},
    {"ho_townlegend", "level2"},  {"ho_inwater", "level2"},      {"ho_inshaft", "level2"},
    {"ho_alexsdesk", "level3"},   {"ho_butcherstore", "level3"}, {"ho_movieset", "level3"},
    {"ho_basrelief", "levelext"}, {"ho_inteahouse", "levelext"}, {"ho_memories", "levelext"},
    {"ho_findingway", "levelext"}};

const Entry ROOMS[] = {
    {"rm_mountaintrail", "level1"},  {"rm_abandonedvillage", "level1"},   {"rm_oldkitchen", "level1"},
    {"rm_villageplace", "level1"},   {"rm_outskirtsvillage", "level1"},   {"rm_cafe", "level2"},
    {"rm_library", "level2"},        {"rm_cemetery", "level2"},           {"rm_nearlake", "level2"},
    {"rm_nearhospital", "level2"},   {"rm_inhospital", "level2"},         {"rm_nearchapel", "level3"},
    {"rm_inchapel", "level3"},       {"rm_oldstreet", "level3"},          {"rm_oldsaloon", "level3"},
    {"rm_cornfield", "level3"},      {"rm_roundroom", "levelext"},        {"rm_gloomycemetery", "levelext"},
    {"rm_renearchapel", "levelext"}, {"rm_villagesquare", "levelext"},    {"rm_outskirts", "levelext"},
    {"rm_cave", "levelext"},         {"rm_mysteriousforest", "levelext"}, {"rm_lake", "levelext"}};

const std::string FOLDER = "assets/levels/menu/rm_extra/";
const std::string ARCHIVE = "extra_buttons_archives_", EXPEDITION = "extra_buttons_expedition_";
const std::string MINIATURE = "obj_" + EXPEDITION + "room";
constexpr double TURN_SECONDS = 0.3, DIM = 0.5;

std::span<const Entry> Tab(const std::string& type) {
  return type == "ho" ? std::span<const Entry>(SCENES) : std::span<const Entry>(GAMES);
}

// Null while this version of the game does not have it.
const LevelPlan* ChapterOf(const Level& level, const Entry& entry) {
  const LevelPlan* plan = level.game.FindPlan(entry.chapter);
  return plan && std::ranges::count(plan->modules, entry.module, &ModulePlan::name) > 0 ? plan : nullptr;
}

// It was won in the story, or its chapter has come to an end.
bool IsUnLockedRoom(Level& level, const Entry& entry) {
  const LevelPlan* plan = ChapterOf(level, entry);
  if (!plan) return false;
  const std::string& type = plan->progress_type;
  const std::string ending =
      type == "ext" ? "see_endofgame" : "see_finalstory" + entry.chapter.substr(entry.chapter.size() - 1);
  return Any({DoneIn(type, ending), DoneIn(type, "win_" + GetObjectName(entry.module))})(level);
}

std::string PictureOf(const Level& level, const Entry& entry, bool open) {
  if (!ChapterOf(level, entry)) return FOLDER + "curtain";
  return FOLDER + "entry-" + entry.module + (open ? "" : "_bw");
}

bool LiesThere(Level& level, const Entry& room, const std::string& kind) {
  const LevelPlan* plan = ChapterOf(level, room);
  return plan && std::ranges::any_of(plan->progress, [&](const ProgressRow& row) {
           return row.room == room.module && row.event.starts_with(kind) &&
                  !level.collectibles.IsTaken(row.event);
         });
}

void Offer(Scene& scene, const std::string& button, bool on) {
  scene.Set(button, {.alp = on ? 1 : DIM, .input = on});
}

}  // namespace

Catalogue::Catalogue(Level& level) : level_(level), scene_(level.scene) {
  for (const int by : {-1, 1}) {
    const std::string arrow = by < 0 ? "arrow_lft" : "arrow_rgt";
    BindButton(level, "btn_" + ARCHIVE + arrow, [=, this] { TurnArchive(by); });
    BindButton(level, "btn_" + EXPEDITION + arrow, [=, this] { TurnExpedition(by); });
  }
  for (const std::string type : {"mg", "ho"}) {
    BindButton(level, "btn_" + ARCHIVE + type, [=, this] {
      if (Record()["type"] == type) return;
      Record()["type"] = type;
      Turn("spr_" + ARCHIVE + "screen", [this] { DrawArchive(); });
    });
  }
  // The rooms' names.
  for (const LevelPlan& plan : level.game.levels())
    level.engine.strings.Load("assets/levels/" + plan.name + "/texts");
}

Value& Catalogue::Record() {
  Value& record = level_.kx_global["progress"]["scr"]["mysteryroom"];
  if (record.is_null()) record = {{"current", {{"mg", 1}, {"ho", 1}, {"rm", 1}}}, {"type", "mg"}};
  return record;
}

int Catalogue::Page(const std::string& list, int count) {
  return std::clamp(Read(Record()["current"], list.c_str(), 1), 1, count);
}

std::string Catalogue::LastView() { return Read(Record(), "view", "archives"); }

void Catalogue::Turn(const std::string& picture, Action change) {
  level_.stage.Play(
      {Fade(picture, 0, TURN_SECONDS), Do([change](Level&) { change(); }), Fade(picture, 1, TURN_SECONDS)});
}

void Catalogue::Play(const std::string& view, const std::string& chapter, const std::string& module) {
  const std::string kind = GetObjectPrefix(module);
  if (kind == "ho" && !level_.energy.OpenHo(module)) return;
  if (kind != "rm")
    level_.engine.phone.LogEvent("PlayPG", {{"paidgame_type", kind}, {"paidgame_id", module}});
  Record()["view"] = view;
  StartReplay(level_, chapter, module);
}

// --- The archive

void Catalogue::DrawArchive() {
  const std::string type = Read(Record(), "type", "mg");
  const int page = Page(type, int(Tab(type).size()));
  const Entry& entry = Tab(type)[page - 1];
  const bool open = IsUnLockedRoom(level_, entry);
  scene_.Set("spr_" + ARCHIVE + "screen", {.picture = PictureOf(level_, entry, open)});
  scene_.Set("spr_" + ARCHIVE + "lock", {.visible = !open});
  scene_.Set("txt_" + ARCHIVE + "lock",
             {.text = ChapterOf(level_, entry) ? "txt_extra_locked" : "txt_extra_untold"});
  scene_.Set("txt_" + ARCHIVE + "play_count", {.literal = Pages{int(Tab(type).size()), page}.Text()});
  for (const std::string tab : {"mg", "ho"})
    scene_.Set("spr_" + ARCHIVE + "chosen_" + tab, {.visible = tab == type});
  Offer(scene_, "btn_" + ARCHIVE + "play", open);
  BindButton(level_, "btn_" + ARCHIVE + "play",
             [this, &entry] { Play("archives", entry.chapter, entry.module); });
}

void Catalogue::TurnArchive(int by) {
  const std::string type = Read(Record(), "type", "mg");
  const int count = int(Tab(type).size());
  Record()["current"][type] = Pages{count, Page(type, count)}.After(by);
  Turn("spr_" + ARCHIVE + "screen", [this] { DrawArchive(); });
}

// --- The expedition

void Catalogue::DrawExpedition() {
  const int count = int(std::size(ROOMS)), page = Page("rm", count);
  const Entry& room = ROOMS[page - 1];
  const bool is_there = ChapterOf(level_, room);
  scene_.Set("spr_" + EXPEDITION + "curtain", {.visible = !is_there});
  is_there ? ShowMiniature(level_, MINIATURE, room.chapter, room.module) : ClearMiniature(level_, MINIATURE);
  scene_.Set("txt_" + EXPEDITION + "name",
             {.text = is_there ? "pop_" + GetObjectName(room.module) : "txt_extra_untold"});
  scene_.Set("txt_" + EXPEDITION + "play_count", {.literal = Pages{count, page}.Text()});
  scene_.Set("spr_" + EXPEDITION + "lbl_puzz", {.alp = LiesThere(level_, room, "get_collect2_") ? 1 : DIM});
  scene_.Set("spr_" + EXPEDITION + "lbl_morph",
             {.alp = LiesThere(level_, room, "get_collect_item_") ? 1 : DIM});
  Offer(scene_, "btn_" + EXPEDITION + "arrow_lft", page > 1);
  Offer(scene_, "btn_" + EXPEDITION + "arrow_rgt", page < count);
  Offer(scene_, "btn_" + EXPEDITION + "play", is_there);
  BindButton(level_, "btn_" + EXPEDITION + "play",
             [this, &room] { Play("expedition", room.chapter, room.module); });
}

void Catalogue::TurnExpedition(int by) {
  const int page = Page("rm", int(std::size(ROOMS))) + by;
  Record()["current"]["rm"] = page;
  Turn("spr_" + EXPEDITION + "screen", [this] { DrawExpedition(); });
}
