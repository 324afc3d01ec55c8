// The latest reports on the panel: animations that ended, steps that were done on composite items, and what somebody
// handed in.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/scene.h"

class Tools;

class SoundHelper {
 public:
  explicit SoundHelper(Tools& tools);
  ~SoundHelper();

  // Also while the panel is hidden.
  void ShowAlone();

  // Plays an object's frame animation, and reports how long it was.
  void Play(const std::string& object, const std::string& animation, Action end);
  void ActionDone(const std::string& event) { Show("ActionsDone", event); }
  void BbtPrg(const std::string& event) { Show("UsePlace", event); }

 private:
  struct Group {
    std::string name;
    int lines;
  };
  void Add(const std::string& name, int lines);
  void Show(const std::string& group, const std::string& text);
  std::string LineOf(const std::string& group, int line) const;

  Scene& scene_;
  std::vector<Group> groups_;
};
