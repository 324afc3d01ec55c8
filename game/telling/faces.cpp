#include "game/telling/faces.h"

#include <cmath>

#include "engine/drawing/pictures.h"
#include "engine/scene/storyboard.h"

namespace {

constexpr double LEAST_OPEN = 3, MOST_OPEN = 6;
constexpr double SOON = 0.4;
constexpr double BESIDE = 60;  // nobody looks at himself

}  // namespace

void Faces::Add(const std::string& figure, const std::string& picture) {
  const double seconds = Breath::SECONDS + 0.7 * double(shown_.size());  // no two in step
  Show(figure, picture);
  std::vector<Key> breath;
  for (double part = 0; part <= 1; part += 1.0 / 16) {
    breath.push_back({part * seconds, Breath::HeightAfter(part)});
  }
  scene_.Loop(figure, Track::SCALE_Y, breath);
  BlinkIn(figure, LEAST_OPEN, MOST_OPEN);
}

void Faces::Show(const std::string& figure, const std::string& picture) {
  shown_[figure] = picture;
  SetEyes(figure, "");
}

void Faces::Notice(std::optional<double> x) {
  if (x == std::exchange(noticed_, x)) return;
  for (const auto& [figure, picture] : shown_) BlinkIn(figure, SOON, 3 * SOON);
}

void Faces::BlinkIn(const std::string& figure, double least, double most) {
  const double seconds = std::uniform_real_distribution(least, most)(random_);
  After(seconds, figure, [this, figure] { Blink(figure); });
}

// They may go in the very step of time in which the next blink is due.
void Faces::After(double seconds, const std::string& figure, Action then) {
  scene_.StartBackgroundTimer(figure, seconds, [life = std::weak_ptr(life_), then = std::move(then)] {
    if (!life.expired()) then();
  });
}

// The eyes turn behind closed lids, as they do in life, so that nobody sees them jump.
void Faces::Blink(const std::string& figure) {
  SetEyes(figure, Eyes::SHUT);
  After(Eyes::SHUT_SECONDS, figure, [this, figure] {
    SetEyes(figure, Glance(figure));
    BlinkIn(figure, LEAST_OPEN, MOST_OPEN);
  });
}

void Faces::SetEyes(const std::string& figure, const std::string& eyes) {
  const std::string& open = shown_.at(figure);
  scene_.Set(figure, {.picture = pictures_.Exists(open + eyes) ? open + eyes : open});
}

std::string Faces::Glance(const std::string& figure) {
  const double way = noticed_ ? *noticed_ - scene_.PositionIn(figure).x : 0;
  if (std::abs(way) < BESIDE || random_() % 3 == 0) return "";
  return way < 0 ? Eyes::LEFT : Eyes::RIGHT;
}
