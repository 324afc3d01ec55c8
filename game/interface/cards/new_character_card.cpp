#include "game/interface/cards/new_character_card.h"

#include <algorithm>

#include "game/help/hints.h"
#include "game/interface/controls/fades.h"
#include "game/level.h"
#include "game/telling/audio.h"
#include "game/telling/delays.h"

namespace {

constexpr const char* SIGN = "obj_map_marker_player_here";
constexpr Vec WINDOW{0, -14};  // in the sign
constexpr double WINDOW_SIZE = 24;
const Fading CHANGE{0.8, Curve::LINEAR};

}  // namespace

void NewCharacterCard::Init(double z) {
  Widget::Init(z);
  BindHover(level, "obj_int_character_new_teleport", "");
  for (const char* button : {"obj_int_character_new_teleport", "int_character_new_teleport_button"})
    scene.Bind(button, On::PRESS, [this] {
      Hide();
      level.audio.PlayAudio("sfx", "common/audio/aud_teleport");
    });
}

void NewCharacterCard::Show(const std::string& character, const std::string& picture, Action changed,
                            const std::string& date) {
  picture_ = picture;
  changed_ = std::move(changed);
  scene.Set("spr_int_character_new", {.picture = picture});
  scene.Set("txt_int_character_new_room_name", {.text = "pop_character_" + character});
  scene.Set("txt_int_character_date", {.literal = date});
  Open([this] { level.hints.DeleteHintFx(); });
}

void NewCharacterCard::Hide() {
  if (!IsShown()) return;
  Card::Hide();
  ChangeSign();
  level.audio.PlayAudio("sfx", "common/audio/aud_player_icon");
  level.delays.DelayFunc(CHANGE.seconds, std::exchange(changed_, {}));
}

// No time passes on a map that is put away, so the player sees the change when it is opened.
void NewCharacterCard::ChangeSign() {
  if (!scene.Exists(SIGN)) return;
  const std::vector<std::string> before = scene.Children(SIGN);
  for (const std::string& face : before) FadeTo(scene, face, 0, CHANGE);
  const std::string face = "spr_map_player_" + std::to_string(before.size());
  scene.Create(face, Kind::PICTURE, SIGN);
  scene.Set(face, {.x = WINDOW.x, .y = WINDOW.y, .alp = 0, .picture = picture_});
  const Vec size = scene.Size(face);
  scene.Set(face, {.scale = WINDOW_SIZE / std::max({size.x, size.y, 1.0})});
  FadeTo(scene, face, 1, CHANGE);
}
