#include "game/tools/touch/panel.h"

#include <algorithm>

#include "engine/engine.h"
#include "engine/scene/scenefile.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/operations.h"
#include "game/places/room.h"
#include "game/play/input_lock.h"
#include "game/player/progress.h"
#include "game/tools/bot/bot.h"
#include "game/tools/tools.h"
#include "game/tools/touch/tool_choices.h"

namespace {

const std::string PANEL = "wnd_dialog_cheater", BUTTONS = "wnd_dialog_cheater_button";
constexpr const char* SHOW_OR_HIDE = "spr_dialog_cheater_visible";

// By the codes of their keys, from F1 on.
constexpr std::pair<const char*, int> JUMPS[] = {{"level1", 112}, {"level2", 113},   {"level3", 114},
                                                 {"level4", 115}, {"levelscr", 116}, {"levelalt", 117}};
constexpr int BEFORE_F1 = 111, HIGHLIGHT_KEY = 9;

}  // namespace

TouchPanel::TouchPanel(Tools& tools)
    : tools_(tools),
      level_(tools.level),
      scene_(level_.scene),
      stepping_(level_, false),
      list_(level_),
      status_(level_, stepping_),
      log_(level_) {
  DefineOperations();
  level_.scene_file.Load("assets/shared/cheater/touch_panel.xml", Scene::INTERFACE);
}

TouchPanel::~TouchPanel() { scene_.Delete(PANEL); }

void TouchPanel::DefineOperations() {
  const auto define = [this](const char* name, Action run) {
    level_.operations.Define(name, [run = std::move(run)](const auto&) { run(); });
  };
  level_.operations.Define("CheIOS_Cheater", [this](const auto& call) { CheIOS_Cheater(call[0]); });
  define("hightlight", [this] { ToggleHighlight(); });
  define("CheIOS_Energy", [this] { OpenList("energy", EnergyChoices(level_, log_)); });
  define("CheIOS_placement_update", [this] { OpenList("placement", PlacementChoices()); });
  define("example_function", [this] {
    tools_.LogTrace("example_function");
    OpenList("example", ExampleChoices(tools_));
  });
  define("CheIOS_BotActive", [this] { tools_.bot->BotStart(); });
  define("CheIOS_Placement", [this] { tools_.bot->BotStop(); });
}

void TouchPanel::CheIOS_Cheater(const std::string& command) {
  if (command == "finish" && !level_.engine.store.Names().empty()) {
    for (const char* story : {"std", "ext"}) level_.progress.Common(story)["gamewin"] = true;
  }
  level_.input_lock.LockFor(0.1);
  const auto jump = std::ranges::find(JUMPS, command, [](auto& one) { return std::string_view(one.first); });
  const bool jumps = jump != std::end(JUMPS);
  const std::string button = command == "visible" ? SHOW_OR_HIDE
                             : jumps              ? PANEL + "_f" + std::to_string(jump->second - BEFORE_F1)
                                                  : PANEL + "_" + command;
  if (scene_.Exists(button)) scene_.Animate(button, Track::ALPHA, {{0, 1}, {0.2, 0.5}, {0.4, 1}});

  if (command == "hint") level_.interface.ButtonHintReload(0);
  if (command == "visible") ToggleVisible();
  if (!level_.IsMenu()) {
    if (command == "next") stepping_.Step();
    if (command == "rooms") OpenList("room", RoomsToEnter(level_));
    if (command == "progress") OpenList("progress", StepsToReach(level_, stepping_));
  }
  if (jumps) Jump(jump->second);
}

// The log would lie over it.
void TouchPanel::OpenList(const std::string& type, const Choices& choices) {
  log_.CheIOS_LogHide();
  list_.Open(type, choices);
}

void TouchPanel::Jump(int key) {
  Store& store = level_.engine.store;
  if (store.Names().empty()) {
    store.Add("Cheater");
    store.Choose("Cheater");
    store.state["currentprogress"] = "std";
    store.SaveAll();
  }
  level_.engine.messages.Send("Event_Level_CheatKeyPressed", {{"key", key}});
}

void TouchPanel::ToggleVisible() {
  status_.CheIOS_fps();
  log_.CheIOS_LogHide();
  ShowButtons(scene_.Get(BUTTONS).alp < 1);
}

void TouchPanel::ShowButtons(bool shown) {
  scene_.Set(BUTTONS, {.alp = shown ? 1.0 : 0.0, .input = shown});
  status_.FollowButtons(shown);
  if (!shown) return list_.CheIOS_clk();
  const std::string room = level_.room.GetCurrent();
  const bool in_menu = room == "rm_menu" || room == "rm_sequel" || room == "rm_extra" || room == "rm_intro";
  const double light = in_menu ? 0.5 : 1;
  for (const char* button : {"_hint", "_next", "_rooms", "_progress"})
    scene_.Set(PANEL + button, {.colour = Colour{light, light, light}, .input = !in_menu});
}

void TouchPanel::ToggleHighlight() {
  tools_.LogTrace("hightlight");
  level_.engine.messages.Send("Event_Level_CheatKeyPressed", {{"key", HIGHLIGHT_KEY}});
  highlight_ = !highlight_;
  scene_.Set("txt_dialog_cheater_button_highlight", {.literal = highlight_ ? "h on" : "h off"});
}
