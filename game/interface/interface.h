// The one entry to the heads-up display and to every overlay: which widgets the level has, their depths, and
// what the rest of the game asks of them. A call for a widget that the level did not add does nothing.
#pragma once

#include <array>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "game/interface/views/film_screen.h"
#include "game/interface/widget.h"
#include "game/interface/window.h"
#include "game/places/zones.h"
#include "game/play/search.h"

class TaskLines;

class Interface {
 public:
  // Lies above the widgets; flying items and effects hang there.
  static constexpr const char* TOP = "int_top";
  // The heads-up display: all that stands around the room while the player explores it.
  static constexpr const char* HUD = "int_hud";
  static constexpr double FADE_SECONDS = 0.6;

  explicit Interface(Level& level) : level_(level) {}
  void Init();

  // --- Widgets, by type: "InterfaceWidget_Inventory" and so on, as listed in widgets.cpp. Without a depth a
  // widget takes the count of those added so far. A repeated add replaces the widget.
  void WidgetAdd(const std::string& type, std::optional<double> z = {});
  // Takes it down with all that hangs below its root. Never from inside one of its own handlers.
  void WidgetRemove(const std::string& type);
  // Where its root hangs.
  static const char* ParentOf(const std::string& widget);
  // A story has loaded the player's progress.
  void Load();
  void WidgetSetInput(const std::string& type, bool input);
  void WidgetSetVisible(const std::string& type, bool visible, bool fade = false,
                        double seconds = FADE_SECONDS);
  // The whole interface takes clicks, or none; the pause card answers in any case.
  void InterfaceSetInput(bool input);
  // Null when the level did not add it.
  template <class W>
  W* Find() const {
    const auto found = widgets_.find(W::NAME);
    return found == widgets_.end() ? nullptr : static_cast<W*>(found->second.get());
  }

  // --- The overlays that are open, oldest first. Each adds itself when it opens and leaves when it closes.
  void AddIntToList(const std::string& widget);
  void RemoveIntFromList(const std::string& widget);
  std::string GetIntShown() const { return overlays_.empty() ? "" : overlays_.back(); }
  const std::vector<std::string>& overlays() const { return overlays_; }
  // Closes the topmost; gives its name.
  std::string HideInt();
  // Closes that one, wherever it lies; false when it is not open.
  bool HideInt(const std::string& widget);

  // --- Items, "inv_key" (interface_inventory.cpp)
  // Flies the scene object into the bar, where it becomes the item; on the way it turns into the picture, if
  // one is given. `landed` runs when it has arrived.
  void InventoryItemAdd(const std::string& item, const std::string& scene_object = "",
                        const std::string& picture = "", Action landed = {});
  void InventoryItemRemove(const std::string& item);
  // It stands in the scene for a while; its place in the bar stays empty until it is added again.
  void InventoryItemLend(const std::string& item);
  bool InventoryHas(const std::string& item) const;
  void InventoryShowObject(const std::string& item);  // scrolls the bar
  void InventoryOpen();
  void InventoryClose();
  void InventoryAutoHideSet(bool autohide, bool at_once = false);
  bool InventoryAutoHideGet() const;
  // From inside the handling of a drop: the item stays on the pointer.
  void ObjDoNotDrop();
  // The composite-item panel on the screen, "deploy_inv_compass"; empty while none is fully open.
  std::string GetCurrentInv() const;

  // The heads-up display steps aside for a while, for instance for a conversation. It stays aside for as long
  // as anybody needs it to; what its widgets do meanwhile is seen when it comes back. Unless told otherwise it
  // is gone at once and fades in again.
  void HudSetVisible(bool visible, const std::string& for_whom, std::optional<double> seconds = {});
  bool IsHudVisible() const { return aside_for_.empty(); }

  // --- Texts and frames
  // A tooltip.
  void PopupShow(const std::string& text, const std::array<std::string, 5>& params = {});
  void PopupHide();
  // The same, when the place that it speaks of is left.
  void PopupDrop();
  // A thought on the black bar; see Notes::ShowBbt, which minds what the player wants to read.
  void BBTShow(const std::string& text, const std::string& icon = "");
  void BBTHide();
  // The message box; without a place in the middle.
  void DialogShow(const std::string& text, Vec place = {512, 384});
  void DialogHide();
  // The card that shows the room of the next step; `closed` runs when it has gone.
  void DialogHintShow(const std::string& room, Action closed = {});
  void DialogHintHide();
  // The screen that a video plays on. The caller plays the video itself.
  void DialogVideoShow(const std::string& video, const VideoOptions& options = {});
  void DialogVideoHide();
  // The frame of a zoom zone.
  void ShowFrameSubroom(const std::string& zone, FrameMode mode);
  void ConstructFrameSubroom(const std::string& zone, Vec size, const std::optional<ButtonPlace>& button);
  void HideFrameSubroom(const std::string& zone);

  // --- Hidden-object scenes (interface_tasks.cpp)
  // The list of the scene on the screen, in the place of the inventory bar.
  void TaskPanelShow(std::vector<HoTask> tasks);
  void TaskPanelHide();
  // What a hint would point at now; none when nothing can be done.
  std::vector<HintTarget> TaskPanelGetHoHint() const;
  void TaskPanelHoHintShow();
  // The scene's own pictures in place of the words, and back; by its bare name.
  void TaskPanelHideTextPanel(const std::string& scene_name);
  void TaskPanelShowTextPanel(const std::string& scene_name);
  // The same for a small search, "zz_fountain". The panel lies beside the close-up, or with its middle there.
  void TaskMiniPanelShow(std::vector<HoTask> tasks, const std::string& zone,
                         const std::optional<Vec>& place = {});
  void TaskMiniPanelHide();
  std::vector<HintTarget> TaskMiniPanelGetHoHint() const;
  void TaskMiniPanelHoHintShow();

  // --- Views that fill the screen, and cards (interface_views.cpp)
  void MapShow();
  // The way to a room, "cellar", is closed or open again.
  void LockMapRoom(const std::string& room, bool locked);
  // At a page; without one, where the player left off.
  void StrategyGuideShow(std::optional<int> page = {});
  void CharacterInfShow();
  void ShowAchievements(const std::string& achievement);

  // --- Buttons of the heads-up display (interface_buttons.cpp)
  void ButtonHintShow();
  void ButtonHintHide();
  // What is left of the recharge, as a part of the whole.
  void ButtonHintReload(double part);
  double ButtonHintGetTime() const;
  void ButtonSkipShow();
  void ButtonSkipHide();
  void ButtonSkipReload(double part);
  double ButtonSkipGetTime() const;
  void ButtonResetShow();
  void ButtonResetHide();
  // The panel with the rules of a mini-game, in the place of the inventory bar.
  void ButtonInfoShow(const std::string& rules);
  void ButtonInfoChange(const std::string& rules);
  void ButtonInfoHide();
  // Gone at once, and back after so many seconds.
  void ButtonTaskHide();
  void ButtonTaskShow(double seconds);
  // The card with a task, "findway"; `closed` runs when it has gone. An open card is only closed.
  void DialogTaskShow(const std::string& task, const std::string& state, Action closed = {});
  // The player has a new task.
  void KeyTaskAdd(const std::string& task, Action closed = {});
  void KeyTaskSet(const std::string& task);  // without a card
  // The player has done it, and has none until the next one. Without a name no card tells so.
  void KeyTaskDone(const std::string& task = "", Action closed = {});

  // --- Windows over everything else (interface_layout.cpp)
  void WindowShow(const WindowRequest& request);
  void WindowHide(const std::string& window);
  // What a notched screen asks of a widget; the "pc" platform counts as one.
  void LeaveRoomForNotch(const std::string& widget);

 private:
  Level& level_;
  std::map<std::string, std::unique_ptr<Widget>> widgets_;
  std::vector<std::string> overlays_;
  std::set<std::string> aside_for_;  // for whom the heads-up display has stepped aside
  int count_ = 0;
};
