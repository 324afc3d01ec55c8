#include "levels/level2/mg_corridors/frights.h"

#include "game/content/gestures.h"

namespace level2 {
namespace {

constexpr const char *VIEW = "obj_corridors_view", *BLACK = "spr_corridors_black";
constexpr const char *NIGHTMARE = "spr_corridors_phobia", *SPIKE_TRAP = "spr_corridors_spikes";
constexpr const char* SAW_BLADE = "spr_corridors_saw";

// Out of the depth of the corridor, into the player's face.
Step Lunge(const std::string& object, double scale, double seconds) {
  return InOrder({Put(object, {.scale = 0.15, .alp = 1}), Scale(object, scale, seconds, Curve::EASE_IN),
                  Shake(VIEW, 14, 0.5)});
}

Step Flicker() {
  return Animate(BLACK, Track::ALPHA, {{0.06, 0.9}, {0.14, 0.1}, {0.22, 1}, {0.5, 1}, {0.55, 0}});
}

Steps Doll() {
  const std::string doll = "spr_corridors_doll", face = doll + "_face";
  return {PlaySound("aud_scr_doll_mg_corridors"),
          Show(doll),
          Turn(doll, 0.12, 0.5),
          Turn(doll, 0, 0.3),
          Flicker(),
          Hide(doll),
          Lunge(face, 1.1, 0.18),
          Fade(face, 0, 0.4),
          TellAnyOf("bbt_corridors_see_scare", 3)};
}

Steps Ghost(const Spot& spot) {
  const std::string ghost = "spr_corridors_ghost", face = ghost + "_face";
  return {PlaySound("aud_scr_dark_mg_corridors"),
          Put(ghost, {.x = 340}),
          Together({Fade(ghost, 1, 0.5), Move(ghost, {512, 370}, 1.1)}),
          Flicker(),
          Hide(ghost),
          Lunge(face, 1, 0.2),
          Fade(face, 0, 0.5),
          Tell(spot.name == "4" ? "bbt_corridors_see_ghost_1" : "bbt_corridors_see_ghost_2")};
}

Steps Chains() {
  const std::string chains = "spr_corridors_chains";
  return {
      PlaySound("aud_scr_knife_mg_corridors"),
      Put(chains, {.y = -700, .alp = 1}),
      Move(chains, {512, -40}, 0.25, Curve::EASE_IN),
      Together({Shake(VIEW, 12, 0.5), Animate(chains, Track::ANGLE, {{0.3, 0.1}, {0.8, -0.07}, {1.3, 0}})}),
      Move(chains, {512, -700}, 0.6),
      Hide(chains),
      TellAnyOf("bbt_corridors_see_scare", 3)};
}

// Snakes come two ways.
Steps Creature(const Spot& spot, const std::string& phobia) {
  const std::string creature = "spr_corridors_creature";
  const double side = phobia == "snakes" && spot.name != "5" ? -1 : 1;
  const Steps crawl = {ChangePicture(creature, "creature-" + phobia), Wait(0.1),
                       ChangePicture(creature, "creature-" + phobia + "-b"), Wait(0.1)};
  return {Put(creature, {.x = 512 - 900 * side, .scale_x = side, .alp = 1}),
          Together({Repeat(11, crawl), Move(creature, {512 + 900 * side, 570}, 2.2, Curve::LINEAR)}),
          Hide(creature)};
}

Steps Engulf(const std::string& phobia) {
  const char* sound = phobia == "height"     ? "aud_dth_pit_mg_corridors"
                      : phobia == "darkness" ? "aud_scr_dark_mg_corridors"
                                             : "aud_dth_water_mg_corridors";
  return {PlaySound(sound), ChangePicture(NIGHTMARE, "phobia-" + phobia), Shake(VIEW, 8, 0.4),
          Lunge(NIGHTMARE, 2.2, 1.2)};
}

Steps Spikes() {
  return {PlaySound("aud_dth_pike_mg_corridors"), Put(SPIKE_TRAP, {.scale_y = 0, .alp = 1}), Wait(0.4),
          Scale(SPIKE_TRAP, 1, 0.12, Curve::EASE_IN), Shake(VIEW, 16, 0.6)};
}

Steps Saw() {
  return {PlaySound("aud_dth_saw_mg_corridors"),
          Together({Animate(SAW_BLADE, Track::ANGLE, {{0, 0}, {1.5, 30}}), Lunge(SAW_BLADE, 1.6, 1)})};
}

}  // namespace

Step Frighten(const Spot& spot) {
  switch (spot.fright) {
    case Fright::CREATURE:
      return ByPhobia(Fear::CREATURES, "insects",
                      [&](const std::string& phobia) { return Creature(spot, phobia); });
    case Fright::DOLL: return InOrder(Doll());
    case Fright::GHOST: return InOrder(Ghost(spot));
    case Fright::CHAINS: return InOrder(Chains());
    case Fright::PHOBIA: return ByPhobia(Fear::DANGERS, "height", Engulf);
    case Fright::SPIKES: return InOrder(Spikes());
    case Fright::SAW: return InOrder(Saw());
    default: return InOrder({});
  }
}

Step PutTrapsBack() { return InOrder({Hide(NIGHTMARE), Hide(SPIKE_TRAP), Hide(SAW_BLADE)}); }

}  // namespace level2
