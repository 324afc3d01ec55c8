#include "game/interface/views/zone_frame.h"

#include "engine/engine.h"
#include "game/interface/controls/fades.h"
#include "game/interface/controls/frames.h"
#include "game/level.h"

namespace {

const std::string BUTTON_PLACE = "pnt_int_frame_subroom_rgt_top";
constexpr double OVER_ZONE = 100, UNDER_ZONE = -5;
constexpr FrameLook LOOK{.corner = {134, 134}, .mid = {8, 8}, .border = {20, 22}};

}  // namespace

void ZoneFrame::Show(const std::string& zone, FrameMode mode) {
  const std::string suffix = "_" + zone, frame = name + suffix;
  scene.Clone(NAME, suffix, zone);
  const Colour light = scene.Get(zone).colour;  // which falls into the zone, and not on its frame
  scene.Set(frame, {.x = 0,
                    .y = 0,
                    .z = mode == FrameMode::UNDER_FRAME ? UNDER_ZONE : OVER_ZONE,
                    .colour = Colour{1 / light.r, 1 / light.g, 1 / light.b},
                    .visible = true,
                    .active = true,
                    .input = true});
  scene.Set("grd_" + frame, {.visible = mode != FrameMode::NOT_FRAME});
  // The button lies over the picture in any case.
  if (mode == FrameMode::UNDER_FRAME) {
    scene.Attach(BUTTON_PLACE + suffix, zone);
    scene.Set(BUTTON_PLACE + suffix, {.z = OVER_ZONE});
  }

  const std::string button = "obj_int_frame_subroom_button" + suffix;
  BindHover(level, button, "spr_int_frame_subroom_button_focus" + suffix);
  scene.Bind(button, On::PRESS, [this] {
    if (!blocked_) level.engine.messages.Send("Event_FrameSubroom_Click");
  });
}

void ZoneFrame::Construct(const std::string& zone, Vec size, const std::optional<ButtonPlace>& button) {
  const std::string suffix = "_" + zone;
  const Vec outer = GetParamsForGrid(LOOK, size);
  const std::string frame = name + suffix;
  FrameGridSet(scene, frame, outer, LOOK);
  // A click on the frame is no click beside the zone, which would close it.
  if (scene.Get("grd_" + frame).visible) {
    scene.Set(zone, {.area = Rect{-outer.x / 2, -outer.y / 2, outer.x, outer.y}});
  }
  const ButtonPlace place = button.value_or(ButtonPlace{outer.x / 2, -outer.y / 2});
  scene.Set(BUTTON_PLACE + suffix, {.x = place.x, .y = place.y, .scale_x = place.s_x, .scale_y = place.s_y});
}

void ZoneFrame::Remove(const std::string& zone) {
  for (const std::string& part : {BUTTON_PLACE, name}) scene.Delete(part + "_" + zone);
}
