// The cabinet of the twelve collect items, three from each chapter. A place tells its item's name, found or not.
#include "game/player/collectibles.h"

#include "engine/engine.h"
#include "game/interface/controls/fades.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/places/modes.h"
#include "levels/menu/bonus_room.h"
#include "levels/menu/menu.h"

namespace {

constexpr int CHAPTERS = 4, ITEMS = 3;

// Draw runs at each opening and sets up every place anew from the player's records.
class Cabinet : public BonusRoom {
 public:
  Cabinet(Level& level, const std::string& name)
      : BonusRoom(level, name, "aud_maintheme_mus", "aud_collectibles_1_env", 0.5) {}

 private:
  void Draw() override {
    for (int chapter = 1; chapter <= CHAPTERS; ++chapter) {
      for (int item = 1; item <= ITEMS; ++item)
        DrawPlace(std::to_string(chapter) + "_" + std::to_string(item));
    }
  }

  void DrawPlace(const std::string& number) {
    const std::string place = "vid_collectibles_collect_" + number, text = "str_collectibles_name_" + number;
    // The handlers below copy this value, so what they show is settled at the time of drawing and
    // not when the pointer enters.
    const bool found = level.collectibles.IsTaken("get_collect_item_" + number);
    if (found) level.engine.Trace("## event = get_collect_item_" + number);
    // A missing item is fully transparent, yet its place keeps its handlers and so can still tell
    // the name.
    scene.Set(place, {.alp = found ? 1 : 0});
    // Clears a glow that an earlier visit may have left half faded.
    scene.Set(place + "_glow", {.alp = 0});
    scene.Bind(place, On::ENTER, [=, this] {
      level.interface.PopupShow("pop_collectible", {level.engine.strings.Get(text)});
      found ? level.modes.SetCursor("CURSOR_QUESTION") : level.SetCursor("CURSOR_QUESTION");
      // Only the place of a missing item glows; leaving fades the glow out in either case, which
      // changes nothing for a found one.
      if (!found) FadeTo(scene, place + "_glow", 1);
    });
    scene.Bind(place, On::LEAVE, [=, this] {
      level.interface.PopupHide();
      level.SetCursor("CURSOR_DEFAULT");
      FadeTo(scene, place + "_glow", 0);
    });
  }

  void Init() override {
    BonusRoom::Init();
    LoadNames("button_collectibles");
  }
};

}  // namespace

ModulePlan MakeCollectibles() { return MakeBonus<Cabinet>("rm_collectibles"); }
