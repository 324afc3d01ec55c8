// The game in a window.
#include <algorithm>
#include <exception>
#include <iostream>

#include "engine/backend/sdl_speaker.h"
#include "engine/backend/sdl_window.h"
#include "engine/engine.h"
#include "engine/platform/folders.h"
#include "game/game.h"
#include "game/launch.h"
#include "levels/levels.h"

namespace {

// Before any window opens, so that a mistake is also told where there is no screen.
Launch ReadLaunch(const std::vector<std::string>& words) {
  Launch launch{.edition = {.collector = true}};
  launch.Read(words);
  if (!launch.level.empty() && std::ranges::count(AllLevels(), launch.level, &LevelPlan::name) == 0)
    throw std::runtime_error("there is no level called " + launch.level);
  return launch;
}

void Play(const Launch& launch) {
  SdlWindow window("Veltrane");
  window.SetIcon(DataFolder() + "/assets/interface/common/icon.png");
  SdlSpeaker speaker;
  Engine engine({.data = DataFolder(), .profiles = ProfileFolder(), .screen = window.screen()}, speaker,
                window);
  launch.SetUp(engine);
  Game game(engine, AllLevels());
  game.has_window = true;
  game.Start(launch.level, launch.param);
  launch.Announce(engine);
  RunWindow(engine, window);
}

}  // namespace

int main(int argc, char** argv) {
  const std::vector<std::string> words(argv + 1, argv + argc);
  if (std::ranges::count(words, "--help") > 0) {
    std::cout << "veltrane " << Launch::USAGE << "\n";
    return 0;
  }
  try {
    Play(ReadLaunch(words));
  } catch (const std::exception& fault) {
    std::cerr << "The game cannot run: " << fault.what() << "\n";
    return 1;
  }
}
