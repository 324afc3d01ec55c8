// What the scales behind the clock make of the four choices.
#include <gtest/gtest.h>

#include "levels/levelext/levelext.h"
#include "tests/driver.h"

namespace {

struct Night {
  std::string choices;  // in the order of the story; 0 for none, and "-" for one that is still to come
  int karma;
};

TEST(Karma, CountsTheKindAnswersAgainstTheOthers) {
  const std::string events[] = {"choice4_1", "choice4_2", "dlg_salesman", "choice4_4"};
  for (const Night& night :
       {Night{"----", 0}, {"1---", 1}, {"0---", -1}, {"1121", 4}, {"1123", 4}, {"2212", -4}, {"2121", 2}}) {
    Driver driver;
    ASSERT_EQ(driver.Run("start levelext"), "ok");
    for (std::size_t i = 0; i < 4; ++i) {
      const char answer = night.choices[i];
      if (answer == '-') continue;
      const std::string state = answer == '0' ? "" : std::string(R"(,"state":{"choice":)") + answer + "}";
      driver.Run("set progress.ext." + events[i] + R"( {"done":1)" + state + "}");
    }
    EXPECT_EQ(levelext::Karma(driver.level()), night.karma) << night.choices;
  }
}

}  // namespace
