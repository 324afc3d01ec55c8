// What comes up over the room: tooltips, thoughts, notes, the message box, the hint card and videos.
#include "game/interface/overlays.h"

#include <gmock/gmock.h>

#include <random>

#include "game/content/steps.h"
#include "game/help/tutorial.h"
#include "game/interface/cards/thought_bar.h"
#include "game/interface/controls/texts.h"
#include "game/interface/interface.h"
#include "game/interface/search/won_search_card.h"
#include "game/interface/views/film_screen.h"
#include "game/places/gates.h"
#include "game/places/navigation.h"
#include "game/play/input_lock.h"
#include "game/play/notes.h"
#include "game/player/progress.h"
#include "game/telling/conversations.h"
#include "game/telling/cut_scenes.h"
#include "game/telling/timed_choice.h"
#include "tests/driver.h"

using testing::ElementsAre;

namespace {

class OverlaysTest : public testing::Test {
 protected:
  OverlaysTest() {
    Do("start sample");
    Do("settle");
    // The first thought of the room.
    game.level().interface.BBTHide();
    Do("settle");
    scene().Create("vid_test", Kind::VIDEO, Scene::LEVEL);
  }
  std::string Do(const std::string& line) {
    const std::string answer = game.Run(line);
    EXPECT_FALSE(answer.starts_with("error")) << line << ": " << answer;
    return answer;
  }
  std::string Get(const std::string& object, const std::string& property) {
    return Do("get " + object + " " + property).substr(3);
  }
  Scene& scene() { return game.level().scene; }
  Interface& interface() { return game.level().interface; }

  Driver game;
};

TEST_F(OverlaysTest, TheRoomIsPlayableAfterAnyOrderOfOpeningAndClosing) {
  int opened = 0, closed = 0;
  for (int seed = 1; seed <= 20; ++seed) {
    std::mt19937 random(seed);
    for (int step = 0; step < 40; ++step) {
      switch (random() % 11) {
        case 0: interface().DialogShow("hnt_not_ready"); break;
        case 1: game.level().notes.ShowBbt("bbt_wrongapply_1"); break;
        case 2:
          interface().DialogHintShow("rm_kitchen", [&] { ++closed; });
          ++opened;
          break;
        case 3:
          interface().DialogVideoShow("vid_test", {true, [&] { interface().DialogVideoHide(); }});
          break;
        case 10:
          if (game.level().conversations.IsRunning()) break;
          game.level().conversations.DialogCharacterStart({.name = "farmer", .end = [&] { ++closed; }});
          ++opened;
          break;
        case 4: interface().DialogHintHide(); break;
        case 5: interface().DialogVideoHide(); break;
        case 6: interface().DialogHide(); break;
        case 7: interface().HideInt(); break;
        default: Do("press " + std::to_string(random() % 1024) + " 700");
      }
      Do("wait " + std::to_string(random() % 5 * 0.1));
    }
    interface().DialogHide();
    interface().DialogHintHide();
    interface().BBTHide();
    interface().DialogVideoHide();
    while (game.level().conversations.IsRunning()) {
      Do("settle");
      game.level().conversations.DialogCharacterSkipClick();
      game.level().conversations.DialogCharacterChoiceClk(0);
    }
    Do("settle");
    while (!interface().HideInt().empty()) Do("settle");  // what a press on a button has opened
    EXPECT_EQ(Do("windows"), "ok") << "seed " << seed;
    EXPECT_FALSE(game.level().input_lock.IsLocked());
    EXPECT_EQ(closed, opened);
    Do("click gzz_kitchen_cupboard");
    Do("settle");
    EXPECT_EQ(Do("zones"), "ok zz_cupboard") << "seed " << seed;
    game.level().navigation.CloseSubRoom();
    Do("settle");
  }
}

TEST_F(OverlaysTest, TextsOfAnyLengthFitTheirBoxes) {
  std::string words, word(300, 'm');
  for (int i = 0; i < 150; ++i) words += "Слово ";
  struct Box {
    const char* text;
    double width, height;
  };
  for (const std::string& text : {std::string("Oh."), words, word}) {
    interface().DialogShow(text);
    interface().BBTShow(text);
    Do("settle");
    for (const Box& box : {Box{"txt_int_dialog", 518, 500}, {"txt_int_blackbartext", 940, 60}}) {
      const Vec size = scene().Size(box.text);
      EXPECT_LE(size.x, box.width) << box.text;
      EXPECT_LE(size.y, box.height) << box.text;
    }
  }
  EXPECT_LE(scene().Size("grd_int_dialog").y, 500);
}

// As this one gets narrower, the tail of a letter comes to hang below its last line.
TEST_F(OverlaysTest, AThoughtIsSetInLinesOfLikeLength) {
  interface().BBTShow("Here she is, with the moon on her. Before I move her, I will gather what was hers.");
  Do("settle");
  EXPECT_LT(scene().Size("txt_int_blackbartext").x, 500);
}

TEST_F(OverlaysTest, DisplaysAtTheTopEdgeMakeRoomForAThought) {
  for (const char* place : {"rm_kitchen", "ho_attic"})
    scene().Create("dsp_" + std::string(place), Kind::GROUP, place);
  for (const bool thinks : {true, false}) {
    thinks ? interface().BBTShow("bbt_last") : interface().BBTHide();
    Do("settle");
    // That of a scene that is entered meanwhile is in its place, too.
    for (const char* display : {"dsp_rm_kitchen", "dsp_ho_attic"})
      EXPECT_EQ(scene().Get(display).y > 0, thinks) << display;
  }
}

TEST_F(OverlaysTest, GatesLightUpAndNameTheirPlace) {
  scene().Create("gzz_kitchen_cupboard_focus", Kind::PICTURE, "rm_kitchen");
  scene().Set("gzz_kitchen_cupboard_focus", {.alp = 0});
  Do("hover gzz_kitchen_cupboard");
  Do("wait 0.15");
  const double half = scene().Get("gzz_kitchen_cupboard_focus").alp;
  EXPECT_GT(half, 0);
  EXPECT_LT(half, 1);
  EXPECT_EQ(Get("obj_int_popup_impl", "visible"), "false");
  Do("wait 0.5");
  EXPECT_EQ(scene().Get("gzz_kitchen_cupboard_focus").alp, 1);
  EXPECT_EQ(Get("obj_int_popup_impl", "visible"), "true");
  EXPECT_EQ(Get("txt_int_popup", "text"), "pop_cupboard");
  Do("key escape");  // under the options time stands still
  Do("settle");
  EXPECT_EQ(scene().Get("gzz_kitchen_cupboard_focus").alp, 0);
  Do("key escape");
  Do("wait 0.8");
  EXPECT_EQ(scene().Get("gzz_kitchen_cupboard_focus").alp, 1);
  Do("wait 2.2");  // a name goes by itself
  EXPECT_EQ(Get("obj_int_popup_impl", "visible"), "false");
  Do("click gzz_kitchen_cupboard");  // behind a close-up the room stands still, too
  Do("settle");
  EXPECT_EQ(scene().Get("gzz_kitchen_cupboard_focus").alp, 0);
  Do("click obj_int_frame_subroom_button_zz_cupboard");
  Do("settle");
  // Somebody who only passes by sees none.
  game.level().gates.PopupShow("cupboard");
  Do("wait 0.2");
  game.level().gates.PopupHide();
  Do("wait 0.5");
  EXPECT_EQ(Get("obj_int_popup_impl", "visible"), "false");
}

TEST_F(OverlaysTest, TooltipsStayOnTheScreen) {
  for (const Vec pointer : {Vec{2, 2}, {1022, 2}, {2, 766}, {1022, 766}, {500, 300}}) {
    game.engine().input.Move(pointer);
    interface().PopupShow("A tooltip that is rather long");
    Do("wait 0.7");
    const Vec middle = scene().PositionIn("obj_int_popup_impl"), half = scene().Size("grd_int_popup") * 0.5;
    EXPECT_GE(middle.x - half.x, 0);
    EXPECT_LE(middle.x + half.x, 1024);
    EXPECT_GE(middle.y - half.y, 0);
    EXPECT_LE(middle.y + half.y, 768);
    interface().PopupHide();
    Do("settle");
  }
}

TEST_F(OverlaysTest, AZoneHasItsFrameAndItsCloseButton) {
  for (int time = 0; time < 2; ++time) {
    Do("click gzz_kitchen_cupboard");
    Do("settle");
    const Vec zone = scene().Size("zz_cupboard"), frame = scene().Size("grd_int_frame_subroom_zz_cupboard");
    EXPECT_EQ(frame, (Vec{std::max(276.0, zone.x + 20), std::max(276.0, zone.y + 22)}));
    Do("click obj_int_frame_subroom_button_zz_cupboard");
    Do("settle");
    EXPECT_EQ(Do("zones"), "ok");
    EXPECT_FALSE(scene().Exists("int_frame_subroom_zz_cupboard"));
  }
}

TEST_F(OverlaysTest, ThoughtsComeInVariantsAndOneAfterTheOther) {
  Notes& notes = game.level().notes;
  std::vector<std::string> shown;
  for (int i = 0; i < 4; ++i) {
    notes.ShowBbt("bbt_door", {.variants = 3});
    Do("settle");
    shown.push_back(Get("txt_int_blackbartext", "text"));
  }
  EXPECT_THAT(shown, ElementsAre("bbt_door_1", "bbt_door_2", "bbt_door_3", "bbt_door_1"));
  notes.ShowBbt("bbt_two", {.variants = 2, .random = true});
  notes.ShowBbt("bbt_last");  // while the line before it still makes way
  Do("settle");
  EXPECT_EQ(Get("txt_int_blackbartext", "text"), "bbt_last");

  game.level().kx_global["gamemode"] = 2;  // hardcore
  notes.ShowBbt("bbt_hidden");
  Do("settle");
  EXPECT_EQ(Get("txt_int_blackbartext", "text"), "bbt_last");
}

// A window that changes its size looks as if it had always been that wide, whatever is open in it.
TEST_F(OverlaysTest, EverythingFollowsTheWindow) {
  const auto send = [](const char* message) {
    return [message](Level& level) { level.engine.messages.Send(message); };
  };
  const std::map<std::string, std::function<void(Level&)>> openings = {
      {"map", send("Event_ButtonMap_Click")},
      {"traits", send("Event_ButtonCharinf_Click")},
      {"guide", [](Level& level) { level.interface.StrategyGuideShow(); }},
      {"message", [](Level& level) { level.interface.DialogShow("hnt_not_ready"); }},
      {"thought", [](Level& level) { level.notes.ShowBbt("bbt_wrongapply_1"); }},
      {"hint card", [](Level& level) { level.interface.DialogHintShow("rm_trail"); }},
      {"zone", [](Level& level) { level.navigation.GotoSubRoom("zz_cupboard"); }},
      {"scene", [](Level& level) { level.navigation.GotoRoom("ho_attic"); }},
      {"card", [](Level& level) { level.interface.Find<WonSearchCard>()->Show("ho_attic", {}); }},
      {"mini-game", [](Level& level) { level.navigation.GotoRoom("mg_shrine"); }},
      {"tutorial", [](Level& level) { level.tutorial.TutorialShow(15); }},
  };
  const auto places = [this] {
    std::map<std::string, std::pair<int, int>> places;
    for (const Placed& placed : scene().Layout()) {
      const Vec at = placed.at(scene().Size(placed.object->name));
      if (placed.drawn && placed.alp > 0)
        places[placed.object->name] = {std::lround(at.x), std::lround(at.y)};
    }
    return places;
  };
  for (const auto& [what, open] : openings) {
    SCOPED_TRACE(what);
    std::map<std::string, std::pair<int, int>> always_wide;
    for (const char* size : {"1366x768", "1024x768"}) {
      Do(std::string("start --tutorial --size ") + size + " sample");
      Do("settle");
      interface().BBTHide();
      Do("settle");
      open(game.level());
      Do("settle");
      Do("wait 1");
      game.engine().SetScreen({.width = 1366, .height = 768});
      if (always_wide.empty()) always_wide = places();
    }
    EXPECT_EQ(places(), always_wide);
  }
}

TEST_F(OverlaysTest, OnlyAPressOnItsBandIsMeantForTheThought) {
  const std::string thing = "spr_kitchen_knife";
  std::vector<std::string> heard;
  scene().Set(thing, {.candrag = true});
  scene().Bind(thing, On::PRESS, [&] { heard.push_back("press"); });
  scene().Bind(thing, On::DRAG_START, [&] { heard.push_back("drag"); });
  scene().Create("obj_room", Kind::GROUP, "rm_kitchen");
  scene().Set("obj_room", {.z = -1, .area = Rect{0, 0, 1024, 768}});
  scene().Bind("obj_room", On::PRESS, [&] { heard.push_back("room"); });
  const Vec at = *game.engine().input.PointOn(thing);
  const std::string place = std::to_string(at.x) + " " + std::to_string(at.y);
  const std::pair<std::string, std::vector<std::string>> cases[] = {
      {"press 512 20", {}}, {"press " + place, {"press"}}, {"drag " + place + " 500 300", {"press", "drag"}}};
  for (const auto& [command, meant] : cases) {
    game.level().notes.ShowBbt("bbt_door");
    Do("settle");
    heard.clear();
    Do(command);
    EXPECT_EQ(heard, meant) << command;
    Do("settle");
    EXPECT_LT(scene().Get("obj_int_blackbartext").y, 0) << command;
  }
}

TEST_F(OverlaysTest, ADoubleClickOrEscapeOpensOrClosesOneThing) {
  const std::pair<const char*, std::function<void()>> cards[] = {
      {"obj_dialog_transpanent", [this] { interface().DialogShow("hnt_not_ready"); }},
      {"int_character_inf_ok_but", [this] { game.engine().messages.Send("Event_ButtonCharinf_Click"); }},
      {"obj_int_timed_choice_1",
       [this] {
         game.level().timed_choice.Ask({.event = "choice_test", .options = {{}, {}}}, [](int) {});
       }},
  };
  const auto press_again = [this] {
    const Vec at = game.engine().input.Cursor();
    Do("wait 0.45");
    Do("press " + std::to_string(at.x) + " " + std::to_string(at.y));
  };
  int presses = 0;
  scene().Create("obj_room", Kind::GROUP, "rm_kitchen");
  scene().Set("obj_room", {.z = 1000, .area = Rect{0, 0, 1024, 768}});
  scene().Bind("obj_room", On::PRESS, [&] { ++presses; });
  for (const auto& [button, open] : cards) {
    open();
    Do("settle");
    Do(std::string("click ") + button);
    press_again();
    EXPECT_EQ(presses, 0) << button;
    Do("settle");
    EXPECT_EQ(interface().GetIntShown(), "") << button;
  }
  Do("click obj_int_button_map_button");
  press_again();
  EXPECT_EQ(interface().GetIntShown(), "int_map");
  Do("settle");
  Do("key escape");
  Do("wait 0.2");
  Do("press 512 384");
  EXPECT_EQ(presses, 0) << "the map still fades";
  Do("settle");
  for (int card = 0; card < 2; ++card) {
    cards[card].second();
    Do("settle");
    Do("key escape");
    EXPECT_EQ(interface().GetIntShown(), "") << cards[card].first;
  }
  game.level().navigation.GotoSubRoom("zz_cupboard");
  Do("settle");
  Do("click spr_cupboard_letter");
  press_again();
  EXPECT_FALSE(game.level().notes.NoteIsClose());
  for (const char* left : {"ok zz_cupboard", "ok"}) {
    Do("settle");
    Do("key escape");
    EXPECT_EQ(Do("zones"), left);
  }
}

TEST_F(OverlaysTest, ANoteOpensLargeAndGoesBackToItsPlace) {
  Do("click gzz_kitchen_cupboard");
  Do("settle");
  Notes& notes = game.level().notes;
  const std::string place = Get("spr_cupboard_letter_big", "x");
  notes.NoteScale(true, "spr_cupboard_letter");
  EXPECT_TRUE(game.level().input_lock.IsLocked());
  Do("settle");
  EXPECT_EQ(notes.GetOpenNote(), "spr_cupboard_letter");
  EXPECT_EQ(Get("spr_cupboard_letter", "alp"), "0.0");

  Do("press 10 10");  // anywhere
  Do("settle");
  EXPECT_TRUE(notes.NoteIsClose());
  EXPECT_EQ(Get("spr_cupboard_letter", "alp"), "1.0");
  EXPECT_EQ(Get("spr_cupboard_letter_big", "alp"), "0.0");
  EXPECT_EQ(Get("spr_cupboard_letter_big", "x"), place);
}

TEST_F(OverlaysTest, AVideoIsSkippedOnceAndGoesBackToItsPlace) {
  Do("start --platform android sample");
  Do("settle");
  scene().Create("vid_test", Kind::VIDEO, Scene::LEVEL);
  int skips = 0;
  std::vector<bool> awake;  // a phone's screen
  Subscriptions subscriptions(game.engine().messages);
  subscriptions.On("Command_Screen_KeepAwake", [&](const Value& command) { awake.push_back(command["on"]); });
  interface().DialogVideoShow("vid_test", {.block_input = true, .skip = [&] { ++skips; }, .skip_delay = 1});
  interface().DialogVideoShow("vid_other");  // refused
  EXPECT_EQ(interface().Find<FilmScreen>()->GetDialogVideoActive(), "vid_test");
  Do("wait 1");
  EXPECT_EQ(Get("obj_int_dialog_video_skip", "visible"), "false");
  Do("settle");
  EXPECT_EQ(scene().Parent("vid_test"), FilmScreen::NAME);
  Do("click obj_int_dialog_video_skip");
  Do("click obj_int_dialog_video_skip");
  EXPECT_EQ(skips, 1);
  interface().DialogVideoHide();
  EXPECT_TRUE(game.level().overlays.IsClear());  // what follows the video does not wait until it has faded
  Do("settle");
  EXPECT_EQ(scene().Parent("vid_test"), Scene::LEVEL);
  EXPECT_EQ(awake, std::vector({true, false}));
}

// The bar makes way for the list of the scene, and the film comes in between.
TEST_F(OverlaysTest, AfterAVideoTheInterfaceIsWhatTheSceneNeeds) {
  game.level().navigation.GotoRoom("ho_attic");
  Do("wait 0.6");
  game.level().cut_scenes.Play("vid_test", {}, [] {});
  Do("settle");
  EXPECT_EQ(Get("int_inventory", "visible"), "false");
  game.level().navigation.GotoRoom("rm_kitchen");
  Do("settle");
  EXPECT_EQ(Get("int_inventory", "visible"), "true");
  Do("click obj_int_button_map_button");
}

TEST_F(OverlaysTest, ASeriesOfSlidesIsClickedThrough) {
  for (const char* slide : {"vid_tale_p1", "vid_tale_p2"}) scene().Create(slide, Kind::VIDEO);
  int skips = 0;
  interface().DialogVideoShow("vid_tale", {.block_input = true, .skip = [&] { ++skips; }, .slides = 2});
  EXPECT_EQ(scene().Parent("vid_tale_p1"), FilmScreen::NAME);
  Do("press 512 384");
  EXPECT_EQ(scene().Parent("vid_tale_p2"), FilmScreen::NAME);
  EXPECT_EQ(scene().Parent("vid_tale_p1"), "");
  Do("settle");
  EXPECT_EQ(skips, 0);
  Do("press 512 384");
  EXPECT_EQ(skips, 1);
}

TEST_F(OverlaysTest, TheHintCardTravels) {
  int closed = 0;
  interface().DialogHintShow("rm_kitchen", [&] { ++closed; });
  Do("settle");
  Do("click obj_int_dialog_hint_teleport_button");
  EXPECT_EQ(closed, 1);
  Do("settle");
  EXPECT_EQ(closed, 1);
  EXPECT_EQ(Do("windows"), "ok");
  EXPECT_EQ(Do("room"), "ok rm_kitchen");
}

// A text that is typed out shows the same letters at the same places as one that ends there.
TEST_F(OverlaysTest, TypedTextsAppearLetterByLetter) {
  Typesetter& typesetter = game.engine().typesetter;
  struct Typed {
    std::string text, begin;
    double shown;
  };
  for (const auto& [text, part, shown] : {Typed{"Now", "N", 1.0 / 3},
                                          {"[#c99a4a]Ne[/]ver", "[#c99a4a]Ne[/]", 0.4},
                                          {"Ждать", "Жд", 0.4},
                                          {"ναός", "να", 0.5}}) {
    Writing typed;
    typed.shown = shown;
    const PicturePtr whole = typesetter.Draw(text, typed, {}, 1),
                     begin = typesetter.Draw(part, Writing{}, {}, 1);
    for (int y = 0; y < begin->height(); ++y) {
      for (int x = 0; x < whole->width(); ++x) {
        ASSERT_EQ(whole->IsSolid(x, y), x < begin->width() && begin->IsSolid(x, y))
            << text << " " << x << " " << y;
      }
    }
  }
  int ends = 0;
  interface().DialogShow("bbt_long");
  PrintText(scene(), "txt_int_dialog", "bbt_long", 2, [&] { ++ends; });
  Do("wait 1");
  EXPECT_NEAR(scene().Get("txt_int_dialog").writing.shown, 0.5, 0.02);
  ShowText(scene(), "txt_int_dialog");
  Do("wait 0.1");
  EXPECT_EQ(scene().Get("txt_int_dialog").writing.shown, 1);
  EXPECT_EQ(ends, 1);
}

}  // namespace
