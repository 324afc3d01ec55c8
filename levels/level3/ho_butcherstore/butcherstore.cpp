// The butcher's, where Props has rigged everything. What is found goes into the list, and is dragged from there to
// where it frees the next thing. The last is the chart of a steer, which swings aside from the hammer.
#include "game/content/gestures.h"
#include "game/content/seek.h"
#include "game/level.h"
#include "game/names.h"
#include "levels/level3/level3.h"

namespace {

constexpr int AT_ONCE = 6, CHART = 12, PARTS = 4;

std::string Sprite(const std::string& name) { return "spr_butcherstore_" + name; }
constexpr Numbered Obj{"obj"};
std::string Part(int part) { return Obj(CHART) + "_part" + std::to_string(part); }
std::string UseOf(int task) { return "use_" + Obj(task); }
std::string PlaceOf(int task) { return "obj_butcherstore_" + UseOf(task); }
// The thing as it sits in its place.
std::string Used(int task) { return Sprite("used" + std::to_string(task)); }

// What a trick frees falls out of sight, behind the goods on the counter. By then it already lies among its like,
// where no one has looked.
Step Fall(const std::string& picture, Vec from, const std::string& falls = Sprite("falls")) {
  return InOrder({ChangePicture(falls, picture), Put(falls, {.x = from.x, .y = from.y, .ang = 0}),
                  Show(falls),
                  Together({Turn(falls, 1.5, 0.5), Fade(falls, 0, 0.5),
                            Animate(falls, Track::Y, {{0.5, from.y + 90, Curve::EASE_IN}})})});
}

// --- The twelve tricks

struct Trick {
  std::string picture;     // of the thing that it takes
  std::string sound;       // the word in the names of its two sounds
  int freed_by = 0;        // the trick without which that thing cannot be taken
  int place_freed_by = 0;  // the same for its place
  Steps play = {};         // once the thing is in its place
  Steps result = {};       // what follows, and stays
  Steps falls = {};        // what is seen of the things that it frees
  Step stirs;              // at a click on its place
};

Trick TapMeltsIce() {
  const std::string water = Sprite("water"), ice = Sprite("ice"), steam = Sprite("steam");
  return {.picture = "tap",
          .sound = "tap",
          .play = {Wait(0.3), Scale(water, 1, 0.2), Put(steam, {.y = 434, .scale = 1.2}),
                   Together({Fade(steam, 1, 0.8), Scale(water, {1, 2}, 1.2), Scale(ice, {1.1, 0.15}, 1.2)}),
                   Meanwhile({Fade(water, 0, 0.3), Fade(steam, 0, 0.8)})},
          .result = {Show(Used(1)), Together({Fade(ice, 0, 0.3), Fade(Sprite("puddle"), 1, 0.3)})},
          .stirs = InOrder({Fade(steam, 0.9, 0.15), Fade(steam, 0, 0.6)})};
}

Trick PressBreaksBox() {
  const std::string ram = Sprite("ram");
  return {.picture = "box",
          .sound = "wood_box",
          .freed_by = 1,
          .play = {Move(ram, {440, 370}, 0.5), Shake(Used(2), 2, 0.3),
                   Together({Move(ram, {440, 392}, 0.15), Scale(Used(2), {1, 0.36}, 0.15)}), Hide(Used(2))},
          .result = {Put(ram, {.y = 392}), Show(Sprite("splinters"))},
          .falls = {Fall("knife", {410, 450}), Fall("lighter", {470, 450}, Sprite("falls2"))},
          .stirs = Shake(ram, 3)};
}

Trick KnifeSlitsHam() {
  return {.picture = "knife",
          .sound = "knife",
          .freed_by = 2,
          .play = {Move(Used(3), {330, 200}, 0.5), Fade(Used(3), 0, 0.15)},
          .result = {ChangePicture(Sprite("ham"), "ham-slit")},
          .falls = {Fall("pig", {290, 170})},
          .stirs = Shake(Sprite("ham"), 4)};
}

Trick LighterLightsCorner() {
  return {.picture = "lighter",
          .sound = "lighter",
          .freed_by = 2,
          .play = {Move(Used(4), {842, 148}, 0.4), Meanwhile({Fade(Used(4), 0, 0.5)})},
          .result = {Together({Fade("obj_butcherstore_lit", 1, 0.5), Fade(Sprite("dark"), 0, 1.2)})},
          .stirs = Shake(Sprite("lantern"), 3)};
}

Trick PigOpensTill() {
  const std::string drawer = Sprite("drawer");
  return {.picture = "pig",
          .sound = "stat",
          .freed_by = 3,
          .play = {Shake(Used(5), 2)},
          .result = {Show(Used(5)), ChangePicture(drawer, "drawer"), Move(drawer, {602, 545}, 0.2),
                     Show(Sprite("drawer_top"))},
          .stirs = Shake(drawer, 3)};
}

Trick CorkscrewOpensJar() {
  const std::string cork = Sprite("cork");
  return {.picture = "corkscrew",
          .sound = "screw",
          .freed_by = 4,
          .play = {Repeat(2, {Scale(Used(6), {-1, 1}, 0.25), Scale(Used(6), 1, 0.25)}),
                   Together({Move(Used(6), {760, 334}, 0.2), Move(cork, {760, 366}, 0.2)}),
                   Meanwhile({Fade(Used(6), 0, 0.3)})},
          .result = {Fade(cork, 0, 0.3)},
          .stirs = Shake(cork, 2)};
}

Trick TongsFishInBrine() {
  const std::string tongs = Used(7);
  return {.picture = "tongs",
          .sound = "tong",
          .freed_by = 5,
          .place_freed_by = 6,
          .play = {Move(tongs, {760, 448}, 0.5),
                   Together({Move(tongs, {760, 338}, 0.5), Move(Sprite("brined_key"), {758, 390}, 0.5),
                             Move(Sprite("brined_part"), {762, 384}, 0.5)}),
                   Meanwhile({Fade(tongs, 0, 0.3)})},
          .result = {Together({Fade(Sprite("brined_key"), 0, 0.3), Fade(Sprite("brined_part"), 0, 0.3)})},
          .stirs = Shake(Sprite("pickles"), 2)};
}

Trick HornMendsSkull() {
  const Step rattles = Shake(Sprite("skull"), 3);
  return {.picture = "horn",
          .sound = "horn",
          .freed_by = 4,
          .place_freed_by = 4,
          .play = {rattles},
          .result = {Show(Used(8))},
          .falls = {Fall("button", {944, 80}), Fall("part2", {954, 120}, Sprite("falls2"))},
          .stirs = rattles};
}

Trick KeyOpensSafe() {
  return {.picture = "key",
          .sound = "key",
          .freed_by = 7,
          .play = {Turn(Used(9), 1.5, 0.6), Fade(Used(9), 0, 0.2)},
          .result = {Scale(Sprite("door"), {-0.4, 1}, 0.7)},
          .stirs = Shake(Sprite("door"), 2)};
}

Trick ButtonTunesRadio() {
  const std::string radio = Sprite("radio");
  return {.picture = "button",
          .sound = "button",
          .freed_by = 8,
          .place_freed_by = 4,
          .play = {Turn(Used(10), 2, 0.5), Shake(radio, 3, 0.6)},
          .result = {Show(Used(10))},
          .falls = {Fall("part3", {860, 300})},
          .stirs = Shake(radio, 2)};
}

Trick WeightTipsScales() {
  const std::string right_pan = "obj_butcherstore_right_pan";
  return {.picture = "weight",
          .sound = "weight",
          .freed_by = 9,
          .result = {Show(Used(11)),
                     Together({Turn(Sprite("beam"), 0.28, 0.7), Move(right_pan, {846, 288}, 0.7),
                               Move(Sprite("left_pan"), {734, 256}, 0.7)}),
                     Hide(Sprite("held"))},
          .falls = {Fall("part4", {736, 330})},
          .stirs = Shake(right_pan, 3)};
}

Trick ChartSwingsAside() {
  const std::string frame = "obj_butcherstore_frame";
  return {.picture = "chart",
          .sound = "picture",
          .play = {Wait(0.5), Turn(frame, 1.15, 1)},
          .stirs = Shake(frame, 2)};
}

// In the order of the list.
std::vector<Trick> Tricks() {
  return {TapMeltsIce(),  PressBreaksBox(),    KnifeSlitsHam(),    LighterLightsCorner(),
          PigOpensTill(), CorkscrewOpensJar(), TongsFishInBrine(), HornMendsSkull(),
          KeyOpensSafe(), ButtonTunesRadio(),  WeightTipsScales(), ChartSwingsAside()};
}

constexpr int PART_FREED_BY[PARTS] = {7, 8, 10, 11};

// --- Finding and using

// What only that trick frees lies in the shop from then on.
Steps Free(int trick, const std::vector<Trick>& tricks) {
  Steps free;
  for (int task = 1; task < CHART; ++task) {
    if (tricks[task - 1].freed_by == trick) free.push_back(Show(Sprite(Obj(task))));
  }
  for (int part = 1; part <= PARTS; ++part) {
    if (PART_FREED_BY[part - 1] == trick) free.push_back(Show(Sprite(Part(part))));
  }
  return free;
}

// Its picture takes the place of its outline in the list.
Handling Find(const std::string& thing, const std::string& picture, int freed_by) {
  const std::string listed = Sprite("taskpanel_" + thing);
  return {.name = "find_" + thing,
          .object = Sprite(thing),
          .behind = freed_by ? Names{UseOf(freed_by)} : Names{},
          .lasting = {ChangePicture(listed, picture)},
          .after = {Meanwhile({Flare(listed)})},
          .hidden = true};
}

std::vector<Handling> Finds(int task, const Trick& trick) {
  if (task != CHART) return {Find(Obj(task), trick.picture, trick.freed_by)};
  std::vector<Handling> parts;
  for (int part = 1; part <= PARTS; ++part)
    parts.push_back(Find(Part(part), "part" + std::to_string(part), PART_FREED_BY[part - 1]));
  return parts;
}

Handling Perform(int task, const Trick& trick, Names behind) {
  const std::string listed = Sprite("taskpanel_" + Obj(task));
  if (trick.place_freed_by) behind.push_back(UseOf(trick.place_freed_by));
  return {
      .name = UseOf(task),
      .object = listed,
      .onto = PlaceOf(task),
      .behind = behind,
      .play = {PlaySound("aud_use_" + trick.sound + "_ho_butcherstore"), Hide(listed),
               Fade(Used(task), 1, 0.2), InOrder(trick.play), InOrder(trick.result), Together(trick.falls)},
      .lasting = trick.result};
}

// A place answers long before its thing is found.
Remark Stir(int task, const Trick& trick) {
  const Condition free =
      trick.place_freed_by ? Handled("butcherstore", UseOf(trick.place_freed_by)) : Always();
  return {.object = PlaceOf(task),
          .when = {free, Not(Handled("butcherstore", UseOf(task)))},
          .play = {Say("bbt_butcherstore_use"), PlaySound("aud_hh_use_" + trick.sound + "_ho_butcherstore"),
                   trick.stirs}};
}

// Whatever is carried over the places, the pointer gives none of them away.
struct BareWhileCarrying {
  void Install(Place& place) const {
    Level& level = place.level;
    for (int task = 1; task <= CHART; ++task) {
      const std::string listed = Sprite("taskpanel_" + Obj(task));
      level.scene.Bind(listed, On::DRAG, [&level, move = level.scene.GetBinding(listed, On::DRAG).action] {
        move();
        level.SetCursor("CURSOR_DEFAULT");
      });
    }
  }
};

}  // namespace

Rows level3::ButcherStore() {
  Rows rows = {Exit{"rm_oldstreet"}, Look{{Sway(Sprite("flame"), Track::SCALE, {1, 1}, {0.9, 1.12}, 0.7),
                                           Sway(Sprite("glow"), Track::ALPHA, 0.8, 1, 1.3),
                                           Sway(Sprite("ham"), Track::ANGLE, -0.02, 0.02, 4)}}};
  Seek seek{
      .tasks = {}, .list = {.pictures = true, .at_once = AT_ONCE, .shrinks = 0}, .reward = "chophammer"};
  std::vector<Trick> tricks = Tricks();
  for (int task = 1; task <= CHART; ++task) tricks[task - 1].result.push_back(Together(Free(task, tricks)));
  int task = 0;
  for (const Trick& trick : tricks) {
    Names finds;
    for (const Handling& find : Finds(++task, trick)) {
      seek.handlings.push_back(find);
      finds.push_back(find.name);
    }
    seek.handlings.push_back(Perform(task, trick, finds));
    seek.tasks.push_back({.name = Obj(task), .object = NONE, .behind = {UseOf(task)}});
    rows.insert(rows.end(), {Stir(task, trick), FirmCursor{PlaceOf(task), "CURSOR_USE"},
                             FirmCursor{seek.handlings.back().object, "CURSOR_GET"}});
  }
  rows.insert(rows.end(), {seek, BareWhileCarrying()});
  return rows;
}
