#include "game/phone/notifications.h"

#include <cmath>
#include <sstream>

#include "engine/engine.h"

namespace {

constexpr double HOUR = 3600, DAY = 24 * HOUR;
constexpr double EVENING = 19 * HOUR;  // when players have time

double TimeOfDay(const Device& device) {
  double hours, minutes, seconds;
  std::istringstream(device.LocalTime("%H %M %S")) >> hours >> minutes >> seconds;
  return hours * HOUR + minutes * 60 + seconds;
}

// From a time, counted since midnight, to the next evening.
double UntilEvening(double time) {
  const double rest = EVENING - std::fmod(time, DAY);
  return rest < 0 ? rest + DAY : rest;
}

double SecondsToFullEnergy(const Phone& phone) {
  const int missing = Phone::MAX_ENERGY - phone.Energy();
  return missing <= 0 ? 0 : (missing - 1) * Phone::SECONDS_PER_ENERGY + phone.SecondsToEnergy();
}

}  // namespace

Value GetNotifications(const Engine& engine) {
  const Phone& phone = engine.phone;
  const double now = TimeOfDay(engine.device);
  Value events = Value::array();
  const auto add = [&](const std::string& type, double time) {
    events.push_back({{"type", type}, {"time", std::int64_t(std::ceil(time))}, {"header", type}});
  };

  const std::string kind = phone.EnergyKind();
  const double full = SecondsToFullEnergy(phone);
  if (kind == "energy" && full > 0) {
    add("energy_restore", full);
    for (const int hours : {4, 8})
      add("energy_restore_" + std::to_string(hours) + "hours", full + hours * HOUR);
  }
  const double free = phone.seconds_to_free_energy;
  if (const double time = free + UntilEvening(now + free); kind != "none" && time > 0)
    add("free_" + kind, time);
  for (const int days : {3, 6, 9, 30, 60, 90}) {
    add("absence_game_" + std::to_string(days), days * DAY + UntilEvening(now));
  }
  return events;
}
