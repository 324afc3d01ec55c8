#include "engine/scene/input.h"

#include "engine/drawing/pictures.h"
#include "engine/platform/strings.h"
#include "engine/scene/nearby.h"

namespace {

constexpr double DRAG_DISTANCE = 4;  // the pointer must move that far before a press becomes a drag
constexpr double SAME_PLACE = 8;
constexpr Rect WIDEST_FIELD{-171, 0, 1366, 768};  // nobody can point beyond

using Corners = std::array<Vec, 4>;

Corners CornersOf(const Rect& area, const Transform& at) {
  const double right = area.x + area.w, bottom = area.y + area.h;
  return {at({area.x, area.y}), at({right, area.y}), at({right, bottom}), at({area.x, bottom})};
}

// Whether a line along one of the first shape's sides runs between the two. A shape without width or height is
// apart from everything.
bool IsApart(const Corners& one, const Corners& other) {
  for (const Vec side : {one[1] - one[0], one[3] - one[0]}) {
    const auto across = [side](Vec corner) { return corner.x * side.y - corner.y * side.x; };
    const auto a = std::ranges::minmax(one, {}, across), b = std::ranges::minmax(other, {}, across);
    if (across(a.max) <= across(b.min) || across(b.max) <= across(a.min)) return true;
  }
  return false;
}

// What a crop leaves of an area, in the object's own space.
Rect SeenPart(const Rect& area, const Placed& placed) {
  return placed.crop ? Common(area, Around(placed.at.Inverse(), *placed.crop)) : area;
}

}  // namespace

void Input::Move(Vec point) {
  cursor_ = point;
  if (dragged_.empty() && pressed_ && Length(point - press_point_) >= DRAG_DISTANCE) {
    const Object* object = scene_.Find(pressed_on_);
    if (object && object->candrag) StartDrag(pressed_on_);
  }
  UpdateHover();
  // Last, so that it has the last word on the cursor.
  if (!dragged_.empty()) Fire(dragged_, On::DRAG);
}

void Input::Press() {
  if (pressed_ || !dragged_.empty()) return;
  pressed_ = true;
  const bool is_second = since_press_ < DOUBLE_CLICK && Length(cursor_ - press_point_) < SAME_PLACE;
  if (is_second && !meant_.empty() && !scene_.IsBelow(ObjectAt(cursor_), meant_)) return;
  press_point_ = cursor_;
  since_press_ = 0;
  PassPress();
  UpdateHover();
}

void Input::PassPress() {
  UpdateHover();
  pressed_on_ = ObjectAt(cursor_);
  meant_ = scene_.GetBinding(pressed_on_, On::PRESS).action ? pressed_on_ : "";
  if (!pressed_on_.empty()) Fire(std::string(pressed_on_), On::PRESS);
}

void Input::Release() {
  pressed_ = false;
  const std::string pressed = std::exchange(pressed_on_, {});
  if (dragged_.empty() && !pressed.empty() && ObjectAt(cursor_) == pressed) Fire(pressed, On::RELEASE);
  EndDrag();
  UpdateHover();
}

void Input::LoseFocus() {
  CancelDrag();
  Release();
}

void Input::Type(const std::string& text) {
  if (Focused().empty() || CountCharacters(Typed()) >= longest_) return;
  std::string typed = Typed() + text;
  while (CountCharacters(typed) > longest_) typed = WithoutLastCharacter(typed);
  SetTyped(typed);
}

void Input::Key(const std::string& key, bool again) {
  if (again && key != "backspace" && key != "left" && key != "right") return;
  const bool is_typing = !Focused().empty();
  if (key == "backspace" && is_typing) {
    SetTyped(WithoutLastCharacter(Typed()));
  } else if (is_typing && (CountCharacters(key) == 1 || key == "space")) {
    return;  // its letter comes as text
  } else if (on_key) {
    on_key(key);
  }
}

void Input::Focus(Name field, const std::string& proposal, std::size_t longest) {
  field_ = field;
  longest_ = longest;
  proposed_ = !proposal.empty();
  if (!proposed_) return;
  scene_.Set(field_, {.literal = proposal});
  if (on_typed) on_typed(field_);
}

std::string Input::Typed() const {
  const Object* field = scene_.Find(field_);
  return field && !proposed_ ? scene_.Say(*field) : "";
}

std::string Input::Focused() const {
  const Placed* field = field_.empty() ? nullptr : FindPlaced(field_);
  return field && field->takes_input ? field_ : "";
}

void Input::SetTyped(const std::string& text) {
  proposed_ = false;
  const Object* field = scene_.Find(field_);
  const bool secret = field && field->secret;
  scene_.Set(field_, {.literal = secret ? std::string(CountCharacters(text), '*') : text});
  if (on_typed) on_typed(field_);
}

// --- Hit tests

Rect Input::AreaOf(const Object& object) const {
  if (object.area) return *object.area;
  const Vec size = scene_.Size(object.name);
  if (object.kind == Kind::GRID) return {-size.x / 2, -size.y / 2, size.x, size.y};
  const Vec corner = object.offset - Vec{size.x * object.anchor.x, size.y * object.anchor.y};
  return {corner.x, corner.y, size.x, size.y};
}

bool Input::Contains(const Placed& placed, Vec point) const {
  if (placed.crop && !placed.crop->Contains(point)) return false;
  const Object& object = *placed.object;
  const Vec local = placed.at.Inverse()(point);
  const Rect area = AreaOf(object);
  if (!area.Contains(local)) return false;
  if (object.area || object.kind == Kind::GRID || object.picture.empty()) return true;
  const std::string picture = pictures_.Frame(object.picture, object.frame);
  return pictures_.Get(picture)->IsSolid(int(local.x - area.x), int(local.y - area.y));
}

const Placed* Input::FindPlaced(Name name) const {
  for (const Placed& placed : scene_.Layout()) {
    if (placed.object->name == name) return &placed;
  }
  return nullptr;
}

std::optional<Vec> Input::PointOn(Name name) const {
  const Placed* placed = FindPlaced(name);
  if (!placed) return {};
  const Rect area = SeenPart(AreaOf(*placed->object), *placed);
  std::optional<Vec> covered;
  // From the middle outwards, so that a click lands where a player would aim.
  for (const double across : {.5, .4, .6, .3, .7, .2, .8, .1, .9}) {
    for (const double down : {.5, .4, .6, .3, .7, .2, .8, .1, .9}) {
      const Vec point = placed->at({area.x + area.w * across, area.y + area.h * down});
      if (!WIDEST_FIELD.Contains(point) || !Contains(*placed, point)) continue;
      if (ObjectAt(point) == name) return point;
      if (!covered) covered = point;
    }
  }
  return covered;
}

const Placed* Input::Hit(Vec point) const {
  const auto layout = scene_.Layout();
  const Object* dragged = scene_.Find(dragged_);
  const Nearby nearby(
      layout, [this](const Placed& placed) { return SeenPart(AreaOf(*placed.object), placed); },
      [this](const Placed& placed, Vec at) { return Contains(placed, at); });
  for (auto placed = layout.rbegin(); placed != layout.rend(); ++placed) {
    const Object& object = *placed->object;
    const bool can_be_hit = !object.bindings.empty() || object.area;
    if (!can_be_hit || !placed->takes_input || (dragged && IsBelow(&object, dragged))) continue;
    if (!Contains(*placed, point)) continue;
    if (dragged || (CanBeClicked(object) && !object.picture.empty())) return &*placed;
    // Before a mere area, such as the place for an item, a ring still has its middle.
    const Placed* thing = nearby.Find(point, &*placed, CanBeClicked(object) ? Nearby::AROUND : Nearby::NEAR);
    return thing ? thing : &*placed;
  }
  return dragged ? nullptr : nearby.Find(point, nullptr, Nearby::NEAR);
}

std::string Input::ObjectAt(Vec point) const {
  const Placed* hit = Hit(point);
  return hit ? hit->object->name : "";
}

bool Input::IsDroppedOn(Name target, Name parent) const {
  const Object* object = scene_.Find(target);
  if (cancelled_ || !object || (!parent.empty() && !IsBelow(object, scene_.Find(parent)))) return false;
  const Placed* placed = FindPlaced(target);
  return placed && Contains(*placed, cursor_);
}

bool Input::Overlap(Name one, Name other, double beside) const {
  const Placed *first = FindPlaced(one), *second = FindPlaced(other);
  if (!first || !second) return false;
  const Rect area = AreaOf(*first->object);
  const Rect reach{area.x - beside, area.y - beside, area.w + 2 * beside, area.h + 2 * beside};
  const Corners a = CornersOf(reach, first->at);
  const Corners b = CornersOf(AreaOf(*second->object), second->at);
  return !IsApart(a, b) && !IsApart(b, a);
}

// --- Events

void Input::Fire(const std::string& name, On event) {
  // A copy, since the handler may replace itself or delete its object.
  const Action action = scene_.GetBinding(name, event).action;
  if (action) action();
}

void Input::UpdateHover() {
  const std::string now = ObjectAt(cursor_);
  if (now == hovered_) return;
  const std::string before = std::exchange(hovered_, now);
  const Action left = std::exchange(leave_, scene_.GetBinding(now, On::LEAVE).action);
  if (scene_.Exists(before)) {
    // What is dragged keeps its look until it is dropped.
    if (before != dragged_) Fire(before, On::LEAVE);
  } else if (left) {
    left();
  }
  if (!now.empty() && hovered_ == now) Fire(now, On::ENTER);
}

void Input::Update(double seconds) {
  since_press_ += seconds;
  cancelled_ = false;  // also after a handler that has failed
  UpdateHover();
}

void Input::Clear() {
  leave_ = {};
  hovered_.clear();
  pressed_on_.clear();
  dragged_.clear();
  field_.clear();
  on_typed = {};
}

// --- Dragging

void Input::StartDrag(Name name) {
  if (!dragged_.empty()) EndDrag();
  if (!scene_.Exists(name)) return;
  dragged_ = name;
  Fire(dragged_, On::DRAG_START);
}

void Input::EndDrag() {
  const std::string dropped = std::exchange(dragged_, {});
  if (!dropped.empty()) Fire(dropped, On::DROP);
}

void Input::CancelDrag() {
  pressed_on_.clear();  // or the next move would take it up again
  cancelled_ = true;
  EndDrag();
  cancelled_ = false;
}

std::string Input::Dragged() const { return dragged_; }
