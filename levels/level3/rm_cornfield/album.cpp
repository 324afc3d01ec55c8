// It opens like a note, but the first click turns its page, and only the second closes it.
#include "game/content/gestures.h"
#include "game/content/rows.h"
#include "game/content/seek.h"
#include "game/level.h"
#include "game/play/input_lock.h"
#include "game/play/notes.h"
#include "levels/level3/rm_cornfield/cornfield.h"

namespace {

constexpr const char* EVENT = "clk_lookatdrawings";
constexpr const char* ALBUM = "spr_cages_album_in_cage";
constexpr const char* OPEN_ALBUM = "spr_cages_album_in_cage_big";
constexpr const char* PAGE = "spr_cages_page";

class Drawings : public Actor {
 public:
  explicit Drawings(Place& place) : Actor(place) {
    place.Add({EVENT,
               "use_toytractor",
               {Put(ALBUM, {.ang = -0.25})},
               HintRecord{.type = HintRecord::Type::CLICK, .use_place = ALBUM}});
    place.Mention(opened_);
    place.Mention(turn_);
    place.Claim(
        ALBUM, "use_toytractor", [this] { Unfold(); }, "CURSOR_LOUPE");
    OnPress(OPEN_ALBUM, [this] { is_turned_ ? Shut() : TurnPage(); });
    FirmCursor{OPEN_ALBUM, "CURSOR_HAND"}.Install(place);
  }

 private:
  void Unfold() {
    is_turned_ = false;
    level.stage.Apply({ChangePicture(PAGE, "zz_cages/page"), Put(PAGE, {.scale = 1})});
    level.stage.PlayBeside(opened_);
    level.notes.NoteScale(true, ALBUM);
    level.input_lock.Lock(false);  // its page can be turned while it still grows
  }

  void TurnPage() {
    is_turned_ = true;
    level.stage.Play(turn_);
  }

  void Shut() {
    level.notes.NoteScaleClose(ALBUM);
    level.stage.Play({SetDone(EVENT)});
  }

  void Close() override {
    if (level.notes.GetOpenNote() == ALBUM) level.notes.NoteScaleClose(ALBUM);
  }

  const Steps opened_ = {Say("bbt_cages_paint2")};
  const Steps turn_ = {PlaySound("aud_clk_lookatdrawings_cornfield"),
                       PlaySound("aud_clk_turn_page_lookatdrawings"), Scale(PAGE, {0, 1}, 0.5),
                       ChangePicture(PAGE, "zz_cages/page_back"), Scale(PAGE, {-1, 1}, 0.5)};
  bool is_turned_ = false;
};

}  // namespace

Row level3::cornfield::Album() { return Own<Drawings>(); }
