/*
 * Opens and closes notes by animating the small picture against the large one, and shows thoughts
 * on the bar. Both NoteScale and NoteFade lock the input for 0.3 seconds and end in the Action
 * from AtEnd, which unlocks and settles the state. While the animation runs, is_reading_ has
 * already changed but open_ has not. NoteScaleClose sets the closed state without an animation.
 */
#include "game/play/notes.h"

#include "engine/engine.h"
#include "game/help/hints.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/places/modes.h"
#include "game/play/input_lock.h"
#include "game/telling/audio.h"

namespace {

constexpr double SCALE_TIME = 0.3;
constexpr Rect EVERYWHERE{-1000, -1000, 2000, 2000};  // a click anywhere closes the note

}  // namespace

void Notes::NoteScale(bool open, const std::string& note, bool silent, Action end) {
  Scene& scene = level_.scene;
  const std::string big = note + "_big", shadow = note + "_shadow";
  // A call during the animation is dropped, and its end action with it.
  if (scene.IsAnimated(big, Track::SCALE)) return;
  // Both may hang at different places of the scene.
  const Vec small_place = scene.PositionIn(note, scene.Parent(big));
  // Kept for the end: closing moves the large picture onto the small one, and without putting it
  // back the next opening would aim at the wrong place.
  const Vec big_place{scene.Get(big).x, scene.Get(big).y};
  const double before = open ? 0 : 1, after = 1 - before;
  // What is wider than the window is seen as a whole all the same.
  const double width = scene.Size(big).x, room = level_.engine.screen().ApplicationWidth();
  // A picture 2000 wide in a window of 1600 grows only to 0.8.
  const double whole = width > room ? room / width : 1;

  level_.input_lock.Lock(true);
  is_reading_ = open;
  level_.hints.DeleteHintFx();
  if (!silent)
    level_.audio.PlayAudio("sfx", open ? "common/audio/aud_paper_open" : "common/audio/aud_paper_close");
  // These fade against the large picture: out when it opens, in when it closes.
  for (const std::string& one : {note, shadow}) {
    if (scene.Exists(one)) scene.Animate(one, Track::ALPHA, {{0, after}, {SCALE_TIME, before}});
  }
  scene.Set(big, {.alp = 1, .visible = true, .active = true, .input = open, .area = EVERYWHERE});
  scene.Animate(big, Track::XY,
                {{0, open ? small_place : big_place},
                 {SCALE_TIME, open ? big_place : small_place, Curve::EASE_IN_OUT}});
  scene.Animate(big, Track::SCALE, {{0, before * whole}, {SCALE_TIME, after * whole, Curve::EASE_IN_OUT}},
                [this, big, big_place, end = AtEnd(open, note, std::move(end))] {
                  level_.scene.Set(big, {.x = big_place.x, .y = big_place.y});
                  end();
                });
}

void Notes::NoteFade(bool open, const std::string& note, Action end) {
  const std::string big = note + "_big";
  if (level_.scene.IsAnimated(big, Track::ALPHA)) return;
  const double before = open ? 0 : 1, after = 1 - before;
  level_.input_lock.Lock(true);
  is_reading_ = open;
  level_.scene.Animate(note, Track::ALPHA, {{0, after}, {SCALE_TIME, before}});
  level_.scene.Set(big, {.visible = true, .active = true, .input = open, .area = EVERYWHERE});
  level_.scene.Animate(big, Track::ALPHA, {{0, before}, {SCALE_TIME, after}},
                       AtEnd(open, note, std::move(end)));
}

Action Notes::AtEnd(bool open, const std::string& note, Action end) {
  return [this, open, note, end = std::move(end)] {
    // Unlocked and settled before end runs, so end can lock again or ask for the open note.
    level_.input_lock.Lock(false);
    touched_.insert(note);
    open_ = open ? note : "";
    if (!open) level_.scene.Set(note + "_big", {.alp = 0, .active = false, .input = false});
    if (end) end();
  };
}

void Notes::NoteScaleClose(const std::string& note) {
  // A note whose animation never ran to its end is left as it is.
  if (!touched_.contains(note)) return;
  for (const std::string& one : {note, note + "_shadow"}) {
    if (level_.scene.Exists(one)) level_.scene.Set(one, {.alp = 1});
  }
  if (level_.scene.Exists(note)) level_.scene.Set(note, {.input = true});
  level_.scene.Set(note + "_big", {.alp = 0, .input = false});
  open_.clear();
  is_reading_ = false;
}

void Notes::ShowBbt(const std::string& text, const Thought& thought) {
  if (!thought.in_every_mode && !level_.modes.Has("text")) return;
  level_.interface.BBTShow(thought.variants > 1 ? NextVariant(text, thought) : text, thought.icon);
}

std::string Notes::NextVariant(const std::string& text, const Thought& thought) {
  // In order, this is the number to show next: with three variants 1, 2, 3 and then 3 % 3 + 1 = 1.
  // At random, it is the one shown last, which RandomOther is to avoid.
  Value& last = level_.kx_global["bbt"][text];
  if (!last.is_number()) last = 1;
  int variant = last.get<int>();
  if (thought.random) {
    last = variant = level_.engine.device.RandomOther(variant, thought.variants);
  } else {
    last = variant % thought.variants + 1;
  }
  return text + "_" + std::to_string(variant);
}
