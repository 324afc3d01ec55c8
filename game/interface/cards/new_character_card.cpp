#include "game/interface/cards/new_character_card.h"

#include <utility>

#include "game/interface/controls/fades.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/telling/audio.h"

namespace {

constexpr const char* CARD = "obj_int_character_new_impl";

}  // namespace

void NewCharacterCard::Init(double z) {
  Widget::Init(z);
  for (const char* button : {"obj_int_character_new_teleport", "int_character_new_teleport_button"})
    scene.Bind(button, On::PRESS, [this] { Hide(); });
}

void NewCharacterCard::Show(const std::string& character, Action closed, const std::string& date) {
  closed_ = std::move(closed);
  scene.Set("spr_int_character_new", {.picture = "assets/interface/character_new/" + character});
  scene.Set("txt_int_character_new_room_name", {.text = "pop_character_" + character});
  scene.Set("txt_int_character_date", {.literal = date});
  if (!std::exchange(shown_, true)) level.interface.AddIntToList(NAME);
  level.audio.PlayAudio("sfx", "common/audio/aud_open_zz");
  FadeIn(scene, CARD);
}

void NewCharacterCard::Hide() {
  if (!std::exchange(shown_, false)) return;
  level.interface.RemoveIntFromList(NAME);
  level.audio.PlayAudio("sfx", "common/audio/aud_teleport");
  FadeOut(scene, CARD, HOVER_SECONDS, [this] {
    if (const Action closed = std::exchange(closed_, {})) closed();
  });
}
