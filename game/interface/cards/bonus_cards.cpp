#include "game/interface/cards/bonus_cards.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/help/tutorial.h"
#include "game/interface/cards/thought_bar.h"
#include "game/interface/controls/fades.h"
#include "game/interface/controls/texts.h"
#include "game/interface/interface.h"
#include "game/interface/overlays.h"
#include "game/level.h"
#include "game/places/bonus_rooms.h"
#include "game/play/input_lock.h"
#include "game/player/achievements.h"
#include "game/telling/audio.h"

namespace {

constexpr double SLIDE_SECONDS = 0.6, STAY_SECONDS = 3, READ_SECONDS = 1;
constexpr double NAME_HEIGHT = 48, PICTURE_SIZE = 96;

}  // namespace

void BonusCard::Init(double z) {
  Widget::Init(z);
  const std::string button = card_ + "_button";
  scene.Set(card_, {.x = way_.hidden, .visible = false, .input = false});
  scene.Bind(button, On::PRESS, [this] { Leave(); });
  // The time stands still under the pointer.
  scene.Bind(button, On::ENTER, [this] {
    scene.Set(timer_, {.active = false});
    level.SetCursor("CURSOR_HAND");
    FadeTo(scene, "spr_" + name + "_button_focus", 1);
  });
  scene.Bind(button, On::LEAVE, [this] {
    scene.Set(timer_, {.active = true});
    level.SetCursor("CURSOR_DEFAULT");
    FadeTo(scene, "spr_" + name + "_button_focus", 0);
  });
  subscriptions.On("Event_Hud_Hide", [this](const Value&) { MakeWay(); });
  subscriptions.On("Event_Hud_Show", [this](const Value&) {
    if (scene.Get(card_).input) Stay();
  });
}

void BonusCard::MakeWay() {
  if (shown_) StepAside(scene.Get(card_).input && scene.TimePassed(timer_) >= READ_SECONDS);
}

void BonusCard::WideScreenUpdate() {
  const double beyond = (level.engine.screen().ApplicationWidth() - 1024) / 2;
  scene.Set(name, {.x = way_.shown > 512 ? beyond : -beyond});
}

void BonusCard::SlideIn() {
  shown_ = true;
  scene.RunTimer(timer_, false);
  scene.Set(card_, {.visible = true, .input = false});
  Sparkle(false);
  level.audio.PlayAudio("sfx", "common/audio/aud_achievement_show");
  const double x = scene.Get(card_).x;
  const double out = std::abs((x - way_.hidden) / (way_.shown - way_.hidden)) * SLIDE_SECONDS;
  scene.Animate(
      card_, Track::X,
      {{0, x}, {out, way_.hidden, Curve::EASE_IN}, {out + SLIDE_SECONDS, way_.shown, Curve::EASE_OUT}},
      [this] {
        scene.Set(card_, {.input = true});
        // Over a puzzle or a search a click would hit the card.
        scene.Set(card_ + "_button", {.input = !level.achievements.IsTiming()});
        Sparkle(true);
        Stay();
        Arrive();
      });
}

// Where nobody sees it the card waits, and stays for the whole time afterwards.
void BonusCard::Stay() {
  scene.StartTimer(timer_, STAY_SECONDS, [this] { HideIfSeen(); });
}

// It also outlasts the win card, over which it leads nowhere.
void BonusCard::HideIfSeen() {
  if (!level.interface.IsHudVisible()) return;
  if (!level.overlays.IsWaiting()) return Hide();
  scene.StartBackgroundTimer(timer_, STAY_SECONDS, [this] { HideIfSeen(); });
}

void BonusCard::Hide() {
  if (!std::exchange(shown_, false)) return;
  scene.RunTimer(timer_, false);
  scene.Set(card_, {.input = false});
  level.audio.PlayAudio("sfx", "common/audio/aud_achievement_hide");
  scene.Animate(card_, Track::X, {{SLIDE_SECONDS, way_.hidden, Curve::EASE_IN}}, [this] {
    scene.Set(card_, {.visible = false});
    ShowNext();
  });
}

void BonusCard::Sparkle(bool on) {
  if (scene.Exists(sparks_)) scene.Set(sparks_, {.visible = on});
}

void BonusCard::Leave() {
  if (level.bonus_rooms.Visit(way_.room)) Hide();
}

// --- What each says

Value& AchievementCard::Waiting() {
  Value& waiting = level.kx_global["achievements"]["count"]["to_show"];
  if (!waiting.is_array()) waiting = Value::array();
  return waiting;
}

void AchievementCard::Show(const std::string& achievement) {
  Waiting().push_back(achievement);
  if (!scene.Get(card_).visible) ShowNext();
}

void AchievementCard::StepAside(bool was_read) {
  if (!was_read) Waiting().insert(Waiting().begin(), now_);
  Hide();
}

bool AchievementCard::IsQuiet() const {
  const auto* thought = level.interface.Find<ThoughtBar>();
  return !level.input_lock.IsLocked() && level.interface.IsHudVisible() && !(thought && thought->IsShown());
}

void AchievementCard::ShowNext() {
  if (Waiting().empty()) return;
  // What was won may lead into a film, which would cut the card off, and the film to a line. Each follows at once.
  constexpr double A_MOMENT = 0.4;
  const bool was_quiet = std::exchange(is_quiet_, IsQuiet());
  if (!was_quiet || !is_quiet_) return scene.StartBackgroundTimer(timer_, A_MOMENT, [this] { ShowNext(); });
  is_quiet_ = false;
  now_ = Waiting().front().get<std::string>();
  Waiting().erase(Waiting().begin());
  const std::string text = "txt_int_achievements_achiev_name";
  scene.Set("spr_int_achievements_icon", {.picture = "assets/interface/achievements/" + now_});
  scene.Set(text, {.text = "str_achievements_name_" + now_});
  FitText(scene, text, {0, NAME_HEIGHT});
  SlideIn();
}

void CollectibleCard::Show(const std::string& item, const std::string& picture) {
  const std::string text = "txt_int_button_collectibles_button_name",
                    icon = "spr_int_button_collectibles_icon";
  scene.Set(icon, {.picture = picture});
  const Vec size = scene.Size(icon);
  scene.Set(icon, {.scale = PICTURE_SIZE / std::max({size.x, size.y, PICTURE_SIZE})});
  scene.Set(text, {.text = "str_collectibles_name_" + item});
  FitText(scene, text, {0, NAME_HEIGHT});
  SlideIn();
}

void PieceCard::Show(int count) {
  scene.Set("txt_int_button_collectibles2_count", {.literal = std::to_string(count)});
  SlideIn();
}

// Two drums, which roll on by one when the card has arrived.
void MorphCard::Show(int count) {
  count_ = count;
  scene.Set("txt_int_button_morph_1", {.literal = std::to_string((count - 1) % 10)});
  scene.Set("txt_int_button_morph_2", {.literal = std::to_string((count - 1) / 10)});
  SlideIn();
}

void MorphCard::Arrive() {
  Roll(1, count_ % 10);
  if (count_ % 10 == 0) Roll(2, count_ / 10);
  // It stays for as long as it is explained.
  if (level.tutorial.IsWanted(Tutorial::MORPH)) level.tutorial.TutorialShow(Tutorial::MORPH);
}

void MorphCard::Roll(int drum, int digit) {
  const std::string text = "txt_int_button_morph_" + std::to_string(drum);
  level.audio.PlayAudio("sfx", "common/audio/aud_change_nomber");
  scene.Animate("spr_int_button_morph_roll_" + std::to_string(drum), Track::ALPHA,
                {{0, 0}, {0.1, 1}, {0.4, 1}, {0.5, 0}});
  scene.Animate(text, Track::SCALE_Y, {{0.1, 0}, {0.25, 0}}, [this, text, digit] {
    scene.Set(text, {.literal = std::to_string(digit)});
    scene.Animate(text, Track::SCALE_Y, {{0.1, 1}, {0.2, 1.7}, {0.3, 1}});
  });
}
