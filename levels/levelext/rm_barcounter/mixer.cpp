// A spirit, a mixer and two things on top, from the shelves behind the bar. He has a wish, and he is polite: any drink
// will do.
#include "levels/levelext/rm_barcounter/mixer.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/engine.h"
#include "game/content/fittings.h"
#include "game/content/puzzle.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/player/progress.h"

using levelext::GUEST;

namespace {

const std::string PICTURES = "dlg_traveler1/interactive_mix/";
const std::string MIXER = "spr_barcounter_mixer_", SLIDER = MIXER + "slider";
const std::string MIX = MIXER + "btn_mix", RESET = MIXER + "btn_reset";
const std::string CARD = "spr_barcounter_card";  // with the drink that he has asked for
constexpr const char *GLASS = "spr_barcounter_mixer_coctail", *DRINK = "spr_barcounter_eve_coctail_drink";
constexpr const char *FRUIT = "spr_barcounter_eve_coctail_fruit",
                     *FRUIT_2 = "spr_barcounter_eve_coctail_fruit2";
constexpr const char* GUEST_DRINKS = "anm_barcounter_traveler_drink";

constexpr std::array WISHES = {"bluesunrise", "pinacolada", "tequilasunrise"};

// The shelves. What is called N on its shelf is N - 1 here.
struct Shelf {
  std::string kind;
  std::vector<std::string> names;
};
const Shelf SPIRITS{"alk", {"coffeeliqueur", "orange_liqueur", "prosecco", "rum", "tequila", "vodka"}};
const Shelf BASES{"bace", {"coconatmilk", "cola", "cranberryjuice", "orangejuice", "sloy_33", "sprite"}};
const Shelf GARNISHES{
    "adcomp", {"mint", "lemon", "pineaplle", "cherry", "ice", "lime", "olives", "salt", "sream", "sugar"}};

enum Spirit { TEQUILA = 5, VODKA = 6 };
enum Base { COCONUT_MILK = 1, COLA, CRANBERRY_JUICE, ORANGE_JUICE, GINGER_ALE };
enum Garnish { PINEAPPLE = 3, CHERRY = 4 };

std::string Thing(const Shelf& shelf, int number) {
  return MIXER + shelf.kind + "_" + std::to_string(number);
}
std::string Frame(const std::string& choice) { return MIXER + "frame_selected_" + choice; }

// The garnishes stand two in a row, and three rows are in sight.
constexpr int ROWS_BELOW = 2;
constexpr const char* SHELF = "scrl_barcounter_mixer_adcomp";
constexpr double ROW_HEIGHT = 104, TRACK_TOP = -61, TRACK_PER_ROW = 111;
int RowOf(int garnish) { return (garnish - 1) / 2; }

int ColourOf(int spirit, int base) {
  switch (base) {
    case GINGER_ALE: return 2;
    case COLA: return 4;
    case CRANBERRY_JUICE: return 5;
    case COCONUT_MILK: return 6;
    case ORANGE_JUICE: return 7;
    default: return spirit == TEQUILA || spirit == VODKA ? 3 : 1;
  }
}

// A mix as it is saved when he gets it; his thanks go by it.
Value Mixed(int spirit, int base, int garnish1, int garnish2) {
  return {{"alk", {spirit}}, {"bace", {base}}, {"adcomp", {garnish1, garnish2}}};
}
const Value* Served(Level& level) { return level.progress.Saved("win_mix", "selected"); }

// What floated in it sinks to the bottom, and there is less of it.
Step DrinkUp() {
  return Together({Fade(DRINK, 0, 2.2), Move(FRUIT, {-5, 9}, 2.2), Scale(FRUIT, 0.45, 2.2),
                   Move(FRUIT_2, {5, 11}, 2.2), Scale(FRUIT_2, 0.45, 2.2)});
}

// He takes either pose at once: while one fades into the other, the wall shows through him.
Steps Serve() {
  const Vec before_him{430, 574};
  return {Together({Fade("obj_barcounter_mixer", 0, 0.3), Fade(GLASS, 1, 0.3)}),
          Move(GLASS, before_him, 0.9),
          Wait(0.5),
          Together({Hide(GUEST), Show(GUEST_DRINKS), Put(GLASS, {.x = 446, .y = 400})}),
          Wait(0.8),
          DrinkUp(),
          Wait(0.6),
          Together({Show(GUEST), Hide(GUEST_DRINKS), Put(GLASS, {.x = before_him.x, .y = before_him.y})}),
          Wait(0.4)};
}

// Its state: the wish, what is chosen of each shelf (0 for nothing), the first row of garnishes in sight, and whether
// it was shaken.
class Drink : public Puzzle {
 public:
  explicit Drink(Place& place)
      : Puzzle(place, {.name = "mix",
                       .needs = "dlg_traveler1",
                       .play = {Do([this](Level&) { Keep(); }), InOrder(Serve())},
                       .lasting = {Delete("obj_barcounter_mixer"), Delete(GUEST_DRINKS), Show(CARD),
                                   Show(GLASS), Put(GLASS, {.x = 430, .y = 574}), DrinkUp()},
                       .buttons = false,
                       .saved_as = NONE}) {
    for (const Shelf* shelf : {&SPIRITS, &BASES}) {
      Offer(*shelf, [=, this](int number) { Choose(shelf->kind, number); });
      Clickable(Frame(shelf->kind), [=, this] { Choose(shelf->kind, Chosen(shelf->kind)); });
    }
    Offer(GARNISHES, [this](int number) { ChooseGarnish(number); });
    for (const std::string slot : {"adcomp1", "adcomp2"}) {
      Clickable(Frame(slot), [=, this] { ChooseGarnish(Chosen(slot)); });
    }
    // The buttons light up, and leave the pointer as it is.
    Clickable(
        MIX, [this] { MakeMove(With("mixed", true)); }, [this] { return IsFull(); }, "");
    Clickable(
        RESET, [this] { MakeMove(Start(), {Say("str_barcounter_start_mix")}); }, {}, "");
    for (const std::string& button : {MIX, RESET}) LightUp(place, button, button + "_add", 0);
    const auto come_to_rest = [this] {
      MakeMove(With("row", Scrolled()));
      return true;
    };
    Draggable(SLIDER, {.axis = Axis::Y,
                       .bounds = Rect{0, TRACK_TOP, 0, ROWS_BELOW * TRACK_PER_ROW},
                       .on_move = [this] { Scroll(Slid()); },
                       .on_drop = come_to_rest});
    // The shelf itself can be dragged, too.
    Draggable("obj_barcounter_mixer_window",
              {.moves = SHELF,
               .axis = Axis::Y,
               .bounds = Rect{0, -ROWS_BELOW * ROW_HEIGHT, 0, ROWS_BELOW * ROW_HEIGHT},
               .lifted = false,
               .on_move =
                   [this] {
                     scene.Animate(SLIDER, Track::Y, {{0.1, TrackAt(Scrolled())}});
                   },
               .on_drop = come_to_rest});
  }

 private:
  Value Start() const override {
    return {{"wish", level.engine.device.Random(1, WISHES.size())},
            {"alk", 0},
            {"bace", 0},
            {"adcomp1", 0},
            {"adcomp2", 0},
            {"row", 0},
            {"mixed", false}};
  }
  // What was served, or else what the hints lead to.
  Value Solution() const override {
    const Value* served = Served(level);
    const Value mix = served ? *served : Mixed(VODKA, ORANGE_JUICE, PINEAPPLE, CHERRY);
    return {{"wish", 1},
            {"alk", mix.at("alk").at(0)},
            {"bace", mix.at("bace").at(0)},
            {"adcomp1", mix.at("adcomp").at(0)},
            {"adcomp2", mix.at("adcomp").at(1)},
            {"row", 0},
            {"mixed", true}};
  }
  bool IsSolved() const override { return State().at("mixed").get<bool>(); }
  // Whoever comes in finds an empty glass, and perhaps another wish.
  void PreOpen() override {
    if (IsInPlay()) Reset();
  }

  std::vector<std::string> Hint() const override {
    if (!Chosen("alk")) return {Thing(SPIRITS, VODKA)};
    if (!Chosen("bace")) return {Thing(BASES, ORANGE_JUICE)};
    if (IsFull()) return {MIX};
    const int first = Chosen("adcomp1");
    const bool wants_cherry = first ? first != CHERRY : Chosen("adcomp2") == PINEAPPLE;
    const int missing = wants_cherry ? CHERRY : PINEAPPLE;
    return {IsInSight(missing) ? Thing(GARNISHES, missing) : SLIDER};
  }

  int Chosen(const std::string& choice) const { return State().at(choice).get<int>(); }
  bool IsFull() const { return Chosen("alk") && Chosen("bace") && Chosen("adcomp1") && Chosen("adcomp2"); }
  double FirstRow() const { return State().at("row").get<double>(); }
  // More than half of it.
  bool IsInSight(int garnish) const {
    const double row = RowOf(garnish) - FirstRow();
    return row > -0.5 && row < 2.5;
  }
  Value With(const std::string& field, const Value& value) const {
    Value next = State();
    next[field] = value;
    return next;
  }

  // --- Choosing

  void Offer(const Shelf& shelf, const std::function<void(int number)>& choose) {
    for (int number = 1; number <= int(shelf.names.size()); ++number) {
      const std::string thing = Thing(shelf, number), text = "pop_" + shelf.names[number - 1];
      Clickable(thing, [=] { choose(number); });
      place.Mention(Mention::Kind::TEXT, text);
      OnPoint(place, thing, [=, this](bool there) {
        there ? level.interface.PopupShow(text) : level.interface.PopupHide();
      });
    }
  }

  // Another one has to wait until this one is put back.
  void Choose(const std::string& kind, int number) {
    if (Chosen(kind) == number) return MakeMove(With(kind, 0));
    if (!Chosen(kind)) MakeMove(With(kind, number));
  }
  void ChooseGarnish(int number) {
    for (const std::string slot : {"adcomp1", "adcomp2"}) {
      if (Chosen(slot) == number) return MakeMove(With(slot, 0));
    }
    for (const std::string slot : {"adcomp1", "adcomp2"}) {
      if (!Chosen(slot)) return MakeMove(With(slot, number));
    }
  }

  // Whoever leaves while he drinks has served him.
  void Keep() {
    Value& entry = level.progress.Entry("win_mix");
    entry["done"] = 1;
    entry["selected"] = Mixed(Chosen("alk"), Chosen("bace"), Chosen("adcomp1"), Chosen("adcomp2"));
  }

  // --- How it looks

  void Draw() override {
    if (!scene.Exists(GLASS)) return;  // drunk up and cleared away
    const std::string wish = Picture(WISHES[Chosen("wish") - 1]);
    scene.Set(CARD + "_wish", {.picture = wish});
    if (scene.Exists("obj_barcounter_mixer")) DrawShelves(wish);
    scene.Set(DRINK,
              {.picture = Picture("drink_" + std::to_string(ColourOf(Chosen("alk"), Chosen("bace"))))});
    scene.Set(FRUIT, {.alp = 0});
    scene.Set(FRUIT_2, {.alp = 0});
    for (const std::string slot : {"adcomp1", "adcomp2"}) {
      if (const int garnish = Chosen(slot)) {
        scene.Set(garnish <= PINEAPPLE ? FRUIT : FRUIT_2,
                  {.alp = 1, .picture = Picture(GARNISHES.names[garnish - 1] + "_add")});
      }
    }
  }

  void DrawShelves(const std::string& wish) {
    scene.Set(MIXER + "wish", {.picture = wish});
    DrawChoice(SPIRITS, {"alk"});
    DrawChoice(BASES, {"bace"});
    DrawChoice(GARNISHES, {"adcomp1", "adcomp2"});
    scene.Set(MIX, {.colour = IsFull() ? Colour{1, 1, 1} : Colour{0.55, 0.5, 0.5}});
    PutSlider(FirstRow());
    Scroll(FirstRow());
  }
  void DrawChoice(const Shelf& shelf, const std::vector<std::string>& frames) {
    for (int number = 1; number <= int(shelf.names.size()); ++number) {
      const bool is_chosen =
          std::ranges::any_of(frames, [&](const std::string& frame) { return Chosen(frame) == number; });
      scene.Set(Thing(shelf, number) + "_light", {.alp = is_chosen ? 1.0 : 0.0});
    }
    for (const std::string& frame : frames) {
      const std::string icon = Frame(frame) + "_icon";
      const int number = Chosen(frame);
      if (number) scene.Set(icon, {.picture = Picture(shelf.names[number - 1])});
      scene.Set(icon, {.alp = number ? 1.0 : 0.0});
    }
  }

  double Scrolled() const { return -scene.Get(SHELF).y / ROW_HEIGHT; }
  double Slid() const { return (scene.Get(SLIDER).y - TRACK_TOP) / TRACK_PER_ROW; }
  static double TrackAt(double rows) { return std::floor(TRACK_TOP + TRACK_PER_ROW * rows); }
  void PutSlider(double rows) {
    scene.StopAnimation(SLIDER, Track::Y);
    scene.Set(SLIDER, {.y = TrackAt(rows)});
  }
  void Scroll(double rows) { scene.Set(SHELF, {.y = -rows * ROW_HEIGHT}); }
  static std::string Picture(const std::string& name) {
    return "assets/levels/levelext/rm_barcounter/" + PICTURES + name;
  }
};

}  // namespace

Row levelext::Mixer() { return Own<Drink>(); }

Condition levelext::IsMixedWithFruitJuice() {
  return Condition([](Level& level) {
    const Value* served = Served(level);
    const int base = served ? served->at("bace").at(0).get<int>() : 0;
    return base == CRANBERRY_JUICE || base == ORANGE_JUICE;
  });
}
