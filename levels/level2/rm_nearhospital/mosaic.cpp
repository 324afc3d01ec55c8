#include "levels/level2/rm_nearhospital/mosaic.h"

#include "game/content/fittings.h"
#include "game/content/puzzle.h"
#include "game/content/seek.h"
#include "game/level.h"

namespace {

// Only pieces of one kind trade places. A link is named for the way that it points.
enum Kind { OUTER_RING, MIDDLE_RING, DISC, DOWN, UP, RIGHT, LEFT };

struct Piece {
  Kind kind;
  Vec home;
  int starts_on;  // the home of this piece, from 1
};

constexpr Piece PIECES[] = {
    {OUTER_RING, {-142, -58}, 1},
    {OUTER_RING, {142, -58}, 2},
    {MIDDLE_RING, {-72, 11}, 3},
    {MIDDLE_RING, {-213, 11}, 4},
    {DISC, {-142, -59}, 11},
    {DISC, {0, -59}, 9},
    {DISC, {142, -59}, 14},
    {DISC, {-213, 11}, 12},
    {DISC, {-72, 11}, 6},
    {DISC, {73, 11}, 10},
    {DISC, {213, 11}, 5},
    {DISC, {-142, 82}, 13},
    {DISC, {0, 82}, 7},
    {DISC, {143, 82}, 8},
    {OUTER_RING, {142, 82}, 18},
    {OUTER_RING, {0, 82}, 15},
    {OUTER_RING, {-142, 82}, 16},
    {OUTER_RING, {0, -58}, 17},
    {MIDDLE_RING, {72, 12}, 20},
    {MIDDLE_RING, {213, 11}, 19},
    {DOWN, {-143, -23}, 23},
    {DOWN, {0, -23}, 22},
    {DOWN, {143, -23}, 21},
    {UP, {-143, 47}, 26},
    {UP, {0, 47}, 24},
    {UP, {143, 47}, 25},
    {RIGHT, {-178, 15}, 29},
    {LEFT, {-110, 13}, 31},
    {RIGHT, {-33, 13}, 27},
    {LEFT, {32, 13}, 30},
    {LEFT, {177, 13}, 28},
    {RIGHT, {112, 13}, 32},
};
constexpr int COUNT = std::size(PIECES), NO_PIECE = -1;
constexpr double MOVE_SECONDS = 0.5, Z_AT_REST = 5, Z_MOVING = 10;

std::string ObjectOf(int piece) { return "spr_memorial_item_" + std::to_string(piece + 1); }

// The kinds that lie in one row keep their own height.
bool KeepsHeight(int piece) { return PIECES[piece].kind != OUTER_RING && PIECES[piece].kind != DISC; }

// The state tells where each piece lies, and which of them are at home.
Value Laid(const Value& places) {
  Value at_home;
  for (int piece = 0; piece < COUNT; ++piece) {
    const Vec home = PIECES[piece].home;
    at_home.push_back(places[piece] == Value{int(home.x), int(home.y)});
  }
  return {{"items", places}, {"parts", at_home}};
}

class Mosaic : public Puzzle {
 public:
  Mosaic(Place& place, const Step& opens)
      : Puzzle(place, {.name = "mosaic",
                       .needs = "use_mosaicpart44",
                       .play = {opens},
                       .lasting = {opens},
                       .saved_as = BY_FIELDS}) {
    for (int piece = 0; piece < COUNT; ++piece) {
      FirmCursor{ObjectOf(piece), "CURSOR_HAND"}.Install(place);
      Clickable(ObjectOf(piece), [this, piece] { Press(piece); });
      LightUp(place, ObjectOf(piece), ObjectOf(piece) + "_light_clone", 0);
    }
  }

 private:
  Value Start() const override {
    Value places;
    for (int piece = 0; piece < COUNT; ++piece) {
      const Vec host = PIECES[PIECES[piece].starts_on - 1].home;
      places.push_back({int(host.x), int((KeepsHeight(piece) ? PIECES[piece].home : host).y)});
    }
    return Laid(places);
  }

  Value Solution() const override {
    Value places;
    for (const Piece& piece : PIECES) places.push_back({int(piece.home.x), int(piece.home.y)});
    return Laid(places);
  }

  void Press(int piece) {
    level.stage.PlayBeside({PlaySound("aud_clk_element_memorial")});
    if (piece == chosen_) return Choose(NO_PIECE);
    if (chosen_ == NO_PIECE || PIECES[chosen_].kind != PIECES[piece].kind) return Choose(piece);
    Value places = State()["items"];
    Value &one = places[chosen_], &other = places[piece];
    std::swap(one[0], other[0]);
    if (!KeepsHeight(piece)) std::swap(one[1], other[1]);
    level.stage.PlayBeside({PlaySound("aud_move_element_memorial")});
    SlideTo(Laid(places));
  }

  void Choose(int piece) {
    if (chosen_ != NO_PIECE) scene.Set(ObjectOf(chosen_) + "_light", {.alp = 0});
    chosen_ = piece;
    if (chosen_ != NO_PIECE) scene.Set(ObjectOf(chosen_) + "_light", {.alp = 1});
  }

  static Vec PlaceOf(int piece, const Value& state) {
    const Value& place = state["items"][piece];
    return {place[0], place[1]};
  }

  void SlideTo(const Value& next) {
    Choose(NO_PIECE);
    Steps slides;
    for (int piece = 0; piece < COUNT; ++piece) {
      if (next["items"][piece] == State()["items"][piece]) continue;
      slides.push_back(Put(ObjectOf(piece), {.z = Z_MOVING}));
      slides.push_back(Move(ObjectOf(piece), PlaceOf(piece, next), MOVE_SECONDS, Curve::LINEAR));
    }
    MakeMove(next, {Together(slides)});
  }

  void Skip() override { SlideTo(Solution()); }

  void Draw() override {
    Choose(NO_PIECE);
    for (int piece = 0; piece < COUNT; ++piece) {
      const Vec at = PlaceOf(piece, State());
      level.stage.Apply({Put(ObjectOf(piece), {.x = at.x, .y = at.y, .z = Z_AT_REST})});
    }
  }

  int chosen_ = NO_PIECE;
};

}  // namespace

Row level2::MemorialMosaic(const Step& opens) { return Own<Mosaic>(opens); }
