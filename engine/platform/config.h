// Configuration values by name, each with its default at the place of the call.
#pragma once

#include <map>
#include <string>

class Config {
 public:
  // Lines "name = value"; a missing file leaves every value at its default.
  explicit Config(const std::string& file);

  std::string Get(const std::string& name, const std::string& otherwise) const;
  double Get(const std::string& name, double otherwise) const;
  // For what the command line says.
  void Set(const std::string& name, const std::string& value) { values_[name] = value; }
  // All values whose names begin with the table's name and a dot, by the rest of their names.
  std::map<std::string, std::string> Table(const std::string& name) const;

 private:
  std::map<std::string, std::string> values_;
};
