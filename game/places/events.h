// Every step of play is a named event. Whatever has to follow one registers a handler for it, which runs at once
// ("instant"), or waits until the place that it changes is on screen: a room, a zone, a scene, an item's panel. A level load
// queues the handlers of all past events again, so they bring about the state that the events done so far imply.
#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/scene/scene.h"

class Level;

class Events {
 public:
  static constexpr const char* INSTANT = "instant";

  explicit Events(Level& level) : level_(level) {}

  void AddSubscriber(const std::string& event, Action handler, const std::string& room = INSTANT);
  // Queues the event's handlers that do not wait yet; runs none.
  void AddSubscribersToQueue(const std::string& event);
  // Queues the event's handlers, then runs those that are due: for the open zones from the bottom up and the room
  // on screen, or only for the room given; the instant ones in any case.
  void CallEventHandler(const std::string& event);
  void CallEventHandler(const std::string& event, const std::string& room);
  // Runs what waits for the place that is being entered.
  void CallRoomEventHandlers(const std::string& room);

 private:
  struct Subscriber {
    std::string room;
    Action handler;
  };
  Level& level_;
  std::unordered_map<std::string, std::vector<std::shared_ptr<Subscriber>>> subscribers_;
  std::vector<std::shared_ptr<Subscriber>> queue_;
};
