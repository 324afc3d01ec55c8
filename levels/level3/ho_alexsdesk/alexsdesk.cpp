// Alex's desk, once the thorns are cut: twelve things among his drafts and notes. Its paperweight is the chapel's
// missing bell.
#include "game/content/misuse.h"
#include "game/content/seek.h"
#include "game/level.h"
#include "game/names.h"
#include "game/player/progress.h"
#include "levels/level3/level3.h"

namespace {

// --- The notes

constexpr int NOTES = 7;
constexpr double NOTE_SECONDS = 0.3;

constexpr Numbered Sticker{"spr_alexsdesk_sticker_"};

Lid Sheet(int number) {
  const std::string name = "note" + std::to_string(number), view = "obj_alexsdesk_" + name;
  const std::string button = "obj_alexsdesk_close_hnt";
  const auto grow = [&](double to) {
    return Together({Scale(view, to, NOTE_SECONDS), Fade(view, to, NOTE_SECONDS),
                     Fade(Sticker(number), 1 - to, NOTE_SECONDS), Fade(button, to, NOTE_SECONDS),
                     Fade("spr_alexsdesk_dark", to, NOTE_SECONDS)});
  };
  return {.name = name,
          .object = Sticker(number),
          .shut_by = {button, Sticker(number) + "_big"},
          .opens = {grow(1), Enable(view)},
          .shuts = {Disable(view), grow(0)},
          .covers = true};
}

Lid LastSheet() {
  Lid note = Sheet(NOTES);
  note.behind = {"use_crystal"};
  note.needs = Not(Found("alexsdesk", "obj12"));
  note.opens.insert(note.opens.begin(), Show("spr_alexsdesk_obj12"));
  return note;
}

// It is read only once.
struct LastSheetIsPutAway {
  void Install(Place& place) const {
    place.Watch({Found("alexsdesk", "obj12"), Not(IsOpen("alexsdesk", "note7"))},
                [&level = place.level](bool read) {
                  if (read) level.stage.Apply({Delete(Sticker(NOTES))});
                });
  }
};

// --- What has to be opened

Handling MaskOpensBox() {
  const std::string mask = "spr_alexsdesk_obj_amulet", lid = "obj_alexsdesk_lid";
  const Step opens = InOrder({Scale(lid, {1, 0}, 0.4, Curve::EASE_IN), Hide(lid),
                              Scale("spr_alexsdesk_mirror", 1, 0.3, Curve::EASE_OUT)});
  return {
      .name = "use_amulet",
      .object = mask,
      .onto = "obj_alexsdesk_obj_amulet_use",
      .play = {PlaySound("aud_use_detal_ho_alexdesk"), Hide(mask), Fade("spr_alexsdesk_mask", 1, 0.2),
               Wait(0.4), opens},
      .lasting = {Hide(lid), Scale("spr_alexsdesk_mirror", 1, 0)},
      .wrong = {Say("bbt_alexsdesk_use_amulet"), PlaySound("aud_hh_use_detal_ho_alexdesk"), Shake(lid, 3)}};
}

Handling KeyOpensChapel() {
  const std::string key = "spr_alexsdesk_obj_key", turning = "spr_alexsdesk_turning";
  const std::string door = "spr_alexsdesk_door";
  const Step opens = Scale(door, {-0.45, 1}, 0.6);
  return {.name = "use_key",
          .object = key,
          .onto = "obj_alexsdesk_obj_key_use",
          .play = {PlaySound("aud_use_key_ho_alexdesk"), Hide(key), Show(turning), Turn(turning, 1.5, 0.6),
                   Fade(turning, 0, 0.2), opens},
          .lasting = {opens},
          .wrong = {Say("bbt_alexsdesk_use_key"), PlaySound("aud_hh_use_key_ho_alexdesk"), Shake(door, 2)}};
}

Handling EyeOpensSkull() {
  const std::string crystal = "spr_alexsdesk_obj_crystal", jaw = "spr_alexsdesk_jaw", note = Sticker(NOTES);
  const Step opens = InOrder({Fade("spr_alexsdesk_eye", 1, 0.3), Move("spr_alexsdesk_skull", {804, 144}, 0.4),
                              Together({Move(note, {800, 296}, 0.6), Scale(note, 1, 0.6)})});
  return {.name = "use_crystal",
          .object = crystal,
          .onto = "obj_alexsdesk_obj_crystal_use",
          .behind = {"use_key"},
          .play = {PlaySound("aud_use_eye_ho_alexdesk"), Hide(crystal), opens},
          .lasting = {opens},
          .wrong = {Say("bbt_alexsdesk_use_amulet"), PlaySound("aud_hh_use_eye_ho_alexdesk"), Shake(jaw, 3)}};
}

}  // namespace

Rows level3::AlexsDesk() {
  const Condition is_first_visit([](Level& level) { return !level.progress.IsEventStart("win_alexsdesk"); });
  Rows rows = {
      Exit{"rm_nearchapel"},
      Look{{Sway("spr_alexsdesk_tendril1", Track::ANGLE, -0.04, 0.06, 5),
            Sway("spr_alexsdesk_tendril2", Track::ANGLE, 0.05, -0.05, 6.5)}},
      Visit{{If(is_first_visit, {Say("bbt_alexsdesk_start")})}},
      Seek{.tasks = {{"obj1"},
                     {"obj2"},
                     {"obj3"},
                     {"obj4"},
                     {"obj5"},
                     {"obj6"},
                     {"obj7"},
                     {"obj8"},
                     {.name = "obj9", .behind = {"note2"}},
                     {.name = "obj10", .behind = {"note3"}},
                     {.name = "obj11", .behind = {"use_amulet"}},
                     {.name = "obj12", .behind = {"use_crystal", "note7"}, .by_itself = true}},
           .handlings = {MaskOpensBox(), KeyOpensChapel(), EyeOpensSkull()},
           .lids = {Sheet(1), Sheet(2), Sheet(3), Sheet(4), Sheet(5), Sheet(6), LastSheet()},
           .reward = "bell"},
      LastSheetIsPutAway{},
      ThinkOf({"bell", "matches", "drafts"}),
  };
  for (int note = 1; note <= NOTES; ++note) {
    rows.push_back(FirmCursor{Sticker(note), "CURSOR_LOUPE"});
    rows.push_back(FirmCursor{Sticker(note) + "_big", "CURSOR_DOWN"});
  }
  return rows;
}
