#include "game/interface/cards/bonus_cards.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/help/tutorial.h"
#include "game/interface/controls/fades.h"
#include "game/interface/controls/texts.h"
#include "game/level.h"
#include "game/places/bonus_rooms.h"
#include "game/telling/audio.h"

namespace {

constexpr double SLIDE_SECONDS = 0.6, STAY_SECONDS = 3;
constexpr double NEXT_SECONDS = 0.5;  // from one award to the next
constexpr const char* NEXT = "tmr_int_achievements_next";
constexpr double NAME_HEIGHT = 48, PICTURE_SIZE = 96;

}  // namespace

void BonusCard::Init(double z) {
  Widget::Init(z);
  scene.Set(card_, {.x = way_.hidden, .visible = false, .input = false});
  if (!scene.Exists(button_)) return;  // one that leads nowhere only tells
  scene.Bind(button_, On::PRESS, [this] { Leave(); });
  // The rest of the card, where it has one, only puts it away.
  if (scene.Exists(card_ + "_other")) scene.Bind(card_ + "_other", On::PRESS, [this] { Hide(); });
  // The time stands still under the pointer.
  scene.Bind(button_, On::ENTER, [this] {
    scene.Set(timer_, {.active = false});
    level.SetCursor("CURSOR_HAND");
    FadeTo(scene, "spr_" + name + "_button_focus", 1);
  });
  scene.Bind(button_, On::LEAVE, [this] {
    scene.Set(timer_, {.active = true});
    level.SetCursor("CURSOR_DEFAULT");
    FadeTo(scene, "spr_" + name + "_button_focus", 0);
  });
}

void BonusCard::WideScreenUpdate() {
  const double beyond = (level.engine.screen().ApplicationWidth() - 1024) / 2;
  scene.Set(name, {.x = way_.shown > 512 ? beyond : -beyond});
}

void BonusCard::SlideIn() {
  shown_ = true;
  if (!way_.counts_on) scene.RunTimer(timer_, false);
  scene.Set(card_, {.visible = true, .input = true});
  Sparkle(false);
  level.audio.PlayAudio("sfx", "common/audio/aud_achievement_show");
  const double x = scene.Get(card_).x;
  const double out = std::abs((x - way_.hidden) / (way_.shown - way_.hidden)) * SLIDE_SECONDS;
  scene.Animate(
      card_, Track::X,
      {{0, x}, {out, way_.hidden, Curve::EASE_IN}, {out + SLIDE_SECONDS, way_.shown, Curve::EASE_OUT}},
      [this] {
        scene.Set(card_, {.input = true});
        Sparkle(true);
        scene.StartTimer(timer_, STAY_SECONDS, [this] { Hide(); });
        Arrive();
      });
}

void BonusCard::Hide() {
  if (!std::exchange(shown_, false)) return;
  scene.RunTimer(timer_, false);
  scene.Set(card_, {.input = false});
  level.audio.PlayAudio("sfx", "common/audio/aud_achievement_hide");
  scene.Animate(card_, Track::X, {{SLIDE_SECONDS, way_.hidden, Curve::EASE_IN}},
                [this] { scene.Set(card_, {.visible = false}); });
}

void BonusCard::Sparkle(bool on) {
  if (scene.Exists(sparks_)) scene.Set(sparks_, {.visible = on});
}

void BonusCard::Leave() {
  if (level.bonus_rooms.Visit(way_.room)) Hide();
}

// --- What each says

void AchievementCard::Show(const std::string& achievement) {
  waiting_.push_back(achievement);
  if (!scene.TimerRuns(NEXT)) ShowNext();
}

void AchievementCard::StepAside(bool aside, double seconds) {
  scene.Set(NAME, {.input = !aside});
  scene.Animate(NAME, Track::ALPHA, {{seconds, aside ? 0.0 : 1.0}});
}

// From the first one on it looks for the next in a steady beat.
void AchievementCard::ShowNext() {
  scene.StartBackgroundTimer(NEXT, NEXT_SECONDS, [this] { ShowNext(); });
  if (waiting_.empty()) return;
  const std::string achievement = waiting_.front(), text = "txt_int_achievements_achiev_name";
  waiting_.pop_front();
  scene.Set("spr_int_achievements_icon", {.picture = "assets/interface/achievements/" + achievement});
  scene.Set(text, {.text = "str_achievements_name_" + achievement});
  FitText(scene, text, {0, NAME_HEIGHT});
  SlideIn();
  scene.Set("obj_int_achievements", {.input = false});  // it may come in the middle of a search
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
  if (!level.tutorial.IsWanted(Tutorial::KEEPSAKES))
    return level.tutorial.TutorialSetShown(Tutorial::KEEPSAKES);
  // It stays for as long as it is explained.
  scene.RunTimer(timer_, false);
  level.tutorial.TutorialShow(Tutorial::KEEPSAKES, [this] { scene.RunTimer(timer_, true); });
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
