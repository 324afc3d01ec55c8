#include "game/dialogs/new_player.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/dialogs/dialogs.h"
#include "game/dialogs/players.h"
#include "game/dialogs/who_plays.h"
#include "game/level.h"
#include "game/operations.h"
#include "game/player/profiles.h"

namespace {

constexpr const char* FIELD = "ted_dialog_addprofile";
constexpr double IOS_HEIGHT = -200;                       // higher up than elsewhere
constexpr std::size_t MOST_TAPPED = 10, MOST_TYPED = 20;  // letters; the field holds no more

// In the language of the phone, if it has a word of its own.
std::string ProposedName(const Engine& engine) {
  const std::string key = "str_dialog_addprofile_player";
  return engine.strings.Get(engine.strings.Choose({key + "_" + engine.phone.language, key}));
}

}  // namespace

NewPlayerDialog::NewPlayerDialog(Level& level) : Dialog(level, NAME) {
  level.operations.Define("ButtonTap", [this](const auto& call) {
    ButtonTap(call.sender, call.arguments.empty() ? " " : call[0]);
  });
  level.operations.Define("BackspaceTap", [this](const auto& call) { BackspaceTap(call.sender); });
}

void NewPlayerDialog::Open(const std::string& form) {
  is_first_ = form == "new";
  ButtonsSet(!is_first_, is_first_, !is_first_);
  if (level.engine.device.platform == "ios") scene.Set("obj_dialog_addprofile", {.y = IOS_HEIGHT});
  level.engine.input.Focus(FIELD, ProposedName(level.engine), MOST_TYPED);
  level.engine.phone.LogOnPhone("ShowWindowName");
}

void NewPlayerDialog::ButtonMouseDown(const std::string& button, const std::string&) {
  button == "right" ? Close() : Down();
}

void NewPlayerDialog::Down() {
  const std::string name = ProfileNameTrim(scene.Say(scene.Get(FIELD)));
  if (name.empty()) return level.dialogs.DialogWindowShow("common", "emptyfield");
  Store& store = level.engine.store;
  const bool is_taken = std::ranges::any_of(
      store.Names(), [&](const std::string& other) { return UpperCase(other) == UpperCase(name); });
  if (is_taken || !store.Add(name)) return level.dialogs.DialogWindowShow("common", "existprofile");

  ProfileSet(level, name, true);
  level.engine.phone.LogOnPhone("EnterName", {{"user_name", name}});
  if (level.dialogs.IsOpen("profile")) level.dialogs.Get<PlayersDialog>().Open("");
  Close();
}

void NewPlayerDialog::ButtonTap(const std::string& key, const std::string& character) {
  level.dialogs.button_click_sound();
  ButtonFadeOn(key);
  Input& input = level.engine.input;
  const std::string typed = input.Typed();
  if (typed.size() < MOST_TAPPED) input.Type(typed.empty() ? UpperCase(character) : character);
}

void NewPlayerDialog::BackspaceTap(const std::string& key) {
  level.dialogs.button_click_sound();
  ButtonFadeOn(key);
  level.engine.input.Key("backspace");
}

void NewPlayerDialog::ButtonFadeOn(const std::string& key) {
  scene.Animate(key, Track::COLOUR, {{0, 1}, {0.15, 0.6}, {0.3, 1}});
}
