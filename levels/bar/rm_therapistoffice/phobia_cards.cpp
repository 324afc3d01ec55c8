#include "levels/bar/rm_therapistoffice/phobia_cards.h"

#include "game/content/director.h"
#include "game/content/fittings.h"
#include "game/content/steps.h"
#include "game/level.h"
#include "game/player/phobias.h"
#include "game/player/progress.h"

namespace {

constexpr const char* WON = "win_phobias";
constexpr const char* PANEL = "obj_therapistoffice_interactive_phobias";
constexpr const char* DIM = "spr_therapistoffice_dim";
constexpr const char* QUESTION = "txt_therapistoffice_phobias";
constexpr std::size_t KINDS = PHOBIAS.size(), PAIRS = 2 * KINDS;
constexpr Vec IN_BOX{709, 540}, ON_SHOW{512, 340};
constexpr double TURN_SECONDS = 0.3, HOVER_SECONDS = 0.2, HOVER_SCALE = 1.1;

std::string CardAt(int side) { return "spr_therapistoffice_interactive_phobias_" + std::to_string(side + 1); }
std::string CaptionAt(int side) {
  return "str_therapistoffice_interactive_phobias_" + std::to_string(side + 1);
}
std::string PictureOf(const std::string& phobia) { return "dlg_therapist/layers/" + phobia + "_card"; }
std::string CaptionOf(const std::string& phobia) { return "txt_therapistoffice_phobias_" + phobia; }

class Cards : public Actor {
 public:
  Cards(Place& place, const Steps& afterwards) : Actor(place) {
    running_ = place.Add({
        .event = WON,
        .needs = "clk_box",
        .lasting = {Delete(PANEL), Delete(DIM), Delete(QUESTION)},
        .hint = HintRecord{.use_place = CardAt(0)},  // the other would do as well
    });
    // Also for a game that was left just after the last pick.
    place.WhenDue({running_, Condition([this](Level&) { return Picks().size() >= PAIRS; })},
                  [this, afterwards] {
                    level.director.Finish(WON);
                    level.stage.Play(afterwards);
                  });
    place.Mention(afterwards);
    place.WhenDue({running_, Condition([this](Level&) { return !begun_; })}, [this] { Begin(); });
    for (const int side : {0, 1}) BindCard(side);
    MentionAllCards();
  }

 private:
  // The pair that was left comes into sight with the room.
  void PreOpen() override {
    if (!begun_ && !Picks().empty() && running_(level)) Begin();
  }

  void BindCard(int side) {
    OnPress(CardAt(side), [this, side] { Pick(side); });
    OnPoint(place, CardAt(side), [this, side](bool there) {
      scene.Animate(CardAt(side), Track::SCALE,
                    {{0, there ? 1 : HOVER_SCALE}, {HOVER_SECONDS, there ? HOVER_SCALE : 1}});
    });
  }

  void MentionAllCards() {
    for (const auto& kind : PHOBIAS) {
      for (const char* phobia : kind) {
        place.Mention(Mention::Kind::PICTURE, PictureOf(phobia), CardAt(0));
        place.Mention(Mention::Kind::TEXT, CaptionOf(phobia));
      }
    }
  }

  std::vector<std::string> Picks() const {
    const Value* entry = level.progress.Find(level.progress.current, WON);
    return entry ? entry->value("current_state", std::vector<std::string>()) : std::vector<std::string>();
  }

  // First two of each kind meet; then the worse of them meets the third.
  std::array<std::string, 2> Pair() const {
    const std::vector<std::string> picks = Picks();
    const std::size_t kind = picks.size() % KINDS;
    if (picks.size() < KINDS) return {PHOBIAS[kind][0], PHOBIAS[kind][1]};
    return {picks[kind], PHOBIAS[kind][2]};
  }

  Step LayOut() const {
    Steps steps;
    for (const int side : {0, 1}) {
      const std::string phobia = Pair()[side];
      steps.push_back(ChangePicture(CardAt(side), PictureOf(phobia)));
      steps.push_back(Put(CaptionAt(side), {.text = CaptionOf(phobia)}));
    }
    return InOrder(steps);
  }

  void Begin() {
    begun_ = true;
    for (const char* picks : {"current_state", "main_phobias"})
      level.progress.Entry(WON).emplace(picks, Value::array());
    const Steps appear = {
        LayOut(), Enable(PANEL),
        Together({Animate(PANEL, Track::XY, {{0, IN_BOX}, {TURN_SECONDS, ON_SHOW}}),
                  Animate(PANEL, Track::SCALE, {{0, 0}, {TURN_SECONDS, 1}}), Fade(PANEL, 1, TURN_SECONDS),
                  Fade(DIM, 0.4, TURN_SECONDS), Fade(QUESTION, 1, TURN_SECONDS)})};
    Picks().empty() ? level.stage.Play(appear) : level.stage.Apply(appear);
  }

  void Pick(int side) {
    const std::string phobia = Pair()[side];
    Value& entry = level.progress.Entry(WON);
    entry["current_state"].push_back(phobia);
    const std::size_t count = entry["current_state"].size();
    if (count > KINDS) entry["main_phobias"].push_back(phobia);

    const Step fade_out = Fade(PANEL, 0, TURN_SECONDS);
    if (count == PAIRS) {
      return level.stage.Play(
          {Together({fade_out, Fade(DIM, 0, TURN_SECONDS), Fade(QUESTION, 0, TURN_SECONDS)}),
           Disable(PANEL)});
    }
    level.stage.Play(
        {fade_out, PlaySound("aud_clk_card_therapistoffice"), LayOut(), Fade(PANEL, 1, TURN_SECONDS)});
  }

  Condition running_;
  bool begun_ = false;
};

}  // namespace

Row PhobiaCards(const Steps& afterwards) { return Own<Cards>(afterwards); }
