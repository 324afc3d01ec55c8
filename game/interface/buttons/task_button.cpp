#include "game/interface/buttons/task_button.h"

#include "game/interface/controls/fades.h"
#include "game/level.h"
#include "game/player/progress.h"
#include "game/telling/delays.h"

namespace {

constexpr const char* TASK_BUTTON = "obj_int_button_task";

}  // namespace

void TaskButton::Init(double z) {
  HudButton::Init(z);
  BindHover(level, TASK_BUTTON, "spr_int_button_task_focus");
}

void TaskButton::Update() { scene.Set(TASK_BUTTON, {.input = !level.progress.Task().empty()}); }

void TaskButton::Hide() { scene.Set(TASK_BUTTON, {.visible = false}); }

void TaskButton::Show(double seconds) {
  level.delays.DelayFunc(seconds, [this] { scene.Set(TASK_BUTTON, {.visible = true}); });
}
