// The cornfield, where the chapter ends. Four close-ups give Alex back the things of one night of his childhood, and
// at last his father's lantern, which shows who is standing in the dark.
#include "levels/level3/rm_cornfield/cornfield.h"

#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/rows.h"
#include "levels/level3/level3.h"

using namespace level3::cornfield;

namespace {

// --- The scarecrow

constexpr const char* FIGURE = "spr_scarecrow_figure";
constexpr const char* FIGURE_AFAR = "spr_cornfield_figure";
constexpr const char *FACE = "spr_scarecrow_face", *HEAD = "spr_scarecrow_head";

Step ChooseFigure() {
  return ByPhobia(Fear::FIGURES, "scarecrows", [](const std::string& fear) -> Steps {
    return {ChangePicture(FIGURE, "figure_" + fear), ChangePicture(FIGURE_AFAR, "figure_" + fear),
            ChangePicture(FACE, "face_" + fear)};
  });
}

Steps Scare() {
  return {PlaySound("aud_start_zz_scarecrow"), Turn(FIGURE, -0.12, 0.7), Hide(FIGURE),
          Together({Shake(FACE, 14, 1), Animate(FACE, Track::SCALE, {{0, 0.4}, {0.12, 1.15}, {1.2, 1.35}}),
                    Animate(FACE, Track::ALPHA, {{0.05, 1}, {0.9, 1}, {1.2, 0}})})};
}

constexpr const char* ROPES = "obj_scarecrow_mmg";

Step LoosenNet() {
  return Together({Animate("spr_scarecrow_net", Track::ALPHA, {{0, 1}, {1, 0}}),
                   Animate(ROPES, Track::ALPHA, {{0, 0}, {1, 1, Curve::EASE_IN_OUT}})});
}

Step OpenCoat() {
  return Together(
      {Scale("spr_scarecrow_left", {-0.45, 1}, 0.8), Scale("spr_scarecrow_right", {0.45, 1}, 0.8)});
}

// To the scarecrow, while he has no head and clutches his net.
Misuse HoldOut(const std::string& item) {
  return {item, "obj_scarecrow_use_pumpkinhead", {Say("bbt_scarecrow_" + item)}};
}

Rows Scarecrow() {
  return {
      Due{.event = "see_scare_3_3",
          .play = Scare(),
          .lasting = {Delete(FIGURE), Delete(FIGURE_AFAR), Delete(FACE)},
          .after = {Say("bbt_scarecrow_scare3")}},
      Get{"brokentractor"},
      Use{.item = "pumpkinhead",
          .play = {Bring("pumpkinhead", HEAD), Fade(HEAD, 1, 0.4)},
          .lasting = {Show(HEAD), LoosenNet()},
          .after = {Meanwhile({Disable(ROPES), LoosenNet(), Enable(ROPES)})}},
      Net(OpenCoat()),
      Get{.item = "tractorwheel", .needs = "win_net"},
      Get{.item = "alexsphoto", .needs = "win_net"},
      HoldOut("protectivetalisman1"),
      HoldOut("protectivetalisman2"),
      HoldOut("knife"),
      HoldOut("poker"),
      HoldOut("headdrawing"),
      level3::Gifts("zz_scarecrow"),
  };
}

// --- The bonfire

constexpr const char* POKER = "spr_bonfire_poker";
constexpr const char* FLAME = "spr_bonfire_flame";
constexpr const char* HOT_KNIFE = "spr_bonfire_knife_hot";
constexpr const char* HOT_TUBE = "spr_bonfire_tractortube_hot";

Step RakeOut(const std::string& thing, Vec from, Vec to) {
  const Vec grip{62, -70};
  return InOrder(
      {Move(POKER, from + grip, 0.35), Together({Move(POKER, to + grip, 0.5), Move(thing, to, 0.5),
                                                 Scale(thing, 1, 0.5), Tint(thing, {1, 1, 1}, 0.5)})});
}

Rows Bonfire() {
  return {
      Look{{Sway(FLAME, Track::SCALE, {1, 0.9}, {0.93, 1.05}, 0.7),
            Sway(FLAME, Track::ANGLE, -0.04, 0.04, 1.1),
            Sway("spr_bonfire_flame2", Track::SCALE_Y, 0.5, 0.75, 0.45)}},
      Get{"pmonogram"},
      Use{.item = "poker",
          .play = {Fade(POKER, 1, 0.2), RakeOut(HOT_KNIFE, {-36, 104}, {-110, 206}),
                   RakeOut(HOT_TUBE, {80, 104}, {70, 210}), Fade(POKER, 0, 0.3)},
          .lasting = {Delete(HOT_KNIFE), Delete(HOT_TUBE)},
          .wrong = {Animate(FLAME, Track::ALPHA, {{0.15, 1}, {0.6, 0.8}})}},
      Get{.item = "knife", .needs = "use_poker"},
      Get{.item = "tractortube", .needs = "use_poker"},
      InVain({"headdrawing", "protectivetalisman1", "protectivetalisman2"}, "obj_bonfire_use_poker", {},
             Never()),
      InVain("alexsphoto", "obj_bonfire_use_poker", "cornfield_alexsphoto", {}, Never()),
      ThinkOf({"film"}),
      level3::Gifts("zz_bonfire"),
  };
}

// --- Alex's things

constexpr const char* FLAP = "spr_alexsstuff_flap";
constexpr const char* GLASS = "spr_alexsstuff_glass";
constexpr const char* PHOTO = "spr_alexsstuff_photo";

Step OpenBag() { return LiftLid(FLAP, "spr_alexsstuff_flap_open"); }

Use Monogram(const std::string& letter) {
  const std::string tag = "spr_alexsstuff_tag_" + letter;
  return {.item = letter,
          .play = {Bring(letter, tag), Show(tag)},
          .lasting = {Show(tag)},
          .wrong = {Shake(FLAP, 3)}};
}

Steps BurnThePhoto() {
  return {Fade(PHOTO, 1, 0.5),
          Shake(PHOTO, 2, 0.8),
          PlaySound("aud_use_alexsphoto_fire_cornfield"),
          Scale("spr_alexsstuff_burn", 1, 1.3, Curve::EASE_IN),
          Hide(GLASS),
          Fade(PHOTO, 0, 0.6)};
}

Rows AlexsStuff() {
  return {
      InAnyOrder{.rows = {Monogram("amonogram"), Monogram("pmonogram")},
                 .play = {Wait(0.3), PlaySound("aud_open_bag_zz_alexsstuff"), OpenBag()},
                 .lasting = {OpenBag()},
                 .then = {Get{"pumpkin"}, Get{"cagekey"},
                          Note{.name = "readnote",
                               .event = "clk_readnote_cornfield",
                               .opened = {Say("bbt_alexsstuff_note")},
                               .at_opening = true,
                               .opening_energy = "clk_readnote",
                               .closing_energy = "clk_readnote_close"}}},
      Use{.item = "alexsphoto",
          .play = BurnThePhoto(),
          .lasting = {Delete(GLASS)},
          .wrong = {Shake(GLASS, 3)}},
      Get{.item = "tractorcabin", .needs = "use_alexsphoto"},
      InVain("alexsphoto", "obj_alexsstuff_bag", "alexsstuff_alexsphoto"),
      ThinkOf({"drum", "megaphone", "case"}),
      InVain("headdrawing", "obj_alexsstuff_use_alexsphoto", "alexsstuff_headdrawing"),
      InVain("knife", "obj_alexsstuff_use_alexsphoto", "alexsstuff_prised"),
      InVain("poker", "obj_alexsstuff_use_alexsphoto", "alexsstuff_prised"),
      level3::Gifts("zz_alexsstuff"),
  };
}

// --- The cages

constexpr const char* PADLOCK = "spr_cages_padlock";
constexpr const char* TRACTOR = "spr_cages_tractor";

Step Swing(const std::string& door) { return Scale(door, {-0.2, 1}, 0.8); }

Step Unlock() {
  return InOrder({Together({Move(PADLOCK, {-44, 190}, 0.4, Curve::EASE_IN), Turn(PADLOCK, 1.3, 0.4)}),
                  Swing("spr_cages_left")});
}

Step DrawTheBolt() {
  return InOrder({Fade(TRACTOR, 1, 0.2),
                  Together({Move(TRACTOR, {226, -174}, 1.4), Move("spr_cages_bolt", {40, -126}, 1.4),
                            Turn("spr_cages_cord", 0.14, 1.4), Move("spr_cages_cord", {162, -168}, 1.4)}),
                  Swing("spr_cages_right")});
}

Misuse TryOnBolt(const std::string& item) {
  return {item, "obj_cages_use_toytractor", {Say("bbt_cages_" + item), Shake("spr_cages_right", 3)}};
}

Rows Cages() {
  return {
      Use{.item = "cagekey",
          .play = {Bring("cagekey", PADLOCK), Unlock()},
          .lasting = {Unlock()},
          .wrong = {Shake(PADLOCK)}},
      Get{.item = "poker", .needs = "use_cagekey"},
      Get{.item = "headdrawing", .needs = "use_cagekey", .after = {Say("bbt_cages_paint1")}},
      Use{.item = "toytractor",
          .play = {Bring("toytractor", TRACTOR), DrawTheBolt()},
          .lasting = {DrawTheBolt()},
          .wrong = {Shake("spr_cages_right", 3)}},
      Get{.item = "guidinglantern",
          .needs = "use_toytractor",
          .lasting = {Put("gzz_cornfield_cages", {.alp = 0})}},
      Album(),
      ThinkOf({"crow", "tins"}),
      TryOnBolt("protectivetalisman1"),
      TryOnBolt("protectivetalisman2"),
      TryOnBolt("cagekey"),
      TryOnBolt("knife"),
      TryOnBolt("poker"),
      level3::Gifts("zz_cages"),
  };
}

// --- The dark row

constexpr const char* LANTERN = "spr_cornfield_lantern";

Step LiftDarkness() {
  return Together({Fade(LANTERN, 1, 0.3), Fade("spr_cornfield_darkness", 0, 0.5),
                   Fade("spr_cornfield_lanternlight", 1, 1.2),
                   Sway(LANTERN, Track::ANGLE, -0.06, 0.06, 2.4)});
}

// He comes like a film that is being threaded.
Step MinderAppears() {
  return InOrder({PlaySound("aud_cornfield_func_alex_for_animfears"),
                  Animate(MINDER, Track::ALPHA, {{0.1, 0.7}, {0.2, 0}, {0.5, 0.9}, {0.6, 0.2}, {1, 1}})});
}

}  // namespace

Rows level3::Cornfield() {
  return {
      Exit{.to = "rm_oldstreet", .glows = false},
      Look{{ChooseFigure(), Sway("spr_cornfield_firelight", Track::ALPHA, 0.45, 0.8, 0.6)}},
      Visit{.shown = {Show(FIGURE_AFAR)}},
      Due{.event = "see_transformation3",
          .play = {PlayFilm("vid_cornfield_transformation3", {.sounds = {"level3/aud_transformation_3"}})},
          .after = {GiveTask("lvl3_10"), Say("bbt_cornfield_open")}},
      Idle{.least = 4,
           .most = 9,
           .when = Not("use_guidinglantern"),
           .play = {Animate("spr_cornfield_eyes", Track::ALPHA, {{0.8, 1}, {2.4, 1}, {2.5, 0}})}},
      Zone{.name = "scarecrow", .rows = Scarecrow()},
      Zone{.name = "bonfire", .frame = FrameMode::NOT_FRAME, .rows = Bonfire()},
      Zone{.name = "alexsstuff", .rows = AlexsStuff()},
      Zone{.name = "cages", .until = Never(), .rows = Cages()},
      Use{.item = "guidinglantern",
          .play = {Bring("guidinglantern", LANTERN), LiftDarkness(), MinderAppears()},
          .lasting = {LiftDarkness(), Show(MINDER)},
          .after = {Begin("dlg_defeatfears")}},
      While{Not("use_guidinglantern"),
            {InVain({"protectivetalisman1", "protectivetalisman2"}, "obj_cornfield_use_guidinglantern")}},
      InVain({"knife", "poker", "pumpkinhead", "headdrawing"}, "obj_cornfield_use_guidinglantern"),
      InVain("alexsphoto", "obj_cornfield_use_guidinglantern", "cornfield_photo_in_the_dark"),
      InVain("protectivetalisman1", "obj_cornfield_tracks", "cornfield_tracks_glass"),
      InVain("toytractor", "obj_cornfield_tracks", "cornfield_tracks_tractor"),
      InVain("protectivetalisman2", "obj_cornfield_house", "cornfield_house_star"),
      InVain("alexsphoto", "obj_cornfield_hollow", "cornfield_hollow_photo", "clk_readnote_cornfield"),
      InVain("toytractor", "obj_cornfield_hollow", "cornfield_hollow_tractor", "clk_readnote_cornfield"),
      InVain("alexsphoto", "obj_cornfield_fire", "cornfield_alexsphoto"),
      InVain("headdrawing", "obj_cornfield_fire", "bonfire_headdrawing"),
      InVain("protectivetalisman1", "obj_cornfield_fire", "bonfire_protectivetalisman1"),
      InVain("protectivetalisman2", "obj_cornfield_fire", "bonfire_protectivetalisman2"),
      ThinkOf({"corn_left", "corn_right", "film_left", "film_right", "fire", "house", "hollow", "chair",
               "tower", "tracks"}),
      ThinkOf("obj_cornfield_corn_far", "cornfield_corn"),
      InVain("guidinglantern", "obj_cornfield_fire", "cornfield_fire_lantern"),
      InVain("guidinglantern", "obj_cornfield_house", "cornfield_house_lantern"),
      InVain("protectivetalisman1", "obj_cornfield_house", "cornfield_house_glass"),
      // He knows by then who lay there.
      InVain("protectivetalisman1", "obj_cornfield_hollow", "cornfield_hollow_glass",
             "clk_readnote_cornfield"),
      InVain("guidinglantern", "obj_cornfield_hollow", "cornfield_hollow_lantern", "clk_readnote_cornfield"),
      InVain("guidinglantern", "obj_cornfield_chair", "cornfield_chair_lantern"),
      Finale(),
      level3::Gifts("spr_cornfield_back"),
  };
}
