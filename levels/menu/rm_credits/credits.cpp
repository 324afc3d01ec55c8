// The credits: page after page out of the string tables, "credits_title_1" with "credits_subtitle_1_1" and
// "credits_text_1_1" and so on, and the marks of the makers in between. They also close a finished story.
#include "engine/engine.h"
#include "game/game.h"
#include "game/interface/controls/fades.h"
#include "game/level.h"
#include "game/operations.h"
#include "game/places/bonus_rooms.h"
#include "game/places/module.h"
#include "game/places/navigation.h"
#include "game/story.h"
#include "game/telling/audio.h"
#include "levels/menu/bonus_room.h"
#include "levels/menu/menu.h"

namespace {

constexpr int TITLE_MERROW = 1, TITLE_DRAVIK = 8;  // the pages with a mark, among the screens
constexpr double MAX_HEIGHT = 500;                 // of a page's entries

constexpr const char *SHOWN = "obj_credits_screen_to_show", *HIDDEN = "obj_credits_screen_to_hide";
constexpr const char *PARTS = "obj_credits_parts", *BUTTON = "obj_credits_btn_quit";

std::string Key(const char* what, int screen, int entry = 0) {
  return std::string("credits_") + what + "_" + std::to_string(screen) +
         (entry > 0 ? "_" + std::to_string(entry) : "");
}

class Credits : public Module {
 public:
  Credits(Level& level, const std::string& name);

  void Init() override { SoundOnEnter(level, BUTTON); }
  void PreOpen() override;
  void Open() override;
  void Close() override;
  bool GoBack() override {
    Exit();
    return true;
  }

 private:
  void NextPage();
  void ShowLogo(const std::string& logo);
  bool ShowEntries(int screen, bool with_title);
  // Adds the text below the page as it is; gives its height.
  double AddText(const char* part, const std::string& key);
  void Clear(const char* holder);

  void QuitClk();
  void Exit();
  void Skip();

  Scene& scene;
  int screen_current_ = 0;  // marks and screens of text together
  int marks_ = 0;           // how many of them were marks
  int screen_sub_ = 1;      // the entry that comes next
  bool change_screen_ = true;
  double height_ = 0;  // of the page so far
  int texts_ = 0;      // made so far, for their names
  bool has_ended_ = false;
};

Credits::Credits(Level& level, const std::string& name) : Module(level, name), scene(level.scene) {
  level.operations.Define("CreditsQuit", [this](const auto&) { QuitClk(); });
}

// --- Coming and going

void Credits::PreOpen() {
  const bool collector = level.engine.device.edition.collector;
  scene.Set("spr_credits_colectorsedition", {.visible = collector});
  scene.Set(BUTTON, {.alp = 0, .input = false});
}

void Credits::Open() {
  screen_current_ = marks_ = 0;
  change_screen_ = true;
  has_ended_ = false;
  NextPage();
  scene.Animate(BUTTON, Track::ALPHA, {{0, 0}, {4, 0}, {5, 1}},
                [this] { scene.Set(BUTTON, {.input = true}); });
  level.audio.StopAllMus();
  level.audio.PlayMusEnv("common/audio/aud_track1_mus_env");
  level.audio.EnvPlay({"common/audio/level2/aud_corridorinthepast_env"}, 1);
}

void Credits::Close() {
  for (const char* holder : {SHOWN, HIDDEN}) {
    scene.StopAnimation(holder, Track::ALPHA);
    Clear(holder);
  }
  scene.StopAnimation(name, Track::ALPHA);
  level.audio.StopAllEnv();
  level.bonus_rooms.ExitBonusRm();
  if (!level.IsMenu()) level.audio.PlayMusEnv();
}

void Credits::QuitClk() {
  scene.Set(name, {.input = false});
  level.audio.PlayAudio("sfx", "common/audio/aud_click_menu");
  scene.Animate(BUTTON, Track::ALPHA, {{0, 1}, {0.5, 1}, {0.8, 0}}, [this] { Exit(); });
}

void Credits::Exit() {
  if (std::exchange(has_ended_, true)) return;
  level.engine.Trace("Exit");
  level.audio.StopAllMus();
  if (HasStoryEnded(level)) return Skip();
  const std::string& room = level.navigation.GetCurrentRoom();
  level.navigation.GotoRoom(room.empty() ? "rm_menu" : room);
}

void Credits::Skip() {
  if (Read(level.kx_global, "currentprogress", "") == "bar") level.engine.Trace("skip");
  level.engine.store.SaveAll();
  level.engine.SaveSettings();
  level.SetCursor("CURSOR_DEFAULT");
  level.game.LevelSwitch("menu", "game");
}

// --- The pages

void Credits::NextPage() {
  Clear(HIDDEN);
  for (const std::string& part : scene.Children(SHOWN)) scene.Attach(part, HIDDEN);
  scene.Set(HIDDEN, {.y = scene.Get(SHOWN).y});
  scene.Animate(HIDDEN, Track::ALPHA, {{0, 1}, {0.9, 0}});

  height_ = 0;
  const bool begins = std::exchange(change_screen_, false);
  if (begins) {
    ++screen_current_;
    screen_sub_ = 1;
  }
  if (screen_current_ == TITLE_MERROW || screen_current_ == TITLE_DRAVIK) {
    ShowLogo(screen_current_ == TITLE_MERROW ? "spr_credits_logo" : "spr_credits_logo_8");
  } else if (!ShowEntries(screen_current_ - marks_, begins)) {
    return scene.Animate(name, Track::ALPHA, {{0, 1}, {2, 0}}, [this] { Exit(); });
  }
  scene.Set(SHOWN, {.y = 372 - height_ / 2});
  scene.Animate(SHOWN, Track::ALPHA, {{0, 0}, {1, 0}, {5, 1}}, [this] { NextPage(); });
}

void Credits::ShowLogo(const std::string& logo) {
  ++marks_;
  change_screen_ = true;
  scene.Attach(logo, SHOWN);
}

// False when there is no such screen: the roll is over.
bool Credits::ShowEntries(int screen, bool with_title) {
  const Strings& strings = level.engine.strings;
  if (!strings.Has(Key("title", screen))) return false;
  if (with_title) height_ += AddText("txt_credits_title", Key("title", screen));
  while (strings.Has(Key("subtitle", screen, screen_sub_))) {
    const double before = height_;
    const int texts_before = texts_;
    height_ += AddText("txt_credits_subtitle", Key("subtitle", screen, screen_sub_));
    height_ += AddText("txt_credits_text", Key("text", screen, screen_sub_));
    // What does not fit goes onto the next page; but on an empty one it must find its place.
    if (height_ > MAX_HEIGHT && before > 0) {
      for (; texts_ > texts_before; --texts_) scene.Delete(scene.Children(SHOWN).back());
      height_ = before;
      return true;
    }
    ++screen_sub_;
  }
  change_screen_ = true;
  return true;
}

double Credits::AddText(const char* part, const std::string& key) {
  const std::string suffix = "_" + std::to_string(++texts_), text = part + suffix;
  scene.Clone(part, suffix, SHOWN);
  scene.Set(text, {.y = height_, .text = key});
  return scene.Size(text).y;
}

void Credits::Clear(const char* holder) {
  for (const std::string& part : scene.Children(holder)) {
    part.starts_with("txt") ? scene.Delete(part) : scene.Attach(part, PARTS);
  }
}

}  // namespace

ModulePlan MakeCredits() { return Make<Credits>("rm_credits"); }
