// A film's sounds come at their shots, and none outlasts it.
#include "game/telling/cut_scenes.h"

#include <gmock/gmock.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "game/player/progress.h"
#include "game/story.h"
#include "tests/driver.h"

namespace {

// In the sample level, as "vid_test"; gives its storyboard.
std::string MakeFilm(Driver& game, const std::string& shots) {
  game.Run("start sample");
  game.Run("settle");
  const std::string story = "assets/levels/sample/rm_trail/test" + std::to_string(getpid());
  const std::string file = game.engine().setup.data + "/" + story + ".txt";
  std::ofstream(file) << shots;
  game.engine().storyboards.Get(story);
  std::filesystem::remove(file);
  game.level().scene.Create("vid_test", Kind::VIDEO, "rm_kitchen");
  game.level().scene.Set("vid_test", {.story = story});
  return story;
}

TEST(CutScenes, SoundsComeWithTheirShotsAndEndWithASkip) {
  Driver game;
  const std::string story =
      MakeFilm(game, "2 back sound first\n2 back cut sound aud_ho_mus\n2 back sound never\n");
  const std::string music = game.engine().setup.data + "/" + story + ".ogg";
  std::filesystem::copy(game.engine().setup.data + "/assets/levels/common/audio/aud_maintheme_mus.ogg",
                        music);
  game.engine().sound.Length(story);
  std::filesystem::remove(music);

  Sound& sound = game.engine().sound;
  std::vector<std::string> heard;
  sound.on_play = [&](const std::string& path, Channel, bool) {
    heard.push_back(path.substr(path.rfind('/') + 1));
  };
  game.level().cut_scenes.Play("vid_test", {.sounds = {"aud_mg_mus"}, .voice = "voice"}, [] {});
  game.Run("wait 1.9");
  EXPECT_THAT(heard, testing::ElementsAre("test" + std::to_string(getpid()), "aud_mg_mus", "voice", "first"));
  game.Run("wait 0.2");
  EXPECT_TRUE(sound.IsPlaying("assets/levels/common/audio/aud_ho_mus"));
  EXPECT_EQ(game.Run("click obj_int_dialog_video_skip"), "ok");
  EXPECT_FALSE(sound.IsPlaying("assets/levels/common/audio/aud_ho_mus"));
  EXPECT_FALSE(sound.IsPlaying("assets/levels/common/audio/aud_mg_mus"));
  EXPECT_FALSE(sound.IsPlaying(story));
  game.Run("wait 3");
  EXPECT_THAT(heard, testing::Not(testing::Contains("never")));
  sound.on_play = {};
}

TEST(CutScenes, WhoeverSkipsAnEndingSeesItsLastShot) {
  Driver game;
  MakeFilm(game, "9 back\n9 back\n5 back\n");
  game.level().progress.Entry(FinalStory("sample"))["state"]["ending"] = 1;
  int ends = 0;
  game.level().cut_scenes.Play("vid_test", {}, [&] { ++ends; });
  game.Run("wait 1");
  EXPECT_EQ(game.Run("click obj_int_dialog_video_skip"), "ok");
  game.Run("wait 1");
  EXPECT_NEAR(game.level().scene.Get("vid_test").played, 19, 0.1);
  game.Run("wait 60");
  EXPECT_EQ(ends, 0);
  game.Run("press 300 300");
  EXPECT_EQ(ends, 1);
}

}  // namespace
