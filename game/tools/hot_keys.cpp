#include "game/tools/hot_keys.h"

#include <algorithm>
#include <cstdio>

#include "engine/engine.h"
#include "game/content/director.h"
#include "game/game.h"
#include "game/help/hints.h"
#include "game/interface/interface.h"
#include "game/interface/search/search_list.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/module.h"
#include "game/places/navigation.h"
#include "game/places/room.h"
#include "game/play/input_lock.h"
#include "game/play/mini_games.h"
#include "game/player/progress.h"
#include "game/tools/bot/bot.h"
#include "game/tools/hooks.h"
#include "game/tools/panel.h"
#include "game/tools/review.h"
#include "game/tools/tool_list.h"
#include "game/tools/tools.h"

namespace {

constexpr const char* MARKER = "editor_super_cheater";
constexpr double SUPER_WIDTH = 64, SOUND_WIDTH = 32;
constexpr double SLOW = 0.2, FILM_PAUSE = 1.5;
constexpr const char* FILM_TIMER = "tmr_cheater_skip_video";
constexpr const char* TRACKED[] = {"int_tutorial_impl", "spr_int_tutorial_arrow_1",
                                   "spr_int_tutorial_arrow_2"};

bool IsTutorial(const std::string& event) { return event.starts_with("tutorial_"); }

}  // namespace

// Unless a review is on.
const HotKeys::Key HotKeys::PLAIN[] = {
    {"t", &HotKeys::ToggleBot}, {"q", &HotKeys::Step},
    {"u", &HotKeys::CloseNews}, {"return", &HotKeys::StepHo},
    {"s", &HotKeys::SkipVideo}, {"w", &HotKeys::LeaveIntro},
    {"h", &HotKeys::ReadyHint}, {"scrolllock", &HotKeys::ToggleInterface},
};

// The same, but only with --editor super.
const HotKeys::Key HotKeys::STRONG[] = {
    {"space", &HotKeys::Skip},
    {"pageup", &HotKeys::UndoLast},
    {"pagedown", &HotKeys::CompleteOne},
    {"delete", &HotKeys::CompleteUpToHere},
    {"numlock", &HotKeys::SlowMotion},
    {"end", &HotKeys::RestartStory},
    {"home", &HotKeys::RestartBonus},
    {"insert", &HotKeys::ToggleFastExecuter},
    {"c", &HotKeys::ToggleLogging},
    {"left shift", &HotKeys::ToggleBigSteps},
    {"right shift", &HotKeys::ToggleBigSteps},
    {"z", &HotKeys::SelectNext},
    {"x", &HotKeys::TellPosition},
    {"keypad 9", &HotKeys::TurnLeft},
    {"keypad 3", &HotKeys::TurnRight},
    {"keypad 8", &HotKeys::Up},
    {"keypad 2", &HotKeys::Down},
    {"keypad 4", &HotKeys::Left},
    {"keypad 6", &HotKeys::Right},
};

const HotKeys::Key HotKeys::ALWAYS[] = {
    {"pause", &HotKeys::Review},
    {"f12", &HotKeys::Review},
    {"keypad +", &HotKeys::ReviewMarkUp},
    {"=", &HotKeys::ReviewMarkUp},
    {"keypad -", &HotKeys::ReviewMarkDown},
    {"-", &HotKeys::ReviewMarkDown},
    {"l", &HotKeys::Unlock},
    {"m", &HotKeys::PressHint},
    {"space", &HotKeys::FinishSearch},
};

HotKeys::HotKeys(Tools& tools) : tools_(tools), level_(tools.level) {
  const std::string mode = level_.engine.config.Get(EDITOR_MODE);
  if (mode.empty()) return;
  const double width = mode == "super" ? SUPER_WIDTH : SOUND_WIDTH;
  level_.scene.Create(MARKER, Kind::GROUP);
  level_.scene.Set(MARKER, {.area = Rect{0, 0, width, width}});
}

template <std::size_t N>
bool HotKeys::Run(const Key (&keys)[N], const std::string& key) {
  const auto found = std::ranges::find_if(keys, [&](const Key& one) { return one.name == key; });
  if (found != std::end(keys)) (this->*found->press)();
  return found != std::end(keys);
}

void HotKeys::HotKey(const std::string& pressed) {
  // While Alt is held, the digit after it comes with it.
  const std::string key = pressed.starts_with("alt+") ? pressed.substr(4) : pressed;
  if (!tools_.review->IsOn() && !Run(PLAIN, key) && IsLdCheater() && !RunTool(key)) Run(STRONG, key);
  Run(ALWAYS, key);
}

// Alt, then a digit.
bool HotKeys::RunTool(const std::string& key) {
  const bool is_alt = key == "left alt" || key == "right alt";
  const bool was_armed = std::exchange(is_armed_, is_alt && !is_armed_);
  if (is_alt) return true;
  const bool is_digit = key.size() == 1 && key[0] >= '1' && key[0] <= '9';
  if (was_armed && is_digit) tools_.tool_list->Run(key[0] - '0');
  return was_armed && is_digit;
}

// Read once, as long as the level runs.
double HotKeys::MarkerWidth() const {
  if (!marker_width_) {
    const Object* marker = level_.scene.Find(MARKER);
    marker_width_ = marker && marker->area ? marker->area->w : 0;
  }
  return level_.engine.device.edition.editor ? *marker_width_ : 0;
}

bool HotKeys::IsLdCheater() const { return MarkerWidth() == SUPER_WIDTH; }
bool HotKeys::IsSoundCheater() const { return MarkerWidth() == SOUND_WIDTH; }

// --- In every start with --tools

void HotKeys::ToggleBot() { tools_.bot->Toggle(); }

void HotKeys::Step() { tools_.stepping.Step(); }

// The menu has no more news of what was unlocked.
void HotKeys::CloseNews() {
  level_.kx_global["bonusunlock"] = level_.kx_global["secretunlock"] = true;
  level_.progress.Common("std")["gamestart"] = true;
  level_.engine.store.SaveAll();
}

void HotKeys::StepHo() { tools_.bot->BotStepHo(); }

// The skip button of a puzzle is ready, too.
void HotKeys::SkipVideo() {
  level_.interface.ButtonSkipReload(0);
  Scene& scene = level_.scene;
  if (scene.Exists(FILM_TIMER)) return;
  scene.Create(FILM_TIMER, Kind::TIMER, Scene::INTERFACE);
  scene.StartBackgroundTimer(FILM_TIMER, FILM_PAUSE, [&scene] { scene.Delete(FILM_TIMER); });
  tools_.panel->SkipVideo();
}

void HotKeys::LeaveIntro() {
  if (!level_.engine.device.edition.editor || level_.room.GetCurrent() != "rm_intro") return;
  level_.interface.DialogVideoHide();
  level_.navigation.GotoRoom("rm_menu");
}

void HotKeys::ToggleInterface() {
  tools_.LogTrace(is_interface_shown_ ? "1" : "0");
  is_interface_shown_ = !is_interface_shown_;
  tools_.InterfaceSetVisible(is_interface_shown_);
}

void HotKeys::ReadyHint() { level_.interface.ButtonHintReload(0); }

// --- The strong ones

void HotKeys::Skip() {
  const std::string game = level_.mini_games.GetCurrentMiniGame();
  if (game.empty()) return;
  const bool in_panel = !level_.interface.GetCurrentInv().empty() && level_.plan.combination;
  Module* module = level_.FindModule(in_panel ? level_.plan.combination->name : level_.room.GetCurrent());
  if (module) module->Skip("win_" + game);
}

// The rooms show it at the next start of the level.
void HotKeys::UndoLast() {
  const auto undo = [this](const std::string& event) {
    const bool can = !IsTutorial(event) && level_.progress.IsEventDone(event);
    if (can) {
      level_.progress.Entry(event).update({{"done", 0}, {"start", 0}});
      tools_.LogTrace("set progress " + event + " done = 0");
    }
    return can;
  };
  auto& order = tools_.tool_list->in_game_done_order;
  for (; !order.empty(); order.pop_back()) {
    if (undo(order.back())) return;
  }
  for (auto row = level_.plan.progress.rbegin(); row != level_.plan.progress.rend(); ++row) {
    if (undo(row->event)) return;
  }
}

void HotKeys::CompleteOne() {
  for (const ProgressRow& row : level_.plan.progress) {
    if (!IsTutorial(row.event) && !level_.progress.IsEventDone(row.event))
      return tools_.stepping.Complete(row.event);
  }
}

// Until the next thing to do is one in this room.
void HotKeys::CompleteUpToHere() {
  const auto& events = level_.plan.progress;
  const auto is_here = [this](const ProgressRow& row) {
    const HintRecord* hint = level_.hints.Find(row.event);
    return hint && hint->room == level_.room.GetCurrent() && !level_.progress.IsEventDone(row.event);
  };
  for (std::size_t i = 0; i + 1 < events.size(); ++i) {
    if (IsTutorial(events[i].event) || !is_here(events[i + 1])) continue;
    std::vector<std::string> before;
    for (std::size_t j = 0; j <= i; ++j) {
      if (!IsTutorial(events[j].event)) before.push_back(events[j].event);
    }
    return tools_.stepping.Complete(before);
  }
}

void HotKeys::SlowMotion() {
  is_slow_ = !is_slow_;
  level_.engine.time_factor = is_slow_ ? SLOW : 1;
  tools_.LogTrace(is_slow_ ? "SlowMotion speed >> 0.2" : "SlowMotion disabled");
}

void HotKeys::RestartStory() {
  level_.game.LevelSwitch(Read(level_.progress.Common("std"), "chapter", "level1"));
}

void HotKeys::RestartBonus() { level_.game.LevelSwitch("levelext"); }

void HotKeys::ToggleFastExecuter() {
  tools_.stepping.InsertFastExecuter = !tools_.stepping.InsertFastExecuter;
}

void HotKeys::ToggleLogging() {
  logs_keys_ = !logs_keys_;
  tools_.LogTrace(logs_keys_ ? "keycodes_logging_on" : "keycodes_logging_off");
}

void HotKeys::ToggleBigSteps() {
  big_steps_ = !big_steps_;
  tools_.LogTrace(big_steps_ ? "track_shift_on" : "track_shift_off");
}

// --- An object that is nudged into its place

void HotKeys::SelectNext() {
  tracked_ = tracked_ ? (*tracked_ + 1) % std::size(TRACKED) : 0;
  if (level_.scene.Exists(TRACKED[*tracked_])) return Trace(">>");
  tools_.LogTrace(std::string("Error: no such object <") + TRACKED[*tracked_] + "> press Z again");
}

void HotKeys::TellPosition() {
  const bool can = level_.engine.device.edition.editor && tracked_ && level_.scene.Exists(TRACKED[*tracked_]);
  if (can) Trace("||");
}

void HotKeys::Trace(const char* mark) {
  const Object& object = level_.scene.Get(TRACKED[*tracked_]);
  char place[100];
  std::snprintf(place, sizeof place, " pos_x:%g pos_y:%g ang:%.2f", object.x, object.y, object.ang);
  tools_.LogTrace(mark + object.name + " @ " + level_.scene.Parent(object.name) + place);
}

void HotKeys::Change(double Object::*field, std::optional<double> Props::*property, double step) {
  if (!tracked_ || !level_.scene.Exists(TRACKED[*tracked_])) return;
  Props props;
  props.*property = level_.scene.Get(TRACKED[*tracked_]).*field + step * (big_steps_ ? 10 : 1);
  level_.scene.Set(TRACKED[*tracked_], props);
}

// --- Also during a review

void HotKeys::FinishSearch() {
  const std::string room = level_.room.GetCurrent();
  const auto* list = level_.interface.Find<SearchList>();
  const auto search = level_.director.searches.find("win_" + GetObjectName(room));
  const bool seeks = search != level_.director.searches.end() && list && list->search();
  if (seeks && !tools_.review->IsOn()) search->second();
}

void HotKeys::Review() { tools_.review->ReviewMode(); }
void HotKeys::ReviewMarkUp() { tools_.review->Grow(0.1); }
void HotKeys::ReviewMarkDown() { tools_.review->Grow(-0.1); }

void HotKeys::Unlock() {
  level_.input_lock.Lock(false);
  level_.input_lock.CustomLock(false, Stage::LOCK);
}

void HotKeys::PressHint() {
  level_.engine.messages.Send("Event_ButtonHint_Click",
                              {{"hint_state", level_.interface.ButtonHintGetTime() <= 0}});
}
