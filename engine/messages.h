// The message bus: named messages with a record, and questions that bring one back. Delivery is at once and may
// nest; subscriptions may come and go during it.
#pragma once

#include <functional>
#include <list>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/value.h"

class Messages {
 public:
  using Handler = std::function<void(const Value& record)>;
  using Answer = std::function<Value(const Value& record)>;

  void Send(const std::string& message, const Value& record = EmptyRecord());
  // Null when nobody answers.
  Value Ask(const std::string& question, const Value& record = EmptyRecord());

  // Hears every message before it is delivered.
  Handler on_send_any;  // {name, record}

 private:
  friend class Subscriptions;
  struct Entry {
    Handler handler;
    Answer answer;
    bool ended = false;
  };
  std::map<std::string, std::vector<std::shared_ptr<Entry>>> entries_;
};

// What one owner hears. It ends with the owner; a second handler for the same message takes the first one's place.
class Subscriptions {
 public:
  explicit Subscriptions(Messages& messages) : messages_(messages) {}
  ~Subscriptions();
  Subscriptions(const Subscriptions&) = delete;

  void On(const std::string& message, Messages::Handler handler);
  void Answer(const std::string& question, Messages::Answer answer);
  void End(const std::string& message);
  void EndAll();

 private:
  void Add(const std::string& message, std::shared_ptr<Messages::Entry> entry);
  Messages& messages_;
  std::map<std::string, std::shared_ptr<Messages::Entry>> own_;
};
