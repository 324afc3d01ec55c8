// The mountain trail, where the chapter begins and the game is taught. Four close-ups hand each other what they need,
// until a compass and binoculars show the way down to the village.
#include "engine/engine.h"
#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/rows.h"
#include "game/help/tutorial.h"
#include "game/level.h"
#include "game/telling/audio.h"
#include "levels/level1/level1.h"
#include "levels/level1/rm_mountaintrail/talismans.h"

namespace {

// --- The tutorial

enum Page {
  CLOSE_UPS = 4,
  TAKING = 5,
  COMPOSITES = 6,
  USING = 8,
  SCENES = 9,
  PARTS = 12,
  COLLECTIBLES = 18,  // leads on to the next two
};

Condition WasShown(Page page) {
  return Condition([page](Level& level) { return level.tutorial.TutorialIsShown(page); });
}

// The task comes after the first page, or as the player does if there is none.
Condition WillExplain() {
  return Condition([](Level& level) { return level.tutorial.IsWanted(CLOSE_UPS); });
}

// The page points at the compass in the bar.
Step ExplainPart() { return If("get_basecompass", {ShowTutorial(PARTS)}); }

// --- The fallen pine

constexpr const char* DOVE = "spr_blockage_dove";
constexpr const char* AXE = "spr_blockage_axe";
constexpr const char* BRANCH = "spr_blockage_branch";

Step Peck(double seconds) { return TakePose(DOVE, "zz_blockage/dove-pecking", seconds); }
Step Flap(int times) { return Repeat(times, {TakePose(DOVE, "zz_blockage/dove-wings", 0.1)}); }

Steps FeedTheDove() {
  return {
      Bring("seeds", "spr_blockage_grains"),
      Fade("spr_blockage_grains", 1, 0.7),
      Together({Flap(4), Move(DOVE, {-30, 190}, 0.8)}),
      Together({Repeat(3, {Peck(0.2)}), Fade("spr_blockage_grains", 0, 1.2)}),
      Together({Flap(5), Move(DOVE, {250, -130}, 1, Curve::EASE_IN), Scale(DOVE, 0.5, 1),
                Animate(DOVE, Track::ALPHA, {{0.7, 1}, {1, 0}})}),
  };
}

Steps CutTheBranch() {
  return {
      Fade(AXE, 1, 0.1),
      Repeat(3, {Turn(AXE, -0.3, 0.3), Turn(AXE, 0.9, 0.15, Curve::EASE_IN), Meanwhile({Shake(BRANCH)})}),
      Together({Fade(AXE, 0, 0.2), Show("spr_blockage_piecebark"), Turn(BRANCH, 0.2, 0.5, Curve::EASE_IN),
                Move(BRANCH, {150, 340}, 0.5, Curve::EASE_IN),
                Move("spr_blockage_piecebark", {20, 170}, 0.5, Curve::EASE_IN)}),
      // What lies there afterwards is painted with the backpack just as it has fallen.
      Together({Turn("spr_blockage_backpack", -1.69, 0.4, Curve::EASE_IN),
                Animate("spr_blockage_belongings", Track::ALPHA, {{0.4, 0}, {0.5, 1}})}),
      Wait(0.6),
  };
}

Rows Blockage() {
  return {
      Due{.needs = Not("get_insense12"), .play = {ShowTutorial(TAKING)}},
      Get{.item = "insense12", .adds = "insense22"},
      Note{.name = "badge", .needs = Not("use_axe"), .opened = {Say("bbt_blockage_clk_note")}},
      Idle{.least = 2, .most = 6, .when = Not("get_seeds"), .play = {Peck(0.3)}},
      Use{.item = "seeds",
          .play = FeedTheDove(),
          .lasting = {Delete(DOVE)},
          .after = {Say("bbt_blockage_see_bird")},
          .wrong = {Together({Flap(4), Shake(DOVE)})}},
      Get{.item = "ancientplate", .needs = "use_seeds", .free_when = "get_shatteredsphere"},
      Get{.item = "shatteredsphere", .needs = "use_seeds", .free_when = "get_ancientplate"},
      Use{.item = "axe",
          .play = CutTheBranch(),
          .lasting = {Delete(BRANCH), Delete("spr_blockage_backpack"), Delete("spr_blockage_badge"),
                      Show("spr_blockage_belongings")},
          .wrong = {Shake(BRANCH)}},
      InVain("flint", "obj_blockage_use_axe", "blockage_branch_flint"),
      InVain("flint", "obj_blockage_use_seeds", "blockage_dove_frightened"),
      InVain("vintagehairpin", "obj_blockage_use_seeds", "blockage_dove_frightened"),
      Look{{If("win_belongings",
               {ChangePicture("spr_blockage_belongings", "zz_blockage/belongings-opened")})}},
      Get{.item = "piecebark", .needs = "use_axe", .after = {ExplainPart()}, .by_itself = true},
      InVain("axe", "obj_blockage_trunk", "mountaintrail_pine_axe"),
      InVain("flint", "obj_blockage_trunk", "mountaintrail_pine_flint"),
      ThinkOf("obj_blockage_trunk", "mountaintrail_pine"),
      ThinkOf({"cone", "mushrooms"}),
      Visit{.gone = {If("use_seeds", {TakeAtCost("get_ancientplate"), TakeAtCost("get_shatteredsphere")}),
                     If(WasShown(CLOSE_UPS), {ShowTutorial(COLLECTIBLES)})}},
  };
}

// --- The travellers' box

Step OpenDoors() {
  return InOrder({Fade("spr_protectivebox_latch", 0, 0.3), SwingDoors("spr_protectivebox")});
}

Steps PickTheLock() {
  const std::string pin = "spr_protectivebox_hairpin";
  return {Together({Fade(pin, 1, 0.2), Move(pin, {66, 42}, 0.4)}),
          Repeat(2, {Turn(pin, 0.65, 0.2), Turn(pin, 0.95, 0.2)}), Meanwhile({Fade(pin, 0, 0.3)}),
          OpenDoors()};
}

Step OpenBag() {
  return Together({Scale("spr_protectivebox_flap", {1, 0}, 0.5), Fade("spr_protectivebox_flap", 0, 0.6)});
}

Rows ProtectiveBox() {
  return {
      Get{.item = "ancienttalisman", .free_when = "use_vintagehairpin"},
      Look{{Sway("spr_protectivebox_ancienttalisman", Track::ANGLE, -0.04, 0.07, 3)}},
      Due{.needs = {"get_vintagehairpin", Not("use_vintagehairpin")}, .play = {ShowTutorial(USING)}},
      Use{.item = "vintagehairpin",
          .play = PickTheLock(),
          .lasting = {OpenDoors()},
          .wrong = {Shake("spr_protectivebox_latch")}},
      While{"use_vintagehairpin",
            {Get{"seeds"}, Get{"flint"},
             Use{.item = "travelersamulet",
                 .lies = "spr_protectivebox_amulet",
                 .play = {Wait(0.25), OpenBag()},
                 .lasting = {OpenBag()},
                 .wrong = {Shake("spr_protectivebox_flap", 3)}}}},
      While{"use_travelersamulet",
            {Get{.item = "waterinbottle", .after = {ExplainPart()}},
             Get{.item = "insense22", .adds = "insense22"},
             Note{.name = "note",
                  .opened = {Say("bbt_protectivebox_clk_note"), TakeNote("opn_mountaintrail", "clk_note")},
                  .closing_energy = "clk_note_big"}}},
      Look{{If(WasNoted("opn_mountaintrail", "clk_note"),
               {ChangePicture("spr_protectivebox_note", "zz_protectivebox/note-read")})}},
  };
}

// --- The wall of wishes

constexpr const char* HATCH = "spr_wallofdesires_hatch";
constexpr const char* STICKS = "spr_wallofdesires_sticks";

// The smoke rises to the face on the door, which lets the giver in.
Step BurnIncense() {
  return InOrder({ChangePicture(STICKS, "zz_wallofdesires/sticks-lit"), Enable("obj_wallofdesires_smoke"),
                  Wait(1.7), SwingDoor("spr_wallofdesires_door", "spr_wallofdesires_door_open", 1, 0.6)});
}

Steps StrikeFlint() {
  const std::string flint = "spr_wallofdesires_flint";
  return {Fade(flint, 1, 0.1), Repeat(2, {Move(flint, {-50, 40}, 0.25), Move(flint, {-70, 66}, 0.15)}),
          Meanwhile({Fade(flint, 0, 0.3)}), BurnIncense()};
}

Step LiftHatch() {
  return InOrder({Show("spr_wallofdesires_lantern"), Wait(0.4), Move(HATCH, {203, -76}, 1.4)});
}

Rows WallOfDesires() {
  return {
      Get{.item = "basecompass", .after = {Meanwhile({Wait(1), ShowTutorial(COMPOSITES)})}},
      Use{.item = "insense22",
          .play = {Bring("insense22", STICKS)},
          .lasting = {Show(STICKS)},
          .wrong = {Shake("spr_wallofdesires_door", 3)},
          .enters = Always()},
      Use{.item = "flint",
          .event = "use_flint_1",
          .needs = "use_insense22",
          .too_early = {Refuse("bbt_wallofdesires_use_insense22")},
          .play = StrikeFlint(),
          .lasting = {BurnIncense()},
          .wrong = {Shake(STICKS, 2)},
          .enters = Always()},
      While{"use_flint_1", {Get{"axe"}, Get{"binoculars"}}},
      Use{.item = "redlantern",
          .play = {Bring("redlantern", "spr_wallofdesires_lantern"), LiftHatch()},
          .lasting = {LiftHatch()},
          .wrong = {Move(HATCH, {203, 20}, 0.35), Move(HATCH, {203, 30}, 0.15, Curve::EASE_IN)}},
      While{"use_redlantern",
            {Get{.item = "arrowcompass", .after = {Take("get_partsphere13"), ExplainPart()}},
             Get{.item = "partsphere13", .after = {Take("get_arrowcompass")}, .adds = "partsphere33"}}},
      InVain("vintagehairpin", "obj_wallofdesires_use_insense22", "wallofdesires_door_hairpin"),
      InVain("travelersamulet", "obj_wallofdesires_use_insense22", "wallofdesires_door_amulet"),
      While{Not("use_redlantern"),
            {InVain("vintagehairpin", HATCH, "wallofdesires_hatch_hairpin"),
             InVain("axe", HATCH, "wallofdesires_hatch_axe"),
             InVain("flint", HATCH, "wallofdesires_hatch_flint")}},
      ThinkOf({"wishes_left", "wishes_right"}),
  };
}

// --- The pine with the talismans

constexpr const char* LANTERN = "spr_treewithtalismans_redlantern";
constexpr const char* FINCH = "spr_treewithtalismans_finch";
constexpr const char* SQUIRREL = "spr_treewithtalismans_squirrel";
constexpr const char *TREE = "zz_treewithtalismans", *KNOT = "obj_treewithtalismans_use_claspknife";

// It is the twin of one that hangs there already. An animal comes to look at it, and stays to be teased.
Use Hang(const std::string& item, const std::string& half, Name animal) {
  const std::string outline = "spr_treewithtalismans_use_" + item + "_outline";
  return {.item = item,
          .lasting = {Show("spr_treewithtalismans_ho_obj" + half), Show(animal)},
          .wrong = {Animate(outline, Track::ALPHA, {{0.2, 1}, {0.5, 1}, {0.7, 0}})}};
}

Steps StartleFinch() {
  const Step hop = Animate(FINCH, Track::Y, {{0.4, -40, Curve::EASE_OUT}, {0.8, 6, Curve::EASE_IN}});
  return {Say("bbt_treewithtalismans_finch"), PlaySound("aud_treewithtalismans_finch"),
          Together({hop, Repeat(5, {TakePose(FINCH, "zz_treewithtalismans/finch-wings", 0.08)})}),
          Repeat(2, {TakePose(FINCH, "zz_treewithtalismans/finch-singing", 0.14)})};
}

// It ducks into its hollow, and comes back with a cone.
Steps StartleSquirrel() {
  const std::string picture = "zz_treewithtalismans/squirrel";
  return {Say("bbt_mountaintrail_squirrel"),
          PlaySound("aud_treewithtalismans_squirrel"),
          Together({Scale(SQUIRREL, 0.5, 0.15), Fade(SQUIRREL, 0, 0.15)}),
          Wait(0.5),
          ChangePicture(SQUIRREL, picture + "-nibbling"),
          Together({Scale(SQUIRREL, 1, 0.2), Fade(SQUIRREL, 1, 0.2)}),
          Shake(SQUIRREL, 1.5, 0.8),
          ChangePicture(SQUIRREL, picture)};
}

Step PartBoughs() {
  const std::string paws = "spr_treewithtalismans_paws";
  return InOrder({Shake(paws, 4, 0.4), Together({Scale(paws, {0.3, 1}, 0.9), Fade(paws, 0, 0.9),
                                                 Fade("spr_treewithtalismans_paws_opened", 1, 0.9)})});
}

Steps CutTheCord() {
  const std::string knife = "spr_treewithtalismans_knife";
  return {Fade(knife, 1, 0.2), Repeat(2, {Move(knife, {70, 44}, 0.18), Move(knife, {40, 70}, 0.18)}),
          Together({Fade(knife, 0, 0.3), Move(LANTERN, {62, 150}, 0.3, Curve::EASE_IN)})};
}

Rows TreeWithTalismans() {
  const Condition sought = {"use_ancienttalisman", "use_ancientplate", Not("win_treewithtalismans")};
  return {
      Get{"vintagehairpin"},
      Hang("ancienttalisman", "2_1", FINCH),
      Remark{.object = FINCH, .when = "use_ancienttalisman", .play = StartleFinch()},
      Hang("ancientplate", "5_1", SQUIRREL),
      Remark{.object = SQUIRREL, .when = "use_ancientplate", .play = StartleSquirrel()},
      level1::TalismanPairs({"use_ancienttalisman", "use_ancientplate"}, PartBoughs()),
      While{"win_treewithtalismans",
            {Get{"travelersamulet"},
             Use{.item = "claspknife", .play = CutTheCord(), .wrong = {Shake(LANTERN)}}}},
      Get{.item = "redlantern", .needs = "use_claspknife", .by_itself = true},
      InVain("axe", KNOT, "treewithtalismans_knot_axe", "win_treewithtalismans"),
      InVain("flint", KNOT, "treewithtalismans_knot_flint", "win_treewithtalismans"),
      InVain("axe", TREE, "treewithtalismans_tree_axe"),
      InVain("flint", TREE, "treewithtalismans_tree_flint"),
      InVain("seeds", TREE, "treewithtalismans_tree_seeds"),
      InVain("travelersamulet", TREE, "treewithtalismans_amulet"),
      ThinkOf("spr_treewithtalismans_hollow", "treewithtalismans_hollow", Not("use_ancientplate")),
      ThinkOf({"rope"}),
      ThinkOf({"charms"}, Not(sought)),
  };
}

// --- The trail itself

// Wherever the hairpin is dropped, the talisman on the eaves of the box comes down first.
struct TalismanComesDown {
  void Install(Place& place) const {
    place.OnDrop([&stage = place.level.stage](const std::string& item) {
      if (item == "vintagehairpin") stage.PlayBeside({TakeAtCost("get_ancienttalisman")});
      return false;
    });
  }
};

Zone CloseUp(const std::string& name, const Rows& rows) {
  return {.name = name, .rows = {TalismanComesDown(), rows}};
}

void ReportFilm(Level& level) {
  level.engine.phone.LogEvent("Tutorial", {{"step_id", "prehistory_play"}, {"step_number", 13}});
}

// The trail is heard through the film.
void HearTheWind(Level& level) { level.audio.VolumeFadingOff(); }

Row Arrival() {
  return Due{
      .event = "clk_takeoffhelmet",
      .play = {If(Not(Any({WillExplain(), HasTask("findway")})), {Meanwhile({GiveTask("findway")})}),
               Do(ReportFilm),
               Together({PlayFilm("vid_mountaintrail_helmet", {.voice = "aud_hero_start_voc"}),
                         Do(HearTheWind), Tell("bbt_mountaintrail_helmet")})},
      // Whoever leaves at the page has the task all the same.
      .after = {If(WillExplain(), {NameTask("findway"), ShowTutorial(CLOSE_UPS), GiveTask("findway")})},
      .after_black = true};
}

// It is put down on the fallen pine, facing the peaks.
Use AimAtPeaks(const std::string& item, const Condition& needs = {}, const Steps& too_early = {}) {
  const std::string laid = "spr_mountaintrail_" + item;
  return {.item = item,
          .place = "obj_mountaintrail_view",
          .needs = needs,
          .too_early = too_early,
          .play = {PutDown(item, laid), Wait(0.6)},
          .lasting = {If(Not(InReplay()), {Show(laid)})},
          .thought = "bbt_mountaintrail_use_selfmadecompass"};
}

}  // namespace

Rows level1::MountainTrail() {
  return {
      Visit{.begins = {If(Not(InReplay()), {SetDone("beg_level1")})}, .ends = {FallSilent(0.3)}},
      Ambience{.sound = "aud_mountaintrail_env", .after_black = true},
      Arrival(),
      TalismanComesDown(),
      CloseUp("blockage", Blockage()),
      CloseUp("protectivebox", ProtectiveBox()),
      CloseUp("wallofdesires", WallOfDesires()),
      CloseUp("treewithtalismans", TreeWithTalismans()),
      Exit{.to = "ho_belongings", .needs = "use_axe"},
      // Only whoever enters the finished chapter again goes down by the map.
      Exit{.to = "rm_abandonedvillage", .needs = "see_waytovillage", .gate = NONE},
      // Again for whoever left at that page.
      Due{.needs = {"clk_takeoffhelmet", Not("use_axe")},
          .play = {ShowTutorial(CLOSE_UPS)},
          .after_black = true},
      Due{.needs = {"use_axe", Not("win_belongings")}, .play = {ShowTutorial(SCENES)}, .after_black = true},
      Remark{.object = "obj_mountaintrail_peaks",
             .when = Not({"get_waterinbottle", "get_insense22"}),
             .play = {Say("bbt_mountains_first")},
             .cursor = "CURSOR_QUESTION"},
      ThinkOf({"bike", "visor", "pine", "milestone", "peak", "wishes"}),
      InVain("flint", "obj_mountaintrail_bike", "mountaintrail_bike_flint"),
      InVain("axe", "obj_mountaintrail_bike", "mountaintrail_bike_axe"),
      InVain("axe", "obj_mountaintrail_pine", "mountaintrail_pine_axe"),
      InVain("flint", "obj_mountaintrail_pine", "mountaintrail_pine_flint"),
      ThinkOf("gzz_mountaintrail_blockage", "mountaintrail_pack", "win_belongings"),
      ThinkOf("obj_mountaintrail_wishes_low", "mountaintrail_wishes"),
      ThinkOf({"squirrel"}, "use_ancientplate"),
      InAnyOrder{.rows = {AimAtPeaks("selfmadecompass"),
                          AimAtPeaks("binoculars", "get_selfmadecompass",
                                     {Say("bbt_mountaintrail_use_binoculars_without_compass")})},
                 .after = {GoTo("mg_findway")},
                 .then = {Exit{.to = "mg_findway", .revisited = true}}},
  };
}
