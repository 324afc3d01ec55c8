// The game in a window.
#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <csignal>
#include <cstdlib>
#include <exception>
#include <filesystem>
#include <iostream>
#include <thread>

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

// A terminal that was closed or a limit on files must not end the game: a write then fails as on a full disk. Programs
// that the game opens inherit no handler, but would inherit that a signal is ignored.
void OutliveSignals() {
  for (const int number : {SIGPIPE, SIGXFSZ}) std::signal(number, [](int) {});
}

void CheckData() {
  if (!std::filesystem::exists(DataFolder() + "/assets"))
    throw std::runtime_error("its pictures and sounds are missing in " + DataFolder() +
                             ".\nStart it with ./play, which makes them.");
}

// What is left is to let go of the machine, and a sound server that hangs would never let go.
void EndWithinASecond(int status) {
  std::thread([status] {
    std::this_thread::sleep_for(std::chrono::seconds(1));
    std::_Exit(status);
  }).detach();
}

// Returns the status that the program ends with.
int Play(const Launch& launch) {
  CheckData();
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
  const int status = RunWindow(engine, window) ? 0 : 1;
  window.Hide();
  EndWithinASecond(status);
  return status;
}

}  // namespace

int main(int argc, char** argv) {
  OutliveSignals();
  const std::vector<std::string> words(argv + 1, argv + argc);
  if (std::ranges::count(words, "--help") > 0) {
    std::cout << "veltrane " << Launch::USAGE << "\n";
    return 0;
  }
  try {
    return Play(ReadLaunch(words));
  } catch (const std::exception& fault) {
    const std::string message = std::string("The game cannot run: ") + fault.what();
    std::cerr << message << "\n";
    // Whoever gives no arguments may see no terminal.
    if (words.empty()) SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "Veltrane", message.c_str(), nullptr);
    return 1;
  }
}
