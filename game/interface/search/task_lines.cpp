#include "game/interface/search/task_lines.h"

#include "engine/engine.h"
#include "game/interface/controls/texts.h"
#include "game/level.h"
#include "game/names.h"

namespace {

constexpr double LARGEST_LETTERS = 100;
constexpr Colour MARKED{0.996, 0.648, 0.277};

constexpr double GLOW_SECONDS = 0.7, FADE_SECONDS = 0.3;
constexpr double STROKE_BEYOND_TEXT = 14;

}  // namespace

TaskLines::TaskLines(Level& level, std::string name, const Look& look)
    : Widget(level, name), panel_(GetObjectName(name)), look_(look) {}

std::string TaskLines::Slot(std::size_t line) const {
  return "obj_int_" + panel_ + "_task_" + std::to_string(line + 1);
}
std::string TaskLines::Text(std::size_t line) const {
  return "txt_int_" + panel_ + "_task_" + std::to_string(line + 1);
}
std::string TaskLines::Stroke(std::size_t line) const {
  return "spr_" + panel_ + "_task_line_" + std::to_string(line + 1);
}
std::string TaskLines::Glow(std::size_t line) const {
  return "spr_int_" + panel_ + "_task_" + std::to_string(line + 1);
}
std::string TaskLines::PictureList(const std::string& scene_name) const {
  return "obj_" + scene_name + "_" + panel_;
}

void TaskLines::Init(double z) {
  Widget::Init(z);
  // The scene data has a pattern where the lines belong.
  const std::string pattern = "obj_int_" + panel_ + "_task";
  for (std::size_t line = 1; line <= LINES; ++line) {
    scene.Clone(pattern, "_" + std::to_string(line), scene.Parent(pattern));
  }
  scene.Delete(pattern);
}

// --- The list

void TaskLines::Show(Search search) {
  search_.emplace(std::move(search));
  lines_ = std::min(search_->tasks().size(), LINES);
  DrawLines();
  SlideIn(lines_);
}

void TaskLines::Revise(Search search, std::size_t lines) {
  if (!search_) return;
  const std::vector<HoTask> before = search_->tasks();
  const std::vector<HoTask>& now = search_.emplace(std::move(search)).tasks();
  const bool as_many = std::exchange(lines_, std::min(lines, LINES)) == std::min(lines, LINES);
  if (!as_many || !std::ranges::equal(before, now, {}, &HoTask::name, &HoTask::name)) return DrawLines();
  for (std::size_t line = 0; line < lines_; ++line) {
    if (before[line].marked != now[line].marked) DrawLine(line);
  }
}

void TaskLines::DrawLines() {
  for (std::size_t line = 0; line < LINES; ++line) {
    scene.StopAnimation(Glow(line), Track::ALPHA);
    scene.Set(Glow(line), {.alp = 0});
    scene.Set(Slot(line), {.visible = line < lines_});
    if (line >= lines_) continue;
    const Vec place = PlaceOf(line, lines_).at;
    scene.Set(Slot(line), {.x = place.x, .y = place.y});
  }
  letters_ = LARGEST_LETTERS;
  for (std::size_t line = 0; line < lines_; ++line) DrawLine(line);  // finds the longest
  for (std::size_t line = 0; line < lines_; ++line) DrawLine(line);
}

void TaskLines::Hide() {
  if (!search_) return;
  search_.reset();
  SlideOut();
}

void TaskLines::DrawLine(std::size_t line) {
  const HoTask& task = search_->tasks()[line];
  const bool completed = task.count == 0;
  const Vec room = PlaceOf(line, lines_).size;
  scene.Set(Text(line),
            {.colour = task.marked ? MARKED
                       : completed ? look_.completed
                                   : look_.normal,
             .text = task.count > 1 ? "str_int_taskpanel_pattern_multiple" : "str_int_taskpanel_pattern",
             .param0 = level.engine.strings.Get(search_->TextKey(task)),
             .param1 = std::to_string(task.count),
             .width = room.x});
  FitText(scene, Text(line), {0, room.y});
  letters_ = std::min(letters_, scene.Get(Text(line)).writing.size);
  scene.Set(Text(line), {.size = letters_});

  const double width = scene.Size(Text(line)).x + STROKE_BEYOND_TEXT;
  const double length = width / std::max(1.0, scene.Size(Stroke(line)).x);
  scene.Set(Stroke(line), {.x = -width / 2, .scale_x = length, .visible = completed});
  scene.Set(Slot(line), {.z = completed ? -1.0 : 0.0});
}

std::size_t TaskLines::LineOf(const std::string& task) const {
  if (!search_) return LINES;
  const std::size_t line =
      std::ranges::find(search_->tasks(), task, &HoTask::name) - search_->tasks().begin();
  return line < lines_ ? line : LINES;
}

void TaskLines::Flash(const std::string& task) {
  const std::size_t line = LineOf(task);
  if (line == LINES) return;
  scene.Animate(Glow(line), Track::ALPHA,
                {{GLOW_SECONDS, 1, Curve::EASE_OUT}, {GLOW_SECONDS + FADE_SECONDS, 0, Curve::EASE_OUT}});
}

void TaskLines::Count(const std::string& task) {
  const std::size_t line = LineOf(task);
  if (line != LINES) DrawLine(line);
}

// --- Pictures in place of the words

void TaskLines::HideTextPanel(const std::string& scene_name) {
  scene.Set(scene.Parent(Slot(0)), {.visible = false});
  scene.Attach(PictureList(scene_name), look_.frame);
}

void TaskLines::ShowTextPanel(const std::string& scene_name) {
  scene.Set(scene.Parent(Slot(0)), {.visible = true});
  if (scene.Exists(PictureList(scene_name))) scene.Detach(PictureList(scene_name));
}
