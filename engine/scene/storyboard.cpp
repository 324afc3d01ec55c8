#include "engine/scene/storyboard.h"

#include <algorithm>
#include <sstream>
#include <stdexcept>

namespace {

Shot ReadShot(const std::string& line, const std::string& folder) {
  Shot shot;
  const auto [picture, caption] = SplitAt(line, ':');
  shot.caption = caption;
  std::istringstream words(picture);
  words >> shot.seconds >> shot.picture;
  if (!words || shot.seconds <= 0) throw std::invalid_argument(line);
  if (!shot.picture.starts_with("assets/")) shot.picture = folder + shot.picture;
  for (std::string word; words >> word;) {
    if (word == "from") {
      words >> shot.from.x >> shot.from.y >> shot.zoom_from;
    } else if (word == "to") {
      words >> shot.to.x >> shot.to.y >> shot.zoom_to;
    } else if (word == "sound") {
      words >> shot.sounds.emplace_back();
    } else if (word == "cut") {
      shot.cuts = true;
    } else if (word == "flash") {
      shot.cuts = shot.flashes = true;
    } else if (word == "shake") {
      shot.shakes = true;
    } else {
      throw std::invalid_argument(line);
    }
    if (!words || shot.zoom_from < 1 || shot.zoom_to < 1) throw std::invalid_argument(line);
  }
  return shot;
}

}  // namespace

double Storyboard::Seconds() const {
  double seconds = 0;
  for (const Shot& shot : shots) seconds += shot.seconds;
  return seconds;
}

const Shot* Storyboard::At(double seconds, double& part) const {
  for (const Shot& shot : shots) {
    if (seconds < shot.seconds) {
      part = std::max(0.0, seconds / shot.seconds);
      return &shot;
    }
    seconds -= shot.seconds;
  }
  part = 1;
  return shots.empty() ? nullptr : &shots.back();
}

const Storyboard& Storyboards::Get(const std::string& path) {
  const auto [found, is_new] = boards_.try_emplace(path);
  Storyboard& board = found->second;
  if (!is_new || path.empty()) return board;
  const std::string folder = path.substr(0, path.rfind('/') + 1);
  ReadLines(folder_ + "/" + path + ".txt", on_fault,
            [&](const std::string& line) { board.shots.push_back(ReadShot(line, folder)); });
  return board;
}
