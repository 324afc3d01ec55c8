// Mercy's main street. It turns as Alex fears it, shuts Zud into the saloon, and holds the pit of scene 31, where his
// fate is decided. At its end lies the way to the last set.
#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/seek.h"
#include "levels/level3/level3.h"

namespace {

constexpr double FULL_TURN = 6.2832;

// --- The butcher's door

Steps DrawTheNail() {
  const std::string fork = "spr_shopdoor_fork", nail = "spr_shopdoor_nail";
  return {Fade(fork, 1, 0.2),
          Repeat(2, {Turn(fork, 0.4, 0.3), Together({Turn(fork, 0, 0.2), Shake(nail, 3, 0.2)})}),
          Together({Fade(fork, 0, 0.4), Turn(nail, 3, 0.5), Move(nail, {-280, 290}, 0.5, Curve::EASE_IN)})};
}

Steps UnlockTheShop() {
  const std::string padlock = "spr_shopdoor_padlock";
  return {Bring("storekey", padlock),
          Shake(padlock, 3),
          ChangePicture(padlock, "zz_shopdoor/padlock-open"),
          Wait(0.4),
          Together({Move(padlock, {150, 200}, 0.4, Curve::EASE_IN), Fade(padlock, 0, 0.4)}),
          Scale("spr_shopdoor_door", {0.15, 1}, 1),
          Wait(0.5),
          TakeAtCost("get_carabiner")};
}

Rows ShopDoor() {
  return {
      Use{.item = "twoprongfork",
          .play = DrawTheNail(),
          .lasting = {Delete("spr_shopdoor_nail")},
          .after = {TakeAtCost("get_horseshoehalf2"), TakeAtCost("get_carabiner")},
          .wrong = {Together({Shake("spr_shopdoor_horseshoehalf2", 3), Shake("spr_shopdoor_carabiner", 3)})}},
      While{"use_twoprongfork", {Get{"horseshoehalf2"}, Get{.item = "carabiner", .silent = true}}},
      Use{.item = "storekey",
          .play = UnlockTheShop(),
          .lasting = {Delete("spr_shopdoor_padlock"), Scale("spr_shopdoor_door", {0.15, 1}, 0),
                      ChangePicture("spr_oldstreet_shopdoor", "shopdoor-open")},
          .wrong = {Shake("spr_shopdoor_padlock")}},
      ThinkOf({"poster", "ham", "sack"}),
      ThinkOf({"sign"}, Not("use_storekey")),
      InVain({"twoprongfork", "lever", "carabiner", "protectivetalisman1", "videocamera"},
             "obj_shopdoor_use_storekey"),
      InVain("protectivetalisman1", "obj_shopdoor_ham", "shopdoor_ham_glass"),
      level3::GiftsAndCamera("zz_shopdoor"),
  };
}

// --- The hitching post

constexpr const char* FLAP = "spr_hitchingpost_flap";
constexpr const char* CORK = "spr_hitchingpost_cork";
constexpr const char* WEED = "spr_hitchingpost_tumbleweed";

Use FitHalf(const std::string& half) {
  const std::string item = "horseshoehalf" + half;
  return {.item = item, .lies = "spr_hitchingpost_" + item, .wrong = {Shake(FLAP, 3)}};
}

Step OpenSaddlebag() { return InOrder({Wait(0.4), LiftLid(FLAP, "spr_hitchingpost_flap_open")}); }

Steps KnockOutTheCork() {
  const std::string hammer = "spr_hitchingpost_hammer";
  return {Fade(hammer, 1, 0.15),
          Repeat(2, {Turn(hammer, -0.6, 0.3), Turn(hammer, 0.4, 0.12, Curve::EASE_IN), Shake(CORK, 3, 0.15)}),
          Together({Fade(hammer, 0, 0.4), Move(CORK, {130, 280}, 0.4, Curve::EASE_IN), Turn(CORK, 4, 0.4)})};
}

Steps FillTheOiler() {
  const std::string oiler = "spr_hitchingpost_oil";
  return {PutDown("emptyoiler", oiler), Wait(0.55),
          ChangePicture(oiler, "assets/levels/level3/level3_inv/oil"), Wait(0.3)};
}

Steps CutTheTumbleweed() {
  const std::string sickle = "spr_hitchingpost_sickle";
  return {Fade(sickle, 1, 0.15),
          Repeat(3, {Turn(sickle, -0.7, 0.2), Together({Turn(sickle, 0.7, 0.2), Shake(WEED, 6, 0.2)})}),
          Together({Fade(sickle, 0, 0.3), Move(WEED, {330, 100}, 0.7, Curve::EASE_IN), Turn(WEED, 2, 0.7),
                    Fade(WEED, 0, 0.7)})};
}

Rows HitchingPost() {
  return {
      InAnyOrder{
          .rows = {FitHalf("1"), FitHalf("2")},
          .play = {PlaySound("aud_bag_open_zz_hitchingpost"), OpenSaddlebag()},
          .lasting = {OpenSaddlebag()},
          .then = {Get{"storekey"}, Get{.item = "lever", .event = "get_lever_3l", .energy = "get_lever"}}},
      Use{.item = "chophammer",
          .play = KnockOutTheCork(),
          .lasting = {Delete(CORK), Show("spr_hitchingpost_stream")},
          .wrong = {Shake(CORK, 2)}},
      Look{{Sway("spr_hitchingpost_stream", Track::SCALE, {0.85, 1}, {1.1, 1}, 0.5)}},
      Use{.item = "emptyoiler",
          .needs = "use_chophammer",
          .too_early = {Refuse("bbt_hitchingpost_emptyoiler")},
          .play = FillTheOiler()},
      Get{.item = "oil", .needs = "use_emptyoiler", .by_itself = true},
      Use{.item = "sickle",
          .play = CutTheTumbleweed(),
          .lasting = {Delete(WEED)},
          .wrong = {Meanwhile({Shake(WEED)})}},
      While{"use_sickle",
            {Get{.item = "stuffedboar", .after = {TakeAtCost("get_coloredbone35")}},
             Get{.item = "coloredbone35", .adds = "coloredbone55"}}},
      ThinkOf({"lasso", "cow"}),
      InVain("twoprongfork", "obj_hitchingpost_use_chophammer", "hitchingpost_prised_cork"),
      InVain("lever", "obj_hitchingpost_use_chophammer", "hitchingpost_prised_cork"),
      InVain({"twoprongfork", "chophammer", "protectivetalisman1", "videocamera"},
             "obj_hitchingpost_use_sickle"),
      While{Not({"use_horseshoehalf1", "use_horseshoehalf2"}),
            {InVain("protectivetalisman1", "obj_hitchingpost_use_horseshoehalf1", "hitchingpost_lucky_glass"),
             InVain("protectivetalisman1", "obj_hitchingpost_use_horseshoehalf2", "hitchingpost_lucky_glass"),
             InVain("twoprongfork", FLAP, "hitchingpost_clasp")}},
      InVain("dorag", "obj_hitchingpost_use_emptyoiler", "hitchingpost_dorag", "use_chophammer", Never()),
      level3::GiftsAndCamera("zz_hitchingpost"),
  };
}

// --- The winch

constexpr const char* GEAR = "spr_winch_gear";
constexpr const char* RUST = "spr_winch_rust";
constexpr const char* CRANK = "spr_winch_lever";

Steps OilTheGear() {
  const std::string oiler = "spr_winch_oiler";
  return {Fade(oiler, 1, 0.2), Turn(oiler, -1.1, 0.4), Fade(RUST, 0, 1), Fade(oiler, 0, 0.3)};
}

Step WindUp() {
  return InOrder({PlaySound("aud_mechanism_zz_winch"),
                  Together({Turn(CRANK, 3 * FULL_TURN, 2.4), Turn(GEAR, -FULL_TURN, 2.4),
                            Shake("spr_winch_chain", 2, 2.4), Shake("spr_winch_rope", 2, 2.4)}),
                  Put(CRANK, {.ang = 0}), Put(GEAR, {.ang = 0})});
}

Rows Winch() {
  return {
      Get{"horseshoehalf1"},
      InAnyOrder{.rows = {Use{.item = "lever",
                              .event = "use_lever_3l",
                              .place = "obj_winch_use_lever",
                              .lies = CRANK,
                              .thought = "bbt_winch_use_lever",
                              .wrong = {Turn(GEAR, -0.04, 0.2), Turn(GEAR, 0, 0.2)},
                              .energy = "use_lever"},
                          Use{.item = "carabiner",
                              .lies = "spr_winch_carabiner",
                              .wrong = {Meanwhile({Shake("spr_winch_chain")})}},
                          Use{.item = "oil", .play = OilTheGear(), .lasting = {Delete(RUST)}}},
                 .play = {WindUp()}},
      ThinkOf({"plate", "drum"}),
      InVain({"emptyoiler", "protectivetalisman1", "videocamera"}, "obj_winch_use_oil"),
      Misuse{"chophammer", "obj_winch_use_oil", {Refuse("bbt_winch_chophammer"), Shake(GEAR, 3)}},
      InVain("lever", "obj_winch_use_oil", "winch_lever", {}, "use_lever_3l"),
      level3::GiftsAndCamera("zz_winch"),
  };
}

// --- The totem

constexpr const char* RUBBISH = "obj_mysterioustotem_mho";
constexpr const char* LIST = "obj_mysterioustotem_taskpanel";
constexpr const char* SUNBEAM = "spr_mysterioustotem_beam";
constexpr const char* MIRROR = "spr_mysterioustotem_mirror";
constexpr const char* THORNS = "spr_mysterioustotem_branch";
constexpr const char* HATCH = "spr_mysterioustotem_hatch";

Steps ThrowTheSun() {
  return {PutDown("mirror", MIRROR),
          Fade(SUNBEAM, 1, 1.35),
          Shake("zz_mysterioustotem", 4, 1),
          PlaySound("aud_use_garbage_oldstreet"),
          Put(RUBBISH, {.y = -120}),
          Together({Fade(RUBBISH, 1, 0.3), Move(RUBBISH, {0, 0}, 0.45, Curve::EASE_IN)}),
          Shake("zz_mysterioustotem", 7)};
}

Seek Rubbish() {
  return {.needs = "use_mirror",
          .tasks = {{"star"}, {"dice"}, {"rattle"}, {"harmonica"}, {"canteen"}, {"boot"}, {"dynamite"}},
          .list = {.pictures = true, .fades_in = true},
          .play = {Together({Fade(LIST, 0, 0.3), Fade(RUBBISH, 0, 0.3), Fade(MIRROR, 0, 0.3),
                             Fade(SUNBEAM, 0, 0.3)}),
                   Shake(THORNS),
                   Together({Move(THORNS, {-200, 120}, 0.7, Curve::EASE_IN), Turn(THORNS, -0.8, 0.7),
                             Fade(THORNS, 0, 0.8)})},
          .lasting = {Hide(LIST), Hide(RUBBISH), Hide(MIRROR), Hide(SUNBEAM), Delete(THORNS)}};
}

Step OpenCache() {
  return InOrder({Fade("spr_mysterioustotem_bones", 1, 0.4), Wait(0.6), Scale(HATCH, {1, 0.08}, 0.8)});
}

Misuse ForceTheMouth(const std::string& tool) {
  return {tool, "obj_mysterioustotem_use_coloredbone5", {Say("bbt_mysterioustotem_forced"), Shake(HATCH, 3)}};
}

Rows Totem() {
  return {
      Get{"twoprongfork"},
      Use{.item = "mirror",
          .play = ThrowTheSun(),
          .lasting = {Show(MIRROR), Show(SUNBEAM), Show(RUBBISH)},
          .wrong = {Fade(SUNBEAM, 0.3, 0.25), Fade(SUNBEAM, 0, 0.4)}},
      Rubbish(),
      Get{.item = "sickle", .needs = "win_mysterioustotem"},
      // The rubbish buries the pegs for as long as it lies there.
      Use{.item = "coloredbone55",
          .place = "obj_mysterioustotem_use_coloredbone5",
          .needs = Any({Not("use_mirror"), "win_mysterioustotem"}),
          .too_early = {Refuse("bbt_mysterioustotem_too_few")},
          .play = {Bring("coloredbone55", "spr_mysterioustotem_bones"), OpenCache()},
          .lasting = {OpenCache()},
          .thought = "bbt_mysterioustotem_use_coloredbone5",
          .wrong = {Shake(HATCH, 3)}},
      While{"use_coloredbone55", {Get{"bonetongs"}, Get{"revolvercylinder"}}},
      InVain({"protectivetalisman1", "dorag", "videocamera"}, "obj_mysterioustotem_use_mirror"),
      InVain("horseshoehalf1", "obj_mysterioustotem_use_mirror", "mysterioustotem_horseshoe"),
      InVain("horseshoehalf2", "obj_mysterioustotem_use_mirror", "mysterioustotem_horseshoe"),
      InVain("stuffedhyena", "obj_mysterioustotem_use_coloredbone5", "mysterioustotem_stuffedhyena"),
      InVain("stuffedboar", "obj_mysterioustotem_use_coloredbone5", "mysterioustotem_stuffedhyena"),
      InVain("storekey", "obj_mysterioustotem_use_coloredbone5", "mysterioustotem_storekey"),
      ForceTheMouth("lever"),
      ForceTheMouth("chophammer"),
      ForceTheMouth("sickle"),
      InVain("protectivetalisman1", "obj_mysterioustotem_use_coloredbone5", "mysterioustotem_teeth"),
      ThinkOf(THORNS, "mysterioustotem_thorns", Not("win_mysterioustotem")),
      While{Any({Not("use_mirror"), "win_mysterioustotem"}),
            {ThinkOf({"beads", "napkin"}),
             ThinkOf("obj_mysterioustotem_dinner_bell", "mysterioustotem_napkin")}},
      While{Not("win_mysterioustotem"),
            {InVain("twoprongfork", THORNS, "mysterioustotem_thorns"),
             InVain("lever", THORNS, "mysterioustotem_thorns"),
             InVain("chophammer", THORNS, "mysterioustotem_thorns")}},
      level3::GiftsAndCamera("zz_mysterioustotem"),
  };
}

// --- The street turns

constexpr const char* SIGN = "spr_oldstreet_sign";
constexpr const char* FIRST_GLITCH = "anm_oldstreet_noise2";
constexpr const char* LAST_GLITCH = "anm_oldstreet_noise3";

Step AsHeFearsIt() {
  return InOrder({Delete("spr_oldstreet_set"), Delete("spr_oldstreet_zud_1"), Show("obj_oldstreet_feared"),
                  Put(SIGN, {.x = 862, .y = 446, .ang = -0.42}),
                  Put("obj_oldstreet_props", {.colour = Colour{0.82, 0.66, 0.6}})});
}

Rows MeetingZud() {
  const std::string zud = "spr_oldstreet_zud_1";
  return {
      Due{.event = "see_zudwaits",
          .play = {Wait(0.8), ChangePicture(zud, "zud_stands"), Wait(0.4)},
          .lasting = {ChangePicture(zud, "zud_stands")},
          .after = {Say("bbt_oldstreet_hello")}},
      Click{.event = "dlg_zud_1",
            .object = zud,
            .needs = "see_zudwaits",
            .play = {If(level3::LuDied(), {Converse("zud_1", {.figure = zud, .place = "lu_fell"})},
                        {Converse("zud_1", {.figure = zud})})},
            .free = true},
      // The street changes behind the film, so that the old one is not seen again as that ends.
      Due{.event = "see_transformation2",
          .needs = "dlg_zud_1",
          .play = {Meanwhile({Wait(1), AsHeFearsIt()}), PlayFilm("vid_oldstreet_transformation2"),
                   AsHeFearsIt()},
          .lasting = {AsHeFearsIt()},
          .after = {Say("bbt_oldstreet_transformation2"), NameTask("lvl3_6"),
                    Meanwhile({Wait(2.62), GiveTask("lvl3_6")})}},
  };
}

// Nobody gets past Zud to any of it.
Rows TheSetBeforeHisTalk() {
  const std::string zud = "spr_oldstreet_zud_1", pit = "obj_oldstreet_hole";
  return {
      ThinkOf(pit, "oldstreet_hole"),
      ThinkOf({"totem", "post", "winch", "cloth"}),
      ThinkOf("obj_oldstreet_shop", "oldstreet_shopdoor"),
      ThinkOf("obj_oldstreet_chair", "oldstreet_chair_in_the_sun"),
      ThinkOf("obj_oldstreet_sun", "oldstreet_painted_sun"),
      ThinkOf("obj_oldstreet_whole_sky", "oldstreet_cloth"),
      ThinkOf("obj_oldstreet_signboard", "oldstreet_balsa"),
      ThinkOf("obj_oldstreet_saloon_windows", "oldstreet_painted_windows"),
      ThinkOf("obj_oldstreet_ham_left", "oldstreet_hams"),
      ThinkOf("obj_oldstreet_ham_right", "oldstreet_hams"),
      InVain("videocamera", zud, "oldstreet_zud_camera"),
      InVain("emptyoiler", zud, "oldstreet_zud_oiler"),
      InVain("protectivetalisman1", zud, "oldstreet_zud_hat_glass"),
      InVain("videocamera", pit, "oldstreet_hole_camera"),
      InVain("protectivetalisman1", pit, "oldstreet_pit_glass"),
  };
}

Step HoistTheSign() { return Together({Move(SIGN, {880, 166}, 2.2), Turn(SIGN, 0.03, 1.6)}); }

Misuse TryOnSign(const std::string& item) {
  return {
      item, "grm_oldstreet_oldsaloon", {Say("bbt_oldstreet_" + item), Shake(SIGN, 2)}, Not("see_saloonsign")};
}

Rows WayIntoTheSaloon() {
  const Condition winch_runs = {"use_lever_3l", "use_carabiner", "use_oil"};
  return {
      Due{.event = "see_saloonsign",
          .needs = winch_runs,
          .play = {HoistTheSign(), Shake(SIGN, 3)},
          .lasting = {HoistTheSign()},
          .after = {Say("bbt_oldstreet_use_sign")}},
      Exit{.to = "rm_oldsaloon", .needs = winch_runs},
      TryOnSign("carabiner"),
      TryOnSign("lever"),
      TryOnSign("chophammer"),
      TryOnSign("twoprongfork"),
      TryOnSign("storekey"),
      InVain("videocamera", "grm_oldstreet_oldsaloon", "oldstreet_sign_camera", Not("see_saloonsign")),
      InVain("protectivetalisman1", "grm_oldstreet_oldsaloon", "oldstreet_sign_glass", Not("see_saloonsign")),
      ThinkOf("obj_oldstreet_fallen_sign", "oldstreet_clk_sign", Not("see_saloonsign")),
      Remark{.object = "grm_oldstreet_oldsaloon", .play = {Say("bbt_oldstreet_clk_sign"), Shake(SIGN, 2)}},
      Look{{If("opn_oldsaloon", {Delete("spr_oldstreet_zud_window")})}},
      ThinkOf("spr_oldstreet_zud_window", "oldstreet_zud_window", Not("see_saloonsign")),
      ThinkOf("spr_oldstreet_zud_window", "oldstreet_zud_points", "see_saloonsign"),
  };
}

Steps FilmGlitch(const std::string& camera, const std::string& glitch, Vec at) {
  const std::string finder = "spr_oldstreet_viewfinder";
  return {Put(finder, {.x = at.x, .y = at.y}), level3::FilmAway(camera, glitch, finder)};
}

Rows CloseUps() {
  return {
      Use{.item = "videocamera",
          .event = "use_videocamera_3",
          .place = "obj_oldstreet_use_videocamera",
          .play = FilmGlitch("videocamera", FIRST_GLITCH, {392, 384}),
          .lasting = {Delete(FIRST_GLITCH)},
          .thought = "bbt_oldstreet_use_videocamera",
          .keeps = Always()},
      InVain("protectivetalisman1", "obj_oldstreet_use_videocamera", "oldstreet_protectivetalisman1"),
      Zone{.name = "mysterioustotem", .needs = "use_videocamera_3", .rows = Totem()},
      Zone{.name = "shopdoor", .rows = ShopDoor()},
      Zone{.name = "hitchingpost", .rows = HitchingPost()},
      Zone{.name = "winch", .rows = Winch()},
      Exit{.to = "ho_butcherstore", .needs = "use_storekey"},
  };
}

// --- Scene 31

Condition ZudLives() { return Answered("choice_3_2", 2); }

Rows Pit() {
  return {
      InAnyOrder{.rows = {Use{.item = "moviescript2", .lasting = {Show("spr_oldstreet_script")}},
                          Use{.item = "videocamera",
                              .event = "use_videocamera_4",
                              .needs = "get_moviescript2",
                              .too_early = {Say("bbt_oldstreet_use_videocamera_without_script")},
                              .lasting = {Show("spr_oldstreet_camera")},
                              .thought = NONE,
                              .keeps = Never()}},
                 .after = {GoTo("mg_moviescene")},
                 .then = {Exit{"mg_moviescene"}}},
      While{Not("win_moviescene"),
            {InVain("moviescript2", "obj_oldstreet_use_videocamera_4", "oldstreet_tripod"),
             InVain("moviescript2", "gmg_oldstreet_moviescene", "oldstreet_pit_script"),
             InVain("videocamera", "obj_oldstreet_use_moviescript2", "oldstreet_desk"),
             InVain("videocamera", "gmg_oldstreet_moviescene", "oldstreet_pit_camera")}},
      ThinkOf("obj_oldstreet_use_videocamera_4", "oldstreet_empty_tripod", Not("use_videocamera_4")),
      Look{{If("win_moviescene", {Delete("obj_oldstreet_az_pit")})}},
      ThinkOf("gmg_oldstreet_moviescene", "oldstreet_pit", Not("win_moviescene")),
  };
}

constexpr const char* ATTACK = "obj_oldstreet_attack";

// It lasts until the film of his fate covers it.
Row Attack() {
  return Look{{If({"get_coloredbone55", Not("see_jaisfate")},
                  {Show(ATTACK), Sway("spr_oldstreet_seized", Track::ANGLE, -0.07, 0.06, 1.5),
                   Sway("spr_oldstreet_arms", Track::SCALE, {1, 0.94}, {0.96, 1.04}, 1.1)},
                  {Hide(ATTACK)})}};
}

Steps CameraFalls() {
  const std::string camera = "spr_oldstreet_dischargedcamera";
  return {Show(camera), Together({Move(camera, {470, 616}, 0.6, Curve::EASE_IN), Turn(camera, 0.5, 0.6)}),
          Together({Move(camera, {500, 590}, 0.2, Curve::EASE_OUT), Turn(camera, -0.3, 0.2)}),
          Move(camera, {524, 622}, 0.2, Curve::EASE_IN), Wait(0.5)};
}

constexpr const char* GATES = "obj_oldstreet_gates";  // with their sparkles

Rows ZudsFate() {
  const std::string zud = "spr_oldstreet_zud_2";
  return {
      Attack(),
      Due{.event = "see_maginary_victory",
          .needs = {"win_moviescene", "get_coloredbone55"},
          .play = {PlayFilm("vid_oldstreet_maginary_victory",
                            {.voice = "aud_oldsaloon_maginary_victory_voc"})}},
      Due{.event = "choice_3_2",
          .needs = "see_maginary_victory",
          .play = {Say("bbt_oldstreet_maginary_victory"), Hide(GATES),
                   Ask({.event = "choice_3_2", .options = {{}, {}}}), Show(GATES),
                   If(Not(ZudLives()), {SetDone("dlg_zud3")})}},
      Due{.event = "see_jaisfate",
          .needs = "choice_3_2",
          .play = {If(ZudLives(),
                      {PlayFilm("vid_oldstreet_jaisfate2"), Hide(ATTACK), Say("bbt_oldstreet_jaisfate2")},
                      {PlayFilm("vid_oldstreet_jaisfate1"), Hide(ATTACK), Say("bbt_oldstreet_jaisfate1")})}},
      Look{{If("see_jaisfate",
               {If(ZudLives(), {Show(zud)}), If(Answered("choice_3_2", 1), {Show("spr_oldstreet_hat")})})}},
      Get{.item = "dischargedcamera",
          .needs = "see_jaisfate",
          .play = CameraFalls(),
          .after = {GiveTask("lvl3_8")},
          .by_itself = true},
      While{{"see_jaisfate", ZudLives()},
            {Click{.event = "dlg_zud3",
                   .object = zud,
                   .play = {Converse("zud3",
                                     {.figure = zud,
                                      .acts = {{"offer", {Show("spr_oldstreet_protectivetalisman2")}},
                                               {"star", {Take("get_protectivetalisman2"), Wait(0.5)}}}})},
                   .after = {Say("bbt_oldstreet_dlg_zud3")},
                   .free = true},
             Get{.item = "protectivetalisman2", .needs = "dlg_zud3", .silent = true, .by_itself = true},
             ThinkOf(zud, "oldstreet_zud3_after_dlg"),
             InVain("protectivetalisman1", zud, "oldstreet_zud3_glass"),
             InVain("protectivetalisman2", zud, "oldstreet_zud3_star"),
             InVain("statuettesheriff", zud, "oldstreet_zud3_sheriff"),
             InVain("chargedrevolver", zud, "oldstreet_zud3_revolver"),
             InVain("videocamera2", zud, "oldstreet_zud3_camera")}},
  };
}

// The pit when its scene is over, and what it has left of him if he died.
Rows AfterTheScene() {
  const std::string pit = "obj_oldstreet_hole", hat = "obj_oldstreet_hat";
  return {
      InVain("videocamera2", pit, "oldstreet_spent_pit_camera"),
      While{ZudLives(),
            {ThinkOf(pit, "oldstreet_spent_pit"),
             InVain("protectivetalisman1", pit, "oldstreet_spent_pit_glass"),
             InVain("protectivetalisman2", pit, "oldstreet_spent_pit_star"),
             InVain("chargedrevolver", pit, "oldstreet_spent_pit_revolver")}},
      While{Not(ZudLives()),
            {ThinkOf(hat, "oldstreet_hat"), InVain("protectivetalisman1", hat, "oldstreet_hat_glass"),
             InVain("statuettesheriff", hat, "oldstreet_hat_sheriff"),
             InVain("videocamera2", hat, "oldstreet_hat_camera"),
             InVain("chargedrevolver", hat, "oldstreet_hat_revolver"), ThinkOf(pit, "oldstreet_fatal_pit"),
             InVain("protectivetalisman1", pit, "oldstreet_fatal_pit_glass"),
             InVain("chargedrevolver", pit, "oldstreet_fatal_pit_revolver")}},
  };
}

// --- The end of the street

Rows Portal() {
  const std::string portal = "spr_oldstreet_portal";
  return {
      Look{{If("see_jaisfate", {Show(LAST_GLITCH), Loop(LAST_GLITCH)})}},
      Use{.item = "videocamera2",
          .needs = {"see_jaisfate", "use_videocamera_3", "use_videocamera_4"},
          .play = FilmGlitch("videocamera2", LAST_GLITCH, {548, 336}),
          .lasting = {Delete(LAST_GLITCH)}},
      Due{.event = "see_portal",
          .needs = "use_videocamera2",
          .play = {PlayFilm("vid_oldstreet_portal")},
          .after = {GoTo("ho_movieset")}},
      Look{{If({"use_videocamera2", Not("win_movieset")}, {Show(portal)}, {Hide(portal)})}},
      Exit{.to = "ho_movieset", .needs = "see_portal", .until = "win_movieset"},
      Exit{.to = "rm_cornfield", .needs = "win_movieset", .glows = false},
      // For whoever left the game right after the last find.
      Due{.needs = {"win_movieset", Not("opn_cornfield")}, .play = {GoTo("rm_cornfield")}},
      MapLock{"opn_cornfield"},
  };
}

// --- What moves

Rows Life() {
  const std::string crow = "spr_oldstreet_crow", weed = "spr_oldstreet_tumbleweed";
  return {
      Look{{Loop("spr_oldstreet_blades", Track::ANGLE, {{0, 0}, {5, FULL_TURN}}), Loop(FIRST_GLITCH)}},
      Look{{If(level3::LuDied(), {ChangePicture(crow, "crow-flower")})}},
      ThinkOf(crow, "oldstreet_crow", Not(level3::LuDied())),
      ThinkOf(crow, "oldstreet_crow_flower", level3::LuDied()),
      InVain("videocamera", crow, "oldstreet_crow_camera", Not(level3::LuDied())),
      InVain("videocamera", crow, "oldstreet_crow_flower_camera", level3::LuDied()),
      InVain("chargedrevolver", crow, "oldstreet_crow_revolver", Not(level3::LuDied())),
      InVain("chargedrevolver", crow, "oldstreet_crow_flower_revolver", level3::LuDied()),
      Idle{.least = 2,
           .most = 6,
           .when = Not(level3::LuDied()),
           .play = {Repeat(3, {Turn(crow, -0.5, 0.2), Turn(crow, -0.3, 0.15)}), Turn(crow, 0, 0.3)}},
      Idle{.least = 6,
           .most = 16,
           .play = {Put(weed, {.x = -240, .ang = 0}),
                    Together({Move(weed, {1270, 668}, 7, Curve::LINEAR), Turn(weed, 26, 7, Curve::LINEAR)})}},
  };
}

}  // namespace

Rows level3::OldStreet() {
  return {
      Exit{.to = "rm_nearchapel", .glows = false},
      Life(),
      MeetingZud(),
      While{"see_transformation2", CloseUps()},
      While{"see_transformation2", WayIntoTheSaloon()},
      While{"see_transformation2", Pit()},
      While{"see_transformation2", ZudsFate()},
      While{{"see_transformation2", "see_jaisfate"}, AfterTheScene()},
      While{{"see_zudwaits", Not("see_transformation2")}, TheSetBeforeHisTalk()},
      While{"see_transformation2", Portal()},
      ThinkOf("grm_oldstreet_oldsaloon", "oldstreet_saloon", Not("see_transformation2")),
      ThinkOf({"chair"}, "see_transformation2"),
      ThinkOf({"mark"}, Not("see_jaisfate")),
      ThinkOf({"shop"}, "win_butcherstore"),
      ThinkOf({"lamp", "wind", "tower", "bank", "rails"}),
      Remark{.object = "obj_oldstreet_signpost", .play = {GoTo("rm_nearchapel")}},
      ThinkOf({"poster", "butcher"}),
      ThinkOf({"chapel"}, Not(level3::LuDied())),
      ThinkOf("obj_oldstreet_chapel", "oldstreet_chapel_lu_fell", level3::LuDied()),
      ThinkOf("obj_oldstreet_totem", "oldstreet_totem_fed", "use_coloredbone55"),
      ThinkOf("obj_oldstreet_post", "oldstreet_post_emptied", "get_stuffedboar"),
      While{"see_transformation2",
            {ThinkOf({"sky_left", "sky_right", "sun", "corn", "saloon_windows", "thorns"}),
             ThinkOf("obj_oldstreet_whole_sky", "oldstreet_sky"), ThinkOf({"signboard"}, "see_saloonsign"),
             ThinkOf("obj_oldstreet_ham_left", "shopdoor_ham"),
             ThinkOf("obj_oldstreet_ham_right", "shopdoor_ham"),
             InVain("protectivetalisman1", "obj_oldstreet_corn", "oldstreet_corn_glass"),
             InVain("sickle", "obj_oldstreet_thorns", "oldstreet_thorns_sickle")}},
      Look{{If("win_butcherstore", {ChangePicture("spr_oldstreet_shopdoor", "shopdoor-searched")})}},
      ThinkOf("obj_oldstreet_winch", "oldstreet_use_sign", "see_saloonsign"),
      While{"see_transformation2",
            {InVain("protectivetalisman1", "obj_oldstreet_chair", "oldstreet_chair_glass"),
             InVain("videocamera", "obj_oldstreet_chair", "oldstreet_chair_camera"),
             InVain("chargedrevolver", "obj_oldstreet_chair", "oldstreet_chair_revolver"),
             InVain("chargedrevolver", "obj_oldstreet_tower", "oldstreet_tower_revolver"),
             InVain("protectivetalisman1", "spr_oldstreet_zud_window", "oldstreet_zud_glass"),
             InVain("videocamera", "spr_oldstreet_zud_window", "oldstreet_zud_window_camera"),
             InVain("protectivetalisman1", "gmg_oldstreet_moviescene", "oldstreet_pit_glass",
                    Not("win_moviescene")),
             InVain("chargedrevolver", "obj_oldstreet_use_videocamera2", "oldstreet_chargedrevolver"),
             InVain({"protectivetalisman2", "protectivetalisman1"}, "obj_oldstreet_use_videocamera2",
                    "see_jaisfate")}},
      level3::Gifts("spr_oldstreet_back"),
  };
}
