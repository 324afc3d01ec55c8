// Where a new game begins. Dr. Amsel asks a question, hands over the patient card, and brings out her box of fears;
// when four of them are left, she sends the player out into the rain.
#include "game/content/director.h"
#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/rows.h"
#include "game/help/tutorial.h"
#include "game/level.h"
#include "game/phone/energy_gate.h"
#include "game/play/notes.h"
#include "game/player/progress.h"
#include "levels/bar/bar.h"
#include "levels/bar/rm_therapistoffice/phobia_cards.h"

namespace {

constexpr const char* DOCTOR = "obj_therapistoffice_therapist";
constexpr const char* REACHING = "anm_therapistoffice_therapist_put_box";
constexpr const char* BOX = "obj_therapistoffice_clk_box";
constexpr const char* CARD = "spr_therapistoffice_card";
constexpr const char* SECOND_CLICK = "clk_dlg_therapist_after_card";
constexpr int QUESTION_PAGE = 1, CARD_PAGE = 3;  // of the tutorial

// It can be read until the box is open, and counts as read as soon as it lies before the player.
class PatientCard : public Actor {
 public:
  explicit PatientCard(Place& place) : Actor(place) {
    place.Add(
        {"clk_card", "clk_dlg_therapist", {Put(CARD, {.x = 117, .y = -8})}, HintRecord{.use_place = CARD}});
    place.Claim(
        CARD, {"clk_dlg_therapist", Not("clk_box")}, [this] { TakeUp(); }, "CURSOR_LOUPE");
    OnPress(std::string(CARD) + "_big", [this] { PutDown(); });
    place.Mention({take_up_, thought_, put_down_});
  }

 private:
  void TakeUp() {
    if (!level.energy.PayFor("clk_card", "clk_card")) return;
    level.stage.PlayBeside({take_up_, thought_});
    level.notes.NoteFade(true, CARD, [this] { level.director.Finish("clk_card"); });
  }

  // It costs energy, too.
  void PutDown() {
    if (!level.energy.PayFor("clk_card", "clk_card_big")) return;
    level.stage.PlayBeside({put_down_});
    level.notes.NoteFade(false, CARD);
  }

  const Step take_up_ = PlaySound("aud_clk_paper_on_therapistoffice");
  const Step thought_ = Say("bbt_therapistoffice_after_clk_card");
  const Step put_down_ = PlaySound("aud_clk_paper_off_therapistoffice");
};

// After the film the first click on her only asks whether the player wants to be shown how to play.
class Offer : public Actor {
 public:
  explicit Offer(Place& place) : Actor(place) {
    const Condition is_made([this](Level&) { return saw_film_ && level.tutorial.IsWanted(QUESTION_PAGE); });
    place.Claim(
        "obj_therapistoffice_clk_therapist", {"see_intro1", Not("clk_dlg_therapist"), is_made},
        [this] { level.tutorial.TutorialShow(QUESTION_PAGE); }, "CURSOR_DIALOG_CHARACTER");
  }

 private:
  void PreOpen() override { saw_film_ = !level.progress.IsEventDone("see_intro1"); }

  bool saw_film_ = false;
};

Step Talk(const std::string& part = "", const std::map<std::string, Steps>& acts = {}) {
  return Converse("therapist",
                  {.event = NONE, .figure = DOCTOR, .place = part, .acts = acts, .bright = true});
}

Steps BringOutBox() {
  return {
      PlaySound("aud_therapist_box_therapistoffice"),
      Fade(REACHING, 1, 0.25),
      Together({Fade(DOCTOR, 0, 0.15), Fade(BOX, 1, 0.25)}),
      Move(BOX, {714, 508}, 0.35, Curve::EASE_IN),
      Together({Move(BOX, {709, 550}, 0.6), Scale(BOX, 1, 0.6)}),
      Fade(DOCTOR, 1, 0.25),
      Fade(REACHING, 0, 0.15),
  };
}

// The lid is seen from above until it stands on edge, and then from within.
Steps OpenBox() {
  return {Scale("spr_therapistoffice_box_lid", Vec{1, 0}, 0.3, Curve::EASE_IN),
          Scale("spr_therapistoffice_box_lining", Vec{1, 1}, 0.4, Curve::EASE_OUT)};
}

// The moth tries the pane, higher and higher, and drops back.
Steps Flutter() {
  const std::string moth = "spr_therapistoffice_moth";
  const Step beat = Animate(moth, Track::SCALE, {{0.06, Vec{0.35, 1}}, {0.12, Vec{1, 1}}});
  return {Together({Repeat(20, {beat}), Animate(moth, Track::XY,
                                                {{0.5, Vec{84, 196}, Curve::EASE_IN_OUT},
                                                 {0.9, Vec{46, 184}, Curve::EASE_IN_OUT},
                                                 {1.5, Vec{76, 122}, Curve::EASE_IN_OUT},
                                                 {2.4, Vec{60, 230}, Curve::EASE_IN_OUT}})})};
}

// What there is to see while she waits. Her box has all attention for itself.
While LookAround() {
  return {{"see_intro1", Not("clk_box")},
          {ThinkOf({"phone", "moth", "jetty", "blot", "clock", "scarf", "books", "bust", "globe", "plant",
                    "ink", "metronome", "lamp", "tea", "chair", "curtain", "couch"}),
           ThinkOf({"card_unread"}, Not("clk_dlg_therapist"))}};
}

}  // namespace

Rows bar::TherapistOffice() {
  // Whoever skips what she says of her box is not pointed to it, and she brings it out only when her words have gone.
  const Passing heard_her_out, box_is_out;
  const Step bring_out_box = Meanwhile({InOrder(BringOutBox()), box_is_out.Begins()});
  return {
      Look{{Sway("spr_therapistoffice_pendulum", Track::ANGLE, -0.12, 0.12, 2),
            Sway("spr_therapistoffice_phone_light", Track::ALPHA, 0.1, 1, 2.6)}},
      Idle{2.5, 6, {}, {Together({Blink(DOCTOR), Blink(REACHING)})}},
      Idle{5, 11, {}, Flutter()},

      Visit{.begins = {If(Not("see_intro1"), {HideHud()})}},
      Due{.event = "see_intro1",
          .play = {PlayFilm("vid_therapistoffice_intro1", {.voice = "voc/aud_see_intro_1_voc"}), ShowHud(),
                   PlayMusic()},
          .lasting = {Delete("spr_therapistoffice_dark"), Delete("vid_therapistoffice_intro1")},
          .after = {Say("bbt_therapistoffice_first")}},
      Own<Offer>(),
      Click{.event = "clk_dlg_therapist",
            .object = "obj_therapistoffice_clk_therapist",
            .needs = "see_intro1",
            .after = {GiveTask("see_therapist"),
                      Talk("", {{"show_card", {Meanwhile({ShowTutorial(CARD_PAGE)})}}})},
            .cursor = "CURSOR_DIALOG_CHARACTER"},

      Own<PatientCard>(),
      Remark{.object = "obj_therapistoffice_to_clk_card",
             .when = {"clk_dlg_therapist", Not("clk_card")},
             .play = {Say("bbt_therapistoffice_before_clk_card")},
             .cursor = "CURSOR_DEFAULT"},
      Click{.event = "clk_therapist_after_card",
            .needs = "clk_card",
            .on_entry = true,
            .cursor = "CURSOR_DIALOG_CHARACTER",
            .energy = SECOND_CLICK},
      // Whoever leaves with the box shut hears her again.
      Due{.needs = {"clk_therapist_after_card", Not("clk_box")},
          .play = {Talk("box", {{"hear_her_out", {heard_her_out.Begins(), bring_out_box}}}),
                   If(heard_her_out, {}, {bring_out_box})}},

      // It stays shut until it stands there.
      Remark{.object = "obj_therapistoffice_clk_box_input",
             .when = {"clk_therapist_after_card", Not("clk_box"), Not(box_is_out)},
             .play = {If(heard_her_out, {Say("bbt_therapistoffice_before_clk_box")})}},
      Click{.event = "clk_box",
            .object = "obj_therapistoffice_clk_box_input",
            .needs = "clk_therapist_after_card",
            .play = {PlaySound("aud_opn_box_therapistoffice"), InOrder(OpenBox()), Wait(0.3)},
            .lasting = {Put(BOX, {.x = 709, .y = 550, .scale = 1, .alp = 1}), InOrder(OpenBox())},
            .after = {Say("bbt_therapistoffice_wrong_clk_box")}},
      Remark{.object = "obj_therapistoffice_to_clk_box",
             .when = {"clk_therapist_after_card", Not("clk_box"), heard_her_out},
             .play = {Say("bbt_therapistoffice_before_clk_box")},
             .cursor = "CURSOR_DEFAULT"},
      LookAround(),
      PhobiaCards({Begin("dlg_therapist")}),
      // Whoever leaves during her last words finds her waiting for a click.
      Click{.event = "dlg_therapist",
            .object = "obj_therapistoffice_clk_therapist_after_card",
            .needs = "win_phobias",
            .play = {Talk("farewell")},
            .cursor = "CURSOR_DIALOG_CHARACTER",
            .energy = SECOND_CLICK},
      Due{.needs = "dlg_therapist", .play = {GoTo("rm_bar")}},
  };
}
