// The extras: one picture window, and around it the tabs that choose what it shows.
#include <algorithm>
#include <optional>

#include "engine/engine.h"
#include "game/content/gestures.h"
#include "game/dialogs/dialogs.h"
#include "game/dialogs/start_game.h"
#include "game/game.h"
#include "game/interface/controls/pages.h"
#include "game/level.h"
#include "game/places/bonus_rooms.h"
#include "game/places/navigation.h"
#include "game/player/progress.h"
#include "game/story.h"
#include "game/telling/audio.h"
#include "levels/menu/bonus_room.h"
#include "levels/menu/menu.h"
#include "levels/menu/rm_extra/catalogue.h"

namespace {

constexpr const char *WINDOW = "spr_extra_window_picture", *COUNTER = "txt_extra_play";
constexpr double LEAF_SECONDS = 0.4, STOP_SECONDS = 0.2;

// A page and the group of its controls; the two galleries share theirs.
constexpr std::pair<const char*, const char*> PAGES[] = {
    {"wallpapers", "obj_extra_gallery"},        {"conceptart", "obj_extra_gallery"},
    {"music", "obj_extra_music_list"},          {"bonus_chapter", "obj_extra_bonus_chapter"},
    {"archives", "obj_extra_buttons_archives"}, {"expedition", "obj_extra_buttons_expedition"}};

constexpr const char* TRACKS[] = {"common/audio/aud_maintheme_mus", "common/audio/aud_ho_mus",
                                  "common/audio/aud_mg_mus", "common/audio/aud_track1_mus_env"};

class Extras : public Module {
 public:
  Extras(Level& level, const std::string& name) : Module(level, name), scene(level.scene) {}

  void Init() override;
  void PreOpen() override;
  void Close() override;
  bool GoBack() override { return level.navigation.GotoRoom("rm_menu"); }

 private:
  void ComeBack();
  void ChangeScreen(const std::string& page);
  void ShowView(const std::string& view);  // one of the catalogue's
  void Draw();
  Pages& Gallery() { return page_ == "conceptart" ? conceptart_ : wallpapers_; }
  std::string GalleryPicture() {
    return EXTRAS + page_ + "/" + page_ + "_" + std::to_string(Gallery().number);
  }
  void ArrowClick(int by);

  void BtnMusicPlay(int track);
  void StopTrack();

  bool IsFinalGameWon() const { return level.progress.IsDoneIn("bar", "win_finalgame"); }
  void ExpRoomPlay();
  void BonusChapterPlay();

  Scene& scene;
  std::optional<Catalogue> catalogue_;
  std::string page_;
  Pages wallpapers_{6}, conceptart_{1}, music_{std::size(TRACKS)};
  bool is_playing_ = false;
};

void Extras::Init() {
  catalogue_.emplace(level);
  const auto bind = [this](const std::string& button, Action press) {
    scene.Bind("btn_extra_" + button, On::PRESS, std::move(press));
    SoundOnEnter(level, "btn_extra_" + button);
  };
  for (const std::string page : {"wallpapers", "conceptart", "music"}) {
    bind(page, [=, this] { ChangeScreen(page); });
  }
  bind("archives", [this] { ShowView("archives"); });
  bind("expedition", [this] { ExpRoomPlay(); });
  bind("bonus_chapter", [this] {
    ChangeScreen("bonus_chapter");
    BonusChapterPlay();
  });
  bind("play", [this] { BonusChapterPlay(); });
  const std::pair<const char*, const char*> rooms[] = {{"achievements", "rm_achievements"},
                                                       {"collectibles", "rm_collectibles"},
                                                       {"collectibles_2", "rm_collectibles2"}};
  for (const auto& [button, room] : rooms) {
    bind(button, [this, room] {
      level.dialogs.button_click_sound();
      level.bonus_rooms.EnterBonusRm(room);
    });
  }
  BindButton(level, "btn_extra_mainmenu", [this] { GoBack(); });

  bind("change_lft", [this] { ArrowClick(-1); });
  bind("change_rgt", [this] { ArrowClick(1); });
  bind("set", [this] {
    level.dialogs.button_click_sound();
    OfferPicture(level, "setwallpaper", GalleryPicture(), false);
  });

  bind("music_prev", [this] { BtnMusicPlay(music_.After(-1)); });
  bind("music_next", [this] { BtnMusicPlay(music_.After(1)); });
  const std::string play = "btn_extra_music_play";
  scene.Bind(play, On::PRESS, [this] { BtnMusicPlay(music_.number); });
  scene.Bind(play, On::ENTER, [this, play] { LightUp(level, play, true); });
  scene.Bind(play, On::LEAVE, [this, play] { LightUp(level, play, false); });
  for (int track = 1; track <= music_.count; ++track) {
    bind("music_" + std::to_string(track), [=, this] { BtnMusicPlay(track); });
  }
  RestOnSlowMachines(level, name, "anm_extra_back");
}

void Extras::PreOpen() {
  level.audio.EnvPlay({"common/audio/menu/aud_bonus_env"}, 1);
  if (page_.empty() && level.param == "mysteryroom") ComeBack();
  if (page_ == "music") BtnMusicPlay(music_.number);
  Draw();
}

void Extras::Close() {
  level.audio.StopAllEnv();
  StopTrack();
}

// From a replay, which is a level of its own; its music goes on.
void Extras::ComeBack() {
  page_ = catalogue_->LastView();
  page_ == "expedition" ? level.audio.PlayMainTheme() : level.audio.PlayMusEnv();
  const Value& record = catalogue_->Record();
  wallpapers_.number = std::clamp(Read(record, "wallpaper", 1), 1, wallpapers_.count);
  music_.number = std::clamp(Read(record, "track", 1), 1, music_.count);
}

// --- The pages

void Extras::ChangeScreen(const std::string& page) {
  if (page == page_) return;
  if (page == "music" && !is_playing_) BtnMusicPlay(music_.number);
  if (page_ == "music") StopTrack();
  page_ = page;
  level.dialogs.button_click_sound();
  Draw();
}

// A track plays on meanwhile. Whoever comes back from a replay finds pictures and music as he left them.
void Extras::ShowView(const std::string& view) {
  page_ = view;
  catalogue_->Record().update({{"wallpaper", wallpapers_.number}, {"track", music_.number}});
  Draw();
}

void Extras::Draw() {
  for (const auto& [page, controls] : PAGES) scene.Set(controls, {.visible = false, .input = false});
  for (const auto& [page, controls] : PAGES) {
    if (page == page_) scene.Set(controls, {.visible = true, .input = true});
    scene.Set(std::string("spr_extra_chosen_") + page, {.visible = page == page_});
  }
  if (page_ == "archives") return catalogue_->DrawArchive();
  if (page_ == "expedition") return catalogue_->DrawExpedition();
  if (page_ == "wallpapers" || page_ == "conceptart") {
    scene.Set(WINDOW, {.picture = GalleryPicture()});
    scene.Set(COUNTER, {.literal = Gallery().Text()});
  }
  // Nobody sees behind the bar before the story is over.
  const std::string bar = "assets/levels/levelext/rm_barcounter/back";
  scene.Set("spr_extra_bonus_back", {.picture = IsFinalGameWon() ? bar : EXTRAS + "curtain"});
  scene.Set("txt_extra_music_count", {.literal = music_.Text()});
  scene.Set("txt_btn_extra_music_play", {.text = is_playing_ ? "txt_extra_stop" : "str_extra_play"});
  for (int track = 1; track <= music_.count; ++track) {
    scene.Set("spr_extra_play_" + std::to_string(track), {.visible = is_playing_ && track == music_.number});
  }
}

void Extras::ArrowClick(int by) {
  Gallery().number = Gallery().After(by);
  level.stage.Play({ChangeUnseen(WINDOW, {Do([this](Level&) { Draw(); })}, LEAF_SECONDS)});
}

// --- Music

// The track that plays is stopped instead.
void Extras::BtnMusicPlay(int track) {
  const bool stops = is_playing_ && track == music_.number;
  level.audio.StopAudio("mus", TRACKS[0], STOP_SECONDS);
  StopTrack();
  music_.number = track;
  is_playing_ = !stops;
  if (is_playing_) level.audio.PlayAudio("mus", TRACKS[track - 1], true);
  Draw();
}

void Extras::StopTrack() {
  if (std::exchange(is_playing_, false))
    level.audio.StopAudio("mus", TRACKS[music_.number - 1], STOP_SECONDS);
}

// --- What has to be earned

void Extras::ExpRoomPlay() {
  if (!level.progress.IsWon("ext")) return level.dialogs.DialogWindowShow("common", "unlockexp");
  level.dialogs.button_click_sound();
  ShowView("expedition");
}

void Extras::BonusChapterPlay() {
  if (!IsFinalGameWon()) return level.dialogs.DialogWindowShow("common", "unlockextra");
  level.engine.phone.LogEvent("PlayPG", {{"paidgame_type", "bg"}, {"paidgame_id", " "}});

  const bool at_once = level.progress.IsUnderWay("ext") || level.engine.device.edition.free_to_play;
  if (!at_once && level.progress.IsWon("ext")) return level.dialogs.DialogWindowShow("common", "finishext");
  PutInPlay(level, "ext");
  if (!at_once) return BeginStory(level);
  level.SetCursor("CURSOR_DEFAULT");
  StartGame(level);
}

}  // namespace

ModulePlan MakeExtras() { return MakeBonus<Extras>("rm_extra"); }
