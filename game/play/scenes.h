// What runs through hidden-object scenes, small searches inside zones, and mini-games. What is found is saved
// step by step, so that the player can leave at any time; the last find ends the search, shows the card and
// leads back to the room.
//
// A scene is called "ho_attic" and a zone "zz_fountain". Their saved state goes by the bare name, "attic",
// and lies in the entry of the event "win_attic".
#pragma once

#include <set>
#include <string>

#include "engine/messages.h"
#include "engine/scene/scene.h"

class Level;
class TaskLines;

class Scenes {
 public:
  Scenes(Level& level, Messages& messages) : level_(level), subscriptions_(messages) {}
  // From now on it hears of finished searches.
  void Init();

  // --- The saved state of a search, by the bare name
  // At the first visit; then each task that is marked for as long as something has to be done first.
  void InitHo(const std::string& scene);
  void SetMarkedTask(const std::string& scene, const std::string& task);
  void UnmarkTask(const std::string& scene, const std::string& task);
  // Takes what was found on earlier visits out of the scene.
  void ProcessHoStart(const std::string& scene);
  bool HoTaskIsFound(const std::string& scene, const std::string& object) const;
  int CountTaskFound(const std::string& scene, const std::string& task) const;
  bool IsFound(const std::string& scene, const std::string& task) const {
    return CountTaskFound(scene, task) > 0;
  }

  // --- Finds. An object counts once. With `silently` nothing is shown, and a small search leaves the object
  // where it is: the place has an effect of its own.
  void HoTaskFind(const std::string& object, const std::string& task, bool silently = false);
  void MiniHoTaskFind(const std::string& object, const std::string& task, const std::string& zone,
                      bool silently = false);
  // The player was taken away while the last object still glittered: the search is won without its card.
  void LeaveWon(const std::string& place);

  // The search in that place has no card, and its last find does not win it: the place sees to that.
  void EndsByItself(const std::string& place) { own_endings_.insert(place); }

  // The one way out of a scene or a mini-game that is finished: to the room of its gate, or out of the replay.
  void Leave(const std::string& place);

  // --- Mini-games, by the bare name; without one, that of the room on the screen
  // True when this is its first showing.
  bool MiniGameShow(const std::string& name = "");
  // True when it was started and is not won, so that the player can come back to it.
  bool MiniGameHide(const std::string& name = "");
  // The one on the screen, if any.
  const std::string& GetCurrentMiniGame() const { return current_mg_; }
  // "win_" and its name.
  std::string GetMiniGameEvent() const;
  // The text that tells how it is played.
  std::string GetRules() const;

 private:
  const Value& Found(const std::string& scene) const;
  // `complete` runs at the last find.
  void Find(TaskLines* list, const std::string& place, const std::string& object, const std::string& task,
            bool silently, const Action& complete);
  void SetWon(const std::string& place);
  void DialogHo_Show(const std::string& place);
  void DialogHo_Hide(const std::string& place);
  bool PlayOwnEnding(const std::string& place) const;
  void ReportToPhone(const std::string& place);

  Level& level_;
  Subscriptions subscriptions_;
  std::string current_mg_;
  std::set<std::string> own_endings_;
};
