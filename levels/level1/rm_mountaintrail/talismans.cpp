#include "levels/level1/rm_mountaintrail/talismans.h"

#include "game/content/seek.h"
#include "game/interface/inventory/pickup.h"
#include "game/level.h"

namespace {

constexpr int PAIRS = 5;

constexpr const char* PANEL = "obj_zz_treewithtalismans_miniho_panel";
// Patterns, of which each charm gets a copy.
constexpr const char* LIGHT = "spr_treewithtalismans_light";
constexpr const char* RING = "spr_treewithtalismans_select";

std::string CopyOf(const char* pattern, const std::string& charm) { return pattern + ("_" + charm); }

// Nobody waits for it: the boughs part while the last pair still glitters.
Step Glitter(const std::string& charm) {
  return InOrder({Show(CopyOf(RING, charm)), Do([charm](Level& level) { FlashOver(level, charm); })});
}

Task Pair(int number) {
  const std::string name = std::to_string(number), charm = "spr_treewithtalismans_ho_obj" + name;
  return {.name = name,
          .object = charm,
          .play = {PlaySound("aud_hide_sfx"), Glitter(charm + "_1"), Glitter(charm + "_2")},
          .is_pair = true};
}

// They hang there as well, but have no twin.
Names Odd() {
  Names charms;
  for (const std::string charm : {"bell", "mask", "pouch", "paper"})
    charms.push_back("spr_treewithtalismans_" + charm);
  return charms;
}

Names AllCharms() {
  Names charms = Odd();
  for (int pair = 1; pair <= PAIRS; ++pair) {
    for (const char* half : {"_1", "_2"}) charms.push_back(Pair(pair).object + half);
  }
  return charms;
}

struct LightsAndRings {
  void Install(Place& place) const {
    for (const std::string& charm : AllCharms()) {
      for (const char* pattern : {LIGHT, RING}) place.level.scene.Clone(pattern, "_" + charm, charm);
    }
  }
};

// As the search begins, and whenever the player comes back to it.
Step LightUp() {
  Steps steps = {Fade(PANEL, 1, 0.2)};
  for (const std::string& charm : AllCharms()) steps.push_back(Fade(CopyOf(LIGHT, charm), 1, 0.3));
  return Together(steps);
}

Step PutOut() {
  Steps steps = {Hide(PANEL)};
  for (const std::string& charm : AllCharms()) steps.push_back(Hide(CopyOf(LIGHT, charm)));
  return InOrder(steps);
}

Steps Choose(const std::string& charm, bool chosen) {
  return {Fade(CopyOf(RING, charm), chosen ? 1 : 0, 0.2)};
}

}  // namespace

While level1::TalismanPairs(const Condition& needs, const Step& reward) {
  Seek seek{.needs = needs,
            .tasks = {},
            .list = {.counter = "txt_zz_treewithtalismans_miniho_counter"},
            .halves = {.sound = "aud_clk_element_ho_zz_treewithtalismans",
                       .choose = Choose,
                       .cursor = "CURSOR_HAND"},
            .play = {PlaySound("aud_win_treewithtalismans_mountaintrail"), Meanwhile({Fade(PANEL, 0, 0.2)}),
                     reward},
            .lasting = {reward, PutOut()}};
  for (int pair = 1; pair <= PAIRS; ++pair) seek.tasks.push_back(Pair(pair));
  return {{},
          {LightsAndRings(), Visit{.begins = {PutOut()}},
           Due{.needs = {needs, Not("win_treewithtalismans")}, .play = {Meanwhile({LightUp()})}}, seek}};
}
