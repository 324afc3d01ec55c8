#include "game/interface/unused/small_search_button.h"

#include <algorithm>

#include "game/help/hints.h"
#include "game/interface/controls/fades.h"
#include "game/interface/interface.h"
#include "game/interface/inventory/pickup.h"
#include "game/interface/search/won_search_card.h"
#include "game/level.h"
#include "game/places/events.h"
#include "game/play/input_lock.h"
#include "game/player/progress.h"
#include "game/telling/audio.h"

namespace {

constexpr const char* ROOT = "obj_int_button_mini_ho_root";
constexpr const char* BUTTON = "obj_int_button_mini_ho";
constexpr double OVER_ZONE = 150;
constexpr Vec INSET{30, 40};
constexpr double PICKUP_SECONDS = 0.5, CARD_SECONDS = 0.7;

}  // namespace

void SmallSearchButton::Show(CountedSearch search) {
  search_ = std::move(search);
  const Vec corner = scene.Size(search_.zone) * 0.5;
  const Vec place = search_.place.value_or(Vec{INSET.x - corner.x, corner.y - INSET.y});
  scene.Attach(NAME, search_.zone);
  scene.Set(NAME, {.z = OVER_ZONE});
  scene.Set(BUTTON, {.x = place.x, .y = place.y});
  scene.Set("spr_int_button_mini_ho_picture", {.picture = scene.Get(search_.picture).picture});
  for (const Value& object : Found()) {
    if (scene.Exists(object.get<std::string>())) scene.Delete(object.get<std::string>());
  }
  Update();
  scene.Set(ROOT, {.alp = 0, .visible = true, .active = true});
  FadeTo(scene, ROOT, 1);
  // Left before the end was through.
  if (IsComplete()) Complete();
}

void SmallSearchButton::Hide() {
  FadeOut(scene, ROOT, {}, [this] { scene.Detach(NAME); });
}

Value& SmallSearchButton::Found() {
  Value& found = level.progress.Entry(search_.event)["found"];
  if (!found.is_array()) found = Value::array();
  return found;
}

void SmallSearchButton::Update() {
  const Value& found = Found();
  scene.Set("txt_int_button_mini_ho_count",
            {.literal = std::to_string(found.size()) + "/" + std::to_string(search_.objects.size())});
  const auto next = std::ranges::find_if(search_.objects, [&](const std::string& object) {
    return std::find(found.begin(), found.end(), Value(object)) == found.end();
  });
  HintRecord* hint = level.hints.Find(search_.event);
  if (!hint || next == search_.objects.end()) return;
  (search_.event.starts_with("get") ? hint->get_obj : hint->use_place) = *next;
}

void SmallSearchButton::MiniHoTaskFind(const std::string& object) {
  level.input_lock.Lock(true);
  level.audio.PlayAudio("sfx", "common/audio/aud_hide_sfx");
  Found().push_back(object);
  Update();
  PickUp(level, object, 2 * PICKUP_SECONDS);  // the glitter stays for a moment
  scene.Animate(object, Track::ALPHA, {{PICKUP_SECONDS, 0}}, [this] {
    level.input_lock.Lock(false);
    if (IsComplete()) Complete();
  });
}

void SmallSearchButton::UpdateLocation(const std::string& picture) {
  for (const Value& object : Found()) scene.Delete(picture + "_" + object.get<std::string>().back());
}

bool SmallSearchButton::IsComplete() {
  return Found().size() == search_.objects.size() && !level.progress.IsEventDone(search_.event);
}

void SmallSearchButton::Complete() {
  level.progress.SetEventDone(search_.event);
  WonSearchCard* card = level.interface.Find<WonSearchCard>();
  if (!search_.with_card || !card) return Finish();
  card->Show(search_.zone, [this] { Finish(); });
  level.audio.PlayAudio("sfx", "common/audio/aud_win_miniho");
  level.input_lock.LockFor(CARD_SECONDS);
}

void SmallSearchButton::Finish() {
  Hide();
  if (search_.complete && !search_.with_card) search_.complete();
  level.events.CallEventHandler(search_.event);
  if (search_.complete && search_.with_card) search_.complete();
}
