// Plays a level by its walkthrough and paints every step as the window does, at 1366x768, and then its films at
// 1920x1080. Prints what bench/figures wants to know, a name and a number a line.
//
//   walk LEVEL
#include <algorithm>
#include <chrono>
#include <fstream>
#include <iostream>
#include <set>
#include <thread>

#include "game/places/room.h"
#include "tests/driver.h"
#include "tests/players/walkthrough.h"

namespace {

using Clock = std::chrono::steady_clock;
using Seconds = std::chrono::duration<double>;

double Since(Clock::time_point start) { return Seconds(Clock::now() - start).count(); }

class Walk {
 public:
  // From the menu, as a player comes.
  explicit Walk(const std::string& level) : level_(level) {
    Do("start --edition collector --size 1366x768 menu game");
    Store& store = driver_.engine().store;
    store.Add("Player");
    store.Choose("Player");
    store.SaveAll();
    Do("settle");
    driver_.engine().painter.Paint();
    driver_.game().has_window = true;
    driver_.after_step = [this] { EndFrame(); };
    Enter(level);
  }

  void Play(const std::string& step) {
    step_ = step;
    frame_start_ = Clock::now();
    Do(step);
    Do("settle");
    fullest_ = std::max(fullest_, TimeToPaintAll());
  }

  void PlayFilms() {
    driver_.after_step = {};
    driver_.engine().SetScreen({1920, 1080});
    std::set<std::string> stories;
    driver_.engine().scene.ForEach([&](const Object& object) { stories.insert(object.story); });
    stories.erase("");
    for (const std::string& story : stories) PlayFilm(story);
  }

  void Report() const {
    std::cout << "playable " << playable_ << "\nfullest " << fullest_ * 1000 << "\nlongest "
              << longest_ * 1000 << "\nfilm " << film_ * 1000 << "\nmemory " << MostMegabytes() << "\n";
    std::clog << "The longest frame came with: " << longest_step_ << "\n";
    std::clog << "The longest frame of a film: " << film_shot_ << "\n";
  }

 private:
  void Do(const std::string& command) {
    const std::string answer = driver_.Run(command);
    if (answer.starts_with("error")) throw std::runtime_error(command + ": " + answer);
  }

  void Enter(const std::string& level) {
    if (!driver_.game().FindPlan(level)) throw std::runtime_error("there is no level called " + level);
    const auto asked = frame_start_ = Clock::now();
    driver_.game().LevelSwitch(level);
    do Do("wait 0.02");
    while (driver_.engine().IsSwitching() || driver_.level().room.IsSwitching());
    playable_ = Since(asked);
    Do("set see_tutorial.state.no -1");  // walkthroughs turn no pages of it
    Play("settle");
  }

  void EndFrame() {
    driver_.engine().painter.Paint();
    const double took = Since(frame_start_);
    // The switch to the next level lies behind its loading screen.
    if (playable_ > 0 && driver_.level().plan.name == level_ && took > longest_) {
      longest_ = took;
      longest_step_ = step_;
    }
    // Time passes as in a window only where that matters: pictures are read while the game goes on.
    if (playable_ == 0 || driver_.engine().pictures.IsPrefetching())
      std::this_thread::sleep_for(Seconds(Engine::TICK - took));
    frame_start_ = Clock::now();
  }

  // Looks at each shot while it fades in, which takes longest, and in its middle.
  void PlayFilm(const std::string& story) {
    Do("film " + story);
    Engine& engine = driver_.engine();
    double begins = 0, now = 0;
    for (const Shot& shot : engine.storyboards.Get(story).shots) {
      for (const double part : {0.08, 0.5}) {
        engine.scene.Step(begins + part * shot.seconds - now);
        now = begins + part * shot.seconds;
        do engine.painter.Paint();
        while (engine.pictures.IsPrefetching());
        double best = 1e9;
        for (int i = 0; i < 5; ++i) {
          engine.scene.Step(0.001);
          now += 0.001;
          const auto start = Clock::now();
          engine.painter.Paint();
          best = std::min(best, Since(start));
        }
        if (best <= film_) continue;
        film_ = best;
        film_shot_ = story + ", " + shot.picture;
      }
      begins += shot.seconds;
    }
  }

  double TimeToPaintAll() {
    double best = 1e9;
    for (int i = 0; i < 5; ++i) {
      const auto start = Clock::now();
      driver_.engine().SetGamma(1);  // draws all again
      driver_.engine().painter.Paint();
      best = std::min(best, Since(start));
    }
    return best;
  }

  static double MostMegabytes() {
    std::ifstream status("/proc/self/status");
    std::string word;
    while (status >> word && word != "VmHWM:") continue;
    double kilobytes = 0;
    status >> kilobytes;
    return kilobytes / 1024;
  }

  const std::string level_;
  Driver driver_;
  Clock::time_point frame_start_;
  double playable_ = 0, fullest_ = 0, longest_ = 0;  // seconds
  std::string step_, longest_step_;
  double film_ = 0;  // seconds
  std::string film_shot_;
};

}  // namespace

int main(int argc, char** argv) try {
  const std::string level = argc > 1 ? argv[1] : "";
  const std::vector<std::string> steps = ReadWalkthrough(level);
  if (steps.empty()) throw std::runtime_error("there is no walkthrough of the level '" + level + "'");
  Walk walk(level);
  for (const std::string& step : steps) walk.Play(step);
  walk.PlayFilms();
  walk.Report();
} catch (const std::exception& fault) {
  std::cerr << fault.what() << "\n";
  return 1;
}
