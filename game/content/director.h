// Keeps the places of a level in step with the story. Whenever the progress has changed, all that follows from the
// events is worked out anew: what takes input, which ways are open, how things look, what is heard. And whatever
// is due plays, one thing at a time, as soon as its place is in front and nothing covers it.
#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "game/content/stage.h"

class Place;
class Puzzle;

class Director {
 public:
  explicit Director(Level& level);
  ~Director();

  Place& AddPlace(const std::string& module, const std::string& name, Place* outer = nullptr);
  // Null when there is none.
  Place* Find(const std::string& name) const;
  // Where the player is busy; null in a room of the menu that is visited from the story.
  Place* Front() const;

  // The modules and the progress are there.
  void Load();
  void Refresh();
  // Sets the event done, with all that follows from it.
  void Finish(const std::string& event);
  // The zone or panel in front, unless something is being read in it.
  void CloseWhatIsOver();
  // With the frame that its row asks for.
  void OpenZone(const std::string& zone);

  // --- Items, by their bare names
  struct Item {
    std::vector<std::string> pieces, uses;      // events; no pieces for one that is found whole
    std::map<std::string, Condition> entering;  // uses that open their gate too early, too, and when
  };
  std::map<std::string, Item> items;
  bool HasAllPieces(const std::string& item) const;
  // The events of the uses, by the objects onto which the items are dropped.
  std::multimap<std::string, std::string> uses_at;
  // How the item of a Get row is taken, by its event.
  struct Taking {
    Action take;
    std::function<bool()> pay;  // false without the energy for it
    Condition at_closing;       // only then closing its panel takes it, if it lies ready there
  };
  std::map<std::string, Taking> takings;
  void Take(const std::string& event);
  void TakeAtCost(const std::string& event);

  // What each row with an event does when its time has come.
  std::map<std::string, Action> performances;

  // What the last of several steps sets off.
  struct Finale {
    std::vector<std::string> events;
    Steps play, after;
  };
  std::vector<Finale> finales;
  // Those that this event sets off now.
  std::vector<Finale> FinalesOf(const std::string& event) const;

  // By their events, for the buttons.
  std::map<std::string, Puzzle*> puzzles;
  // By the same, for developers: finds all that is left.
  std::map<std::string, Action> searches;

  // --- Ways between rooms, scenes and mini-games
  struct Way {
    Place* from;
    std::string to, gate;
    Condition open;
  };
  std::vector<Way> ways;
  // The player has been there, and open ways still lead there.
  bool CanTravelTo(const std::string& room) const;

  struct Noise {
    const Place* place;
    std::string sound;
    Condition when;
  };
  std::vector<Noise> ambiences;

  // All that the level's rows name.
  Mentions mentions;

 private:
  void EveryFrame();
  void FindRoomsInReach();
  void PlayAmbiences();

  Level& level_;
  std::vector<std::unique_ptr<Place>> places_;
  std::set<std::string> in_reach_;
  std::optional<std::vector<std::string>> heard_;  // none where no row says what is
  bool loaded_ = false, refreshing_ = false;
  std::uint64_t seen_version_ = 0;  // of the progress
  bool may_be_due_ = false;
};
