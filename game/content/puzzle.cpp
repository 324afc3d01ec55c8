#include "game/content/puzzle.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/content/director.h"
#include "game/content/rows/shared.h"
#include "game/help/hints.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/phone/energy_gate.h"
#include "game/play/items.h"
#include "game/play/mini_games.h"
#include "game/player/achievements.h"
#include "game/player/progress.h"
#include "game/telling/audio.h"

Puzzle::Puzzle(Place& place, const Setting& setting)
    : Actor(place),
      name_(Or(setting.name, place.prefix)),
      event_(Or(setting.event, "win_" + name_)),
      saved_as_(setting.saved_as),
      buttons_(setting.buttons) {
  possible_ = place.Add({event_, setting.needs, setting.lasting, HintRecord{.type = HintRecord::Type::WIN}});
  const Step count = Do([this, quiet_skip = setting.quiet_skip](Level& level) {
    Leave();
    if (!buttons_ || (quiet_skip && Read(level.progress.Entry(event_), "skip_clk", false))) return;
    if (!level.progress.IsReplay()) level.audio.PlayAudio("sfx", "common/audio/aud_mg_win");
    level.achievements.PassingMgWin(name_);
  });
  win_ = Performance(place, event_, {InOrder(setting.play), count, InOrder(setting.opens)}, setting.after);
  level.director.puzzles[event_] = this;

  place.At(setting.buttons_at, [this] { open_ = true; });
  place.At(Place::Moment::PRE_CLOSE, [this] { open_ = false; });
  place.OnRefresh([this] { FollowProgress(); });
  // What it does once it is solved is still seen with its buttons.
  const Condition is_shown([this](Level&) { return open_ && !state_.is_null(); });
  place.Watch({is_shown, possible_}, [this](bool on) { on ? Begin() : Leave(); });
  // The game was left between the last move and the end of the win.
  place.WhenDue({possible_, Condition([this](Level&) { return IsSolved(); })}, win_);
}

// --- The state

bool Puzzle::IsInPlay() const { return !state_.is_null() && possible_(level) && !is_won_ && !IsSolved(); }

void Puzzle::FollowProgress() {
  const Value shown = state_;
  if (const auto saved = SavedState()) state_ = *saved;
  if (state_.is_null()) {
    state_ = Start();
    if (buttons_)
      place.Mention(Mention::Kind::TEXT, "ifo_" + name_ + (RulesPage().empty() ? "" : "_" + RulesPage()));
  }
  if (level.progress.IsEventDone(event_) && !IsSolved()) state_ = Solution();
  if (state_ != shown) Draw();
  if (!buttons_) UpdateHint();
  // They may also depend on more than the state.
  if (level.mini_games.GetCurrentMiniGame() == name_) UpdateRules();
}

void Puzzle::Save(const Value& state) {
  if (saved_as_ == NONE) return;
  Value& entry = level.progress.Entry(event_);
  saved_as_ == BY_FIELDS ? entry.update(state) : void(entry[saved_as_] = state);
  level.energy.Settle(event_);
}

std::optional<Value> Puzzle::SavedState() const {
  const Value* entry = level.progress.Find(level.progress.current, event_);
  if (!entry || saved_as_ == NONE) return {};
  if (saved_as_ != BY_FIELDS) {
    const Value saved = entry->value(saved_as_, Value());
    return saved.is_null() ? std::nullopt : std::optional(saved);
  }
  Value state = Start();
  for (const auto& [field, value] : state.items()) {
    const Value saved = entry->value(field, Value());
    if (std::string_view(saved.type_name()) != value.type_name()) return {};
    value = saved;
  }
  return state;
}

bool Puzzle::PayForMove(const std::string& action) { return level.energy.PayFor(event_, action); }

void Puzzle::MakeMove(Value next, const Steps& play) {
  const Action arrive = [this, next = std::move(next)] {
    state_ = next;
    Save(state_);
    Draw();
    UpdateRules();
    level.director.Refresh();
    if (possible_(level) && IsSolved()) win_();
  };
  // A lock would end a drag that is under way.
  play.empty() ? arrive() : level.stage.Play(play, arrive);
}

void Puzzle::Win(const Steps& play) {
  level.stage.Play(play, [this] {
    is_won_ = true;
    level.director.Refresh();
    win_();
  });
}

// --- Input

Condition Puzzle::InPlayAnd(Test when) const {
  return Condition([this, when = std::move(when)](Level&) { return IsInPlay() && (!when || when()); });
}

void Puzzle::Clickable(const std::string& object, Action press, Test when, const std::string& cursor) {
  place.Claim(object, InPlayAnd(std::move(when)), std::move(press), cursor);
}

void Puzzle::Draggable(const std::string& object, Carrying carrying, Test when, Here here) {
  place.Mention(Mention::Kind::TARGET, object);
  Carry(object, std::move(carrying), here);
  place.OnRefresh([this, object, free = InPlayAnd(std::move(when))] {
    if (scene.Exists(object)) scene.Set(object, {.input = free(level)});
  });
}

void Puzzle::Insertable(const Fitting& fitting, Test when, Here here) {
  const auto play = [this](const std::string& sound) {
    if (!sound.empty()) level.stage.PlayBeside({PlaySound(sound)});
  };
  const auto home = std::make_shared<Vec>();
  const auto take = [=, this] {
    play(fitting.taken);
    const Object& thing = scene.Get(fitting.thing);
    *home = {thing.x, thing.y};
  };
  const auto drop = [=, this] {
    play(fitting.let_go);
    if (level.engine.input.IsCancelled()) return false;
    const auto gap = std::ranges::find_if(
        fitting.gaps, [&](const std::string& one) { return Overlap(fitting.thing, one); });
    const bool fits = gap != fitting.gaps.end();
    if (fits) fitting.fits(*gap);
    if (!fits && fitting.remarks_miss) level.items.WrongApply();
    if (fits || !fitting.back) return fits;
    scene.Set(fitting.thing, {.x = home->x, .y = home->y});
    fitting.back();
    return true;
  };
  for (const std::string& sound : {fitting.taken, fitting.let_go}) {
    if (!sound.empty()) place.Mention(Mention::Kind::SOUND, sound);
  }
  Draggable(fitting.thing, {.on_take = take, .on_drop = drop}, std::move(when), here);
}

// --- What stands around it

void Puzzle::Begin() {
  Save(state_);
  if (!buttons_) return level.progress.SetEventStart(event_);
  level.mini_games.MiniGameShow(place.name == "mg_" + name_ ? "" : name_);
  rules_ = RulesPage();
}

void Puzzle::Leave() {
  if (level.mini_games.GetCurrentMiniGame() == name_) level.mini_games.MiniGameHide(name_);
}

void Puzzle::UpdateRules() {
  if (!buttons_ || !IsInPlay() || rules_ == RulesPage()) return;
  rules_ = RulesPage();
  level.interface.ButtonInfoChange(level.mini_games.GetRules());
}

void Puzzle::UpdateHint() {
  HintRecord* record = level.hints.Find(event_);
  if (!record || !IsInPlay()) return;
  std::vector<std::string> objects = Hint();
  objects.resize(2);
  record->type = objects[1].empty() ? HintRecord::Type::WIN : HintRecord::Type::CLICK;
  record->use_place = objects[0];
  record->inv_obj = objects[1];
}
