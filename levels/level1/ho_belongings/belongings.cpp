// Tess's luggage, strewn under the fallen pine: her own things, and what Grandfather gave her to deliver.
#include "game/content/fittings.h"
#include "game/content/misuse.h"
#include "game/content/seek.h"
#include "game/help/tutorial.h"
#include "game/level.h"
#include "levels/level1/ho_belongings/scare.h"
#include "levels/level1/level1.h"

namespace {

constexpr double FADE_SECONDS = 0.3;

std::string View(const std::string& note) { return "obj_belongings_field" + note; }
std::string Gate(const std::string& note) { return "spr_belongings_gate" + note; }
std::string Around(const std::string& note) { return "spr_belongings_field" + note + "_back"; }
std::string Button(const std::string& note) { return "spr_belongings_field" + note + "_close"; }

// The photograph, "4", and the diary, "5".
Lid CloseView(const std::string& note, const std::string& sound) {
  return {.name = "note" + note,
          .object = Gate(note),
          .shut_by = {Button(note), Around(note)},
          .opens = {Say("bbt_belongings_box_" + note + "_open"), PlaySound(sound),
                    Fade(View(note), 1, FADE_SECONDS), Enable(View(note))},
          .shuts = {Disable(View(note)), Fade(View(note), 0, FADE_SECONDS)},
          .covers = true,
          .stays = true};
}

// A close view has its cursors in every game mode, and its button glows under the pointer.
While PointersOf(const std::string& note) {
  return {{},
          {FirmCursor{Gate(note), "CURSOR_LOUPE"}, FirmCursor{Around(note), "CURSOR_DOWN"},
           FirmCursor{Button(note), "CURSOR_HAND"}, Highlight{Button(note), Button(note) + "_focus"}}};
}

Lid Backpack() {
  const std::string flap = "spr_belongings_closed_backpack", inside = "obj_belongings_inside";
  return {.name = "backpack",
          .object = flap,
          .shut_by = {"spr_belongings_opened_backpack"},
          .opens = {PlaySound("aud_clk_cloth1_ho_belongings"), Show(inside), Hide(flap)},
          .shuts = {PlaySound("aud_clk_cloth2_ho_belongings"), Show(flap), Hide(inside)},
          .stays = true};
}

Handling RingOpensCase() {
  const std::string lid = "spr_belongings_lid", ring = "spr_belongings_lid_ring";
  const Step opens = InOrder({Fade(ring, 1, 0.2), Turn(ring, 6.14, 0.7),
                              Together({Move(lid, {852, 612}, 0.7), Turn(lid, 0.3, 0.7)})});
  return {.name = "use_ring",
          .object = "spr_belongings_obj_ring",
          .onto = "obj_belongings_obj_ring_use",
          .play = {Hide("spr_belongings_obj_ring"), PlaySound("aud_use_ring_penal_ho_belongings"), opens},
          .lasting = {opens},
          .after = {Say("bbt_belongings_box_1_open")},
          .wrong = {Say("bbt_belongings_clk_cosmetics"), PlaySound("aud_hh_use_ring_penal_ho_belongings"),
                    Shake(lid, 3)}};
}

}  // namespace

Rows level1::Belongings() {
  return {
      Ambience{"aud_belongings_env"},
      Exit{"rm_mountaintrail"},
      Look{{Sway("spr_belongings_sun1", Track::ALPHA, 0.5, 1, 5),
            Sway("spr_belongings_sun2", Track::ALPHA, 1, 0.5, 7)}},
      PointersOf("4"),
      PointersOf("5"),
      Seek{.tasks = {{"obj1"},
                     {.name = "obj2", .behind = {"use_ring"}},
                     {.name = "obj3", .behind = {"use_ring"}},
                     {.name = "obj4", .behind = {"note4"}},
                     {.name = "obj5", .behind = {"note5"}},
                     {.name = "obj6", .behind = {"backpack"}},
                     {.name = "obj7", .behind = {"backpack"}},
                     {"obj8"},
                     {"obj9"},
                     {"obj10"},
                     {.name = "obj11", .behind = {"backpack"}},
                     {"obj12"}},
           .handlings = {{.name = "enter", .play = {ShowTutorial(Tutorial::SEARCH)}}, RingOpensCase()},
           .lids = {CloseView("4", "aud_clk_paperlft_ho_belongings"),
                    CloseView("5", "aud_clk_bookrght_ho_belongings"), Backpack()},
           .rests = BelongingsScare::IsDue(),
           .clues = BelongingsScare::Circles(),
           .reward = "claspknife"},
      ThinkOf({"letter"}, Not(BelongingsScare::IsDue())),
      Own<BelongingsScare>(),
  };
}
