// The people of a conversation as they stand behind its words. Who speaks is lit and steps forward a little.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/scene/scene.h"
#include "game/telling/faces.h"
#include "game/telling/talk.h"

class Speakers {
 public:
  // `room` and `talk` without prefix.
  Speakers(Scene& scene, const Pictures& pictures, const std::string& room, const std::string& talk);
  // What the scene data does not have is made: a portrait for every speaker who has a picture in the room's
  // folder or in the one above it. Returns the layer.
  std::string Make(const std::vector<std::string>& speakers, const std::string& folder);

  // Everything that is shown of the conversation besides the panel.
  const std::string& layer() const { return layer_; }

  // A page begins, whose head videos and animations may have been drawn.
  void StartPage(int number, const Page& page);
  // Of whoever speaks; without a name the usual one.
  void ShowFace(const std::string& face);
  // While answers take the right half of the screen, whoever spoke last stands alone on the left.
  void MakeWay(bool for_answers);
  // The speaker nods ("nod") or shakes the head ("shake"), and puts on a face ("nod gift").
  static bool IsGesture(const std::string& name);
  void Gesture(const std::string& name, Action end);
  void DialogCharacterStopAllVid();

 private:
  struct Portrait {
    std::string picture;  // the usual one
    double x = 0;
  };

  void DialogCharacterChangeCharacters(const std::string& speaker);

  Scene& scene_;
  const Pictures& pictures_;
  std::map<std::string, Portrait> portraits_;  // those that were made here
  Faces faces_;
  std::string base_, layer_, characters_, current_;
  std::string last_seen_;  // the last speaker who has a portrait
};
