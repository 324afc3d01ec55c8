// The way through the hospital's corridors. The meter is Kayla's nerve: a trap that takes the last of it, or giving up,
// is the chapter's worst ending.
#include <algorithm>
#include <functional>
#include <numbers>

#include "engine/engine.h"
#include "game/content/director.h"
#include "game/content/files.h"
#include "game/content/fittings.h"
#include "game/content/gestures.h"
#include "game/content/misuse.h"
#include "game/content/puzzle.h"
#include "game/interface/controls/fades.h"
#include "game/level.h"
#include "game/player/progress.h"
#include "game/replay.h"
#include "game/story.h"
#include "levels/level2/level2.h"
#include "levels/level2/mg_corridors/frights.h"

namespace {

using namespace level2;

constexpr int SEGMENTS = 10, FOR_A_DEAD_FRIEND = 2;
constexpr int DIED = 1, CAME_THROUGH = 2;
constexpr double FADE_SECONDS = 0.3, SHEET_SECONDS = 0.5;

constexpr const char *BLACK = "spr_corridors_black", *KIT = "spr_corridors_kit";
constexpr const char *SHEET = "obj_corridors_hint", *SHEET_CLOSE = "obj_corridors_hint_close";
constexpr const char *MARKS = "obj_corridors_hint_marks", *WAY_BACK = "obj_corridors_prev_corridor";
constexpr const char* WAY_OUT = "grm_corridors_nearhospital";

constexpr struct {
  Way way;
  const char *name, *cursor;
} DOORS[] = {{Way::LEFT, "left", "CURSOR_LEFT"},
             {Way::FORWARD, "forward", "CURSOR_UP"},
             {Way::RIGHT, "right", "CURSOR_RIGHT"}};

// No two places look alike: each ward has things of its own, and the dead ends of a wing are closed in different ways.
constexpr int WARDS_IN_A_WING = 3;
struct Wing {
  const char* picture;
  Colour doors;
  const char* hangs;  // on the wall at the right
};
constexpr Wing WINGS[] = {{"back", {0.55, 0.78, 0.95}, "coat"},
                          {"back-children", {1, 0.6, 0.42}, "sun"},
                          {"back-basement", {0.58, 0.62, 0.48}, "wheel"},
                          {"back-theatres", {1, 1, 1}, "receivers"}};
constexpr const char* DEAD_ENDS[] = {"dead_end-doors",  "dead_end-window", "dead_end-lockers",
                                     "dead_end-stairs", "dead_end",        "dead_end-basins"};
constexpr const char* CLUTTER[] = {"wheelchair", "trolley", "drip"};

const Wing& WingOf(const Spot& spot) {
  const int ward = std::stoi(std::string(spot.name));
  return WINGS[(ward - 1) / WARDS_IN_A_WING];
}

// The dead ends are counted from 0, and differ by their number.
std::size_t NumberOf(const Spot& dead_end) {
  return std::size_t(std::count_if(Spots().data(), &dead_end, std::mem_fn(&Spot::IsDeadEnd)));
}
const char* ClutterAt(const Spot& dead_end) { return CLUTTER[NumberOf(dead_end) % std::size(CLUTTER)]; }

// "visited", or "seen" once what waited there has been met.
void Remember(Value& state, const Spot& spot, const char* what) {
  state["forks"][std::string(spot.name)][what] = true;
}
bool Remembers(const Value& state, const Spot& spot, const char* what) {
  return Read(state["forks"].value(std::string(spot.name), Value()), what, false);
}

Condition IsLost() { return WasNoted("win_corridors", "lost"); }

// Whoever is only just coming in is at the start.
Condition IsAt(const std::function<bool(const Spot&)>& test) {
  return Condition([test](Level& level) {
    return test(SpotCalled(level.progress.Saved("win_corridors", "current_fork", std::string(MAZE_START))));
  });
}

// Whoever has died is missing from the meter.
Value AtTheStart(Level& level) {
  const int dead = !JacobLives()(level) + !NoahLives()(level);
  Value state = {{"current_fork", MAZE_START},
                 {"current_segment", SEGMENTS - FOR_A_DEAD_FRIEND * dead},
                 {"forks", EmptyRecord()},
                 {"lost", false}};
  Remember(state, SpotCalled(MAZE_START), "visited");
  return state;
}

Step Record(int result) {
  return Do([result](Level& level) {
    level.progress.Entry("win_corridors").update({{"lost", false}, {"state", {{"result", result}}}});
  });
}

class Maze : public Puzzle {
 public:
  explicit Maze(Place& place)
      : Puzzle(place, {.needs = Not(IsLost()), .play = {Record(CAME_THROUGH)}, .saved_as = BY_FIELDS}),
        subscriptions_(level.engine.messages) {
    for (const auto& door : DOORS) {
      const std::string area = std::string("obj_corridors_") + door.name + "_clk";
      BindHover(level, area, std::string("spr_corridors_") + door.name + "_add", door.cursor);
      Clickable(
          area, [this, &door] { Enter(*Behind(Now(), door.way)); },
          [this, &door] { return Behind(Now(), door.way); });
    }
    BindHover(level, WAY_BACK, "spr_corridors_prev_corridor_focus", "CURSOR_DOWN");
    Clickable(
        WAY_BACK, [this] { Enter(SpotCalled(Now().previous)); }, [this] { return Now().name != MAZE_START; });
    Clickable(
        KIT, [this] { GetKit(); }, [this] { return HasKit(); }, "CURSOR_GET");
    BindHover(level, SHEET, "", "CURSOR_LOUPE");
    OnPress(SHEET, [this] { ShowSheet(true); });
    BindHover(level, SHEET_CLOSE, "", "CURSOR_HAND");
    OnPress(SHEET_CLOSE, [this] { ShowSheet(false); });
    place.OnBackKey(Condition([this](Level&) { return scene.Get(SHEET_CLOSE).input; }),
                    [this] { ShowSheet(false); });
    subscriptions_.On("Command_Interface_UpdateTextures", [this](const Value&) { UpdateScreenLayout(); });

    for (const Spot& spot : Spots()) place.Mention({Frighten(spot), Woken()});
    WhenThere([this] { return emptied_ != nullptr; },
              [this] {
                const Spot& spot = *std::exchange(emptied_, nullptr);
                if (Remembers(State(), spot, "visited"))
                  MakeMove(AfterMeeting(spot, 1));  // or else it was reset
              });
    WhenThere([this] { return Now().HasTrap(); }, [this] { SpringTrap(); });
    WhenThere([this] { return Now().HasScare() && !Remembers(State(), Now(), "seen"); }, [this] { Scare(); });
    WhenThere([this] { return Now().fright == Fright::CREATURE && has_arrived_; },
              [this] {
                has_arrived_ = false;
                level.stage.PlayBeside({Frighten(Now())});
              });
    WhenThere([this] { return State()["forks"].empty(); },
              [=, this] {
                MakeMove(AtTheStart(level), {Do(ExpectTheWorst), Tell("bbt_first_opn_mg_corridors")});
              });
  }

 private:
  // --- The state. It has no forks before somebody has arrived.

  Value Start() const override {
    Value state = AtTheStart(level);
    state["forks"] = EmptyRecord();
    return state;
  }
  Value Solution() const override {
    Value state = Start();
    state["current_fork"] = MAZE_EXIT;
    return state;
  }
  bool IsSolved() const override { return Now().name == MAZE_EXIT; }

  const Spot& Now() const { return SpotCalled(Read(State(), "current_fork", "")); }
  bool HasKit() const { return Now().fright == Fright::KIT && !Remembers(State(), Now(), "seen"); }
  int Meter() const { return State()["current_segment"]; }

  Value Changed(const Value& fields) const {
    Value next = State();
    next.update(fields);
    return next;
  }

  // What waited here has been met, and has moved the meter.
  Value AfterMeeting(const Spot& spot, int segments) const {
    Value next = Changed({{"current_segment", Meter() + segments}});
    Remember(next, spot, "seen");
    return next;
  }

  // --- Moves

  void WhenThere(Test test, Action begin) {
    place.WhenDue(Condition([this, test](Level&) { return IsInPlay() && test(); }), std::move(begin));
  }

  void Enter(const Spot& spot) {
    Value next = Changed({{"current_fork", spot.name}});
    Remember(next, spot, "visited");
    has_arrived_ = true;
    // Another wing is decoded while the view goes dark.
    if (spot.name != MAZE_EXIT) level.engine.pictures.Request(PicturePath(level, KIT, WingOf(spot).picture));
    MakeMove(next, {PlaySound("aud_steps_corridors"), Fade(BLACK, 1, FADE_SECONDS),
                    Hide("spr_corridors_creature")});
  }

  // It helps when it has gone, wherever the player is by then.
  void GetKit() {
    if (scene.IsAnimated(KIT, Track::ALPHA)) return;
    level.stage.PlayBeside({PlaySound("aud_kit_corridors"), Meanwhile({Fade(KIT, 0, 0.5)}), Wait(0.5)},
                           [this, &spot = Now()] {
                             emptied_ = &spot;
                             level.director.Refresh();
                           });
  }
  void Scare() { MakeMove(AfterMeeting(Now(), -1), {Wait(FADE_SECONDS), Frighten(Now())}); }

  // The thought comes when the corridor is seen again.
  static Step Woken() { return Meanwhile({Wait(FADE_SECONDS), TellAnyOf("bbt_corridors_after_died", 2)}); }

  void SpringTrap() {
    Value next = AfterMeeting(Now(), -1);
    const int left = Meter() - 1;
    next.update(left <= 0 ? Value{{"lost", true}} : Value{{"current_fork", MAZE_START}});
    MakeMove(next, {Wait(FADE_SECONDS), Frighten(Now()), Do([=, this](Level&) { DrawMeter(left); }),
                    left <= 0 ? InOrder({}) : InOrder({Fade(BLACK, 1, 0.5), Woken()})});
  }

  void Reset() override { MakeMove(Start(), {Fade(BLACK, 1, FADE_SECONDS), PlaceSheet(false, 0)}); }
  void Skip() override { MakeMove(Changed({{"lost", true}})); }

  // --- What is seen

  void Draw() override {
    if (IsSolved()) return level.stage.Apply({Show(BLACK)});
    DrawView(Now());
    DrawMeter(Meter());
    DrawMap();
    level.stage.Apply({PutTrapsBack()});
    const Step in_sight = Fade(BLACK, 0, FADE_SECONDS);
    place.IsShown() ? level.stage.PlayBeside({in_sight}) : level.stage.Apply({in_sight});
  }

  void DrawView(const Spot& spot) {
    for (const auto& door : DOORS) {
      scene.Set(std::string("obj_corridors_") + door.name + "_add",
                {.visible = Behind(spot, door.way) != nullptr});
    }
    Replace("spr_corridors_back", WingOf(spot).picture);
    scene.Set("spr_corridors_forward", {.colour = WingOf(spot).doors});
    scene.Set("obj_corridors_dead_end", {.visible = spot.IsDeadEnd()});
    scene.Set("obj_corridors_fork", {.visible = !spot.IsDeadEnd()});
    spot.IsDeadEnd() ? DrawDeadEnd(spot) : DrawWard(std::string(spot.name));
    scene.Set("spr_corridors_exit_sign", {.visible = spot.name == SpotCalled(MAZE_EXIT).previous});
    scene.StopAnimation(KIT, Track::ALPHA);
    scene.Set(KIT, {.alp = HasKit()});
  }

  void DrawWard(const std::string& ward) {
    scene.Set("txt_corridors_ward", {.text = "txt_corridors_ward_" + ward});
    Replace("spr_corridors_ward", "wards/" + ward);
  }

  void DrawDeadEnd(const Spot& spot) {
    const std::size_t number = NumberOf(spot);
    Replace("spr_corridors_dead_end", DEAD_ENDS[number % std::size(DEAD_ENDS)]);
    scene.Set("spr_corridors_clutter", {.x = number % 2 ? 310 : 714,
                                        .scale_x = number % 2 ? 1 : -1,
                                        .picture = PicturePath(level, KIT, ClutterAt(spot))});
  }

  // The pictures of the places left behind would add up to several rooms.
  void Replace(const std::string& object, const std::string& picture) {
    const std::string before = scene.Get(object).picture, path = PicturePath(level, KIT, picture);
    if (path == before) return;
    scene.Set(object, {.picture = path});
    level.engine.pictures.Unload(before);
  }

  void DrawMeter(int meter) {
    for (int segment = 1; segment <= SEGMENTS; ++segment) {
      scene.Set("spr_corridors_segment_" + std::to_string(segment), {.visible = segment <= meter});
    }
    const int stage = meter > 7 ? 1 : meter > 3 ? 2 : 3;
    scene.Set("spr_corridors_stage", {.picture = PicturePath(level, KIT, "stage-" + std::to_string(stage))});
  }

  void DrawMap() {
    scene.Create(MARKS, Kind::GROUP, SHEET);
    for (const Spot& spot : Spots()) {
      if (!Remembers(State(), spot, "visited")) continue;
      const Vec from = spot.previous.empty() ? spot.on_map - Vec{30, 0} : SpotCalled(spot.previous).on_map;
      // On along the corridor that it leaves, then round the corner.
      const Vec corner = spot.heading % 2 ? Vec{spot.on_map.x, from.y} : Vec{from.x, spot.on_map.y};
      DrawCorridor(std::string(spot.name) + "_a", from, corner);
      DrawCorridor(std::string(spot.name) + "_b", corner, spot.on_map);
      if (!spot.IsDeadEnd()) NumberWard(std::string(spot.name), spot.on_map);
      if (spot.HasTrap() && Remembers(State(), spot, "seen"))
        scene.Set(Mark("trap_" + std::string(spot.name), "trap", spot.on_map), {.z = 1});
    }
    scene.Set(Mark("arrow", "arrow", Now().on_map), {.z = 2, .ang = Now().heading * std::numbers::pi / 2});
  }

  void DrawCorridor(const std::string& name, Vec from, Vec to) {
    constexpr double PICTURE_SIZE = 8, WIDTH = 13;
    scene.Set(Mark("fork_" + name, "line", (from + to) * 0.5),
              {.scale_x = (std::abs(to.x - from.x) + WIDTH) / PICTURE_SIZE,
               .scale_y = (std::abs(to.y - from.y) + WIDTH) / PICTURE_SIZE});
  }

  void NumberWard(const std::string& ward, Vec at) {
    const std::string number = "txt_corridors_hint_ward_" + ward;
    scene.Create(number, Kind::TEXT, MARKS);
    scene.Set(number, {.x = at.x, .y = at.y, .z = 1, .literal = ward, .font = "DejaVu Sans", .size = 11});
  }

  std::string Mark(const std::string& name, const std::string& picture, Vec at) {
    const std::string mark = "spr_corridors_hint_" + name;
    scene.Create(mark, Kind::PICTURE, MARKS);
    scene.Set(mark, {.x = at.x, .y = at.y, .picture = PicturePath(level, KIT, picture)});
    return mark;
  }

  // --- The plan in Kayla's hand, and the edges of the window

  Step PlaceSheet(bool open, double seconds) const {
    const Vec parked{-level.engine.Margin(), 700};
    return Together({Move(SHEET, open ? Vec{520, 352} : parked, seconds),
                     Turn(SHEET, open ? 0 : 0.44, seconds), Put(SHEET_CLOSE, {.input = open})});
  }

  void ShowSheet(bool open) {
    level.stage.Play(
        {PlaySound(open ? "aud_paper_open" : "aud_paper_close"), PlaceSheet(open, SHEET_SECONDS)});
  }

  void UpdateScreenLayout() {
    level.stage.Apply({PlaceSheet(scene.Get(SHEET_CLOSE).input, 0)});
    if (level.progress.IsReplay())
      scene.Set(WAY_OUT, {.x = level.engine.IsFullyWide() ? 1000 : 826, .y = 55, .z = 150});
  }

  void PreOpen() override {
    has_arrived_ = true;
    scene.Set(SHEET_CLOSE, {.input = false});
    UpdateScreenLayout();
    Draw();
    // Before the first arrival the state is as old as the chapter, and does not know who lives.
    if (State()["forks"].empty()) DrawMeter(AtTheStart(level)["current_segment"]);
  }

  Subscriptions subscriptions_;
  bool has_arrived_ = false;       // and no creature has crossed since
  const Spot* emptied_ = nullptr;  // its kit has just been taken
};

// The next one goes on at the start, where nothing is said any more.
void GiveUpReplay(Level& level) {
  level.progress.Entry("win_corridors").update(AtTheStart(level));
  LeaveReplay(level);
}

// Each ward has things of its own, and each wing something that hangs on the wall.
Rows Sights() {
  const Condition at_dead_end = IsAt(&Spot::IsDeadEnd);
  Rows rows = {ThinkOf("spr_corridors_phone", "corridors_phone", Not(at_dead_end)),
               ThinkOf("spr_corridors_dead_end", "corridors_dead_end", at_dead_end),
               ThinkOf({"board", "radiator"})};
  for (const char* thing : CLUTTER) {
    rows.push_back(
        ThinkOf("spr_corridors_clutter", std::string("corridors_") + thing,
                IsAt([=](const Spot& spot) { return spot.IsDeadEnd() && ClutterAt(spot) == thing; })));
  }
  const Condition somebody_died = Any({JacobDied(), NoahDied()});
  rows.push_back(ThinkOf("obj_corridors_scale", "corridors_pulse", Not(somebody_died)));
  rows.push_back(ThinkOf("obj_corridors_scale", "corridors_nerve", somebody_died));
  for (const Spot& ward : Spots()) {
    if (ward.IsDeadEnd() || ward.name == MAZE_EXIT) continue;
    rows.push_back(ThinkOf("spr_corridors_ward", "corridors_ward_" + std::string(ward.name),
                           IsAt([&ward](const Spot& spot) { return &spot == &ward; })));
  }
  for (const Wing& wing : WINGS) {
    rows.push_back(ThinkOf("obj_corridors_wall", "corridors_" + std::string(wing.hangs),
                           IsAt([&wing](const Spot& spot) { return &WingOf(spot) == &wing; })));
  }
  // Receivers hang on the left, too.
  rows.push_back(ThinkOf("obj_corridors_cords", "corridors_receivers",
                         IsAt([](const Spot& spot) { return &WingOf(spot) == std::end(WINGS) - 1; })));
  return rows;
}

}  // namespace

Rows level2::Corridors() {
  const Condition at_the_start = IsAt([](const Spot& spot) { return spot.name == MAZE_START; });
  return {
      Ambience{"aud_corridors_env"},
      Look{{Sway("spr_corridors_stage", Track::SCALE, 0.94, 1.06, 0.8),
            If(at_the_start, {Hide(WAY_BACK)}, {Show(WAY_BACK)})}},
      Exit{.to = "rm_nearhospital", .needs = Any({at_the_start, InReplay()})},
      Exit{.to = "rm_nearhospital", .gate = NONE},
      Own<Maze>(),
      AtEdge{"obj_corridors_scale", 160},
      Sights(),
      Due{.needs = {IsLost(), InReplay()}, .play = {Do(GiveUpReplay)}},
      Ending{.needs = IsLost(),
             .outcomes = {{1,
                           {},
                           {PlayFilm("vid_corridors_finalstory2_1",
                                     {{"aud_finalstory2_1"}, "aud_finalstory2_1_voc"})}}},
             .after = {Record(DIED), SetDone("win_corridors")},
             .optional = true},
      Due{.needs = {"win_corridors", Not("see_finalstory2")}, .play = {GoTo("rm_inhospital")}},
  };
}
