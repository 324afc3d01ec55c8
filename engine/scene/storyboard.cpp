#include "engine/scene/storyboard.h"

#include <algorithm>
#include <cctype>
#include <cmath>
#include <numbers>
#include <sstream>
#include <stdexcept>

namespace {

std::string PathOf(const std::string& name, const std::string& folder) {
  return name.starts_with("assets/") ? name : folder + name;
}

Shot ReadShot(const std::string& line, const std::string& folder) {
  Shot shot;
  const auto [picture, caption] = SplitAt(line, ':');
  shot.caption = caption;
  std::istringstream words(picture);
  words >> shot.seconds >> shot.picture;
  if (!words || shot.seconds <= 0) throw std::invalid_argument(line);
  shot.picture = PathOf(shot.picture, folder);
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

ShotLayer ReadLayer(std::istringstream& words, const std::string& folder) {
  ShotLayer layer;
  for (std::string name; words >> name && name != "at";) layer.pictures.push_back(PathOf(name, folder));
  if (!words) throw std::invalid_argument("a layer without a place");
  if (layer.pictures.at(0) == PathOf("effect", folder)) {
    layer.effect = layer.pictures.at(1);
    layer.pictures.clear();
  }

  // Each word is followed by its numbers.
  std::vector<std::pair<std::string, std::vector<double>>> told = {{"at", {}}};
  for (std::string word; words >> word;) {
    if (std::isalpha(static_cast<unsigned char>(word.front()))) {
      told.push_back({word, {}});
    } else {
      told.at(told.size() - 1).second.push_back(ReadNumber(word));
    }
  }
  const std::map<std::string, double*> single = {
      {"turn", &layer.turn},       {"rock", &layer.rock},   {"bob", &layer.bob},  {"pace", &layer.pace},
      {"flicker", &layer.flicker}, {"after", &layer.after}, {"for", &layer.lasts}};
  for (const auto& [word, numbers] : told) {
    if (word == "alive") {
      layer.alive = true;
      continue;
    }
    if (word != "at" && word != "to") {
      *single.at(word) = numbers.at(0);
      continue;
    }
    layer.to = {numbers.at(0), numbers.at(1)};
    if (numbers.size() > 2) layer.size_to = numbers[2];
    if (word == "at") layer.from = layer.to, layer.size_from = layer.size_to;
  }
  return layer;
}

void ReadInto(Storyboard& board, const std::string& line, const std::string& folder) {
  std::istringstream words(line);
  std::string first, picture;
  words >> first;
  if (first == "+") {
    if (board.shots.empty()) throw std::invalid_argument(line);
    board.shots.back().layers.push_back(ReadLayer(words, folder));
  } else if (first == "over") {
    words >> picture;
    board.over = PathOf(picture, folder);
  } else {
    board.shots.push_back(ReadShot(line, folder));
  }
}

}  // namespace

double Breath::HeightAfter(double breaths) {
  constexpr double DEPTH = 0.009;
  return 1 + DEPTH * (1 - std::cos(breaths * 2 * std::numbers::pi)) / 2;
}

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
            [&](const std::string& line) { ReadInto(board, line, folder); });
  return board;
}
