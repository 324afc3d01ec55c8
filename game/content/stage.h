// A step is one thing that happens on the screen; steps.h has the words for them. The stage carries lists of
// them out, either before the player's eyes or at once, as if it had all happened long ago.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "game/content/condition.h"
#include "game/content/mention.h"

class Level;
class Step;
using Steps = std::vector<Step>;
using Action = std::function<void()>;

// How a list is being carried out.
struct Cue {
  enum class Mode {
    PLAY,   // with sounds, words and waits
    APPLY,  // only what lasts, at once
    BLEND,  // the same, but what the player sees coming or going fades
  };
  Level& level;
  Mode mode = Mode::PLAY;
  int act = 0;             // of the stage, which holds the input; 0 for a list beside the game
  std::string clock = {};  // of a list that nobody waits for: it goes on while time passes for this object

  bool Plays() const { return mode == Mode::PLAY; }
  // At once, unless the list plays.
  void After(double seconds, Action then) const;
  // For a step that waits for the player, who has the input until `begin` calls what it is handed.
  void WithPlayer(const std::function<void(Action over)>& begin, Action then) const;
  void Run(const Steps& steps, Action end = {}) const;
  // The player has the input back if it throws.
  void Try(const Action& action) const;
};

class Step {
 public:
  // It calls `done` once, when the next step may begin.
  using Run = std::function<void(const Cue& cue, Action done)>;
  explicit Step(Run run, Mentions mentions = {}, std::vector<Condition> branches = {});
  // One that is made of lists, and so names what they name.
  Step(Run run, const std::vector<Steps>& lists, Mentions mentions = {},
       std::vector<Condition> branches = {});
  Step(const Step&);
  Step& operator=(const Step&);
  ~Step();

  void operator()(const Cue& cue, Action done) const;
  const Mentions& mentions() const;
  // The conditions that decide what it does.
  const std::vector<Condition>& branches() const;

 private:
  struct Body;
  std::shared_ptr<const Body> body_;
};

class Stage {
 public:
  static constexpr const char* LOCK = "stage";

  explicit Stage(Level& level) : level_(level) {}

  // One after the other, then the end action. The player can do nothing meanwhile, but for what a step asks. When a step
  // throws, the rest is left out, and the player has the input back.
  void Play(const Steps& steps, Action end = {});
  // The same beside the game, which goes on.
  void PlayBeside(const Steps& steps, Action end = {});
  void Apply(const Steps& steps);
  void Blend(const Steps& steps);

  // Until the last list that was given to Play has ended.
  bool IsBusy() const { return !acts_.empty(); }

 private:
  friend Cue;
  void Hold(int act, int change);
  void End(int act);
  void Lock();

  Level& level_;
  int last_act_ = 0;
  std::map<int, int> acts_;  // those under way, and how often each holds the input
};
