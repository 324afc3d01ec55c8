#include "game/interface/views/character_sheet.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/help/hints.h"
#include "game/help/tutorial.h"
#include "game/interface/controls/texts.h"
#include "game/level.h"
#include "game/player/traits.h"
#include "game/telling/audio.h"

namespace {

constexpr const char* FACE = "spr_int_character_inf_face";
constexpr const char* WHO = "txt_int_character_inf_agent";
constexpr double WHO_HEIGHT = 64;

// Those that everybody has, as the card lists them. The others are the bonds of the chapter.
constexpr const char* TRAITS[] = {"intelligent", "brave", "kind", "honest", "curious", "resilient"};
constexpr int BONDS = 4;

}  // namespace

void CharacterSheet::Init(double z) {
  Widget::Init(z);
  for (const char* button : {"obj_int_character_inf_impl_close", "int_character_inf_ok_but"})
    scene.Bind(button, On::PRESS, [this] {
      Hide();
      level.audio.PlayAudio("sfx", "common/audio/aud_teleport");
    });
}

void CharacterSheet::Show() {
  if (IsShown()) return;
  Fill();
  Open([this] { level.hints.DeleteHintFx(); });
}

void CharacterSheet::Opened() { level.tutorial.TutorialShow(Tutorial::TRAITS); }

void CharacterSheet::Fill() {
  const std::string picture = "assets/levels/" + level.plan.name + "/portrait";
  scene.Set(FACE, {.visible = level.engine.pictures.Exists(picture), .picture = picture});
  scene.Set(WHO, {.text = "str_int_character_" + level.plan.name});
  FitText(scene, WHO, {0, WHO_HEIGHT});

  for (std::size_t i = 0; i < std::size(TRAITS); ++i)
    FillRow("txt_int_character_traits_" + std::to_string(i + 1), TRAITS[i]);
  int bonds = 0;
  for (const auto& [trait, value] : level.traits.Values().items()) {
    if (bonds == BONDS || std::ranges::find(TRAITS, trait) != std::end(TRAITS)) continue;
    const std::string row = "txt_int_character_relationships_" + std::to_string(++bonds);
    scene.Set(row, {.text = "str_int_character_" + trait});
    FillRow(row, trait);
  }
}

void CharacterSheet::FillRow(const std::string& row, const std::string& trait) {
  const std::string value = std::to_string(Read(level.traits.Values(), trait, 0));
  scene.Set(row + "_val", {.literal = value + "/10"});
}
