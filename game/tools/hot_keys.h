// The keys of the developers. README.md lists them.
#pragma once

#include <optional>
#include <string>

#include "engine/scene/scene.h"

class Level;
class Tools;

class HotKeys {
 public:
  explicit HotKeys(Tools& tools);

  // By the names that Input has.
  void HotKey(const std::string& key);

  // The strong keys work: the game was started with --editor super.
  bool IsLdCheater() const;
  // For whoever listens to sounds: with --editor sound.
  bool IsSoundCheater() const;

 private:
  struct Key {
    const char* name;
    void (HotKeys::*press)();
  };
  static const Key PLAIN[], STRONG[], ALWAYS[];
  template <std::size_t N>
  bool Run(const Key (&keys)[N], const std::string& key);
  bool RunTool(const std::string& key);
  double MarkerWidth() const;

  void ToggleBot();
  void Step();
  void CloseNews();
  void StepHo();
  void SkipVideo();
  void LeaveIntro();
  void ToggleInterface();
  void ReadyHint();

  void Skip();
  void UndoLast();
  void CompleteOne();
  void CompleteUpToHere();
  void SlowMotion();
  void RestartStory();
  void RestartBonus();
  void ToggleFastExecuter();
  void ToggleLogging();
  void ToggleBigSteps();

  void SelectNext();
  void TellPosition();
  void Trace(const char* mark);
  void Change(double Object::*field, std::optional<double> Props::*property, double step);
  void Left() { Change(&Object::x, &Props::x, -1); }
  void Right() { Change(&Object::x, &Props::x, 1); }
  void Up() { Change(&Object::y, &Props::y, -1); }
  void Down() { Change(&Object::y, &Props::y, 1); }
  void TurnLeft() { Change(&Object::ang, &Props::ang, -0.01); }
  void TurnRight() { Change(&Object::ang, &Props::ang, 0.01); }

  void FinishSearch();
  void Review();
  void ReviewMarkUp();
  void ReviewMarkDown();
  void Unlock();
  void PressHint();

  Tools& tools_;
  Level& level_;
  bool is_interface_shown_ = true, is_armed_ = false, is_slow_ = false, logs_keys_ = true, big_steps_ = false;
  mutable std::optional<double> marker_width_;
  std::optional<std::size_t> tracked_;
};
