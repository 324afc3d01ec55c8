#include "levels/menu/rm_extra/catalogue.h"

#include <algorithm>
#include <span>

#include "engine/engine.h"
#include "game/content/gestures.h"
#include "game/game.h"
#include "game/interface/controls/pages.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/names.h"
#include "game/phone/energy_gate.h"
#include "game/player/collectibles.h"
#include "game/player/progress.h"
#include "game/replay.h"
#include "levels/menu/bonus_room.h"
#include "levels/menu/rm_extra/miniature.h"

namespace {

// In the order of the pages.
const std::string GAMES[] = {"mg_findway",         "mg_memoriesdeath", "mg_childhoodmemories", "mg_boardgame",
                             "mg_corridors",       "mg_stainedglass",  "mg_moviescene",        "mg_finalgame",
                             "mg_angelsanddemons", "mg_monsters",      "mg_release",           "mg_fate"};

const std::string SCENES[] = {"ho_belongings", "ho_drawes",    "ho_incave",     "ho_townlegend",
                              "ho_inwater",    "ho_inshaft",   "ho_alexsdesk",  "ho_butcherstore",
                              "ho_movieset",   "ho_basrelief", "ho_inteahouse", "ho_memories",
                              "ho_findingway"};

const std::string ROOMS[] = {"rm_mountaintrail", "rm_abandonedvillage", "rm_oldkitchen",
                             "rm_villageplace",  "rm_outskirtsvillage", "rm_cafe",
                             "rm_library",       "rm_cemetery",         "rm_nearlake",
                             "rm_nearhospital",  "rm_inhospital",       "rm_nearchapel",
                             "rm_inchapel",      "rm_oldstreet",        "rm_oldsaloon",
                             "rm_cornfield",     "rm_roundroom",        "rm_gloomycemetery",
                             "rm_renearchapel",  "rm_villagesquare",    "rm_outskirts",
                             "rm_cave",          "rm_mysteriousforest", "rm_lake"};

const std::string ARCHIVE = "extra_buttons_archives_", EXPEDITION = "extra_buttons_expedition_";
const std::string MINIATURE = "obj_" + EXPEDITION + "room";
constexpr double TURN_SECONDS = 0.3, DIM = 0.5;

std::span<const std::string> Tab(const std::string& type) {
  return type == "ho" ? std::span<const std::string>(SCENES) : std::span<const std::string>(GAMES);
}

const LevelPlan& ChapterOf(const Level& level, const std::string& module) {
  return *std::ranges::find_if(level.game.levels(), [&](const LevelPlan& plan) {
    return !plan.progress_type.empty() && std::ranges::count(plan.modules, module, &ModulePlan::name) > 0;
  });
}

// It has been won in the story, or its chapter has come to an end.
bool IsUnLockedRoom(const Level& level, const std::string& module) {
  const LevelPlan& plan = ChapterOf(level, module);
  const std::string& type = plan.progress_type;
  const std::string ending =
      type == "ext" ? "see_endofgame" : "see_finalstory" + plan.name.substr(plan.name.size() - 1);
  return level.progress.IsDoneIn(type, ending) ||
         level.progress.IsDoneIn(type, "win_" + GetObjectName(module));
}

// Its back, or a picture of its own where the back alone says little. A locked one is grey.
std::string PictureOf(const Level& level, const std::string& module, bool open) {
  if (!open) return EXTRAS + "locked-" + module;
  const std::string own = EXTRAS + "entry-" + module;
  return level.engine.pictures.Exists(own)
             ? own
             : "assets/levels/" + ChapterOf(level, module).name + "/" + module + "/back";
}

bool LiesThere(const Level& level, const std::string& room, const std::string& kind) {
  const LevelPlan& plan = ChapterOf(level, room);
  return std::ranges::any_of(plan.progress, [&](const ProgressRow& row) {
    return row.room == room && row.event.starts_with(kind) && !level.collectibles.IsTaken(row.event);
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
  for (const std::string& button : {ARCHIVE + "arrow_lft", ARCHIVE + "arrow_rgt", ARCHIVE + "play",
                                    EXPEDITION + "arrow_lft", EXPEDITION + "arrow_rgt"})
    SoundOnEnter(level, "btn_" + button);
  for (const std::string type : {"mg", "ho"}) {
    SoundOnEnter(level, "btn_" + ARCHIVE + type);
    BindButton(level, "btn_" + ARCHIVE + type, [=, this] {
      if (Record()["type"] != type) ChangeArchive(type, Page(type, int(Tab(type).size())));
    });
  }
  // The rooms' names.
  for (const LevelPlan& plan : level.game.levels())
    level.engine.strings.Load("assets/levels/" + plan.name + "/texts");
}

Value& Catalogue::Record() {
  Value& replays = level_.progress.Record("scr");
  if (!replays.contains("mysteryroom")) {
    replays["mysteryroom"] = {
        {"current", {{"mg", 1}, {"ho", 1}, {"rm", 1}}}, {"state", Value::array()}, {"type", "mg"}};
    for (const std::string type : {"mg", "ho"})
      for (const std::string& module : Tab(type))
        replays.emplace("win_" + GetObjectName(module), Value{{"done", 0}, {"start", 0}});
  }
  return replays["mysteryroom"];
}

int Catalogue::Page(const std::string& list, int count) {
  return std::clamp(Read(Record()["current"], list.c_str(), 1), 1, count);
}

std::string Catalogue::LastView() { return Read(Record(), "view", "archives"); }

void Catalogue::Play(const std::string& view, const std::string& module) {
  const std::string kind = GetObjectPrefix(module);
  if (kind == "ho" && !level_.energy.OpenHo(module)) return;
  if (kind != "rm")
    level_.engine.phone.LogEvent("PlayPG", {{"paidgame_type", kind}, {"paidgame_id", module}});
  Record()["view"] = view;
  StartReplay(level_, ChapterOf(level_, module).name, module);
}

// --- The archive

void Catalogue::DrawArchive() {
  const std::string type = Read(Record(), "type", "mg");
  const int page = Page(type, int(Tab(type).size()));
  const std::string& module = Tab(type)[page - 1];
  const bool open = IsUnLockedRoom(level_, module);
  scene_.Set("spr_" + ARCHIVE + "screen", {.picture = PictureOf(level_, module, open)});
  scene_.Set("spr_" + ARCHIVE + "lock", {.visible = !open});
  scene_.Set("txt_" + ARCHIVE + "play_count", {.literal = Pages{int(Tab(type).size()), page}.Text()});
  for (const std::string tab : {"mg", "ho"})
    scene_.Set("spr_" + ARCHIVE + "chosen_" + tab, {.visible = tab == type});
  Offer(scene_, "btn_" + ARCHIVE + "play", open);
  BindButton(level_, "btn_" + ARCHIVE + "play", [this, &module] { Play("archives", module); });
}

void Catalogue::TurnArchive(int by) {
  const std::string type = Read(Record(), "type", "mg");
  const int count = int(Tab(type).size());
  ChangeArchive(type, Pages{count, Page(type, count)}.After(by));
}

void Catalogue::ChangeArchive(const std::string& type, int page) {
  const std::string picture = "spr_" + ARCHIVE + "screen", last = picture + "_anm";
  scene_.Clone(picture, "_anm", scene_.Parent(picture));
  scene_.Set(last, {.z = -1});
  const std::string& module = Tab(type)[page - 1];
  scene_.Set(picture, {.alp = 0, .picture = PictureOf(level_, module, IsUnLockedRoom(level_, module))});
  const Step turn = Do([=, this](Level&) {
    Record()["type"] = type;
    Record()["current"][type] = page;
    DrawArchive();
  });
  level_.stage.Play(
      {Together({Fade(last, 0, TURN_SECONDS), Fade(picture, 1, TURN_SECONDS)}), Delete(last), turn});
}

// --- The expedition

void Catalogue::DrawExpedition() {
  const int count = int(std::size(ROOMS)), page = Page("rm", count);
  const std::string& room = ROOMS[page - 1];
  ShowMiniature(level_, MINIATURE, ChapterOf(level_, room).name, room);
  scene_.Set("txt_" + EXPEDITION + "play_count", {.literal = Pages{count, page}.Text()});
  scene_.Set("spr_" + EXPEDITION + "lbl_puzz", {.alp = LiesThere(level_, room, "get_collect2_") ? 1 : DIM});
  scene_.Set("spr_" + EXPEDITION + "lbl_morph",
             {.alp = LiesThere(level_, room, "get_collect_item_") ? 1 : DIM});
  Offer(scene_, "btn_" + EXPEDITION + "arrow_lft", page > 1);
  Offer(scene_, "btn_" + EXPEDITION + "arrow_rgt", page < count);
  const std::string play = "btn_" + EXPEDITION + "play";
  BindButton(level_, play, [this, &room] { Play("expedition", room); });
  scene_.Bind(play, On::ENTER, [=, this, &room] {
    LightUp(level_, play, true);
    level_.interface.PopupShow("pop_" + GetObjectName(room));
  });
  scene_.Bind(play, On::LEAVE, [=, this] {
    LightUp(level_, play, false);
    level_.interface.PopupHide();
  });
}

void Catalogue::TurnExpedition(int by) {
  const int page = Page("rm", int(std::size(ROOMS))) + by;
  Record()["current"]["rm"] = page;
  const Step draw = Do([this](Level&) { DrawExpedition(); });
  level_.stage.Play({ChangeUnseen("spr_" + EXPEDITION + "screen", {draw}, TURN_SECONDS)});
}
