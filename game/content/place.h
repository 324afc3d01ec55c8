// A room, a zone, a scene, a mini-game or the panel of a composite item, as its rows have furnished it. This is what
// a kind of row is written with; whoever only writes a room needs rows.h, and `Actor` for plain code.
#pragma once

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/carry.h"
#include "engine/scene/scene.h"
#include "game/content/stage.h"
#include "game/help/hint_record.h"
#include "game/places/navigation.h"

class Place;

// Anything that can install itself in a place. It lives as long as the place, so it may hand out `this`. A list of rows is
// a row, too.
class Row {
 public:
  template <class R>
  Row(R row, Here here = Here::current())  // NOLINT: rows of all kinds stand in one list
      : install_([row = std::make_shared<const R>(std::move(row))](Place& place) { row->Install(place); }),
        here_(here) {}
  Row(const std::vector<Row>& rows, Here here = Here::current());  // NOLINT
  Row(const Row&);
  ~Row();

 private:
  friend Place;
  std::function<void(Place&)> install_;
  Here here_;
};

using Rows = std::vector<Row>;

class Place {
 public:
  // `name` is "rm_cellar", "zz_chest", "ho_attic", "mg_shrine" or, for a panel, "inv_compass".
  Place(Level& level, std::string module, std::string name, Place* outer = nullptr);
  Place(const Place&) = delete;

  Level& level;
  const std::string module, name;
  const std::string prefix;  // of its objects' names: "chest"
  Place* const outer;        // what a zone lies in

  // The way in, for all but a room. The row that makes the way fills it in.
  std::string gate;
  Place* from = nullptr;
  Condition open;
  Zoom zoom;
  // The map refuses a room then, although a way leads there.
  Condition map_lock = Never();
  // A zone or a panel closes as soon as this holds.
  Condition over = Never();
  // The player has found a part that the panel has yet to take, be it too early.
  Condition has_part = Never();
  // Whoever enters a scene or a mini-game before that goes on hearing the chapter's music.
  Condition has_music;

  bool IsPanel() const { return name.starts_with("inv_"); }
  // The object that holds all of it.
  std::string Root() const { return IsPanel() ? "deploy_" + name : name; }
  // From before it shows until it begins to go.
  bool IsShown() const { return shown_; }
  // Nothing is left to do in it or in its zones. Never true of a place without steps.
  bool IsFinished() const;
  // The player could get to it now.
  bool CanBeReached() const;

  // --- For rows, while they are installed

  // With `needs`, none of them is possible before that holds.
  void Install(const Rows& rows, const Condition& needs = {});
  // A row's own needs, with those that it was installed under.
  Condition Needing(const Condition& needs) const { return {scope_, needs}; }

  struct Deed {
    std::string event;
    Condition needs;
    Steps lasting;  // applied when it is done, wherever the player is, and after every reload
    std::optional<HintRecord> hint;  // only type, objects and what else makes it `possible`; the rest follows
    bool optional = false;           // the place can be finished without it
  };
  // A step of the story happens here. Gives the condition that it is possible: needs met, and not done.
  Condition Add(const Deed& deed);
  // Those that finish the place, so far.
  const std::vector<std::string>& events() const { return events_; }

  // While the condition holds, the object takes input and a press does this. The first of several claims wins.
  void Claim(const std::string& object, const Condition& when, Action press, const std::string& cursor);
  // Begins by itself when the condition holds, the place is in front and nothing else goes on. It has to make the
  // condition false.
  void WhenDue(const Condition& due, Action begin);
  // The back key puts away what lies open here.
  void OnBackKey(const Condition& is_open, Action put_away) {
    put_away_.emplace_back(is_open, std::move(put_away));
  }
  // Is told whether the condition holds, once the progress is loaded and whenever that changes.
  void Watch(const Condition& condition, std::function<void(bool holds)> changed);
  // After the progress is loaded and whenever it has changed.
  void OnRefresh(Action refresh) { refreshes_.push_back(std::move(refresh)); }

  // An item, "key", was dropped while the place is in front. The first that gives true has dealt with it. What lies under
  // the pointer comes first: what the item does there, or why it does nothing. Then come the places that it only touches,
  // and last the ground between all things.
  enum class Drop { APPLIES, IS_EXPLAINED, TOUCHES, LIES_BETWEEN };
  void OnDrop(std::function<bool(const std::string& item)> drop, Drop turn = Drop::APPLIES) {
    drops_.emplace(turn, std::move(drop));
  }
  // Whether the pointer lies on the object, and an item may be dropped now.
  bool IsDroppedOn(const std::string& object) const;
  // The same for the item, which is larger than the pointer. In a close-up it may also lie beside the object: few things
  // are seen there, and whoever has the right one in his hand aims at the whole of what it is for.
  bool Touches(const std::string& item, const std::string& object) const;

  enum class Moment { PRE_OPEN, OPEN, PRE_CLOSE, CLOSE };
  void At(Moment moment, Action action) { hooks_[moment].push_back(std::move(action)); }
  // It lives as long as the place.
  void Keep(std::shared_ptr<void> thing) { kept_.push_back(std::move(thing)); }

  // For the content check.
  void Mention(::Mention::Kind kind, const std::string& what, const std::string& of = "");
  void Mention(const Steps& steps);
  void Mention(const Condition& condition, const std::string& of_event = "");

  // --- For the director and the module

  void Tell(Moment moment);
  void Load();
  void Refresh();
  // False when nothing is due.
  bool BeginWhatIsDue();
  // False when nothing lies open.
  bool GoBack() const;
  bool UseItem(const std::string& item) const;
  // Whether the player can do a step here now.
  bool HasTask() const;

 private:
  struct Claimant {
    Condition when;
    Action press;
  };
  void Record(::Mention mention);
  const Place& RoomOf() const;

  std::deque<Row> rows_;
  Condition scope_;
  Here here_;  // of the row that is being installed
  bool shown_ = false;
  std::vector<std::string> events_;
  std::vector<std::pair<std::string, HintRecord>> hints_;
  std::map<std::string, std::vector<Claimant>> claims_;
  std::vector<std::pair<Condition, Action>> dues_;
  std::vector<Action> refreshes_;
  std::vector<std::pair<Condition, Action>> put_away_;
  std::multimap<Drop, std::function<bool(const std::string&)>> drops_;
  std::map<Moment, std::vector<Action>> hooks_;
  std::vector<std::shared_ptr<void>> kept_;
};

// Plain code for what is unique to a place: a flashlight, a telephone. It stands among the rows as
// Own<Flashlight>(). Its constructor binds input and adds its deeds; it must not read the progress yet.
class Actor {
 public:
  explicit Actor(Place& place);
  virtual ~Actor() = default;
  Actor(const Actor&) = delete;

 protected:
  // After the progress is loaded and whenever it has changed, wherever the player is.
  virtual void Refresh() {}
  // Before its place shows, when that takes input, as it begins to go, when it is gone.
  virtual void PreOpen() {}
  virtual void Open() {}
  virtual void PreClose() {}
  virtual void Close() {}

  // A press on the object does this, and the cursor says so.
  void OnPress(const std::string& object, Action press, const std::string& cursor = "CURSOR_HAND");
  // The player may carry the object:
  //   Carry("spr_drawes_knife", {.on_drop = [this] { return Overlap("spr_drawes_knife", POUCH) && Cut(); }});
  void Carry(const std::string& object, Carrying carrying, Here here = Here::current());
  bool Overlap(Name one, Name other) const;

  Place& place;
  Level& level;
  Scene& scene;
};

template <class A, class... Arguments>
auto Own(Arguments... arguments) {
  struct Making {
    std::function<std::shared_ptr<A>(Place&)> make;
    void Install(Place& place) const { place.Keep(make(place)); }
  };
  return Making{[=](Place& place) { return std::make_shared<A>(place, arguments...); }};
}
