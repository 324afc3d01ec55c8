#include "game/player/older_saves.h"

#include <algorithm>
#include <functional>
#include <map>
#include <string>
#include <vector>

namespace {

// --- Puzzles that kept all they had in the field "state" of their event. Each makes today's fields of it.

using Fields = std::function<Value(const Value& state)>;

// One of them has a field of that name today, a list.
const Fields SAME = [](const Value& state) { return state.is_object() ? state : Value{{"state", state}}; };
Fields As(const char* field) {
  return [field](const Value& state) { return Value{{field, state}}; };
}

Value Flags(int count, const std::function<bool(int number)>& is_set) {
  Value flags;
  for (int number = 1; number <= count; ++number) flags.push_back(is_set(number));
  return flags;
}
Value FlagsOf(const std::vector<int>& numbers, int count) {
  return Flags(count, [&](int number) { return std::ranges::count(numbers, number) > 0; });
}

// The anchor was left out.
Value Net(const Value& knots) {
  Value holes = {0};
  holes.insert(holes.end(), knots.begin(), knots.end());
  return {{"knot_hole", holes}};
}

Value Shots(const Value& state) {
  Value bottles;
  for (const bool hit : FlagsOf(state.at("bottles"), 14)) bottles.push_back(int(hit));
  return {{"bottle", bottles}, {"points", state.at("misses")}};
}

// The things that lie in a picture were only counted.
Value Memories(Value state) {
  for (const char* tasks : {"first_tasks", "second_tasks"})
    state[tasks] = Flags(6, [placed = Read(state, tasks, 0)](int number) { return number <= placed; });
  return state;
}

// The acts were numbered, and the pieces on the stage listed from the back to the front.
Value Theatre(const Value& state) {
  const int act = state.at("act");
  const std::vector<int> order = state.at("decors");
  Value decors;
  for (int piece = 1; piece <= 9; ++piece) {
    const auto found = std::ranges::find(order, piece);
    decors.push_back({{"layer", found == order.end() ? 0 : found - order.begin() + 1}});
  }
  return {{"CurrentScene", std::clamp(act, 1, 2)},
          {"IsNowMG", act == 0},
          {"LoverRopeParams", {{"pos_y", state.at("rope")}}},
          {"Decors", decors}};
}

// Each hour was only lit or not.
Value Hours(const Value& lit) {
  Value hours;
  for (int hour = 1; hour <= std::ssize(lit); ++hour)
    hours["sctr" + std::to_string(hour)] = {
        {"id", hour}, {"is_choosed", lit[hour - 1]}, {"is_active", false}};
  return hours;
}

// 0 stood for the last picture.
Value Rolls(Value state) {
  for (Value& picture : state) {
    if (picture == 0) picture = 4;
  }
  return {{"state", state}};
}

const std::map<std::string, Fields> PUZZLES = {
    {"win_animals", SAME},
    {"win_boardgame", SAME},
    {"win_cards",
     [](const Value& up) {
       return Value{{"mmg_cards_state", FlagsOf(up, 12)}};
     }},
    {"win_childhoodmemories", Memories},
    {"win_energy",
     [](const Value& state) {
       return Value{{"mmg_eyes_closed", state.at("closed")}};
     }},
    {"win_finalgame", SAME},
    {"win_findway", SAME},
    {"win_ho_inshaft", As("diary_found")},
    {"win_leftthings", As("leftthings_gotten")},
    {"win_mannequininaloop", As("count")},
    {"win_memoriesdeath", Theatre},
    {"win_monsters", SAME},
    {"win_mosaic", SAME},
    {"win_moviescene", SAME},
    {"win_mysteriousphoto", As("letters_found")},
    {"win_net", Net},
    {"win_newspaper", As("found")},
    {"win_paint", As("paints")},
    {"win_pyramid", As("mmg_pyramid_coin_to_hole")},
    {"win_release", As("weights")},
    {"win_shots", Shots},
    {"win_stainedglass", SAME},
    {"win_vintagecase_mmg", Rolls},
    {"win_window", As("value")},
};

void ConvertPuzzle(Value& entry, const Fields& fields) {
  if (!entry.contains("state")) return;
  const Value state = entry["state"];
  entry.erase("state");
  try {
    entry.update(fields(state));
  } catch (const Value::exception&) {  // it begins anew
  }
}

// What a search noted of its handlings and lids now lies beside its finds.
void ConvertSearch(Value& entry) {
  const Value state = entry.value("state", Value());
  if (!entry.contains("found") || !state.is_object()) return;
  for (const auto& [flag, value] : state.items()) {
    if (value.is_boolean() && !entry.contains(flag)) entry[flag] = value;
  }
}

// The stories shared one task, which the frame story then showed in place of its own.
void ShareOutTask(Value& global) {
  const auto task = global.find("task_current");
  if (task == global.end()) return;
  const std::string type = Read(global, "currentprogress", "std");
  if (type != "bar") global["progress"][type]["common"]["task_current"] = *task;
  global.erase("task_current");
}

}  // namespace

void BringUpToDate(Value& global) {
  ShareOutTask(global);
  for (Value& record : global["progress"]) {
    for (const auto& [event, entry] : record.items()) {
      if (!entry.is_object()) continue;
      if (const auto hours = entry.find("lst_sectors"); hours != entry.end() && hours->is_array())
        *hours = Hours(*hours);
      const auto puzzle = PUZZLES.find(event);
      puzzle != PUZZLES.end() ? ConvertPuzzle(entry, puzzle->second) : ConvertSearch(entry);
    }
  }
}
