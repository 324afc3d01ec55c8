// Through the binoculars: ten landmarks, brought into the frame one after the other, lead to the village.
#include "game/content/puzzle.h"
#include "game/help/tutorial.h"
#include "game/level.h"
#include "game/names.h"
#include "game/play/mini_games.h"
#include "levels/level1/level1.h"

namespace {

// Dragging the grip moves the landscape behind the frame, and each release is judged by whether
// the sought landmark overlaps that frame. The saved state is just the sought number and the
// landscape's position: Release writes it, Draw rebuilds picture, lamps and view from it. A miss
// saves only the new view, a find also moves on to the next number, and the tenth find wins and
// plays the arrival.
constexpr const char* LANDSCAPE = "obj_findway_items";
constexpr const char* GRIP = "obj_findway_drag";  // over all of it
constexpr const char* FRAME = "obj_findway_target";
constexpr const char* SOUGHT = "spr_findway_target";

constexpr int LANDMARKS = 10;
// Of the landscape's middle.
constexpr Vec FIRST_VIEW{512, 384}, VILLAGE_VIEW{512, 530};
// Left, top, width and height: x runs from -208 to 1232 and y from -80 to 848, so FIRST_VIEW (512,
// 384) is the exact middle and VILLAGE_VIEW still lies inside.
constexpr Rect BOUNDS{-208, -80, 1440, 928};
constexpr double FADE_SECONDS = 0.3;

constexpr Numbered Landmark{"obj_findway_item_"}, Lamp{"spr_findway_progress_"};
Step Sketch(int number) {
  return ChangePicture(SOUGHT,
                       "assets/levels/level1/mg_findway/layer/" + std::to_string(number) + "_obj_add");
}

Value Seeking(int current, Vec pos) { return {{"current", current}, {"pos", {pos.x, pos.y}}}; }

// The view comes to rest on the village; then the binoculars sink and the clouds part.
Steps Arrival() {
  return {Together({Move(LANDSCAPE, VILLAGE_VIEW, 2.0), FadeSoftly("obj_findway_progress", 0, FADE_SECONDS)}),
          Together({Move("obj_findway_binoculars", {0, 260}, 0.9, Curve::EASE_IN),
                    Fade("obj_findway_binoculars", 0, 0.9), Move("spr_findway_clouds_left", {-620, -60}, 3),
                    Move("spr_findway_clouds_right", {620, -20}, 3), Fade("obj_findway_clouds", 0, 3)})};
}

// Nothing but the village is seen then.
Step PutButtonsAway() {
  return Do([](Level& level) { level.mini_games.MiniGameHide("findway"); });
}

class Binoculars : public Puzzle {
 public:
  explicit Binoculars(Place& place)
      : Puzzle(place,
               {.play = {PutButtonsAway(), HideBar(), PlaySound("aud_win_mg_findway"), InOrder(Arrival())},
                .lasting = {InOrder(Arrival()), Delete(GRIP)},
                .saved_as = BY_FIELDS}) {
    scene.Bind(GRIP, On::ENTER, [] {});  // The pointer grasps it only while it moves it.
    Draggable(GRIP, {.moves = LANDSCAPE,
                     .bounds = BOUNDS,
                     .slips = true,
                     .lifted = false,
                     .on_take = [this] { level.SetCursor("CURSOR_GET"); },
                     .on_drop = [this] { return Release(), true; }});
  }

  void Skip() override { Win({Hide(FRAME)}); }

 private:
  Value Start() const override { return Seeking(1, FIRST_VIEW); }
  // The number is 10 here as well as while the tenth landmark is sought; only the position tells
  // the two states apart.
  Value Solution() const override { return Seeking(LANDMARKS, VILLAGE_VIEW); }

  // The landscape is placed even when all is solved; sketch and lamps matter only during the
  // search. With current at 4, lamps 1 to 3 show and 4 to 10 are hidden.
  void Draw() override {
    scene.Set(LANDSCAPE, {.x = State()["pos"][0].get<double>(), .y = State()["pos"][1].get<double>()});
    if (IsSolved()) return;
    level.stage.Apply({Sketch(Current())});
    for (int i = 1; i <= LANDMARKS; ++i) level.stage.Apply({i < Current() ? Show(Lamp(i)) : Hide(Lamp(i))});
  }

  int Current() const { return State()["current"]; }
  // Read from the scene, because a drag moves the object while the state still holds the view of
  // the last release.
  Vec View() const { return {scene.Get(LANDSCAPE).x, scene.Get(LANDSCAPE).y}; }

  void Release() {
    level.SetCursor("CURSOR_DEFAULT");
    const int sought = Current();
    // A miss is a move too: without it the next Draw would set the landscape back to the old
    // position.
    if (!Overlap(Landmark(sought), FRAME)) return MakeMove(Seeking(sought, View()));
    const Step found =
        Together({PlaySound("aud_rght_figure_mg_findway"), FadeSoftly(Lamp(sought), 1, FADE_SECONDS),
                  FadeSoftly(SOUGHT, 0, FADE_SECONDS)});
    if (sought == LANDMARKS) return Win({found});
    // The steps run in order, so the picture is exchanged while it is faded out. After landmark 3
    // the state says 4, lamp 3 lights up, and sketch 4 fades in.
    MakeMove(Seeking(sought + 1, View()), {found, Sketch(sought + 1), FadeSoftly(SOUGHT, 1, FADE_SECONDS)});
  }
};

}  // namespace

// The last row catches a player who has seen the film but has not yet opened the village: he is
// sent on without seeing it again.
Rows level1::FindWay() {
  return {
      Ambience{"aud_findway_env"},
      Exit{"rm_mountaintrail"},
      Look{{Sway("spr_findway_mist_high", Track::X, -520, -280, 26),
            Sway("spr_findway_mist_low", Track::X, 160, -120, 31),
            Sway("spr_findway_spray", Track::ALPHA, 0.45, 0.9, 1.7)}},
      Due{.needs = Not("win_findway"), .play = {ShowTutorial(Tutorial::PUZZLE)}, .after_black = true},
      Own<Binoculars>(),
      Due{.event = "see_waytovillage",
          .needs = "win_findway",
          .play = {PlayFilm("vid_abandonedvillage_way", {{"level1/aud_mountaintrail_abandonedvillage_way"}}),
                   ShowBar(), Say("bbt_abandonedvillage_first"), GoTo("rm_abandonedvillage")}},
      Due{.needs = {"see_waytovillage", Not("opn_abandonedvillage")}, .play = {GoTo("rm_abandonedvillage")}},
  };
}
