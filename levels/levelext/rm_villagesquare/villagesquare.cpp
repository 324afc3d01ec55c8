// Tarry, on the eve of a feast that has been tomorrow for years. All that could send it to sleep was silenced: the
// chime, the play, the lute. Eve mends them, and finds the two beasts in the fog.
#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/rows.h"
#include "game/content/seek.h"
#include "game/level.h"
#include "game/names.h"
#include "game/play/notes.h"
#include "levels/levelext/levelext.h"
#include "levels/levelext/rm_villagesquare/pond.h"

namespace {

// --- The teahouse window

constexpr const char* CHIME = "obj_teahousewindow_chime";

Use HangOnChime(const std::string& item) {
  const std::string hung = "spr_teahousewindow_" + item;
  return {.item = item, .lies = hung, .play = {Rock(CHIME, 0.06)}, .wrong = {Rock(CHIME, 0.08)}};
}

// It has been holding on to more than its tongue.
Steps ChimeRings() {
  const std::string cartridge = "spr_teahousewindow_cameracartridge2", half = "spr_teahousewindow_poster12";
  return {PlaySound("aud_bells_ringing_villagesquareext"), Repeat(2, {Rock(CHIME, 0.12)}),
          Together({Rock(CHIME, 0.07), Animate(cartridge, Track::ALPHA, {{0.1, 1}}),
                    Animate(half, Track::ALPHA, {{0.3, 0}, {0.4, 1}}),
                    Animate(cartridge, Track::Y, {{0, -60}, {0.5, 161, Curve::EASE_IN}}),
                    Animate(half, Track::Y, {{0, -70}, {0.4, -70}, {1.5, 154, Curve::EASE_IN_OUT}}),
                    Animate(half, Track::ANGLE, {{0.4, 0.7}, {0.9, -0.5}, {1.5, -0.2}})})};
}

Rows TeahouseWindow() {
  constexpr Name LOCK = "obj_teahousewindow_lock";
  return {
      Get{"longbranch"},
      InAnyOrder{.rows = {HangOnChime("bell4"), HangOnChime("metalcylinder")},
                 .play = ChimeRings(),
                 .then = {Get{"cameracartridge2"}, Get{.item = "poster12", .adds = "poster22"}}},
      Use{.item = "oil4",
          .place = "obj_teahousewindow_use_oil",
          .play = {PutDown("oil4", "spr_teahousewindow_oil4"), Turn("spr_teahousewindow_oil4", -0.9, 0.4),
                   Fade("spr_teahousewindow_rust", 0, 0.9), Rock(LOCK, 0.2),
                   Together({Fade("spr_teahousewindow_oil4", 0, 0.3),
                             Move(LOCK, {268, 330}, 0.5, Curve::EASE_IN)})},
          .lasting = {Delete(LOCK)},
          .thought = "bbt_teahousewindow_use_oil",
          .wrong = {Shake(LOCK, 3)}},
      ThinkOf({"guests"}),
      InVain("littlekey4", "obj_teahousewindow_use_oil", "teahousewindow_try_littlekey4"),
      InVain("dagger", "obj_teahousewindow_use_oil", "teahousewindow_try_dagger"),
      InVain("oiler", "obj_teahousewindow_use_oil", "teahousewindow_try_oiler"),
      InVain("corkscrew", "obj_teahousewindow_use_oil", "teahousewindow_try_corkscrew"),
      InVain("pipa", "obj_teahousewindow_guests", "teahousewindow_try_pipa"),
      InVain("riddle2", "obj_teahousewindow_use_bell4", "teahousewindow_try_riddle2"),
      InVain("riddle2", "obj_teahousewindow_use_metalcylinder", "teahousewindow_try_riddle2"),
      InVain("riddle2", "obj_teahousewindow_guests", "teahousewindow_try_riddle2"),
  };
}

// --- The puppet theatre

constexpr const char* CURTAIN = "spr_puppettheatre_curtain";
constexpr const char* LADY = "spr_puppettheatre_evepuppet";
constexpr const char* HATCH = "spr_puppettheatre_hatch";
constexpr const char* NIGHT = "spr_puppettheatre_night";
constexpr const char* DRAWER = "obj_puppettheatre_drawer";
constexpr const char* CAVE = "spr_puppettheatre_cavemodel";

Use HangMask(const std::string& mask) {
  const std::string hung = "spr_puppettheatre_" + mask;
  return {.item = mask,
          .lies = hung,
          .play = {Rock(hung, 0.2)},
          .wrong = {Shake("spr_puppettheatre_hook_" + mask, 3)}};
}

Step CurtainRises() { return Move(CURTAIN, {0, -330}, 1.6); }

// She goes from door to door with her milk, and behind her the lamps go out.
Steps LastOn() {
  Steps round = {PutDown("evepuppet", LADY)};
  for (const auto& [lamp, x] : {std::pair("1", -74.0), {"2", -4.0}, {"3", 60.0}}) {
    round.push_back(Together({Move(LADY, {x, 20}, 0.8), Rock(LADY, 0.08)}));
    round.push_back(Fade(std::string("spr_puppettheatre_lamp") + lamp, 0, 0.4));
  }
  return round;
}

Step HatchFalls() { return Scale(HATCH, {1, 0}, 0.4, Curve::EASE_IN); }

Rows PuppetTheatre() {
  const Step nobody_comes = Together({Shake("obj_puppettheatre_village", 2), Shake(HATCH, 2)});
  const Steps lamps_out = {Hide("spr_puppettheatre_lamp1"), Hide("spr_puppettheatre_lamp2"),
                           Hide("spr_puppettheatre_lamp3")};
  return {
      Note{
          .name = "note",
          .event = "clk_readingnote_puppettheatre",
          .opened = {Say("bbt_puppettheatre_clk_note"), PlaySound("aud_clk_readingnoteext_villagesquareext")},
          // She leaves it folded.
          .lasting = {Put("obj_puppettheatre_note",
                          {.x = -207, .y = 150, .ang = 0, .crop = Rect{0, -100, 200, 200}})}},
      InAnyOrder{.rows = {HangMask("evilmask"), HangMask("goodmask")},
                 .play = {PlaySound("aud_open_door_masks_villagesquareext"), CurtainRises()},
                 .lasting = {CurtainRises()},
                 .then = {Get{"bell4"}, Get{"fishinglinereel"},
                          Use{.item = "evepuppet",
                              .play = {InOrder(LastOn()), Fade(NIGHT, 1, 0.8), HatchFalls()},
                              .lasting = {Put(LADY, {.x = 60, .y = 20}), Show(LADY), InOrder(lamps_out),
                                          Show(NIGHT), HatchFalls()},
                              .wrong = {nobody_comes},
                              .enters = Any({"use_evilmask", "use_goodmask"})},
                          // Whoever looks for a way below the stage is told the same.
                          Remark{.object = HATCH,
                                 .when = Not("use_evepuppet"),
                                 .play = {Say("bbt_puppettheatre_use_evepuppet"),
                                          PlaySound("aud_hh_use_evepuppet_villagesquare"), nobody_comes}}}},
      Remark{.object = CURTAIN,
             .when = Not({"use_evilmask", "use_goodmask"}),
             .play = {Say("bbt_puppettheatre_curtain"), Shake(CURTAIN, 3)}},
      ThinkOf({"lion"}, Not("use_evepuppet")),
      ThinkOf("obj_puppettheatre_lion", "puppettheatre_last_act", {"use_evepuppet", Not("use_cavemodel")}),
      ThinkOf({"footlights"}),
      InVain("wetdiary", "obj_puppettheatre_footlights", "puppettheatre_try_wetdiary"),
      InVain("evilmask", "obj_puppettheatre_use_goodmask", "puppettheatre_try_evilmask"),
      InVain("goodmask", "obj_puppettheatre_use_evilmask", "puppettheatre_try_goodmask"),
      While{Not("use_cavemodel"),
            {InVain("villageheadring", "obj_puppettheatre_lion", "puppettheatre_try_villageheadring"),
             InVain("littlekey4", "obj_puppettheatre_lion", "puppettheatre_try_littlekey4"),
             InVain("dagger", "obj_puppettheatre_lion", "puppettheatre_try_dagger")}},
      While{"use_evepuppet",
            {Get{.item = "poster22", .adds = "poster22"}, Get{"corkscrew"},
             Use{.item = "cavemodel",
                 .lies = CAVE,
                 .play = {Wait(0.3), Fade(DRAWER, 1, 0.4)},
                 .lasting = {Show(DRAWER)},
                 .wrong = {Glimmer("spr_puppettheatre_hollow")},
                 .enters = Always(),
                 .free = true}}},
      While{"use_cavemodel", {Get{.item = "flint4", .object = "spr_puppettheatre_flint"}, Get{"dartbase"}}},
  };
}

// --- The notice board

constexpr const char* FIRE = "obj_bulletinboard_fire";

constexpr Numbered Notice{"spr_bulletinboard_mho_poster0"};

Task Find(int number) { return {.name = std::to_string(number), .object = Notice(number)}; }

// The beasts, the view and the fog are read first, and come off when they are put away.
Task FindRead(int number) {
  Task task = Find(number);
  task.behind = {"read" + task.name};
  task.by_itself = true;
  return task;
}

// It grows out of its place on the board, or shrinks back into it. Nothing can be used over it.
Step Enlarge(int number, bool open) {
  return Await(
      [=](Level& level, const Action& done) { level.notes.NoteScale(open, Notice(number), true, done); });
}

Lid Read(int number, const std::string& thought) {
  const std::string name = std::to_string(number);
  return {.name = "note" + name,
          .object = Notice(number),
          .shut_by = {"obj_bulletinboard_mho_exit_hint", Notice(number) + "_big"},
          .needs = Not(Found("bulletinboard", name)),
          .opens = {TakeNote("win_bulletinboard", "read" + name), Enlarge(number, true), Say(thought)},
          .shuts = {Enlarge(number, false)},
          .covers = true};
}

Handling WasRead(int number) {
  const std::string name = std::to_string(number);
  return {.name = "read" + name, .behind = {"note" + name}};
}

// Nailed on with Quick's only firework that works.
Steps BoardBurns() {
  return {PlaySound("aud_win_ho_zz_bulletinboardext"),
          Enable(FIRE),
          Together({Fade("spr_bulletinboard_flames", 1, 0.7), Shake("zz_bulletinboard", 4, 0.7)}),
          Fade("obj_bulletinboard_burnt", 1, 1.2),
          Wait(0.6),
          Together({Fade("spr_bulletinboard_flames", 0, 1), Fade(FIRE, 0, 1)})};
}

Row SevenNotices() {
  return Seek{.needs = "use_poster22",
              .tasks = {Find(1), Find(2), FindRead(3), FindRead(4), FindRead(5), Find(6), Find(7)},
              .handlings = {WasRead(3), WasRead(4), WasRead(5)},
              .lids = {Read(3, "bbt_bulletinboard_note_1"), Read(4, "bbt_bulletinboard_note_3"),
                       Read(5, "bbt_bulletinboard_note_2")},
              .marks_covered = false,
              .glitters_on = true,
              .sound = "aud_clk_element_ho_zz_bulletinboard",
              .play = BoardBurns(),
              .lasting = {Show("obj_bulletinboard_burnt"), Delete("obj_bulletinboard_mho"), Delete(FIRE)}};
}

Rows BulletinBoard() {
  const std::string seal = "spr_bulletinboard_villageheadring", small_door = "spr_bulletinboard_smalldoor";
  const std::string key = "spr_bulletinboard_littlekey4", programme = "spr_bulletinboard_poster22";
  return {
      Note{.name = "unrollingscroll",
           .event = "clk_unrollingscroll",
           .opened = {PlaySound("aud_clk_unrollingscrollext_villagesquareext")},
           .play = {Wait(0.32)},
           .lasting = {Delete("spr_bulletinboard_unrollingscroll")},
           .free = false,
           .closing_energy = "clk_unrollingscroll_big",
           .silent = true},
      Use{.item = "villageheadring",
          .play = {PutDown("villageheadring", seal), Wait(0.4), Fade(seal, 0, 0.2),
                   SwingDoors("spr_bulletinboard_doors")},
          .lasting = {SwingDoors("spr_bulletinboard_doors")},
          .wrong = {Shake("spr_bulletinboard_doors_left", 3)}},
      While{
          "use_villageheadring",
          {Get{"goodmask"}, Get{.item = "hookext", .event = "get_hook", .object = "spr_bulletinboard_hook"}}},
      Use{.item = "littlekey4",
          .place = "obj_bulletinboard_use_littlekey",
          .play = {PutDown("littlekey4", key), Turn(key, 1.57, 0.4), Fade(key, 0, 0.2),
                   SwingDoor(small_door, small_door + "_open", -1)},
          .lasting = {SwingDoor(small_door, small_door + "_open", -1)},
          .thought = "bbt_bulletinboard_use_littlekey",
          .wrong = {Shake(small_door, 3)}},
      InVain("villageheadring", "obj_bulletinboard_use_littlekey", "bulletinboard_try_villageheadring"),
      While{"use_littlekey4",
            {Get{.item = "brokenpuppet", .after = {Take("get_metalcylinder")}},
             Get{.item = "metalcylinder", .after = {Take("get_brokenpuppet")}}}},
      Use{.item = "poster22",
          .too_early = {Refuse("bbt_bulletinboard_half")},
          .lies = programme,
          .lasting = {Hide("spr_bulletinboard_corners")},
          .wrong = {Shake("spr_bulletinboard_corners", 2)},
          .enters = Always()},
      ThinkOf({"notices"}, Not("use_poster22")),
      SevenNotices(),
      Visit{.gone = {Do([](Level& level) { level.notes.NoteScaleClose(level.notes.GetOpenNote()); })}},
      While{"win_bulletinboard", {Get{"pipa"}, Get{"blowgun"}}},
  };
}

// --- Lull, and what became of the feast

constexpr const char* LULL = "anm_villagesquare_anim_headvillage";

Step LullComes() {
  constexpr double SECONDS = 2.8;
  Steps walk;
  for (int step = 0; step < 4; ++step) {
    walk.push_back(InOrder({ChangePicture(LULL, "lull-walk"), Wait(SECONDS / 8),
                            ChangePicture(LULL, "lull-step"), Wait(SECONDS / 8)}));
  }
  return InOrder({Put(LULL, {.x = 660, .y = 470, .scale = 0.5}), Fade(LULL, 1, 0.3),
                  Together({InOrder(walk), Move(LULL, {566, 604}, SECONDS, Curve::LINEAR),
                            Scale(LULL, 1, SECONDS, Curve::LINEAR)}),
                  ChangePicture(LULL, "lull")});
}

Rows Lull() {
  const std::string ring = "spr_villagesquare_villageheadring",
                    waits = "obj_villagesquare_anim_az_villagehead";
  return {
      Due{.event = "opn_villagesquare",
          .play = {LullComes(), Converse("villagehead", {.figure = LULL}), SetDone("dlg_villagehead")},
          .lasting = {Delete(LULL), Show(waits)},
          .after = {Say("bbt_villagesquare_after_dlg_villagehead")}},
      Get{.item = "villageheadring",
          .needs = "opn_villagesquare",
          .play = {AtLeisure({Wait(0.62)})},
          .after = {GiveTask("lvl4_7")},
          .by_itself = true},
      ThinkOf("obj_villagesquare_clk_villagehead_question", "villagesquare_clk_villagehead",
              {"opn_villagesquare", Not("see_villagehead_trouble")}),
      // He sees her come away from the notice board with the Lady in her hands.
      Due{.event = "see_villagehead_trouble",
          .needs = "get_brokenpuppet",
          .play = {PlayFilm("vid_villagesquare_villagehead_trouble",
                            {.sounds = {"levelext/aud_villagesquare_villagehead_trouble"}})},
          .lasting = {Delete(waits)},
          .after = {Say("bbt_villagesquare_after_villageheadtrouble"), NameTask("lvl4_8"),
                    Meanwhile({Wait(0.32), GiveTask("lvl4_8")})}},
  };
}

// --- The road out

constexpr const char* FOG = "anm_villagesquare_func_fog";

Steps FlashClearsFog() {
  const std::string camera = "spr_villagesquare_mysterycamera2", flash = "spr_villagesquare_flash";
  return {PutDown("mysterycamera2", camera), Wait(0.5),
          Together({Flash(flash, 1.3), Fade(camera, 0, 0.1), Fade(FOG, 0, 2.2), Scale(FOG, 1.5, 2.2)})};
}

// First they fill the road, and breathe; then they sit there like two dogs outside a shop, until they are home.
Look Beasts() {
  constexpr const char *WHAT_IF = "spr_villagesquare_monsters_1", *IF_ONLY = "spr_villagesquare_monsters_2";
  const auto breathe = [](double size) {
    return InOrder({Sway(WHAT_IF, Track::SCALE_Y, size, 1.02 * size, 2.6),
                    Sway(IF_ONLY, Track::SCALE_Y, 1.02 * size, size, 3.1)});
  };
  constexpr double SMALL = 0.36;
  return Look{{If("see_comeback2", {Hide(WHAT_IF), Hide(IF_ONLY)}),
               If("win_monsters",
                  {Put(WHAT_IF, {.x = 566, .y = 470, .scale = SMALL}),
                   Put(IF_ONLY, {.x = 694, .y = 474, .scale = SMALL}), breathe(SMALL)},
                  {breathe(1)})}};
}

Rows Road() {
  return {
      Use{.item = "mysterycamera2", .play = FlashClearsFog(), .lasting = {Delete(FOG)}},
      Get{.item = "unusualcamera3",
          .needs = "use_mysterycamera2",
          .after = {Wait(0.92)},
          .by_itself = true,
          .free = true},
      Due{.event = "choice4_2",
          .needs = "get_unusualcamera3",
          .play = {Ask({.event = "choice4_2", .options = {{}, {}}, .default_answer = 1})}},
      Exit{.to = "mg_monsters", .needs = "choice4_2", .until = "win_monsters"},
      Exit{.to = "rm_outskirts", .needs = "win_monsters"},
      Beasts(),
      Look{{Sway(FOG, Track::X, 614, 646, 9)}},
  };
}

}  // namespace

Rows levelext::VillageSquare() {
  return {Zone{.name = "teahousewindow", .rows = TeahouseWindow()},
          Zone{.name = "pond", .rows = Pond()},
          Zone{.name = "puppettheatre", .rows = PuppetTheatre()},
          Zone{.name = "bulletinboard", .rows = BulletinBoard()},
          Exit{.to = "ho_inteahouse", .needs = "use_oil4", .until = "win_inteahouse"},
          ThinkOf("gho_villagesquare_inteahouse", "villagesquare_teahouse", "win_inteahouse"),
          ThinkOf({"awake", "sun", "roof1", "roof2", "pavement", "bunting", "pumpkin", "cake", "drummer"}),
          ThinkOf({"beasts1", "beasts2"}, "win_monsters"),
          InVain("drumstick", "obj_villagesquare_drummer", "villagesquare_try_drumstick"),
          InVain("pipa", "obj_villagesquare_awake", "villagesquare_try_pipa"),
          InVain("pipa", "obj_villagesquare_drummer", "villagesquare_drummer_pipa"),
          InVain("riddle2", "obj_villagesquare_drummer", "villagesquare_drummer_riddle2"),
          InVain("riddle2", "obj_villagesquare_awake", "villagesquare_try_riddle2"),
          InVain("evepuppet", "obj_villagesquare_awake", "villagesquare_try_evepuppet"),
          InVain("wetdiary", "obj_villagesquare_sun", "villagesquare_try_wetdiary"),
          InVain("turtlefigurine", "gzz_villagesquare_pond", "villagesquare_try_turtlefigurine"),
          InVain("goodmask", "obj_villagesquare_awake", "villagesquare_try_goodmask"),
          InVain("goodmask", "obj_villagesquare_drummer", "villagesquare_try_goodmask"),
          InVain("goodmask", "obj_villagesquare_clk_villagehead_question", "villagesquare_try_goodmask"),
          InVain("evilmask", "obj_villagesquare_awake", "villagesquare_try_evilmask"),
          InVain("villageheadring", "obj_villagesquare_clk_villagehead_question",
                 "villagesquare_try_villageheadring"),
          Look{{Sway("spr_villagesquare_shine", Track::ALPHA, 0.2, 0.5, 2.3)}},
          Lull(),
          Road()};
}
