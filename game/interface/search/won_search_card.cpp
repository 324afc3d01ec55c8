/*
 * Lays a finished scene's picture on a card that grows into view, and goes on with the game at the
 * first click. Show borrows the picture and hangs it on the card; the end of the closing animation
 * puts it back in the hub. Between the two, closed_ is the state: Show fills it and the first Hide
 * empties it, so the action runs once for each card. It runs while the card still shrinks.
 */
#include "game/interface/search/won_search_card.h"

#include "game/interface/interface.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/room.h"
#include "game/telling/audio.h"

namespace {

constexpr const char* CARD = "obj_int_dialog_ho_impl";
constexpr const char* ROOT = "obj_int_dialog_ho_root";
constexpr const char* PICTURE = "obj_int_dialog_ho";  // where the scene's picture hangs
constexpr const char* BUTTON = "obj_int_dialog_ho_button";
constexpr const char* EXIT = "obj_int_dialog_ho_exit";
constexpr const char* FOCUS = "obj_int_dialog_ho_focus";
constexpr const char* TRUMPETS[] = {"anm_int_dialog_ho_trumpet_1", "anm_int_dialog_ho_trumpet_2"};
constexpr const char* RAYS = "spr_int_dialog_ho_rays";
// Each card has a new copy, which begins with a burst.
constexpr const char* RAIN = "pfx_int_dialog_ho";
// The name of the clone: RAIN with the suffix given to Clone in ShowAnim. Change them together.
constexpr const char* RAIN_NOW = "pfx_int_dialog_ho_now";

constexpr double SHOW_ANIM_TIME = 0.6, BREATH = 2.4;
constexpr double PICTURE_SIZE = 190, LARGEST_SCALE = 1.6;

}  // namespace

void WonSearchCard::Init(double z) {
  Widget::Init(z);
  const auto bind = [this](const char* area, const char* cursor) {
    scene.Bind(area, On::PRESS, [this] { Hide(); });
    scene.Bind(area, On::ENTER, [this, cursor] { level.SetCursor(cursor); });
    scene.Bind(area, On::LEAVE, [this] { level.SetCursor("CURSOR_DEFAULT"); });
  };
  bind(EXIT, "CURSOR_DOWN");
  bind(FOCUS, "CURSOR_GET");
  scene.Bind(BUTTON, On::PRESS, [this] { Hide(); });
}

void WonSearchCard::Show(const std::string& scene_name, Action closed) {
  // Has to come before picture_ takes the new name, or the old picture could no longer be found.
  PutPictureAway();  // of a card that still leaves
  closed_ = std::move(closed);
  picture_ = "spr_" + GetObjectName(scene_name) + "_win";
  const Vec size = scene.Size(picture_);
  // The longer side becomes 190, but small pictures grow by no more than 1.6. One of 380 x 200
  // gets 0.5; one of 100 x 80 would get 1.9 and is held at 1.6. The 1.0 keeps an empty size from
  // dividing by zero.
  const double scale = std::min(LARGEST_SCALE, PICTURE_SIZE / std::max({size.x, size.y, 1.0}));
  scene.Attach(picture_, PICTURE);
  scene.Set(picture_, {.x = 0, .y = 0, .scale = scale, .visible = true, .active = true, .input = false});
  scene.Set(CARD, {.visible = true, .active = true, .input = true});
  ShowAnim();
}

void WonSearchCard::ShowAnim() {
  level.interface.AddIntToList(NAME);
  scene.Loop(RAYS, Track::ALPHA,
             {{0, 0.4}, {BREATH / 2, 0.8, Curve::EASE_IN_OUT}, {BREATH, 0.4, Curve::EASE_IN_OUT}});
  scene.Clone(RAIN, "_now", ROOT);
  scene.Set(RAIN_NOW, {.z = -1});
  level.audio.PlayAudio("sfx", "common/audio/aud_ho_win");
  scene.Animate(ROOT, Track::SCALE, {{0, 0}, {SHOW_ANIM_TIME, 1, Curve::EASE_OUT}}, [this] {
    for (const char* trumpet : TRUMPETS) scene.PlayLooped(trumpet, "func_blow");
  });
  scene.Animate(CARD, Track::ALPHA, {{0, 0}, {SHOW_ANIM_TIME / 2, 0}, {SHOW_ANIM_TIME, 1, Curve::EASE_OUT}});
  // HideAnim leaves the trumpets playing, so those of an earlier card are stopped here and wait at
  // their first frame until the new card has grown.
  for (const char* trumpet : TRUMPETS) {
    scene.StopPlaying(trumpet);
    scene.Set(trumpet, {.frame = 0});
  }
}

void WonSearchCard::Hide() {
  // Tests whether a card waits, not whether it has an action: a card with an empty action closes
  // too. A second click during the shrinking ends here.
  if (!closed_) return;
  HideAnim();
  // closed_ is emptied before the call, so that an action which shows the next card at once does
  // not lose that card's own action.
  if (const auto closed = std::exchange(closed_, {}); *closed) (*closed)();
}

void WonSearchCard::HideAnim() {
  level.interface.RemoveIntFromList(NAME);
  level.audio.PlayAudio("sfx", "common/audio/aud_get_inv_sfx");
  scene.Set(CARD, {.input = false});
  // Whole again, also where the click came before it had grown: what it gives is seen in any case.
  scene.Animate(ROOT, Track::SCALE, {{0, 1}, {SHOW_ANIM_TIME, 0, Curve::EASE_IN}}, [this] {
    scene.Set(CARD, {.visible = false, .active = false});
    PutPictureAway();
  });
  scene.Animate(CARD, Track::ALPHA, {{0, 1}, {SHOW_ANIM_TIME / 2, 0, Curve::EASE_IN}});
}

void WonSearchCard::PutPictureAway() {
  // The action may have hung the picture elsewhere by now; then it stays there.
  if (scene.Parent(picture_) == PICTURE) scene.Attach(picture_, Room::HUB);
  picture_.clear();
}
