// Rooms, zones, events and levels, in a house whose modules write down what happens to them.
#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>
#include <set>

#include "game/names.h"
#include "game/places/events.h"
#include "game/places/modes.h"
#include "game/places/module.h"
#include "game/places/navigation.h"
#include "game/places/room.h"
#include "game/places/zones.h"
#include "game/play/input_lock.h"
#include "game/player/progress.h"
#include "game/story.h"
#include "game/telling/audio.h"
#include "game/telling/delays.h"
#include "tests/playing.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Log = std::vector<std::string>;

// What a player would find who starts again now.
std::string SavedRoom(const Level& level) {
  std::ifstream file(level.engine.setup.profiles + "/player-1.json");
  const Value saved = Value::parse(file, nullptr, false);
  return saved.is_object() ? Read(saved["state"]["progress"]["std"]["common"], "currentroom", "none")
                           : "none";
}

class HouseRoom : public Module {
 public:
  HouseRoom(Level& level, const std::string& name, Log& log) : Module(level, name), log_(log) {}

  void Init() override {
    Scene& scene = level.scene;
    scene.Create(name, Kind::GROUP, Room::HUB);
    scene.Create("obj_" + GetObjectName(name) + "_gates", Kind::GROUP, name);
    AddGate("gzz", "chest", {200, 300}, [this] { level.navigation.GotoSubRoom("zz_chest"); });
    AddGate("grm", "cellar", {800, 300}, [this] { level.navigation.GotoRoom("rm_cellar"); });
    if (name != "rm_hall") return;
    for (const std::string zone : {"zz_chest", "zz_box"}) {
      scene.Create(zone, Kind::PICTURE);
      scene.Set(zone, {.picture = "assets/interface/common/frame_window"});
      level.zones.Define(zone) = {Write("PreOpen " + zone), Write("Open " + zone), Write("PreClose " + zone),
                                  Write("Close " + zone)};
    }
  }
  void PreClose() override { Write("PreClose " + name)(); }
  void Close() override { Write("Close " + name)(); }
  void PreOpen() override { Write("PreOpen " + name + ", saved " + SavedRoom(level))(); }
  void Open() override { Write("Open " + name)(); }

 private:
  Action Write(const std::string& what) {
    return [this, what] { log_.push_back(what); };
  }
  void AddGate(const std::string& kind, const std::string& target, Vec at, Action press) {
    const std::string room = GetObjectName(name), object = kind + "_" + room + "_" + target;
    level.scene.Create(object, Kind::GROUP, "obj_" + room + "_gates");
    level.scene.Set(object, {.x = at.x, .y = at.y, .area = Rect{-50, -50, 100, 100}});
    level.scene.Bind(object, On::PRESS, std::move(press));
  }
  Log& log_;
};

class House : public Playing {
 protected:
  void SetUp() override {
    const auto room = [this](const std::string& name) {
      return ModulePlan{name, [this](Level& level, const std::string& module) {
                          return std::make_unique<HouseRoom>(level, module, log);
                        }};
    };
    driver.levels = {{.name = "house",
                      .progress_type = "std",
                      .start_room = "rm_hall",
                      .modules = {room("rm_hall"), room("rm_cellar")},
                      .progress = {{"opn_hall"}, {"get_key"}, {"use_key"}},
                      .start = StartStory}};
    Ask("start house");
    Ask("settle");
  }

  Log TakeLog() { return std::exchange(log, {}); }

  Log log;
};

TEST_F(House, CallsRoomsInOrderAndSavesInBetween) {
  EXPECT_THAT(TakeLog(), ElementsAre("PreOpen rm_hall, saved rm_hall", "Open rm_hall"));
  Ask("click grm_hall_cellar");
  EXPECT_THAT(TakeLog(), ElementsAre("PreClose rm_hall"));
  Ask("wait 0.25");
  EXPECT_THAT(TakeLog(), ElementsAre("Close rm_hall", "PreOpen rm_cellar, saved rm_cellar"));
  EXPECT_EQ(Ask("room"), "rm_cellar");
  Ask("wait 0.25");
  EXPECT_THAT(TakeLog(), ElementsAre("Open rm_cellar"));
}

// At every moment of a room change and of a zoom.
TEST_F(House, AClickWhileThePlaceChangesDoesNothing) {
  for (const std::string gate : {"grm_hall_cellar", "gzz_cellar_chest"}) {
    Ask("click " + gate);
    const std::string zones = Ask("zones");
    TakeLog();
    while (driver.level().input_lock.IsLocked()) Ask("press 800 300");
    EXPECT_EQ(log.size(), gate == "grm_hall_cellar" ? 3u : 1u);
    EXPECT_EQ(Ask("zones"), zones);
  }
  EXPECT_EQ(Ask("room"), "rm_cellar");
  Ask("press 900 600");
  Ask("settle");
  EXPECT_EQ(Ask("zones"), "");
  Ask("click gzz_cellar_chest");
}

TEST_F(House, ZonesGrowOutOfTheClickedSpotStackAndClose) {
  TakeLog();
  Ask("click gzz_hall_chest");
  EXPECT_LT(std::stod(Ask("get zz_chest x")), 210);
  EXPECT_THAT(TakeLog(), ElementsAre("PreOpen zz_chest"));
  Ask("settle");
  EXPECT_EQ(Ask("get zz_chest x"), "512.0");
  driver.level().navigation.GotoSubRoom("zz_box");
  Ask("settle");
  EXPECT_EQ(Ask("zones"), "zz_chest zz_box");
  TakeLog();

  // Two handlers ask for it at once: only the upper one closes.
  driver.level().navigation.CloseSubRoom();
  driver.level().navigation.CloseSubRoom();
  EXPECT_EQ(Ask("zones"), "zz_chest");
  Ask("settle");
  EXPECT_THAT(TakeLog(), ElementsAre("PreClose zz_box", "Close zz_box"));
  EXPECT_EQ(Ask("get rm_hall active"), "false");

  // Leaving the room closes what is open.
  driver.level().navigation.GotoSubRoom("zz_box");
  Ask("settle");
  TakeLog();
  driver.level().navigation.GotoRoom("rm_cellar");
  Ask("settle");
  EXPECT_THAT(TakeLog(), ElementsAre("PreClose zz_box", "PreClose zz_chest", "PreClose rm_hall",
                                     "Close rm_hall", "PreOpen rm_cellar, saved rm_cellar", "Close zz_box",
                                     "Close zz_chest", "Open rm_cellar"));
  Ask("click gzz_cellar_chest");
}

TEST_F(House, HandlersRunWhereTheirPlaceIs) {
  Level& level = driver.level();
  const auto subscribe = [&](const std::string& event, const std::string& place) {
    level.events.AddSubscriber(
        event, [=, this] { log.push_back(place); }, place);
  };
  for (const char* place : {"rm_hall", "zz_box", Events::INSTANT, "zz_chest", "rm_cellar"}) {
    subscribe("get_key", place);
  }
  level.navigation.GotoSubRoom("zz_chest");
  level.navigation.GotoSubRoom("zz_box");
  TakeLog();
  level.events.CallEventHandler("get_key");
  EXPECT_THAT(TakeLog(), ElementsAre(Events::INSTANT, "zz_chest", "zz_box", "rm_hall"));

  // Only the place that is named; what waits stands in the queue once.
  level.events.CallEventHandler("get_key", "rm_elsewhere");
  level.events.CallEventHandler("get_key", "rm_elsewhere");
  EXPECT_THAT(TakeLog(), ElementsAre(Events::INSTANT, Events::INSTANT));
  level.navigation.GotoRoom("rm_cellar");
  EXPECT_EQ(TakeLog().front(), "rm_cellar");
}

TEST_F(House, SparklesFollowTheGameMode) {
  const struct {
    int mode;
    bool custom_switch, sparkles, in_panels;
  } CASES[] = {{Modes::CASUAL, false, true, true},
               {Modes::HARDCORE, true, false, true},
               {Modes::CUSTOM, true, true, true},
               {Modes::CUSTOM, false, false, false}};
  Scene& scene = driver.engine().scene;
  scene.Create("deploy_inv_compass", Kind::GROUP);
  scene.Create("gfx_compass_needle", Kind::PARTICLES, "deploy_inv_compass");
  for (const auto& c : CASES) {
    Value& global = driver.level().kx_global;
    global["gamemode"] = c.mode;
    global["gamemode_custom"]["sparkle_area"] = c.custom_switch;
    driver.level().modes.UpdateGameMode();
    EXPECT_EQ(Ask("get gzz_hall_chest visible"), c.sparkles ? "true" : "false") << c.mode;
    EXPECT_EQ(Ask("get grm_hall_cellar visible"), "true");
    EXPECT_NE(scene.Get("gfx_compass_needle").effect.empty(), c.in_panels) << c.mode;
  }
  // The other room is told when it is entered; what is not seen can be clicked all the same.
  EXPECT_EQ(Ask("get gzz_cellar_chest visible"), "true");
  driver.level().navigation.GotoRoom("rm_cellar");
  Ask("settle");
  EXPECT_EQ(Ask("get gzz_cellar_chest visible"), "false");
  Ask("click gzz_cellar_chest");
}

std::set<std::string> Objects(Driver& driver) {
  std::set<std::string> names;
  driver.engine().scene.ForEach([&](const Object& object) { names.insert(object.name); });
  return names;
}

TEST_F(House, ALevelSwitchLeavesNothingBehind) {
  const std::string sound = "common/audio/mus_env/aud_house";
  Level& level = driver.level();
  level.navigation.GotoSubRoom("zz_chest");
  level.audio.PlayAudio("env", sound, true);
  level.delays.DelayFunc(1, [this] { log.push_back("too late"); });
  level.scene.PauseLevel(true);
  TakeLog();
  Ask("switch sample");
  Ask("wait 2");
  EXPECT_THAT(log, IsEmpty());
  EXPECT_FALSE(driver.engine().sound.IsPlaying("assets/levels/" + sound));

  Driver fresh;
  fresh.Run("start sample");
  fresh.Run("settle");
  fresh.Run("wait 2");
  EXPECT_EQ(Objects(driver), Objects(fresh));
}

TEST_F(House, ALevelStandsStillUntilItsPicturesAreThere) {
  driver.game().has_window = true;
  driver.game().LevelSwitch("sample");
  for (bool loading = true; loading;) {
    Ask("wait 0.02");
    const std::string black = Ask("get spr_room_black_screen alp");
    loading = driver.engine().pictures.IsPrefetching();
    EXPECT_TRUE(!loading || black == "1.0");
  }
  Ask("settle");
  EXPECT_EQ(Ask("get spr_room_black_screen alp"), "0.0");
  EXPECT_EQ(Ask("get int_loading visible"), "false");
}

TEST_F(House, ADevelopersKeyJumpsIntoTheStory) {
  driver.game().cheat_keys[7] = {.level = "house", .startroom = "rm_cellar", .prg_elem = "use_key"};
  Ask("key f7");
  Ask("settle");
  EXPECT_EQ(Ask("room"), "rm_hall");  // not in the game that players have
  driver.engine().device.edition.tool_build = true;
  Ask("key f7");
  Ask("settle");
  EXPECT_EQ(Ask("room"), "rm_cellar");
  EXPECT_EQ(Ask("done get_key") + Ask("done use_key"), "yesno");
}

TEST_F(House, APlayerWhoCannotBeLoadedIsBroughtToTheMenu) {
  driver.engine().store.Add("Nobody");
  driver.engine().store.Choose("Nobody");
  Ask("switch house");
  EXPECT_EQ(driver.level().plan.name, "menu");
  EXPECT_EQ(driver.level().param, Game::DAMAGED);
}

TEST_F(House, ThePhoneLearnsHowFarThePlayerIs) {
  Log events;
  driver.Run("start --platform android house");
  driver.Run("settle");
  driver.engine().phone.on_event = [&](const std::string& event, const Value& record) {
    events.push_back(event + " " + record.dump());
  };
  Progress& progress = driver.level().progress;
  progress.SetEventDone("get_key");
  EXPECT_THAT(events, ElementsAre(R"(GetItem {"item_name":"key"})"));
  // The last step of the last chapter is the whole story, whatever was left out.
  events.clear();
  progress.SetEventDone("use_key");
  EXPECT_THAT(events,
              ElementsAre(R"(GameProgressMain {"game_progress_main":"100.00 %","progress_name":"use_key"})"));
}

}  // namespace
