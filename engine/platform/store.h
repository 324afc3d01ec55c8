// Player profiles and settings on disk.
//
// The store keeps a working copy of each profile, apart from `state`, the state that the game plays with.
// Load copies the working copy into `state`; SaveAll copies `state` back and writes the files; a level switch
// copies it back without writing (Keep). While no profile is tied, `state` holds bare defaults and nothing is
// copied back.
//
// A file is written anew and renamed over the old one, so what was saved outlasts the program, however that ends. The
// one before is kept until the new one is on the disk for good. A file that cannot be read is set aside under another
// name, never overwritten, and the one before takes its place.
//
// A player's file carries a seal over all that is in it, so that any change from outside counts as damage, and
// no reader of the state needs to doubt it. A file without a seal, as older versions wrote it, is taken on trust
// unless a sealed one came before it. (To prepare a saved game, use the driver's `set`.)
//
// The folder belongs to the game that came first. A second one reads it and never changes it. Another folder may take
// its place while the game runs, as when a disk is mounted late: then the players in memory move in beside those who
// are there. They do so, too, when another computer has played on in the same folder.
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/platform/flusher.h"
#include "engine/value.h"

enum class ProfileStatus { NONE, NAMED, DAMAGED };

class Store {
 public:
  static constexpr std::size_t MAX_PROFILES = 7;

  explicit Store(std::string folder);
  ~Store();
  Store(const Store&) = delete;

  Value state = EmptyRecord();
  Value settings = EmptyRecord();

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
  // The loaded state has turned out to be nonsense. If it was taken on trust, it is treated as a damaged file,
  // and the next Load gives the one before. False for a sealed one: there the fault is the program's.
  bool Reject();
  // False when the disk refuses; the old files are then still whole. A state that is not tied becomes that of
  // a profile that has none yet, and never takes the place of one that was played. Settings that have changed
  // go along, since they hold what the steps have cost.
  bool SaveAll();
  void Keep();
  void Untie() { tied_ = false; }
  bool SaveSettings() { return WriteChanged(); }

  // Whether the last save has failed. That may turn out only later, when the disk is to keep for good what it took.
  // Retry writes what that one should have written; false when the disk has refused it again, or has taken it before
  // and not kept it.
  bool IsBehind() const { return behind_ || flusher_.HasRefused(); }
  bool Retry() { return WriteChanged(); }
  // Whether all that was saved is on the disk for good.
  bool IsSafe() const { return !behind_ && !flusher_.HasPending(); }
  // Waits for that, though not for ever; false when the disk refuses.
  bool Finish();
  bool IsSecond() const { return second_; }

 private:
  struct Profile {
    std::uint64_t number;  // names its file, so that a player may be called anything
    std::string name;
    std::uint64_t chosen = 0;  // the largest is that of the current profile
    Value state = EmptyRecord();
    bool changed = true;
    std::string seal = {};             // of the file as it was last read or written
    std::optional<Value> before = {};  // only beside a state that is taken on trust; empty if there was none
  };
  bool Claim();
  bool IsReplaced() const;
  bool IsPlayedElsewhere() const;
  void FollowFolder();
  bool MayWrite() const { return claim_ >= 0 && !second_; }
  std::set<std::uint64_t> Numbers() const;
  void ReadProfiles();
  Profile* Find(const std::string& name);
  std::string FreeName(const std::string& name);
  std::uint64_t LastNumber() const;
  std::string PathOf(const std::string& file) const { return folder_ + "/" + file + ".json"; }
  std::optional<Value> ReadFile(const std::string& file, const std::function<bool(const Value&)>& is_whole);
  void SetAside(const std::string& file);
  bool WriteChanged();
  bool WriteFile(const std::string& file, const Value& content);

  std::string folder_;
  std::vector<Profile> profiles_;
  std::string current_;
  std::uint64_t choices_ = 0;
  Value written_settings_;
  Flusher flusher_;
  int claim_ = -1;  // the folder, open and locked
  bool tied_ = false, damaged_ = false, behind_ = false, second_ = false;
  bool has_other_settings_ = false;  // the folder came late, with settings that are not ours to change
};
