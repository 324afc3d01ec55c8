// What the player's items are good for: dropped on the scene, they are used there; a composite one opens into
// a panel, where it is worked on until it yields a new item.
//
// Items are part of the scene data. The first is dragged out of the bar; the second is pressed and opens the
// panel deploy_inv_compass. Under the pointer an item tells its name, if there is a text "inv_key".
//
//   <item name="inv_key" picture="key"/>
//   <item name="inv_coin" picture="coin" quiet="on"/>        nothing is said when it is dropped in vain
//   <item name="inv_compass" picture="compass" panel="on"/>
#pragma once

#include <string>

#include "engine/geometry.h"

class Level;

class Items {
 public:
  explicit Items(Level& level) : level_(level) {}
  void Init();

  // Offers a dropped item, "inv_key", to the modules until one takes it. When none does, it was a wrong use, of which
  // nothing is said `quietly`; an item that was only put back into the bar was no use at all. Of one that was dropped
  // there on another one it may be thought why nothing comes of it: bbt_lighter_on_candle. What takes parts has to be
  // opened first.
  bool UseItem(const std::string& item, bool quietly = false);
  // A remark, never the same twice in a row, and a sound.
  void WrongApply();
  void WrongApplyAudio();

  // --- Composite items
  // Opens the panel of the item; false when another one was on the screen, which is closed instead.
  bool ShowDeployInv(const std::string& item);
  // Closes the panel on the screen, and calls the handlers of CLOSED and the item, which take what lies ready in it.
  void HideDeployInv();
  static constexpr const char* CLOSED = "closed_";
  // The plus on the item, "inv_compass", is bright while something can be done in its panel.
  void MarkPanel(const std::string& item, bool active);

  // An item that is gathered in pieces, "sphere", shows how many of them are there.
  void CountInv(const std::string& item, int pieces);

 private:
  void ThinkOfBoth(const std::string& item, bool quietly);

  Level& level_;
};
