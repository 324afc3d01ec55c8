// Tools of one click each, in a list below the panel's main button.
#pragma once

#include <string>
#include <vector>

#include "game/play/collecting.h"

class Level;
class Scene;
class Tools;

class ToolList {
 public:
  explicit ToolList(Tools& tools);

  // By its number in the list, from 1; nothing for a number beyond it.
  void Run(int number);
  // It would lie over the panel's other lists.
  void Close();

  // The events in the order in which they were done while this level runs.
  std::vector<std::string> in_game_done_order;

 private:
  struct Tool {
    const char *name, *description;
    void (ToolList::*run)();
  };
  static const Tool TOOLS[];
  void AddRow(int number, const Tool& tool);
  void ShowList();

  void LowerFps();
  void BurnTime();
  void TimeWarp();
  void ChangeFonts();
  void HideEffects() { Hide(true); }
  void HideGates() { Hide(false); }
  void Hide(bool effects);
  void ShowScenes() { ShowCount("ho ws:all ", "win_ho"); }
  void ShowGames() { ShowCount("mg ws:all ", "win_mg"); }
  void ShowCount(const std::string& title, const std::string& counter);
  void TakeItems() { TakeAll("get_collect_item_", PickCollectible); }
  void TakePieces() {
    TakeAll("get_collect2_obj_",
            [](Level& level, const std::string& event) { TakeCollectible(level, event, true); });
  }
  void TakeMorphs() { TakeAll("get_collect_morph_item_", PickCollectible); }
  void TakeAll(const std::string& kind, void take(Level& level, const std::string& event));

  Tools& tools_;
  Level& level_;
  Scene& scene_;
  bool is_fps_low_ = false, is_warped_ = false;
};
