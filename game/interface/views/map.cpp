#include "game/interface/views/map.h"

#include <algorithm>

#include "engine/engine.h"
#include "engine/scene/scenefile.h"
#include "game/help/tutorial.h"
#include "game/interface/controls/fades.h"
#include "game/interface/controls/texts.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/bonus_rooms.h"
#include "game/places/modes.h"
#include "game/places/module.h"
#include "game/places/navigation.h"
#include "game/places/room.h"
#include "game/play/input_lock.h"
#include "game/player/progress.h"
#include "game/telling/delays.h"

namespace {

constexpr const char* MAP = "obj_map_back_empty_clk";
constexpr const char* SHEET = "obj_map_general";
constexpr const char* PLAYER = "obj_map_marker_player_here";
constexpr const char* CLOUDS_LOCK = "map_clouds";
constexpr double CLOUDS_DELAY = 0.6;
const Fading FADING{0.3, Curve::EASE_IN_OUT};
constexpr const char *TITLE_CARD = "obj_map_popup_window", *TITLE = "txt_map_popup_window_title";
constexpr double TITLE_SECONDS = 0.1, ABOVE_PLACE = 60, BESIDE_CLOSE = 310, NAME_HEIGHT = 48, LEGEND_ROW = 42;
const std::string PICTURE = "spr_map_", LOOKS = "assets/interface/map/";

constexpr std::pair<const char*, const char*> BONUS_ROOMS[] = {
    {"obj_map_btn_collectibles2", "rm_collectibles2"},
    {"obj_map_btn_collectibles", "rm_collectibles"},
    {"obj_map_btn_achiev", "rm_achievements"}};

}  // namespace

// --- Made once

Map::Map(Level& level) : ScreenView(level, NAME, MAP, {.closes = "aud_closemap", .fading = FADING}) {}

void Map::Init(double z) {
  Widget::Init(z);
  level.scene_file.Load("assets/levels/" + level.plan.name + "/map.xml", SHEET);
  for (const std::string& picture : scene.Children(SHEET)) {
    if (picture != PICTURE + "screen") AddPlace(picture);
  }
  scene.Bind(MAP, On::PRESS, [this] { Hide(); });
  BindHover(level, MAP, "", "CURSOR_DOWN");
  scene.Bind("obj_map_btn_close", On::PRESS, [this] { Hide(); });
  for (const auto& [button, room] : BONUS_ROOMS) {
    scene.Bind(button, On::PRESS, [this, room = std::string(room)] { level.bonus_rooms.Visit(room); });
  }
}

void Map::AddPlace(const std::string& picture) {
  const std::string room = picture.substr(PICTURE.size()), suffix = "_" + room,
                    place = "obj_map_place" + suffix, button = "obj_map_place_marker" + suffix;
  rooms_.push_back(room);
  const Vec at = scene.PositionIn(picture, SHEET);
  scene.Clone("obj_map_place", suffix, SHEET);
  scene.Set(place, {.x = at.x, .y = at.y});
  scene.Attach(picture, place);
  scene.Set(picture, {.x = 0, .y = 0});
  scene.Clone("anm_map_clouds", suffix, SHEET);
  scene.Set("anm_map_clouds" + suffix, {.x = at.x, .y = at.y, .z = 1});

  scene.Bind(button, On::PRESS, [this, room] { Name(room, true); });
  scene.Bind(button, On::LEAVE, [this, room] { Name(room, false); });
  scene.Bind(button, On::RELEASE, [this, room] { Travel("rm_" + room); });
}

void Map::WideScreenUpdate() {
  ScreenView::WideScreenUpdate();
  const double beyond = (level.engine.screen().ApplicationWidth() - 1024) / 2;
  scene.Set("obj_map_btn_close", {.x = 462 + beyond});
}

// --- What the player sees

bool Map::IsVisited(const std::string& room) const { return level.progress.IsEventDone("opn_" + room); }

bool Map::IsLocked(const std::string& room) const { return locked_.contains(room); }

void Map::LockMapRoom(const std::string& room, bool locked) {
  locked ? void(locked_.insert(room)) : void(locked_.erase(room));
}

void Map::Show() {
  if (IsShown() || std::ranges::none_of(rooms_, [this](const auto& room) { return IsVisited(room); })) return;
  auto marks = FindMapMarks(level);
  for (const std::string& room : rooms_) ShowPlace(room, marks[room]);
  ShowPlayer();
  ShowClouds();
  ShowLegend();
  const bool leads_there = level.engine.device.edition.collector;
  for (const auto& [button, room] : BONUS_ROOMS)
    scene.Set(button, {.visible = leads_there, .input = leads_there});
  level.interface.ButtonTaskHide();
  Open();
}

void Map::Hide() {
  if (!IsShown()) return;
  level.interface.ButtonTaskShow(FADING.seconds);
  ScreenView::Hide();
}

void Map::Opened() {
  ScreenView::Opened();
  if (level.tutorial.TutorialIsShown(Tutorial::MAP_BUTTON)) level.tutorial.TutorialShow(Tutorial::MAP);
}

void Map::ShowPlace(const std::string& room, const RoomMarks& marks) {
  const std::string suffix = "_" + room, marker = "spr_map_place_marker" + suffix;
  const bool visited = IsVisited(room), locked = IsLocked(room), may_mark = level.modes.Has("tasks");
  const std::string look = LOOKS + (locked ? "marker_blocked" : marks.task ? "marker_light" : "marker");
  // A locked one still keeps a press from the map, which would close.
  scene.Set("obj_map_place" + suffix, {.visible = visited, .input = visited});
  scene.Set("obj_map_place_marker" + suffix, {.input = !locked});
  scene.Set(marker, {.visible = locked || may_mark, .picture = look});
  scene.Set("spr_map_place_marker_focus" + suffix,
            {.visible = locked || may_mark, .picture = look + "_focus"});
}

// It stands on its last row, and is as high as the signs that the game mode has.
void Map::ShowLegend() {
  const bool has_tasks = level.modes.Has("tasks");
  const double more = has_tasks ? 2 * LEGEND_ROW : 0;
  scene.Set("obj_map_legend_task", {.y = -LEGEND_ROW, .visible = has_tasks});
  scene.Set("grd_map_legend", {.y = -more / 2});
  scene.SetFromText("grd_map_legend", "fit", "270 " + std::to_string(2 * LEGEND_ROW + more));
}

// In a scene or mini-game the player is where it leads back to.
void Map::ShowPlayer() {
  std::string room = level.navigation.GetCurrentRoom();
  const Module* module = level.FindModule(room);
  if (module && !module->exitroom.empty()) room = module->exitroom;
  const std::string place = "obj_map_place_" + GetObjectName(room);
  scene.Exists(place) ? scene.Attach(PLAYER, place) : scene.Detach(PLAYER);
}

void Map::ShowClouds() {
  std::vector<std::string> blown;
  for (const std::string& room : rooms_) {
    const std::string clouds = "anm_map_clouds_" + room;
    scene.StopPlaying(clouds);
    scene.Set(clouds, {.visible = true, .frame = 0});
    if (!IsVisited(room)) continue;
    Value& seen = level.progress.Entry("opn_" + room)["anm_map"];
    seen == true ? scene.Set(clouds, {.visible = false}) : blown.push_back(clouds);
    seen = true;
  }
  if (blown.empty()) return;
  level.input_lock.CustomLock(true, CLOUDS_LOCK);
  level.delays.DelayFunc(
      CLOUDS_DELAY,
      [this, blown] {
        level.input_lock.CustomLock(false, CLOUDS_LOCK);
        for (const std::string& clouds : blown) scene.Play(clouds);
      },
      Scene::INTERFACE);
}

// --- What the player does

void Map::Name(const std::string& room, bool on) {
  level.SetCursor(on ? "CURSOR_HAND" : "CURSOR_DEFAULT");
  for (const char* highlight : {"spr_map_place_light_", "spr_map_place_marker_focus_"})
    FadeTo(scene, highlight + room, on);
  if (on) {
    const Object& place = scene.Get("obj_map_place_" + room);
    scene.Set(TITLE_CARD, {.x = std::min(place.x, BESIDE_CLOSE), .y = place.y - ABOVE_PLACE, .alp = 0});
    scene.Set(TITLE, {.text = "pop_" + room});
    FitText(scene, TITLE, {0, NAME_HEIGHT});
  }
  FadeTo(scene, TITLE_CARD, on, TITLE_SECONDS);
}

void Map::Travel(const std::string& room) {
  if (level.room.GetCurrent() != room) level.navigation.GotoRoom(room);
  Hide();
}
