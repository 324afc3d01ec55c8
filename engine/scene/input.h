// The pointer and the keyboard. Only the topmost object that is hit gets an event. The second press of a double click is
// meant for what the first one has hit, or a part of that: where anything else lies there by then, it goes nowhere.
#pragma once

#include <string>

#include "engine/scene/scene.h"

class Input {
 public:
  Input(Scene& scene, Pictures& pictures) : scene_(scene), pictures_(pictures) {}

  static constexpr double DOUBLE_CLICK = 0.5;  // the longest time between its presses, in seconds

  // --- From the window or the driver; points are field coordinates.
  void Move(Vec point);
  void Press();
  void Release();
  void LoseFocus();  // a drag is cancelled
  void Type(const std::string& text);
  // "backspace", "return", "escape", "alt+f1" ... or a letter. One that is held comes again and again, and counts once,
  // unless it only deletes letters or nudges a slider.
  void Key(const std::string& key, bool again = false);

  // --- For the game
  Vec Cursor() const { return cursor_; }
  // The topmost object that can be hit at the point, empty for none.
  std::string ObjectAt(Vec point) const;
  // A point in the object's input area, best one where nothing covers it; none outside the tree or its crop.
  std::optional<Vec> PointOn(Name name) const;
  // Whether the pointer lies in the target's input area. The target must hang in the drawn tree; its visibility,
  // opacity and input do not count. With a parent, the target must also hang below it.
  bool IsDroppedOn(Name target, Name parent = {}) const;
  // Whether the areas of two objects have anything in common, as they lie on the field. An area is the input
  // rectangle, or else the whole rectangle of the picture. Both must hang in the drawn tree; nothing else counts.
  // The first may also lie so many of its own pixels beside the other.
  bool Overlap(Name one, Name other, double beside = 0) const;

  // Only from inside the handler of a press, whose object takes no more input: the press goes on to what lies below.
  void PassPress();

  // A press and a move drag an object that can be dragged; code may start, end or hand over a drag at any time.
  // The object is not moved: its handlers, a transporter or Carry (carry.h) place it.
  void StartDrag(Name name);
  void EndDrag();
  // Ends a drag that the player has not ended. Its drop is still heard, but hits nothing and is no attempt.
  void CancelDrag();
  bool IsCancelled() const { return cancelled_; }  // for the handler of that drop
  std::string Dragged() const;

  // The text field that is typed into, as long as it takes input. The first letter replaces a text that is
  // proposed. Letters beyond the longest are left out.
  void Focus(Name field, const std::string& proposal = "", std::size_t longest = 64);
  // Empty while nothing is typed into.
  std::string Focused() const;
  // What the field holds; a text that is still only proposed does not count.
  std::string Typed() const;
  // Runs after every change of the field.
  std::function<void(const std::string& field)> on_typed;
  // Runs for every key that no text field took.
  std::function<void(const std::string& key)> on_key;

  // Once a frame, after everything may have moved under a resting pointer.
  void Update(double seconds);
  void Clear();

 private:
  const Placed* Hit(Vec point) const;
  const Placed* FindPlaced(Name name) const;
  bool Contains(const Placed& placed, Vec point) const;
  Rect AreaOf(const Object& object) const;  // in the object's own space
  void Fire(const std::string& name, On event);
  void SetTyped(const std::string& text);
  void UpdateHover();

  Scene& scene_;
  Pictures& pictures_;
  Vec cursor_{-1000, -1000};
  bool pressed_ = false;
  std::string hovered_, pressed_on_, dragged_, field_;
  Action leave_;       // of the hovered object, in case that it is deleted before the pointer leaves it
  std::string meant_;  // by the last press, if that was answered
  Vec press_point_;
  double since_press_ = DOUBLE_CLICK;
  std::size_t longest_ = 0;
  bool cancelled_ = false;
  bool proposed_ = false;  // the text in the field
};
