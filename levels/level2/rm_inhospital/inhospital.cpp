// The theatre's landing, dark but for its lamp and Kayla's torch. The doctor's cart and her dummy give up what it takes
// to force the lift doors and climb down to the caller.
#include <algorithm>

#include "engine/engine.h"
#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/rows.h"
#include "game/level.h"
#include "levels/level2/level2.h"

namespace {

// --- The cart

constexpr const char* DOOR = "obj_cart_door";
constexpr const char* BRUSH = "spr_cart_brush";
constexpr const char* POWDER = "spr_cart_powder";
constexpr const char* SHEETS = "spr_cart_sheets";

Step OpenCart() { return InOrder({Hide(BRUSH), Hide(POWDER), SwingDoor(DOOR, "spr_cart_door_open")}); }

Step PressKey(int number) {
  return InOrder({Put("spr_cart_press", {.x = 58 + (number - 1) % 3 * 32, .y = number > 3 ? 14 : -18}),
                  PlaySound("aud_cart_key"), Flash("spr_cart_press", 0.4), Wait(0.3)});
}

Steps DustTheKeys() {
  return {Move(BRUSH, {-10, -156}, 0.3),
          Move(BRUSH, {30, -14}, 0.4),
          PlaySound("aud_cart_dusting"),
          Together({Repeat(3, {Move(BRUSH, {80, 14}, 0.18), Move(BRUSH, {30, -14}, 0.18)}),
                    Fade("spr_cart_prints", 1, 1.1)}),
          Fade(BRUSH, 0, 0.3),
          InOrder({PressKey(2), PressKey(3), PressKey(5), PressKey(2)}),
          PlaySound("aud_cart_opens"),
          OpenCart()};
}

// It waits on top of the cart for the other one. For the brush alone nobody has to wait.
Use LayOut(const std::string& item) {
  const std::string laid = "spr_cart_" + item;
  const Step appears = FadeSoftly(laid, 1, 0.2);
  const Condition at_leisure = item == "brush" ? Not("use_powder") : Never();
  return {.item = item,
          .play = {If(at_leisure, {AtLeisure({appears})}, {appears})},
          .lasting = {Show(laid)},
          .wrong = {Shake(DOOR, 3)}};
}

Steps KnotTheSheets() {
  return {Repeat(2, {Scale(SHEETS, {1.1, 0.6}, 0.25), Scale(SHEETS, {0.8, 0.9}, 0.25)}),
          Together({Scale(SHEETS, 0.4, 0.5), Fade(SHEETS, 0, 0.5), Fade("spr_cart_bedsheetrope", 1, 0.5)})};
}

Rows Cart() {
  return {
      Get{"solvent"},
      InAnyOrder{.rows = {LayOut("brush"), LayOut("powder")},
                 .play = DustTheKeys(),
                 .lasting = {OpenCart()},
                 .then = {Note{.name = "letter",
                               .event = "clk_cartnote",
                               .needs = Not("clk_bedsheetrope"),
                               .opened = {Say("bbt_cart_clk_note")},
                               .lasting = {Put("spr_cart_letter", {.x = -84})},
                               .closed = {Say("bbt_cart_after_clk_note")},
                               .goes_first = true}}},
      Get{.item = "plasticheart", .needs = "clk_cartnote"},
      Click{.event = "clk_bedsheetrope",
            .object = SHEETS,
            .needs = "get_plasticheart",
            .play = KnotTheSheets(),
            .lasting = {Delete(SHEETS)},
            .free = true},
      Get{.item = "bedsheetrope", .needs = "clk_bedsheetrope"},
      ThinkOf({"bottle"}),
      ThinkOf(SHEETS, "cart_sheets", {"use_brush", "use_powder", Not("get_plasticheart")}),
  };
}

// --- The dummy in the chair

constexpr const char* PAINT = "spr_chairwithbelts_paint";
constexpr const char* HEART = "spr_chairwithbelts_heart";
constexpr const char* ARM = "spr_chairwithbelts_arm";

Steps StripThePaint() {
  const std::string can = "spr_chairwithbelts_solvent";
  return {Fade(can, 1, 0.2), Turn(can, -1.3, 0.4),
          Together({Move(can, {-230, -180}, 1.3), Fade(PAINT, 0, 1.3)}), Fade(can, 0, 0.3)};
}

Step LetGo() { return Turn(ARM, -1.25, 0.7); }

Step Beat() { return Animate(HEART, Track::SCALE, {{0.12, 1.14}, {0.4, 1}, {0.95, 1}}); }

Rows ChairWithBelts() {
  return {
      Get{.item = "mosaicpart34", .adds = "mosaicpart44"},
      Get{"scalpel"},
      Use{.item = "solvent", .play = StripThePaint(), .lasting = {Delete(PAINT)}, .wrong = {Shake(PAINT, 2)}},
      Use{.item = "plasticheart",
          .play = {Bring("plasticheart", HEART), Fade(HEART, 1, 0.25), Repeat(2, {Beat()}), LetGo()},
          .lasting = {Show(HEART), LetGo()},
          .wrong = {Together({Shake("spr_chairwithbelts_jack", 4), Shake(ARM, 2)})}},
      Get{.item = "jack", .needs = "use_plasticheart"},
      ThinkOf({"dummy"}, Not("use_plasticheart")),
      ThinkOf("obj_chairwithbelts_use_solvent", "chairwithbelts_scratches", "use_solvent"),
  };
}

// --- The lift

constexpr const char* JACK = "spr_elevatorshaft_jack";

// By so many of the three turns that the jack takes.
Step PartDoors(int turns) {
  const double x = 62 + turns * 19;
  return Together({Move("spr_elevatorshaft_left", {-x, 0}, 0.6), Move("spr_elevatorshaft_right", {x, 0}, 0.6),
                   Scale(JACK, {0.25 + turns * 0.25, 1}, 0.6)});
}

Step LowerRope() { return Scale("spr_elevatorshaft_rope", {1, 1.15}, 0.8, Curve::EASE_IN); }

Rows ElevatorShaft() {
  return {
      Get{"doctorfigurine"},
      Use{.item = "jack",
          .play = {Bring("jack", JACK), Fade(JACK, 1, 0.2), PartDoors(1), PartDoors(2), PartDoors(3)},
          .lasting = {Show(JACK), PartDoors(3)},
          .wrong = {Shake("obj_elevatorshaft_doors", 2)}},
      Use{.item = "bedsheetrope",
          .needs = "use_jack",
          .play = {Bring("bedsheetrope", JACK), LowerRope()},
          .lasting = {LowerRope()},
          .after = {GoTo("ho_inshaft")}},
      ThinkOf({"sign", "buttons", "dial", "extinguisher"}),
      ThinkOf("obj_elevatorshaft_calendar", "inhospital_calendar"),
      ThinkOf("obj_elevatorshaft_phone", "inhospital_phone"),
      ThinkOf("obj_elevatorshaft_cupboard", "inhospital_cupboard"),
  };
}

// --- The landing itself

// The darkness has a hole, which goes after the pointer once the Watchman has gone.
struct Flashlight {
  void Install(Place& place) const {
    constexpr const char *DARKNESS = "anm_inhospital_flashlight", *TIMER = "tmr_inhospital_flashlight";
    place.Watch("opn_inhospital", [&level = place.level](bool follows) {
      if (!follows) return;
      level.scene.Create(TIMER, Kind::TIMER, Scene::LEVEL);  // also while a close-up lies over the landing
      level.scene.RepeatTimer(TIMER, 0.05, [&level] {
        const Vec at = level.engine.input.Cursor();
        const double margin = level.engine.Margin();
        level.scene.Set(DARKNESS,
                        {.x = std::clamp(at.x, -margin, 1024 + margin), .y = std::clamp(at.y, 0.0, 768.0)});
      });
    });
  }
};

// It leaves the theatre in the dark for a moment.
Idle LampFlickers() {
  return {.least = 5,
          .most = 14,
          .play = {PlaySound("aud_lamp_inhospital"),
                   Animate("spr_inhospital_flicker", Track::ALPHA,
                           {{0.05, 0.7}, {0.12, 0.1}, {0.17, 0.9}, {0.34, 0.9}, {0.7, 0}})}};
}

Step WatchmanRises() {
  const std::string ghost = "spr_inhospital_ghost", face = ghost + "_face", mist = ghost + "_mist";
  return InOrder({PlaySound("aud_scr_rm_inhospital"), Fade(mist, 1, 0.5),
                  Together({Fade(ghost, 1, 1), Move(ghost, {-20, 300}, 2, Curve::EASE_OUT)}), Wait(0.5),
                  Together({Fade(ghost, 0, 0.1), Fade(mist, 0, 0.6), Shake("rm_inhospital", 12, 0.6),
                            Animate(face, Track::SCALE, {{0, 0.3}, {0.15, 1, Curve::EASE_IN}, {0.9, 1.25}}),
                            Animate(face, Track::ALPHA, {{0.06, 1}, {0.6, 1}, {0.9, 0}})})});
}

}  // namespace

Rows level2::InHospital() {
  return {
      Flashlight(),
      LampFlickers(),
      Look{{Sway("spr_inhospital_slats", Track::ALPHA, 0.7, 1, 2.6),
            Sway("spr_inhospital_ringing", Track::ALPHA, 0.1, 1, 1.1),
            Sway("spr_elevatorshaft_ringing", Track::ALPHA, 0.1, 1, 1.1)}},
      Due{.event = "opn_inhospital",
          .needs = "win_corridors",
          .play = {WatchmanRises()},
          .after = {GiveTask("secret_calls"), Say("bbt_first_opn_inhospital")}},
      While{"opn_inhospital",
            {Zone{.name = "cart", .rows = Cart()}, Zone{.name = "chairwithbelts", .rows = ChairWithBelts()},
             Zone{.name = "elevatorshaft", .rows = ElevatorShaft()}}},
      ThinkOf({"phone", "desk", "theatre", "calendar", "xray", "footprints", "cupboard", "drip", "boards",
               "boxes", "books"},
              "opn_inhospital"),
      ThinkOf("obj_inhospital_dial", "elevatorshaft_dial", "opn_inhospital"),
      Exit{"rm_nearhospital"},
      // It never shuts: in a chapter that is played again, this is the way back to the bar.
      Exit{.to = "ho_inshaft", .needs = "use_bedsheetrope", .until = Never()},
  };
}
