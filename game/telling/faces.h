// Figures that live while they stand there: they breathe and blink, and look at what goes on beside them.
//
// For their eyes they need three more pictures, "NAME-blink", "NAME-left" and "NAME-right" (look/people.md). Without
// them they only breathe.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <random>
#include <string>

#include "engine/scene/scene.h"

class Faces {
 public:
  Faces(Scene& scene, const Pictures& pictures) : scene_(scene), pictures_(pictures) {}

  // It breathes upwards from the object's position, which is where its picture's lower edge belongs.
  void Add(const std::string& figure, const std::string& picture);
  // Its face from now on, with the eyes on the player.
  void Show(const std::string& figure, const std::string& picture);
  // Where on the field they are to look now and then, and soon for the first time. Without a place, at the player.
  void Notice(std::optional<double> x);

 private:
  void BlinkIn(const std::string& figure, double least, double most);
  void After(double seconds, const std::string& figure, Action then);
  void Blink(const std::string& figure);
  void SetEyes(const std::string& figure, const std::string& eyes);
  std::string Glance(const std::string& figure);

  Scene& scene_;
  const Pictures& pictures_;
  std::map<std::string, std::string> shown_;  // by figure
  std::optional<double> noticed_;
  const std::shared_ptr<bool> life_ = std::make_shared<bool>();
  std::minstd_rand random_;  // of its own, so that no blink changes what happens in the story
};
