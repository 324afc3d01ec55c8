/*
 * Shows a help text in a panel from which the player may also skip part of a puzzle, though only
 * after a waiting time. The timer is what the methods share: Reload starts it, FillRing draws what
 * is left of it, and SkipPart refuses while it runs.
 */
#include "game/interface/unused/puzzle_help.h"

#include "engine/engine.h"
#include "game/interface/controls/fades.h"
#include "game/interface/controls/frames.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/places/modes.h"
#include "game/places/module.h"
#include "game/places/room.h"
#include "game/play/mini_games.h"
#include "game/player/progress.h"
#include "game/telling/audio.h"

namespace {

constexpr const char* TEXT = "txt_int_puzzlehelp_panel";
constexpr const char* SKIP = "obj_int_puzzlehelp_button_skip";
constexpr const char* AWAKE = "spr_int_puzzlehelp_button_skip_active";
constexpr const char* RING = "anm_int_puzzlehelp_skip_load";
constexpr const char* TIMER = "tmr_int_puzzlehelp_reload";
constexpr FrameLook LOOK{
    .corner = {88, 88}, .mid = {8, 8}, .border = {100, 100}, .min = {490, 210}, .max = {490, 500}};
constexpr double RELOAD_TIME = 15;

}  // namespace

void PuzzleHelp::Init(double z) {
  Widget::Init(z);
  scene.Bind(SKIP, On::PRESS, [this] { SkipPart(); });
  scene.Bind("obj_int_puzzlehelp_button_close", On::PRESS, [this] { Hide(); });
  scene.Bind("obj_int_puzzlehelp_back", On::PRESS, [this] { Hide(); });
  BindHover(level, SKIP, "spr_int_puzzlehelp_skip_focus");
  BindHover(level, "obj_int_puzzlehelp_button_close", "spr_int_puzzlehelp_close_focus");
}

void PuzzleHelp::Show(const std::string& text, Vec place) {
  // Has to come before the frame, whose size is worked out from that of the text.
  scene.Set(TEXT, {.text = text});
  FrameGridSet(scene, "int_puzzlehelp_panel", GetParamsForGrid(LOOK, scene.Size(TEXT)), LOOK);
  scene.Set(NAME, {.x = place.x, .y = place.y});
  const bool may_skip = level.modes.Has("skip");
  scene.Set(SKIP, {.visible = may_skip, .input = may_skip});
  Open();
  FillRing();
}

void PuzzleHelp::Reload(double part) {
  // A part of 1 means the full 15 seconds, 0.5 means 7.5. Above 1 the ring would start below zero.
  scene.StartTimer(TIMER, part * RELOAD_TIME);
  FillRing();
}

double PuzzleHelp::GetTimeRemain() const { return scene.TimeLeft(TIMER); }

void PuzzleHelp::FillRing() {
  const double left = GetTimeRemain();
  scene.Set(AWAKE, {.alp = left > 0 ? 0 : 1});
  // With 6 seconds left the ring starts at 1 - 6/15 = 0.6 and is full when the timer ends; then
  // the button lights up. Show calls this too, so a reopened panel picks up the wait where it
  // stands.
  scene.Animate(RING, Track::SWEEP, {{0, 1 - left / RELOAD_TIME}, {left, 1}},
                [this] { scene.Set(AWAKE, {.alp = 1}); });
}

void PuzzleHelp::SkipPart() {
  level.audio.PlayAudio("sfx", "common/audio/aud_click_menu");
  const std::string room = level.room.GetCurrent();
  // In a room without this in its name a press gives the click sound and nothing more.
  if (room.find("mg_superpuzzle") == room.npos) return;
  if (GetTimeRemain() > 0) return level.interface.DialogShow("hnt_not_ready");
  if (Module* puzzle = level.FindModule(room)) puzzle->SkipPuzzlePart();
  // Reached only by a skip that was not refused, so a press that came too early leaves no mark in
  // the progress.
  level.progress.Entry(level.mini_games.GetMiniGameEvent())["skippuzzle_clk"] = true;
}
