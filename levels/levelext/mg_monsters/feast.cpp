#include "levels/levelext/mg_monsters/feast.h"

#include <algorithm>
#include <map>

#include "game/content/gestures.h"
#include "game/level.h"

namespace feast {

// --- The cards

namespace {

constexpr Numbered CardLight{"spr_monsters_panel_choice_"};

}  // namespace

Steps CardFits(int rite) {
  const std::string light = CardLight(rite);
  return {Fade(light, 1, 0.5), Fade(CARDS, 0, 0.5), Hide(light)};
}

Steps CardIsRefused(int rite) {
  return {Say("bbt_monsters_wrong_choice"),
          Animate(CardLight(rite), Track::ALPHA, {{0, 0}, {0.3, 1}, {0.6, 0}, {0.9, 1}, {1.2, 0}})};
}

// --- The fire

namespace {

constexpr const char *TORCH = "spr_monsters_torch", *BLAZE = "anm_monsters_use_barrier";
constexpr Numbered Limb{"anm_monsters_amulet_burn_"};  // six, for six blows

// Only the studs in a star have cracks to open.
const std::map<int, std::vector<int>> CRACKS_OF = {
    {1, {1}}, {4, {12}}, {5, {1, 2, 3, 4}}, {7, {4, 5, 6, 7}}, {10, {7, 8, 9, 10}}, {13, {10, 11, 12}}};
const std::vector<int> REACHED_BY[CRACKS] = {{5},     {},       {6, 5},   {7, 5},   {9, 7},       {8, 7},
                                             {10, 7}, {12, 10}, {11, 10}, {13, 10}, {14, 15, 13}, {13}};
constexpr int FREE_STUDS = 4;  // can be struck before there is a fire

constexpr Numbered BurntStud{"spr_monsters_done_point_"}, Crack{"spr_monsters_crack_"};

}  // namespace

Fire After(const std::vector<int>& struck) {
  Fire fire;
  for (int stud = 1; stud <= FREE_STUDS; ++stud) fire.studs.insert(stud);
  for (const int stud : struck) {
    const auto cracks = CRACKS_OF.find(stud);
    if (cracks == CRACKS_OF.end()) continue;
    for (const int crack : cracks->second) {
      fire.cracks.insert(crack);
      fire.studs.insert(REACHED_BY[crack - 1].begin(), REACHED_BY[crack - 1].end());
    }
  }
  return fire;
}

bool AreStars(const std::vector<int>& struck) {
  return std::ranges::all_of(struck, [](int stud) { return CRACKS_OF.contains(stud); });
}

Steps SealIs(const std::vector<int>& struck, bool chosen) {
  const Fire fire = After(struck);
  Steps steps = {Hide(TORCH), Hide(BLAZE), chosen ? Show(LIMBS) : Hide(LIMBS)};
  for (int stud = 1; stud <= STUDS; ++stud) {
    const bool burnt = std::ranges::count(struck, stud) > 0;
    steps.push_back(!burnt && fire.studs.contains(stud) ? Show(Stud(stud)) : Hide(Stud(stud)));
    steps.push_back(burnt ? Show(BurntStud(stud)) : Hide(BurntStud(stud)));
  }
  for (int crack = 1; crack <= CRACKS; ++crack) {
    steps.push_back(fire.cracks.contains(crack) ? Show(Crack(crack)) : Hide(Crack(crack)));
  }
  for (int blow = 1; blow <= BLOWS; ++blow) {
    steps.push_back(blow <= int(struck.size()) ? Show(Limb(blow)) : Hide(Limb(blow)));
  }
  return steps;
}

// The torch comes down on it, the fire runs on, and one more limb of the tortoise is gone.
Steps Strike(const std::vector<int>& struck, int stud) {
  std::vector<int> now = struck;
  now.push_back(stud);
  const Fire before = After(struck), after = After(now);
  Steps cracks, studs;
  for (const int crack : after.cracks) {
    if (!before.cracks.contains(crack)) cracks.push_back(Fade(Crack(crack), 1, 0.5));
  }
  for (const int reached : after.studs) {
    if (!before.studs.contains(reached)) studs.push_back(Fade(Stud(reached), 1, 0.3));
  }
  const Step aim = Do([stud](Level& level) {
    const Object& at = level.scene.Get(Stud(stud));
    level.scene.Set(TORCH, {.x = at.x, .y = at.y - 6});
  });
  const Step burn = InOrder({Fade(TORCH, 1, 0.12), Turn(TORCH, 0, 0.16, Curve::EASE_IN), Hide(Stud(stud)),
                             Together({Fade(BurntStud(stud), 1, 0.2), Fade(TORCH, 0, 0.2)}),
                             PlaySound("aud_monsters_amulet_burn"), Fade(Limb(int(now.size())), 1, 0.4)});
  return {aim, Put(TORCH, {.ang = 0.5}), PlaySound("aud_monsters_use_done_point"),
          Together({burn, InOrder({Together(cracks), Together(studs)})})};
}

Steps AllStarsBurn() {
  const auto appear = [](const std::string& object, double seconds) {
    return Animate(object, Track::ALPHA, {{0.3, 0}, {seconds, 1}});
  };
  Steps burning = {Fade(LIMBS, 0, 0.3), Wait(1.1)};
  for (int stud = 1; stud <= STUDS; ++stud) {
    const bool burns = CRACKS_OF.contains(stud);
    burning.push_back(burns ? Fade(Stud(stud), 0, 0.3) : appear(Stud(stud), 0.8));
    if (burns) burning.push_back(InOrder({Hide(BurntStud(stud)), appear(BurntStud(stud), 0.8)}));
  }
  for (int crack = 1; crack <= CRACKS; ++crack) burning.push_back(appear(Crack(crack), 0.7));
  return {Together(burning)};
}

Steps SealBurns() {
  return {PlaySound("aud_monsters_use_barrier"), Put(BLAZE, {.scale = 0.5}),
          Together({Fade(BLAZE, 1, 0.5), Scale(BLAZE, 1, 0.9)}),
          Together({Fade(RiteGroup(1), 0, 1.2), Fade(ASH, 1, 1.2),
                    Scale(BLAZE, {1.1, 0.2}, 1.2, Curve::EASE_IN)})};
}

// --- The birds

namespace {

constexpr const char* RATTLE = "spr_monsters_rattle";

// While the beasts wait, and while they rear.
constexpr Vec PERCHES[][CROWS] = {
    {{176, 196}, {620, 300}, {330, 114}, {650, 165}, {120, 374}, {752, 100}, {452, 240}, {900, 320}},
    {{186, 170}, {612, 300}, {330, 404}, {640, 150}, {170, 330}, {800, 404}, {410, 250}, {890, 270}}};

constexpr Numbered Bird{"anm_monsters_static_crow_"};
// All look towards the road between the beasts.
int Ahead(int crow) { return crow % 2 ? 1 : -1; }

Step Flap(int crow, int times) {
  return Repeat(times, {ChangePicture(Bird(crow), "crow_flies"), Wait(0.1),
                        ChangePicture(Bird(crow), "crow_flies-down"), Wait(0.1)});
}

}  // namespace

Steps CrowSits(int crow, bool driven) {
  const Vec perch = PERCHES[driven][crow - 1];
  return {Put(Crow(crow), {.x = perch.x, .y = perch.y, .alp = 1}), ChangePicture(Bird(crow), "crow"),
          Put(Bird(crow), {.x = 0, .y = 0})};
}

Steps CrowsCome() { return {Fade(RiteGroup(2), 1, 0.8)}; }

// They never sit quite still.
Steps CrowsPeck() {
  Steps steps;
  for (int crow = 1; crow <= CROWS; ++crow) {
    steps.push_back(Sway(Bird(crow), Track::ANGLE, -0.05, 0.07, 1.3 + 0.23 * crow));
  }
  return steps;
}

Steps ShowWorry(int crow) { return {Fade(Worry(crow), 1, 0.5)}; }

namespace {

// From behind.
Step ClapAt(int crow) {
  const int side = -Ahead(crow);
  const Step aim = Do([=](Level& level) {
    const Object& at = level.scene.Get(Crow(crow));
    level.scene.Set(RATTLE, {.x = at.x + 50 * side, .y = at.y + 40, .scale_x = side, .ang = 0.3 * side});
  });
  return InOrder({aim, PlaySound("aud_monsters_use_stick"), Fade(RATTLE, 1, 0.1),
                  Repeat(3, {Turn(RATTLE, -0.15 * side, 0.07), Turn(RATTLE, 0.3 * side, 0.07)}),
                  Hide(RATTLE)});
}

Step FlyOff(int crow) {
  const double ahead = Ahead(crow);
  return InOrder({PlaySound("aud_monsters_use_crow"),
                  Together({Flap(crow, 5), Move(Bird(crow), {360 * ahead, -420}, 1, Curve::EASE_IN)}),
                  Hide(Crow(crow))});
}

}  // namespace

Steps CrowsFly(int crow, int other) {
  const Step next = InOrder({Fade(Worry(other), 0, 0.3), Together({ClapAt(other), FlyOff(other)})});
  return {Fade(Worry(crow), 0, 0.3), Together({FlyOff(crow), InOrder({ClapAt(crow), next})})};
}

Steps AllCrowsFly() {
  Steps flights;
  for (int crow = 1; crow <= CROWS; ++crow) flights.push_back(Fade(Crow(crow), 0, 0.7));
  return {Together(flights)};
}

Steps WorryReturns() {
  const std::vector<Key> flashes = {{0.2, 0}, {0.5, 1}, {0.8, 0}, {1.1, 1}, {1.4, 0}, {1.7, 1},
                                    {2.0, 0}, {2.4, 0}, {2.7, 1}, {3.0, 0}, {3.6, 1}, {4.2, 0},
                                    {4.8, 1}, {5.4, 0}, {5.7, 1}, {6.0, 0}, {6.5, 1}};
  return {Animate(Worry(1), Track::ALPHA, flashes)};
}

// --- The hands

namespace {

constexpr Vec MIDDLE{509, 308};

struct Villager {
  Vec home;
  double ang;  // in the middle
};
constexpr Villager VILLAGERS[HANDS] = {{{70, 532}, -0.65}, {{122, 353}, 0.64}, {{238, 201}, -0.64},
                                       {{419, 125}, 0.63}, {{638, 129}, 0.53}, {{950, 532}, 0.53},
                                       {{915, 355}, 0.53}, {{799, 203}, -0.54}};

}  // namespace

std::pair<int, int> HandsOf(int sign) {
  constexpr std::pair<int, int> PAIRS[SIGNS] = {{1, 4}, {1, 7}, {2, 8}};
  return PAIRS[sign - 1];
}

Steps HandIs(int number, bool raised) {
  const Villager& one = VILLAGERS[number - 1];
  const Vec at = raised ? MIDDLE : one.home;
  return {
      Put(Hand(number), {.x = at.x, .y = at.y, .z = double(raised), .ang = raised ? one.ang : 0, .alp = 1})};
}

Steps HandComes(int number) {
  return {Put(Hand(number), {.z = 1}),
          Together({Fade(HandLight(number), 0, 0.2),
                    Turn(Hand(number), VILLAGERS[number - 1].ang, 0.5, Curve::LINEAR),
                    Move(Hand(number), MIDDLE, 0.7, Curve::LINEAR)})};
}

Step HandGoesBack(int number) {
  return InOrder({Wait(0.5),
                  Together({Turn(Hand(number), 0, 0.4, Curve::LINEAR),
                            Move(Hand(number), VILLAGERS[number - 1].home, 0.5, Curve::LINEAR)}),
                  Put(Hand(number), {.z = 0})});
}

namespace {

// All at once, from beyond the edge of the picture.
Step ReachIn() {
  Steps steps;
  for (int number = 1; number <= HANDS; ++number) {
    const Vec home = VILLAGERS[number - 1].home, away = home + (home - MIDDLE) * 0.8;
    steps.push_back(InOrder({Put(Hand(number), {.x = away.x, .y = away.y}),
                             Move(Hand(number), home, 0.7 + 0.07 * number, Curve::EASE_OUT)}));
  }
  return Together(steps);
}

}  // namespace

Steps HandsWithdraw() { return {Fade(RiteGroup(3), 0, 0.5)}; }

Steps MakeSign(int sign) {
  const std::string medal = "anm_monsters_use_hand_" + std::to_string(sign);
  return {PlaySound("aud_monsters_use_hand"),
          Put(medal, {.scale = 0.6}),
          Together({Fade(medal, 1, 0.25), Scale(medal, 1, 0.35, Curve::EASE_OUT)}),
          Rock(medal, 0.06),
          Wait(0.7),
          Fade(medal, 0, 0.3)};
}

// --- The beasts

namespace {

constexpr const char *FIST = "anm_monsters_use_monster_hand", *FOG = "anm_monsters_static_fog_middle_plan";
constexpr const char *WHATIF_GOES = "spr_monsters_whatif_goes", *IFONLY_GOES = "spr_monsters_ifonly_goes",
                     *LULL_LOOKS = "spr_monsters_lull_looks";  // after them
constexpr const char* WAY = "spr_monsters_way";                // the lamps along the road home

constexpr Numbered Beast{"anm_monsters_static_monster_"};
constexpr const char *WHATIF_LIES = "anm_monsters_static_monster_3",
                     *IFONLY_SITS = "anm_monsters_static_monster_2", *HEAD = "anm_monsters_static_monster_1",
                     *WHATIF_REARS = "anm_monsters_static_monster_6";

constexpr Vec WHATIF_AT{290, 410}, IFONLY_AT{745, 402};
constexpr Vec SHOULDER{402, 290}, FIST_DOWN{394, 616};

// Down the road, and then from lamp to lamp up the hill.
Step WalkHome(const std::string& beast, double ahead) {
  const Step pace = InOrder({Turn(beast, 0.05, 0.25), Turn(beast, -0.05, 0.25)});
  return Together({Animate(beast, Track::XY,
                           {{3.4, Vec{512 + ahead, 290}, Curve::EASE_OUT},
                            {4.2, Vec{562, 256}},
                            {4.9, Vec{528, 222}},
                            {5.6, Vec{552, 196}},
                            {6, Vec{550, 178}}}),
                   Animate(beast, Track::SCALE, {{3.4, 0.13, Curve::EASE_OUT}, {4.9, 0.07}, {6, 0.03}}),
                   Repeat(12, {pace})});
}

}  // namespace

// Those that are afraid tremble.
Steps BeastsBreathe() {
  return {Sway(WHATIF_LIES, Track::SCALE_Y, 1, 1.025, 2.9), Sway(IFONLY_SITS, Track::SCALE_Y, 1.02, 1, 3.4),
          Sway(Beast(6), Track::ANGLE, -0.008, 0.008, 0.3), Sway(Beast(4), Track::ANGLE, 0.008, -0.008, 0.26),
          Sway(FOG, Track::X, 490, 534, 9)};
}

Steps BeastsStand(bool driven, bool near) {
  Steps steps = {Put(WHATIF_GOES, {.x = WHATIF_AT.x, .y = WHATIF_AT.y, .scale = 0.82, .alp = 0}),
                 Put(IFONLY_GOES, {.x = IFONLY_AT.x, .y = IFONLY_AT.y, .scale = 0.88, .alp = 0}),
                 Put(HEAD, {.alp = double(near && !driven)}),
                 Put(FIST, {.x = FIST_DOWN.x, .y = FIST_DOWN.y, .scale = 1, .alp = double(near && driven)}),
                 ChangePicture(WHATIF_REARS, near ? "whatif_rears-reaches" : "whatif_rears"),
                 Hide(LULL_LOOKS),
                 Show(FOG),
                 Hide(WAY)};
  for (const int number : {2, 3, 7}) steps.push_back(driven ? Hide(Beast(number)) : Show(Beast(number)));
  for (const int number : {4, 5, 6}) steps.push_back(driven ? Show(Beast(number)) : Hide(Beast(number)));
  if (near) steps.push_back(Hide(WHATIF_LIES));
  return steps;
}

Steps CrowsAreGone(bool driven) {
  // He comes near, to sniff at the hands.
  const Steps head = {Together({Fade(HEAD, 1, 0.5), Fade(WHATIF_LIES, 0, 0.5)})};
  const Steps fist = {
      Put(FIST, {.x = SHOULDER.x, .y = SHOULDER.y, .scale = 0.4, .alp = 1}),
      ChangePicture(WHATIF_REARS, "whatif_rears-reaches"), PlaySound("aud_monsters_use_monster_hand"),
      Together({Move(FIST, FIST_DOWN, 0.5, Curve::EASE_IN), Scale(FIST, 1, 0.5, Curve::EASE_IN)}),
      Shake(FIST, 2, 1.6)};
  const std::string medal = "obj_monsters_step_3_hands_task";
  return {Fade(RiteGroup(2), 0, 0.5),
          InOrder(driven ? fist : head),
          Hide(medal),
          PlaySound("aud_monsters_use_third_stage"),
          Together({Fade(RiteGroup(3), 1, 0.3), ReachIn()}),
          Show(medal)};
}

// They fade into the fog. As it lifts, they are seen on the road home.
Steps BeastsGo(bool driven) {
  Steps fade = {Fade(FIST, 0, 0.5)}, seen;
  for (const int number : driven ? std::vector{6, 4, 5} : std::vector{3, 1, 2, 7})
    fade.push_back(Fade(Beast(number), 0, 0.5));
  for (const char* figure : {WHATIF_GOES, IFONLY_GOES, LULL_LOOKS}) seen.push_back(Fade(figure, 1, 0.6));
  return {Together(fade), PlaySound("aud_monsters_use_fog_middle_plan"),
          Together({Together(seen), Fade(FOG, 0, 2), Fade(WAY, 1, 2.5)}),
          Together({WalkHome(WHATIF_GOES, -22), InOrder({Wait(0.7), WalkHome(IFONLY_GOES, 22)})}),
          Together({Fade(WHATIF_GOES, 0, 0.4), Fade(IFONLY_GOES, 0, 0.4)})};
}

}  // namespace feast
