#include "game/tools/tools.h"

#include "engine/engine.h"
#include "game/interface/interface.h"
#include "game/level.h"

Tools::Tools(Level& level) : level(level), stepping(level), subscriptions_(level.engine.messages) {}

Tools::~Tools() = default;

void Tools::UpdateRoom(const std::string&) {}
void Tools::StartUpdateSubroom(const std::string&) {}
void Tools::SetLock(bool) {}

void Tools::LogTrace(const std::string& text) const {
  level.engine.Trace(level.engine.device.LocalTime("%Y-%m-%d %H:%M:%S") + " " + text);
}

void Tools::InterfaceSetVisible(bool visible) {
  const double alp = visible ? 1 : 0;
  for (const char* part : {Interface::HUD, Interface::TOP, Scene::INTERFACE_INTERNAL}) {
    level.scene.Set(part, {.visible = true});
    level.scene.Animate(part, Track::ALPHA, {{Interface::FADE_SECONDS, alp}},
                        [&scene = level.scene, part, visible] { scene.Set(part, {.visible = visible}); });
  }
}
