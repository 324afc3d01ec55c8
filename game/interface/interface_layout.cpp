// Windows, and what a notched screen asks of the widgets.
#include <algorithm>

#include "engine/engine.h"
#include "game/interface/interface.h"
#include "game/level.h"

namespace {

// On a screen with a notch the whole interface is a little narrower, and these widgets a little lower.
constexpr double HEIGHT = 768;
constexpr double NARROWER = 0.95, LOWER = 0.96, SIDE = 20;
struct Squeezed {
  const char* widget;
  std::optional<double> top;  // what lies beyond the field is cut off, from here on; none: it shows
  bool at_bottom = false;     // keeps standing on the lower edge of the screen
};
constexpr Squeezed SQUEEZED[] = {
    {"int_button_menu", {}, true},
    {"int_button_guide", {}, true},
    {"int_button_hint", {}, true},
    {"int_button_skip", {}, true},
    {"int_button_info", 0, true},
    {"int_inventory", 0, true},
    {"int_taskpanel", 0, true},
    {"int_button_map", 0, true},
    {"int_button_charinf", 0, true},
    {"int_lock", {}},  // nothing gets past it, not even at the edges
    {"int_button_cd", 0},
    {"int_panel_notification", 0},
    {"int_character_new", 0},
    {"int_character_inf", {}},
    {"int_loupe", 0},
    {"int_loupeext", 0},
    {"int_taskheader", 0},
    {"int_button_collectibles2", -200},
    {"int_button_collectibles", -200},
    {"int_button_morph", -200},
};

}  // namespace

void Interface::WindowShow(const WindowRequest& request) {
  if (auto* stack = Find<WindowStack>()) stack->Show(request);
}

void Interface::WindowHide(const std::string& window) {
  if (auto* stack = Find<WindowStack>()) stack->Hide(window);
}

void Interface::LeaveRoomForNotch(const std::string& widget) {
  const Device& device = level_.engine.device;
  if (device.platform == "pc") {
    level_.scene.Set(Scene::INTERFACE, {.x = SIDE, .scale_x = NARROWER});
  } else if (device.platform != "ios" || device.model != "iPhone X") {
    return;
  }
  const auto squeezed = std::ranges::find(SQUEEZED, widget, &Squeezed::widget);
  if (squeezed == std::end(SQUEEZED)) return;
  level_.scene.Set(widget, {.scale_y = LOWER});
  if (squeezed->at_bottom) level_.scene.Set(widget, {.y = HEIGHT * (1 - LOWER)});
  const double width = level_.engine.screen().ApplicationWidth();
  if (squeezed->top) level_.scene.Set(widget, {.crop = Rect{512 - width / 2, *squeezed->top, width, HEIGHT}});
}
