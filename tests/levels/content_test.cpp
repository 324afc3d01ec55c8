// What the levels name must be there: objects, pictures, texts, sounds, events and items. Whatever is missing fails,
// with the place that names it. So does what the player has to click and cannot get at.
#include <gmock/gmock.h>

#include <algorithm>
#include <filesystem>
#include <set>

#include "engine/platform/folders.h"
#include "game/content/director.h"
#include "game/content/files.h"
#include "game/content/misuse.h"
#include "game/content/planned_module.h"
#include "game/content/seek.h"
#include "game/content/ways.h"
#include "game/help/hints.h"
#include "game/names.h"
#include "game/telling/talk.h"
#include "levels/levels.h"
#include "tests/driver.h"
#include "tests/levels/played.h"
#include "tests/players/moves.h"
#include "tests/sample/sample.h"

namespace {

using Named = Mention::Kind;

// What a window of 1024 x 768 shows of a place, beside the heads-up display and the sign of the way back.
class NarrowWindow {
 public:
  // The levels themselves begin with films.
  NarrowWindow() {
    driver_.Run("start --edition collector --size 1024x768 sample");
    driver_.Run("read");
  }

  bool Shows(Level& level, const std::string& target) {
    const Scene& scene = level.scene;
    const std::string place = level.navigation.PlaceAround(target);
    if (place.empty() || Slides(scene.Get(target))) return true;
    const Object& object = scene.Get(target);
    const Vec size = scene.Size(target),
              corner = object.offset - Vec{size.x * object.anchor.x, size.y * object.anchor.y};
    const Rect area = object.area.value_or(Rect{corner.x, corner.y, size.x, size.y});
    // Its middle is enough; of something large, so is a part that the player will find.
    int seen = 0;
    for (const double across : {.1, .3, .5, .7, .9}) {
      for (const double down : {.1, .3, .5, .7, .9}) {
        const Vec point = scene.ToField(target, {area.x + area.w * across, area.y + area.h * down});
        if (IsFree(OnScreen(scene, place, point)) && !IsUnderSign(level, place, target, point))
          seen += across == .5 && down == .5 ? ENOUGH : 1;
      }
    }
    return seen >= ENOUGH || (area.w >= WHOLE.w && area.h >= WHOLE.h);
  }

  // Nothing of it is seen, so nobody wonders about it.
  static bool EndsBefore(Level& level, const std::string& target) {
    const Object* object = level.scene.Find(target);
    if (!object || !object->area) return false;
    const double left = level.scene.ToField(target, {object->area->x, object->area->y}).x;
    return left + object->area->w <= 0 || left >= WHOLE.w;
  }

 private:
  static constexpr int ENOUGH = 10;
  static constexpr double SIGN_RADIUS = 40;
  static constexpr Rect WHOLE{0, 0, 1024, 768};

  // What lies behind a crop is moved into view.
  static bool Slides(const Object& object) {
    return object.crop || (object.parent && Slides(*object.parent));
  }
  // Where zones and panels come to rest.
  static Vec OnScreen(const Scene& scene, const std::string& place, Vec point) {
    if (GetObjectPrefix(place) == "zz") return Vec{512, 364} + scene.FromField(place, point);
    if (GetObjectPrefix(place) == "inv") return Vec{512, 330} + scene.FromField("deploy_" + place, point);
    return point;
  }
  static bool IsUnderSign(Level& level, const std::string& place, const std::string& target, Vec point) {
    return std::ranges::any_of(level.director.ways, [&](const Director::Way& way) {
      return way.from->name == place && way.gate != target && level.scene.Exists(way.gate + "_sign") &&
             Length(level.scene.ToField(way.gate, {0, 0}) - point) < SIGN_RADIUS;
    });
  }
  bool IsFree(Vec point) {
    Engine& engine = driver_.engine();
    engine.input.Move(point);
    const std::string there = engine.input.ObjectAt(point);
    // What is only near takes no press from a thing.
    const bool is_under = engine.scene.IsBelow(there, Scene::INTERFACE) && engine.input.IsDroppedOn(there);
    return WHOLE.Contains(point) && !is_under;
  }

  Driver driver_;
};

class ContentCheck {
 public:
  explicit ContentCheck(const std::string& name, const std::vector<LevelPlan>& levels = {}) {
    if (!levels.empty()) driver_.levels = levels;
    EXPECT_EQ(driver_.Run("start --edition collector " + name), "ok");
    const FaultHandler report = [this](const std::string& fault) { faults_.insert(fault); };
    level().scene.ForEach([this](const Object& object) { Check(object); });
    for (const Mention& mention : level().director.mentions) Check(mention);
    for (const Director::Way& way : level().director.ways) Check(way);
    for (const ProgressRow& row : level().plan.progress) Check(row);
    // The menu shows by it where the player left off.
    for (const ModulePlan& place : level().plan.modules) {
      const std::string back = "assets/levels/" + level().plan.name + "/" + place.name + "/back";
      if (!level().IsMenu() && !HasPicture(back)) Report("no picture " + back, place.name);
    }
    for (const auto& [event, moves] : ReadMoves(name, report)) {
      if (Position(event) < 0)
        Report("the level does not list the event " + event, moves.module + "/moves.txt");
    }
    for (const auto& file : std::filesystem::recursive_directory_iterator(Folder())) {
      if (!file.path().filename().string().starts_with("dlg_") || file.path().extension() != ".txt") continue;
      ReadTalk(file.path(), report);
    }
    for (const std::string& trace : driver_.TakeComplaints()) faults_.insert(trace);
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
    if (!object.story.empty()) CheckStory(object.story);
    CheckGate(object);
    const std::string stem = "obj_" + GetObjectName(object.name);
    const bool has_things = GetObjectPrefix(object.name) == "zz" && level().scene.Exists(stem + "_things");
    if (has_things && !level().scene.Exists(stem + "_afar")) Report("no " + stem + "_afar", object.source);
  }

  void Check(const ProgressRow& row) {
    const bool is_done_by_row = std::ranges::any_of(level().director.mentions, [&](const Mention& one) {
      return one.kind == Named::STEP && one.name == row.event;
    });
    if (!is_done_by_row && row.room.empty()) Report("no row for the event " + row.event, level().plan.name);
  }

  // Every way back is seen, and looks like all others.
  void Check(const Director::Way& way) {
    const auto visit = [this](const std::string& place) { return Position("opn_" + GetObjectName(place)); };
    const bool leads_back = GetObjectPrefix(way.to) == "rm" && visit(way.to) < visit(way.from->module);
    const bool leads_out = GetObjectPrefix(way.to) == "rm" && GetObjectPrefix(way.from->module) != "rm";
    if ((leads_back || leads_out) && !way.gate.empty() && !level().scene.Exists(way.gate + "_sign"))
      Report("a way back that is no <way_back>: " + way.gate, way.from->module);
  }

  void CheckStory(const std::string& story) {
    const Storyboard& board = level().engine.storyboards.Get(story);
    if (board.shots.empty()) Report("no shots", story);
    if (!HasPicture(board.over)) Report("no picture " + board.over, story);
    for (const Shot& shot : board.shots) {
      if (!HasPicture(shot.picture)) Report("no picture " + shot.picture, story);
      const Strings& strings = level().engine.strings;
      const std::string caption = strings.Has(shot.caption) ? strings.Get(shot.caption) : shot.caption;
      if (!caption.empty() && 1 + std::ranges::count(caption, ' ') > 3 * shot.seconds)
        Report("more than three words a second: " + caption, story);
      for (const ShotLayer& layer : shot.layers) {
        for (const std::string& picture : layer.pictures) {
          if (!HasPicture(picture)) Report("no picture " + picture, story);
        }
        if (!layer.effect.empty() && !std::filesystem::exists(DataFolder() + "/" + layer.effect + ".txt"))
          Report("no effect " + layer.effect, story);
      }
      for (const std::string& sound : shot.sounds) {
        if (level().engine.sound.Length("assets/levels/common/audio/" + sound) == 0)
          Report("no sound " + sound, story);
      }
    }
  }

  void CheckGate(const Object& object) {
    std::string operation, cursor, text;
    std::istringstream(level().scene.GetBinding(object.name, On::ENTER).command) >> operation >> cursor >>
        text;
    const bool is_exit = object.kind == Kind::GROUP && object.name.starts_with("grm_");
    if (operation != "GateMouseEnter" && !is_exit) return;
    if (!text.empty() && !level().engine.strings.Has("pop_" + text))
      Report("no text pop_" + text, object.source);
    if (!level().scene.GetBinding(object.name, On::PRESS)) Report("no row for " + object.name, object.source);
  }

  // A group is hit only where it says so, whatever its pictures cover.
  bool HasNoArea(const std::string& name) {
    const Object* object = level().scene.Find(name);
    return object && object->kind == Kind::GROUP && !object->area;
  }

  // What is only remarked on may be missed.
  bool BelongsToStep(const std::string& name) {
    return std::ranges::any_of(level().director.mentions, [&](const Mention& one) {
      const HintRecord* step = one.kind == Named::STEP ? level().hints.Find(one.name) : nullptr;
      return step && (step->get_obj == name || step->use_place == name || step->zz_gate == name);
    });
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
      case Named::TARGET:
        if (HasNoArea(name)) return "no area to click:";
        if (NarrowWindow::EndsBefore(level(), name) && !BelongsToStep(name)) return "";
        if (level().scene.Exists(name) && !window_.Shows(level(), name))
          return "outside a narrow window or under the heads-up display:";
        [[fallthrough]];
      case Named::FILM:
      case Named::OBJECT: return level().scene.Exists(name) ? "" : "no object";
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
      case Named::OTHERS_EVENT:
        return IsListed(mention.of, name) ? "" : "no level of " + mention.of + " lists";
      case Named::SOUGHT_BY_ROW: return IsSought(mention) ? "" : "the search " + mention.of + " has no";
      case Named::PHOBIA:
        return std::ranges::count(PHOBIAS.at(std::stoi(mention.of)), name) > 0 ? "" : "no such phobia:";
      case Named::FAULT: return "mistake:";
      case Named::SOUGHT:
      case Named::WAIT:
      case Named::WAIT_AFTER_FILM: return "";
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

  bool IsSought(const Mention& asked) {
    return std::ranges::any_of(level().director.mentions, [&](const Mention& one) {
      return one.kind == Named::SOUGHT && one.name == asked.name && one.of == asked.of;
    });
  }

  static bool IsListed(const std::string& record, const std::string& event) {
    return std::ranges::any_of(AllLevels(), [&](const LevelPlan& plan) {
      return plan.progress_type == record &&
             std::ranges::count(plan.progress, event, &ProgressRow::event) > 0;
    });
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
  NarrowWindow window_;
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

// Each would play wrongly without a word.
Rows Mistaken() {
  return {
      Due{.needs = Found("attic", "spoon"), .play = {Wait(1)}},
      Due{.needs = {Handled("attic", "moth"), IsOpen("cellar", "lid")},
          .lasting = {Hide("spr_kitchen_rope")}},
      Look{{If(Fears(Fear::WEAPONS, "spoons", "guns"), {}), If(DoneIn("bar", "opn_cellar"), {})}},
      Note{.name = "letter", .after = {Wait(1)}},
      Due{.event = "see_kitchen",
          .play = {PlayFilm("vid_trail_light"), InOrder({Wait(1), GiveTask("talkeve")})}},
      Get{.item = "ladder", .by_itself = true},
      InVain("key", "obj_kitchen_use_key", "kitchen_unsaid"),
  };
}

TEST(ContentCheck, ReportsRowsThatWouldNeverHoldOrLoseAList) {
  LevelPlan plan = SampleLevel();
  plan.modules.front() = Plan("rm_kitchen", Mistaken);
  const ContentCheck check("sample", {plan});
  for (const char* fault :
       {"the search attic has no task spoon", "the search attic has no handling moth",
        "the search cellar has no lid lid", "no such phobia: spoons", "no level of bar lists opn_cellar",
        "a Due row without an event has no `lasting`", "a Note row without an event has no",
        "see_kitchen waits for the player after a film", "no text inv_ladder"}) {
    EXPECT_THAT(check.faults(), testing::Contains(testing::HasSubstr(fault)));
  }
  EXPECT_THAT(check.faults(),
              testing::Contains(testing::ContainsRegex("bbt_kitchen_unsaid .*content_test.cpp")));
}

// The chapters keep their steps in one record: a name that two of them list is done in both at once.
TEST(Events, NoTwoLevelsOfOneRecordShareAName) {
  std::map<std::pair<std::string, std::string>, std::string> owners;
  for (const LevelPlan& plan : AllLevels()) {
    for (const ProgressRow& row : plan.progress) {
      const auto [owner, is_new] = owners.try_emplace({plan.progress_type, row.event}, plan.name);
      EXPECT_TRUE(is_new) << row.event << " is listed by " << owner->second << " and by " << plan.name;
    }
  }
}

}  // namespace
