// The cemetery by the sea. Pell cannot sleep for hate of the man under this stone; his memories hang as flames in his own
// lamp, once the crypt, the wall, the pedestal and Eve's statue have given what it takes to get it.
#include <memory>

#include "game/content/director.h"
#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/rows.h"
#include "game/content/seek.h"
#include "game/interface/interface.h"
#include "game/interface/views/talk_panel.h"
#include "game/level.h"
#include "levels/levelext/levelext.h"

namespace {

// --- The crypt's door

constexpr const char *SACK = "spr_cryptentrance_sack", *GRATING = "spr_cryptentrance_grating";
constexpr const char *HEAP = "obj_cryptentrance_mho", *LIST = "obj_cryptentrance_taskpanel";

// Sack and grating hang from one chain.
Step LowerTheSack() { return Together({Move(SACK, {0, -20}, 1.6), Move(GRATING, {0, -400}, 1.6)}); }

Step FillTheSack() { return ChangePicture(SACK, "zz_cryptentrance/sack-full"); }

Step AsSeenFromTheRoom() {
  return InOrder({Delete("spr_gloomycemetery_grating"), Show("spr_gloomycemetery_heap"),
                  ChangePicture("spr_gloomycemetery_sack", "zz_cryptentrance/sack-full")});
}

Steps WeighTheSack() {
  return {PutDown("soilbag", SACK), FillTheSack(),      Wait(0.3),
          LowerTheSack(),           Fade(HEAP, 1, 0.5), Shake("zz_cryptentrance", 4)};
}

Step OpenTheDoor() { return SwingDoor("spr_cryptentrance_door", "spr_cryptentrance_door_open", 1, 0.9); }

Seek Leavings() {
  return {.needs = "use_soilbag",
          .tasks = {{"conch"}, {"sextant"}, {"cork"}, {"ship"}, {"souwester"}, {"lobster"}, {"tooth"}},
          .list = {.pictures = true, .fades_in = true},
          .play = {Together({Fade(LIST, 0, 0.3), Fade(HEAP, 0, 0.6), OpenTheDoor()})},
          .lasting = {Hide(LIST), Delete(HEAP), OpenTheDoor(), Delete("spr_gloomycemetery_heap")}};
}

// The note is not read twice in a row: first the lamp has to be taken, or the close-up has to shut behind who has read it.
Rows NoteAndLamp() {
  struct Reading {
    bool was_opened = false, rests = false;
  };
  const auto reading = std::make_shared<Reading>();
  const Step rest = Do([reading](Level& level) {
    reading->rests = true;
    level.director.Refresh();
  });
  const Step lie_ready = Do([reading](Level&) { reading->rests = false; });
  return {
      Note{.name = "note",
           .event = "clk_readingnote_cryptentrance",
           .needs = {"win_cryptentrance", Condition([reading](Level&) { return !reading->rests; })},
           .opened = {Say("bbt_cryptentrance_note"), Do([reading](Level&) { reading->was_opened = true; })},
           .play = {Wait(0.32)},
           .lasting = {rest},
           .closed = {rest},
           .closing_energy = "clk_readingnote",
           .silent = true},
      Get{.item = "vesselofmemories33",
          .event = "get_vesselofmemories03",
          .object = "spr_cryptentrance_vesselofmemories03",
          .needs = "clk_readingnote_cryptentrance",
          .lasting = {lie_ready}},
      ThinkOf("spr_cryptentrance_vesselofmemories03", "cryptentrance_lamp",
              {"win_cryptentrance", Not("clk_readingnote_cryptentrance")}),
      Visit{.ends = {If(Condition([reading](Level&) { return reading->was_opened; }), {lie_ready})}},
      // Until then a click on it only recalls it.
      ThinkOf({"note"}, "clk_readingnote_cryptentrance"),
  };
}

Rows CryptEntrance() {
  return {
      Get{"chisel4"},
      Use{.item = "soilbag",
          .play = WeighTheSack(),
          .lasting = {FillTheSack(), LowerTheSack(), Show(HEAP), AsSeenFromTheRoom()},
          .wrong = {Rock(SACK, 0.1)}},
      Leavings(),
      NoteAndLamp(),
      ThinkOf({"door"}, Not("use_soilbag")),
      While{Not("use_soilbag"),
            {InVain("chisel4", "obj_cryptentrance_door", "cryptentrance_try_chisel4"),
             InVain("bag", "obj_cryptentrance_use_soilbag", "cryptentrance_try_bag")}},
  };
}

// --- The wall

constexpr const char *LEFT = "spr_nearwall_left", *RIGHT = "spr_nearwall_right";
constexpr const char *EARTH = "spr_nearwall_earth", *HOLE = "spr_nearwall_hole";
constexpr const char *CUP = "spr_nearwall_cup", *BAG = "spr_nearwall_bag";

Step RollAside() {
  return Together({Move(LEFT, {-290, 150}, 0.9, Curve::EASE_IN), Turn(LEFT, -0.7, 0.9),
                   Move(RIGHT, {262, 112}, 0.9), Turn(RIGHT, 0.5, 0.9), Scale(RIGHT, 0.8, 0.9)});
}

Steps SplitTheBoulder() {
  const std::string chisel = "spr_nearwall_chisel", crack = "spr_nearwall_crack";
  return {PutDown("chisel4", chisel),
          Repeat(3, {Move(chisel, {-70, -62}, 0.16), Move(chisel, {-70, -44}, 0.08, Curve::EASE_IN),
                     Meanwhile({Shake(LEFT, 3, 0.2)})}),
          Fade(crack, 1, 0.3),
          Wait(0.3),
          Together({Fade(chisel, 0, 0.3), Fade(crack, 0, 0.2)}),
          RollAside()};
}

Step Scoop() {
  return InOrder({Move(CUP, {200, 176}, 0.4), Turn(CUP, -0.6, 0.2), Move(CUP, {110, 110}, 0.4),
                  Turn(CUP, -1.9, 0.3), Turn(CUP, 0.3, 0.2)});
}

Rows NearWall() {
  return {
      Use{.item = "chisel4",
          .play = SplitTheBoulder(),
          .lasting = {RollAside()},
          .wrong = {Together({Shake(LEFT, 3), Shake(RIGHT, 3)})}},
      InVain("lighter4", "obj_nearwall_use_chisel4", "nearwall_try_lighter4"),
      InVain("darknessessence", "obj_nearwall_use_chisel4", "nearwall_try_darknessessence"),
      Get{.item = "lens", .needs = "use_chisel4"},
      Get{.item = "lightessence", .needs = "use_chisel4"},
      ThinkOf({"niche"}, "get_lightessence"),
      InAnyOrder{
          .rows = {Use{.item = "jeweledcup", .lies = CUP, .wrong = {Shake(EARTH, 2)}},
                   Use{.item = "bag", .lies = BAG, .wrong = {Shake(EARTH, 2)}}},
          .play = {PlaySound("aud_cup_bag_nearwallext"), Scoop(),
                   Together({Scoop(), Scale(EARTH, {0.8, 0.6}, 1.4), Fade(HOLE, 1, 1.4)}),
                   Together({Fade(CUP, 0, 0.4), Fade(BAG, 0, 0.4), Fade("spr_nearwall_soilbag", 1, 0.4)})},
          .lasting = {Delete(CUP), Delete(BAG), Delete(EARTH), Show(HOLE)},
          .then = {Get{"soilbag"}}},
  };
}

// --- The statue

constexpr const char *FACE = "spr_evestatue_head", *BREAST = "spr_evestatue_breast";

Step Sleeps() { return ChangePicture(FACE, "zz_evestatue/head-sleeps"); }

Steps Yawns() {
  return {Wait(0.4), ChangePicture(FACE, "zz_evestatue/head-yawns"), Wait(1.7), Sleeps(), Wait(0.5)};
}

// One bowl for the light that is left, one for the dark that is coming. Nobody waits for the first to glow.
Use Bowl(const std::string& essence, const std::string& other, const std::string& glow) {
  const Step glows = FadeSoftly(glow, 1, 0.5);
  return {.item = essence,
          .play = {Bring(essence, "obj_evestatue_use_" + essence),
                   If("use_" + other, {glows}, {AtLeisure({glows})})},
          .lasting = {Show(glow)},
          .wrong = {Shake(FACE, 2)}};
}

Rows EveStatue() {
  const std::string heart = "spr_evestatue_stoneheart";
  return {
      Due{.once = Once{"opn_gloomycemetery", "evestatue_seen"},
          .play = {Say("bbt_evestatue_use_stoneheart")}},
      Get{.item = "mysteriousrune14", .adds = "mysteriousrune44"},
      InVain("darknessessence", "obj_evestatue_use_lightessence", "evestatue_other_bowl"),
      InVain("lightessence", "obj_evestatue_use_darknessessence", "evestatue_other_bowl"),
      InAnyOrder{.rows = {Bowl("darknessessence", "lightessence", "spr_evestatue_dark"),
                          Bowl("lightessence", "darknessessence", "spr_evestatue_light")},
                 .play = {PlaySound("aud_2_essences_zz_evestatueext"), InOrder(Yawns())},
                 .lasting = {Sleeps()},
                 .then = {Get{"cameracartridge1"}, Get{"demonfigurine"}}},
      Look{{Sway("spr_evestatue_light", Track::SCALE, {0.96, 0.94}, {1.03, 1.08}, 1.7),
            Sway("spr_evestatue_dark", Track::SCALE, {1.04, 1}, {0.95, 1.05}, 2.9)}},
      InVain("lighter4", "obj_evestatue_use_lightessence", "evestatue_try_lighter4"),
      InVain("lighter4", "obj_evestatue_use_darknessessence", "evestatue_try_lighter4"),
      InVain("chisel4", "obj_evestatue_use_stoneheart", "evestatue_try_chisel4"),
      InVain("chisel4", "obj_evestatue_face", "evestatue_face_chisel4"),
      InVain("demonfigurine", "obj_evestatue_use_stoneheart", "evestatue_try_demonfigurine"),
      Use{.item = "stoneheart",
          .play = {PutDown("stoneheart", heart),
                   Repeat(2, {Scale(heart, 0.8, 0.14), Scale(heart, 0.72, 0.3)}), Wait(0.3),
                   Together({Fade(heart, 0, 0.5), Fade(BREAST, 1, 0.5),
                             Fade("spr_evestatue_curseddoll", 1, 0.5)})},
          .lasting = {Show(BREAST)},
          .wrong = {Shake(FACE, 2)}},
      Get{.item = "curseddoll", .needs = "use_stoneheart"},
      ThinkOf({"robe"}),
      Remark{.object = "obj_evestatue_face",
             .play = {If({"use_darknessessence", "use_lightessence"}, {Say("bbt_evestatue_asleep")},
                         {Say("bbt_evestatue_face")})}},
  };
}

// --- The pedestal

constexpr const char *ANGEL = "spr_pedestal_angel", *DEMON = "spr_pedestal_demon",
                     *LEVER = "spr_pedestal_arrowlever";

Step OpenThePedestal() {
  return Together({SwingDoors("spr_pedestal", 0.7), Fade("spr_pedestal_peg", 0, 0.4), Fade(LEVER, 0, 0.4)});
}

// The two meet in the middle, and have much to say to each other.
Step Meet() { return Together({Move(ANGEL, {-45, -140}, 1.2), Move(DEMON, {45, -140}, 1.2)}); }

Rows Pedestal() {
  return {
      Get{"viewfinder"},
      InAnyOrder{.rows = {Use{.item = "demonfigurine", .lies = DEMON, .wrong = {Rock(ANGEL, 0.12)}},
                          Use{.item = "arrowlever", .lies = LEVER, .wrong = {Shake("spr_pedestal_peg", 2)}}},
                 .play = {PlaySound("aud_start_mg_zz_pedestalext"),
                          Together({Turn(LEVER, 6.28, 1.4), Meet()}), OpenThePedestal()},
                 .lasting = {Meet(), OpenThePedestal()},
                 .after = {GoTo("mg_angelsanddemons")}},
      Remark{.object = "obj_pedestal_angel",
             .when = Not("use_demonfigurine"),
             .play = {Say("bbt_pedestal_use_demonfigurine"),
                      PlaySound("aud_hh_use_demonfigurine_gloomycemetery"), Rock(ANGEL, 0.12)}},
      InVain("chisel4", "obj_pedestal_use_arrowlever", "pedestal_try_chisel4"),
      InVain("mysteriousrune44", "obj_pedestal_use_arrowlever", "pedestal_try_mysteriousrune44"),
  };
}

// --- Pell

constexpr const char* PELL = "spr_gloomycemetery_pell";

// His three memories are in the lamp.
const Condition ALL_MEMORIES = {"get_vesselofmemories13", "get_vesselofmemories23", "get_vesselofmemories33"};

// He comes up behind the stone, and has only ever seen its back. Then he notices who is there.
Step Rise() {
  return InOrder({Hide(PELL), Wait(0.8), ChangePicture(PELL, "pell-back"),
                  Together({Fade(PELL, 1, 2), Animate(PELL, Track::Y, {{0, 560}, {2.4, 480}})}), Wait(0.7),
                  Animate(PELL, Track::SCALE_X, {{0, 1}, {0.2, 0}}), ChangePicture(PELL, "pell"),
                  Animate(PELL, Track::SCALE_X, {{0, 0}, {0.2, 1}}), Wait(0.6)});
}

constexpr const char *MEMORY = "obj_gloomycemetery_memory", *JORY = "spr_gloomycemetery_jory";

// What was behind his back: the lantern goes out half way.
Steps ShowTheLantern() {
  const std::string light = "spr_gloomycemetery_boatlight";
  return {PlaySound("aud_gloomycemetery_lantern"),
          Together({Fade(MEMORY, 1, 0.8), Move("spr_gloomycemetery_boat", {36, 40}, 5)}),
          Repeat(2, {Fade(light, 0.3, 0.12), Fade(light, 1, 0.2)}),
          Fade(light, 0, 0.3),
          Wait(0.4),
          Fade("spr_gloomycemetery_boat", 0, 1.6)};
}

Steps WakeJory() {
  return {PlaySound("aud_gloomycemetery_wake"),
          Together({Fade(JORY, 1, 1.4), Animate(JORY, Track::Y, {{0, 550}, {1.2, 456}})}),
          Shake(JORY, 3, 1.2)};
}

// Whoever takes the camera out of his hand can hear him out all the same.
Steps HoldOutCamera() {
  constexpr const char* CAMERA = "spr_gloomycemetery_unusualcamera";
  const Step let_take = Do([](Level& level) {
    level.interface.Find<TalkPanel>()->BringForward(CAMERA);
    level.scene.Bind(CAMERA, On::PRESS, [&level] { level.director.Take("get_unusualcamera"); });
  });
  return {
      If(Not("get_unusualcamera"), {PlaySound("aud_gloomycemetery_camera"), Fade(CAMERA, 1, 0.6), let_take})};
}

Rows Pell() {
  const Condition is_here = {"opn_gloomycemetery", Not("see_comeback1")};
  return {
      // Whoever leaves during the talk finds him waiting for a click.
      Due{.event = "opn_gloomycemetery", .after = {Rise(), Begin("dlg_ghost1_lvl4")}},
      Click{.event = "dlg_ghost1_lvl4",
            .object = "obj_gloomycemetery_pell",
            .needs = "opn_gloomycemetery",
            .play = {Converse("ghost1_lvl4", {.figure = PELL, .acts = {{"camera", HoldOutCamera()}}})},
            .after = {Take("get_unusualcamera"), If(Not("use_mysterycamera1"), {GiveTask("lvl4_3")}),
                      Say("bbt_gloomycemetery_after_dlg_ghost1_lvl4")},
            .free = true},
      Get{.item = "unusualcamera", .needs = "dlg_ghost1_lvl4", .free = true},
      Due{.event = "dlg_ghost2_lvl4",
          .needs = "win_memories",
          .play = {Converse("ghost2_lvl4", {.event = "choice4_1",
                                            .figure = PELL,
                                            .acts = {{"lantern", {Meanwhile(ShowTheLantern())}},
                                                     {"wake", {Meanwhile(WakeJory())}}}})},
          .lasting = {Delete(MEMORY), Delete(JORY)}},
      Due{.event = "see_comeback1",
          .needs = "dlg_ghost2_lvl4",
          .play = {FallSilent(), PlayFilm("vid_gloomycemetery_comeback1"), GoTo("rm_roundroom")}},
      Look{
          {If(is_here, {Show(PELL)}, {Hide(PELL)}), If("win_memories", {ChangePicture(PELL, "pell-angry")})}},
      Look{{Sway("obj_gloomycemetery_adrift", Track::Y, -5, 5, 2.6)}},
      ThinkOf("obj_gloomycemetery_pell", "gloomycemetery_pell_path",
              {"use_mysterycamera1", Not("see_lost_memories")}),
      ThinkOf({"pell"}, is_here),
      ThinkOf({"tower", "grave"}),
      InVain("deathsymbol", "obj_gloomycemetery_grave", "gloomycemetery_try_deathsymbol"),
      InVain("infinitysymbol", "obj_gloomycemetery_grave", "gloomycemetery_try_infinitysymbol"),
      InVain("chisel4", "obj_gloomycemetery_grave", "gloomycemetery_try_chisel4"),
      InVain("chisel4", "obj_gloomycemetery_plate", "gloomycemetery_plate_chisel4"),
      InVain("curseddoll", "obj_gloomycemetery_grave", "gloomycemetery_try_curseddoll"),
      InVain("soilbag", "obj_gloomycemetery_grave", "gloomycemetery_try_soilbag"),
      InVain("mysterycamera1", "obj_gloomycemetery_pell", "gloomycemetery_pell_camera", is_here),
      // Where one would take his lamp, before it is full and afterwards.
      InVain("vesselofmemories33", "obj_gloomycemetery_tower", "gloomycemetery_lamp_tower"),
      InVain("vesselofmemories33", "obj_gloomycemetery_lantern", "gloomycemetery_lamp_flame",
             Not(ALL_MEMORIES)),
      InVain("vesselofmemories33", "gzz_gloomycemetery_evestatue", "gloomycemetery_lamp_flame",
             Not(ALL_MEMORIES)),
      InVain("vesselofmemories33", "obj_gloomycemetery_grave", "gloomycemetery_lamp_grave", ALL_MEMORIES),
      InVain("vesselofmemories33", "obj_gloomycemetery_pell", "gloomycemetery_lamp_pell", ALL_MEMORIES),
      ThinkOf({"crow1", "crow2", "chapel", "skull", "cherub", "lantern", "plate", "moon", "mast", "sail",
               "helm", "sea1", "sea2", "stones1", "stones2", "pines", "roof"}),
  };
}

// --- The room

constexpr const char *HEDGE = "obj_gloomycemetery_hedge", *LAMP = "obj_gloomycemetery_lamp";

Rows Hedge() {
  const std::string flash = "spr_gloomycemetery_flash";
  return {
      Look{{Sway("spr_gloomycemetery_smoke1", Track::X, -22, 16, 4.3),
            Sway("spr_gloomycemetery_smoke2", Track::X, 24, -12, 5.9)}},
      Use{.item = "mysterycamera1",
          .needs = "get_mysterycamera1",
          .lies = "spr_gloomycemetery_unusualcamera2",
          .play = {Wait(0.4), Meanwhile({Flash(flash, 1.3)}), Wait(0.3),
                   PlaySound("aud_use_mysterycamera1_gloomycemetery_bushes"),
                   Together({Fade(HEDGE, 0, 2), Scale(HEDGE, {1.5, 1.3}, 2)})},
          .lasting = {Delete(HEDGE)},
          .after = {Say("bbt_gloomycemetery_mysterycamera1_used")}},
      Get{.item = "unusualcamera2", .needs = "use_mysterycamera1", .by_itself = true},
      ThinkOf("obj_gloomycemetery_use_mysterycamera1", "gloomycemetery_use_mysterycamera1",
              Not("get_mysterycamera1")),
      InVain("lighter4", "obj_gloomycemetery_use_mysterycamera1", "gloomycemetery_try_lighter4"),
      InVain("lightessence", "obj_gloomycemetery_use_mysterycamera1", "gloomycemetery_try_lightessence"),
      InVain("darknessessence", "obj_gloomycemetery_use_mysterycamera1",
             "gloomycemetery_try_darknessessence"),
      Exit{.to = "rm_renearchapel", .needs = "use_mysterycamera1", .until = "see_comeback1"},
  };
}

// By the sea, where a lamp used to hang for the boats.
Rows Lamp() {
  return {
      Look{{Sway("spr_gloomycemetery_lantern", Track::ALPHA, 0.45, 1, 0.9)}},
      Use{.item = "vesselofmemories33",
          .needs = ALL_MEMORIES,
          .play = {Bring("vesselofmemories33", "spr_gloomycemetery_lamp"), Fade(LAMP, 1, 1.2)},
          .lasting = {Show(LAMP)},
          .after = {NameTask("lvl4_20")}},
      ThinkOf("obj_gloomycemetery_use_vesselofmemories33", "gloomycemetery_use_vesselofmemories33",
              Not(ALL_MEMORIES)),
      InVain("lighter4", "obj_gloomycemetery_use_vesselofmemories33", "gloomycemetery_hook_lighter4"),
      InVain("lightessence", "obj_gloomycemetery_use_vesselofmemories33", "gloomycemetery_hook_lightessence"),
      Exit{.to = "ho_memories", .needs = "use_vesselofmemories33"},
      Look{{If("see_comeback1", {Show("spr_gloomycemetery_isle")})}},
  };
}

}  // namespace

Rows levelext::GloomyCemetery() {
  return {
      Zone{.name = "cryptentrance", .until = Never(), .rows = CryptEntrance()},
      Zone{.name = "nearwall", .rows = NearWall()},
      Zone{.name = "evestatue", .rows = EveStatue()},
      Zone{.name = "pedestal", .rows = Pedestal()},
      ThinkOf("gzz_gloomycemetery_pedestal", "gloomycemetery_pedestal", "win_angelsanddemons"),
      Exit{.to = "mg_angelsanddemons", .needs = {"use_demonfigurine", "use_arrowlever"}},
      Due{.once = Once{"win_cryptentrance", "TaskShown"},
          .needs = "get_vesselofmemories03",
          .after = {GiveTask("lvl4_5")}},
      Pell(),
      Hedge(),
      Lamp(),
  };
}
