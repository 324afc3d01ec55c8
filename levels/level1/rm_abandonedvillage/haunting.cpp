#include "levels/level1/rm_abandonedvillage/haunting.h"

#include "game/content/gestures.h"

namespace level1::haunting {
namespace {

// --- The monsters

constexpr const char* ROOM = "spr_abandonedvillage_back";
constexpr const char* THEIR_FOG = "spr_abandonedvillage_their_fog";
constexpr Colour CLEAR{1, 1, 1};
constexpr double AT_GATES = 0.36, IN_STREET = 0.64, NEAR = 1;  // their scales

struct Monster {
  std::string name;
  Vec at_gates, in_street, near;  // where its feet are
  Vec leaning;                    // where its face is, when it bends over the player
  double tilt;                    // of that face
  double breath;                  // seconds; no two move in step

  std::string Body() const { return "spr_abandonedvillage_" + name; }
  std::string Face() const { return "spr_abandonedvillage_face_" + name; }
  Step Pose(const std::string& pose) const { return ChangePicture(Body(), "monsters/" + name + "_" + pose); }
  Step Walk(Vec to, double scale, double seconds) const {
    return Together({Move(Body(), to, seconds), Scale(Body(), scale, seconds)});
  }
};

const Monster BLIND{"blind", {420, 470}, {384, 596}, {280, 750}, {170, 440}, 0.35, 3.1};
const Monster DEAF{"deaf", {474, 458}, {482, 566}, {510, 690}, {512, 500}, -0.08, 2.3};
const Monster MUTE{"mute", {528, 474}, {578, 600}, {740, 760}, {860, 420}, -0.35, 3.9};

Step AllThree(const std::function<Steps(const Monster&)>& steps) {
  return Together({InOrder(steps(BLIND)), InOrder(steps(DEAF)), InOrder(steps(MUTE))});
}

Step Lunge(const Monster& monster) {
  const std::string face = monster.Face();
  return InOrder(
      {Put(face, {.x = monster.at_gates.x, .y = 340, .scale = 0.15}), Hide(monster.Body()),
       Together({Fade(face, 1, 0.08), Scale(face, 1.7, 0.18, Curve::EASE_IN), Move(face, {512, 450}, 0.18)}),
       Together({Shake(face, 16, 0.7), Shake(ROOM, 3, 0.5)}),
       Together({Fade(face, 0, 0.35), Scale(face, 0.3, 0.35), Fade(monster.Body(), 1, 0.35)})});
}

// --- The shadows

struct Path {
  Vec from, to;
  double scale, seconds;
};

Step Pass(const std::string& shadow, const Path& path) {
  const double facing = path.to.x < path.from.x ? -1 : 1, time = path.seconds;
  return InOrder(
      {Put(shadow,
           {.x = path.from.x, .y = path.from.y, .scale_x = facing * path.scale, .scale_y = path.scale}),
       Together({Move(shadow, path.to, time, Curve::LINEAR),
                 Animate(shadow, Track::ALPHA, {{0.2 * time, 0.8}, {0.75 * time, 0.8}, {time, 0}})})});
}

// The first comes as the player does.
Row NowAndThen(const Step& shadow) {
  const Step pause = AnyOf({Wait(5), Wait(6), Wait(7), Wait(8), Wait(9), Wait(10)});
  return Idle{.least = 0.02, .most = 0.02, .play = {shadow, pause}};
}

}  // namespace

Step Breathe() {
  return AllThree(
      [](const Monster& it) -> Steps { return {Sway(it.Body(), Track::ANGLE, -0.02, 0.02, it.breath)}; });
}

Step Pounce() {
  return InOrder({
      AllThree([](const Monster& it) -> Steps {
        return {Wait(it.breath / 6), it.Pose("loom"), Tint(it.Body(), CLEAR, 0.3)};
      }),
      Wait(0.5),
      Lunge(DEAF),
      AllThree([](const Monster& it) -> Steps {
        return {Together({it.Walk({it.at_gates.x, 440}, 0.3, 0.9), Fade(it.Body(), 0, 0.9)})};
      }),
  });
}

Step CloseIn() {
  const Step come = AllThree([](const Monster& it) -> Steps {
    return {it.Pose("lurch"),
            Put(it.Body(), {.x = it.at_gates.x, .y = it.at_gates.y, .scale = AT_GATES, .colour = CLEAR}),
            Fade(it.Body(), 1, 0.4),
            it.Walk(it.in_street, IN_STREET, it.breath / 3),
            it.Walk(it.near, NEAR, 1.2),
            it.Pose("loom"),
            Say("bbt_abandonedvillage_anim_monstress_2")};
  });
  return Together({Fade(THEIR_FOG, 1, 2), come});
}

Step LeanOver() {
  return AllThree([](const Monster& it) -> Steps {
    const std::string face = it.Face();
    return {Put(face, {.x = it.leaning.x, .y = it.leaning.y, .scale = 0.6, .ang = it.tilt}),
            Together({Fade(it.Body(), 0, 0.4), Fade(face, 1, 0.4), Scale(face, 1.1, 0.9)}),
            Repeat(2, {Scale(face, 1.2, it.breath / 10), Scale(face, 1.1, 0.8)}),
            Together({Fade(face, 0, 0.6), Scale(face, 0.7, 0.6), Fade(it.Body(), 1, 0.6)})};
  });
}

Step Flinch() {
  return AllThree([](const Monster& it) -> Steps {
    return {it.Pose("cower"), it.Walk(it.in_street, IN_STREET, 0.5), Shake(it.Body(), 5, 1.2), Wait(0.8)};
  });
}

Step HoldStreet() {
  const Step stand = AllThree([](const Monster& it) -> Steps {
    return {it.Pose("stand"), Put(it.Body(), {.alp = 1, .colour = CLEAR}),
            it.Walk(it.in_street, IN_STREET, 0.7)};
  });
  return InOrder({Show(THEIR_FOG), stand});
}

Step Threaten() {
  return AllThree([](const Monster& it) -> Steps {
    return {it.Pose("loom"), Scale(it.Body(), 1.2 * IN_STREET, it.breath / 16), Wait(0.6),
            Scale(it.Body(), IN_STREET, 0.4), it.Pose("stand")};
  });
}

Step ShrinkBack() {
  return AllThree([](const Monster& it) -> Steps { return {Wait(it.breath / 8), it.Pose("cower")}; });
}

// Over the flagstones, along the steps, and across the wall of the house.
Row CreatureShadows() {
  return NowAndThen(ByPhobia(Fear::CREATURES, "snakes", [](const std::string& creatures) -> Steps {
    const std::string shadow = "anm_abandonedvillage_shadow_" + creatures;
    return {Loop(shadow),
            AnyOf({Pass(shadow, {{330, 660}, {760, 640}, 0.9, 3}),
                   Pass(shadow, {{590, 516}, {360, 508}, 0.5, 2.6}),
                   Pass(shadow, {{1100, 180}, {900, 176}, 0.9, 2.6})}),
            Stop(shadow)};
  }));
}

Row MonsterShadows() {
  return NowAndThen(AnyOf({Pass("spr_abandonedvillage_shadow_blind", {{1110, 600}, {860, 596}, 1, 3.5}),
                           Pass("spr_abandonedvillage_shadow_deaf", {{60, 630}, {260, 626}, 1.1, 3}),
                           Pass("spr_abandonedvillage_shadow_mute", {{340, 446}, {590, 446}, 0.5, 4})}));
}

}  // namespace level1::haunting
