// The lift pit, where the chapter ends. Kayla has three minutes of light to clear the spilt instruments away; then the
// watchman lifts his hand from his logbook. The blue ending comes with the dark, the red one with the last page.
#include "game/content/fittings.h"
#include "game/content/gestures.h"
#include "game/content/seek.h"
#include "game/level.h"
#include "game/player/progress.h"
#include "levels/level2/ho_inshaft/shaft.h"
#include "levels/level2/level2.h"

using namespace level2::shaft;

namespace {

// --- The search

std::vector<Task> Tasks() {
  std::vector<Task> tasks;
  for (const char* name : INSTRUMENTS) tasks.push_back({name});
  return tasks;
}

constexpr const char* FINDS = "obj_inshaft_finds";  // the lights of what was found

Step OpenLogbook() { return Together({Hide("spr_inshaft_battery"), Fade("obj_inshaft_diary", 1, 0.7)}); }

Steps BonesStir() {
  return {PlaySound("aud_skelet_eyes_ho_inshaft"),
          Meanwhile({Fade(FINDS, 0, 0.3)}),
          Animate("obj_inshaft_eyes", Track::ALPHA, {{0.15, 0.7}, {0.3, 0.1}, {0.9, 1}, {1.4, 1}}),
          Together({Fade("spr_inshaft_battery", 0, 1), Fade("obj_inshaft_hand", 0, 0.5),
                    Fade("spr_inshaft_bones_offering", 1, 0.7), Fade("spr_inshaft_fingers", 0, 0.5),
                    InOrder({Wait(0.4), Fade("spr_inshaft_bones", 0, 0.6)})}),
          Together({Move("spr_inshaft_logbook", {512, 400}, 2), Scale("spr_inshaft_logbook", 2.4, 2)}),
          Tell("bbt_inshaft_page1"),
          OpenLogbook()};
}

// --- The endings

// The pit is not seen again.
Step LeaveThePit(const std::string& film) {
  return InOrder({HideHud(), Meanwhile({GoDark("inshaft")}),
                  PlayFilm("vid_inshaft_vid_" + film, {{"aud_" + film}, "aud_" + film + "_voc"})});
}

// Whoever got here is through the maze, also after having died in it once.
void RecordSurvival(Level& level) { level.progress.Entry("win_corridors")["state"] = {{"result", 2}}; }

Row TheEnding() {
  return Ending{.needs = Any({"win_ho_inshaft", IsTimeOut()}),
                .outcomes = {{3, "win_ho_inshaft", {LeaveThePit("finalstory2_3")}},
                             {2, {}, {LeaveThePit("finalstory2_2")}}},
                .after = {Do(RecordSurvival), Recharge()}};
}

}  // namespace

Rows level2::InShaft() {
  return {
      Exit{"rm_inhospital"},
      Ambience{"aud_inshaft_env"},
      Look{{Sway("spr_inshaft_light", Track::ALPHA, 0.35, 1, 1.1)}},
      Seek{.tasks = Tasks(),
           .rests = IsTimeOut(),
           .play = {If(Not(InReplay()), BonesStir())},
           .lasting = {If(Not(InReplay()), {Hide(FINDS), OpenLogbook()})}},
      Countdown(),
      AtEdge{"spr_inshaft_battery", 150},
      Lamps(),
      Due{.needs = {InReplay(), IsTimeOut()}, .play = {GoDark("inshaft"), SetDone("win_inshaft")}},
      Diary({"win_inshaft", Not(InReplay())}),
      TheEnding(),
  };
}
