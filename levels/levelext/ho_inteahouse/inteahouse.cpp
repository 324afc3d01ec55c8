// The teahouse of Tarry: those who wait for tomorrow, and do not look round. Two of their papers have to be read, the view
// that is missing in the sliding door has to be hung up, and a painted river has to be filled.
#include "game/content/gestures.h"
#include "game/content/seek.h"
#include "game/names.h"
#include "levels/levelext/levelext.h"

namespace {

std::string Sprite(const std::string& name) { return "spr_inteahouse_" + name; }

Task Find(const std::string& thing, const Names& behind = {}) {
  return {.name = thing, .object = Sprite("ho_" + thing), .behind = behind};
}

// Their words go dark with the click, before the list strikes them out.
std::vector<Task> Things() {
  constexpr Colour DARK{0.42, 0.45, 0.52};
  constexpr Numbered Word{"txt_int_taskpanel_task_"};
  std::vector<Task> things = {Find("bell"),
                              Find("flute"),
                              Find("hat"),
                              Find("lotus"),
                              Find("maple"),
                              Find("snake"),
                              Find("yin_yang"),
                              Find("butterfly", {"note_1"}),
                              Find("barrette", {"note_1"}),
                              Find("kite", {"note_2"}),
                              Find("boat", {"teapot_used"}),
                              Find("cave", {"scroll_used"})};
  for (std::size_t i = 0; i < things.size(); ++i) things[i].lasting = {Tint(Word(int(i) + 1), DARK, 0)};
  return things;
}

// It grows from where it lies to the middle of the screen.
Lid Sheet(int number) {
  const std::string name = "note_" + std::to_string(number), view = "obj_inteahouse_" + name;
  const std::string button = "obj_inteahouse_close_hnt";
  const auto grow = [&](double to) {
    constexpr double SECONDS = 0.3;
    return Together({Scale(view, to, SECONDS), Fade(button, to, SECONDS), Fade(Sprite("dark"), to, SECONDS)});
  };
  return {.name = name,
          .object = Sprite(name),
          .shut_by = {button, Sprite(name + "_big")},
          .opens = {PlaySound("aud_paper_open"), Enable(view), grow(1), Say("bbt_inteahouse_" + name)},
          .shuts = {PlaySound("aud_paper_close"), Disable(view), grow(0)},
          .covers = true};
}

// The village has been looking for its view since the fog came.
Handling HangUpView() {
  const std::string bare = "anm_inteahouse_hh_door", panel = "anm_inteahouse_use_scroll";
  const Step unrolls = InOrder({Fade(panel, 1, 0.1),
                                Together({Scale(Sprite("view"), 1, 1.2), Move(Sprite("rod"), {0, 192}, 1.2)}),
                                Fade(Sprite("ho_cave"), 1, 0.4)});
  return {.name = "scroll_used",
          .object = Sprite("scroll"),
          .onto = bare,
          .play = {PlaySound("aud_use_scroll_ho_inteahouse"), Hide(Sprite("scroll")), unrolls},
          .lasting = {unrolls, Delete(bare)},
          .wrong = {PlaySound("aud_hh_use_scroll_ho_inteahouse"), Shake(Sprite("bare"), 3)},
          .remarks_miss = false,
          .silent = true};
}

Handling FillRiver() {
  const std::string dry = "anm_inteahouse_hh_boat";
  const std::string pot = Sprite("pouring"), tea = Sprite("river"), boat = Sprite("ho_boat");
  const Step floats =
      Together({Fade(tea, 1, 1), Fade(Sprite("nut"), 0, 0.6), Fade(boat, 1, 0.8), Move(boat, {410, 573}, 1)});
  return {.name = "teapot_used",
          .object = Sprite("teapot"),
          .onto = dry,
          .play = {PlaySound("aud_use_teapot_ho_inteahouse"), Hide(Sprite("teapot")), Fade(pot, 1, 0.1),
                   Turn(pot, -0.7, 0.4), Fade(Sprite("stream"), 1, 0.2), floats,
                   Fade(Sprite("stream"), 0, 0.2), Turn(pot, 0, 0.3), Meanwhile({Fade(pot, 0, 0.4)})},
          .lasting = {floats, Delete(dry)},
          .wrong = {Rock(Sprite("nut"), 0.3)},
          .remarks_miss = false,
          .silent = true};
}

}  // namespace

Rows levelext::InTeahouse() {
  return {
      Ambience{"aud_inteahouse_env"},
      Exit{"rm_villagesquare"},
      Look{{Sway(Sprite("lamplight"), Track::ALPHA, 0.5, 1, 2.3),
            Sway(Sprite("smoke"), Track::SCALE, {1, 0.9}, {0.9, 1.1}, 3.1)}},
      Seek{.tasks = Things(),
           .handlings = {HangUpView(), FillRiver()},
           .lids = {Sheet(1), Sheet(2)},
           .marks_covered = false,
           .reward = "cavemodel"},
      FirmCursor{Sprite("note_1_big"), "CURSOR_DOWN"},
      FirmCursor{Sprite("note_2_big"), "CURSOR_DOWN"},
  };
}
