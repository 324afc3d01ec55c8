#include "game/phone/dialogs/confirm_cost.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/interface/controls/frames.h"
#include "game/level.h"
#include "game/names.h"
#include "game/phone/layout.h"

namespace {

constexpr const char *COST = "txt_dialog_system_with_check", *TITLE = "txt_dialog_system_with_check_title",
                     *ICON = "spr_dialog_system_with_check_icon", *OK = "dialog_system_with_check_button_ok",
                     *CLOSE = "dialog_system_with_check_button_close";
constexpr double BORDER = 56, GAP = 15, ROW_HEIGHT = 44, BUTTON_HEIGHT = 70, LEAST = 200;
constexpr int ROWS = 3;

constexpr Numbered Row{"dialog_system_with_check_list_"};

}  // namespace

bool ConfirmCost::GetStatus(const std::string& action) const {
  const auto saved = level.kx_global.find(NAME);
  return saved != level.kx_global.end() && Read(*saved, action, false);
}

Value& ConfirmCost::Status() { return level.kx_global[NAME][data.name]; }

void ConfirmCost::Open(const std::string&) {
  const Phone& phone = level.engine.phone;
  Status() = data.is_ticked;
  scene.Set(COST, {.text = "str_dialog_system_with_check_list_text",
                   .param0 = std::to_string(phone.EnergyCost(data.name)),
                   .param1 = data.name});

  // From the top: the question, the boxes, the button.
  const Vec text = scene.Size(COST);
  double width = text.x;
  for (int row = 1; row <= ROWS; ++row) {
    const std::string numbered = "str_" + Row(row);
    const std::string key = std::size_t(row) <= data.text_list.size() ? data.text_list[row - 1] : numbered;
    scene.Set("txt_" + Row(row), {.text = level.engine.strings.Choose({key, numbered})});
    width = std::max(width, scene.Size("txt_" + Row(row)).x + ROW_HEIGHT + GAP);
  }
  const double content = text.y + ROWS * (ROW_HEIGHT + GAP) + GAP + BUTTON_HEIGHT + GAP;
  const Vec size{std::max(LEAST, width + 2 * BORDER), std::max(LEAST, content + 2 * BORDER)};
  double y = -content / 2 + text.y / 2;
  scene.Set(COST, {.y = y});
  y += text.y / 2 + GAP + ROW_HEIGHT / 2;
  for (int row = 1; row <= ROWS; ++row, y += ROW_HEIGHT + GAP) {
    const double wide = scene.Size("txt_" + Row(row)).x + ROW_HEIGHT;
    scene.Set(Row(row), {.x = (ROW_HEIGHT - wide) / 2, .y = y});
    ShowTick(row);
  }
  scene.Set(OK, {.y = content / 2 - BUTTON_HEIGHT / 2});
  SetButtonWidth(scene, OK);

  scene.Set(TITLE, {.y = -size.y / 2, .visible = !data.title.empty(), .text = data.title});
  scene.Set(ICON, {.y = -size.y / 2,
                   .visible = data.title.empty(),
                   .picture = "assets/levels/common/port/" + phone.energy_kind});
  scene.Set(CLOSE, {.x = size.x / 2 - 20, .y = -size.y / 2 + 20});
  FrameGridSet(scene, "dialog_system_with_check", size, {.corner = {72, 72}, .mid = {2, 2}});
}

void ConfirmCost::ShowTick(int row) {
  scene.Set("spr_" + Row(row) + "_check_light", {.alp = Status().get<bool>() ? 1 : 0});
}

void ConfirmCost::ButtonMouseDown(const std::string& button, const std::string& number) {
  if (button == "list") {
    // There is one state for all boxes; the others keep their ticks.
    Status() = !Status().get<bool>();
    return ShowTick(std::stoi(number));
  }
  if (button == "ok" && data.endTrig) data.endTrig();
  Close();
}

void ConfirmCost::Close() {
  data = {};
  Dialog::Close();
}
