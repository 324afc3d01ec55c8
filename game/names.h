// Every object, module, event and item is called a prefix, an underscore and a name: "rm_cafe", "get_axe". The
// prefix tells the kind; only the first underscore counts.
#pragma once

#include <string>
#include <string_view>

// "zz_hole_mmg" gives "hole_mmg"; empty without an underscore.
inline std::string GetObjectName(std::string_view name) {
  const auto underscore = name.find('_');
  return underscore == name.npos ? "" : std::string(name.substr(underscore + 1));
}

// "zz_hole_mmg" gives "zz"; empty without an underscore.
inline std::string GetObjectPrefix(std::string_view name) {
  const auto underscore = name.find('_');
  return underscore == name.npos ? "" : std::string(name.substr(0, underscore));
}

// What is clicked in the room to open the zone: "gzz_cellar_chest" of "rm_cellar" and "zz_chest".
inline std::string GateOf(std::string_view room, std::string_view zone) {
  return "gzz_" + GetObjectName(room) + "_" + GetObjectName(zone);
}

// The names of things that differ only in their number: Knot(3) is "spr_net_knot_3" after
//
//   constexpr Numbered Knot{"spr_net_knot_"};
class Numbered {
 public:
  constexpr Numbered(const char* before, const char* after = "") : before_(before), after_(after) {}
  std::string operator()(int number) const { return before_ + std::to_string(number) + after_; }

 private:
  const char *before_, *after_;
};
