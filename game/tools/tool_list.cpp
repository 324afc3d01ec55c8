#include "game/tools/tool_list.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/level.h"
#include "game/names.h"
#include "game/player/progress.h"
#include "game/tools/looks.h"
#include "game/tools/panel.h"
#include "game/tools/tools.h"

namespace {

constexpr const char *ROWS = "cheater_but_list", *BUSY = "obj_cheater_fps_lower";
constexpr const char *TEXT = "txt_cheater_text", *COUNT = "txt_cheater_text_ho_count";
constexpr double ROW_HEIGHT = 20, ROW_WIDTH = 480, LETTERS = 13;
constexpr double WARP = 2.5;
constexpr int REPETITIONS = 4999999;

std::string RowOf(const std::string& tool) { return "spr_cheater_but_dorvesk_" + tool; }

}  // namespace

const ToolList::Tool ToolList::TOOLS[] = {
    {"FPS_lower", "вкл/выкл жесточайшие тормоза)", &ToolList::LowerFps},
    {"TimeWarp", "ускоритель времени", &ToolList::TimeWarp},
    {"ChangeFontForScreenObjs", "Меняет все тексты на экране на имя шрифта", &ToolList::ChangeFonts},
    {"DisableFX_ALL", "выключает visible всех fx,pfx,gfx.grm.gho,gmg,gzz", &ToolList::HideEffects},
    {"DisableFX_GFX_ONLY", "выключает visible gfx,grm,gho,gmg,gzz", &ToolList::HideGates},
    {"Show_count_ho_without_hint", "показать счетчик", &ToolList::ShowScenes},
    {"Show_count_mg_without_skip", "показать счетчик", &ToolList::ShowGames},
    {"Get_all_collectibles", "взять все коллектиблсы", &ToolList::TakeItems},
    {"Get_all_collectibles2", "взять все коллектиблсы2", &ToolList::TakePieces},
    {"Get_all_morphings", "взять все морфинги", &ToolList::TakeMorphs},
};

ToolList::ToolList(Tools& tools) : tools_(tools), level_(tools.level), scene_(tools.level.scene) {
  for (int number = 1; const Tool& tool : TOOLS) AddRow(number++, tool);
  scene_.Bind("spr_cheater_but", On::PRESS, [this] { ShowList(); });
  scene_.Create(BUSY, Kind::GROUP, DevPanel::TIMERS);
}

void ToolList::AddRow(int number, const Tool& tool) {
  const std::string row = RowOf(tool.name), text = "txt_" + row;
  scene_.Create(row, Kind::GROUP, ROWS);
  scene_.Set(row, {.x = 5,
                   .y = ROW_HEIGHT * (number - 0.5),
                   .visible = false,
                   .input = false,
                   .area = Rect{0, -ROW_HEIGHT / 2, ROW_WIDTH, ROW_HEIGHT}});
  scene_.Bind(row, On::PRESS, [this, number] { Run(number); });
  Looks::Bar(scene_, "spr_back_" + row, row, {ROW_WIDTH, ROW_HEIGHT},
             {.x = ROW_WIDTH / 2, .colour = Colour{0, 0, 0}});
  Looks::Write(scene_, text, row, std::to_string(number) + ") " + tool.name + " >> " + tool.description,
               {.x = 4, .anchor = Vec{0, 0.5}, .size = LETTERS, .align = Align::LEFT});
  Looks::Fit(scene_, text, ROW_WIDTH - 8);
}

void ToolList::Close() {
  for (const Tool& tool : TOOLS) Looks::Show(scene_, RowOf(tool.name), false);
}

void ToolList::ShowList() {
  tools_.panel->Close();
  for (const Tool& tool : TOOLS)
    Looks::Show(scene_, RowOf(tool.name), !Looks::IsShown(scene_, RowOf(tool.name)));
}

void ToolList::Run(int number) {
  if (number < 1 || number > int(std::size(TOOLS))) return;
  const auto run = TOOLS[number - 1].run;
  (this->*run)();
}

// --- Speed

// As on a very slow machine.
void ToolList::LowerFps() {
  is_fps_low_ = !is_fps_low_;
  scene_.EveryFrame(BUSY, is_fps_low_ ? [this](double) { BurnTime(); } : std::function<void(double)>());
}

void ToolList::BurnTime() {
  volatile int sum = 0;
  for (int i = 0; i < REPETITIONS; ++i) sum = sum + i % 3;
}

void ToolList::TimeWarp() {
  is_warped_ = !is_warped_;
  level_.engine.time_factor = is_warped_ ? WARP : 1;
}

// --- What is seen

// Until the game writes something else there.
void ToolList::ChangeFonts() {
  std::vector<std::string> texts;
  for (const Placed& placed : scene_.Layout()) {
    const Object& object = *placed.object;
    if (object.kind == Kind::TEXT && !scene_.IsBelow(object.name, DevPanel::ROOT))
      texts.push_back(object.name);
  }
  for (const std::string& text : texts) scene_.Set(text, {.literal = scene_.Get(text).writing.font});
}

void ToolList::Hide(bool effects) {
  tools_.LogTrace(">>>> DisableFX_ALL");
  std::vector<std::string> hidden;
  scene_.ForEach([&](const Object& object) {
    const std::string kind = GetObjectPrefix(object.name);
    const auto is = [&kind](const char* one) { return kind == one; };
    const bool is_gate = std::ranges::any_of(std::array{"gfx", "grm", "gmg", "gho", "gzz"}, is);
    const bool is_effect = effects && (kind == "fx" || kind == "pfx");
    if ((is_gate || is_effect) && scene_.IsBelow(object.name, Scene::LEVEL)) hidden.push_back(object.name);
  });
  for (const std::string& object : hidden) scene_.Set(object, {.visible = false});
  tools_.LogTrace("<<<< DisableFX_ALL");
}

void ToolList::ShowCount(const std::string& title, const std::string& counter) {
  const Value& count = level_.kx_global["achievements"]["count"][counter];
  scene_.Create(COUNT, Kind::TEXT, DevPanel::ROOT);
  scene_.SetProperties(COUNT, scene_.Properties(TEXT));
  scene_.Set(COUNT, {.visible = true, .literal = title + (count.is_null() ? "0" : count.dump())});
  scene_.Animate(COUNT, Track::ALPHA, {{0, 0}, {0.2, 1}, {3, 1}, {4, 0}});
}

// --- Collectibles

// Those of all chapters of the story that the player has begun.
void ToolList::TakeAll(const std::string& kind, void take(Level& level, const std::string& event)) {
  const Value entries = level_.progress.Record();
  for (const auto& [event, entry] : entries.items()) {
    if (event.starts_with(kind)) take(level_, event);
  }
}
