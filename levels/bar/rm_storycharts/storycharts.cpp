// Eve's bookkeeping on the wall of the bar: a chart of each chapter that the player has finished, and a way back into
// it. Nothing leads from a chart back to the choice but leaving the room, and the back key.
#include "game/content/files.h"
#include "game/content/fittings.h"
#include "game/content/rows.h"
#include "game/help/hints.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/modes.h"
#include "game/story.h"
#include "levels/bar/bar.h"
#include "levels/bar/rm_storycharts/charts.h"

namespace {

using namespace bar;

constexpr const char* SELECTION = "obj_storycharts_select_story";
constexpr const char* BOARD = "obj_storycharts_board";
constexpr const char* HANDLE = "obj_storycharts_board_scroll";
constexpr const char* HANDLE_PICTURE = "spr_storycharts_board_scroll";

constexpr double TRACK_TOP = -180, TRACK_BOTTOM = 155, CHART_TOP = -400;

// How far the handle moves a chart; at the end of its track it shows the very bottom.
constexpr struct { double range, bottom; } SCROLLS[CHARTS] = {{1940, -2540}, {2700, -3400}, {2500, -3400}};

constexpr Numbered Graph{"obj_storycharts_graph"}, Button{"spr_storycharts_select_story_"};

// --- Drawing a chart

constexpr double MIDDLE = 490, COLUMN_WIDTH = 300, FIRST_ROW = 206;
constexpr double ENDING_HEIGHT = 520;  // below the last row: the picture of the ending, and the button
constexpr double LINE_SIZE = 8, LINE_WIDTH = 3;
constexpr Colour LIT_LINE{1, 0.8, 0.42}, DIM_LINE{0.34, 0.48, 0.47};

class Drawing {
 public:
  Drawing(Level& level, int chart)
      : level_(level),
        scene_(level.scene),
        stem_("storycharts_graph" + std::to_string(chart)),
        sheet_("obj_" + stem_ + "_blocks"),
        blocks_(BlocksOf(chart)),
        path_(PathTaken(level.progress, chart)),
        row_height_((384 - SCROLLS[chart - 1].bottom - ENDING_HEIGHT - FIRST_ROW) / blocks_.back().row) {}

  void Draw() {
    scene_.Create(sheet_, Kind::GROUP, "obj_" + stem_);
    for (const Block& block : blocks_) {
      for (const int before : block.after) Link(blocks_[before - 1], block);
      DrawBlock(block);
    }
    for (int ending = 1; ending <= 3; ++ending) {
      scene_.Set("spr_" + stem_ + "_ending_" + std::to_string(ending), {.visible = ending == path_.ending});
    }
  }

 private:
  Vec PlaceOf(const Block& block) const {
    return {MIDDLE + COLUMN_WIDTH * block.column, FIRST_ROW + row_height_ * block.row};
  }

  // Down, across and down again. A way that was taken lies over the others.
  void Link(const Block& from, const Block& to) {
    const bool taken = path_.framed.contains(from.number) && path_.framed.contains(to.number);
    const Vec start = PlaceOf(from), end = PlaceOf(to);
    const double bend = end.y - row_height_ / 2;
    const Vec corners[] = {start, {start.x, bend}, {end.x, bend}, end};
    for (int i = 0; i < 3; ++i) {
      const Vec middle = (corners[i] + corners[i + 1]) * 0.5, span = corners[i + 1] - corners[i];
      scene_.Set(Put("line", ++lines_, "line", middle),
                 {.z = taken ? -1 : -2,
                  .scale_x = (std::abs(span.x) + LINE_WIDTH) / LINE_SIZE,
                  .scale_y = (std::abs(span.y) + LINE_WIDTH) / LINE_SIZE,
                  .colour = taken ? LIT_LINE : DIM_LINE});
    }
  }

  void DrawBlock(const Block& block) {
    const int n = block.number;
    const bool heading = block.kind == Block::Kind::HEADING, lit = path_.lit.contains(n);
    const bool locked = block.kind == Block::Kind::OUTCOME && !lit;
    const std::string panel = block.is_long ? "panel" : "panel_short";
    const double width = block.is_long ? 560 : 284;
    const Vec at = PlaceOf(block), icon = at - Vec{width / 2 - 24, 0};

    Put("panel", n, panel + (heading ? "-heading" : locked ? "-dark" : lit ? "" : "-faded"), at);
    if (path_.framed.contains(n)) Put("panel_focus", n, panel + "-focus", at);
    if (locked) Put("icon_locked", n, "icon_locked", icon);
    if (lit && !heading) Put("icon_ticked", n, "icon_ticked", icon);
    if (!lit && !heading) return;
    const std::string text = "txt_" + stem_ + "_panel_" + std::to_string(n);
    scene_.Create(text, Kind::TEXT, sheet_);
    scene_.Set(text, {.x = at.x + (heading ? 0 : 16),
                      .y = at.y,
                      .colour = heading ? Colour{1, 0.91, 0.72} : Colour{0.2, 0.12, 0.09},
                      .text = text,
                      .size = heading ? 24 : 20,
                      .width = width - 56,
                      .spacing = 0.9});
  }

  std::string Put(const std::string& what, int number, const std::string& picture, Vec at) {
    const std::string name = "spr_" + stem_ + "_" + what + "_" + std::to_string(number);
    scene_.Create(name, Kind::PICTURE, sheet_);
    scene_.Set(name, {.x = at.x, .y = at.y, .picture = PicturePath(level_, BOARD, picture)});
    return name;
  }

  Level& level_;
  Scene& scene_;
  const std::string stem_, sheet_;
  const std::vector<Block> blocks_;
  const Path path_;
  const double row_height_;
  int lines_ = 0;
};

// --- Choosing and scrolling

Condition IsOffered(int chart) {
  if (chart == 1) return "dlg_eve2";
  return Any({"dlg_eve4", {"dlg_eve3", DoneIn("std", "see_finalstory" + std::to_string(chart))}});
}

Steps Reveal() {
  return {Together({Scale(SELECTION, 5, 0.6, Curve::EASE_IN), Fade(SELECTION, 0, 0.6),
                    Animate(BOARD, Track::ALPHA, {{1, 1.2, Curve::EASE_IN}})}),
          Put(SELECTION, {.visible = false, .input = false}), Enable(BOARD)};
}

// Once, to tell that there is more below.
Steps ShowScrolling(int chart) {
  const auto slide = [chart](double chart_by, double handle_by) {
    return Together({Animate(Graph(chart), Track::Y, {{0.6, CHART_TOP + chart_by, Curve::EASE_OUT}}),
                     Animate(HANDLE_PICTURE, Track::Y, {{0.6, handle_by, Curve::EASE_OUT}})});
  };
  return {slide(-300, 150), Wait(1), slide(0, 0), SetDone("first_scroll")};
}

class Board : public Actor {
 public:
  explicit Board(Place& place) : Actor(place) {
    // In the bar, what can be done there comes first.
    level.hints.Add("opn_storycharts",
                    {.room = "rm_storycharts", .possible = [this] { return IsOffered(1)(level); }});
    for (int chart = 1; chart <= CHARTS; ++chart) {
      place.Claim(
          Button(chart), IsOffered(chart), [=, this] { Choose(chart); }, "CURSOR_HAND");
      OnPoint(place, Button(chart), [=, this](bool there) {
        scene.Animate(Button(chart) + "_add", Track::ALPHA, {{0.35, there ? 1 : 0}});
      });
      const std::string replay = Graph(chart) + "_replay";
      OnPress(replay, [=, this] { RelaunchChapter(level, "level" + std::to_string(chart)); });
      LightUp(place, replay, replay + "_focus");
      place.Mention(ShowScrolling(chart));
      for (const Block& block : BlocksOf(chart)) {
        place.Mention(Mention::Kind::TEXT, "txt_storycharts_graph" + std::to_string(chart) + "_panel_" +
                                               std::to_string(block.number));
      }
    }
    OnPoint(place, HANDLE, [this](bool there) {
      if (there) level.modes.SetCursor("CURSOR_HAND");
      scene.Set(HANDLE_PICTURE, {.alp = there ? 0.5 : 0.4});
    });
    Carry(HANDLE, {.axis = Axis::Y,
                   .bounds = Rect{0, TRACK_TOP, 0, TRACK_BOTTOM - TRACK_TOP},
                   .on_take = [this] { end_.reset(); },
                   .on_move = [this] { Scroll(); }});
    place.OnBackKey(Condition([this](Level&) { return scene.Get(BOARD).input; }), [this] { PreOpen(); });
  }

 private:
  void PreOpen() override {
    scene.Set(SELECTION, {.scale = 1, .alp = 1, .visible = true, .input = true});
    scene.Set(BOARD, {.alp = 0, .input = false});
  }
  // The bar comes into sight with its buttons.
  void Close() override { level.interface.HudSetVisible(true, "steps", 0); }

  void Choose(int chart) {
    shown_ = chart;
    Drawing(level, chart).Draw();
    for (int other = 1; other <= CHARTS; ++other) {
      scene.Set(Graph(other), {.y = CHART_TOP, .visible = other == chart, .input = other == chart});
    }
    level.stage.Play({InOrder(Reveal()), If(Not("first_scroll"), ShowScrolling(chart))});
  }

  void Scroll() {
    if (end_) return scene.Set(HANDLE, {.y = *end_});
    const double at = scene.Get(HANDLE).y, part = (at - TRACK_TOP) / (TRACK_BOTTOM - TRACK_TOP);
    const auto& scroll = SCROLLS[shown_ - 1];
    scene.Set(Graph(shown_), {.y = part < 1 ? CHART_TOP - scroll.range * part : scroll.bottom});
    if (at == TRACK_TOP || at == TRACK_BOTTOM) end_ = at;
  }

  int shown_ = 1;
  std::optional<double> end_;  // of the track, where the handle stays until it is let go
};

Row Cover(int chart) {
  const std::string cover = "obj_storycharts_noact_" + std::to_string(chart), picture = Button(chart) + "_en";
  return Look{{If(IsOffered(chart), {Hide(cover), Show(picture)})}};
}

// The village has two black endings: whoever hid from the three is walled in, and anybody else becomes the fourth.
Step BlackEndingOfTheVillage() {
  static constexpr int HID = 2;  // the block
  const Condition hid([](Level& level) { return PathTaken(level.progress, 1).lit.contains(HID); });
  const std::string ending = "spr_storycharts_graph1_ending_1", films = "assets/levels/level1/ho_incave/";
  return If(hid, {ChangePicture(ending, films + "film_knock")}, {ChangePicture(ending, films + "film_four")});
}

}  // namespace

Rows bar::StoryCharts() {
  return {
      Ambience{"aud_inbar_env"},
      Visit{.begins = {HideHud(), BlackEndingOfTheVillage()}},
      Look{{Sway("spr_storycharts_neon", Track::ALPHA, 0.75, 1, 2.3),
            Sway("spr_storycharts_moth", Track::SCALE_X, 0.1, 0.13, 1.7)}},
      Cover(1),
      Cover(2),
      Cover(3),
      Own<Board>(),
      Exit{"rm_bar"},
  };
}
