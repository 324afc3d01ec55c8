#include "game/launch.h"

#include <stdexcept>

namespace {

Edition EditionCalled(const std::string& name) {
  if (name == "collector") return {.collector = true};
  if (name == "standard") return {};
  if (name == "survey") return {.survey = true};
  if (name == "free") return {.free_to_play = true};
  throw std::runtime_error("there is no edition " + name);
}

std::string PlatformCalled(const std::string& name) {
  if (name == "pc" || name == "mac" || name == "ios" || name == "android") return name;
  throw std::runtime_error("there is no platform " + name);
}

}  // namespace

void Launch::Read(const std::vector<std::string>& words) {
  for (auto word = words.begin(); word != words.end(); ++word) {
    const auto value = [&] {
      if (word + 1 == words.end()) throw std::runtime_error("a word is missing after " + *word);
      return *++word;
    };
    if (*word == "--edition") {
      edition = EditionCalled(value());
    } else if (*word == "--platform") {
      platform = PlatformCalled(value());
    } else if (word->starts_with("-") || !param.empty()) {
      throw std::runtime_error("unknown word: " + *word);
    } else {
      (level.empty() ? level : param) = *word;
    }
  }
}
