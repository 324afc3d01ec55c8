// The game in a window: veltrane [LEVEL [PARAM]]. Without a level it opens the menu.
#include <exception>
#include <iostream>

#include "engine/backend/sdl_speaker.h"
#include "engine/backend/sdl_window.h"
#include "engine/engine.h"
#include "engine/folders.h"
#include "game/framework/game.h"
#include "levels/levels.h"
#include "tests/sample/sample.h"

int main(int argc, char** argv) {
  try {
    SdlWindow window("Veltrane");
    SdlSpeaker speaker;
    Engine engine({.data = DataFolder(), .profiles = ProfileFolder(), .screen = window.screen()}, speaker,
                  window);
    auto levels = AllLevels();
    levels.push_back(SampleLevel());
    Game game(engine, std::move(levels));
    game.has_window = true;
    game.Start(argc > 1 ? argv[1] : "", argc > 2 ? argv[2] : "");
    RunWindow(engine, window);
  } catch (const std::exception& fault) {
    std::cerr << "The game cannot run: " << fault.what() << "\n";
    return 1;
  }
}
