#include "levels/level2/rm_nearlake/friends.h"

#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/rows.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "levels/level2/level2.h"

namespace {

using level2::JacobLives;
using level2::NoahDied;
using level2::NoahLives;

Step Film(const std::string& name) { return PlayFilm("vid_nearlake_" + name); }

Step FilmWithOrWithoutJacob(const std::string& with, const std::string& without) {
  return If(JacobLives(), {Film(with)}, {Film(without)});
}

// Who is seen where: each tableau from one event until the next. A revisit finds nobody.
Step Tableau(const std::string& object, const Condition& when) {
  return If({when, Not(InReplay())}, {Put(object, {.visible = true})}, {Put(object, {.visible = false})});
}

Condition NoahSearches() { return {"see_phonelost", Not("see_noahdrowns")}; }
Condition AllIsOver() { return {"see_noahfate", Not("dlg_friends5")}; }

Row Tableaux() {
  return Look{
      {Tableau("obj_nearlake_scene_1", Not("see_jacobtrapped")),
       Tableau("obj_nearlake_scene_2", {"see_jacobtrapped", Not("see_phonelost")}),
       Tableau("obj_nearlake_scene_3", NoahSearches()),
       Tableau("obj_nearlake_fail_anims", {"see_noahdrowns", Not("see_noahfate")}),
       Tableau("obj_nearlake_scene_4", AllIsOver()), Tableau("spr_nearlake_scene_2_jacob", JacobLives()),
       Tableau("spr_nearlake_scene_3_jacob", JacobLives()), Tableau("spr_nearlake_fail_jacob", JacobLives()),
       Tableau("spr_nearlake_scene_4_jacob", JacobLives()), Tableau("spr_nearlake_scene_4_noah", NoahLives()),
       If(NoahLives(), {ChangePicture("spr_nearlake_scene_4_jacob", "jacob_waiting")},
          {ChangePicture("spr_nearlake_scene_4_jacob", "jacob_waiting-wet")})}};  // he has dived for him
}

// --- Jacob

constexpr int FLAMES = 7;

Step Blaze() {
  Steps steps = {Sway("spr_nearlake_heat", Track::ALPHA, 0.6, 1, 0.5)};
  for (int flame = 1; flame <= FLAMES; ++flame) {
    steps.push_back(Sway("obj_nearlake_flame" + std::to_string(flame), Track::SCALE, {1.06, 0.85},
                         {0.94, 1.15}, 0.4 + 0.05 * flame));
  }
  return InOrder(steps);
}

Step LookAtTheFire() {
  return InOrder({LookAt("rm_nearlake", {484, 384}, 1.2, 0.5), StepBack("rm_nearlake", 1)});
}

Steps FireClosesIn() {
  return {Say("bbt_first_opn_nearlake"),
          PlaySound("aud_see_fire_choose_rm_nearlake"),
          Meanwhile({Wait(3), Together({FadeSoftly("spr_nearlake_scene_0_jacob", 0, 0.5),
                                        FadeSoftly("spr_nearlake_scene_1_jacob", 1, 0.5)})}),
          LookAtTheFire(),
          Ask({.event = "choice_2_1", .options = {{}, {}}, .default_answer = 1, .anew = true}),
          StopSound("aud_see_fire_choose_rm_nearlake"),
          FilmWithOrWithoutJacob("jakobsfate_2", "jakobsfate_1"),
          SetDone("see_jacobtrapped")};
}

// Thrown or dropped, it stays at the fire.
struct BucketIsLeft {
  void Install(Place& place) const {
    place.Mention(Mention::Kind::ITEM_USED, "bucketempty", "choice_2_1");
    place.OnRefresh([&level = place.level] {
      if (Condition("choice_2_1")(level) && level.interface.InventoryHas("inv_bucketempty"))
        level.interface.InventoryItemRemove("inv_bucketempty");
    });
  }
};

// --- Noah

Step AskHowToSaveNoah(bool with_jacob) {
  return Ask({.event = "choice_2_2",
              .options = {{.offered = with_jacob}, {}, {}},
              .default_answer = 3,
              .anew = true});
}

Steps NoahGoesUnder() {
  return {
      If(JacobLives(), {AskHowToSaveNoah(true)}, {AskHowToSaveNoah(false)}), ShowHud(),
      If(NoahLives(), {FilmWithOrWithoutJacob("noahfate_noahdrowns_2_with_jacob", "noahfate_noahdrowns_2")},
         {FilmWithOrWithoutJacob("noahfate_noahdrowns_1_with_jacob", "noahfate_noahdrowns_1")}),
      SetDone("see_noahfate")};
}

// --- The talks: only those who live have a portrait, so each set of survivors has a file of its own

Step Talk(const std::string& number, const std::string& who, const std::string& tableau) {
  return Converse("friends_" + number + "_" + who,
                  {.event = "dlg_friends" + number, .figure = "obj_nearlake_scene_" + tableau});
}

Step LastTalk() {
  return If(JacobLives(), {If(NoahLives(), {Talk("5", "both", "4")}, {Talk("5", "jacob", "4")})},
            {If(NoahLives(), {Talk("5", "noah", "4")})});
}

}  // namespace

Rows level2::FriendsAtTheLake() {
  return {
      Tableaux(),
      Look{{Blaze(), Sway("spr_nearlake_fail_noah", Track::Y, 0, 9, 0.9),
            Sway("spr_nearlake_fail_spray", Track::SCALE, 0.7, 1.1, 0.45)}},
      Due{.event = "choice_2_1",
          .play = FireClosesIn(),
          .lasting = {Delete("spr_nearlake_lanterns"), Show("spr_nearlake_lanterns2")},
          .after = {If(JacobLives(), {Say("bbt_vid_jakobsfate_2")}, {Say("bbt_vid_jakobsfate_1")})}},
      BucketIsLeft(),
      Click{.event = "dlg_friends4",
            .object = "obj_nearlake_clk_dlg_friends_4",
            .needs = "choice_2_1",
            .play = {If(JacobLives(), {Talk("4", "jacob", "2")}, {Talk("4", "noah", "2")})},
            .on_entry = true,
            .free = true},
      Due{.event = "see_phonelost",
          .needs = "dlg_friends4",
          .play = {FilmWithOrWithoutJacob("phone_miss_2", "phone_miss_1")},
          .after = {FallSilent(), GiveTask("find_phone"), Say("bbt_vid_phonesdisappearance")}},
      ThinkOf("obj_nearlake_scene_3_clk", "nearlake_clk_noa", NoahSearches()),
      ThinkOf("obj_nearlake_scene_3_jacob_clk", "nearlake_clk_jacob", {NoahSearches(), JacobLives()}),

      // There is no time for the bar and the buttons before the choice.
      Due{.event = "see_noahdrowns",
          .needs = "get_wreath",
          .play = {FilmWithOrWithoutJacob("fail_noahdrowns_2", "fail_noahdrowns_1")},
          .after = {HideHud(), Say("bbt_vid_noahdrowns"), GoTo("rm_nearlake")}},
      Due{.event = "choice_2_2",
          .needs = "see_noahdrowns",
          .play = NoahGoesUnder(),
          .after = {FallSilent(), GiveTask("get_phone"),
                    If(NoahLives(), {Say("bbt_vid_noahsfate_2")}, {Say("bbt_vid_noahsfate_1")})}},
      ThinkOf("obj_nearlake_scene_4_clk", "nearlake_clk_noa2", {AllIsOver(), NoahLives()}),
      ThinkOf("obj_nearlake_scene_4_jacob_clk", "nearlake_counts_three",
              {AllIsOver(), JacobLives(), NoahLives()}),
      ThinkOf("obj_nearlake_scene_4_jacob_clk", "nearlake_counts_no_more",
              {AllIsOver(), JacobLives(), NoahDied()}),
      ThinkOf({"jetty"}, NoahSearches()),
      ThinkOf("obj_nearlake_jetty", "nearlake_jetty_saved", {AllIsOver(), NoahLives()}),
      ThinkOf("obj_nearlake_jetty", "nearlake_jetty_lost", {AllIsOver(), NoahDied()}),
      InVain("oliviasmedallion", "obj_nearlake_scene_3_jacob_clk", "nearlake_swallow",
             {NoahSearches(), JacobLives()}),
      InVain("wreath", "obj_nearlake_scene_4_jacob_clk", "nearlake_wreath_for_her",
             {AllIsOver(), JacobLives()}),
      InVain("oliviasphoto", "obj_nearlake_scene_4_jacob_clk", "nearlake_photo_jacob",
             {AllIsOver(), JacobLives()}),
      InVain("oliviasphoto", "obj_nearlake_scene_4_clk", "nearlake_photo_noah", {AllIsOver(), NoahLives()}),

      Due{.event = "dlg_friends5", .needs = "win_mysteriousphoto", .play = {LastTalk()}},
      // There is no way back, so what the hospital needs comes along.
      Due{.needs = {"dlg_friends5", Not("opn_nearhospital")},
          .play = {Take("get_bronzekey"), Take("get_mosaicpart14"), Film("goto_hospital"),
                   GoTo("rm_nearhospital")}},
      Exit{.to = "rm_nearhospital", .needs = "dlg_friends5", .gate = NONE},
  };
}
