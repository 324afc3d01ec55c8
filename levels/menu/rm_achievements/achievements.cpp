// The board of awards: nine that stand alone, and four kinds that are earned step by step and show their highest.
#include "game/player/achievements.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/game.h"
#include "game/interface/controls/fades.h"
#include "game/level.h"
#include "game/telling/audio.h"
#include "levels/menu/bonus_room.h"
#include "levels/menu/menu.h"

namespace {

// By the awards' positions, each kind in the order of its stars.
const std::vector<int> SINGLES = {23, 24, 25, 3, 5, 6, 9, 14, 15};
// Object names count the groups from 1, so "group_3" is {17, 18, 19}.
const std::vector<int> GROUPS[] = {{2, 7, 22, 21, 20}, {1, 11, 12, 13, 10}, {17, 18, 19}, {4, 16, 8}};

const std::string ICONS = "assets/interface/achievements/";
constexpr const char *WINDOW = "obj_achievements_window", *FRAME = "grd_achievements_window";
constexpr const char *TITLE = "txt_achievements_window_title", *DESCRIPTION = "txt_achievements_window";
constexpr double STAR_STEP = 27, EDGE = 10;
constexpr Colour EARNED{1, 1, 1}, NOT_EARNED{0.3, 0.3, 0.36};

// Draw fills the places from the player's records and binds their hover handlers. All places share
// one window, which InfoShow fills, measures and moves, and InfoHide fades out.
class Board : public BonusRoom {
 public:
  Board(Level& level, const std::string& name)
      : BonusRoom(level, name, "aud_ho_mus", "aud_achievements_env", 1) {}

  // Silences the room before the inherited Close, which stops the same sounds again and leaves the
  // bonus room.
  void PreClose() override {
    level.audio.StopAllEnv();
    level.audio.StopAudio("mus", "common/audio/aud_ho_mus", 1);
  }

 private:
  void Init() override {
    BonusRoom::Init();
    LoadNames("achievements");
    BindHover(level, "obj_achievements_btn_exit", "spr_obj_achievements_btn_exit_focus", "CURSOR_HAND", 0.2);
  }

  // The award is dereferenced unchecked, so every position in the tables above must have one.
  static const std::string& NameAt(int position) { return Achievements::AtPosition(position)->name; }
  bool IsEarned(int position) const { return level.achievements.IsHeld(NameAt(position)); }

  void Draw() override {
    // An earlier visit may have ended with the window still showing.
    scene.Set(WINDOW, {.alp = 0});
    for (const int position : SINGLES) DrawPlace("achiev_" + std::to_string(position), position);
    for (int group = 1; group <= std::ssize(GROUPS); ++group) DrawGroup(group);
  }

  // A step counts only when all before it are earned.
  void DrawGroup(int group) {
    const std::vector<int>& steps = GROUPS[group - 1];
    // Finds the first gap. With 2, 7 and 21 earned in group 1, it stops at 22, so reached is 2 and
    // award 7 is shown. With no gap, reached is the number of steps.
    const auto missing = std::ranges::find_if_not(steps, [this](int position) { return IsEarned(position); });
    const int reached = int(missing - steps.begin());
    const std::string place = "group_" + std::to_string(group);
    // With nothing earned this still shows the first step, in the colour of an award not earned.
    DrawPlace(place, steps[std::max(0, reached - 1)]);
    for (int star = 1; star <= std::ssize(steps); ++star) {
      const std::string object = "spr_achievements_star_" + place + "_" + std::to_string(star);
      scene.Create(object, Kind::PICTURE, "spr_achievements_" + place);
      // Centres the visible stars around 0: three reached stand at -27, 0 and 27, two at -13.5 and
      // 13.5. Stars beyond those reached exist but stay hidden.
      scene.Set(object, {.x = STAR_STEP * (star - (reached + 1) / 2.0),
                         .y = 78,
                         .visible = star <= reached,
                         .picture = "assets/levels/menu/rm_achievements/star"});
    }
  }

  void DrawPlace(const std::string& place, int position) {
    const std::string object = "spr_achievements_" + place;
    scene.Set(object + "_icon",
              {.colour = IsEarned(position) ? EARNED : NOT_EARNED, .picture = ICONS + NameAt(position)});
    scene.Set(object + "_glow", {.visible = IsEarned(position)});
    scene.Bind(object, On::ENTER, [=, this] { InfoShow(object, position); });
    scene.Bind(object, On::LEAVE, [=, this] { InfoHide(object); });
  }

  void InfoShow(const std::string& place, int position) {
    level.SetCursor("CURSOR_LOUPE");
    scene.Set(TITLE, {.text = "str_achievements_name_" + NameAt(position)});
    scene.Set(DESCRIPTION, {.text = "str_achievements_description_" + NameAt(position)});
    // Measured only now, since the sizes depend on the texts just set.
    const Vec title = scene.Size(TITLE), description = scene.Size(DESCRIPTION);
    // Positions are middles, so half of both heights sets the description right under the title:
    // with the title at 0 and heights of 30 and 50, it goes to 40, and both meet at 15.
    const double below = scene.Get(TITLE).y + (title.y + description.y) / 2;
    scene.Set(DESCRIPTION, {.y = below});
    const double width = std::max(title.x, description.x) + 50, height = std::max(100.0, 2 * (below + 37));
    scene.SetFromText(FRAME, "fit", std::to_string(width) + " " + std::to_string(height + 50));

    // Above the award if there is room, and never beyond the screen.
    const Vec at = scene.PositionIn(place);
    // The first limit keeps the window's right half on the screen. The second value is the
    // distance between the middles at which window and award just touch: heights of 154 and 90
    // give 122.
    const double x = std::min(at.x, 1024 + level.engine.Margin() - width / 2),
                 away = (height + scene.Size(place).y) / 2;
    // A window 300 wide for an award at x 100 would cross the left edge, so it moves to 160. With
    // the award at y 150 and 122 away, its middle would be at 28, less than half its height of
    // 154, so it goes below, to 272.
    scene.Set(WINDOW, {.x = x < width / 2 ? width / 2 + EDGE : x,
                       .y = at.y - away < height / 2 ? at.y + away : at.y - away});
    FadeTo(scene, WINDOW, 1, 0.2);
    FadeTo(scene, place + "_focus", 1, 0.2);
  }

  void InfoHide(const std::string& place) {
    level.SetCursor("CURSOR_DEFAULT");
    for (const char* text : {TITLE, DESCRIPTION}) scene.Set(text, {.literal = ""});
    FadeTo(scene, WINDOW, 0, 0.03);
    FadeTo(scene, place + "_focus", 0, 0.2);
  }
};

}  // namespace

ModulePlan MakeAchievements() { return MakeBonus<Board>("rm_achievements"); }
