#include "game/places/room.h"

#include "engine/drawing/copies.h"
#include "engine/engine.h"
#include "game/game.h"
#include "game/level.h"
#include "game/places/afar.h"
#include "game/places/module.h"
#include "game/places/navigation.h"
#include "game/places/prefetch.h"
#include "game/play/autosave.h"
#include "game/play/input_lock.h"

namespace {

constexpr const char* BLACK = "spr_room_black_screen";
constexpr const char* LOCK = "room";
constexpr double LONGEST_BLACK = 1;

// The black lasts until the room can be shown whole.
void AwaitPictures(Level& level, const Action& reveal, double awaited) {
  // Only a paint finds out which are missing.
  const bool is_ready = awaited > 0 && !level.engine.pictures.IsPrefetching() && !Copies::AreAwaited();
  if (is_ready || awaited > LONGEST_BLACK) return reveal();
  level.scene.StartTimer(BLACK, 0,
                         [&level, reveal, awaited] { AwaitPictures(level, reveal, awaited + Engine::TICK); });
}

}  // namespace

void Room::Init() { level_.scene.Create(HUB, Kind::GROUP); }

void Room::Define(const std::string& name) { level_.scene.Attach(name, HUB); }

void Room::Switch(const std::string& newroom) {
  next_ = newroom;
  level_.engine.pictures.Trim();
  Prefetch(level_, newroom);
  if (state_ != State::LEAVING) GoBlack([this] { Leave(); });
}

void Room::SwitchLevel(const Action& elsewhere) {
  if (state_ != State::LEAVING) GoBlack(elsewhere);
}

void Room::GoBlack(const Action& end) {
  level_.input_lock.CustomLock(true, LOCK);
  const bool in_black = state_ == State::ENTERING || current_.empty();
  level_.scene.Attach(BLACK, Scene::LEVEL);
  if (!in_black) level_.scene.Set(BLACK, {.alp = 0});
  state_ = State::LEAVING;
  if (current_.empty()) return end();

  if (Module* old = level_.FindModule(current_)) old->PreClose();
  level_.scene.Set(current_, {.active = false, .input = false});
  Fade(1, end);
}

void Room::Leave() {
  if (!current_.empty()) {
    if (Module* old = level_.FindModule(current_)) old->Close();
    Define(current_);
    level_.scene.Set(current_, {.active = true});
  }
  SaveNow(level_);
  current_ = next_;
  Enter();
}

void Room::Enter() {
  state_ = State::ENTERING;
  level_.scene.Attach(current_, Scene::LEVEL);
  if (Module* module = level_.FindModule(current_)) module->PreOpen();
  // PreOpen may have sent the player on already.
  if (state_ != State::ENTERING) return;
  ShowZonesFromAfar(level_, current_);
  Prefetch(level_, current_);  // with what has just been put into it
  level_.scene.Set(current_, {.alp = 1, .visible = true, .active = false, .input = false});
  level_.scene.Set(BLACK, {.alp = 1});
  const auto reveal = [this] {
    // Or else the player has been sent on meanwhile.
    if (state_ == State::ENTERING) Fade(0, [this] { Open(); });
  };
  level_.game.has_window ? AwaitPictures(level_, reveal, 0) : reveal();
}

void Room::Open() {
  state_ = State::SHOWN;
  level_.scene.Attach(BLACK, HUB);
  // PreOpen may have opened a zone over it.
  const bool free = !level_.navigation.IsInSubRoom();
  level_.scene.Set(current_, {.active = free, .input = free});
  level_.input_lock.CustomLock(false, LOCK);
  if (const auto first = before_open_.extract(current_)) first.mapped()();
  if (Module* module = level_.FindModule(current_)) module->Open();
}

void Room::Fade(double alp, const Action& end) {
  level_.scene.Animate(BLACK, Track::ALPHA, {{FADE_TIME, alp}}, end);
}

void Room::SetCurrentRoomActive(bool active) {
  if (current_.empty()) return;
  level_.scene.Set(current_, {.active = active && !covered_});
}

void Room::Cover(bool covered) {
  covered_ = covered;
  // A room that is changing, or lies under a zone, is released by that.
  SetCurrentRoomActive(!covered && !IsSwitching() && !level_.navigation.IsInSubRoom());
}

void Room::SetCurrentRoomInput(bool input) {
  if (!current_.empty()) level_.scene.Set(current_, {.input = input});
}
