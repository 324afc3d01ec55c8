// What the player's items are good for: dropped on the scene, they are used there; a composite one opens into
// a panel, where it is worked on until it yields a new item. And the zones of a room, which are done with
// when everything in them is taken and used.
//
// Items are part of the scene data. The first is dragged out of the bar; the second is pressed and opens the
// panel deploy_inv_compass. Under the pointer an item tells its name, if there is a text "inv_key".
//
//   <item name="inv_key" picture="key"/>
//   <item name="inv_compass" picture="compass" panel="on"/>
#pragma once

#include <optional>
#include <string>

class Level;

class Items {
 public:
  explicit Items(Level& level) : level_(level) {}
  void Init();

  // Offers a dropped item, "inv_key", to the modules until one takes it. When none does, it was a wrong use;
  // an item that was only put back into the bar was no use at all.
  bool UseItem(const std::string& item);
  // A remark, never the same twice in a row, and a sound.
  void WrongApply();
  void WrongApplyAudio();

  // --- Composite items
  // Opens the panel of the item; false when another one was on the screen, which is closed instead.
  bool ShowDeployInv(const std::string& item);
  // Closes the panel on the screen, leaves the mini-game in it, and completes the item when all is done.
  void HideDeployInv();
  // "compass" becomes what it yields, if all that has to be done in its panel is done.
  void Complete(const std::string& item);

  // Whether the item that is being used now is the last of a set: {"lever", "oil"}.
  bool IsAllItemsUsed(const std::vector<std::string>& items, const std::string& now) const;
  // One more piece of an item that is gathered in pieces: the number that txt_sphere_count shows on it.
  void CountInv(const std::string& item);

  // --- Zones, by the room's module and the zone: "rm_cellar", "zz_chest".
  bool IsAllEventsDoneZz(const std::string& room, const std::string& zone) const;
  // Removes the gate of a zone that is done with and closes the zone. One with a piece of the picture puzzle
  // waits for that, too.
  void CheckZz(const std::string& room, const std::string& zone, std::optional<int> puzzle_piece = {});

 private:
  void LeaveMiniGame(const std::string& item);

  Level& level_;
};
