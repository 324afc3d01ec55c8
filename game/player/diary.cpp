/*
 * Raises the highest page written, sets the page shown, and saves.
 */
#include "game/player/diary.h"

#include <algorithm>

#include "game/player/progress.h"

void AddPageDiary(Progress& progress, int page) {
  Value& diary = progress.Common()["diary"];
  diary["max"] = std::max(Read(diary, "max", 0), page);
  // Page 4 gives 3, page 5 stays 5.
  diary["current"] = page - (page + 1) % 2;
  progress.SaveSoon();
}
