// Quick's diary. The water has loosened its leaves, so each is laid aside as it is read, and what he hid lies under the
// last. It begins anew whenever it is opened, and before its end only leaving the fire puts it away. At its end any click
// does.
#include "game/content/gestures.h"
#include "game/content/rows.h"
#include "game/help/hints.h"
#include "game/level.h"
#include "game/names.h"
#include "levels/levelext/rm_outskirts/outskirts.h"

namespace {

constexpr const char* EVENT = "clk_turningdiary";
constexpr const char* OPEN = "obj_rebonfire_diary_big";
constexpr const char* LEAVES = "obj_rebonfire_clk_turningdiary";
constexpr int LAST = 3;
constexpr Vec BOUND{-16, -8}, LAID_ASIDE{-115, 17};
constexpr double ASKEW = 0.05;

constexpr Numbered Leaf{"spr_rebonfire_page_"}, Words{"txt_rebonfire_page_"}, Drawing{"zz_rebonfire/drawing"};

class Diary : public Actor {
 public:
  explicit Diary(Place& place) : Actor(place) {
    place.Add({EVENT, "use_wetdiary", {}, HintRecord{.type = HintRecord::Type::CLICK}});
    place.Claim(
        levelext::outskirts::DIARY, "use_wetdiary", [this] { Unfold(); }, "CURSOR_LOUPE");
    OnPress(LEAVES, [this] { TurnOn(); });
    OnPress(OPEN, [this] {
      if (turned_ == LAST) Shut();
    });
    for (const Steps& steps : {Bind(), opened_, shut_, TurnLeaf(1), TurnLeaf(2), TurnLeaf(3)})
      place.Mention(steps);
  }

 private:
  void Unfold() {
    turned_ = 0;
    is_open_ = true;
    level.stage.Apply(Bind());
    level.stage.Play(opened_, [this] { Refresh(); });
  }

  void TurnOn() {
    ++turned_;
    level.stage.Play(TurnLeaf(turned_), [this] { Refresh(); });
  }

  void Shut() {
    is_open_ = false;
    level.stage.Play(shut_, [this] { Refresh(); });
  }

  void Close() override {
    if (is_open_) level.stage.Apply(shut_);
    is_open_ = false;
  }

  static Steps Bind() {
    Steps steps = {Enable(OPEN), Enable(LEAVES)};
    for (int leaf = 1; leaf <= LAST; ++leaf) {
      steps.push_back(
          InOrder({ChangePicture(Leaf(leaf), "zz_rebonfire/leaf"), Show(Words(leaf)),
                   Put(Leaf(leaf), {.x = BOUND.x, .y = BOUND.y, .z = 4.0 - leaf, .scale = 1, .ang = 0})}));
    }
    return steps;
  }

  static Steps TurnLeaf(int leaf) {
    Steps steps = {
        HideThought(),
        Together({TurnOver(Leaf(leaf), Drawing(leaf), {-1.1, 1}, 0.5), Move(Leaf(leaf), LAID_ASIDE, 1),
                  Turn(Leaf(leaf), ASKEW * (leaf - 2), 1), InOrder({Wait(0.5), Hide(Words(leaf))})}),
        Put(Leaf(leaf), {.z = leaf - 3.0})};
    if (leaf < LAST) {
      steps.push_back(Say("bbt_bonefire_clk_note_" + std::to_string(leaf + 1)));
    } else {
      steps.insert(steps.end(), {Disable(LEAVES), SetDone(EVENT)});
    }
    return steps;
  }
  // What has to be clicked next, for the thing that lies under the last leaf too.
  void Refresh() override {
    const std::string next = !is_open_ ? levelext::outskirts::DIARY : turned_ < LAST ? LEAVES : "";
    if (HintRecord* turning = level.hints.Find(EVENT)) turning->use_place = next;
    for (const std::string item : {"threads", "charmremovalamulet"}) {
      HintRecord* thing = level.hints.Find("get_" + item);
      if (thing) thing->get_obj = next.empty() ? "spr_rebonfire_" + item : next;
    }
  }

  const Steps opened_ = {Say("bbt_bonefire_clk_note_1"),
                         Together({Fade(OPEN, 1, 0.3), Scale(OPEN, 1.12, 0.3)})};
  const Steps shut_ = {Disable(OPEN), Disable(LEAVES), Together({Fade(OPEN, 0, 0.3), Scale(OPEN, 0, 0.3)})};
  bool is_open_ = false;
  int turned_ = 0;
};

}  // namespace

Row levelext::outskirts::TurningDiary() { return Own<Diary>(); }
