// Alex walks from pane to pane, and each that he leaves turns light or dark. He has to reach Lu with all of them
// lit, past three of the player's fears.
#include <algorithm>

#include "game/content/fittings.h"
#include "game/content/gestures.h"
#include "game/content/puzzle.h"
#include "game/level.h"
#include "game/names.h"
#include "game/player/progress.h"
#include "levels/level3/mg_stainedglass/window.h"

namespace {

constexpr int NODES = 21;  // counted from 1; Lu waits at the last

// Where each node leads. From 3 to 4 there is no way back.
const std::vector<int> MOVES[NODES] = {{2, 3},
                                       {1, 3, 4},
                                       {1, 2, 4, 5, 8},
                                       {2, 5},
                                       {3, 4, 6, 8},
                                       {5, 7},
                                       {6, 8, 9},
                                       {3, 5, 7, 10, 13, 14},
                                       {7, 13, 16},
                                       {8, 11},
                                       {10, 12},
                                       {11, 14, 15},
                                       {8, 9, 14, 16},
                                       {8, 12, 13, 15},
                                       {12, 14, 16},
                                       {9, 13, 15, 17, 18},
                                       {16, 18, 19},
                                       {16, 17, 20},
                                       {17, 20},
                                       {18, 19, 21},
                                       {20}};

// A figure that scares Alex once, when he comes to its node.
struct Slot {
  int number, node;
  Fear kind;
  const char* otherwise;
};
constexpr Slot SLOTS[] = {
    {1, 11, Fear::WEAPONS, "knifes"}, {2, 9, Fear::FIGURES, "clowns"}, {3, 18, Fear::CREATURES, "snakes"}};

constexpr const char *ALEX = "obj_stainedglass_alex", *SCARE = "spr_stainedglass_scare";
constexpr const char* SHINE = "spr_stainedglass_shine";

constexpr Numbered Node{"obj_stainedglass_move_"}, Mark{"spr_stainedglass_glow_empty_"};
std::string Glow(int node, const std::string& view = "stainedglass") {
  return "spr_" + view + "_glow_" + std::to_string(node);
}
std::string Figure(const Slot& slot, const std::string& view = "stainedglass") {
  return "spr_" + view + "_figure_" + std::to_string(slot.number);
}

Step ShowFear(const std::string& object, const Slot& slot, const std::string& ending = "") {
  return ByPhobia(slot.kind, slot.otherwise, [=](const std::string& phobia) -> Steps {
    return {ChangePicture(object, "assets/levels/level3/mg_stainedglass/" + phobia + ending)};
  });
}

// Alex hides from it, and from some longer than from others.
Step HideFrom(const Slot& slot) {
  return ByPhobia(slot.kind, slot.otherwise, [=](const std::string& phobia) -> Steps {
    const double back = slot.kind == Fear::FIGURES ? 0.7 : phobia == "snakes" ? 0.6 : 0.8;
    return {Animate(ALEX, Track::ALPHA, {{0.1, 0}, {back - 0.1, 0}, {back, 1}})};
  });
}

// It leaps out of the glass, and is gone.
Step Scare(const Slot& slot, Vec from) {
  const std::string number = std::to_string(slot.number);
  return InOrder({Say("bbt_stainedglass_alex_" + number),
                  PlayVoice("aud_sgpuzzle_" + std::to_string(slot.number + 1) + "_voc"),
                  ShowFear(SCARE, slot, "_scare"), Put(SCARE, {.x = from.x, .y = from.y, .scale = 0.25}),
                  PlaySound("aud_stainedglass_scare_" + number), Hide(Figure(slot)), Show(SCARE),
                  Together({Move(SCARE, {512, 380}, 0.2), Scale(SCARE, 1.1, 0.2, Curve::EASE_OUT),
                            HideFrom(slot), InOrder({Wait(0.25), Shake(SCARE, 12, 0.6)})}),
                  Fade(SCARE, 0, 0.4)});
}

Steps Dawn() {
  return {Scale(SHINE, 14, 0.9, Curve::EASE_IN),
          If(Not(InReplay()), {Show("spr_stainedglass_elementstone1")}), Scale(SHINE, 0, 0.7)};
}

class Walk : public Puzzle {
 public:
  explicit Walk(Place& place)
      : Puzzle(place, {.needs = level3::WindowIsCast(),
                       .play = Dawn(),
                       .lasting = {Show(Glow(NODES))},  // Lu's pane, too, is lit now
                       .saved_as = BY_FIELDS}) {
    for (int node = 1; node <= NODES; ++node) {
      for (const std::string& light : {Glow(node), Mark(node)}) PutOn(light, node);
      Clickable(
          Node(node), [=, this] { WalkTo(node); },
          [=, this] { return std::ranges::count(MOVES[Alex() - 1], node) > 0; });
      LightUp(place, Node(node), Mark(node), 0);
    }
    for (const Slot& slot : SLOTS) place.Mention({Scare(slot, {})});
  }

 private:
  static Value At(int node, bool passed) {
    return {{"alex", node},
            {"moves", std::vector<bool>(NODES, passed)},
            {"win_scare", std::vector<bool>(std::size(SLOTS), passed)}};
  }
  Value Start() const override { return At(1, false); }
  Value Solution() const override { return At(NODES, true); }

  int Alex() const { return State()["alex"]; }
  bool IsLit(int node) const { return State()["moves"][node - 1]; }
  bool HasScared(const Slot& slot) const { return State()["win_scare"][slot.number - 1]; }

  bool IsSolved() const override { return !State().is_null() && Alex() == NODES && AreLit(State()["moves"]); }
  // All but Lu's.
  static bool AreLit(const std::vector<bool>& panes) {
    return std::ranges::count(panes.begin(), panes.end() - 1, false) == 0;
  }

  Vec PointOf(int node) const { return {scene.Get(Node(node)).x, scene.Get(Node(node)).y}; }
  void PutOn(const std::string& object, int node) {
    scene.Set(object, {.x = PointOf(node).x, .y = PointOf(node).y});
  }

  void WalkTo(int node) {
    const int from = Alex();
    Value next = State();
    next["alex"] = node;
    next["moves"][from - 1] = !IsLit(from);
    Steps steps = {PlaySound("aud_clk_figure_2_move_figuredots"),
                   Put(Glow(from), {.alp = double(!IsLit(from))}),
                   Move(ALEX, PointOf(node), 0.5, Curve::LINEAR)};
    for (const Slot& slot : SLOTS) {
      if (slot.node != node || HasScared(slot)) continue;
      next["win_scare"][slot.number - 1] = true;
      steps.push_back(
          Do([=, this](Level&) { MakeMove(next); }));  // whoever leaves while he is afraid keeps it
      steps.push_back(Scare(slot, PointOf(node)));
    }
    MakeMove(next, steps);
  }

  void Skip() override {
    Steps all = {InOrder({ChangeUnseen(ALEX, {Move(ALEX, PointOf(NODES), 0.1)}, 0.4), Wait(0.4)})};
    for (int node = 1; node <= NODES; ++node)
      all.push_back(Animate(Glow(node), Track::ALPHA, {{0, 0}, {0.5, 1}}));
    Value won = Solution();
    won["win_scare"] = State()["win_scare"];  // those that have not scared him stay in the window
    MakeMove(won, {Together(all)});
  }

  void Draw() override {
    PutOn(ALEX, Alex());
    const bool won = level.progress.IsEventDone("win_stainedglass");
    for (int node = 1; node <= NODES; ++node) scene.Set(Glow(node), {.alp = won || IsLit(node)});
    for (const Slot& slot : SLOTS) scene.Set(Figure(slot), {.alp = !HasScared(slot)});
  }
};

}  // namespace

Step level3::WindowLook(const std::string& view) {
  const std::string glitch = "spr_" + view + "_glitch_";
  Steps steps = {Loop(glitch + "2", Track::ALPHA, {{0, 0}, {0.3, 0}, {0.4, 1}, {1.1, 1}}),
                 Loop(glitch + "3", Track::ALPHA, {{0, 0}, {0.7, 0}, {0.8, 1}, {1.1, 1}})};
  for (const Slot& slot : SLOTS) {
    steps.push_back(ShowFear(Figure(slot, view), slot));
    steps.push_back(Sway(Figure(slot, view), Track::ANGLE, -0.04, 0.04, 2 + 0.4 * slot.number));
  }
  return InOrder(steps);
}

Step level3::WindowAsLeft(const std::string& view) {
  return Do([view](Level& level) {
    Scene& scene = level.scene;
    for (int node = 1; node <= NODES; ++node) {
      const Object& glow = scene.Get(Glow(node));
      scene.Set(Glow(node, view), {.x = glow.x, .y = glow.y, .alp = glow.alp});
    }
    for (const Slot& slot : SLOTS) {
      if (scene.Exists(Figure(slot, view)))
        scene.Set(Figure(slot, view), {.alp = scene.Get(Figure(slot)).alp});
    }
    scene.Set("spr_" + view + "_alex", {.x = scene.Get(ALEX).x, .y = scene.Get(ALEX).y});
  });
}

Row level3::WindowWalk() { return Own<Walk>(); }
