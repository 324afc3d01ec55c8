// The game in a window: veltrane [LEVEL [PARAM]]. Without a level it opens the menu.
#include <exception>
#include <iostream>

#include "engine/backend/sdl_speaker.h"
#include "engine/backend/sdl_window.h"
#include "engine/engine.h"
#include "engine/platform/folders.h"
#include "game/game.h"
#include "levels/levels.h"

int main(int argc, char** argv) {
  try {
    SdlWindow window("Veltrane");
    SdlSpeaker speaker;
    Engine engine({.data = DataFolder(), .profiles = ProfileFolder(), .screen = window.screen()}, speaker,
                  window);
    Game game(engine, AllLevels());
    game.has_window = true;
    game.Start(argc > 1 ? argv[1] : "", argc > 2 ? argv[2] : "");
    RunWindow(engine, window);
  } catch (const std::exception& fault) {
    std::cerr << "The game cannot run: " << fault.what() << "\n";
    return 1;
  }
}
