/*
 * Keeps the energy balance and the player's answers in the "phone" record of the settings, and
 * stands in for a server by queueing replies. Step drives both: it sends what was queued since the
 * last call, then turns the time that has passed into energy. Changes of the balance by spending,
 * setting or refilling go through KeepEnergy, which stores them and announces them.
 */
#include "engine/platform/phone.h"

#include <algorithm>
#include <cmath>

#include "engine/platform/config.h"
#include "engine/platform/device.h"

constexpr int STEP_COST = 10;

// Members are set in the order of their declaration. Kept reads settings_, so energy_ and since_
// must stay declared after it.
Phone::Phone(const Config& config, Device& device, Messages& messages, Value& settings)
    : config_(config),
      device_(device),
      messages_(messages),
      settings_(settings),
      subscriptions_(messages),
      energy_(std::clamp(Read(Kept(), "energy", MAX_ENERGY), 0, MAX_ENERGY)),
      since_(Read(Kept(), "energy_since", device.clock())) {
  versions["game"] = config.Get("version");
  // There is no server to wait for: whoever asks hears at once that all is well.
  subscriptions_.On("Event_Menu_LoadingComplete",
                    [this](const Value&) { AnswerLater("Event_Application_LoadingComplete"); });
  subscriptions_.On("Command_Application_InternetReconnect",
                    [this](const Value&) { AnswerLater("Event_Application_InternetConnectionRestored"); });
}

void Phone::Step() {
  // The queue is emptied before the first message goes out. A listener that asks again adds to the
  // new queue and is answered in the next Step, without disturbing this loop.
  for (const auto& [message, record] : std::exchange(answers_, {})) messages_.Send(message, record);
  if (device_.edition.free_to_play) Refill();
}

// Never within the question itself, since the asker may not be ready to hear.
void Phone::AnswerLater(const std::string& message, Value record) {
  // Without a connection the question is dropped, not kept until the connection returns.
  if (online) answers_.emplace_back(message, std::move(record));
}

Value& Phone::Kept() const {
  Value& kept = settings_["phone"];
  // A missing or malformed record is replaced at once, so that callers can read and write its
  // fields without a check.
  if (!kept.is_object()) kept = EmptyRecord();
  return kept;
}

void Phone::LogEvent(const std::string& event, const Value& record) {
  if (on_event) on_event(event, record);
}

void Phone::LogOnPhone(const std::string& event, const Value& record) {
  if (device_.IsPhone()) LogEvent(event, record);
}

void Phone::UpdateNotifications(const Value& record) {
  if (on_notifications) on_notifications(record);
}

std::string Phone::EnergyKind() const { return device_.edition.free_to_play ? energy_kind : "none"; }

int Phone::EnergyCost(const std::string& kind) const {
  if (!device_.edition.free_to_play) return 0;
  const auto found = energy_costs.find(kind);
  return found == energy_costs.end() ? STEP_COST : found->second;
}

double Phone::SecondsToEnergy() const {
  // With since_ at 100 and the clock at 105, 7 seconds are left. The result stops at 0 when a unit
  // is due but Step has not added it yet.
  return energy_ == MAX_ENERGY ? -1 : std::max(0.0, since_ + SECONDS_PER_ENERGY - device_.clock());
}

bool Phone::CheckEnergy(const std::string& kind, const std::string& action, const std::string& place,
                        bool only_ask) {
  const int cost = EnergyCost(kind);
  const bool allowed = energy_ >= cost;
  if (on_check) {
    on_check(
        {{"kind", kind}, {"action", action}, {"place", place}, {"only_ask", only_ask}, {"allowed", allowed}});
  }
  // since_ is left alone, so the seconds already waited still count toward the next unit.
  // SetEnergy, in contrast, starts them anew.
  if (allowed && !only_ask && cost > 0) {
    energy_ -= cost;
    KeepEnergy();
  }
  return allowed;
}

void Phone::SetEnergy(int energy) {
  energy_ = std::clamp(energy, 0, MAX_ENERGY);
  since_ = device_.clock();
  KeepEnergy();
}

void Phone::Refill() {
  const double now = device_.clock();
  since_ = std::min(since_, now);  // the clock may have been set back
  // Only whole units count: 30 seconds make 2, and since_ moves on by 24, so that the other 6 are
  // not lost. The limit is applied before the conversion to int, so a long absence cannot overflow
  // it.
  const int units = std::min((now - since_) / SECONDS_PER_ENERGY, double(MAX_ENERGY - energy_));
  // At a full balance the wait starts over each time, or idle time would be saved up and pay back
  // the next cost at once.
  since_ = energy_ + units == MAX_ENERGY ? now : since_ + units * SECONDS_PER_ENERGY;
  if (units == 0) return;
  energy_ += units;
  KeepEnergy();
}

void Phone::SetReserve(int energy) {
  reserve_ = energy;
  // With a balance of 90 and a reserve of 10 the settings hold 100, so a program that ends now
  // starts again with the reserve returned.
  Kept()["energy"] = WithReserve();
}

void Phone::ReturnReserve() {
  energy_ = WithReserve();
  reserve_ = 0;
}

int Phone::WithReserve() const { return std::min(energy_ + reserve_, MAX_ENERGY); }

void Phone::KeepEnergy() {
  Kept()["energy"] = WithReserve();
  Kept()["energy_since"] = since_;
  messages_.Send("Event_EnergyUpdate");
}

bool Phone::HasConsent() const { return Read(Kept(), "consent", !device_.IsPhone()); }

void Phone::SetConsent(bool given) { Kept()["consent"] = given; }

int Phone::TutorialStep() const { return Read(Kept(), "tutorial_step", 0); }

void Phone::FinishTutorialStep(int step) { Kept()["tutorial_step"] = step; }

void Phone::DeletePersonalData() {
  Kept().clear();
  // Written out as false, because on a computer a missing answer counts as consent. KeepEnergy
  // then puts the balance back into the emptied record.
  SetConsent(false);
  KeepEnergy();
}

void Phone::SignIn(const std::string& route) {
  AnswerLater("Event_Sign_CallBackInfo", {{"result", "error"}, {"source", route}});
}

bool Phone::WasAskedToNotify() const { return Read(Kept(), "asked_to_notify", false); }

void Phone::AskToNotify() { Kept()["asked_to_notify"] = true; }

bool Phone::OpenPage(const std::string& page) { return device_.OpenAddress(config_.Get("pages." + page)); }
