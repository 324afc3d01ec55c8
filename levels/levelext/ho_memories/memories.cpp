// Pell's memories, seen through the glass of his lamp by one flame at a time. Four leaves of the lamp book ask for three
// things each, and between them the picture goes on with what happened: the quay that he sailed from, its winter, the
// isle in a fever, and the night on which he was alone.
#include <array>

#include "game/content/gestures.h"
#include "game/content/seek.h"
#include "game/names.h"
#include "levels/levelext/levelext.h"

namespace {

constexpr const char* MEMORIES = "memories";
constexpr int STAGES = 4, THINGS_IN_STAGE = 3;

// What begins a stage; nothing has to happen for the first.
constexpr std::array<const char*, STAGES> OPENINGS = {nullptr, "winter", "fever", "embers"};

Condition HasBegun(int stage) { return stage == 0 ? Always() : Handled(MEMORIES, OPENINGS[stage]); }

Names ThingsOf(int stage) {
  Names things;
  for (int i = 1; i <= THINGS_IN_STAGE; ++i) {
    things.push_back("obj" + std::to_string(stage * THINGS_IN_STAGE + i));
  }
  return things;
}

std::vector<Task> Tasks() {
  std::vector<Task> tasks;
  for (int stage = 0; stage < STAGES; ++stage) {
    for (const std::string& thing : ThingsOf(stage)) {
      tasks.push_back({.name = thing, .behind = stage == 0 ? Names() : Names{OPENINGS[stage]}});
    }
  }
  return tasks;
}

// --- The riddles

constexpr const char* LEAF = "spr_memories_for_text";
std::string Line(const std::string& thing) { return "txt_memories_for_text_" + thing; }

Step AskFor(int stage) {
  Steps steps;
  for (int other = 0; other < STAGES; ++other) {
    for (const std::string& thing : ThingsOf(other))
      steps.push_back(Put(Line(thing), {.alp = double(other == stage)}));
  }
  return InOrder(steps);
}

// The letters glow red on the burnt leaf, and turn white as soon as their thing is found.
Step Riddles() {
  constexpr Colour sought = {1, 0, 0}, found = {1, 1, 1};
  Steps steps;
  for (int stage = 0; stage < STAGES; ++stage) {
    const Condition is_over = stage + 1 < STAGES ? HasBegun(stage + 1) : Never();
    steps.push_back(If({HasBegun(stage), Not(is_over)}, {AskFor(stage)}));
    for (const std::string& thing : ThingsOf(stage)) {
      steps.push_back(If(Found(MEMORIES, thing), {Put(Line(thing), {.colour = found})},
                         {Put(Line(thing), {.colour = sought})}));
    }
  }
  return InOrder(steps);
}

Step BringLeaf() { return Move(LEAF, {512, 692}, 0.3, Curve::EASE_OUT); }

// The riddle is out of the way while the picture changes.
Handling Opening(int stage, const Step& play, const Step& lasting) {
  constexpr Vec AWAY{512, 892};
  return {.name = OPENINGS[stage],
          .behind = ThingsOf(stage - 1),
          .play = {Move(LEAF, AWAY, 0.3, Curve::EASE_IN), play},
          .lasting = {lasting},
          .after = {Meanwhile({BringLeaf()})}};
}

// What is hidden passes into the next picture with the light, and does not give itself away.
Step PassOver(const std::string& thing, const std::string& picture, double seconds, const Props& there = {}) {
  return InOrder({Fade(thing, 0, seconds / 2), ChangePicture(thing, picture), Put(thing, there),
                  Fade(thing, 1, seconds / 2)});
}

// --- The quay

constexpr const char *QUAY = "obj_memories_stage_1", *BOAT = "obj_memories_boat";

// From left to right, as the cold comes in from the sea.
constexpr std::array CROWD = {"boy",  "widow", "baker",   "smith", "teacher",  "nurse",
                              "girl", "mayor", "captain", "maid",  "fishwife", "horn"};

Step BoatSails() {
  return Together({Move(BOAT, {-330, 440}, 3.4, Curve::EASE_IN), Scale(BOAT, 0.7, 3.4),
                   InOrder({Wait(2.2), Fade(BOAT, 0, 1.2)})});
}

// They turn their backs on the sea, one after the other.
Step CrowdTurnsAway() {
  constexpr double HALF_A_TURN = 0.16, BETWEEN = 0.14;
  Steps turns;
  for (std::size_t i = 0; i < CROWD.size(); ++i) {
    const std::string name = CROWD[i], person = "spr_memories_" + name;
    turns.push_back(
        InOrder({Wait(BETWEEN * double(i)), Scale(person, {0, 1}, HALF_A_TURN),
                 ChangePicture(person, "crowd/" + name + "-turned"), Scale(person, {1, 1}, HALF_A_TURN)}));
  }
  return Together(turns);
}

Step WinterComes() {
  constexpr double SECONDS = 2.4;
  return Together({Put("obj_memories_snow", {.active = true, .input = false}),
                   Fade("spr_memories_garland", 0, 1),
                   InOrder({Fade("spr_memories_winter", 1, SECONDS), Delete("spr_memories_back")}),
                   InOrder({Wait(1), CrowdTurnsAway()}), PassOver("spr_memories_obj4", "glove", SECONDS),
                   PassOver("spr_memories_obj5", "sledge", SECONDS),
                   PassOver("spr_memories_obj6", "padlock", SECONDS, {.x = 682, .y = 607})});
}

// --- The isle

constexpr const char *ISLE = "obj_memories_stage_2", *PELL = "spr_memories_pell";
constexpr const char* BLACK = "spr_memories_black";  // over the leaf, too
constexpr const char *LANTERN = "obj_memories_lantern", *GLOW = "spr_memories_glow";
constexpr int PHOTOS = 3;

// A way that ends where it began.
struct Leg {
  double seconds;
  Vec to;
  double ang = 0;
};

Step Drift(Name object, const std::vector<Leg>& legs) {
  std::vector<Key> way = {{0, legs.back().to}}, tilt = {{0, legs.back().ang}};
  double time = 0;
  for (const Leg& leg : legs) {
    time += leg.seconds;
    way.push_back({time, leg.to, Curve::EASE_IN_OUT});
    tilt.push_back({time, leg.ang, Curve::EASE_IN_OUT});
  }
  return InOrder({Loop(object, Track::XY, way), Loop(object, Track::ANGLE, tilt)});
}

// Nothing stands still: the boat outside, the bed, and three sheets of the lamp book in the draught. It all begins anew at
// each visit.
Visit Fever() {
  const auto flutter = [](Name sheet, Vec first, Vec second, Vec third, Vec home) {
    return Drift(sheet, {{4.9667, first}, {6.3333, second}, {7.05, third}, {5.65, home}});
  };
  return {{Drift("obj_memories_friend_moving",
                 {{8, {11.5448, 51.9517}, 0.0775}, {13, {7.6965, -44.2552}, -0.1471}, {12, {0, 0}}}),
           Drift("obj_memories_ghost_moving",
                 {{11, {-4.7358, -89.98}, 0.0782}, {13, {-16.5752, 37.8864}, -0.0282}, {9, {0, 0}}}),
           flutter("obj_memories_sheets_moving_1", {-145.6807, 145.1091}, {-140.2605, 69.227},
                   {-132.6722, 158.1175}, {-124, 105}),
           flutter("obj_memories_sheets_moving_2", {-111.9833, 179.1848}, {-118.4874, 218.2099},
                   {-156.4286, 213.8738}, {-138, 151}),
           flutter("obj_memories_sheets_moving_3", {-170.2235, 204.3122}, {-225.5991, 161.9662},
                   {-181.6244, 302.0338}, {-237, 232})}};
}

Step LeaveTheQuay() {
  return InOrder(
      {Fade(BLACK, 1, 2), Put(QUAY, {.alp = 0, .active = false, .input = false}), Put(ISLE, {.alp = 1})});
}
Step ReachTheIsle() { return Fade(BLACK, 0, 2); }

constexpr Numbered Flame{"spr_memories_flame"}, Photo{"spr_memories_photo"};

Step PhotosBurn() {
  Steps fires;
  for (int i = 1; i <= PHOTOS; ++i) {
    fires.push_back(Together(
        {Fade(Photo(i), 0, 0.9), InOrder({Fade(Flame(i), 1, 0.3), Wait(0.6), Fade(Flame(i), 0, 0.5)})}));
  }
  return Together(fires);
}

// The lamp goes out, and with it all that the fever set afloat. He sits over the embers, with his back to the window.
Step HeIsAlone() {
  constexpr double SECONDS = 2;
  Steps fades = {Fade("obj_memories_alone", 1, SECONDS), PassOver("spr_memories_obj10", "matchbox", SECONDS),
                 PassOver("spr_memories_obj11", "calendar", SECONDS),
                 PassOver("spr_memories_obj12", "nightcap", SECONDS)};
  Steps gone = {Delete("spr_memories_back2")};
  for (const char* vision :
       {"obj_memories_friend", "obj_memories_ghost", "obj_memories_sheets_moving", "obj_memories_afloat"}) {
    fades.push_back(Fade(vision, 0, 1));
    gone.push_back(Delete(vision));
  }
  return InOrder({Together(fades), InOrder(gone),
                  Together({Fade(PELL, 1, 1.2), Fade(GLOW, 1, 1.2), Fade(LANTERN, 1, 1.6)})});
}

}  // namespace

Rows levelext::Memories() {
  const Condition is_winter = HasBegun(1), is_at_sea = HasBegun(2), is_alone = HasBegun(3);
  return {
      Exit{"rm_gloomycemetery"},
      Ambience{"aud_memories_env", Not(is_winter)},
      Ambience{"aud_memories_winter_env", {is_winter, Not(is_at_sea)}},
      Ambience{"aud_memories_fever_env", {is_at_sea, Not(is_alone)}},
      Ambience{"aud_memories_alone_env", is_alone},
      Look{{Riddles()}},
      NoList(),
      Fever(),
      Look{{Sway(BOAT, Track::ANGLE, -0.012, 0.012, 3.8),
            Sway("spr_memories_chair", Track::ANGLE, -0.06, 0.05, 5.3),
            Sway("spr_memories_boots", Track::X, 108, 132, 17),
            Sway("spr_memories_logbook", Track::ANGLE, -0.04, 0.05, 6.1),
            Sway(LANTERN, Track::X, 476, 500, 19), Sway(GLOW, Track::SCALE, {4.7, 3.8}, {5.1, 4.1}, 1.3)}},
      Seek{.tasks = Tasks(),
           .handlings = {Opening(1, Together({BoatSails(), InOrder({Wait(1.4), WinterComes()})}),
                                 InOrder({BoatSails(), WinterComes()})),
                         // Its riddle is there before the isle.
                         Opening(
                             2, InOrder({LeaveTheQuay(), AskFor(2), Together({BringLeaf(), ReachTheIsle()})}),
                             InOrder({LeaveTheQuay(), ReachTheIsle()})),
                         Opening(3, InOrder({PhotosBurn(), HeIsAlone()}),
                                 InOrder({PhotosBurn(), HeIsAlone()}))},
           .list = {.pictures = true},
           .ends_after = 1,
           .play = {If(InReplay(), {Wait(0.5)})}},
      // With the last find the lantern on the water goes out, and so do the embers.
      Look{{If(FoundAtLeast(MEMORIES, STAGES * THINGS_IN_STAGE), {Hide(LANTERN), Hide(GLOW)})}},
  };
}
