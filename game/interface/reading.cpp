#include "game/interface/reading.h"

#include <map>

#include "engine/engine.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/play/notes.h"

namespace {

// The overlays that only wait to be read, and what takes each of them on.
const std::map<std::string, std::string> GOES_ON = {
    {"int_dialog_character", "obj_int_dialog_character_input"},
    {"int_dialog_video", "obj_int_dialog_video_input"},
    {"int_dialog_task", "obj_int_dialog_task"},
    {"int_dialog_ho", "obj_int_dialog_ho_focus"},
    {"int_tutorial", "obj_int_tutorial_buttons_left"},
    {"int_character_new", "int_character_new_teleport_button"},
    {"int_dialog", "obj_dialog_transpanent"},
};

// What a player without energy is told, and the screen that it leads to.
constexpr const char* TIRED[] = {"spr_tutorial_close", "dialog_energy_button_center"};

const std::map<std::string, std::string> ANSWERS = {
    {"int_dialog_character", "spr_int_dialog_character_choise_"},
    {"int_timed_choice", "obj_int_timed_choice_"},
};

}  // namespace

bool CanPress(Level& level, const std::string& object) {
  if (!level.scene.IsLive(object)) return false;
  const auto point = level.engine.input.PointOn(object);
  return point && level.engine.input.ObjectAt(*point) == object;
}

std::string NextToRead(Level& level) {
  for (const char* button : TIRED) {
    if (CanPress(level, button)) return button;
  }
  const std::string top = level.interface.GetIntShown();
  const auto overlay = GOES_ON.find(top);
  if (overlay != GOES_ON.end()) return level.scene.Get(overlay->second).input ? overlay->second : "";
  return top.empty() || top == "int_deploy_inv" ? level.notes.GetLargeNote() : "";
}

std::vector<std::string> AnswersOnOffer(Level& level) {
  const auto asking = ANSWERS.find(level.interface.GetIntShown());
  std::vector<std::string> answers;
  for (int number = 1; asking != ANSWERS.end(); ++number) {
    const std::string answer = asking->second + std::to_string(number);
    if (!level.scene.Exists(answer)) break;
    if (CanPress(level, answer)) answers.push_back(answer);
  }
  return answers;
}
