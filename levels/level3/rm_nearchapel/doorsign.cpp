// Eight dots in a ring are joined in the order that the note in the camera bag shows. The state is how many of them the
// line has reached.
#include <array>

#include "game/content/gestures.h"
#include "game/content/puzzle.h"
#include "game/level.h"
#include "game/names.h"
#include "game/phone/energy_gate.h"
#include "levels/level3/rm_nearchapel/puzzles.h"

namespace {

constexpr std::array ORDER = {1, 5, 2, 3, 7, 4, 8, 6};
constexpr double STROKE_SECONDS = 0.3;

constexpr const char* INSTRUCTION = "bbt_chapeldoors_paint";
constexpr const char* DRAWING = "obj_chapeldoors_drawing";
constexpr const char* DOTS = "obj_chapeldoors_dots";

constexpr Numbered Dot{"spr_chapeldoors_dot_"}, Light{"spr_chapeldoors_dot_light_"};
constexpr Numbered LineTo{"spr_chapeldoors_line_"};

Steps Burn() {
  const std::string fire = "obj_chapeldoors_fire";
  return {Fade(DOTS, 0, STROKE_SECONDS),
          PlaySound("aud_win_paint_3l_nearchapel"),
          Enable(fire),
          Fade(fire, 1, STROKE_SECONDS),
          Wait(0.8),
          Tint(DRAWING, {0.1, 0.05, 0.05}, 0.7),
          Together({Fade(DRAWING, 0, 0.6), Fade(fire, 0, 0.6)})};
}

class Sign : public Puzzle {
 public:
  explicit Sign(Place& place)
      : Puzzle(place, {.name = "paint_3l",
                       .needs = "use_redmarker1",
                       .play = Burn(),
                       .lasting = {Hide(DRAWING), Delete("obj_chapeldoors_fire")},
                       .buttons = false,
                       .saved_as = NONE}) {
    for (std::size_t turn = 1; turn < ORDER.size(); ++turn) {
      Clickable(
          Dot(ORDER[turn]), [=, this] { DrawTo(ORDER[turn]); }, [=, this] { return turn >= Reached(); });
    }
    Clickable("obj_chapeldoors_use_bbt_paint", [this] { Instruct(); });
  }

 private:
  Value Start() const override { return 1; }
  Value Solution() const override { return ORDER.size(); }
  std::vector<std::string> Hint() const override {
    return {Dot(ORDER[std::min(Reached(), ORDER.size() - 1)])};
  }
  std::size_t Reached() const { return State().get<std::size_t>(); }

  void Draw() override {
    for (std::size_t turn = 1; turn < ORDER.size(); ++turn) {
      Join(ORDER[turn - 1], ORDER[turn]);
      const double alp = turn < Reached() ? 1 : 0;
      for (const std::string& part : {Light(ORDER[turn]), LineTo(ORDER[turn])}) scene.Set(part, {.alp = alp});
    }
  }

  void Instruct() {
    if (level.energy.CheckEnergy("clk_bbt_paint")) level.stage.Play({Say(INSTRUCTION)});
  }

  void DrawTo(int dot) {
    Join(ORDER[Reached() - 1], dot);
    const Step stroke = Together({Fade(Light(dot), 1, STROKE_SECONDS), Fade(LineTo(dot), 1, STROKE_SECONDS)});
    if (dot != ORDER[Reached()]) return level.stage.Play({stroke, TakeBack(dot)});
    MakeMove(Reached() + 1,
             {stroke, PlaySound("aud_clk_line_rght_mg_zz_chapeldoors"), level3::RingBell(dot)});
  }

  void Join(int last, int dot) {
    level.stage.Apply(
        {Stretch(LineTo(dot), scene.PositionIn(Dot(last), DRAWING), scene.PositionIn(Dot(dot), DRAWING))});
  }

  static Step TakeBack(int dot) {
    return InOrder({Say(INSTRUCTION), PlaySound("aud_clk_line_wrng_mg_zz_chapeldoors"),
                    Animate(LineTo(dot), Track::ALPHA, {{0.3, 0}, {0.6, 1}, {0.9, 0}, {1.2, 1}, {1.5, 0}}),
                    Fade(Light(dot), 0, STROKE_SECONDS)});
  }
};

}  // namespace

Row level3::DoorSign() { return Own<Sign>(); }

Step level3::RingBell(int bell) {
  return Animate("spr_chapeldoors_bell_" + std::to_string(bell), Track::ANGLE,
                 {{0.1, 0.45}, {0.3, -0.35}, {0.5, 0.2}, {0.7, 0}});
}
