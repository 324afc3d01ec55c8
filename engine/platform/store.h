// Player profiles and settings on disk.
//
// The store keeps a working copy of each profile, apart from `state`, the state that the game plays with.
// Load copies the working copy into `state`; SaveAll copies `state` back and writes the files; a level switch
// copies it back without writing (Keep). While no profile is tied, `state` holds bare defaults and nothing is
// copied back.
//
// A file is written anew, flushed and renamed over the old one, and the one before is kept. A file that
// cannot be read is set aside under another name, never overwritten, and the one before takes its place.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/value.h"

enum class ProfileStatus { NONE, NAMED, DAMAGED };

class Store {
 public:
  static constexpr std::size_t MAX_PROFILES = 7;

  explicit Store(std::string folder);

  Value state = Value::object();
  Value settings = Value::object();

  // In the order of creation.
  std::vector<std::string> Names() const;
  // The status stands apart from the name, so that a player may be called anything. DAMAGED means that a
  // player's file was set aside since the last call of Repaired.
  ProfileStatus Status() const;
  void Repaired() { damaged_ = false; }
  // The player chosen last; empty when there is none at all.
  std::string Current() const { return current_; }

  // False for an empty name, one that is taken, or one profile too many. A new profile becomes no current
  // one.
  bool Add(const std::string& name);
  void Remove(const std::string& name);
  // `state` belongs to nobody until the next Load or SaveAll.
  void Choose(const std::string& name);

  // False when there is nothing to load; `state` is then left alone.
  bool Load();
  // False when the disk refuses; the old files are then still whole. A state that is not tied becomes that of
  // a profile that has none yet, and never takes the place of one that was played.
  bool SaveAll();
  void Keep();
  void Untie() { tied_ = false; }
  bool SaveSettings();

 private:
  struct Profile {
    std::uint64_t number;  // names its file, so that a player may be called anything
    std::string name;
    std::uint64_t chosen = 0;  // the largest is that of the current profile
    Value state = Value::object();
    bool changed = true;
  };
  void ReadProfiles();
  Profile* Find(const std::string& name);
  std::string PathOf(const std::string& file) const { return folder_ + "/" + file + ".json"; }
  std::optional<Value> ReadFile(const std::string& file, bool (*is_whole)(const Value&));
  void SetAside(const std::string& file);
  bool WriteFile(const std::string& file, const Value& content);

  std::string folder_;
  std::vector<Profile> profiles_;
  std::string current_;
  std::uint64_t choices_ = 0;
  bool tied_ = false, damaged_ = false;
};
