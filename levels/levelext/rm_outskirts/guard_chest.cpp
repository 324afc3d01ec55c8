// The guard chest, which has been awake as long as Tarry has. A lullaby on four strings and a drum makes it yawn, and
// then it sleeps so soundly that one can cut the bag from between its teeth.
#include "game/content/fittings.h"
#include "game/content/gestures.h"
#include "game/content/puzzle.h"
#include "game/level.h"
#include "levels/levelext/rm_outskirts/outskirts.h"

namespace {

constexpr const char *LID = "obj_livingchest_lid", *EYELID = "spr_livingchest_eyelid";
constexpr const char* BAG = "spr_livingchest_bag";

// The mouth opens, and stays open.
Step Yawn() {
  return InOrder({Scale(EYELID, 1, 0.4), Together({Move(LID, {70, -112}, 1.2), Scale(LID, {1, 0.74}, 1.2),
                                                   Fade("obj_livingchest_words", 0, 1)})});
}

// --- The lullaby

constexpr int STRINGS = 5, DRUM = 5;
const Value TUNE = {1, 2, DRUM, 4, 3};

std::string String(int string) { return "obj_livingchest_note_" + std::to_string(string); }
std::string Light(int string) { return "spr_livingchest_string_" + std::to_string(string) + "_light"; }

Step Sound(int string) {
  if (string == DRUM) {
    const std::string sticks = "spr_livingchest_drumstick";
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
                       .play = {Wait(0.6), Yawn()},
                       .lasting = {Yawn()},
                       .buttons = false,
                       .saved_as = NONE}) {
    for (int string = 1; string <= STRINGS; ++string) {
      place.Mention({Sound(string)});
      Clickable(String(string), [=, this] { Strike(string); });
      // A finger on a string takes its light away.
      OnPoint(place, String(string), [=, this](bool there) {
        if (IsInPlay() && !IsPlayed(string))
          level.stage.PlayBeside({Fade(Light(string), there ? 0 : 1, 0.3)});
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
    string == TUNE[played.size()] ? played.push_back(string) : played.clear();
    MakeMove(played);
  }

  void Draw() override {
    for (const Value& string : State()) scene.Set(Light(string.get<int>()), {.alp = 1});
    scene.Set(EYELID, {.scale_y = double(State().size()) / STRINGS});
  }
};

// --- The rest of it

Use Instrument(const std::string& item, const Steps& lasting, const Steps& wrong) {
  return {.item = item,
          .needs = "get_drybranches",
          .play = {PutDown(item, "spr_livingchest_" + item)},
          .lasting = lasting,
          .wrong = wrong};
}

}  // namespace

Rows levelext::outskirts::GuardChest() {
  const std::string dagger = "spr_livingchest_dagger", sheet = "spr_livingchest_riddle2";
  const Step cut = Move(BAG, {236, 150}, 0.4, Curve::EASE_IN);
  return {
      Get{"drybranches"},
      Note{.name = "note", .needs = Not("use_riddle2"), .opened = {Say("bbt_livingchest_clk_note")}},
      InAnyOrder{
          .rows = {Instrument("riddle2",
                              {Show(sheet), Delete("spr_livingchest_note"), Show("obj_livingchest_words")},
                              {Shake(LID, 3)}),
                   Instrument("pipa", {Show("spr_livingchest_pipa")}, {Rock("spr_livingchest_ear", 0.3)}),
                   Instrument("drumstick", {Show("spr_livingchest_drumstick")}, {Shake(LID, 2)})},
          .after = {Say("bbt_livingchest_interactive")}},
      Own<Lullaby>(),
      Look{{If("win_livingchest", {Sway(LID, Track::SCALE, {1, 0.74}, {1, 0.8}, 2.2)})}},
      Get{.item = "oiler", .needs = "win_livingchest"},
      Get{.item = "sleepingpotion", .needs = "win_livingchest"},
      Use{.item = "dagger",
          .needs = "win_livingchest",
          .play = {PutDown("dagger", dagger), Repeat(3, {Rock(dagger, 0.2)}), Fade(dagger, 0, 0.2), cut},
          .lasting = {cut, ChangePicture(BAG, "zz_livingchest/bag-open")},
          .wrong = {Rock(BAG, 0.06)}},
      Get{.item = "musicdisc", .needs = "use_dagger", .by_itself = true},
      Get{.item = "devicedetail", .needs = "use_dagger"},
  };
}
