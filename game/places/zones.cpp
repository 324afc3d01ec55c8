#include "game/places/zones.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/places/afar.h"
#include "game/places/gates.h"
#include "game/places/navigation.h"
#include "game/places/room.h"
#include "game/play/input_lock.h"
#include "game/telling/audio.h"

namespace {

constexpr const char* SHADE = "spr_subroom_black_screen";
constexpr const char* CATCHER = "subroom_input";  // a click beside the top zone closes it
constexpr const char* ZONE_LOCK = "subroom";
constexpr double SHADE_ALP = 0.8;
constexpr double SHOW_TIME = 0.5, HIDE_TIME = 0.5;

void Run(const Action& callback) {
  if (callback) callback();
}

}  // namespace

void Zones::Init() {
  Scene& scene = level_.scene;
  scene.Attach(HUB, Scene::LEVEL);
  scene.Bind(CATCHER, On::PRESS, [this] { level_.navigation.CloseSubRoom(); });
  scene.Bind(CATCHER, On::ENTER, [this] { level_.SetCursor("CURSOR_DOWN"); });
  scene.Bind(CATCHER, On::LEAVE, [this] { level_.SetCursor("CURSOR_DEFAULT"); });
}

ZoneCallbacks& Zones::Define(const std::string& zone) { return callbacks_[zone] = {}; }

const ZoneCallbacks* Zones::Find(const std::string& zone) const {
  const auto found = callbacks_.find(zone);
  return found == callbacks_.end() ? nullptr : &found->second;
}

std::vector<Zones::Zone>::iterator Zones::FindOpen(const std::string& zone) {
  return std::find_if(stack_.begin(), stack_.end(), [&](const Zone& z) { return z.opening.zone == zone; });
}

bool Zones::IsAnim() const {
  return std::any_of(stack_.begin(), stack_.end(),
                     [](const Zone& zone) { return zone.state != State::OPEN; });
}

void Zones::Open(const Opening& opening) {
  Scene& scene = level_.scene;
  const std::string& zone = opening.zone;
  // It may still be shrinking.
  if (FindOpen(zone) != stack_.end()) EndShrinking(zone);
  stack_.push_back({opening, State::GROWING});
  level_.gates.PutOut();  // in a room that stands still it would shine on
  level_.room.SetCurrentRoomActive(false);
  level_.room.SetCurrentRoomInput(false);
  scene.Set(HUB, {.visible = true, .active = true, .input = true});
  scene.Attach(SHADE, HUB);
  scene.Set(CATCHER, {.z = double(stack_.size()) - 0.5});
  scene.Set(zone, {.z = double(stack_.size()), .input = false});
  scene.Attach(zone, HUB);

  Grow(opening);
  if (const ZoneCallbacks* callbacks = Find(zone)) Run(callbacks->PreOpen);
  level_.interface.ConstructFrameSubroom(zone, scene.Size(zone), opening.button);
}

void Zones::Grow(const Opening& opening) {
  Scene& scene = level_.scene;
  const std::string& zone = opening.zone;
  level_.input_lock.CustomLock(true, ZONE_LOCK);
  const Vec size = scene.Size(zone);
  scene.Set(zone, {.area = Rect{-size.x / 2, -size.y / 2, size.x, size.y}});
  // The scene data may give a zone a smaller size to rest at.
  const double rest = Read(scene.Data(zone), "rest_scale", 1.0);
  scene.Animate(zone, Track::ALPHA, {{0, 0}, {SHOW_TIME, 1, Curve::EASE_IN}});
  scene.Animate(zone, Track::XY, {{0, opening.start}, {SHOW_TIME, opening.end, Curve::EASE_IN}});
  scene.Animate(zone, Track::SCALE,
                {{0, 0}, {0.4, 1.1, Curve::EASE_IN_OUT}, {SHOW_TIME, rest, Curve::EASE_IN_OUT}},
                [this, zone] { EndGrowing(zone); });
  scene.Animate(SHADE, Track::ALPHA, {{SHOW_TIME, SHADE_ALP}});
  level_.audio.PlayAudio("sfx", "common/audio/aud_open_zz");
  level_.interface.ShowFrameSubroom(zone, opening.frame);
}

void Zones::EndGrowing(const std::string& zone) {
  FindOpen(zone)->state = State::OPEN;
  level_.input_lock.CustomLock(IsAnim(), ZONE_LOCK);
  level_.scene.Set(zone, {.input = true});
  if (const ZoneCallbacks* callbacks = Find(zone)) Run(callbacks->Open);
}

bool Zones::Close(const std::string& zone) {
  const auto open = FindOpen(zone);
  if (open == stack_.end() || open + 1 != stack_.end() || open->state != State::OPEN) return false;
  Shrink(*open, stack_.size() > 1);
  return true;
}

void Zones::CloseAll() {
  for (std::size_t i = stack_.size(); i-- > 0;) {
    if (stack_[i].state != State::SHRINKING) Shrink(stack_[i], i + 1 < stack_.size());
  }
}

void Zones::Shrink(Zone& open, bool over_another) {
  Scene& scene = level_.scene;
  open.state = State::SHRINKING;
  const std::string zone = open.opening.zone;
  const Vec start = open.opening.start;
  scene.Set(zone, {.input = false});
  if (const ZoneCallbacks* callbacks = Find(zone)) Run(callbacks->PreClose);
  ShowZoneFromAfar(level_, zone);

  level_.audio.PlayAudio("sfx", "common/audio/aud_close_zz");
  level_.input_lock.CustomLock(true, ZONE_LOCK);
  scene.Animate(zone, Track::ALPHA, {{HIDE_TIME, 0}});
  scene.Animate(zone, Track::XY, {{HIDE_TIME, start}});
  scene.Animate(zone, Track::SCALE, {{0.1, 1.1, Curve::EASE_IN_OUT}, {HIDE_TIME, 0, Curve::EASE_IN_OUT}},
                [this, zone] { EndShrinking(zone); });
  if (!over_another) scene.Animate(SHADE, Track::ALPHA, {{HIDE_TIME, 0}});
}

void Zones::EndShrinking(const std::string& zone) {
  Scene& scene = level_.scene;
  level_.interface.HideFrameSubroom(zone);
  ShowZoneFromAfar(level_, zone);  // once more, for what was still fading when it began to close
  scene.Detach(zone);
  stack_.erase(FindOpen(zone));
  scene.Set(CATCHER, {.z = double(stack_.size()) - 0.5});
  level_.input_lock.CustomLock(IsAnim(), ZONE_LOCK);
  if (stack_.empty()) ReleaseRoom();
  if (const ZoneCallbacks* callbacks = Find(zone)) Run(callbacks->Close);
  // A phone has little memory.
  if (level_.engine.device.IsPhone()) level_.engine.pictures.Trim();
}

void Zones::ReleaseRoom() {
  level_.scene.Set(HUB, {.visible = false, .active = false, .input = false});
  level_.scene.Detach(SHADE);
  // A room that is still changing is released by its own opening.
  if (level_.room.IsSwitching()) return;
  level_.room.SetCurrentRoomActive(true);
  level_.room.SetCurrentRoomInput(true);
}
