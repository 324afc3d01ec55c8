#include "game/interface/unused/search_tabs.h"

#include "engine/engine.h"
#include "game/interface/controls/fades.h"
#include "game/interface/interface.h"
#include "game/interface/inventory/inventory.h"
#include "game/level.h"

namespace {

constexpr const char* SLIDE = "int_taskheader_impl";

constexpr double MOVE_ANIM_TIME_BEG = 0.6, MOVE_ANIM_TIME_END = 1.2;
constexpr double MOVE_ANIM_POS_Y_TOP = 676, MOVE_ANIM_POS_Y_BOT = 854;

std::string NameOf(SearchTabs::Tab tab) {
  return tab == SearchTabs::Tab::INVENTORY ? "int_taskheader_inventory" : "int_taskheader_taskpanel";
}

std::string Highlight(SearchTabs::Tab tab) { return "spr_" + NameOf(tab) + "_focus"; }

}  // namespace

void SearchTabs::Init(double z) {
  Widget::Init(z);
  for (const Tab tab : {Tab::INVENTORY, Tab::TASKPANEL}) {
    const std::string area = "obj_" + NameOf(tab);
    scene.Bind(area, On::PRESS, [this, tab] { Choose(tab); });
    scene.Bind(area, On::ENTER, [this, tab] { Hover(tab, true); });
    scene.Bind(area, On::LEAVE, [this, tab] { Hover(tab, false); });
  }
}

void SearchTabs::Show() {
  if (state_ == State::SHOWN) return;
  state_ = State::SHOWN;
  BringToFront(Tab::TASKPANEL);
  level.interface.WidgetSetInput(Inventory::TYPE, false);
  scene.Set(NAME, {.visible = true, .active = true});
  Light(Tab::TASKPANEL);
  scene.Animate(SLIDE, Track::Y,
                {{0, MOVE_ANIM_POS_Y_BOT},
                 {MOVE_ANIM_TIME_BEG, MOVE_ANIM_POS_Y_BOT},
                 {MOVE_ANIM_TIME_END, MOVE_ANIM_POS_Y_TOP, Curve::EASE_OUT}},
                [this] { scene.Set(NAME, {.input = true}); });
}

void SearchTabs::Hide() {
  if (state_ != State::SHOWN) return;
  state_ = State::HIDING;
  BringToFront(Tab::TASKPANEL);
  level.interface.WidgetSetInput(Inventory::TYPE, false);
  scene.Set(NAME, {.input = false});
  // A Show on the way drops the end action.
  scene.Animate(
      SLIDE, Track::Y,
      {{MOVE_ANIM_TIME_BEG, MOVE_ANIM_POS_Y_BOT, Curve::EASE_IN}, {MOVE_ANIM_TIME_END, MOVE_ANIM_POS_Y_BOT}},
      [this] {
        state_ = State::HIDDEN;
        level.interface.WidgetSetInput(Inventory::TYPE, true);
        scene.Set(NAME, {.visible = false, .active = false});
      });
}

void SearchTabs::Choose(Tab tab) {
  if (state_ != State::SHOWN) return;
  BringToFront(tab);
  level.interface.WidgetSetInput(Inventory::TYPE, tab == Tab::INVENTORY);
  Light(tab);
}

void SearchTabs::BringToFront(Tab tab) {
  if (std::exchange(front_, tab) == tab) return;
  const bool inventory = tab == Tab::INVENTORY;
  level.engine.messages.Send(inventory ? "Command_TaskPanel_DecreaseZ" : "Command_TaskPanel_IncreaseZ");
  level.engine.messages.Send(inventory ? "Command_Inventory_IncreaseZ" : "Command_Inventory_DecreaseZ");
}

void SearchTabs::Light(Tab tab) {
  if (std::exchange(lit_, tab) != tab)
    FadeTo(scene, Highlight(tab == Tab::INVENTORY ? Tab::TASKPANEL : Tab::INVENTORY), 0);
  scene.StopAnimation(Highlight(tab), Track::ALPHA);
  scene.Set(Highlight(tab), {.alp = 1});
}

void SearchTabs::Hover(Tab tab, bool on) {
  if (tab == lit_) return;
  level.SetCursor(on ? "CURSOR_HAND" : "CURSOR_DEFAULT");
  FadeTo(scene, Highlight(tab), on ? 1 : 0);
}
