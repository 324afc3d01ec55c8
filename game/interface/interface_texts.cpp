#include "engine/engine.h"
#include "game/interface/cards/blackbartext.h"
#include "game/interface/cards/dialog_hint.h"
#include "game/interface/cards/message_box.h"
#include "game/interface/cards/popup.h"
#include "game/interface/interface.h"
#include "game/interface/views/frame_subroom.h"
#include "game/level.h"
#include "game/places/room.h"

namespace {

constexpr double ASIDE_TIME = 0.3;

}  // namespace

void Interface::HudSetVisible(bool visible, const std::string& for_whom) {
  visible ? void(aside_for_.erase(for_whom)) : void(aside_for_.insert(for_whom));
  const bool shown = IsHudVisible();
  level_.scene.Set(HUD, {.input = shown});
  // It fades away, and is back at once. A room that opens without it does not show it first.
  const bool at_once = shown || level_.room.IsSwitching();
  level_.scene.Animate(HUD, Track::ALPHA, {{at_once ? 0 : ASIDE_TIME, shown ? 1.0 : 0.0}});
  if (shown) level_.engine.messages.Send("Event_Hud_Show");
}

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

void Interface::DialogShow(const std::string& text, Vec place) {
  if (MessageBox* box = Find<MessageBox>()) box->Show(text, place);
}

void Interface::DialogHide() {
  if (MessageBox* box = Find<MessageBox>()) box->Hide();
}

void Interface::DialogHintShow(const std::string& room, Action closed) {
  if (DialogHint* card = Find<DialogHint>()) card->Show(room, std::move(closed));
}

void Interface::DialogHintHide() {
  if (DialogHint* card = Find<DialogHint>()) card->Hide();
}

void Interface::DialogVideoShow(const std::string& video, const VideoOptions& options) {
  HudSetVisible(false, "film");
  if (DialogVideo* screen = Find<DialogVideo>()) screen->Show(video, options);
}

void Interface::DialogVideoHide() {
  HudSetVisible(true, "film");
  if (DialogVideo* screen = Find<DialogVideo>()) screen->Hide();
}
