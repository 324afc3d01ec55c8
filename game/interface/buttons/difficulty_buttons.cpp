#include "game/interface/buttons/difficulty_buttons.h"

#include "game/interface/controls/fades.h"
#include "game/level.h"
#include "game/places/modes.h"
#include "game/places/module.h"
#include "game/places/navigation.h"
#include "game/player/progress.h"
#include "game/telling/audio.h"

namespace {

constexpr const char* BUTTONS = "obj_int_button_cd";
constexpr const char* CHOICES[] = {"casual", "hard"};

std::string ChoiceFor(int mode) { return mode == Modes::CASUAL ? "casual" : "hard"; }

}  // namespace

Value& DifficultyButtons::Choices() { return level.progress.Record()["difficult"]; }

void DifficultyButtons::Init(double z) {
  Widget::Init(z);
  for (const std::string choice : CHOICES) {
    const std::string button = "obj_int_button_cd_button_" + choice;
    const std::string highlight = "spr_int_button_cd_button_" + choice + "_focus";
    const auto hover = [this, highlight](const char* cursor, double alp) {
      return [this, highlight, cursor, alp] {
        level.modes.SetCursor(cursor);
        scene.Animate(highlight, Track::ALPHA, {{HOVER_SECONDS, alp}});
      };
    };
    scene.Bind(button, On::PRESS, [this, choice] { Choose(choice); });
    scene.Bind(button, On::ENTER, hover("CURSOR_HAND", 1));
    scene.Bind(button, On::LEAVE, hover("CURSOR_DEFAULT", 0));
  }
  subscriptions.On("Command_Interface_UpdateGameMode", [this](const Value& record) {
    if (!event_.empty()) Choose(ChoiceFor(Read(record, "realmode", 0)));
  });
}

void DifficultyButtons::Show(const std::string& event, const std::string& object, const std::string& first) {
  event_ = event;
  Value& choice = Choices()[event];
  if (choice.is_null()) choice = first.empty() ? ChoiceFor(level.modes.GetGameMode()) : first;
  scene.Attach(BUTTONS, object);
  scene.Set(BUTTONS, {.visible = true, .input = true});
  ShowChoice();
}

void DifficultyButtons::Hide() {
  scene.Set(BUTTONS, {.visible = false, .input = false});
  scene.Attach(BUTTONS, NAME);
  event_.clear();
}

void DifficultyButtons::Choose(const std::string& choice) {
  if (Choices()[event_] == choice) return;
  level.audio.PlayAudio("sfx", "common/audio/aud_click_menu");
  Choices()[event_] = choice;
  ShowChoice();
  if (Module* room = level.FindModule(level.navigation.GetCurrentRoom())) room->ChangeDifficult(event_);
}

void DifficultyButtons::ShowChoice() {
  for (const std::string choice : CHOICES) {
    scene.Set("spr_int_button_cd_" + choice + "_act", {.alp = Choices()[event_] == choice ? 1 : 0});
  }
}
