#include "engine/scene/nearby.h"

#include <algorithm>
#include <array>
#include <numbers>

namespace {

constexpr double BESIDE = 10;  // so far beside a thing a press still takes it
constexpr double HOLLOW = 60;  // and so far from the rim that runs around it
constexpr double STEP = 2;
constexpr int DIRECTIONS = 16;
constexpr double COVERS = 0.9;  // what is more transparent hides nothing

Vec Towards(int direction) {
  const double angle = 2 * std::numbers::pi * direction / DIRECTIONS;
  return {std::cos(angle), std::sin(angle)};
}

// Hides what lies behind it. A frame is hollow.
bool IsSolid(const Placed& placed) {
  const Object& object = *placed.object;
  return placed.drawn && placed.alp > COVERS && !object.additive && !object.picture.empty() &&
         object.kind != Kind::GRID;
}

// No line through the point has all that was met on one side.
bool RunsAround(const std::array<bool, DIRECTIONS>& met) {
  int gap = 0;
  for (int i = 0; i < 2 * DIRECTIONS; ++i) {
    gap = met[i % DIRECTIONS] ? 0 : gap + 1;
    if (gap >= DIRECTIONS / 2) return false;
  }
  return true;
}

}  // namespace

bool CanBeClicked(const Object& object) { return object.candrag || object.bindings.contains(On::PRESS); }

bool IsBelow(const Object* object, const Object* above) {
  for (; object; object = object->parent) {
    if (object == above) return true;
  }
  return false;
}

const Placed* Nearby::Find(Vec point, const Placed* above, Reach reach) const {
  std::vector<Miss> misses;
  for (auto placed = layout_.rbegin(); placed != layout_.rend() && &*placed != above; ++placed) {
    if (!placed->takes_input || !CanBeClicked(*placed->object)) continue;
    const auto miss = MissOf(*placed, point);
    if (miss && (miss->by < 0 || reach == NEAR)) misses.push_back(*miss);
  }
  std::ranges::stable_sort(misses, {}, &Miss::by);
  const auto least =
      std::ranges::find_if(misses, [this](const Miss& miss) { return !IsCovered(*miss.thing, miss.seen); });
  return least == misses.end() ? nullptr : least->thing;
}

std::optional<Nearby::Miss> Nearby::MissOf(const Placed& thing, Vec point) const {
  const Rect area = area_of_(thing);
  const Vec local = thing.at.Inverse()(point);
  const Vec edge =
      thing.at({std::clamp(local.x, area.x, area.x + area.w), std::clamp(local.y, area.y, area.y + area.h)});
  const double away = Length(edge - point);
  if (away > BESIDE || area.w * area.h == 0) return {};
  if (thing.object->area || thing.object->picture.empty()) return Miss{&thing, edge, away};
  if (!thing.drawn || thing.alp == 0) return {};

  // What is put on it belongs to it: the silk over the holes of an old kite. Most things carry nothing, and the pointer
  // asks on every frame.
  std::vector<const Placed*> parts = {&thing};
  const bool carries = !thing.object->children.empty();
  for (const Placed& other : carries ? layout_ : layout_.first(0)) {
    if (IsSolid(other) && IsBelow(other.object, thing.object) && !CanBeClicked(*other.object))
      parts.push_back(&other);
  }
  std::array<bool, DIRECTIONS> met{};
  std::optional<Miss> nearest;
  for (double by = STEP; by <= HOLLOW; by += STEP) {
    for (int i = 0; i < DIRECTIONS; ++i) {
      const Vec seen = point + Towards(i) * by;
      if (met[i] || std::ranges::none_of(parts, [&](const Placed* part) { return is_hit_(*part, seen); }))
        continue;
      met[i] = true;
      if (!nearest) nearest = Miss{&thing, seen, by};
    }
  }
  if (RunsAround(met)) return Miss{&thing, point, nearest->by - HOLLOW - STEP};
  return nearest && nearest->by <= BESIDE ? nearest : std::nullopt;
}

bool Nearby::IsCovered(const Placed& thing, Vec point) const {
  return std::any_of(layout_.begin() + (&thing - layout_.data()) + 1, layout_.end(),
                     [&](const Placed& other) {
                       return IsSolid(other) && !IsBelow(other.object, thing.object) && is_hit_(other, point);
                     });
}
