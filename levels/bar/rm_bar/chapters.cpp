#include "levels/bar/rm_bar/chapters.h"

#include "game/content/steps.h"
#include "game/level.h"
#include "game/player/progress.h"
#include "game/story.h"

namespace bar {

Condition Played(int chapter) {
  return Condition([chapter](Level& level) { return IsChapterFinished(level, chapter); });
}

Condition PlayedSecond(int chapter) {
  const int other = chapter == 2 ? 3 : 2;
  const Condition third_came_last([](Level& level) {
    const Value* launch = level.progress.Find("bar", "see_transtostory");
    return !launch || launch->value("selected_level", 3) != 2;
  });
  return {Played(chapter), Any({Not(Played(other)), chapter == 2 ? third_came_last : Not(third_came_last)})};
}

Condition TalkOnOffer(int talk) {
  // Whoever has come into the first chapter without its console is not asked for it.
  if (talk == 2) return {"set_snake_tohint", Played(1), Not("dlg_eve2")};
  if (talk == 3) return {"dlg_eve2", Any({Played(2), Played(3)}), Not("dlg_eve3")};
  return {"dlg_eve3", Played(2), Played(3), Not("dlg_eve4")};
}

Step ByEnding(int chapter, const std::function<Steps(int)>& steps) {
  Steps branches;
  for (const int ending : {1, 2, 3}) {
    const Condition ended_so([=](Level& level) { return ChapterEnding(level, chapter) == ending; });
    branches.push_back(If(ended_so, steps(ending)));
  }
  return InOrder(branches);
}

}  // namespace bar
