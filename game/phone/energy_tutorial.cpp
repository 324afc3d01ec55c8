#include "game/phone/energy_tutorial.h"

#include <algorithm>
#include <string>
#include <utility>

#include "engine/engine.h"
#include "game/dialogs/dialogs.h"
#include "game/interface/controls/fades.h"
#include "game/interface/controls/frames.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/operations.h"
#include "game/phone/layout.h"
#include "game/phone/port.h"

namespace {

constexpr const char *WINDOW = "obj_port_tutorial_window", *TEXT = "txt_port_tutorial_text",
                     *ICON = "spr_port_tutorial_icon", *BUTTON = "port_tutorial_button",
                     *BACK = "spr_port_tutorial_back", *PANEL = "obj_energy_panel";
constexpr const char* ARROWS[] = {"spr_port_tutorial_arrow_bar", "spr_port_tutorial_arrow_screen"};

struct StageLook {
  const char* arrow;   // to the energy panel, to the energy screen, or none
  int next_tutorial;   // follows by itself
  bool is_about_step;  // something was refused: nothing else can be done meanwhile, and a button leads on
  Vec window_size;     // at least
};
constexpr StageLook STAGES[] = {{},
                                {ARROWS[1], 0, false, {400, 150}},
                                {ARROWS[0], 4, true, {496, 220}},
                                {nullptr, 0, true, {500, 220}},
                                {ARROWS[1], 0, false, {400, 150}}};
// By its energy screen the game knows which steps are seen.
constexpr int STEP_OF[] = {0, 1, 0, 0, 2};

constexpr Vec CORNER{986, 132};  // the upper right one stays, below the energy panel
constexpr double MARGIN = 15, ICON_HEIGHT = 35, BUTTON_HEIGHT = 70;
constexpr double SIDE = 44;  // beside the text

}  // namespace

EnergyTutorial::EnergyTutorial(Level& level) : level_(level), scene_(level.scene) {}

void EnergyTutorial::Init() {
  level_.operations.Define("EnergyTutorialClose", [this](const auto&) { Hide(); });
}

void EnergyTutorial::Show(int stage) {
  if (level_.engine.phone.TutorialStep() >= stage) return;
  current_tutorial_ = stage;
  const StageLook& shown = STAGES[stage];
  scene_.Set(TEXT,
             {.text = "str_port_tutorial_" + std::to_string(stage), .width = shown.window_size.x - 2 * SIDE});
  for (const char* arrow : ARROWS) scene_.Set(arrow, {.visible = shown.arrow == arrow});
  for (const char* object : {BUTTON, BACK})
    scene_.Set(object, {.visible = shown.is_about_step, .input = shown.is_about_step});
  SetTutorialWindow();
  FadeIn(scene_, NAME);
  if (shown.is_about_step) {
    if (!level_.port.energy_panel.GetShowState()) {
      shows_panel_ = true;
      level_.port.Show("energy_panel");
    }
    LeadToEnergyScreen();
  } else {
    level_.dialogs.DialogWindowShow("energy", "tutorial");
  }
  // The stage before may still be fading away.
  level_.interface.RemoveIntFromList(NAME);
  level_.interface.AddIntToList(NAME);
}

void EnergyTutorial::Hide() {
  if (current_tutorial_ == 0) return;
  if (const int step = STEP_OF[current_tutorial_]) level_.engine.phone.FinishTutorialStep(step);
  const int next = STAGES[current_tutorial_].next_tutorial;
  current_tutorial_ = 0;
  if (std::exchange(shows_panel_, false)) level_.port.Hide("energy_panel");
  FadeOut(scene_, NAME, HOVER_SECONDS, [this, next] {
    level_.interface.RemoveIntFromList(NAME);
    if (next) Show(next);
  });
}

// The panel and the button do the same, once. The panel then has its own press back.
void EnergyTutorial::LeadToEnergyScreen() {
  const auto lead = [this] {
    scene_.Bind(BUTTON, On::PRESS, Action());
    scene_.Bind(PANEL, On::PRESS, [this] { level_.port.Show("dialog", "energy"); });
    Hide();
    level_.dialogs.DialogWindowShow("energy", "tutorial");
  };
  scene_.Bind(BUTTON, On::PRESS, lead);
  scene_.Bind(PANEL, On::PRESS, lead);
}

// The sign, the text and the button, one below the other.
void EnergyTutorial::SetTutorialWindow() {
  const StageLook& stage = STAGES[current_tutorial_];
  const Vec text = scene_.Size(TEXT);
  const double button = stage.is_about_step ? BUTTON_HEIGHT : 0;
  const Vec size{stage.window_size.x,
                 std::max(stage.window_size.y, text.y + ICON_HEIGHT + 4 * MARGIN + button)};
  FrameGridSet(scene_, "port_tutorial_window", size, {.corner = {72, 72}, .mid = {1, 1}});
  scene_.Set(WINDOW, {.x = CORNER.x - size.x / 2, .y = CORNER.y + size.y / 2});
  const double left = SIDE - size.x / 2, top = 2 * MARGIN - size.y / 2;
  scene_.Set(
      ICON, {.x = left, .y = top, .picture = "assets/levels/common/port/" + level_.engine.phone.energy_kind});
  const double below = top + ICON_HEIGHT;
  scene_.Set(TEXT, {.x = left, .y = below});
  scene_.Set(BUTTON,
             {.x = left + SetButtonWidth(scene_, BUTTON) / 2, .y = below + text.y + BUTTON_HEIGHT / 2});
}
