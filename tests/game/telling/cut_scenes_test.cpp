// A film's sounds come at their shots, and none outlasts it but the one that shall.
#include "game/telling/cut_scenes.h"

#include <gmock/gmock.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "tests/driver.h"

namespace {

TEST(CutScenes, SoundsComeWithTheirShotsAndEndWithASkip) {
  Driver game;
  game.Run("start sample");
  game.Run("settle");
  const std::string story = "assets/levels/sample/rm_trail/test" + std::to_string(getpid());
  const std::string file = game.engine().setup.data + "/" + story + ".txt";
  std::ofstream(file) << "2 back sound first\n2 back cut sound aud_ho_mus\n2 back sound never\n";
  game.engine().storyboards.Get(story);
  std::filesystem::remove(file);
  const std::string music = game.engine().setup.data + "/" + story + ".ogg";
  std::filesystem::copy(game.engine().setup.data + "/assets/levels/common/audio/aud_maintheme_mus.ogg",
                        music);
  game.engine().sound.Length(story);
  std::filesystem::remove(music);
  game.level().scene.Create("vid_test", Kind::VIDEO, "rm_kitchen");
  game.level().scene.Set("vid_test", {.story = story});

  Sound& sound = game.engine().sound;
  std::vector<std::string> heard;
  sound.on_play = [&](const std::string& path, Channel, bool) {
    heard.push_back(path.substr(path.rfind('/') + 1));
  };
  game.level().cut_scenes.Play(
      "vid_test", {.sounds = {"aud_mg_mus"}, .voice = "voice", .plays_on = "aud_maintheme_mus"}, [] {});
  game.Run("wait 1.9");
  EXPECT_THAT(heard, testing::ElementsAre("test" + std::to_string(getpid()), "aud_mg_mus", "voice",
                                          "aud_maintheme_mus", "first"));
  game.Run("wait 0.2");
  EXPECT_TRUE(sound.IsPlaying("assets/levels/common/audio/aud_ho_mus"));
  EXPECT_EQ(game.Run("click obj_int_dialog_video_skip"), "ok");
  EXPECT_FALSE(sound.IsPlaying("assets/levels/common/audio/aud_ho_mus"));
  EXPECT_FALSE(sound.IsPlaying("assets/levels/common/audio/aud_mg_mus"));
  EXPECT_FALSE(sound.IsPlaying(story));
  EXPECT_TRUE(sound.IsPlaying("assets/levels/common/audio/aud_maintheme_mus"));
  game.Run("wait 3");
  EXPECT_THAT(heard, testing::Not(testing::Contains("never")));
  sound.on_play = {};
}

}  // namespace
