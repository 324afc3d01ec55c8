// What the phone's platform learns of how the game is played. On a computer nobody listens.
#pragma once

#include <string>

class Level;

class Analytics {
 public:
  explicit Analytics(Level& level) : level_(level) {}

  // The player goes from the room on screen to another.
  void EnterRoom(const std::string& from, const std::string& to);
  // A step of the story was taken.
  void EventDone(const std::string& event);
  // A hidden-object scene, "ho_attic", was won.
  void SceneWon(const std::string& scene);

  // Whether both stories are over and every award is won; tells the platform, each time anew.
  bool IsAllProgressDone();

  // The skip button was pressed in the mini-game on screen.
  bool skip_mg = false;
  // While steps are completed that nobody should count as played.
  bool rests = false;

 private:
  void StartTimer(const std::string& scene);
  // The seconds since a hidden-object scene or a mini-game was entered first. The clock of a scene ends there; that
  // of a mini-game stands still until it is entered again.
  double StopTimer(const std::string& scene);
  void ReportMilestone(const std::string& event, const std::string& progress_type);
  void ReportMiniGame();

  Level& level_;
};
