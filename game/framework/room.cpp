#include "game/framework/room.h"

#include "engine/engine.h"
#include "game/framework/level.h"
#include "game/framework/module.h"
#include "game/framework/navigation.h"

namespace {

constexpr const char* BLACK = "spr_room_black_screen";
constexpr double FADE_TIME = 0.25;

}  // namespace

void Room::Init() { level_.scene.Create(HUB, Kind::GROUP); }

void Room::Define(const std::string& name) { level_.scene.Attach(name, HUB); }

void Room::Switch(const std::string& newroom) {
  level_.scene.Attach(BLACK, Scene::LEVEL);
  level_.scene.Set(BLACK, {.alp = 0, .visible = true, .active = true});
  if (current_.empty()) return Leave("", newroom);

  if (Module* old = level_.FindModule(current_)) old->PreClose();
  level_.scene.Set(current_, {.active = false, .input = false});
  Fade(0, 1, [this, old = current_, newroom] { Leave(old, newroom); });
}

void Room::Leave(const std::string& old_room, const std::string& newroom) {
  if (!old_room.empty()) {
    if (Module* old = level_.FindModule(old_room)) old->Close();
    Define(old_room);
    level_.scene.Set(old_room, {.active = true});
  }
  if (autosave_) level_.engine.store.SaveAll();
  current_ = newroom;
  Enter(newroom);
}

void Room::Enter(const std::string& room) {
  level_.scene.Attach(room, Scene::LEVEL);
  if (Module* module = level_.FindModule(room)) module->PreOpen();
  level_.scene.Set(room, {.alp = 1, .visible = true, .active = false, .input = false});
  Fade(1, 0, [this, room] {
    level_.scene.Set(room, {.input = true});
    if (Module* module = level_.FindModule(room)) module->Open();
    level_.scene.Set(room, {.active = true});
    // Open may have asked for the next room already; the black screen is then that switch's.
    if (!level_.scene.IsAnimated(BLACK, Track::ALPHA)) level_.scene.Attach(BLACK, HUB);
  });
}

void Room::Fade(double from, double to, Action end) {
  level_.scene.Animate(BLACK, Track::ALPHA, {{0, from}, {FADE_TIME, to}}, std::move(end));
}

void Room::SetCurrentRoomActive(bool active) {
  if (current_.empty()) return;
  if (active) level_.navigation.SetMultiTouch(current_);
  level_.scene.Set(current_, {.active = active});
}

void Room::SetCurrentRoomInput(bool input) {
  if (!current_.empty()) level_.scene.Set(current_, {.input = input});
}
