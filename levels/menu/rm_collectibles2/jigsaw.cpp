// The picture puzzle: each piece that was found in the chapters waits in its slot until it is laid in its place. One
// piece, the last, lies on the board from the start.
#include "engine/engine.h"
#include "engine/scene/carry.h"
#include "game/game.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/navigation.h"
#include "game/play/items.h"
#include "game/play/notes.h"
#include "game/telling/audio.h"
#include "levels/menu/bonus_room.h"
#include "levels/menu/menu.h"

namespace {

// PIECES counts those to be found; with the one that lies there from the start, 24 fill six
// columns and four rows.
constexpr int PIECES = 23, COLUMNS = 6, SLOTS_A_ROW = 12;
constexpr Vec FIRST_PLACE{242, 150}, CELL{108, 91}, FIRST_SLOT{83, 556}, SLOT{78, 78};
constexpr double IN_SLOT = 0.46;  // of a piece's size

const std::string FOLDER = "assets/levels/menu/rm_collectibles2/";
constexpr const char *BOARD = "obj_collectibles2_puzles", *PICTURE = "obj_collectibles2_page1";
constexpr const char* SET_WALLPAPER = "obj_collectibles2_page1_setscreensaver";

constexpr Numbered Place{"spr_collectibles2_puzles_use_puz_"}, Slot{"spr_collectibles2_puzle_"};
std::string Piece(int piece) { return Slot(piece) + "_puz_" + std::to_string(piece); }

// So that the order of the slots gives no place away.
Vec SlotOf(int piece) {
  // 7 and 23 share no factor, so pieces 1 to 23 get different slots from 0 to 22. Piece 2 gets
  // slot 14, which is row 1, column 2. The second row holds only 11 slots and is shifted by half a
  // slot to sit centred, so the piece lies at x 83 + 78 * 2.5 = 278 and y 634.
  const int slot = piece * 7 % PIECES, row = slot / SLOTS_A_ROW;
  return FIRST_SLOT + Vec{SLOT.x * (slot % SLOTS_A_ROW + row / 2.0), SLOT.y * row};
}

// The records hold the state: "done" for a found piece, "is_used" for one laid in its place. Drop
// and ResetPuzzles change the records and call Changed, which saves them and draws the whole board
// from them again.
class Jigsaw : public BonusRoom {
 public:
  Jigsaw(Level& level, const std::string& name)
      : BonusRoom(level, name, "aud_maintheme_mus", "aud_collectibles_2_env", 0.5) {}

  void Init() override {
    BonusRoom::Init();
    // Goes one beyond PIECES for the piece that lies there from the start. It gets a place, at
    // column 5 and row 3, but no slot, and Draw never touches it.
    for (int piece = 1; piece <= PIECES + 1; ++piece) {
      const int column = (piece - 1) % COLUMNS, row = (piece - 1) / COLUMNS;
      Add(Place(piece), piece, FIRST_PLACE + Vec{CELL.x * column, CELL.y * row});
    }
    for (int piece = 1; piece <= PIECES; ++piece) AddSlot(piece);
    scene.Bind("obj_collectibles2_btn_reset", On::PRESS, [this] { ResetPuzzles(); });
    scene.Bind(SET_WALLPAPER, On::PRESS,
               [this] { OfferPicture(level, "setwallpaper2", FOLDER + "wallpaper", true); });
    scene.Bind(PICTURE, On::PRESS, [this] { level.notes.NoteScale(true, PICTURE); });
    scene.Bind(PICTURE + std::string("_big"), On::PRESS, [this] { level.notes.NoteScale(false, PICTURE); });
  }

  void PreClose() override {
    level.notes.NoteScaleClose(PICTURE);
    level.engine.phone.LogEvent("PuzzleCollected",
                                {{"puzzle_completed_id", level.kx_global["collectibles2"]["count"]}});
  }

 private:
  // Gives a reference, so that Drop and ResetPuzzles write into the player's record itself.
  Value& Record(int piece) {
    return level.kx_global["collectibles2"]["get_collect2_obj_" + std::to_string(piece)];
  }

  void Add(const std::string& object, int piece, Vec at) {
    scene.Create(object, Kind::PICTURE, BOARD);
    scene.Set(object, {.x = at.x, .y = at.y, .picture = FOLDER + "piece-" + std::to_string(piece)});
  }

  void AddSlot(int piece) {
    // The same picture is added twice at one spot: a faint one that stays as the slot, and the one
    // that the player carries.
    Add(Slot(piece), piece, SlotOf(piece));
    scene.Set(Slot(piece), {.scale = IN_SLOT, .alp = 0.55});
    Add(Piece(piece), piece, SlotOf(piece));
    Carry(scene, level.engine.input, Piece(piece),
          {.on_take = [=, this] { Take(piece); }, .on_drop = [=, this] { return Drop(piece); }});
  }

  void Draw() override {
    int found_pieces = 0, placed = 0;
    for (int piece = 1; piece <= PIECES; ++piece) {
      // A piece counts as used only if it was also found, so "is_used" alone shows nothing on the
      // board.
      const bool found = Read(Record(piece), "done", false),
                 used = found && Read(Record(piece), "is_used", false);
      const Vec home = SlotOf(piece);
      scene.Set(Place(piece), {.visible = used});
      scene.Set(Slot(piece), {.colour = found ? Colour{0.6, 0.6, 0.6} : Colour{0, 0, 0}});
      // A scale animation begun by Take or Drop could otherwise go on after the scale is set
      // below.
      scene.StopAnimation(Piece(piece), Track::SCALE);
      scene.Set(
          Piece(piece),
          {.x = home.x, .y = home.y, .scale = IN_SLOT, .visible = found && !used, .input = found && !used});
      found_pieces += found;
      placed += used;
    }
    // Only when all 23 are placed does the whole picture appear and take presses; the wallpaper
    // button also needs a platform other than "mac".
    const bool whole = placed == PIECES, on_desktop = whole && level.engine.device.platform != "mac";
    scene.Set(PICTURE, {.visible = whole, .input = whole});
    scene.Set(SET_WALLPAPER, {.visible = on_desktop, .input = on_desktop});
    // The hint goes once every piece is found, even if some are not yet placed.
    scene.Set("txt_collectibles2_where", {.visible = found_pieces < PIECES});
  }

  void Take(int piece) {
    level.audio.PlayAudio("sfx", "common/audio/menu/aud_get");
    scene.Animate(Piece(piece), Track::SCALE, {{0.15, 1}});
  }

  bool Drop(int piece) {
    // Asks only about the piece's own place, so a drop elsewhere counts as wrong: the piece
    // shrinks back to slot size and the record stays as it was.
    if (!level.navigation.ApplyObj(Place(piece))) {
      level.items.WrongApplyAudio();
      scene.Animate(Piece(piece), Track::SCALE, {{0.25, IN_SLOT}});
      return false;
    }
    level.audio.PlayAudio("sfx", "common/audio/menu/aud_get_ho");
    level.audio.PlayAudio("sfx", "common/audio/menu/aud_placing_bit");
    // Must be written before Changed, which saves and draws from the record.
    Record(piece)["is_used"] = true;
    Changed();
    return true;
  }

  void ResetPuzzles() {
    // Only "is_used" is taken back; "done" stays, so found pieces return to their slots and need
    // not be found again.
    for (int piece = 1; piece <= PIECES; ++piece)
      if (Read(Record(piece), "done", false)) Record(piece)["is_used"] = false;
    Changed();
  }

  void Changed() {
    level.engine.store.SaveAll();
    Draw();
  }
};

}  // namespace

ModulePlan MakeJigsaw() { return MakeBonus<Jigsaw>("rm_collectibles2"); }
