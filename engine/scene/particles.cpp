#include "engine/scene/particles.h"

#include <algorithm>
#include <numbers>
#include <stdexcept>

namespace {

constexpr double DEGREES = std::numbers::pi / 180;

Effect::Range ReadRange(const std::string& text) {
  const std::vector<double> numbers = ReadNumbers(text);
  if (numbers.empty() || numbers.size() > 2) throw std::invalid_argument(text);
  return {numbers.front(), numbers.back()};
}

void ReadProperty(const std::string& line, const std::string& folder, Effect& effect) {
  const auto [name, value] = SplitAt(line, ' ');
  if (name == "picture") {
    effect.picture = value.starts_with("assets/") ? value : folder + value;
  } else if (name == "colour") {
    effect.colour = ReadColour(value);
  } else if (name == "additive") {
    effect.additive = ReadFlag(value);
  } else if (name == "area") {
    effect.area = ReadPoint(value);
  } else {
    const std::map<std::string, double*> numbers = {{"rate", &effect.rate},     {"burst", &effect.burst},
                                                    {"lasts", &effect.lasts},   {"heading", &effect.heading},
                                                    {"spread", &effect.spread}, {"gravity", &effect.gravity}};
    const std::map<std::string, Effect::Range*> ranges = {
        {"life", &effect.life}, {"size", &effect.size}, {"speed", &effect.speed}, {"turn", &effect.turn}};
    if (const auto number = numbers.find(name); number != numbers.end()) {
      *number->second = ReadNumber(value);
    } else {
      *ranges.at(name) = ReadRange(value);
    }
  }
}

double Draw(Dice& dice, Effect::Range range) { return range.low + (range.high - range.low) * dice(); }

Spark NewSpark(const Effect& effect, Dice& dice) {
  // The root spreads them evenly over the oval.
  const double away = std::sqrt(Draw(dice, {0, 1})) / 2, around = Draw(dice, {0, 2 * std::numbers::pi});
  const double heading =
      Draw(dice, {effect.heading - effect.spread / 2, effect.heading + effect.spread / 2}) * DEGREES;
  const double speed = Draw(dice, effect.speed);
  Spark spark;
  spark.at = {effect.area.x * away * std::cos(around), effect.area.y * away * std::sin(around)};
  spark.flight = {speed * std::cos(heading), speed * std::sin(heading)};
  spark.turn = Draw(dice, effect.turn) * DEGREES;
  spark.full_size = Draw(dice, effect.size);
  spark.life = std::max(0.01, Draw(dice, effect.life));
  return spark;
}

void Move(Swarm& swarm, double seconds) {
  const Effect& effect = *swarm.effect;
  for (Spark& spark : swarm.sparks) {
    spark.age += seconds;
    spark.flight.y += effect.gravity * seconds;
    spark.at = spark.at + spark.flight * seconds;
    spark.angle += spark.turn * seconds;
  }
  std::erase_if(swarm.sparks, [](const Spark& spark) { return spark.age >= spark.life; });

  const auto add = [&swarm] { swarm.sparks.push_back(NewSpark(*swarm.effect, swarm.dice)); };
  if (swarm.age == 0) {
    for (int i = 0; i < effect.burst; ++i) add();
    swarm.due = Draw(swarm.dice, {0, 1});
  }
  swarm.due += effect.rate * std::clamp(effect.lasts - swarm.age, 0.0, seconds);
  swarm.age += seconds;
  // Uneven, so that neighbours do not keep step.
  for (; swarm.due >= 1; swarm.due -= Draw(swarm.dice, {0.4, 1.6})) add();
}

}  // namespace

// The steps of "splitmix64": neighbouring numbers have nothing in common after them.
double Dice::operator()() {
  std::uint64_t mixed = state_ += 0x9e3779b97f4a7c15;
  mixed = (mixed ^ mixed >> 30) * 0xbf58476d1ce4e5b9;
  mixed = (mixed ^ mixed >> 27) * 0x94d049bb133111eb;
  return double((mixed ^ mixed >> 31) >> 11) / double(1LL << 53);
}

double Spark::Strength() const {
  constexpr double RISE = 0.25, FALL = 0.5;  // parts of the life
  const double part = age / life;
  const double strength = std::clamp(std::min(part / RISE, (1 - part) / FALL), 0.0, 1.0);
  return strength * strength * (3 - 2 * strength);
}

std::vector<Spark> SparksAt(const Effect& effect, double seconds) {
  std::vector<Spark> sparks;
  const auto add = [&](int number, double born) {
    Dice dice(number);  // each has its own, and so the same flight in every frame
    born += Draw(dice, {0, effect.rate > 0 ? 1 / effect.rate : 0});
    Spark spark = NewSpark(effect, dice);
    spark.age = seconds - born;
    if (spark.age < 0 || spark.age >= spark.life) return;
    spark.at = spark.at + spark.flight * spark.age + Vec{0, effect.gravity * spark.age * spark.age / 2};
    spark.angle += spark.turn * spark.age;
    sparks.push_back(spark);
  };
  const bool ends = effect.rate <= 0 || effect.lasts < Effect().lasts;
  for (int i = 0; ends && i < effect.burst; ++i) add(-1 - i, 0);
  const double first = seconds - effect.life.high - 1 / std::max(effect.rate, 0.01);
  const double since = ends ? std::max(0.0, first) : first, until = std::min(seconds, effect.lasts);
  for (int i = int(std::ceil(since * effect.rate)); i < until * effect.rate; ++i) add(i, i / effect.rate);
  return sparks;
}

bool Particles::Step(const Scene& scene, double seconds) {
  bool flies = false;
  std::map<std::uint64_t, Swarm> shown;
  for (const Placed& placed : scene.Layout()) {
    const Object& object = *placed.object;
    if (object.kind != Kind::PARTICLES || object.effect.empty() || !placed.drawn) continue;
    shown.insert(swarms_.extract(object.id));
    Swarm& swarm = shown[object.id];
    if (swarm.recipe != object.effect) {
      swarm = {.recipe = object.effect, .effect = &Get(object.effect), .dice = Dice(object.id)};
    }
    flies = flies || !swarm.sparks.empty();
    if (scene.Counts(object)) Move(swarm, seconds);
    flies = flies || !swarm.sparks.empty();
  }
  swarms_ = std::move(shown);
  return flies;
}

const Swarm* Particles::Of(const Object& object) const {
  const auto found = swarms_.find(object.id);
  return found == swarms_.end() ? nullptr : &found->second;
}

const Effect& Particles::Get(const std::string& recipe) {
  const auto [found, is_new] = effects_.try_emplace(recipe);
  if (!is_new) return found->second;
  const std::string folder = recipe.substr(0, recipe.rfind('/') + 1);
  ReadLines(folder_ + "/" + recipe + ".txt", on_fault,
            [&](const std::string& line) { ReadProperty(line, folder, found->second); });
  return found->second;
}
