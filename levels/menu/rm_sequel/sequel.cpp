// The sneak peek: three screens that can be enlarged and browsed, and a question to the player.
#include "engine/engine.h"
#include "game/content/steps.h"
#include "game/dialogs/dialogs.h"
#include "game/interface/controls/pages.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/navigation.h"
#include "levels/menu/bonus_room.h"
#include "levels/menu/menu.h"

namespace {

constexpr struct {
  Vec at;
  double z, dot;
} THUMBNAILS[] = {{{230, 640}, 3, -48}, {{230, 400}, 2, 0}, {{230, 160}, 1, 47}};
constexpr int SCREENS = std::size(THUMBNAILS);

constexpr Vec MIDDLE{512, 384};
constexpr double SMALL = 0.3, SECONDS = 0.3, FAR = 1100;
constexpr double UNDER_BLACK = 9, IN_FRONT = 11;
constexpr double REST = 0.7;  // until the next click counts
constexpr const char *BLACK = "spr_sequel_screen_black", *ARROWS = "obj_sequel_btn_screen_hub";
constexpr const char *DOTS = "spr_sequel_circles", *MARKER = "spr_sequel_circle";

constexpr Numbered Screen{"spr_sequel_screen_"};

Step ShowBrowsing(bool on) {
  return Together({Put(BLACK, {.input = on}), Put(ARROWS, {.alp = 0, .input = on}),
                   Fade(BLACK, on ? 0.6 : 0, 0.2), Fade(DOTS, on, SECONDS),
                   on ? Animate(ARROWS, Track::ALPHA, {{0.1, 0}, {0.4, 1}}) : Wait(0)});
}

class SneakPeek : public Module {
 public:
  using Module::Module;

  void Init() override {
    for (int number = 1; number <= SCREENS; ++number) {
      BindButton(level, Screen(number), [=, this] { ScreenDown(number); });
    }
    BindButton(level, BLACK, [this] { ScreenDown(enlarged_); });
    BindButton(level, "btn_sequel_lft", [this] { ArrowDown(-1); });
    BindButton(level, "btn_sequel_rgt", [this] { ArrowDown(1); });
    BindButton(level, "btn_sequel_back", [this] { GoBack(); });
    BindButton(level, "btn_sequel_rate", [this] { HandOver("store"); });
    BindButton(level, "btn_sequel_feedback", [this] { HandOver("support"); });
  }

  // A button that leads nowhere is not there, and without any there is nothing to ask.
  void PreOpen() override {
    const auto show = [this](const std::string& button, const std::string& page) {
      const bool leads_on = !level.engine.config.Get("pages." + page).empty();
      level.scene.Set(button, {.visible = leads_on, .input = leads_on});
      return leads_on;
    };
    const bool can_rate = show("btn_sequel_rate", "store"),
               can_write = show("btn_sequel_feedback", "support");
    const Strings& strings = level.engine.strings;
    const std::string question =
        strings.Get("str_sequel_text_1") + "\n\"" + strings.Get("window_title_ce") + "\"?";
    const bool asks = can_rate || can_write;
    level.scene.Set("txt_sequel_text",
                    {.y = asks ? -84 : 10, .literal = asks ? question : strings.Get("str_sequel_ahead")});
  }

  bool GoBack() override { return level.navigation.GotoRoom("rm_menu"); }

 private:
  void ScreenDown(int number) {
    const auto& home = THUMBNAILS[number - 1];
    const bool grows = number != enlarged_;
    enlarged_ = grows ? number : 0;
    const std::string screen = Screen(number);
    const Step rise_or_sink =
        InOrder({Put(screen, {.z = UNDER_BLACK}), Wait(0.1), Put(screen, {.z = grows ? IN_FRONT : home.z})});
    level.stage.Play(
        {Put(MARKER, {.x = home.dot}),
         Together({ShowBrowsing(grows), rise_or_sink, Move(screen, grows ? MIDDLE : home.at, SECONDS),
                   Scale(screen, grows ? 1 : SMALL, SECONDS), Wait(REST)})});
  }

  void ArrowDown(int by) {
    const std::string old = Screen(enlarged_);
    const auto& home = THUMBNAILS[enlarged_ - 1];
    enlarged_ = Pages{SCREENS, enlarged_}.After(by);
    const Step away = InOrder({Together({Move(old, MIDDLE + Vec{FAR * by, 0}, 1), Scale(old, SMALL, 1)}),
                               Put(old, {.x = home.at.x, .y = home.at.y, .z = home.z})});
    const Step dot = InOrder(
        {Fade(MARKER, 0, SECONDS), Put(MARKER, {.x = THUMBNAILS[enlarged_ - 1].dot}), Fade(MARKER, 1, 0.7)});
    const std::string screen = Screen(enlarged_);
    const Step next = InOrder({Put(screen, {.z = IN_FRONT, .scale = 0.4}),
                               Together({Move(screen, MIDDLE, SECONDS), Scale(screen, 1, 1.3)})});
    level.stage.Play(
        {Together({away, dot, next, Animate(ARROWS, Track::ALPHA, {{SECONDS, 0}, {1, 0}, {1.3, 1}})})});
  }

  void HandOver(const std::string& page) {
    if (!level.engine.phone.OpenPage(page)) return level.dialogs.DialogWindowShow("common", "nopage");
    GoBack();
  }

  int enlarged_ = 0;
};

}  // namespace

ModulePlan MakeSneakPeek() { return Make<SneakPeek>("rm_sequel"); }
