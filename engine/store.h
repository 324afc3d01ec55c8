// Player profiles and settings on disk.
//
// The store keeps a working copy of each profile, apart from `state`, the state that the game plays with.
// Load copies the working copy into `state`; SaveAll copies `state` back and writes the files; a level switch
// copies it back without writing (Keep). While no profile is tied, `state` holds bare defaults and nothing is
// copied back.
//
// A file is written anew, flushed and renamed over the old one, and the one before is kept. A file that
// cannot be read is set aside under another name, never overwritten.
#pragma once

#include <string>
#include <vector>

#include "engine/value.h"

// Where the players of a game are kept: $XDG_DATA_HOME/GAME or ~/.local/share/GAME.
std::string PlayersFolder(const std::string& game);

enum class ProfileStatus { NONE, NAMED, DAMAGED };

class Store {
 public:
  static constexpr std::size_t MAX_PROFILES = 7;

  explicit Store(std::string folder);

  Value state = Value::object();
  Value settings = Value::object();

  // In the order of creation.
  std::vector<std::string> Names() const;
  // The status stands apart from the name, so that a player may be called anything. DAMAGED is told once: it
  // means that a file was set aside since the last call of Repaired.
  ProfileStatus Status() const;
  std::string Current() const;
  void Repaired();

  // False for an empty name, one that is taken, or one profile too many. A new profile becomes no current
  // one.
  bool Add(const std::string& name);
  void Remove(const std::string& name);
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
    std::string file, name;
    Value state;
    bool changed = false;
  };
  void ReadAll();
  Profile* Find(const std::string& name);
  bool Write(const std::string& file, const Value& content);
  bool Read(const std::string& file, Value& content);

  std::string folder_;
  std::vector<Profile> profiles_;
  std::string current_;
  bool tied_ = false, damaged_ = false;
};
