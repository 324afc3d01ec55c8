// Plays the running level by itself, so that a developer sees whether every event of the story can be reached and done.
// It takes the first event of the level's list that is not done, goes to the place that its hint names, and does there
// what the hint shows: one small thing a second, at double speed. What it cannot get done it sets done directly, says
// so, and goes on.
#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/scene/scene.h"
#include "game/tools/bot/hand.h"
#include "game/tools/bot/settings.h"

class Level;
class Tools;
struct HintRecord;

class Bot {
 public:
  explicit Bot(Tools& tools);
  ~Bot();

  void BotStart();
  void BotStop();
  // The T key: starts, stops, or begins anew after a step that has failed.
  void Toggle();
  // The Enter key: one find of the search on the screen.
  void BotStepHo();
  // Loads the running chapter again, as it is. The bot then rests.
  void BotRestartCurrentLevel();

  BotHand hand;

  // Where the game knows better what an event needs. A handler says whether it has done something, so that the bot
  // waits for its next step; otherwise the bot goes on by its own rules. There is one for each event and moment.
  using Handler = std::function<bool()>;
  // The event is next; before anything else.
  void AddForceHandler(const std::string& event, Handler handler);
  // The bot stands in its place.
  void AddActionHandler(const std::string& event, Handler handler);
  // It is about to be set done directly.
  void AddStackHandler(const std::string& event, Handler handler);
  // The bot was at it last, and the input has been locked for too long.
  void AddLockHandler(const std::string& event, Handler handler);

  // What can be clicked in a place, or in any other object; not the ways out.
  std::vector<std::string> ThingsIn(const std::string& root) const;
  // Clicks whatever can be clicked there, one thing after the other. False when there is nothing.
  bool TryAll(const std::string& root);
  // Wins the mini-game on the screen, or its present stage. False when there is none.
  bool SkipMiniGame();

  // What this level's runs could not get done by playing.
  const std::vector<std::string>& set_directly() const { return set_directly_; }

 private:
  // The folder, beside the saved games: one of each stop, and of each hint.
  static constexpr const char* SCREENSHOTS = "bot";

  // --- The chain of steps (bot.cpp). A rule gives whether the next step is to come as usual.
  void After(double seconds, Action action);
  void BotStepWait();
  void BotStep();
  bool TakeStep();
  bool WorkOn(const std::string& event);
  bool StopWith(const std::string& why);
  void Halt();
  void Report() const;
  void StartByItself();
  std::string NextEvent() const;
  enum class When { FORCE, ACTION, STACK, LOCK };
  bool Handle(When when, const std::string& event);

  bool IsInCredits() const;
  bool IsLocked();
  void GetOnWithFilm();
  void GetOnWithTalk();
  void Answer(const std::vector<std::string>& answers);
  bool ActWithinTalk();
  bool IsStuckAt(const std::string& event);
  bool HoldsSomething();

  bool BotStepSkip(const std::string& event);
  bool HearOfEnergy(const std::string& event);
  bool Refill(const std::string& event);
  void Complete(const std::string& event);

  // --- What it does for an event (errands.cpp). All but Act give whether that was all for this step.
  bool Act(const std::string& event, const HintRecord& step);
  bool Read(const HintRecord* step);
  bool GoTo(const std::string& place);
  bool LeadsBack(const std::string& gate) const;
  bool BotTryTouch();
  bool WinScene(const std::string& event);
  bool AskForHint(const std::string& event);
  bool IsAtWork(const HintRecord& step) const;

  bool TakesInput(const std::string& object) const;
  // Keeps the developer's clicks away while the bot waits within a step.
  void Lock(bool on);

  Tools& tools_;
  Level& level_;
  const BotSettings settings_;
  std::map<std::pair<When, std::string>, Handler> handlers_;
  std::vector<std::string> set_directly_;
  std::set<std::string> left_alone_;  // as the settings want it, and told of

  bool is_running_ = false;
  bool is_in_step_ = false;   // and stays so if the step fails
  bool is_refilled_ = false;  // the energy has just been, for which the bot has started again
  std::string refilled_for_;  // the event that it was needed for last,
  int refill_ = 0;            // and how much
  std::string previous_;      // the event of the last step

  // Forgotten at each start but the one for energy.
  struct Run {
    int locked = 0, answers = 0;   // steps in a row, and the answers given in them
    int patience = 0;              // so many more may follow, after the maximum
    int turn = 0;                  // of the things that are tried one after the other
    int held = 0;                  // steps in a row that found something in the hand
    std::string tried;             // the event of the last steps
    Value entry;                   // what the saved state had of it
    int tries = 0, all_tries = 0;  // of that one in a row, and of any
    std::set<std::string> passed_over;
    std::map<std::string, int> touches;
    std::string marker;                  // on the map, once that is open
    std::string hint_place, hint_event;  // of the last hint
  } run_;
};
