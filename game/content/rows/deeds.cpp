// The rows for what the player does.
#include <algorithm>

#include "game/content/director.h"
#include "game/content/files.h"
#include "game/content/rows.h"
#include "game/content/rows/shared.h"
#include "game/help/hints.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/names.h"
#include "game/phone/energy_gate.h"
#include "game/places/events.h"
#include "game/play/items.h"
#include "game/play/notes.h"
#include "game/player/progress.h"
#include "game/replay.h"

namespace {

using Named = Mention::Kind;
using Hint = HintRecord::Type;

template <class R>
bool Pay(Level& level, const R& row, const std::string& event) {
  return row.free || level.energy.CheckEnergy(Or(row.energy, event));
}

// --- Get

// Without needs of its own, what a panel yields waits for the work above it.
Condition NeedsOf(const Get& get, const Place& place) {
  if (get.needs.IsGiven() || !place.IsPanel()) return get.needs;
  std::vector<Condition> work;
  for (const std::string& event : place.events()) {
    if (!place.level.director.takes.contains(event)) work.emplace_back(event);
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

void ShowWhenReady(Place& place, const Condition& possible, const std::vector<std::string>& views,
                   const std::string& sparkle) {
  place.Watch(possible, [&level = place.level, views, sparkle](bool ready) {
    if (level.scene.Exists(sparkle)) level.scene.Set(sparkle, {.alp = ready ? 1 : 0, .active = ready});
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

bool HasAllPieces(Level& level, const std::string& item) {
  return level.progress.AllDone(level.director.items[item].pieces);
}

bool IsSpent(Level& level, const Use& use, const std::string& event) {
  if (use.keeps.IsGiven()) return !use.keeps(level);
  return std::ranges::all_of(level.director.items[use.item].uses, [&](const std::string& other) {
    return other == event || level.progress.IsEventDone(other);
  });
}

// Places may overlap, and one that is not ready must not swallow the drop.
bool FitsAnotherUse(const Place& place, const std::string& item) {
  Level& level = place.level;
  return std::ranges::any_of(level.director.items[item].uses, [&](const std::string& event) {
    const HintRecord& use = *level.hints.Find(event);
    return use.IsPossible() && level.scene.IsBelow(use.use_place, place.Root()) &&
           place.IsDroppedOn(use.use_place);
  });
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

// For the item that is dropped on the way into its zone.
void OpenOnDrop(Place& zone, const std::string& item, const Condition& possible) {
  zone.outer->OnDrop([&zone, item, possible](const std::string& dropped) {
    Level& level = zone.level;
    const bool fits = dropped == item && possible(level) && HasAllPieces(level, item) && zone.open(level);
    if (!fits || !zone.outer->IsDroppedOn(zone.gate)) return false;
    level.director.OpenZone(zone.name);
    return true;
  });
}

}  // namespace

void Get::Install(Place& place) const {
  Level& level = place.level;
  const std::string deed = Or(event, "get_" + item), thing = Or(object, "spr_" + place.prefix + "_" + item);
  const std::string given = Or(adds, item), sparkle = "gfx_" + GetObjectName(thing);
  const std::vector<std::string> views = ViewsOf(*this, place, thing);
  const HintRecord hint =
      by_itself ? HintRecord{.type = Hint::SEE} : HintRecord{.type = Hint::GET, .get_obj = Or(area, thing)};
  const Condition possible = place.Add({deed, NeedsOf(*this, place), lasting, hint});
  place.Mention(Named::ITEM_GIVEN, given, deed);
  place.Mention(Named::OBJECT, "inv_" + given);
  if (!flies.empty()) place.Mention(Named::PICTURE, flies, thing);
  if (!adds.empty()) level.director.items[adds].pieces.push_back(deed);

  level.events.AddSubscriber(deed, [=, this, &level] {
    const auto& pieces = level.director.items[given].pieces;
    const auto found =
        std::ranges::count_if(pieces, [&](auto& one) { return level.progress.IsEventDone(one); });
    if (!pieces.empty()) level.items.CountInv(given, int(found), int(pieces.size()));
    PutIntoBar(level, "inv_" + given, thing, flies);
    for (const std::string& view : views) {
      if (view != thing) level.stage.Blend({Delete(view)});
    }
    level.stage.Apply({Delete(sparkle)});
  });

  const Step sound = PlaySound("aud_get_inv_sfx", Here());
  const Action take = Performance(place, deed, {InOrder(play), sound}, after);
  level.director.takes[deed] = take;
  if (by_itself) {
    return place.WhenDue(possible, [take, &level] {
      take();
      level.interface.InventoryOpen();
    });
  }
  ShowWhenReady(place, possible, views, sparkle);
  place.Claim(
      Or(area, thing), possible,
      [=, this, &level] {
        if (free_when(level) || Pay(level, *this, deed)) take();
      },
      "CURSOR_GET");
}

void Use::Install(Place& at) const {
  Level& level = at.level;
  const std::string deed = Or(event, "use_" + item), object = Or(place, "obj_" + at.prefix + "_" + deed);
  const std::string carried = "inv_" + item;
  const auto is_at_hand = [=, this, &level] {
    return level.interface.InventoryHas(carried) && HasAllPieces(level, item);
  };
  const Condition possible = at.Add(
      {deed, needs, lasting,
       HintRecord{.type = Hint::USE, .inv_obj = carried, .use_place = object, .possible = is_at_hand}});
  at.Mention(Named::ITEM_USED, item, deed);
  at.Mention(keeps);
  at.Mention(too_early);
  const bool has_sound = std::ranges::count(InOrder(play).mentions(), Named::SOUND, &Mention::kind) > 0;
  if (!has_sound) at.Mention(Named::SOUND, SoundOf(at, deed));
  level.director.items[item].uses.push_back(deed);

  const Action spend = [=, this, &level] {
    if (IsSpent(level, *this, deed)) level.interface.InventoryItemRemove(carried);
  };
  level.events.AddSubscriber(deed, spend);
  const Action perform =
      Performance(at, deed, play.empty() ? Steps{Bring(item, object, Here())} : play, after);
  at.OnDrop([=, this, &at, &level](const std::string& dropped) {
    if (dropped != item || level.progress.IsEventDone(deed) || !at.IsDroppedOn(object)) return false;
    if (!possible(level) || !HasAllPieces(level, item)) {
      if (FitsAnotherUse(at, item)) return false;
      level.stage.Play(too_early);
      return !too_early.empty();
    }
    if (Pay(level, *this, deed)) spend(), perform();
    return true;
  });
  ClaimWrongClick(at, *this, deed, object, possible);
  if (at.outer) OpenOnDrop(at, item, possible);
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
  place.WhenDue({Condition([=](Level&) { return *was_possible; }), possible}, perform);
}

void Note::Install(Place& place) const {
  Level& level = place.level;
  const std::string small = "spr_" + place.prefix + "_" + name;
  place.Mention(needs);
  place.Mention(opened);
  place.Mention(Named::OBJECT, small + "_big");
  Action read = [] {};
  if (!event.empty()) {
    const Condition possible =
        place.Add({event, needs, lasting, HintRecord{.type = Hint::CLICK, .use_place = small}});
    read = [possible, &level, perform = Performance(place, event, {}, after)] {
      if (possible(level)) perform();
    };
  }
  const Action open = [=, this, &level] {
    if (!free && !level.energy.CheckEnergy(Or(event, "clk_" + name))) return;
    level.notes.NoteScale(true, small, false, [=, this, &level] {
      if (at_opening) read();
      level.stage.Play(opened);
    });
  };
  place.Claim(small, place.Needing(needs), open, "CURSOR_LOUPE");
  level.scene.Bind(small + "_big", On::PRESS, [=, this, &level] {
    if (free || level.energy.CheckEnergy("clk_note_big")) level.notes.NoteScale(false, small, false, read);
  });
  place.At(Place::Moment::CLOSE, [=, &level] {
    if (level.notes.GetOpenNote() == small) level.notes.NoteScaleClose(small);
  });
}

void Remark::Install(Place& place) const {
  place.Mention(when);
  place.Mention(play);
  place.Claim(
      object, IsRevisit(place.level) ? Never() : place.Needing(when),
      [this, &place] { place.level.stage.Play(play); }, cursor);
}
