#include "game/interface/cards/thought_bar.h"

#include "engine/engine.h"
#include "game/interface/controls/texts.h"
#include "game/interface/interface.h"
#include "game/interface/overlays.h"
#include "game/interface/views/choice_panel.h"
#include "game/level.h"
#include "game/places/navigation.h"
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
constexpr const char* GRANDMA = "anm_blackbartext_lipsing_grandma";
constexpr const char* ALCHEMY = "spr_blackbartext_lipsing_ho";

constexpr double SLIDE_TIME = 0.3;
constexpr double SHOW_POS = 180, HIGH_POS = 62, HIDE_POS = -75;
constexpr double SIGN_WIDTH = 96, SIGN_GAP = 18;
constexpr double TEXT_HEIGHT = 84;

// A close-up zz_NAME with a face where the bar would lie says so by an object obj_NAME_face.
double ShowPosition(Level& level) {
  const std::string zone = level.navigation.GetCurrentSubRoom();
  const bool has_face =
      zone.starts_with("zz_") && level.engine.scene.Exists("obj_" + zone.substr(3) + "_face");
  return has_face ? HIGH_POS : SHOW_POS;
}

}  // namespace

void ThoughtBar::Init(double z) {
  Widget::Init(z);
  scene.Bind(CATCHER, On::PRESS, [this] {
    if (KeepsPress()) return Hide();
    // The player need not click twice to go on, nor read the same again for having clicked where it came
    // from.
    read_ = scene.Get(TEXT).writing.key;
    Hide();
    level.engine.input.PassPress();
    read_.clear();
  });
}

bool ThoughtBar::KeepsPress() const {
  // While the seconds of a choice run out, the first click has to count.
  const bool shields = level.overlays.IsWaiting() && level.interface.GetIntShown() != ChoicePanel::NAME;
  return scene.Get(NAME).input && (level.engine.input.IsDroppedOn(BAND) || shields);
}

void ThoughtBar::WideScreenUpdate() {
  const bool wide = level.engine.IsWide();
  scene.Set(BAND, {.scale_x = wide ? 1 : 0.8, .scale_y = wide ? 1 : 1.2});
  scene.Set(TEXT, {.width = wide ? 800 : 700});
  PlaceWords();
}

void ThoughtBar::Show(const std::string& text, const std::string& icon) {
  if (text == read_) return;
  if (!shown_) return SlideIn({text, icon});
  next_ = Line{text, icon};
  SlideOut();
}

void ThoughtBar::Hide() {
  if (!std::exchange(shown_, false)) return;
  next_.reset();
  SlideOut();
}

std::string ThoughtBar::SignFor(const std::string& text) const {
  const auto has = [&](const char* part) { return text.find(part) != text.npos; };
  if (level.progress.current == "ext") {
    if (has("bbt_book4_firstopen")) return BOOK;
    return has("bbt_alchemical_firstopen") ? ALCHEMY : GRANDMA;
  }
  if (has("wrong")) return THOUGHT;
  return has("str_book_voc") ? BOOK : SPOKEN;
}

void ThoughtBar::SlideIn(const Line& line) {
  shown_ = true;
  const std::string sign = line.icon.empty() ? SignFor(line.text) : ICON;
  for (const char* one : {SPOKEN, THOUGHT, BOOK, GRANDMA, ALCHEMY, ICON})
    scene.Set(one, {.visible = one == sign});
  scene.Set(ICON, {.picture = line.icon});
  scene.Set(TEXT, {.text = line.text});
  PlaceWords();
  scene.Set(NAME, {.input = false});
  scene.Animate(BAR, Track::Y, {{SLIDE_TIME, ShowPosition(level), Curve::EASE_IN_OUT}},
                [this] { scene.Set(NAME, {.input = true}); });
}

void ThoughtBar::SlideOut() {
  scene.Set(NAME, {.input = false});
  scene.Animate(BAR, Track::Y, {{SLIDE_TIME, HIDE_POS, Curve::EASE_IN_OUT}}, [this] {
    if (const auto line = std::exchange(next_, {})) SlideIn(*line);
  });
}

// The sign and the words side by side, in the middle of the bar as a whole.
void ThoughtBar::PlaceWords() {
  FitText(scene, TEXT, {0, TEXT_HEIGHT});
  const double width = SIGN_WIDTH + SIGN_GAP + scene.Size(TEXT).x, left = -width / 2;
  for (const std::string& sign : scene.Children("obj_int_blackbartext_words")) {
    scene.Set(sign, {.x = left + (sign == TEXT ? SIGN_WIDTH + SIGN_GAP : SIGN_WIDTH / 2)});
  }
}
