/*
 * Fills one window with the message of the current kind and its row of buttons; Open picks the
 * row, and clicks and keys are then looked up in it.
 */
#include "game/dialogs/answers.h"

#include "engine/engine.h"
#include "game/level.h"

AnswerDialog::Row AnswerDialog::Ok() {
  return {.center = Answer{"ok", [this] { Close(); }}};
}

AnswerDialog::Row AnswerDialog::YesNo(Action yes) {
  return {.left = Answer{"yes", std::move(yes)}, .right = Answer{"no", [this] { Close(); }}};
}

const std::optional<AnswerDialog::Answer>& AnswerDialog::Find(const std::string& side) const {
  // Throws for a kind without a row, so Open must have run before a click or key is answered.
  const Row& row = buttons.at(current_);
  // Any other side counts as the right one.
  return side == "left" ? row.left : side == "center" ? row.center : row.right;
}

void AnswerDialog::Open(const std::string& kind) {
  // A notice without answers of its own must not hold the player for ever.
  buttons.try_emplace(kind, Ok());
  current_ = kind;
  scene.Set("txt_dialog_" + name, {.text = "str_dialog_" + name + "_" + kind});
  for (const char* side : {"left", "center", "right"}) {
    const std::optional<Answer>& answer = Find(side);
    // An absent button is switched off explicitly, because the kind shown before may have had it.
    scene.Set(Button(side), {.visible = bool(answer), .input = bool(answer)});
    if (!answer) continue;
    const std::string label =
        level.engine.strings.Choose({"str_common_" + answer->text, "str_system_" + answer->text});
    scene.Set("txt_" + Button(side), {.text = label});
  }
}

void AnswerDialog::ButtonMouseDown(const std::string& side, const std::string&) {
  // A copy, since the answer may open the next message.
  if (const std::optional<Answer> answer = Find(side)) answer->func();
}
