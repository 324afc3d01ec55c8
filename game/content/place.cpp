#include "game/content/place.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/content/director.h"
#include "game/help/hints.h"
#include "game/interface/controls/cursors.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/events.h"
#include "game/places/modes.h"
#include "game/player/progress.h"

namespace {

// Gates have bindings of their own.
void BindCursor(Level& level, const std::string& object, const std::string& cursor) {
  if (cursor.empty() || level.scene.GetBinding(object, On::ENTER)) return;
  CheckCursor(level.engine, cursor);
  level.scene.Bind(object, On::ENTER, [&level, cursor] { level.modes.SetCursor(cursor); });
  level.scene.Bind(object, On::LEAVE, [&level] { level.modes.SetCursor("CURSOR_DEFAULT"); });
}

}  // namespace

Row::Row(const Rows& rows, Here here)
    : install_([rows](Place& place) { place.Install(rows); }), here_(here) {}
Row::Row(const Row&) = default;
Row::~Row() = default;

Place::Place(Level& level, std::string module, std::string name, Place* outer)
    : level(level),
      module(std::move(module)),
      name(std::move(name)),
      prefix(GetObjectName(this->name)),
      outer(outer) {}

bool Place::IsFinished() const { return !events_.empty() && level.progress.AllDone(events_); }

bool Place::CanBeReached() const {
  if (shown_) return true;
  if (!from && !IsPanel()) return level.director.CanTravelTo(name);
  return open(level) && (!from || from->CanBeReached());
}

bool Place::HasTask() const {
  return std::ranges::any_of(hints_, [](const auto& hint) { return hint.second.possible(); });
}

// --- Rows

void Place::Install(const Rows& rows, const Condition& needs) {
  const Condition outer_scope = std::exchange(scope_, Needing(needs));
  const Here outer_here = here_;
  for (const Row& row : rows) {
    here_ = row.here_.line() > 0 ? row.here_ : outer_here;  // a part of a row stands where that does
    rows_.emplace_back(row).install_(*this);
  }
  scope_ = outer_scope;
  here_ = outer_here;
}

Condition Place::Add(const Deed& deed) {
  const Condition needs = Needing(deed.needs), possible = {Not(deed.event), needs};
  Mention(::Mention::Kind::STEP, deed.event);
  Mention(needs, deed.event);
  Mention(deed.lasting);
  for (Place* place = this; place && !deed.optional; place = place->outer)
    place->events_.push_back(deed.event);

  // The handlers of a puzzle or a search are also called while it is only started.
  level.events.AddSubscriber(deed.event, [this, event = deed.event, lasting = deed.lasting] {
    if (level.progress.IsEventDone(event)) level.stage.Blend(lasting);
  });
  if (deed.hint) {
    HintRecord hint = *deed.hint;
    hint.possible = [this, possible, also = hint.possible] {
      return possible(level) && (!also || also()) && CanBeReached();
    };
    hints_.emplace_back(deed.event, std::move(hint));
  }
  return possible;
}

void Place::Claim(const std::string& object, const Condition& when, Action press, const std::string& cursor) {
  Mention(::Mention::Kind::TARGET, object);
  std::vector<Claimant>& claims = claims_[object];
  claims.push_back({when, std::move(press)});
  if (claims.size() > 1 || !level.scene.Exists(object)) return;

  const auto first = [this, &claims] {
    return std::ranges::find_if(claims, [this](const Claimant& claim) { return claim.when(level); });
  };
  level.scene.Bind(object, On::PRESS, [first, &claims] {
    if (const auto claim = first(); claim != claims.end()) claim->press();
  });
  BindCursor(level, object, cursor);
  OnRefresh([this, object, first, &claims] {
    if (level.scene.Exists(object)) level.scene.Set(object, {.input = first() != claims.end()});
  });
}

void Place::WhenDue(const Condition& due, Action begin) { dues_.emplace_back(due, std::move(begin)); }

void Place::Watch(const Condition& condition, std::function<void(bool)> changed) {
  OnRefresh([this, condition, changed = std::move(changed), held = std::optional<bool>()]() mutable {
    const bool holds = condition(level);
    if (std::exchange(held, holds) != holds) changed(holds);
  });
}

bool Place::IsDroppedOn(const std::string& object) const {
  return level.scene.Exists(object) && level.navigation.ApplyObj(object);
}

bool Place::Touches(const std::string& item, const std::string& object) const {
  constexpr double BESIDE = 100;
  const bool is_close_up = outer || IsPanel();
  return level.navigation.MayDrop() &&
         level.engine.input.Overlap("inv_" + item, object, is_close_up ? BESIDE : 0);
}

// --- Mentions

void Place::Record(::Mention mention) {
  if (mention.here.line() == 0) mention.here = here_;
  if (mention.kind == ::Mention::Kind::TALK || mention.kind == ::Mention::Kind::STEP) mention.of = module;
  level.director.mentions.push_back(std::move(mention));
}

void Place::Mention(::Mention::Kind kind, const std::string& what, const std::string& of) {
  Record({kind, what, {}, of});
}

void Place::Mention(const Steps& steps) {
  for (const Step& step : steps) {
    for (const ::Mention& mention : step.mentions()) Record(mention);
  }
}

void Place::Mention(const Condition& condition, const std::string& of_event) {
  for (const ::Mention& mention : condition.mentions()) {
    Mention(mention.kind, mention.name, mention.of.empty() ? of_event : mention.of);
  }
}

// --- In play

// That of a scene or a mini-game is the one with its gate.
const Place& Place::RoomOf() const { return from ? from->RoomOf() : *this; }

void Place::Load() {
  for (auto [event, hint] : hints_) {
    hint.room = IsPanel() ? "int_deploy_inv" : RoomOf().name;
    hint.zz = from || IsPanel() ? Root() : "";
    hint.zz_gate = gate;
    level.hints.Add(event, hint);
  }
}

void Place::Refresh() {
  for (const Action& refresh : refreshes_) refresh();
}

void Place::Tell(Moment moment) {
  shown_ = moment == Moment::PRE_OPEN || moment == Moment::OPEN;
  for (const Action& hook : hooks_[moment]) hook();
  level.director.Refresh();
}

bool Place::BeginWhatIsDue() {
  const auto due = std::ranges::find_if(dues_, [this](const auto& one) { return one.first(level); });
  if (due == dues_.end()) return false;
  due->second();
  return true;
}

bool Place::GoBack() const {
  const auto open = std::ranges::find_if(put_away_, [this](const auto& one) { return one.first(level); });
  if (open == put_away_.end()) return false;
  open->second();
  return true;
}

bool Place::UseItem(const std::string& item) const {
  return std::ranges::any_of(drops_, [&](const auto& drop) { return drop.second(item); });
}

// --- Plain code

Actor::Actor(Place& place) : place(place), level(place.level), scene(place.level.scene) {
  place.OnRefresh([this] { Refresh(); });
  place.At(Place::Moment::PRE_OPEN, [this] { PreOpen(); });
  place.At(Place::Moment::OPEN, [this] { Open(); });
  place.At(Place::Moment::PRE_CLOSE, [this] { PreClose(); });
  place.At(Place::Moment::CLOSE, [this] { Close(); });
}

void Actor::OnPress(const std::string& object, Action press, const std::string& cursor) {
  place.Mention(Mention::Kind::TARGET, object);
  scene.Bind(object, On::PRESS, std::move(press));
  BindCursor(level, object, cursor);
}

void Actor::Carry(const std::string& object, Carrying carrying, Here here) {
  ::Carry(scene, level.engine.input, object, std::move(carrying), here);
  BindCursor(level, object, "CURSOR_GET");
}

bool Actor::Overlap(Name one, Name other) const { return level.engine.input.Overlap(one, other); }
