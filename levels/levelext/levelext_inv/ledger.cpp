// Eve's first ledger: three rolls for a lock, and in its hollow pages a key and a page of what she is owed.
#include "game/content/code_lock.h"
#include "game/content/fittings.h"
#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/place.h"
#include "game/level.h"
#include "levels/levelext/levelext_inv/panels.h"

namespace {

constexpr const char *BOOK = "obj_vintagecase_book", *COVER = "obj_vintagecase_cover";
constexpr const char* KEY_IN_BAR = "inv_vintagecase_win_interactive_key";
constexpr const char* PAGE_IN_BAR = "inv_vintagecase_win_interactive_note";

Step OpenBook() {
  return Together({Move(BOOK, {155, 4}, 0.7), SwingDoor(COVER, "spr_vintagecase_inside", 1, 0.5)});
}

// The plate shows the pictures that are wanted: a head asleep, an open hand, a scythe on its nail.
class Rolls : public CodeLock {
 public:
  explicit Rolls(Place& place)
      : CodeLock(place,
                 {.name = "vintagecase_mmg",
                  .needs = {"use_pictureplate", "use_codewheel"},
                  .play = {Wait(0.5), PlaySound("aud_open_vintagecase"), OpenBook()},
                  .lasting = {OpenBook(), RepaintItem("vintagecase", "ledger_open"), Show(KEY_IN_BAR),
                              Show(PAGE_IN_BAR)},
                  .buttons = false},
                 {{Roll("sculp"), 2, 1}, {Roll("hand"), 1, 3}, {Roll("scythe"), 1, 2}}, PICTURES) {
    // As soon as there is something to turn, and then only after the next start of the game.
    const Steps instruct = {Say("bbt_vintagecase_start_interactive")};
    place.Mention(instruct);
    place.Watch({"use_pictureplate", "use_codewheel", Not("win_vintagecase_mmg"),
                 Condition([&place](Level&) { return place.IsShown(); })},
                [this, instruct, told = false](bool waits) mutable {
                  if (waits && !std::exchange(told, true)) level.stage.PlayBeside(instruct);
                });
    for (const std::string pictures : {"sculp", "hand", "scythe"}) {
      OnPoint(place, Roll(pictures), [this, pictures](bool there) {
        scene.Set("spr_vintagecase_roll_" + pictures + "_add", {.alp = there ? 0.5 : 0});
      });
    }
  }

 private:
  // A strip shows its first picture once more at its end, and jumps back from there.
  static constexpr int PICTURES = 4;
  static constexpr double PICTURE_HEIGHT = 54;

  static std::string Roll(const std::string& pictures) { return "obj_vintagecase_roll_" + pictures; }
  static std::string Strip(const std::string& roll) {
    return "spr_vintagecase_" + roll.substr(Roll("").size());
  }
  // On the picture that the roll stands at.
  static std::string Light(const std::string& roll) { return Strip(roll) + "_lit"; }

  Steps TurnOn(const std::string& roll, int from) override {
    const double next = PICTURE_HEIGHT * from;
    return {PlaySound("aud_clk_change_picture_vintagecase"),
            Move(Strip(roll), {0, -next}, 0.3, Curve::LINEAR), Put(Light(roll), {.y = next})};
  }
  void DrawWheel(const std::string& roll, int sign) override {
    const int picture = sign - 1;
    scene.Set(Strip(roll), {.y = PICTURE_HEIGHT * -picture});
    scene.Set(Light(roll), {.y = PICTURE_HEIGHT * picture});
  }
};

}  // namespace

// Closing it takes nothing before the page was read.
Panel levelext::Ledger() {
  return {.item = "vintagecase",
          .rows = {
              Part("vintagecase", "pictureplate", {Rock(BOOK, 0.03)}),
              Part("vintagecase", "codewheel", {Rock(BOOK, -0.03)}, "codewheelext"),
              Own<Rolls>(),
              ThinkOf({"bookplate"}, "win_vintagecase_mmg"),
              Get{.item = "skullkey",
                  .needs = "win_vintagecase_mmg",
                  .lasting = {Delete(KEY_IN_BAR)},
                  .at_closing = "clk_readingnote_vintagecase"},
              Paper{.item = "riddle1",
                    .event = "clk_readingnote_vintagecase",
                    .needs = "win_vintagecase_mmg",
                    .opened = {Meanwhile({Wait(1), Say("bbt_vintagecase_clk_note")})},
                    .lasting = {Delete(PAGE_IN_BAR)},
                    .goes_first = true},
          }};
}
