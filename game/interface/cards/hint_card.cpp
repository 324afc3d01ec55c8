#include "game/interface/cards/hint_card.h"

#include "engine/engine.h"
#include "game/interface/controls/fades.h"
#include "game/interface/controls/texts.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/navigation.h"
#include "game/player/progress.h"
#include "game/telling/audio.h"

namespace {

constexpr const char* VIEW = "spr_int_dialog_hint";
constexpr const char* ROOM_NAME = "txt_int_dialog_hint_room_name";
constexpr Vec WINDOW{320, 240};  // in the card, through which the room is seen
constexpr double NAME_HEIGHT = 52;

}  // namespace

void HintCard::Init(double z) {
  Widget::Init(z);
  BindHover(level, "obj_int_dialog_hint_teleport", "");
  BindHover(level, "obj_int_dialog_hint_teleport_button", "spr_int_dialog_hint_teleport_focus");
  scene.Bind("obj_int_dialog_hint_teleport", On::PRESS, [this] { Travel(); });
  scene.Bind("obj_int_dialog_hint_teleport_button", On::PRESS, [this] { Travel(); });
}

void HintCard::Show(const std::string& room, Action closed) {
  room_ = room;
  const std::string folder = "assets/levels/" + level.progress.Chapter() + "/" + room + "/";
  // A room without a small picture of its own shows the large one.
  const bool has_small = level.engine.pictures.Exists(folder + "miniback");
  scene.Set(VIEW, {.picture = folder + (has_small ? "miniback" : "back")});
  const Vec size = scene.Size(VIEW);
  if (size.x > 0) scene.Set(VIEW, {.scale = std::max(WINDOW.x / size.x, WINDOW.y / size.y)});
  scene.Set(ROOM_NAME, {.text = "pop_" + GetObjectName(room)});
  FitText(scene, ROOM_NAME, {0, NAME_HEIGHT});
  Open(std::move(closed));
}

void HintCard::Travel() {
  level.navigation.GotoRoom(room_);
  Hide();
  EndNow();
  level.audio.PlayAudio("sfx", "common/audio/aud_teleport");
}
