#include "game/interface/cards/tutorial_bubble.h"

#include <algorithm>
#include <cmath>

#include "engine/engine.h"
#include "game/interface/controls/fades.h"
#include "game/interface/controls/frames.h"
#include "game/interface/controls/pin.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/play/input_lock.h"

namespace {

constexpr const char* SHEET = "int_tutorial_impl";
constexpr const char* TEXT = "txt_int_tutorial";
constexpr const char* CATCHER = "obj_int_tutorial_transpanent";  // takes the clicks beside the sheet
constexpr const char* LOCK = "tutorial";

constexpr int QUESTION = 1;     // the page that has to be answered, with "Yes"
constexpr int FIRST_GO_ON = 3;  // from this page on the same button says "Go on"
constexpr FrameLook LOOK{.corner = {259, 109}, .mid = {1, 1}, .min = {0, 218}, .fixed = {450, 0}};
constexpr double BELOW_POINT = 20;

const std::string BUTTON = "obj_int_tutorial_buttons_", BUTTON_TEXT = "txt_" + BUTTON;
constexpr double GAP = 164;  // from one button to the next

constexpr double BOB = 20, BOB_SECONDS = 1.4;

// Keeps the sheet away from both edges of the screen, so that most stand a little right of the middle.
double PlaceAcross(double x, double screen_width) {
  constexpr double MARGIN = 150, FAR_RIGHT = 700;
  const double least = MARGIN + LOOK.fixed.x, most = screen_width - least;
  if (x > FAR_RIGHT) x = least;
  return x > most ? most : std::max(x, least);
}

}  // namespace

void TutorialBubble::Init(double z) {
  Widget::Init(z);
  const auto bind = [this](const char* button, const char* answer) {
    scene.Bind(BUTTON + button, On::PRESS, [this, answer] { MouseDown(answer); });
  };
  bind("left", "yes");
  bind("mid", "no");
  bind("right", "skipall");
  scene.Bind(CATCHER, On::PRESS, [this] {
    level.engine.messages.Send("Event_Tutorial_Click", {{"button_id", "empty"}});
  });
}

void TutorialBubble::Show(const TutorialPage& page, bool offers_fewer) {
  scene.Set(TEXT, {.text = "str_tutorial_page_" + std::to_string(page.number)});
  const Vec size = GetParamsForGrid(LOOK, scene.Size(TEXT));
  FrameGridSet(scene, NAME, size, LOOK);
  scene.Set(SHEET, {.y = page.at.y + BELOW_POINT + size.y / 2});
  across_ = page.at.x;
  WideScreenUpdate();
  scene.Set(CATCHER, {.input = page.number != QUESTION});
  if (page.number == QUESTION) scene.Set(BUTTON_TEXT + "left", {.text = "str_int_tutorial_yes"});
  if (page.number == FIRST_GO_ON) scene.Set(BUTTON_TEXT + "left", {.text = "str_int_tutorial_ok"});
  PlaceButtons(offers_fewer);
  for (const TutorialArrow& arrow : page.arrows) ShowArrow(arrow);

  level.interface.AddIntToList(NAME);
  // Nobody is to click it away before it can be read.
  level.input_lock.CustomLock(true, LOCK);
  FadeIn(scene, NAME, HOVER_SECONDS, [this] { level.input_lock.CustomLock(false, LOCK); });
}

void TutorialBubble::WideScreenUpdate() {
  scene.Set(SHEET, {.x = PlaceAcross(across_, level.engine.screen().ApplicationWidth())});
}

void TutorialBubble::PlaceButtons(bool offers_fewer) {
  const double side = offers_fewer ? GAP : GAP / 2;
  scene.Set(BUTTON + "left", {.x = -side});
  scene.Set(BUTTON + "right", {.x = side});
  scene.Set(BUTTON + "mid", {.visible = offers_fewer, .input = offers_fewer});
}

void TutorialBubble::Hide(Action closed) {
  level.interface.RemoveIntFromList(NAME);
  // No press goes through the page while it fades.
  level.input_lock.CustomLock(true, LOCK);
  for (const std::string& arrow : std::exchange(arrows_, {})) {
    scene.Animate(arrow, Track::ALPHA, {{HOVER_SECONDS, 0, Curve::EASE_OUT}},
                  [this, arrow] { scene.Delete(arrow); });
  }
  FadeOut(scene, NAME, HOVER_SECONDS, [this, closed = std::move(closed)] {
    level.input_lock.CustomLock(false, LOCK);
    closed();
  });
}

void TutorialBubble::MouseDown(const std::string& answer) {
  const int step = answer == "yes" ? 15 : answer == "no" ? 16 : 17;
  const char* id = answer == "yes"  ? "interactive_help_yes"
                   : answer == "no" ? "interactive_help_sf"
                                    : "interactive_help_skip";
  level.engine.phone.LogEvent("Tutorial", {{"step_id", id}, {"step_number", step}});
  level.engine.messages.Send("Event_Tutorial_Click", {{"button_id", answer}});
}

// --- Arrows

void TutorialBubble::ShowArrow(const TutorialArrow& arrow) {
  const std::string sign = "spr_int_tutorial_arrow_" + std::to_string(arrows_.size() + 1);
  if (!scene.Exists(arrow.target)) return;
  const Vec way = arrow.at * (-1 / Length(arrow.at));
  scene.Create(sign, Kind::PICTURE);
  scene.Set(sign, {.ang = std::atan2(way.y, way.x), .alp = 0, .picture = "assets/interface/tutorial/arrow"});
  PinTo(level, sign, arrow.target, arrow.at);
  const Vec at{scene.Get(sign).x, scene.Get(sign).y};
  scene.Loop(sign, Track::XY,
             {{0, at},
              {BOB_SECONDS / 2, at + way * BOB, Curve::EASE_IN_OUT},
              {BOB_SECONDS, at, Curve::EASE_IN_OUT}});
  scene.Animate(sign, Track::ALPHA, {{HOVER_SECONDS, 1, Curve::EASE_IN_OUT}});
  arrows_.push_back(sign);
}
