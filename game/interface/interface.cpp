#include "game/interface/interface.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/interface/overlays.h"
#include "game/interface/views/pause_card.h"
#include "game/interface/widgets.h"
#include "game/level.h"
#include "game/names.h"
#include "game/phone/port.h"

namespace {

constexpr double TOP_DEPTH = 665;
constexpr double WINDOW_DEPTH = 1600;  // above locks and thoughts

constexpr const char* HUD_WIDGETS[] = {
    "int_inventory",    "int_button_hint",        "int_button_map",
    "int_button_guide", "int_button_menu",        "int_button_charinf",
    "int_button_task",  "int_button_info",        "int_button_skip",
    "int_button_reset", "int_button_cd",          "int_taskpanel",
    "int_taskheader",   "int_taskminipanel",      "int_button_collectibles2",
    "int_button_morph", "int_button_collectibles"};

}  // namespace

void Interface::Init() {
  level_.scene.Create(TOP, Kind::GROUP, Scene::INTERFACE);
  level_.scene.Set(TOP, {.z = TOP_DEPTH});
  level_.scene.Create(HUD, Kind::GROUP, Scene::INTERFACE);
  level_.scene.SetFromText(HUD, "merged", "on");  // its widgets keep their depths among all others
  // Of the same depth, what is no part of it lies above it.
  level_.scene.Attach(Scene::INTERFACE_INTERNAL, Scene::INTERFACE);
}

const char* Interface::ParentOf(const std::string& widget) {
  return std::ranges::find(HUD_WIDGETS, widget) == std::end(HUD_WIDGETS) ? Scene::INTERFACE_INTERNAL : HUD;
}

void Interface::WidgetAdd(const std::string& type, std::optional<double> z) {
  ++count_;
  const WidgetType* widget = FindWidgetType(type);
  if (!widget) return level_.engine.Complain("There is no widget called " + type);
  if (!z) z = type == "InterfaceWidget_Window" ? WINDOW_DEPTH : count_;
  auto& added = widgets_[widget->name];
  added = widget->make(level_);
  added->Init(*z);
  LeaveRoomForNotch(widget->name);
}

void Interface::WidgetRemove(const std::string& type) {
  const WidgetType* widget = FindWidgetType(type);
  const auto found = widget ? widgets_.find(widget->name) : widgets_.end();
  if (found == widgets_.end()) return;
  RemoveIntFromList(widget->name);
  level_.scene.Delete(widget->name);
  widgets_.erase(found);
}

void Interface::Load() {
  for (const auto& [name, widget] : widgets_) widget->Load();
}

void Interface::WidgetSetInput(const std::string& type, bool input) {
  const WidgetType* widget = FindWidgetType(type);
  if (widget && widgets_.contains(widget->name)) level_.scene.Set(widget->name, {.input = input});
}

void Interface::InterfaceSetInput(bool input) {
  for (const char* part : {Scene::INTERFACE_INTERNAL, TOP}) level_.scene.Set(part, {.input = input});
  level_.scene.Set(HUD, {.input = input && IsHudVisible()});
  if (Find<PauseCard>())
    level_.scene.Attach(PauseCard::NAME, input ? Scene::INTERFACE_INTERNAL : Scene::INTERFACE);
}

void Interface::WidgetSetVisible(const std::string& type, bool visible, bool fade, double seconds) {
  const WidgetType* widget = FindWidgetType(type);
  if (!widget || !widgets_.contains(widget->name)) return;
  const std::string name = widget->name;
  const double alp = visible ? 1 : 0;
  level_.scene.StopAnimation(name, Track::ALPHA);
  if (!fade) return level_.scene.Set(name, {.alp = alp, .visible = visible});
  level_.scene.Set(name, {.visible = true});
  level_.scene.Animate(name, Track::ALPHA, {{seconds, alp}},
                       [this, name, visible] { level_.scene.Set(name, {.visible = visible}); });
}

void Interface::AddIntToList(const std::string& widget) {
  level_.overlays.MakeWayFor(widget);
  overlays_.push_back(widget);
}

void Interface::RemoveIntFromList(const std::string& widget) {
  const auto last = std::find(overlays_.rbegin(), overlays_.rend(), widget);
  if (last != overlays_.rend()) overlays_.erase(std::next(last).base());
}

std::string Interface::HideInt() {
  const std::string shown = GetIntShown();
  HideInt(shown);
  return shown;
}

bool Interface::HideInt(const std::string& widget) {
  if (std::ranges::find(overlays_, widget) == overlays_.end()) return false;
  const auto found = widgets_.find(widget);
  // What is no widget is a screen of the phone, "port_tutorial".
  found == widgets_.end() ? level_.port.Hide(GetObjectName(widget)) : found->second->SkipClick();
  return true;
}
