// The controls that windows and panels are made of, and their look under the pointer. Scene data writes each
// as one element:
//
//   <button name="dialog_profile_button_right" at="180 220" width="170" text="str_common_ok" press="..."/>
//   <check name="dialog_options_cursor" at="20 90" width="240" text="str_dialog_options_cursor" press="..."/>
//   <radio .../>      the same, round, for one of several
//   <slider name="dialog_options_mus" at="-40 -60" travel="165" text="str_dialog_options_mus"/>
//   <field name="dialog_signin_password" at="0 40" width="380" secret="on" press="TypeInto"/>      for "ted_dialog_..."
//   <key name="wnd_dialog_addprofile_q" at="-252 -14" literal="q" press="..."/>      of a keyboard on the screen
//   <sign name="menu_but_quit" at="146 658" picture="quit" press="..."/>      painted; lit up it is "quit-focus"
//   <arrow name="btn_extra_change_lft" to="left" at="412 530"/>      through pages
//   <frame name="dialog_options" size="640 560"/>      with the picture and the cuts of another frame, if wanted
//   <title name="txt_dialog_options_title" at="0 -220" text="str_dialog_options_title"/>
//
// A button is centred on its place, a check box and a slider begin there. Whatever else stands in the
// element, attributes or children, goes to the object that has its name.
#pragma once

#include <map>
#include <memory>
#include <string>

#include "game/interface/controls/slider.h"

class Level;

class Controls {
 public:
  explicit Controls(Level& level) : level_(level) {}
  // Before any scene data is read.
  void Init();

  // The slider that the scene data made under that name.
  Slider& GetSlider(const std::string& name);

  // The pointer comes and leaves; each takes the name of the control.
  void DialogButtonMouseEnter(const std::string& button) const;
  void DialogButtonMouseLeave(const std::string& button) const;
  void DialogCheckMouseEnter(const std::string& check) const;
  void DialogCheckMouseLeave(const std::string& check) const;
  void DialogScrollMouseEnter(const std::string& slider) const;
  void DialogScrollMouseLeave(const std::string& slider) const;

 private:
  void DefineElements();
  void DefineOperations();
  void Hover(bool on, const std::string& highlight, double target = 1) const;

  Level& level_;
  std::map<std::string, std::unique_ptr<Slider>> sliders_;
};
