#include "game/interface/widgets.h"

#include <vector>

#include "game/interface/lock.h"

namespace {

template <class W>
std::unique_ptr<Widget> New(Level& level) {
  return std::make_unique<W>(level);
}

const std::vector<WidgetType> WIDGETS = {
    {"InterfaceWidget_Lock", LockWidget::NAME, New<LockWidget>},
};

}  // namespace

const WidgetType* FindWidgetType(const std::string& type) {
  for (const WidgetType& widget : WIDGETS) {
    if (widget.type == type) return &widget;
  }
  return nullptr;
}
