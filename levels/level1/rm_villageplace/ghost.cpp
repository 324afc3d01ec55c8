#include "levels/level1/rm_villageplace/ghost.h"

#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/rows.h"
#include "game/level.h"
#include "game/player/answers.h"

namespace {

constexpr Name GHOST = "anm_villageplace_ghost";

// --- The memories, which play in the square itself

constexpr Name WALKING = "spr_villageplace_memories1_ghost", GIRL = "spr_villageplace_memories1_girl";

Step TreeFlowers() {
  return Together({Fade(GIRL, 0, 1), Fade("spr_villageplace_memories1_children", 1, 1.5),
                   Fade("spr_villageplace_memories1_blossom", 0.9, 1.5),
                   Fade("pfx_villageplace_memories1_petals", 1, 1.5)});
}

Steps RememberChildhood() {
  return {Wait(1.5),
          Together({Move(WALKING, {330, 490}, 2.4), Scale(WALKING, 0.62, 2.4),
                    Animate(WALKING, Track::ALPHA, {{1.8, 1}, {2.4, 0}}),
                    Animate(GIRL, Track::ALPHA, {{1.9, 0}, {2.6, 1}})}),
          Wait(4), TreeFlowers(), Wait(4)};
}

Steps RememberYouth() {
  const Name shadows = "spr_villageplace_memories2_shadows";
  return {Together({Fade("spr_villageplace_memories2_light", 0.45, 1), Fade(shadows, 1, 1)}), Wait(1.5),
          Together({Fade(shadows, 0, 1), Fade("spr_villageplace_memories2_couple", 1, 1)}), Wait(4)};
}

// --- The talks in which she answers in smoke

// What she can do in one of them, "ghost_2".
class Mime {
 public:
  explicit Mime(const std::string& talk) : stem_("spr_villageplace_" + talk + "_") {}

  // What she draws she lives through again. She makes room for it.
  Step Draw(const std::string& picture, const std::string& pose) const {
    return InOrder({PlaySound("aud_smokepicture_ghost_dialog"), Pose(pose), ShowTess(0),
                    ChangePicture(Smoke(), "talks/" + picture), Put(Smoke(), {.scale = 0.2}),
                    Together({StepTo(794), Fade(Smoke(), 1, 1), Scale(Smoke(), 1, 1.2, Curve::EASE_OUT)}),
                    Sway(Smoke(), Track::SCALE, 1, 1.03, 4)});
  }

  Step Clear() const {
    return Meanwhile({Together(
        {Pose("ghost"), StepTo(623), FadeSoftly(Smoke(), 0, 0.3), Scale(Smoke(), 1.2, 0.3), ShowTess(1)})});
  }

  Step ShakeHead() const {
    return InOrder(
        {Repeat(2, {Pose("ghost_left"), Wait(0.4), Pose("ghost_right"), Wait(0.4)}), Pose("ghost")});
  }

  Step Give(const std::string& picture) const {
    const std::string gift = stem_ + "gift";
    return InOrder({PlaySound("aud_ghost_gives_item"), Pose("ghost_giving"), ShowTess(0),
                    ChangePicture(gift, "talks/" + picture), Fade(gift, 1, 0.8), Wait(2.4),
                    Meanwhile({Fade(stem_ + "fog", 0.8, 0.3)})});
  }

 private:
  std::string Smoke() const { return stem_ + "smoke"; }
  // The smoke takes her place.
  Step ShowTess(double alp) const { return Meanwhile({Fade(stem_ + "tess", alp, 0.3)}); }
  Step Pose(const std::string& picture) const { return ChangePicture(stem_ + "ghost", "talks/" + picture); }
  Step StepTo(double x) const { return Move(stem_ + "ghost", {x, 420}, 0.3); }

  std::string stem_;
};

Step SecondTalk() {
  const Mime she("ghost_2");
  return Converse("ghost_2", {.event = NONE,
                              .figure = std::string(GHOST),
                              .acts = {{"draw_hands", {she.Draw("smoke_hands", "ghost_accused")}},
                                       {"draw_table", {she.Draw("smoke_table", "ghost_left_alone")}},
                                       {"clear", {she.Clear()}},
                                       {"give", {she.Give("lantern"), Wait(0.3)}}}});
}

Step ThirdTalk() {
  const Mime she("ghost_3");
  return Converse("ghost_3", {.event = NONE,
                              .figure = std::string(GHOST),
                              .acts = {{"draw_cave", {she.Draw("smoke_cave", "ghost_walled_in")}},
                                       {"clear", {she.Clear()}},
                                       {"shake_head", {she.ShakeHead()}},
                                       {"give", {she.Give("brush_and_puppet")}}}});
}

Get Gift(const std::string& item, const Condition& needs, const Steps& after = {}) {
  return {.item = item,
          .needs = needs,
          .play = {Show("spr_villageplace_" + item)},
          .after = after,
          .by_itself = true};
}

// --- The evening at the tea house

Step YouthTalk() {
  const Name suyin = "obj_villageplace_ghost_youthmemories_suyin";
  const Name jun = "obj_villageplace_ghost_youthmemories_jun";
  const Vec over_her{425, 770};  // and clear of the answers
  // Until the player has answered, the story's chart takes it that she warned him.
  const Step presume = Do([](Level& level) { SaveAnswer(level.progress, "dlg_ghost_youthmemories", 2); });
  const Staging staging = {
      .acts = {
          {"send_away",
           {ChangePicture(jun, "talks/jun"), Wait(6), ChangePicture(jun, "talks/jun_away"), Shake(jun, 6),
            Wait(1.2), ChangePicture(jun, "talks/jun_cold"), Move(jun, over_her, 0.9)}},
          {"fold_arms", {Meanwhile({ChangePicture(jun, "talks/jun"), Move(jun, {850, 770}, 0.9)})}},
          {"hands",
           {ChangePicture(suyin, "talks/suyin_hands"), Move(suyin, {250, 770}, 1), Wait(3.6),
            ChangePicture(suyin, "talks/suyin"), Move(suyin, {190, 770}, 1)}},
          {"finger", {ChangePicture(suyin, "talks/suyin_finger"), Move(suyin, {230, 770}, 0.3), Wait(0.7)}},
      }};
  return InOrder({presume, Converse("ghost_youthmemories", staging)});
}

}  // namespace

Rows level1::GhostInTheSquare() {
  const Condition stands_here = {"win_childhoodmemories", Not("win_memoriesdeath")};
  return {
      Visit{.begins = {If(Not("see_memories1"), {PlaySound("aud_anim_rm_villageplace")})}},
      Due{.event = "see_memories1",
          .play = RememberChildhood(),
          .lasting = {Delete(WALKING), TreeFlowers()},
          .after = {GoTo("mg_childhoodmemories")},
          .after_black = true},
      Exit{.to = "mg_childhoodmemories", .needs = "see_memories1"},
      Look{{If("win_childhoodmemories", {Delete("obj_villageplace_anim_ghostmemories1")}),
            If(stands_here, {Show(GHOST), Sway(GHOST, Track::Y, 500, 492, 4)}, {Hide(GHOST)})}},
      Remark{.object = "obj_villageplace_ghost",
             .when = stands_here,
             .play = {Say("bbt_villageplace_ghost")},
             .cursor = "CURSOR_QUESTION"},
      InVain("silkscarf", "obj_villageplace_ghost", "villageplace_ghost_scarf", stands_here),

      Due{.event = "dlg_ghost2", .needs = "win_childhoodmemories", .play = {SecondTalk()}},
      Gift("brokenlantern", "dlg_ghost2",
           {GiveTask("memoriesdeath_chose_decors"),
            If(Not({"use_kettle", "use_bowl"}), {Say("bbt_villageplace_after_dlg_ghost2")})}),

      // Whoever lays the table before seeing her childhood to its end must not hear the story out of turn.
      Due{.event = "see_memories2",
          .needs = {"use_kettle", "use_bowl", "dlg_ghost2"},
          .play = RememberYouth(),
          .lasting = {Delete("obj_villageplace_anim_ghostmemories2")}},
      Due{.event = "dlg_ghost_youthmemories", .needs = "see_memories2", .play = {YouthTalk()}},
      Due{.event = "dlg_ghost3", .needs = "dlg_ghost_youthmemories", .play = {Wait(0.62), ThirdTalk()}},
      Idle{3, 6, {}, {Blink("obj_villageplace_ghost_youthmemories_suyin")}},
      Idle{3, 6, {}, {Blink("obj_villageplace_ghost_youthmemories_jun")}},
      Idle{3, 6, {}, {Blink("spr_villageplace_ghost_2_ghost"), Blink("spr_villageplace_ghost_3_ghost")}},
      Idle{2, 5, {}, {Blink("spr_villageplace_ghost_2_tess"), Blink("spr_villageplace_ghost_3_tess")}},
      Gift("teabrush", "dlg_ghost3"),
      Gift("puppet", "get_teabrush", {GiveTask("gotoplace"), Say("bbt_villageplace_after_dlg_ghost3")}),
  };
}
