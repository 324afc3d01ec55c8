// The skeleton's game of pairs. The state lists the cards that lie face up, in the order in which they were turned:
// whole pairs, and perhaps one that waits for its partner.
#include <algorithm>
#include <array>

#include "game/content/puzzle.h"
#include "game/level.h"
#include "game/names.h"
#include "levels/level3/rm_oldsaloon/games.h"

namespace {

constexpr int PAIRS = 6, CARDS = 2 * PAIRS;
constexpr std::array<int, CARDS> AS_DEALT = {3, 11, 1, 8, 6, 10, 12, 4, 2, 9, 5, 7};  // in two rows
constexpr Vec FIRST_PLACE{-205, 96}, SPACING{82, 104};
constexpr double TURN_SECONDS = 0.3;
constexpr const char* COUNTER = "spr_gametable_taskpanel";

constexpr Numbered Card{"spr_gametable_card_"};
std::string Face(int card) { return Card(card) + "_face"; }
int Partner(int card) { return card > PAIRS ? card - PAIRS : card + PAIRS; }

Step TurnOver(int card, bool up) {
  return InOrder({PlaySound("aud_clk_card_zz_gametable"), Fade(Face(card), up ? 1 : 0, TURN_SECONDS)});
}

class Cards : public Puzzle {
 public:
  Cards(Place& place, const Step& reward)
      : Puzzle(place, {.name = "cards",
                       .needs = "use_preciousring",
                       .play = {Fade(COUNTER, 0, 0.3), reward},
                       .lasting = {reward},
                       .buttons = false}) {
    for (int card = 1; card <= CARDS; ++card) {
      const std::string face = "assets/levels/level3/rm_oldsaloon/zz_gametable/face";
      scene.Create(Face(card), Kind::PICTURE, Card(card));
      scene.Set(Face(card),
                {.input = false, .picture = face + std::to_string(std::min(card, Partner(card)))});
      Clickable(
          Card(card), [=, this] { Press(card); }, [=, this] { return !IsUp(card) || card == Waiting(); });
    }
    place.Install({Look{{If({"use_preciousring", Not("win_cards")}, {Show(COUNTER)}, {Hide(COUNTER)})}}});
  }

 private:
  Value Start() const override { return Value::array(); }
  Value Solution() const override { return AS_DEALT; }
  bool IsSolved() const override { return State().size() == CARDS; }

  bool IsUp(int card) const { return std::ranges::count(State().get<std::vector<int>>(), card) > 0; }
  // 0 for none.
  int Waiting() const { return State().size() % 2 == 1 ? State().back().get<int>() : 0; }

  void Press(int card) {
    const int first = Waiting();
    Value next = State();
    if (first == 0 || card == Partner(first)) {
      next.push_back(card);
      return MakeMove(next, {TurnOver(card, true)});
    }
    next.erase(next.size() - 1);
    if (card == first) return MakeMove(next, {TurnOver(card, false)});
    MakeMove(next, {TurnOver(card, true), Together({TurnOver(first, false), TurnOver(card, false)})});
  }

  void Draw() override {
    for (int card = 1; card <= CARDS; ++card) scene.Set(Face(card), {.alp = IsUp(card) ? 1 : 0});
    const int left = PAIRS - int(State().size()) / 2;
    scene.Set("txt_gametable_taskpanel", {.text = left == 1 ? "txt_gametable_pair" : "txt_gametable_pairs",
                                          .param0 = std::to_string(left)});
  }

  std::vector<std::string> Hint() const override {
    if (Waiting() != 0) return {Card(Partner(Waiting()))};
    int card = PAIRS;
    while (IsUp(card)) --card;
    return {Card(Partner(card)), Card(card)};
  }
};

}  // namespace

Row level3::CardPairs(const Step& reward) { return Own<Cards>(reward); }

Step level3::DealCards() {
  Steps deals;
  for (int at = 0; at < CARDS; ++at) {
    const int column = at % PAIRS, row = at / PAIRS;
    const Vec to{FIRST_PLACE.x + SPACING.x * column, FIRST_PLACE.y + SPACING.y * row};
    deals.push_back(InOrder({Wait(0.12 * at), Move(Card(AS_DEALT[at]), to, 0.25, Curve::EASE_OUT)}));
  }
  return Together(deals);
}
