#include "game/content/seek/seeker.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/content/director.h"
#include "game/content/rows/shared.h"
#include "game/interface/inventory/pickup.h"
#include "game/interface/search/task_lines.h"
#include "game/level.h"
#include "game/play/items.h"
#include "game/player/progress.h"
#include "game/telling/delays.h"

namespace {

using Named = Mention::Kind;

}  // namespace

Seeker::Seeker(Place& place, const Seek& seek)
    : Actor(place),
      seek_(seek),
      name_(place.prefix),
      event_("win_" + name_),
      is_scene_(place.name.starts_with("ho_")),
      begun_(place.Add({event_, seek.needs, seek.lasting, HintRecord{.type = HintRecord::Type::WIN}})),
      rests_(seek.rests.IsGiven() ? seek.rests : Never()) {
  place.Mention(rests_);
  for (const Handling& handling : seek.handlings) Add(handling);
  for (const Lid& lid : seek.lids) Add(lid);
  for (const Task& task : seek.tasks) Add(task);
  for (const std::string& object : seek.halves.odd) {
    place.Claim(
        object, {begun_, Not(rests_)}, [this, object] { Choose(object, nullptr); }, seek.halves.cursor);
  }
  for (const Seek::Clue& clue : seek.clues) place.Mention(Named::OBJECT, clue.object);
  if (seek.list.pictures) place.Mention(Named::OBJECT, "obj_" + name_ + "_taskpanel");
  place.Mention(Named::SOUND, seek.sound);
  if (!seek.halves.sound.empty()) place.Mention(Named::SOUND, seek.halves.sound);
  if (!seek.list.title.empty()) place.Mention(Named::TEXT, seek.list.title);
  CheckLinks();
  CheckList();
  AddEnding();
  level.director.searches[event_] = [this] { FindAll(); };
}

// --- What lies behind what

const Seeker::Link& Seeker::AddLink(const std::string& name, const Names& behind, const Condition& done,
                                    const Condition& needs, const std::vector<Names>& hint) {
  place.Mention(needs);
  Link& link = links_[name];
  link.behind = behind;
  link.done = done;
  link.free = {needs, Condition([this, name](Level&) { return IsFree(name); })};
  link.possible = {begun_, Not(rests_), Not(done), link.free};
  for (const Names& objects : hint) link.hint.push_back(StepOf(objects));
  return link;
}

bool Seeker::IsUnlocked(const std::string& name) const {
  return std::ranges::all_of(links_.at(name).behind, [this](const std::string& other) {
    return links_.contains(other) && links_.at(other).done(level);
  });
}

bool Seeker::IsFree(const std::string& name) const {
  const auto covers_it = [&](const Lid& lid) {
    return lid.covers && links_.at(lid.name).done(level) &&
           std::ranges::count(links_.at(name).behind, lid.name) == 0;
  };
  return IsUnlocked(name) && std::ranges::none_of(seek_.lids, covers_it);
}

void Seeker::CheckLinks() const {
  for (const auto& [name, link] : links_) {
    for (const std::string& other : link.behind) {
      if (!links_.contains(other))
        level.engine.Complain(event_ + " has no " + other + " for " + name + " to lie behind");
    }
  }
}

void Seeker::CheckList() const {
  Names always_listed, pictures;
  for (const Task& task : seek_.tasks) {
    if (!task.listed.IsGiven()) always_listed.push_back("spr_" + name_ + "_taskpanel_" + task.name);
  }
  std::ranges::copy_if(always_listed, std::back_inserter(pictures),
                       [this](const std::string& picture) { return scene.Exists(picture); });
  const bool has_words = !seek_.list.pictures && seek_.list.counter.empty();
  if (has_words && always_listed.size() > TaskLines::LINES)
    place.Mention(Named::FAULT, name_ + " has more things to find than lines for them");
  // Where there are none, the scene asks in its own way.
  if (!pictures.empty() && pictures != always_listed)
    place.Mention(Named::FAULT, name_ + " lacks the picture of a thing in its list");
}

// --- Tasks, handlings and lids

void Seeker::Add(const Task& task) {
  const std::vector<Names> finds = FindsOf(task);
  const std::vector<Names> hint = task.hint.empty() ? finds : std::vector<Names>{task.hint};
  const Link& link = AddLink(task.name, task.behind, Found(name_, task.name, task.count), task.needs, hint);
  const Condition possible = {link.possible, Condition([this, &task](Level&) { return IsListed(task); })};
  place.Mention(Named::SOUGHT, "task " + task.name, name_);
  place.Mention(task.listed);
  place.Mention(task.before);
  place.Mention(task.play);
  if (!seek_.list.pictures && seek_.list.counter.empty())
    place.Mention(Named::TEXT, "tsk_" + name_ + "_" + task.name);
  ApplyWhen(link.done, task.lasting);

  for (const Names& objects : finds) {
    const Condition found(
        [this, one = objects[0]](Level&) { return CountFinds(level, name_, "object", one) > 0; });
    for (const std::string& object : objects) {
      if (task.by_itself) break;
      const auto press = [=, this, &task] {
        if (task.is_pair) return Choose(object, &task);
        level.stage.Play(task.before, [=, this, &task] { Find(task, objects); });
      };
      place.Claim(object, {possible, Not(found)}, press, task.is_pair ? seek_.halves.cursor : "");
    }
    place.Watch(found, [this, objects](bool gone) {
      if (gone) TakeOut(objects);
    });
  }
  if (task.by_itself || task.object == NONE) {
    place.WhenDue(possible, [=, this, &task] { Find(task, finds.empty() ? Names() : finds[0]); });
  }
}

void Seeker::Add(const Handling& handling) {
  Names objects = {handling.object, handling.onto};
  std::erase(objects, "");
  const Condition begins([this, &handling](Level&) { return IsUnlocked(handling.name); });
  const Link& link = AddLink(handling.name, handling.behind, Handled(name_, handling.name),
                             {handling.needs, IsPauseOver(handling.pause, begins)}, {objects});
  place.Mention(Named::SOUGHT, "handling " + handling.name, name_);
  ApplyWhen(link.done, handling.lasting);
  place.Mention(handling.play);
  place.Mention(handling.after);
  const Action perform = [this, &handling] {
    level.stage.Play(WithSound(place, handling.name, handling.play), [this, &handling] {
      SetFlag(handling.name, true);
      level.stage.Play(handling.after);
    });
  };
  if (handling.object.empty()) return place.WhenDue(link.possible, perform);
  if (handling.hidden) return LetFind(handling, link.possible, perform);
  if (handling.onto.empty()) return place.Claim(handling.object, link.possible, perform, "CURSOR_HAND");
  LetDrag(handling, link.possible, perform);
}

Condition Seeker::IsPauseOver(double seconds, const Condition& begins) {
  if (seconds == 0) return {};
  const auto over = std::make_shared<bool>();
  const Action end = [=, this] {
    *over = true;
    level.director.Refresh();
  };
  place.Watch({begun_, begins}, [=, this](bool begun) {
    if (begun) level.delays.DelayFunc(seconds, end, place.Root());
  });
  return Condition([over](Level&) { return *over; });
}

void Seeker::LetFind(const Handling& handling, const Condition& possible, const Action& perform) {
  const auto find = [this, &handling, perform] {
    level.stage.PlayBeside({PlaySound("aud_hide_sfx")});
    PickUp(level, handling.object, GLITTER_SECONDS);
    level.stage.Apply({Hide(handling.object)});  // only its glitter stays for a moment
    perform();
  };
  place.Claim(handling.object, possible, find, "");
  place.At(Place::Moment::PRE_OPEN, [this, &handling] {
    if (Handled(name_, handling.name)(level)) level.stage.Apply({Delete(handling.object)});
  });
}

void Seeker::LetDrag(const Handling& handling, const Condition& possible, const Action& perform) {
  const std::string &object = handling.object, shadow = object + "_shadow";
  const auto drop = [=, this, &handling] {
    if (level.engine.input.IsCancelled()) return false;
    const bool fits = Overlap(object, handling.onto);
    if (fits) perform();
    if (!fits && handling.remarks_miss) level.items.WrongApply();
    return fits;
  };
  const auto take = [=, this, &handling] {
    level.stage.PlayBeside({Hide(shadow)});
    if (!handling.silent) level.stage.PlayBeside({PlaySound("aud_get")});
  };
  Carry(object,
        {.on_take = take, .on_drop = drop, .on_back = [=, this] { level.stage.Blend({Show(shadow)}); }});
  place.Mention(Named::TARGET, object);
  place.Watch(possible, [=, this](bool on) { level.stage.Apply({Put(object, {.input = on})}); });
  place.Watch(Handled(name_, handling.name), [=, this](bool used) {
    if (used) level.stage.Blend({Delete(object), Delete(shadow)});
  });
  place.Mention(handling.wrong);
  const Action wrong = [this, &handling] {
    level.stage.Play(WithSound(place, "hh_" + handling.name, handling.wrong));
  };
  place.Claim(handling.onto, possible, wrong, handling.wrong.empty() ? "" : "CURSOR_USE");
}

void Seeker::Add(const Lid& lid) {
  const Condition open = IsOpen(name_, lid.name);
  const Link& link = AddLink(lid.name, lid.behind, open, lid.needs, {{lid.object}});
  const auto turn = [this, &lid](bool opens) {
    return [this, &lid, opens] {
      turns_ = true;
      SetFlag(lid.name, opens);
      turns_ = false;
      // A badge in a note glitters while that grows.
      for (const Task& task : seek_.tasks) {
        const bool lies_in_it = std::ranges::count(task.behind, lid.name) > 0;
        if (task.by_itself && lies_in_it && links_.at(task.name).possible(level))
          Find(task, FindsOf(task)[0]);
      }
    };
  };
  place.Mention(Named::SOUGHT, "lid " + lid.name, name_);
  place.Mention(lid.opens);
  place.Mention(lid.shuts);
  place.Claim(lid.object, link.possible, turn(true), lid.covers ? "CURSOR_LOUPE" : "CURSOR_HAND");
  for (const std::string& object : lid.shut_by) {
    place.Claim(object, {open, Not(rests_), lid.covers ? Condition() : link.free}, turn(false),
                lid.covers ? "CURSOR_DOWN" : "CURSOR_HAND");
  }
  place.Watch(open, [this, &lid](bool is_open) {
    // It may lie outside what a phone had enlarged.
    if (is_open && lid.covers) level.engine.messages.Send("Command_Level_ResetZoomHO");
    const Steps& steps = is_open ? lid.opens : lid.shuts;
    turns_ ? level.stage.Play(steps) : level.stage.Blend(steps);
  });
  if (lid.covers) {
    place.WhenDue({open, Any({rests_, event_})}, turn(false));
    place.OnBackKey(open, turn(false));
  }
  place.At(Place::Moment::PRE_OPEN, [this, &lid, open, has_started = true]() mutable {
    const bool stays = !std::exchange(has_started, false) && lid.stays;
    if (!open(level) || stays) return;
    level.stage.Apply(lid.shuts);  // before the player sees it
    SetFlag(lid.name, false);
  });
}

void Seeker::SetFlag(const std::string& flag, bool on) {
  level.progress.Entry(event_)[flag] = on;
  level.director.Refresh();
}

void Seeker::ApplyWhen(const Condition& condition, const Steps& steps) {
  if (steps.empty()) return;
  place.Mention(steps);
  place.Watch(condition, [this, &steps](bool holds) {
    if (holds) level.stage.Blend(steps);
  });
}
