#include "levels/bar/rm_bar/consoles.h"

#include "game/content/director.h"
#include "game/content/fittings.h"
#include "game/content/rows.h"
#include "game/level.h"
#include "game/places/modes.h"
#include "game/play/notes.h"
#include "game/story.h"
#include "levels/bar/rm_bar/chapters.h"

namespace bar {
namespace {

constexpr const char* DIM = "spr_bar_black";
constexpr double DIM_SECONDS = 0.32, SLIDE_SECONDS = 0.2, BOUNCE_SECONDS = 0.6;
constexpr double SLIDE = 272;
constexpr Vec HINT_AT_COVER{-12, 0}, HINT_AT_BUTTON{-2, 81};
constexpr bool SILENT = true;  // a console is no paper

std::string NameOf(int chapter) { return chapter == 1 ? "console" : "console" + std::to_string(chapter); }
std::string LaunchEvent(int chapter) {
  return chapter == 1 ? "see_transtostory" : "clk_to" + NameOf(chapter);
}

Condition OnTheCounter(int chapter) {
  const Condition brought = chapter == 1 ? Condition{"set_snake_tohint", Not("dlg_eve2")} : "dlg_eve2";
  return {brought, Not(Played(chapter))};
}

class Console : public Actor {
 public:
  Console(Place& place, int chapter) : Actor(place), chapter_(chapter) {
    const Condition there = OnTheCounter(chapter);
    const Vec home = PlaceOfConsole(chapter);
    place.Install(
        {Look{{If(there, {Put(small_, {.x = home.x, .y = home.y}), Show(small_)}, {Hide(small_)})}}});
    // It can be played while Eve has something to say, but the hint leads to her first.
    place.Add({LaunchEvent(chapter), {there, Not(TalkOnOffer(3))}, {}, HintRecord{.use_place = small_}});

    LightUp(place, small_, Picture("add"), 0);
    place.Claim(
        small_, there, [this] { TakeUp(); }, "CURSOR_LOUPE");
    // With the first one the pointer still tells how it is put down.
    OnPress(
        Part("big_close"), [this] { PutDown(); }, chapter == 1 ? "CURSOR_DOWN" : "CURSOR_DEFAULT");
    scene.Bind(Picture("big"), On::PRESS, [this] { PutDown(); });  // by the back key
    scene.Bind(Part("big_body"), On::PRESS, [] {});
    OnPress(Part("big_crop"), [this] { level.stage.Play(SlideCoverOff()); });
    LightUp(place, Part("big_btn_play"), Picture("big_button_add"), 0);
    OnPress(Part("big_btn_play"), [this] { level.stage.Play({Film()}, [this] { Launch(); }); });
    place.Mention({InOrder(Opening()), InOrder(SlideCoverOff()), InOrder(Closing()), Film()});
  }

 private:
  std::string Picture(const std::string& part) const { return small_ + "_" + part; }
  std::string Part(const std::string& part) const { return "obj_bar_" + name_ + "_az_" + part; }

  void TakeUp() {
    level.notes.NoteScale(true, small_, SILENT);
    level.stage.Play(Opening());
  }

  void PutDown() {
    level.notes.NoteScale(false, small_, SILENT);
    level.stage.Play(Closing());
  }

  // Nothing is done unless the chapter really begins, or the console would be spent for nothing.
  void Launch() {
    if (!LaunchChapter(level, "level" + std::to_string(chapter_))) return PutDown();
    level.director.Finish(LaunchEvent(chapter_));
    if (chapter_ != 1) level.director.Finish("see_transtostory");
  }

  Steps Opening() const {
    return {PlaySound("aud_clk_console_bar"),
            Say("bbt_bar_clk_" + name_),
            Fade(DIM, 0.6, DIM_SECONDS),
            Show(Picture("big_arrow")),
            Sway(Picture("big_arrow"), Track::Y, 84, 99, BOUNCE_SECONDS),
            Sway(Picture("big_arrow_add"), Track::ALPHA, 0, 1, BOUNCE_SECONDS)};
  }

  Steps SlideCoverOff() const {
    return {Say("bbt_bar_after_clk_" + name_),
            PlaySound("aud_clk_console_bar"),
            Hide(Picture("big_arrow")),
            Disable(Part("big_crop")),
            Together({Move(Picture("big_cover"), {0, -SLIDE}, SLIDE_SECONDS),
                      Move(Part("big_button"), {0, 0}, SLIDE_SECONDS)}),
            Enable(Part("big_btn_play")),
            Put(Part("hint"), {.x = HINT_AT_BUTTON.x, .y = HINT_AT_BUTTON.y})};
  }

  Steps Closing() const {
    return {PlaySound("aud_clk_comics_up"),
            Put(Picture("big_cover"), {.y = 0}),
            Put(Part("big_button"), {.y = SLIDE}),
            Put(Part("hint"), {.x = HINT_AT_COVER.x, .y = HINT_AT_COVER.y}),
            Enable(Part("big_crop")),
            Disable(Part("big_btn_play")),
            Meanwhile({Fade(DIM, 0, DIM_SECONDS)})};
  }

  Step Film() const {
    return PlayFilm("vid_bar_tolevel" + std::to_string(chapter_),
                    {.voice = chapter_ == 1 ? "voc/aud_see_firstgame_voc" : ""});
  }

  const int chapter_;
  const std::string name_ = NameOf(chapter_), small_ = SmallConsole(chapter_);
};

}  // namespace

Row ConsoleOf(int chapter) { return Own<Console>(chapter); }

std::string SmallConsole(int chapter) { return "spr_bar_" + NameOf(chapter) + "_az"; }

Vec PlaceOfConsole(int chapter) {
  constexpr Vec PLACES[] = {{660, 601}, {648, 616}, {792, 610}};
  return PLACES[chapter - 1];
}

}  // namespace bar
