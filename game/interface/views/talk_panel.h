// The panel of a conversation: who speaks and what is said, the skip button, and the answers.
// The conversation itself is run by `Conversations`, which hears of every click here.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/interface/widget.h"

class TalkPanel : public Widget {
 public:
  static constexpr const char* NAME = "int_dialog_character";
  static constexpr double FADE_SECONDS = 0.6;
  explicit TalkPanel(Level& level) : Widget(level, NAME) {}

  void Init(double z) override;
  void WideScreenUpdate() override;

  // The layer with the speakers hangs behind the words. Where it is bright, these cast no shadow on the room.
  void Show(const std::string& layer, bool bright);
  void Hide() override;
  void SkipClick() override;

  // The keys of the speaker's name and of the words.
  void ChangePhrase(const std::string& speaker, const std::string& words);
  void SetSkip(bool on);
  // Whether a click anywhere takes the conversation on. The line below the words tells so, or that they want an answer.
  void SetContinue(bool on);

  struct Offer {
    std::string text, picture;  // a key and a path; either may be empty
  };
  // The answers grow after a while, if one is given, or when they are opened; `opened` runs when they can be taken.
  // With pictures they are cards, side by side or in a square.
  void OfferAnswers(const std::vector<Offer>& offers, std::optional<double> seconds, Action opened);
  void OpenAnswers();
  void CloseAnswers(Action end);
  // One of them alone; the others stay where they are.
  void TakeAnswerAway(int line);
  // Without an answer, wherever they are on their way.
  void WithdrawAnswers();

  // An object of the room comes before the speakers, where it can be clicked.
  void BringForward(const std::string& object);
  // One with a small task takes the place of the words, and gives it back.
  void ShowTask(const std::string& task, Action end);
  void HideTask(const std::string& task, Action end);

 private:
  // The line below the words; empty for none.
  void Advise(const std::string& text);
  void Say(const std::string& speaker, const std::string& words);
  // Both return the size of all that they have laid out.
  Vec LayOutLines(const std::vector<Offer>& offers);
  Vec LayOutPictures(const std::vector<Offer>& offers);
  void Lock(bool on);

  Action opened_;
  bool comes_up_ = false;  // the next words stand there when the panel comes up
  // The last words still fade. A double click does not lead past the next ones, or past a question.
  bool words_change_ = false;
};
