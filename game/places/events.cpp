#include "game/places/events.h"

#include <algorithm>

#include "game/level.h"
#include "game/places/navigation.h"
#include "game/places/room.h"

void Events::AddSubscriber(const std::string& event, Action handler, const std::string& room) {
  if (handler)
    subscribers_[event].push_back(std::make_shared<Subscriber>(Subscriber{room, std::move(handler)}));
}

void Events::AddSubscribersToQueue(const std::string& event) {
  const auto found = subscribers_.find(event);
  if (found == subscribers_.end()) return;
  for (const auto& subscriber : found->second) {
    if (std::find(queue_.begin(), queue_.end(), subscriber) == queue_.end()) queue_.push_back(subscriber);
  }
}

void Events::CallEventHandler(const std::string& event) {
  AddSubscribersToQueue(event);
  const std::string room = level_.room.GetCurrent();
  const std::vector<std::string> zones = level_.navigation.GetListSubRoom();
  for (const std::string& zone : zones) CallRoomEventHandlers(zone);
  CallRoomEventHandlers(room);
}

void Events::CallEventHandler(const std::string& event, const std::string& room) {
  AddSubscribersToQueue(event);
  CallRoomEventHandlers(room);
}

void Events::CallRoomEventHandlers(const std::string& room) {
  // The queue is read anew at every step, since a handler may queue and run events itself.
  for (std::size_t next = 0; next < queue_.size();) {
    if (queue_[next]->room != room && queue_[next]->room != INSTANT) {
      ++next;
      continue;
    }
    const auto due = queue_[next];
    queue_.erase(queue_.begin() + next);
    due->handler();
  }
}
