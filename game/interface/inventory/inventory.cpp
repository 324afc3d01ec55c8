#include "game/interface/inventory/inventory.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/interface/controls/fades.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/modes.h"
#include "game/places/room.h"
#include "game/player/progress.h"
#include "game/telling/audio.h"
#include "game/tools/hooks.h"

namespace {

constexpr const char* BAR = "obj_int_inventory";  // slides up and down
constexpr const char* AREA = "obj_int_inventory_back";
constexpr const char* USED_ITEMS = "int_inventory_items_hub";
constexpr const char* CLOSE_TIMER = "tmr_int_inventory_close";

const std::string EFFECTS = "assets/levels/common/fx/inv/fx_";

constexpr double SHOW_POS_Y = -9, HIDE_POS_Y = 82, SLIDE_SECONDS = 0.4;
constexpr double ITEMS_POSITION_START = -214, ITEMS_OFFSET = 86, ITEMS_Y = 7;
constexpr double ITEM_POSITION_BEGIN = -416, ITEM_POSITION_END = 416;  // of those that are scrolled out
constexpr double ITEM_SCALE = 0.7, ITEM_SCALE_FOCUS = 1;
constexpr double PLUS_SCALE = 1.3;    // of the mark on a composite item, which is small in a slot
constexpr double LARGEST_ITEM = 108;  // what fits into a slot at that scale

constexpr double MOVE_SECONDS = 0.3, HOVER_ZOOM_SECONDS = 0.15, MORPH_SECONDS = 0.3;
constexpr double FLY_IN_SECONDS = 0.5, TO_CURSOR_SECONDS = 0.1, FLY_BACK_SECONDS = 0.2;
constexpr double CLOSE_SECONDS = 0.1, AUTO_CLOSE_SECONDS = 10;

// An item hangs in three holders: the outer one slides along the row, the middle one is what everything flies
// into, the inner one grows under the pointer and is carried.
std::string Slot(const std::string& item) { return "hub_int_inventory_" + GetObjectName(item); }
std::string Target(const std::string& item) { return "sub_int_inventory_" + GetObjectName(item); }
std::string Holder(const std::string& item) { return "itm_int_inventory_" + GetObjectName(item); }

}  // namespace

void Inventory::Init(double z) {
  Widget::Init(z);
  slots_ = int(level.engine.config.Get("inventory_size", double(slots_)));

  scene.Bind(AREA, On::PRESS, [this] { PressBar(); });
  for (const char* end : {"obj_int_inventory_left", "obj_int_inventory_right"})
    scene.Bind(end, On::PRESS, [this] { Show(); });
  for (const int direction : {-1, 1}) {
    const std::string side = direction < 0 ? "left" : "right", arrow = "obj_int_inventory_btn_" + side;
    const std::string highlight = "spr_int_inventory_arrow_" + side + "_focus";
    scene.Bind(arrow, On::PRESS, [this, direction] {
      ArrowClick(direction);
      level.audio.PlayAudio("sfx", "common/audio/aud_inv_next_stuff");
    });
    scene.Bind(arrow, On::ENTER, [this, highlight] {
      level.SetCursor("CURSOR_HAND");
      FadeTo(scene, highlight, 1);
      Show();
    });
    scene.Bind(arrow, On::LEAVE, [this, highlight] {
      level.SetCursor("CURSOR_DEFAULT");
      FadeTo(scene, highlight, 0);
      HideUnlessUsed();
    });
  }
  subscriptions.On("Command_Inventory_IncreaseZ",
                   [this](const Value&) { scene.Set(name, {.z = scene.Get(name).z + 1}); });
  subscriptions.On("Command_Inventory_DecreaseZ",
                   [this](const Value&) { scene.Set(name, {.z = scene.Get(name).z - 1}); });
  subscriptions.On("Command_Interface_UpdateGameMode", [this](const Value&) { ShowPlusMarkers(); });
  Arrange(0);
}

// --- Items come and go

Inventory::Entries::iterator Inventory::Find(const std::string& item) {
  return std::find_if(entries_.begin(), entries_.end(),
                      [&](const Entry& entry) { return entry.item == item; });
}

bool Inventory::Has(const std::string& item) const {
  return std::ranges::count(entries_, item, &Entry::item) > 0;
}

// Before the first room is shown, all that was taken earlier is put into the bar at once; and so is what the
// developers' tools hand out.
bool Inventory::IsLoading() const { return level.room.GetCurrent().empty() || IsCheaterExecuting(level); }

void Inventory::AddObject(const std::string& item, const std::string& scene_object,
                          const std::string& picture, Action landed) {
  const bool loading = IsLoading();
  if (loading && scene.Exists(scene_object)) scene.Delete(scene_object);
  const bool flies = scene.Exists(scene_object);

  if (Find(item) == entries_.end()) AddEntry(item);
  SaveOrder();
  ScrollTo(Find(item));
  if (flies) {
    FlyIn(item, scene_object, picture, std::move(landed));
  } else {
    Land(item, landed);
  }
  if (flies || !autohide_) Show();
  Arrange(loading ? 0 : MOVE_SECONDS);
}

void Inventory::AddEntry(const std::string& item) {
  Entry entry{.item = item};
  for (const On event : {On::PRESS, On::ENTER, On::LEAVE, On::DRAG_START, On::DROP}) {
    entry.own[event] = scene.GetBinding(item, event);
  }
  entries_.insert(FormerPlace(item), std::move(entry));

  const int place = std::min(int(entries_.size()), slots_) - 1;
  scene.Create(Slot(item), Kind::GROUP, BAR);
  // It slides in from the slot before.
  scene.Set(Slot(item), {.x = ITEMS_POSITION_START + ITEMS_OFFSET * (place - 1) - 2, .y = ITEMS_Y});
  scene.Create(Target(item), Kind::GROUP, Slot(item));
  scene.Create(Holder(item), Kind::GROUP, Target(item));
  scene.Set(Holder(item), {.z = 13, .scale = ITEM_SCALE});
  scene.Attach(item, Holder(item));
  // An item that is pressed, to open its panel, is not dragged.
  const bool pressed = bool(scene.GetBinding(item, On::PRESS));
  scene.Set(item, {.x = 0, .y = 0, .visible = true, .active = true, .input = true, .candrag = !pressed});
  FitIntoSlot(item);
  ShowPlusMarkers();
  BindItem(item);
}

// What the player carried before lies where it lay, in whatever order the story hands it out again.
Inventory::Entries::iterator Inventory::FormerPlace(const std::string& item) {
  const Value& saved = SavedOrder();
  const auto rank = [&](const std::string& one) { return std::find(saved.begin(), saved.end(), one); };
  return std::ranges::upper_bound(entries_, rank(item), {},
                                  [&](const Entry& entry) { return rank(entry.item); });
}

Value& Inventory::SavedOrder() {
  Value& saved = level.progress.Common()["inventory"];
  if (!saved.is_array()) saved = Value::array();
  return saved;
}

void Inventory::SaveOrder() {
  if (IsLoading()) return;
  Value& saved = SavedOrder() = Value::array();
  for (const Entry& entry : entries_) saved.push_back(entry.item);
}

void Inventory::BindItem(const std::string& item) {
  // A finger does not hover, so the name comes with the press.
  scene.Bind(item, On::PRESS, [this, item] {
    RunOwn(item, On::PRESS);
    if (level.engine.strings.Has(item)) level.interface.PopupShow(item);
  });
  scene.Bind(item, On::DRAG_START, [this, item] { StartDrag(item); });
  // The pointer stays hidden, whatever it passes.
  scene.Bind(item, On::DRAG, [this] { level.SetCursor("CURSOR_NULL"); });
  scene.Bind(item, On::DROP, [this, item] { StopDrag(item); });
  const auto zoom = [this, item](double scale) {
    scene.Animate(Holder(item), Track::SCALE, {{HOVER_ZOOM_SECONDS, scale, Curve::EASE_IN_OUT}});
  };
  scene.Bind(item, On::ENTER, [zoom] { zoom(ITEM_SCALE_FOCUS); });
  scene.Bind(item, On::LEAVE, [zoom] { zoom(ITEM_SCALE); });
}

void Inventory::FitIntoSlot(const std::string& item) {
  const Vec size = scene.Size(item);
  const double scale = std::min(1.0, LARGEST_ITEM / std::max({size.x, size.y, 1.0}));
  // The whole slot can be grabbed, however thin the item is.
  const double room = LARGEST_ITEM / scale;
  scene.Set(item, {.scale = scale, .area = Rect{-room / 2, -room / 2, room, room}});
  const std::string plus = item + "_plus";
  if (scene.Exists(plus)) {
    const double corner = 0.33 * room;
    scene.Set(plus, {.x = corner, .y = corner, .scale = PLUS_SCALE / scale, .alp = 0});
  }
}

// Composite items are marked, unless the player wants to find them out.
void Inventory::ShowPlusMarkers() {
  const bool visible = level.modes.Has("plus_inv");
  for (const Entry& entry : entries_) {
    const std::string plus = entry.item + "_plus";
    if (scene.Exists(plus)) scene.Set(plus, {.visible = visible});
  }
}

void Inventory::FlyIn(const std::string& item, const std::string& scene_object, const std::string& picture,
                      Action landed) {
  const std::string number = "_" + std::to_string(++carriers_);
  const std::string carrier = "fly_int_inventory_" + GetObjectName(item) + number;
  const std::string morph = item + "_morph" + number;
  const Vec at = scene.PositionIn(scene_object, Interface::TOP);
  scene.Create(carrier, Kind::GROUP, Interface::TOP);
  scene.Set(carrier, {.x = at.x, .y = at.y, .input = false});
  scene.Attach(scene_object, carrier);
  scene.Set(scene_object, {.x = 0, .y = 0});

  // What was taken shrinks away while what lies in the bar grows in its place.
  double scale = 1;
  if (picture.empty()) {
    scale = scene.Get(item).scale_x;
    scene.Clone(item, "_morph" + number, carrier);
    const std::string plus = item + "_plus_morph" + number;
    if (scene.Exists(plus)) scene.Delete(plus);
  } else {
    scene.Create(morph, Kind::PICTURE, carrier);
    scene.Set(morph, {.picture = picture});
  }
  if (!Find(item)->landed) scene.Set(Target(item), {.visible = false, .input = false});
  flying_.insert(carrier);
  scene.Animate(scene_object, Track::SCALE, {{MORPH_SECONDS, 0}});
  const auto sparkle = [this, carrier](const std::string& effect, double z) {
    const std::string sparks = "fx_" + GetObjectName(carrier) + effect;
    scene.Create(sparks, Kind::PARTICLES, carrier);
    scene.Set(sparks, {.z = z, .effect = EFFECTS + effect});
  };
  sparkle("flash", 1);
  const auto land = [this, item, carrier, landed = std::move(landed)] {
    scene.Delete(carrier);
    flying_.erase(carrier);
    Land(item, landed);
    HideUnlessUsed();
  };
  scene.Animate(morph, Track::SCALE, {{0, 0}, {MORPH_SECONDS, scale}}, [this, item, carrier, land, sparkle] {
    sparkle("smoke", -1);
    level.engine.transporter.FlyInto(carrier, Target(item), FLY_IN_SECONDS, ITEM_SCALE, land);
  });
}

void Inventory::Land(const std::string& item, const Action& landed) {
  if (const auto entry = Find(item); entry != entries_.end()) {
    entry->landed = true;
    scene.Set(Target(item), {.visible = true, .input = true});
    scene.Set(Holder(item), {.visible = true});
    if (scene.Exists(item + "_plus")) scene.Set(item + "_plus", {.alp = 1});
    UpdateSlots();
  }
  if (landed) landed();
}

void Inventory::DeleteObject(const std::string& item) {
  const auto entry = Find(item);
  if (entry == entries_.end()) return;
  const Entry gone = *entry;
  const int place = int(entry - entries_.begin());
  entries_.erase(entry);
  SaveOrder();
  if (left_ > 0 && place < left_ + slots_) --left_;  // so that the last slot stays filled

  // A drag that still goes on ends without a drop.
  scene.Bind(item, On::DROP, Action());
  if (level.engine.input.Dragged() == item) level.engine.input.EndDrag();
  if (dragged_ == item) {
    dragged_.clear();
    level.SetCursor("CURSOR_DEFAULT");
  }
  flying_.erase(item);
  scene.Bind(item, On::DRAG, Action());
  for (const auto& [event, binding] : gone.own) scene.Bind(item, event, binding);
  scene.Set(item, {.candrag = false});
  scene.Attach(item, USED_ITEMS);
  scene.Delete(Holder(item));
  scene.Delete(Slot(item));

  Arrange(MOVE_SECONDS);
  UpdateSlots();
}

void Inventory::LendObject(const std::string& item) {
  const auto entry = Find(item);
  if (entry == entries_.end()) return;
  entry->landed = false;
  scene.Set(Target(item), {.visible = false, .input = false});
  scene.Set(Holder(item), {.visible = false});  // it may still be on its way back from the pointer
}

// --- The row

void Inventory::ShowObject(const std::string& item) {
  const auto entry = Find(item);
  if (entry != entries_.end() && ScrollTo(entry)) Arrange(MOVE_SECONDS);
}

bool Inventory::ScrollTo(Entries::iterator entry) {
  const int place = int(entry - entries_.begin());
  const int before = std::exchange(left_, std::clamp(left_, std::max(0, place + 1 - slots_), place));
  return left_ != before;
}

void Inventory::ArrowClick(int direction) {
  const int left = left_ + direction;
  if (left < 0 || left + slots_ > int(entries_.size())) return;
  if (scene.IsAnimated(Slot(entries_.front().item), Track::X)) return;  // one slot at a time
  left_ = left;
  Arrange(MOVE_SECONDS);
}

void Inventory::Arrange(double seconds) {
  for (std::size_t i = 0; i < entries_.size(); ++i) {
    const int place = int(i) - left_;
    const bool shown = place >= 0 && place < slots_;
    const double x = place < 0        ? ITEM_POSITION_BEGIN
                     : place < slots_ ? ITEMS_POSITION_START + ITEMS_OFFSET * place
                                      : ITEM_POSITION_END;
    const std::string slot = Slot(entries_[i].item);
    scene.Animate(slot, Track::X, {{seconds, x, Curve::EASE_IN_OUT}});
    const Curve curve = shown ? Curve::EASE_IN : Curve::EASE_OUT;
    scene.Animate(slot, Track::SCALE, {{seconds, shown ? 1.0 : 0.0, curve}});
    scene.Animate(slot, Track::ALPHA, {{seconds, shown ? 1.0 : 0.0, curve}});
  }
  const auto enable = [this](const std::string& side, bool on) {
    scene.Set("obj_int_inventory_btn_" + side, {.input = on});
    scene.Set("spr_int_inventory_btn_" + side + "_na", {.visible = !on});
  };
  enable("left", left_ > 0);
  enable("right", left_ + slots_ < int(entries_.size()));
}

// An empty slot shows its ornament.
void Inventory::UpdateSlots() {
  const auto filled =
      std::count_if(entries_.begin(), entries_.end(), [](const Entry& entry) { return entry.landed; });
  for (int i = 1; i <= slots_; ++i) {
    scene.Set("spr_int_inventory_slot" + std::to_string(i), {.visible = i > filled});
  }
}

// --- Carrying an item

void Inventory::RunOwn(const std::string& item, On event) {
  const auto entry = Find(item);
  if (entry == entries_.end()) return;
  // A copy, since the handler may take the item out of the bar.
  if (const Action action = entry->own[event].action) action();
}

void Inventory::StartDrag(const std::string& item) {
  dragged_ = item;
  level.SetCursor("CURSOR_NULL");
  level.engine.transporter.FlyToCursor(Holder(item), TO_CURSOR_SECONDS, ITEM_SCALE_FOCUS);
  RunOwn(item, On::DRAG_START);
}

void Inventory::StopDrag(const std::string& item) {
  keep_on_pointer_ = false;
  // The game decides: an item that is used up leaves the bar meanwhile.
  RunOwn(item, On::DROP);
  if (dragged_ != item) return;
  if (keep_on_pointer_) return level.engine.input.StartDrag(item);
  dragged_.clear();
  level.SetCursor("CURSOR_DEFAULT");
  FlyBack(item);
}

void Inventory::FlyBack(const std::string& item) {
  flying_.insert(item);
  scene.Set(item, {.input = false});
  ShowObject(item);
  level.engine.transporter.FlyInto(Holder(item), Target(item), FLY_BACK_SECONDS, ITEM_SCALE, [this, item] {
    flying_.erase(item);
    scene.Set(item, {.input = true});
    HideUnlessUsed();
  });
}

// --- Opening and closing

void Inventory::Show() {
  if (std::exchange(opened_, true)) return AskToClose(AUTO_CLOSE_SECONDS);
  AskToClose(SLIDE_SECONDS + AUTO_CLOSE_SECONDS);
  Slide(SHOW_POS_Y, "common/audio/aud_inv_slide_open");
}

void Inventory::Hide() { AskToClose(CLOSE_SECONDS); }

void Inventory::HideUnlessUsed() { AskToClose(IsPointerOver() ? AUTO_CLOSE_SECONDS : CLOSE_SECONDS); }

void Inventory::PressBar() {
  if (!opened_) return Show();
  // The second press of a double click does not undo the first.
  if (!scene.IsAnimated(BAR, Track::Y)) Hide();
}

void Inventory::AskToClose(double seconds) {
  scene.StartTimer(CLOSE_TIMER, seconds, [this] {
    if (!opened_ || !autohide_ || for_header_) return;
    if (!flying_.empty() || !dragged_.empty()) return AskToClose(AUTO_CLOSE_SECONDS);
    opened_ = false;
    Slide(HIDE_POS_Y, "common/audio/aud_inv_slide_close");
  });
}

std::string Inventory::DroppedOn() const {
  const auto entry = std::ranges::find_if(entries_, [this](const Entry& other) {
    return other.item != dragged_ && level.engine.input.IsDroppedOn(other.item);
  });
  return entry == entries_.end() ? "" : entry->item;
}

bool Inventory::IsPointerOver() const { return level.engine.input.IsDroppedOn(AREA); }

void Inventory::Slide(double y, const char* sound) {
  level.audio.PlayAudio("sfx", sound);
  const Curve curve = y == SHOW_POS_Y ? Curve::EASE_OUT : Curve::EASE_IN;
  scene.Animate(BAR, Track::Y, {{SLIDE_SECONDS, y, curve}});
}

void Inventory::SetAutohide(bool autohide, bool at_once) {
  autohide_ = autohide;
  if (autohide || !at_once) return;
  opened_ = true;
  scene.StopAnimation(BAR, Track::Y);
  scene.Set(BAR, {.y = SHOW_POS_Y});
}

void Inventory::ShowForTaskHeader() {
  for_header_ = true;
  Show();
}

void Inventory::HideForTaskHeader() {
  for_header_ = false;
  Hide();
}
