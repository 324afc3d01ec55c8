#include "tests/driver.h"

#include <algorithm>
#include <set>
#include <stdexcept>

#include "engine/backend/silent.h"
#include "engine/platform/folders.h"
#include "engine/scene/properties.h"
#include "game/content/director.h"
#include "game/interface/buttons/recharge_button.h"
#include "game/interface/cards/thought_bar.h"
#include "game/interface/interface.h"
#include "game/interface/reading.h"
#include "game/launch.h"
#include "game/names.h"
#include "game/phone/port.h"
#include "game/places/events.h"
#include "game/places/navigation.h"
#include "game/places/room.h"
#include "game/play/input_lock.h"
#include "game/player/progress.h"
#include "levels/levels.h"
#include "tests/sample/sample.h"

namespace {

constexpr double LONGEST_SETTLE = 240;  // the last film and the credits follow each other

std::string Join(const std::vector<std::string>& words) {
  std::string line;
  for (const std::string& word : words) line += (line.empty() ? "" : " ") + word;
  return line;
}

std::string Word(std::istringstream& words) {
  std::string word;
  if (!(words >> word)) throw std::runtime_error("a word is missing");
  return word;
}

double Number(std::istringstream& words) {
  double number;
  if (!(words >> number)) throw std::runtime_error("a number is missing");
  return number;
}

std::string Rest(std::istringstream& words) {
  std::string rest;
  std::getline(words >> std::ws, rest);
  return rest;
}

// As the window names them.
std::string KeyName(std::istringstream& words) {
  const std::string key = Rest(words), alone = key.starts_with("alt+") ? key.substr(4) : key;
  std::set<std::string> named = {"escape",   "return",     "backspace", "tab",     "space",      "left",
                                 "right",    "up",         "down",      "pageup",  "pagedown",   "home",
                                 "end",      "insert",     "delete",    "pause",   "scrolllock", "numlock",
                                 "left alt", "left shift", "keypad +",  "keypad -"};
  for (int number = 1; number <= 12; ++number) named.insert("f" + std::to_string(number));
  for (int number = 0; number <= 9; ++number) named.insert("keypad " + std::to_string(number));
  const bool is_sign = alone.size() == 1 && (std::islower(alone[0]) || std::isdigit(alone[0]));
  if (!is_sign && !named.contains(alone)) throw std::runtime_error("there is no key " + key);
  return key;
}

std::string OneLine(std::string text) {
  for (auto at = text.find('\n'); at != text.npos; at = text.find('\n', at)) text.replace(at, 1, "\\n");
  return text;
}

std::string YesNo(bool yes) { return yes ? "yes" : "no"; }

}  // namespace

Driver::Driver() {
  const auto place = [](Words& words) {
    const double x = Number(words);
    return Vec{x, Number(words)};
  };
  commands_ = {
      {"start", [this](Words& words) { return Start(words); }},
      {"wait",
       [this](Words& words) {
         Step(int(Number(words) / Engine::TICK + 0.5));
         return "";
       }},
      {"settle", [this](Words&) { return Settle(); }},
      {"tick",
       [this](Words& words) {
         settle_tick = Number(words);
         return "";
       }},
      {"click", [this](Words& words) { return Click(Word(words)); }},
      {"read", [this](Words&) { return ReadOn(); }},
      {"answer", [this](Words& words) { return Answer(int(Number(words))); }},
      {"meet",
       [this](Words& words) {
         const std::string one = Word(words), other = Word(words);
         return WaitToMeet(one, other, Number(words));
       }},
      {"skip", [this](Words&) { return ClickRecharged("skip", level().interface.Find<ButtonSkip>()); }},
      {"hint", [this](Words&) { return ClickRecharged("hint", level().interface.Find<ButtonHint>()); }},
      {"press",
       [this, place](Words& words) {
         const Vec point = place(words);
         const std::string hit = engine_->input.ObjectAt(point);
         Press(point);
         return hit;
       }},
      {"hover",
       [this](Words& words) {
         engine_->input.Move(Place(words, &Driver::PointToHit));
         Step(1);
         return "";
       }},
      {"drag", [this](Words& words) { return Drag(words); }},
      {"hold",
       [this](Words& words) {
         engine_->input.Move(Place(words, &Driver::PointToPress));
         engine_->input.Press();
         Step(1);
         return "";
       }},
      {"release",
       [this](Words&) {
         engine_->input.Release();
         Step(1);
         return "";
       }},
      {"type",
       [this](Words& words) {
         engine_->input.Type(Rest(words));
         return "";
       }},
      {"key",
       [this](Words& words) {
         engine_->input.Key(KeyName(words));
         Step(1);
         return "";
       }},
      {"send",
       [this](Words& words) {
         const std::string message = Word(words), value = Rest(words);
         engine_->messages.Send(message, value.empty() ? EmptyRecord() : Value::parse(value));
         Step(1);
         return "";
       }},
      {"show",
       [this](Words& words) {
         const std::string screen = Word(words);
         level().port.Show(screen, Rest(words));
         return Settle();
       }},
      {"energy",
       [this](Words& words) {
         engine_->phone.SetEnergy(int(Number(words)));
         return "";
       }},
      {"film",
       [this](Words& words) {
         const std::string story = Word(words), film = "vid_driver";
         if (engine_->storyboards.Get(story).shots.empty()) throw std::runtime_error("no film " + story);
         Scene& scene = engine_->scene;
         scene.Create(film, Kind::VIDEO, Scene::INTERFACE);
         // On a computer the interface is a little narrower than the screen.
         scene.Set(film, {.x = scene.FromField(Scene::INTERFACE, {512, 384}).x,
                          .y = 384,
                          .z = 1e6,
                          .scale_x = 1 / scene.Get(Scene::INTERFACE).scale_x,
                          .story = story});
         scene.Play(film);
         return "";
       }},
      {"get",
       [this](Words& words) {
         const std::string object = Word(words);
         return Get(object, Word(words));
       }},
      {"exists", [this](Words& words) { return YesNo(engine_->scene.Exists(Word(words))); }},
      {"at", [this, place](Words& words) { return engine_->input.ObjectAt(place(words)); }},
      {"room", [this](Words&) { return level().room.GetCurrent(); }},
      {"zones", [this](Words&) { return Join(level().navigation.GetListSubRoom()); }},
      {"inventory",
       [this](Words&) {
         std::vector<std::string> items;
         const std::string holder = "hub_int_inventory_";
         std::vector<std::string> children = engine_->scene.Children("obj_int_inventory");
         std::ranges::stable_sort(children, {},
                                  [this](const auto& child) { return engine_->scene.Get(child).x; });
         for (const std::string& child : children) {
           if (child.starts_with(holder)) items.push_back(child.substr(holder.size()));
         }
         return Join(items);
       }},
      {"windows", [this](Words&) { return Join(level().interface.overlays()); }},
      {"done",
       [this](Words& words) {
         const std::string event = Word(words);
         const Progress& progress = level().progress;
         // A level's start makes an entry for each of its events.
         if (!progress.Find(progress.current, event)) throw std::runtime_error("there is no event " + event);
         return YesNo(progress.IsEventDone(event));
       }},
      {"state", [this](Words& words) { return State(Word(words)); }},
      {"set",
       [this](Words& words) {
         const std::string path = Word(words);
         return Set(path, Value::parse(Rest(words)));
       }},
      {"give", [this](Words& words) { return Give(words); }},
      {"goto", [this](Words& words) { return Goto(Word(words)); }},
      {"messages", [this](Words&) { return Join(std::exchange(messages_, {})); }},
      {"shot",
       [this](Words& words) {
         const std::string file = Rest(words);
         engine_->painter.Paint();
         if (!engine_->painter.WritePng(file)) throw std::runtime_error("cannot write " + file);
         return "";
       }},
      {"close",
       [this](Words&) {
         engine_->Close();
         return "";
       }},
      {"switch",
       [this](Words& words) {
         std::string name = Word(words), param;
         words >> param;
         if (!game_->FindPlan(name)) throw std::runtime_error("there is no level called " + name);
         game_->LevelSwitch(name, param);
         return Settle();
       }},
  };
}

Driver::~Driver() = default;

std::string Driver::Run(const std::string& line) {
  Words words(line);
  std::string name;
  if (!(words >> name) || name.starts_with("#")) return "ok";
  const auto command = commands_.find(name);
  if (command == commands_.end()) return "error: there is no command " + name;
  if (!game_ && name != "start" && name != "tick") return "error: start the game first";
  try {
    fault_.clear();
    const std::string answer = command->second(words);
    if (!fault_.empty()) throw std::runtime_error("a handler has failed: " + fault_);
    return answer.empty() ? "ok" : "ok " + OneLine(answer);
  } catch (const std::exception& error) {
    return "error: " + OneLine(error.what());
  }
}

std::string Driver::Start(Words& words) {
  Engine::Setup setup{.data = DataFolder(), .profiles = ""};
  std::vector<std::string> others;
  bool tutorial = false, coins = false, offline = false;
  unsigned seed = 1;
  for (std::string word; words >> word;) {
    if (word == "--size") {
      char x;
      const std::string size = Word(words);
      if (!(std::istringstream(size) >> setup.screen.width >> x >> setup.screen.height))
        throw std::runtime_error("no size: " + size);
    } else if (word == "--profiles") {
      setup.profiles = Word(words);
    } else if (word == "--tutorial") {
      tutorial = true;
    } else if (word == "--coins") {
      coins = true;
    } else if (word == "--offline") {
      offline = true;
    } else if (word == "--seed") {
      seed = unsigned(Number(words));
    } else {
      others.push_back(word);
    }
  }
  Launch launch;
  launch.Read(others);
  // Without a folder of its own a run keeps nothing, and does not see what another one kept.
  scratch_ = std::make_unique<ScratchFolder>();
  if (setup.profiles.empty()) setup.profiles = scratch_->path();

  game_.reset();
  engine_.reset();
  speaker_ = std::make_unique<SilentSpeaker>();
  window_ = std::make_unique<SilentWindow>();
  engine_ = std::make_unique<Engine>(setup, *speaker_, *window_);
  launch.SetUp(*engine_);
  engine_->device.Seed(seed);
  engine_->device.clock = [this] { return now_; };
  Phone& phone = engine_->phone;
  if (coins) phone.energy_kind = "coins";
  phone.online = !offline;
  engine_->on_trace = [this](const std::string& line) { traces_.push_back(line); };
  engine_->on_complaint = [this](const std::string& line) { complaints_.push_back(line); };
  engine_->messages.on_send_any = [this](const Value& sent) {
    messages_.push_back(sent["name"].get<std::string>());
    if (messages_.back() == Engine::SCRIPT_ERROR) fault_ = Read(sent["record"], "what", "");
  };
  auto all = AllLevels();
  all.push_back(SampleLevel());
  for (const LevelPlan& own : levels) {
    std::erase_if(all, [&](const LevelPlan& plan) { return plan.name == own.name; });
    all.push_back(own);
  }
  auto game = std::make_unique<Game>(*engine_, std::move(all));
  game->Start(launch.level, launch.param);
  game_ = std::move(game);
  if (!tutorial && !game_->level().IsMenu()) game_->level().kx_global["see_tutorial"]["state"]["no"] = -1;
  Step(1);
  return "";
}

void Driver::Step(int ticks, double seconds) {
  for (int i = 0; i < ticks && !engine_->HasQuit(); ++i) {
    now_ += seconds;
    engine_->Step(seconds);
    if (after_step) after_step();
  }
}

std::string Driver::Settle() {
  const auto busy = [this] {
    return engine_->IsSwitching() || engine_->scene.HasPendingEnds() ||
           engine_->transporter.HasPendingEnds() || level().input_lock.IsLocked();
  };
  // What ends in one tick may start something in the next.
  int quiet = 0;
  for (double passed = 0; quiet < 3; passed += settle_tick) {
    if (passed > LONGEST_SETTLE) throw std::runtime_error("nothing settles; is the input still locked?");
    Step(1, settle_tick);
    quiet = busy() ? 0 : quiet + 1;
  }
  return "";
}

// --- The pointer

Vec Driver::PointToHit(const std::string& object) {
  if (!engine_->scene.Exists(object)) throw std::runtime_error("there is no " + object);
  const Vec point = PointToDrop(object);
  const std::string hit = engine_->input.ObjectAt(point);
  if (hit != object) {
    throw std::runtime_error(object + (hit.empty() ? " takes no input" : " is covered by " + hit));
  }
  return point;
}

void Driver::Press(Vec point) {
  engine_->input.Move(point);
  engine_->Attempt([this] { engine_->input.Press(); });
  engine_->Attempt([this] { engine_->input.Release(); });
  Step(1);
}

bool Driver::ShowsThought() {
  const auto* bar = level().interface.Find<ThoughtBar>();
  return bar && bar->IsShown();
}

void Driver::EndThought() {
  if (::CanPress(level(), "obj_int_blackbartext_transpanent")) Press({512, 20});
}

bool Driver::CanPress(const std::string& object) {
  EndThought();
  return ::CanPress(level(), object);
}

bool Driver::HasToRead() { return !NextToRead(level()).empty(); }

Vec Driver::PointToPress(const std::string& object) {
  EndThought();
  if (level().interface.InventoryHas(object)) BringIntoView(object);
  return PointToHit(object);
}

std::string Driver::Click(const std::string& object) {
  Press(PointToPress(object));
  return "";
}

Vec Driver::PointToDrop(const std::string& object) {
  const auto point = engine_->input.PointOn(object);
  if (!point) throw std::runtime_error(object + " is not on the screen");
  return *point;
}

Vec Driver::Place(Words& words, Vec (Driver::*aim)(const std::string& object)) {
  const int first = (words >> std::ws).peek();
  if (first != '-' && !std::isdigit(first)) return (this->*aim)(Word(words));
  const double x = Number(words);
  return {x, Number(words)};
}

std::string Driver::Drag(Words& words) {
  const Vec from = Place(words, &Driver::PointToPress);
  const Vec to = Place(words, &Driver::PointToDrop);
  engine_->input.Move(from);
  engine_->input.Press();
  // As a hand does it: on the way for a moment, so that what is carried arrives at the pointer.
  constexpr int STEPS = 20;
  for (int i = 1; i <= STEPS; ++i) {
    engine_->input.Move(from + (to - from) * (double(i) / STEPS));
    Step(1);
  }
  engine_->input.Release();
  Step(1);
  return "";
}

// --- Short cuts

std::string Driver::Set(const std::string& path, const Value& value) {
  Value* place = &level().kx_global;
  std::istringstream names(path);
  for (std::string name; std::getline(names, name, '.');) place = &(*place)[name];
  *place = value;
  level().progress.SaveSoon();
  return "";
}

std::string Driver::Give(Words& words) {
  for (std::string event = Word(words); !event.empty(); words >> event) {
    if (event.starts_with("inv_") && engine_->scene.Exists(event)) {
      level().interface.InventoryItemAdd(std::exchange(event, {}));
      continue;
    }
    if (std::ranges::count(level().plan.progress, event, &ProgressRow::event) == 0)
      throw std::runtime_error("this level has no event " + event);
    level().progress.SetEventDone(event);
    level().events.CallEventHandler(std::exchange(event, {}));
  }
  Step(1);
  return "";
}

std::string Driver::Goto(const std::string& place) {
  if (!engine_->scene.Exists(place)) throw std::runtime_error("there is no " + place);
  if (GetObjectPrefix(place) == "zz") {
    level().director.OpenZone(place);
  } else if (!level().navigation.GotoRoom(place)) {
    throw std::runtime_error(place + " cannot be entered");
  }
  return Settle();
}

// --- Questions

std::string Driver::Get(const std::string& object, const std::string& property) {
  const Object* found = engine_->scene.Find(object);
  if (!found) throw std::runtime_error("there is no " + object);
  if (property == "width" || property == "height") {
    const Vec size = engine_->scene.Size(object);
    return Value(property == "width" ? size.x : size.y).dump();
  }
  if (property == "says") return engine_->scene.Say(*found);
  const Value value = GetProperty(*found, property);
  return value.is_string() ? value.get<std::string>() : value.dump();
}

std::string Driver::State(const std::string& path) {
  const Value* value = &level().kx_global;
  std::istringstream names(path);
  for (std::string name; std::getline(names, name, '.');) {
    if (!value->is_object() || !value->contains(name)) return "null";
    value = &(*value)[name];
  }
  return value->dump();
}
