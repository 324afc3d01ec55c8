// What the player opens to look at and puts away again: it fades in, is one of the interface's overlays for as long
// as it is shown, and fades out.
#pragma once

#include <string>

#include "game/interface/widget.h"

class Card : public Widget {
 public:
  void Hide() override;

 protected:
  struct Sounds {
    const char *opens, *closes;  // null for none
  };
  // `body` is the object that fades.
  Card(Level& level, const char* name, const char* body, const Sounds& sounds = {})
      : Widget(level, name), body_(body), sounds_(sounds) {}

  // The caller fills it before. `closed` runs when it has gone, which one that still fades away has at once. Over an open
  // card it only shows what is new.
  void Open(Action closed = {});
  bool IsShown() const { return shown_; }
  // Does not wait for the end of the fade.
  void EndNow();

 private:
  const std::string body_;
  const Sounds sounds_;
  bool shown_ = false;
  Action closed_;
};
