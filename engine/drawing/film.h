// How a film is painted: shots that fade into each other, all that moves in them, and their words.
// engine/scene/storyboard.h tells how one is written.
#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "engine/drawing/easel.h"
#include "engine/scene/storyboard.h"

class Films {
 public:
  Films(const Scene& scene, Pictures& pictures, Typesetter& typesetter, Storyboards& storyboards,
        Particles& particles, Easel& easel);

  // What has to be there before it can be painted as it is at this moment.
  const std::vector<std::string>& PicturesOf(const Object& film);
  // Puts it on the easel. `seen_width` is how much of the field the window shows.
  void Paint(const Object& film, double seen_width);

 private:
  const std::vector<std::string>& PicturesOf(const Shot& shot);
  std::vector<std::string> GlancesOf(const std::string& path) const;
  void AddShot(const Shot& shot, double part_of_shot, const Rect& frame, double alp);
  void AddLayer(const ShotLayer& layer, double passed, double seconds, const Transform& to_object, Vec size,
                double alp);
  void AddWithEyes(const std::string& path, bool looks_aside, double passed, const Transform& to_object,
                   double alp);
  void AddCaption(const Storyboard& board, const Shot& shot, double passed, const Rect& frame,
                  double seen_width);

  const Scene& scene_;
  Pictures& pictures_;
  Typesetter& typesetter_;
  Storyboards& storyboards_;
  Particles& particles_;
  Easel& easel_;
  const PicturePtr shade_;
  std::unordered_map<const Shot*, std::vector<std::string>> pictures_of_;  // films stay as they were read
};
