/*
 * Checks the device's dealings with the system, and the phone's energy, which is built on them. A
 * silent window records opened addresses, a scratch folder takes the copies, and a replaced clock
 * lets the energy test move time by hand.
 */
#include "engine/platform/device.h"

#include <gmock/gmock.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/backend/silent.h"
#include "engine/platform/config.h"
#include "engine/platform/phone.h"
#include "tests/scratch_folder.h"

using testing::ElementsAre;
namespace fs = std::filesystem;

namespace {

struct DeviceTest : testing::Test {
  SilentWindow window;
  Messages messages;
  Device device{window, messages};
};

TEST_F(DeviceTest, OpensOnlyPagesOfTheWeb) {
  for (const char* address : {"https://example.org/a?b=c&d=$(e)", "file:///etc/passwd", "javascript:alert(1)",
                              "--help", "", "https://example.org/ -x", "http://example.org\n"}) {
    device.OpenAddress(address);
  }
  // Of seven addresses just the first arrives, with its & and $(e) unchanged; another on the same
  // host is dropped for what follows its slash.
  EXPECT_THAT(window.opened, ElementsAre("https://example.org/a?b=c&d=$(e)"));
}

TEST_F(DeviceTest, CopiesLeaveThePlayersOwnFilesAlone) {
  const ScratchFolder scratch;
  const fs::path folder = scratch.path();
  device.documents = folder / "My papers";
  fs::create_directory(folder);
  const std::string original = folder / "lake.png";
  std::ofstream(original) << "picture";
  EXPECT_EQ(device.CopyToDocuments(original), folder / "My papers/lake.png");
  std::ofstream(folder / "My papers/lake.png") << "painted over";
  EXPECT_EQ(device.CopyToDocuments(original), folder / "My papers/lake 2.png");
  // "painted over" has 12 bytes and "picture" 7, so the size shows that the second copy did not
  // overwrite the first.
  EXPECT_EQ(fs::file_size(folder / "My papers/lake.png"), 12);
  EXPECT_EQ(device.CopyToDocuments(folder / "missing.png"), "");
}

TEST_F(DeviceTest, EnergyIsSpentAndComesBackAlsoWhileTheGameIsClosed) {
  const Config config("");
  Value settings = EmptyRecord();
  double now = 1e9;
  device.clock = [&] { return now; };
  {
    // The block ends this phone while settings lives on, which is how the next phone knows the
    // energy and the time.
    Phone phone(config, device, messages, settings);
    for (int step = 0; step < 100; ++step) EXPECT_TRUE(phone.CheckEnergy("get", "get_axe", "", false));

    device.edition.free_to_play = true;
    for (int step = 0; step < Phone::MAX_ENERGY / 10; ++step) {
      EXPECT_TRUE(phone.CheckEnergy("get", "get_axe", "", true));
      EXPECT_TRUE(phone.CheckEnergy("get", "get_axe", "", false));
    }
    EXPECT_FALSE(phone.CheckEnergy("get", "get_axe", "", false));
    EXPECT_EQ(phone.Energy(), 0);
    now += 30;
    phone.Step();
    // A point takes 12 seconds: 30 seconds give 2 points and leave 6 to the third. The 7 seconds
    // without a phone make 37, hence 3 points.
    EXPECT_EQ(phone.Energy(), 2);
    EXPECT_EQ(phone.SecondsToEnergy(), 6);
  }
  now += 7;
  Phone phone(config, device, messages, settings);
  phone.Step();
  EXPECT_EQ(phone.Energy(), 3);
  now -= 1e6;  // the player sets the clock back, and then forward
  phone.Step();
  EXPECT_EQ(phone.Energy(), 3);
  // A clock set back takes no energy away but restarts the wait for the next point in full.
  EXPECT_EQ(phone.SecondsToEnergy(), Phone::SECONDS_PER_ENERGY);
  now += 1e6;
  phone.Step();
  EXPECT_EQ(phone.Energy(), Phone::MAX_ENERGY);
  EXPECT_EQ(phone.SecondsToEnergy(), -1);
}

}  // namespace
