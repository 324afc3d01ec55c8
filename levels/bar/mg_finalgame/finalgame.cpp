// Eve's machine tells the story that Tom left for his sister, as far as her tokens let her believe it. Then she plays
// his message, and the night is over.
#include <numbers>

#include "game/content/director.h"
#include "game/content/fittings.h"
#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/puzzle.h"
#include "game/interface/controls/fades.h"
#include "game/level.h"
#include "game/names.h"
#include "game/player/progress.h"
#include "game/replay.h"
#include "game/story.h"
#include "levels/bar/bar.h"
#include "levels/bar/mg_finalgame/frames.h"

namespace {

using namespace frames;
using std::to_string;

constexpr const char *SHUTTER = "spr_finalgame_shutter", *CRANK = "spr_finalgame_crank";
constexpr const char *PANEL = "obj_finalgame_interface_choice", *GO_ON = "spr_finalgame_go_on";
constexpr double PANEL_SECONDS = 0.3, TURN_SECONDS = 0.25;
constexpr double READ_SECONDS = 0.5;  // from the click on the last words to the next frame

// Of the token that a chapter's ending gives and that an option costs; both count from 1.
constexpr const char* COLOURS[] = {"", "black", "blue", "red"};
constexpr int BEST = 3, CHAPTERS = 3;

constexpr Numbered Option{"obj_finalgame_interface_choice_but"}, Slot{"spr_finalgame_interface_choice_token"};
// From 1, for the frames that have one.
int ChoiceOf(int frame) { return frame - OFFICE + 1; }

// Half a turn shuts it, and the other half opens it on the next frame.
Step Cranks(double shutter) {
  const double from = (1 - shutter) * std::numbers::pi;
  return Together({Fade(SHUTTER, shutter, TURN_SECONDS),
                   Animate(CRANK, Track::ANGLE, {{0, from}, {TURN_SECONDS, from + std::numbers::pi}})});
}

Step Shuts() { return InOrder({PlaySound("aud_finalgame_turn"), Cranks(1)}); }

Step Labels(int choice) {
  Steps steps = {Write("txt_finalgame_interface_choice", "interface_choice_" + to_string(choice))};
  for (int option = 1; option <= BEST; ++option) {
    steps.push_back(Write("txt_finalgame_interface_choice_but" + to_string(option),
                          "interface_choice_" + to_string(choice) + "_" + to_string(option)));
  }
  return InOrder(steps);
}

// Its state is the frame on show, with the tokens and the choices as they stood when that began. So a game that was
// left shows its frame again from the start.
class Machine : public Puzzle {
 public:
  explicit Machine(Place& place);

  void Reset() override { MakeMove(Start(), {Shuts()}); }
  void Skip() override;

 private:
  enum class Awaits { OPENING, ICON, OPTION, REPLICA, DOCTOR, NOTHING };

  Value Start() const override;
  Value Solution() const override;
  bool IsSolved() const override { return false; }  // its last words end it
  void Draw() override;
  void PreOpen() override { Draw(); }
  void MentionAllWays();

  int Frame() const { return now_["frame"]; }
  Choices Taken() const { return now_["choice"]; }
  int Tokens(int colour) const { return now_["tokens"][COLOURS[colour]]; }
  int TokenFor(int option) const;

  void PlayThen(const Steps& steps, Awaits next);
  void OpenFrame();
  void NextFrame(const Step& before);
  Step Offer() const;
  void Choose(int option);
  void ReadOn();

  Value now_;  // the state, with what was spent and chosen in this frame
  Awaits awaits_ = Awaits::NOTHING;
};

Machine::Machine(Place& place) : Puzzle(place, {.play = {HideHud()}, .saved_as = BY_FIELDS}) {
  place.WhenDue(Condition([this](Level&) { return IsInPlay() && awaits_ == Awaits::OPENING; }),
                [this] { OpenFrame(); });
  for (const Icon& action : Icons()) {
    const std::string icon = "obj_finalgame_tag_icon_" + action.name;
    const auto offered = [this, frame = action.frame] { return awaits_ == Awaits::ICON && Frame() == frame; };
    Clickable(
        icon,
        [this, action] { action.is_right ? NextFrame(action.play) : PlayThen({action.play}, Awaits::ICON); },
        offered);
    LightUp(place, icon, "spr_finalgame_tag_icon_" + action.name + "_focus");
    place.Mention({action.play});
    place.Watch(Condition([=](Level&) { return offered(); }),
                [=, this](bool on) { level.stage.Apply({on ? Show(icon) : Hide(icon)}); });
  }
  for (int option = 1; option <= BEST; ++option) {
    Clickable(
        Option(option), [=, this] { Choose(option); },
        [=, this] { return awaits_ == Awaits::OPTION && TokenFor(option) > 0; });
    LightUp(place, Option(option), "spr_finalgame_interface_choice_but" + to_string(option) + "_token_focus");
  }
  const auto reads = [this] { return awaits_ == Awaits::REPLICA || awaits_ == Awaits::DOCTOR; };
  Clickable(
      "obj_finalgame_clk_replica", [this] { ReadOn(); }, reads);
  place.Watch(Condition([=](Level&) { return reads(); }),
              [this](bool on) { level.stage.Blend({on ? Show(GO_ON) : Hide(GO_ON)}); });
  MentionAllWays();
}

void Machine::MentionAllWays() {
  for (int option = 1; option <= BEST; ++option) {
    const Choices choices = {option, option, option};
    for (int frame = HOUSE; frame <= CALL; ++frame)
      place.Mention({Lay(frame, choices), Opening(frame, choices)});
    place.Mention({ManAnswers(option), DoctorAnswers(option), Watches(option), Labels(option), Shuts()});
  }
}

// --- The state

Value Machine::Start() const {
  Value tokens = {{"red", 0}, {"blue", 0}, {"black", 0}};
  int ending = 1;
  for (int chapter = 1; chapter <= CHAPTERS; ++chapter) {
    ending = ChapterEnding(level, chapter, ending);
    tokens[COLOURS[ending]] = tokens[COLOURS[ending]].get<int>() + 1;
  }
  return {{"frame", HOUSE}, {"tokens", tokens}, {"choice", Choices{}}};
}

Value Machine::Solution() const {
  Value state = State().is_null() ? Start() : State();
  state["frame"] = CALL;
  return state;
}

void Machine::Draw() {
  now_ = State();
  awaits_ = Awaits::OPENING;
  level.stage.Apply(
      {Lay(Frame(), Taken()), Hide(PANEL), If("win_finalgame", {Hide(SHUTTER)}, {Show(SHUTTER)})});
}

void Machine::Skip() {
  if (!ReplayedModule(level).empty()) return Win();
  level.stage.Play({Say("bbt_finalgame_skip"), PlayVoice("aud_mistress_eve_finalgame_skip_voc")});
}

// --- From frame to frame

void Machine::PlayThen(const Steps& steps, Awaits next) {
  const auto await = [this](Awaits what) { awaits_ = what, level.director.Refresh(); };
  await(Awaits::NOTHING);
  level.stage.Play(steps, [=] { await(next); });
}

void Machine::OpenFrame() {
  const Step opens = InOrder({Cranks(0), Opening(Frame(), Taken())});
  if (Frame() == OFFICE || Frame() == TELEVISION) return PlayThen({opens, Offer()}, Awaits::OPTION);
  PlayThen({opens}, Frame() < OFFICE ? Awaits::ICON : Awaits::REPLICA);
}

void Machine::NextFrame(const Step& before) {
  PlayThen({}, Awaits::NOTHING);
  Value next = now_;
  next["frame"] = Frame() + 1;
  MakeMove(next, {before, Shuts()});
}

void Machine::ReadOn() {
  // The saved game tells which words were read last: the doctor answers in the same frame as the man.
  const bool is_answer = Frame() == OFFICE && awaits_ == Awaits::REPLICA;
  level.kx_global.update({{"num_replica_prev", is_answer ? 2 : 1}, {"frame_prev", Frame()}});
  if (awaits_ == Awaits::DOCTOR) return PlayThen({DoctorAnswers(Taken()[0])}, Awaits::REPLICA);
  // A man who walked out on the doctor has no more to choose.
  if (Frame() == STREET && Taken()[0] > 1) return PlayThen({Offer()}, Awaits::OPTION);
  Frame() == CALL ? Win() : NextFrame(Wait(READ_SECONDS - TURN_SECONDS));
}

// --- The choices

// The colour that pays for it: its own, or else the next better one that is left. 0 when there is none.
int Machine::TokenFor(int option) const {
  for (int colour = option; colour <= BEST; ++colour) {
    if (Tokens(colour) > 0) return colour;
  }
  return 0;
}

Step Machine::Offer() const {
  Steps steps = {Labels(ChoiceOf(Frame()))};
  int slot = 1;
  for (int colour = 1; colour <= BEST; ++colour) {
    steps.push_back(TokenFor(colour) > 0 ? Show(Option(colour)) : Hide(Option(colour)));
    for (int token = 0; token < Tokens(colour); ++token, ++slot)
      steps.push_back(
          InOrder({ChangePicture(Slot(slot), std::string("token_") + COLOURS[colour]), Show(Slot(slot))}));
  }
  for (; slot <= CHAPTERS; ++slot) steps.push_back(Hide(Slot(slot)));
  steps.push_back(Together({HideLine(), Fade(PANEL, 1, PANEL_SECONDS)}));
  steps.push_back(Wait(GLANCE_SECONDS));
  return InOrder(steps);
}

void Machine::Choose(int option) {
  const int colour = TokenFor(option);
  now_["tokens"][COLOURS[colour]] = Tokens(colour) - 1;
  now_["choice"][ChoiceOf(Frame()) - 1] = option;
  const Step pays = InOrder({PlaySound("aud_finalgame_token"), Fade(PANEL, 0, PANEL_SECONDS)});
  if (Frame() == OFFICE) return PlayThen({pays, ManAnswers(option)}, Awaits::DOCTOR);
  Frame() == TELEVISION ? PlayThen({pays, Watches(option)}, Awaits::REPLICA) : NextFrame(pays);
}

}  // namespace

Rows bar::FinalGame() {
  const Condition is_new([](Level& level) { return !level.progress.IsEventStart("win_finalgame"); });
  return {
      Exit{.to = "rm_bar", .needs = Never()},
      Remark{.object = "grm_finalgame_bar",
             .when = Not("win_finalgame"),
             .play = {Say("bbt_finalgame_exit"), PlayVoice("aud_mistress_eve_finalgame_exit_voc")}},
      ThinkOf({"crank"}, Not("win_finalgame")),
      Visit{.begins = {If(is_new, {Say("bbt_finalgame_firstentry"),
                                   PlayVoice("aud_mistress_eve_finalgame_firstentry_voc")})}},
      Look{{Sway("obj_finalgame_wings", Track::SCALE, Vec{1, 1}, Vec{0.8, 1.04}, 0.5),
            Sway("spr_finalgame_moth", Track::ANGLE, -0.2, 0.2, 0.7),
            Sway("spr_finalgame_flicker", Track::ALPHA, 0.6, 1, 0.35),
            Sway("spr_finalgame_ending", Track::SCALE, 1, 1.05, 24), Sway(GO_ON, Track::X, 896, 902, 1.2)}},
      Own<Machine>(),
      Due{.event = "see_outro3",
          .needs = "win_finalgame",
          .play = {HideHud(), StopMusic(), Show("spr_finalgame_black"),
                   PlayFilm("vid_finalgame_outro3", {.voice = "aud_outro3_voc"})},
          .lasting = {Show("spr_finalgame_black")},
          .after_black = true},
      Due{.needs = "see_outro3", .play = {Do(EndStory)}},
  };
}
