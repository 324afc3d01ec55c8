// The views and cards over a room: the map, the guide, the character sheet, news, and visits to the rooms
// where awards can be seen. Whatever is opened over whatever, the player finds the game as it was.
#include <gmock/gmock.h>

#include <random>

#include "game/interface/cards/bonus_cards.h"
#include "game/interface/cards/news_strip.h"
#include "game/interface/interface.h"
#include "game/interface/overlays.h"
#include "game/interface/unused/magnifier.h"
#include "game/interface/views/map.h"
#include "game/places/bonus_rooms.h"
#include "game/places/module.h"
#include "game/places/navigation.h"
#include "game/places/room.h"
#include "game/play/input_lock.h"
#include "game/player/progress.h"
#include "game/player/traits.h"
#include "game/story.h"
#include "game/telling/conversations.h"
#include "game/telling/delays.h"
#include "tests/playing.h"

using testing::HasSubstr;

namespace {

// A room with nothing but a wall.
class Wall : public Module {
 public:
  using Module::Module;
  // The scene object is made first, and the room is then defined under the same name.
  void Init() override {
    level.scene.Create(name, Kind::GROUP);
    level.room.Define(name);
  }
  void Close() override {
    // The room of awards and the ordinary rooms share this class, so the name decides. Leaving the
    // awards has to be reported, as that ends the visit.
    if (name == "rm_achievements") level.bonus_rooms.ExitBonusRm();
  }
};

// Registers a small level, "gallery", with a hall and a room of awards, and then starts the
// sample, which is where a test begins unless it calls Start itself. The helpers settle after what
// they do, so that a test reads a finished state; tests about timing use plain waits instead.
class ViewsTest : public Playing {
 protected:
  ViewsTest() {
    driver.levels = {{.name = "gallery",
                      .progress_type = "std",
                      .start_room = "rm_hall",
                      .modules = {Make<Wall>("rm_hall"), Make<Wall>("rm_achievements")},
                      .start = StartStory}};
    Start("sample");
  }
  void Start(const std::string& name) {
    Ask("start --edition collector " + name);
    Settle();
  }
  // Settles twice: first so that whatever the last step brings up is there to be hidden, and then
  // so that the hiding itself is over.
  void Settle() {
    Ask("settle");
    driver.level().interface.BBTHide();
    Ask("settle");
  }
  // Travels through the navigation directly, so it also reaches rooms that have no way in from the
  // present one.
  void Goto(const std::string& room) {
    level().navigation.GotoRoom(room);
    Settle();
  }
  void OpenMap() {
    interface().MapShow();
    Settle();
  }
  Interface& interface() { return level().interface; }
};

// --- The map

TEST_F(ViewsTest, TheMapTakesThePlayerToRoomsThatWereEntered) {
  OpenMap();
  // The trail has not been entered yet, so its marker refuses the click and clouds cover the
  // place.
  EXPECT_THAT(driver.Run("click obj_map_place_marker_trail"), HasSubstr("error"));
  EXPECT_EQ(Ask("get anm_map_clouds_trail visible"), "true");
  Ask("click obj_map_place_marker_kitchen");  // where the player is
  Settle();
  EXPECT_EQ(Ask("room"), "rm_kitchen");
  EXPECT_EQ(Ask("windows"), "");

  Goto("rm_trail");
  OpenMap();
  Ask("wait 3");  // the clouds blow away, once
  // A press in the corner, away from the places, closes the map.
  Ask("press 30 30");
  Settle();
  OpenMap();
  EXPECT_EQ(Ask("get anm_map_clouds_trail visible"), "false");
  EXPECT_TRUE(level().scene.IsBelow("obj_map_marker_player_here", "obj_map_place_trail"));

  interface().LockMapRoom("kitchen", true);
  Ask("press 30 30");
  Settle();
  OpenMap();
  // The locked place is pressed by its position and not clicked by name. The press must have no
  // effect, so the map stays open.
  const Vec place = level().scene.PositionIn("obj_map_place_marker_kitchen");
  Ask("press " + std::to_string(place.x) + " " + std::to_string(place.y));
  EXPECT_EQ(Ask("windows"), "int_map");
  EXPECT_THAT(Ask("get spr_map_place_marker_kitchen picture"), HasSubstr("blocked"));
  interface().LockMapRoom("kitchen", false);
  interface().HideInt();
  Settle();
  // The map is opened afresh, so the click meets markers drawn after the lock was lifted.
  OpenMap();
  Ask("click obj_map_place_marker_kitchen");
  Settle();
  EXPECT_EQ(Ask("room"), "rm_kitchen");
  // Ends with a click in the room, to show that the closed map no longer holds the input.
  Ask("click gzz_kitchen_cupboard");
}

TEST_F(ViewsTest, TheMapTellsAsMuchAsTheGameModeAllows) {
  struct Case {
    int mode;
    bool tasks, marker;
  };
  // Modes 0 to 2 settle the matter themselves, and two of the rows set the tasks option against
  // them: mode 1 shows the marker although tasks are off, and mode 2 hides it although they are
  // on. In mode 3 the option decides, hence its two rows.
  for (const Case& game : {Case{0, true, true}, Case{1, false, true}, Case{2, true, false},
                           Case{3, true, true}, Case{3, false, false}}) {
    SCOPED_TRACE(testing::Message() << "mode " << game.mode << ", tasks " << game.tasks);
    level().kx_global["gamemode"] = game.mode;
    level().kx_global["gamemode_custom"]["tasks"] = game.tasks;
    OpenMap();
    EXPECT_EQ(level().scene.Get("spr_map_place_marker_kitchen").visible, game.marker);
    EXPECT_THAT(Ask("get spr_map_place_marker_kitchen picture"), HasSubstr(game.marker ? "light" : "marker"));
    // Also where nothing is marked, the rooms can be chosen.
    Ask("click obj_map_place_marker_kitchen");
    Settle();
  }
}

// --- The guide

TEST_F(ViewsTest, TheGuideOpensWhereItWasLeft) {
  interface().StrategyGuideShow();
  Settle();
  EXPECT_EQ(Ask("get txt_int_strategy_guide_title says"), "Contents");
  // Turns the page and returns the page count as shown. The contents have no count, so an empty
  // answer means that the book is back at its contents.
  const auto turn = [this](const char* button) {
    Ask(std::string("click btn_int_strategy_guide_button_") + button);
    Settle();
    return Ask("get txt_int_strategy_guide_count says");
  };
  // The sample's part is the last.
  const std::string last = turn("prev");
  EXPECT_EQ(Ask("get txt_int_strategy_guide_title says"), "The trail");
  EXPECT_EQ(Ask("get txt_int_strategy_guide_page_steps says"), "- The bird flies away.");
  // The pages form a ring: back from the contents is the last page, and onward from the last page
  // are the contents.
  EXPECT_EQ(turn("next"), "");
  Ask("click obj_int_strategy_guide_toc_chapter_2");
  Settle();
  EXPECT_EQ(Ask("get txt_int_strategy_guide_title says"), "The attic");
  Ask("click obj_int_strategy_guide_page_image_2");
  Settle();
  EXPECT_THAT(Ask("get spr_int_strategy_guide_image picture"), HasSubstr("oldlantern"));
  // The enlarged picture lies over the book and has to be closed first; a click on it does that.
  Ask("click wnd_int_strategy_guide_image");
  Settle();
  Ask("click btn_int_strategy_guide_button_close");
  Settle();
  // The book is the same in every level.
  Ask("switch menu game");
  Settle();
  Ask("click menu_but_strguide");
  Settle();
  EXPECT_EQ(Ask("get txt_int_strategy_guide_title says"), "The attic");
  turn("next");
  // The attic is two pages before the end, so the second turn must show the same count as the last
  // page did in the sample.
  EXPECT_EQ(turn("next"), last);
  turn("toc");
  EXPECT_EQ(Ask("get txt_int_strategy_guide_toc_chapter_1 says"), "The miller's kitchen");
  // Choosing another story exchanges the chapters in the list without leaving the contents.
  Ask("click obj_int_strategy_guide_toc_story_2");
  EXPECT_EQ(Ask("get txt_int_strategy_guide_toc_chapter_1 says"), "The mountain trail");
}

TEST_F(ViewsTest, EachPageOfTheGuideHasRoomForItsStepsAndPictures) {
  constexpr Rect RIGHT_PAGE{512, 40, 470, 660};
  constexpr double SMALLEST_LETTERS = 23;
  interface().StrategyGuideShow(1);
  Settle();
  const Scene& scene = level().scene;
  // Starts at page 1 and turns until the count is empty, which happens when the book comes round
  // to its contents. New pages are therefore checked without a change here.
  for (std::string page; !(page = Ask("get txt_int_strategy_guide_count says")).empty();) {
    SCOPED_TRACE(page);
    EXPECT_GE(scene.Get("txt_int_strategy_guide_page_steps").writing.size, SMALLEST_LETTERS);
    std::vector<Rect> pictures;
    for (int i = 1; i <= 4; ++i) {
      const std::string name = "obj_int_strategy_guide_page_image_" + std::to_string(i);
      // A page with fewer than four pictures hides the objects it does not need.
      if (!scene.Get(name).visible) continue;
      const Vec at = scene.PositionIn(name);
      const Rect area = scene.Get(name).area.value();
      // The area is relative to the object, so its position is added to get a place on the screen.
      // An object at 700 with an area from -100 begins at 600.
      const Rect picture{at.x + area.x, at.y + area.y, area.w, area.h};
      // Two opposite corners are enough, since both shapes are upright rectangles.
      EXPECT_TRUE(RIGHT_PAGE.Contains({picture.x, picture.y})) << name;
      EXPECT_TRUE(RIGHT_PAGE.Contains({picture.x + picture.w, picture.y + picture.h})) << name;
      // Each picture is compared with the earlier ones only, so every pair is met once and no
      // picture meets itself. Pictures may touch, because a shared edge has no surface.
      for (const Rect& other : pictures)
        EXPECT_EQ(Common(picture, other).w * Common(picture, other).h, 0) << name;
      pictures.push_back(picture);
    }
    EXPECT_FALSE(pictures.empty());
    Ask("click btn_int_strategy_guide_button_next");
    Ask("settle");
  }
}

// --- The magnifier

class MagnifierTest : public ViewsTest {
 protected:
  // Adds the widget before looking it up by its class. The layer starts in the hub, outside the
  // room, and the magnifier brings it into the room later.
  template <class M>
  M& Add(const char* type, const std::string& layer) {
    interface().WidgetAdd(type, 30);
    scene().Create(layer, Kind::GROUP, Room::HUB);
    return *interface().Find<M>();
  }
  Scene& scene() { return level().scene; }
  Input& input() { return driver.engine().input; }

  // The prefix of the name decides the kind, and only animations get a sequence. The area is
  // centred on the object: at x = 300 it reaches from 260 to 340.
  void Create(const std::string& name, const std::string& layer, double x) {
    scene().Create(name, name.starts_with("anm_") ? Kind::ANIMATION : Kind::GROUP, layer);
    scene().Set(name, {.x = x, .y = 300, .area = Rect{-40, -40, 80, 80}});
    if (name.starts_with("anm_")) scene().AddSequence(name, "", {0, 9, 1});
  }
  // Presses and keeps holding, so whatever lies there is dragged until Release.
  void Take() {
    input().Move({90, 590});
    input().Press();
  }
  // Comes to the spot in two moves a pixel apart, so there is real movement even if the pointer
  // was there before. The two short waits add 0.04 seconds to the time asked for.
  void Rest(double x, double seconds) {
    for (const double y : {301, 300}) {
      input().Move({x, y});
      Ask("wait 0.02");
    }
    Ask("wait " + std::to_string(seconds));
  }
  void Release() {
    input().Release();
    Settle();
  }
  bool Hums() { return driver.engine().sound.IsPlaying("assets/levels/common/audio/level1/aud_device_env"); }
};

TEST_F(MagnifierTest, TheSimpleOneIsAnItemAndFindsASpot) {
  auto& magnifier = Add<SimpleMagnifier>("InterfaceWidget_Loupe", "rm_kitchen_loupe");
  // The parts are created after Add, because they need its layer as their parent.
  Create("obj_kitchen_use_wondermagnifier", "rm_kitchen_loupe", 300);
  Create("anm_kitchen_rune", "rm_kitchen_loupe", 300);
  scene().Create("inv_wondermagnifier", Kind::PICTURE);
  interface().InventoryItemAdd("inv_wondermagnifier");
  int found = 0;
  magnifier.AddRoom("kitchen", {"clk_spot", [&] { ++found; }});

  Take();
  Rest(300, 0.5);  // too short
  EXPECT_EQ(Ask("inventory"), "");
  EXPECT_TRUE(Hums());
  // Nothing lies at 600, so resting there for long enough finds nothing.
  Rest(600, 1);
  EXPECT_EQ(found, 0);
  Rest(300, 1.1);
  EXPECT_EQ(found, 1);
  // The find ends the drag by itself, before the button is let go.
  EXPECT_EQ(input().Dragged(), "");
  Release();
  EXPECT_EQ(Ask("inventory"), "wondermagnifier");
  EXPECT_EQ(scene().Parent("rm_kitchen_loupe"), "rm_kitchen");
  EXPECT_FALSE(Hums());
}

// Two signs lie at 300 and 600, each made of four parts. They may be found in either order, and
// the callback waits until both have been found.
TEST_F(MagnifierTest, TheExtendedOneFindsSignAfterSign) {
  auto& magnifier = Add<ExtendedMagnifier>("InterfaceWidget_Loupeext", "rm_kitchen_loupeext");
  for (const char* part : {"spr_kitchen_loupeext_point_", "spr_kitchen_loupeext_rune_",
                           "anm_kitchen_loupeext_point_", "anm_kitchen_loupeext_rune_"}) {
    Create(part + std::string("1"), "rm_kitchen_loupeext", 300);
    Create(part + std::string("2"), "rm_kitchen_loupeext", 600);
  }
  int found = 0;
  magnifier.AddRoom("kitchen", {"vid_kitchen_loupe", [&] { ++found; }, 2});

  Take();
  Rest(300, 0.5);  // too short
  // The second sign is found first. Only its own event is done and only its rune appears; the
  // counter goes to 1 of the 2 that are needed.
  Rest(600, 1.1);
  Release();
  EXPECT_FALSE(level().progress.IsEventDone("clk_kitchen_point_1"));
  EXPECT_EQ(Ask("done clk_kitchen_point_2"), "yes");
  EXPECT_EQ(Ask("state progress.std.vid_kitchen_loupe.counter"), "1");
  EXPECT_EQ(scene().Get("spr_kitchen_loupeext_rune_1").alp, 0);
  EXPECT_EQ(scene().Get("spr_kitchen_loupeext_rune_2").alp, 1);
  EXPECT_FALSE(scene().IsLive("rm_kitchen_loupeext"));

  Take();
  Rest(300, 1.1);
  EXPECT_EQ(found, 1);
  Release();
  // Until the room has shown what follows. If the player leaves before its end, it begins again.
  EXPECT_TRUE(scene().IsLive("rm_kitchen_loupeext"));
  magnifier.Hide();
  Settle();
  // The pointer rests at 450, between the signs, so no new find can be the cause. The first round
  // calls back again because the event is not done yet, which raises the count to 2. The event is
  // then set as done, so in the second round the count stays at 2.
  for (const int times : {2, 2}) {
    Take();
    Rest(450, 0.2);
    Release();
    EXPECT_EQ(found, times);
    level().progress.SetEventDone("vid_kitchen_loupe");
  }
}

// --- News

TEST_F(ViewsTest, NewsWaitForTheirTurn) {
  auto& panel = *interface().Find<NewsStrip>();
  for (const char* text : {"first", "second"}) panel.Show("coin", {.text = text});
  panel.Show("achievement", {.text = "third"});
  // Returns the text only while the panel is visible, since a hidden panel could still hold its
  // old text.
  const auto seen = [this](const char* kind) {
    const std::string name = std::string("int_panel_notification_") + kind;
    return level().scene.Get("obj_" + name).visible ? Ask("get txt_" + name + " text") : "";
  };
  Ask("wait 1");
  EXPECT_EQ(seen("coin"), "first");
  // The click sends its message and ends the first news early, which lets the second follow within
  // 1.5 seconds.
  Ask("click btn_int_panel_notification_coin_goto");
  EXPECT_THAT(Ask("messages"), HasSubstr("Event_PanelNotification_Click"));
  Ask("wait 1.5");
  EXPECT_EQ(seen("coin"), "second");
  Ask("wait 6");
  EXPECT_EQ(seen("coin"), "");
  // News of another kind has its own panel but waits in the same line.
  EXPECT_EQ(seen("achievement"), "third");
}

// --- Cards, and the rooms behind them

TEST_F(ViewsTest, ACardStaysUnderThePointerAndThenLeaves) {
  interface().ShowAchievements("ho_one_min");
  Ask("wait 2");
  // The pointer on the button holds the card for 10 seconds. Once the press has moved the pointer
  // away, 4 seconds are enough for the card to leave.
  Ask("hover obj_int_achievements_button");
  Ask("wait 10");
  EXPECT_EQ(Ask("get obj_int_achievements visible"), "true");
  Ask("press 500 10");
  Ask("wait 4");
  EXPECT_EQ(Ask("get obj_int_achievements visible"), "false");
}

TEST_F(ViewsTest, AnAwardComesAtOnceWhateverPlaysAndMakesWayForTheNext) {
  // Hides the controls as a film would and puts up a thought. Neither may delay the award, so its
  // name is read without any wait.
  interface().HudSetVisible(false, "film");
  interface().BBTShow("bbt_a_thought");
  for (const char* award : {"ho_one_min", "ho_ten_min"}) interface().ShowAchievements(award);
  for (const std::string award : {"ho_one_min", "ho_ten_min"}) {
    EXPECT_EQ(Ask("get txt_int_achievements_achiev_name text"), "str_achievements_name_" + award);
    // The second award waits only while the first has its short turn; after 0.6 seconds it has
    // taken the card over.
    Ask("wait 0.6");
  }
  EXPECT_EQ(Ask("get obj_int_achievements visible"), "true");
}

TEST_F(ViewsTest, ABonusRoomIsAVisitThatLeavesNoTrace) {
  Start("gallery");
  interface().ShowAchievements("ho_one_min");
  Ask("wait 2");
  bool came = false;
  // The timer needs one second and is started just before the visit, to show that the time of the
  // level stands still meanwhile.
  level().delays.PlayTimer([&] { came = true; }, 1);
  Ask("click obj_int_achievements_button");
  Ask("settle");
  EXPECT_EQ(Ask("room"), "rm_achievements");
  // The room on screen has changed, but for the navigation the player is still in the hall. That
  // is what makes the way back possible.
  EXPECT_EQ(level().navigation.GetCurrentRoom(), "rm_hall");
  EXPECT_EQ(level().navigation.GetPrevRoom(), "");
  EXPECT_EQ(level().scene.Get(Interface::HUD).alp, 0);
  EXPECT_FALSE(level().scene.Get(Interface::HUD).input);
  EXPECT_EQ(level().scene.Get("int_achievements").alp, 0);
  // Twice the time of the timer passes without its call.
  Ask("wait 2");
  EXPECT_FALSE(came);

  // Going to the room that counts as current is how the visit ends.
  level().navigation.GotoRoom(level().navigation.GetCurrentRoom());
  Ask("settle");
  EXPECT_EQ(level().navigation.GetPrevRoom(), "rm_achievements");
  EXPECT_EQ(level().scene.Get(Interface::HUD).alp, 1);
  EXPECT_TRUE(level().scene.Get(Interface::HUD).input);
  // The timer goes on with what it had left, so one second is enough.
  Ask("wait 1");
  EXPECT_TRUE(came);
}

TEST_F(ViewsTest, AChapterBeginsWithItsOwnTraits) {
  driver.levels = {};
  for (const std::string chapter : {"level1", "level2"}) {
    driver.levels.push_back({.name = chapter,
                             .progress_type = "std",
                             .start_room = "rm_" + chapter,
                             .modules = {Make<Wall>("rm_" + chapter)},
                             .start = StartStory});
  }
  // Opens the character sheet anew for each reading, because the level may have changed since the
  // last one.
  const auto brave = [this] {
    interface().CharacterInfShow();
    Settle();
    return Ask("get txt_int_character_traits_2_val says");
  };
  Start("level1");
  EXPECT_EQ(brave(), "8/10");
  Ask("set progress.std.opn_level1.done 1");
  level().traits.ChoiceSet({{"brave", -3}});
  Ask("switch level1");
  // The choice took 3 from 8, and the 5 is still there when the same chapter starts again.
  EXPECT_EQ(brave(), "5/10");
  Ask("switch level2");
  // The next chapter has its own value and does not carry on from 5.
  EXPECT_EQ(brave(), "6/10");
}

// --- Everything over everything

TEST_F(ViewsTest, NoOrderOfOpeningAndClosingLocksThePlayerOut) {
  // The moves look up the level when they run and hold no references to it, because each seed
  // starts the level again.
  const std::vector<std::function<void()>> moves = {
      [this] { interface().MapShow(); },
      [this] { interface().StrategyGuideShow(); },
      [this] { interface().CharacterInfShow(); },
      [this] { interface().ShowAchievements("ho_one_min"); },
      [this] { interface().Find<PieceCard>()->Show(3); },
      [this] { interface().HideInt(); },
      [this] { level().overlays.PutAway(); },
      [this] { driver.Run("click gzz_kitchen_cupboard"); },  // unless it is covered
      [this] { level().navigation.CloseSubRoomAll(); },
  };
  // Fixed seeds let a failing run be repeated, and the trace names the seed.
  for (unsigned seed = 1; seed <= 12; ++seed) {
    SCOPED_TRACE(testing::Message() << "seed " << seed);
    std::mt19937 random(seed);
    // Gives a number from 0 up to, but not including, the limit. The generator is captured by
    // reference, so each draw moves it on.
    const auto draw = [&](int below) { return int(random() % below); };
    Start("sample");
    for (int i = 0; i < 60; ++i) {
      // About half of the steps are calls and half are presses anywhere on the screen. The pauses
      // of 0 to 0.6 seconds let a step fall into the middle of an opening or a closing.
      if (draw(2)) {
        moves[draw(int(moves.size()))]();
      } else {
        Ask("press " + std::to_string(draw(1024)) + " " + std::to_string(draw(768)));
      }
      Ask("wait 0." + std::to_string(draw(7)));
    }
    Settle();
    if (level().IsMenu()) continue;  // that is a way out, too
    // Nobody walks away from a question.
    level().overlays.PutAway();
    Settle();
    // At most nine rounds, so a conversation that never ends fails the check below and does not
    // hang the test. Both commands go through driver.Run, because at any moment one of them may be
    // refused.
    for (int i = 0; i < 9 && level().conversations.IsRunning(); ++i)
      driver.Run("answer 1"), driver.Run("read");
    ASSERT_FALSE(level().conversations.IsRunning()) << driver.Run("windows");
    while (!interface().HideInt().empty()) Settle();
    // The presses may have led to another room or opened the cupboard. Both are undone here, so
    // the click below has a closed cupboard to open.
    Goto("rm_kitchen");
    level().navigation.CloseSubRoomAll();
    Settle();
    EXPECT_EQ(Ask("windows"), "");
    // An empty list of windows does not prove that the room takes input; opening the cupboard
    // does.
    Ask("click gzz_kitchen_cupboard");
    Settle();
    EXPECT_EQ(Ask("zones"), "zz_cupboard");
    // Stops at the first seed that fails, so its messages are not buried under those of later
    // ones.
    if (HasFailure()) return;
  }
}

}  // namespace
