// In the chapel, where Lu is trapped over the abyss. Bench and piano furnish the window, whose light bridges the
// gap; the four stones on the lectern then decide her fate.
#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/rows.h"
#include "game/level.h"
#include "game/player/answers.h"
#include "game/player/progress.h"
#include "levels/level3/level3.h"
#include "levels/level3/mg_stainedglass/window.h"
#include "levels/level3/rm_inchapel/piano.h"

namespace {

// --- The abyss

constexpr const char *ROOM = "rm_inchapel", *LU = "spr_inchapel_lu";
constexpr const char *CABLE = "spr_inchapel_cable", *THORN = "spr_inchapel_thorn";
constexpr const char* BRIDGE = "spr_inchapel_bridge";
constexpr const char* GATES = "obj_inchapel_gates";  // with their sparkles
constexpr Vec STUMP{388, 466};

enum Help { JUMP = 1, THROW, RUN };

constexpr const char* OWED = "owes_traits";

// What the answer makes of Alex and Lu, once its outcome has been seen. Whoever left the game before owes it until he
// comes back.
Step ShowCharacter() {
  const auto move = [](Level& level) {
    const TraitChanges jump = {{"brave", -1}, {"intelligent", -1}, {"himself", -1}, {"lu", -2}};
    const TraitChanges cable = {{"brave", 1}, {"intelligent", 1}, {"himself", 1}, {"lu", 1}};
    const TraitChanges run = {{"brave", 1}, {"intelligent", -2}, {"himself", -1}, {"lu", -1}};
    const int answer = SavedAnswer(level.progress, "choice_3_1");
    level.traits.ChoiceSet(answer == JUMP ? jump : answer == THROW ? cable : run);
    level.progress.Entry("choice_3_1").erase(OWED);
  };
  return If(WasNoted("choice_3_1", OWED), {Do(move)});
}

Steps LuCalls() {
  return {PlaySound("aud_start_rm_inchapel"),
          Say("bbt_stainedglass_lu"),
          PlayVoice("aud_inside_chapel_voc"),
          ChangePicture(LU, "lu_calls"),
          Shake(LU, 4, 0.8),
          Wait(2.6),
          ChangePicture(LU, "lu"),
          Say("bbt_inchapel_lu_trapped")};
}

Steps SheFallsShort() {
  return {PlaySound("aud_inchapel_help_1"),
          ChangePicture(LU, "lu_jumps"),
          Move(LU, {450, 440}, 0.35, Curve::EASE_OUT),
          Together({Move(LU, {510, 650}, 0.4, Curve::EASE_IN), Tint(LU, {0.5, 0.45, 0.7}, 0.4)}),
          ChangePicture(LU, "lu_calls"),
          Put(LU, {.scale_x = -1}),
          Shake(LU, 8, 0.8),
          Together({Move(LU, STUMP, 1), Tint(LU, {1, 1, 1}, 1)}),
          Put(LU, {.scale_x = 1}),
          ChangePicture(LU, "lu")};
}

Steps ThornsCutTheCable() {
  return {PlaySound("aud_inchapel_help_2"),
          ChangePicture(LU, "lu_calls"),
          Scale(CABLE, 1, 0.5, Curve::EASE_OUT),
          Wait(0.5),
          Scale(THORN, 1, 0.35, Curve::EASE_IN),
          ChangePicture(LU, "lu"),
          Together(
              {Turn(CABLE, -0.9, 0.7, Curve::EASE_IN), Shake(LU), InOrder({Wait(0.5), Fade(CABLE, 0, 0.4)})}),
          Scale(THORN, {1, 0}, 0.4)};
}

// The room comes nearer as Alex runs at the ledge, and falls back with him. The ledge is gone by then; what breaks away
// is only seen.
Steps TheEdgeBreaks() {
  const char* piece = "spr_inchapel_ledge_breaks";
  return {PlaySound("aud_inchapel_help_3"),
          Show(piece),
          LookAt(ROOM, {520, 490}, 1.4, 0.6, Curve::EASE_IN),
          ChangePicture(LU, "lu_calls"),
          Shake(piece, 6, 0.5),
          Together({Shake(ROOM, 12, 1), Scale(piece, 0.2, 1, Curve::EASE_IN), Turn(piece, 1.1, 1),
                    Move(piece, {560, 590}, 1), Fade(piece, 0, 1)}),
          StepBack(ROOM, 0.5, Curve::EASE_OUT),
          ChangePicture(LU, "lu")};
}

// The player may look about while he sees what comes of his answer.
Row Trapped() {
  return Due{.event = "choice_3_1",
             .play = {InOrder(LuCalls()), Hide(GATES),
                      Ask({.event = "choice_3_1", .options = {{}, {}, {}}, .default_answer = RUN}),
                      Show(GATES), TakeNote("choice_3_1", OWED)},
             .lasting = {If(Answered("choice_3_1", RUN), {Delete("spr_inchapel_ledge")})},
             .after = {Meanwhile({If(Answered("choice_3_1", JUMP), SheFallsShort()),
                                  If(Answered("choice_3_1", THROW), ThornsCutTheCable()),
                                  If(Answered("choice_3_1", RUN), TheEdgeBreaks()), ShowCharacter()}),
                       NameTask("lvl3_3"),
                       Meanwhile({Wait(2.62), GiveTask("lvl3_3"), Say("bbt_inchapel_fail_help")})}};
}

Row MysteriousLight() {
  const Step span = Scale(BRIDGE, 1, 2);
  return Due{.event = "see_mysterious_light",
             .needs = "win_stainedglass",
             .play = {PlaySound("aud_mysterious_light"), Fade("spr_inchapel_shine", 0.7, 0.8), span,
                      Fade("spr_inchapel_shine", 0, 0.8)},
             .lasting = {span, Sway(BRIDGE, Track::ALPHA, 0.8, 1, 2.4)},
             .after = {GiveTask("lvl3_4"), Say("bbt_inchapel_mysterious_light")}};
}

// --- Lu's fate

constexpr int TRUST_TO_LIVE = 5;
enum Fate { LIVES = 1, DIES };

bool TrustsHim(Level& level) { return Read(level.traits.Values(), "lu", TRUST_TO_LIVE) >= TRUST_TO_LIVE; }

Step Befall(Fate fate) {
  const std::string film = "inchapel_lusfate" + std::to_string(fate);
  return InOrder({Do([fate](Level& level) { level.progress.Entry("see_lusfate")["state"] = int(fate); }),
                  PlayFilm("vid_" + film, {.voice = "level3/aud_" + film + "_voc"})});
}

// The room turns black behind the film, and stays so until the player is outside.
Step MeetHerFate() {
  const Step no_more_talk = Do([](Level& level) { level.progress.SetEventDone("dlg_lu2"); });
  return InOrder({Meanwhile({Wait(0.5), Tint(ROOM, {0, 0, 0}, 0)}),
                  If(Condition(TrustsHim), {Befall(LIVES)}, {Befall(DIES), no_more_talk})});
}

// For whoever left during the film, which follows the stones.
Row LusFate() {
  return Due{.event = "see_lusfate",
             .needs = "use_elementstone44",
             .play = {MeetHerFate()},
             .lasting = {Delete(LU), Delete("spr_inchapel_boards"), Delete("pfx_inchapel_crumbs")},
             .after = {GoTo("rm_nearchapel")}};
}

// --- The bench

constexpr const char *PLATE = "spr_bench_plate", *PAPER = "spr_bench_paper", *MARKER = "spr_bench_marker";
constexpr const char* HATCH = "spr_bench_door";

Step SlidePlate() { return Move(PLATE, {128, -102}, 0.9); }

// The pressure trips the plate's catch.
Steps Rub() {
  return {Move(MARKER, {-180, -130}, 0.3),
          Together({Repeat(4, {Move(MARKER, {0, -150}, 0.16), Move(MARKER, {-180, -120}, 0.16)}),
                    Fade("spr_bench_pianoclue", 1, 1.2)}),
          Hide(PAPER), Fade(MARKER, 0, 0.2), SlidePlate()};
}

Use LayOut(const std::string& item, const std::string& event, const std::string& object) {
  return {.item = item,
          .event = event,
          .place = "obj_bench_use_plate",
          .lies = object,
          .thought = "bbt_bench_use_" + item,
          .wrong = {Shake(PLATE, 2)}};
}

Step OpenHatch() { return Scale(HATCH, {0.08, 1}, 0.5, Curve::EASE_OUT); }

Steps Prise() {
  const char* chisel = "spr_bench_chisel";
  return {PutDown("chisel", chisel),
          Repeat(2, {Turn(chisel, 0.35, 0.25), Together({Turn(chisel, 0, 0.2), Shake(HATCH, 3, 0.2)})}),
          Together({Fade(chisel, 0, 0.3), OpenHatch()})};
}

Rows Bench() {
  return {
      Get{"screws"},
      InAnyOrder{.rows = {LayOut("sheetofpaper", "use_sheetofpaper", PAPER),
                          LayOut("redmarker", "use_redmarker2", MARKER)},
                 .play = Rub(),
                 .lasting = {Delete(PAPER), Delete(MARKER), SlidePlate()},
                 .then = {Get{"pianoclue"}, Get{"alexsfigurine"}}},
      Use{.item = "chisel",
          .event = "use_chisel_3lvl",
          .place = "obj_bench_use_chisel",
          .play = Prise(),
          .lasting = {OpenHatch()},
          .thought = "bbt_bench_use_chisel",
          .wrong = {Shake(HATCH, 3)},
          .energy = "chisel"},
      Get{.item = "emptyoiler", .needs = "use_chisel_3lvl"},
      Get{.item = "elementstone4",
          .event = "get_elementstone44",
          .needs = "use_chisel_3lvl",
          .adds = "elementstone44"},
      ThinkOf({"cushion"}),
      ThinkOf({"flower"}, Not({"use_sheetofpaper", "use_redmarker2"})),  // the plate slides over it
      InVain("screwdriver", "obj_bench_use_chisel", "bench_screwdriver"),
      InVain("chisel", PLATE, "bench_plate_chisel"),
      InVain("screwdriver", PLATE, "bench_plate_screwdriver"),
      InVain("videocamera", PLATE, "bench_videocamera", Not("use_sheetofpaper")),
  };
}

// --- The piano

Rows Piano() {
  const char* list = "spr_piano_notelist";
  return {
      Paper{.item = "moviescript1",
            .event = "clk_readscript",
            .opened = {Say("bbt_piano_script")},
            .free = true,
            .goes_first = true},
      Use{.item = "pianoclue", .lies = list, .wrong = {Shake("obj_piano_keys", 2)}},
      level3::PianoTune(),
      Get{.item = "circlepart1", .event = "get_circlepart13", .needs = "win_notes", .adds = "circlepart33"},
      Get{.item = "amuletfirecracker", .needs = "win_notes"},
      ThinkOf({"panel"}, Not("win_notes")),
      InVain({"moviescript1", "sheetofpaper"}, "obj_piano_use_pianoclue"),
      InVain("screwdriver", "obj_piano_use_pianoclue", "piano_screwdriver", {}, "win_notes"),
      InVain("screwdriver", "obj_piano_panel", "piano_screwdriver", Not("win_notes")),
  };
}

// --- The lectern

Steps SkullLeaps() {
  const char *skull = "spr_lectern_ominousskull", *scare = "spr_lectern_scare";
  return {PlaySound("aud_clk_first_zz_lectern"),
          Hide(skull),
          Show(scare),
          Together({Scale(scare, 1.1, 0.15), Move(scare, {0, 0}, 0.15)}),
          Shake(scare, 14, 0.8),
          Together({Scale(scare, 0.25, 0.3), Move(scare, {0, -90}, 0.3)}),
          Hide(scare),
          Show(skull)};
}

Rows Lectern() {
  const char *stones = "obj_lectern_stones", *glow = "obj_lectern_glow";
  return {
      Due{.event = "see_scare_3_1", .play = SkullLeaps(), .after = {Say("bbt_lectern_scare")}},
      Get{.item = "ominousskull", .needs = "see_scare_3_1"},
      Use{.item = "elementstone44",
          .place = "obj_lectern_use_elementstone4",
          .too_early = {Refuse("bbt_lectern_too_few")},
          .play = {Bring("elementstone44", stones), Fade(stones, 1, 0.5), Fade(glow, 1, 1)},
          .lasting = {Show(stones), Sway(glow, Track::ALPHA, 1, 0.5, 2)},
          .after = {Meanwhile({CloseZone()}), Begin("see_lusfate")},
          .thought = "bbt_lectern_use_elementstone4",
          .wrong = {Fade(glow, 0.5, 0.3), Fade(glow, 0, 0.4)}},
      ThinkOf({"book"}),
      InVain("amuletfilm", "obj_lectern_use_elementstone4", "lectern_amuletfilm"),
  };
}

// --- What the nave shows of the window

Misuse TryOnWindow(const std::string& item, const Condition& when = {}) {
  return InVain(item, "gmg_inchapel_stainedglass", "inchapel_window_too_far", when);
}

Rows Window() {
  const auto shown = [](const Condition& when, const std::string& thing) -> Row {
    const std::string object = "spr_inchapel_window_" + thing;
    return Look{{If(when, {Show(object)}, {Hide(object)})}};
  };
  return {
      Look{{level3::WindowLook("inchapel_window")}},
      Visit{.begins = {level3::WindowAsLeft("inchapel_window")}},
      Look{{If("use_videocamera_2", {Delete("obj_inchapel_window_glitch")})}},
      shown({"use_videocamera_2", Not("get_screwdriver")}, "screwdriver"),
      shown({"use_videocamera_2", Not("get_circlepart23")}, "part"),
      shown("use_alexsfigurine", "alex"),
      shown("use_lufigurine", "lu"),
      shown("use_moviescript1", "script"),
      Look{{If("get_elementstone14", {Delete("obj_inchapel_window_figures")})}},
      TryOnWindow("videocamera", Not("use_videocamera_2")),
      TryOnWindow("alexsfigurine"),
      TryOnWindow("lufigurine"),
      TryOnWindow("moviescript1"),
      Exit{"mg_stainedglass"},
  };
}

Step Stirring() {
  const char* mattress = "spr_inchapel_mattress";
  return InOrder({Sway(LU, Track::ANGLE, -0.015, 0.015, 2.8),
                  Sway("spr_inchapel_boards", Track::ANGLE, -0.03, 0.03, 2.8),
                  Sway("spr_inchapel_boom", Track::ANGLE, -0.015, 0.02, 6),
                  Loop(mattress, Track::SCALE, {{0, 0.7}, {7, 0.1}}),
                  Loop(mattress, Track::ANGLE, {{0, 0}, {7, 3}}),
                  Loop(mattress, Track::ALPHA, {{0, 0}, {1, 1}, {5, 0.7}, {7, 0}})});
}

}  // namespace

Rows level3::InChapel() {
  return {
      Visit{.begins = {Tint(ROOM, {1, 1, 1}, 0), ShowCharacter()},
            .shown = {Show("obj_inchapel_window_figures")}},
      Look{{Stirring()}},
      Trapped(),
      While{"choice_3_1",
            {Exit{"rm_nearchapel"}, Zone{.name = "bench", .rows = Bench()},
             Zone{.name = "piano", .rows = Piano()}}},
      While{"choice_3_1", Window()},
      Remark{.object = "obj_inchapel_abyss",
             .when = {"choice_3_1", Not("see_mysterious_light")},
             .play = {Say("bbt_inchapel_fail_help")},
             .cursor = "CURSOR_QUESTION"},
      InVain("videocamera", "obj_inchapel_microphone", "inchapel_microphone_camera"),
      While{Not("see_lusfate"),
            {InVain("videocamera", "obj_inchapel_lu", "inchapel_lu_camera"),
             InVain("moviescript1", "obj_inchapel_lu", "inchapel_lu_script")}},
      While{Not("see_mysterious_light"),
            {InVain({"ladder", "moviescript1", "lufigurine", "alexsfigurine", "videocamera"},
                    "obj_inchapel_abyss")}},
      ThinkOf({"lu"}, {"choice_3_1", Not("see_mysterious_light")}),
      ThinkOf("obj_inchapel_lu", "inchapel_lu_bridge", {"see_mysterious_light", Not("see_lusfate")}),
      ThinkOf({"thorns", "windows_left", "windows_right", "bigcamera", "chair", "microphone"}, "choice_3_1"),
      MysteriousLight(),
      Zone{.name = "lectern", .needs = "see_mysterious_light", .rows = Lectern()},
      LusFate(),
      MapLock{"opn_oldstreet"},
  };
}
