// The phone platform's services behind one interface. On a computer the answers are neutral: every action is
// allowed, consent is only remembered, nothing is sent anywhere.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/value.h"

class Phone {
 public:
  virtual ~Phone() = default;

  // Analytics: dropped, unless somebody listens.
  void LogEvent(const std::string& event, const Value& record = Value::object());
  std::function<void(const std::string& event, const Value& record)> on_event;

  struct Energy {
    std::string kind = "none";  // "energy" in the free-to-play edition
    int current = 0, max = 0;
    double seconds_to_next = -1, seconds_to_free = -1;
    std::map<std::string, int> costs;
  };
  Energy energy;
  // Whether the action may be done now; spends its cost unless only asked.
  bool CheckEnergy(const std::string& action, const std::string& place, bool only_ask);
};
