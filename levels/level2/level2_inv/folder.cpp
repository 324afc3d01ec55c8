// Dr. Lorne's folder: a lock of four wheels, and behind it two pages and a brush.
#include <array>
#include <numbers>

#include "game/content/director.h"
#include "game/help/hints.h"
#include "game/level.h"
#include "game/player/modes.h"
#include "levels/gestures.h"
#include "levels/level2/level2_inv/panels.h"

namespace {

constexpr Name COVER = "obj_folder_cover", LOCK = "spr_folder_lock", PAPER = "spr_folder_paper_tip";
constexpr Name FOLDED = "spr_folder_folded", SECOND_PAGE = "spr_folder_document_1_";

Step OpenCover() {
  return InOrder({Together({Move("spr_folder_bolt", {520, 96}, 0.3), Fade(PAPER, 0, 0.5)}),
                  Together({Scale(COVER, {0, 1}, 0.8), Tint(COVER, {0.4, 0.4, 0.4}, 0.8)}), Hide(COVER)});
}

// Every click turns a wheel on by one of its four signs. The lock forgets its position when the game is left.
class CodeLock : public Actor {
 public:
  explicit CodeLock(Place& place) : Actor(place) {
    const Condition in_play = place.Add(
        {.event = EVENT,
         .needs = {"use_hint", "use_codewheel"},
         .lasting = {OpenCover(), Hide("inv_folder_objects"), ChangePicture("inv_folder", "folder_open")},
         .hint = HintRecord{.type = HintRecord::Type::WIN, .use_place = Wheel(0)}});
    place.Mention({turn_sound_, opening_});
    for (std::size_t i = 0; i < signs_.size(); ++i) {
      scene.Set(Wheel(i), {.ang = QUARTER * signs_[i]});
      scene.Bind(Wheel(i), On::ENTER, [this, i] { Light(i, true); });
      scene.Bind(Wheel(i), On::LEAVE, [this, i] { Light(i, false); });
      place.Claim(
          Wheel(i), in_play, [this, i] { TurnWheel(i); }, "");
    }
  }

 private:
  enum Sign { CROSS, HEART, SUN, RECEIVER, SIGNS };  // in the order in which they come to the top
  using Code = std::array<int, 4>;
  static constexpr Code CODE = {RECEIVER, CROSS, HEART, SUN};
  static constexpr double QUARTER = -std::numbers::pi / 2;
  static constexpr const char* EVENT = "win_code";

  static std::string Wheel(std::size_t i) { return "spr_folder_wheel_" + std::to_string(i + 1); }

  void Light(std::size_t i, bool on) {
    level.modes.SetCursor(on ? "CURSOR_HAND" : "CURSOR_DEFAULT");
    scene.Animate(Wheel(i) + "_add", Track::ALPHA, {{0.2, on ? 1 : 0}});
  }

  void TurnWheel(std::size_t i) {
    const double from = QUARTER * signs_[i];
    signs_[i] = (signs_[i] + 1) % SIGNS;
    const Step turn = Animate(Wheel(i), Track::ANGLE, {{0, from}, {0.3, from + QUARTER, Curve::EASE_IN_OUT}});
    if (signs_ == CODE)
      return level.stage.Play({turn_sound_, turn, opening_}, [this] { level.director.Finish(EVENT); });

    level.stage.Play({turn_sound_, turn});
    while (signs_[i] == CODE[i]) i = (i + 1) % signs_.size();
    level.hints.Find(EVENT)->use_place = Wheel(i);
  }

  const Step turn_sound_ = PlaySound("aud_clk_rotate_zz_folder");
  const Step opening_ = InOrder({PlaySound("aud_win_mg_zz_folder"), OpenCover()});
  Code signs_ = {HEART, SUN, RECEIVER, CROSS};
};

}  // namespace

Panel level2::Folder() {
  const Step set_wheel = Animate("spr_folder_wheel_1", Track::SCALE, {{0, 1.25}, {0.35, 1, Curve::EASE_IN}});
  return {.item = "folder",
          .rows = {
              Use{.item = "hint",
                  .play = {PutDown("hint", PAPER), Rock(PAPER, 0.02)},
                  .lasting = {Show(PAPER), Show("inv_folder_hint")},
                  .wrong = {Meanwhile({Shake(LOCK, 3)})}},
              Use{.item = "codewheel",
                  .play = {Bring("codewheel", "spr_folder_wheel_1"), Show("spr_folder_wheel_1"), set_wheel},
                  .lasting = {Show("spr_folder_wheel_1"), Show("inv_folder_codewheel")},
                  .wrong = {Meanwhile({Shake(LOCK, 3)})}},
              Own<CodeLock>(),
              Note{.name = "document_1",
                   .event = "clk_notefolder",
                   .needs = {"win_code", Not("clk_notefolder")},
                   .lasting = {Delete("spr_folder_document_1"), Hide(FOLDED), Show(SECOND_PAGE)},
                   .after = {Animate(SECOND_PAGE, Track::SCALE, {{0, {1, 0.5}}, {0.5, 1, Curve::EASE_OUT}})},
                   .free = false},
              Note{.name = "document_1_", .needs = "clk_notefolder", .free = false},
              Get{.item = "brush", .object = "spr_folder_powder_brush", .free = true},
          }};
}
