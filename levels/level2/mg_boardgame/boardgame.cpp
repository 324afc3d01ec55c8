// The clockwork churchyard on top of the altar. When the angel has reached the crypt, it opens on two prizes.
#include <algorithm>

#include "game/content/fittings.h"
#include "game/content/puzzle.h"
#include "game/level.h"
#include "levels/level2/level2.h"
#include "levels/level2/mg_boardgame/board.h"

namespace {

using namespace level2;

constexpr Vec PLACES[Board::LINES][Board::COLUMNS] = {
    {{123, 128}, {276, 128}, {432, 128}, {591, 128}, {742, 128}, {900, 128}},
    {{118, 243}, {276, 243}, {432, 243}, {591, 244}, {742, 244}, {900, 244}},
    {{118, 360}, {275, 360}, {432, 360}, {587, 360}, {742, 360}, {900, 360}},
    {{118, 476}, {275, 476}, {431, 476}, {586, 476}, {743, 476}, {900, 476}},
    {{119, 590}, {275, 592}, {431, 593}, {586, 592}, {745, 594}, {906, 597}}};
constexpr Vec SKULL_PLACES[4][2] = {
    {{287, 470}, {775, 120}}, {{287, 580}, {930, 120}}, {{287, 470}, {930, 225}}, {{287, 350}, {775, 225}}};
constexpr Vec BALL_HOME{430, 425}, BALL_CHUTE{274, 33}, BALL_CUP{150, 140};
constexpr Vec GRILLE_SHUT{428, 82}, GRILLE_OPEN{271, 81};
constexpr double STEP_SECONDS = 0.3, SKULL_SECONDS = 0.25, SKIP_SECONDS = 0.5;

constexpr const char *ANGEL = "spr_boardgame_angel", *GRILLE = "spr_boardgame_blue";
constexpr const char *BALL = "spr_boardgame_blue_ball", *DROP = "spr_boardgame_drop";
constexpr const char *MOVES = "obj_boardgame_moves", *HUB = "obj_boardgame_red_hub";
constexpr const char* BALL_IN_HAND = "spr_boardgame_blue_ball_get";

Vec PlaceOf(Point point) { return PLACES[point.line - 1][point.column - 1]; }

std::string AreaOf(Point point) {
  return "obj_boardgame_move_" + std::to_string(point.line) + "_" + std::to_string(point.column);
}

// As clockwork goes.
Step Slide(Name piece, Vec to, double seconds) { return Move(piece, to, seconds, Curve::LINEAR); }

// All but the angel goes to where the board has it. The flames' hub goes out when they have.
Step Clockwork(const Board& board, double seconds) {
  const bool burns = board.red != Board::SPENT, placed = board.blue >= Board::PLACED;
  const double skull_seconds = std::min(seconds, SKULL_SECONDS);
  return Together({Slide("spr_boardgame_green_01", SKULL_PLACES[board.green][0], skull_seconds),
                   Slide("spr_boardgame_green_02", SKULL_PLACES[board.green][1], skull_seconds),
                   Fade("spr_boardgame_red_01", burns && !board.flame_on_trap, seconds),
                   Fade("spr_boardgame_red_02", burns && board.flame_on_trap, seconds),
                   Fade("spr_boardgame_red_ball", board.red == Board::LYING, seconds),
                   Fade("spr_boardgame_red_ball_get", board.red == Board::CARRIED, seconds),
                   Fade(BALL, board.blue != Board::CARRIED, seconds),
                   Slide(BALL, placed ? BALL_CUP : BALL_HOME, seconds),
                   Fade(BALL_IN_HAND, board.blue == Board::CARRIED, seconds),
                   Slide(GRILLE, board.blue == Board::SPENT ? GRILLE_OPEN : GRILLE_SHUT, seconds)});
}

Step OpenCrypt() {
  return Together({Fade("spr_boardgame_opened_crypt", 1, STEP_SECONDS),
                   Scale("spr_boardgame_drawer", {1, 1}, STEP_SECONDS)});
}

Step BringOutPrizes() {
  const Step show = Together(
      {Fade("spr_boardgame_deathdate", 1, STEP_SECONDS), Fade("spr_boardgame_lace", 1, STEP_SECONDS)});
  return InOrder({PlaySound("aud_crypt_boardgame"), Together({OpenCrypt(), If(Not(InReplay()), {show})})});
}

// What the point does beyond moving the clockwork.
Steps Deed(const Board& before, const Board& after) {
  if (after.IsTrapped()) return {PlaySound("aud_trap_boardgame"), Fade(ANGEL, 0, 0.4), Wait(0.3)};
  if (before.blue == Board::CARRIED && after.blue == Board::PLACED) {
    return {PlaySound("aud_ball_boardgame"), Hide(BALL_IN_HAND),
            Put(BALL, {.x = BALL_CHUTE.x, .y = BALL_CHUTE.y, .alp = 1})};
  }
  if (before.red == Board::CARRIED && after.red == Board::SPENT) {
    return {
        PlaySound("aud_quench_boardgame"),
        Hide("spr_boardgame_red_ball_get"),
        Hide("spr_boardgame_red_01"),
        Hide("spr_boardgame_red_02"),
        Put(DROP, {.scale = 1, .alp = 1}),
        Together({Scale(DROP, 0.2, 0.6, Curve::EASE_IN), Animate(DROP, Track::ALPHA, {{0.4, 1}, {0.6, 0}})})};
  }
  if (after.angel == Board::CRYPT) return {BringOutPrizes()};
  if (before.blue == after.blue && before.red == after.red)
    return {Animate(MOVES, Track::ALPHA, {{0, 0}, {0.4, 1}})};
  return {PlaySound("aud_ball_boardgame")};
}

class Churchyard : public Puzzle {
 public:
  explicit Churchyard(Place& place) : Puzzle(place, {.lasting = {OpenCrypt()}, .saved_as = BY_FIELDS}) {
    for (int line = 1; line <= Board::LINES; ++line) {
      for (int column = 1; column <= Board::COLUMNS; ++column) AddPoint({line, column});
    }
  }

 private:
  Value Start() const override { return Saved({}); }
  Value Solution() const override { return Saved({Board::CRYPT, Now().green, Board::SPENT, Board::SPENT}); }
  bool IsSolved() const override { return Now().angel == Board::CRYPT; }
  Board Now() const { return State().is_null() ? Board() : Restored(State()); }

  void AddPoint(Point point) {
    const std::string area = AreaOf(point);
    const Vec at = PlaceOf(point);
    scene.Set(area, {.x = at.x, .y = at.y});
    const auto is_offered = [this, point] { return std::ranges::count(Now().Offers(), point) > 0; };
    LightUp(place, area, area + "_add", 0);
    Clickable(
        area, [this, point] { StepTo(point); }, is_offered);
    place.Watch(Condition([this, is_offered](Level&) { return IsInPlay() && is_offered(); }),
                [this, area](bool on) { level.stage.Apply({on ? Show(area) : Hide(area)}); });
  }

  void StepTo(Point point) {
    const Board before = Now(), after = before.After(point);
    MakeMove(after.IsTrapped() ? Start() : Saved(after),
             {PlaySound("aud_clk_slide_mg_boardgame"), Slide(ANGEL, PlaceOf(point), STEP_SECONDS),
              PlaySound("aud_slide_enemy_mg_boardgame"),
              Together({InOrder(Deed(before, after)), Clockwork(after, STEP_SECONDS)})});
  }

  void Skip() override {
    const Step put = Now().blue == Board::CARRIED ? Move(BALL, BALL_CUP, 0) : InOrder({});
    Win({Hide(MOVES), Hide(HUB), put, Clockwork(Restored(Solution()), SKIP_SECONDS),
         Slide(ANGEL, PlaceOf(Board::CRYPT), SKIP_SECONDS), BringOutPrizes()});
  }

  void Draw() override {
    const Board board = Now();
    // The first step of a new game is offered more faintly.
    const double light = !std::exchange(was_drawn_, true) && board.angel == Board().angel ? 0.1 : 0.2;
    level.stage.Apply({Clockwork(board, 0), Fade(HUB, board.red != Board::SPENT, 0),
                       Put(AreaOf({4, 4}) + "_add", {.colour = Colour{light, light, light}}),
                       Move(ANGEL, PlaceOf(board.angel), 0), Show(ANGEL)});
  }

  bool was_drawn_ = false;
};

}  // namespace

Rows level2::BoardGame() {
  return {
      Exit{"rm_cemetery"},
      Look{{Sway("spr_boardgame_cog_1", Track::ANGLE, 0, 0.5, 6),
            Sway("spr_boardgame_cog_2", Track::ANGLE, 0.3, -0.4, 6),
            Sway("spr_boardgame_red_01", Track::SCALE_Y, 0.72, 0.82, 0.7),
            Sway("spr_boardgame_red_02", Track::SCALE_Y, 0.82, 0.72, 0.7)}},
      Own<Churchyard>(),
      While{{"win_boardgame", Not(InReplay())},
            {Get{.item = "deathdate", .free = true}, Get{.item = "lace", .free = true}}},
  };
}
