#include "game/interface/cards/thought_bar.h"

#include <algorithm>
#include <utility>

#include "engine/engine.h"
#include "game/interface/controls/texts.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/names.h"
#include "game/player/progress.h"

namespace {

constexpr const char* CATCHER = "obj_int_blackbartext_transpanent";
constexpr const char* BAR = "obj_int_blackbartext";
constexpr const char* BAND = "spr_int_blackbartext";
constexpr const char* TEXT = "txt_int_blackbartext";
constexpr const char* ICON = "spr_int_blackbartext_icon";

constexpr const char* SPOKEN = "anm_blackbartext_lipsing_cyclical";
constexpr const char* THOUGHT = "anm_blackbartext_lipsing_thought";
constexpr const char* BOOK = "anm_blackbartext_lipsing_book";
constexpr const char* EVE = "anm_blackbartext_lipsing_grandma";
constexpr const char* ALCHEMY = "spr_blackbartext_lipsing_ho";

constexpr double SLIDE_TIME = 0.3;
constexpr double SHOW_POS = 180, HIDE_POS = -75;
constexpr double SIGN_WIDTH = 56, SIGN_GAP = 16;
constexpr double TEXT_HEIGHT = 54;

}  // namespace

void ThoughtBar::Init(double z) {
  Widget::Init(z);
  scene.Bind(CATCHER, On::PRESS, [this] {
    Hide();
    if (level.engine.input.Cursor().y >= HEIGHT) level.engine.input.PassPress();
  });
}

void ThoughtBar::WideScreenUpdate() {
  CoverScreen();
  const bool wide = level.engine.IsWide();
  scene.Set(BAR, {.x = wide ? 0 : -30});
  scene.Set(BAND, {.scale_x = wide ? 1 : 0.8, .scale_y = wide ? 1 : 1.2});
  PlaceWords();
}

// --- Coming and going

void ThoughtBar::Show(const std::string& text, const std::string& icon) {
  if (!shown_) return SlideIn({text, icon});
  next_ = Line{text, icon};
  SlideOut();
}

void ThoughtBar::Hide() {
  if (!std::exchange(shown_, false)) return;
  next_.reset();
  SlideOut();
}

void ThoughtBar::SlideIn(const Line& line) {
  shown_ = true;
  const std::string sign = line.icon.empty() ? SignFor(line.text) : ICON;
  for (const char* one : {SPOKEN, THOUGHT, BOOK, EVE, ALCHEMY, ICON})
    scene.Set(one, {.visible = one == sign});
  if (sign != ICON) scene.PlayLooped(sign);
  scene.Set(ICON, {.picture = line.icon});
  scene.Set(TEXT, {.text = line.text});
  PlaceWords();
  MakeRoom(HEIGHT);
  scene.Animate(BAR, Track::Y, {{SLIDE_TIME, SHOW_POS, Curve::EASE_IN_OUT}},
                [this] { scene.Set(CATCHER, {.input = true}); });
}

void ThoughtBar::SlideOut() {
  scene.Set(CATCHER, {.input = false});
  if (!next_) MakeRoom(0);
  scene.Animate(BAR, Track::Y, {{SLIDE_TIME, HIDE_POS, Curve::EASE_IN_OUT}}, [this] {
    if (const auto line = std::exchange(next_, {})) return SlideIn(*line);
    for (const char* sign : {SPOKEN, THOUGHT, BOOK, EVE, ALCHEMY}) scene.StopPlaying(sign);
  });
}

void ThoughtBar::MakeRoom(double down) {
  std::vector<std::string> displays;
  scene.ForEach([&](const Object& object) {
    if (GetObjectPrefix(object.name) == "dsp") displays.push_back(object.name);
  });
  for (const std::string& display : displays) {
    scene.IsLive(display) ? scene.Animate(display, Track::Y, {{SLIDE_TIME, down, Curve::EASE_IN_OUT}})
                          : scene.Set(display, {.y = down});
  }
}

// --- What it shows

std::string ThoughtBar::SignFor(const std::string& text) const {
  const auto has = [&](const char* part) { return text.find(part) != text.npos; };
  if (level.progress.current == "ext") {
    if (has("bbt_book4_firstopen")) return BOOK;
    return has("bbt_alchemical_firstopen") ? ALCHEMY : EVE;
  }
  if (has("wrong")) return THOUGHT;
  return has("str_book_voc") ? BOOK : SPOKEN;
}

// The sign and the words side by side, in the middle of the band as a whole.
void ThoughtBar::PlaceWords() {
  const double taken = SIGN_WIDTH + SIGN_GAP;
  WrapText(scene, TEXT, {level.engine.IsWide() ? 800.0 : 700.0, TEXT_HEIGHT});
  const double left = -(taken + scene.Size(TEXT).x) / 2;
  for (const std::string& sign : scene.Children("obj_int_blackbartext_words")) {
    scene.Set(sign, {.x = left + (sign == TEXT ? taken : SIGN_WIDTH / 2)});
  }
}
