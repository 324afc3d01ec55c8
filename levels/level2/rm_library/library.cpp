// The library, a week after Olivia's death. Her list leads through the doctor's clockwork gifts to an old newspaper,
// and that to the book of legends.
#include "game/content/fittings.h"
#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/rows.h"
#include "game/level.h"
#include "game/phone/energy_gate.h"
#include "levels/level2/level2.h"
#include "levels/level2/rm_library/puzzles.h"

using level2::PAGE;

namespace {

// --- The computer

constexpr const char* ARROW = "spr_computer_win_interactive_arrow";
constexpr const char* PHONE = "spr_computer_phone";

Step Prompt(const std::string& object, const std::string& item) {
  return ChangePicture(object, item == "librarycard" ? "zz_computer/prompt" : "zz_computer/prompt-" + item);
}

Step LoadPage() {
  const std::string strip = "obj_computer_interactive_taskminipanel";
  return InOrder(
      {Show(PAGE), Hide(strip), Animate(PAGE, Track::SCALE, {{0, 0}, {0.3, 1}}), Fade(strip, 1, 0.3)});
}

Use Connect(const std::string& item) {
  const std::string picture = "spr_computer_" + item, complaint = "spr_computer_complaint";
  return {.item = item,
          .lies = picture,
          .wrong = {Prompt(complaint, item), Show(complaint),
                    Repeat(2, {Tint(complaint, {1, 0.7, 0.6}, 0.2), Tint(complaint, {1, 1, 1}, 0.3)}),
                    Hide(complaint)}};
}

Step RaisePhone() { return InOrder({Show(PHONE), Move(PHONE, {0, 10}, 0.3), Hide(ARROW)}); }

// He stands behind her in the phone's glass, and then comes out of it.
Steps Scare() {
  const std::string glass = "spr_computer_glass", face = "spr_computer_face";
  return {
      Wait(0.6),
      Animate(glass, Track::ALPHA, {{0.05, 1}, {0.12, 0}, {0.25, 0}, {0.3, 1}}),
      Wait(1.4),
      Together({Show(face), Show("spr_computer_dead"), Scale(face, 1.14, 0.12), Move(face, {0, -12}, 0.12)}),
      Together({Shake(face, 16, 0.8), Shake(PHONE, 10, 0.8)}),
      Together({Fade(face, 0, 0.15), Fade(PHONE, 0, 0.15)}),
      Wait(0.8),
  };
}

Rows Computer() {
  const std::string prompt = "spr_computer_prompt";
  return {
      Get{"cassiopeiaconstellation"},
      ThinkOf({"reminder", "mug"}),
      ThinkOf("obj_computer_monitor", "computer_card", Not("use_librarycard")),
      ThinkOf("obj_computer_monitor", "computer_lacks", Not({"use_wire", "use_filmreel"})),
      ThinkOf({"reader"}, Not("use_filmreel")),
      ThinkOf({"keyboard"}, Not("use_librarycard")),
      ThinkOf({"button"}, Not({"use_librarycard", "use_wire", "use_filmreel"})),
      ThinkOf("obj_computer_button", "computer_button_runs", {"use_librarycard", "use_wire", "use_filmreel"}),
      ThinkOf("spr_computer_margin", "computer_margin", {"win_newspaper", Not("get_booknumber")}),
      InVain("cattoy", "zz_computer", "computer_cattoy"),
      InVain({"librarycard", "filmreel", "wire"}, "obj_computer_monitor"),
      InAnyOrder{.rows = {Connect("librarycard"), Connect("wire"), Connect("filmreel")},
                 .lasting = {Show(PAGE), Hide(prompt)},
                 .after = {LoadPage()}},
      Look{{If({"use_librarycard", Not({"use_wire", "use_filmreel"})},
               {If("use_wire", {Prompt(prompt, "filmreel")}, {Prompt(prompt, "wire")})})}},
      Remark{
          .object = prompt,
          .when = Not({"use_librarycard", "use_wire", "use_filmreel"}),
          .play = {If(Not("use_librarycard"), {Say("bbt_computer_use_librarycard")},
                      {If("use_wire", {Say("bbt_computer_use_filmreel")}, {Say("bbt_computer_use_wire")})})}},
      level2::Newspaper(),
      Highlight{ARROW, std::string(ARROW) + "_add", 0},
      Get{.item = "booknumber",
          .area = ARROW,
          .needs = "win_newspaper",
          .play = {Say("bbt_computer_clk_arrow"), PlaySound("aud_clk_arrow_zz_computer"), RaisePhone(),
                   Wait(1.8)},
          .lasting = {RaisePhone()},
          .energy = "clk_interactive_arrow",
          .cursor = "CURSOR_HAND"},
      Due{.event = "see_scare2_1",
          .needs = "get_booknumber",
          .play = Scare(),
          .lasting = {Show("spr_computer_dead"), Delete(PHONE)},
          .after = {Say("bbt_computer_see_scare2_1")}},
  };
}

// --- The globe

// Unlike elsewhere, a click on one of its empty places costs energy.
struct Rattle {
  std::string name, until, part;

  void Install(Place& place) const {
    const Steps steps = {Say("bbt_globe_use_" + name), PlaySound("aud_hh_use_" + name + "_library"),
                         Shake(part, 3)};
    place.Mention(steps);
    place.Claim(
        "obj_globe_use_" + name, Not(until),
        [this, steps, &level = place.level] {
          if (level.energy.CheckEnergy("clk_" + name)) level.stage.Play(steps);
        },
        "CURSOR_USE");
  }
};

// The place of each bears the name of the other.
Use Constellation(const std::string& name, const std::string& other) {
  return {.item = name + "constellation",
          .place = "obj_globe_use_" + other + "constellation",
          .lies = "spr_globe_" + name,
          .thought = NONE};
}

Step CompleteZodiac() {
  return InOrder({Fade("spr_globe_zodiac_1", 1, 0.3), Fade("spr_globe_zodiac_2", 1, 0.3),
                  Fade("spr_globe_zodiac_3", 1, 0.3), Wait(0.3),
                  LiftLid("spr_globe_hatch", "spr_globe_flap")});
}

Rows Globe() {
  const Step opening = SwingDoors("obj_globe", 0.5);
  return {
      Note{.name = "sticker",
           .event = "clk_sticker",
           .opened = {Say("bbt_globe_clk_note")},
           .play = {AtLeisure({Wait(0.5)})},
           .lasting = {Delete("spr_globe_sticker"), Delete("spr_globe_sticker_big")},
           .opening_energy = "clk_stiker_open",
           .closing_energy = "clk_stiker_close",
           .goes_first = true},
      Get{.item = "sealedbox", .needs = "clk_sticker", .by_itself = true},
      InVain("cassiopeiaconstellation", "obj_globe_use_cassiopeiaconstellation", "globe_too_wide"),
      InVain("orionconstellation", "obj_globe_use_orionconstellation", "globe_too_tall"),
      InVain("filmreel", "obj_globe_use_astrologicalsign33", "globe_filmreel"),
      InVain("cattoy", "obj_globe_use_astrologicalsign33", "globe_filmreel"),
      InVain({"boxkey", "paperknife"}, "obj_globe_use_astrologicalsign33"),
      Rattle{"cassiopeiaconstellation", "use_orionconstellation", "obj_globe_right"},
      Rattle{"orionconstellation", "use_cassiopeiaconstellation", "obj_globe_left"},
      Rattle{"astrologicalsign33", "use_astrologicalsign33", "spr_globe_hatch"},
      InAnyOrder{.rows = {Constellation("cassiopeia", "orion"), Constellation("orion", "cassiopeia")},
                 .play = {Wait(0.4), PlaySound("aud_stars_open_secret_library"), opening},
                 .lasting = {opening},
                 .then = {Get{"griffinsign"}, Get{"feather"}}},
      Use{.item = "astrologicalsign33",
          .play = {Bring("astrologicalsign33", "spr_globe_zodiac_2"), CompleteZodiac()},
          .lasting = {CompleteZodiac()},
          .thought = NONE,
          .enters = Always()},
      While{"use_astrologicalsign33", {Get{"bonefinger"}, Get{"librarycard"}}},
  };
}

// --- The card drawers

constexpr const char* LIBRARIAN = "spr_drawerunit_librarianfigurine";
constexpr const char* SHUTTER = "spr_drawerunit_shutter";
constexpr const char* DRAWER = "spr_drawerunit_drawer";
constexpr const char* DUST = "spr_drawerunit_dust";

Step RollUp() { return Scale(SHUTTER, {1, 0.06}, 0.9); }

Steps SweepOutTheDust() {
  const std::string feather = "spr_drawerunit_feather";
  return {Fade(feather, 1, 0.2), Repeat(3, {Turn(feather, -0.4, 0.18), Turn(feather, 0.2, 0.18)}),
          Together({Move(DUST, {30, 110}, 0.4, Curve::EASE_IN), Fade(DUST, 0, 0.4), Fade(feather, 0, 0.4)})};
}

Step UnlockDrawer() {
  const std::string key = "spr_drawerunit_boxkey";
  return InOrder({Fade(key, 1, 0.3), Turn(key, 1.4, 0.6), Show("spr_drawerunit_tray"),
                  Together({Move(DRAWER, {0, 204}, 0.6), Scale(DRAWER, {1.06, 0.8}, 0.6)})});
}

Rows DrawerUnit() {
  return {
      Use{.item = "librarianfigurine",
          .lies = LIBRARIAN,
          .play = {Scale(LIBRARIAN, {-1, 1}, 0.4), Scale(LIBRARIAN, {1, 1}, 0.4), RollUp()},
          .lasting = {RollUp()},
          .wrong = {Shake(SHUTTER, 3)}},
      While{"use_librarianfigurine", {Get{"orionconstellation"}, Get{"chain"}}},
      Use{.item = "feather",
          .play = SweepOutTheDust(),
          .lasting = {Delete(DUST)},
          .wrong = {Shake(DRAWER, 3)}},
      InVain("paperknife", "obj_drawerunit_use_feather", "drawerunit_paperknife"),
      Use{.item = "boxkey",
          .needs = "use_feather",
          .too_early = {Refuse("bbt_drawerunit_boxkey"), Shake(DRAWER, 3)},
          .play = {UnlockDrawer()},
          .lasting = {UnlockDrawer()},
          .wrong = {Shake(DRAWER, 3)}},
      Get{.item = "astrologicalsign23", .needs = "use_boxkey", .adds = "astrologicalsign33"},
      Get{.item = "cattoy", .needs = "use_boxkey"},
      ThinkOf({"quiz", "cards"}),
      ThinkOf({"lost"}, "use_boxkey"),
  };
}

// --- The bookcase

constexpr const char* ANIMALS = "obj_bookracks_animals";

Steps DoorsHold() {
  return {Say("bbt_bookracks_use_chain"), PlaySound("aud_hh_use_chain_library"),
          Shake("obj_bookracks_doors", 3)};
}

Step OpenTheBook() {
  const std::string book = "spr_bookracks_book", spine = "spr_bookracks_spine";
  return InOrder(
      {Scale(spine, 1.25, 0.6), Hide(spine), Show(book), Scale(book, {1, 1}, 0.6, Curve::EASE_OUT)});
}

Rows BookRacks() {
  const Condition runs = {"use_griffinsign", "use_chain"};
  return {
      Get{"librarianfigurine"},
      InAnyOrder{
          .rows =
              {Use{.item = "griffinsign",
                   .lies = "spr_bookracks_griffinsign",
                   .thought = NONE,
                   .wrong = DoorsHold()},
               Use{.item = "chain", .lies = "spr_bookracks_chain", .thought = NONE, .wrong = DoorsHold()}},
          .lasting = {Tint(ANIMALS, {1, 1, 1}, 0)}},
      Remark{
          .object = "obj_bookracks_clk_door", .when = Not(runs), .play = DoorsHold(), .cursor = "CURSOR_USE"},
      level2::AnimalPlates(InOrder(
          {Fade(ANIMALS, 0, 0.5), PlaySound("aud_win_mg_zz_bookracks"), SwingDoors("spr_bookracks", 0.8)})),
      // Whoever wonders why an animal stays dark asks the animal.
      While{{runs, Not("win_animals")},
            {ThinkOf("spr_bookracks_animals_1", "bookracks_squirrel"),
             ThinkOf("spr_bookracks_animals_2", "bookracks_robin"),
             ThinkOf("spr_bookracks_animals_3", "bookracks_hedgehog"),
             ThinkOf("spr_bookracks_animals_4", "bookracks_otter"),
             ThinkOf("spr_bookracks_animals_5", "bookracks_heron"),
             ThinkOf("spr_bookracks_animals_6", "bookracks_owl")}},
      ThinkOf({"books", "clock"}, "win_animals"),
      ThinkOf({"title"}),
      Get{.item = "paperknife", .needs = "win_animals"},
      Get{.item = "astrologicalsign13", .needs = "win_animals", .adds = "astrologicalsign33"},
      Use{.item = "booknumber",
          .needs = "win_animals",
          .lies = "spr_bookracks_booknumber",
          .play = {Delete("obj_bookracks_use_booknumber"), Wait(0.3), OpenTheBook(), AtLeisure({Wait(2)})},
          .lasting = {OpenTheBook()},
          .after = {GoTo("rm_library")},
          .enters = Always()},
      ThinkOf("spr_bookracks_book", "bookracks_legends"),
      InVain({"paperknife", "boxkey", "librarycard"}, "obj_bookracks_use_booknumber"),
  };
}

// --- The reading room

constexpr const char* CAT = "spr_library_cat";
constexpr const char* TAIL = "spr_library_tail";
constexpr const char* MOUSE = "spr_library_cattoy";
constexpr const char* NOTE = "spr_library_note";
constexpr Vec ON_THE_FLOOR = {812, 590};

Step CatPlays() {
  return InOrder({Hide(TAIL), Show(MOUSE), ChangePicture(CAT, "cat-playing"), Move(CAT, ON_THE_FLOOR, 0)});
}

Steps LureTheCat() {
  return {PutDown("cattoy", MOUSE),
          Shake(MOUSE, 8, 0.7),
          Hide(TAIL),
          ChangePicture(CAT, "cat-leaping"),
          Move(CAT, {876, 484}, 0.25, Curve::EASE_OUT),
          Move(CAT, ON_THE_FLOOR, 0.3, Curve::EASE_IN),
          CatPlays()};
}

Rows Cat() {
  return {
      Look{{Sway(TAIL, Track::ANGLE, -0.12, 0.14, 2.6)}},
      Use{.item = "cattoy",
          .play = LureTheCat(),
          .lasting = {CatPlays()},
          .wrong = {Hide(TAIL), ChangePicture(CAT, "cat-hissing"), Shake(CAT, 2, 0.9),
                    ChangePicture(CAT, "cat"), Show(TAIL)}},
      Idle{.least = 1,
           .most = 3,
           .when = "use_cattoy",
           .play = {Move(CAT, {798, 590}, 0.12), Together({Shake(MOUSE, 6), Move(CAT, ON_THE_FLOOR, 0.4)})}},
      Get{.item = "astrologicalsign33", .needs = "use_cattoy", .adds = "astrologicalsign33"},
      Get{.item = "wire", .needs = "use_cattoy"},
      ThinkOf(CAT, "library_cat", "use_cattoy"),
      InVain({"feather", "paperknife", "filmreel", "chain"}, "obj_library_use_cattoy"),
      InVain("bonefinger", CAT, "library_bonefinger"),
  };
}

}  // namespace

Rows level2::Library() {
  return {
      Look{{Sway("spr_library_shafts", Track::ALPHA, 0.45, 0.8, 9)}},
      Due{.event = "opn_library", .after = {GiveTask("deadly_call"), Say("bbt_first_opn_library")}},
      Due{.needs = {"opn_library", Not("clk_notelibrary")},
          .play = {PlaySound("aud_clk_note_up"), Put(NOTE, {.y = 750}),
                   Move(NOTE, {-15, 180}, 0.6, Curve::EASE_OUT)}},
      Click{.event = "clk_notelibrary",
            .needs = "opn_library",
            .play = {PlaySound("aud_clk_note_dwn"), Move(NOTE, {-15, 750}, 0.5, Curve::EASE_IN)},
            .lasting = {Delete("obj_library_clk_notelibrary")},
            .after = {Say("bbt_library_note_close")},
            .energy = "clk_notelibrary2"},
      While{
          "clk_notelibrary",
          {Zone{.name = "computer", .rows = Computer()}, Zone{.name = "globe", .rows = Globe()},
           Zone{.name = "drawerunit", .rows = DrawerUnit()}, Zone{.name = "bookracks", .rows = BookRacks()}}},
      While{"clk_notelibrary", Cat()},
      // The finger is needed in the cemetery, from where no way leads back.
      Due{.needs = {"get_librarycard", Not("get_bonefinger")}, .play = {Take("get_bonefinger")}},
      InVain({"booknumber", "librarycard"}, "gzz_library_drawerunit"),
      InVain("booknumber", "gzz_library_computer", "computer_over"),
      ThinkOf({"portrait", "hospital", "shelves_left", "shelves_right", "sun", "quiet", "bats_left",
               "bats_right", "graves", "graves_right", "returned", "pumpkin", "stairs", "printer"},
              "clk_notelibrary"),
      Exit{.to = "ho_townlegend", .needs = "use_booknumber"},
      Exit{.to = "rm_cafe", .gate = NONE},
  };
}
