/*
 * Reads and writes the answer of an event, which stands as "choice" either in the entry itself or
 * inside its "state".
 */
#include "game/player/answers.h"

#include "game/player/progress.h"

namespace {

// Tried in this order, and the first number found is taken. The last one fits only where "state"
// is itself a number, as in {"state": 2}.
constexpr const char* OUTCOMES[] = {"/choice",       "/choise",       "/state/choice",
                                    "/state/ending", "/state/result", "/state"};

}  // namespace

// A puzzle has it among its own fields.
int SavedAnswer(const Progress& progress, const std::string& event) {
  if (const int answer = progress.Saved(event, "choice", 0)) return answer;
  const Value* state = progress.Saved(event, "state");
  return state ? Read(*state, "choice", 0) : 0;
}

void SaveAnswer(Progress& progress, const std::string& event, int answer) {
  Value& entry = progress.Entry(event);
  // An answer is written where SavedAnswer looks first, if that field exists; otherwise it goes
  // into "state".
  if (entry.contains("choice")) return void(entry["choice"] = answer);
  Value& state = entry["state"];
  if (!state.is_object()) state = EmptyRecord();
  state["choice"] = answer;
}

int OutcomeOf(const Progress& progress, const std::string& event, int otherwise) {
  if (!progress.IsDoneIn("std", event)) return 0;
  const Value& entry = *progress.Find("std", event);
  for (const char* place : OUTCOMES) {
    const Value::json_pointer where(place);
    if (entry.contains(where) && entry.at(where).is_number()) return entry.at(where).get<int>();
  }
  return otherwise;
}
