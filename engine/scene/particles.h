// Particle systems: small pictures ("sparks") that appear, fly and vanish. What an effect looks like stands
// in its recipe, a text file with a line for each property. All of them can be left out but the picture:
//
//   picture   sparkle       beside the recipe, or a whole path that begins with "assets/"
//   colour    #ffe9b0       tints the picture
//   additive  on            adds light to what is behind, "off" covers it
//   rate      1.5           new sparks in a second
//   burst     12            sparks that are there at once, when the effect begins
//   lasts     0.4           seconds until no new ones come; without it they come for ever
//   area      60 40         width and height of the oval in which they begin
//   life      0.8 1.4       seconds
//   size      0.4 1         1 is the size of the picture
//   speed     10 30         units a second
//   heading   -90           where they fly to, in degrees: 0 is right, 90 down
//   spread    360           by how much that varies
//   gravity   20            units a second, each second; pulls down
//   turn      -90 90        degrees a second
//
// Where two numbers stand, each spark draws its own between them; one alone holds for all. A spark grows and
// brightens in the first part of its life, and shrinks and fades in the last.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/lines.h"
#include "engine/scene/scene.h"

// As it lies in the space of its object now.
struct Spark {
  Vec at, flight;
  double angle = 0, turn = 0, full_size = 1, age = 0, life = 1;

  double Strength() const;  // from 0 through 1 back to 0
  double Size() const { return full_size * (0.4 + 0.6 * Strength()); }
};

struct Effect {
  struct Range {
    double low = 0, high = 0;
  };
  std::string picture;
  Colour colour;
  bool additive = false;
  double rate = 0, burst = 0, lasts = 1e9;
  Vec area;
  Range life{1, 1}, size{1, 1}, speed, turn;
  double heading = 0, spread = 0, gravity = 0;
};

// Random numbers from 0 to 1. Each spark of a film has its own in every frame, so they have to begin quickly.
class Dice {
 public:
  explicit Dice(std::uint64_t number = 0) : state_(number) {}
  double operator()();

 private:
  std::uint64_t state_;
};

// The sparks of one object.
struct Swarm {
  std::string recipe;
  const Effect* effect = nullptr;
  std::vector<Spark> sparks;
  Dice dice;  // begins with the object's number, so that a run can be repeated
  double age = 0, due = 0;
};

// What an effect shows after so many seconds, for whoever has a time but no object. One that never ends has always
// been there.
std::vector<Spark> SparksAt(const Effect& effect, double seconds);

class Particles {
 public:
  explicit Particles(std::string folder) : folder_(std::move(folder)) {}
  FaultHandler on_fault;

  // Moves the sparks of all objects that are drawn. False when nothing flew.
  bool Step(const Scene& scene, double seconds);
  // Null when the object has no sparks.
  const Swarm* Of(const Object& object) const;
  const Effect& Get(const std::string& recipe);

 private:
  std::string folder_;
  std::map<std::string, Effect> effects_;
  std::map<std::uint64_t, Swarm> swarms_;  // by the number of the object
};
