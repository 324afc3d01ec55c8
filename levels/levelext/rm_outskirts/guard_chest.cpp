// The guard chest, which has been awake as long as Tarry has. A lullaby on four strings and a drum makes it yawn, and
// then it sleeps so soundly that one can cut the bag from between its teeth.
#include "game/content/fittings.h"
#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/puzzle.h"
#include "game/level.h"
#include "game/names.h"
#include "levels/levelext/levelext.h"
#include "levels/levelext/rm_outskirts/outskirts.h"

namespace {

constexpr const char *LID = "obj_livingchest_lid", *EYELID = "spr_livingchest_eyelid";
constexpr const char *SHEET = "spr_livingchest_riddle2", *WORDS = "obj_livingchest_words";
const Values GAPING = {1, 0.62};

// It opens its mouth, and falls asleep before it can shut it again.
Step Yawn() {
  return Together({Scale(EYELID, 1, 0.4), Move(LID, {70, -100}, 1.4), Scale(LID, GAPING, 1.4),
                   Fade(SHEET, 0, 2), Fade(WORDS, 0, 2)});
}

// --- The lullaby

constexpr int STRINGS = 5, DRUM = 5;
const Value TUNE = {1, 2, DRUM, 4, 3};

constexpr Numbered String{"obj_livingchest_note_"}, Light{"spr_livingchest_string_", "_light"};

Step Sound(int string) {
  if (string == DRUM) {
    const std::string sticks = "spr_livingchest_sticks";
    return InOrder({PlaySound("aud_livingchest_drum"),
                    Animate(sticks, Track::ANGLE, {{0.08, -0.3}, {0.18, 0.1}, {0.3, 0}})});
  }
  const std::string number = std::to_string(string);
  return InOrder(
      {PlaySound("aud_livingchest_string_" + number), Shake("spr_livingchest_string_" + number, 3)});
}

// Its state is what has been played right. With each note the eye falls further shut; a wrong one wakes it up.
class Lullaby : public Puzzle {
 public:
  explicit Lullaby(Place& place)
      : Puzzle(place, {.needs = {"use_riddle2", "use_pipa", "use_drumstick"},
                       .play = {AtLeisure({Yawn()})},
                       .lasting = {Yawn(), Delete(SHEET), Delete(WORDS)},
                       .buttons = false,
                       .saved_as = NONE}) {
    for (int string = 1; string <= STRINGS; ++string) {
      place.Mention({Sound(string)});
      Clickable(String(string), [=, this] { Strike(string); });
      // A finger on a string takes its light away.
      OnPoint(place, String(string), [=, this](bool there) {
        if (IsInPlay() && !IsPlayed(string))
          scene.Animate(Light(string), Track::ALPHA, {{0, there ? 1 : 0}, {0.3, there ? 0 : 1}});
      });
    }
  }

 private:
  Value Start() const override { return Value::array(); }
  Value Solution() const override { return TUNE; }
  std::vector<std::string> Hint() const override { return {String(TUNE[State().size()].get<int>())}; }

  bool IsPlayed(int string) const { return std::ranges::count(State(), Value(string)) > 0; }

  void Strike(int string) {
    level.stage.PlayBeside({Sound(string)});
    Value played = State();
    if (string == TUNE[played.size()]) {
      played.push_back(string);
      scene.Animate(Light(string), Track::ALPHA, {{0, 1}});  // also if a finger is just taking it away
    } else {
      played.clear();
    }
    MakeMove(played);
  }

  void Draw() override { scene.Set(EYELID, {.scale_y = double(State().size()) / STRINGS}); }
};

// They sound on while it yawns, and afterwards, when nothing comes of it any more.
Rows StringsAtRest() {
  Rows rows;
  for (int string = 1; string <= STRINGS; ++string) {
    rows.push_back(Remark{.object = String(string), .play = {Meanwhile({Sound(string)})}});
  }
  return rows;
}

// --- What goes onto it. The branches lie before all three places

struct Instrument {
  std::string item;
  Steps lasting;
  Steps wrong;

  Use Row() const {
    return {.item = item,
            .needs = "get_drybranches",
            .too_early = {Refuse("bbt_livingchest_branches")},
            .play = {PutDown(item, "spr_livingchest_" + item)},
            .lasting = lasting,
            .wrong = wrong};
  }
  // What is missing can be seen over the branches, too.
  Remark OverBranches() const {
    const std::string use = "use_" + item;
    return {
        .object = "obj_livingchest_" + use,
        .when = Not("get_drybranches"),
        .play = {Say("bbt_livingchest_" + use), PlaySound("aud_hh_" + use + "_outskirts"), InOrder(wrong)},
        .cursor = "CURSOR_USE"};
  }
};

}  // namespace

Rows levelext::outskirts::GuardChest() {
  const std::string dagger = "spr_livingchest_dagger", pipa = "spr_livingchest_pipa",
                    sticks = "spr_livingchest_drumstick";
  const Instrument lullaby{
      "riddle2", {Show(SHEET), Show(WORDS), Delete("spr_livingchest_note")}, {Shake(LID, 3)}};
  const Instrument lute{"pipa", {Show(pipa)}, {Rock("spr_livingchest_ear", 0.3)}};
  const Instrument drum{"drumstick", {Show(sticks)}, {Shake(LID, 2)}};
  constexpr Name BAG = "spr_livingchest_bag";
  const Condition all_three = {"use_riddle2", "use_pipa", "use_drumstick"};
  const Step cut = Move(BAG, {236, 150}, 0.4, Curve::EASE_IN);
  return {
      Get{"drybranches"},
      Note{.name = "note",
           .needs = Not("use_riddle2"),
           .opened = {Say("bbt_livingchest_clk_note")},
           .goes_first = true},
      Idle{.least = 3,
           .most = 8,
           .when = Not(Any({"win_livingchest", all_three})),
           .play = {Scale(EYELID, 1, 0.12), Scale(EYELID, {1, 0}, 0.16)}},
      lullaby.OverBranches(),
      lute.OverBranches(),
      drum.OverBranches(),
      InAnyOrder{.rows = {lullaby.Row(), lute.Row(), drum.Row()},
                 .after = {Say("bbt_livingchest_interactive")}},
      Own<Lullaby>(),
      While{all_three, StringsAtRest()},
      Look{{If("win_livingchest", {Sway(LID, Track::SCALE, GAPING, {1, 0.67}, 2.2)})}},
      Idle{.least = 2, .most = 4, .when = "win_livingchest", .play = {PlaySound("aud_livingchest_snore")}},
      InVain("corkscrew", "obj_livingchest_use_riddle2", "livingchest_try_corkscrew"),
      InVain("riddle2", "obj_livingchest_use_pipa", "livingchest_try_riddle2", "get_drybranches"),
      InVain("riddle2", "obj_livingchest_use_pipa", "livingchest_sheet", "use_pipa"),
      Get{.item = "oiler", .needs = "win_livingchest"},
      Get{.item = "sleepingpotion", .needs = "win_livingchest"},
      Use{.item = "dagger",
          .needs = "win_livingchest",
          .too_early = {Refuse("bbt_livingchest_awake"), Rock(BAG, 0.06)},
          .play = {PutDown("dagger", dagger), Repeat(3, {Rock(dagger, 0.2)}), Fade(dagger, 0, 0.2), cut,
                   Show("spr_livingchest_musicdisc"), Show("spr_livingchest_devicedetail")},
          .lasting = {cut, ChangePicture(BAG, "zz_livingchest/bag-open")},
          .wrong = {Rock(BAG, 0.06)}},
      ThinkOf("obj_livingchest_use_dagger", "livingchest_awake", Not("win_livingchest")),
      Get{.item = "musicdisc", .needs = "use_dagger", .by_itself = true},
      Get{.item = "devicedetail", .needs = "use_dagger"},
  };
}
