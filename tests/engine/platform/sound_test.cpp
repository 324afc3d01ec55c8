/*
 * Checks file lengths, playing time, fades and pauses of Sound without real audio. Helpers write
 * minimal Ogg files into a scratch folder, Wait advances the sound in ticks, and the silent
 * speaker's voices show the resulting volumes and pauses.
 */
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

// Writes the lowest byte first, as Ogg and Vorbis headers store numbers: 44100 (0xAC44) in 4 bytes
// becomes 44 AC 00 00.
std::string Little(std::uint64_t number, int size) {
  std::string bytes;
  for (; size > 0; --size, number >>= 8) bytes += char(number);
  return bytes;
}

// The sample count sits at byte 6 and the content starts at byte 28. The twelve zeros cover serial
// number, page number and checksum, so the checksum is not a real one.
std::string OggPage(std::uint64_t samples, const std::string& content) {
  return "OggS" + Little(0, 2) + Little(samples, 8) + std::string(12, 0) + "\x01\x1e" + content;
}

// The length follows from the last page's sample count divided by the rate in the first: 90
// seconds are 3969000 samples at 44100.
std::string Ogg(double seconds) {
  constexpr int RATE = 44100;
  return OggPage(0, "\x01vorbis" + Little(0, 4) + "\x02" + Little(RATE, 4) + std::string(99, 0)) +
         OggPage(std::uint64_t(RATE * seconds), std::string(5000, 0));
}

class SoundTest : public testing::Test {
 protected:
  // Save may use folder here although it is declared further down, since members are built before
  // the constructor's body runs.
  SoundTest() { Save("second.ogg", Ogg(1)); }

  void Save(const std::string& file, const std::string& content) {
    std::ofstream(folder + "/" + file, std::ios::binary) << content;
  }

  void Wait(double seconds) {
    // Rounding keeps a quotient just below a whole number from losing a tick.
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
  Save("music.ogg", Ogg(90));
  // 28 bytes of page header and 12 of content end right before the sample rate, so no length can
  // be worked out.
  Save("head_only.ogg", Ogg(90).substr(0, 40));
  Save("text.ogg", "hello");
  const std::pair<const char*, double> lengths[] = {
      {"second", 1}, {"music", 90}, {"head_only", 0}, {"text", 0}, {"missing", 0}};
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
  // 30 ticks before the pause and 29 here make 59 of the file's 60; the paused 5 seconds do not
  // count.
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
  // The fade-out starts from the half-finished fade-in: 0.5 of the fade times channel volume 0.5
  // gives 0.25, and half of the one-second fade leaves 0.125.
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
  // The old voice has faded out and gone, leaving the new one at full volume; looping carries it
  // past the file's one second.
  EXPECT_THAT(Volumes(), ElementsAre(1));
}

TEST_F(SoundTest, WhatStartsDuringAPauseIsHeard) {
  sound.Play("second", Channel::SOUNDTRACK, true);
  sound.PauseAll(true);
  sound.Play("second", Channel::SFX);
  // PauseAll holds the voices that exist when it is called, not those started later.
  EXPECT_TRUE(speaker.voices.at(1).paused);
  EXPECT_FALSE(speaker.voices.at(2).paused);
  // The click in a menu may end the level.
  sound.StopAll();
  EXPECT_THAT(speaker.voices, testing::SizeIs(1));
}

}  // namespace
