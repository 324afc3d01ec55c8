// The legend of the Watchman, in two woodcuts. Four verses name three things each, and the picture goes on with the
// story between them.
#include <array>

#include "game/content/files.h"
#include "game/content/gestures.h"
#include "game/content/seek.h"
#include "game/level.h"
#include "game/telling/audio.h"
#include "levels/level2/level2.h"

namespace {

constexpr const char* LEGEND = "townlegend";

// The names of a verse's things, and of the change of picture that brings it.
struct Verse {
  const char* opening;
  std::array<const char*, 3> things;
};

constexpr Verse VERSES[] = {{nullptr, {"moon", "clock", "lantern"}},
                            {"rain", {"umbrella", "briefcase", "key"}},
                            {"call", {"spade", "rose", "candle"}},
                            {"hands", {"bell", "book", "receiver"}}};

Names ThingsOf(const Verse& verse) { return {verse.things.begin(), verse.things.end()}; }

Condition HasBegun(const Verse& verse) { return verse.opening ? Handled(LEGEND, verse.opening) : Always(); }

std::vector<Task> Tasks() {
  std::vector<Task> tasks;
  for (const Verse& verse : VERSES) {
    for (const char* thing : verse.things) {
      tasks.push_back({.name = thing, .behind = verse.opening ? Names{verse.opening} : Names()});
    }
  }
  return tasks;
}

// --- The riddle

// The verse in play is shown. A word is blue until its thing is found.
Step Riddle() {
  const auto inked = [](const char* ink) {
    return std::array<Props, 3>{{{.param1 = ink}, {.param2 = ink}, {.param3 = ink}}};
  };
  const auto sought = inked("#0000ff"), found = inked("#000000");
  Steps steps;
  for (std::size_t i = 0; i < std::size(VERSES); ++i) {
    const std::string text = "txt_townlegend_task" + std::to_string(i + 1);
    const Condition is_over = i + 1 < std::size(VERSES) ? HasBegun(VERSES[i + 1]) : Never();
    steps.push_back(
        If({HasBegun(VERSES[i]), Not(is_over)}, {Put(text, {.alp = 1})}, {Put(text, {.alp = 0})}));
    for (std::size_t word = 0; word < found.size(); ++word) {
      steps.push_back(
          If(Found(LEGEND, VERSES[i].things[word]), {Put(text, found[word])}, {Put(text, sought[word])}));
    }
  }
  return InOrder(steps);
}

// The riddle is out of the way while the picture changes.
Handling Opening(std::size_t verse, const Steps& play, const Steps& lasting) {
  const std::string slip = "spr_townlegend_for_text";
  return {.name = VERSES[verse].opening,
          .behind = ThingsOf(VERSES[verse - 1]),
          .play = {Meanwhile({Move(slip, {512, 892}, 0.3, Curve::EASE_IN)}), InOrder(play)},
          .lasting = lasting,
          .after = {Meanwhile({Move(slip, {512, 692}, 0.3, Curve::EASE_IN)})}};
}

// --- The pictures

constexpr const char *HILL = "obj_townlegend_ho1", *GRAVE = "obj_townlegend_ho2";
constexpr const char *MAN = "spr_townlegend_man", *HANDS = "spr_townlegend_hands";

Step ManComesInTheRain() {
  return Together({Put("obj_townlegend_rain", {.active = true, .input = false}), Fade(MAN, 1, 0.8),
                   Move(MAN, {610, 490}, 2, Curve::EASE_OUT)});
}

constexpr const char* RAIN = "aud_rain_loop_ho_townlegend";

Step RainIsHeard() { return InOrder({PlaySound("aud_rain_start_ho_townlegend"), PlaySound(RAIN)}); }

Step CallBoxRings() {
  const std::string ringing = "spr_townlegend_ringing";
  const Step ring = InOrder({Fade(ringing, 1, 0.1), Shake(ringing, 4, 0.9), Fade(ringing, 0, 0.5)});
  const Step fade = InOrder({StopSound("aud_rain_start_ho_townlegend", 0.5), StopSound(RAIN, 0.5),
                             StopSound("aud_phone_ho_townlegend", 0.5)});
  return InOrder({PlaySound("aud_phone_ho_townlegend"), ring, ChangePicture(MAN, "man-afraid"), ring, fade});
}

Step ShowGrave() {
  return InOrder({Show(GRAVE), Fade(HILL, 0, 0.4), Put(HILL, {.active = false, .input = false})});
}

// They are heard from here on. Whoever comes back hears the place's own ambience again.
Step RavensCome(Here here = Here::current()) {
  constexpr const char* RAVENS = "aud_raven_ho_townlegend_env";
  const auto play = [](const Cue& cue, const Action& done) {
    if (cue.Plays()) cue.level.audio.EnvPlay({SoundPath(cue.level, RAVENS)});
    done();
  };
  return Step(play, Mentions{{Mention::Kind::SOUND, RAVENS, here}});
}

Step TurnThePage() {
  const std::string leaf = "spr_townlegend_leaf";
  return InOrder({PlaySound("aud_page_turn_ho_townlegend"), RavensCome(), Fade(leaf, 1, 0.2),
                  Together({Scale(leaf, {-1, 1}, 0.9), ShowGrave()}), Fade(leaf, 0, 0.3)});
}

Step HandsRise() { return Scale(HANDS, {1, 1}, 0.35, Curve::EASE_OUT); }

// In one of the three windows.
Step SomebodyHasLight() {
  const auto light = [](Name window) {
    return Animate(window, Track::ALPHA, {{0.1, 1}, {0.2, 0.4}, {0.4, 1}, {1.8, 1}, {2.2, 0}});
  };
  return AnyOf(
      {light("spr_townlegend_light1"), light("spr_townlegend_light2"), light("spr_townlegend_light3")});
}

}  // namespace

Rows level2::TownLegend() {
  const Condition rains = Handled(LEGEND, "rain"), at_grave = Handled(LEGEND, "call");
  return {
      Exit{"rm_library"},
      NoList(),
      Ambience{"aud_ho_townlegend_env"},
      Visit{.begins = {If({rains, Not(at_grave)}, {RainIsHeard()})}, .ends = {StopSound(RAIN)}},
      Idle{.least = 2.62, .most = 2.62, .play = {SomebodyHasLight()}},
      Look{{Sway(HANDS, Track::ANGLE, -0.015, 0.015, 2.4)}},
      Look{{Riddle()}},
      Seek{.tasks = Tasks(),
           .handlings = {Opening(1, {RainIsHeard(), ManComesInTheRain()}, {ManComesInTheRain()}),
                         Opening(2, {CallBoxRings(), TurnThePage()}, {ShowGrave()}),
                         Opening(3,
                                 {PlaySound("aud_hands_ho_townlegend"), Wait(0.4), HandsRise(), Shake(GRAVE),
                                  Wait(0.6)},
                                 {HandsRise()})},
           .list = {.pictures = true}},
      Due{.event = "see_gotofuneral",
          .needs = "win_townlegend",
          .play = {PlayFilm("vid_townlegend_gotofuneral", {.voice = "aud_gotofuneral_voc"}),
                   GoTo("rm_cemetery")}},
      Exit{.to = "rm_cemetery", .needs = "see_gotofuneral", .gate = NONE},
      Due{.needs = {"see_gotofuneral", Not("opn_cemetery")}, .play = {GoTo("rm_cemetery")}},
  };
}
