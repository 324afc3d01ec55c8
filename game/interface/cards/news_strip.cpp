#include "game/interface/cards/news_strip.h"

#include "engine/engine.h"
#include "game/interface/controls/fades.h"
#include "game/interface/controls/texts.h"
#include "game/level.h"

namespace {

constexpr const char* TIMER = "tmr_int_panel_notification";
constexpr double SLIDE_SECONDS = 0.6, STAY_SECONDS = 4;
constexpr double HIDDEN = -128, SHOWN = 128;
constexpr double TEXT_HEIGHT = 66;

}  // namespace

void NewsStrip::Init(double z) {
  Widget::Init(z);
  for (const std::string kind : {"achievement", "coin"}) {
    const std::string button = "btn_" + name + "_" + kind + "_goto";
    BindHover(level, button, "spr_" + name + "_" + kind + "_goto_focus", "CURSOR_HAND",
              {HOVER_SECONDS, Curve::EASE_IN_OUT});
    scene.Bind(button, On::PRESS, [this, kind] {
      Hide();
      level.engine.messages.Send("Event_PanelNotification_Click", {{"notification_type", kind}});
    });
  }
}

void NewsStrip::WideScreenUpdate() {
  scene.Set(name, {.x = -(level.engine.screen().ApplicationWidth() - 1024) / 2});
}

void NewsStrip::Show(const std::string& kind, const Props& text) {
  news_.push_back({kind, text});
  if (news_.size() == 1) ShowNext();
}

void NewsStrip::ShowNext() {
  const std::string text = "txt_" + name + "_" + news_.front().first;
  scene.Set(text, news_.front().second);
  FitText(scene, text, {0, TEXT_HEIGHT});
  scene.Set(Strip(), {.visible = true});
  scene.Animate(Strip(), Track::X, {{0, HIDDEN}, {SLIDE_SECONDS, SHOWN, Curve::EASE_OUT}}, [this] {
    in_place_ = true;
    scene.Set(Strip(), {.input = true});
    scene.StartTimer(TIMER, STAY_SECONDS, [this] { Hide(); });
  });
}

void NewsStrip::Hide() {
  if (!std::exchange(in_place_, false)) return;
  scene.RunTimer(TIMER, false);
  scene.Set(Strip(), {.input = false});
  scene.Animate(Strip(), Track::X, {{SLIDE_SECONDS, HIDDEN, Curve::EASE_IN}}, [this] {
    scene.Set(Strip(), {.visible = false});
    news_.pop_front();
    if (!news_.empty()) ShowNext();
  });
}
