#include <algorithm>
#include <array>

#include "engine/engine.h"
#include "game/content/puzzle.h"
#include "game/level.h"
#include "levels/gestures.h"
#include "levels/level2/ho_inshaft/shaft.h"

namespace level2::shaft {
namespace {

constexpr std::array THINGS = {"cap", "security", "club", "stethoscope", "buks", "watches"};
constexpr std::size_t ON_A_PAGE = 3;

constexpr const char* FIRST_PAGE = "obj_inshaft_page1";
constexpr const char* SECOND_PAGE = "obj_inshaft_page2";
constexpr const char* LEAF = "spr_inshaft_leaf";

std::string Loose(const std::string& thing) { return "spr_inshaft_" + thing; }
std::string Gap(const std::string& thing) { return Loose(thing) + "_on"; }

Step TurnThePage() {
  return InOrder({Wait(1.2), PlaySound("aud_page_turn_ho_inshaft"),
                  Together({Fade(FIRST_PAGE, 0, 0.7), Fade(LEAF, 1, 0.3)}), Scale(LEAF, {-1, 1}, 0.7),
                  Hide(LEAF), Announce("bbt_inshaft_page2"), Fade(SECOND_PAGE, 1, 1)});
}

// Its state is the list of the things that are in their gaps.
class Logbook : public Puzzle {
 public:
  Logbook(Place& place, const Condition& needs)
      : Puzzle(place, {.name = "ho_inshaft", .needs = needs, .buttons = false}) {
    place.Mention({TurnThePage()});
    for (std::size_t i = 0; i < THINGS.size(); ++i) {
      const std::string thing = THINGS[i];
      Draggable(Loose(thing),
                {.on_take = [this] { level.stage.PlayBeside({PlaySound("aud_clk_up_ho_inshaft")}); },
                 .on_drop = [=, this] { return Drop(thing); }},
                [=, this] { return !IsPlaced(thing) && (i >= ON_A_PAGE) == IsTurned(); });
    }
  }

 private:
  Value Start() const override { return Value::array(); }
  Value Solution() const override { return THINGS; }
  bool IsSolved() const override { return State().size() == THINGS.size(); }

  bool IsPlaced(const std::string& thing) const { return std::ranges::count(State(), Value(thing)) > 0; }
  bool IsTurned() const { return State().size() >= ON_A_PAGE; }

  bool Drop(const std::string& thing) {
    level.stage.PlayBeside({PlaySound("aud_clk_dwn_ho_inshaft")});
    if (level.engine.input.IsCancelled() || !Overlap(Loose(thing), Gap(thing))) return false;
    Value next = State();
    next.push_back(thing);
    Steps steps = {Put(Loose(thing), {.visible = false}), Fade(Gap(thing), 1, 0.6)};
    if (next.size() == ON_A_PAGE) steps.push_back(TurnThePage());
    MakeMove(next, steps);
    return true;
  }

  void Draw() override {
    scene.Set(FIRST_PAGE, {.alp = !IsTurned()});
    scene.Set(SECOND_PAGE, {.alp = IsTurned()});
    for (const char* thing : THINGS) {
      scene.Set(Loose(thing), {.visible = !IsPlaced(thing)});
      scene.Set(Gap(thing), {.alp = IsPlaced(thing)});
    }
  }

  std::vector<std::string> Hint() const override {
    const char* next = *std::ranges::find_if(THINGS, [this](const char* thing) { return !IsPlaced(thing); });
    return {Gap(next), Loose(next)};
  }
};

}  // namespace

Step Announce(const std::string& page) { return InOrder({Tell(page), Wait(2.8), HideThought()}); }

Row Diary(const Condition& needs) { return Own<Logbook>(needs); }

}  // namespace level2::shaft
