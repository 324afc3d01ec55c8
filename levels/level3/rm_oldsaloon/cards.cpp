// The skeleton's game of pairs. The state tells of each card whether it lies face up: those of whole pairs do, and perhaps
// one that waits for its partner.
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
                       .lasting = {reward},
                       .buttons = false,
                       .saved_as = "mmg_cards_state"}),
        reward_(reward) {
    for (int card = 1; card <= CARDS; ++card) {
      const std::string face = "assets/levels/level3/rm_oldsaloon/zz_gametable/face";
      scene.Create(Face(card), Kind::PICTURE, Card(card));
      scene.Set(Face(card),
                {.input = false, .picture = face + std::to_string(std::min(card, Partner(card)))});
      Clickable(
          Card(card), [=, this] { Press(card); }, [=, this] { return !IsUp(card) || card == Waiting(); });
    }
    place.At(Place::Moment::OPEN, [this] { ShowCounter(true); });
    place.At(Place::Moment::PRE_CLOSE, [this] { ShowCounter(false); });
  }

 private:
  Value Start() const override { return std::vector<bool>(CARDS, false); }
  Value Solution() const override { return std::vector<bool>(CARDS, true); }
  bool IsSolved() const override { return State() == Solution() && !pays_out_; }

  bool IsUp(int card) const { return State()[card - 1] == true; }
  // 0 for none.
  int Waiting() const {
    int card = CARDS;
    while (card > 0 && (!IsUp(card) || IsUp(Partner(card)))) --card;
    return card;
  }

  void Press(int card) {
    const int first = Waiting();
    Value next = State();
    if (first == 0 || card == Partner(first)) {
      next[card - 1] = true;
      pays_out_ = next == Solution();
      return MakeMove(next, {TurnOver(card, true), Do([this](Level&) {
                               if (pays_out_) PayOut();
                             })});
    }
    next[first - 1] = false;
    if (card == first) return MakeMove(next, {TurnOver(card, false)});
    MakeMove(next, {TurnOver(card, true), Together({TurnOver(first, false), TurnOver(card, false)})});
  }

  // The player may go on meanwhile.
  void PayOut() {
    level.stage.PlayBeside(
        {PlaySound("aud_win_card_zz_gametable"), PlaySound("aud_use_preciousring_oldsaloon"),
         Together({Fade(COUNTER, 0, 0.3), reward_})},
        [this] {
          pays_out_ = false;
          MakeMove(State());
        });
  }

  void ShowCounter(bool on) {
    if (IsInPlay()) level.stage.PlayBeside({Fade(COUNTER, on ? 1 : 0, 0.3)});
  }

  void Draw() override {
    for (int card = 1; card <= CARDS; ++card) scene.Set(Face(card), {.alp = IsUp(card) ? 1 : 0});
    const int left = PAIRS - int(std::count(State().begin(), State().end(), true)) / 2;
    scene.Set("txt_gametable_taskpanel", {.text = left == 1 ? "txt_gametable_pair" : "txt_gametable_pairs",
                                          .param0 = std::to_string(left)});
  }

  std::vector<std::string> Hint() const override {
    if (pays_out_) return {};
    if (Waiting() != 0) return {Card(Partner(Waiting()))};
    int card = PAIRS;
    while (IsUp(card)) --card;
    return {Card(Partner(card)), Card(card)};
  }

  const Step reward_;
  bool pays_out_ = false;  // between the last pair and the win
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
