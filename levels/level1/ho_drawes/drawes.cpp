// The medicine cabinet in the kitchen's locker. Twelve things, shown six at a time, lie in and behind its sliding
// cases; whoever finds them all has the saltpetre.
#include "game/content/misuse.h"
#include "game/level.h"
#include "game/player/progress.h"
#include "levels/level1/ho_drawes/cabinet.h"
#include "levels/level1/level1.h"

using level1::Cabinet;
using level1::CabinetIs;
using enum Cabinet::Column;

namespace {

// The list shows this many things and OffersSomething looks at as many, so both speak of the same
// ones.
constexpr int AT_ONCE = 6;

// --- Where things lie

using Reach = std::function<bool(const Cabinet&)>;

bool Outside(const Cabinet&) { return true; }
// std::bind copies the column into the result and leaves the cabinet open as its argument, so a
// Reach stays good after this call has returned.
Reach OnCase(Cabinet::Column column) { return std::bind(&Cabinet::Shows, std::placeholders::_1, column); }
Reach OnTop(Cabinet::Column column) { return std::bind(&Cabinet::ShowsTop, std::placeholders::_1, column); }
Reach BelowCase(Cabinet::Column column) {
  return [column](const Cabinet& cabinet) { return cabinet.Shows(column) && cabinet.up[column]; };
}
Reach BehindDoor(Cabinet::Column column) {
  return std::bind(&Cabinet::ShowsBehindDoor, std::placeholders::_1, column);
}

// The key lies at the right, and its lock at the left.
bool KeyAndLock(const Cabinet& cabinet) { return cabinet.ShowsBehindDoor(RIGHT) && cabinet.Shows(LEFT); }

// `reach` tells with which cabinets the player can get at the thing, and `behind` names what has
// to be opened first.
struct Thing {
  std::string task;
  Reach reach;
  Names behind = {};
};

// The order counts: OffersSomething takes the first six that are not found yet for the ones that
// are asked for.
std::vector<Thing> Things() {
  return {{"obj1", OnCase(LEFT), {"use_key"}},
          {"obj2", OnTop(RIGHT)},
          {"obj3", OnCase(RIGHT)},
          {"obj4", Outside},
          {"obj5", BehindDoor(RIGHT), {"use_knife"}},
          {"obj6", OnCase(CENTRE)},
          {"obj7", Outside},
          {"obj8", OnTop(LEFT)},
          {"obj9", BehindDoor(CENTRE)},
          {"obj10", OnTop(RIGHT), {"open_pot"}},
          {"obj11", OnCase(RIGHT)},
          {"obj12", BehindDoor(CENTRE)}};
}

std::vector<Task> Tasks() {
  std::vector<Task> tasks;
  for (const Thing& thing : Things())
    tasks.push_back({.name = thing.task, .behind = thing.behind, .needs = CabinetIs(thing.reach)});
  return tasks;
}

// In the list it comes forward before it shrinks away.
struct ComesForward {
  // The callback outlives this call, so it holds the picture's name by value. Things without such
  // a picture in the scene are passed over.
  void Install(Place& place) const {
    for (const Thing& thing : Things()) {
      const std::string picture = "spr_drawes_taskpanel_" + thing.task;
      place.Watch(Found("drawes", thing.task), [&scene = place.level.scene, picture](bool found) {
        if (found && scene.Exists(picture)) scene.Set(picture, {.scale = 1});
      });
    }
  }
};

// One of the things that are asked for could be got further, if the cabinet stood like that.
bool OffersSomething(Level& level, const Cabinet& cabinet) {
  // Found things are skipped and do not count. With only obj4 and obj7 found, the loop tries obj1,
  // obj2, obj3, obj5, obj6 and obj8 and stops before obj9. As long as obj4 is not found every
  // cabinet will do, since it lies outside.
  int asked = 0;
  for (const Thing& thing : Things()) {
    if (Found("drawes", thing.task)(level)) continue;
    // While obj1 is locked its own reach is not enough, because the key has to be brought to the
    // lock. obj5 and obj10 need no such exception: their handlings ask for the same cabinet as the
    // things themselves.
    const bool is_locked = thing.task == "obj1" && !Handled("drawes", "use_key")(level);
    if (is_locked ? KeyAndLock(cabinet) : thing.reach(cabinet)) return true;
    if (++asked == AT_ONCE) break;
  }
  return false;
}

// --- What has to be opened

Handling Unlock() {
  // KeyAndLock wants the left and the right column in view together, which leaves only the centre
  // for the tall case.
  const std::string key = "spr_drawes_key_2", turning = "spr_drawes_turning", lock = "spr_drawes_door_lock";
  return {.name = "use_key",
          .object = key,
          .onto = "obj_drawes_use_key",
          .needs = CabinetIs(KeyAndLock),
          .play = {PlaySound("aud_use_key_ho_drawes"), Hide(key), Show(turning), Turn(turning, 1.5, 0.6),
                   Together({Fade(turning, 0, 0.2), Fade(lock, 0, 0.5)})},
          .lasting = {Hide(lock)},
          .remarks_miss = false,
          .silent = true};
}

Handling CutPouch() {
  const std::string knife = "spr_drawes_knife", cutting = "spr_drawes_cutting", pouch = "spr_drawes_pouch";
  return {.name = "use_knife",
          .object = knife,
          .onto = "obj_drawes_use_knife",
          .needs = CabinetIs(BehindDoor(RIGHT)),
          .play = {PlaySound("aud_use_knife_ho_drawes"), Hide(knife), Show(cutting),
                   Move(cutting, {836, 610}, 0.7), Fade(cutting, 0, 0.2)},
          .lasting = {ChangePicture(pouch, "pouch-cut"), Show("spr_drawes_obj5")},
          .wrong = {Say("bbt_drawes_use_knife"), PlaySound("aud_hh_use_knife_ho_drawes"), Shake(pouch, 3)},
          .remarks_miss = false,
          .silent = true};
}

Handling OpenPot() {
  const std::string lid = "spr_drawes_pot_lid";
  // One step serves the play and the lasting state, so the lid ends in the same place and unseen
  // either way.
  const Step lift = Together({Move(lid, {906, 206}, 0.5), Turn(lid, 0.6, 0.5), Fade(lid, 0, 0.6)});
  return {.name = "open_pot",
          .object = "obj_drawes_pot_open",
          .needs = CabinetIs(OnTop(RIGHT)),
          .play = {PlaySound("aud_clk_greenjar_ho_drawes"), lift},
          .lasting = {lift}};
}

// What is locked away when the search begins.
void NoteHidden(Level& level) {
  // `hidden` refers into the saved entry, so the assignments below go straight into the progress.
  // Both things get an object whose `done` is 0.
  Value& hidden = level.progress.Entry("win_drawes")["unmark"];
  for (const char* task : {"obj1", "obj5"}) hidden[task] = {{"done", 0}};
}

}  // namespace

// The thoughts are tied to the same kind of reach as the tasks. WayTo takes OffersSomething as its
// goal, so the clues lead to a cabinet where the search can go on.
Rows level1::Drawes() {
  return {
      Exit{"rm_oldkitchen"},
      CabinetArrows(),
      Due{.play = {Do(NoteHidden)}},
      ThinkOf({"sealed", "head"}),
      ThinkOf({"cat"}, CabinetIs(OnCase(LEFT))),
      ThinkOf({"cup", "basket"}, CabinetIs(BelowCase(LEFT))),
      ThinkOf({"box", "sacks"}, CabinetIs(OnCase(RIGHT))),
      ComesForward(),
      Seek{.tasks = Tasks(),
           .handlings = {Unlock(), CutPouch(), OpenPot()},
           .clues = WayTo(OffersSomething),
           .list = {.pictures = true, .at_once = AT_ONCE, .picks_on = true},
           .reward = "potassiumnitrate"},
      Look{{Sway("spr_drawes_flame", Track::SCALE, {1, 1}, {0.92, 1.12}, 0.8)}},
  };
}
