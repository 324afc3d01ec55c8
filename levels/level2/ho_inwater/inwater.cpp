// Beside the jetty: four hauls of the scoop net, with three things to find in each. The fifth brings up a wreath.
#include "game/content/seek.h"
#include "game/names.h"
#include "levels/level2/level2.h"

namespace {

const std::vector<Names> CATCHES = {{"carbin", "lion", "compass"},
                                    {"scisors", "corckscrew", "heart"},
                                    {"snake", "hook", "glasses"},
                                    {"car", "knife", "fish"}};
constexpr int LAST_HAUL = 5;
constexpr Vec ABOVE = {512, 334}, BELOW = {760, 520};
constexpr double SUNK = 0.55;  // the size of the net at the bottom
constexpr double PAUSE = 2;    // after the last find of a haul

constexpr Numbered Haul{"haul"};
std::string Net(int haul) { return "obj_inwater_" + Haul(haul); }

Step Raise(int haul) {
  const std::string net = Net(haul);
  return InOrder({PlaySound("aud_scoopnet1_ho_inwater"), Put(net, {.visible = true}), Move(net, BELOW, 0),
                  Scale(net, SUNK, 0),
                  Together({Fade(net, 1, 0.7), Move(net, ABOVE, 1.4, Curve::EASE_OUT),
                            Scale(net, 1, 1.4, Curve::EASE_OUT)})});
}

Step Lower(int haul) {
  const std::string net = Net(haul);
  return InOrder({PlaySound("aud_scoopnet2_ho_inwater"),
                  Together({Fade(net, 0, 1.2), Move(net, BELOW, 1.2), Scale(net, SUNK, 1.2)}), Wait(0.8)});
}

Steps Draw(int haul) { return haul == 1 ? Steps{Raise(haul)} : Steps{Lower(haul - 1), Raise(haul)}; }

// That net is up, and all before it are gone.
Steps Drawn(int haul) {
  Steps steps = {Put(Net(haul), {.alp = 1, .visible = true})};
  for (int earlier = 1; earlier < haul; ++earlier) steps.push_back(Delete(Net(earlier)));
  return steps;
}

Seek Hauls() {
  Seek seek = {.tasks = {},
               .pause = PAUSE,
               .play = {If(Not(InReplay()), Draw(LAST_HAUL))},
               .lasting = {If(Not(InReplay()), Drawn(LAST_HAUL))}};
  Names before;
  for (int haul = 1; haul < LAST_HAUL; ++haul) {
    seek.handlings.push_back({.name = Haul(haul),
                              .behind = before,
                              .play = Draw(haul),
                              .lasting = Drawn(haul),
                              .pause = haul == 1 ? 0 : PAUSE});
    before = CATCHES[haul - 1];
    for (const std::string& thing : before) seek.tasks.push_back({.name = thing, .behind = {Haul(haul)}});
  }
  return seek;
}

}  // namespace

Rows level2::InWater() {
  return {Exit{"rm_nearlake"}, Hauls(),
          Get{.item = "wreath", .needs = "win_inwater", .after = {GoTo("rm_nearlake")}, .free = true}};
}
