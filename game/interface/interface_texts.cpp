#include "game/interface/blackbartext.h"
#include "game/interface/frame_subroom.h"
#include "game/interface/interface.h"
#include "game/interface/popup.h"

void Interface::PopupShow(const std::string& text, const std::array<std::string, 5>& params) {
  if (Popup* popup = Find<Popup>()) popup->Show(text, params);
}

void Interface::PopupHide() {
  if (Popup* popup = Find<Popup>()) popup->Hide();
}

void Interface::BBTShow(const std::string& text, const std::string& icon) {
  if (BlackBarText* bar = Find<BlackBarText>()) bar->Show(text, icon);
}

void Interface::BBTHide() {
  if (BlackBarText* bar = Find<BlackBarText>()) bar->Hide();
}

void Interface::ShowFrameSubroom(const std::string& zone, FrameMode mode) {
  if (FrameSubroom* frame = Find<FrameSubroom>()) frame->Show(zone, mode);
}

void Interface::ConstructFrameSubroom(const std::string& zone, Vec size,
                                      const std::optional<ButtonPlace>& button) {
  if (FrameSubroom* frame = Find<FrameSubroom>()) frame->Construct(zone, size, button);
}

void Interface::HideFrameSubroom(const std::string& zone) {
  if (FrameSubroom* frame = Find<FrameSubroom>()) frame->Remove(zone);
}
