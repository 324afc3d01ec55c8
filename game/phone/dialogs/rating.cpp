#include "game/phone/dialogs/rating.h"

#include "engine/engine.h"
#include "game/level.h"
#include "game/names.h"
#include "game/phone/port.h"
#include "game/telling/delays.h"

namespace {

constexpr int GOOD = 4;
constexpr double LOOK_SECONDS = 0.3;  // for the stars that light up

constexpr Numbered Star{"spr_but_dialog_like_button_star"};

}  // namespace

void RatingDialog::Open(const std::string&) { level.engine.phone.LogEvent("RateUsOpen"); }

void RatingDialog::ButtonMouseDown(const std::string& button, const std::string& star) {
  const int stars = button == "star" ? std::stoi(star) : 0;
  Value record = EmptyRecord();
  if (stars > 0) record["star_number"] = stars;
  level.engine.phone.LogEvent("RateUsAction", record);

  for (int lit = 1; lit <= stars; ++lit) scene.Set(Star(lit), {.alp = 1});
  if (button == "star") {
    level.delays.DelayFunc(
        LOOK_SECONDS, [this, stars] { stars < GOOD ? Close() : OpenStore(); }, Port::ROOT);
  } else {
    button == "like" ? OpenStore() : Close();
  }
}

// The window stays, in case that the player comes back.
void RatingDialog::OpenStore() {
  const Engine& engine = level.engine;
  level.engine.device.OpenAddress(engine.config.Get("likestore." + engine.phone.store));
}
