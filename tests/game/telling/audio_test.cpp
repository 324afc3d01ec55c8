#include "game/telling/audio.h"

#include <gmock/gmock.h>

#include <set>

#include "tests/driver.h"

namespace {

class AudioTest : public testing::Test {
 protected:
  AudioTest() {
    game.Run("start sample");
    game.Run("settle");
    audio().StopAllMus();
    audio().StopAllEnv();
    game.Run("wait 3");
    game.engine().sound.on_play = [this](const std::string& path, Channel, bool) {
      started.push_back(path.substr(std::string("assets/levels/").size()));
    };
  }
  bool Plays(const std::string& path) { return game.engine().sound.IsPlaying("assets/levels/" + path); }

  Audio& audio() { return game.level().audio; }

  Driver game;
  std::vector<std::string> started;
};

TEST_F(AudioTest, APlaceHasOneAmbienceUnlessASetIsAskedFor) {
  audio().PlayAudio("env", "wind", true);
  audio().PlayAudio("env", "rain", true);
  audio().PlayAudio("env", "common/ad_temp_env", true);
  audio().PlayAudio("env", "rain", true);  // goes on
  EXPECT_EQ(started.size(), 3);
  EXPECT_FALSE(Plays("wind"));
  EXPECT_TRUE(Plays("rain"));
  EXPECT_TRUE(Plays("common/ad_temp_env"));

  audio().EnvPlay({"rain", "fire"});
  EXPECT_TRUE(Plays("rain") && Plays("fire"));
  EXPECT_FALSE(Plays("common/ad_temp_env"));
  EXPECT_EQ(started.size(), 4);

  audio().PlayAudio("nothing", "wind", true);
  audio().StopAllEnv("fire");
  EXPECT_TRUE(Plays("fire"));
  EXPECT_FALSE(Plays("rain") || Plays("wind"));
}

TEST_F(AudioTest, AmbientMusicNeverRepeatsATrackAtOnce) {
  audio().PlayMusEnv();
  game.Run("wait 6000");
  ASSERT_GT(started.size(), 30);
  for (std::size_t i = 1; i < started.size(); ++i) EXPECT_NE(started[i], started[i - 1]);
  for (const std::string& track : started)
    EXPECT_GT(game.engine().sound.Length("assets/levels/" + track), 0) << track;

  audio().PlayAudio("mus", "aud_danger1_mus", true);
  started.clear();
  game.Run("wait 300");
  EXPECT_TRUE(started.empty());
}

TEST_F(AudioTest, ANamedTrackPlaysAgainAndAgainOrOnce) {
  audio().PlayMusEnv("common/audio/aud_ho_mus", true);
  game.Run("wait 300");
  EXPECT_THAT(started, testing::ElementsAre("common/audio/aud_ho_mus"));
  EXPECT_TRUE(Plays("common/audio/aud_ho_mus"));

  started.clear();
  audio().PlayMusEnv("common/audio/aud_unknown");
  game.Run("wait 60");
  ASSERT_EQ(started.size(), 2);
  EXPECT_THAT(started[1], testing::StartsWith("common/audio/mus_env/aud_track"));
}

TEST_F(AudioTest, AFilmEndsTheMusicForGood) {
  audio().PlayMusEnv();
  audio().Hush();
  game.Run("wait 3");
  EXPECT_FALSE(Plays(started.front()));
  audio().VolumeFadingOff();
  game.Run("wait 300");
  EXPECT_EQ(started.size(), 1);
}

TEST_F(AudioTest, AnAmbienceHasCallsNowAndThen) {
  audio().EnvPlay({"common/audio/level1/aud_mountaintrail_env"});
  game.Run("wait 1000");
  std::map<std::string, int> calls;
  for (std::size_t i = 1; i < started.size(); ++i) ++calls[started[i]];
  EXPECT_GE(calls.size(), 3);
  for (const auto& [call, times] : calls) {
    EXPECT_THAT(call, testing::StartsWith("common/audio/level1/aud_mountaintrail_env."));
    EXPECT_LT(times, 25);
  }
}

}  // namespace
