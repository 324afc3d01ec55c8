// What the levels name must be there: objects, pictures, texts, sounds, events and items. Whatever is missing fails,
// with the place that names it.
#include <gmock/gmock.h>

#include <filesystem>
#include <set>

#include "engine/platform/folders.h"
#include "game/content/director.h"
#include "game/content/files.h"
#include "game/telling/talk.h"
#include "levels/levels.h"
#include "tests/driver.h"
#include "tests/sample/sample.h"

namespace {

using Named = Mention::Kind;

class ContentCheck {
 public:
  explicit ContentCheck(const std::string& name) {
    EXPECT_EQ(driver_.Run("start --edition collector " + name), "ok");
    for (const std::string& trace : driver_.TakeTraces()) faults_.insert(trace);
    level().scene.ForEach([this](const Object& object) { Check(object); });
    for (const Mention& mention : level().director.mentions) Check(mention);
    for (const auto& file : std::filesystem::recursive_directory_iterator(Folder())) {
      if (!file.path().filename().string().starts_with("dlg_") || file.path().extension() != ".txt") continue;
      ReadTalk(file.path(), [this](const std::string& fault) { faults_.insert(fault); });
    }
  }

  // A line each: what is missing, and where it is named.
  const std::set<std::string>& faults() const { return faults_; }

 private:
  Level& level() { return driver_.level(); }
  std::string Folder() { return DataFolder() + "/assets/levels/" + level().plan.name + "/"; }

  void Check(const Object& object) {
    if (!HasPicture(object.picture)) Report("no picture " + object.picture, object.source);
    const std::string& text = object.writing.key;
    if (!object.writing.literal && !text.empty() && !level().engine.strings.Has(text)) {
      Report("no text " + text, object.source);
    }
  }

  void Check(const Mention& mention) {
    const std::string fault = FaultOf(mention);
    if (fault.empty()) return;
    Report(fault + " " + mention.name,
           mention.here.file_name() + (":" + std::to_string(mention.here.line())));
  }

  std::string FaultOf(const Mention& mention) {
    const std::string& name = mention.name;
    switch (mention.kind) {
      case Named::OBJECT:
      case Named::TARGET: return level().scene.Exists(name) ? "" : "no object";
      case Named::PICTURE: return HasPicture(PicturePath(level(), mention.of, name)) ? "" : "no picture";
      case Named::TEXT: return level().engine.strings.Has(name) ? "" : "no text";
      case Named::SOUND: return HasSound(level(), name) ? "" : "no sound";
      case Named::TALK:
        return std::filesystem::exists(Folder() + mention.of + "/dlg_" + name + ".txt") ? "" : "no talk";
      case Named::NEED:
        if (Comes(mention.of, name)) return "the level lists " + mention.of + " before what it needs:";
        [[fallthrough]];
      case Named::EVENT:
      case Named::STEP: return Position(name) >= 0 ? "" : "the level does not list the event";
      case Named::ITEM_GIVEN: return "";
      case Named::ITEM_USED: return FaultOfUse(mention);
    }
    return "";
  }

  std::string FaultOfUse(const Mention& use) {
    std::string fault = "nothing gives the item";
    for (const Mention& get : level().director.mentions) {
      if (get.kind != Named::ITEM_GIVEN || get.name != use.name) continue;
      if (!Comes(use.of, get.of)) return "";
      fault = "the level lists " + use.of + " before it gives the item";
    }
    return fault;
  }

  // In the level's list; -1 for an event that it lacks.
  int Position(const std::string& event) {
    const auto& rows = level().plan.progress;
    const auto found = std::ranges::find(rows, event, &ProgressRow::event);
    return found == rows.end() ? -1 : int(found - rows.begin());
  }
  bool Comes(const std::string& first, const std::string& second) {
    return Position(first) >= 0 && Position(first) < Position(second);
  }

  bool HasPicture(const std::string& picture) {
    const Pictures& pictures = level().engine.pictures;
    return picture.empty() || pictures.Exists(picture) || pictures.Exists(pictures.Frame(picture, 0));
  }

  void Report(const std::string& what, const std::string& place) {
    faults_.insert(what + "  (" + place + ")");
  }

  Driver driver_;
  std::set<std::string> faults_;
};

std::vector<std::string> LevelNames() {
  std::vector<std::string> names = {SampleLevel().name};
  for (const LevelPlan& plan : AllLevels()) names.push_back(plan.name);
  return names;
}

class Content : public testing::TestWithParam<std::string> {};

TEST_P(Content, NothingThatItNamesIsMissing) {
  const ContentCheck check(GetParam());
  std::string faults;
  for (const std::string& fault : check.faults()) faults += fault + "\n";
  EXPECT_TRUE(faults.empty()) << faults;
}

INSTANTIATE_TEST_SUITE_P(Levels, Content, testing::ValuesIn(LevelNames()),
                         [](const auto& info) { return info.param; });

}  // namespace
