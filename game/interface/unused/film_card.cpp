/*
 * Shows a text card in place of a film, with the input locked until its skip button has come. Play
 * fades in the card, then the button, and only then unlocks; SkipClick takes both away and runs
 * the action kept in end_.
 */
#include "game/interface/unused/film_card.h"

#include <utility>

#include "game/interface/controls/fades.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/play/input_lock.h"

namespace {

constexpr const char *CARD = "obj_int_film_card", *TEXT = "txt_int_film_card", *SKIP = "int_film_card_skip";
constexpr double SHOW_SECONDS = 0.5, READING_SECONDS = 1, SKIP_SECONDS = 0.3;

}  // namespace

void FilmCard::Init(double z) {
  Widget::Init(z);
  scene.Bind(SKIP, On::PRESS, [this] { SkipClick(); });
}

void FilmCard::Play(const std::string& film, Action end) {
  if (end) end_ = std::move(end);
  level.interface.RemoveIntFromList(NAME);  // one film may follow the other
  level.interface.AddIntToList(NAME);
  level.input_lock.CustomLock(true, NAME);
  scene.Set(TEXT, {.text = "str_" + film});
  scene.Set(SKIP, {.alp = 0, .input = false});
  FadeIn(scene, CARD, SHOW_SECONDS, [this] {
    // With the fade of the card before it, the button starts to show after 1.5 seconds and can be
    // pressed after 1.8.
    scene.Animate(SKIP, Track::ALPHA, {{READING_SECONDS, 0}, {READING_SECONDS + SKIP_SECONDS, 1}}, [this] {
      level.input_lock.CustomLock(false, NAME);
      scene.Set(SKIP, {.input = true});
    });
  });
}

void FilmCard::SkipClick() {
  // The button's input flag doubles as the state: it bars a skip before the button is ready and a
  // second one during the fade.
  if (!scene.Get(SKIP).input) return;
  scene.Set(SKIP, {.input = false});
  level.interface.RemoveIntFromList(NAME);
  FadeOut(scene, CARD, SHOW_SECONDS);
  FadeTo(scene, SKIP, 0, SHOW_SECONDS);
  if (const Action end = std::exchange(end_, {})) end();
}
