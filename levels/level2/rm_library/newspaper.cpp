#include <algorithm>

#include "game/content/puzzle.h"
#include "game/level.h"
#include "game/play/items.h"
#include "levels/level2/rm_library/puzzles.h"

namespace {

// In the order of the hints.
constexpr const char* CUTTINGS[] = {"man", "statue", "tree", "well"};
constexpr const char* PAGE = "obj_computer_interactive";
constexpr const char* WHOLE_PAGE = "obj_computer_win_interactive";

std::string Gap(const std::string& cutting) { return "spr_computer_interactive_" + cutting; }
std::string Icon(const std::string& cutting) { return Gap(cutting) + "_icon"; }
std::string Target(const std::string& cutting) { return "obj_computer_interactive_" + cutting + "_use"; }

// The state is the list of the cuttings that are in place.
class Cuttings : public Puzzle {
 public:
  explicit Cuttings(Place& place)
      : Puzzle(place, {.name = "newspaper",
                       .needs = {"use_librarycard", "use_wire", "use_filmreel"},
                       .play = {PlaySound("aud_win_mg_zz_computer"), Show(WHOLE_PAGE), Fade(PAGE, 0, 0.3)},
                       .lasting = {Show(WHOLE_PAGE), Delete(PAGE)},
                       .after = {Say("bbt_computer_win_interactive")},
                       .buttons = false}) {
    for (const std::string cutting : CUTTINGS) {
      Draggable(
          Icon(cutting),
          {.on_take = [this] { level.stage.PlayBeside({PlaySound("aud_clk_object_up_mg_zz_computer")}); },
           .on_drop = [=, this] { return Drop(cutting); }},
          [=, this] { return !IsPlaced(cutting); });
    }
  }

 private:
  Value Start() const override { return Value::array(); }
  Value Solution() const override { return CUTTINGS; }
  bool IsSolved() const override { return State().size() == std::size(CUTTINGS); }
  void Draw() override {
    for (const std::string cutting : State()) level.stage.Apply({Hide(Icon(cutting)), Hide(Gap(cutting))});
  }
  std::vector<std::string> Hint() const override {
    const char* next = *std::ranges::find_if(CUTTINGS, [this](const char* one) { return !IsPlaced(one); });
    return {Target(next), Icon(next)};
  }

  bool IsPlaced(const std::string& cutting) const {
    return std::count(State().begin(), State().end(), cutting) > 0;
  }

  bool Drop(const std::string& cutting) {
    if (!Overlap(Icon(cutting), Target(cutting))) {
      level.items.WrongApply();
      return false;
    }
    Value next = State();
    next.push_back(cutting);
    MakeMove(next, {PlaySound("aud_clk_object_dwn_mg_zz_computer"), Hide(Icon(cutting)),
                    Fade(Gap(cutting), 0, 0.3)});
    return true;
  }
};

}  // namespace

Row level2::Newspaper() { return Own<Cuttings>(); }
