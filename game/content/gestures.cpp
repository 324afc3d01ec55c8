#include "game/content/gestures.h"

#include <algorithm>
#include <cmath>

#include "engine/engine.h"
#include "game/content/director.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/phone/energy_gate.h"
#include "game/player/progress.h"

Step PutDown(Name item, Name picture, Here here) {
  return InOrder({Bring(item, picture, here), Fade(picture, 1, 0.25, here)});
}

Step RepaintItem(Name item, Name picture, Here here) {
  const std::string name = "inv_" + std::string(item);
  const Step change = ChangePicture(name, picture, here);
  const auto repaint = [=](const Cue& cue, const Action& done) {
    if (!cue.level.scene.Exists(name)) return done();
    Steps steps = {change};
    for (const std::string& layer : cue.level.scene.Children(name)) {
      if (layer != name + "_plus") steps.push_back(Hide(layer, here));
    }
    cue.Run(steps, done);
  };
  return Step(repaint, std::vector<Steps>{{change}});
}

Step TakeAtCost(Name event) {
  return Do([event = std::string(event)](Level& level) { level.director.TakeAtCost(event); });
}

Step Rock(Name object, double ang, Here here) {
  constexpr Curve SOFTLY = Curve::EASE_IN_OUT;
  return Animate(
      object, Track::ANGLE,
      {{0.15, ang, SOFTLY}, {0.4, -0.7 * ang, SOFTLY}, {0.6, 0.3 * ang, SOFTLY}, {0.75, 0, SOFTLY}}, here);
}

Step Glimmer(Name light, Here here) {
  return Animate(light, Track::ALPHA, {{0.3, 1}, {0.4, 1}, {0.7, 0}}, here);
}

Step Flash(Name light, double seconds, Here here) {
  return Animate(light, Track::ALPHA, {{std::min(0.08, seconds / 4), 1}, {seconds, 0}}, here);
}

Step ChangeUnseen(Name object, const Steps& change, double seconds, Here here) {
  return InOrder({Fade(object, 0, seconds, here), InOrder(change), Fade(object, 1, seconds, here)});
}

Step Flare(Name picture, Here here) {
  const std::string name(picture), flare = name + "_flare";
  const auto light = [=](const Cue& cue, const Action& done) {
    Scene& scene = cue.level.scene;
    if (!cue.Plays() || !scene.Exists(name)) return done();
    const Object& lit = scene.Get(name);
    scene.Create(flare, Kind::PICTURE, scene.Parent(name));
    scene.Set(flare, {.x = lit.x,
                      .y = lit.y,
                      .z = lit.z - 1,
                      .scale = 0.6,
                      .alp = 0,
                      .input = false,
                      .picture = "assets/interface/common/light",
                      .additive = true});
    scene.Animate(flare, Track::ALPHA, {{0.7, 1}, {1, 0}}, [&scene, flare, done] {
      if (scene.Exists(flare)) scene.Delete(flare);
      done();
    });
  };
  return Step(light, {{Mention::Kind::OBJECT, name, here}});
}

Step TakePose(Name figure, Name pose, double seconds, Here here) {
  const std::string name(figure);
  const Step posing = InOrder({ChangePicture(figure, pose, here), Wait(seconds)});
  const auto pose_and_rest = [=](const Cue& cue, const Action& done) {
    Scene& scene = cue.level.scene;
    if (!cue.Plays() || !scene.Exists(name)) return done();
    // One pose may come in the middle of another, a peck while the wings beat: it rests after the last of them.
    Value& data = scene.Data(name);
    if (Read(data, "poses", 0) == 0) data["at_rest"] = scene.Get(name).picture;
    data["poses"] = Read(data, "poses", 0) + 1;
    posing(cue, [=, &scene] {
      if (scene.Exists(name)) {
        Value& data = scene.Data(name);
        data["poses"] = Read(data, "poses", 0) - 1;
        if (data["poses"] == 0) scene.Set(name, {.picture = data["at_rest"]});
      }
      cue.After(seconds, done);
    });
  };
  return Step(pose_and_rest, std::vector<Steps>{{posing}});
}

Step Blink(Name figure, Here here) {
  const std::string name(figure);
  const auto blink = [=](const Cue& cue, const Action& done) {
    Scene& scene = cue.level.scene;
    if (!cue.Plays() || !scene.IsLive(name)) return done();
    const std::string open = scene.Get(name).picture, shut = open + Eyes::SHUT;
    if (!cue.level.engine.pictures.Exists(shut)) return done();
    scene.Set(name, {.picture = shut});
    cue.After(Eyes::SHUT_SECONDS, [=, &scene] {
      // Meanwhile it may have taken on another pose.
      if (scene.Exists(name) && scene.Get(name).picture == shut) scene.Set(name, {.picture = open});
      done();
    });
  };
  return Step(blink, {{Mention::Kind::OBJECT, name, here}});
}

Step LookAt(Name place, Vec point, double zoom, double seconds, Curve curve, Here here) {
  constexpr Vec MIDDLE{512, 384};
  return Together(
      {Scale(place, zoom, seconds, curve, here), Move(place, MIDDLE - point * zoom, seconds, curve, here)});
}

Step StepBack(Name place, double seconds, Curve curve, Here here) {
  return Together({Scale(place, 1, seconds, curve, here), Move(place, {0, 0}, seconds, curve, here)});
}

// --- What turns on a hinge

namespace {

constexpr double COMES_ROUND = 0.3;

Step Unfold(Name shut, Name open, const Values& edge, const Values& to, double seconds, Here here) {
  return InOrder({Scale(shut, edge, seconds, Curve::EASE_IN, here),
                  Scale(open, to, COMES_ROUND, Curve::EASE_OUT, here)});
}

}  // namespace

Step LiftLid(Name lid, Name open, double seconds, Here here) {
  return Unfold(lid, open, {1, 0}, 1, seconds, here);
}

Step SwingDoor(Name door, Name open, double to, double seconds, Here here) {
  return Unfold(door, open, {0, 1}, {to, 1}, seconds, here);
}

Step SwingDoors(Name doors, double seconds, Here here) {
  const std::string left = std::string(doors) + "_left", right = std::string(doors) + "_right";
  return Together({SwingDoor(left, left + "_open", 1, seconds, here),
                   SwingDoor(right, right + "_open", -1, seconds, here)});
}

Step TurnOver(Name object, Name other_side, Values to, double seconds, Here here) {
  const Values edge = to.a < 0 ? Values{0, 1} : Values{1, 0};
  return InOrder({Scale(object, edge, seconds, Curve::EASE_IN, here), ChangePicture(object, other_side, here),
                  Scale(object, to, seconds, Curve::EASE_OUT, here)});
}

Step Stretch(Name picture, Vec from, Vec to, Here here) {
  const std::string name(picture);
  const auto reach = [=](const Cue& cue, const Action& done) {
    Scene& scene = cue.level.scene;
    const Vec way = to - from;
    scene.Set(name, {.x = from.x,
                     .y = from.y,
                     .scale_x = Length(way) / std::max(1.0, scene.Size(name).x),
                     .ang = std::atan2(way.y, way.x)});
    done();
  };
  return Step(reach, {{Mention::Kind::OBJECT, name, here}});
}

// --- Words and clicks

Step GoDark(Name place, Here here) { return Fade("spr_" + std::string(place) + "_dark", 1, 0.5, here); }

Step AnyOf(const Steps& steps) {
  const auto one_in = [](int chances) {
    return Condition([chances](Level& level) { return level.engine.device.Random() * chances < 1; });
  };
  Step chosen = steps[0];
  for (int i = 1; i < int(steps.size()); ++i) chosen = If(one_in(i + 1), {steps[i]}, {chosen});
  return chosen;
}

Step AtLeisure(const Steps& steps) {
  return Await([steps](Level& level, const Action& done) { level.stage.PlayBeside(steps, done); });
}

Passing::operator Condition() const {
  return Condition([holds = holds_](Level&) { return *holds; });
}

Step Passing::Become(bool holds) const {
  return Do([now = holds_, holds](Level& level) {
    *now = holds;
    level.director.Refresh();
  });
}

Step HideThought() {
  return Do([](Level& level) { level.interface.BBTHide(); });
}

Step TellAnyOf(Name text, int count, Here here) {
  Steps texts;
  for (int i = 1; i <= count; ++i) texts.push_back(Tell(std::string(text) + "_" + std::to_string(i), here));
  return AnyOf(texts);
}

Step WaitForClick(Name object, Here here) {
  const std::string name(object);
  const auto wait = [name](Level& level, const Action& done) {
    level.scene.Set(name, {.input = true});
    level.scene.Bind(name, On::PRESS, [&scene = level.scene, name, done] {
      scene.Set(name, {.input = false});
      done();
    });
  };
  return Step(Step::Run(Await(wait)), {{Mention::Kind::TARGET, name, here}});
}
