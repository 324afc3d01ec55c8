// Players' files: nothing that was saved is ever lost, whatever happens to the program, the disk or the
// files.
#include "engine/platform/store.h"

#include <gmock/gmock.h>
#include <signal.h>
#include <sys/mman.h>
#include <sys/resource.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <chrono>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <thread>

#include "tests/scratch_folder.h"

using testing::ElementsAre;
namespace fs = std::filesystem;

namespace {

std::atomic<bool> disk_refuses = false;

}  // namespace

// The disk takes what is written, as a worn one does, and refuses only when it is to keep it.
extern "C" int fsync(int file) {
  if (disk_refuses) errno = EIO;
  return disk_refuses ? -1 : int(syscall(SYS_fsync, file));
}

namespace {

class StoreTest : public testing::Test {
 protected:
  // A player whose file holds room 2, and the one before it room 1.
  void SavePlayer(const std::string& name) {
    Store store(folder);
    ASSERT_TRUE(store.Add(name));
    store.Choose(name);
    for (const int room : {1, 2}) {
      store.state = {{"room", room}};
      ASSERT_TRUE(store.SaveAll());
      ASSERT_TRUE(store.Finish());
    }
  }

  static int LoadedRoom(Store& store) { return store.Load() ? Read(store.state, "room", 0) : -1; }

  std::string Content(const std::string& file) {
    std::ostringstream content;
    content << std::ifstream(folder + "/" + file).rdbuf();
    return content.str();
  }

  const ScratchFolder scratch_;
  const std::string folder = scratch_.path();
};

TEST_F(StoreTest, PlayersMayBeCalledAnything) {
  const std::vector<std::string> names = {"Анна", "../../etc", "kx_error", "\"}", "a\nb", "\xff", "CON"};
  {
    Store store(folder);
    EXPECT_EQ(store.Status(), ProfileStatus::NONE);
    for (const std::string& name : names) {
      EXPECT_TRUE(store.Add(name));
      EXPECT_FALSE(store.Add(name));
      store.Choose(name);
      store.state = {{"called", name}};
      EXPECT_TRUE(store.SaveAll());
    }
    EXPECT_FALSE(store.Add("one too many"));
    store.Choose("kx_error");
    store.SaveAll();
  }
  Store store(folder);
  EXPECT_THAT(store.Names(), ElementsAre("Анна", "../../etc", "kx_error", "\"}", "a\nb", "\uFFFD", "CON"));
  EXPECT_EQ(store.Status(), ProfileStatus::NAMED);
  EXPECT_EQ(store.Current(), "kx_error");
  ASSERT_TRUE(store.Load());
  EXPECT_EQ(store.state["called"], "kx_error");
}

TEST_F(StoreTest, EachPlayerKeepsWhatWasNotSavedYet) {
  SavePlayer("Anna");
  Store store(folder);
  EXPECT_EQ(LoadedRoom(store), 2);
  store.state["room"] = 3;
  ASSERT_TRUE(store.Add("Ben"));
  store.Choose("Ben");
  store.state = {{"room", 10}};
  store.SaveAll();
  store.Choose("Anna");
  EXPECT_EQ(LoadedRoom(store), 3);

  store.SaveAll();
  store.Remove("Anna");
  EXPECT_TRUE(store.Finish());
  EXPECT_EQ(store.Current(), "Ben");
  EXPECT_EQ(LoadedRoom(store), 10);
  EXPECT_THAT(Store(folder).Names(), ElementsAre("Ben"));
}

TEST_F(StoreTest, BareDefaultsNeverReplaceAPlayedGame) {
  SavePlayer("Anna");
  Store store(folder);
  store.Load();
  store.Untie();
  store.state = {{"room", 0}};
  store.Keep();
  EXPECT_TRUE(store.SaveAll());
  EXPECT_EQ(LoadedRoom(store), 2);
}

TEST_F(StoreTest, DamagedFilesAreSetAsideAndTheOneBeforeIsUsed) {
  const std::string damages[] = {"",
                                 R"({"name": "Anna", "chosen": 1, "sta)",
                                 "[1, 2]",
                                 R"({"name": "Anna", "chosen": 1, "state": {"room": 3}, "seal": "1"})",
                                 R"({"name": "Anna", "chosen": 1, "state": {"room": 3}})",
                                 R"({"name": 7, "state": {}})",
                                 R"({"name": "Anna", "state": "room 2"})",
                                 R"({"name": "Anna", "state": {"room": 1e999}})",
                                 R"({"name": "Anna", "state": {"a": )" + std::string(1'000'000, '['),
                                 std::string(20 << 20, ' ') + R"({"name": "Anna", "state": {}})"};
  for (const std::string& damage : damages) {
    SCOPED_TRACE(damage.substr(0, 50));
    fs::remove_all(folder);
    SavePlayer("Anna");
    std::ofstream(folder + "/player-1.json") << damage;
    std::ofstream(folder + "/player-1.damaged-1.json") << "from another day";
    {
      Store store(folder);
      EXPECT_EQ(store.Status(), ProfileStatus::DAMAGED);
      EXPECT_EQ(LoadedRoom(store), 1);
      store.Repaired();
      EXPECT_EQ(store.Status(), ProfileStatus::NAMED);
    }
    EXPECT_EQ(Content("player-1.damaged-1.json"), "from another day");
    EXPECT_EQ(Content("player-1.damaged-2.json"), damage);
    Store store(folder);
    EXPECT_EQ(store.Status(), ProfileStatus::NAMED);
    EXPECT_EQ(LoadedRoom(store), 1);
  }
}

TEST_F(StoreTest, AFileFromBeforeTheSealsIsRead) {
  std::ofstream(folder + "/player-1.json") << R"({"name": "Anna", "state": {"room": 5}})";
  Store store(folder);
  EXPECT_EQ(store.Status(), ProfileStatus::NAMED);
  EXPECT_EQ(LoadedRoom(store), 5);
}

TEST_F(StoreTest, APlayerWithoutAnyWholeFileLeavesTheOthersAlone) {
  SavePlayer("Anna");
  SavePlayer("Ben");
  std::ofstream(folder + "/player-2.json") << "x";
  fs::remove(folder + "/player-2.before.json");
  fs::create_directory(folder + "/player-2.before.json");
  std::ofstream(folder + "/settings.json") << "x";
  Store store(folder);
  EXPECT_EQ(store.Status(), ProfileStatus::DAMAGED);
  EXPECT_THAT(store.Names(), ElementsAre("Anna"));
  EXPECT_EQ(LoadedRoom(store), 2);
  EXPECT_TRUE(store.settings.is_object());
}

TEST_F(StoreTest, AFullDiskIsToldAndLeavesTheOldFilesWhole) {
  SavePlayer("Anna");
  Store store(folder);
  store.Load();
  store.state = {{"room", 3}, {"much", std::string(100'000, 'x')}};

  signal(SIGXFSZ, SIG_IGN);
  rlimit limit;
  getrlimit(RLIMIT_FSIZE, &limit);
  const rlimit small = {50'000, limit.rlim_max};
  setrlimit(RLIMIT_FSIZE, &small);
  const bool saved = store.SaveAll();
  setrlimit(RLIMIT_FSIZE, &limit);

  EXPECT_FALSE(saved);
  Store next(folder);
  EXPECT_EQ(next.Status(), ProfileStatus::NAMED);
  EXPECT_EQ(LoadedRoom(next), 2);
  EXPECT_TRUE(store.SaveAll());
  Store after(folder);
  EXPECT_EQ(LoadedRoom(after), 3);
}

TEST_F(StoreTest, WhatTheDiskDidNotKeepIsNotSavedAndNeverReplacesTheLastGoodGame) {
  SavePlayer("Anna");
  Store store(folder);
  store.Load();
  disk_refuses = true;
  for (const int room : {3, 4, 5}) {
    store.state["room"] = room;
    store.SaveAll();
    EXPECT_FALSE(store.Finish());
  }
  EXPECT_FALSE(store.Retry());
  disk_refuses = false;
  EXPECT_EQ(Value::parse(Content("player-1.before.json"))["state"]["room"], 2);

  store.Retry();
  EXPECT_TRUE(store.Finish());
  EXPECT_TRUE(store.IsSafe());
  EXPECT_TRUE(store.Retry());
  EXPECT_EQ(Value::parse(Content("player-1.json"))["state"]["room"], 5);
}

TEST_F(StoreTest, AFolderThatComesLateKeepsWhoIsInIt) {
  const std::string home = folder + "/home", disk = folder + "/disk";
  const auto save = [](Store& store, int room) {
    store.state["room"] = room;
    store.settings["room"] = room;
    EXPECT_TRUE(store.SaveAll());
  };
  const auto begin = [&](Store& store, int room) {
    for (const char* name : {"Olga", "Anna"}) {
      store.Add(name);
      store.Choose(name);
      save(store, room);
    }
  };
  {
    Store store(disk);
    begin(store, 1);
  }
  {
    Store store(home);
    begin(store, 2);
    fs::rename(home, folder + "/away");
    fs::rename(disk, home);
    save(store, 3);
    save(store, 4);
    EXPECT_TRUE(store.Finish());
  }
  Store store(home);
  EXPECT_THAT(store.Names(), ElementsAre("Olga", "Anna", "Olga 2", "Anna 2"));
  EXPECT_EQ(store.Current(), "Anna 2");
  EXPECT_EQ(store.settings["room"], 1);
  std::vector<int> rooms;
  for (const std::string& name : store.Names()) {
    store.Choose(name);
    rooms.push_back(LoadedRoom(store));
  }
  EXPECT_THAT(rooms, ElementsAre(1, 1, 2, 4));
}

TEST_F(StoreTest, WhatWasPlayedMeanwhileOnAnotherComputerIsKept) {
  const std::string away = folder + "/away";
  SavePlayer("Anna");
  Store store(folder);
  store.Load();
  fs::create_directory(away);
  fs::copy(folder, away);
  {
    Store other(away);
    other.Load();
    other.state["room"] = 10;
    EXPECT_TRUE(other.SaveAll());
  }
  fs::copy_file(away + "/player-1.json", folder + "/player-1.json", fs::copy_options::overwrite_existing);
  for (const int room : {3, 4}) {
    store.state["room"] = room;
    EXPECT_TRUE(store.SaveAll());
  }
  Store next(folder);
  EXPECT_THAT(next.Names(), ElementsAre("Anna", "Anna 2"));
  EXPECT_EQ(next.Current(), "Anna 2");
  EXPECT_EQ(LoadedRoom(next), 4);
  next.Choose("Anna");
  EXPECT_EQ(LoadedRoom(next), 10);
}

TEST_F(StoreTest, WithoutAFolderThePlayerCanPlayAllTheSame) {
  const std::string taken = folder + "/taken";
  std::ofstream(taken) << "a file where the folder should be";
  Store store(taken);
  EXPECT_TRUE(store.Add("Anna"));
  store.Choose("Anna");
  store.state = {{"room", 1}};
  EXPECT_FALSE(store.SaveAll());
  EXPECT_FALSE(store.SaveSettings());
  EXPECT_EQ(LoadedRoom(store), 1);
}

TEST_F(StoreTest, AProgramKilledAtAnyMomentLosesNothingThatWasSaved) {
  auto* saved = static_cast<volatile int*>(
      mmap(nullptr, sizeof(int), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
  SavePlayer("Anna");
  *saved = 2;
  for (int round = 0; round < 30; ++round) {
    const int before = *saved;
    const pid_t child = fork();
    if (child == 0) {
      Store store(folder);
      store.Load();
      for (int room = before + 1;; ++room) {
        store.state = {{"room", room}, {"much", std::string(10'000, 'x')}};
        if (store.SaveAll()) *saved = room;
      }
    }
    while (*saved == before) std::this_thread::yield();
    std::this_thread::sleep_for(std::chrono::microseconds(round * 50));
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    Store store(folder);
    ASSERT_EQ(store.Status(), ProfileStatus::NAMED);
    ASSERT_GE(LoadedRoom(store), *saved);
  }
  munmap(const_cast<int*>(saved), sizeof(int));
}

}  // namespace
