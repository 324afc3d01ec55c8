// A plain close-up of any object over the scene, for a level that needs no more than to show it.
#pragma once

#include "game/interface/widget.h"

class ObjectCloseUp : public Widget {
 public:
  static constexpr const char* NAME = "int_complex_inv";
  explicit ObjectCloseUp(Level& level) : Widget(level, NAME) {}
  void Init(double z) override;

  // Nothing happens while another object is shown, or still comes or goes.
  void Show(const std::string& object);
  void Hide() override;

  // The object shown last.
  const std::string& GetCurrentName() const { return object_; }
  bool IsOnScreen() const { return state_ == State::SHOWN; }

 private:
  enum class State { HIDDEN, SHOWING, SHOWN, HIDING };
  void Fade(double alp, State during, Action end);

  State state_ = State::HIDDEN;
  std::string object_;
};
