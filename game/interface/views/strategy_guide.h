// The guide: one book of all stories, with a contents page and, for each page of the walkthrough, its steps and
// pictures, which open large. It opens where the player left off, in whichever level that was.
#pragma once

#include "game/help/guide.h"
#include "game/interface/views/screen_view.h"

class StrategyGuide : public ScreenView {
 public:
  static constexpr const char* NAME = "int_strategy_guide";
  explicit StrategyGuide(Level& level);

  void Init(double z) override;
  bool IsWritten();
  // Page 0 is the contents. Nothing happens when no guide is written.
  void Show(int page);

 private:
  void Turn(int pages);
  void TurnTo(int page);
  // It comes up, and takes clicks when it is there.
  void ShowPage();
  void Fill();
  // The stories, and the chapters of one of them.
  void FillContents();
  // A row of the contents; empty for none.
  void FillRow(const std::string& row, const std::string& title);
  void ChooseStory(int story);
  void FillPage(const Guide::Page& page);
  void FillPictures(const std::vector<Guide::Picture>& pictures);
  // In the middle of the room, as large as it can be shown, with its caption below.
  void PlacePicture(const std::string& picture, const std::string& caption, const Rect& room);
  void Enlarge(int picture);

  Guide guide_;
  bool read_ = false;
  int page_ = 0;
  int story_ = 0;  // whose chapters the contents list
};
