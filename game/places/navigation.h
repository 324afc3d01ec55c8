// How the player is moved: into rooms, scenes and mini-games, and into zoom zones over them. Keeps the record
// of where the player is, so that a level resumes there, and runs the handlers that waited for the place.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/geometry.h"
#include "engine/messages.h"
#include "game/places/zones.h"

class Level;

// How a zone opens. It grows out of the pointer's place, unless told otherwise.
struct Zoom {
  std::optional<Vec> start, end;
  FrameMode frame = FrameMode::OVER_FRAME;
  std::optional<ButtonPlace> button;
};

class Navigation {
 public:
  explicit Navigation(Level& level);

  // Closes the open zones. With `dontsave` the room is shown without becoming the place to resume in. False
  // when the energy gate of the free-to-play edition refuses a hidden-object scene.
  bool GotoRoom(const std::string& room, bool dontsave = false);
  // The saved current room, or the given one when none is saved.
  void GotoStartRoom(const std::string& room);
  // The place to resume in; none in the menu. The room on screen is Room::GetCurrent.
  const std::string& GetCurrentRoom() const { return current_room_; }
  // What was on the screen when the player went there; empty in the level's first room.
  const std::string& GetPrevRoom() const { return previous_room_; }

  void GotoSubRoom(const std::string& zone, const Zoom& zoom = {});
  void CloseSubRoom();
  void CloseSubRoomAll();
  // They stay open while the player is somewhere else: they leave the screen with their room, and are there again when he
  // returns.
  void SetZonesAside(bool aside);
  bool IsInSubRoom() const { return !zones_.empty(); }
  std::string GetCurrentSubRoom() const { return zones_.empty() ? "" : zones_.back(); }
  // Bottom first.
  const std::vector<std::string>& GetListSubRoom() const { return zones_; }
  // Where the player is busy: in the open panel of an item, "inv_compass", or else in the top zone, or else in the room.
  std::string PlaceInFront() const;
  // Where the object hangs, by the same names; empty for one of no place.
  std::string PlaceAround(std::string object) const;

  // Whether an item may be dropped at all: not while a zone grows or shrinks, not through the character sheet, and not
  // while a note is read. Only one in a panel is put away by what is used there.
  bool MayDrop() const;
  // Whether the dragged item lies on the target and may be dropped now. IN_ZONE asks for a target in the top
  // zone, IN_ROOM for a room without a zone or panel over it; ANYWHERE counts wherever the target is visible.
  enum class Where { ANYWHERE, IN_ZONE, IN_ROOM };
  bool ApplyObj(const std::string& target, Where where = Where::ANYWHERE,
                const std::string& parent = "") const;

 private:
  void Record(const std::string& room);

  Level& level_;
  std::string current_room_, previous_room_;
  std::vector<std::string> zones_, zones_aside_;
  Subscriptions subscriptions_;
};
