// The answer to Play once a game has begun: a card for each story line that the player may enter, with a
// picture of where he left off. One card stands for the frame story and its chapters, the other for the bonus
// chapter.
#pragma once

#include "engine/value.h"
#include "game/dialogs/dialog.h"

class PlayChoiceDialog : public Dialog {
 public:
  static constexpr const char* NAME = "playchoice";
  explicit PlayChoiceDialog(Level& level) : Dialog(level, NAME) {}

  void Open(const std::string&) override;
  void Close() override;
  // "play" and "reset" come with the card, "std" or "ext".
  void ButtonMouseDown(const std::string& button, const std::string& card) override;

  // The story line that the question "reset" is about.
  const std::string& resetprogress() const { return resetprogress_; }

 private:
  // Which makes a second card.
  bool HasBonusChapter() const;
  void Play(const std::string& card);
  void Reset(const std::string& card);
  void FillCard(const std::string& card);
  std::string RoomPicture(const Value& common) const;
  // The story line that the card stands for now.
  std::string TypeOf(const std::string& card) const;

  std::string resetprogress_;
};
