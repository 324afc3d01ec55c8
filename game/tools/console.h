// A line in which a developer calls one of the operations that scene data may call, such as "GotoRoom rm_lake", and a
// keyboard on the screen that types into it. Nothing else can be run from here.
#pragma once

#include <string>

class Level;
class DevPanel;
class Scene;
class Tools;

class DevConsole {
 public:
  static constexpr const char* FIELD = "ted_cheater_execute";

  DevConsole(Tools& tools, DevPanel& panel);

  // The Enter key in the field.
  void Execute();

 private:
  void InitKeyboard();
  void ShowKeyboard();
  void Update();
  void Press(const std::string& key);
  void Type(const std::string& text);
  void ShiftDown();
  void Switch();
  void Backspace();
  void ConsoleDown();

  std::string Text() const;
  void SetText(const std::string& text);

  Tools& tools_;
  Level& level_;
  Scene& scene_;
  bool has_symbols_ = false, shift_ = false;
};
