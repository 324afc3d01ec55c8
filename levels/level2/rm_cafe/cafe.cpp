// Pip's cafe, where the chapter begins: Olivia gets her call, and leaves. Only her phone waits for the player.
#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/rows.h"
#include "levels/level2/level2.h"

namespace {

constexpr const char* HANDS = "spr_cafe_hands";
constexpr const char* ROOM = "rm_cafe";

Row LookAtHands() {
  return Due{
      .event = "opn_cafe",
      .play = {StopMusic(), SetDone("beg_level2")},
      .after = {Tell("bbt_cafe_look_at_your_hands"),
                Together({Fade(HANDS, 1, 0.6), Move(HANDS, {512, 620}, 1.2, Curve::EASE_OUT)}), Wait(2.4),
                Together({Fade(HANDS, 0, 0.8), Move(HANDS, {512, 900}, 0.8, Curve::EASE_IN)}),
                HideThought()}};
}

Row Talk(const std::string& number, const Condition& needs) {
  const std::string event = "dlg_friends" + number, figure = "obj_cafe_anim_friends";
  return Due{.event = event,
             .needs = needs,
             .play = {Converse("friends_" + number,
                               {.event = event,
                                .figure = figure,
                                .acts = {{"think", {Wait(0.35)}}},  // until the answers have gone
                                .bright = true})}};
}

Step Film(const std::string& name) {
  return PlayFilm("vid_cafe_" + name, {{"aud_" + name}, "aud_" + name + "_voc"});
}

Steps Frightened() {
  Steps steps = {Show("spr_cafe_phone_glow"), ChangePicture("spr_cafe_phone", "phone-omen")};
  for (const std::string name : {"jacob", "olivia", "noah"}) {
    steps.push_back(ChangePicture("spr_cafe_" + name, name + "_seated-worried"));
  }
  return steps;
}

// What whoever comes back finds on the friends' table.
Steps Tribute() {
  return {Show("obj_cafe_tribute"), Enable("obj_cafe_tribute"),
          Sway("spr_cafe_flame_1", Track::ALPHA, 0.5, 1, 0.7),
          Sway("spr_cafe_flame_2", Track::ALPHA, 0.5, 1, 0.9)};
}

// While the call's picture has not gone away, nobody touches anything.
Rows AfterTheCall() {
  const Condition all_sit = {"see_deathcall1", Not("see_olivialeaves")};
  return {
      ThinkOf("spr_cafe_olivia", "cafe_olivia", all_sit),
      ThinkOf("spr_cafe_jacob", "cafe_jacob", all_sit),
      ThinkOf("spr_cafe_noah", "cafe_noah", all_sit),
      ThinkOf("spr_cafe_bicycle", "cafe_bicycle", all_sit),
      ThinkOf({"cake", "cake_stand", "dome", "name", "hospital", "laptop", "number", "flowers", "menu",
               "machine", "poster", "heart"},
              all_sit),
      ThinkOf("obj_cafe_cup_1", "cafe_cups", all_sit),
      ThinkOf("obj_cafe_cup_2", "cafe_cups", all_sit),
      ThinkOf("obj_cafe_cup_3", "cafe_cups", all_sit),
      ThinkOf("obj_cafe_pip", "cafe_pip_hears", all_sit),
      ThinkOf("obj_cafe_drawings", "cafe_heart", all_sit),
  };
}

// Those whom the lake has spared sit by the telephone, whatever Kayla has asked of them.
Rows WhoeverWaits() {
  using level2::JacobLives, level2::NoahLives;
  const Steps they_wait = {
      If(Answered("dlg_friends5", 1), {Say("bbt_cafe_waits_1")},
         {If(Answered("dlg_friends5", 2), {Say("bbt_cafe_waits_2")}, {Say("bbt_cafe_waits_3")})})};
  constexpr const char* telephone = "spr_cafe_telephone";
  Rows rows = {Remark{.object = telephone,
                      .when = {"dlg_friends5", Any({JacobLives(), NoahLives()}), Not(InReplay())},
                      .play = they_wait}};
  Steps seats;
  for (const auto& [name, lives] :
       {std::pair("spr_cafe_jacob_waits", JacobLives()), std::pair("spr_cafe_noah_waits", NoahLives())}) {
    const Condition waits = {"dlg_friends5", lives, Not(InReplay())};
    seats.push_back(If(waits, {Show(name), Show(telephone)}, {Hide(name)}));
    rows.push_back(Remark{.object = name, .when = waits, .play = they_wait});
  }
  rows.push_back(Look{seats});
  return rows;
}

// The table is laid for Olivia, whoever else is missing by now.
Rows WhoeverComesBack() {
  const Condition jacob_died = level2::JacobDied(), noah_died = level2::NoahDied();
  return {
      Remark{.object = "spr_cafe_tribute",
             .when = "opn_library",
             .play = {If({jacob_died, noah_died}, {Say("bbt_cafe_tribute_one")},
                         {If(Any({jacob_died, noah_died}), {Say("bbt_cafe_tribute_two")},
                             {Say("bbt_cafe_tribute")})})}},
      ThinkOf("obj_cafe_drawings", "cafe_heart", "opn_library"),
      ThinkOf({"flowers", "menu", "machine", "heart", "cake_stand", "dome", "name"}, "opn_library"),
      ThinkOf("obj_cafe_poster", "cafe_poster_since", "opn_library"),
      ThinkOf({"pip"}, "clk_cartnote"),
      ThinkOf("obj_cafe_pip", "cafe_pip_since", "opn_library"),
      ThinkOf("obj_cafe_hospital", "cafe_hospital_since", "opn_library"),
  };
}

// No door leads from here to anywhere; the map does, for as long as the story has left a place open.
Exit ByMap(const std::string& room, const Condition& until) {
  return {.to = "rm_" + room, .needs = "opn_" + room, .until = until, .gate = NONE};
}

}  // namespace

Rows level2::Cafe() {
  return {
      Look{{Sway("spr_cafe_bulbs", Track::ALPHA, 0.8, 1, 3.1),
            Sway("spr_cafe_phone_glow", Track::SCALE, 0.85, 1.05, 1.4)}},
      Idle{3, 6, {}, {Blink("spr_cafe_jacob")}},
      Idle{3, 6, {}, {Blink("spr_cafe_olivia")}},
      Idle{3, 6, {}, {Blink("spr_cafe_noah")}},
      // After the week has passed, the cafe is not seen again before the library.
      Visit{.begins = {Show(ROOM)}},
      LookAtHands(),
      Talk("1", "opn_cafe"),
      Due{.event = "see_deathcall1",
          .needs = "dlg_friends1",
          .play = {Film("deathcall1")},
          .lasting = Frightened(),
          .after = {GiveTask("mysterious_message"), Say("bbt_see_deathcall1")}},
      Note{.name = "phone",
           .event = "clk_oliviaphone",
           .needs = {"see_deathcall1", Not("clk_oliviaphone")},
           .opened = {Say("bbt_cafe_phone_clk")},
           .lasting = {Hide("spr_cafe_phone_glow"), ChangePicture("spr_cafe_phone", "phone-wallpaper")},
           .opening_energy = "clk_phone_mini",
           .closing_energy = "clk_phone_big"},
      Talk("2", "clk_oliviaphone"),
      Due{.event = "see_olivialeaves",
          .needs = "dlg_friends2",
          .play = {HideHud(), Film("olivialeaves")},
          .lasting = {Hide("spr_cafe_olivia"), Hide("spr_cafe_phone"), Hide("spr_cafe_bicycle")},
          .after = {Wait(1.02)}},
      Due{.event = "see_weeklater",
          .needs = "see_olivialeaves",
          .play = {HideHud(), Film("weeklater"), ShowHud(), Hide(ROOM)},
          .lasting = {Delete("obj_cafe_anim_friends"), Delete("obj_cafe_things")}},
      Look{{If("opn_library", Tribute())}},
      // Night falls while the gate of the cemetery burns.
      Look{{If({"opn_library", Not("use_waterinbucket")}, {Show("spr_cafe_afternoon")},
               {Hide("spr_cafe_afternoon")})}},
      AfterTheCall(),
      WhoeverWaits(),
      WhoeverComesBack(),
      Due{.needs = {"see_weeklater", Not("opn_library")}, .play = {GoTo("rm_library")}},
      ByMap("library", "opn_cemetery"),
      ByMap("cemetery", "opn_nearhospital"),
      ByMap("nearhospital", Never()),
  };
}
