// The close-up of a composite item, over the scene and under the inventory bar: other items are dragged from
// the bar onto it. It borrows the item's object, "deploy_inv_basecompass", while it shows it. What opens it
// and what follows when it closes is decided by `Items`.
#pragma once

#include "game/interface/widget.h"
#include "game/places/module.h"

class ItemPanel : public Widget {
 public:
  static constexpr const char* NAME = "int_deploy_inv";
  explicit ItemPanel(Level& level) : Widget(level, NAME) {}
  void Init(double z) override;
  void WideScreenUpdate() override;

  // By the item: "inv_basecompass".
  void Show(const std::string& item);
  // Fades the panel out, if it is on the screen. What lies ready in it stays there, as for a hint that leads
  // elsewhere.
  void Hide() override;

  // From the beginning of the fade-in to the end of the fade-out; empty otherwise.
  const std::string& GetCurrentName() const { return shown_; }
  // Between the two fades.
  bool IsOnScreen() const { return open_; }

 private:
  void Fade(double alp, Action end);
  void GiveBack();
  void Tell(Action ZoneCallbacks::*moment) const;

  std::string shown_, home_;  // the item's object, and where it hangs otherwise
  bool open_ = false;
};
