// The phone platform's services behind one interface. On a computer the answers are neutral: every action is
// allowed, nothing is sent anywhere, and what the player agreed to is only remembered.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "engine/messages.h"

class Config;
class Device;

class Phone {
 public:
  // What must outlive the program is kept in the settings.
  Phone(const Config& config, Device& device, Messages& messages, Value& settings);

  // Once a frame: energy comes back with time, and questions get their answers.
  void Step();

  // Analytics: dropped, unless somebody listens.
  void LogEvent(const std::string& event, const Value& record = EmptyRecord());
  void LogOnPhone(const std::string& event,
                  const Value& record = EmptyRecord());  // what only a phone reports
  std::function<void(const std::string& event, const Value& record)> on_event;

  // Reminders to show while the game is closed: {events}, each {type, time, header}. A computer shows none.
  void UpdateNotifications(const Value& record);
  std::function<void(const Value& record)> on_notifications;

  // --- Energy. In the free-to-play edition every action costs some, and it comes back with time, also while
  // the game is closed. "Event_EnergyUpdate" tells of each change. In the other editions everything is free.
  static constexpr int MAX_ENERGY = 500;
  static constexpr double SECONDS_PER_ENERGY = 12;
  std::string energy_kind = "energy";
  std::string EnergyKind() const;  // "energy" or "coins"; "none" where nothing costs any
  int Energy() const { return energy_; }
  void SetEnergy(int energy);
  void SpendEnergy(int energy) { SetEnergy(energy_ - energy); }  // less than nothing gives some back
  int EnergyCost(const std::string& kind) const;
  std::map<std::string, int> energy_costs;  // of the kinds that do not cost the usual
  double SecondsToEnergy() const;           // until the next unit comes back, -1 when none is missing
  double seconds_to_free_energy = 0;        // when the platform gives some away
  // Whether the balance covers an action of the kind ("get", "hint", "openho" ...); takes the cost, unless it
  // is only asked. The action and the place say what the player does where.
  bool CheckEnergy(const std::string& kind, const std::string& action, const std::string& place,
                   bool only_ask);
  // So much of what was taken is for something that is not done yet. The settings still have it, and the balance gets it
  // back when nothing will come of it.
  void SetReserve(int energy);
  void ReturnReserve();
  // Hears every such question: {kind, action, place, only_ask, allowed}.
  std::function<void(const Value& question)> on_check;

  // --- The player. On a computer nobody needs to be asked before the first game, and there are no accounts.
  bool HasConsent() const;
  void SetConsent(bool given);
  int TutorialStep() const;  // the last step of the energy tutorial that was seen
  void FinishTutorialStep(int step);
  // All that is kept here goes, and consent is withdrawn; the players and their games are not ours.
  void DeletePersonalData();
  // Answered by "Event_Sign_CallBackInfo" with {result, source}: an "error", as there is no server, and the route.
  void SignIn(const std::string& route);  // "fb", "apple", "google" or none
  // The player is asked once whether the game may remind him; true when he was.
  bool WasAskedToNotify() const;
  void AskToNotify();

  // --- What the platform says of itself; a test may let it say something else.
  std::string user_id, language = "en", system_version;
  std::map<std::string, std::string> versions;  // of "game", "server" and "content"
  std::string expansion = "ready";              // or "download", "error"
  bool can_start = true;
  bool online = true;     // without a connection no question gets an answer
  bool drag_mode = true;  // off while a screen scrolls by itself
  std::string store;      // where the game was bought: "appstore" and so on

  // "store", "support", "forum" ...: opens the address that the configuration has under "pages.", if any.
  bool OpenPage(const std::string& page);

 private:
  void Refill();
  void KeepEnergy();
  int WithReserve() const;
  Value& Kept() const;  // the part of the settings that is ours
  void AnswerLater(const std::string& message, Value record = EmptyRecord());

  const Config& config_;
  Device& device_;
  Messages& messages_;
  Value& settings_;
  Subscriptions subscriptions_;
  std::vector<std::pair<std::string, Value>> answers_;
  int energy_, reserve_ = 0;
  double since_;  // when the next unit began to come back
};
