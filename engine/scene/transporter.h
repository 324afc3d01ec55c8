// Carries objects to the pointer and into their places in the interface. What is carried hangs in the top
// layer and looks as it did where it hung before.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/input.h"
#include "engine/scene/scene.h"

class Transporter {
 public:
  Transporter(Scene& scene, Input& input, std::string top_layer);

  // To the pointer within `seconds`, then with it until Stop or the next flight.
  void FlyToCursor(const std::string& object, double seconds, double scale, Action end = {});
  // Into the target, where the object ends at its middle and at the scale given. The target may move
  // meanwhile; one that is gone is reached at once, so that whoever waits for the landing goes on.
  void FlyInto(const std::string& object, const std::string& target, double seconds, double scale,
               Action end);
  // Leaves the object where it is; nothing is reported.
  void Stop(const std::string& object);

  void Step(double seconds);
  void Clear() { flights_.clear(); }
  // Whether anybody waits for a landing.
  bool HasPendingEnds() const;

 private:
  struct Flight {
    std::string object, target;  // without a target: to the pointer
    double seconds, scale;       // the scale in the end, in the space of the target
    Action end;
    std::uint64_t id = 0;  // of the object
    Vec from = {};         // in the field, as is the scale
    double scale_from = 1;
    double passed = 0;
    bool arrived = false;
  };
  void Start(Flight flight);
  void Move(Flight& flight);
  // How large a unit of the object's space is on the field.
  double FieldScale(Name object) const;

  Scene& scene_;
  Input& input_;
  std::string top_layer_;
  std::vector<Flight> flights_;
};
