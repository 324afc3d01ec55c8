#include "game/tools/bot/hand.h"

#include <algorithm>
#include <cmath>

#include "engine/engine.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/names.h"
#include "game/tools/bot/log.h"
#include "game/tools/bot/settings.h"
#include "game/tools/tools.h"

namespace {

constexpr const char* DRAG_TIMER = "tmr_bot_hand";
constexpr double DRAG_SECONDS = 0.65;
constexpr Vec AWAY{-1000, -1000};

// How an object looks to somebody who tries it all over.
struct Probes {
  Rect area;
  int hits = 0, of_object = 0;
  std::optional<Vec> found;
};

// Where the pointer would hit anything at all, and where the object: down its middle, across, then ever further out.
Probes Probe(const Input& input, const Placed& placed, Vec size) {
  constexpr int PARTS = 10;
  const Object& object = *placed.object;
  const Vec corner = object.offset - Vec{size.x * object.anchor.x, size.y * object.anchor.y};
  const Rect area = object.area.value_or(Rect{corner.x, corner.y, size.x, size.y});
  Probes probes{.area = area};
  const auto probe = [&](double x, double y) {
    const Vec point = placed.at({x, y});
    const std::string hit = input.ObjectAt(point);
    probes.hits += !hit.empty();
    if (hit != object.name) return;
    ++probes.of_object;
    if (!probes.found) probes.found = point;
  };
  const double across = std::max(1.0, std::ceil(area.w / PARTS)), columns = area.w / across;
  const double down = std::max(1.0, std::ceil(area.h / PARTS)), rows = area.h / down;
  const double x = std::ceil(across / 2), y = std::ceil(down / 2);
  for (double at = -rows; at <= rows; at += down) probe(0, at);
  for (double at = -columns; at <= columns; at += across) probe(at, 0);
  for (int row = 1; row <= rows; ++row) {
    for (int column = 1; column <= columns; ++column) {
      for (const double side : {-x, x}) {
        for (const double half : {-y, y}) probe(column * side, row * half);
      }
    }
  }
  return probes;
}

}  // namespace

BotHand::BotHand(Tools& tools) : tools_(tools), level_(tools.level) {}

BotHand::~BotHand() {
  if (level_.scene.Exists(DRAG_TIMER)) level_.scene.Delete(DRAG_TIMER);
}

void BotHand::Reset() {
  last_.clear();
  shown_.clear();
  repeats_ = 0;
  waits_.clear();
}

// --- The pointer

void BotHand::BotMouseMove(Vec point) {
  BotTrace(level_, "BotMouseMove");
  level_.engine.input.Move(point);
}

void BotHand::BotMouseLeave() {
  BotTrace(level_, "BotMouseLeave");
  level_.engine.input.Move(AWAY);
}

void BotHand::BotMouseDown(Vec point) {
  BotTrace(level_, "BotMouseDown");
  level_.engine.input.Move(point);
  level_.engine.Attempt([this] { level_.engine.input.Press(); });
}

void BotHand::BotMouseUp(Vec point) {
  BotTrace(level_, "BotMouseUp");
  level_.engine.input.Move(point);
  level_.engine.Attempt([this] { level_.engine.input.Release(); });
}

void BotHand::BotMouseClick(Vec point) {
  BotTrace(level_, "BotMouseClick");
  BotMouseDown(point);
  BotMouseUp(point);
}

void BotHand::BotMouseDragDrop(Vec from, Vec to) {
  BotTrace(level_, "BotMouseDragDrop");
  BotMouseDown(from);
  BotMouseMove(to);
  level_.scene.Create(DRAG_TIMER, Kind::TIMER, Scene::INTERFACE);
  level_.scene.StartBackgroundTimer(DRAG_TIMER, DRAG_SECONDS, [this, to] { BotMouseUp(to); });
}

bool BotHand::IsDragging() const {
  return level_.scene.Exists(DRAG_TIMER) && level_.scene.TimerRuns(DRAG_TIMER);
}

std::optional<Vec> BotHand::PointOn(const std::string& object) const {
  return level_.engine.input.PointOn(object);
}

// A mark has no size.
void BotHand::Click(const std::string& object) {
  if (level_.scene.IsLive(object)) BotMouseClick(PointOn(object).value_or(level_.scene.PositionIn(object)));
}

void BotHand::DragOnto(const std::string& object, const std::string& place) {
  const auto from = PointOn(object), to = PointOn(place);
  if (from && to) BotMouseDragDrop(*from, *to);
}

void BotHand::Combine(const std::string& one, const std::string& other) {
  if (CanBeDragged(one)) return DragOnto(one, other);
  if (CanBeDragged(other)) return DragOnto(other, one);
  // The first half of a pair lights up before the second can be clicked: that comes with the next step.
  const bool is_lit = std::exchange(half_, one) == one;
  Click(is_lit ? other : one);
  if (is_lit) half_.clear();
}

// --- Clicks

int BotHand::Repeats(const std::string& object) {
  repeats_ = std::exchange(last_, object) == object ? repeats_ + 1 : 0;
  return repeats_;
}

bool BotHand::BotTryObjClick(const std::string& object, bool directly, const std::string& more) {
  BotTrace(level_, "BotTryObjClick");
  Scene& scene = level_.scene;
  if (!scene.IsLive(object) || !scene.Get(object).input) {
    BotLog(level_, "BotTryObjClick: '" + object + "' - объект не существует или Input выключен");
    return false;
  }
  const int repeats = Repeats(object);
  if (repeats >= BotSettings::MOST_ATTEMPTS) return false;
  if (repeats == 1) ClickWhereItCanBeHit(object);
  if (repeats == 2) {
    BotLog(level_,
           "BotTryObjClick: prg_current >> '" + OrNil(event) + "'; object >> '" + object +
               "' - стандартный клик не удался (BOT_CLICKS_BEFORE_FAKE), возможно кликаем в прозрачку "
               "или объект перекрыт, пытаемся дёрнуть события объекта" +
               more);
    directly = true;
  }
  for (const On moment : {On::PRESS, On::RELEASE}) {
    const Action action = directly ? scene.GetBinding(object, moment).action : Action();
    if (action) level_.engine.Attempt(action);
  }
  return true;
}

void BotHand::ClickWhereItCanBeHit(const std::string& object) {
  const auto layout = level_.scene.Layout();
  const auto placed =
      std::ranges::find_if(layout, [&](const Placed& one) { return one.object->name == object; });
  if (placed == layout.end()) return;
  const Probes probes = Probe(level_.engine.input, *placed, level_.scene.Size(object));
  if (!probes.found) return;
  const auto& [x, y, w, h] = probes.area;
  const std::string whole = w * h == std::floor(w * h) ? std::to_string(long(w * h)) : OrNil("");
  tools_.LogTrace("BOT: Clickable point finded >> ");
  tools_.LogTrace("Проверено точек >> " + std::to_string(probes.hits) + " из " + whole);
  tools_.LogTrace("Всего найдено кликабельных точек объекта >> " + std::to_string(probes.of_object) + " ( " +
                  Value(100.0 * probes.of_object / probes.hits).dump() + " percents )");
  tools_.LogTrace(Value{probes.found->x, probes.found->y}.dump() + " " + Value{x, y, w, h}.dump());
  BotMouseClick(*probes.found);
}

// --- Items

bool BotHand::ShowItem(const std::string& item) {
  const bool is_ready = level_.engine.input.Dragged() == item || !level_.interface.InventoryHas(item);
  if (is_ready || std::exchange(shown_, item) == item) return true;
  level_.interface.InventoryOpen();
  level_.interface.InventoryShowObject(item);
  return false;
}

// What the player carries about in a puzzle has no such mark, and what opens a panel has only the drop.
bool BotHand::CanBeDragged(const std::string& object) const {
  const bool is_carried = level_.scene.GetBinding(object, On::DROP) && !level_.interface.InventoryHas(object);
  return is_carried || level_.scene.Get(object).candrag;
}

// One that is off for long is a fault, but the run has to go on.
bool BotHand::HasWaitedFor(const std::string& item, const char* what) {
  if (waits_[item] < BotSettings::WAITS_FOR_ITEM) return ++waits_[item], false;
  BotLog(level_,
         "BotTryObjUse: '" + item + "' - у объекта для драга выключен " + what + ", включаем програмно");
  return true;
}

bool BotHand::BotTryObjUse(const std::string& item, const std::string& place) {
  BotTrace(level_, "BotTryObjUse");
  Scene& scene = level_.scene;
  if (!scene.IsLive(item)) {
    BotLog(level_, "BotTryObjUse: '" + item + "' - объкт для драга не существует или Input/Drag выключен");
    return false;
  }
  if (!scene.Get(item).input) {
    if (HasWaitedFor(item, "Input")) scene.Set(item, {.input = true});
    return true;
  }
  if (!CanBeDragged(item)) {
    if (HasWaitedFor(item, "Drag")) scene.Set(item, {.candrag = true});
    return true;
  }
  if (!scene.IsLive(place)) {
    BotLog(level_, "BotTryObjUse: '" + place + "' - места применения не существует");
    return false;
  }
  if (Repeats(item) >= BotSettings::MOST_ATTEMPTS) return false;
  DragOnto(item, place);
  return true;
}
