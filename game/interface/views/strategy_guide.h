// The guide: one book of all stories, with a contents page and, for each page of the walkthrough, its steps and
// pictures, which open large with the steps below them. It opens where the player left off, in whichever level that was.
#pragma once

#include <set>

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
  void Fill();
  // The stories, and the chapters of one of them.
  void FillContents();
  // A row of the contents; empty for none.
  void FillRow(const std::string& row, const std::string& title);
  void ChooseStory(int story);
  // As it is written, or its seal.
  Guide::Page PageToShow() const;
  void FillPage(const Guide::Page& page);
  // Below each other, with their numbers in the margin, as large as there is room for. Gives their height.
  double FillSteps(const std::string& column, const std::vector<Guide::Step>& steps, double size,
                   double room);
  void FillPictures(const std::vector<Guide::Picture>& pictures);
  // In the middle of the room, as large as it can be shown, with its caption below.
  void PlacePicture(const std::string& picture, const std::string& caption, const Rect& room);
  // Opens it large, or breaks the page's seal.
  void ClickPicture(int picture);
  void Enlarge(int picture);

  Guide guide_;
  bool read_ = false;
  int page_ = 0;
  int story_ = 0;         // whose chapters the contents list
  std::set<int> opened_;  // the sealed pages that the player wants to read
};
