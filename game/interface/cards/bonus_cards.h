// Small cards that slide in from the side: an award was earned, or something was taken that belongs to a
// collection. Each stays for 3 seconds, or for as long as the pointer rests on it. A press leads to the room where the
// collection can be seen.
#pragma once

#include <deque>
#include <string>

#include "game/interface/widget.h"

class BonusCard : public Widget {
 public:
  void Init(double z) override;
  void WideScreenUpdate() override;
  void Hide() override;

 protected:
  struct Way {
    double hidden, shown;    // on the field; a wide screen moves both outwards
    const char* room;        // where a press leads to, if anywhere
    bool counts_on = false;  // the time of the card before it runs on until the new one has arrived
  };
  BonusCard(Level& level, const char* name, const Way& way) : Widget(level, name), way_(way) {}

  // Brings the card in with what it says now; one that is on its way or in place goes out first.
  void SlideIn();
  virtual void Arrive() {}

  const std::string timer_ = "tmr_" + name + "_hide";  // how long it stays

 private:
  void Leave();
  // Those that honour the player throw gold when they have arrived.
  void Sparkle(bool on);

  const Way way_;
  const std::string card_ = "obj_" + name;  // what slides
  const std::string button_ = card_ + "_button";
  const std::string sparks_ = "pfx_" + name + "_anim";
  bool shown_ = false;
};

class AchievementCard : public BonusCard {
 public:
  static constexpr const char* NAME = "int_achievements";
  explicit AchievementCard(Level& level) : BonusCard(level, NAME, {1139, 914, "rm_achievements"}) {}
  // At once, also over a film. Several that are earned together take each other's place.
  void Show(const std::string& achievement);
  // For a talk, or a look at something else, all of them are out of sight.
  void StepAside(bool aside, double seconds);

 private:
  void ShowNext();

  std::deque<std::string> waiting_;
};

class CollectibleCard : public BonusCard {
 public:
  static constexpr const char* NAME = "int_button_collectibles";
  explicit CollectibleCard(Level& level) : BonusCard(level, NAME, {-317, 129, "rm_collectibles", true}) {}
  // The item, "1_3", and how it looks.
  void Show(const std::string& item, const std::string& picture);
};

class PieceCard : public BonusCard {
 public:
  static constexpr const char* NAME = "int_button_collectibles2";
  explicit PieceCard(Level& level) : BonusCard(level, NAME, {1251, 945, "rm_collectibles2"}) {}
  // How many pieces the player has.
  void Show(int count);
};

class MorphCard : public BonusCard {
 public:
  static constexpr const char* NAME = "int_button_morph";
  explicit MorphCard(Level& level) : BonusCard(level, NAME, {1251, 945, ""}) {}
  void Show(int count);

 private:
  void Arrive() override;
  void Roll(int drum, int digit);

  int count_ = 0;
};
