#include "game/content/fittings.h"
#include "game/content/gestures.h"
#include "game/content/puzzle.h"
#include "game/level.h"
#include "game/names.h"
#include "levels/level2/rm_library/puzzles.h"

namespace {

// Plate n belongs on slot n. The slots lie in two rows of four.
constexpr int PLATES = 8, BEASTS = 6;
// Each animal sits over this slot and the next.
constexpr int FIRST_SLOT[BEASTS] = {1, 2, 3, 5, 6, 7};
constexpr double LIGHT_SECONDS = 0.5;

constexpr Numbered Plate{"spr_bookracks_plate"}, Animal{"spr_bookracks_animals_"};
std::string Glow(int plate) { return Plate(plate) + "_light"; }
Vec Slot(int slot) { return {-183.0 + (slot - 1) % 4 * 122, slot <= 4 ? -54.0 : 168.0}; }

constexpr const char *ON_SLOTS = "mmg_plates_state", *LIT = "mmg_animals_state", *CHAINS = "mmg_chains_state";

Value Arrangement(const std::vector<int>& plates, bool lit) {
  return {{ON_SLOTS, plates},
          {LIT, std::vector(BEASTS, lit)},
          {CHAINS, std::vector(BEASTS, std::vector{lit, lit})}};
}

// An animal and its chains stay dark until one of its own plates has been moved.
void LightAnimal(Value& state, int animal) {
  const int first = FIRST_SLOT[animal], left = state[ON_SLOTS][first - 1], right = state[ON_SLOTS][first];
  const auto is_own = [first](int plate) { return plate == first || plate == first + 1; };
  state[LIT][animal] = is_own(left) && is_own(right);
  state[CHAINS][animal] = std::vector{left == first || right == first, is_own(right)};
}

Step Lights(const Value& state, double seconds) {
  Steps fades;
  for (int animal = 0; animal < BEASTS; ++animal) {
    const auto light = [&](const char* part, const Value& lit) {
      fades.push_back(Fade(Animal(animal + 1) + part + "_light", lit == true ? 1 : 0, seconds));
    };
    light("", state[LIT][animal]);
    light("_left", state[CHAINS][animal][0]);
    light("_right", state[CHAINS][animal][1]);
  }
  return Together(fades);
}

// The plate fades, and comes back on its new slot.
Step PutPlate(int plate, int slot, double seconds) {
  return ChangeUnseen(Plate(plate), {Move(Plate(plate), Slot(slot), 0), Hide(Glow(plate))}, seconds);
}

// The second of two that change places: it moves when the first does, and is still fading in when the game goes on.
Step PutSlowly(int plate, int slot) {
  const auto fade = [&](double from, double to) {
    return Meanwhile({Animate(Plate(plate), Track::ALPHA, {{0, from}, {0.5, to}})});
  };
  return InOrder({fade(1, 0), Wait(0.3), Move(Plate(plate), Slot(slot), 0), Hide(Glow(plate)), fade(0, 1)});
}

class Plates : public Puzzle {
 public:
  Plates(Place& place, const Step& opening)
      : Puzzle(place, {.name = "animals",
                       .needs = {"use_griffinsign", "use_chain"},
                       .play = {If(WasNoted("win_animals", "skip_clk"), {Wait(LIGHT_SECONDS)},
                                   {AtLeisure({Wait(LIGHT_SECONDS)})}),
                                opening},
                       .lasting = {opening},
                       .saved_as = BY_FIELDS}) {
    for (int plate = 1; plate <= PLATES; ++plate) {
      LightUp(place, Plate(plate), Glow(plate), [=, this](bool there) { return there || plate == chosen_; });
      Clickable(Plate(plate), [=, this] { Choose(plate); });
    }
  }

  void Reset() override { MakeMove(Start(), {Together({Lights(Start(), 1), PutPlates(Start())})}); }
  // The chains that are lit stay so until all lights come up together.
  void Skip() override {
    Steps animals_dim;
    for (int animal = 1; animal <= BEASTS; ++animal)
      animals_dim.push_back(Fade(Animal(animal) + "_light", 0, 1));
    MakeMove(Solution(), {Together({Together(animals_dim), PutPlates(Solution())}), Lights(Start(), 0),
                          Lights(Solution(), LIGHT_SECONDS)});
  }

 private:
  Value Start() const override { return Arrangement({2, 4, 3, 5, 7, 8, 1, 6}, false); }
  Value Solution() const override { return Arrangement({1, 2, 3, 4, 5, 6, 7, 8}, true); }
  void Draw() override {
    chosen_ = 0;
    for (int slot = 1; slot <= PLATES; ++slot) {
      const int plate = State()[ON_SLOTS][slot - 1];
      level.stage.Apply({Move(Plate(plate), Slot(slot), 0), Hide(Glow(plate))});
    }
    const Step lights = Lights(State(), LIGHT_SECONDS);
    place.IsShown() ? level.stage.PlayBeside({lights}) : level.stage.Apply({lights});
  }

  void Choose(int plate) {
    level.stage.PlayBeside({PlaySound("aud_clk_sign_library"), Show(Glow(plate))});
    if (chosen_ != 0 && chosen_ != plate) return Swap(chosen_, plate);
    chosen_ = chosen_ == plate ? 0 : plate;
  }

  void Swap(int one, int other) {
    Value next = State();
    Steps moves;
    for (int slot = 1; slot <= PLATES; ++slot) {
      Value& plate = next[ON_SLOTS][slot - 1];
      if (plate != one && plate != other) continue;
      plate = plate == one ? other : one;
      moves.push_back(plate == one ? PutPlate(plate, slot, 0.3) : PutSlowly(plate, slot));
    }
    for (int animal = 0; animal < BEASTS; ++animal) {
      for (const int own : {FIRST_SLOT[animal], FIRST_SLOT[animal] + 1}) {
        if (own == one || own == other) LightAnimal(next, animal);
      }
    }
    MakeMove(next, {PlaySound("aud_clk_rotate_sign_library"), Together(moves)});
  }

  static Step PutPlates(const Value& next) {
    Steps moves;
    for (int slot = 1; slot <= PLATES; ++slot) moves.push_back(PutPlate(next[ON_SLOTS][slot - 1], slot, 1));
    return Together(moves);
  }

  int chosen_ = 0;  // not saved
};

}  // namespace

Row level2::AnimalPlates(const Step& opening) { return Own<Plates>(opening); }
