#include "game/places/gates.h"

#include "game/interface/interface.h"
#include "game/level.h"
#include "game/operations.h"

void Gates::Init() {
  level_.operations.Define("GateMouseEnter",
                           [this](const auto& call) { GateMouseEnter(call.sender, call[0], call[1]); });
  level_.operations.Define("GateMouseLeave", [this](const auto& call) { GateMouseLeave(call.sender); });
}

void Gates::Light(const std::string& gate, double alp, double seconds) {
  last_ = gate;
  Scene& scene = level_.scene;
  FadeTo(scene, scene.Get(gate).picture.empty() ? gate + "_focus" : gate, alp, seconds);
}

void Gates::GateMouseEnter(const std::string& gate, const std::string& cursor, const std::string& text) {
  level_.SetCursor(cursor.empty() ? "CURSOR_DEFAULT" : cursor);
  Light(gate, 1);
  if (!text.empty()) PopupShow(text);
}

void Gates::GateMouseLeave(const std::string& gate) {
  level_.SetCursor("CURSOR_DEFAULT");
  Light(gate, 0);
  PopupHide();
}

void Gates::PutOut() {
  if (level_.scene.Exists(last_)) Light(last_, 0, 0);
}

void Gates::PopupShow(const std::string& text) { level_.interface.PopupShow("pop_" + text); }

void Gates::PopupHide() { level_.interface.PopupHide(); }
