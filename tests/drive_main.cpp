// Plays the game without a window by the commands that it reads; driver.h lists them.
#include <iostream>

#include "tests/driver.h"

int main() {
  Driver driver;
  bool all_well = true;
  for (std::string line; std::getline(std::cin, line);) {
    const std::string answer = driver.Run(line);
    std::cout << answer << std::endl;
    for (const std::string& trace : driver.TakeTraces()) std::clog << trace << "\n";
    all_well = all_well && !answer.starts_with("error");
  }
  return all_well ? 0 : 1;
}
