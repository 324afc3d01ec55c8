#include "game/tools/panel.h"

#include <cstdio>

#include "engine/engine.h"
#include "engine/scene/scenefile.h"
#include "game/interface/interface.h"
#include "game/interface/views/film_screen.h"
#include "game/level.h"
#include "game/places/room.h"
#include "game/tools/looks.h"
#include "game/tools/tool_list.h"
#include "game/tools/tools.h"

namespace {

constexpr double FPS_SECONDS = 0.2, ZONE_SECONDS = 0.625;
constexpr double NORMAL = 10, TALL = 30;  // half the height of a button
constexpr double VOLUME = 0.7;
constexpr const char* LISTS[] = {"room", "progress", "execute"};

}  // namespace

DevPanel::DevPanel(Tools& tools) : tools_(tools), level_(tools.level), scene_(tools.level.scene) {
  level_.scene_file.Load("assets/shared/cheater/scene.xml");
  scene_.Attach(TIMERS, Scene::INTERFACE);
  scene_.Attach(ROOT, Scene::INTERFACE);
  scene_.Set(ROOT, {.z = ABOVE_WINDOWS, .visible = false, .active = false, .input = false});
  for (const std::string list : LISTS) {
    Bind("spr_cheater_" + list + "_back", [this, list] { ButtonDown(list); });
    // The menu has no story to step through.
    Looks::Show(scene_, "cheater_" + list, list == "execute" || !level_.IsMenu());
  }
  Bind("cheater_close", [this] { Close(); });
  Bind("spr_cheater_progress_step", [this] { tools_.stepping.Step(); });
  Bind("spr_cheater_mode_back", [this] { ChangeMode(); });
  Bind("spr_cheater_skip_back", [this] { SkipVideo(); });
  Bind("spr_cheater_sound_back", [this] { SoundOnOff(); });
  HeightChange(NORMAL);
  UpdateRoom(level_.room.GetCurrent());
  ShowStatus();
}

DevPanel::~DevPanel() {
  scene_.Delete(TIMERS);
  scene_.Delete(ROOT);
}

void DevPanel::Bind(const std::string& object, Action press) {
  scene_.Bind(object, On::PRESS, std::move(press));
}

void DevPanel::HandleAltF1() {
  on_screen_ = !on_screen_;
  scene_.Set(ROOT, {.visible = on_screen_, .active = on_screen_, .input = on_screen_});
}

// --- Where the player is

void DevPanel::UpdateRoom(const std::string& room) {
  if (!room.empty()) scene_.Set("txt_cheater_current_room", {.literal = room});
  scene_.Set("txt_cheater_current_subroom", {.literal = ""});
}

// Once the zone has opened.
void DevPanel::StartUpdateSubroom(const std::string& zone) {
  scene_.StartBackgroundTimer("tmr_cheater_subroom", ZONE_SECONDS,
                              [this, zone] { scene_.Set("txt_cheater_current_subroom", {.literal = zone}); });
}

void DevPanel::SetLock(bool on) {
  scene_.Set("spr_cheater_current_lock", {.colour = on ? Colour{1, 0, 0} : Colour{0, 1, 0}});
}

void DevPanel::ShowStatus() {
  const std::string version = level_.engine.config.Get("version", "unknown");
  scene_.Set("txt_cheater_current_version",
             {.literal = std::string("ver: ") + Engine::VERSION + " / " + version});
  ShowFps();
  scene_.RepeatTimer("tmr_cheater_fps", FPS_SECONDS, [this] { ShowFps(); });
}

void DevPanel::ShowFps() {
  char text[64];
  std::snprintf(text, sizeof text, "fps: %.1f; draws: %d;", frame_rate_.Count(level_.engine),
                int(scene_.Layout().size()));
  scene_.Set("txt_cheater_current_fps", {.literal = text});
}

// --- The lists

void DevPanel::ButtonDown(const std::string& pressed) {
  for (const std::string list : LISTS) {
    const bool opens = list == pressed && !Looks::IsShown(scene_, "cheater_" + list + "_list");
    if (opens) tools_.tool_list->Close();
    if (opens && fill[list]) fill[list]();
    if (list == pressed) scene_.Set("cheater_close", {.input = opens});
    Looks::Show(scene_, "cheater_" + list + "_list", opens);
    if (list == "progress") Looks::Show(scene_, "cheater_progress_options", opens);
    scene_.Set("spr_cheater_" + list + "_back", {.colour = Colour{1, 1, opens ? 0.0 : 1.0}});
  }
}

void DevPanel::Close() {
  for (const std::string list : LISTS) {
    if (Looks::IsShown(scene_, "cheater_" + list + "_list")) return ButtonDown(list);
  }
}

// --- Buttons

// For fingers.
void DevPanel::ChangeMode() {
  is_tall_ = !is_tall_;
  HeightChange(is_tall_ ? TALL : NORMAL);
}

void DevPanel::HeightChange(double half) {
  for (const std::string part : {"room_back", "progress_back", "execute_back"}) {
    scene_.Set("spr_cheater_" + part, {.scale_y = half});
    scene_.Set("cheater_" + part, {.y = half});
  }
  scene_.Set("spr_cheater_progress_check_back", {.scale_y = half});
  for (const std::string part : {"console_clear", "console_keyboard"})
    scene_.Set("spr_cheater_" + part, {.scale_y = half});
  for (const std::string part : {"progress_check", "console_clear", "console_keyboard"})
    scene_.Set("cheater_" + part, {.y = -half - 10});
  scene_.Set("spr_cheater_but", {.y = half, .scale_y = half});
  scene_.Set("txt_cheater_but", {.y = half});
  scene_.Set("cheater_but_list", {.y = 2 * half});
  scene_.Set("cheater_buttons", {.y = half - 10});
  for (const std::string list : LISTS) scene_.Set("cheater_" + list + "_list", {.y = half + 10});
}

void DevPanel::SkipVideo() { level_.interface.HideInt(FilmScreen::NAME); }

void DevPanel::SoundOnOff() {
  is_sound_on_ = !is_sound_on_;
  for (const Channel channel : {Channel::SFX, Channel::ENV, Channel::SOUNDTRACK, Channel::VOICE})
    level_.engine.sound.SetVolume(channel, is_sound_on_ ? VOLUME : 0);
}
