#include "game/interface/views/talk_panel.h"

#include "engine/engine.h"
#include "game/interface/controls/fades.h"
#include "game/interface/controls/frames.h"
#include "game/interface/controls/texts.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/play/input_lock.h"
#include "game/telling/conversations.h"
#include "game/telling/talk.h"

namespace {

constexpr const char* LOOK = "int_dialog_character_impl";
constexpr const char* CLICK_AREA = "obj_int_dialog_character_input";
constexpr const char* SKIP = "obj_int_dialog_character_skip";
constexpr const char* PANEL = "obj_int_dialog_character_words";
constexpr const char* SHADOW = "spr_int_dialog_character_impl_back";
constexpr const char* PHRASE = "obj_int_dialog_character";
constexpr const char* WORDS = "txt_int_dialog_character";
constexpr const char* SPEAKER = "txt_int_dialog_character_name";
constexpr const char* PLATE = "spr_int_dialog_character_name";
constexpr const char* HINT = "txt_int_dialog_character_continue";
constexpr const char* CHOICE = "int_dialog_character_choise";
constexpr const char* CHOICE_FRAME = "grd_int_dialog_character_choise";

const Fading FADING{TalkPanel::FADE_SECONDS, Curve::EASE_IN_OUT}, TASK_FADING{0.3, Curve::LINEAR};
constexpr double BEHIND = -1000, TASK_DEPTH = 101;
constexpr double SKIP_POS_X = 918;
constexpr double CHANGE_ANIM_TIME = 0.4, GROW_TIME = 0.35;
constexpr double CHOICE_RIGHT = 972, CHOICE_BOTTOM = 566;
constexpr FrameLook CHOICE_LOOK{.corner = {72, 72}, .mid = {1, 1}, .border = {72, 72}};
constexpr Vec WORDS_BOX{800, 90}, NAME_BOX{216, 40};
constexpr Vec LINE_WORDS{410, 84}, CARD_PICTURE{150, 140}, CARD_WORDS{154, 60};
constexpr double LINE_WIDTH = 490, LINE_LEAST = 68, PADDING = 26;

std::string Line(const char* kind, std::size_t i) {
  return kind + std::string("_int_dialog_character_choise_") + std::to_string(i + 1);
}

double FromMiddle(std::size_t i, std::size_t count) { return double(i) - double(count - 1) / 2; }

// An answer takes presses, and lights up, all over its plate.
void FitPlate(Scene& scene, std::size_t i, Vec size) {
  scene.Set(Line("spr", i), {.area = Rect{-size.x / 2, -size.y / 2, size.x, size.y}});
  for (const std::string& plate : {Line("grd", i), Line("grd", i) + "_focus"}) {
    Mesh mesh = scene.Get(plate).mesh;
    mesh.Fit(size);
    scene.SetMesh(plate, mesh.points);
  }
}

}  // namespace

void TalkPanel::Init(double z) {
  Widget::Init(z);
  scene.Bind(CLICK_AREA, On::PRESS, [this] {
    if (!words_change_) level.conversations.Continue();
  });
  scene.Bind(SKIP, On::PRESS, [this] { SkipClick(); });
  BindHover(level, SKIP, "spr_int_dialog_character_skip_focus");
  for (std::size_t i = 0; i < MOST_ANSWERS; ++i) {
    const std::string line = Line("spr", i);
    BindAnswer(level, line, Line("grd", i) + "_focus");
    scene.Bind(line, On::PRESS, [this, i] { level.conversations.DialogCharacterChoiceClk(int(i)); });
  }
}

void TalkPanel::WideScreenUpdate() {
  const double margin = (level.engine.screen().ApplicationWidth() - 1024) / 2;
  scene.Set(SKIP, {.x = SKIP_POS_X + margin});
}

void TalkPanel::Lock(bool on) { level.input_lock.CustomLock(on, "dialog_character"); }

void TalkPanel::Show(const std::string& layer, bool bright) {
  comes_up_ = true;
  level.interface.ButtonTaskHide();
  scene.Set(CHOICE_FRAME, {.scale = 0, .input = false});
  scene.Set(PANEL, {.alp = 1});
  scene.Set(HINT, {.alp = 0});
  scene.Set(SHADOW, {.alp = bright ? 0 : 1});
  CoverScreen();
  scene.Set(layer, {.z = BEHIND});
  scene.Attach(layer, LOOK);
  level.interface.AddIntToList(NAME);
  Lock(true);
  FadeIn(scene, NAME, FADING, [this] { Lock(false); });
}

void TalkPanel::Hide() {
  level.interface.ButtonTaskShow(FADE_SECONDS / 2);
  level.interface.RemoveIntFromList(NAME);
  FadeOut(scene, NAME, FADING, [this] {
    if (level.engine.device.IsPhone()) level.engine.pictures.Trim();  // it has little memory
  });
}

void TalkPanel::SkipClick() {
  if (!words_change_) level.conversations.DialogCharacterSkipClick();
}

void TalkPanel::SetSkip(bool on) { scene.Set(SKIP, {.visible = on, .active = on, .input = on}); }

void TalkPanel::SetContinue(bool on) {
  scene.Set(CLICK_AREA, {.input = on});
  Advise(on ? "str_int_dialog_character_continue" : "");
}

// It comes and goes with the words.
void TalkPanel::Advise(const std::string& text) {
  if (!text.empty()) scene.Set(HINT, {.text = text});
  FadeTo(scene, HINT, text.empty() ? 0 : 1, CHANGE_ANIM_TIME);
}

// --- Words

void TalkPanel::ChangePhrase(const std::string& speaker, const std::string& words) {
  words_change_ = !std::exchange(comes_up_, false);
  if (!words_change_) {
    scene.Set(PHRASE, {.alp = 1});
    return Say(speaker, words);
  }
  FadeTo(scene, PHRASE, 0, CHANGE_ANIM_TIME, [=, this] {
    Say(speaker, words);
    FadeTo(scene, PHRASE, 1, CHANGE_ANIM_TIME, [this] { words_change_ = false; });
  });
}

void TalkPanel::Say(const std::string& speaker, const std::string& words) {
  scene.Set(SPEAKER, {.text = speaker});
  scene.Set(PLATE, {.visible = scene.Size(SPEAKER).x > 0});  // a narrator has no name
  scene.Set(WORDS, {.text = words});
  FitText(scene, SPEAKER, NAME_BOX);
  WrapText(scene, WORDS, WORDS_BOX);
}

// --- Answers

void TalkPanel::OfferAnswers(const std::vector<Offer>& offers, std::optional<double> seconds, Action opened) {
  opened_ = std::move(opened);
  for (std::size_t i = 0; i < MOST_ANSWERS; ++i) {
    scene.Set(Line("spr", i), {.scale = 1, .visible = i < offers.size(), .input = i < offers.size()});
  }
  const bool has_pictures = std::ranges::any_of(offers, [](const Offer& o) { return !o.picture.empty(); });
  const Vec size = GetParamsForGrid(CHOICE_LOOK, has_pictures ? LayOutPictures(offers) : LayOutLines(offers));
  FrameGridSet(scene, CHOICE, size, CHOICE_LOOK);
  scene.Set(CHOICE_FRAME, {.x = CHOICE_RIGHT - size.x / 2, .y = CHOICE_BOTTOM - size.y / 2, .scale = 0});
  if (seconds) scene.Animate(CHOICE_FRAME, Track::SCALE, {{*seconds, 0}}, [this] { OpenAnswers(); });
}

Vec TalkPanel::LayOutLines(const std::vector<Offer>& offers) {
  double height = LINE_LEAST;
  for (std::size_t i = 0; i < offers.size(); ++i) {
    const std::string text = Line("txt", i);
    scene.Set(text, {.x = -LINE_WIDTH / 2 + 62,
                     .y = 0,
                     .anchor = Vec{0, 0.5},
                     .text = offers[i].text,
                     .align = Align::LEFT});
    WrapText(scene, text, LINE_WORDS);
    height = std::max(height, scene.Size(text).y + PADDING);
  }
  for (std::size_t i = 0; i < offers.size(); ++i) {
    scene.Set(Line("spr", i), {.x = 0, .y = FromMiddle(i, offers.size()) * height});
    scene.Set(Line("spr", i) + "_picture", {.x = -LINE_WIDTH / 2 + 34,
                                            .y = 0,
                                            .scale = 0.8,
                                            .picture = "assets/interface/dialog_character/choice"});
    FitPlate(scene, i, {LINE_WIDTH, height});
  }
  return {LINE_WIDTH, height * double(offers.size())};
}

Vec TalkPanel::LayOutPictures(const std::vector<Offer>& offers) {
  const bool has_words = std::ranges::any_of(offers, [](const Offer& offer) { return !offer.text.empty(); });
  const double words = has_words ? CARD_WORDS.y : 0;
  const Vec card = CARD_PICTURE + Vec{PADDING, PADDING + words};
  // Four in a row would hide the speaker.
  const std::size_t rows = offers.size() == MOST_ANSWERS ? 2 : 1, columns = offers.size() / rows;
  for (std::size_t i = 0; i < offers.size(); ++i) {
    const std::string picture = Line("spr", i) + "_picture", text = Line("txt", i);
    scene.Set(Line("spr", i),
              {.x = FromMiddle(i % columns, columns) * card.x, .y = FromMiddle(i / columns, rows) * card.y});
    scene.Set(picture, {.x = 0, .y = -words / 2, .picture = offers[i].picture});
    FitPicture(scene, picture, CARD_PICTURE);
    scene.Set(text, {.x = 0,
                     .y = CARD_PICTURE.y / 2,
                     .anchor = Vec{0.5, 0.5},
                     .text = offers[i].text,
                     .align = Align::CENTRE});
    WrapText(scene, text, CARD_WORDS);
    FitPlate(scene, i, card);
  }
  return {card.x * double(columns), card.y * double(rows)};
}

void TalkPanel::OpenAnswers() {
  SetContinue(false);
  Advise("str_int_dialog_character_choise_question");
  Lock(true);
  scene.Animate(CHOICE_FRAME, Track::SCALE, {{GROW_TIME, 1}, {GROW_TIME + GLANCE_SECONDS, 1}}, [this] {
    Lock(false);
    scene.Set(CHOICE_FRAME, {.input = true});
    if (const Action opened = std::exchange(opened_, {})) opened();
  });
}

void TalkPanel::CloseAnswers(Action end) {
  Advise("");
  scene.Set(CHOICE_FRAME, {.input = false});
  Lock(true);
  scene.Animate(CHOICE_FRAME, Track::SCALE, {{GROW_TIME, 0}}, [this, end = std::move(end)] {
    Lock(false);
    end();
  });
}

void TalkPanel::TakeAnswerAway(int line) {
  scene.Set(Line("spr", line), {.input = false});
  scene.Animate(Line("spr", line), Track::SCALE, {{GROW_TIME, 0}});
}

void TalkPanel::WithdrawAnswers() {
  // The back key may come while they grow.
  if (std::exchange(opened_, {})) Lock(false);
  scene.Set(CHOICE_FRAME, {.input = false});
  scene.Animate(CHOICE_FRAME, Track::SCALE, {{GROW_TIME, 0}});
}

// --- Tasks

void TalkPanel::BringForward(const std::string& object) {
  scene.Set(object, {.z = TASK_DEPTH, .input = true});
  scene.Attach(object, LOOK);
}

void TalkPanel::ShowTask(const std::string& task, Action end) {
  scene.Set(task, {.alp = 0});
  BringForward(task);
  Lock(true);
  FadeTo(scene, PANEL, 0, TASK_FADING);
  FadeTo(scene, task, 1, TASK_FADING, [this, end = std::move(end)] {
    Lock(false);
    end();
  });
}

void TalkPanel::HideTask(const std::string& task, Action end) {
  Lock(true);
  FadeTo(scene, task, 0, TASK_FADING, [this, task, end = std::move(end)] {
    Lock(false);
    scene.Detach(task);
    comes_up_ = true;
    FadeTo(scene, PANEL, 1, TASK_FADING);
    end();
  });
}
