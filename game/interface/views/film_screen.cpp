#include "game/interface/views/film_screen.h"

#include "engine/engine.h"
#include "game/interface/controls/fades.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/events.h"
#include "game/telling/audio.h"

namespace {

constexpr const char* CATCHER = "obj_int_dialog_video_input";
constexpr const char* CONTINUE = "txt_int_dialog_video_continue";
constexpr const char* SUBTITLE = "txt_int_dialog_video_subtitle";
constexpr const char* SKIP = "obj_int_dialog_video_skip";
constexpr const char* SKIP_TEXT = "txt_int_dialog_video_skip";
constexpr const char* SKIP_TIMER = "tmr_int_dialog_video_skip";
constexpr double SKIP_POS_X = 402;
const Fading FADING{0.3, Curve::EASE_IN_OUT};
constexpr double BEHIND = -1000;  // the video lies under the skip button

// Nobody touches anything meanwhile, and a phone's screen is not to go dark.
void KeepScreenAwake(Level& level, bool on) {
  if (level.engine.device.IsPhone()) level.engine.messages.Send("Command_Screen_KeepAwake", {{"on", on}});
}

}  // namespace

void FilmScreen::Init(double z) {
  Widget::Init(z);
  KeepScreenAwake(level, false);  // the player may have left the last level in the middle of a film
  BindHover(level, SKIP, "txt_int_dialog_video_skip_focus");
  scene.Bind(SKIP, On::PRESS, [this] { SkipClick(); });
}

void FilmScreen::WideScreenUpdate() {
  const double margin = (level.engine.screen().ApplicationWidth() - 1024) / 2;
  scene.Set(SKIP, {.x = SKIP_POS_X + margin});
}

void FilmScreen::Show(const std::string& video, const VideoOptions& options) {
  if (current_) return;
  current_ = Current{.video = video, .options = options, .slide = options.slides > 0 ? 1 : 0};
  current_->parent = scene.Parent(video);
  KeepScreenAwake(level, true);
  level.engine.phone.LogOnPhone("StartCutScene", {{"cutscene_name", video}});

  const Vec text = scene.Size(SKIP_TEXT);
  scene.Set(SKIP, {.alp = 1,
                   .visible = options.skip_delay <= 0,
                   .input = false,
                   .area = Rect{-text.x / 2 - 20, -text.y / 2 - 5, text.x + 40, text.y + 10}});
  scene.RunTimer(SKIP_TIMER, false);
  scene.Set(CATCHER, {.input = options.block_input});
  scene.Set(CONTINUE, {.visible = options.slides > 0});
  if (options.slides > 0) {
    BindHover(level, CATCHER, "");
    scene.Bind(CATCHER, On::PRESS, [this] { NextSlide(true); });
  }
  CoverScreen();
  FadeTo(scene, Interface::TOP, 0, FADING);  // what still flies into the bar
  Lift();
  level.interface.AddIntToList(NAME);
  FadeIn(scene, NAME, FADING, [this] { OfferSkip(); });
}

std::string FilmScreen::Shown() const {
  return current_->slide > 0 ? current_->video + "_p" + std::to_string(current_->slide) : current_->video;
}

void FilmScreen::PauseVideo(bool on) {
  if (current_) scene.PausePlaying(Shown(), on);
}

void FilmScreen::ShowSubtitle(const std::string& text) {
  scene.Set(SUBTITLE, {.text = text});
  FadeTo(scene, SUBTITLE, 1, FADING);
}

void FilmScreen::HideSubtitle() { FadeTo(scene, SUBTITLE, 0, FADING); }

void FilmScreen::Lift() {
  const std::string shown = Shown();
  scene.Set(shown, {.z = BEHIND, .alp = 1, .visible = true, .active = true});
  scene.Attach(shown, NAME);
  if (current_->slide > 0) scene.Play(shown, "", [this] { NextSlide(false); });
}

void FilmScreen::OfferSkip() {
  if (current_->options.skip_delay <= 0) return scene.Set(SKIP, {.input = true});
  scene.StartTimer(SKIP_TIMER, current_->options.skip_delay, [this] {
    scene.Set(SKIP, {.alp = 0, .visible = true});
    FadeTo(scene, SKIP, 1, FADING, [this] { scene.Set(SKIP, {.input = true}); });
  });
}

void FilmScreen::SkipClick() {
  if (!current_ || !current_->options.skip) return;
  const Action skip = std::exchange(current_->options.skip, {});
  current_->skipped = true;
  level.audio.PlayAudio("sfx", "common/audio/aud_click_menu");
  skip();
}

void FilmScreen::Hide() {
  if (!current_ || current_->hiding) return;
  current_->hiding = true;
  current_->options.skip = {};
  scene.RunTimer(SKIP_TIMER, false);
  scene.StopAnimation(SKIP, Track::ALPHA);
  scene.Set(SKIP, {.input = false});
  for (const On event : {On::PRESS, On::ENTER, On::LEAVE}) scene.Bind(CATCHER, event, Action());
  level.interface.RemoveIntFromList(NAME);
  HideSubtitle();
  FadeTo(scene, Interface::TOP, 1, FADING);
  // It keeps clicks away until it has gone.
  FadeTo(scene, NAME, 0, FADING, [this] { PutBack(); });
}

void FilmScreen::WhenGone(Action then) { current_ ? waiting_.push_back(std::move(then)) : then(); }

void FilmScreen::PutBack() {
  scene.Set(NAME, {.visible = false, .active = false, .input = false});
  // The end of the story step may have deleted it.
  if (const std::string shown = Shown(); !scene.Exists(shown)) {
  } else if (current_->parent.empty()) {
    scene.Detach(shown);
  } else {
    scene.Attach(shown, current_->parent);
  }
  KeepScreenAwake(level, false);
  level.engine.phone.LogOnPhone(
      "EndCutScene", {{"cutscene_name", current_->video}, {"skip", current_->skipped ? "true" : "false"}});
  level.SetCursor("CURSOR_DEFAULT");
  current_.reset();
  for (const Action& then : std::exchange(waiting_, {})) then();
}

void FilmScreen::NextSlide(bool by_click) {
  const bool last = current_->slide >= current_->options.slides;
  if (last) return by_click ? SkipClick() : void();
  const auto sound = [this] { return "common/audio/aud_" + GetObjectName(Shown()); };
  if (by_click) level.audio.StopAudio("sfx", sound());
  scene.Detach(Shown());
  ++current_->slide;
  level.audio.PlayAudio("sfx", sound(), false, 0.5);
  level.events.CallEventHandler(Shown());
  Lift();
}
