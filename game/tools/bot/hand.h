// The bot's hand. It clicks and drags by the same input as a player, who is only quicker to see where a thing can be
// hit: each object takes the hand up to three attempts.
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/geometry.h"

class Tools;
class Level;

class BotHand {
 public:
  explicit BotHand(Tools& tools);
  ~BotHand();
  // At the start of a run.
  void Reset();

  // --- The pointer, in points of the field
  void BotMouseDown(Vec point);
  void BotMouseUp(Vec point);
  void BotMouseMove(Vec point);
  void BotMouseLeave();
  void BotMouseClick(Vec point);
  // Takes its time, so that what is dragged gets there.
  void BotMouseDragDrop(Vec from, Vec to);
  bool IsDragging() const;

  // --- Attempts. False when nothing can come of it any more.

  // The first in a row only takes note of the object, the second clicks it wherever it can be hit, and the third does
  // what a press would do. `directly` does so each time. `more` is added to what the log says of a missed click.
  bool BotTryObjClick(const std::string& object, bool directly = false, const std::string& more = "");
  // Drags an item, or any other thing that can be carried, onto its place.
  bool BotTryObjUse(const std::string& item, const std::string& place);
  // False while the bar still has to bring the item into view.
  bool ShowItem(const std::string& item);

  // --- At once
  void Click(const std::string& object);
  // Two that belong together: one is dragged onto the other, or else both are clicked.
  void Combine(const std::string& one, const std::string& other);

  // What the bot is at, for the log.
  std::string event;

 private:
  int Repeats(const std::string& object);
  void ClickWhereItCanBeHit(const std::string& object);
  bool HasWaitedFor(const std::string& item, const char* what);
  bool CanBeDragged(const std::string& object) const;
  void DragOnto(const std::string& object, const std::string& place);
  std::optional<Vec> PointOn(const std::string& object) const;

  Tools& tools_;
  Level& level_;
  std::string last_, shown_;  // the object of the last attempt, and the item that was brought into view
  std::string half_;          // of a pair, clicked in the last step
  int repeats_ = 0;
  std::map<std::string, int> waits_;  // for items that take no input
};
