// The panel of a conversation: who speaks and what is said, the skip button, and the answers that slide in.
// The conversation itself is run by `Conversations`, which hears of every click here.
#pragma once

#include <string>
#include <vector>

#include "game/interface/widget.h"

class DialogCharacter : public Widget {
 public:
  static constexpr const char* NAME = "int_dialog_character";
  explicit DialogCharacter(Level& level) : Widget(level, NAME) {}

  void Init(double z) override;
  void WideScreenUpdate() override;

  // The layer with the speakers hangs behind the words.
  void Show(const std::string& layer);
  void Hide() override;
  void SkipClick() override;

  // The keys of the speaker's name and of the words.
  void ChangePhrase(const std::string& speaker, const std::string& words);
  void SetSkip(bool on);
  // Whether a click anywhere takes the conversation on.
  void SetContinue(bool on);

  // The answers slide in after a while, or sooner when they are opened. Given by the keys of their texts.
  void OfferAnswers(const std::vector<std::string>& answers, double seconds);
  void OpenAnswers();
  void CloseAnswers(Action end);

  // An object with a small task takes the place of the words, and gives it back.
  void ShowTask(const std::string& task, Action end);
  void HideTask(const std::string& task, Action end);

 private:
  void Say(const std::string& speaker, const std::string& words);
  void Lock(bool on);

  bool comes_up_ = false;  // the first words stand there when the panel comes up
};
