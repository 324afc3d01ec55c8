// Texts by key, and characters of all alphabets.
#include "engine/platform/strings.h"

#include <gmock/gmock.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "tests/scratch_folder.h"

using testing::ElementsAre;
using testing::EndsWith;
namespace fs = std::filesystem;

namespace {

TEST(Strings, TablesAreMergedAndFaultsNameTheirLine) {
  const ScratchFolder scratch;
  const std::string folder = scratch.path();
  std::ofstream(folder + "/first.txt") << "\xEF\xBB\xBFgreeting = Hello,\\n%0! = %1 %% %9\r\n"
                                          "\n# a comment = none\nnonsense\n= nothing\nempty =\n";
  std::ofstream(folder + "/second.txt") << "farewell = Bye\nempty = not any more";

  Strings strings(folder);
  std::vector<std::string> faults;
  strings.on_fault = [&](const std::string& fault) { faults.push_back(fault); };
  EXPECT_TRUE(strings.Load("first"));
  EXPECT_TRUE(strings.Has("empty"));
  EXPECT_EQ(strings.Get("empty"), "");
  EXPECT_TRUE(strings.Load("second"));
  EXPECT_FALSE(strings.Load("third"));

  EXPECT_THAT(faults, ElementsAre(EndsWith("first.txt:4: cannot be read: nonsense"),
                                  EndsWith("first.txt:5: cannot be read: = nothing")));
  EXPECT_EQ(strings.Fill(strings.Get("greeting"), {"%1", "50"}), "Hello,\n%1! = 50 % %9");
  EXPECT_EQ(strings.Get("empty"), "not any more");
  EXPECT_EQ(strings.Get("unknown_key"), "unknown_key");
}

TEST(Strings, CharactersAreNotBytes) {
  const std::string name = "Zoë日本";
  EXPECT_EQ(CountCharacters(name), 5u);
  EXPECT_EQ(FirstCharacters(name, 3), "Zoë");
  EXPECT_EQ(FirstCharacters(name, 9), name);
  EXPECT_EQ(WithoutLastCharacter(name), "Zoë日");
  EXPECT_EQ(WithoutLastCharacter(""), "");
  EXPECT_EQ(UpperCase("Zoë, Анна \xff"), "ZOË, АННА \uFFFD");
}

}  // namespace
