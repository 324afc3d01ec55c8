#include "game/phone/dialogs/account.h"

#include <cmath>

#include "engine/engine.h"
#include "engine/scene/carry.h"
#include "game/dialogs/dialogs.h"
#include "game/interface/controls/frames.h"
#include "game/interface/controls/texts.h"
#include "game/level.h"
#include "game/phone/dialogs/system_message.h"
#include "game/phone/dialogs/text_viewer.h"
#include "game/phone/port.h"
#include "game/telling/delays.h"

namespace {

constexpr const char *INFORMATION = "obj_dialog_myaccount_popup", *CHOICE = "grd_dialog_myaccount_sex_choice";
constexpr const char *ABOUT = "txt_dialog_myaccount_information", *BUBBLE = "dialog_myaccount_popup";
constexpr const char* PLAYER = "txt_dialog_myaccount_name";
constexpr double PLAYER_WIDTH = 300;  // as far as the button beside it
constexpr double INFO_DELAY = 0.3, UNDERLINE = 64;
constexpr Vec BUBBLE_CORNER{400, 112};  // the lower right one stays, above the link

const std::string STRIP = "txt_dialog_birthdaychange_";  // the numbers of a wheel, one below the other
constexpr double SETTLE_SECONDS = 0.15;

}  // namespace

AccountDialog::AccountDialog(Level& level)
    : FormDialog(
          level, NAME,
          {{"password",
            {"myaccount -> changePass", [this] { this->level.dialogs.DialogWindowShow("passwordchange"); }}},
           {"mail",
            {"myaccount -> change mail",
             [this] { this->level.dialogs.DialogWindowShow(SystemMessage::NAME, "mail_changed"); }}},
           {"birthday",
            {"myaccount -> changeBDay",
             [this] { this->level.dialogs.DialogWindowShow(BirthdayDialog::NAME); }}},
           {"information", {"", [this] { TryShowInformation(!information_opened_); }}},
           {"privacy", {"", [this] { this->level.dialogs.Get<TextViewer>().Show("policy"); }}},
           {"terms", {"", [this] { this->level.dialogs.Get<TextViewer>().Show("terms"); }}},
           {"close", {"myaccount -> close"}}}) {}

void AccountDialog::Open(const std::string& param) {
  FormDialog::Open(param);
  scene.Set(PLAYER, {.literal = level.engine.store.Current()});
  FitText(scene, PLAYER, {PLAYER_WIDTH, 0});
  PlaceLinks();
  FitInformation();
  TryChangeSex(current_sex_);
  level.delays.DelayInBackground(
      INFO_DELAY, [this] { level.dialogs.DialogWindowShow(SystemMessage::NAME, "account_info"); },
      Port::ROOT);
}

void AccountDialog::Close() {
  TryShowInformation(false);
  FormDialog::Close();
}

// The terms and the policy stand on one line.
void AccountDialog::PlaceLinks() {
  const auto place = [this](const std::string& link, double x) {
    scene.Set("txt_dialog_myaccount_" + link, {.x = x});
    return x + scene.Size("txt_dialog_myaccount_" + link).x;
  };
  const auto underline = [this](const std::string& link, double left, double right) {
    scene.Set("spr_dialog_myaccount_" + link + "_sub",
              {.x = (left + right) / 2, .scale_x = (right - left) / UNDERLINE});
  };
  const double left = scene.Get("spr_dialog_myaccount_terms_icon").x + 20, middle = place("terms", left);
  place("splitter", middle);
  place("privacy", middle + 8);
  underline("terms", left, middle + scene.Size("txt_dialog_myaccount_privacy").x);
  const double right = scene.Get(ABOUT).x;
  underline("information", right - scene.Size(ABOUT).x, right);
}

// The bubble grows with its text, up and to the left.
void AccountDialog::FitInformation() {
  const Vec text = scene.Size("txt_dialog_myaccount_popup"), size = text * 2 + Vec{50, 30};
  FrameGridSet(scene, BUBBLE, size, {.corner = {72, 72}, .mid = {2, 2}});
  scene.Set(INFORMATION, {.x = BUBBLE_CORNER.x - size.x / 2, .y = BUBBLE_CORNER.y - size.y / 2});
}

// Which one is no button of its own, since the trace names the buttons.
void AccountDialog::ButtonMouseDown(const std::string& button, const std::string& param) {
  button == "sex" ? TryChangeSex(param) : FormDialog::ButtonMouseDown(button, param);
}

void AccountDialog::TryChangeSex(const std::string& sex) {
  if (sex != current_sex_) Trace("myaccount -> change Sex");
  scene.Set("spr_dialog_myaccount_button_" + current_sex_ + "_check_light", {.alp = 0});
  scene.Set("spr_dialog_myaccount_button_" + sex + "_check_light", {.alp = 1});
  scene.Attach(CHOICE, "dialog_myaccount_button_" + sex);
  current_sex_ = sex;
}

void AccountDialog::TryShowInformation(bool on) {
  if (on != information_opened_)
    Trace(on ? "myaccount -> Information open" : "myaccount -> Information close");
  information_opened_ = on;
  scene.Set(INFORMATION, {.visible = on, .input = on});
}

void AddPasswordChange(Level& level) {
  level.dialogs.Add(
      std::make_unique<FormDialog>(level, "passwordchange",
                                   FormDialog::Buttons{{"change", {"passwordchange -> changePass"}},
                                                       {"cancel", {"passwordchange -> cancel"}}}));
}

// --- The birthday

BirthdayDialog::BirthdayDialog(Level& level)
    : FormDialog(level, NAME,
                 {{"change", {"birthdaychange -> change age"}}, {"cancel", {"birthdaychange -> cancel"}}}),
      wheels_{{"day", 1, 31, 1}, {"month", 1, 12, 1}, {"year", 1890, 2021, 2021}} {}

void BirthdayDialog::Open(const std::string& param) {
  FormDialog::Open(param);
  wheels_[2].chosen = wheels_[2].last;
  for (Wheel& wheel : wheels_) {
    std::string numbers;
    for (int number = wheel.first; number <= wheel.last; ++number) {
      const bool has_zero = wheel.name == "month" && number < 10;
      numbers += (numbers.empty() ? "" : "\n") + std::string(has_zero ? "0" : "") + std::to_string(number);
    }
    const std::string strip = STRIP + wheel.name;
    scene.Set(strip, {.literal = "00"});
    number_height_ = scene.Size(strip).y;
    scene.Set(strip, {.literal = numbers});
    const double step = Step(wheel), length = scene.Size(strip).y;
    // The first year can be seen, but not chosen.
    const double out_of_reach = wheel.name == "year" ? step : 0;
    scene.Set(strip, {.y = -(wheel.chosen - wheel.first) * step - number_height_ / 2});
    Carry(scene, level.engine.input, "obj_dialog_birthdaychange_" + wheel.name,
          {.moves = strip,
           .axis = Axis::Y,
           .bounds = Rect{0, number_height_ / 2 - length, 0, length - number_height_ - out_of_reach},
           .lifted = false,
           .on_drop = [this, &wheel] { return Settle(wheel); }});
  }
}

// From one number to the next: the last one has no space below it.
double BirthdayDialog::Step(const Wheel& wheel) const {
  return (scene.Size(STRIP + wheel.name).y - number_height_) / (wheel.last - wheel.first);
}

bool BirthdayDialog::Settle(Wheel& wheel) {
  const std::string strip = STRIP + wheel.name;
  const double step = Step(wheel);
  const int row = int(std::lround((-scene.Get(strip).y - number_height_ / 2) / step));
  wheel.chosen = wheel.first + row;
  scene.Animate(strip, Track::Y, {{SETTLE_SECONDS, -row * step - number_height_ / 2, Curve::EASE_OUT}});
  return true;
}
