#include "engine/scene/carry.h"

#include <algorithm>
#include <memory>

namespace {

constexpr double WAY_BACK_SECONDS = 0.25;

// Lives as long as the bindings of the object that is pressed.
class Carried : public std::enable_shared_from_this<Carried> {
 public:
  Carried(Scene& scene, Input& input, Carrying how) : scene_(scene), input_(input), how_(std::move(how)) {}

  void Take() {
    // What is caught on its way back still belongs where it was going.
    const bool is_caught = std::exchange(goes_back_, false) && scene_.IsAnimated(how_.moves, Track::XY);
    scene_.StopAnimation(how_.moves, Track::XY);
    if (!is_caught) {
      home_ = Position();
      Lift();
    }
    grip_ = Pointer() - Position();
    if (how_.on_take) how_.on_take();
  }

  void Move() {
    const Vec now = Position(), wanted = AlongAxis(Pointer() - grip_);
    Vec to = wanted;
    if (const auto& bounds = how_.bounds) {
      to = AlongAxis({std::clamp(to.x, bounds->x, bounds->x + bounds->w),
                      std::clamp(to.y, bounds->y, bounds->y + bounds->h)});
    }
    if (how_.stops_short && to != wanted) to = now;
    if (how_.slips) grip_ = Pointer() - to;
    if (to == now) return;
    scene_.Set(how_.moves, {.x = to.x, .y = to.y});
    if (how_.on_move) how_.on_move();
  }

  void Drop() {
    // First, so that whoever keeps it has the last word on its depth.
    PutDown();
    if (!how_.on_drop || how_.on_drop() || !scene_.Exists(how_.moves)) return;
    Lift();
    goes_back_ = true;
    scene_.Animate(how_.moves, Track::XY, {{WAY_BACK_SECONDS, home_, Curve::EASE_OUT}},
                   [self = shared_from_this()] { self->Land(); });
  }

 private:
  void Land() {
    goes_back_ = false;
    PutDown();
    if (how_.on_back) how_.on_back();
  }

  void Lift() {
    if (!how_.lifted) return;
    double top = depth_ = scene_.Get(how_.moves).z;
    for (const std::string& sibling : scene_.Children(scene_.Parent(how_.moves))) {
      top = std::max(top, scene_.Get(sibling).z);
    }
    scene_.Set(how_.moves, {.z = top + 1});
  }

  void PutDown() {
    if (how_.lifted) scene_.Set(how_.moves, {.z = depth_});
  }

  Vec AlongAxis(Vec to) const {
    const Vec now = Position();
    return {how_.axis == Axis::Y ? now.x : to.x, how_.axis == Axis::X ? now.y : to.y};
  }

  // Both in the space of the parent.
  Vec Pointer() const { return scene_.FromField(scene_.Parent(how_.moves), input_.Cursor()); }
  Vec Position() const {
    const Object& object = scene_.Get(how_.moves);
    return {object.x, object.y};
  }

  Scene& scene_;
  Input& input_;
  const Carrying how_;
  Vec home_, grip_;
  double depth_ = 0;
  bool goes_back_ = false;
};

}  // namespace

void Carry(Scene& scene, Input& input, const std::string& object, Carrying carrying, Here here) {
  if (carrying.moves.empty()) carrying.moves = object;
  const auto carried = std::make_shared<Carried>(scene, input, std::move(carrying));
  const auto bind = [&](On event, Action action) { scene.Bind(object, event, std::move(action), here); };
  bind(On::PRESS, [&input, object] { input.StartDrag(object); });
  bind(On::DRAG_START, [carried] { carried->Take(); });
  bind(On::DRAG, [carried] { carried->Move(); });
  bind(On::DROP, [&scene, object, carried] {
    // What is dragged is never left; if it stays under the pointer, it is entered anew.
    if (const Binding leave = scene.GetBinding(object, On::LEAVE)) leave.action();
    carried->Drop();
  });
}
