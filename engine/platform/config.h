// The settings of assets/config.txt, which tells what each is for.
#pragma once

#include <map>
#include <span>
#include <string>

#include "engine/lines.h"

class Config {
 public:
  // Lines "name = value". Without the file nothing is set.
  explicit Config(const std::string& file);

  std::string Get(const std::string& name, const std::string& otherwise = "") const;
  // What is no number counts as not set.
  double Get(const std::string& name, double otherwise) const;
  // For what the command line says.
  void Set(const std::string& name, const std::string& value) { values_[name] = value; }
  // All values whose names begin with the table's name and a dot, by the rest of their names.
  std::map<std::string, std::string> Table(const std::string& name) const;

  // Tells of each name that is not among these; one that ends in a dot stands for its whole table.
  void Check(std::span<const char* const> known, const FaultHandler& on_fault) const;

 private:
  std::map<std::string, std::string> values_;
};
