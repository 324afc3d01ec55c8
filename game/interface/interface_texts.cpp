#include "engine/engine.h"
#include "game/interface/cards/hint_card.h"
#include "game/interface/cards/message_box.h"
#include "game/interface/cards/thought_bar.h"
#include "game/interface/cards/tooltip.h"
#include "game/interface/interface.h"
#include "game/interface/views/zone_frame.h"
#include "game/level.h"
#include "game/places/room.h"

namespace {

// The signs of the ways back hang in their rooms, but belong to the interface for whoever looks at them.
bool IsWaysSign(const Object& object) {
  return object.name.starts_with("grm_") && object.name.ends_with("_sign");
}

}  // namespace

void Interface::HudSetVisible(bool visible, const std::string& for_whom, std::optional<double> seconds) {
  const bool was_shown = IsHudVisible();
  visible ? void(aside_for_.erase(for_whom)) : void(aside_for_.insert(for_whom));
  const bool shown = IsHudVisible();
  level_.scene.Set(HUD, {.input = shown});
  std::vector<std::string> parts{HUD};
  // A room that opens without it keeps its sign: nothing else shows the way out of it.
  const bool with_signs = shown || (was_shown && !level_.room.IsSwitching());
  level_.scene.ForEach([&](const Object& object) {
    if (with_signs && IsWaysSign(object)) parts.push_back(object.name);
  });
  const Key end{seconds.value_or(shown ? FADE_SECONDS : 0), shown ? 1.0 : 0.0};
  for (const std::string& part : parts) level_.scene.Animate(part, Track::ALPHA, {end});
  level_.engine.messages.Send(shown ? "Event_Hud_Show" : "Event_Hud_Hide");
}

void Interface::PopupShow(const std::string& text, const std::array<std::string, 5>& params) {
  if (Tooltip* popup = Find<Tooltip>()) popup->Show(text, params);
}

void Interface::PopupHide() {
  if (Tooltip* popup = Find<Tooltip>()) popup->Hide();
}

void Interface::PopupDrop() {
  if (Tooltip* popup = Find<Tooltip>()) popup->Drop();
}

void Interface::BBTShow(const std::string& text, const std::string& icon) {
  if (ThoughtBar* bar = Find<ThoughtBar>()) bar->Show(text, icon);
}

void Interface::BBTHide() {
  if (ThoughtBar* bar = Find<ThoughtBar>()) bar->Hide();
}

void Interface::ShowFrameSubroom(const std::string& zone, FrameMode mode) {
  if (ZoneFrame* frame = Find<ZoneFrame>()) frame->Show(zone, mode);
}

void Interface::ConstructFrameSubroom(const std::string& zone, Vec size,
                                      const std::optional<ButtonPlace>& button) {
  if (ZoneFrame* frame = Find<ZoneFrame>()) frame->Construct(zone, size, button);
}

void Interface::HideFrameSubroom(const std::string& zone) {
  if (ZoneFrame* frame = Find<ZoneFrame>()) frame->Remove(zone);
}

void Interface::DialogShow(const std::string& text, Vec place) {
  if (MessageBox* box = Find<MessageBox>()) box->Show(text, place);
}

void Interface::DialogHide() {
  if (MessageBox* box = Find<MessageBox>()) box->Hide();
}

void Interface::DialogHintShow(const std::string& room, Action closed) {
  if (HintCard* card = Find<HintCard>()) card->Show(room, std::move(closed));
}

void Interface::DialogHintHide() {
  if (HintCard* card = Find<HintCard>()) card->Hide();
}

void Interface::DialogVideoShow(const std::string& video, const VideoOptions& options) {
  HudSetVisible(false, "film");
  if (FilmScreen* screen = Find<FilmScreen>()) screen->Show(video, options);
}

void Interface::DialogVideoHide() {
  HudSetVisible(true, "film");
  if (FilmScreen* screen = Find<FilmScreen>()) screen->Hide();
}
