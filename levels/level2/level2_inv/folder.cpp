// Dr. Lorne's folder: a lock of four wheels, and behind it two pages and a brush.
#include <numbers>

#include "game/content/code_lock.h"
#include "game/content/fittings.h"
#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/interface/controls/fades.h"
#include "game/level.h"
#include "game/names.h"
#include "levels/level2/level2.h"
#include "levels/level2/level2_inv/panels.h"

namespace {

constexpr const char *COVER = "obj_folder_cover", *LOCK = "spr_folder_lock", *PAPER = "spr_folder_paper_tip";
constexpr const char *FOLDED = "spr_folder_folded", *SECOND_PAGE = "spr_folder_document_1_";

Step OpenCover() {
  return InOrder({Together({Move("spr_folder_bolt", {520, 96}, 0.3), FadeSoftly(PAPER, 0, 0.5)}),
                  Together({Scale(COVER, {0, 1}, 0.8), Tint(COVER, {0.4, 0.4, 0.4}, 0.8)}), Hide(COVER)});
}

enum Sign { CROSS = 1, HEART, SUN, RECEIVER };  // in the order in which they come to the top
constexpr int SIGNS = RECEIVER;
constexpr int CODE[] = {RECEIVER, CROSS, HEART, SUN}, WHEELS = std::size(CODE);

constexpr Numbered Dial{"spr_folder_wheel_"};

class FolderLock : public CodeLock {
 public:
  explicit FolderLock(Place& place)
      : CodeLock(place,
                 {.name = "code",
                  .needs = {"use_hint", "use_codewheel"},
                  .play = {PlaySound("aud_win_mg_zz_folder"), AtLeisure({OpenCover()})},
                  .lasting = {OpenCover(), RepaintItem("folder", "folder_open")},
                  .buttons = false,
                  .saved_as = NONE},
                 {{Dial(1), HEART, CODE[0]},
                  {Dial(2), SUN, CODE[1]},
                  {Dial(3), RECEIVER, CODE[2]},
                  {Dial(4), CROSS, CODE[3]}},
                 SIGNS) {
    for (int wheel = 1; wheel <= WHEELS; ++wheel) {
      OnPoint(place, Dial(wheel), [this, light = Dial(wheel) + "_add"](bool there) {
        scene.Animate(light, Track::ALPHA, {{0, !there}, {0.2, there, Curve::EASE_IN_OUT}});
      });
    }
  }

 private:
  static double AngleOf(int sign) { return -std::numbers::pi / 2 * (sign - CROSS); }

  // The wheel that was turned last, for as long as it is wrong; then the next that is.
  std::vector<std::string> Hint() const override {
    int wheel = turned_;
    for (int i = 1; i < WHEELS && State()[wheel] == CODE[wheel]; ++i) wheel = (wheel + 1) % WHEELS;
    return {Dial(wheel + 1)};
  }

  Steps TurnOn(const std::string& wheel, int from) override {
    turned_ = wheel.back() - '1';
    const Key start{0, AngleOf(from)}, end{0.3, AngleOf(from + 1), Curve::EASE_IN_OUT};
    return {PlaySound("aud_clk_rotate_zz_folder"), Animate(wheel, Track::ANGLE, {start, end})};
  }
  void DrawWheel(const std::string& wheel, int sign) override { scene.Set(wheel, {.ang = AngleOf(sign)}); }

  int turned_ = 0;  // not saved
};

}  // namespace

Panel level2::Folder() {
  const Step set_wheel = Animate("spr_folder_wheel_1", Track::SCALE, {{0, 1.25}, {0.35, 1, Curve::EASE_IN}});
  const Passing unfolds;  // the second page
  return {.item = "folder",
          .rows = {
              Use{.item = "hint",
                  .lies = PAPER,
                  .play = {Rock(PAPER, 0.02)},
                  .lasting = {Show("inv_folder_hint")},
                  .wrong = {Meanwhile({Shake(LOCK, 3)})}},
              Use{.item = "codewheel",
                  .play = {Bring("codewheel", "spr_folder_wheel_1"), Show("spr_folder_wheel_1"), set_wheel},
                  .lasting = {Show("spr_folder_wheel_1"), Show("inv_folder_codewheel")},
                  .wrong = {Meanwhile({Shake(LOCK, 3)})}},
              Own<FolderLock>(),
              Note{.name = "document_1",
                   .event = "clk_notefolder",
                   .needs = {"win_code", Not("clk_notefolder")},
                   .play = {unfolds.Begins()},
                   .lasting = {Delete("spr_folder_document_1"), Hide(FOLDED), Show(SECOND_PAGE)},
                   .after = {Meanwhile(
                       {Animate(SECOND_PAGE, Track::SCALE, {{0, {1, 0.5}}, {0.5, 1, Curve::EASE_OUT}}),
                        unfolds.Ends()})},
                   .free = false,
                   .opening_energy = "clk_notefolder_open",
                   .closing_energy = "clk_notefolder_close",
                   .shuts_at_once = true},
              Note{.name = "document_1_",
                   .needs = "clk_notefolder",
                   .opening_energy = "clk_notefolder_open2",
                   .closing_energy = "clk_notefolder_close2",
                   .shuts_at_once = true},
              Get{.item = "brush",
                  .object = "spr_folder_powder_brush",
                  .needs = {"clk_notefolder", Not(unfolds)},
                  .free = true},
              InVain("scalpel", LOCK, "folder_scalpel", Not("win_code")),
              InVain("solvent", LOCK, "folder_scalpel", Not("win_code")),
          }};
}
