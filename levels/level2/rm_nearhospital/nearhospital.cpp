// The grounds of the hospital. The car and the doctor's bag give a key and a torch for the door; what Kayla brings back
// from inside opens the rest, and at last the memorial.
#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/rows.h"
#include "levels/level2/level2.h"
#include "levels/level2/rm_nearhospital/mosaic.h"

namespace {

// --- The door

Step BothLeaves(const std::function<Step(const std::string& leaf)>& step) {
  return Together({step("spr_hospitaldoor_left"), step("spr_hospitaldoor_right")});
}

Step OpenDoor() { return SwingDoors("spr_hospitaldoor", 1); }

Use TurnKey(const std::string& key) {
  const std::string in_lock = "spr_hospitaldoor_" + key;
  const Step turn = InOrder({Show(in_lock), Turn(in_lock, 0.9, 0.4), Turn(in_lock, 0, 0.3)});
  return {.item = key,
          .place = "obj_hospitaldoor_use_key",
          .play = {Take("get_glasscutter"), Bring(key, in_lock), turn},
          .lasting = {Show(in_lock)},
          .wrong = {BothLeaves([](const std::string& leaf) { return Shake(leaf, 2); })}};
}

Rows Door() {
  const std::string torch = "spr_hospitaldoor_flashlight", hall = "spr_hospitaldoor_hall";
  return {
      Get{.item = "glasscutter", .free = true},
      InAnyOrder{.rows = {TurnKey("bronzekey"), TurnKey("silverkey")},
                 .play = {PlaySound("aud_open_doors_nearhospital"), OpenDoor()},
                 .lasting = {OpenDoor()},
                 .then = {Use{.item = "flashlight",
                              .play = {Fade(torch, 1, 0.4),
                                       Animate(hall, Track::ALPHA, {{0.1, 0.8}, {0.2, 0.3}, {0.5, 1}}),
                                       Wait(0.8), Fade(torch, 0, 0.4)},
                              .lasting = {Show(hall)},
                              .enters = Always()}}},
      ThinkOf({"bell", "chain_left", "chain_right", "cone"}),
      ThinkOf({"glass"}, Not({"use_bronzekey", "use_silverkey"})),
      ThinkOf("obj_hospitaldoor_danger", "nearhospital_danger"),
      ThinkOf("obj_hospitaldoor_number", "nearhospital_number"),
      InVain("caduceusamulet", "obj_hospitaldoor_use_key", "hospitaldoor_caduceusamulet"),
      InVain("damagedpowerbank", "obj_hospitaldoor_bell", "hospitaldoor_damagedpowerbank"),
      InVain("glasscutter", "obj_hospitaldoor_glass", "hospitaldoor_glasscutter"),
  };
}

// --- The nurse's car

constexpr const char* CAR_DOOR = "spr_oldcar_door";
constexpr const char* LID = "spr_oldcar_lid";

Step OpenCar() { return SwingDoor(CAR_DOOR, "spr_oldcar_door_open", 0.8, 0.6); }

Steps CutTheWindow() {
  const std::string compass = "obj_oldcar_compass";
  return {
      Fade(compass, 1, 0.2),
      Together({Turn(compass, 6.283, 1, Curve::LINEAR), Animate("spr_oldcar_cut", Track::SWEEP, {{1, 1}})}),
      Fade(compass, 0, 0.5), OpenCar()};
}

Step OpenBox() {
  return InOrder({Together({Move(LID, {32, -34}, 0.3), Fade(LID, 0, 0.3)}),
                  Scale("spr_oldcar_lid_open", {1, 1}, 0.5, Curve::EASE_OUT)});
}

Use StandInNiche(const std::string& figurine) {
  const std::string standing = "spr_oldcar_" + figurine;
  return {.item = figurine,
          .place = "obj_oldcar_use_figurine",
          .play = {Bring(figurine, standing), Show(standing)},
          .lasting = {Show(standing)},
          .wrong = {Shake(LID, 3)},
          .enters = Always()};
}

Rows Car() {
  return {
      Use{.item = "glasscutter",
          .play = CutTheWindow(),
          .lasting = {OpenCar()},
          .wrong = {Shake(CAR_DOOR, 2)}},
      Look{{Sway("spr_oldcar_caduceusamulet", Track::ANGLE, -0.05, 0.05, 2.6)}},
      While{"use_glasscutter",
            {Get{"caduceusamulet"}, Get{"damagedpowerbank"},
             InAnyOrder{
                 .rows = {StandInNiche("doctorfigurine"), StandInNiche("nursefigurine")},
                 .play = {PlaySound("aud_box_open_zz_oldcar"),
                          Together({OpenBox(),
                                    InOrder({Wait(0.4), Together({Fade("spr_oldcar_mosaicpart44", 1, 0.4),
                                                                  Fade("spr_oldcar_codewheel", 1, 0.4)})})})},
                 .lasting = {OpenBox()},
                 .then = {Get{.item = "mosaicpart44", .adds = "mosaicpart44"}, Get{"codewheel"}}}}},
      ThinkOf({"permit"}, "use_glasscutter"),
      InVain("damagedpowerbank", "zz_oldcar", "oldcar_damagedpowerbank_again"),
      InVain("caduceusamulet", "obj_oldcar_use_figurine", "oldcar_caduceusamulet", "use_glasscutter"),
      InVain("bronzekey", "obj_oldcar_use_glasscutter", "oldcar_key"),
  };
}

// --- The doctor's bag

constexpr const char* BAG = "spr_abandoneditems_front";
constexpr const char* THREADS = "spr_abandoneditems_threads";

Step OpenBag() { return LiftLid(BAG, "spr_abandoneditems_flap"); }

Steps CutTheThreads() {
  const std::string scalpel = "spr_abandoneditems_scalpel";
  return {Fade(scalpel, 1, 0.25), Move(scalpel, {60, 130}, 0.9), Meanwhile({Fade(scalpel, 0, 0.3)})};
}

Rows Bag() {
  const std::string amulet = "spr_abandoneditems_amulet";
  return {
      Get{.item = "mosaicpart24", .adds = "mosaicpart44"},
      Use{.item = "caduceusamulet",
          .play = {Bring("caduceusamulet", amulet), Show(amulet), Wait(0.5), OpenBag()},
          .lasting = {OpenBag()},
          .wrong = {Shake(BAG, 3)}},
      While{"use_caduceusamulet",
            {Get{"silverkey"}, Get{"bandaid"},
             Use{.item = "scalpel",
                 .play = CutTheThreads(),
                 .lasting = {ChangePicture(THREADS, "zz_abandoneditems/threads-cut")},
                 .wrong = {Shake(THREADS, 2)},
                 .enters = Always()}}},
      Get{.item = "nursefigurine", .needs = "use_scalpel"},
      ThinkOf({"rope", "flask", "cap"}),
      ThinkOf({"bottles"}, "use_caduceusamulet"),
      InVain("bronzekey", "obj_abandoneditems_use_caduceusamulet", "abandoneditems_key"),
      InVain("glasscutter", "obj_abandoneditems_use_caduceusamulet", "abandoneditems_glasscutter"),
  };
}

// --- The memorial

Step LostRings(const std::function<Step(const std::string& ring)>& step) {
  Steps steps;
  for (const std::string number : {"1", "2", "3", "4"}) steps.push_back(step("spr_memorial_item_" + number));
  return InOrder(steps);
}

Rows Memorial() {
  const Step lay_rings = LostRings([](const std::string& ring) { return Fade(ring, 1, 0.25); });
  const Step take_rings = LostRings([](const std::string& ring) { return Hide(ring); });
  return {
      Get{"folder"},
      Look{{If("use_mosaicpart44", {lay_rings}, {take_rings})}},
      Use{.item = "mosaicpart44",
          .play = {TakeAtCost("get_folder"), Bring("mosaicpart44", "obj_memorial_mmg"), lay_rings},
          .wrong = {Shake("obj_memorial_mmg", 2)},
          .enters = Always()},
      level2::MemorialMosaic(SwingDoors("spr_memorial", 0.6)),
      While{"win_mosaic", {Get{"hint"}, Get{"powder"}}},
      ThinkOf({"doors"}, Not("win_mosaic")),
      ThinkOf({"plate", "title", "lantern"}),
      InVain("bronzekey", "zz_memorial", "memorial_key", Not("win_mosaic")),
      InVain("silverkey", "zz_memorial", "memorial_key", Not("win_mosaic")),
      InVain("codewheel", "zz_memorial", "memorial_codewheel", Not("win_mosaic")),
  };
}

// --- The grounds themselves

Get PhoneGoesFlat() {
  const std::string arm = "obj_nearhospital_hand", hand = "spr_nearhospital_hand";
  const Step off = ChangePicture(hand, "hand-off");
  return {.item = "dischargedphone",
          .needs = "opn_nearhospital",
          .play = {PlaySound("aud_battery_nearhospital"), Move(arm, {512, 380}, 0.6, Curve::EASE_OUT),
                   Repeat(2, {Wait(0.18), off, Wait(0.12), ChangePicture(hand, "hand")}), off, Wait(0.32),
                   Show("spr_nearhospital_dischargedphone")},
          .lasting = {Hide(hand)},
          .after = {Move(arm, {512, 1050}, 0.5, Curve::EASE_IN), Say("bbt_first_opn_nearhospital")},
          .by_itself = true};
}

Idle LampFlickers() {
  return {.least = 4,
          .most = 11,
          .play = {PlaySound("aud_lamp_nearhospital"),
                   Animate("spr_nearhospital_lamp", Track::ALPHA,
                           {{0.06, 0.2}, {0.14, 0.9}, {0.2, 0.3}, {0.6, 1}})}};
}

}  // namespace

Rows level2::NearHospital() {
  const std::string threshold = "spr_nearhospital_transition_to_inhospital";
  return {
      Due{.event = "opn_nearhospital",
          .after = {Meanwhile({GiveTask("way_to_hospital")}), Take("get_dischargedphone")}},
      PhoneGoesFlat(),
      LampFlickers(),
      Zone{.name = "hospitaldoor", .rows = Door()},
      Zone{.name = "oldcar", .rows = Car()},
      Zone{.name = "abandoneditems", .rows = Bag()},
      Zone{.name = "memorial", .rows = Memorial()},
      ThinkOf({"clock", "sign", "window", "number", "notice", "town", "ambulances", "streetlamp", "letters",
               "danger"}),
      InVain("glasscutter", "obj_nearhospital_window", "nearhospital_glasscutter"),
      InVain("solvent", "obj_nearhospital_number", "nearhospital_solvent"),
      InVain("jack", "gzz_nearhospital_oldcar", "oldcar_jack"),
      Look{{If({"use_flashlight", Not("win_corridors")}, {Show(threshold)}, {Hide(threshold)})}},
      Exit{.to = "mg_corridors", .needs = "use_flashlight", .until = "win_corridors"},
      Exit{.to = "rm_inhospital", .needs = "win_corridors", .glows = false},
      Exit{.to = "rm_cafe", .gate = NONE},
  };
}
