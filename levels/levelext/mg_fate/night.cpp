#include "levels/levelext/mg_fate/night.h"

#include <algorithm>

#include "game/content/files.h"
#include "game/level.h"
#include "game/names.h"

namespace night {

namespace {

constexpr const char *FALLING = "obj_fate_symbols_fall", *RISING = "obj_fate_symbols_fly";
constexpr const char *ROW = "obj_fate_sequence", *FIREWORK = "fx_fate_firework";
constexpr Numbered PlaceOf{"spr_fate_sequence_"}, Sky{"spr_fate_sky_"}, Cloud{"spr_fate_cloud_"};
constexpr const char* PICTURES[THINGS] = {"egg-bright", "cup-bright", "loaf-bright", "spoon-bright",
                                          "sun-bright"};

constexpr double FALL_FROM = -32, FALL_TO = 700, RISE_FROM = 800, RISE_TO = -32;

// From 0 to 1 as the value goes from one to the other.
double Part(double value, double from, double to) {
  return std::clamp((value - from) / (to - from), 0.0, 1.0);
}

void Approach(double& value, double to, double step) { value += std::clamp(to - value, -step, step); }

}  // namespace

// --- What moves

double Falling::Y() const { return FALL_FROM + (FALL_TO - FALL_FROM) * std::min(1.0, age / seconds); }
double Rising::Y() const { return RISE_FROM + (RISE_TO - RISE_FROM) * age / seconds; }
bool Rising::IsOut() const { return Y() <= RISE_TO; }

Flight::Flight() {
  constexpr Numbered Falls{"spr_fate_symbol_fall_"}, Rises{"spr_fate_symbol_fly_"};
  for (int i = 1; i <= LANES; ++i) falling.push_back({Falls(i)});
  for (int i = 1; i < LANES; ++i) rising.push_back({Rises(i)});
}

bool Hour::IsRowFull() const {
  return std::all_of(has.begin(), has.begin() + Places(), [](bool there) { return there; });
}

// --- The whole

Sight::Sight(Level& level) : level_(level), scene_(level.scene) {}

void Sight::PutLeft(const Flight& flight) const {
  for (const Falling& one : flight.falling) scene_.Set(one.object, {.x = one.x, .y = one.Y()});
  scene_.Set(BOY, {.x = flight.boy.value});
}

void Sight::Show(const Flight& flight, const Hour& hour, double seconds) {
  PutLeft(flight);
  for (const Dragon& dragon : flight.dragons) dragon.Show(scene_);
  for (const Falling& one : flight.falling) ShowFalling(one);
  for (const Rising& one : flight.rising) ShowRising(one);
  ShowRow(hour, seconds);
  ShowSky(hour, seconds);
  ShowDial();
  ShowBoy(flight, seconds);

  firework_ += seconds;
  scene_.Set(FIREWORK, {.visible = firework_ > 0 && firework_ < 2});
}

Step Sight::FadeAway(int stage) {
  const Step things = Together({Fade(FALLING, 0, 0.5), Fade(RISING, 0, 0.5)});
  if (stage == 1) return things;
  const Step clouds = Together({Fade(Cloud(stage), 0, 0.5), Fade(Cloud(1), 1, 0.5)});
  return InOrder({Together({things, Fade(ROW, 0, 0.5), clouds}), Wait(0.5)});
}

void Sight::ComeBack() const {
  for (const char* group : {FALLING, RISING, ROW}) scene_.Set(group, {.alp = 1});
}

// --- The boy

void Sight::Catch() {
  flash_ = 0;
  scene_.Animate("spr_fate_boy_catch", Track::ALPHA, {{0.2, 1}, {0.6, 1}, {0.8, 0}});
}

void Sight::ShowBoy(const Flight& flight, double seconds) {
  flash_ += seconds;
  // He leans against the way that he goes, and his knees give a little at each catch.
  time_ += seconds;
  figure_ += (flight.boy.value - figure_) * (1 - std::exp(-18 * seconds));
  scene_.Set("obj_fate_boy_figure", {.y = 3 * std::sin(1.7 * time_),
                                     .scale_y = 1 - 0.06 * std::sin(3.14 * Part(flash_, 0, 0.35)),
                                     .ang = std::clamp((figure_ - flight.boy.value) * 0.004, -0.25, 0.25)});
}

// --- The things

std::string Sight::PictureOf(int thing) const {
  return thing ? PicturePath(level_, BOY, PICTURES[thing - 1]) : "";
}

void Sight::ShowFalling(const Falling& one) const {
  const double gone = Part(one.gone.value_or(0), 0, one.FadeSeconds());
  scene_.Set(one.object, {.y = one.Y() + (one.caught ? 16 * gone : 0),
                          .scale = one.caught ? 1 - 0.5 * gone : 1,
                          .alp = one.thing ? 1 - gone : 0,
                          .picture = PictureOf(one.thing)});
}

void Sight::ShowRising(const Rising& one) const {
  scene_.Set(one.object, {.x = one.x,
                          .y = one.Y(),
                          .alp = one.thing ? 1 - Part(one.gone.value_or(0), 0, 0.2) : 0,
                          .picture = PictureOf(one.thing)});
}

// --- Their places

void Sight::ShowPlaces(const Hour& hour) const {
  for (int thing = 1; thing <= THINGS; ++thing)
    scene_.Set(PlaceOf(thing), {.visible = thing <= hour.Places()});
  for (int stage = 1; stage <= STAGES; ++stage)
    scene_.Set(Cloud(stage), {.alp = double(stage == hour.stage)});
}

void Sight::ChangeRow(double seconds, int stage) const {
  scene_.Set(ROW, {.alp = seconds < CHANGED ? 1 - Part(seconds, 0.5, 1) : Part(seconds, CHANGED, OVER)});
  if (seconds < CHANGED) scene_.Set(Cloud(stage), {.alp = 1 - Part(seconds, 1, CHANGED)});
}

void Sight::Arrive(int thing) {
  firework_ = -0.05;  // it begins anew, once it was not seen
  scene_.Set(FIREWORK, {.x = LaneAt(RISING_X, thing)});
}

void Sight::ShowRow(const Hour& hour, double seconds) {
  for (int thing = 1; thing <= THINGS; ++thing) {
    const bool has = hour.has[thing - 1];
    Approach(lit_[thing - 1], has, seconds ? seconds / (has ? LIGHT_UP : GO_OUT) : 1);
    scene_.Set(PlaceOf(thing) + "_on", {.alp = lit_[thing - 1]});
  }
}

// --- The sky. Each stage is nearer to the morning.

void Sight::ShowSky(const Hour& hour, double seconds) {
  Approach(sky_, hour.stage, 0.45 * seconds);
  for (int stage = 1; stage <= STAGES; ++stage) {
    const double above = std::clamp(sky_ - stage + 1, 0.0, 1.0);
    scene_.Set(Sky(stage), {.alp = above, .visible = above > 0 && sky_ < stage + 1});
  }
  scene_.Set("pfx_fate_stars", {.alp = 1 - Part(sky_, STAGES - 1, STAGES + 1)});
}

// It stands at ten past three. With each thing that comes to its place it tries for eleven past, and falls back.
void Sight::ShowDial() const {
  constexpr double DEGREE = 3.14159265 / 180, MINUTE = 6;
  const double strain = std::sin(3.14 * Part(firework_, 0.1, 0.7));
  scene_.Set("spr_fate_minute", {.ang = DEGREE * (60 + MINUTE * strain)});
  scene_.Set("spr_fate_hour", {.ang = DEGREE * 95});
}

}  // namespace night
