// What the player opens to look at and puts away again: it fades in, is one of the interface's overlays for as long
// as it is shown, and fades out.
#pragma once

#include <string>

#include "game/interface/controls/fades.h"
#include "game/interface/widget.h"

struct CardManner {
  const char *opens, *closes;  // the sounds; null for none
  Fading fading = {};
};

class Card : public Widget {
 public:
  void Hide() override;

 protected:
  // `body` is the object that fades.
  Card(Level& level, const char* name, const char* body, const CardManner& manner = {})
      : Widget(level, name), body_(body), manner_(manner) {}

  // The caller fills it before. `closed` runs when it has gone, which one that still fades away has at once. Over an open
  // card it only shows what is new.
  void Open(Action closed = {});
  // It has faded in.
  virtual void Opened() {}
  bool IsShown() const { return shown_; }
  // Does not wait for the end of the fade.
  void EndNow();

 private:
  const std::string body_;
  const CardManner manner_;
  bool shown_ = false;
  Action closed_;
};
