#include "levels/levelext/mg_fate/morning.h"

#include <algorithm>
#include <string>

namespace {

constexpr const char* TABLE = "spr_fate_table";
constexpr Vec TABLE_AT{704, 588};

// From its place among the stars to the one on the table, in its order; the sun goes to the middle of the dial.
struct Way {
  Vec from, to;
  double begins, size;
};
constexpr Way WAYS[] = {{{570, 95}, {738, 532}, 1.9, 1},
                        {{635, 95}, {668, 550}, 2.2, 1},
                        {{700, 95}, {596, 552}, 2.5, 1.1},
                        {{765, 95}, {790, 574}, 2.8, 0.9},
                        {{830, 95}, {704, 336}, 0.8, 2.6}};
constexpr int SUN = 5;
constexpr double WAY_SECONDS = 2.2;

// The hands, in degrees: from ten past three to seven.
constexpr double DEGREE = 3.14159265 / 180, MINUTE = 6;
constexpr double MINUTE_FROM = 60, MINUTE_TO = 4 * 360, HOUR_FROM = 95, HOUR_TO = 210;

void ShowThing(Scene& scene, int number, const Way& way, double seconds) {
  const std::string thing = "spr_fate_sequence_" + std::to_string(number);
  const double part = SoftPart(seconds, way.begins, way.begins + WAY_SECONDS);
  const double swerve = 60 * part * (1 - part) * (number % 2 ? 4 : -4);
  scene.Set(thing, {.x = way.from.x + (way.to.x - way.from.x) * part + swerve,
                    .y = way.from.y + (way.to.y - way.from.y) * part,
                    .scale = 1 + (way.size - 1) * part});
  if (seconds > way.begins) scene.Set(thing + "_on", {.alp = 1 - Part(part, 0.4, 0.8)});
  const double woken = number == SUN ? Part(part, 0.7, 1) : 0;
  scene.Set(thing + "_real", {.alp = Part(part, 0.1, 0.6) * (1 - Part(woken, 0.5, 1))});
  if (number == SUN) scene.Set("spr_fate_risen", {.alp = woken});
}

}  // namespace

void ShowMorning(Scene& scene, double seconds, double strain) {
  for (int number = 1; number <= SUN; ++number) ShowThing(scene, number, WAYS[number - 1], seconds);

  const double laid = SoftPart(seconds, 0.9, 2.4);
  scene.Set(TABLE, {.x = TABLE_AT.x, .y = TABLE_AT.y + 50 * (1 - laid), .alp = laid});
  // What is missing is seen last.
  scene.Set("spr_fate_missing", {.alp = SoftPart(seconds, 5.4, 6.4)});

  const double hours = SoftPart(seconds, 1, 5);
  scene.Set("spr_fate_minute",
            {.ang = DEGREE * (MINUTE_FROM + MINUTE * strain + (MINUTE_TO - MINUTE_FROM) * hours)});
  scene.Set("spr_fate_hour", {.ang = DEGREE * (HOUR_FROM + (HOUR_TO - HOUR_FROM) * hours)});

  const double glad = SoftPart(seconds, 2.2, 2.7);
  scene.Set("spr_fate_boy_aloft", {.alp = 1 - Part(glad, 0.5, 1)});
  scene.Set("spr_fate_boy_glad", {.alp = Part(glad, 0, 0.5)});
}

double Part(double value, double from, double to) {
  return std::clamp((value - from) / (to - from), 0.0, 1.0);
}

double SoftPart(double value, double from, double to) {
  const double part = Part(value, from, to);
  return part * part * (3 - 2 * part);
}
