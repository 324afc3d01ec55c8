// The commands that take a player several clicks.
#include <stdexcept>

#include "game/interface/buttons/recharge_button.h"
#include "game/interface/interface.h"
#include "game/interface/reading.h"
#include "game/names.h"
#include "tests/driver.h"

namespace {

constexpr int MOST_PAGES = 500;
constexpr int LONGEST_WAIT = 600;  // seconds
constexpr int SECOND = 60;         // ticks

}  // namespace

// A note is closed by a press anywhere, but what it shows may take presses of its own.
void Driver::ClickToRead(const std::string& object) {
  for (const Vec beside : {Vec{40, 384}, Vec{984, 384}}) {
    if (CanPress(object)) break;
    const std::string hit = engine_->input.ObjectAt(beside);
    if (hit == object || engine_->scene.IsBelow(hit, object)) return Press(beside);
  }
  Click(object);
}

std::string Driver::ReadOn() {
  for (int pages = 0; pages < MOST_PAGES; ++pages) {
    Settle();
    if (const std::string next = NextToRead(level()); !next.empty()) {
      ClickToRead(next);
      continue;
    }
    EndThought();
    Settle();
    if (NextToRead(level()).empty()) return "";
  }
  throw std::runtime_error("there is no end of " + NextToRead(level()));
}

std::string Driver::Answer(int number) {
  constexpr int PATIENCE = 60;
  for (int seconds = 0; seconds < PATIENCE; ++seconds) {
    ReadOn();
    const std::string asking = level().interface.GetIntShown();
    if (asking == "int_timed_choice") return Click("obj_int_timed_choice_" + std::to_string(number));
    if (asking == "int_dialog_character")
      return Click("spr_int_dialog_character_choise_" + std::to_string(number));
    Step(SECOND);
  }
  throw std::runtime_error("nobody asks anything");
}

std::string Driver::WaitToMeet(const std::string& one, const std::string& other, double distance) {
  const Scene& scene = engine_->scene;
  if (!scene.IsLive(one) || !scene.IsLive(other)) throw std::runtime_error("they are not both on the screen");
  constexpr double GLANCE = 0.1;
  for (double passed = 0; Length(scene.PositionIn(one) - scene.PositionIn(other)) > distance;
       passed += GLANCE) {
    if (passed > LONGEST_WAIT) throw std::runtime_error(one + " does not meet " + other);
    Step(1, GLANCE);
  }
  return "";
}

std::string Driver::ClickRecharged(const std::string& button, const RechargeButton* widget) {
  int seconds = 0;
  for (; widget && widget->GetTime() > 0; ++seconds) {
    if (seconds > LONGEST_WAIT) throw std::runtime_error("the " + button + " button does not recharge");
    Step(1, 1);
  }
  if (seconds > 0) Step(1, 1);  // it wakes
  return Click("obj_int_button_" + button + "_button");
}

void Driver::BringIntoView(const std::string& item) {
  const Scene& scene = engine_->scene;
  const std::string slot = "hub_int_inventory_" + GetObjectName(item);
  const auto let_it_move = [&] {
    for (int ticks = 0; ticks < SECOND; ++ticks) {
      if (!scene.IsAnimated(slot, Track::X) && !scene.IsAnimated("obj_int_inventory", Track::Y)) return;
      Step(1);
    }
  };
  const auto is_hidden = [&] { return scene.Get("obj_int_inventory").y > 0; };
  const auto is_scrolled_out = [&] { return scene.Exists(slot) && scene.Get(slot).alp < 1; };
  if (!is_hidden() && !is_scrolled_out()) return;

  let_it_move();
  if (is_hidden()) {
    Click("obj_int_inventory_back");
    let_it_move();
  }
  while (is_scrolled_out()) {
    Click(scene.Get(slot).x < 0 ? "obj_int_inventory_btn_left" : "obj_int_inventory_btn_right");
    let_it_move();
  }
}
