// Plays a level by its walkthrough and paints every step as the window does. Prints what bench/figures wants to know, a
// name and a number a line, and on the error stream which frames took longest.
//
//   walk LEVEL WIDTHxHEIGHT
//   walk LEVEL                 at 1366x768; then also looks at the fullest scene, and at the films at 1920x1080
//   walk LEVEL rooms           only what each room takes at 1920x1080 while the player looks on; some seconds
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <ctime>
#include <deque>
#include <fstream>
#include <iostream>
#include <map>
#include <memory>
#include <ranges>
#include <set>
#include <thread>
#include <vector>

#include "engine/backend/sdl_speaker.h"
#include "engine/backend/sdl_window.h"
#include "engine/drawing/copies.h"
#include "engine/platform/folders.h"
#include "game/places/room.h"
#include "game/telling/timed_choice.h"
#include "tests/driver.h"
#include "tests/players/walkthrough.h"

namespace {

using Clock = std::chrono::steady_clock;
using Seconds = std::chrono::duration<double>;

double Since(Clock::time_point start) { return Seconds(Clock::now() - start).count(); }

// Of this thread alone, which a busy machine does not make longer.
double ProcessorSeconds() {
  timespec now;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return double(now.tv_sec) + 1e-9 * double(now.tv_nsec);
}

// Takes the memory that the game needs in a window and with sound: the walk itself has neither.
class Cinema {
 public:
  explicit Cinema(const std::string& level) : window_(level) {}

  void Show(const Engine& engine) {
    const Screen& screen = engine.screen();
    SDL_SetWindowSize(SDL_GetWindowFromID(1), screen.width, screen.height);
    SDL_PumpEvents();
    window_.Show(engine.painter, screen, {{0, 0, double(screen.width), double(screen.height)}});
  }

  // More than these are seldom heard at once.
  void Play(const std::string& sound) {
    constexpr std::size_t MOST = 6;
    voices_.push_back(speaker_.Start(DataFolder() + "/" + sound + ".ogg", false, 1));
    if (voices_.size() <= MOST) return;
    speaker_.Stop(voices_.front());
    voices_.pop_front();
  }

 private:
  SdlWindow window_;
  SdlSpeaker speaker_;
  std::deque<int> voices_;
};

class Walk {
 public:
  // From the menu, as a player comes.
  Walk(const std::string& level, const std::string& how)
      : level_(level), only_rooms_(how == "rooms"), only_frames_(!how.empty() && !only_rooms_) {
    const std::string size = only_rooms_ ? "1920x1080" : only_frames_ ? how : "1366x768";
    Do("start --edition collector --size " + size + " menu game");
    Store& store = driver_.engine().store;
    store.Add("Player");
    store.Choose("Player");
    store.SaveAll();
    Do("settle");
    driver_.engine().painter.Paint();
    driver_.game().has_window = true;
    driver_.after_step = [this] { EndFrame(); };
    if (std::getenv("DISPLAY")) {
      cinema_ = std::make_unique<Cinema>(level);
      driver_.engine().sound.on_play = [this](const std::string& path, Channel, bool exists) {
        if (exists) cinema_->Play(path);
      };
    }
    Enter(level);
  }

  void Play(const std::string& step) {
    step_ = step;
    BeginFrame();
    Do(step);
    Do("settle");
    if (IsWhole()) fullest_ = std::max(fullest_, TimeToPaintAll());
    if (cinema_) cinema_->Show(driver_.engine());
    Rest();
  }

  void PlayFilms() {
    if (!IsWhole()) return;
    driver_.after_step = {};
    driver_.engine().SetScreen({1920, 1080});
    std::set<std::string> stories;
    driver_.engine().scene.ForEach([&](const Object& object) { stories.insert(object.story); });
    stories.erase("");
    for (const std::string& story : stories) PlayFilm(story);
  }

  void Report() {
    ReportRooms();
    if (!only_rooms_) ReportFrames();
  }

 private:
  struct Frame {
    double seconds, busy;
    const std::string *room, *step;  // of `names_`
  };

  bool IsWhole() const { return !only_rooms_ && !only_frames_; }

  void ReportRooms() const {
    std::cout << "resting " << 100 * std::ranges::max(rested_ | std::views::values) << "\n";
    std::clog << "Resting rooms, in percent of a core:\n";
    for (const auto& [room, share] : rested_) std::fprintf(stderr, "%7.1f  %s\n", 100 * share, room.c_str());
  }

  void ReportFrames() {
    constexpr std::size_t NAMED = 12;
    const auto late = std::ranges::count_if(frames_, [](const Frame& f) { return f.seconds > Engine::TICK; });
    std::ranges::sort(frames_, std::greater(), &Frame::seconds);
    std::cout << "playable " << playable_ << "\nfullest " << fullest_ * 1000 << "\nlate "
              << 100.0 * double(late) / double(frames_.size()) << "\nlongest "
              << frames_.front().seconds * 1000 << "\nfilm " << film_ * 1000 << "\nmemory " << MostMegabytes()
              << "\n";
    std::fprintf(stderr,
                 "The longest of %zu frames: milliseconds, those that the frame loop itself was at work, the "
                 "room and the step\n",
                 frames_.size());
    frames_.resize(std::min(frames_.size(), NAMED));
    for (const Frame& frame : frames_) {
      std::fprintf(stderr, "%7.1f%7.1f  %-22s %s\n", frame.seconds * 1000, frame.busy * 1000,
                   frame.room->c_str(), frame.step->c_str());
    }
    if (IsWhole()) std::clog << "The longest frame of a film: " << film_shot_ << "\n";
  }

  void Do(const std::string& command) {
    const std::string answer = driver_.Run(command);
    if (answer.starts_with("error")) throw std::runtime_error(command + ": " + answer);
  }

  void Enter(const std::string& level) {
    if (!driver_.game().FindPlan(level)) throw std::runtime_error("there is no level called " + level);
    BeginFrame();
    const auto asked = frame_start_;
    driver_.game().LevelSwitch(level);
    do Do("wait 0.02");
    while (driver_.engine().IsSwitching() || driver_.level().room.IsSwitching());
    playable_ = Since(asked);
    Do("set see_tutorial.state.no -1");  // walkthroughs turn no pages of it
    Play("settle");
  }

  void BeginFrame() {
    frame_start_ = Clock::now();
    busy_before_ = ProcessorSeconds();
  }

  void EndFrame() {
    if (only_rooms_ && !driver_.engine().pictures.IsPrefetching()) return;
    driver_.engine().painter.Paint();
    const double took = Since(frame_start_), busy = ProcessorSeconds() - busy_before_;
    // The switch to the next level lies behind its loading screen.
    if (playable_ > 0 && driver_.level().plan.name == level_)
      frames_.push_back({took, busy, &*names_.insert(driver_.level().room.GetCurrent()).first,
                         &*names_.insert(step_).first});
    // Time passes as in a window only where that matters: pictures are read and scaled while the game goes on.
    const Engine& engine = driver_.engine();
    if (playable_ == 0 || engine.pictures.IsPrefetching() || Copies::AreAwaited())
      std::this_thread::sleep_for(Seconds(Engine::TICK - took));
    BeginFrame();
  }

  // What each room costs that the player only looks at, as a part of the time that passes meanwhile.
  void Rest() {
    constexpr int TICKS = 120;
    const std::string room = driver_.level().room.GetCurrent();
    // Nobody rests while a question burns down.
    if (driver_.level().plan.name != level_ || rested_.contains(room) ||
        driver_.level().timed_choice.IsOpen())
      return;
    const Action after_step = std::exchange(driver_.after_step, [this] { driver_.engine().painter.Paint(); });
    do {
      Do("wait 1");
      std::this_thread::sleep_for(Seconds(0.1));
    } while (driver_.engine().pictures.IsPrefetching() || Copies::AreAwaited());
    // After a while the window shows every fourth step.
    driver_.engine().painter.SetCalm(true);
    int steps = 0;
    driver_.after_step = [&] {
      if (++steps % 4 == 0) driver_.engine().painter.Paint();
    };
    const double before = double(std::clock());
    for (int tick = 0; tick < TICKS; ++tick) Do("wait " + std::to_string(Engine::TICK));
    rested_[room] = (double(std::clock()) - before) / CLOCKS_PER_SEC / (TICKS * Engine::TICK);
    driver_.after_step = after_step;
    driver_.engine().painter.SetCalm(false);
    BeginFrame();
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
  const bool only_rooms_, only_frames_;
  Driver driver_;
  std::unique_ptr<Cinema> cinema_;  // where there is a screen
  Clock::time_point frame_start_;
  double busy_before_ = 0;
  double playable_ = 0, fullest_ = 0;  // seconds
  std::vector<Frame> frames_;          // since it could be played
  std::set<std::string> names_;
  std::string step_;
  std::map<std::string, double> rested_;  // by room, what it takes of a core
  double film_ = 0;                       // seconds
  std::string film_shot_;
};

}  // namespace

int main(int argc, char** argv) try {
  const std::string level = argc > 1 ? argv[1] : "", how = argc > 2 ? argv[2] : "";
  std::vector<std::string> steps = ReadWalkthrough(level);
  if (level == "menu")
    steps = {"goto rm_achievements", "goto rm_collectibles", "goto rm_credits", "goto rm_menu"};
  if (steps.empty()) throw std::runtime_error("there is no walkthrough of the level '" + level + "'");
  Walk walk(level, how);
  for (const std::string& step : steps) walk.Play(step);
  walk.PlayFilms();
  walk.Report();
} catch (const std::exception& fault) {
  std::cerr << fault.what() << "\n";
  return 1;
}
