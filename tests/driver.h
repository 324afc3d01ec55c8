// The game without a window, with the clock in your hand: for tests, bug reports, and whoever wants to see a
// screen. A command a line; each answers with one line, "ok ..." or "error ..." and the reason. A line break
// within an answer is written \n.
//
//   start [--edition standard|collector|survey|free] [--platform pc|mac|ios|android] [--size 1024x768]
//         [--tools] [--editor super|sound] [bot.NAME=VALUE ...]
//         [--profiles DIR] [--seed N] [--tutorial (without it, nobody explains the game)]
//         [--coins (in place of energy)] [--offline (no server answers)] [LEVEL [PARAM]]
//   wait SECONDS      settle (until no end action is due and the input is free; an error after 240 s)
//   tick SECONDS      the steps in which `settle` lets time pass from now on; the players of the tests take 0.1
//   click OBJECT      press X Y           hover PLACE           (a PLACE is an OBJECT or X Y)
//                     (the second press of a double click goes nowhere if something else lies there by then)
//   drag PLACE PLACE  hold PLACE          release               (by hand: hold, hover, release)
//   type TEXT         key NAME
//   get OBJECT PROPERTY    exists OBJECT    at X Y (what would be hit)    room    zones    inventory    windows
//   film STORYBOARD   plays assets/levels/... over all else, without its sounds; then `wait` and `shot`
//   done EVENT        state PATH (a value of the saved state)      messages (those sent since the last call)
//   shot FILE.png     close (as the window's close button)         switch LEVEL [PARAM]
//
// What only a phone does:
//   send MESSAGE JSON  as the platform sends it: Event_Application_Paused, Event_Android_BackPressed,
//                      Event_Pinch {"x": 512, "y": 384, "factor": 2} ...
//   energy N           so much is left
//   show SCREEN WHAT   a screen over the game: energy_panel, tutorial 2, dialog signin, dialog netexit ...
//
// What takes a player several clicks (driver_habits.cpp). Before something is clicked, held or dragged, a thought is sent
// away, and an item brought into view with the bar's own arrows.
//   read              gets through all that waits without a decision: pages of a talk, films, cards, tutorial pages,
//                     an open note, a thought. It stops at a question, and at a small task in a talk.
//   answer N          reads on to the next question of a talk, or waits for a timed choice, and gives that answer
//   meet OBJECT OBJECT DISTANCE    waits until two that move have come so near each other
//   skip      hint    waits until the button has recharged, and clicks it
//
// Short cuts, to get somewhere without playing:
//   give EVENT...     marks them done and calls their handlers; inv_KEY is in the bar, wherever it comes from
//   goto ROOM         a room, scene or mini-game, or a zone over the room on screen; then settles
//   set PATH JSON     the counterpart of `state`, as in: set progress.std.win_shrine.state [2, 0, 1]
//                     What is read only at a level's start needs `switch LEVEL` afterwards.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <sstream>
#include <string>
#include <vector>

#include "engine/engine.h"
#include "game/game.h"
#include "game/level.h"
#include "tests/scratch_folder.h"

class RechargeButton;

class Driver {
 public:
  Driver();
  ~Driver();

  std::string Run(const std::string& line);

  // Those that a test brings along, beside the game's own or in their place.
  std::vector<LevelPlan> levels;

  // In steps of so many seconds time passes while `settle` waits.
  double settle_tick = Engine::TICK;

  // Where a window would paint.
  Action after_step;

  // By a press on its band, which does nothing else.
  void EndThought();

  // What a player sees at a glance, once no thought is in the way.
  bool CanPress(const std::string& object);
  bool ShowsThought();
  // Whether more than a thought waits for `read`.
  bool HasToRead();

  // For tests that look closer.
  Engine& engine() { return *engine_; }
  Game& game() { return *game_; }
  Level& level() { return game_->level(); }
  // What the game traced since the last call.
  std::vector<std::string> TakeTraces() { return std::exchange(traces_, {}); }
  // What it has complained of since the last call.
  std::vector<std::string> TakeComplaints() { return std::exchange(complaints_, {}); }

 private:
  using Words = std::istringstream;

  std::string Start(Words& words);
  std::string Settle();
  std::string Click(const std::string& object);
  std::string Drag(Words& words);
  std::string ReadOn();
  void ClickToRead(const std::string& object);
  std::string Answer(int number);
  std::string WaitToMeet(const std::string& one, const std::string& other, double distance);
  std::string ClickRecharged(const std::string& button, const RechargeButton* widget);
  void BringIntoView(const std::string& item);
  std::string Set(const std::string& path, const Value& value);
  std::string Give(Words& words);
  std::string Goto(const std::string& place);
  std::string Get(const std::string& object, const std::string& property);
  std::string State(const std::string& path);
  // The point where the object can be hit; throws with the name of what covers it.
  Vec PointToHit(const std::string& object);
  // The same for an item out of view.
  Vec PointToPress(const std::string& object);
  // The same for an object that may be covered or take no input.
  Vec PointToDrop(const std::string& object);
  // The next words as a point: two numbers, or an object and the way to aim at it.
  Vec Place(Words& words, Vec (Driver::*aim)(const std::string& object));
  void Press(Vec point);
  void Step(int ticks, double seconds = Engine::TICK);

  std::map<std::string, std::function<std::string(Words&)>> commands_;
  std::vector<std::string> messages_, traces_, complaints_;
  std::unique_ptr<ScratchFolder> scratch_;
  std::unique_ptr<Speaker> speaker_;
  std::unique_ptr<Window> window_;
  std::unique_ptr<Engine> engine_;
  std::unique_ptr<Game> game_;
  std::string fault_;   // of a handler during this command: the game plays on, but the answer is an error
  double now_ = 1.7e9;  // the time of day is the same in every run
};
