// Plays the game without a window.
//
//   drive                          by the commands that it reads; driver.h lists them
//   drive --walk LEVEL [--give]    by itself, and prints the level's walkthrough.txt (players/walkthrough.h)
#include <iostream>

#include "tests/driver.h"
#include "tests/players/player.h"
#include "tests/players/walkthrough.h"

namespace {

bool FollowCommands() {
  Driver driver;
  bool all_well = true;
  for (std::string line; std::getline(std::cin, line);) {
    const std::string answer = driver.Run(line);
    std::cout << answer << std::endl;
    for (const std::string& trace : driver.TakeTraces()) std::clog << trace << "\n";
    all_well = all_well && !answer.starts_with("error");
  }
  return all_well;
}

}  // namespace

int main(int argc, char** argv) try {
  const std::vector<std::string> words(argv + 1, argv + argc);
  if (words.empty()) return FollowCommands() ? 0 : 1;
  const bool give = words.size() == 3 && words[2] == "--give";
  if (words[0] != "--walk" || (words.size() != 2 && !give)) {
    std::cerr << "usage: drive [--walk LEVEL [--give]]\n";
    return 2;
  }
  PrintWalkthrough(words[1], std::cout, give);
} catch (const Player::Stuck& stuck) {
  std::cerr << "Stuck " << stuck.what() << "\n";
  return 1;
}
