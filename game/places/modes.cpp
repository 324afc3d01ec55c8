#include "game/places/modes.h"

#include "engine/engine.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/events.h"
#include "game/player/achievements.h"

namespace {

constexpr const char* SPARKLE = "assets/levels/common/fx/sparkle_effect";
constexpr int FREE_TO_PLAY = 4;  // announced in place of every mode of that edition

}  // namespace

Modes::Mode Modes::GetGameMode() const {
  const double mode = Read(level_.kx_global, "gamemode", double(CASUAL));
  return mode >= 0 && mode <= int(CUSTOM) ? Mode(int(mode)) : CASUAL;
}

bool Modes::Has(const std::string& custom_switch) const {
  const Mode mode = GetGameMode();
  if (mode != CUSTOM) return mode != HARDCORE;
  const auto custom = level_.kx_global.find("gamemode_custom");
  return custom == level_.kx_global.end() || Read(*custom, custom_switch, true);
}

void Modes::SetCursor(const std::string& cursor) {
  if (Has("cursor")) level_.SetCursor(cursor);
}

void Modes::UpdateGameMode() {
  Subscribe();
  for (const ModulePlan& module : level_.plan.modules) {
    level_.events.CallEventHandler("update_game_mode_" + GetObjectName(module.name));
  }
  level_.events.CallEventHandler("update_game_mode_inv_deploy");

  const Mode realmode = GetGameMode();
  level_.achievements.CountHardMode(realmode);
  int mode = realmode == CUSTOM ? CASUAL : realmode;
  if (level_.engine.device.edition.free_to_play) {
    mode = FREE_TO_PLAY;
    level_.kx_global["gamemode_custom"]["sparkle_area"] = false;
  }
  level_.engine.messages.Send("Command_Interface_UpdateGameMode", {{"mode", mode}, {"realmode", realmode}});
}

void Modes::Subscribe() {
  if (level_.IsMenu() || subscribed_) return;
  subscribed_ = true;
  level_.events.AddSubscriber("update_game_mode_inv_deploy", [this] { UpdatePanels(); });
  for (const ModulePlan& module : level_.plan.modules) {
    level_.events.AddSubscriber(
        "update_game_mode_" + GetObjectName(module.name), [this, room = module.name] { UpdateGates(room); },
        module.name);
  }
}

void Modes::UpdateGates(const std::string& room) {
  const std::string to_zone = GateOf(room, "");
  const bool sparkle = Has("sparkle_area");
  // Grows on the way: a zone may have gates of its own.
  std::vector<std::string> places = {room};
  for (std::size_t i = 0; i < places.size(); ++i) {
    for (const std::string& gate : GatesBelow(places[i])) {
      // An invisible gate can still be clicked.
      level_.scene.Set(gate, {.visible = sparkle});
      if (gate.starts_with(to_zone)) places.push_back("zz_" + gate.substr(to_zone.size()));
    }
  }
  TurnChildGfx(places, sparkle);
}

void Modes::UpdatePanels() {
  std::vector<std::string> panels;
  level_.scene.ForEach([&](const Object& object) {
    if (object.name.starts_with("deploy_inv_")) panels.push_back(object.name);
  });
  const auto& sparkles = level_.plan.panel_sparkles;
  const Mode mode = GetGameMode();
  TurnChildGfx(panels, mode == HARDCORE ? sparkles.hardcore
                       : mode == CUSTOM ? sparkles.custom && Has("sparkle_area")
                                        : true);
}

std::vector<std::string> Modes::GatesBelow(const std::string& place) const {
  std::vector<std::string> gates;
  for (const std::string& child : level_.scene.Children(place)) {
    const std::string kind = GetObjectPrefix(child);
    if (kind == "gzz" || kind == "gho" || kind == "gmg") gates.push_back(child);
    const auto below = GatesBelow(child);
    gates.insert(gates.end(), below.begin(), below.end());
  }
  return gates;
}

void Modes::TurnChildGfx(const std::vector<std::string>& parents, bool on) {
  for (const std::string& parent : parents) {
    if (GetObjectPrefix(parent) == "gfx") level_.scene.Set(parent, {.effect = on ? SPARKLE : ""});
    TurnChildGfx(level_.scene.Children(parent), on);
  }
}

void Modes::UpdatePerformanceMode() {
  for (const ModulePlan& module : level_.plan.modules) {
    level_.events.CallEventHandler("update_performance_mode_" + GetObjectName(module.name));
  }
}
