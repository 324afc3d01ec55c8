#include "game/tools/tools.h"

#include <filesystem>

#include "engine/engine.h"
#include "game/game.h"
#include "game/help/hints.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/operations.h"
#include "game/tools/bot/bot.h"
#include "game/tools/console.h"
#include "game/tools/hot_keys.h"
#include "game/tools/panel.h"
#include "game/tools/review.h"
#include "game/tools/sound_helper.h"
#include "game/tools/story_lists.h"
#include "game/tools/tool_list.h"
#include "game/tools/touch/panel.h"

namespace fs = std::filesystem;

Tools::Tools(Level& level)
    : level(level),
      stepping(level),
      panel(std::make_unique<DevPanel>(*this)),
      lists(std::make_unique<StoryLists>(*this, *panel)),
      console(std::make_unique<DevConsole>(*this, *panel)),
      review(std::make_unique<Review>(*this)),
      sound_helper(std::make_unique<SoundHelper>(*this)),
      tool_list(std::make_unique<ToolList>(*this)),
      keys(std::make_unique<HotKeys>(*this)),
      bot(std::make_unique<Bot>(*this)),
      touch_panel(level.engine.device.IsPhone() ? std::make_unique<TouchPanel>(*this) : nullptr) {
  DefineCommands();
  if (keys->IsSoundCheater()) sound_helper->ShowAlone();
}

Tools::~Tools() = default;

// For the console, beside all that scene data may call.
void Tools::DefineCommands() {
  level.operations.Define("Next", [this](const auto& call) { stepping.InsertFastExecuterFunc(call[0]); });
  level.operations.Define("Restart", [this](const auto&) { level.game.LevelSwitch(level.plan.name); });
  level.operations.Define("AnimPlay", [this](const auto& call) { sound_helper->Play(call[0], call[1], {}); });
  level.operations.Define("BbtPrg", [this](const auto& call) { sound_helper->BbtPrg(call[0]); });
}

bool Tools::KeyDown(const std::string& key) {
  if (key == "alt+f1" || key == "alt+f11") {
    panel->HandleAltF1();
    keys->HotKey(key);  // Alt was for the panel
    return true;
  }
  const std::string field = level.engine.input.Focused();
  const bool is_ours = !field.empty() && (field == DevConsole::FIELD || review->IsTyping());
  if (is_ours && key == "return") {
    if (!review->EndTyping()) console->Execute();
    return true;
  }
  if (is_ours && key == "escape") {
    if (!review->IsTyping()) level.engine.input.Focus("");  // a note waits for its Enter
    return true;
  }
  const bool ends_review = review->IsOn() && (key == "f12" || key == "pause");
  if (field.empty() || ends_review) keys->HotKey(key);
  return false;
}

void Tools::EventDone(const std::string& event) {
  const HintRecord* hint = level.hints.Find(event);
  const bool is_played = !stepping.is_progress_executing_now();
  // Taking the finished thing is no work on it.
  const bool is_work = hint && hint->room == "int_deploy_inv" && hint->type != HintRecord::Type::GET;
  if (is_played && is_work) sound_helper->ActionDone(event);
  tool_list->in_game_done_order.push_back(event);
}

void Tools::LogTrace(const std::string& text) const {
  level.engine.Trace(level.engine.device.LocalTime("%Y-%m-%d %H:%M:%S") + " " + text);
}

void Tools::InterfaceSetVisible(bool visible) {
  const double alp = visible ? 1 : 0;
  for (const char* part : {Interface::HUD, Interface::TOP, Scene::INTERFACE_INTERNAL}) {
    level.scene.Set(part, {.visible = true});
    level.scene.Animate(part, Track::ALPHA, {{Interface::FADE_SECONDS, alp}},
                        [&scene = level.scene, part, visible] { scene.Set(part, {.visible = visible}); });
  }
}

std::string Tools::SaveScreenshot(const std::string& folder) const {
  const std::string place = level.engine.setup.profiles + "/" + folder + "/";
  const std::string name = place + level.engine.device.LocalTime("%Y-%m-%d %H-%M-%S");
  std::error_code error;
  fs::create_directories(place, error);
  std::string file = name + ".png";
  for (int number = 2; fs::exists(file, error); ++number) file = name + " " + std::to_string(number) + ".png";
  level.engine.painter.Paint();
  return level.engine.painter.WritePng(file) ? file : "";
}
