#include "game/content/seek.h"

#include "game/content/seek/seeker.h"
#include "game/interface/controls/fades.h"
#include "game/level.h"

namespace {

// What a row asks about a search, for the content check.
Mentions Asked(const std::string& search, const std::string& what) {
  return {{Mention::Kind::SOUGHT_BY_ROW, what, {}, search}};
}

Condition OrWon(const std::string& search, const Condition& condition) {
  return Any({condition, "win_" + search});
}

Condition Flag(const std::string& search, const std::string& flag, const std::string& what) {
  const Condition is_set = WasNoted("win_" + search, flag);
  return Condition([is_set](Level& level) { return is_set(level); }, Asked(search, what));
}

}  // namespace

void Seek::Install(Place& place) const {
  if (list.fades_in) {
    const std::string panel = "obj_" + place.prefix + "_taskpanel";
    const Condition goes_on = {needs, Not("win_" + place.prefix)};
    place.Install({Row(Visit{.begins = {Hide(panel)}}, Here()),
                   Row(Due{.needs = goes_on, .play = {Fade(panel, 1, 0.3)}}, Here())});
  }
  place.Keep(std::make_shared<Seeker>(place, *this));
}

Row NoList() {
  constexpr const char* LIST = "obj_int_taskpanel_impl";
  return Visit{.begins = {HideBar(), Hide(LIST)}, .gone = {Show(LIST), ShowBar()}};
}

void FirmCursor::Install(Place& place) const { BindHover(place.level, object, "", cursor); }

Condition Found(const std::string& search, const std::string& task, int count) {
  return OrWon(search,
               Condition([=](Level& level) { return CountFinds(level, search, "task", task) >= count; },
                         Asked(search, "task " + task)));
}

Condition FoundAtLeast(const std::string& search, int objects) {
  return OrWon(search, Condition([=](Level& level) { return CountFinds(level, search) >= objects; }));
}

Condition Handled(const std::string& search, const std::string& handling) {
  return OrWon(search, Flag(search, handling, "handling " + handling));
}

Condition IsOpen(const std::string& search, const std::string& lid) {
  return Flag(search, lid, "lid " + lid);
}

bool IsFound(Level& level, const std::string& search, const std::string& task) {
  return CountFinds(level, search, "task", task) > 0;
}
