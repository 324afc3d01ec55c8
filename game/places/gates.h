// Gates are the clickable ways to another room, zone, scene or mini-game. They light up under the pointer,
// change the cursor and may show where they lead. Scene data binds them:
//
//   <obj name="grm_cellar_yard" area="180 300" press="GotoRoom rm_yard"
//        enter="GateMouseEnter CURSOR_HAND yard" leave="GateMouseLeave"/>
#pragma once

#include <string>

#include "game/interface/controls/fades.h"

class Level;

class Gates {
 public:
  explicit Gates(Level& level) : level_(level) {}
  void Init();

  // A gate with a picture lights up itself; one without has the object of its name and "_focus".
  void GateMouseEnter(const std::string& gate, const std::string& cursor = "", const std::string& text = "");
  void GateMouseLeave(const std::string& gate);
  // No gate is lit any more, at once: time is about to stand still, and no fade would come to its end.
  void PutOut();

  // The tooltip with the text "pop_" and the name.
  void PopupShow(const std::string& text);
  void PopupHide();

 private:
  void Light(const std::string& gate, double alp, double seconds = HOVER_SECONDS);

  Level& level_;
  std::string last_;  // that the pointer was on
};
