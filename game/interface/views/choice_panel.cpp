#include "game/interface/views/choice_panel.h"

#include <numbers>

#include "engine/engine.h"
#include "game/interface/controls/fades.h"
#include "game/interface/controls/frames.h"
#include "game/interface/controls/texts.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/play/input_lock.h"
#include "game/telling/timed_choice.h"

namespace {

constexpr const char* QUESTION = "txt_int_timed_choice";
constexpr const char* ANSWERS = "obj_int_timed_choice_answers";
constexpr const char* CORD = "spr_int_timed_choice_cord";
constexpr const char* SPARK = "obj_int_timed_choice_spark";
constexpr const char* STAR = "spr_int_timed_choice_star";
constexpr const char* ALARM = "spr_int_timed_choice_alarm";

constexpr int MOST_OPTIONS = 3;
constexpr double APART = 324, CORD_LENGTH = 720;
constexpr Vec QUESTION_BOX{560, 40}, WORDS_BOX{250, 84}, PICTURE_BOX{78, 78};

// Seconds until it comes into sight and stands, and until it has gone.
struct Times {
  double comes, stands, goes;
  Curve curve;
};
constexpr Times QUICK{0.3, 0.6, 0, Curve::LINEAR}, SLOW{0.5, 1.2, 0.5, Curve::EASE_IN_OUT};

std::string Part(const char* kind, int answer, const char* suffix = "") {
  return kind + std::string("_int_timed_choice_") + std::to_string(answer) + suffix;
}

}  // namespace

void ChoicePanel::Init(double z) {
  Widget::Init(z);
  for (int answer = 1; answer <= MOST_OPTIONS; ++answer) {
    BindAnswer(level, Part("obj", answer), Part("spr", answer, "_focus"));
    scene.Bind(Part("obj", answer), On::PRESS, [this, answer] { level.timed_choice.Answer(answer); });
  }
}

void ChoicePanel::Show(const std::string& question, const std::vector<Offer>& offers, bool slowly,
                       Action shown) {
  scene.Set(QUESTION,
            {.text = level.engine.strings.Has(question) ? question : "str_int_timed_choice_question"});
  FitText(scene, QUESTION, QUESTION_BOX);
  for (int answer = 1; answer <= MOST_OPTIONS; ++answer) {
    scene.Set(Part("obj", answer), {.visible = false, .input = false});
  }
  double x = -APART * double(offers.size() - 1) / 2;
  for (const Offer& offer : offers) Place(offer, std::exchange(x, x + APART));
  scene.Set(ANSWERS, {.input = false});
  scene.Set(SPARK, {.alp = 0});
  ShowTime(1);

  CoverScreen();
  level.interface.AddIntToList(NAME);
  scene.Set(NAME, {.visible = true, .active = true, .input = true});
  const Times& times = slowly ? SLOW : QUICK;
  scene.Animate(
      NAME, Track::ALPHA,
      {{0, 0}, {times.comes, 0}, {times.stands, 1, times.curve}, {times.stands + GLANCE_SECONDS, 1}},
      std::move(shown));
}

void ChoicePanel::Place(const Offer& offer, double x) {
  const int answer = offer.answer;
  const std::string picture = Part("spr", answer, "_picture"), words = Part("txt", answer);
  // A picture takes its room from the words.
  const double taken = offer.picture.empty() ? 0 : PICTURE_BOX.x + 8;
  scene.Set(Part("obj", answer), {.x = x, .visible = true, .input = true});
  scene.Set(picture, {.x = (PICTURE_BOX.x - WORDS_BOX.x) / 2, .picture = offer.picture});
  FitPicture(scene, picture, PICTURE_BOX);
  scene.Set(words, {.x = taken / 2, .text = offer.text});
  WrapText(scene, words, {WORDS_BOX.x - taken, WORDS_BOX.y});
}

void ChoicePanel::Light() {
  scene.Set(ANSWERS, {.input = true});
  FadeTo(scene, SPARK, 1);
  scene.Loop(STAR, Track::SCALE, {{0, 0.9}, {0.07, 1.4}, {0.15, 0.8}, {0.2, 1.2}, {0.31, 0.9}});
  scene.Loop(STAR, Track::ANGLE, {{0, 0}, {0.9, 2 * std::numbers::pi}});
}

void ChoicePanel::ShowTime(double part_left) {
  const double length = CORD_LENGTH * part_left;
  scene.Set(CORD, {.crop = Rect{-CORD_LENGTH / 2, -20, length, 40}});
  scene.Set(SPARK, {.x = length - CORD_LENGTH / 2, .visible = part_left > 0, .active = part_left > 0});
}

void ChoicePanel::Throb() { scene.Animate(ALARM, Track::ALPHA, {{0.08, 1}, {0.48, 0, Curve::EASE_OUT}}); }

void ChoicePanel::Close(bool slowly) {
  // A press that comes a moment too late is not meant for the room.
  level.input_lock.LockFor(Input::DOUBLE_CLICK);
  scene.Set(NAME, {.input = false});
  const Times& times = slowly ? SLOW : QUICK;
  scene.Animate(NAME, Track::ALPHA, {{times.goes, 0, times.curve}},
                [this] { scene.Set(NAME, {.visible = false, .active = false}); });
  level.interface.RemoveIntFromList(NAME);
}
