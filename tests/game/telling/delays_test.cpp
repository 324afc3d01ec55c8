#include "game/telling/delays.h"

#include <gmock/gmock.h>

#include "tests/driver.h"

using testing::ElementsAre;

namespace {

class DelaysTest : public testing::Test {
 protected:
  DelaysTest() {
    game.Run("start sample");
    game.Run("settle");
    game.engine().sound.on_play = [this](const std::string& path, Channel, bool) { sounds.push_back(path); };
  }
  Action Note(const std::string& call) {
    return [this, call] { calls.push_back(call); };
  }
  Scene& scene() { return game.level().scene; }

  Delays& delays() { return game.level().delays; }

  Driver game;
  std::vector<std::string> calls, sounds;
};

TEST_F(DelaysTest, CallsOfOneNameReplaceEachOther) {
  delays().DelayFunc(2, Note("first"), "", "tmr_one");
  delays().DelayFunc(0, Note("unnamed"));
  game.Run("wait 1");
  delays().DelayFunc(2, Note("second"), "", "tmr_one");
  game.Run("wait 1.5");
  EXPECT_THAT(calls, ElementsAre("unnamed"));
  game.Run("wait 1");
  EXPECT_THAT(calls, ElementsAre("unnamed", "second"));
}

TEST_F(DelaysTest, PollingEndsWithItsTimerOrItsParent) {
  scene().Create("zz_pond", Kind::GROUP, Scene::LEVEL);
  const std::function<void()> poll = [&] {
    calls.push_back("poll");
    delays().DelayFunc(0.1, poll, "zz_pond", "tmr_pond");
  };
  poll();
  game.Run("wait 0.55");
  EXPECT_EQ(calls.size(), 6);
  scene().Delete("zz_pond");
  game.Run("wait 1");
  EXPECT_EQ(calls.size(), 6);
}

TEST_F(DelaysTest, TheSharedTimerWaitsWhileTheRoomIsCovered) {
  delays().PlayTimer(Note("first"), 1);
  delays().PlayTimer(Note("second"), 1);
  for (const char* view : {"map", "bonus room"}) delays().HoldTimer(view, true);
  delays().HoldTimer("map", false);
  game.Run("wait 2");
  EXPECT_THAT(calls, ElementsAre());
  delays().HoldTimer("bonus room", false);
  game.Run("wait 1.1");
  EXPECT_THAT(calls, ElementsAre("second"));
}

}  // namespace
