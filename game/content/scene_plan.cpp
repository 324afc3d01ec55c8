#include "game/content/scene_plan.h"

#include "game/content/director.h"
#include "game/help/hints.h"
#include "game/help/tutorial.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/places/events.h"
#include "game/play/scenes.h"
#include "game/player/achievements.h"
#include "game/player/progress.h"
#include "game/telling/audio.h"

PlannedScene::PlannedScene(Level& level, const ScenePlan& plan)
    : Module(level, "ho_" + plan.name), plan_(plan) {
  exitroom = "rm_" + plan.room;
}

ModulePlan MakeScene(const ScenePlan& plan) {
  return {"ho_" + plan.name,
          [&plan](Level& level, const std::string&) { return std::make_unique<PlannedScene>(level, plan); }};
}

std::vector<std::string> PlannedScene::Objects(const Task& task) const {
  const std::string object = "spr_" + plan_.name + "_" + task.name;
  if (task.count == 1) return {object};
  std::vector<std::string> objects;
  for (int i = 1; i <= task.count; ++i) objects.push_back(object + std::to_string(i));
  return objects;
}

void PlannedScene::Init() {
  const std::string event = "win_" + plan_.name, gate = "gho_" + plan_.room + "_" + plan_.name;
  level.hints.Add(
      event, {.type = HintRecord::Type::WIN,
              .room = exitroom,
              .zz = name,
              .zz_gate = gate,
              .possible = [this, gate] { return level.scene.Exists(gate) && level.scene.Get(gate).input; }});
  for (const Task& task : plan_.tasks) {
    for (const std::string& object : Objects(task)) {
      level.scene.Bind(object, On::PRESS,
                       [this, object, &task] { level.scenes.HoTaskFind(object, task.name); });
    }
  }

  level.director.mentions.push_back({Mention::Kind::ITEM_GIVEN, plan_.reward, {}, event});
  level.events.AddSubscriber(event, [this, event] {
    if (!plan_.reward.empty() && level.progress.IsEventDone(event)) {
      level.interface.InventoryItemAdd("inv_" + plan_.reward, "spr_" + plan_.name + "_win");
    }
  });
  level.events.AddSubscriber(
      event,
      [this, event, gate] {
        if (!level.progress.IsEventDone(event)) return;
        level.scene.Delete(gate);
        level.stage.Apply(plan_.room_after);
      },
      exitroom);
  level.events.AddSubscriber(
      event, [this] { level.scenes.ProcessHoStart(plan_.name); }, name);
}

void PlannedScene::PreOpen() {
  const std::string event = "win_" + plan_.name;
  if (!level.progress.IsEventStart(event)) level.scenes.InitHo(plan_.name);
  std::vector<HoTask> tasks;
  for (const Task& task : plan_.tasks) {
    HoTask& listed = tasks.emplace_back(HoTask{.name = task.name, .count = task.count});
    for (const std::string& object : Objects(task)) listed.hint.push_back({.objects = {object}});
  }
  level.interface.TaskPanelShow(std::move(tasks));
  level.audio.PlayMusEnv("common/audio/aud_ho_mus", true);
}

void PlannedScene::Open() { level.tutorial.TutorialShow(Tutorial::SEARCH); }

void PlannedScene::PreClose() {
  level.interface.TaskPanelHide();
  level.audio.PlayMusEnv();
}

void PlannedScene::HoComplete() { level.achievements.PassingHoWin(); }
