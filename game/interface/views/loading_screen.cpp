#include "game/interface/views/loading_screen.h"

#include <numbers>

#include "engine/engine.h"
#include "game/level.h"
#include "game/places/prefetch.h"

namespace {

constexpr const char* SPINNER = "spr_int_loading_anm";
constexpr const char* TIMER = "tmr_int_loading";
constexpr double TURN = 2;  // seconds

}  // namespace

void LoadingScreen::Init(double z) {
  Widget::Init(z);
  scene.Loop(SPINNER, Track::ANGLE, {{0, 0}, {TURN, 2 * std::numbers::pi}});
  scene.PauseLevel(true);
  for (const char* root : {Scene::LEVEL, Scene::INTERFACE}) Prefetch(level, root);
  Wait();
}

void LoadingScreen::Wait() {
  if (level.engine.pictures.IsPrefetching()) return scene.StartTimer(TIMER, 0, [this] { Wait(); });
  scene.PauseLevel(false);
  scene.Set(NAME, {.visible = false, .active = false, .input = false});
}
