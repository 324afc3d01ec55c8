// A puzzle is its rules, its state and one function that shows the state. It stands among the rows of a mini-game, a
// zone or a panel as Own<Latches>(); what prepares it and what it yields are rows of their own.
//
//   puzzle "window": event win_window, whose entry keeps the state; rules text ifo_window; sound aud_win_window_ROOM
#pragma once

#include "game/content/rows.h"

class Puzzle : public Actor {
 public:
  static constexpr const char* BY_FIELDS = "+";

  // What the reset and the skip button do. A puzzle with stages begins or ends only the one in play.
  virtual void Reset() { MakeMove(Start()); }
  virtual void Skip() { MakeMove(Solution()); }
  // For a mini-game whose rules change: "2" stands for the text ifo_NAME_2. Asked after each move.
  virtual std::string RulesPage() const { return ""; }

  // The player is at it, and may move.
  bool IsInPlay() const;

 protected:
  struct Setting {
    std::string name = {};   // if not that of its place
    std::string event = {};  // if not "win_" and the name
    Condition needs = {};    // it rests whenever they do not hold: before it begins, between two stages
    Steps play = {};         // once it is solved; the three lists are those of any row
    Steps lasting = {};
    Steps after = {};
    Steps opens = {};     // behind `play`, where the fanfare does not wait for it
    bool buttons = true;  // without rules, reset and skip, the hint and the bar stay, and no award counts it
    Place::Moment buttons_at = Place::Moment::OPEN;  // or while its place still opens
    // The field of the event's entry. BY_FIELDS: the state's own fields lie there side by side. NONE: whoever leaves the
    // game begins anew.
    std::string saved_as = "state";
    bool quiet_skip = false;  // no fanfare for whoever skips it
  };
  Puzzle(Place& place, const Setting& setting);

  // May be another each time.
  virtual Value Start() const = 0;
  // Also what is shown of a puzzle that was won without being played.
  virtual Value Solution() const = 0;
  virtual bool IsSolved() const { return state_ == Solution(); }
  // Puts every object as State() says, at once, whatever it showed before. Also while the player is elsewhere.
  virtual void Draw() = 0;
  // One object to click, or two that belong together. Only asked of a puzzle without buttons.
  virtual std::vector<std::string> Hint() const { return {}; }

  const Value& State() const { return state_; }
  // The steps play with the input locked; then this is the state, saved and drawn, and it may be the solution.
  void MakeMove(Value next, const Steps& play = {});
  // For a puzzle that ends with what the player does last, and not with a state of its own.
  void Win(const Steps& play = {});
  // For a move that costs energy. False when there is none.
  bool PayForMove(const std::string& action);

  // The object takes input while the puzzle is in play and `when`, if given, says so of the state.
  using Test = std::function<bool()>;
  void Clickable(const std::string& object, Action press, Test when = {},
                 const std::string& cursor = "CURSOR_HAND");
  void Draggable(const std::string& object, Carrying carrying, Test when = {}, Here here = Here::current());
  // The player drags the thing into one of its gaps, and `fits` makes the move; elsewhere it goes back.
  struct Fitting {
    std::string thing;
    std::vector<std::string> gaps;
    std::function<void(const std::string& gap)> fits;
    std::string taken = {}, let_go = {};  // sounds
    bool remarks_miss = false;            // a drop beside the gaps is a wrong use
    // Then it lies in its place again at once, and this follows. Without it, it slides home.
    Action back = {};
  };
  void Insertable(const Fitting& fitting, Test when = {}, Here here = Here::current());

 private:
  Condition InPlayAnd(Test when) const;
  void FollowProgress();
  void Begin();
  void Leave();
  void UpdateHint();
  void UpdateRules();

  void Save(const Value& state);
  std::optional<Value> SavedState() const;

  const std::string name_, event_, saved_as_;
  const bool buttons_;
  Condition possible_;
  Action win_;
  Value state_;
  bool is_won_ = false;  // without a state that says so, until the event is done
  std::string rules_;    // the page that the player sees
  bool open_ = false;    // its place, far enough for the buttons
};
