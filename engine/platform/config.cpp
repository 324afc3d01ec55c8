#include "engine/platform/config.h"

#include <algorithm>
#include <charconv>
#include <iostream>

Config::Config(const std::string& file) {
  const auto report = [](const std::string& fault) { std::clog << fault << "\n"; };
  ReadLines(file, report, [this](const std::string& line) {
    const auto [name, value] = ReadEntry(line);
    values_[name] = value;
  });
}

std::string Config::Get(const std::string& name, const std::string& otherwise) const {
  const auto found = values_.find(name);
  return found == values_.end() ? otherwise : found->second;
}

double Config::Get(const std::string& name, double otherwise) const {
  const std::string value = Get(name, std::string());
  const char* end = value.data() + value.size();
  double number;
  const auto read = std::from_chars(value.data(), end, number);
  return read.ec == std::errc() && read.ptr == end ? number : otherwise;
}

void Config::Check(std::span<const char* const> known, const FaultHandler& on_fault) const {
  for (const auto& [name, value] : values_) {
    const auto is_meant = [&name = name](const std::string& one) {
      return one.ends_with('.') ? name.starts_with(one) : name == one;
    };
    if (std::ranges::none_of(known, is_meant)) on_fault("there is no setting " + name);
  }
}

std::map<std::string, std::string> Config::Table(const std::string& name) const {
  std::map<std::string, std::string> table;
  const std::string prefix = name + ".";
  for (auto entry = values_.lower_bound(prefix); entry != values_.end(); ++entry) {
    if (!entry->first.starts_with(prefix)) break;
    table[entry->first.substr(prefix.size())] = entry->second;
  }
  return table;
}
