#include "game/phone/dialogs/promotion.h"

#include <utility>

#include "engine/engine.h"
#include "game/level.h"
#include "game/phone/port.h"

void PromotionDialog::Open(const std::string&) {
  if (linktype == "endgame")
    scene.Set("spr_dialog_crosspromo_frame_endgame", {.visible = true, .input = true});
  if (!level.port.energy_panel.GetShowState()) return;
  show_energy_panel_ = true;
  level.port.Hide("energy_panel");
}

void PromotionDialog::Close() {
  if (std::exchange(show_energy_panel_, false)) level.port.Show("energy_panel");
  if (const Action after = std::exchange(func_after, {})) after();
  Dialog::Close();
}

void PromotionDialog::ButtonMouseDown(const std::string&, const std::string&) {
  const Engine& engine = level.engine;
  level.engine.device.OpenAddress(engine.config.Get("crosspromo_links." + linktype));
  Close();
}
