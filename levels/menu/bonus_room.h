// A room where the player looks at what was won or found. It is entered from the extras and from within a story, and
// leads back to where the player came from.
#pragma once

#include "game/places/module.h"

class BonusRoom : public Module {
 public:
  // The music lies below "common/audio/"; the ambience is the menu's aud_NAME_env, and takes so long to fade in.
  BonusRoom(Level& level, const std::string& name, std::string music, std::string ambience, double fade);

  void Init() override;
  void PreOpen() override;
  void Close() override;
  bool GoBack() override;

 protected:
  // Everything as the player's records have it now, whatever an earlier visit showed.
  virtual void Draw() = 0;
  // The cards of a story bring the names of their things along; the menu has no cards.
  void LoadNames(const std::string& card);

  Scene& scene;

 private:
  const std::string music_, ambience_;
  const double fade_;
};

// The press does this, after the click that all buttons of the menu make.
void BindButton(Level& level, const std::string& button, Action press);
// The button not only lights up but also sounds when the pointer enters it.
void SoundOnEnter(Level& level, const std::string& button);
// The button lights up at once; the pointer says nothing to a player who wants no help from it.
void LightUp(Level& level, const std::string& button, bool on);
// The animations below the object rest on slow machines.
void RestOnSlowMachines(Level& level, const std::string& room, const std::string& object);

// Asks the question "str_dialog_common_KIND". On yes, the picture is copied to the player's documents; when that does
// not work, the player is told.
void OfferPicture(Level& level, const std::string& kind, const std::string& picture, bool as_wallpaper);
