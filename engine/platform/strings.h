// All texts by key. Tables are loaded by path, one after the other, and merged.
#pragma once

#include <array>
#include <initializer_list>
#include <string>
#include <unordered_map>

#include "engine/lines.h"

class Strings {
 public:
  explicit Strings(std::string folder) : folder_(std::move(folder)) {}

  // "assets/strings" reads assets/strings.txt: a line "key = text" each, "\n" for a new line within a text
  // and lines that begin with "#" left out. A missing table is no error; the result tells.
  bool Load(const std::string& path);
  FaultHandler on_fault;

  // A text that was not read from a table. One from a table, a translation for instance, takes its place.
  void Offer(const std::string& key, const std::string& text);

  bool Has(const std::string& key) const { return texts_.contains(key); }
  // The first of the keys that has a text, or else the first.
  std::string Choose(std::initializer_list<std::string> keys) const;
  // The text of a key; a missing key gives the key itself.
  std::string Get(const std::string& key) const;
  // The text with %0 to %4 filled in, which show as they are even when a player typed "[/]". "%%" is a
  // percent sign.
  std::string Fill(const std::string& text, const std::array<std::string, 5>& params) const;

 private:
  std::string folder_;
  std::unordered_map<std::string, std::string> texts_;
};

// Characters, not bytes.
std::size_t CountCharacters(const std::string& utf8);
std::string FirstCharacters(const std::string& utf8, std::size_t count);
std::string WithoutLastCharacter(const std::string& utf8);
std::string UpperCase(const std::string& utf8);
