#include "game/interface/unused/magnifier.h"

#include <utility>

#include "engine/engine.h"
#include "game/interface/controls/fades.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/events.h"
#include "game/places/room.h"
#include "game/play/items.h"
#include "game/play/notes.h"
#include "game/player/progress.h"
#include "game/telling/audio.h"

namespace {

constexpr const char* LENS = "obj_int_loupe_drag";
constexpr const char* VIEW = "obj_int_loupe";
constexpr Vec HOME{90, 590};
constexpr double HOME_SECONDS = 0.3;
constexpr const char* ITEM = "inv_wondermagnifier";
constexpr const char* FIND = "common/audio/aud_find_rune";
constexpr const char* HUM = "common/audio/level1/aud_device_env";
constexpr double HUM_FADE = 0.5;

std::string Layer(const std::string& room) { return "rm_" + room + "_loupe"; }
std::string Rune(const std::string& room, int sign) {
  return "anm_" + room + "_rune_" + std::to_string(sign);
}
std::string End(const std::string& room) { return "vid_" + room + "_loupe"; }
std::string Event(const std::string& room, int sign) {
  return "clk_" + room + "_point_" + std::to_string(sign);
}

}  // namespace

void Magnifier::Init(double z) {
  Widget::Init(z);
  scene.Bind(LENS, On::DRAG_START, [this] { Take(); });
  scene.Bind(LENS, On::DRAG, [this] { Move(); });
  scene.Bind(LENS, On::DROP, [this] { Drop(); });
}

void Magnifier::Load() {
  for (const auto& [room, search] : searches_) {
    for (int sign = 1; sign <= search.signs; ++sign) {
      const std::string rune = Rune(room, sign);
      const auto& parts = scene.Get(rune).sequences;
      if (IsFound(room, sign) && parts.contains("")) scene.Set(rune, {.frame = parts.at("").last});
    }
  }
}

bool Magnifier::IsFound(const std::string& room, int sign) const {
  return level.progress.IsEventDone(Event(room, sign));
}

void Magnifier::Take() {
  level.SetCursor("CURSOR_NULL");
  level.items.HideDeployInv();
  const std::string place = level.room.GetCurrent();
  room_ = GetObjectPrefix(place) == "rm" ? GetObjectName(place) : "";
  if (!HasSeveral()) {
    is_item_ = level.interface.InventoryHas(ITEM);
    level.interface.InventoryItemRemove(ITEM);
    level.notes.ShowBbt(room_.empty() ? "bbt_loupe_not_active" : "bbt_loupe_active", {.in_every_mode = true});
  }
  if (room_.empty()) return;
  if (scene.Exists(Layer(room_))) scene.Attach(Layer(room_), VIEW);
  FadeIn(scene, VIEW, HOVER_SECONDS, [this] { level.audio.PlayAudio("sfx", HUM, true); });
  EndSearch(room_);  // for whoever left the game in the middle of what follows
}

void Magnifier::Move() {
  const Vec at = scene.FromField(name, level.engine.input.Cursor());
  scene.Set(LENS, {.x = at.x, .y = at.y});
  if (room_.empty()) return;
  for (int sign = 1; sign <= searches_[room_].signs; ++sign) {
    const std::string rune = Rune(room_, sign);
    if (IsFound(room_, sign)) continue;
    const bool seen = level.engine.input.IsDroppedOn(rune), plays = scene.IsPlaying(rune);
    if (seen && !plays) {
      level.audio.PlayAudio("sfx", FIND);
      scene.Play(rune, "", [this, room = room_, sign] { Discover(room, sign); });
    } else if (!seen && plays) {
      Darken(rune);
    }
  }
}

void Magnifier::Darken(const std::string& rune) {
  scene.StopPlaying(rune);
  scene.Set(rune, {.frame = 0});
}

void Magnifier::Discover(const std::string& room, int sign) {
  level.progress.SetEventDone(Event(room, sign));
  level.events.CallEventHandler(Event(room, sign));
  EndSearch(room);
}

void Magnifier::EndSearch(const std::string& room) {
  Search& search = searches_[room];
  if (search.signs == 0) return;
  int found = 0;
  for (int sign = 1; sign <= search.signs; ++sign) found += IsFound(room, sign);
  level.progress.Entry(End(room))["counter"] = found;
  if (found < search.signs || level.progress.IsEventDone(End(room))) return;
  stays_ = HasSeveral();
  level.engine.input.EndDrag();
  stays_ = false;
  if (search.signs == 1 && search.found) level.audio.PlayAudio("sfx", "common/audio/aud_get_inv_sfx");
  // Once: a hand that still moves takes the lens up again.
  if (const Action follow = std::exchange(search.found, {})) follow();
}

void Magnifier::Drop() {
  level.SetCursor("CURSOR_DEFAULT");
  level.audio.StopAudio("sfx", FIND);
  for (int sign = 1; sign <= searches_[room_].signs; ++sign) {
    if (!IsFound(room_, sign)) Darken(Rune(room_, sign));
  }
  scene.Animate(LENS, Track::XY, {{HOME_SECONDS, HOME, Curve::EASE_OUT}});
  if (std::exchange(is_item_, false)) level.interface.InventoryItemAdd(ITEM);
  if (!stays_) Hide();
}

void Magnifier::Hide() {
  if (room_.empty()) return;
  if (HasSeveral()) level.audio.PlayAudio("sfx", "common/audio/aud_close_zz");
  FadeOut(scene, VIEW, HOVER_SECONDS, [this, layer = Layer(std::exchange(room_, ""))] {
    level.audio.StopAudio("sfx", HUM, HUM_FADE);
    if (scene.Exists(layer)) scene.Attach(layer, Room::HUB);
  });
}
