#include "levels/level3/rm_inchapel/piano.h"

#include "game/content/fittings.h"
#include "game/content/gestures.h"
#include "game/content/puzzle.h"
#include "game/level.h"
#include "game/names.h"

namespace {

constexpr int KEYS = 7;
constexpr int TUNE[] = {5, 2, 4, 7};  // eye, moon, star, house
constexpr int LENGTH = std::size(TUNE);

constexpr Numbered KeyObject{"spr_piano_key_"}, Glow{"spr_piano_glow_"}, Symbol{"spr_symbol_on_list_"};

Step OpenDoor() { return Scale("spr_piano_door", {0.08, 1}, 0.9); }

constexpr const char* LIGHT = "spr_piano_light";  // on the last right key

Step ShineUp(const std::string& light) {
  return Meanwhile({Animate(light, Track::ALPHA, {{0, 0}, {0.45, 1}, {0.9, 0}})});
}

Steps Strike(int key) {
  return {PlaySound("aud_clk_keys_zz_piano_" + std::to_string(key)), ShineUp(Glow(key)),
          Animate(KeyObject(key), Track::SCALE_Y, {{0.06, 1.07}, {0.35, 1}})};
}

// Its state is only whether the tune has been played.
class Tune : public Puzzle {
 public:
  explicit Tune(Place& place)
      : Puzzle(place, {.name = "notes",
                       .needs = "use_pianoclue",
                       .play = {AtLeisure({OpenDoor()})},
                       .lasting = {OpenDoor()},
                       .buttons = false,
                       .saved_as = NONE}) {
    for (int key = 1; key <= KEYS; ++key) {
      Clickable(KeyObject(key), [=, this] { Press(key); });
      // A struck key flashes, wherever the pointer is.
      OnPoint(place, KeyObject(key), [=, this](bool there) { scene.Set(Glow(key), {.alp = double(there)}); });
      place.Mention(Strike(key));
    }
  }

 private:
  Value Start() const override { return false; }
  Value Solution() const override { return true; }
  std::vector<std::string> Hint() const override { return {KeyObject(TUNE[played_ % LENGTH])}; }

  void Reset() override {
    played_ = 0;
    Puzzle::Reset();
  }

  // A wrong key never begins a new attempt, not even the tune's first.
  void Press(int key) {
    const bool is_right = key == TUNE[played_];
    played_ = is_right ? played_ + 1 : 0;
    Draw();
    if (is_right) {
      scene.Attach(LIGHT, KeyObject(key));
      level.stage.PlayBeside({ShineUp(LIGHT)});
    }
    MakeMove(played_ == LENGTH, Strike(key));
  }

  void Draw() override {
    for (int slot = 1; slot <= LENGTH; ++slot)
      scene.Set(Symbol(slot), {.alp = IsSolved() || slot <= played_ ? 0.5 : 0});
  }

  int played_ = 0;
};

// The keys sound on while the door opens.
Rows KeysAtRest() {
  Rows rows;
  for (int key = 1; key <= KEYS; ++key) rows.push_back(Remark{.object = KeyObject(key), .play = Strike(key)});
  return rows;
}

}  // namespace

Row level3::PianoTune() {
  return Rows{Own<Tune>(), While{{"use_pianoclue", Not("win_notes")}, KeysAtRest()}};
}
