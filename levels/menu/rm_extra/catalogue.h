// The two views of the extras from which the player goes back into the chapters: the archive of mini-games and scenes,
// and the expedition to the rooms. Where the player left off is kept with the replays' progress.
#pragma once

#include <string>

#include "engine/scene/scene.h"

class Level;

// Where their pictures lie.
inline const std::string EXTRAS = "assets/levels/menu/rm_extra/";

class Catalogue {
 public:
  explicit Catalogue(Level& level);

  void DrawArchive();
  void DrawExpedition();
  // "archives" or "expedition": from where the last replay began.
  std::string LastView();
  // What the saved state keeps of the extras.
  Value& Record();

 private:
  // From 1; the list is "mg", "ho" or "rm".
  int Page(const std::string& list, int count);
  void TurnArchive(int by);
  // The new picture comes up over the last one, and then all that belongs to it.
  void ChangeArchive(const std::string& type, int page);
  void TurnExpedition(int by);
  void Play(const std::string& view, const std::string& module);

  Level& level_;
  Scene& scene_;
};
