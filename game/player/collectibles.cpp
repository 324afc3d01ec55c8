#include "game/player/collectibles.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/game.h"
#include "game/interface/cards/bonus_cards.h"
#include "game/interface/interface.h"
#include "game/interface/inventory/pickup.h"
#include "game/level.h"
#include "game/names.h"
#include "game/phone/analytics.h"
#include "game/places/events.h"
#include "game/player/achievements.h"
#include "game/player/progress.h"
#include "game/telling/audio.h"

namespace {

struct Collection {
  const char *event, *picture, *counter, *sound;
};
constexpr Collection PIECE{"get_collect2_obj_", "_collect2_item", "get_collect2", "aud_get_coin"};
constexpr Collection ITEM{"get_collect_item_", "_collect_item", "get_collect", "aud_get_collectibles"};
constexpr Collection MORPH{"get_collect_morph_item_", "_collect_morph_item", "get_morph_collect",
                           "aud_clk_bite"};

constexpr int PIECES = 24, ITEMS = 12;
constexpr double FLASH_SECONDS = 1.666;
constexpr double MORPH_SECONDS = 0.8, REST_SECONDS = 3;

}  // namespace

struct Collectibles::Thing {
  const Collection* of;
  std::string event;
  std::string number;  // "7", or "1_3"
  std::string room;    // "cellar"

  // What flashes when it is taken.
  std::string Picture() const { return "spr_" + room + of->picture + (of == &PIECE ? number : ""); }
};

void Collectibles::AddRecords(Value& state) {
  Value& pieces = state["collectibles2"] = {{"count", 0}};
  for (int i = 1; i <= PIECES; ++i) pieces[PIECE.event + std::to_string(i)] = {{"done", false}};
  state["collect"] = {{"objects_name", Value::array()}};
  state["morph"] = {{"objects_count", 0}, {"objects_name", Value::array()}};
}

std::optional<Collectibles::Thing> Collectibles::ThingOf(const std::string& event, const std::string& room) {
  for (const Collection* of : {&PIECE, &ITEM, &MORPH}) {
    if (event.starts_with(of->event))
      return Thing{of, event, event.substr(std::string(of->event).size()), room};
  }
  return {};
}

void Collectibles::Load() {
  for (const ProgressRow& row : level_.plan.progress) {
    if (const auto thing = ThingOf(row.event, GetObjectName(row.room))) Add(*thing);
  }
}

bool Collectibles::IsTaken(const std::string& event) const {
  const auto thing = ThingOf(event, "");
  return thing && IsTaken(*thing);
}

void Collectibles::Add(const Thing& thing) {
  const bool morph = thing.of == &MORPH;
  const std::string picture = thing.Picture(), group = "obj_" + thing.room + "_morph";
  level_.scene.Bind(morph ? "obj_" + GetObjectName(picture) : picture, On::PRESS,
                    [this, thing] { Take(thing); });
  level_.events.AddSubscriber(
      thing.event,
      [this, all = morph ? group : picture] {
        if (level_.scene.Exists(all)) level_.scene.Delete(all);
      },
      "rm_" + thing.room);
  if (IsTaken(thing)) {
    level_.progress.SetEventDone(thing.event);
  } else if (morph) {
    Morph(thing.room);
  }
}

// --- The player's records

bool Collectibles::IsTaken(const Thing& thing) const {
  if (!level_.game.HasBonusRooms()) return true;
  if (thing.of == &PIECE) return Read(level_.kx_global["collectibles2"][thing.event], "done", false);
  const Value& taken = level_.kx_global[thing.of == &ITEM ? "collect" : "morph"]["objects_name"];
  return std::ranges::find(taken, Value(thing.number)) != taken.end();
}

void Collectibles::Remember(const Thing& thing) {
  Phone& phone = level_.engine.phone;
  Value& global = level_.kx_global;
  if (thing.of == &PIECE) {
    Value& pieces = global["collectibles2"];
    pieces[thing.event]["done"] = true;
    const int count = pieces["count"].get<int>() + 1;
    pieces["count"] = count;
    phone.LogEvent("PuzzleInfo", {{"puzzle_found_count", std::to_string(count)},
                                  {"puzzle_all_count", std::to_string(PIECES)}});
    if (auto* card = level_.interface.Find<PieceCard>()) card->Show(count);
  } else if (thing.of == &ITEM) {
    Value& taken = global["collect"]["objects_name"];
    taken.push_back(thing.number);
    phone.LogEvent("ExpRoom", {{"collectible_found_count", taken.size()}, {"collectible_all_count", ITEMS}});
    if (auto* card = level_.interface.Find<CollectibleCard>())
      card->Show(thing.number, level_.scene.Get(thing.Picture()).picture);
  } else {
    Value& taken = global["morph"]["objects_name"];
    taken.push_back(thing.number);
    if (auto* card = level_.interface.Find<MorphCard>()) card->Show(int(taken.size()));
  }
  level_.achievements.Count(thing.of->counter);
  level_.analytics.IsAllProgressDone();
}

// --- In the room

void Collectibles::Take(const Thing& thing) {
  if (level_.progress.IsEventDone(thing.event)) return;
  // A replayed room does not show it again.
  if (thing.of != &MORPH) level_.kx_global["progress"]["scr"][thing.event] = {{"done", 1}, {"start", 1}};
  level_.progress.SetEventDone(thing.event);
  level_.audio.PlayAudio("sfx", std::string("common/audio/") + thing.of->sound);
  if (!IsTaken(thing)) Remember(thing);
  PickUp(level_, thing.Picture(), FLASH_SECONDS,
         [this, event = thing.event] { level_.events.CallEventHandler(event); });
  if (thing.of == &MORPH)
    level_.scene.Set("obj_" + thing.room + "_morph", {.visible = false, .input = false});
}

void Collectibles::Morph(const std::string& room) {
  const double away = level_.engine.device.Random(0, 2) + MORPH_SECONDS, back = away + REST_SECONDS,
               here = back + MORPH_SECONDS, end = here + REST_SECONDS;
  const auto fade = [&](const std::string& object, double first, double second) {
    level_.scene.Loop(object, Track::ALPHA,
                      {{0, first}, {away, second}, {back, second}, {here, first}, {end, first}});
  };
  fade("obj_" + room + "_collect_morph_item", 1, 0);
  fade("obj_" + room + "_replace_morph_item", 0, 1);
}
