// The merry-go-round of dreams. Two rings of figures cross in four places. A lever moves its ring on by one place, a
// statue turns the four dreams before it into its own kind, and every place wants the kind that it did not begin with.
#include <algorithm>
#include <array>
#include <map>
#include <set>
#include <utility>

#include "game/content/fittings.h"
#include "game/content/gestures.h"
#include "game/content/puzzle.h"
#include "game/level.h"
#include "game/names.h"
#include "game/player/progress.h"
#include "levels/levelext/levelext.h"

namespace {

// --- The places

enum Dream { CUPID = 1, IMP = 2 };

constexpr int RINGS = 2, PLACES = 16, FIGURES = 28;
using EachPlace = std::array<int, PLACES>;

constexpr EachPlace AT_START = {IMP, CUPID, CUPID, CUPID, CUPID, IMP, IMP, IMP,
                                IMP, CUPID, CUPID, CUPID, CUPID, IMP, IMP, IMP};
constexpr EachPlace WANTED = [] {
  EachPlace wanted = AT_START;
  for (int& dream : wanted) dream = CUPID + IMP - dream;
  return wanted;
}();

// Those before each statue; no ring shares them with the other.
constexpr int FIRST_IN_REACH = 5, LAST_IN_REACH = 8;
// A place of one ring, and which one of the other it is. It reads the same from either.
constexpr std::pair<int, int> CROSSINGS[] = {{1, 1}, {4, 12}, {9, 9}, {12, 4}};

constexpr EachPlace X[RINGS] = {
    {545, 478, 373, 295, 204, 127, 215, 301, 396, 485, 570, 651, 728, 808, 717, 631},
    {390, 478, 565, 649, 728, 807, 725, 645, 557, 485, 378, 292, 204, 138, 225, 307}};
constexpr EachPlace Y[RINGS] = {
    {135, 171, 212, 262, 306, 351, 400, 449, 502, 454, 408, 357, 312, 263, 221, 177},
    {135, 171, 210, 256, 312, 353, 400, 450, 504, 454, 409, 356, 306, 264, 222, 180}};
// From the back to the front.
constexpr EachPlace ROWS = {1, 2, 3, 4, 5, 6, 7, 8, 9, 8, 7, 6, 5, 4, 3, 2};
double SizeAt(int at) { return 0.64 + 0.04 * ROWS[at]; }

// --- What stands there

using Ring = std::array<std::pair<int, int>, PLACES>;  // in each place a figure, and what it is
using Rings = std::array<Ring, RINGS>;                 // a figure at a crossing is in both

constexpr EachPlace FIGURES_AT_START[RINGS] = {{1, 14, 13, 12, 11, 24, 23, 22, 21, 8, 7, 6, 5, 4, 3, 2},
                                               {28, 14, 15, 16, 5, 17, 18, 19, 20, 8, 9, 10, 11, 25, 26, 27}};

Rings With(Rings rings, const EachPlace& dreams) {
  for (Ring& ring : rings) {
    for (int at = 0; at < PLACES; ++at) ring[at].second = dreams[at];
  }
  return rings;
}

Rings AfterLever(Rings rings, int side) {
  Ring &turned = rings[side - 1], &other = rings[RINGS - side];
  std::ranges::rotate(turned, turned.end() - 1);
  for (const auto& [here, there] : CROSSINGS) other[there] = turned[here];
  return rings;
}

Rings AfterStatue(Rings rings, int side) {
  for (int at = FIRST_IN_REACH; at <= LAST_IN_REACH; ++at) rings[side - 1][at].second = side;
  return rings;
}

std::map<int, int> DreamsOf(const Rings& rings) {
  std::map<int, int> dreams;
  for (const Ring& ring : rings) dreams.insert(ring.begin(), ring.end());
  return dreams;
}

// --- What is seen

constexpr double MOVE_SECONDS = 0.4, FLIP_SECONDS = 0.3, DOZE_SECONDS = 1;
constexpr double LAST_FLIP = 0.6;                         // after a statue has rung
constexpr double WAVE_DELAY = 0.085, WAVE_SECONDS = 2.7;  // from one figure to the next, when all turn
constexpr double STANDS = -7;  // at the back of its tile, so that the sign can be seen

std::string Named(const std::string& what, int number) {
  return "spr_angelsanddemons_" + what + "_" + std::to_string(number);
}
constexpr Numbered Figure{"obj_angelsanddemons_fig_"};
std::string Body(int number) { return Named("fig", number); }
// In its belly, and on the tile beneath.
std::string Lamp(int number) { return Named("lamp", number); }
std::string Pool(int number) { return Named("pool", number); }
std::string PictureOf(int dream) { return dream == CUPID ? "cupid" : "imp"; }
std::string Asleep(int dream) { return PictureOf(dream) + "-asleep"; }

// It comes round on its foot, in the dark, as what it has become.
Step Flip(int figure, const Step& change) {
  const std::string body = Body(figure);
  return InOrder(
      {Together({Animate(body, Track::SCALE_X, {{FLIP_SECONDS / 2, 0, Curve::EASE_IN}}),
                 Fade(Lamp(figure), 0, FLIP_SECONDS / 2), Fade(Pool(figure), 0, FLIP_SECONDS / 2)}),
       change, Animate(body, Track::SCALE_X, {{FLIP_SECONDS / 2, 1, Curve::EASE_OUT}})});
}

Step LeverGoesOver(int side) {
  const std::string lever = Named("lever", side);
  const double rest = side == 1 ? -0.6 : 0.6;
  return InOrder(
      {PlaySound("aud_angels_btn_click"), Turn(lever, -rest, 0.2, Curve::EASE_IN), Turn(lever, rest, 0.25)});
}

Step BellRings(int side) {
  const std::string bell = Named("bell", side);
  return InOrder({PlaySound("aud_angels_statue_click"), Turn(bell, 0.6, 0.12), Turn(bell, -0.5, 0.16),
                  Turn(bell, 0.3, 0.14), Turn(bell, 0, 0.12)});
}

// One after the other they sit down where they stand, and drop off.
Steps FallAsleep(const Rings& rings) {
  Steps steps;
  for (const auto& [figure, dream] : DreamsOf(rings)) {
    const std::string body = Body(figure);
    steps.push_back(
        InOrder({Wait(DOZE_SECONDS / FIGURES * figure), Stop(body), ChangePicture(body, Asleep(dream)),
                 Put(body, {.y = STANDS}), Animate(body, Track::SCALE_Y, {{0.1, 0.85}, {0.4, 1}})}));
  }
  return steps;
}

Step OpenTheOrgan() {
  return Together({SwingDoors("spr_angelsanddemons_door", 0.7), Fade("spr_angelsanddemons_warmth", 1, 1),
                   Fade("pfx_angelsanddemons_sleep", 1, 1),
                   ChangePicture(Named("statue", 2), "demon-asleep")});
}

// --- The puzzle

class MerryGoRound : public Puzzle {
 public:
  explicit MerryGoRound(Place& place)
      : Puzzle(place, {.play = {Do([this](Level& level) {
                                  level.stage.PlayBeside({Wait(LAST_FLIP), Together(FallAsleep(Now()))});
                                }),
                                If(Not(InReplay()), {Show("spr_angelsanddemons_stoneheart"),
                                                     Show("spr_angelsanddemons_mysteriousrune44")}),
                                PlaySound("aud_angels_opendoor"), OpenTheOrgan()},
                       .lasting = {OpenTheOrgan()}}) {
    for (int side = 1; side <= RINGS; ++side) {
      const std::string lever = Named("lever", side), statue = Named("statue", side);
      LightUp(place, lever, Named("way", side), [this](bool there) { return there && IsInPlay(); });
      Clickable(lever, [=, this] { PullLever(side); });
      LightUp(place, statue, Named("reach", side), [this](bool there) { return there && IsInPlay(); });
      Clickable(statue, [=, this] { WakeStatue(side); });
      place.Mention({LeverGoesOver(side), BellRings(side)});
    }
    for (const int dream : {CUPID, IMP})
      place.Mention({ChangePicture(Body(1), PictureOf(dream)), ChangePicture(Body(1), Asleep(dream))});
  }

 private:
  Value Start() const override {
    Rings rings;
    for (int ring = 0; ring < RINGS; ++ring) {
      for (int at = 0; at < PLACES; ++at) rings[ring][at] = {FIGURES_AT_START[ring][at], AT_START[at]};
    }
    return rings;
  }
  Value Solution() const override { return With(Now(), WANTED); }
  Rings Now() const { return State().is_null() ? Start() : State(); }

  // Only the dreams turn; the figures stay where the levers have brought them.
  void Reset() override { TurnAll(AT_START); }
  void Skip() override { TurnAll(WANTED); }
  void TurnAll(const EachPlace& dreams) {
    const Rings next = With(Now(), dreams);
    if (next != Now()) MakeMove(next, {Together({Together(Flips(next, WAVE_DELAY)), Wait(WAVE_SECONDS)})});
  }

  void PullLever(int side) {
    const Rings next = AfterLever(Now(), side);
    Steps steps = {LeverGoesOver(side)};
    for (int at = 0; at < PLACES; ++at) {
      const std::string figure = Figure(next[side - 1][at].first);
      steps.push_back(Put(figure, {.z = ROWS[at]}));
      steps.push_back(Move(figure, Vec(X[side - 1][at], Y[side - 1][at]), MOVE_SECONDS, Curve::LINEAR));
      steps.push_back(Scale(figure, SizeAt(at), MOVE_SECONDS, Curve::LINEAR));
    }
    MakeMove(next, {Together(steps)});
  }

  void WakeStatue(int side) {
    const Rings next = AfterStatue(Now(), side);
    level.stage.Play({BellRings(side)}, [=, this] {
      // They turn while the player may go on.
      for (int at = FIRST_IN_REACH; at <= LAST_IN_REACH; ++at) turning_.insert(next[side - 1][at].first);
      level.stage.PlayBeside({Together(Flips(next, 0.08))}, [this] {
        turning_.clear();
        ShowDreams();
      });
      MakeMove(next);
    });
  }

  // Those that are to be something else, one after the other.
  Steps Flips(const Rings& next, double delay) const {
    const std::map<int, int> before = DreamsOf(Now());
    Steps flips;
    for (const auto& [figure, dream] : DreamsOf(next)) {
      if (dream != before.at(figure))
        flips.push_back(InOrder({Wait(delay * double(flips.size())),
                                 Flip(figure, ChangePicture(Body(figure), PictureOf(dream)))}));
    }
    return flips;
  }

  void Draw() override {
    const Rings now = Now();
    for (int ring = 0; ring < RINGS; ++ring) {
      for (int at = 0; at < PLACES; ++at) {
        scene.Set(Figure(now[ring][at].first),
                  {.x = X[ring][at], .y = Y[ring][at], .z = ROWS[at], .scale = SizeAt(at)});
      }
    }
    ShowDreams();
  }

  void ShowDreams() {
    const Rings now = Now();
    const bool is_over = level.progress.IsEventDone("win_angelsanddemons");
    for (int ring = 0; ring < RINGS; ++ring) {
      int right = 0;
      for (int at = 0; at < PLACES; ++at) {
        const auto& [figure, dream] = now[ring][at];
        right += dream == WANTED[at];
        if (turning_.contains(figure)) continue;
        level.stage.Apply({ChangePicture(Body(figure), is_over ? Asleep(dream) : PictureOf(dream)),
                           ChangePicture(Lamp(figure), "lamp-" + PictureOf(dream)),
                           ChangePicture(Pool(figure), "pool-" + PictureOf(dream))});
        Light(figure, dream == WANTED[at], !is_over);
      }
      // The light at a statue's foot grows with the dreams of its ring.
      scene.Set(Named("right", ring + 1), {.alp = double(right) / PLACES});
    }
  }

  // What stands right lights up, and dances.
  void Light(int figure, bool is_right, bool dances) {
    const std::string body = Body(figure);
    for (const std::string& light : {Lamp(figure), Pool(figure)})
      level.stage.Blend({is_right ? Show(light) : Hide(light)});
    if (!is_right || !dances) return level.stage.Apply({Stop(body), Put(body, {.y = STANDS})});
    if (!scene.IsAnimated(body, Track::XY))
      level.stage.Apply({Sway(body, Track::XY, Vec{0, STANDS}, Vec{0, STANDS - 6}, 0.9 + 0.02 * figure)});
  }

  std::set<int> turning_;  // figures
};

}  // namespace

Rows levelext::AngelsAndDemons() {
  return {
      Exit{"rm_gloomycemetery"},
      Own<MerryGoRound>(),
      Remark{.object = "spr_angelsanddemons_organ",
             .when = Not("win_angelsanddemons"),
             .play = {PlaySound("aud_angels_shut"),
                      Together({Shake("spr_angelsanddemons_door_left", 2),
                                Shake("spr_angelsanddemons_door_right", 2)}),
                      Say("bbt_angelsanddemons_organ")}},
      While{{"win_angelsanddemons", Not(InReplay())},
            {Get{.item = "stoneheart", .after = {Take("get_mysteriousrune44")}, .free = true},
             Get{.item = "mysteriousrune44", .adds = "mysteriousrune44", .free = true}}},
  };
}
