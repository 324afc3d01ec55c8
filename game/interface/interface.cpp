#include "game/interface/interface.h"

#include <algorithm>

#include "game/framework/level.h"
#include "game/interface/widgets.h"

namespace {

constexpr double TOP_DEPTH = 665;
constexpr double WINDOW_DEPTH = 664;

}  // namespace

void Interface::Init() {
  level_.scene.Create(TOP, Kind::GROUP, Scene::INTERFACE);
  level_.scene.Set(TOP, {.z = TOP_DEPTH});
}

void Interface::WidgetAdd(const std::string& type, std::optional<double> z) {
  ++count_;
  const WidgetType* widget = FindWidgetType(type);
  if (!widget) return;
  if (!z) z = type == "InterfaceWidget_Window" ? WINDOW_DEPTH : count_;
  auto& added = widgets_[widget->name];
  added = widget->make(level_);
  added->Init(*z);
  LeaveRoomForNotch(widget->name);
}

void Interface::Load() {
  for (const auto& [name, widget] : widgets_) widget->Load();
  KeyUpdate();
}

void Interface::WidgetSetInput(const std::string& type, bool input) {
  const WidgetType* widget = FindWidgetType(type);
  if (widget && widgets_.contains(widget->name)) level_.scene.Set(widget->name, {.input = input});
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

bool Interface::WidgetIsVisible(const std::string& type) const {
  const WidgetType* widget = FindWidgetType(type);
  return widget && widgets_.contains(widget->name) && level_.scene.Get(widget->name).visible;
}

void Interface::AddIntToList(const std::string& widget) { overlays_.push_back(widget); }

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
  const auto found = widgets_.find(widget);
  if (found == widgets_.end() || std::ranges::find(overlays_, widget) == overlays_.end()) return false;
  found->second->SkipClick();
  return true;
}

void Interface::HideCards() {
  for (const char* card : {"int_dialog_hint", "int_character_new"}) {
    const auto found = widgets_.find(card);
    if (found != widgets_.end()) found->second->Hide();
  }
}
