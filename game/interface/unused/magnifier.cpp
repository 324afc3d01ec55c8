/*
 * Lets the player drag a lens over a room and uncover what is registered for it in searches_. The
 * base class handles the drag: Take notes the room and hangs its hidden layer into the lens view,
 * Move passes each movement to Seek while the room's event is not done, and Drop sends the lens
 * home. The two derived classes decide what counts as found, and both finish through End, which
 * cancels the drag and runs the search's action. room_ is set at each Take, and nearly all object
 * names are built from it.
 */
#include "game/interface/unused/magnifier.h"

#include "engine/engine.h"
#include "game/interface/controls/fades.h"
#include "game/interface/interface.h"
#include "game/level.h"
#include "game/names.h"
#include "game/places/events.h"
#include "game/places/room.h"
#include "game/play/items.h"
#include "game/play/notes.h"
#include "game/player/progress.h"
#include "game/telling/audio.h"

namespace {

constexpr const char* HUM = "common/audio/level1/aud_device_env";
constexpr double HUM_FADE = 0.5, HOME_SECONDS = 0.3;

constexpr const char* ITEM = "inv_wondermagnifier";
constexpr const char* FIND = "common/audio/aud_find_rune";

// A sign lights up, and what it turns into stays.
constexpr double LIT_SECONDS = 3, SIGN_SECONDS = 3.3;
// Shown and made clickable again at each drop, except the one that follows a finished search.
constexpr const char* HUD[] = {"InterfaceWidget_Inventory", "InterfaceWidget_BtnMap",
                               "InterfaceWidget_BtnGuide", "InterfaceWidget_Button_Task",
                               "InterfaceWidget_BtnHint"};

// "point" or "rune", without prefix.
std::string Part(const std::string& room, const char* part, int sign) {
  return room + "_loupeext_" + part + "_" + std::to_string(sign);
}
std::string Event(const std::string& room, int sign) {
  return "clk_" + room + "_point_" + std::to_string(sign);
}

}  // namespace

// --- What both have in common

Magnifier::Magnifier(Level& level, const std::string& name)
    : Widget(level, name),
      view_("obj_" + name),
      lens_("obj_" + name + "_drag"),
      glass_("obj_" + GetObjectName(name) + "_big") {}

void Magnifier::Init(double z) {
  Widget::Init(z);
  level.engine.strings.Load("assets/interface/loupe/texts");
  // The resting place is read from the scene data, so this must happen before the lens is first
  // moved.
  home_ = {scene.Get(lens_).x, scene.Get(lens_).y};
  scene.Bind(lens_, On::DRAG_START, [this] { Take(); });
  scene.Bind(lens_, On::DRAG, [this] { Move(); });
  scene.Bind(lens_, On::DROP, [this] { Drop(); });
}

// For the room "cellar" and the widget "int_loupe" this gives "rm_cellar_loupe".
std::string Magnifier::Layer() const { return "rm_" + room_ + "_" + GetObjectName(name); }

void Magnifier::Take() {
  level.SetCursor("CURSOR_NULL");
  level.items.HideDeployInv();
  const std::string place = level.room.GetCurrent();
  // Scenes and mini-games leave room_ empty. Hide and Unfinished then find nothing to do, though
  // the lens can still be dragged.
  room_ = GetObjectPrefix(place) == "rm" ? GetObjectName(place) : "";
  if (room_.empty()) {
    level.notes.ShowBbt("bbt_loupe_not_active", {.in_every_mode = true});
  } else {
    // A room without such a layer is allowed: the view opens and merely has nothing extra to show.
    if (scene.Exists(Layer())) {
      scene.Attach(Layer(), view_);
      scene.Set(Layer(), {.x = 0, .visible = true, .active = true, .input = true});
    }
    FadeIn(scene, view_, HOVER_SECONDS, [this] { level.audio.PlayAudio("sfx", HUM, true); });
  }
  Taken();
}

void Magnifier::Move() {
  const Vec at = scene.FromField(name, level.engine.input.Cursor());
  // If the lens is caught on its way home, that flight would go on pulling it away from the
  // cursor.
  scene.StopAnimation(lens_, Track::XY);
  scene.Set(lens_, {.x = at.x, .y = at.y});
  if (const Search* search = Unfinished()) Seek(*search);
}

void Magnifier::Drop() {
  level.SetCursor("CURSOR_DEFAULT");
  scene.Animate(lens_, Track::XY, {{HOME_SECONDS, home_, Curve::EASE_OUT}});
  Dropped();
}

void Magnifier::Hide() {
  // Without a room Take did not open the view, so there is nothing to close.
  if (room_.empty()) return;
  // The layer goes only after the fade, so that it does not vanish from a view that is still seen.
  FadeOut(scene, view_, HOVER_SECONDS, [this] {
    level.audio.StopAudio("sfx", HUM, HUM_FADE);
    if (!scene.Exists(Layer())) return;
    scene.Set(Layer(), {.visible = false, .active = false, .input = false});
    PutAway(Layer());
  });
}

bool Magnifier::LiesOn(const std::string& object) const { return level.engine.input.Overlap(glass_, object); }

const Magnifier::Search* Magnifier::Unfinished() const {
  const auto search = searches_.find(room_);
  // The event alone decides. A search whose action has run but whose event is not yet done still
  // counts as unfinished and can be ended again.
  const bool goes_on = search != searches_.end() && !level.progress.IsEventDone(search->second.event);
  return goes_on ? &search->second : nullptr;
}

void Magnifier::End(const Search& search) {
  level.engine.input.CancelDrag();
  if (search.found) search.found();
}

// --- A single spot

void SimpleMagnifier::Taken() {
  level.interface.InventoryItemRemove(ITEM);
  if (!room_.empty()) level.notes.ShowBbt("bbt_loupe_active", {.in_every_mode = true});
}

void SimpleMagnifier::Seek(const Search& search) {
  // The playing animation is the only record that the lens rests on the spot. Leaving the spot
  // resets it, so the lens must stay until the end in one go; resting on it further does not start
  // it anew.
  const bool plays = scene.IsPlaying(Rune());
  if (!LiesOn("obj_" + room_ + "_use_wondermagnifier")) return plays ? Darken() : void();
  if (plays) return;
  level.audio.PlayAudio("sfx", FIND);
  scene.Set(Rune(), {.alp = 1, .frame = 0});
  // The search is captured as a copy, so the callback does not depend on the reference that Seek
  // was given.
  scene.Play(Rune(), "", [this, search] {
    if (search.found) level.audio.PlayAudio("sfx", "common/audio/aud_get_inv_sfx");
    End(search);
  });
}

void SimpleMagnifier::Darken() {
  scene.StopPlaying(Rune());
  scene.Set(Rune(), {.alp = 0, .frame = 0});
}

void SimpleMagnifier::Dropped() {
  level.interface.InventoryItemAdd(ITEM);
  level.audio.StopAudio("sfx", FIND);
  if (scene.IsPlaying(Rune())) Darken();
  Hide();
}

// Back under its room, from where the next Take hangs it into the view again.
void SimpleMagnifier::PutAway(const std::string& layer) { scene.Attach(layer, "rm_" + room_); }

// --- Several signs

void ExtendedMagnifier::Load() {
  // Rebuilds the rooms from the events in the progress. A finished room gets its final look only;
  // in the others each found sign shows its rune, and its point and animations are deleted. Code
  // that touches the signs must therefore pass over the found ones, as Seek and Dropped do.
  for (const auto& [room, search] : searches_) {
    if (level.progress.IsEventDone(search.event)) {
      scene.Set("obj_" + room + "_loupeext_anim", {.alp = 1, .visible = true, .active = true, .input = true});
      continue;
    }
    for (int sign = 1; sign <= search.signs; ++sign) {
      if (!IsFound(room, sign)) continue;
      scene.Set("spr_" + Part(room, "rune", sign), {.alp = 1});
      scene.Delete("spr_" + Part(room, "point", sign));
      for (const char* part : {"point", "rune"}) scene.Delete("anm_" + Part(room, part, sign));
    }
  }
}

bool ExtendedMagnifier::IsFound(const std::string& room, int sign) const {
  return level.progress.IsEventDone(Event(room, sign));
}

// Whoever left the game in the middle of what follows the last sign finds that again.
void ExtendedMagnifier::Taken() { EndIfAllFound(); }

void ExtendedMagnifier::Seek(const Search& search) {
  for (int sign = 1; sign <= search.signs; ++sign) {
    if (IsFound(room_, sign)) continue;
    // Only a change matters: the lens has just reached the sign, or has just left it while its
    // animation runs. In the other two cases the sign is left as it is.
    const bool seen = LiesOn("spr_" + Part(room_, "point", sign)),
               comes = scene.IsPlaying("anm_" + Part(room_, "point", sign));
    if (seen && !comes) Reveal(sign);
    if (!seen && comes) Darken(sign);
  }
}

void ExtendedMagnifier::Reveal(int sign) {
  level.audio.PlayAudio("sfx", "common/audio/levelext/aud_hieroglyph");
  const std::string point = Part(room_, "point", sign), rune = Part(room_, "rune", sign);
  for (const std::string& part : {point, rune}) scene.Set("anm_" + part, {.alp = 1, .frame = 0});
  scene.Play("anm_" + rune);
  // The end of this animation is what counts as finding the sign, not the end of the two fades
  // below.
  scene.Play("anm_" + point, "", [this, sign] { Discover(sign); });
  scene.Set("spr_" + point, {.visible = true, .active = true});
  // The point is brightest at 3 seconds and gone at 3.3, just when the rune is fully there.
  scene.Animate("spr_" + point, Track::ALPHA, {{0, 0}, {LIT_SECONDS, 1}, {SIGN_SECONDS, 0}});
  scene.Animate("spr_" + rune, Track::ALPHA, {{0, 0}, {SIGN_SECONDS, 1}});
}

void ExtendedMagnifier::Darken(int sign) {
  for (const char* part : {"point", "rune"}) {
    const std::string picture = "spr_" + Part(room_, part, sign),
                      animation = "anm_" + Part(room_, part, sign);
    scene.StopPlaying(animation);
    scene.StopAnimation(picture, Track::ALPHA);
    scene.Set(animation, {.alp = 0, .frame = 0});
    scene.Set(picture, {.alp = 0});
  }
}

void ExtendedMagnifier::Discover(int sign) {
  // Darken also hides the rune, so the rune is shown again after it, not before.
  Darken(sign);
  scene.Set("spr_" + Part(room_, "rune", sign), {.alp = 1});
  Value& entry = level.progress.Entry("vid_" + room_ + "_loupe");
  entry["counter"] = Read(entry, "counter", 0) + 1;
  // Must be done before EndIfAllFound, which asks the progress for each sign, this one included.
  level.progress.SetEventDone(Event(room_, sign));
  level.events.CallEventHandler(Event(room_, sign));
  EndIfAllFound();
}

// Runs after each discovery and at each Take. If all signs are found but the room's event is still
// open, picking up the lens starts the action again.
void ExtendedMagnifier::EndIfAllFound() {
  const Search* search = Unfinished();
  if (!search) return;
  for (int sign = 1; sign <= search->signs; ++sign) {
    if (!IsFound(room_, sign)) return;
  }
  // Set before End lets go of the lens, because Dropped reads it.
  stays_ = true;
  End(*search);
}

void ExtendedMagnifier::Dropped() {
  // Clears the flag as it reads it: the view stays open for this one drop, and the next one closes
  // it as usual.
  if (std::exchange(stays_, false)) return;
  for (const char* widget : HUD) {
    level.interface.WidgetSetVisible(widget, true);
    level.interface.WidgetSetInput(widget, true);
  }
  if (room_.empty()) return;
  if (const Search* search = Unfinished()) {
    for (int sign = 1; sign <= search->signs; ++sign) {
      if (!IsFound(room_, sign)) Darken(sign);
    }
  }
  level.audio.PlayAudio("sfx", "common/audio/aud_close_zz");
  Hide();
}

void ExtendedMagnifier::PutAway(const std::string& layer) {
  // Unlike the simple lens, this one does not hang the layer back under the room. Take sets x to 0
  // again at the next use.
  scene.Detach(layer);
  scene.Set(layer, {.x = 171});
}
