#include "game/tools/touch/log.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/level.h"
#include "game/operations.h"
#include "game/tools/looks.h"

namespace {

constexpr const char *WINDOW = "wnd_dialog_cheater_log_win", *TEXT = "txt_dialog_cheater_log_text",
                     *THUMB = "spr_dialog_cheater_scroll_log_drag";
constexpr double TOP = 135, BOTTOM = 716, THUMB_TOP = -276;
constexpr std::size_t LONGEST = 5000;

}  // namespace

TouchLog::TouchLog(Level& level) : level_(level), scene_(level.scene) {
  level.operations.Define("CheIOS_Log", [this](const auto&) { CheIOS_LogShow(); });
  level.operations.Define("CheIOS_LogScrollDrag", [this](const auto&) { CheIOS_LogScrollDrag(); });
}

TouchLog::~TouchLog() {
  if (captures_) level_.engine.on_trace = trace_before_;
}

void TouchLog::InitLogSwitch() {
  if (std::exchange(captures_, true)) return;
  trace_before_ = level_.engine.on_trace;
  level_.engine.on_trace = [this](const std::string& line) {
    log_text_ += " \n";
    for (const char letter : line) letter == '\t' ? log_text_ += "    " : log_text_ += letter;
    // The oldest lines make room.
    for (auto second = log_text_.find(" \n", 1);
         CountCharacters(log_text_) > LONGEST && second != log_text_.npos;
         second = log_text_.find(" \n", 1)) {
      log_text_.erase(0, second);
    }
  };
}

void TouchLog::CheIOS_LogShow() {
  InitLogSwitch();
  if (shows_log_) return CheIOS_LogHide();
  shows_log_ = true;
  Show(log_text_);
}

void TouchLog::Show(const std::string& text) {
  Looks::Show(scene_, WINDOW, true);
  scene_.Set(TEXT, {.literal = text});
}

void TouchLog::CheIOS_LogHide() {
  shows_log_ = false;
  Looks::Show(scene_, WINDOW, false);
  scene_.Set(THUMB, {.y = THUMB_TOP});
  scene_.Set(TEXT, {.y = 0, .literal = ""});
}

void TouchLog::CheIOS_LogScrollDrag() {
  const double y = std::clamp(level_.engine.input.Cursor().y, TOP, BOTTOM) - TOP;
  scene_.Set(THUMB, {.y = THUMB_TOP + y});
  scene_.Set(TEXT, {.y = -scene_.Size(TEXT).y * y / (BOTTOM - TOP)});
}
