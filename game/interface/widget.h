// A part of the interface: the inventory bar, a button, a panel, a window. Its scene data lies in
// "assets/interface/" and the widget's name without "int_"; the root object is called like the widget.
#pragma once

#include <string>

#include "engine/messages.h"
#include "engine/scene/scene.h"

class Level;

class Widget {
 public:
  Widget(Level& level, std::string name);
  virtual ~Widget() = default;
  Widget(const Widget&) = delete;

  const std::string name;  // "int_inventory"

  // Hangs the root under the interface at the depth, binds input and subscribes messages.
  virtual void Init(double z);
  // The player's progress is there: takes up what was saved of the widget.
  virtual void Load() {}
  // Places its objects; runs at the start and whenever the window has changed.
  virtual void WideScreenUpdate() {}

  // How the topmost overlay is closed, for those that can be.
  virtual void Hide() {}
  virtual void SkipClick() { Hide(); }

 protected:
  // For what fills the whole screen, where the rest of the interface leaves room for a notch.
  void CoverScreen();

  Level& level;
  Scene& scene;
  Subscriptions subscriptions;  // end with the widget
};
