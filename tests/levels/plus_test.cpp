// The plus on a composite item lights up while the player has found a part that is still to go in, be it too early.
#include <gmock/gmock.h>

#include "tests/driver.h"

TEST(Plus, LightsUpForWhatWasFound) {
  const struct {
    std::string level, found, item;
    bool lit;
  } CASES[] = {
      {"level1", "get_brokenlantern get_flint", "brokenlantern", false},  // nobody thinks of the flint yet
      {"level1", "get_brokenlantern get_flint get_candle use_candle", "brokenlantern", true},
      {"level1", "get_shatteredsphere get_partsphere33", "shatteredsphere", false},  // one of three pieces
      {"level2", "get_cane", "cane", false},
      {"level2", "get_cane get_net", "cane", true},  // before the rim that it hangs on
      {"levelext", "get_brokenspyglass get_spyglasspart44", "brokenspyglass", true},
      {"levelext", "get_vintagecase get_codewheel", "vintagecase", true}};
  for (const auto& [level, found, item, lit] : CASES) {
    Driver driver;
    for (const std::string& line : {"start " + level, std::string("settle"), "give " + found})
      EXPECT_EQ(driver.Run(line), "ok") << line;
    const std::string look = "ok assets/interface/inventory/plus";
    EXPECT_EQ(driver.Run("get inv_" + item + "_plus picture"), lit ? look : look + "_idle") << found;
  }
}
