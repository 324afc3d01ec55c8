// The outskirts, where the slide came down. Suyin holds a wall of light before her cave against the three monsters;
// the altar and the gong give what the amulet against them still lacks.
#include "game/content/files.h"
#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/rows.h"
#include "game/level.h"
#include "game/telling/audio.h"
#include "levels/level1/level1.h"
#include "levels/level1/rm_outskirtsvillage/paint.h"

namespace {

// Sound, as it spreads.
Step Ripple(const std::string& ring, double scale, double seconds) {
  return Together({Animate(ring, Track::SCALE, {{0, 0.4}, {seconds, scale, Curve::EASE_OUT}}),
                   Animate(ring, Track::ALPHA, {{0, 1}, {seconds, 0}})});
}

// --- The altar

Step FillPots() {
  const std::string bottles = "spr_altar_bottles";
  const auto pour = [&](const std::string& dye, double x) {
    return InOrder({Move(bottles, {x, 110}, 0.25),
                    Together({Turn(bottles, -1.3, 0.25), Fade("spr_altar_paint_" + dye, 1, 0.45)}),
                    Meanwhile({Turn(bottles, -0.4, 0.2)})});
  };
  return InOrder({Fade(bottles, 1, 0.2), pour("green", -210), pour("blue", -106), pour("red", -2),
                  Together({Fade(bottles, 0, 0.3), Fade("spr_altar_brush", 1, 0.3)})});
}

Rows Altar() {
  return {
      Get{"stonedragon"},
      Use{.item = "bottlepaint",
          .play = {FillPots()},
          .lasting = {FillPots()},
          .wrong = {Shake("obj_altar_paints", 3)}},
      level1::PaintPuzzle(),
      ThinkOf({"talismans"}),
      While{"win_paint",
            {Get{.item = "shovel", .cursor = "CURSOR_HAND"}, Get{.item = "paper", .cursor = "CURSOR_HAND"}}},
      InVain("scissors", "obj_altar_board", "altar_door_forced", Not("win_paint")),
  };
}

// --- The gong

constexpr const char* GROUND = "spr_ritualgong_ground";
constexpr const char* BEATER = "spr_ritualgong_beater";
constexpr const char* PLATE = "spr_ritualgong_plate";
constexpr const char* SHUTTER = "spr_ritualgong_shutter";

Steps Dig() {
  const std::string shovel = "spr_ritualgong_shovel";
  const auto spadeful = [&](double left) {
    return InOrder({Move(shovel, {56, 140}, 0.25, Curve::EASE_IN),
                    Together({Move(shovel, {110, 80}, 0.4), Scale(GROUND, {1, left}, 0.4)})});
  };
  return {Fade(shovel, 1, 0.1), spadeful(0.7), spadeful(0.4), spadeful(0.1),
          Together({Fade(shovel, 0, 0.3), Fade(GROUND, 0, 0.3)})};
}

Step SwingBeater() {
  return Animate(BEATER, Track::ANGLE,
                 {{0.5, -0.6, Curve::EASE_OUT},
                  {0.8, 1.05, Curve::EASE_IN},
                  {1.3, -0.2, Curve::EASE_IN_OUT},
                  {1.7, 0, Curve::EASE_IN_OUT}});
}

Step Ring() {
  return InOrder(
      {Meanwhile({SwingBeater()}), Wait(0.8),
       Together({Ripple("spr_ritualgong_ring", 3, 1.1), Shake(PLATE, 5, 1.1), Shake(SHUTTER, 3, 1.1)})});
}

// The stroke shakes the boss out of the frame's crest.
Steps StrikeGong() {
  return {PutDown("gongplate", PLATE), Ring(),
          Together({Move(SHUTTER, {30, 60}, 0.5, Curve::EASE_IN), Fade(SHUTTER, 0, 0.5)}),
          FadeSoftly("spr_ritualgong_mysteriousamulet", 1, 0.3)};
}

Rows RitualGong() {
  return {
      Get{"coilsnake"},
      Use{.item = "shovel", .play = Dig(), .lasting = {Delete(GROUND)}, .wrong = {Shake(GROUND, 3)}},
      While{"use_shovel", {Get{"silverbar"}, Get{"littlekey"}}},
      Use{.item = "gongplate",
          .play = StrikeGong(),
          .lasting = {Show(PLATE), Delete(SHUTTER)},
          .wrong = {SwingBeater()}},
      Get{.item = "mysteriousamulet", .needs = "use_gongplate"},
      InVain("scissors", "obj_ritualgong_use_shovel", "ritualgong_earth_scissors"),
      ThinkOf({"crest"}, Not("use_gongplate")),
      InVain("bell", "obj_ritualgong_use_gongplate", "ritualgong_frame_bell"),
  };
}

// --- Before the cave

constexpr const char* GHOST = "anm_outskirtsvillage_func_ghost";
constexpr const char* BARRIER = "spr_outskirtsvillage_barrier";
constexpr const char* BESIEGERS = "obj_outskirtsvillage_use_amuletfrommonsters";

struct Monster {
  std::string name;
  Vec stands;
  double claws_every;  // seconds

  std::string Object() const { return "spr_outskirtsvillage_" + name; }
};

Step EachMonster(const std::function<Step(const Monster&)>& does) {
  return Together(
      {does({"mute", {684, 528}, 4.1}), does({"blind", {566, 612}, 3.4}), does({"deaf", {770, 652}, 2.7})});
}

Step Approach(const Monster& monster) {
  const std::string object = monster.Object();
  return Together({Fade(object, 1, 0.6), Move(object, monster.stands, 2, Curve::EASE_OUT),
                   Sway(object, Track::ANGLE, -0.04, 0.06, monster.claws_every)});
}

Step Cower(const Monster& monster) {
  return InOrder({ChangePicture(monster.Object(), monster.name + "_cower"), Shake(monster.Object(), 7, 1.2)});
}

Step RaiseBarrier() {
  return InOrder({Together({Fade(GHOST, 1, 0.4), Fade(BARRIER, 1, 1.2),
                            Animate(BARRIER, Track::SCALE, {{0, 0.2}, {1.7, 1, Curve::EASE_OUT}})}),
                  Sway(BARRIER, Track::COLOUR, 1, 0.7, 3.2), Sway(GHOST, Track::Y, 520, 512, 3.4)});
}

Step WindRises() {
  return Do([](Level& level) { level.audio.EnvPlay({SoundPath(level, "aud_outskirtsvillage_env")}, 0.3); });
}

Row Arrival() {
  const std::string going = "spr_outskirtsvillage_ghost_go";
  const Step come = Together(
      {InOrder({Together({Fade(going, 1, 0.4), Move(going, {866, 520}, 1.8)}),
                Together({Fade(going, 0, 0.4), RaiseBarrier()})}),
       InOrder({Wait(1.5), PlaySound("aud_ghost_anim_rm_outskirtsvillage"), EachMonster(Approach)})});
  // They come only once. Whoever leaves meanwhile finds them there, and still gets his task.
  return Due{.event = "opn_outskirtsvillage",
             .play = {If(WasNoted("opn_outskirtsvillage", "came"), {},
                         {TakeNote("opn_outskirtsvillage", "came"), come, WindRises()})},
             .lasting = {RaiseBarrier(), EachMonster(Approach)},
             .after = {GiveTask("helpghost"), Say("bbt_outskirtsvillage_first")}};
}

Steps RingTheBells() {
  const std::string amulet = "spr_outskirtsvillage_amulet";
  return {Bring("amuletfrommonsters", amulet), Show(amulet), Sway(amulet, Track::ANGLE, -0.25, 0.25, 0.6),
          Together({Repeat(3, {Ripple("spr_outskirtsvillage_ring", 4, 0.6)}),
                    InOrder({Wait(0.5), EachMonster(Cower)})})};
}

}  // namespace

Rows level1::OutskirtsVillage() {
  return {
      Arrival(),
      Ambience{"aud_outskirtsvillage_env", {"opn_outskirtsvillage", Not("see_breakingbarrier")}},
      Ambience{"aud_outskirtsvillage2_env", "see_breakingbarrier"},
      Visit{.gone = {FallSilent(0.2)}},
      Look{{Sway("spr_outskirtsvillage_streamer1", Track::SCALE, {-1, 1}, {-0.7, 1}, 1.9),
            Sway("spr_outskirtsvillage_streamer2", Track::SCALE, {-0.65, 0.9}, {-0.9, 0.9}, 1.5)}},
      Exit{"rm_villageplace"},
      Get{.item = "bell13", .adds = "bell"},
      Zone{.name = "altar", .rows = Altar()},
      Zone{.name = "ritualgong", .rows = RitualGong()},
      Use{.item = "amuletfrommonsters",
          .play = RingTheBells(),
          .lasting = {Delete("obj_outskirtsvillage_siege")}},
      InVain({"flint", "bell"}, BESIEGERS),
      InVain("mysteriousamulet", BESIEGERS, "outskirtsvillage_silent_amulet"),
      ThinkOf({"poles", "face", "streamers", "moon", "bamboo", "roof"}),
      InVain("scissors", "obj_outskirtsvillage_streamers", "outskirtsvillage_cut"),
      Due{.event = "see_breakingbarrier",
          .needs = "use_amuletfrommonsters",
          .play = {PlayFilm("vid_outskirtsvillage_breakingbarrier", {{"level1/aud_breakingbarrier"}}),
                   StopMusic()},
          .after = {GiveTask("findskeleton"), Say("bbt_outskirtsvillage_after_breakingbarrier")},
          .after_black = true},
      // The cave is also the way out of a chapter that is entered again.
      Exit{.to = "ho_incave", .needs = "see_breakingbarrier", .until = Never()},
  };
}
