#include "game/player/answers.h"

#include "game/player/progress.h"

int SavedAnswer(const Progress& progress, const std::string& event) {
  const Value* entry = progress.Find(progress.current, event);
  return entry && entry->contains("state") ? Read((*entry)["state"], "choice", 0) : 0;
}

void SaveAnswer(Progress& progress, const std::string& event, int answer) {
  Value& state = progress.Entry(event)["state"];
  if (!state.is_object()) state = Value::object();
  state["choice"] = answer;
}
