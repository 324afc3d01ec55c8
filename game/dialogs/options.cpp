#include "game/dialogs/options.h"

#include <map>

#include "engine/engine.h"
#include "game/dialogs/dialogs.h"
#include "game/dialogs/game_mode.h"
#include "game/game.h"
#include "game/interface/controls/controls.h"
#include "game/interface/interface.h"
#include "game/interface/overlays.h"
#include "game/interface/views/film_screen.h"
#include "game/level.h"
#include "game/phone/port.h"
#include "game/places/bonus_rooms.h"
#include "game/places/gates.h"
#include "game/places/modes.h"
#include "game/places/navigation.h"
#include "game/places/room.h"
#include "game/play/autosave.h"
#include "game/telling/audio.h"

namespace {

const std::map<std::string, Channel> CHANNELS = {
    {"sfx", Channel::SFX}, {"env", Channel::ENV}, {"mus", Channel::SOUNDTRACK}, {"voc", Channel::VOICE}};
constexpr const char* SLIDERS[] = {"sfx", "env", "mus", "voc", "gamma"};
constexpr double DARKEST = 0.5;  // the gamma at the left end; 1 more at the right

// Their recharges and counts stand still.
constexpr const char* HALTED[] = {"int_button_hint",          "int_button_skip",         "int_achievements",
                                  "int_button_collectibles2", "int_button_collectibles", "int_button_morph"};

}  // namespace

void OptionsDialog::Open(const std::string& sender) {
  const Engine& engine = level.engine;
  scene.Set("txt_dialog_options_info", {.literal = VersionLine()});
  scene.Set("txt_dialog_options_button_gamemode_mode",
            {.text = "str_dialog_" + GameModeDialog::ModeName(level.modes.GetGameMode())});
  if (sender == "gamemode") return;

  in_game_ = sender == "game";
  ButtonsSet(in_game_, !in_game_, in_game_);
  ShowSliders();
  CheckSet({"fullscreen", "widescreen", "cursor", "perfmode"});
  // A phone has one screen and no pointer.
  const bool is_computer = !engine.device.IsPhone();
  for (const char* check : {"fullscreen", "widescreen", "cursor"}) {
    scene.Set(std::string("dialog_options_") + check, {.visible = is_computer, .input = is_computer});
  }
  const bool has_modes = !engine.device.edition.free_to_play;
  scene.Set("dialog_options_button_gamemode", {.visible = has_modes, .input = has_modes});
  const bool has_credits = !in_game_ || level.overlays.MayLeave();
  scene.Set("dialog_options_button_credits", {.visible = has_credits, .input = has_credits});
  level.port.Scale(false);
  if (in_game_) Halt(true);
  if (level.room.GetCurrent() != "rm_menu") level.port.Show("energy_panel");
}

void OptionsDialog::Close(const std::string& sender) {
  if (sender == "left") SaveInterfaceTimers(level);
  level.engine.store.SaveAll();
  level.engine.SaveSettings();
  level.modes.UpdatePerformanceMode();
  Dialog::Close();
  level.port.Scale(true);
  if (in_game_) Halt(false);
  if (level.room.GetCurrent() != "rm_menu") level.port.Hide("energy_panel");
  if (sender == "left") level.game.LevelSwitch("menu", "game");
}

void OptionsDialog::ButtonMouseDown(const std::string& button, const std::string& check) {
  if (button == "check") {
    CheckDown(check);
  } else if (button == "gamemode") {
    level.dialogs.DialogWindowShow("gamemode", "options");
  } else if (button == "credits") {
    if (level.bonus_rooms.Visit("rm_credits")) level.dialogs.ButtonMouseDown(name, "right");
  } else {
    Close(button);
  }
}

void OptionsDialog::Halt(bool on) {
  level.gates.PutOut();
  for (const char* widget : HALTED) {
    if (scene.Exists(widget)) scene.Set(widget, {.active = !on});
  }
  scene.PauseLevel(on);
  auto* video = level.interface.Find<FilmScreen>();
  if (!video || video->GetDialogVideoActive().empty()) return;
  video->PauseVideo(on);
  level.engine.sound.PauseAll(on);
}

std::string OptionsDialog::VersionLine() const {
  if (level.engine.device.IsPhone())
    return level.engine.config.Get("version") + " " + level.port.GetVersion("game");
  return std::string(Engine::VERSION) + "/" + Read(level.kx_global["project"], "version", "");
}

// --- Check boxes

void OptionsDialog::CheckSet(const std::vector<std::string>& checks) {
  for (const std::string& check : checks) {
    scene.Set("spr_dialog_options_" + check + "_check_light", {.alp = IsOn(check) ? 1 : 0});
  }
}

void OptionsDialog::CheckDown(const std::string& check) {
  changing_ = check;
  Switch(check, !IsOn(check));
  changing_.clear();
  // By what the machine has made of it.
  CheckSet({check});
}

bool OptionsDialog::IsOn(const std::string& check) const {
  const Engine& engine = level.engine;
  if (check == "fullscreen") return engine.device.IsFullScreen();
  if (check == "widescreen") return engine.IsWide();
  if (check == "cursor") return !engine.UsesSystemCursor();
  return engine.device.performance_mode == 0;
}

void OptionsDialog::Switch(const std::string& check, bool on) {
  Engine& engine = level.engine;
  if (check == "fullscreen") engine.device.SetFullScreen(on);
  if (check == "widescreen") engine.SetWide(on);
  if (check == "cursor") engine.UseSystemCursor(!on);
  if (check == "perfmode") engine.device.performance_mode = on ? 0 : 1;
}

// --- Sliders

void OptionsDialog::ShowSliders() {
  for (const std::string name : SLIDERS) {
    Slider& slider = level.controls.GetSlider("dialog_options_" + name);
    slider.Set(ValueOf(name));
    slider.on_change = [this, name](double changed) { SetValue(name, changed); };
    if (name == "gamma") continue;
    // The player hears how loud it is.
    const std::string sample = "common/ad_temp_" + name;
    slider.on_drag = [this, name, sample] {
      if (!level.engine.sound.IsPlaying("assets/levels/" + sample)) level.audio.PlayAudio(name, sample, true);
    };
    slider.on_drop = [this, name, sample] { level.audio.StopAudio(name, sample); };
  }
}

double OptionsDialog::ValueOf(const std::string& slider) const {
  return slider == "gamma" ? level.engine.Gamma() - DARKEST : level.engine.sound.Volume(CHANNELS.at(slider));
}

void OptionsDialog::SetValue(const std::string& slider, double value) {
  if (slider == "gamma") {
    level.engine.SetGamma(value + DARKEST);
  } else {
    level.engine.sound.SetVolume(CHANNELS.at(slider), value);
  }
}
