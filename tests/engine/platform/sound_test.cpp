#include "engine/platform/sound.h"

#include <gmock/gmock.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/backend/silent.h"
#include "tests/scratch_folder.h"

using testing::DoubleNear;
using testing::ElementsAre;

namespace {

constexpr double TICK = 1.0 / 60;

std::string Little(std::uint64_t number, int size) {
  std::string bytes;
  for (; size > 0; --size, number >>= 8) bytes += char(number);
  return bytes;
}

// One second needs 1000 bytes.
std::string Wav(std::size_t bytes, std::uint32_t told_bytes) {
  const std::string format = "fmt " + Little(16, 4) + Little(1, 2) + Little(1, 2) + Little(500, 4) +
                             Little(1000, 4) + Little(2, 2) + Little(16, 2);
  const std::string comment = "LIST" + Little(3, 4) + "odd" + '\0';
  return "RIFF" + Little(0, 4) + "WAVE" + format + comment + "data" + Little(told_bytes, 4) +
         std::string(bytes, 0);
}

std::string OggPage(std::uint64_t samples, const std::string& content) {
  return "OggS" + Little(0, 2) + Little(samples, 8) + std::string(12, 0) + "\x01\x1e" + content;
}

class SoundTest : public testing::Test {
 protected:
  SoundTest() { Save("second.wav", Wav(1000, 1000)); }

  void Save(const std::string& file, const std::string& content) {
    std::ofstream(folder + "/" + file, std::ios::binary) << content;
  }

  void Wait(double seconds) {
    for (int tick = 0; tick < std::lround(seconds / TICK); ++tick) sound.Step(TICK);
  }

  std::vector<double> Volumes() const {
    std::vector<double> volumes;
    for (const auto& [number, voice] : speaker.voices) volumes.push_back(voice.volume);
    return volumes;
  }

  const ScratchFolder scratch_;
  const std::string folder = scratch_.path();
  SilentSpeaker speaker;
  Sound sound{speaker, folder};
};

TEST_F(SoundTest, KnowsTheLengthOfAFile) {
  Save("cut.wav", Wav(250, 1000));
  Save("stream.wav", Wav(500, 0xFFFFFFFF));
  Save("head_only.wav", "RIFF");
  Save("endless.wav", "RIFF" + Little(0, 4) + "WAVE" + "junk" + Little(0xFFFFFFFF, 4));
  Save("music.ogg", OggPage(0, "\x01vorbis" + Little(0, 4) + "\x02" + Little(44100, 4) + std::string(99, 0)) +
                        OggPage(44100 * 90, std::string(5000, 0)));
  Save("music.wav", Wav(1000, 1000));
  Save("text.ogg", "hello");
  const std::pair<const char*, double> lengths[] = {{"second", 1},    {"cut", 0.25},  {"stream", 0.5},
                                                    {"head_only", 0}, {"endless", 0}, {"music", 90},
                                                    {"text", 0},      {"missing", 0}};
  for (const auto& [path, seconds] : lengths) EXPECT_DOUBLE_EQ(sound.Length(path), seconds) << path;
}

TEST_F(SoundTest, PlaysExactlyAsLongAsTheFile) {
  sound.Play("second", Channel::VOICE);
  sound.Play("missing", Channel::VOICE);
  sound.Play("missing_loop", Channel::ENV, true);
  EXPECT_FALSE(sound.IsPlaying("missing"));
  Wait(0.5);
  sound.PauseAll(true);
  Wait(5);
  sound.PauseAll(false);
  Wait(0.5 - TICK);
  EXPECT_TRUE(sound.IsPlaying("second"));
  Wait(TICK);
  EXPECT_FALSE(sound.IsPlaying("second"));
  EXPECT_TRUE(sound.IsPlaying("missing_loop"));
}

TEST_F(SoundTest, VolumesActAtOnceAndFadesGoOnFromThere) {
  sound.Play("second", Channel::SOUNDTRACK, true, 2);
  sound.Play("second", Channel::SFX, true);
  EXPECT_THAT(Volumes(), ElementsAre(0, 1));
  Wait(1);
  EXPECT_THAT(Volumes(), ElementsAre(DoubleNear(0.5, 1e-6), 1));
  sound.SetVolume(Channel::SOUNDTRACK, 0.5);
  EXPECT_THAT(Volumes(), ElementsAre(DoubleNear(0.25, 1e-6), 1));
  sound.StopChannel(Channel::SOUNDTRACK, 1);
  Wait(0.5);
  EXPECT_THAT(Volumes(), ElementsAre(DoubleNear(0.125, 1e-6), 1));
  sound.Stop("second", 0);
  EXPECT_TRUE(speaker.voices.empty());
}

TEST_F(SoundTest, AStoppedSoundCanStartAgainWhileItFadesOut) {
  sound.Play("second", Channel::SOUNDTRACK, true);
  sound.Stop("second", 1);
  EXPECT_FALSE(sound.IsPlaying("second"));
  sound.Play("second", Channel::SOUNDTRACK, true);
  Wait(2);
  EXPECT_TRUE(sound.IsPlaying("second"));
  EXPECT_THAT(Volumes(), ElementsAre(1));
}

TEST_F(SoundTest, WhatStartsDuringAPauseIsHeard) {
  sound.Play("second", Channel::SOUNDTRACK, true);
  sound.PauseAll(true);
  sound.Play("second", Channel::SFX);
  EXPECT_TRUE(speaker.voices.at(1).paused);
  EXPECT_FALSE(speaker.voices.at(2).paused);
}

}  // namespace
