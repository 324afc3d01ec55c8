#include "engine/transporter.h"

#include <algorithm>

namespace {

constexpr double TO_INVENTORY_SECONDS = 0.5;
constexpr double TO_CURSOR_SECONDS = 0.1;
constexpr double BACK_SECONDS = 0.2;

}  // namespace

Transporter::Transporter(Scene& scene, Input& input, std::string top_layer)
    : scene_(scene), input_(input), top_layer_(std::move(top_layer)) {}

void Transporter::Start(Flight flight) {
  Stop(flight.object);
  flight.from = scene_.PositionIn(flight.object);
  // What flies lies above the whole interface, where it seemed to be.
  scene_.Attach(flight.object, top_layer_);
  const Vec at = scene_.FromField(top_layer_, flight.from);
  scene_.Set(flight.object, {.x = at.x, .y = at.y});
  flights_.push_back(std::move(flight));
}

void Transporter::FlyToInventory(const std::string& object, const std::string& target, bool grow, Action end) {
  const double scale = scene_.Get(object).scale_x;
  Start({object, target, Way::TO_INVENTORY, {}, scale, scale, 0, TO_INVENTORY_SECONDS, grow, false, std::move(end)});
}

void Transporter::FlyToCursor(const std::string& object, Action end) {
  const double scale = scene_.Get(object).scale_x;
  Start({object, "", Way::TO_CURSOR, {}, scale, scale, 0, TO_CURSOR_SECONDS, false, false, std::move(end)});
}

void Transporter::FlyBack(const std::string& object, const std::string& target, double scale, Action end) {
  const double from = scene_.Get(object).scale_x;
  Start({object, target, Way::BACK, {}, from, scale, 0, BACK_SECONDS, false, false, std::move(end)});
}

void Transporter::Stop(const std::string& object) {
  std::erase_if(flights_, [&](const Flight& flight) { return flight.object == object; });
}

void Transporter::Step(double seconds) {
  std::vector<Flight> landed;
  for (Flight& flight : flights_) {
    flight.passed += seconds;
    const double part = std::min(1.0, flight.passed / flight.seconds);
    // A target that is gone is reached at once, so that whoever waits for the landing goes on.
    const Vec to = flight.way == Way::TO_CURSOR ? input_.Cursor() : scene_.PositionIn(flight.target);
    const Vec now = scene_.FromField(top_layer_, flight.from + (to - flight.from) * part);
    scene_.Set(flight.object,
               {.x = now.x, .y = now.y,
                .scale = flight.scale_from + (flight.scale_to - flight.scale_from) * part});
    if (flight.grow) scene_.Set(flight.target, {.scale = part});
    if (part >= 1 && !flight.arrived) {
      flight.arrived = true;
      landed.push_back(flight);
    }
  }
  std::erase_if(flights_, [](const Flight& flight) { return flight.arrived && flight.way != Way::TO_CURSOR; });
  for (const Flight& flight : landed) {
    if (flight.way == Way::BACK) {
      scene_.Attach(flight.object, flight.target);
      scene_.Set(flight.object, {.x = 0, .y = 0});
    }
    if (flight.end) flight.end();
  }
}
