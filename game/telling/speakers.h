// The people of a conversation as they stand behind its words. Who speaks is lit and steps forward a little.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/scene.h"
#include "game/telling/talk.h"

class Speakers {
 public:
  // `room` and `talk` without prefix. What the scene data does not have is made: a portrait for every speaker
  // who has a picture in the folder.
  Speakers(Scene& scene, const std::string& room, const std::string& talk);
  std::string Make(const Talk& talk, const std::string& folder, const Pictures& pictures);

  // Everything that is shown of the conversation besides the panel.
  const std::string& layer() const { return layer_; }

  // A page begins, whose head videos and animations may have been drawn.
  void StartPage(int number, const std::string& speaker);
  void DialogCharacterStopAllVid();

 private:
  void DialogCharacterChangeCharacters(const std::string& speaker);

  Scene& scene_;
  std::string base_, layer_, characters_, current_;
};
