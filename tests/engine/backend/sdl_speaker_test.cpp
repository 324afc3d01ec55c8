// What comes out of the speaker, written into a file in place of a device.
#include "engine/backend/sdl_speaker.h"

#include <gmock/gmock.h>
#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <fstream>

#include "tests/scratch_folder.h"

namespace {

class SdlSpeakerTest : public testing::Test {
 protected:
  // Rises from 0 to 0.5 within a tenth of a second.
  SdlSpeakerTest() {
    SF_INFO info = {.samplerate = 44100, .channels = 1, .format = SF_FORMAT_WAV | SF_FORMAT_FLOAT};
    SNDFILE* file = sf_open(ramp.c_str(), SFM_WRITE, &info);
    for (int i = 0; i < 4410; ++i) {
      const float sample = 0.5f * i / 4410;
      sf_write_float(file, &sample, 1);
    }
    sf_close(file);
    setenv("SDL_AUDIODRIVER", "disk", 1);
    setenv("SDL_DISKAUDIOFILE", out.c_str(), 1);
  }

  ~SdlSpeakerTest() override { SDL_Quit(); }

  // One of the two channels.
  std::vector<float> Heard() const {
    std::ifstream in(out, std::ios::binary);
    std::vector<float> samples;
    for (float both[2]; in.read(reinterpret_cast<char*>(both), sizeof both);) samples.push_back(both[0]);
    return samples;
  }

  const ScratchFolder scratch;
  const std::string ramp = scratch.path() + "/ramp.wav", out = scratch.path() + "/out";
};

TEST_F(SdlSpeakerTest, ALoopIsHeardWithoutAJumpUntilItIsStopped) {
  {
    SdlSpeaker speaker;
    ASSERT_TRUE(speaker.HasDevice());
    const int voice = speaker.Start(ramp, true, 1);
    SDL_Delay(500);
    speaker.Stop(voice);
    SDL_Delay(200);
  }
  const std::vector<float> heard = Heard();
  ASSERT_GT(heard.size(), 20000);
  EXPECT_GT(std::ranges::max(heard), 0.45);
  float jump = 0;
  for (std::size_t i = 1; i < heard.size(); ++i) jump = std::max(jump, std::abs(heard[i] - heard[i - 1]));
  EXPECT_LT(jump, 0.01);
  EXPECT_EQ(heard.back(), 0);
}

TEST_F(SdlSpeakerTest, ASoundEndsByItselfAndAMissingOneIsSilence) {
  {
    SdlSpeaker speaker;
    ASSERT_TRUE(speaker.HasDevice());
    speaker.Start(scratch.path() + "/missing.wav", true, 1);
    speaker.Start(ramp, false, 0.5);
    SDL_Delay(400);
  }
  const std::vector<float> heard = Heard();
  EXPECT_NEAR(std::ranges::max(heard), 0.25, 0.01);
  EXPECT_NEAR(std::ranges::count_if(heard, [](float sample) { return sample > 0; }), 4410, 10);
}

}  // namespace
