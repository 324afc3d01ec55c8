// The composite items of Eve's own night: what goes into each, and what comes of it.
#include "engine/engine.h"
#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/rows.h"
#include "game/level.h"
#include "levels/levelext/levelext.h"
#include "levels/levelext/levelext_inv/panels.h"

using levelext::Part;

namespace {

// --- The page from the ledger. What Pell drew on its back in milk comes out brown.

Panel Page() {
  constexpr const char *PAPER = "spr_riddle1_pyramidclue", *DRAWING = "spr_riddle1_daymark";
  constexpr const char *BOTTLE = "spr_riddle1_magicaldeveloper", *DROPS = "spr_riddle1_drops";
  const Step drip = InOrder({Put(DROPS, {.y = -110}), Fade(DROPS, 1, 0.1),
                             Together({Move(DROPS, {70, 20}, 0.5, Curve::EASE_IN), Fade(DROPS, 0, 0.5)})});
  return {.item = "riddle1",
          .rows = {
              Use{.item = "magicaldeveloper",
                  .play = {PutDown("magicaldeveloper", BOTTLE), Turn(BOTTLE, -1.9, 0.5),
                           Together({Repeat(3, {drip}), Fade(DRAWING, 1, 2)}), Fade(BOTTLE, 0, 0.3)},
                  .lasting = {Show(DRAWING), ChangePicture("inv_riddle1", "pyramidclue")},
                  .wrong = {Rock(PAPER, 0.04)}},
              ThinkOf({"quill"}),
              InVain("lighter4", "obj_riddle1_use_magicaldeveloper", "riddle1_lighter4"),
              Get{.item = "pyramidclue", .area = "anm_deploy_inv_riddle1_func_use_bottle"},
          }};
}

// --- Jory's camera. Each cartridge is one flash.

Step Charge(const std::string& camera) {
  return InOrder(
      {PlaySound("aud_mysterycamera_charge"),
       Animate("spr_" + camera + "_shine", Track::ALPHA, {{0.6, 1}, {0.9, 0.3}, {1.3, 1}, {1.8, 0.5}})});
}

// What lay in the lid.
Rows Photographs(const std::string& camera) {
  Rows rows;
  for (const std::string photo : {"photo_quay", "photo_lamp", "photo_winter"})
    rows.push_back(ThinkOf("obj_" + camera + "_" + photo, "unusualcamera_" + photo));
  return rows;
}

Panel Camera() {
  const Steps wrong = {Rock("spr_unusualcamera_mysterycamera1", 0.03)};
  const Condition complete = {"use_lens", "use_cameracartridge1", "use_viewfinder"};
  return {.item = "unusualcamera",
          .rows = {
              InAnyOrder{.rows = {Part("unusualcamera", "lens", wrong),
                                  Part("unusualcamera", "cameracartridge1", wrong),
                                  Part("unusualcamera", "viewfinder", wrong)},
                         .play = {Charge("unusualcamera")},
                         .lasting = {Charge("unusualcamera")}},
              Note{.name = "note",
                   .needs = Not(complete),
                   .opened = {Say("bbt_unusualcamera_clk_note")},
                   .free = false,
                   .closing_energy = "clk_note_big",
                   .goes_first = true},
              Get{.item = "mysterycamera1", .free = true},
              Photographs("unusualcamera"),
          }};
}

Panel SpentCamera(const std::string& number, bool free) {
  const std::string camera = "unusualcamera" + number, cartridge = "cameracartridge" + number;
  const std::string picture = "spr_" + camera + "_" + cartridge;
  const Step load = Together({Hide("spr_" + camera + "_soot"), Charge(camera)});
  return {.item = camera,
          .rows = {
              Use{.item = cartridge,
                  .lies = picture,
                  .play = {Shake(picture, 2), load},
                  .lasting = {load, ChangePicture("inv_" + camera, "mysterycamera")}},
              Get{.item = "mysterycamera" + number, .free = free},
              Photographs(camera),
          }};
}

// --- The Lady of Tarry

// The bar shows what she has got back only when it holds.
Use Mend(const std::string& item) {
  const std::string picture = "spr_brokenpuppet_" + item;
  return {.item = item,
          .lies = picture,
          .play = {Shake(picture, 2)},
          .lasting = {Show("inv_brokenpuppet_use_" + item)},
          .wrong = {Rock("obj_brokenpuppet_doll", 0.05)}};
}

Panel Puppet() {
  return {.item = "brokenpuppet",
          .rows = {
              Mend("puppethand"),
              Mend("puppethead"),
              Get{.item = "evepuppet", .area = "anm_brokenpuppet_func_loop_doll", .free = true},
          }};
}

// --- The shepherd's crook

Panel Crook() {
  constexpr const char *STAFF = "obj_ancientstaff_slant", *SHINE = "spr_ancientstaff_shine";
  constexpr const char* TEETH_IN_BAR = "inv_ancientstaff_use_animalfang33";
  const Steps wrong = {Animate(STAFF, Track::ANGLE, {{0.15, 0.42}, {0.4, 0.32}, {0.65, 0.36}})};
  const Step teeth =
      InOrder({Fade("spr_ancientstaff_fang_1", 1, 0.2), Fade("spr_ancientstaff_fang_2", 1, 0.2),
               Fade("spr_ancientstaff_fang_3", 1, 0.2), Fade("spr_ancientstaff_threads", 1, 0.5)});
  Use ball = Part("ancientstaff", "glowingball", wrong);
  ball.play.push_back(Fade(SHINE, 0.35, 0.8));
  ball.lasting.push_back(Fade(SHINE, 0.35, 0.8));
  return {.item = "ancientstaff",
          .rows = {
              Use{.item = "animalfang33",
                  .too_early = {Refuse("bbt_ancientstaff_too_few")},
                  .play = {Show(TEETH_IN_BAR), Bring("animalfang33", "spr_ancientstaff_fang_2"), teeth},
                  .lasting = {teeth, Show(TEETH_IN_BAR)},
                  .wrong = wrong,
                  .lights = "get_animalfang33"},
              ball,
              Get{.item = "defensivestaff",
                  .area = "anm_ancientstaff_hh_staff",
                  .after = {Do([](Level& level) { level.engine.phone.LogEvent("FinishBG"); })},
                  .free = true},
          }};
}

// --- The blowpipe. Reed, feathers and thread make a dart; it is dipped as soon as there is something to dip it into.

constexpr const char *DART = "obj_blowgun_dart", *PLUMES = "spr_blowgun_feathers",
                     *SPOOL = "spr_blowgun_threads";
constexpr const char *WINDING = "spr_blowgun_winding", *POTION = "spr_blowgun_sleepingpotion";

Step MakeDart() {
  return InOrder({Together({Move(PLUMES, {-92, 2}, 0.5), Turn(PLUMES, 0, 0.5), Move(SPOOL, {-66, 60}, 0.5)}),
                  Together({Fade(WINDING, 1, 0.7), Turn(SPOOL, 1.2, 0.7)}), Fade(SPOOL, 0, 0.3)});
}

Step DipAndLoad() {
  return InOrder({Together({Move(DART, {130, -36}, 0.6), Turn(DART, 0.55, 0.6)}), Wait(0.3),
                  Fade("spr_blowgun_wet", 1, 0.3),
                  Together({Move(DART, {192, -128}, 0.7), Turn(DART, 0, 0.7), Fade(PLUMES, 0, 0.5),
                            Fade(WINDING, 0, 0.5)}),
                  Fade(POTION, 0, 0.3)});
}

Panel Blowpipe() {
  const Steps wrong = {Rock("spr_blowgun_loadedblowgun", 0.03)};
  const InAnyOrder dart{.rows = {Part("blowgun", "dartbase", wrong), Part("blowgun", "feathers", wrong),
                                 Part("blowgun", "threads", wrong)},
                        .play = {PlaySound("aud_make_dart_blowgun"), MakeDart()},
                        .lasting = {MakeDart()}};
  return {.item = "blowgun",
          .rows = {
              InAnyOrder{.rows = {dart, Part("blowgun", "sleepingpotion", wrong)},
                         .play = {If("use_sleepingpotion", {PlaySound("aud_dip_blowgun")},
                                     {PlaySound("aud_load_blowgun")}),
                                  DipAndLoad()},
                         .lasting = {DipAndLoad(), RepaintItem("blowgun", "loadedblowgun")}},
              Get{.item = "loadedblowgun", .area = "obj_blowgun_use_threads_clone", .free = true},
          }};
}

// --- The fishing rod. A click on either place names what is missing, the hook first.

Panel Rod() {
  constexpr const char* LINE = "spr_longbranch_line";
  const Step swish = Rock("spr_longbranch_improvisedrod", 0.04);
  Use reel = Part("longbranch", "fishinglinereel", {});
  reel.play.push_back(Fade(LINE, 1, 0.5));
  reel.lasting.push_back(Show(LINE));
  reel.thought = std::string(NONE);
  reel.wrong = {
      If("use_hook",
         {Say("bbt_longbranch_use_fishinglinereel"), PlaySound("aud_hh_use_fishinglinereel_longbranch")},
         {Say("bbt_longbranch_use_hook"), PlaySound("aud_hh_use_hook_longbranch")}),
      swish};
  const Condition finished = {"use_fishinglinereel", "use_hook"};
  return {.item = "longbranch",
          .rows = {
              InAnyOrder{.rows = {reel, Part("longbranch", "hook", {swish}, "hookext")},
                         .play = {If("use_hook", {PlaySound("aud_try_longbranch")}), swish}},
              Get{.item = "improvisedrod", .area = "obj_longbranch_improvisedrod", .free = true},
              Remark{.object = "obj_longbranch_improvisedrod2",
                     .when = finished,
                     .play = {Take("get_improvisedrod")},
                     .cursor = "CURSOR_GET"},
          }};
}

// --- The spyglass. Its crystal is a drop of daylight.

Panel Spyglass() {
  constexpr const char *TUBE = "obj_brokenspyglass_slant", *DROP = "spr_brokenspyglass_unusualcrystal";
  constexpr const char *HALF = "spr_brokenspyglass_spyglasspart", *SHINE = "spr_brokenspyglass_shine";
  constexpr const char* DROP_IN_BAR = "inv_brokenspyglass_use_unusualcrystal";
  constexpr const char* HALF_IN_BAR = "inv_brokenspyglass_use_spyglasspart44";
  const Steps wrong = {Animate(TUBE, Track::ANGLE, {{0.15, -0.16}, {0.4, -0.23}, {0.65, -0.2}})};
  const Step let_in =
      Together({Fade("spr_brokenspyglass_sky", 1, 0.8), Fade(SHINE, 0.5, 0.8), Fade(DROP, 0, 0.5)});
  return {
      .item = "brokenspyglass",
      .rows = {
          Use{.item = "unusualcrystal",
              .play = {Show(DROP_IN_BAR), Meanwhile({Wait(1.5), PlaySound("aud_eye_bright_brokenspyglass")}),
                       PutDown("unusualcrystal", DROP), Wait(0.4), let_in},
              .lasting = {let_in, Show(DROP_IN_BAR)},
              .wrong = wrong},
          Use{.item = "spyglasspart44",
              .too_early = {Refuse("bbt_brokenspyglass_too_few")},
              .play = {Show(HALF_IN_BAR), Put(HALF, {.x = -211}), PutDown("spyglasspart44", HALF),
                       Move(HALF, {-161, -7}, 0.4, Curve::EASE_IN), Shake(TUBE, 2)},
              .lasting = {Show(HALF), Show(HALF_IN_BAR)},
              .wrong = wrong,
              .lights = "get_spyglasspart44"},
          Get{.item = "unusualspyglass", .area = "anm_brokenspyglass_hh_brokenpyglass", .free = true},
      }};
}

// --- The music box. With her tune she dances, and the drawer opens.

constexpr const char *DISC = "spr_musicbox_musicdisc", *DANCER = "spr_musicbox_dancerfigurine";

Step Dance() {
  constexpr double ROUND = -6.283, SECONDS = 4.5;
  const Step turn = Animate(DANCER, Track::SCALE, {{0.45, {-1, 1}}, {0.9, 1}});
  return Together({Repeat(5, {turn}), Animate(DISC, Track::ANGLE, {{0, ROUND}, {SECONDS, 0}}),
                   Animate("spr_musicbox_boxlever", Track::ANGLE, {{0, 2 * ROUND}, {SECONDS, 0}})});
}

Panel MusicBox() {
  const Steps wrong = {Shake("obj_musicbox_box", 3)};
  const Step open = Scale("spr_musicbox_drawer", 1, 0.8);
  return {
      .item = "musicbox",
      .rows = {
          InAnyOrder{.rows = {Part("musicbox", "dancerfigurine", wrong), Part("musicbox", "boxlever", wrong),
                              Part("musicbox", "musicdisc", wrong)},
                     .play = {PlaySound("aud_music_box_open"), Meanwhile({Dance()}), Wait(2.5), open},
                     .lasting = {open, RepaintItem("musicbox", "musicbox_open")}},
          Look{{If("see_comeback2", {ChangePicture("spr_musicbox_back", "musicbox/back-altar")},
                   {If("see_ritualcancel", {ChangePicture("spr_musicbox_back", "musicbox/back-grey")})})}},
          ThinkOf("obj_musicbox_use_boxlever", "musicbox_wound",
                  {"use_boxlever", Not({"use_dancerfigurine", "use_musicdisc"})}),
          Get{.item = "birdwing", .at_closing = Never()},
          Get{.item = "biolocationpendulum", .at_closing = "get_birdwing"},
      }};
}

}  // namespace

Use levelext::Part(const std::string& panel, const std::string& name, const Steps& wrong,
                   const std::string& item) {
  const std::string picture = "spr_" + panel + "_" + name, layer = "inv_" + panel + "_use_" + name;
  return {.item = item,
          .event = "use_" + name,
          .play = {Show(layer), PutDown(item, picture), Shake(picture, 2)},
          .lasting = {Show(picture), Show(layer)},
          .wrong = wrong};
}

Rows levelext::Items() {
  return {Ledger(),
          Page(),
          Camera(),
          SpentCamera("2", false),
          SpentCamera("3", true),
          Puppet(),
          Crook(),
          Blowpipe(),
          Rod(),
          Spyglass(),
          MusicBox()};
}
