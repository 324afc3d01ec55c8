// Seven coins with seven moons in seven holes. The player drops one on another, and they change places; one that is in
// its own hole stays there. The state lists for each coin the hole in which it lies.
#include "levels/levelext/rm_renearchapel/coins.h"

#include <array>

#include "game/content/fittings.h"
#include "game/content/puzzle.h"
#include "game/interface/controls/fades.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/modes.h"

namespace {

constexpr std::array<Vec, 7> HOLES = {
    {{-203, 121}, {-145, -39}, {-96, 107}, {51, 159}, {5, 21}, {106, -25}, {184, 76}}};
constexpr int COINS = int(HOLES.size());
constexpr Curve SOFTLY = Curve::EASE_IN_OUT;

constexpr Numbered Coin{"spr_pyramid_coin_"}, HomeLight{"spr_pyramid_light_violet_"};

class Coins : public Puzzle {
 public:
  Coins(Place& place, const Steps& opens)
      : Puzzle(place,
               {.play = opens, .lasting = opens, .buttons = false, .saved_as = "mmg_pyramid_coin_to_hole"}) {
    const Step taken = PlaySound("aud_clk_rune_up_zz_pyramidext"),
               let_go = PlaySound("aud_clk_rune_dwn_zz_pyramidext");
    place.Mention(Steps{taken, let_go});
    for (int coin = 1; coin <= COINS; ++coin) {
      const auto is_away = [=, this] { return !IsHome(coin); };
      Draggable(Coin(coin),
                {.on_take = [=, this] { level.stage.PlayBeside({taken}); },
                 .on_drop =
                     [=, this] {
                       level.stage.PlayBeside({let_go});
                       return Drop(coin);
                     }},
                is_away);
      scene.Bind(Coin(coin), On::ENTER, [this] { level.modes.SetCursor("CURSOR_HAND"); });
      LightUp(
          place, Coin(coin), "spr_pyramid_light_gold_" + std::to_string(coin),
          [=, this](bool there) { return there && IsInPlay() && is_away(); }, SOFTLY);
    }
    place.Watch(place.Needing({}), [this](bool are_due) {
      are_due_ = are_due;
      Draw();
    });
  }

 private:
  Value Start() const override { return {5, 4, 7, 3, 1, 6, 2}; }
  Value Solution() const override { return {1, 2, 3, 4, 5, 6, 7}; }

  int HoleOf(int coin) const { return State()[std::size_t(coin - 1)].get<int>(); }
  bool IsHome(int coin) const { return HoleOf(coin) == coin; }
  Vec Lies(int coin) const { return HOLES[std::size_t(HoleOf(coin) - 1)]; }

  // The first coin that is away from home lies in the hole of another.
  std::vector<std::string> Hint() const override {
    for (int coin = 1; coin <= COINS; ++coin) {
      if (!IsHome(coin)) return {Coin(HoleOf(coin)), Coin(coin)};
    }
    return {};
  }

  bool Drop(int coin) {
    for (int other = 1; other <= COINS; ++other) {
      if (other == coin || !Overlap(Coin(coin), Coin(other))) continue;
      if (IsHome(other)) return false;
      Swap(coin, other);
      return true;
    }
    return false;
  }

  void Swap(int coin, int other) {
    Value next = State();
    std::swap(next[std::size_t(coin - 1)], next[std::size_t(other - 1)]);
    const Vec place = Lies(other);
    MakeMove(next, {Put(Coin(coin), {.x = place.x, .y = place.y}), Move(Coin(other), Lies(coin), 0.5)});
  }

  void Draw() override {
    for (int coin = 1; coin <= COINS; ++coin) {
      scene.Set(Coin(coin), {.x = Lies(coin).x, .y = Lies(coin).y});
      FadeTo(scene, HomeLight(coin), are_due_ && IsHome(coin), {HOVER_SECONDS, SOFTLY});
    }
  }

  bool are_due_ = false;  // before that, none shines
};

}  // namespace

Row levelext::Wages(const Steps& opens) { return Own<Coins>(opens); }
