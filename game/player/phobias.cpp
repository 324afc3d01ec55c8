/*
 * Looks up which of the saved main phobias belongs to a given kind.
 */
#include "game/player/phobias.h"

#include "game/player/progress.h"

std::string MainPhobia(const Progress& progress, Fear kind, const std::string& otherwise) {
  const Value* entry = progress.Find("bar", "win_phobias");
  if (!entry || !entry->contains("main_phobias")) return otherwise;
  // The saved order decides: the first one that is in the list of this kind is taken.
  for (const Value& chosen : entry->at("main_phobias")) {
    for (const char* phobia : PHOBIAS[int(kind)]) {
      if (chosen == phobia) return phobia;
    }
  }
  return otherwise;
}
