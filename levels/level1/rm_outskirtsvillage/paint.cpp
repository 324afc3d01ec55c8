#include "levels/level1/rm_outskirtsvillage/paint.h"

#include "game/content/gestures.h"
#include "game/content/puzzle.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/modes.h"
#include "game/player/progress.h"

namespace {

constexpr int REGIONS = 29;
constexpr double PAINT_SECONDS = 0.4, WIPE_SECONDS = 1, TEMPLATE_SECONDS = 0.3;
constexpr const char* CLEAR = "clear";
constexpr const char* DOOR = "obj_altar_door";
constexpr const char* LARGE_TEMPLATE = "obj_altar_template_quit";

struct Dye {
  Colour colour;
  const char* cursor;
};

// The regions are white pictures; without paint they have the colour of bare wood.
const std::map<std::string, Dye> DYES = {{CLEAR, {{0.8, 0.72, 0.6}, "CURSOR_BRUSH_CLEAR"}},
                                         {"green", {{0.34, 0.7, 0.44}, "CURSOR_BRUSH_GREEN"}},
                                         {"blue", {{0.3, 0.56, 0.95}, "CURSOR_BRUSH_BLUE"}},
                                         {"red", {{0.95, 0.28, 0.22}, "CURSOR_BRUSH_RED"}}};

// Regions that take their paint together, and the paint that they should have.
const struct Group {
  std::vector<int> regions;
  const char* target;
} GROUPS[] = {{{1, 6}, "green"},      {{2, 12}, "green"},  {{3, 4}, "green"},      {{5, 7, 8}, "green"},
              {{9}, "green"},         {{10, 11}, "green"}, {{13}, "blue"},         {{14, 15, 16}, "blue"},
              {{17, 19, 20}, "blue"}, {{18}, "blue"},      {{21, 22, 23}, "blue"}, {{24, 27, 28}, "red"},
              {{25}, "red"},          {{26, 29}, "red"}};

constexpr Numbered Region{"spr_altar_"};
std::string Pot(const std::string& dye) { return "obj_altar_paint_" + dye; }

Step OpenDoor() { return InOrder({Shake(DOOR, 3), SwingDoor(DOOR, "spr_altar_door_open", 1, 0.9)}); }

Step Recolour(const Value& paints, double seconds) {
  Steps tints;
  for (int i = 0; i < REGIONS; ++i) {
    const std::string dye = paints[i].is_string() ? paints[i] : CLEAR;
    tints.push_back(
        Animate(Region(i + 1), Track::COLOUR, {{seconds, DYES.at(dye).colour, Curve::EASE_IN_OUT}}));
  }
  return Together(tints);
}

// The state lists the paint of each region, or false.
class Paint : public Puzzle {
 public:
  explicit Paint(Place& place)
      : Puzzle(place, {.name = "paint",
                       .needs = "use_bottlepaint",
                       .play = {PlaySound("aud_win_mg_zz_altar"), OpenDoor()},
                       .lasting = {OpenDoor()},
                       .saved_as = "paints"}) {
    UnderBrush("obj_altar_board", [] {});
    UnderBrush("spr_altar_uncolored_door", [] {});
    for (const char* dye : {"green", "blue", "red"}) UnderBrush(Pot(dye), [this, dye] { Dip(dye); });
    for (const Group& group : GROUPS) {
      for (const int region : group.regions) UnderBrush(Region(region), [this, &group] { Fill(group); });
    }
    place.Claim(
        "spr_altar_template", "use_bottlepaint", [this] { EnlargeTemplate(); }, "CURSOR_LOUPE");
    OnPress(LARGE_TEMPLATE, [this] { level.stage.Play(ShrinkTemplate()); });
    place.Watch({"use_bottlepaint", Not("win_paint")}, [this](bool begun) {
      if (begun) level.progress.Entry("win_paint")["cursor_color"] = Brush();
    });
  }

 private:
  Value Start() const override { return std::vector(REGIONS, false); }

  Value Solution() const override {
    Value solution = Start();
    for (const Group& group : GROUPS) {
      for (const int region : group.regions) solution[region - 1] = group.target;
    }
    return solution;
  }

  void PreClose() override { level.stage.PlayBeside(ShrinkTemplate()); }

  void Reset() override { MakeMove(Start(), {Recolour(Start(), WIPE_SECONDS)}); }
  void Skip() override {
    Steps fades = {Recolour(Solution(), WIPE_SECONDS)};
    if (State() != Start()) fades.insert(fades.begin(), Recolour(Start(), WIPE_SECONDS));
    MakeMove(Solution(), fades);
  }

  // Paint spreads while the player goes on.
  void Draw() override {
    const Steps look = {Recolour(State(), PAINT_SECONDS)};
    place.IsShown() ? level.stage.PlayBeside(look) : level.stage.Apply(look);
  }

  std::string Brush() const { return level.progress.Saved("win_paint", "cursor_color", std::string(CLEAR)); }
  void ShowBrushCursor() { level.modes.SetCursor(DYES.at(Brush()).cursor); }

  void UnderBrush(const std::string& object, Action press) {
    Clickable(object, std::move(press), {}, "");
    scene.Bind(object, On::ENTER, [this] { ShowBrushCursor(); });
    scene.Bind(object, On::LEAVE, [this] { level.modes.SetCursor("CURSOR_DEFAULT"); });
  }

  void Dip(const std::string& dye) {
    level.progress.Entry("win_paint")["cursor_color"] = dye;
    level.stage.PlayBeside({PlaySound("aud_clk_change_dye_zz_altar")});
    ShowBrushCursor();
  }

  void Fill(const Group& group) {
    if (Brush() == CLEAR) return;
    Value next = State();
    for (const int region : group.regions) next[region - 1] = Brush();
    level.stage.PlayBeside({PlaySound("aud_clk_paint_element_zz_altar")});
    MakeMove(next);
  }

  void EnlargeTemplate() {
    level.stage.Play(
        {Show(LARGE_TEMPLATE), Scale(LARGE_TEMPLATE, 1, TEMPLATE_SECONDS), Enable(LARGE_TEMPLATE)});
  }

  static Steps ShrinkTemplate() {
    return {Disable(LARGE_TEMPLATE), Scale(LARGE_TEMPLATE, 0.1, TEMPLATE_SECONDS), Hide(LARGE_TEMPLATE)};
  }
};

}  // namespace

Row level1::PaintPuzzle() { return Own<Paint>(); }
