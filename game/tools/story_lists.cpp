#include "game/tools/story_lists.h"

#include <algorithm>

#include "game/help/hints.h"
#include "game/level.h"
#include "game/names.h"
#include "game/tools/looks.h"
#include "game/tools/panel.h"
#include "game/tools/tools.h"

namespace {

constexpr Looks::KindColour ROOMS[] = {{"ho", {1, 1, 0.85}}, {"mg", {1, 0.85, 1}}, {"rm", {1, 0.85, 0.85}}};

constexpr Looks::KindColour EVENTS[] = {{"use", {1, 0.8, 0.8}},   {"get", {0.8, 1, 0.8}},
                                        {"opn", {0, 0, 0}},       {"win", {0.9, 0.3, 0.9}},
                                        {"mmg", {1, 0.65, 0.65}}, {"dlg", {0, 0.8, 0.8}}};

Colour Darker(Colour colour) {
  for (double* channel : {&colour.r, &colour.g, &colour.b}) *channel -= *channel > 0.4 ? 0.4 : 0;
  return colour;
}

}  // namespace

StoryLists::StoryLists(Tools& tools, DevPanel& panel)
    : tools_(tools),
      panel_(panel),
      level_(tools.level),
      rooms_(level_.scene, "room"),
      progress_(level_.scene, "progress") {
  panel.fill["room"] = [this] { ShowRooms(); };
  panel.fill["progress"] = [this] { ShowProgress(); };
  level_.scene.Bind("spr_cheater_progress_check_back", On::PRESS, [this] { ProgressCheckDown(); });
}

void StoryLists::ShowRooms() {
  std::vector<ListRecord> records;
  for (const Choice& room : RoomsToEnter(level_)) {
    records.push_back({.text = room.name, .bar = Looks::ColourOf(room.name, ROOMS), .press = [this, room] {
                         room.choose();
                         panel_.ButtonDown("room");
                       }});
  }
  rooms_.Fill(std::move(records));
}

void StoryLists::ShowProgress() {
  std::vector<ListRecord> records;
  for (const Choice& step : StepsToReach(level_, tools_.stepping)) {
    if (is_show_done_ || !step.is_done) records.push_back(RecordOf(step));
  }
  progress_.Fill(std::move(records));
}

void StoryLists::ProgressCheckDown() {
  is_show_done_ = !is_show_done_;
  level_.scene.Set("txt_cheater_progress_check", {.literal = is_show_done_ ? "hide done" : "show done"});
  ShowProgress();
}

ListRecord StoryLists::RecordOf(const Choice& step) const {
  const std::string& event = step.name;
  const std::string marks = MarksOf(event);
  const Colour colour = Looks::ColourOf(event, EVENTS);
  const bool is_opening = event.starts_with("opn_");
  return {
      .text = marks + event,
      .bar = step.is_done ? Darker(colour) : colour,
      .letters = is_opening ? Colour{1, 1, 1} : Colour{0, 0, 0},
      .press =
          [this, step] {
            step.choose();
            panel_.ButtonDown("progress");
          },
      .marks = int(marks.size()),
      .is_complex = event.starts_with("get_") && level_.scene.Exists("deploy_inv_" + GetObjectName(event))};
}

std::string StoryLists::MarksOf(const std::string& event) const {
  const HintRecord* hint = level_.hints.Find(event);
  if (!hint) return "";
  const auto uses_it = [&](const ProgressRow& row) {
    const HintRecord* other = level_.hints.Find(row.event);
    return other && other->inv_obj == hint->inv_obj;
  };
  std::string marks;
  if (hint->room == "int_diary") marks += "*";
  if (hint->room == "int_deploy_inv") marks += "D";
  if (!hint->inv_obj.empty() && std::ranges::count_if(level_.plan.progress, uses_it) > 1) marks += "M";
  return marks;
}
