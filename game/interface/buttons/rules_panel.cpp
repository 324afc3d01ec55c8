#include "game/interface/buttons/rules_panel.h"

#include "game/interface/controls/texts.h"
#include "game/level.h"

namespace {

constexpr const char* SLIDE = "int_button_info_impl";
constexpr const char* PANEL = "obj_int_button_info_impl";
constexpr const char* TEXT = "txt_int_button_info_ifo";
constexpr double MOVE_ANIM_POS_Y_TOP = 276, MOVE_ANIM_POS_Y_BOT = 610, MOVE_ANIM_TIME = 0.6;
constexpr Vec TEXT_BOX{560, 74};

}  // namespace

void RulesPanel::Show(const std::string& text) {
  Write(text);
  scene.Set(PANEL, {.visible = true, .active = true, .input = false});
  scene.Animate(SLIDE, Track::Y,
                {{0, MOVE_ANIM_POS_Y_BOT}, {MOVE_ANIM_TIME, MOVE_ANIM_POS_Y_TOP, Curve::EASE_OUT}},
                [this] { scene.Set(PANEL, {.input = true}); });
}

void RulesPanel::Write(const std::string& text) {
  scene.Set(TEXT, {.text = text});
  WrapText(scene, TEXT, TEXT_BOX);
}

void RulesPanel::Hide() {
  scene.Set(PANEL, {.input = false});
  scene.Animate(SLIDE, Track::Y,
                {{0, MOVE_ANIM_POS_Y_TOP}, {MOVE_ANIM_TIME, MOVE_ANIM_POS_Y_BOT, Curve::EASE_IN}},
                [this] { scene.Set(PANEL, {.visible = false, .active = false}); });
}
