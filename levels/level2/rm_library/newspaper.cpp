#include "game/content/gaps.h"
#include "game/level.h"
#include "levels/level2/rm_library/puzzles.h"

using level2::PAGE;

namespace {

constexpr const char* WHOLE_PAGE = "obj_computer_win_interactive";

std::string Gap(const std::string& cutting) { return "spr_computer_interactive_" + cutting; }

class Cuttings : public Gaps {
 public:
  explicit Cuttings(Place& place)
      : Gaps(place,
             {.name = "newspaper",
              .needs = {"use_librarycard", "use_wire", "use_filmreel"},
              .play = {PlaySound("aud_win_mg_zz_computer"),
                       Together({FadeSoftly(WHOLE_PAGE, 1, 0.3), FadeSoftly(PAGE, 0, 0.3)})},
              .lasting = {Show(WHOLE_PAGE), Delete(PAGE)},
              .after = {Say("bbt_computer_win_interactive")},
              .buttons = false,
              .saved_as = "found"},
             All(), {.taken = "aud_clk_object_up_mg_zz_computer", .remarks_miss = true}) {
    for (const Thing& cutting : things()) {
      Clickable(
          cutting.gap, [] {}, [this, &cutting] { return !IsPlaced(cutting); }, "CURSOR_USE");
    }
  }

 private:
  static std::vector<Thing> All() {
    std::vector<Thing> cuttings;
    for (const std::string name : {"man", "statue", "tree", "well"})
      cuttings.push_back({name, Gap(name) + "_icon", "obj_computer_interactive_" + name + "_use"});
    return cuttings;
  }

  Steps Settle(const Thing& cutting) override {
    return {PlaySound("aud_clk_object_dwn_mg_zz_computer"), Hide(cutting.object),
            FadeSoftly(Gap(cutting.name), 0, 0.3)};
  }

  void Draw() override {
    for (const Thing& cutting : things()) {
      if (IsPlaced(cutting)) level.stage.Apply({Hide(cutting.object), Hide(Gap(cutting.name))});
    }
  }
};

}  // namespace

Row level2::Newspaper() { return Own<Cuttings>(); }
