#include "engine/messages.h"

#include <algorithm>

void Messages::Send(const std::string& message, const Value& record) {
  if (on_send_any) on_send_any({{"name", message}, {"record", record}});
  const auto found = entries_.find(message);
  if (found == entries_.end()) return;
  // A copy, since handlers may subscribe and unsubscribe; who ended meanwhile hears nothing any more.
  const auto entries = found->second;
  for (const auto& entry : entries) {
    if (!entry->ended && entry->handler) entry->handler(record);
  }
}

Value Messages::Ask(const std::string& question, const Value& record) {
  const auto found = entries_.find(question);
  if (found == entries_.end()) return nullptr;
  const auto entries = found->second;
  for (const auto& entry : entries) {
    if (!entry->ended && entry->answer) return entry->answer(record);
  }
  return nullptr;
}

Subscriptions::~Subscriptions() { EndAll(); }

void Subscriptions::On(const std::string& message, Messages::Handler handler) {
  Add(message, std::make_shared<Messages::Entry>(Messages::Entry{std::move(handler), {}, false}));
}

void Subscriptions::Answer(const std::string& question, Messages::Answer answer) {
  Add(question, std::make_shared<Messages::Entry>(Messages::Entry{{}, std::move(answer), false}));
}

void Subscriptions::Add(const std::string& message, std::shared_ptr<Messages::Entry> entry) {
  End(message);
  own_[message] = entry;
  messages_.entries_[message].push_back(std::move(entry));
}

void Subscriptions::End(const std::string& message) {
  const auto found = own_.find(message);
  if (found == own_.end()) return;
  found->second->ended = true;
  std::erase(messages_.entries_[message], found->second);
  own_.erase(found);
}

void Subscriptions::EndAll() {
  while (!own_.empty()) End(std::string(own_.begin()->first));
}
