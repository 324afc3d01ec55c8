// What is seen of the dream: the things that fall and rise, their places among the stars, the boy and the sky. Who catches
// what is up to fate.cpp.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "game/content/steps.h"
#include "levels/levelext/mg_fate/dragon.h"

namespace night {

constexpr int THINGS = 5, STAGES = 3;
constexpr const char *BOY = "spr_fate_boy", *BOOK = "obj_fate_book";
constexpr double BOY_START = 262, BOY_LEFT = 112, BOY_RIGHT = 412;

// Each thing's place stands above the lane of its number, and may be reached from any.
constexpr int LANES = 5;
constexpr double FALLING_X = 140, RISING_X = 570;  // the first lanes
constexpr double LaneAt(double first, int lane) { return first + (lane - 1) * 65; }
constexpr double PLACES_TOP = 80, PLACES_BOTTOM = 110;

// A place, once its thing has come, and at a reset.
constexpr double LIGHT_UP = 0.2, GO_OUT = 0.5;

// Once the row is full: when it is dark, and when it is back for the next table.
constexpr double CHANGED = 1.5, OVER = 2;

// How far the night has come. Each stage asks for one thing more.
struct Hour {
  int stage = 1;
  std::array<bool, THINGS> has = {};  // by the things' places

  int Places() const { return stage + 2; }
  bool Wants(int thing) const { return thing <= Places() && !has[thing - 1]; }
  bool IsRowFull() const;
};

struct Falling {
  std::string object;
  int thing = 0;    // 0 while it waits
  double wait = 0;  // for so many seconds
  double x = 0, age = 0, seconds = 1;
  bool caught = false;
  std::optional<double> gone = {};  // since it was caught or missed

  double Y() const;
  double FadeSeconds() const { return caught ? 0.1 : 0.2; }
};

struct Rising {
  std::string object;
  int thing = 0;  // 0 while it is free
  double x = 0, age = 0, seconds = 1;
  std::optional<double> gone = {};  // since it has arrived or was eaten

  double Y() const;
  bool IsOut() const;  // of the sky
};

// All that moves.
struct Flight {
  Flight();

  std::vector<Falling> falling;
  std::vector<Rising> rising;  // the sky has room for four at a time
  std::array<Dragon, 3> dragons{Dragon(1), Dragon(2), Dragon(3)};
  Gliding boy{BOY_START};
};

class Sight {
 public:
  explicit Sight(Level& level);

  // The player comes in.
  void Begin(const Hour& hour) { sky_ = hour.stage; }
  // Only where the boy is and what falls, for whoever asks what touches the book.
  void PutLeft(const Flight& flight) const;
  void Show(const Flight& flight, const Hour& hour, double seconds);

  void ShowPlaces(const Hour& hour) const;
  // The row goes out, and comes back with a place more.
  void ChangeRow(double seconds, int stage) const;

  void Catch();
  void Arrive(int thing);

  // Before it all begins anew, and then. The first stage's row only has to be emptied, and stays.
  static Step FadeAway(int stage);
  void ComeBack() const;

 private:
  void ShowBoy(const Flight& flight, double seconds);
  void ShowFalling(const Falling& one) const;
  void ShowRising(const Rising& one) const;
  void ShowRow(const Hour& hour, double seconds);
  void ShowSky(const Hour& hour, double seconds);
  void ShowDial() const;
  std::string PictureOf(int thing) const;

  Level& level_;
  Scene& scene_;
  double flash_ = 9, firework_ = 9;  // seconds since the last catch, and since a thing has come to its place
  double sky_ = 1;                   // the stage that it has reached
  double time_ = 0;
  double figure_ = BOY_START;         // where the boy's weight is, which follows his feet
  std::array<double, THINGS> lit_{};  // the places, from 0 to 1
};

}  // namespace night
