// What the levels name must be there: objects, pictures, texts and sounds. meant_to_be_missing.txt lists what
// still has to be made; everything else that is missing fails, with the place that names it.
#include <gmock/gmock.h>

#include <filesystem>
#include <set>

#include "engine/platform/folders.h"
#include "game/content/steps.h"
#include "game/places/module.h"
#include "game/telling/talk.h"
#include "levels/levels.h"
#include "tests/driver.h"
#include "tests/sample/sample.h"

namespace {

class ContentCheck {
 public:
  explicit ContentCheck(const LevelPlan& plan) {
    EXPECT_EQ(driver_.Run("start --edition collector " + plan.name), "ok");
    for (const std::string& trace : driver_.TakeTraces()) faults_.insert(trace);
    for (const ProgressRow& row : plan.progress) CheckNeeds(plan, row);
    driver_.engine().scene.ForEach([this](const Object& object) { Check(object); });
    for (const auto& module : driver_.level().modules()) {
      module->VisitSteps([this](const Steps& steps) { Check(steps); });
    }
    for (const auto& file :
         std::filesystem::recursive_directory_iterator(DataFolder() + "/assets/levels/" + plan.name)) {
      if (file.path().filename().string().starts_with("dlg_")) {
        ReadTalk(file.path(), [this](const std::string& fault) { faults_.insert(fault); });
      }
    }
  }

  // A line each: what is missing, and where it is named.
  const std::set<std::string>& faults() const { return faults_; }

 private:
  // An empty name stands for what never happens.
  void CheckNeeds(const LevelPlan& plan, const ProgressRow& row) {
    for (const std::string& event : row.needs.value_or(std::vector<std::string>())) {
      const bool known = std::ranges::find(plan.progress, event, &ProgressRow::event) != plan.progress.end();
      if (!known && !event.empty()) Report("event " + event, "the needs of " + row.event);
    }
  }

  void Check(const Object& object) {
    CheckPicture(object.picture, object.source);
    if (!object.writing.literal) CheckText(object.writing.key, object.source);
    for (const Shot& shot : driver_.engine().storyboards.Get(object.story).shots) {
      CheckPicture(shot.picture, object.story);
      for (const std::string& sound : shot.sounds) {
        CheckSound("assets/levels/common/audio/" + sound, object.story);
      }
    }
  }

  void Check(const Steps& steps) {
    for (const Step& step : steps) {
      const std::string place = std::string(step.here.file_name()) + ":" + std::to_string(step.here.line());
      switch (step.verb) {
        case Verb::IF_DONE:
          if (step.steps) Check(*step.steps);
          if (step.otherwise) Check(*step.otherwise);
          break;
        case Verb::SAY: CheckText(step.value, place); break;
        case Verb::SOUND: CheckSound("assets/levels/common/audio/" + step.value, place); break;
        case Verb::PICTURE: CheckPicture(step.value, place); [[fallthrough]];
        default:
          if (!step.object.empty() && step.verb != Verb::TAKE &&
              !driver_.engine().scene.Exists(step.object)) {
            Report("object " + step.object, place);
          }
      }
    }
  }

  void CheckPicture(const std::string& picture, const std::string& place) {
    const Pictures& pictures = driver_.engine().pictures;
    if (!picture.empty() && !pictures.Exists(picture) && !pictures.Exists(pictures.Frame(picture, 0))) {
      Report("picture " + picture, place);
    }
  }

  void CheckText(const std::string& key, const std::string& place) {
    if (!key.empty() && !driver_.engine().strings.Has(key)) Report("text " + key, place);
  }

  void CheckSound(const std::string& sound, const std::string& place) {
    if (driver_.engine().sound.Length(sound) == 0) Report("sound " + sound, place);
  }

  void Report(const std::string& what, const std::string& place) {
    faults_.insert(what + "  (" + place + ")");
  }

  Driver driver_;
  std::set<std::string> faults_;
};

// What the levels name and nobody has made yet. Take a line out when you make it; a "*" at the end stands for
// anything.
constexpr std::string_view MEANT_TO_BE_MISSING[] = {
    "sound assets/levels/common/audio/aud_use_*",
};

bool IsMeantToBeMissing(std::string_view fault) {
  const std::string_view what = fault.substr(0, fault.find("  ("));
  return std::any_of(
      std::begin(MEANT_TO_BE_MISSING), std::end(MEANT_TO_BE_MISSING), [&](std::string_view line) {
        return line.ends_with('*') ? what.starts_with(line.substr(0, line.size() - 1)) : what == line;
      });
}

TEST(Content, NothingThatALevelNamesIsMissing) {
  std::vector<LevelPlan> levels = AllLevels();
  levels.push_back(SampleLevel());
  for (const LevelPlan& plan : levels) {
    const ContentCheck check(plan);
    for (const std::string& fault : check.faults()) {
      if (!IsMeantToBeMissing(fault)) ADD_FAILURE() << plan.name << ": " << fault;
    }
  }
}

}  // namespace
