// The talk with the Minder. Each answer moves four scores, and the two good ones against the two bad ones decide
// how the chapter ends.
#include <algorithm>
#include <array>

#include "game/content/gestures.h"
#include "game/content/rows.h"
#include "game/level.h"
#include "game/player/answers.h"
#include "game/player/progress.h"
#include "game/telling/conversations.h"
#include "levels/level3/rm_cornfield/cornfield.h"

using namespace level3::cornfield;

namespace {

constexpr const char* TALK = "dlg_defeatfears";
constexpr const char* CREATURE = "anm_cornfield_creature";
constexpr const char* DARK = "spr_cornfield_dark";

// --- The scores

enum Score { MIND, FORTITUDE, ANXIETY, FEAR };
using Scores = std::array<int, 4>;
using Tally = std::shared_ptr<Scores>;

constexpr Scores AT_FIRST = {0, 0, 4, 4}, AT_MOST = {4, 5, 9, 7};
constexpr std::array SCORE_NAMES = {"mind", "fortitude", "anxiety", "fear"};
constexpr int LEAD_FOR_THE_BEST = 4;

// By the acts that dlg_defeatfears.txt names.
constexpr std::pair<const char*, Scores> ANSWERS[] = {
    {"a1", {-1, -1, +1, +1}}, {"a2", {+1, +1, -1, -1}}, {"a3", {-1, 0, +1, 0}},
    {"b1", {0, +2, 0, -2}},   {"b2", {-2, 0, +2, 0}},   {"b3", {0, -1, 0, +1}},
    {"b4", {+1, 0, -1, 0}},   {"c1", {+1, +1, -2, -2}}, {"c2", {-1, -1, +2, +1}},
};

int MineOf(const Scores& scores) { return scores[MIND] + scores[FORTITUDE]; }
int HisOf(const Scores& scores) { return scores[ANXIETY] + scores[FEAR]; }

int EndingOf(const Scores& scores) {
  const int lead = MineOf(scores) - HisOf(scores);
  if (lead <= 0) return 1;
  return lead < LEAD_FOR_THE_BEST ? 2 : 3;
}

void ShowMarks(Level& level, const Scores& scores, double seconds) {
  for (const Score score : {MIND, FORTITUDE, ANXIETY, FEAR}) {
    const std::string row = std::string("spr_cornfield_defeatfears_interactive_") + SCORE_NAMES[score] + "_";
    for (int mark = 1; mark <= AT_MOST[score]; ++mark) {
      level.scene.Animate(row + std::to_string(mark), Track::ALPHA,
                          {{seconds, double(mark <= scores[score]), Curve::EASE_IN_OUT}});
    }
  }
}

Step Change(const Tally& tally, const Scores& by, double seconds = 0.3) {
  return Do([=](Level& level) {
    std::ranges::transform(*tally, by, tally->begin(),
                           [](int now, int more) { return std::max(0, now + more); });
    ShowMarks(level, *tally, seconds);
  });
}

// --- The talk

// A friend's gift flies to the score that it raises.
Step Talisman(const Tally& tally, const std::string& item, Vec mark, const Scores& by) {
  const std::string picture = "spr_cornfield_" + item;
  return If("get_" + item,
            {Together({Fade(picture, 1, 0.4), Scale(picture, 1.5, 0.8)}), Change(tally, by, 1),
             Together({Move(picture, mark, 0.7), Scale(picture, 0.3, 0.7)}), Fade(picture, 0, 0.3)});
}

// On the sill of the lit window, which neither he nor the answers hide.
Step LetCreatureCrawl() {
  return ByPhobia(Fear::CREATURES, "rats", [](const std::string& fear) -> Steps {
    return {ChangePicture(CREATURE, "assets/levels/level1/ho_incave/" + fear), Show(CREATURE),
            Loop(CREATURE)};
  });
}

// Of the second question the player gives two answers.
Step LeadOn(const std::shared_ptr<int>& picks) {
  return Do([=](Level& level) {
    if (++*picks == 2) level.conversations.LeadTo("last");
  });
}

Step FaceTheMinder() {
  const Tally tally = std::make_shared<Scores>();
  const auto picks = std::make_shared<int>();
  Staging staging{.event = NONE, .figure = MINDER};
  staging.acts["talismans"] = {Change(tally, {}), Wait(1),
                               Together({Talisman(tally, "protectivetalisman1", {200, 40}, {1, 0, 0, 0}),
                                         Talisman(tally, "protectivetalisman2", {200, 69}, {0, 1, 0, 0})})};
  // He asks without a sound, and only the answers are heard.
  for (const auto& [act, by] : ANSWERS) staging.acts[act] = {PlaySound("aud_clk_answer"), Change(tally, by)};
  for (const char* second : {"b1", "b2", "b3", "b4"}) staging.acts[second].push_back(LeadOn(picks));
  for (const char* last : {"c1", "c2"})
    staging.acts[last].insert(staging.acts[last].end(), {Wait(0.35), Show(DARK)});

  return InOrder({Do([=](Level&) {
                    *tally = AT_FIRST;
                    *picks = 0;
                  }),
                  LetCreatureCrawl(), Converse("defeatfears", staging), Stop(CREATURE), Hide(CREATURE),
                  Do([=](Level& level) { SaveAnswer(level.progress, TALK, EndingOf(*tally)); })});
}

// --- The endings

Steps Film(const std::string& name) {
  return {Show(DARK), PlayFilm("vid_" + name, {.voice = "aud_" + name + "_voc"})};
}

}  // namespace

Rows level3::cornfield::Finale() {
  return {
      Click{.event = TALK,
            .object = MINDER,
            .needs = "use_guidinglantern",
            .play = {FaceTheMinder()},
            .free = true},
      Look{{If(TALK, {Put(MINDER, {.visible = false})})}},
      Ending{.needs = TALK,
             .outcomes = {{3, Answered(TALK, 3), Film("cornfield_finalstory3_3")},
                          {2, Answered(TALK, 2), Film("cornfield_finalstory3_2")},
                          {1, {}, Film("cornfield_finalstory3_1")}}},
  };
}
