/*
 * Drives a whole Engine against a silent speaker and window, whose fields show what reached them.
 * The tests change the engine through parts such as its scene, sound and device, advance it with
 * Step where time matters, and compare getters or a log of callbacks. The last test needs Messages
 * alone.
 */
#include "engine/engine.h"

#include <gmock/gmock.h>
#include <unistd.h>

#include <filesystem>

#include "engine/backend/silent.h"
#include "tests/scratch_folder.h"

namespace {

// Members are built in declaration order, and folder needs scratch_ as setup needs folder, so keep
// them in this order.
class EngineTest : public testing::Test {
 protected:
  const ScratchFolder scratch_;
  const std::string folder = scratch_.path();
  const Engine::Setup setup{.data = folder, .profiles = folder, .screen = {1366, 768}};
  SilentSpeaker speaker;
  SilentWindow window;
};

TEST_F(EngineTest, TheNextStartTakesUpThePlayersSettings) {
  {
    Engine engine(setup, speaker, window);
    EXPECT_TRUE(engine.IsWide());
    engine.sound.SetVolume(Channel::SOUNDTRACK, 0.25);
    engine.SetGamma(1.2);
    engine.SetWide(false);
    engine.UseSystemCursor(true);
    engine.device.performance_mode = 1;
    engine.device.SetFullScreen(true);
    engine.Close();
  }
  // Clears what the first run left in the window, so full_screen can be true below only if the
  // second engine restored it.
  window = {};
  Engine engine(setup, speaker, window);
  EXPECT_EQ(engine.sound.Volume(Channel::SOUNDTRACK), 0.25);
  EXPECT_EQ(engine.sound.Volume(Channel::VOICE), 1);
  EXPECT_EQ(engine.Gamma(), 1.2);
  EXPECT_FALSE(engine.IsWide());
  EXPECT_TRUE(engine.UsesSystemCursor());
  EXPECT_EQ(engine.device.performance_mode, 1);
  EXPECT_TRUE(window.full_screen);
}

TEST_F(EngineTest, AScreenThatRefusesIsToldWithinTheCall) {
  // 1024 by 768 is 4:3, narrower than the fixture's 1366 by 768, so the wide picture is refused.
  Engine engine({.data = folder, .profiles = folder, .screen = {1024, 768}}, speaker, window);
  Subscriptions subscriptions(engine.messages);
  Value heard;
  subscriptions.On("Event_Application_ToggleFullScreen", [&](const Value& record) { heard = record; });
  const Value refused = {{"togglefullscreen", false}, {"togglewidescreen", false}};
  EXPECT_FALSE(engine.SetWide(true));
  EXPECT_EQ(heard, refused);
  EXPECT_TRUE(engine.device.SetFullScreen(true));
  // heard still holds the earlier refusal, so this passes only if the successful call sent a
  // different record.
  EXPECT_NE(heard, refused);
  window.can_full_screen = false;
  EXPECT_FALSE(engine.device.SetFullScreen(false));
  EXPECT_EQ(heard, refused);
}

TEST_F(EngineTest, NothingMovesAndNothingIsHeardWhileNobodyLooks) {
  Engine engine(setup, speaker, window);
  engine.scene.Create("tmr_door", Kind::TIMER, Scene::LEVEL);
  engine.scene.StartTimer("tmr_door", 1);
  engine.Pause(true);
  // The same 120 ticks run again after the pause and bring the timer to 0, which proves them long
  // enough.
  for (int tick = 0; tick < 120; ++tick) engine.Step(Engine::TICK);
  EXPECT_EQ(engine.scene.TimeLeft("tmr_door"), 1);
  EXPECT_TRUE(speaker.held);
  engine.Pause(false);
  for (int tick = 0; tick < 120; ++tick) engine.Step(Engine::TICK);
  EXPECT_EQ(engine.scene.TimeLeft("tmr_door"), 0);
  EXPECT_FALSE(speaker.held);
}

TEST_F(EngineTest, NothingOfTheOldLevelRunsAfterASwitch) {
  Engine engine(setup, speaker, window);
  std::vector<std::string> log;
  const auto note = [&](const std::string& what) { return [&log, what] { log.push_back(what); }; };
  const auto build = [&](const std::string& level) {
    log.push_back(level);
    engine.scene.Create("door", Kind::GROUP, Scene::LEVEL);
    engine.scene.Set("door", {.area = Rect{0, 0, 100, 100}});
    engine.scene.Bind("door", On::LEAVE, note(level + " left"));
    engine.scene.Bind("door", On::DROP, note(level + " dropped"));
    engine.scene.Animate("door", Track::X, {{0.1, 1}}, note(level + " moved"));
  };
  build("old");
  engine.input.Move({50, 50});
  engine.input.StartDrag("door");
  // By now the pointer is inside the door's area, a drag is under way and the animation is
  // unfinished, so "left", "dropped" and "moved" could each still come from the old level. The new
  // level's animation must also run despite this pause.
  engine.scene.PauseLevel(true);
  engine.SwitchLevel(note("goodbye"), [&] { build("new"); });
  EXPECT_THAT(log, testing::ElementsAre("old"));  // not within the call
  for (int tick = 0; tick < 10; ++tick) engine.Step(Engine::TICK);
  EXPECT_THAT(log, testing::ElementsAre("old", "goodbye", "new", "new moved"));
}

TEST_F(EngineTest, WhatIsNamedAndMissingIsTracedOnceWithItsPlace) {
  Engine engine(setup, speaker, window);
  std::vector<std::string> traces;
  engine.on_trace = [&](const std::string& line) { traces.push_back(line); };
  for (int i = 0; i < 2; ++i) {
    engine.scene.Set("obj_dooor", {.x = 1});
    engine.sound.Play("aud_dooor", Channel::SFX);
    engine.sound.Play("aud_nobody_recorded", Channel::VOICE);
  }
  using testing::HasSubstr;
  // Six calls leave two lines: the second round repeats names already traced, and the missing
  // voice file is not traced at all.
  EXPECT_THAT(traces, testing::ElementsAre(AllOf(HasSubstr("obj_dooor"), HasSubstr("engine_test.cpp:")),
                                           HasSubstr("aud_dooor")));
}

TEST(Messages, AreDeliveredAtOnceWhateverTheHandlersDo) {
  Messages messages;
  std::vector<std::string> log;
  auto passing = std::make_unique<Subscriptions>(messages);
  Subscriptions lasting(messages), late(messages);
  lasting.On("open", [&](const Value&) { log.push_back("replaced"); });
  lasting.On("open", [&](const Value& record) {
    log.push_back("open " + Read(record, "what", ""));
    // Ends a subscriber whose own "open" handler has not run yet: it is skipped, and its answer to
    // "who" goes too. The handler added next misses the message under way.
    passing.reset();
    late.On("open", [&](const Value&) { log.push_back("late"); });
    messages.Send("opened");
    log.push_back("done");
  });
  lasting.On("opened", [&](const Value&) { log.push_back("opened"); });
  passing->On("open", [&](const Value&) { log.push_back("of one who is gone"); });
  passing->Answer("who", [](const Value&) { return "me"; });
  EXPECT_EQ(messages.Ask("who"), "me");
  messages.Send("open", {{"what", "door"}});
  EXPECT_THAT(log, testing::ElementsAre("open door", "opened", "done"));
  EXPECT_EQ(messages.Ask("who"), nullptr);
}

}  // namespace
