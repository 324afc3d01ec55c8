#include "game/play/collecting.h"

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
#include "game/player/collectibles.h"
#include "game/player/progress.h"
#include "game/telling/audio.h"

namespace {

using enum Collectible::Kind;

constexpr double MORPH_SECONDS = 0.8, REST_SECONDS = 3;

// What flashes when it is taken. The room is "cellar".
std::string PictureOf(const Collectible& thing, const std::string& room) {
  const std::string picture = "spr_" + room;
  if (thing.kind == PIECE) return picture + "_collect2_item" + thing.number;
  return picture + (thing.kind == ITEM ? "_collect_item" : "_collect_morph_item");
}

// All that belongs to it.
std::string GroupOf(const Collectible& thing, const std::string& room) {
  return thing.kind == MORPH ? "obj_" + room + "_morph" : PictureOf(thing, room);
}

std::string SoundOf(Collectible::Kind kind) {
  const char* sound = kind == PIECE ? "aud_get_coin" : kind == ITEM ? "aud_get_collectibles" : "aud_clk_bite";
  return std::string("common/audio/") + sound;
}

std::string ItemOf(const std::string& room) { return "obj_" + room + "_collect_morph_item"; }
std::string LookAlikeOf(const std::string& room) { return "obj_" + room + "_replace_morph_item"; }

// There and back, each time after another while.
void Morph(Level& level, const std::string& room) {
  const double away = level.engine.device.Random(0, 2) + MORPH_SECONDS, back = away + REST_SECONDS,
               here = back + MORPH_SECONDS;
  const auto fade = [&](const std::string& object, double first, double second) {
    level.scene.Animate(object, Track::ALPHA, {{0, first}, {away, second}, {back, second}, {here, first}});
  };
  fade(ItemOf(room), 1, 0);
  fade(LookAlikeOf(room), 0, 1);
  level.scene.StartBackgroundTimer(ItemOf(room), here + REST_SECONDS, [&level, room] { Morph(level, room); });
}

void StopMorphing(Scene& scene, const std::string& room) {
  scene.RunTimer(ItemOf(room), false);
  for (const std::string& form : {ItemOf(room), LookAlikeOf(room)}) scene.StopAnimation(form, Track::ALPHA);
  scene.Set(ItemOf(room), {.alp = 1, .input = false});
  scene.Set(LookAlikeOf(room), {.alp = 0});
}

// One of another chapter lies among the items of that.
std::string PictureElsewhere(const Level& level, const Collectible& thing) {
  const auto& levels = level.game.levels();
  const auto chapter = std::ranges::find_if(levels, [&](const LevelPlan& plan) {
    return plan.combination && std::ranges::count(plan.progress, thing.event, &ProgressRow::event) > 0;
  });
  if (chapter == levels.end()) return "";
  return "assets/levels/" + chapter->name + "/" + chapter->combination->name + "/collect" +
         thing.number.back();
}

void ShowCard(Level& level, const Collectible& thing, const std::string& picture) {
  const int count = level.collectibles.Count(thing.kind);
  if (thing.kind == PIECE) {
    if (auto* card = level.interface.Find<PieceCard>()) card->Show(count);
  } else if (thing.kind == ITEM) {
    const Object* item = level.scene.Find(picture);
    if (auto* card = level.interface.Find<CollectibleCard>())
      card->Show(thing.number, item ? item->picture : PictureElsewhere(level, thing));
  } else if (auto* card = level.interface.Find<MorphCard>()) {
    card->Show(count);
  }
}

void Report(Level& level, Collectible::Kind kind) {
  Phone& phone = level.engine.phone;
  const int count = level.collectibles.Count(kind);
  if (kind == PIECE) {
    phone.LogEvent("PuzzleInfo", {{"puzzle_found_count", std::to_string(count)},
                                  {"puzzle_all_count", std::to_string(Collectibles::PIECES)}});
  } else if (kind == ITEM) {
    phone.LogEvent("ExpRoom",
                   {{"collectible_found_count", count}, {"collectible_all_count", Collectibles::ITEMS}});
  }
  level.analytics.IsAllProgressDone();
}

void Keep(Level& level, const Collectible& thing) {
  // A replayed room does not show it again.
  if (thing.kind != MORPH) level.progress.Record("scr")[thing.event] = {{"done", 1}, {"start", 1}};
  level.progress.SetEventDone(thing.event);
  level.collectibles.Add(thing);
}

void Take(Level& level, const Collectible& thing, const std::string& room) {
  Keep(level, thing);
  const std::string picture = PictureOf(thing, room);
  level.audio.PlayAudio("sfx", SoundOf(thing.kind));
  ShowCard(level, thing, picture);
  Report(level, thing.kind);
  if (thing.kind == MORPH) StopMorphing(level.scene, room);
  const Action end = [&level, event = thing.event] { level.events.CallEventHandler(event); };
  if (!level.scene.Exists(picture)) return end();
  FlashOver(level, picture, end);
  level.scene.Set(picture, {.visible = false});  // its copy fades
}

void Offer(Level& level, const Collectible& thing, const std::string& room) {
  const std::string picture = PictureOf(thing, room);
  level.scene.Bind(thing.kind == MORPH ? ItemOf(room) : picture, On::PRESS, [=, &level] {
    if (!level.progress.IsEventDone(thing.event)) Take(level, thing, room);
  });
  level.events.AddSubscriber(
      thing.event,
      [&level, all = GroupOf(thing, room)] {
        if (level.scene.Exists(all)) level.scene.Delete(all);
      },
      "rm_" + room);
  if (level.collectibles.IsTaken(thing.event)) {
    level.progress.SetEventDone(thing.event);
  } else if (thing.kind == MORPH) {
    Morph(level, room);
  }
}

}  // namespace

void OfferCollectibles(Level& level) {
  for (const ProgressRow& row : level.plan.progress) {
    if (const auto thing = Collectible::Of(row.event)) Offer(level, *thing, GetObjectName(row.room));
  }
}

void TakeCollectible(Level& level, const std::string& event, bool reported) {
  const auto thing = Collectible::Of(event);
  if (thing) Keep(level, *thing);
  level.events.CallEventHandler(event);
  if (thing && reported) Report(level, thing->kind);
}

void PickCollectible(Level& level, const std::string& event) {
  // One of another chapter lies nowhere here.
  const auto row = std::ranges::find(level.plan.progress, event, &ProgressRow::event);
  const std::string room = row == level.plan.progress.end() ? "" : GetObjectName(row->room);
  if (const auto thing = Collectible::Of(event)) Take(level, *thing, room);
}
