// Scene 31, directed by five buttons. Three takes tell what Zud does; the presses of a take are judged together.
#include "engine/engine.h"
#include "game/content/fittings.h"
#include "game/content/misuse.h"
#include "game/content/puzzle.h"
#include "game/level.h"
#include "game/names.h"
#include "game/play/input_lock.h"
#include "game/player/progress.h"
#include "levels/level3/level3.h"

namespace {

enum { PULL = 1, GRAB, STRIKE, THROW, JUMP };
constexpr int BUTTONS = 5, LONGEST_TAKE = 5;
constexpr double INDICATOR_STEP = 44;

const std::vector<int> TAKES[] = {{GRAB, THROW}, {JUMP, GRAB, STRIKE}, {GRAB, THROW, GRAB, PULL, JUMP}};
constexpr int WON = std::size(TAKES) + 1;

constexpr const char *ZUD = "spr_moviescene_zud", *ARM = "spr_moviescene_arm",
                     *LOW_ARM = "spr_moviescene_low_arm";
constexpr const char *EYE = "spr_moviescene_eye", *REEL = "obj_moviescene_reel",
                     *BRANCHES = "spr_moviescene_branches";
constexpr Vec ZUD_MARK{250, 350}, ARM_ROOT{730, 530}, LOW_ARM_ROOT{720, 540};

constexpr Numbered Stone{"spr_moviescene_stone_"}, Button{"spr_moviescene_button_"},
    Glow{"spr_moviescene_button_", "_focus"};

// --- What Zud does

Step Pose(const std::string& pose) { return ChangePicture(ZUD, pose.empty() ? "zud" : "zud-" + pose); }

Step Wince() {
  return Together({Shake(REEL, 12, 0.6), Animate(EYE, Track::SCALE_Y, {{0.1, 0.6}, {0.6, 1}})});
}

Step GrabAndThrow(const std::string& stone) {
  return InOrder({Pose("grab"), Wait(0.5), Pose("throw"), Put(stone, {.x = 400, .y = 300}),
                  Together({Animate(stone, Track::XY, {{0.25, Vec{590, 270}}, {0.5, Vec{760, 400}}}),
                            Turn(stone, 5, 0.5)}),
                  Hide(stone), Wince(), Pose("")});
}

Step Jump(double by) {
  const Vec top = ZUD_MARK + Vec{by, -110};
  return InOrder({Pose("jump"), Move(ZUD, top, 0.35, Curve::EASE_OUT),
                  Move(ZUD, ZUD_MARK, 0.35, Curve::EASE_IN), Pose("")});
}

Step Sweep() { return InOrder({Move(LOW_ARM, {480, 540}, 0.35), Move(LOW_ARM, LOW_ARM_ROOT, 0.45)}); }

Step Lash() {
  return InOrder({ChangePicture(ARM, "arm-striking"), Move(ARM, {690, 540}, 0.15, Curve::EASE_IN)});
}

Step Withdraw() { return InOrder({Move(ARM, ARM_ROOT, 0.4), ChangePicture(ARM, "arm")}); }

Step Press(int button) { return Animate(Glow(button), Track::ALPHA, {{0, 0}, {0.3, 1}, {0.6, 0}}); }

Step Victory() {
  return InOrder({PlaySound("aud_moviescene_victory"),
                  Together({Fade("obj_moviescene_controls", 0, 0.5), Fade(ARM, 0, 0.5),
                            Move(REEL, {0, 420}, 1.2, Curve::EASE_IN), Fade("spr_moviescene_dead", 1, 1.2)}),
                  Pose("proud")});
}

Condition WasSkipped() { return WasNoted("win_moviescene", "skip_clk"); }

// After a skip it just lies there.
Step BoneComesUp() {
  constexpr Name BONE = "spr_moviescene_coloredbone5";
  const Step rises = Meanwhile(
      {Put(BONE, {.y = 610, .alp = 0}), Together({FadeSoftly(BONE, 1, 1), Move(BONE, {470, 560}, 1)})});
  return If(Not(InReplay()), {If(WasSkipped(), {Show(BONE)}, {rises})});
}

Steps Pass(int take) {
  const Step sound = PlaySound("aud_moviescene_win_" + std::to_string(take));
  if (take == 1) return {sound, GrabAndThrow(Stone(1))};
  if (take == 2) {
    return {sound,
            Together({Sweep(), Jump(0)}),
            Pose("grab"),
            Wait(0.4),
            Hide(BRANCHES),
            Lash(),
            Pose("strike"),
            Turn(ZUD, 0.2, 0.15),
            Together({Wince(), Withdraw(), Turn(ZUD, 0, 0.4)}),
            Pose("")};
  }
  return {sound,
          GrabAndThrow(Stone(2)),
          Lash(),
          Pose("throw"),
          Wait(0.4),
          Together({Turn(ZUD, -0.25, 0.6), Move(ARM, {640, 530}, 0.6), Shake(REEL, 8, 0.6)}),
          Together({Turn(ZUD, 0, 0.2), Jump(-70), Fade(ARM, 0, 0.5)}),
          Victory()};
}

// The last button glows as always, and then all of the failed take glow red.
Steps Attack(const std::vector<int>& pressed) {
  Steps glows = {InOrder({Lash(), Pose("hurt"), Shake(ZUD, 10, 0.6), Withdraw(), Pose("")})};
  for (const int button : pressed) {
    glows.push_back(InOrder({button == pressed.back() ? Press(button) : Wait(0.6),
                             ChangePicture(Glow(button), "circle_glow-red"), Fade(Glow(button), 1, 0.3),
                             Fade(Glow(button), 0, 0.3), ChangePicture(Glow(button), "circle_glow")}));
  }
  return {PlaySound("aud_moviescene_agr_tentacles"), Together(glows)};
}

// --- The rules

class Takes : public Puzzle {
 public:
  explicit Takes(Place& place)
      : Puzzle(place, {.lasting = {Victory()}, .after = {BoneComesUp()}, .saved_as = BY_FIELDS}) {
    for (int button = 1; button <= BUTTONS; ++button) {
      const std::string object = Button(button);
      OnPoint(place, object, [=, this](bool there) {
        if (level.input_lock.IsLocked() || (there && button == pressed_)) return;
        pressed_ = 0;
        scene.Set(Glow(button), {.alp = double(there)});
      });
      Clickable(
          object, [=, this] { ClkButton(button); }, {}, "CURSOR_DEFAULT");
    }
    for (int take = 1; take < WON; ++take) place.Mention(Pass(take));
    place.Mention(Attack({GRAB}));
  }

 private:
  static Value At(int take, const std::vector<int>& pressed = {}) {
    return {{"level", take}, {"state", pressed}};
  }
  Value Start() const override { return At(1); }
  Value Solution() const override { return At(WON); }
  int Take() const { return State()["level"]; }

  // Only the take in play.
  void Reset() override { MakeMove(At(Take())); }
  void Skip() override { Win(); }

  void ClkButton(int button) {
    pressed_ = button;
    std::vector<int> pressed = State()["state"];
    pressed.push_back(button);
    const std::vector<int>& wanted = TAKES[Take() - 1];
    ShowLamps(pressed);
    if (pressed.size() < wanted.size())
      return MakeMove(At(Take(), pressed), {PlaySound("aud_clk_action_moviescene"), Press(button)});
    if (pressed != wanted) return MakeMove(At(Take()), Attack(pressed));
    Take() + 1 == WON ? Win(Pass(Take())) : MakeMove(At(Take() + 1), Pass(Take()));
  }

  static constexpr Numbered Indicator{"spr_moviescene_indicator_"},
      Lamp{"spr_moviescene_indicator_", "_green"};

  // One for each press, right or wrong.
  void ShowLamps(const std::vector<int>& pressed) {
    for (int number = 1; number <= LONGEST_TAKE; ++number) {
      scene.Set(Lamp(number), {.alp = number <= int(pressed.size())});
    }
  }

  void Draw() override {
    if (pressed_ > 0 && !level.engine.input.IsDroppedOn(Button(pressed_))) pressed_ = 0;
    // After a skip, what Zud has not used still lies there.
    const int take = WasSkipped()(level) ? level.progress.Saved("win_moviescene", "level", 1) : Take();
    scene.Set(Stone(1), {.alp = take <= 1});
    scene.Set(BRANCHES, {.alp = take <= 2});
    scene.Set(Stone(2), {.alp = take <= 3});
    if (Take() == WON) return;
    const int length = int(TAKES[take - 1].size());
    scene.Set("txt_moviescene_task", {.text = "txt_moviescene_task_" + std::to_string(take)});
    scene.Set("obj_moviescene_indicators", {.x = -INDICATOR_STEP * (length - 1) / 2});
    for (int number = 1; number <= LONGEST_TAKE; ++number) {
      scene.Set(Indicator(number), {.visible = number <= length});
    }
    ShowLamps(State()["state"]);
  }

  int pressed_ = 0;  // a button that stays dark after its flash, until the pointer has left it
};

}  // namespace

Rows level3::MovieScene() {
  return {
      Exit{"rm_oldstreet"},
      Look{{Sway(ARM, Track::ANGLE, -0.04, 0.04, 3.6),
            Sway("spr_moviescene_far_arm", Track::ANGLE, 0.05, -0.04, 4.3),
            Sway("spr_moviescene_curl", Track::ANGLE, -0.05, 0.03, 3.1),
            Sway(ZUD, Track::SCALE_Y, 1, 1.012, 2.4)}},
      Own<Takes>(),
      ThinkOf(ZUD, "moviescene_zud", "win_moviescene"),
      ThinkOf("spr_moviescene_dead", "moviescene_dead", "win_moviescene"),
      Get{.item = "coloredbone5",
          .event = "get_coloredbone55",
          .needs = {"win_moviescene", Not(InReplay())},
          .after = {GoTo("rm_oldstreet")},
          .adds = "coloredbone55",
          .free = true},
  };
}
