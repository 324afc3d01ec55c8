#include "game/interface/views/dialog_character.h"

#include "engine/engine.h"
#include "game/interface/controls/fades.h"
#include "game/interface/controls/frames.h"
#include "game/interface/controls/texts.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/play/input_lock.h"
#include "game/telling/audio.h"
#include "game/telling/conversations.h"
#include "game/telling/talk.h"

namespace {

constexpr const char* LOOK = "int_dialog_character_impl";
constexpr const char* CLICK_AREA = "obj_int_dialog_character_input";
constexpr const char* SKIP = "obj_int_dialog_character_skip";
constexpr const char* PANEL = "obj_int_dialog_character_words";
constexpr const char* PHRASE = "obj_int_dialog_character";
constexpr const char* WORDS = "txt_int_dialog_character";
constexpr const char* SPEAKER = "txt_int_dialog_character_name";
constexpr const char* PLATE = "spr_int_dialog_character_name";
constexpr const char* HINT = "txt_int_dialog_character_continue";
constexpr const char* CHOICE = "int_dialog_character_choise";
constexpr const char* CHOICE_FRAME = "grd_int_dialog_character_choise";

constexpr double BEHIND = -1000, TASK_DEPTH = 101;
constexpr double SKIP_POS_X = 918;
constexpr double SHOW_ANIM_TIME = 0.6, CHANGE_ANIM_TIME = 0.4, TASK_ANIM_TIME = 0.3, SLIDE_TIME = 0.5;
constexpr double SHOW_CHOISE_POS_X = 700, HIDE_CHOISE_POS_X = 1700;
constexpr FrameLook CHOICE_LOOK{.corner = {72, 72}, .mid = {1, 1}, .fixed = {600, 0}};
constexpr Vec WORDS_BOX{800, 90}, NAME_BOX{216, 40}, ANSWER_BOX{440, 88};

std::string Line(const char* kind, std::size_t i) {
  return kind + std::string("_int_dialog_character_choise_") + std::to_string(i + 1);
}

}  // namespace

void DialogCharacter::Init(double z) {
  Widget::Init(z);
  scene.Bind(CLICK_AREA, On::PRESS, [this] { level.conversations.Continue(); });
  scene.Bind(SKIP, On::PRESS, [this] { SkipClick(); });
  BindHover(level, SKIP, "spr_int_dialog_character_skip_focus");
  for (std::size_t i = 0; i < MOST_ANSWERS; ++i) {
    const std::string line = Line("spr", i);
    BindHover(level, line, line + "_picture_focus");
    scene.Bind(line, On::PRESS, [this, i] { level.conversations.DialogCharacterChoiceClk(int(i)); });
  }
}

void DialogCharacter::WideScreenUpdate() {
  const double margin = (level.engine.screen().ApplicationWidth() - 1024) / 2;
  scene.Set(SKIP, {.x = SKIP_POS_X + margin});
}

void DialogCharacter::Lock(bool on) { level.input_lock.CustomLock(on, "dialog_character"); }

void DialogCharacter::Show(const std::string& layer) {
  comes_up_ = true;
  scene.Set(CHOICE_FRAME, {.x = HIDE_CHOISE_POS_X, .input = false});
  scene.Set(PANEL, {.alp = 1});
  CoverScreen();
  scene.Set(layer, {.z = BEHIND});
  scene.Attach(layer, LOOK);
  level.interface.AddIntToList(NAME);
  FadeIn(scene, NAME, SHOW_ANIM_TIME);
}

void DialogCharacter::Hide() {
  level.interface.RemoveIntFromList(NAME);
  FadeOut(scene, NAME, SHOW_ANIM_TIME);
}

void DialogCharacter::SkipClick() { level.conversations.DialogCharacterSkipClick(); }

void DialogCharacter::SetSkip(bool on) { scene.Set(SKIP, {.visible = on, .active = on, .input = on}); }

void DialogCharacter::SetContinue(bool on) { scene.Set(CLICK_AREA, {.input = on}); }

// --- Words

void DialogCharacter::ChangePhrase(const std::string& speaker, const std::string& words) {
  scene.Set(HINT, {.text = "str_int_dialog_character_continue"});
  if (std::exchange(comes_up_, false)) {
    scene.Set(PHRASE, {.alp = 1});
    return Say(speaker, words);
  }
  FadeTo(scene, PHRASE, 0, CHANGE_ANIM_TIME, [this, speaker, words] {
    Say(speaker, words);
    FadeTo(scene, PHRASE, 1, CHANGE_ANIM_TIME);
  });
}

void DialogCharacter::Say(const std::string& speaker, const std::string& words) {
  scene.Set(SPEAKER, {.text = speaker});
  scene.Set(PLATE, {.visible = scene.Size(SPEAKER).x > 0});  // a narrator has no name
  scene.Set(WORDS, {.text = words});
  FitText(scene, SPEAKER, NAME_BOX);
  FitText(scene, WORDS, WORDS_BOX);
}

// --- Answers

void DialogCharacter::OfferAnswers(const std::vector<std::string>& answers, double seconds) {
  const std::size_t count = std::min(answers.size(), MOST_ANSWERS);
  double height = 0;
  for (std::size_t i = 0; i < MOST_ANSWERS; ++i) {
    const std::string line = Line("spr", i), text = Line("txt", i);
    const double middle = (double(i) - double(count - 1) / 2);
    scene.Set(line, {.y = middle * (count == 2 ? 120 : 98), .visible = i < count, .input = i < count});
    scene.Set(text, {.text = i < count ? answers[i] : ""});
    FitText(scene, text, ANSWER_BOX);
    height += scene.Size(text).y;
  }
  const double frame_height = count == 1 ? 206 : count == 2 ? 308 : height + 300;
  FrameGridSet(scene, CHOICE, GetParamsForGrid(CHOICE_LOOK, {0, frame_height}), CHOICE_LOOK);
  // Held out of sight for a while; opening the answers sooner takes the place of this.
  scene.Animate(CHOICE_FRAME, Track::X,
                {{0, HIDE_CHOISE_POS_X}, {std::max(0.0, seconds - SLIDE_TIME), HIDE_CHOISE_POS_X}},
                [this] { OpenAnswers(); });
}

void DialogCharacter::OpenAnswers() {
  SetContinue(false);
  Lock(true);
  scene.Set(HINT, {.text = "str_int_dialog_character_choise_question"});
  level.audio.PlayAudio("sfx", "common/audio/aud_answers_open");
  scene.Animate(CHOICE_FRAME, Track::X, {{SLIDE_TIME, SHOW_CHOISE_POS_X, Curve::EASE_IN_OUT}}, [this] {
    Lock(false);
    scene.Set(CHOICE_FRAME, {.input = true});
  });
}

void DialogCharacter::CloseAnswers(Action end) {
  scene.Set(CHOICE_FRAME, {.input = false});
  Lock(true);
  level.audio.PlayAudio("sfx", "common/audio/aud_answers_close");
  scene.Animate(CHOICE_FRAME, Track::X, {{SLIDE_TIME, HIDE_CHOISE_POS_X, Curve::EASE_IN_OUT}},
                [this, end = std::move(end)] {
                  Lock(false);
                  end();
                });
}

// --- Tasks

void DialogCharacter::ShowTask(const std::string& task, Action end) {
  scene.Set(task, {.z = TASK_DEPTH, .alp = 0, .input = true});
  scene.Attach(task, LOOK);
  Lock(true);
  FadeTo(scene, PANEL, 0, TASK_ANIM_TIME);
  FadeTo(scene, task, 1, TASK_ANIM_TIME, [this, end = std::move(end)] {
    Lock(false);
    end();
  });
}

void DialogCharacter::HideTask(const std::string& task, Action end) {
  Lock(true);
  FadeTo(scene, PANEL, 1, TASK_ANIM_TIME);
  FadeTo(scene, task, 0, TASK_ANIM_TIME, [this, task, end = std::move(end)] {
    Lock(false);
    scene.Detach(task);
    end();
  });
}
