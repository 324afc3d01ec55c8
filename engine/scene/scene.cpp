/*
 * Holds the tree of named objects, changes it and flattens it into a drawing order. objects_ owns
 * the objects, while parents, children and layout nodes are plain pointers to them, so a single
 * object has to go through Remove, which cuts these links first. Touch marks a change in one
 * object; Rearrange drops the node list when the tree, a depth or merging may have changed. Layout
 * acts on both when it is next called, rebuilding the order or just the placements that are out of
 * date.
 */
#include "engine/scene/scene.h"

#include <algorithm>

#include "engine/drawing/pictures.h"
#include "engine/drawing/typesetter.h"
#include "engine/platform/strings.h"
#include "engine/scene/clock.h"
#include "engine/scene/properties.h"

namespace {

// What stands in for an object that is not there.
const Object NOTHING;

// `sway` is part of the position here, so the children move along with it.
Transform LocalTransform(const Object& object) {
  return Transform::Of({object.x + object.sway.x, object.y + object.sway.y}, {object.scale_x, object.scale_y},
                       object.ang);
}

// From the object's own space to the field.
Transform FieldTransform(const Object& object) {
  // The parent goes on the left, so that a point passes through the object's own transform first
  // and the topmost one last.
  Transform all = LocalTransform(object);
  for (const Object* above = object.parent; above; above = above->parent) all = LocalTransform(*above) * all;
  return all;
}

// Needs the node above to be placed already. Hiding an object stops the drawing of its subtree but
// not its input; `active` stops the input but not the drawing.
Placed Beneath(const Placed& above, const Object& object) {
  Placed placed{&object,
                above.at * LocalTransform(object),
                above.alp * object.alp,
                above.colour * object.colour,
                above.drawn && object.visible,
                above.takes_input && object.input && object.active,
                above.crop};
  if (object.crop) {
    // The crop is given in the object's own space and becomes a rectangle in the field. Under a
    // crop from above, what both share remains.
    const Rect crop = Around(placed.at, *object.crop);
    placed.crop = placed.crop ? Common(*placed.crop, crop) : crop;
  }
  return placed;
}

// Where the cuts of a picture lie when it is `length` long, from its middle.
std::vector<double> Stretch(const std::vector<double>& cuts, double length) {
  // A single cell stretches as a whole; for it the division below would be by zero (2 / 2 - 1).
  if (cuts.size() == 2) return {-length / 2, length / 2};
  double rest = length;  // for the cells that stretch
  for (std::size_t i = 1; i < cuts.size(); i += 2) rest -= cuts[i] - cuts[i - 1];
  // Cuts 0 10 90 100 at length 300 leave 300 - 10 - 10 = 280 for the one inner cell, so the places
  // are 0 10 290 300, then -150 -140 140 150 around the middle. When the fixed cells alone are
  // longer than `length`, the others shrink to 0 and the result is longer than asked.
  const double each = std::max(0.0, rest / (cuts.size() / 2 - 1));
  std::vector<double> places = {0};
  for (std::size_t i = 1; i < cuts.size(); ++i) {
    places.push_back(places.back() + (i % 2 ? cuts[i] - cuts[i - 1] : each));
  }
  const double middle = places.back() / 2;
  for (double& place : places) place -= middle;
  return places;
}

}  // namespace

// Needs an even number of cuts on both axes, at least two, as SetCuts checks. x runs fastest, so
// the first point is the top left and the last the bottom right, which Scene::Size relies on.
void Mesh::Fit(Vec size) {
  points.clear();
  for (const double y : Stretch(cut_y, size.y)) {
    for (const double x : Stretch(cut_x, size.x)) points.push_back({x, y});
  }
}

Scene::Scene(Pictures& pictures, Typesetter& typesetter, Strings& strings)
    : pictures_(pictures), typesetter_(typesetter), strings_(strings), clock_(std::make_unique<Clock>()) {
  // Makes the roots, which Layout dereferences without a test. Clear uses clock_, so that has to
  // exist by now.
  Clear();
}

// Defaulted here, where Clock is a complete type, as its unique_ptr needs for the deletion.
Scene::~Scene() = default;

// next_id_ is not reset, so ids from before do not come back. The objects go without being
// unlinked; the first Create then drops the node list that still points to them.
void Scene::Clear() {
  clock_->runs.clear();
  objects_.clear();
  level_paused_ = false;
  Create(LEVEL, Kind::GROUP);
  Create(INTERFACE, Kind::GROUP);
  // INTERFACE has to exist by now, since Create leaves an object without a parent when it cannot
  // find the one named.
  Create(INTERFACE_INTERNAL, Kind::GROUP, INTERFACE);
  Change(INTERFACE_INTERNAL)->merged = true;
  Rearrange();
}

// --- The tree

Object* Scene::Change(Name name) const {
  const auto found = objects_.find(name);
  return found == objects_.end() ? nullptr : found->second.get();
}

const Object* Scene::Find(Name name) const { return Change(name); }

Object* Scene::Find(Name name, const char* what, const Here& here) const {
  Object* object = Change(name);
  // An empty name gives null without a report.
  if (!object && on_missing && !name.empty()) on_missing(std::string(name), what, here);
  return object;
}

// Replacing an object takes its old subtree along. The parent is looked up after that, so one that
// went with the subtree counts as missing and no pointer to it is kept; the new object then stands
// outside the drawn tree.
void Scene::Create(std::string name, Kind kind, Name parent) {
  if (Object* old = Change(name)) Remove(*old);
  auto object = std::make_unique<Object>();
  object->name = name;
  object->kind = kind;
  object->id = next_id_++;
  if (Object* above = Change(parent)) {
    object->parent = above;
    above->children.push_back(object.get());
  }
  objects_[std::move(name)] = std::move(object);
  Rearrange();
}

// The object stays in objects_ with its subtree, so it can be attached again.
void Scene::Unlink(Object& object) {
  if (object.parent) std::erase(object.parent->children, &object);
  object.parent = nullptr;
  Rearrange();
}

// Takes the subtree along. Each child unlinks itself from the list, which is what ends the loop.
// `object` is destroyed at the end, so the caller must not use its reference afterwards.
void Scene::Remove(Object& object) {
  Unlink(object);
  while (!object.children.empty()) Remove(*object.children.back());
  clock_->Forget(object.id);
  // Looked up first and erased by iterator, since the name lives in the object that the erasure
  // destroys.
  objects_.erase(objects_.find(object.name));
}

void Scene::Delete(Name name, Here here) {
  if (Object* object = Find(name, "delete", here)) Remove(*object);
}

void Scene::Clone(Name name, const std::string& suffix, Name parent, Here here) {
  Object* original = Find(name, "clone", here);
  if (!original) return;
  // A missing parent is not reported; the copy then stands outside the drawn tree.
  CloneInto(*original, suffix, Change(parent));
  Rearrange();
}

Object& Scene::CloneInto(const Object& original, const std::string& suffix, Object* parent) {
  const std::string name = original.name + suffix;
  if (Object* old = Change(name)) Remove(*old);
  // Copies all fields, then replaces those that tie an object to its place. With the old id and
  // children, removing the copy would make the clock forget the original and take the original's
  // children away.
  auto copy = std::make_unique<Object>(original);
  copy->name = name;
  copy->id = next_id_++;
  copy->parent = parent;
  copy->children.clear();
  // What the scene data bound speaks of the object that carries it, so it is bound anew for the copy.
  for (auto& [event, binding] : copy->bindings) {
    // A binding made by code has no command and keeps the copied action.
    if (!binding.command.empty() && bind_command) binding.action = bind_command(binding.command, name);
  }
  Object& clone = *(objects_[name] = std::move(copy));
  if (parent) parent->children.push_back(&clone);
  const std::vector<Object*> children = original.children;
  for (const Object* child : children) {
    // When the parent is the original itself, the clone is already among these children and would
    // be copied into itself.
    if (child != &clone) CloneInto(*child, suffix, &clone);
  }
  return clone;
}

void Scene::Attach(Name name, Name parent, Here here) {
  Object* object = Find(name, "attach", here);
  Object* above = Find(parent, "attach to", here);
  if (!object || !above) return;
  for (const Object* o = above; o; o = o->parent) {
    if (o == object) return;  // nothing hangs below itself
  }
  // Unlink also drops the node list, so the next Layout sees the new link. Joining at the end puts
  // the object in front of siblings of equal z, even when the parent stays the same.
  Unlink(*object);
  object->parent = above;
  above->children.push_back(object);
}

void Scene::Detach(Name name, Here here) {
  if (Object* object = Find(name, "detach", here)) Unlink(*object);
}

std::string Scene::Parent(Name name) const {
  const Object* object = Find(name);
  return object && object->parent ? object->parent->name : "";
}

std::vector<std::string> Scene::Children(Name name) const {
  std::vector<std::string> names;
  if (const Object* object = Find(name)) {
    for (const Object* child : object->children) names.push_back(child->name);
  }
  return names;
}

// The climb starts at the object itself, so an object counts as below itself. A missing one gives
// false.
bool Scene::IsBelow(Name name, Name above) const {
  const Object* object = Find(name);
  while (object && object->name != above) object = object->parent;
  return object;
}

bool Scene::IsLive(Name name) const {
  const Object* object = Find(name);
  while (object && object->parent) object = object->parent;
  return object && (object->name == LEVEL || object->name == INTERFACE);
}

// One climb answers both questions: an inactive object on the way ends it, and the last one
// reached is the root. A detached subtree has another root, so it does not count.
bool Scene::Counts(const Object& object) const {
  const Object* top = &object;
  for (const Object* o = &object; o; o = o->parent) {
    if (!o->active) return false;
    top = o;
  }
  return top->name == INTERFACE || (top->name == LEVEL && !level_paused_);
}

// `visit` must not create or remove objects, as that would change the map under the loop.
void Scene::ForEach(const std::function<void(const Object&)>& visit) const {
  for (const auto& [name, object] : objects_) visit(*object);
}

// --- Properties

void Scene::Set(Name name, const Props& p, Here here) {
  Object* object = Find(name, "set", here);
  if (!object) return;
  Object& o = *object;
  // Setting what is already there is no change: the screen may go on resting.
  const auto take = [&](const auto& from, auto& to) {
    if (!from || to == *from) return false;
    to = *from;
    Touch(o);
    return true;
  };
  take(p.x, o.x);
  take(p.y, o.y);
  // A new depth can change the order, so the node list goes; the other values here leave the order
  // alone.
  if (take(p.z, o.z)) Rearrange();
  take(p.scale, o.scale_x);
  take(p.scale, o.scale_y);
  // Comes after `scale`, so that a single axis wins: scale 2 with scale_x 3 gives 3 and 2.
  take(p.scale_x, o.scale_x);
  take(p.scale_y, o.scale_y);
  take(p.ang, o.ang);
  take(p.alp, o.alp);
  take(p.colour, o.colour);
  take(p.visible, o.visible);
  take(p.active, o.active);
  take(p.input, o.input);
  take(p.area, o.area);
  take(p.picture, o.picture);
  take(p.frame, o.frame);
  take(p.anchor, o.anchor);
  take(p.offset, o.offset);
  take(p.crop, o.crop);
  take(p.sweep, o.sweep);
  take(p.additive, o.additive);
  take(p.candrag, o.candrag);
  take(p.canzoom, o.canzoom);
  if (p.text) {
    o.writing.key = *p.text;
    o.writing.literal.reset();
    Touch(o);
  }
  // Comes after the text, which clears the literal; when both are given, the literal stands and is
  // what Say returns.
  take(p.literal, o.writing.literal);
  take(p.param0, o.writing.params[0]);
  take(p.param1, o.writing.params[1]);
  take(p.param2, o.writing.params[2]);
  take(p.param3, o.writing.params[3]);
  take(p.param4, o.writing.params[4]);
  take(p.font, o.writing.font);
  take(p.size, o.writing.size);
  take(p.width, o.writing.width);
  take(p.spacing, o.writing.spacing);
  take(p.stretch, o.writing.stretch);
  take(p.outline, o.writing.outline);
  take(p.align, o.writing.align);
  take(p.story, o.story);
  take(p.effect, o.effect);
}

const Object& Scene::Get(Name name, Here here) const {
  const Object* object = Find(name, "get", here);
  return object ? *object : NOTHING;
}

Value Scene::Properties(Name name) const {
  const Object* object = Find(name);
  return object ? AllProperties(*object) : Value(nullptr);
}

void Scene::SetProperties(Name name, const Value& properties, Here here) {
  Object* object = Find(name, "set", here);
  if (!object || !properties.is_object()) return;
  for (const auto& [property, value] : properties.items()) {
    // A value that is no string goes in as its dumped text, the number 2.5 as "2.5". Entries that
    // cannot be read are passed over.
    SetProperty(*object, property, value.is_string() ? value.get<std::string>() : value.dump());
  }
  // The record may have held z or `merged`, so the order is dropped in any case.
  Rearrange();
  Touch(*object);
}

bool Scene::SetFromText(Name name, const std::string& property, const std::string& value) {
  Object* object = Change(name);
  if (!object) return false;
  // Marking before the write is enough, since nothing is placed anew until Layout is next called.
  Rearrange();
  Touch(*object);
  return SetProperty(*object, property, value);
}

void Scene::AddSequence(Name name, const std::string& sequence, Sequence part) {
  if (Object* object = Change(name)) object->sequences[sequence] = part;
}

void Scene::SetSource(Name name, const std::string& place) {
  if (Object* object = Change(name)) object->source = place;
}

Vec Scene::Size(Name name) const {
  const Object* object = Find(name);
  if (!object) return {};
  if (object->kind == Kind::TEXT || object->kind == Kind::FIELD) {
    return typesetter_.Measure(Say(*object), object->writing);
  }
  if (object->kind == Kind::GRID && !object->mesh.points.empty()) {
    // The first and last points are opposite corners in a mesh laid out by Fit. A grid without
    // points takes the size of its picture.
    return object->mesh.points.back() - object->mesh.points.front();
  }
  return object->picture.empty() ? Vec{} : pictures_.Size(object->picture);
}

std::string Scene::Say(const Object& object) const {
  const Writing& writing = object.writing;
  // A literal wins even when it is empty.
  if (writing.literal) return *writing.literal;
  return writing.key.empty() ? "" : strings_.Fill(strings_.Get(writing.key), writing.params);
}

Value& Scene::Data(Name name) {
  static thread_local Value nothing;
  Object* object = Change(name);
  if (object) return object->data;
  // The scratch record is emptied on each such call, so what is written for a missing object is
  // lost and cannot turn up for the next one.
  return nothing = EmptyRecord();
}

void Scene::SetMesh(Name name, std::vector<Vec> points) {
  if (Object* object = Change(name)) {
    object->mesh.points = std::move(points);
    Touch(*object);
  }
}

// --- Places

Vec Scene::ToField(Name space, Vec point) const {
  const Object* object = Find(space);
  // An empty or unknown space stands for the field itself, so the point comes back unchanged.
  return object ? FieldTransform(*object)(point) : point;
}

Vec Scene::FromField(Name space, Vec point) const {
  const Object* object = Find(space);
  return object ? FieldTransform(*object).Inverse()(point) : point;
}

// Sends the object's origin out to the field and from there into `space`.
Vec Scene::PositionIn(Name name, Name space) const { return FromField(space, ToField(name, {0, 0})); }

// --- Input bindings

void Scene::Bind(Name name, On event, Action action, Here here) {
  // The empty command tells CloneInto to keep the action as it is.
  Bind(name, event, Binding{std::move(action), {}}, here);
}

void Scene::Bind(Name name, On event, Binding binding, Here here) {
  Object* object = Find(name, "bind", here);
  if (!object) return;
  if (binding) {
    object->bindings[event] = std::move(binding);
  } else {
    object->bindings.erase(event);
  }
  // Raises the version without marking an object: whoever watches Version sees a change, but no
  // placement is worked out again.
  Touch();
}

Binding Scene::GetBinding(Name name, On event) const {
  const Object* object = Find(name);
  // Without an object the iterator is a mere placeholder, and the test of `object` below keeps it
  // from being compared.
  const auto found = object ? object->bindings.find(event) : std::map<On, Binding>::const_iterator();
  return object && found != object->bindings.end() ? found->second : Binding{};
}

// --- Drawing order

std::span<const Placed> Scene::Layout() const {
  if (nodes_.empty()) {
    drawn_ = 0;
    // The level is arranged first and so lies behind the interface.
    for (const char* root : {LEVEL, INTERFACE}) Arrange(*Find(root), -1);
    int places = drawn_;
    for (Node& node : nodes_) {
      // Arrange gives merged groups no place. They go after the drawn ones, where their children
      // can still find a placement to build on, and the returned span ends before them.
      if (node.place < 0) node.place = places++;
    }
    layout_.resize(places);
    // version_ starts at 1 and grows, so 0 cannot match it: the block below runs and places every
    // node.
    layout_version_ = 0;
  }
  if (layout_version_ != version_) {
    const Placed field{nullptr, {}, 1, {}, true, true, {}};
    for (Node& node : nodes_) {
      // The node above stands earlier in the list, so its flag and placement are already up to
      // date and a change reaches the whole subtree in one pass.
      node.moved = layout_version_ == 0 || node.object->changed > layout_version_ ||
                   (node.above >= 0 && nodes_[node.above].moved);
      if (!node.moved) continue;
      layout_[node.place] = Beneath(node.above < 0 ? field : layout_[nodes_[node.above].place], *node.object);
    }
    layout_version_ = version_;
  }
  // The span points into layout_, so it holds until a later call rewrites that.
  return {layout_.data(), std::size_t(drawn_)};
}

// Appends the subtree to nodes_ and hands out places from back to front. Take P with children A (z
// -1), B (z 0) and a merged M holding C (z 5): the nodes are listed as P M A B C, the places run A
// 0, P 1, B 2, C 3, and Layout then gives M 4.
void Scene::Arrange(const Object& object, int above) const {
  // An index and not a reference, since the recursion grows nodes_ and may move its contents.
  const int self = int(nodes_.size());
  nodes_.push_back({&object, above});
  // The children with the node above each, since those of a merged child count as siblings of it.
  std::vector<std::pair<const Object*, int>> children;
  for (const Object* child : object.children) {
    if (child->merged) {
      // The merged child is pushed right after this loop, so the present size is its index. Its
      // own z plays no part in the sorting, but its children are still placed through its
      // transform.
      for (const Object* inner : child->children) children.push_back({inner, int(nodes_.size())});
      nodes_.push_back({child, self});
    } else {
      children.push_back({child, self});
    }
  }
  // Stable, so that equal depths keep the order of attachment.
  std::ranges::stable_sort(children, {}, [](const auto& child) { return child.first->z; });

  auto next = children.begin();
  // Children with a depth below 0 go behind the object itself, those at 0 or above in front of it.
  for (; next != children.end() && next->first->z < 0; ++next) Arrange(*next->first, next->second);
  nodes_[self].place = drawn_++;
  for (; next != children.end(); ++next) Arrange(*next->first, next->second);
}
