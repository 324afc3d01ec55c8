#include "game/dialogs/play_choice.h"

#include "engine/engine.h"
#include "game/dialogs/dialogs.h"
#include "game/dialogs/start_game.h"
#include "game/game.h"
#include "game/level.h"
#include "game/player/progress.h"
#include "game/story.h"

namespace {

constexpr double STORY_PLACE = -240, BONUS_PLACE = 250;  // of two cards, from the middle

}  // namespace

bool PlayChoiceDialog::HasBonusChapter() const {
  const Progress& progress = level.progress;
  if (progress.IsDoneIn("ext", "beg_levelext")) return true;
  return level.engine.device.edition.collector && progress.IsDoneIn("std", "see_finalstory2") &&
         progress.IsDoneIn("std", "see_finalstory3") && progress.IsDoneIn("bar", "win_finalgame");
}

std::string PlayChoiceDialog::TypeOf(const std::string& card) const {
  return card == "std" ? MainStory(level) : card;
}

void PlayChoiceDialog::Open(const std::string&) {
  const bool two = HasBonusChapter();
  scene.Set("spr_dialog_playchoice_std", {.x = two ? STORY_PLACE : 0});
  scene.Set("spr_dialog_playchoice_ext", {.x = two ? BONUS_PLACE : 0, .visible = two, .input = two});

  PutInPlay(level, MainStory(level));
  FillCard("std");
  FillCard("ext");
}

void PlayChoiceDialog::FillCard(const std::string& card) {
  const std::string type = TypeOf(card), control = "dialog_playchoice_" + card;
  const bool was_played = level.progress.IsUnderWay(type) || level.progress.IsWon(type);
  scene.Set("txt_" + control + "_button_play",
            {.text = was_played ? "str_dialog_playchoice_continue" : "str_dialog_playchoice_play"});
  scene.Set("spr_" + control + "_button_reset",
            {.colour = was_played ? Colour{} : Colour{0.5, 0.5, 0.5}, .input = was_played});
  scene.Set("spr_" + control + "_miniback", {.picture = RoomPicture(level.progress.Common(type))});
}

// The room where the player left off, or else the one where the level begins.
std::string PlayChoiceDialog::RoomPicture(const Value& common) const {
  const std::string chapter = Read(common, "chapter", "");
  const auto picture = [&](const std::string& room) {
    return "assets/levels/" + chapter + "/" + room + "/back";
  };
  const std::string left_off = picture(Read(common, "currentroom", ""));
  if (level.engine.pictures.Exists(left_off)) return left_off;
  const LevelPlan* plan = level.game.FindPlan(chapter);
  return picture(plan ? plan->start_room : "");
}

void PlayChoiceDialog::Close() {
  level.engine.phone.LogEvent("Tutorial", {{"step_id", "main_game_clouse"}, {"step_number", 12}});
  Dialog::Close();
}

void PlayChoiceDialog::ButtonMouseDown(const std::string& button, const std::string& card) {
  if (button == "center") Close();
  if (button == "play") Play(card);
  if (button == "reset") Reset(card);
}

void PlayChoiceDialog::Play(const std::string& card) {
  if (card == "std") {
    level.engine.phone.LogEvent("Tutorial", {{"step_id", "main_game_continue"}, {"step_number", 11}});
  }
  const std::string type = TypeOf(card);
  const bool started = level.progress.IsUnderWay(type);
  if (!started && level.progress.IsWon(type))
    return level.dialogs.DialogWindowShow("common", "finish" + type);

  if (card == "ext" && !started) level.engine.phone.LogEvent("StartBG");
  level.engine.Trace("[ playchoice ] " + type);
  PutInPlay(level, type);
  level.progress.Common(type)["gamestart"] = true;  // also for whoever leaves during the film
  level.SetCursor("CURSOR_DEFAULT");
  PlayStartFilm(level, [this] {
    level.engine.phone.LogOnPhone("PlayDown");
    StartGame(level);
  });
}

void PlayChoiceDialog::Reset(const std::string& card) {
  if (card == "std") {
    level.engine.phone.LogEvent("Tutorial", {{"step_id", "main_game_reset"}, {"step_number", 10}});
  }
  resetprogress_ = TypeOf(card);
  level.dialogs.DialogWindowShow("common", "reset");
}
