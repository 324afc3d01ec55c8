#include "game/content/gaps.h"
#include "game/level.h"
#include "levels/level2/ho_inshaft/shaft.h"

namespace level2::shaft {
namespace {

constexpr std::size_t ON_A_PAGE = 3;

constexpr const char* FIRST_PAGE = "obj_inshaft_page1";
constexpr const char* SECOND_PAGE = "obj_inshaft_page2";
constexpr const char* LEAF = "spr_inshaft_leaf";

Step TurnThePage() {
  return InOrder({PlaySound("aud_page_turn_ho_inshaft"),
                  Together({Fade(FIRST_PAGE, 0, 0.7), Fade(LEAF, 1, 0.3)}), Scale(LEAF, {-1, 1}, 0.7),
                  Hide(LEAF), Tell("bbt_inshaft_page2"), Fade(SECOND_PAGE, 1, 1)});
}

class Logbook : public Gaps {
 public:
  Logbook(Place& place, const Condition& needs)
      : Gaps(place, {.name = "ho_inshaft", .needs = needs, .buttons = false, .saved_as = "diary_found"},
             All(), {.taken = "aud_clk_up_ho_inshaft", .let_go = "aud_clk_dwn_ho_inshaft"}) {
    place.Mention({TurnThePage()});
  }

 private:
  // Three on the first page, and three on the second.
  static std::vector<Thing> All() {
    std::vector<Thing> things;
    for (const std::string name : {"cap", "security", "club", "stethoscope", "buks", "watches"})
      things.push_back({name, "spr_inshaft_" + name, "spr_inshaft_" + name + "_on"});
    return things;
  }

  bool IsTurned() const { return State().size() >= ON_A_PAGE; }
  bool IsOffered(const Thing& thing) const override { return (&thing >= &things()[ON_A_PAGE]) == IsTurned(); }

  Steps Settle(const Thing& thing) override {
    return {Put(thing.object, {.visible = false}), Fade(thing.gap, 1, 0.6)};
  }

  Steps ComeBack(const Thing& thing) override {
    return {Animate(thing.object, Track::ALPHA, {{0, 0}, {0.3, 1}})};
  }

  void Draw() override {
    for (const Thing& thing : things()) {
      scene.Set(thing.object, {.visible = !IsPlaced(thing)});
      scene.Set(thing.gap, {.alp = IsPlaced(thing)});
    }
    if (State().size() == ON_A_PAGE && place.IsShown()) return level.stage.Play({TurnThePage()});
    scene.Set(FIRST_PAGE, {.alp = !IsTurned()});
    scene.Set(SECOND_PAGE, {.alp = IsTurned()});
  }
};

}  // namespace

Row Diary(const Condition& needs) { return Own<Logbook>(needs); }

}  // namespace level2::shaft
