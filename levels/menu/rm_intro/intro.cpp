// What the game opens with: three cards, each ended by a click, and a short film that leads to the lake. The
// free-to-play edition looks for its server in between.
#include <numbers>

#include "engine/engine.h"
#include "game/interface/controls/fades.h"
#include "game/level.h"
#include "game/operations.h"
#include "game/phone/port.h"
#include "game/places/module.h"
#include "game/places/navigation.h"
#include "game/telling/audio.h"
#include "game/telling/cut_scenes.h"
#include "game/telling/delays.h"
#include "levels/menu/menu.h"

namespace {

constexpr const char* CARDS[] = {"makerlogo", "sound", "warning"};
constexpr int LAST_CARD = std::size(CARDS) - 1;
constexpr const char *LOGO = "spr_intro_logo", *BACK = "spr_intro_logo_back";
constexpr const char* FILM = "vid_intro_video";
constexpr const char *LOADING = "obj_intro_logo_loading_root", *FAIL = "obj_intro_connect_fail";
constexpr const char* LOADING_TEXTS[] = {"txt_menu_loading_1", "txt_menu_loading_2"};  // they take turns
constexpr const char* WAIT = "tmr_intro";  // whatever the intro waits for next

constexpr double CARD_FADE = 0.8, CARD_HOLD = 3;
constexpr double START_CHECK = 0.5, LOADING_TEXT = 3, LOADING_FADE = 0.5, AFTER_FILM = 0.6;

class Intro : public Module {
 public:
  Intro(Level& level, const std::string& name);

  void Init() override;
  void Open() override;
  void Close() override;

 private:
  void Stop();  // so that two runs never mix
  void WaitFor(double seconds, Action next) { level.delays.DelayFunc(seconds, std::move(next), name, WAIT); }

  void Start();
  void gdprShow();
  void gdprAcceptNextStep();

  void LoadCard(int card);
  void ShowCard(int card);
  void HoldCard();
  void EndCard();

  void ShowFilm();
  void EndFilm();

  void ShowInformation();
  void ShowLoading();
  void NextLoadingText();
  void InternetConnectionLost();
  void Reload();

  Scene& scene;
  Subscriptions subscriptions_;
  int counter_ = 0;     // the card
  int loading_id_ = 0;  // the text
};

Intro::Intro(Level& level, const std::string& name)
    : Module(level, name), scene(level.scene), subscriptions_(level.engine.messages) {
  level.operations.Define("IntroReload", [this](const auto&) { Reload(); });
  subscriptions_.On("Event_Consent_Accepted", [this](const Value&) { gdprAcceptNextStep(); });
  subscriptions_.On("Event_Net_ConnectionRestored", [this](const Value&) { ShowInformation(); });
}

void Intro::Init() {
  Engine& engine = level.engine;
  // Until the player decides.
  if (engine.device.platform == "android" && !engine.store.settings.contains("performance_mode"))
    engine.device.performance_mode = 1;
  const bool collector = engine.device.edition.collector;
  scene.Set("spr_intro_logo_ce", {.visible = collector});
  if (collector) scene.Set(FILM, {.story = "assets/levels/menu/rm_intro/vid_preintro_ce"});
  scene.Bind(LOGO, On::PRESS, [this] { EndCard(); });
  LoadCard(0);
}

void Intro::Open() {
  Stop();
  Phone& phone = level.engine.phone;
  phone.LogOnPhone("StartIntro");
  if (!phone.WasAskedToNotify()) phone.AskToNotify();
  Start();
}

void Intro::Close() {
  Stop();
  LoadCard(0);
}

void Intro::Stop() {
  if (scene.Exists(WAIT)) scene.Delete(WAIT);
  scene.StopAnimation(LOGO, Track::ALPHA);
  scene.StopPlaying(FILM);
  scene.Set(LOGO, {.alp = 0, .input = false});
  for (const char* panel : {LOADING, FAIL}) scene.Set(panel, {.alp = 0, .visible = false, .input = false});
}

void Intro::Start() {
  const Phone& phone = level.engine.phone;
  if (!phone.can_start) return WaitFor(START_CHECK, [this] { Start(); });
  phone.HasConsent() ? ShowCard(0) : gdprShow();
}

void Intro::gdprShow() {
  level.engine.phone.LogEvent("Tutorial", {{"step_id", "loader_gdpr_show"}, {"step_number", 1}});
  level.port.Show("dialog", "gdpr");
}

void Intro::gdprAcceptNextStep() {
  level.engine.phone.LogEvent("Tutorial", {{"step_id", "loader_gdpr_ok"}, {"step_number", 2}});
  ShowCard(0);
}

// --- The cards

// Its background is there at once, and stays until the next one takes its place.
void Intro::LoadCard(int card) {
  counter_ = card;
  const std::string pictures = "assets/levels/menu/rm_intro/";
  scene.Set(BACK, {.picture = pictures + "back_" + CARDS[card]});
  scene.Set(BACK, {.scale = 768 / scene.Size(BACK).y});
  scene.Set(LOGO, {.picture = pictures + "logo_" + CARDS[card]});
  for (const std::string other : CARDS) {
    scene.Set("obj_intro_logo_" + other, {.visible = other == CARDS[card], .active = other == CARDS[card]});
  }
}

void Intro::ShowCard(int card) {
  LoadCard(card);
  if (CARDS[card] == std::string("sound")) {
    level.audio.PlayAudio("sfx", "common/audio/aud_play_with_sound");
    for (const char* animation : {"machine_1", "machine_2", "light", "web"})
      scene.PlayLooped(std::string("anm_intro_sound_") + animation);
  }
  scene.Animate(LOGO, Track::ALPHA, {{0, 0}, {CARD_FADE, 1}}, [this] { HoldCard(); });
}

void Intro::HoldCard() {
  scene.Set(LOGO, {.input = true});
  scene.Animate(LOGO, Track::ALPHA, {{0, 1}, {CARD_HOLD, 1}}, [this] { EndCard(); });
}

void Intro::EndCard() {
  scene.Set(LOGO, {.input = false});
  const double faded = level.engine.device.IsPhone() ? 0.1 : 0;
  scene.Animate(LOGO, Track::ALPHA, {{0, 1}, {CARD_FADE, faded}},
                [this] { counter_ == LAST_CARD ? ShowFilm() : ShowCard(counter_ + 1); });
}

// --- The film

void Intro::ShowFilm() {
  if (level.engine.device.edition.free_to_play && !level.port.IsGameStarted()) return ShowLoading();
  level.engine.phone.LogEvent("Tutorial", {{"step_id", "tutor_intro_play"}, {"step_number", 7}});
  level.cut_scenes.Play(FILM, {{"menu/aud_preintro"}, "level1/voc/aud_preintro_voc"}, [this] { EndFilm(); });
}

void Intro::EndFilm() {
  Phone& phone = level.engine.phone;
  const bool skipped = scene.Get(FILM).played < scene.PlaySeconds(FILM);
  if (skipped) phone.LogOnPhone("Tutorial", {{"step_id", "tutor_intro_skip"}, {"step_number", 8}});
  phone.LogOnPhone("EndIntro", {{"skip", skipped ? "true" : "false"}});
  WaitFor(AFTER_FILM, [this] { level.navigation.GotoRoom("rm_menu"); });
}

// --- The server

void Intro::ShowInformation() {
  const Port& port = level.port;
  scene.Set("txt_intro_info", {.text = "txt_intro_info",
                               .param0 = port.GetTypeServer(),
                               .param1 = port.GetVersion("game"),
                               .param2 = port.GetUserId()});
}

void Intro::ShowLoading() {
  scene.Set(LOADING, {.alp = 1, .visible = true, .active = true});
  for (const char* text : LOADING_TEXTS) scene.Set(text, {.alp = 0});
  scene.Loop("spr_intro_logo_loading_root_loading", Track::ANGLE, {{0, 0}, {2, -2 * std::numbers::pi}});
  loading_id_ = 1;
  WaitFor(CARD_FADE, [this] {
    ShowInformation();
    level.port.CheckConnections({});
    NextLoadingText();
  });
}

void Intro::NextLoadingText() {
  if (level.port.IsGameStarted()) {
    for (const char* text : LOADING_TEXTS) FadeTo(scene, text, 0, 0);
    return level.port.GetUserId() == "-1" ? InternetConnectionLost() : ShowFilm();
  }
  loading_id_ = loading_id_ % 3 + 1;
  const bool first = scene.Get(LOADING_TEXTS[0]).alp < 0.5;
  const char *next = LOADING_TEXTS[first ? 0 : 1], *last = LOADING_TEXTS[first ? 1 : 0];
  scene.Set(next, {.text = "str_loading_" + std::to_string(loading_id_)});
  FadeTo(scene, next, 1, LOADING_FADE);
  FadeTo(scene, last, 0, LOADING_FADE);
  WaitFor(LOADING_TEXT, [this] { NextLoadingText(); });
}

void Intro::InternetConnectionLost() {
  level.port.IsGameStartedOff();
  scene.Set(FAIL, {.alp = 1, .visible = true, .active = true, .input = true});
}

// From the beginning, at once, and behind the black once more: now with the question for consent.
void Intro::Reload() {
  Open();
  level.engine.phone.SetConsent(false);
  level.engine.SaveSettings();
  level.audio.StopAllMus();
  level.audio.StopAllEnv();
  level.navigation.GotoRoom(name);
}

}  // namespace

ModulePlan MakeIntro() { return Make<Intro>("rm_intro"); }
