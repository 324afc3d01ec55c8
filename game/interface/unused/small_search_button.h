// A small search inside a zone without a list: a button in the corner of the close-up shows what is looked
// for and how many of it are found. No chapter uses it yet.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/interface/widget.h"

// What is searched, and the event that it completes.
struct CountedSearch {
  std::string event;                 // "get_coins"; what was found is saved with it
  std::string zone;                  // "zz_fountain"
  std::string picture;               // the object whose picture the button shows
  std::vector<std::string> objects;  // in the order in which the hint points to them
  std::optional<Vec> place = {};     // in the zone; without it the lower left corner
  bool with_card = true;             // ends with the card of a finished scene
  Action complete = {};              // runs at the end
};

class SmallSearchButton : public Widget {
 public:
  static constexpr const char* NAME = "int_button_mini_ho";
  explicit SmallSearchButton(Level& level) : Widget(level, NAME) {}

  // Each time that the zone opens; what was found before is taken out of it.
  void Show(CountedSearch search);
  void Hide() override;
  void MiniHoTaskFind(const std::string& object);
  // Takes the parts PICTURE_1 and so on of what was found out of a picture of the place.
  void UpdateLocation(const std::string& picture);

 private:
  Value& Found();
  void Update();
  bool IsComplete();
  void Complete();
  void Finish();

  CountedSearch search_;
};
