#include "game/interface/inventory/item_panel.h"

#include "engine/engine.h"
#include "game/interface/controls/fades.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/names.h"
#include "game/play/input_lock.h"
#include "game/play/items.h"

namespace {

constexpr const char* PANEL = "obj_int_deploy_inv";
constexpr const char* BACK = "spr_int_deploy_inv_back";
constexpr const char* CLOSE = "spr_int_deploy_inv_close";
constexpr const char* EXIT = "int_deploy_inv_exit";
constexpr double SHOW_SECONDS = 0.5, LIGHT_SECONDS = 0.5;

}  // namespace

void ItemPanel::Init(double z) {
  // Just below the bar, which has the same depth, so that the items in it can be reached.
  Widget::Init(z - 0.5);
  for (const char* control : {CLOSE, EXIT, BACK})
    scene.Bind(control, On::PRESS, [this] { level.items.HideDeployInv(); });
  BindHover(level, CLOSE, "spr_int_deploy_inv_close_focus", "CURSOR_HAND", LIGHT_SECONDS);
  BindHover(level, EXIT, "int_deploy_inv_exit_focus", "CURSOR_DOWN", LIGHT_SECONDS);
}

void ItemPanel::WideScreenUpdate() {
  const bool wide = level.engine.IsFullyWide();
  scene.Set(CLOSE, {.x = wide ? 480 : 310});
  const std::string size = wide ? "1060 540" : "720 540";
  scene.SetFromText("grd_int_deploy_inv", "fit", size);
  scene.SetFromText("obj_int_deploy_inv_inside", "area", size);
}

void ItemPanel::Show(const std::string& item) {
  GiveBack();  // one that still fades out
  level.interface.AddIntToList(name);
  shown_ = "deploy_" + item;
  home_ = scene.Parent(shown_);
  scene.Set(PANEL, {.alp = 0, .visible = true, .active = true});
  scene.Attach(shown_, BACK);
  scene.Set(shown_, {.x = 0, .y = 0});
  Tell(&ZoneCallbacks::PreOpen);
  Fade(1, [this] {
    open_ = true;
    scene.Set(PANEL, {.input = true});
    scene.Set(shown_, {.active = true, .input = true});
    Tell(&ZoneCallbacks::Open);
  });
}

void ItemPanel::Hide() {
  if (!open_) return;
  open_ = false;
  level.interface.RemoveIntFromList(name);
  Tell(&ZoneCallbacks::PreClose);
  Fade(0, [this] {
    scene.Set(PANEL, {.visible = false, .active = false, .input = false});
    GiveBack();
  });
}

void ItemPanel::Fade(double alp, Action end) {
  level.input_lock.Lock(true);
  scene.Animate(PANEL, Track::ALPHA, {{SHOW_SECONDS, alp, Curve::EASE_IN_OUT}}, [this, end = std::move(end)] {
    level.input_lock.Lock(false);
    end();
  });
}

void ItemPanel::GiveBack() {
  if (shown_.empty()) return;
  scene.Set(shown_, {.active = false, .input = false});
  if (home_.empty()) {
    scene.Detach(shown_);
  } else {
    scene.Attach(shown_, home_);
  }
  Tell(&ZoneCallbacks::Close);
  shown_.clear();
}

void ItemPanel::Tell(Action ZoneCallbacks::*moment) const {
  const ZoneCallbacks* callbacks = level.zones.Find(GetObjectName(shown_));
  if (callbacks && callbacks->*moment) (callbacks->*moment)();
}
