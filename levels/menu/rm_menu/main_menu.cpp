// The main menu: a signpost at the lake, with a board for each way that there is.
#include <algorithm>
#include <cmath>
#include <functional>
#include <numbers>

#include "engine/engine.h"
#include "game/dialogs/dialogs.h"
#include "game/interface/controls/controls.h"
#include "game/interface/controls/fades.h"
#include "game/interface/interface.h"
#include "game/interface/views/strategy_guide.h"
#include "game/level.h"
#include "game/menu.h"
#include "game/operations.h"
#include "game/phone/port.h"
#include "game/places/bonus_rooms.h"
#include "game/places/events.h"
#include "game/places/module.h"
#include "game/places/navigation.h"
#include "game/play/input_lock.h"
#include "game/player/progress.h"
#include "game/telling/audio.h"
#include "levels/menu/menu.h"

namespace {

constexpr const char *SUB_MENU = "menu_port_hub_sub_menu", *LANTERN = "anm_menu_but_play_focus",
                     *GEAR = "spr_menu_but_gear";
constexpr const char* SIDES[] = {"menu_objects_left", "menu_objects_right"};
constexpr const char *DOOR = "audio/aud_click_menu_opendoor", *CLICK = "audio/aud_click_menu",
                     *NOTEBOOK = "audio/aud_click_menu_opennotebook", *GLEAM = "common/audio/aud_guidance";

// Those without words on them. Each tells its name, "txt_" and its own, under the pointer.
constexpr const char* ROUND_BUTTONS[] = {"menu_but_gear",  "menu_but_strguide", "menu_button_moregames",
                                         "menu_button_fb", "menu_but_forum",    "menu_but_sneakpeak"};

constexpr double PRESS_SECONDS = 0.5;  // a button shows that it was pressed
constexpr double SIDES_SECONDS = 0.6;
constexpr double FIRST_BOARD = 424, NEXT_BOARD = 78;
constexpr double NAME_WIDTH = 210;

// What swings to and fro as long as the menu is on the screen.
struct Swing {
  const char* object;
  Track track;
  double from, to, seconds;  // there and back
  bool is_small = false;
};
const Swing SWINGS[] = {
    {"spr_menu_clouds", Track::X, 422, 602, 120},
    {"spr_menu_mist", Track::X, 622, 402, 80},
    {"spr_menu_glitter_1", Track::ALPHA, 1, 0, 4},
    {"spr_menu_glitter_2", Track::ALPHA, 0, 1, 4},
    {"spr_menu_branch", Track::ANGLE, -0.01, 0.01, 7},
    {"spr_menu_ce_over", Track::ALPHA, 0.6, 1, 6},
    // At two paces, so that it never flies the same way.
    {"anm_menu_moth", Track::X, 700, 612, 3.4, true},
    {"anm_menu_moth", Track::Y, 500, 586, 2.6, true},
};

// The menu often stays open while nobody looks, so it moves in as few steps as the eye allows: what is large
// is slow, and costs most.
constexpr double SMALL_STEP = 2 * Engine::TICK, LARGE_STEP = 8 * Engine::TICK;

void LoopInSteps(Scene& scene, const char* object, Track track, double seconds, double step,
                 const std::function<double(double part)>& value) {
  const int steps = int(std::round(seconds / step));
  std::vector<Key> keys{{0, value(0)}};
  for (int i = 1; i <= steps; ++i) {
    keys.push_back({i * step, keys.back().value});
    keys.push_back({i * step, value(double(i) / steps)});
  }
  scene.Loop(object, track, keys);
}

void StartSwing(Scene& scene, const Swing& swing) {
  LoopInSteps(scene, swing.object, swing.track, swing.seconds, swing.is_small ? SMALL_STEP : LARGE_STEP,
              [&swing](double part) {
                const double way = (1 - std::cos(2 * std::numbers::pi * part)) / 2;
                return swing.from + (swing.to - swing.from) * way;
              });
}

// Each eighth of a turn looks the same, so the wheel goes on without end.
void TurnGear(Scene& scene) {
  constexpr double SECONDS = 1.5, MOVING = 2.0 / 3;  // the rest of the time it stands
  LoopInSteps(scene, GEAR, Track::ANGLE, SECONDS, SMALL_STEP, [](double part) {
    const double way = (1 - std::cos(std::numbers::pi * std::min(1.0, part / MOVING))) / 2;
    return way * std::numbers::pi / 4;
  });
}

class MainMenu : public Module {
 public:
  MainMenu(Level& level, const std::string& name);

  void Init() override;
  void PreOpen() override;
  void Open() override;
  void PreClose() override;
  bool GoBack() override;

 private:
  void Define(const char* operation, const char* sound, Action action);
  void DefineOperations();
  void PlayDown();
  bool HasGuide();
  void StrGuideDown();
  void MoreGamesDown();

  void NameButton(const std::string& button);
  void ShowWays();
  void ShowPlayer();
  void ShowNews();
  void UpdatePerformanceMode();
  void PlayNowAndThen(const std::string& animation, const std::string& sequence, const std::string& timer);

  void openGearSubMenu();
  void closeGearSubMenu();
  void SetSubMenu(bool on);
  // The button is seen to be pressed before it does anything.
  void Press(const std::string& button, Action action);

  std::string Address(const std::string& name) const { return level.engine.config.Get(name); }

  Scene& scene;
  Subscriptions subscriptions_;
  bool sub_menu_active_ = false;
  bool was_shown_ = false;
};

MainMenu::MainMenu(Level& level, const std::string& name)
    : Module(level, name), scene(level.scene), subscriptions_(level.engine.messages) {
  DefineOperations();
  subscriptions_.On("Event_Profile_Set", [this](const Value&) { ShowPlayer(); });
}

// --- The buttons

void MainMenu::Define(const char* operation, const char* sound, Action action) {
  level.operations.Define(operation, [this, sound, action = std::move(action)](const auto&) {
    level.audio.PlayAudio("sfx", sound);
    action();
  });
}

void MainMenu::DefineOperations() {
  const auto show = [this](const char* dialog, const char* param = "") {
    return [this, dialog, param] { level.dialogs.DialogWindowShow(dialog, param); };
  };
  const auto go_to = [this](const char* room) {
    return [this, room] { level.navigation.GotoRoom(room, true); };
  };
  Define("PlayDown", DOOR, [this] { PlayDown(); });
  Define("OptionsDown", DOOR, show("options", "menu"));
  Define("ExtraDown", DOOR, [this, go_to] {
    level.audio.PlayAudio("sfx", GLEAM);
    level.input_lock.LockFor(PRESS_SECONDS, go_to("rm_extra"));
  });
  Define("QuitDown", CLICK, show("common", "quit"));
  Define("ProfileDown", CLICK, show("profile"));
  Define("StrGuideDown", NOTEBOOK, [this] { StrGuideDown(); });
  Define("MoreGamesDown", DOOR, [this] { MoreGamesDown(); });
  Define("ForumDown", DOOR, [this] { level.engine.phone.OpenPage("forum"); });
  Define("SneakPeakDown", DOOR, go_to("rm_sequel"));

  Define("PersonalDataDown", DOOR, [this] { level.port.Show("dialog", "personaldata"); });

  const auto define = [this](const char* operation, Action action) {
    level.operations.Define(operation, [action = std::move(action)](const auto&) { action(); });
  };
  define("SupportDown", [this, show] {
    level.dialogs.button_click_sound();
    if (!level.engine.phone.OpenPage("support")) show("common", "support")();
  });
  define("CreditsDown", [this] { level.bonus_rooms.EnterBonusRm("rm_credits"); });
  define("FacebookDown", [this] {
    if (level.engine.device.OpenAddress(Address("facebook_url.url"))) level.engine.phone.LogEvent("ClickFB");
  });
  define("openGearSubMenu", [this] { openGearSubMenu(); });
  define("closeGearSubMenu", [this] { closeGearSubMenu(); });
}

void MainMenu::PlayDown() {
  level.engine.phone.LogEvent("Tutorial", {{"step_id", "loader_play"}, {"step_number", 9}});
  level.audio.PlayAudio("sfx", GLEAM);
  scene.Play(LANTERN);
  level.input_lock.LockFor(PRESS_SECONDS, [this] {
    scene.StopPlaying(LANTERN);
    scene.Set(LANTERN, {.frame = 0});
    MenuPlay(level);
  });
}

// Without the book in the game, there may be a page of the publisher's.
bool MainMenu::HasGuide() {
  if (!level.engine.device.edition.collector) return !Address("pages.guide").empty();
  auto* guide = level.interface.Find<StrategyGuide>();
  return guide && guide->IsWritten();
}

void MainMenu::StrGuideDown() {
  if (level.engine.device.edition.collector) return level.interface.StrategyGuideShow();
  level.engine.phone.OpenPage("guide");
}

void MainMenu::MoreGamesDown() {
  static constexpr const char* STORES[] = {"appstore", "google_play", "amazon"};
  const std::string edition = level.engine.device.edition.free_to_play ? "f2p." : "premium.";
  const std::string store = STORES[level.engine.device.Random(0, 2)];
  level.engine.device.OpenAddress(Address("moregames_url." + edition + store + ".default"));
}

// --- What is there

void MainMenu::Init() {
  for (const char* button : ROUND_BUTTONS) NameButton(button);
  for (const char* side : SIDES) scene.Set(side, {.alp = 0});
  const Engine& engine = level.engine;
  const bool collector = engine.device.edition.collector;
  scene.Set("txt_menu_sub_menu_info_txt",
            {.text = "txt_sub_menu_info",
             .param0 = engine.strings.Get(collector ? "window_title_ce" : "window_title")});
  for (const char* object : {"spr_menu_logo_ce", "spr_menu_ce_over"})
    scene.Set(object, {.visible = collector});
  for (const Swing& swing : SWINGS) StartSwing(scene, swing);
  scene.PlayLooped("anm_menu_moth");
  level.events.AddSubscriber("update_performance_mode_menu", [this] { UpdatePerformanceMode(); });
}

void MainMenu::NameButton(const std::string& button) {
  scene.Bind(button, On::ENTER, [this, button] {
    level.controls.DialogButtonMouseEnter(button);
    level.interface.PopupShow("txt_" + button);
  });
  scene.Bind(button, On::LEAVE, [this, button] {
    level.controls.DialogButtonMouseLeave(button);
    level.interface.PopupHide();
  });
}

// A button that leads nowhere is not there, and the boards below it move up.
void MainMenu::ShowWays() {
  const Engine& engine = level.engine;
  const auto show = [this](const char* button, bool on) {
    scene.Set(button, {.visible = on, .active = on, .input = on});
  };
  const std::pair<const char*, bool> boards[] = {{"menu_but_options", true},
                                                 {"menu_but_extra", scene.Exists("rm_extra")},
                                                 {"menu_but_credits", true},
                                                 {"menu_but_quit", !engine.device.IsPhone()}};
  double y = FIRST_BOARD;
  for (const auto& [board, on] : boards) {
    show(board, on);
    scene.Set(board, {.y = y});
    if (on) y += NEXT_BOARD;
  }
  show("menu_but_strguide", HasGuide());
  show("menu_button_moregames", engine.strings.Get("is_more_games_enabled") == "1");
  show("menu_button_fb", !Address("facebook_url.url").empty());
  show("menu_but_forum", !Address("pages.forum").empty());
  show("menu_but_sneakpeak", scene.Exists("rm_sequel"));
}

void MainMenu::ShowPlayer() {
  constexpr const char* LABEL = "txt_menu_but_profile";
  const std::string player = level.engine.store.Current();
  scene.Set("txt_menu_but_profile_other", {.visible = !player.empty()});
  scene.Set(LABEL, {.literal = UpperCase(player), .stretch = 1});
  scene.Set(LABEL, {.stretch = std::min(1.0, NAME_WIDTH / std::max(1.0, scene.Size(LABEL).x))});
}

// --- Coming and going

void MainMenu::PreOpen() {
  ShowWays();
  ShowPlayer();
  level.audio.PlayAudio("env", "common/audio/menu/aud_menu_env", true);
  level.audio.PlayMainTheme();
  const bool is_first = level.param.empty() && !std::exchange(was_shown_, true);
  for (const char* side : SIDES) {
    if (is_first) {
      scene.Animate(side, Track::ALPHA, {{0, 0}, {SIDES_SECONDS, 1}});
    } else {
      scene.Set(side, {.alp = 1});
    }
  }
  SetSubMenu(false);
  UpdatePerformanceMode();
  TurnGear(scene);
  level.port.Show("energy_panel");
}

void MainMenu::PreClose() {
  scene.StopAnimation(GEAR, Track::ANGLE);
  level.port.Hide("energy_panel");
}

void MainMenu::Open() {
  ShowNews();
  PlayNowAndThen("anm_menu_lighter", "lighter", "tmr_menu_anim");
  PlayNowAndThen("anm_menu_func_axeman_flash", "func_axeman_flash", "tmr_menu_anim_axeman_flash");
}

void MainMenu::PlayNowAndThen(const std::string& animation, const std::string& sequence,
                              const std::string& timer) {
  scene.Play(animation, sequence, [=, this] {
    scene.Set(animation, {.frame = 0});
    scene.StartTimer(timer, level.engine.device.Random(6, 36),
                     [=, this] { PlayNowAndThen(animation, sequence, timer); });
  });
}

void MainMenu::UpdatePerformanceMode() {
  const bool moves = level.engine.device.performance_mode == 0;
  for (const char* group : {"obj_menu_anim", "menu_objects_logo"}) scene.Set(group, {.active = moves});
  // Nothing stays in the middle of a flash.
  scene.Set("anm_menu_func_axeman_flash", {.visible = moves});
}

// In the collector's edition the end of a story opens something; the player hears of it once.
void MainMenu::ShowNews() {
  if (!level.engine.device.edition.collector) return;
  const auto is_over = [this](const char* type) {
    return level.progress.IsWon(type) && !level.progress.IsUnderWay(type);
  };
  const std::pair<const char*, bool> news[] = {{"bonusunlock", is_over("std") || is_over("bar")},
                                               {"secretunlock", is_over("ext")}};
  for (const auto& [message, is_due] : news) {
    if (!is_due || Read(level.kx_global, message, false)) continue;
    level.dialogs.DialogWindowShow("common", message);
    level.kx_global[message] = true;
    level.engine.store.SaveAll();
    return;
  }
}

bool MainMenu::GoBack() {
  if (sub_menu_active_) {
    closeGearSubMenu();
  } else {
    level.dialogs.DialogWindowShow("common", "quit");
  }
  return true;
}

// --- Behind the gear

void MainMenu::openGearSubMenu() {
  level.port.Hide("energy_panel");
  Press("menu_but_gear", [this] {
    const std::string version = level.engine.config.Get("version");
    const bool is_free = level.engine.device.edition.free_to_play;
    scene.Set("txt_menu_sub_menu_version_txt",
              {.text = is_free ? "txt_sub_menu_user" : "txt_sub_menu_version",
               .param0 = version,
               .param1 = level.port.GetUserId()});
    SetSubMenu(true);
  });
}

void MainMenu::closeGearSubMenu() {
  Press("spr_menu_but_back_button", [this] {
    level.port.Show("energy_panel");
    SetSubMenu(false);
  });
}

void MainMenu::Press(const std::string& button, Action action) {
  level.audio.PlayAudio("sfx", DOOR);
  scene.Set(button, {.scale = 1.1});
  level.input_lock.LockFor(PRESS_SECONDS, [=, this] {
    scene.Set(button, {.scale = 1});
    action();
  });
}

void MainMenu::SetSubMenu(bool on) {
  sub_menu_active_ = on;
  scene.Set(SUB_MENU, {.alp = on ? 1 : 0, .visible = on, .active = on, .input = on});
}

}  // namespace

ModulePlan MakeMainMenu() { return Make<MainMenu>("rm_menu"); }
