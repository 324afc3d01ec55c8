#include "game/level.h"
#include "game/player/progress.h"
#include "levels/level2/ho_inshaft/shaft.h"

namespace level2::shaft {
namespace {

constexpr double FLIGHT_SECONDS = 0.7;

class LampColumn : public Actor {
 public:
  explicit LampColumn(Place& place) : Actor(place) {
    // What is found is gone by the time that its light sets out.
    for (const std::string name : INSTRUMENTS) {
      const Object& instrument = scene.Get("spr_inshaft_" + name);
      lay_at_[name] = {instrument.x, instrument.y};
    }
  }

 private:
  void Refresh() override {
    const Value* finds = level.progress.Saved("win_inshaft", "found");
    for (; finds && lit_ < finds->size(); ++lit_) {
      const std::string number = std::to_string(lit_ + 1), lamp = "spr_inshaft_dot" + number;
      const std::string mark = "spr_inshaft_mark" + number;
      const Vec slot{scene.Get(lamp).x, scene.Get(lamp).y}, from = lay_at_[Read(finds->at(lit_), "task", "")];
      const Steps light = {
          Move(mark, from, 0), Show(mark), Show(lamp),
          Together({Animate(lamp, Track::XY, {{0, from}, {FLIGHT_SECONDS, slot, Curve::EASE_IN_OUT}}),
                    Animate(lamp, Track::SCALE, {{0, 1.2}, {FLIGHT_SECONDS, 0.4}})}),
          Sway(lamp, Track::ALPHA, 1, 0.6, 1.4)};
      place.IsShown() ? level.stage.PlayBeside(light) : level.stage.Apply(light);
    }
  }

  std::map<std::string, Vec> lay_at_;
  std::size_t lit_ = 0;
};

}  // namespace

Row Lamps() { return Own<LampColumn>(); }

}  // namespace level2::shaft
