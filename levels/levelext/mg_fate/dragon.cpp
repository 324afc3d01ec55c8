#include "levels/levelext/mg_fate/dragon.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr struct { double start, end; } DRAGONS[] = {{-0.64, 0.57}, {0.59, -0.64}, {-0.59, 0.49}};

// What the pointer's way over the right half of the sky turns.
constexpr double LEFT = 410, WIDTH = 580, TURNED_LEFT = 0.64, TURNED_RIGHT = -0.57, TURN = 1.12;

constexpr double ARC_RADIUS = 510, CLOUDY = 0.03;  // the second in radians from the end of the arc
constexpr double VANISH_SECONDS = 0.3;

// What it eats with: jaws, brow and cheeks, body and tail. From the middle of its body, as large as they are painted.
constexpr Rect BITES[] = {
    {-118, -6, 34, 40}, {-96, -26, 36, 58}, {-60, -24, 26, 46}, {-41, -15, 114, 30}, {73, -17, 42, 34}};
constexpr double HALF_THING = 17;

// A wave runs along its body, from the neck to the tail.
constexpr int PIECES = 11;
constexpr double PIECE_WIDTH = 13.5, WAVE = 0.52, BEAT = 2.6;

}  // namespace

Dragon::Dragon(int which)
    : number(std::to_string(which)),
      name("spr_fate_dragon_" + number),
      pivot_{715, -284 + 128.0 * (which - 1)},
      size_(0.67 * std::pow(1 + 0.1 * which, 2)),  // the lower, the nearer
      start_(DRAGONS[which - 1].start),
      end_(DRAGONS[which - 1].end),
      angle_{start_},
      time_(which) {}

void Dragon::Pass(double seconds, double swing) {
  time_ += seconds;
  angle_.Pass(seconds);
  const bool was_gone = IsGone();
  since_gone_ += seconds;
  if (was_gone && !IsGone()) angle_ = {start_};
  const bool flies = !held_ && since_gone_ >= VANISH_SECONDS + rest_;
  if (flies && angle_.left <= 0) Swing(swing);
  const double clear = flies ? std::min(1.0, std::abs(angle_.value - end_) / CLOUDY) : 1;
  clear_ += std::clamp(clear - clear_, -4 * seconds, 4 * seconds);
}

void Dragon::Swing(double swing) {
  if (IsAtEnd()) angle_ = {start_}, clear_ = 0;
  angle_.GoTo(end_, swing * std::floor(100 * std::abs(end_ - angle_.value) / TURN) / 100);
}

bool Dragon::IsAtEnd() const { return end_ > start_ ? angle_.value >= end_ : angle_.value <= end_; }
bool Dragon::IsGone() const { return since_gone_ < VANISH_SECONDS; }

// --- In the player's hand

void Dragon::Take(double pointer, double x) {
  held_ = true;
  rest_ = 0;
  angle_.Set(angle_.value);
  grip_ = x - pointer;
}

void Dragon::Turn(double pointer) {
  if (IsGone()) return;
  if (pointer <= LEFT) return angle_.Set(TURNED_LEFT);
  if (pointer >= LEFT + WIDTH) return angle_.Set(TURNED_RIGHT);
  // In hundredths of the way.
  angle_.Set(TURNED_LEFT - TURN * std::floor(100 * (pointer + grip_ - LEFT) / WIDTH) / 100);
}

// --- What it eats

bool Dragon::Bites(Vec thing) const {
  const Vec from = thing - pivot_;
  const double angle = angle_.value, half = HALF_THING / size_;
  const double turn_x = std::cos(angle), turn_y = std::sin(angle);
  const double along = from.x * turn_x + from.y * turn_y;
  const Vec at{(end_ > start_ ? along : -along) / size_,
               (from.y * turn_x - from.x * turn_y - ARC_RADIUS) / size_};
  return std::ranges::any_of(BITES, [&](const Rect& part) {
    return at.x > part.x - half && at.x < part.x + part.w + half && at.y > part.y - half &&
           at.y < part.y + part.h + half;
  });
}

void Dragon::Eat(Vec at) {
  crumbs_ = at;
  since_gone_ = 0;
  rest_ = 1;
  angle_.Set(angle_.value);
}

void Dragon::GoToStart() {
  held_ = false;
  rest_ = HUGE_VAL;
  angle_.GoTo(start_, 0.5);
}

void Dragon::Begin() { rest_ = 0; }

// --- What is seen

void Dragon::Show(Scene& scene) const {
  const double there = std::min(1.0, std::abs(since_gone_ - VANISH_SECONDS) / VANISH_SECONDS);
  scene.Set("obj_fate_dragon_" + number, {.ang = angle_.value, .alp = there * clear_});
  scene.Set("fx_fate_dragon_catch_" + number, {.x = crumbs_.x, .y = crumbs_.y, .visible = since_gone_ < 1});
  // Its head goes first.
  const double side = end_ > start_ ? 1 : -1;
  scene.Set("obj_fate_silk_" + number, {.y = ARC_RADIUS, .scale_x = side});
  // The clouds lie flat, which also paints them in a third of the time.
  for (const char* cloud : {"spr_fate_cloud_behind_", "spr_fate_cloud_before_"})
    scene.Set(cloud + number, {.ang = -side * angle_.value});

  const auto height = [&](double piece) { return (1 + piece) * std::sin(BEAT * time_ - WAVE * piece); };
  for (int i = 1; i <= PIECES; ++i) {
    const double slope = (height(i + 0.5) - height(i - 0.5)) / PIECE_WIDTH;
    for (const char* layer : {"fin_", "scale_"}) {
      const std::string piece = "spr_fate_" + (layer + number) + "_" + std::to_string(i);
      scene.Set(piece, {.y = height(i), .ang = std::atan(slope)});
    }
  }
  const std::string head = "spr_fate_head_" + number;
  scene.Set(head, {.y = height(0), .ang = 0.06 * std::sin(BEAT * time_ + 1)});
  scene.Set(head + "_hungry", {.alp = IsGone() ? 1 : 0});
}
