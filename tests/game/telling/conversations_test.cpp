#include "game/telling/conversations.h"

#include <gmock/gmock.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <random>

#include "game/interface/interface.h"
#include "game/play/input_lock.h"
#include "game/player/progress.h"
#include "game/telling/talk.h"
#include "tests/driver.h"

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

class ConversationsTest : public testing::Test {
 protected:
  ConversationsTest() {
    Do("start sample");
    Do("settle");
    game.level().interface.BBTHide();  // the first thought in the room
    Do("settle");
    file = game.engine().setup.data + "/assets/levels/sample/rm_kitchen/dlg_" + name + ".txt";
  }
  ~ConversationsTest() override { std::filesystem::remove(file); }

  std::string Do(const std::string& line) {
    const std::string answer = game.Run(line);
    EXPECT_FALSE(answer.starts_with("error")) << line << ": " << answer;
    return answer;
  }

  void Start(const std::string& talk = TALK) {
    std::ofstream(file) << talk;
    const auto play = [this](const char* act) {
      return [this, act](Action done) {
        played.push_back(act);
        game.level().scene.Animate("rm_kitchen", Track::ANGLE, {{0, 0}, {2, 0}}, done);
      };
    };
    game.level().conversations.DialogCharacterStart(
        {.name = name,
         .event = "dlg_test",
         .end = [this] { ++ends; },
         .acts = {{"knock", play("knock")}, {"box", play("box")}, {"leave", play("leave")}}});
  }

  // A click beside all buttons, and what is said then.
  std::string Click() {
    Do("press 512 640");
    Do("wait 1.2");
    return Words();
  }
  std::string Words() { return Do("get txt_int_dialog_character says").substr(3); }

  // All that a conversation changes for a while.
  std::vector<std::string> State() {
    const Sound& sound = game.engine().sound;
    std::vector<std::string> state = {Do("windows"), game.level().input_lock.IsLocked() ? "locked" : "free"};
    for (const Channel channel : {Channel::VOICE, Channel::SOUNDTRACK, Channel::ENV}) {
      state.push_back(std::to_string(sound.HeardVolume(channel)));
    }
    for (const char* part : {Scene::INTERFACE, Scene::INTERFACE_INTERNAL, Interface::HUD}) {
      for (const std::string& widget : game.level().scene.Children(part)) {
        for (const char* property : {"visible", "input", "alp"}) {
          state.push_back(widget + " " + property + " " + Do("get " + widget + " " + property));
        }
      }
    }
    return state;
  }

  Driver game;
  const std::string name = "test" + std::to_string(getpid());
  std::string file;
  std::vector<std::string> played;
  int ends = 0;
};

TEST_F(ConversationsTest, LeadsThroughPagesQuestionsAndTasks) {
  Value& traits = game.level().kx_global["progress"]["bar"]["choice_set"]["set"];
  traits = {{"brave", 5}, {"kind", 5}};
  Start();
  Do("wait 1");
  EXPECT_EQ(Words(), "You lit the fire?");
  EXPECT_EQ(Do("get txt_int_dialog_character_name says"), "ok The man outside");
  EXPECT_EQ(Click(), "I found it burning.");
  EXPECT_EQ(Do("get txt_int_dialog_character_name says"), "ok You");
  EXPECT_EQ(Click(), "What do you want to know?");
  Do("wait 2");  // the answers come by themselves
  Do("click spr_int_dialog_character_choise_1");
  Do("wait 1.5");
  EXPECT_EQ(Words(), "Who was I, you mean.");
  Do("press 512 640");  // or at a click
  Do("wait 0.6");
  EXPECT_EQ(Do("get txt_int_dialog_character_choise_1 says"), "ok Where am I?");
  Do("click spr_int_dialog_character_choise_1");
  Do("wait 1.5");
  EXPECT_EQ(Words(), "Far up the trail.");
  EXPECT_EQ(Click(), "Open this.");  // nothing is left to ask
  EXPECT_EQ(Click(), "Open this.");  // the task is not solved yet
  Do("wait 2");
  EXPECT_EQ(Click(), "Now go.");
  Do("settle");
  EXPECT_EQ(ends, 1);
  EXPECT_THAT(played, ElementsAre("knock", "box", "leave"));
  EXPECT_EQ(Do("state progress.std.dlg_test.state.choice"), "ok 2");
  EXPECT_EQ(traits, (Value{{"brave", 7}, {"kind", 5}}));
}

TEST_F(ConversationsTest, EndsOnceWhateverThePlayerPresses) {
  const auto before = State();
  for (int seed = 1; seed <= 30; ++seed) {
    std::mt19937 random(seed);
    Start();
    for (int presses = 0; game.level().conversations.IsRunning(); ++presses) {
      ASSERT_LT(presses, 300) << "seed " << seed << " at: " << Words();
      switch (random() % 4) {
        case 0: game.Run("click obj_int_dialog_character_skip"); break;
        case 1: game.Run("click spr_int_dialog_character_choise_" + std::to_string(1 + random() % 2)); break;
        case 2: game.level().interface.HideInt(); break;
        default: game.Run("press 512 640");
      }
      Do("wait " + std::to_string(random() % 10 * 0.1));
    }
    Do("settle");
    EXPECT_EQ(ends, seed);
    EXPECT_THAT(State(), ElementsAreArray(before)) << "seed " << seed;
  }
}

TEST_F(ConversationsTest, LeavesThePlayersVolumesAlone) {
  Sound& sound = game.engine().sound;
  Start();
  EXPECT_DOUBLE_EQ(sound.HeardVolume(Channel::VOICE), 0.7);
  EXPECT_DOUBLE_EQ(sound.HeardVolume(Channel::SOUNDTRACK), 0.2);
  EXPECT_DOUBLE_EQ(sound.HeardVolume(Channel::ENV), 0.6);
  sound.SetVolume(Channel::SOUNDTRACK, 0.5);
  EXPECT_DOUBLE_EQ(sound.HeardVolume(Channel::SOUNDTRACK), 0.1);
  Do("switch sample");
  EXPECT_DOUBLE_EQ(sound.HeardVolume(Channel::SOUNDTRACK), 0.5);
  EXPECT_DOUBLE_EQ(sound.HeardVolume(Channel::VOICE), 1);
}

TEST_F(ConversationsTest, GoesOnWithTheStoryWithoutWords) {
  const auto before = State();
  Start("");
  Do("settle");
  EXPECT_EQ(ends, 1);
  EXPECT_THAT(State(), ElementsAreArray(before));
}

TEST_F(ConversationsTest, ReportsMistakesWithTheirLines) {
  std::ofstream(file) << "-> end\n"
                         "man: Yes (of course).\n"
                         "  ? No (I think). -> nowhere\n"
                         "  whisper it\n"
                         "  until\n"
                         "man:\n"
                         "[end of it\n";
  std::vector<std::string> faults;
  const Talk talk =
      ReadTalk(file, [&](const std::string& fault) { faults.push_back(fault.substr(file.size())); });
  EXPECT_THAT(
      faults,
      ElementsAre(":1: nobody has said anything yet: -> end", ":3: there is no place [nowhere]",
                  ":4: not a part of a conversation: whisper it", ":5: something is missing after until",
                  ":6: man says nothing", ":7: a place is written [name]: [end of it"));
  ASSERT_EQ(talk.pages.size(), 2);
  EXPECT_EQ(talk.pages[0].answers.at(0).text, "No (I think).");
}

}  // namespace
