// The base of a test that plays through the driver. A command that fails, fails the test.
#pragma once

#include <gmock/gmock.h>

#include "tests/driver.h"

class Playing : public testing::Test {
 protected:
  // Its answer, without the "ok".
  std::string Ask(const std::string& command) {
    const std::string answer = driver.Run(command);
    EXPECT_FALSE(answer.starts_with("error")) << command << ": " << answer;
    return answer.size() > 3 ? answer.substr(3) : "";
  }
  // All is settled after each.
  void Do(std::initializer_list<std::string> commands) {
    for (const std::string& command : commands) Ask(command), Ask("settle");
  }

  bool IsDone(const std::string& event) { return Ask("done " + event) == "yes"; }
  bool Exists(const std::string& object) { return level().scene.Exists(object); }
  Level& level() { return driver.level(); }

  Driver driver;
};
