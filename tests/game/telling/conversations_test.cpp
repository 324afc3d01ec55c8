#include "game/telling/conversations.h"

#include <gmock/gmock.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <random>
#include <set>

#include "game/interface/interface.h"
#include "game/play/input_lock.h"
#include "game/player/progress.h"
#include "game/telling/talk.h"
#include "tests/playing.h"

using testing::ElementsAre;
using testing::ElementsAreArray;

namespace {

// With all that a conversation can have.
constexpr const char* TALK = R"(
man = The man outside
man: You lit the fire?
you: I found it burning.
  do knock
[question]
man: What do you want to know?
  ? Who are you? (kind +1) -> who
  ? Where am I? (brave +2 kind -1) -> where
[who]
man: Who was I, you mean.
  again question
  -> gift
[where]
man: Far up the trail.
  again question
[gift]
man: Open this.
  task box
man: Now go.
  until leave
)";

class ConversationsTest : public Playing {
 protected:
  ConversationsTest() {
    Ask("start sample");
    Ask("settle");
    driver.level().interface.BBTHide();  // the first thought in the room
    Ask("settle");
  }
  ~ConversationsTest() override { std::filesystem::remove(file); }

  // Each text under a name of its own, since the game keeps the words that it has read.
  void Write(const std::string& talk) {
    std::filesystem::remove(file);
    name = "test" + std::to_string(getpid()) + "_" + std::to_string(std::hash<std::string>()(talk));
    file = driver.engine().setup.data + "/assets/levels/sample/rm_kitchen/dlg_" + name + ".txt";
    std::ofstream(file) << talk;
  }

  void Start(const std::string& talk = TALK) {
    Write(talk);
    const auto play = [this](const char* act) {
      return [this, act](Action done) {
        played.push_back(act);
        driver.level().scene.Animate("rm_kitchen", Track::ANGLE, {{0, 0}, {2, 0}}, done);
      };
    };
    const auto locked = [this, play](Action done) {
      driver.level().input_lock.Lock(true);
      play("locked")(done);
    };
    const auto lead = [this](Action done) {
      driver.level().conversations.LeadTo("led");
      done();
    };
    driver.level().conversations.DialogCharacterStart({.name = name,
                                                       .event = "dlg_test",
                                                       .end = [this] { ++ends; },
                                                       .acts = {{"knock", play("knock")},
                                                                {"box", play("box")},
                                                                {"leave", play("leave")},
                                                                {"locked", locked},
                                                                {"lead", lead}}});
  }

  // Plays by the moves (an answer's line, "." for a click, "s" for a skip); what was said after each.
  std::string Play(const std::string& talk, const std::string& moves) {
    Start(talk);
    Ask("settle");
    std::string said = Words();
    for (const char move : moves) {
      Ask(move == '.'   ? "press 512 640"
          : move == 's' ? "click obj_int_dialog_character_skip"
                        : std::string("click spr_int_dialog_character_choise_") + move);
      Ask("settle");
      said += driver.level().conversations.IsRunning() ? " " + Words() : " end";
    }
    return said;
  }
  Value& Traits() { return driver.level().kx_global["progress"]["bar"]["choice_set"]["set"]; }

  // A click beside all buttons, and what is said then.
  std::string Click() {
    Ask("press 512 640");
    Ask("wait 1.2");
    return Words();
  }
  std::string Words() { return Ask("get txt_int_dialog_character says"); }

  // All that a conversation changes for a while.
  std::vector<std::string> State() {
    const Sound& sound = driver.engine().sound;
    std::vector<std::string> state = {Ask("windows"),
                                      driver.level().input_lock.IsLocked() ? "locked" : "free"};
    for (const Channel channel : {Channel::VOICE, Channel::SOUNDTRACK, Channel::ENV}) {
      state.push_back(std::to_string(sound.HeardVolume(channel)));
    }
    for (const char* part : {Scene::INTERFACE, Scene::INTERFACE_INTERNAL, Interface::HUD}) {
      for (const std::string& widget : driver.level().scene.Children(part)) {
        for (const char* property : {"visible", "input", "alp"}) {
          state.push_back(widget + " " + property + " " + Ask("get " + widget + " " + property));
        }
      }
    }
    return state;
  }

  std::string name, file;
  std::vector<std::string> played;
  int ends = 0;
};

TEST_F(ConversationsTest, LeadsThroughPagesQuestionsAndTasks) {
  Value& traits = driver.level().kx_global["progress"]["bar"]["choice_set"]["set"];
  traits = {{"brave", 5}, {"kind", 5}};
  Start();
  Ask("wait 1");
  EXPECT_EQ(Words(), "You lit the fire?");
  EXPECT_EQ(Ask("get txt_int_dialog_character_name says"), "The man outside");
  EXPECT_EQ(Click(), "I found it burning.");
  EXPECT_EQ(Ask("get txt_int_dialog_character_name says"), "You");
  const std::string line = "get txt_int_dialog_character_continue ";  // tells what a click does
  EXPECT_EQ(Ask(line + "alp"), "0.0");
  EXPECT_EQ(Click(), "I found it burning.");  // there is knocking yet
  EXPECT_EQ(Ask(line + "alp") + Ask(line + "text"), "1.0str_int_dialog_character_continue");
  EXPECT_EQ(Click(), "What do you want to know?");
  EXPECT_EQ(Ask(line + "alp"), "0.0");
  Ask("wait 2.5");
  EXPECT_EQ(Ask(line + "alp") + Ask(line + "text"), "1.0str_int_dialog_character_choise_question");
  Ask("click spr_int_dialog_character_choise_1");
  Ask("wait 1.5");
  EXPECT_EQ(Words(), "Who was I, you mean.");
  Ask("wait 2.5");
  EXPECT_EQ(Ask("get txt_int_dialog_character_choise_1 says"), "Where am I?");
  Ask("click spr_int_dialog_character_choise_1");
  Ask("wait 1.5");
  EXPECT_EQ(Words(), "Far up the trail.");
  EXPECT_EQ(Click(), "Open this.");  // nothing is left to ask
  EXPECT_EQ(Click(), "Open this.");  // the task is not solved yet
  Ask("wait 2.5");
  EXPECT_EQ(Click(), "Now go.");
  Ask("settle");
  EXPECT_EQ(ends, 1);
  EXPECT_THAT(played, ElementsAre("knock", "box", "leave"));
  EXPECT_EQ(Ask("state progress.std.dlg_test.state.choice"), "2");
  EXPECT_EQ(traits, (Value{{"brave", 7}, {"kind", 5}}));
}

TEST_F(ConversationsTest, TakesTheWayThatTheFileSays) {
  driver.level().progress.SetEventDone("met");
  driver.level().progress.Entry("fate")["state"]["choice"] = 2;
  const char* shared = "a: Q\n? x\n? y\na: shared\nif 2 -> two\na: one\n-> end\n[two]\na: two\n";
  const struct {
    const char *talk, *moves, *said;
  } CASES[] = {
      {shared, "1..", "Q shared one end"},
      {shared, "2..", "Q shared two end"},
      {"if met fate=1 -> x\nif met not fate=1 -> y\na: A\n[x]\na: X\n[y]\na: Y\n", ".", "Y end"},
      {"a: A\ndo lead\na: B\n[led]\na: C\n", "..", "A C end"},
      {"a: A\nleave lead\na: B\n[led]\na: C\n", "..", "A C end"},
      {"a: Q\n? x {lead} -> end\n[led]\na: C\n", "1.", "Q C end"},
      {"a: A\na: B\na: C\nskip never\n", "s.", "A C end"},
      {"a: A\nghost:\nuntil nod\na: B\n", "..", "A B end"},
  };
  for (const auto& c : CASES) EXPECT_EQ(Play(c.talk, c.moves), c.said) << c.talk;
  Start("skip never\na: A\n");
  Ask("settle");
  EXPECT_THAT(driver.Run("click obj_int_dialog_character_skip"), testing::StartsWith("error"));
}

TEST_F(ConversationsTest, ASkipLeadsToTheQuestionAndAnswersItOnlyWhereItStands) {
  Traits() = {{"kind", 5}};
  const std::string talk = "a: A\na: B\na: Q\n? x (kind +1)\n? y (kind -2)\ndefault 2\na: C\n";
  for (const auto& [moves, said] : {std::pair{"s", "A Q"}, {".s", "A B Q"}}) {
    EXPECT_EQ(Play(talk, moves), said);
    EXPECT_EQ(Traits()["kind"], 5);
    Ask("switch sample");
  }
  EXPECT_EQ(Play(talk, "ss"), "A Q end");
  EXPECT_EQ(Ask("state progress.std.dlg_test.state.choice"), "2");
  EXPECT_EQ(Traits()["kind"], 3);
}

TEST_F(ConversationsTest, TraitsMoveWithEachAnswerAndOnlyOnceWhenItBeginsAgain) {
  const char* talk = "a: Q\n? x (brave +3)\n? y\na: R\n? x (brave -3)\na: A\n";
  Traits() = {{"brave", 9}};
  for (const auto& [moves, brave] : {std::pair{"1", 10}, {"11", 7}, {"11", 7}, {"", 7}, {"2", 9}}) {
    Play(talk, moves);
    Ask("switch sample");
    EXPECT_EQ(Traits()["brave"], brave) << moves;
  }
}

TEST_F(ConversationsTest, WhoeverAsksStepsOutFromBehindTheAnswers) {
  Play("knife: A\nfarmer: Q\nuntil leave\n? x\nknife: B\n",
       "");  // any picture of the room will do as a portrait
  const Object& asker = driver.level().scene.Get("obj_kitchen_" + name + "_farmer");
  const Object& other = driver.level().scene.Get("obj_kitchen_" + name + "_knife");
  Click();
  EXPECT_GT(asker.x, 700);  // whatever he does first, he does in his place
  Ask("settle");
  EXPECT_LT(asker.x, 300);
  EXPECT_EQ(other.alp, 0);
  Ask("click spr_int_dialog_character_choise_1");
  Ask("wait 2");
  EXPECT_GT(asker.x, 700);
  EXPECT_EQ(other.alp, 1);
}

TEST_F(ConversationsTest, WhoeverListensBlinksAndLooksAtTheSpeaker) {
  Play("farmer: A\nknife: B\n", ".");
  std::set<std::string> eyes;
  for (int moment = 0; moment < 300; ++moment) {
    Ask("wait 0.1");
    const std::string picture = driver.level().scene.Get("obj_kitchen_" + name + "_farmer_face").picture;
    eyes.insert(picture.substr(picture.find("farmer")));
  }
  EXPECT_THAT(eyes, ElementsAre("farmer", "farmer-blink", "farmer-right"));
}

TEST_F(ConversationsTest, NobodyBlinksAtTheMomentInWhichTheTalkEnds) {
  // All that is due happens in one step.
  Ask("tick 8");
  for (const char* talk : {"farmer: A\n", "farmer: A\nfarmer: B\n", "farmer: A\n  do nod\n"})
    Play(talk, "..");
}

TEST_F(ConversationsTest, NoSignShowsAWayOutMeanwhile) {
  const std::string sign = "grm_kitchen_trail_sign";
  driver.level().scene.Create(sign, Kind::PICTURE, "grm_kitchen_trail");
  Play("man: Stay a while.", "");
  EXPECT_EQ(driver.level().scene.Get(sign).alp, 0);
  Click();
  Ask("settle");
  EXPECT_EQ(driver.level().scene.Get(sign).alp, 1);
}

TEST_F(ConversationsTest, AnswersComeWhenTheFileSaysSo) {
  const struct {
    const char* wait;
    bool by_click, by_themselves;
  } CASES[] = {{"4", false, true}, {"4 or click", true, true}, {"click", true, false}};
  const auto are_there = [&](const char* seconds) {
    Ask(std::string("wait ") + seconds);
    return driver.CanPress("spr_int_dialog_character_choise_1");
  };
  for (const auto& one : CASES) {
    SCOPED_TRACE(one.wait);
    const std::string talk = std::string("man: Well?\n  wait ") + one.wait + "\n  ? x\n";
    for (const bool click : {true, false}) {
      Start(talk);
      Ask("wait 1");
      if (click) Ask("press 512 640");
      EXPECT_EQ(are_there("1.5"), click && one.by_click);
      EXPECT_EQ(are_there("3"), one.by_themselves || (click && one.by_click));
      if (!driver.CanPress("spr_int_dialog_character_choise_1")) Ask("press 512 640"), Ask("wait 1.5");
      Ask("click spr_int_dialog_character_choise_1");
      Ask("settle");
    }
  }
}

TEST_F(ConversationsTest, AnAnswerIsSeenBeforeItCounts) {
  Start("man: Well?\n? x\n? y\n");
  while (driver.level().scene.Get("grd_int_dialog_character_choise").scale_x < 1) Ask("wait 0.05");
  Ask("wait 0.9");
  EXPECT_FALSE(driver.CanPress("spr_int_dialog_character_choise_1"));
  Ask("wait 0.2");
  Ask("click spr_int_dialog_character_choise_1");
}

TEST_F(ConversationsTest, AClickCutsAnActShortThatAllowsIt) {
  Start("a: A\nuntil locked or click\na: B\na: C\n");
  Ask("wait 0.7");
  EXPECT_EQ(Click(), "B");
  Ask("settle");
  EXPECT_EQ(Words(), "B");  // the act's own end changes nothing any more
}

TEST_F(ConversationsTest, ADoubleClickLeadsPastNoWordsAndNoQuestion) {
  const std::string page = "press 512 640", skip = "click obj_int_dialog_character_skip";
  for (const auto& [press, next] : {std::pair(page, "B"), {skip, "Q"}}) {
    Start("a: A\na: B\na: Q\n? x\n? y\ndefault 2\na: C\n");
    Ask("settle");
    for (const char* pause : {"wait 0.15", "settle"}) Ask(press), Ask(pause);
    EXPECT_EQ(Words(), next);
    EXPECT_TRUE(driver.level().conversations.IsRunning());
    Ask("switch sample");
  }
}

TEST_F(ConversationsTest, EndsOnceWhateverThePlayerPresses) {
  const auto before = State();
  for (int seed = 1; seed <= 30; ++seed) {
    std::mt19937 random(seed);
    Start();
    for (int presses = 0; driver.level().conversations.IsRunning(); ++presses) {
      ASSERT_LT(presses, 300) << "seed " << seed << " at: " << Words();
      switch (random() % 4) {
        case 0: driver.Run("click obj_int_dialog_character_skip"); break;
        case 1:
          driver.Run("click spr_int_dialog_character_choise_" + std::to_string(1 + random() % 2));
          break;
        case 2: driver.level().interface.HideInt(); break;
        default: driver.Run("press 512 640");
      }
      Ask("wait " + std::to_string(random() % 10 * 0.1));
    }
    Ask("settle");
    EXPECT_EQ(ends, seed);
    EXPECT_THAT(State(), ElementsAreArray(before)) << "seed " << seed;
  }
}

TEST_F(ConversationsTest, LeavesThePlayersVolumesAlone) {
  Sound& sound = driver.engine().sound;
  Start();
  EXPECT_DOUBLE_EQ(sound.HeardVolume(Channel::VOICE), 0.7);
  EXPECT_DOUBLE_EQ(sound.HeardVolume(Channel::SOUNDTRACK), 0.2);
  EXPECT_DOUBLE_EQ(sound.HeardVolume(Channel::ENV), 0.6);
  sound.SetVolume(Channel::SOUNDTRACK, 0.5);
  EXPECT_DOUBLE_EQ(sound.HeardVolume(Channel::SOUNDTRACK), 0.1);
  Ask("switch sample");
  EXPECT_DOUBLE_EQ(sound.HeardVolume(Channel::SOUNDTRACK), 0.5);
  EXPECT_DOUBLE_EQ(sound.HeardVolume(Channel::VOICE), 1);
}

TEST_F(ConversationsTest, GoesOnWithTheStoryWithoutWords) {
  const auto before = State();
  Start("");
  Ask("settle");
  EXPECT_EQ(ends, 1);
  EXPECT_THAT(State(), ElementsAreArray(before));
}

TEST_F(ConversationsTest, ReportsMistakesWithTheirLines) {
  Write(
      "-> end\n"
      "man: Yes (of course).\n"
      "  ? No (I think). -> nowhere\n"
      "  whisper it\n"
      "  until\n"
      "  default 2\n"
      "[end of it\n");
  std::vector<std::string> faults;
  const Talk talk =
      ReadTalk(file, [&](const std::string& fault) { faults.push_back(fault.substr(file.size())); });
  EXPECT_THAT(
      faults,
      ElementsAre(":1: nobody has said anything yet: -> end", ":3: there is no place [nowhere]",
                  ":4: not a part of a conversation: whisper it", ":5: something is missing after until",
                  ":6: no answer 2 stands above", ":7: a place is written [name]: [end of it"));
  ASSERT_EQ(talk.pages.size(), 1);
  EXPECT_EQ(talk.pages[0].answers.at(0).text, "No (I think).");
}

}  // namespace
