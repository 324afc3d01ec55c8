/*
 * Works out the next clicks that bring the player nearer to a place, without clicking anything
 * itself. ClicksTowards deals with panels and zones and leaves the other places to TowardsModule,
 * which searches a route, tries the map and falls back on the first gate. The two call each other
 * when the place that holds a gate has to be reached first. An answer covers only the next move
 * and depends on what is in front, so it has to be asked for again after each move.
 */
#include "game/content/ways.h"

#include <algorithm>

#include "game/content/director.h"
#include "game/content/place.h"
#include "game/interface/reading.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/module.h"
#include "game/places/navigation.h"
#include "game/places/room.h"

namespace {

using Clicks = std::vector<std::string>;
using Route = std::vector<const Director::Way*>;

constexpr const char* MAP_BUTTON = "obj_int_button_map_button";

bool Is(const std::string& place, const char* kind) { return GetObjectPrefix(place) == kind; }

// The shortest over open ways, from the room, scene or mini-game on the screen.
Route RouteTo(Level& level, const std::string& goal) {
  // The map also serves as the list of places already visited, and reached is the queue. Places
  // are taken in the order they were found, so the first route to each is a shortest one.
  std::map<std::string, Route> routes = {{level.room.GetCurrent(), {}}};
  std::vector<std::string> reached = {level.room.GetCurrent()};
  // Goes by index because the vector grows inside the loop.
  for (std::size_t i = 0; i < reached.size() && !routes.contains(goal); ++i) {
    for (const Director::Way& way : level.director.ways) {
      if (way.from->module != reached[i] || routes.contains(way.to) || !way.open(level)) continue;
      (routes[way.to] = routes[reached[i]]).push_back(&way);
      reached.push_back(way.to);
    }
  }
  // Empty when the goal was not reached, and also when it is the current room.
  return routes[goal];
}

Clicks ByMap(Level& level, const std::string& room) {
  const Place* place = level.director.Find(room);
  const std::string marker = "obj_map_place_marker_" + GetObjectName(room);
  const bool is_offered =
      level.scene.Exists(marker) && level.director.CanTravelTo(room) && !place->map_lock(level);
  // The map has to be opened before its marker can be clicked, hence the order.
  return is_offered && CanPress(level, MAP_BUTTON) ? Clicks{MAP_BUTTON, marker} : Clicks{};
}

Clicks TowardsModule(Level& level, const std::string& module, std::size_t map_from) {
  const Route route = RouteTo(level, module);
  if (route.empty()) return {};
  const Director::Way& first = *route.front();
  // Tries the farthest room first, so that the map saves the most steps. With a gate, a route of 5
  // ways and map_from 3, it tries ways 5, 4 and 3; without a gate it goes on down to 1.
  for (std::size_t ways = route.size(); ways >= (first.gate.empty() ? 1 : map_from); --ways) {
    if (Clicks clicks = ByMap(level, route[ways - 1]->to); !clicks.empty()) return clicks;
  }
  if (first.gate.empty()) return {};
  // The gate can be clicked only with its own place in front; otherwise the way to that place
  // comes first.
  const bool is_there = level.navigation.PlaceInFront() == first.from->name;
  return is_there ? Clicks{first.gate} : ClicksTowards(level, first.from->name, map_from);
}

}  // namespace

std::string PlaceOf(const HintRecord& step) {
  if (step.zz.empty()) return step.room;
  return Is(step.zz, "deploy") ? GetObjectName(step.zz) : step.zz;
}

Clicks ClicksTowards(Level& level, const std::string& place, std::size_t map_from) {
  const std::string front = level.navigation.PlaceInFront(), room = level.room.GetCurrent();
  // An open panel is closed before anything else is considered.
  if (Is(front, "inv")) return {"spr_int_deploy_inv_close"};

  const Clicks close_zone = {"obj_int_frame_subroom_button_" + front};
  // The place lies below what is in front, so one layer is closed at a time.
  if (place == room || std::ranges::count(level.navigation.GetListSubRoom(), place) > 0) return close_zone;
  if (Is(place, "inv")) {
    // Searches and puzzles have something else in the place of the bar.
    if (Is(front, "zz")) return close_zone;
    if (Is(room, "rm")) return {place};
    // Without a bar here, the player first heads for the exit room of the module.
    return TowardsModule(level, level.FindModule(room)->exitroom, map_from);
  }
  if (!Is(place, "zz")) return TowardsModule(level, place, map_from);
  const Place* zone = level.director.Find(place);
  if (!zone) return {};
  // For a zone inside another zone this repeats with the outer one, until a place is reached whose
  // gate can be clicked.
  return front == zone->from->name ? Clicks{zone->gate} : ClicksTowards(level, zone->from->name, map_from);
}
