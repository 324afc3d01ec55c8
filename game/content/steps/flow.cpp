// The steps that move the player or the story, and those that are made of other steps.
#include "game/content/director.h"
#include "game/content/steps.h"
#include "game/interface/interface.h"
#include "game/interface/inventory/inventory.h"
#include "game/level.h"
#include "game/phone/port.h"
#include "game/places/navigation.h"
#include "game/play/items.h"
#include "game/player/progress.h"

namespace {

constexpr double CLOSE_SECONDS = 0.55;  // by then a zone or a panel is gone

Step Act(std::function<void(Level&)> action, Mentions mentions = {}, double seconds = 0) {
  const auto run = [action = std::move(action), seconds](const Cue& cue, Action done) {
    if (cue.Plays()) action(cue.level);
    cue.After(seconds, std::move(done));
  };
  return Step(run, std::move(mentions));
}

Step SetMapButton(bool on) {
  return Do([on](Level& level) {
    level.interface.WidgetSetVisible("InterfaceWidget_BtnMap", on);
    level.interface.WidgetSetInput("InterfaceWidget_BtnMap", on);
  });
}

Step SetBar(bool on) {
  return Do([on](Level& level) { level.interface.WidgetSetVisible(Inventory::TYPE, on); });
}

}  // namespace

// --- The game

Step GoTo(Name place, Here here) {
  const std::string name(place);
  const auto go = [name](Level& level) {
    level.items.HideDeployInv();
    level.navigation.GotoRoom(name);
  };
  return Act(go, {{Mention::Kind::OBJECT, name, here}});
}

Step CloseZone() {
  const auto close = [](Level& level) {
    level.port.back_key.ForgiveLatePress();
    level.interface.GetCurrentInv().empty() ? level.navigation.CloseSubRoom() : level.items.HideDeployInv();
  };
  return Act(close, {}, CLOSE_SECONDS);
}

Step HideHud() {
  return Do([](Level& level) { level.interface.HudSetVisible(false, "steps"); });
}

Step ShowHud() {
  return Do([](Level& level) { level.interface.HudSetVisible(true, "steps"); });
}

Step HideMapButton() { return SetMapButton(false); }
Step ShowMapButton() { return SetMapButton(true); }

Step HideBar() { return SetBar(false); }
Step ShowBar() { return SetBar(true); }

Step Take(Name event, Here here) {
  const std::string name(event);
  return Act([name](Level& level) { level.director.Take(name); }, {{Mention::Kind::EVENT, name, here}});
}

Step Begin(Name event, Here here) {
  const std::string name(event);
  return Act([name](Level& level) { level.director.performances.at(name)(); },
             {{Mention::Kind::EVENT, name, here}});
}

Step SetDone(Name event, Here here) {
  const std::string name(event);
  return Act([name](Level& level) { level.director.Finish(name); }, {{Mention::Kind::STEP, name, here}});
}

Step TakeNote(Name event, Name field) {
  return Do([event = std::string(event), field = std::string(field)](Level& level) {
    level.progress.Entry(event)[field] = true;
  });
}

// --- Lists

Step Wait(double seconds) {
  return Step([seconds](const Cue& cue, Action done) { cue.After(seconds, std::move(done)); });
}

Step If(const Condition& condition, Steps steps, Steps otherwise) {
  const auto run = [=](const Cue& cue, Action done) {
    cue.Run(condition(cue.level) ? steps : otherwise, std::move(done));
  };
  // A branch asks for its events; it does not need them.
  return Step(run, {steps, otherwise}, Not(condition).mentions(), {condition});
}

Step ByPhobia(Fear kind, Name otherwise, const std::function<Steps(const std::string&)>& steps) {
  Steps branches;
  for (const std::string phobia : PHOBIAS[int(kind)]) {
    branches.push_back(If(Fears(kind, phobia, otherwise), steps(phobia)));
  }
  return InOrder(branches);
}

Step InOrder(Steps steps) {
  return Step([steps](const Cue& cue, Action done) { cue.Run(steps, std::move(done)); },
              std::vector<Steps>{steps});
}

Step Together(Steps steps) {
  const auto run = [steps](const Cue& cue, const Action& done) {
    // One more than there are, so that the end waits until all have begun.
    const auto left = std::make_shared<std::size_t>(steps.size() + 1);
    const Action one_done = [left, done] {
      if (--*left == 0) done();
    };
    for (const Step& step : steps) step(cue, one_done);
    one_done();
  };
  return Step(run, std::vector<Steps>{steps});
}

Step Meanwhile(Steps steps) {
  const auto run = [steps](const Cue& cue, const Action& done) {
    Cue beside = cue;
    beside.act = 0;
    beside.Run(steps);
    done();
  };
  return Step(run, std::vector<Steps>{steps});
}

Step Repeat(int times, const Steps& steps) { return InOrder(Steps(times, InOrder(steps))); }

Step Do(std::function<void(Level&)> action) {
  return Step([action = std::move(action)](const Cue& cue, const Action& done) {
    action(cue.level);
    done();
  });
}

Step Await(std::function<void(Level&, Action)> begin) {
  return Step([begin = std::move(begin)](const Cue& cue, Action done) {
    cue.WithPlayer([&](Action over) { begin(cue.level, std::move(over)); }, std::move(done));
  });
}
