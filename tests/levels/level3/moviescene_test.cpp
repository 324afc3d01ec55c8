// Directing Zud: a take is judged as a whole, and a failure costs only that take.
#include "tests/playing.h"

namespace {

using MovieScene = Playing;

TEST_F(MovieScene, AWrongTakeOrAResetKeepsTheTakesBeforeIt) {
  const auto press = [this](std::initializer_list<int> buttons) {
    for (const int button : buttons) Do({"click spr_moviescene_button_" + std::to_string(button)});
    return Ask("state progress.std.win_moviescene.level") + Ask("state progress.std.win_moviescene.state");
  };
  Do({"start level3", "answer 2", "read", "goto mg_moviescene"});
  EXPECT_EQ(press({2, 4, 1, 2}), "2[1,2]");
  EXPECT_EQ(press({3}), "2[]");
  press({5});
  Do({"click obj_int_button_reset_impl"});
  EXPECT_EQ(press({5, 2, 3}), "3[]");

  // As games were saved before.
  Ask(R"(set progress.std.win_moviescene {"start":1,"state":{"level":2,"state":[1]}})");
  Do({"switch level3", "goto mg_moviescene"});
  EXPECT_EQ(press({2}), "2[1,2]");
}

}  // namespace
