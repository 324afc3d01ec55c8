#include "game/interface/cards/task_card.h"

#include "game/interface/controls/fades.h"
#include "game/interface/controls/texts.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/play/input_lock.h"
#include "game/telling/audio.h"

namespace {

constexpr const char* CARD = "obj_int_dialog_task";
constexpr const char* HEADER = "txt_int_dialog_task_header";
constexpr const char* DESCRIPTION = "txt_int_dialog_task_description";
constexpr const char* LOCK = "dialog_task";
const Fading FADING{0.5, Curve::EASE_IN_OUT};
constexpr Vec DESCRIPTION_BOX{440, 108};

}  // namespace

void TaskCard::Init(double z) {
  Widget::Init(z);
  scene.Bind(CARD, On::PRESS, [this] { SkipClick(); });
}

void TaskCard::SkipClick() { shown_ ? Hide() : ShowText(scene, DESCRIPTION); }

void TaskCard::Toggle(const std::string& task, const std::string& state, Action closed) {
  if (closed) closed_.push_back(std::move(closed));
  shown_ ? Hide() : Show(task, state);
}

void TaskCard::Show(const std::string& task, const std::string& state) {
  level.audio.PlayAudio("sfx", "common/audio/aud_global_task");
  level.interface.RemoveIntFromList(NAME);  // a card that still writes itself begins anew
  level.interface.AddIntToList(NAME);
  scene.Set(HEADER, {.text = "str_dialog_task_header_" + state});
  scene.Set(DESCRIPTION, {.literal = ""});
  level.input_lock.CustomLock(true, LOCK);
  FadeTo(scene, Interface::TOP, 0, FADING);  // what still flies into the bar, which the card covers
  FadeIn(scene, CARD, FADING, [this, task] {
    level.input_lock.CustomLock(false, LOCK);
    const std::string text = "str_dialog_task_" + task;
    scene.Set(DESCRIPTION, {.text = text});
    WrapText(scene, DESCRIPTION, DESCRIPTION_BOX);
    PrintText(scene, DESCRIPTION, text, 3 * FADING.seconds, [this] { shown_ = true; });
  });
}

void TaskCard::Hide() {
  if (!shown_) return;
  level.input_lock.CustomLock(true, LOCK);
  FadeTo(scene, Interface::TOP, 1, FADING);
  FadeOut(scene, CARD, FADING, [this] {
    level.input_lock.CustomLock(false, LOCK);
    shown_ = false;
    level.interface.RemoveIntFromList(NAME);
    for (const Action& closed : std::exchange(closed_, {})) closed();
  });
}
