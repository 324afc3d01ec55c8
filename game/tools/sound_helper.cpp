#include "game/tools/sound_helper.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "game/level.h"
#include "game/tools/looks.h"
#include "game/tools/panel.h"
#include "game/tools/tools.h"

namespace {

constexpr const char* ROOT = "obj_cheater_soundhelper";
constexpr double LINE_HEIGHT = 20, GAP = 30, WIDTH = 196;

}  // namespace

SoundHelper::SoundHelper(Tools& tools) : scene_(tools.level.scene) {
  Add("AnimPlay", 5);
  Add("ActionsDone", 5);
  Add("UsePlace", 1);
}

SoundHelper::~SoundHelper() { scene_.Delete(ROOT); }

void SoundHelper::ShowAlone() {
  scene_.Attach(ROOT, Scene::INTERFACE);
  scene_.Set(ROOT, {.z = DevPanel::ABOVE_WINDOWS});
}

std::string SoundHelper::LineOf(const std::string& group, int line) const {
  const auto number = 1 + (std::ranges::find(groups_, group, &Group::name) - groups_.begin());
  return "txt_cheater_soundhelper_" + group + "_" + std::to_string(number) + "_" + std::to_string(line);
}

void SoundHelper::Add(const std::string& name, int lines) {
  double y = LINE_HEIGHT;
  for (const Group& group : groups_) y += LINE_HEIGHT * group.lines + GAP;
  groups_.push_back({name, lines});
  const std::string number = std::to_string(groups_.size());
  for (int line = 0; line <= lines; ++line) {
    Looks::Write(
        scene_, LineOf(name, line), ROOT, line == 0 ? name : number + "_" + std::to_string(line),
        {.y = y + LINE_HEIGHT * line, .anchor = Vec{0, 0.5}, .size = 15, .outline = 2, .align = Align::LEFT});
  }
}

// On top; the oldest makes room.
void SoundHelper::Show(const std::string& name, const std::string& text) {
  const auto group = std::ranges::find(groups_, name, &Group::name);
  for (int line = group->lines; line >= 1; --line) {
    const std::string above = line == 1 ? text : scene_.Say(scene_.Get(LineOf(name, line - 1)));
    scene_.Set(LineOf(name, line), {.literal = above});
    Looks::Fit(scene_, LineOf(name, line), WIDTH);
  }
}

void SoundHelper::Play(const std::string& object, const std::string& animation, Action end) {
  const double seconds = scene_.PlaySeconds(object, animation);
  scene_.Play(object, animation, [=, this] {
    char length[32];
    std::snprintf(length, sizeof length, "%.2f", std::ceil(seconds * 100 - 1e-6) / 100);
    if (scene_.Exists(object)) Show("AnimPlay", animation + " > " + length);
    if (end) end();
  });
}
