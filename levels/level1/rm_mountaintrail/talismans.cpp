#include "levels/level1/rm_mountaintrail/talismans.h"

#include "engine/engine.h"
#include "game/content/director.h"
#include "game/content/steps.h"
#include "game/help/hints.h"
#include "game/interface/inventory/pickup.h"
#include "game/level.h"
#include "game/play/scenes.h"
#include "game/player/achievements.h"
#include "game/player/progress.h"

namespace {

constexpr int PAIRS = 5;
constexpr double CHOOSE_SECONDS = 0.2, FOUND_SECONDS = 1.666;

constexpr const char* WIN = "win_treewithtalismans";
constexpr const char* CHARMS = "obj_treewithtalismans_miniho";  // the pairs, and some that have no twin
constexpr const char* PANEL = "obj_zz_treewithtalismans_miniho_panel";
constexpr const char* COUNTER = "txt_zz_treewithtalismans_miniho_counter";
// Patterns, of which each charm gets a copy.
constexpr const char* LIGHT = "spr_treewithtalismans_light";
constexpr const char* RING = "spr_treewithtalismans_select";

std::string Half(int pair, int half) {
  return "spr_treewithtalismans_ho_obj" + std::to_string(pair) + "_" + std::to_string(half);
}

std::string CopyOf(const char* pattern, const std::string& charm) { return pattern + ("_" + charm); }

class Pairs : public Actor {
 public:
  Pairs(Place& place, const Step& reward) : Actor(place) {
    const Condition runs = place.Add({WIN, {}, {reward}, HintRecord()});
    for (int pair = 1; pair <= PAIRS; ++pair) {
      for (const int half : {1, 2}) {
        place.Claim(
            Half(pair, half), runs, [=, this] { Choose(pair, half); }, "CURSOR_HAND");
      }
    }
    Steps lights = {Show(PANEL)};
    for (const std::string& charm : scene.Children(CHARMS)) {
      for (const char* pattern : {LIGHT, RING}) scene.Clone(pattern, "_" + charm, charm);
      lights.push_back(Show(CopyOf(LIGHT, charm)));
    }
    place.Watch(runs, [=, this](bool on) { level.stage.Blend(on ? lights : LightsOff()); });
    place.Watch({runs, Condition([&place](Level&) { return place.IsShown(); })},
                [this](bool on) { Time(on); });

    const Steps finale = {Fade(PANEL, 0, 0.2), PlaySound("aud_win_treewithtalismans_mountaintrail"), reward};
    place.Mention(finale);
    place.WhenDue({runs, Condition([this](Level&) { return PairsLeft().empty(); })},
                  [=, this] { level.stage.Play(finale, [this] { level.director.Finish(WIN); }); });
  }

 private:
  // --- The player's moves

  void Choose(int pair, int half) {
    const std::string clicked = Half(pair, half), before = std::exchange(chosen_, "");
    Steps steps = {PlaySound("aud_clk_element_ho_zz_treewithtalismans")};
    if (before == Half(pair, 3 - half)) {
      level.stage.PlayBeside({steps[0], PlaySound("aud_hide_sfx"), Show(CopyOf(RING, clicked))});
      return Find(pair);
    }
    if (!before.empty()) steps.push_back(Fade(CopyOf(RING, before), 0, CHOOSE_SECONDS));
    if (before != clicked) {
      chosen_ = clicked;
      steps.push_back(Fade(CopyOf(RING, clicked), 1, CHOOSE_SECONDS));
    }
    level.stage.Play({Together(steps)});
  }

  void Find(int pair) {
    level.scenes.MiniHoTaskFind(Half(pair, 1), std::to_string(pair), place.name, true);
    for (const int half : {1, 2}) PickUp(level, Half(pair, half), FOUND_SECONDS);
  }

  // The awards for quick finds count only the time at the tree.
  void Time(bool on) {
    if (on) level.progress.SetEventStart(WIN);
    on ? level.achievements.PassingHoStart(place.name) : level.achievements.PassingHoStop(place.name);
  }

  // --- What follows from the finds

  std::vector<int> PairsLeft() const {
    if (level.progress.IsEventDone(WIN)) return {};
    std::vector<int> left;
    for (int pair = 1; pair <= PAIRS; ++pair) {
      if (!level.scenes.IsFound(place.prefix, std::to_string(pair))) left.push_back(pair);
    }
    return left;
  }

  Steps LightsOff() const {
    Steps steps = {Hide(PANEL)};
    for (const std::string& charm : scene.Children(CHARMS)) steps.push_back(Hide(CopyOf(LIGHT, charm)));
    return steps;
  }

  void Refresh() override {
    const std::vector<int> left = PairsLeft();
    scene.Set(COUNTER, {.literal = std::to_string(left.size())});
    for (int pair = 1; pair <= PAIRS; ++pair) {
      if (std::ranges::count(left, pair) > 0) continue;
      // One that was found just now hangs elsewhere until it has faded.
      for (const int half : {1, 2}) {
        if (scene.IsBelow(Half(pair, half), CHARMS)) scene.Delete(Half(pair, half));
      }
    }
    if (!left.empty()) PointHintAt(left[level.engine.device.Random(0, int(left.size()) - 1)]);
  }

  void PointHintAt(int pair) {
    HintRecord* hint = level.hints.Find(WIN);
    hint->use_place = Half(pair, 1);
    hint->inv_obj = Half(pair, 2);
  }

  std::string chosen_;  // not saved
};

}  // namespace

Row level1::TalismanPairs(const Step& reward) { return Own<Pairs>(reward); }
