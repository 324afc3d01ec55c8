// What scene data may call by name: press="GotoSubRoom zz_chest" runs the operation "GotoSubRoom" with the
// argument "zz_chest" and the object's name as the sender.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/scene/scene.h"

class Operations {
 public:
  struct Call {
    std::vector<std::string> arguments;
    std::string sender;
    // The argument at the place, or empty.
    std::string operator[](std::size_t i) const { return i < arguments.size() ? arguments[i] : ""; }
  };
  using Operation = std::function<void(const Call& call)>;

  void Define(const std::string& name, Operation operation) { operations_[name] = std::move(operation); }
  // Empty for an operation that nobody defined, and for a cursor that is not there.
  Action Bind(const std::string& command, const std::string& sender) const;

 private:
  std::map<std::string, Operation> operations_;
};
