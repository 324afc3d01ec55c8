// The tree of everything that is shown, clicked or timed. Objects are reached by their globally unique names.
//
// A missing object is no error: setting, attaching or deleting it does nothing and reading it gives a neutral
// object. Whatever has an end action runs that action all the same, at the next tick, so that nobody waits for
// ever. Each such access is reported to `on_missing`, with the line of code that named the object.
#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <source_location>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/geometry.h"
#include "engine/value.h"

class Pictures;
class Typesetter;
class Strings;

using Name = std::string_view;
using Action = std::function<void()>;
using Here = std::source_location;

// GROUP also serves as a click area. POINT only marks a place.
enum class Kind { GROUP, PICTURE, ANIMATION, TEXT, FIELD, VIDEO, TIMER, PARTICLES, GRID, POINT };

// What the pointer can do to an object.
enum class On { PRESS, RELEASE, ENTER, LEAVE, DRAG_START, DRAG, DROP };

enum class Align { LEFT, CENTRE, RIGHT };

// What a text says and how it is set.
struct Writing {
  std::string key;                     // looked up in the string tables; a missing key shows itself
  std::optional<std::string> literal;  // shown as it is, in place of the key
  std::array<std::string, 5> params;
  std::string font = "Essays1743";
  double size = 26;
  double width = 0;  // wraps there; 0 for a single line
  double spacing = 1;
  double stretch = 1;  // horizontal
  double outline = 0;
  Align align = Align::CENTRE;
  double shown = 1;  // the part that is drawn, from the first letter on; all of it keeps its place
  friend bool operator==(const Writing&, const Writing&) = default;
};

// A picture cut into cells that are stretched between freely placed points (a 9-slice frame has 4 x 4 of them).
struct Mesh {
  std::vector<double> cut_x,
      cut_y;                // where the picture is cut, outer edges included: an even number of places
  std::vector<Vec> points;  // row by row from the top left

  // Stretches the whole around its middle: a single cell, or else every second one.
  void Fit(Vec size);
};

// A named part of a frame animation: the frames from first to last, then its length in seconds.
struct Sequence {
  int first = 0, last = 0;
  double seconds = 0;
};

// A press on an object. `command` is the text that the scene data bound, empty for one bound by code.
struct Binding {
  Action action;
  std::string command;
  explicit operator bool() const { return bool(action); }
};

struct Object {
  std::string name;
  Kind kind = Kind::GROUP;
  std::uint64_t id = 0;  // never used again, so that a pending step can tell whether its object still lives
  Object* parent = nullptr;
  std::vector<Object*> children;  // in the order in which they were attached

  double x = 0, y = 0, z = 0;
  double scale_x = 1, scale_y = 1;
  double ang = 0;  // radians
  double alp = 1;
  Colour colour;
  bool visible = true;  // draws only: an invisible object still takes input
  bool active = true;   // off: the subtree stands still and takes no input, but is drawn
  bool input = true;

  std::optional<Rect> area;  // its own input rectangle; without one the shape of the picture counts
  std::string picture;
  int frame = 0;
  Vec anchor{0.5, 0.5};      // the point of the picture or text that lies on the object's position
  Vec offset;                // moves the drawing away from there
  Vec sway;                  // how far a frame animation without drawn frames has moved its picture
  std::optional<Rect> crop;  // the subtree is drawn and hit only inside it
  double sweep = 1;          // how much of the picture shows, as the hand of a clock has passed over it
  bool additive = false;
  bool candrag = false, canzoom = false;
  bool secret = false;  // a field that keeps no letters, only how many there are
  bool merged = false;  // the children are sorted among the object's own siblings

  Writing writing;
  Mesh mesh;
  std::map<std::string, Sequence> sequences;
  std::string story;           // the storyboard of a video
  double played = 0;           // seconds of it; a video that has ended or was stopped keeps its last picture
  std::string effect;          // the recipe of a particle system
  Value data = EmptyRecord();  // free for the game

  std::map<On, Binding> bindings;
  std::string source;         // file and line of the scene data, empty for an object made by code
  std::uint64_t changed = 0;  // the version of the scene in which something about it last changed
};

// The properties to change; what is left out stays.
struct Props {
  std::optional<double> x{}, y{}, z{}, scale{}, scale_x{}, scale_y{}, ang{}, alp{};
  std::optional<Colour> colour{};
  std::optional<bool> visible{}, active{}, input{};
  std::optional<Rect> area{};
  std::optional<std::string> picture{};
  std::optional<int> frame{};
  std::optional<Vec> anchor{}, offset{};
  std::optional<Rect> crop{};
  std::optional<double> sweep{};
  std::optional<bool> additive{}, candrag{}, canzoom{};
  std::optional<std::string> text{}, literal{}, param0{}, param1{}, param2{}, param3{}, param4{};
  std::optional<std::string> font{};
  std::optional<double> size{}, width{}, spacing{}, stretch{}, outline{};
  std::optional<Align> align{};
  std::optional<std::string> story{}, effect{};
};

// The properties that can be animated. One animation runs per object and property; XY covers X and Y.
enum class Track { X, Y, XY, SCALE_X, SCALE_Y, SCALE, ANGLE, ALPHA, COLOUR, SWEEP, SHOWN };

enum class Curve { LINEAR, EASE_IN, EASE_OUT, EASE_IN_OUT };

// Up to three numbers: x and y, both scales, or red, green and blue. A single number fills all of them.
struct Values {
  double a, b, c;
  Values(double all) : a(all), b(all), c(all) {}  // NOLINT: written as a plain number everywhere
  Values(double first, double second, double third = 0) : a(first), b(second), c(third) {}
  Values(Vec v) : a(v.x), b(v.y), c(0) {}       // NOLINT
  Values(Colour v) : a(v.r), b(v.g), c(v.b) {}  // NOLINT
};

// A value reached at a time; the curve is that of the way there. Without a key at 0 the way starts from the
// present value.
struct Key {
  double time;
  Values value;
  Curve curve = Curve::LINEAR;
};

// An object as it lies on the field, after everything above it in the tree.
struct Placed {
  const Object* object;
  Transform at;  // from the object's own space to the field
  double alp;
  Colour colour;
  bool drawn;                // it and all above it are visible
  bool takes_input;          // its input and that of all above it is on, and all are active
  std::optional<Rect> crop;  // in the field
};

class Scene {
 public:
  Scene(Pictures& pictures, Typesetter& typesetter, Strings& strings);
  ~Scene();
  Scene(const Scene&) = delete;

  // The roots, made anew by Clear. The level stops under a level pause, the interface never does.
  static constexpr const char* LEVEL = "kx_level_internal";
  static constexpr const char* INTERFACE = "kx_interface";
  static constexpr const char* INTERFACE_INTERNAL = "kx_interface_internal";
  void Clear();

  // --- The tree
  bool Exists(Name name) const { return Find(name); }
  // Null when it is not there; not reported as missing.
  const Object* Find(Name name) const;
  void Create(std::string name, Kind kind, Name parent = {});  // an existing object is replaced
  void Delete(Name name, Here here = Here::current());
  // Copies the whole subtree under the parent; every name gets the suffix.
  void Clone(Name name, const std::string& suffix, Name parent, Here here = Here::current());
  // Keeps the local values; on top of its equals.
  void Attach(Name name, Name parent, Here here = Here::current());
  // The object lives on outside the drawn tree.
  void Detach(Name name, Here here = Here::current());
  std::string Parent(Name name) const;
  std::vector<std::string> Children(Name name) const;
  bool IsBelow(Name name, Name above) const;
  // Whether the object hangs in the drawn tree, directly or not.
  bool IsLive(Name name) const;
  // Every object, in no particular order.
  void ForEach(const std::function<void(const Object&)>& visit) const;

  // --- Properties
  void Set(Name name, const Props& props, Here here = Here::current());
  const Object& Get(Name name, Here here = Here::current()) const;
  // All properties as a record, without the name; and such a record put onto an object.
  Value Properties(Name name) const;
  void SetProperties(Name name, const Value& properties, Here here = Here::current());
  // Drawn width and height, local and unscaled.
  Vec Size(Name name) const;
  Value& Data(Name name);
  void SetMesh(Name name, std::vector<Vec> points);
  // Adds or replaces one property as the scene data writes it: "at", "area", "picture" ...; false for an
  // unknown name or a value that cannot be read.
  bool SetFromText(Name name, const std::string& property, const std::string& value);
  void AddSequence(Name name, const std::string& sequence, Sequence part);
  void SetSource(Name name, const std::string& place);

  // --- Places. The field is 1024 x 768 and the space of everything that is given no other.
  Vec PositionIn(Name name, Name space = {}) const;
  Vec ToField(Name space, Vec point) const;
  Vec FromField(Name space, Vec point) const;

  // --- Input bindings. An empty action clears.
  void Bind(Name name, On event, Action action, Here here = Here::current());
  void Bind(Name name, On event, Binding binding, Here here = Here::current());
  Binding GetBinding(Name name, On event) const;
  // Turns a command of the scene data and the object that carries it into an action. The game sets it.
  std::function<Action(const std::string& command, const std::string& sender)> bind_command;

  // --- Animation. An end action runs when the tick has come, never inside the call that started it. A new
  // animation of the same property replaces the old one and drops its end action; so does stopping.
  void Animate(Name name, Track track, std::vector<Key> keys, Action end = {}, Here here = Here::current());
  void Loop(Name name, Track track, std::vector<Key> keys, Here here = Here::current());
  void StopAnimation(Name name, Track track);
  // Takes it to its end at the next tick, end action included.
  void FinishAnimation(Name name, Track track);
  bool IsAnimated(Name name, Track track) const;

  // --- Frame animations and videos. Without a sequence the whole animation plays.
  void Play(Name name, const std::string& sequence = {}, Action end = {}, Here here = Here::current());
  void PlayLooped(Name name, const std::string& sequence = {}, Here here = Here::current());
  void StopPlaying(Name name);
  void PausePlaying(Name name, bool paused);
  bool IsPlaying(Name name) const;
  // How long Play takes.
  double PlaySeconds(Name name, const std::string& sequence = {}) const;
  // The length of a storyboard; the engine sets it.
  std::function<double(const std::string& story)> story_seconds;

  // --- Timers. They count only while they hang in the live tree and everything above them is active.
  void StartTimer(Name name, double seconds, Action end = {}, Here here = Here::current());
  // The same for what goes on beside the play, so that nobody waits for it: a countdown, a noise now and then.
  void StartBackgroundTimer(Name name, double seconds, Action end, Here here = Here::current());
  // A background timer that begins anew each time, until it is stopped, replaced or deleted.
  void RepeatTimer(Name name, double seconds, Action action, Here here = Here::current());
  void SetTimer(Name name, double seconds);  // a new time, the same end action
  void RunTimer(Name name, bool running);
  double TimeLeft(Name name) const;
  double TimePassed(Name name) const;
  bool TimerRuns(Name name) const;

  // --- A call on every frame, with the seconds since the last one, whenever a timer on the object would count.
  // An object has one; an empty function ends it. Nobody waits for it, and as long as it sets what is already
  // there, the screen rests.
  void EveryFrame(Name name, std::function<void(double seconds)> call, Here here = Here::current());

  // Stops everything under the level root; the interface goes on.
  void PauseLevel(bool paused);
  bool IsLevelPaused() const { return level_paused_; }

  // One step of time: timers, animations, frame animations, videos, then the calls on every frame.
  void Step(double seconds);

  // --- For drawing and hit tests: all objects of the drawn tree, back to front.
  std::span<const Placed> Layout() const;
  // Grows with every change that can be seen.
  std::uint64_t Version() const { return version_; }
  // Whether a step of play is still under way: anything with an end action, but for background timers and
  // those of more than 5 s, which are clocks that nobody waits for.
  bool HasPendingEnds() const;
  // Whether time passes for the object: it hangs in the drawn tree, it and all above it are active, and its level
  // is not paused.
  bool Counts(const Object& object) const;
  // What a text object says now.
  std::string Say(const Object& object) const;

  // Hears of every name that was used and is not there.
  std::function<void(const std::string& name, const char* what, const Here& here)> on_missing;

 private:
  struct Clock;  // all that runs
  struct Run;    // one of them: a timer, an animation, a video or a call on every frame

  Object* Find(Name name, const char* what, const Here& here) const;
  Object* Change(Name name) const;  // as Find, to be written to
  void Unlink(Object& object);
  void Remove(Object& object);
  Object& CloneInto(const Object& original, const std::string& suffix, Object* parent);
  void Arrange(const Object& object, int above) const;
  void Advance(Run& run);
  void Finish(std::uint64_t serial);
  void CallEveryFrame(double seconds, std::uint64_t first_new);
  void Touch() { ++version_; }
  void Touch(Object& object) { object.changed = ++version_; }
  // The tree, a depth or what is merged has changed.
  void Rearrange() {
    ++version_;
    nodes_.clear();
  }

  struct Hash {
    using is_transparent = void;
    std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
  };

  Pictures& pictures_;
  Typesetter& typesetter_;
  Strings& strings_;
  std::unordered_map<std::string, std::unique_ptr<Object>, Hash, std::equal_to<>> objects_;
  std::unique_ptr<Clock> clock_;
  std::uint64_t next_id_ = 1, version_ = 1;
  bool level_paused_ = false;

  // The drawing order is kept until the tree or a depth changes; between these, only what has moved is placed anew.
  struct Node {
    const Object* object;
    int above;           // the node above it, which stands before it in the list
    int place = -1;      // in the layout
    bool moved = false;  // since the last layout
  };
  mutable std::vector<Node> nodes_;
  mutable std::vector<Placed> layout_;  // the groups that are merged come last; they are not drawn themselves
  mutable int drawn_ = 0;               // how many are not such groups
  mutable std::uint64_t layout_version_ = 0;
};
