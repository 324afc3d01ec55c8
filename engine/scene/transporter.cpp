#include "engine/scene/transporter.h"

#include <algorithm>

Transporter::Transporter(Scene& scene, Input& input, std::string top_layer)
    : scene_(scene), input_(input), top_layer_(std::move(top_layer)) {}

void Transporter::FlyToCursor(const std::string& object, double seconds, double scale, Action end) {
  Start({.object = object, .target = "", .seconds = seconds, .scale = scale, .end = std::move(end)});
}

void Transporter::FlyInto(const std::string& object, const std::string& target, double seconds, double scale,
                          Action end) {
  Start({.object = object, .target = target, .seconds = seconds, .scale = scale, .end = std::move(end)});
}

void Transporter::Start(Flight flight) {
  Stop(flight.object);
  if (const Object* object = scene_.Find(flight.object)) {
    flight.id = object->id;
    flight.from = scene_.PositionIn(flight.object);
    flight.scale_from = FieldScale(flight.object);
    for (const Track track : {Track::XY, Track::SCALE}) scene_.StopAnimation(flight.object, track);
    scene_.Attach(flight.object, top_layer_);
    Move(flight);
  }
  flights_.push_back(std::move(flight));
}

void Transporter::Stop(const std::string& object) {
  std::erase_if(flights_, [&](const Flight& flight) { return flight.object == object; });
}

bool Transporter::HasPendingEnds() const {
  return std::any_of(flights_.begin(), flights_.end(),
                     [](const Flight& flight) { return flight.end && !flight.arrived; });
}

double Transporter::FieldScale(Name object) const {
  return Length(scene_.ToField(object, {1, 0}) - scene_.ToField(object, {0, 0}));
}

void Transporter::Move(Flight& flight) {
  const bool to_cursor = flight.target.empty();
  const double time = flight.seconds > 0 ? std::min(1.0, flight.passed / flight.seconds) : 1;
  const double part = time * time * (3 - 2 * time);  // starts and lands softly
  const Vec to = to_cursor ? input_.Cursor() : scene_.PositionIn(flight.target);
  const double scale_to = to_cursor ? flight.scale : flight.scale * FieldScale(flight.target);
  const Vec at = scene_.FromField(top_layer_, flight.from + (to - flight.from) * part);
  const double scale = flight.scale_from + (scale_to - flight.scale_from) * part;
  scene_.Set(flight.object, {.x = at.x, .y = at.y, .scale = scale / FieldScale(top_layer_)});
}

void Transporter::Step(double seconds) {
  // An object that was deleted on its way takes its end action with it.
  std::erase_if(flights_, [this](const Flight& flight) {
    const Object* object = scene_.Find(flight.object);
    return flight.id && (!object || object->id != flight.id);
  });

  std::vector<Flight> landed;
  for (Flight& flight : flights_) {
    flight.passed += seconds;
    const bool gone = !flight.id || (!flight.target.empty() && !scene_.Exists(flight.target));
    if (!gone) Move(flight);
    if (flight.arrived || (!gone && flight.passed < flight.seconds)) continue;
    flight.arrived = true;
    landed.push_back(flight);
  }
  std::erase_if(flights_, [](const Flight& flight) {
    return flight.arrived && (!flight.target.empty() || !flight.id);
  });
  for (const Flight& flight : landed) {
    if (!flight.target.empty() && scene_.Exists(flight.object) && scene_.Exists(flight.target)) {
      scene_.Attach(flight.object, flight.target);
      scene_.Set(flight.object, {.x = 0, .y = 0, .scale = flight.scale});
    }
    if (flight.end) flight.end();
  }
}
