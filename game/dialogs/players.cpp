#include "game/dialogs/players.h"

#include "engine/engine.h"
#include "game/dialogs/dialogs.h"
#include "game/dialogs/who_plays.h"
#include "game/interface/controls/fades.h"
#include "game/level.h"
#include "game/operations.h"

namespace {

constexpr int profiles_count = int(Store::MAX_PROFILES);
constexpr double NAME_WIDTH = 270;
constexpr const char* HIGHLIGHT = "spr_dialog_profile_names_focus";
constexpr double HIGHLIGHT_ALP = 0.3;
const std::string PICTURES = "assets/interface/common/";

std::string Row(const char* kind, int row) {
  return kind + std::string("_dialog_profile_names_") + std::to_string(row);
}

}  // namespace

PlayersDialog::PlayersDialog(Level& level) : Dialog(level, NAME) {
  level.operations.Define("DialogProfileMouseEnter", [this](const auto& call) {
    this->level.SetCursor("CURSOR_HAND");
    LightRow(call.sender, true);
    scene.Set(HIGHLIGHT, {.y = scene.Get(call.sender).y});
    FadeTo(scene, HIGHLIGHT, HIGHLIGHT_ALP);
  });
  level.operations.Define("DialogProfileMouseLeave", [this](const auto& call) {
    this->level.SetCursor("CURSOR_DEFAULT");
    LightRow(call.sender, false);
    FadeTo(scene, HIGHLIGHT, 0);
  });
}

std::string PlayersDialog::selected() const {
  const std::vector<std::string> names = level.engine.store.Names();
  return std::size_t(current_) <= names.size() ? names[current_ - 1] : "";
}

void PlayersDialog::Open(const std::string&) {
  const std::vector<std::string> names = level.engine.store.Names();
  const auto playing = std::ranges::find(names, level.engine.store.Current());
  if (playing != names.end()) current_ = int(playing - names.begin()) + 1;
  for (int row = 1; row <= profiles_count; ++row) ShowRow(row);
  const bool has_room = int(names.size()) < profiles_count;
  scene.Set(Button("center"), {.colour = has_room ? Colour{} : Colour{0.5, 0.5, 0.5}, .input = has_room});
}

void PlayersDialog::ShowRow(int row) {
  const std::vector<std::string> names = level.engine.store.Names();
  const bool is_taken = std::size_t(row) <= names.size(), is_selected = row == current_;
  const std::string text = Row("txt", row), icon = Row("spr", row) + "_icon";
  scene.Set(text, {.literal = is_taken ? names[row - 1] : "New", .stretch = 1});
  // A long name is set narrower.
  scene.Set(text, {.stretch = std::min(1.0, NAME_WIDTH / scene.Size(text).x)});
  LightRow(Row("obj", row), false);
  scene.Set(icon, {.y = is_selected ? -4 : 0,
                   .picture = PICTURES + (is_selected ? "player_selected"
                                          : is_taken  ? "player"
                                                      : "player_new")});
}

void PlayersDialog::LightRow(const std::string& row, bool on) {
  scene.Set("spr" + row.substr(3) + "_but", {.picture = PICTURES + (on ? "row_selected" : "row")});
}

void PlayersDialog::ButtonMouseDown(const std::string& button, const std::string& row) {
  if (button == "name") {
    NameDown(std::stoi(row));
  } else if (button == "left") {
    level.dialogs.DialogWindowShow("common", "delprofile");
  } else if (button == "center") {
    level.dialogs.DialogWindowShow("addprofile", "add");
  } else {
    Close();
    if (button == "right") ProfileSet(level, selected());
  }
}

void PlayersDialog::NameDown(int row) {
  if (std::size_t(row) > level.engine.store.Names().size()) return ButtonMouseDown("center", "");
  const int before = std::exchange(current_, row);
  ShowRow(before);
  ShowRow(row);
  LightRow(Row("obj", row), true);
}
