/*
 * Puts a question to the player against a falling clock and hands the answer to a callback. Ask
 * passes on a saved or default answer, or opens the panel, whose callback leads through the
 * tutorial to Light. From there the clock drives Burn until Answer saves the outcome and clears
 * choice_ and end_, which hold the open question meanwhile.
 */
#include "game/telling/timed_choice.h"

#include <cmath>

#include "engine/engine.h"
#include "game/help/tutorial.h"
#include "game/interface/interface.h"
#include "game/interface/views/choice_panel.h"
#include "game/level.h"
#include "game/phone/energy_gate.h"
#include "game/places/room.h"
#include "game/play/clock.h"
#include "game/player/answers.h"
#include "game/player/progress.h"
#include "game/telling/audio.h"
#include "game/telling/delays.h"

namespace {

constexpr const char* FUSE = "tmr_timed_choice";  // hangs in the level, and so stands still with it
constexpr const char* HUD_HOLDER = "timed choice";
constexpr double HURRY = 4;  // in the last seconds it ticks twice as fast

// Counts down with the ticks.
int TicksIn(double seconds) { return int(std::ceil(seconds + std::min(seconds, HURRY))); }

}  // namespace

// Answer 3 of choice_1_1 reads options[2] and, without a key of its own, gives str_choice_1_1_3.
std::string TimedChoice::TextOf(int answer) const {
  const std::string& text = options[answer - 1].text;
  return text.empty() ? "str_" + event + "_" + std::to_string(answer) : text;
}

ChoicePanel* TimedChoices::panel() const { return level_.interface.Find<ChoicePanel>(); }

void TimedChoices::Ask(TimedChoice choice, std::function<void(int answer)> end) {
  if (IsOpen()) return level_.engine.Complain("A choice is open already; not asked: " + choice.event);
  const int saved =
      choice.anew || level_.progress.IsReplay() ? 0 : SavedAnswer(level_.progress, choice.event);
  // Without a panel the default answer is passed on, but neither saved nor paid for with energy.
  if (saved > 0 || !panel()) {
    return level_.delays.DelayFunc(
        0, [end, answer = saved > 0 ? saved : choice.default_answer] { end(answer); });
  }

  const std::string folder =
      "assets/levels/" + level_.progress.Chapter() + "/" + level_.room.GetCurrent() + "/";
  std::vector<ChoicePanel::Offer> offers;
  // Offers keep their numbers: with the second of three withheld, the panel gets 1 and 3.
  for (int answer = 1; answer <= int(choice.options.size()); ++answer) {
    const TimedChoice::Option& option = choice.options[answer - 1];
    const bool is_path = option.picture.empty() || option.picture.starts_with("assets/");
    if (option.offered)
      offers.push_back({answer, choice.TextOf(answer), (is_path ? "" : folder) + option.picture});
  }
  // Read before the move below; afterwards only choice_ may be used.
  const std::string question = choice.question.empty() ? "str_" + choice.event : choice.question;
  choice_ = std::move(choice);
  end_ = std::move(end);
  level_.interface.HudSetVisible(false, HUD_HOLDER);
  panel()->Show(question, offers, choice_->slow,
                [this] { level_.tutorial.TutorialShow(choice_->tutorial, [this] { Light(); }); });
}

void TimedChoices::Light() {
  listens_ = true;
  left_ = choice_->seconds;
  panel()->Light();
  level_.scene.Create(FUSE, Kind::TIMER, Scene::LEVEL);
  RunClock(
      level_, FUSE, [this](double seconds) { Burn(seconds); }, ChoicePanel::NAME);
}

void TimedChoices::Burn(double seconds) {
  // From 12 seconds the count starts at 16 and falls by one a second to 8 at 4 seconds, then by
  // two a second. A sound plays only when it changes.
  const int ticks = TicksIn(left_);
  left_ = std::max(0.0, left_ - seconds);
  panel()->ShowTime(left_ / choice_->seconds);
  if (left_ == 0) {
    // Should the energy be refused, the choice waits for a press from now on.
    StopClock(level_, FUSE);
    Answer(choice_->default_answer);
  } else if (TicksIn(left_) != ticks) {
    const bool hurries = left_ <= HURRY;
    level_.audio.PlayAudio("sfx", hurries ? "common/audio/aud_choice_hurry" : "common/audio/aud_choice_tick");
    if (hurries) panel()->Throb();
  }
}

void TimedChoices::Answer(int answer) {
  // listens_ comes first: it is true only while choice_ has a value, so an early or late press
  // never reads an empty one.
  if (!listens_ || answer < 1 || answer > int(choice_->options.size())) return;
  if (!choice_->free && !level_.energy.CheckEnergy("clk_" + choice_->event + "_clk")) return;
  listens_ = false;
  level_.scene.Delete(FUSE);
  SaveAnswer(level_.progress, choice_->event, answer);
  level_.traits.ChoiceSet(choice_->options[answer - 1].traits);
  panel()->Close(choice_->slow);
  choice_.reset();
  level_.interface.HudSetVisible(true, HUD_HOLDER);
  // end_ is emptied and choice_ already reset before the call, so the callback may Ask the next
  // choice at once.
  std::exchange(end_, {})(answer);
}
