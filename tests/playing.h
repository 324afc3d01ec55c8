// The base of a test that plays through the driver. A command that fails, fails the test.
#pragma once

#include <gmock/gmock.h>

#include "tests/driver.h"
#include "tests/scratch_folder.h"

class Playing : public testing::Test {
 protected:
  // Its answer, without the "ok".
  std::string Ask(const std::string& command) { return Ask(driver, command); }
  // The same of a second game.
  static std::string Ask(Driver& game, const std::string& command) {
    const std::string answer = game.Run(command);
    EXPECT_FALSE(answer.starts_with("error")) << command << ": " << answer;
    return answer.size() > 3 ? answer.substr(3) : "";
  }
  // All is settled after each.
  std::string Do(const std::string& command) {
    const std::string answer = Ask(command);
    Ask("settle");
    return answer;
  }
  void Do(std::initializer_list<std::string> commands) {
    for (const std::string& command : commands) Do(command);
  }

  bool IsDone(const std::string& event) { return Ask("done " + event) == "yes"; }
  bool Exists(const std::string& object) { return level().scene.Exists(object); }
  Level& level() { return driver.level(); }

  const ScratchFolder folder;  // for players who outlast a start: "start --profiles " + folder.path()
  Driver driver;
};
