#include "game/interface/cards/new_character_card.h"

void NewCharacterCard::Init(double z) {
  Widget::Init(z);
  for (const char* button : {"obj_int_character_new_teleport", "int_character_new_teleport_button"})
    scene.Bind(button, On::PRESS, [this] { Hide(); });
}

void NewCharacterCard::Show(const std::string& character, Action closed, const std::string& date) {
  scene.Set("spr_int_character_new", {.picture = "assets/interface/character_new/" + character});
  scene.Set("txt_int_character_new_room_name", {.text = "pop_character_" + character});
  scene.Set("txt_int_character_date", {.literal = date});
  Open(std::move(closed));
}
