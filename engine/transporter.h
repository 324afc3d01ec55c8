// Carries objects between the scene, the pointer and their places in the interface, as asked for by the messages
// "Command_Transporter_MoveObject" and "Command_Transporter_StopAnim".
#pragma once

#include <string>
#include <vector>

#include "engine/input.h"
#include "engine/messages.h"
#include "engine/scene.h"

class Transporter {
 public:
  Transporter(Scene& scene, Input& input, std::string top_layer);

  // From where the object is to the target, in 0.5 s; a target that was shrunk to nothing grows meanwhile when
  // `grow` is set.
  void FlyToInventory(const std::string& object, const std::string& target, bool grow, Action end);
  // To the pointer in 0.1 s, then with it until Stop.
  void FlyToCursor(const std::string& object, Action end);
  // From the pointer into the target in 0.2 s, where the object ends at the scale given.
  void FlyBack(const std::string& object, const std::string& target, double scale, Action end);
  // Ends the carrying to the pointer; nothing is reported.
  void Stop(const std::string& object);

  void Step(double seconds);
  void Clear() { flights_.clear(); }

 private:
  enum class Way { TO_INVENTORY, TO_CURSOR, BACK };
  struct Flight {
    std::string object, target;
    Way way;
    Vec from;         // in the field
    double scale_from, scale_to;
    double passed = 0, seconds;
    bool grow = false, arrived = false;
    Action end;
  };
  void Start(Flight flight);

  Scene& scene_;
  Input& input_;
  std::string top_layer_;
  std::vector<Flight> flights_;
};
