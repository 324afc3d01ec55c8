// The rows for what the player does.
#include <algorithm>
#include <cmath>

#include "game/content/director.h"
#include "game/content/files.h"
#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/rows.h"
#include "game/content/rows/shared.h"
#include "game/help/hints.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/names.h"
#include "game/phone/energy_gate.h"
#include "game/places/afar.h"
#include "game/places/events.h"
#include "game/places/modes.h"
#include "game/play/items.h"
#include "game/play/notes.h"
#include "game/player/progress.h"
#include "game/replay.h"

namespace {

using Named = Mention::Kind;
using Hint = HintRecord::Type;

template <class R>
bool Pay(Level& level, const R& row, const std::string& event) {
  return row.free || level.energy.PayFor(event, Or(row.energy, event));
}

// --- Get

// Without needs of its own, what a panel yields waits for the work above it.
Condition NeedsOf(const Get& get, const Place& place) {
  if (get.needs.IsGiven() || !place.IsPanel()) return get.needs;
  std::vector<Condition> work;
  for (const std::string& event : place.events()) {
    if (!place.level.director.takings.contains(event)) work.emplace_back(event);
  }
  return All(work);
}

// The thing itself, and all that shows it.
std::vector<std::string> ViewsOf(const Get& get, const Place& place, const std::string& object) {
  std::vector<std::string> views = {object, object + "_shadow"};
  if (place.outer)
    views.push_back("spr_" + GetObjectName(place.module) + "_zz_" + place.prefix + "_" + get.item);
  return views;
}

// The layer in the bar of a piece, "inv_seal_1" of "seal13".
std::string LayerOf(const Get& get) {
  const std::string whole = get.adds.substr(0, get.adds.find_last_not_of("0123456789") + 1);
  const bool is_numbered = !whole.empty() && get.item.size() > whole.size() && get.item.starts_with(whole);
  return is_numbered ? "inv_" + whole + "_" + get.item[whole.size()] : "";
}

// What hangs by its string still glints in its middle. A piece of something larger has its anchor there.
void MoveOnto(Scene& scene, const std::string& thing, const std::string& sparkle) {
  const Object &glint = scene.Get(sparkle), &object = scene.Get(thing);
  if (glint.parent != object.parent || glint.x != object.x || glint.y != object.y) return;
  if (!object.area && std::abs(object.anchor.y - 0.5) < 0.2) return;
  const Vec size = scene.Size(thing), &anchor = object.anchor;
  const Rect area = object.area.value_or(Rect{-anchor.x * size.x, -anchor.y * size.y, size.x, size.y});
  const Transform at = Transform::Of({object.x, object.y}, {object.scale_x, object.scale_y}, object.ang);
  const Vec middle = at({area.x + area.w / 2, area.y + area.h / 2});
  scene.Set(sparkle, {.x = middle.x, .y = middle.y});
}

void ShowWhenReady(Place& place, const Condition& possible, const std::vector<std::string>& views,
                   const std::string& sparkle) {
  place.Watch(possible, [&level = place.level, views, sparkle](bool ready) {
    if (level.scene.Exists(sparkle)) {
      if (level.scene.Exists(views.front())) MoveOnto(level.scene, views.front(), sparkle);
      level.scene.Set(sparkle, {.alp = ready ? 1 : 0, .active = ready});
    }
    for (const std::string& view : views) {
      if (ready && level.scene.Exists(view) && level.scene.Get(view).alp == 0)
        level.stage.Blend({Show(view)});
    }
  });
}

void PutIntoBar(Level& level, const std::string& item, const std::string& object, const std::string& flies) {
  const bool is_seen = level.scene.IsLive(object);
  if (!is_seen) level.stage.Apply({Delete(object)});
  const std::string picture = flies.empty() || !is_seen ? "" : PicturePath(level, object, flies);
  level.interface.InventoryItemAdd(item, is_seen ? object : "", picture);
}

// --- Use

bool IsSpent(Level& level, const Use& use, const std::string& event) {
  if (use.keeps.IsGiven()) return !use.keeps(level);
  return std::ranges::all_of(level.director.items[use.item].uses, [&](const std::string& other) {
    return other == event || level.progress.IsEventDone(other);
  });
}

// The item comes to its place, is put down there if it stays, and does what it does.
Steps PlayOf(const Use& use, const std::string& object) {
  if (use.lies.empty() && use.play.empty()) return {Bring(use.item, object, Here())};
  Steps steps = use.play.empty() ? Steps{Wait(0.3)} : use.play;
  steps.insert(steps.begin(),
               use.lies.empty() ? LetGo(use.item, Here()) : PutDown(use.item, use.lies, Here()));
  return steps;
}

Steps LastingOf(const Use& use) {
  Steps steps = use.lasting;
  if (!use.lies.empty()) steps.insert(steps.begin(), Show(use.lies, Here()));
  return steps;
}

void ClaimWrongClick(Place& place, const Use& use, const std::string& event, const std::string& object,
                     const Condition& possible) {
  Steps steps = use.wrong;
  if (use.thought != NONE) {
    steps.insert(steps.begin(), Say(Or(use.thought, "bbt_" + place.prefix + "_" + event), Here()));
  }
  place.Mention(steps);
  // A place that nothing claims would still take the clicks that are meant for what lies below it.
  place.Claim(
      object, steps.empty() ? Never() : possible,
      [&place, event, steps] { place.level.stage.Play(WithSound(place, "hh_" + event, steps)); },
      "CURSOR_USE");
}

}  // namespace

void Get::Install(Place& place) const {
  Level& level = place.level;
  const std::string deed = Or(event, "get_" + item), thing = Or(object, "spr_" + place.prefix + "_" + item);
  const std::string given = Or(adds, item), sparkle = "gfx_" + GetObjectName(thing);
  const std::vector<std::string> views = ViewsOf(*this, place, thing);
  const HintRecord hint =
      by_itself ? HintRecord{.type = Hint::SEE} : HintRecord{.type = Hint::GET, .get_obj = Or(area, thing)};
  const std::string layer = LayerOf(*this);
  Steps changes = lasting;
  if (!layer.empty()) changes.push_back(Show(layer, Here()));
  const Condition possible = place.Add({deed, NeedsOf(*this, place), changes, hint});
  place.Mention(Named::ITEM_GIVEN, given, deed);
  place.Mention(Named::OBJECT, "inv_" + given);
  place.Mention(Named::TEXT, "inv_" + given);
  if (!flies.empty()) place.Mention(Named::PICTURE, flies, thing);
  if (!adds.empty()) level.director.items[adds].pieces.push_back(deed);

  level.events.AddSubscriber(deed, [=, this, &level] {
    const auto& pieces = level.director.items[given].pieces;
    const auto found =
        std::ranges::count_if(pieces, [&](auto& one) { return level.progress.IsEventDone(one); });
    if (!pieces.empty()) level.items.CountInv(given, int(found));
    const bool has_layer = flies.empty() && level.scene.Exists(layer);
    PutIntoBar(level, "inv_" + given, thing, has_layer ? level.scene.Get(layer).picture : flies);
    for (const std::string& view : views) {
      if (view != thing) level.stage.Blend({Delete(view)});
    }
    level.stage.Apply({Delete(sparkle)});
    TakeFromAfar(level, thing);
  });

  Steps steps = play;
  if (!silent) steps.push_back(PlaySound("aud_get_inv_sfx", Here()));
  const Action take = Performance(place, deed, steps, after);
  const auto pay = [=, this, &level] { return free_when(level) || Pay(level, *this, deed); };
  level.director.takings[deed] = {take, pay, at_closing};
  place.Mention(at_closing);
  if (by_itself) return place.WhenDue(possible, take);
  ShowWhenReady(place, possible, views, sparkle);
  place.Claim(
      Or(area, thing), possible, [deed, &level] { level.director.TakeAtCost(deed); }, cursor);
}

void Use::Install(Place& at) const {
  Level& level = at.level;
  const std::string deed = Or(event, "use_" + item), object = Or(place, "obj_" + at.prefix + "_" + deed);
  const std::string carried = "inv_" + item;
  const auto is_at_hand = [=, this, &level] {
    return level.interface.InventoryHas(carried) && level.director.HasAllPieces(item);
  };
  const Condition possible = at.Add(
      {deed, needs, LastingOf(*this),
       HintRecord{.type = Hint::USE, .inv_obj = carried, .use_place = object, .possible = is_at_hand}});
  at.Mention(Named::ITEM_USED, item, deed);
  at.Mention(keeps);
  at.Mention(lights);
  at.Mention(too_early);
  const Step happens = InOrder({InOrder(play), InOrder(after)});
  const bool has_sound = std::ranges::count(happens.mentions(), Named::SOUND, &Mention::kind) > 0;
  if (!has_sound) at.Mention(Named::SOUND, SoundOf(at, deed));
  level.director.items[item].uses.push_back(deed);
  level.director.uses_at.emplace(object, deed);
  const Condition is_found = lights.IsGiven() ? lights : Condition([=](Level&) { return is_at_hand(); });
  if (at.IsPanel()) at.has_part = Any({at.has_part, Condition{is_found, Not(deed)}});

  const Action spend = [=, this, &level] {
    if (IsSpent(level, *this, deed)) level.interface.InventoryItemRemove(carried);
  };
  level.events.AddSubscriber(deed, spend);
  const Action perform = Performance(at, deed, PlayOf(*this, object), after);
  const auto is_awaited = [=, this, &level](const std::string& dropped) {
    return dropped == item && !level.progress.IsEventDone(deed);
  };
  const auto apply = [=, this, &level] {
    if (!Pay(level, *this, deed)) return true;
    spend();
    const std::string note = level.notes.GetOpenNote();
    note.empty() ? perform() : level.notes.NoteScale(false, note, false, perform);
    return true;
  };
  const auto can_apply = [=, this, &level] { return possible(level) && level.director.HasAllPieces(item); };
  at.OnDrop([=, &at](const std::string& dropped) {
    return is_awaited(dropped) && at.IsDroppedOn(object) && can_apply() && apply();
  });
  at.OnDrop(
      [=, &at](const std::string& dropped) {
        return is_awaited(dropped) && at.Touches(dropped, object) && can_apply() && apply();
      },
      Place::Drop::TOUCHES);
  // In a panel the thing at least moves, as for a click.
  const Steps early = too_early.empty() && at.IsPanel() ? wrong : too_early;
  if (!early.empty()) {
    at.OnDrop(
        [=, this, &at, &level](const std::string& dropped) {
          if (!is_awaited(dropped) || !at.IsDroppedOn(object)) return false;
          level.stage.Play(early);
          return !too_early.empty();
        },
        Place::Drop::IS_EXPLAINED);
  }
  ClaimWrongClick(at, *this, deed, object, possible);
  at.Mention(enters);
  level.director.items[item].entering[deed] = enters;
}

void Click::Install(Place& place) const {
  Level& level = place.level;
  const std::string thing = Or(object, "obj_" + place.prefix + "_" + event);
  const auto hint =
      optional ? std::nullopt : std::optional(HintRecord{.type = Hint::CLICK, .use_place = thing});
  const Condition possible = place.Add({event, needs, lasting, hint, optional});
  const Action perform = Performance(place, event, play, after);
  place.Claim(
      thing, possible,
      [=, this, &level] {
        if (Pay(level, *this, event)) perform();
      },
      cursor);
  if (!on_entry) return;
  const auto was_possible = std::make_shared<bool>();
  place.At(Place::Moment::PRE_OPEN, [=, &level] { *was_possible = possible(level); });
  place.WhenDue({Condition([=](Level&) { return *was_possible; }), possible, IsTime(after_black)}, perform);
}

void Note::Install(Place& place) const {
  Level& level = place.level;
  const std::string small = "spr_" + place.prefix + "_" + name;
  place.Mention(needs);
  place.Mention(opened);
  place.Mention(closed);
  place.Mention(Named::OBJECT, small + "_big");
  if (event.empty() && !(lasting.empty() && after.empty())) {
    place.Mention(Named::FAULT, "a Note row without an event has no `lasting` and no `after`");
  }
  Action read = [] {};
  // Put away, it cannot be opened again before its event, which may take it from the screen.
  const auto was_read = std::make_shared<bool>();
  if (!event.empty()) {
    const Condition possible =
        place.Add({event, needs, lasting, HintRecord{.type = Hint::CLICK, .use_place = small}});
    read = [possible, was_read, &level, perform = Performance(place, event, play, after)] {
      if (!possible(level)) return;
      *was_read = true;
      perform();
    };
  }
  const Action open = [=, this, &level] {
    const bool is_about_to_go = *was_read && !level.progress.IsEventDone(event);
    if (is_about_to_go || !level.scene.Exists(small + "_big")) return;
    if (!free && !level.energy.PayFor(event, Or(event, "clk_" + name))) return;
    if (!opening_energy.empty() && !level.energy.PayFor(event, opening_energy)) return;
    level.notes.NoteScale(true, small, silent);
    level.stage.Play(opened);
    if (at_opening) read();
  };
  place.Claim(small, place.Needing(needs), open, "CURSOR_LOUPE");
  const Action put_away = [=, this, &level] {
    read();
    level.stage.Play(closed);
  };
  level.scene.Bind(small + "_big", On::ENTER, [&level] { level.modes.SetCursor("CURSOR_HAND"); });
  level.scene.Bind(small + "_big", On::LEAVE, [&level] { level.modes.SetCursor("CURSOR_DEFAULT"); });
  level.scene.Bind(small + "_big", On::PRESS, [=, this, &level] {
    if (!closing_energy.empty() && !level.energy.PayFor(event, closing_energy)) return;
    shuts_at_once ? level.notes.NoteScaleClose(small) : level.notes.NoteScale(false, small, silent);
    put_away();
  });
  place.At(goes_first ? Place::Moment::PRE_CLOSE : Place::Moment::CLOSE, [=, &level] {
    if (level.notes.GetOpenNote() == small) level.notes.NoteScaleClose(small);
  });
}

void Paper::Install(Place& place) const {
  const std::string taken = "get_" + item;
  const Note reading = {.name = item,
                        .event = event,
                        .needs = {needs, Not(taken)},
                        .opened = opened,
                        .closed = {TakeAtCost(taken)},
                        .opening_energy = opening_energy,
                        .closing_energy = closing_energy,
                        .goes_first = goes_first};
  // Something else may take it along unread.
  const Step as_read = Do([event = event](Level& level) {
    if (!level.progress.IsEventDone(event)) level.director.Finish(event);
  });
  const Get taking = {.item = item,
                      .needs = needs,
                      .lasting = lasting,
                      .after = {as_read},
                      .at_closing = event,
                      .free = free,
                      .free_when = free_when};
  // The first of the two has the click for as long as it is there.
  place.Install({Row(reading, Here()), Row(taking, Here())});
}

void Remark::Install(Place& place) const {
  place.Mention(when);
  place.Mention(play);
  place.Claim(
      object, IsRevisit(place.level) ? Never() : place.Needing(when),
      [this, &place] { place.level.stage.Play(play); }, cursor);
}
