#include "game/interface/widget.h"

#include "engine/engine.h"
#include "engine/scene/scenefile.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/names.h"

Widget::Widget(Level& level, std::string name)
    : name(std::move(name)), level(level), scene(level.scene), subscriptions(level.engine.messages) {}

void Widget::Init(double z) {
  const std::string folder = "assets/interface/" + GetObjectName(name);
  level.engine.strings.Load(folder + "/texts");
  if (!scene.Exists(name)) level.scene_file.Load(folder + "/scene.xml");
  if (!scene.Exists(name)) scene.Create(name, Kind::GROUP);
  scene.Attach(name, Interface::ParentOf(name));
  scene.Set(name, {.z = z});
  WideScreenUpdate();
  subscriptions.On("Command_Interface_UpdateTextures", [this](const Value&) {
    WideScreenUpdate();
    level.interface.LeaveRoomForNotch(this->name);
  });
}

void Widget::CoverScreen() {
  const Object& interface = scene.Get(Scene::INTERFACE);
  scene.Set(name, {.x = -interface.x / interface.scale_x, .scale_x = 1 / interface.scale_x});
}
