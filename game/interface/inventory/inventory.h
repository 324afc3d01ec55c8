// The bar at the bottom of the screen with the items that the player carries. Items fly into it from the
// scene, the row scrolls when there are more of them than slots, and an item is dragged out onto the scene,
// where the game decides whether it is used; otherwise it flies back. The bar slides out of view while nobody
// needs it, unless the player has pinned it open.
#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "game/interface/widget.h"

class Inventory : public Widget {
 public:
  static constexpr const char* TYPE = "InterfaceWidget_Inventory";
  static constexpr const char* NAME = "int_inventory";
  explicit Inventory(Level& level) : Widget(level, NAME) {}
  void Init(double z) override;

  // --- Items, by the names of their pictures: "inv_key".
  // The scene object flies into the bar and turns into the item, or on its way into the picture given. An
  // item that is there already keeps its one slot. `landed` runs when the item lies in the bar.
  void AddObject(const std::string& item, const std::string& scene_object = "",
                 const std::string& picture = "", Action landed = {});
  void DeleteObject(const std::string& item);
  // It is out of the bar until it is added again, but keeps its slot.
  void LendObject(const std::string& item);
  bool Has(const std::string& item) const;
  // The one on which the carried item is dropped; "" when it is none.
  std::string DroppedOn() const;
  // Scrolls it into view.
  void ShowObject(const std::string& item);
  // By one slot: -1 to the left, 1 to the right.
  void ArrowClick(int direction);
  // Only from inside an item's drop handler: the item stays on the pointer until it is dropped again.
  void ObjectDoNotDrop() { keep_on_pointer_ = true; }

  // --- Opening and closing
  void Show();
  // Closes a bar that hides, in a moment, unless an item is carried or on its way.
  void Hide() override;
  // A bar that does not hide stays open; with `at_once` it is put there without sliding.
  void SetAutohide(bool autohide, bool at_once = false);
  bool GetAutohide() const { return autohide_; }
  // While the tabs over the bar and the task list are shown, the bar never closes by itself.
  void ShowForTaskHeader();
  void HideForTaskHeader();

 private:
  struct Entry {
    std::string item;
    bool landed = false;             // not only on its way into the bar
    std::map<On, Binding> own = {};  // what its picture did before it came into the bar
  };
  using Entries = std::vector<Entry>;

  bool IsLoading() const;
  Entries::iterator Find(const std::string& item);
  void AddEntry(const std::string& item);
  Entries::iterator FormerPlace(const std::string& item);
  Value& SavedOrder();
  void SaveOrder();
  void BindItem(const std::string& item);
  void FitIntoSlot(const std::string& item);
  void ShowPlusMarkers();
  void FlyIn(const std::string& item, const std::string& scene_object, const std::string& picture,
             Action landed);
  void Land(const std::string& item, const Action& landed);
  bool ScrollTo(Entries::iterator entry);  // false when it is in view already
  void Arrange(double seconds);
  void UpdateSlots();

  void StartDrag(const std::string& item);
  void StopDrag(const std::string& item);
  void FlyBack(const std::string& item);
  void RunOwn(const std::string& item, On event);

  void PressBar();
  bool IsPointerOver() const;
  // As Hide, but later under the pointer.
  void HideUnlessUsed();
  void AskToClose(double seconds);
  void Slide(double y, const char* sound);

  Entries entries_;  // in the order of their first addition, which is saved
  int slots_ = 6;
  int left_ = 0;                  // entries that are scrolled out to the left
  int carriers_ = 0;              // made so far
  std::set<std::string> flying_;  // what is on its way into the bar
  std::string dragged_;
  bool keep_on_pointer_ = false;

  bool autohide_ = true, opened_ = false, for_header_ = false;
};
