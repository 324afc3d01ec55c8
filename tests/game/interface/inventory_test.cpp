// The inventory bar and the panels of composite items, in a bare room of their own.
#include "game/interface/inventory/inventory.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <random>

#include "game/interface/interface.h"
#include "game/interface/unused/object_close_up.h"
#include "game/interface/unused/panel_search_list.h"
#include "game/places/module.h"
#include "game/places/navigation.h"
#include "game/play/input_lock.h"
#include "game/play/items.h"
#include "game/player/progress.h"
#include "game/story.h"
#include "tests/playing.h"

using testing::ElementsAre;

namespace {

constexpr Vec PLACE{200, 200}, NOWHERE{700, 250}, OUTSIDE{-900, 2000};
constexpr double FLIGHT_BACK = 0.2;

// Takes every item at one place.
class Shed : public Module {
 public:
  using Module::Module;

  void Init() override {
    level.scene.Create("obj_shed_use", Kind::GROUP, name);
    level.scene.Set("obj_shed_use", {.x = PLACE.x, .y = PLACE.y, .area = Rect{-50, -50, 100, 100}});
  }

  bool UseItem(const std::string& item) override {
    if (!level.navigation.ApplyObj("obj_shed_use", Navigation::Where::IN_ROOM)) return false;
    used.push_back(item);
    level.interface.InventoryItemRemove("inv_" + item);
    return true;
  }

  std::vector<std::string> used;
};

class InventoryTest : public Playing {
 protected:
  InventoryTest() {
    driver.levels = {{.name = "test",
                      .progress_type = "std",
                      .start_room = "rm_shed",
                      .modules = {Make<Shed>("rm_shed")},
                      .progress = {{"use_seal", ""}, {"win_box_lock", ""}, {"get_letter", ""}},
                      .combination = Make<Module>("test_inv"),
                      .start = [](Level& level) {
                        level.scene.Create("rm_shed", Kind::GROUP);
                        StartStory(level);
                      }}};
    Ask("start test");
    Wait(1);
  }

  void Wait(double seconds) { Ask("wait " + std::to_string(seconds)); }

  Scene& scene() { return driver.engine().scene; }
  Input& input() { return driver.engine().input; }
  Interface& interface() { return driver.level().interface; }
  Shed& shed() { return static_cast<Shed&>(*driver.level().FindModule("rm_shed")); }

  // As the scene data would make it.
  void MakeItem(const std::string& item) {
    scene().Create(item, Kind::PICTURE);
    scene().Set(item, {.picture = "assets/interface/inventory/plus"});
    scene().Bind(item, On::DROP, Binding{scene().bind_command("UseItem", item), "UseItem"});
  }
  void Add(const std::string& item) {
    if (!scene().Exists(item)) MakeItem(item);
    interface().InventoryItemAdd(item);
  }
  void Fly(const std::string& item) {
    if (!scene().Exists(item)) MakeItem(item);
    const std::string thing = "spr_shed_" + item;
    scene().Create(thing, Kind::PICTURE, "rm_shed");
    scene().Set(thing, {.x = 300, .y = 300, .picture = "assets/interface/common/star"});
    interface().InventoryItemAdd(item, thing);
  }
  void AddMany(int count) {
    for (int i = 1; i <= count; ++i) Add("inv_" + std::to_string(i));
    Wait(0.5);
  }

  void Grab(const std::string& item) {
    interface().BBTHide();  // it would take the press
    input().Move(scene().PositionIn(item));
    input().Press();
    input().Move(input().Cursor() + Vec{0, -20});
  }
  // Takes it and puts it back.
  bool CanBeTaken(const std::string& item) {
    Grab(item);
    const bool taken = input().Dragged() == item;
    input().Release();
    Wait(FLIGHT_BACK + 0.05);
    return taken;
  }
  bool IsOpen() { return scene().Get("obj_int_inventory").y < 0; }
  std::string Bar() { return Ask("inventory"); }
};

TEST_F(InventoryTest, AnItemDroppedWronglyComesBackAndCanBeTakenAgain) {
  AddMany(3);
  const Vec home = scene().PositionIn("inv_2");
  const std::function<void()> release = [&] { input().Release(); };
  const std::function<void()> lose_focus = [&] { input().LoseFocus(); };
  for (const double carried : {0.0, 0.05, 0.5}) {
    for (const Vec where : {NOWHERE, OUTSIDE, home}) {
      for (const auto& drop : {release, lose_focus}) {
        Grab("inv_2");
        EXPECT_EQ(input().Dragged(), "inv_2");
        input().Move(where);
        Wait(carried);
        drop();
        Wait(FLIGHT_BACK + 0.05);
        EXPECT_EQ(scene().PositionIn("inv_2"), home) << carried << " s, at " << where.x;
        EXPECT_TRUE(CanBeTaken("inv_2"));
      }
    }
  }
  EXPECT_EQ(Bar(), "1 2 3");

  Grab("inv_2");
  input().Move(PLACE);
  input().Release();
  EXPECT_THAT(shed().used, ElementsAre("2"));
  EXPECT_EQ(Bar(), "1 3");
}

TEST_F(InventoryTest, LosingTheFocusIsNeitherAUseNorAWrongOne) {
  AddMany(1);
  const Vec no_remark = scene().PositionIn("obj_int_blackbartext");
  for (const Vec where : {PLACE, NOWHERE}) {
    Grab("inv_1");
    input().Move(where);
    input().LoseFocus();
    Wait(0.5);
    EXPECT_EQ(Bar(), "1");
    EXPECT_EQ(scene().PositionIn("obj_int_blackbartext"), no_remark);
  }
}

TEST_F(InventoryTest, AnItemTakenAwayWhileItIsCarriedIsNotUsed) {
  AddMany(2);
  Grab("inv_1");
  interface().InventoryItemRemove("inv_1");
  input().Move(PLACE);
  input().Release();
  EXPECT_TRUE(shed().used.empty());
  EXPECT_EQ(Bar(), "2");
}

// Nothing is lost or doubled, whatever happens in between.
TEST_F(InventoryTest, TheBarHoldsWhatWasAddedAndNotUsed) {
  for (const unsigned seed : {1, 2, 3}) {
    Ask("start test");
    Wait(1);
    std::mt19937 random(seed);
    const auto draw = [&](int count) { return int(random() % count); };
    std::vector<std::string> held;  // in the order of their first addition
    const auto forget_used = [&] {
      for (const std::string& item : std::exchange(shed().used, {})) std::erase(held, "inv_" + item);
    };
    for (int step = 0; step < 400; ++step) {
      const std::string item = "inv_" + std::to_string(draw(12));
      switch (draw(10)) {
        case 0:
        case 1:
          if (std::find(held.begin(), held.end(), item) == held.end()) held.push_back(item);
          draw(2) ? Add(item) : Fly(item);
          break;
        case 2:
          interface().InventoryItemRemove(item);
          std::erase(held, item);
          break;
        case 3:
        case 4:
          if (scene().Exists(item)) Grab(item);
          break;
        case 5: input().Release(); break;
        case 6: {
          const Vec places[] = {PLACE, NOWHERE, OUTSIDE, {230, 725}, {794, 725}, {512, 760}};
          input().Move(places[draw(6)]);
          break;
        }
        case 7: input().Press(); break;
        case 8: draw(2) ? input().LoseFocus() : interface().InventoryAutoHideSet(draw(2)); break;
        default: Wait(draw(40) / 100.0);
      }
      forget_used();
    }
    input().Release();
    forget_used();
    interface().InventoryAutoHideSet(false);
    interface().InventoryOpen();
    Ask("settle");
    Wait(1);

    std::string all;
    for (const std::string& item : held) all += (all.empty() ? "" : " ") + item.substr(4);
    EXPECT_EQ(Bar(), all) << "seed " << seed;
    const auto shown = std::ranges::count_if(held, [&](const std::string& item) {
      return scene().Get("hub_int_inventory_" + item.substr(4)).alp == 1;
    });
    EXPECT_EQ(shown, std::min<long>(6, held.size())) << "seed " << seed;
    for (const std::string& item : held) {
      interface().InventoryShowObject(item);
      Wait(0.5);
      EXPECT_TRUE(CanBeTaken(item)) << item << ", seed " << seed;
    }
    // Nothing that was forgotten keeps the bar open.
    interface().InventoryAutoHideSet(true);
    interface().InventoryClose();
    Wait(1);
    EXPECT_FALSE(IsOpen()) << "seed " << seed;
    EXPECT_TRUE(scene().Children(Interface::TOP).empty()) << scene().Children(Interface::TOP).front();
  }
}

TEST_F(InventoryTest, EveryItemCanBeReached) {
  AddMany(9);
  for (const bool autohide : {false, true}) {
    interface().InventoryAutoHideSet(autohide);
    // The last three are shown; the player takes all the time in the world.
    for (int i = 0; i < 3; ++i) {
      Ask("click obj_int_inventory_btn_left");
      Wait(8);
    }
    EXPECT_TRUE(CanBeTaken("inv_1")) << autohide;
    EXPECT_FALSE(CanBeTaken("inv_7"));
    for (int i = 0; i < 3; ++i) {
      Ask("click obj_int_inventory_btn_right");
      Wait(0.5);
    }
    EXPECT_TRUE(CanBeTaken("inv_9")) << autohide;
    EXPECT_EQ(input().ObjectAt(scene().PositionIn("obj_int_inventory_btn_right")), "obj_int_inventory_right");
  }
}

TEST_F(InventoryTest, ABarThatHidesStaysOpenForAWhileAfterAUse) {
  AddMany(2);
  interface().InventoryAutoHideSet(true);
  Grab("inv_1");
  input().Move(PLACE);
  input().Release();
  Wait(2);
  EXPECT_TRUE(IsOpen());
  Wait(10);
  EXPECT_FALSE(IsOpen());
}

TEST_F(InventoryTest, TheDriverOpensAndScrollsTheBarToAnItem) {
  AddMany(9);
  interface().InventoryAutoHideSet(true);
  for (const std::string item : {"inv_1", "inv_9"}) {
    Wait(12);
    ASSERT_FALSE(IsOpen());
    Ask("drag " + item + " obj_shed_use");
  }
  EXPECT_THAT(shed().used, ElementsAre("1", "9"));
}

TEST_F(InventoryTest, ABarThatHidesOpensWhenItIsNeeded) {
  AddMany(2);
  input().Move(NOWHERE);
  Ask("click obj_int_button_lock");
  Wait(0.6);
  EXPECT_FALSE(IsOpen());
  EXPECT_EQ(Ask("state inventory_autohide"), "true");

  input().Move(NOWHERE);
  Fly("inv_3");
  Wait(0.7);
  EXPECT_TRUE(IsOpen());
  Wait(0.8);
  EXPECT_FALSE(IsOpen());

  // After ten seconds it closes, also under the pointer. Only a carried item keeps it open.
  Ask("press 512 760");
  Wait(9);
  EXPECT_TRUE(IsOpen());
  Wait(2);
  EXPECT_FALSE(IsOpen());
  Ask("press 512 760");
  Wait(0.5);
  Grab("inv_1");
  input().Move(NOWHERE);
  Wait(12);
  EXPECT_TRUE(IsOpen());
  input().Release();
  Wait(1);
  EXPECT_FALSE(IsOpen());
}

TEST_F(InventoryTest, EveryLandingIsReportedOnce) {
  std::vector<int> landed;
  MakeItem("inv_coin");
  for (int i = 1; i <= 3; ++i) {
    const std::string thing = "spr_shed_coin" + std::to_string(i);
    scene().Create(thing, Kind::PICTURE, "rm_shed");
    interface().InventoryItemAdd("inv_coin", thing, "", [&landed, i] { landed.push_back(i); });
    Wait(0.1);
    EXPECT_NE(input().ObjectAt(scene().PositionIn("inv_coin")), "inv_coin");  // still on its way
  }
  // Those who wait for a landing hear of it also when the item is gone by then.
  interface().InventoryItemRemove("inv_coin");
  Wait(1);
  EXPECT_THAT(landed, ElementsAre(1, 2, 3));
  EXPECT_FALSE(scene().Exists("spr_shed_coin1"));
  EXPECT_EQ(Bar(), "");
}

TEST_F(InventoryTest, WhatStandsInTheSceneKeepsItsPlaceWhichStaysEmptyUntilItIsBack) {
  AddMany(3);
  interface().InventoryItemLend("inv_2");
  EXPECT_FALSE(CanBeTaken("inv_2"));
  Fly("inv_2");
  Wait(0.5);
  EXPECT_NE(input().ObjectAt(scene().PositionIn("inv_2")), "inv_2");  // still on its way
  Wait(1);
  EXPECT_TRUE(CanBeTaken("inv_2"));
  EXPECT_EQ(Bar(), "1 2 3");
}

TEST_F(InventoryTest, AnItemCanStayOnThePointer) {
  MakeItem("inv_rope");
  int drops = 0;
  scene().Bind("inv_rope", On::DROP, [&] {
    if (++drops == 1) interface().ObjDoNotDrop();
  });
  Add("inv_rope");
  Wait(0.5);
  Grab("inv_rope");
  input().Release();
  Wait(1);
  input().Move(NOWHERE);
  Wait(0.1);
  EXPECT_LT(Length(scene().PositionIn("inv_rope") - NOWHERE), 1);
  input().Press();
  input().Release();
  Wait(1);
  EXPECT_EQ(drops, 2);
  EXPECT_TRUE(CanBeTaken("inv_rope"));
}

// --- The panel of a composite item

class PanelTest : public InventoryTest {
 protected:
  PanelTest() {
    scene().Create("deploy_inv_box", Kind::PICTURE, "room_hub");
    scene().Set("deploy_inv_box", {.picture = "assets/interface/common/star"});
    scene().Create("inv_box", Kind::PICTURE);
    scene().Bind("inv_box", On::PRESS, scene().bind_command("ShowDeployInv", "inv_box"));
    driver.level().zones.Define("inv_box").PreClose = [this] { ++closed; };
    interface().InventoryItemAdd("inv_box");
    Wait(0.5);
  }
  void Open() {
    Ask("click inv_box");
    Wait(0.6);
    EXPECT_EQ(interface().GetCurrentInv(), "deploy_inv_box");
  }

  int closed = 0;
};

TEST_F(PanelTest, EachWayOfClosingIsToldOnce) {
  const std::map<std::string, std::function<void()>> ways = {
      {"close button", [&] { Ask("click spr_int_deploy_inv_close"); }},
      {"exit", [&] { Ask("click int_deploy_inv_exit"); }},
      {"beside", [&] { Ask("press 20 300"); }},
      {"the item again", [&] { Ask("click inv_box"); }},
      {"back key", [&] { interface().HideInt(); }},
  };
  for (const auto& [way, close] : ways) {
    closed = 0;
    Open();
    close();
    EXPECT_EQ(interface().GetCurrentInv(), "") << way;
    Wait(0.6);
    EXPECT_FALSE(driver.level().input_lock.IsLocked()) << way;
    EXPECT_EQ(scene().Parent("deploy_inv_box"), "room_hub") << way;
    EXPECT_EQ(closed, 1) << way;
    EXPECT_EQ(Ask("windows"), "") << way;
  }
}

TEST_F(PanelTest, TheCharacterSheetLiesOverItAndTheBackKeyClosesIt) {
  Open();
  Ask("click obj_int_button_charinf_button");
  Wait(0.5);
  EXPECT_EQ(Ask("at 512 300"), "spr_int_character_inf_card");
  Ask("key escape");
  EXPECT_EQ(Ask("windows"), "int_deploy_inv");
}

TEST_F(PanelTest, AnItemIsPressedOrDraggedButNeverBoth) {
  Add("inv_key");
  Wait(0.5);
  Grab("inv_box");
  EXPECT_EQ(input().Dragged(), "");
  input().Release();
  Wait(0.6);
  EXPECT_EQ(interface().GetCurrentInv(), "deploy_inv_box");

  // The other items can be dragged onto the open panel, but not through it.
  Grab("inv_key");
  EXPECT_EQ(input().Dragged(), "inv_key");
  input().Move(PLACE);
  input().Release();
  EXPECT_TRUE(shed().used.empty());
}

TEST_F(PanelTest, ASearchInThePanelEndsWithItsLastObject) {
  interface().WidgetAdd("InterfaceWidget_Deploy_Mini_Ho", 1);
  PanelSearchList& list = *interface().Find<PanelSearchList>();
  for (const char* object : {"spr_coin1", "spr_coin2", "spr_ring"}) {
    scene().Create(object, Kind::GROUP, "deploy_inv_box");
  }
  Open();
  list.Show({"ho_box", {{.name = "coin", .count = 2}, {.name = "ring"}}, EmptyRecord()});
  EXPECT_FALSE(list.IsMiniHoStart());
  Wait(0.6);
  EXPECT_TRUE(list.IsMiniHoStart());
  Ask("messages");
  for (const auto& [object, task] :
       {std::pair{"spr_coin1", "coin"}, {"spr_ring", "ring"}, {"spr_coin2", "coin"}}) {
    list.FindObject(object, task);
    Wait(0.5);
  }
  EXPECT_FALSE(driver.level().input_lock.IsLocked());
  EXPECT_EQ(scene().Get("txt_int_deploy_mini_ho_task_1").writing.params[1], "1")
      << "the second coin still fades";
  Wait(0.6);
  EXPECT_EQ(scene().Get("txt_int_deploy_mini_ho_task_1").writing.params[1], "0");
  EXPECT_FALSE(scene().Exists("spr_coin2"));
  EXPECT_TRUE(driver.level().input_lock.IsLocked());
  EXPECT_THAT(Ask("messages"), testing::HasSubstr("Event_DialogHo_Show"));
}

TEST_F(InventoryTest, APlainCloseUpShowsOneObjectAtATime) {
  interface().WidgetAdd("InterfaceWidget_ComplexInv", 9);
  ObjectCloseUp& close_up = *interface().Find<ObjectCloseUp>();
  for (const char* object : {"spr_map", "spr_photo"}) scene().Create(object, Kind::GROUP);

  close_up.Show("spr_map");
  close_up.Hide();  // still comes
  close_up.Show("spr_photo");
  Wait(0.5);
  EXPECT_TRUE(close_up.IsOnScreen());
  EXPECT_EQ(close_up.GetCurrentName(), "spr_map");
  EXPECT_TRUE(scene().IsLive("spr_map"));
  EXPECT_FALSE(scene().IsLive("spr_photo"));

  Ask("press 100 100");
  EXPECT_FALSE(close_up.IsOnScreen());
  Wait(0.5);
  EXPECT_FALSE(scene().IsLive("spr_map"));
  close_up.Show("spr_photo");
  Wait(0.5);
  EXPECT_TRUE(close_up.IsOnScreen());
}

}  // namespace
