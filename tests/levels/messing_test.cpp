// The one who messes about: presses whatever there is, drops anything anywhere, opens windows and leaves them, quits and
// comes back. Whoever takes over from there gets to an ending all the same.
#include <gmock/gmock.h>

#include <random>
#include <set>

#include "game/content/director.h"
#include "game/interface/interface.h"
#include "game/places/room.h"
#include "game/play/notes.h"
#include "tests/driver.h"
#include "tests/levels/played.h"
#include "tests/levels/recorded.h"

namespace {

constexpr int SEEDS = 2, SEEDS_IN_FULL = 20;

class Messer : public Recorded {
 public:
  Messer(Driver& driver, const std::string& level, int seed)
      : Recorded(driver, level), seed_(seed), random_(seed) {
    collects = false;
  }

 private:
  int Draw(std::size_t limit) { return int(random_() % limit); }
  bool OneIn(int times) { return Draw(times) == 0; }

  // In turns with somebody sensible, up to some step: the further the story has got, the more there is to mess about with.
  void Play() override {
    Start();
    const int last = Draw(level().plan.progress.size());
    while (!HasEnded()) {
      if (level().plan.name == level_name && CountDone() < last && OneIn(4)) MessAbout();
      // Whoever has some left for a thing may lack it for what follows.
      if (PaysEnergy()) Do("energy " + std::to_string(OneIn(4) ? Draw(40) : 500));
      PlayAStep();
    }
  }

  bool PaysEnergy() const { return seed_ % 2 == 1; }

  void Start() {
    Do(std::string("start --edition ") + (PaysEnergy() ? "free" : "collector") + " --seed " +
       std::to_string(seed_) + " --profiles " + folder_.path() + " " + level_name);
  }

  void MessAbout() {
    constexpr int MOST = 40, PATIENCE = 5;
    log += "# messes about\n";
    for (int left = Draw(MOST); left > 0 && level().plan.name == level_name; --left) Mess();
    log += "# is sensible again\n";
    Try("wait 1");
    if (level().IsMenu()) Start();
    // What plays may rest under a window, so nothing settles before that is closed.
    for (int tries = 0; tries < PATIENCE && IsLookingAtSomething(); ++tries) {
      // A task waits for its own click; Escape leads to the menu over it.
      Try(level().interface.GetIntShown() == "int_dialog_task" ? "click obj_int_dialog_task" : "key escape");
      Try("wait 1");
    }
    Do("settle");
  }

  bool IsLookingAtSomething() {
    const bool is_elsewhere = !level().director.Find(level().room.GetCurrent());  // among the awards, say
    return is_elsewhere || !level().interface.GetIntShown().empty() || !level().notes.GetLargeNote().empty();
  }

  void Mess() {
    switch (Draw(30)) {
      case 0: return Try("key escape");
      case 1:
        if (OneIn(2)) Try("close");  // or is killed
        return Start();
      case 2: return OneIn(4) ? Do("switch menu game") : Try("settle");
      case 3:
      case 4: return Try("press " + Anywhere());
      case 5:
      case 6:
      case 7:
      case 8:
      case 9: return Try("drag " + Item() + " " + (OneIn(3) ? Anywhere() : Thing()));
      case 10: return Try("drag " + Thing() + " " + (OneIn(3) ? Anywhere() : Thing()));
      default:
        Try("click " + Thing());
        if (OneIn(3)) Try("wait " + std::to_string(Draw(4)));
    }
  }

  // Also the sensible one has no patience with a thing that is new to him: he clicks on in the same point, whatever
  // lies there by then.
  std::string Run(const std::string& command) override {
    constexpr int MOST = 5;
    const std::string thing = command.substr(command.find(' ') + 1);
    const bool is_new = command.starts_with("click ") && level().scene.IsBelow(thing, Scene::LEVEL) &&
                        driver.CanPress(thing) && known_.insert(thing).second;
    if (!is_new) return Recorded::Run(command);
    Try(command);
    const Vec point = driver.engine().input.Cursor();
    for (int left = Draw(MOST); left > 0; --left) {
      Try("wait " + std::to_string(0.1 * (1 + Draw(10))));
      Try("press " + std::to_string(int(point.x)) + " " + std::to_string(int(point.y)));
    }
    return Recorded::Run("wait 0");
  }

  // Most of it does not work. But nothing may break.
  void Try(const std::string& command) {
    log += command + "\n";
    const std::string answer = driver.Run(command);
    if (answer.find("handler") != answer.npos) GiveUp(answer);
    if (driver.engine().HasQuit()) Start();
  }

  std::string Anywhere() { return std::to_string(Draw(1366) - 171) + " " + std::to_string(Draw(768)); }

  std::string Thing() {
    std::vector<std::string> things;
    for (const Placed& placed : driver.engine().scene.Layout()) {
      if (placed.takes_input && !placed.object->bindings.empty()) things.push_back(placed.object->name);
    }
    return things.empty() ? Anywhere() : things[Draw(things.size())];
  }

  std::string Item() {
    std::istringstream answer(driver.Run("inventory"));
    std::vector<std::string> items{std::istream_iterator<std::string>(answer), {}};
    const int item = Draw(items.size());  // the first word is "ok"
    return item == 0 ? Thing() : "inv_" + items[item];
  }

  const int seed_;
  std::mt19937 random_;
  std::set<std::string> known_;
  const ScratchFolder folder_;
};

class Messing : public testing::TestWithParam<LevelPart> {};

TEST_P(Messing, ReachesAnEnding) {
  const auto [level, first] = GetParam();
  for (int seed = first; seed < SEEDS_IN_FULL && !HasFailure();
       seed += SEEDS * EveryNth(SEEDS_IN_FULL, SEEDS)) {
    Driver driver;
    Messer(driver, level, seed).ExpectAnEnding();
  }
}

INSTANTIATE_TEST_SUITE_P(Levels, Messing, LevelParts(SEEDS), PartName);

}  // namespace
