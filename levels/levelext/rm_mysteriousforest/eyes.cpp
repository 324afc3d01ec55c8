#include "game/content/director.h"
#include "game/content/fittings.h"
#include "game/content/puzzle.h"
#include "game/level.h"
#include "game/names.h"
#include "levels/levelext/rm_mysteriousforest/puzzles.h"

namespace {

constexpr int EYES = 7, NONE_CHOSEN = 0;

constexpr Numbered Slot{"obj_monument_mmg_eye"};
std::string Lid(int slot) { return Slot(slot) + "_close"; }
constexpr Numbered Eye{"spr_monument_mmg_eye"};
std::string Glow(int slot) { return Eye(slot) + "_light"; }

// Eye 1 is wide awake, eye 7 is shut. The state tells which one looks out of each slot.
class Eyes : public Puzzle {
 public:
  Eyes(Place& place, const Step& falls_asleep)
      : Puzzle(place, {.name = "monument", .play = {falls_asleep}, .lasting = {falls_asleep}}) {
    for (int slot = 1; slot <= EYES; ++slot) {
      Clickable(
          Slot(slot), [=, this] { Press(slot); }, [=, this] { return slot != chosen_; });
    }
    place.Mention({PlaySound("aud_clk_eye_up_zz_monumentext"), PlaySound("aud_clk_eye_dwn_zz_monumentext")});
  }

 private:
  Value Start() const override { return {7, 5, 4, 3, 1, 6, 2}; }
  Value Solution() const override { return {1, 2, 3, 4, 5, 6, 7}; }

  void Press(int slot) {
    if (chosen_ != NONE_CHOSEN) return Swap(chosen_, slot);
    chosen_ = slot;
    level.director.Refresh();
    level.stage.Play({PlaySound("aud_clk_eye_up_zz_monumentext"), Fade(Glow(slot), 1, 0.3)});
  }

  // They trade places behind their lids.
  void Swap(int one, int other) {
    Value next = State();
    std::swap(next[one - 1], next[other - 1]);
    const Step trade = Do([this, next](Level&) { Look(next); });
    MakeMove(next, {PlaySound("aud_clk_eye_dwn_zz_monumentext"),
                    Together({Fade(Lid(one), 1, 0.3), Fade(Lid(other), 1, 0.3)}), trade, Hide(Glow(one)),
                    Together({Fade(Lid(one), 0, 0.3), Fade(Lid(other), 0, 0.3)})});
  }

  void Look(const Value& layout) {
    for (int slot = 1; slot <= EYES; ++slot) {
      const Object& at = scene.Get(Slot(slot));
      scene.Set(Eye(layout[slot - 1].get<int>()), {.x = at.x, .y = at.y});
    }
  }

  void Draw() override {
    chosen_ = NONE_CHOSEN;
    for (int slot = 1; slot <= EYES; ++slot) scene.Set(Glow(slot), {.alp = 0});
    Look(State());
  }

  int chosen_ = NONE_CHOSEN;  // not saved
};

}  // namespace

Row levelext::SevenEyes(const Step& falls_asleep) { return Own<Eyes>(falls_asleep); }
