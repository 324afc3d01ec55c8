#include "game/tools/touch/list.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/level.h"
#include "game/operations.h"
#include "game/tools/looks.h"

namespace {

constexpr const char *WINDOW = "obj_dialog_cheater_list_full", *LIST = "obj_dialog_cheater_list";
constexpr const char *SCROLL_BAR = "obj_dialog_cheater_scroll_full", *THUMB = "spr_dialog_cheater_scroll";
constexpr const char *KEYBOARD = "obj_dialog_cheater_keyboard", *FILTER = "txt_dialog_cheater_keyboard",
                     *FOUND = "txt_dialog_cheater_keyboard_info";

constexpr double ROW_HEIGHT = 32, LIST_Y = -233, SCROLL_Y = 20, SCROLL_WAY = 474;
constexpr int ROWS_SHOWN = 16;
constexpr std::size_t LONGEST_FILTER = 15;

constexpr Colour WHITE{1, 1, 1}, YELLOW{1, 1, 0}, RED{1, 0, 0}, ROSE{1, 0.7, 0.7}, LILAC{0.7, 0.7, 1},
    GREEN{0.7, 1, 0.7};
constexpr Looks::KindColour LETTERS[] = {{"win", ROSE},  {"opn", ROSE}, {"vid", LILAC}, {"clk", LILAC},
                                         {"use", GREEN}, {"mg", ROSE},  {"ho", LILAC}};

Colour Grey(double light) { return {light, light, light}; }

void ShowWindow(Scene& scene, const std::string& window, bool shown) {
  scene.Set(window, {.alp = shown ? 1.0 : 0.0, .visible = shown, .active = shown, .input = shown});
}

}  // namespace

TouchList::TouchList(Level& level) : level_(level), scene_(level.scene) {
  level.operations.Define("CheIOS_drag", [this](const auto&) { CheIOS_drag(); });
  level.operations.Define("CheIOS_ButtonTap", [this](const auto& call) { CheIOS_ButtonTap(call[0]); });
  level.operations.Define("CheIOS_BackspaceTap", [this](const auto&) { CheIOS_BackspaceTap(); });
}

void TouchList::Open(const std::string& type, const Choices& choices) {
  scene_.Create(LIST, Kind::GROUP, "obj_dialog_cheater_full");
  scene_.Set(LIST, {.y = LIST_Y});
  scene_.Set(THUMB, {.y = 0});
  rows_.clear();
  for (std::size_t i = 0; i < choices.size(); ++i) {
    if (!choices[i].is_done) AddRow("dialog_cheater_" + type + "_" + std::to_string(i + 1), choices[i]);
  }
  const double hidden = (int(rows_.size()) - ROWS_SHOWN) * ROW_HEIGHT;
  value_ = std::max(0.0, hidden / SCROLL_WAY);
  scene_.Set(SCROLL_BAR, {.alp = value_ > 0 ? 1.0 : 0.0, .input = value_ > 0});
  ShowWindow(scene_, WINDOW, true);
  ShowWindow(scene_, KEYBOARD, type == "progress");
}

void TouchList::AddRow(const std::string& name, const Choice& choice) {
  const std::string row = "obj_" + name, back = "spr_" + name, text = "txt_" + name;
  const std::size_t number = rows_.size();
  rows_.push_back({row, choice.name});
  scene_.Create(row, Kind::GROUP, LIST);
  scene_.Set(row, {.y = ROW_HEIGHT * double(number)});
  scene_.Create(back, Kind::PICTURE, row);
  scene_.Set(back, {.colour = choice.name.starts_with("win_") ? ROSE : Grey(number % 2 ? 0.5 : 1),
                    .picture = "assets/shared/cheater/back_list"});
  scene_.Bind(back, On::PRESS, [this, choose = choice.choose] {
    if (choose) choose();
    CheIOS_clk();
  });
  Looks::Write(scene_, text, row, choice.name,
               {.x = -110,
                .z = 1,
                .colour = Looks::ColourOf(choice.name, LETTERS),
                .anchor = Vec{0, 0.5},
                .size = 17,
                .align = Align::LEFT});
  Looks::Fit(scene_, text, 225);
}

void TouchList::CheIOS_clk() {
  filter_.clear();
  scene_.Set(FILTER, {.literal = ""});
  scene_.Set(FOUND, {.colour = YELLOW, .literal = ""});
  ShowWindow(scene_, WINDOW, false);
  ShowWindow(scene_, KEYBOARD, false);
  scene_.Set(THUMB, {.y = 0});
  value_ = 0;
}

void TouchList::CheIOS_drag() {
  const double y = std::clamp(level_.engine.input.Cursor().y - SCROLL_Y, 0.0, SCROLL_WAY);
  scene_.Set(THUMB, {.y = y});
  scene_.Set(LIST, {.y = LIST_Y - y * value_});
}

// --- The keyboard

void TouchList::Flash() {
  level_.engine.sound.Play("assets/levels/common/audio/aud_enter_name", Channel::SFX);
  if (last_key_.empty()) return;
  scene_.Animate("wnd_cheater_ios_keyboard_" + last_key_, Track::COLOUR,
                 {{0, WHITE}, {0.15, Grey(0.6)}, {0.3, WHITE}});
}

void TouchList::CheIOS_ButtonTap(const std::string& key) {
  last_key_ = key;
  Flash();
  if (key.empty() || filter_.size() == LONGEST_FILTER) return;
  filter_ += key.back();
  Filter();
}

void TouchList::CheIOS_BackspaceTap() {
  Flash();
  if (!filter_.empty()) filter_.pop_back();
  Filter();
}

// What does not fit goes dark, unless nothing does.
void TouchList::Filter() {
  const auto fits = [this](const Row& row) { return row.name.find(filter_) != row.name.npos; };
  const auto found = std::ranges::count_if(rows_, fits);
  for (const Row& row : rows_) scene_.Set(row.object, {.colour = Grey(fits(row) || found == 0 ? 1 : 0.3)});
  const std::string result = found == 0 ? "Not Found" : "Found: " + std::to_string(found);
  scene_.Set(FILTER, {.literal = filter_});
  scene_.Set(FOUND, {.colour = found == 0 && !filter_.empty() ? RED : YELLOW,
                     .literal = filter_.empty() ? "" : result});
}
