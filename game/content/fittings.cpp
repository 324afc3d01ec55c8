#include "game/content/fittings.h"

#include "engine/engine.h"
#include "game/interface/controls/fades.h"
#include "game/level.h"

void OnPoint(Place& place, const std::string& object, std::function<void(bool)> point) {
  Scene& scene = place.level.scene;
  const auto bind = [=, &scene] {
    for (const On event : {On::ENTER, On::LEAVE}) {
      scene.Bind(object, event, [event, point, cursor = scene.GetBinding(object, event)] {
        if (cursor) cursor.action();
        point(event == On::ENTER);
      });
    }
  };
  // Once all rows are there.
  place.OnRefresh([bind, &scene, object, is_bound = false]() mutable {
    if (!std::exchange(is_bound, true) && scene.Exists(object)) bind();
  });
}

void LightUp(Place& place, const std::string& object, const std::string& light, double seconds) {
  place.Mention(Mention::Kind::OBJECT, light);
  OnPoint(place, object, [=, &scene = place.level.scene](bool there) {
    if (scene.Exists(light)) FadeTo(scene, light, there, {seconds, Curve::LINEAR});
  });
}

void LightUp(Place& place, const std::string& object, const std::string& light,
             std::function<bool(bool)> shines, Curve curve) {
  place.Mention(Mention::Kind::OBJECT, light);
  const auto is_there = std::make_shared<bool>(), is_lit = std::make_shared<bool>();
  const auto follow = [=, &scene = place.level.scene, shines = std::move(shines)] {
    const bool lit = shines(*is_there);
    if (std::exchange(*is_lit, lit) != lit && scene.Exists(light))
      FadeTo(scene, light, lit, {HOVER_SECONDS, curve});
  };
  OnPoint(place, object, [=](bool there) {
    *is_there = there;
    follow();
  });
  place.OnRefresh(follow);
}

void AtEdge::Install(Place& place) const {
  Level& level = place.level;
  place.Mention(Mention::Kind::OBJECT, object);
  constexpr double FULL_MARGIN = 171;
  const double home = level.scene.Get(object).x, way = (home > 512 ? 1 : -1) * goes_out / FULL_MARGIN;
  const auto put = [=, this, &level] {
    if (level.scene.Exists(object)) level.scene.Set(object, {.x = home + way * level.engine.Margin()});
  };
  const auto subscriptions = std::make_shared<Subscriptions>(level.engine.messages);
  subscriptions->On("Command_Interface_UpdateTextures", [put](const Value&) { put(); });
  place.Keep(subscriptions);
  place.At(Place::Moment::PRE_OPEN, put);
}
