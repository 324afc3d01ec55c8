// Plays a level by its walkthrough and paints every step as the window does, at 1366x768. Prints what
// bench/figures wants to know, a name and a number a line.
//
//   walk LEVEL
#include <algorithm>
#include <chrono>
#include <fstream>
#include <iostream>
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

  void Report() const {
    std::cout << "playable " << playable_ << "\nfullest " << fullest_ * 1000 << "\nlongest "
              << longest_ * 1000 << "\nmemory " << MostMegabytes() << "\n";
    std::clog << "The longest frame came with: " << longest_step_ << "\n";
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
};

}  // namespace

int main(int argc, char** argv) try {
  const std::string level = argc > 1 ? argv[1] : "";
  const std::vector<std::string> steps = ReadWalkthrough(level);
  if (steps.empty()) throw std::runtime_error("there is no walkthrough of the level '" + level + "'");
  Walk walk(level);
  for (const std::string& step : steps) walk.Play(step);
  walk.Report();
} catch (const std::exception& fault) {
  std::cerr << fault.what() << "\n";
  return 1;
}
