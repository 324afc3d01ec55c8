// The rows that rooms, zones, panels, scenes and mini-games are written in; levels/README.md shows them in use. A row
// tells only what differs. All other names follow from its place and its item:
//
//   Get{"key"} in zone "chest" of room "cellar"
//     event get_key, object spr_chest_key, item inv_key; in the room's view spr_cellar_zz_chest_key
//   Use{"key"} in zone "door"
//     event use_key, place obj_door_use_key, thought bbt_door_use_key for a click without the item,
//     sounds aud_use_key_cellar and, for that click, aud_hh_use_key_cellar
//
// The rows with an event have three lists:
//   play      what the player sees, with the input locked. The event is done at its end: whoever leaves the game
//             before that takes the step again. The sound aud_EVENT_ROOM begins with it, if there is one.
//   lasting   how things look from then on. It is applied at once, wherever the player is, and after every reload.
//   after     a thought or the like. It may be missed: what must happen is a Due row.
// What takes input, what the hint shows and what the map marks follows from `needs`.
#pragma once

#include "game/content/place.h"
#include "game/content/steps.h"

// --- What the player does (rows/deeds.cpp)

// Something to take. It is shown and sparkles once its needs are met; its shadow, OBJECT_shadow, goes with it.
struct Get {
  std::string item;
  std::string event = {};
  std::string object = {};
  std::string area = {};  // what is clicked, if not the object
  Condition needs = {};   // in a panel, without any: all rows above that are no Get
  Steps play = {};
  Steps lasting = {};
  Steps after = {};
  // The item of which this is a piece: "seal33" of "seal13". It counts them, shows the layer inv_seal_1 of its picture
  // in the bar, and cannot be used before the last.
  std::string adds = {};
  std::string flies = {};  // the picture that it turns into on the way to the bar, if not that of its layer
  bool silent = false;     // it is not heard to be taken
  bool by_itself = false;  // handed over as soon as it is due; it needs no object then
  Condition at_closing = {};      // closing its panel takes it only then; if not given, whenever it is ready
  bool free = false;              // of energy
  std::string energy = {};        // what is paid for, if not the event
  Condition free_when = Never();  // of two things that lie together, only the first costs energy
  std::string cursor = "CURSOR_GET";

  void Install(Place& place) const;
};

// An item that is dropped on a place. Several rows may share one. Dropped on the gate of its close-up, it goes in.
// What comes too early, or lacks a piece, is a wrong use.
struct Use {
  std::string item;
  std::string event = {};
  std::string place = {};
  Condition needs = {};   // beside having the item
  Steps too_early = {};   // for the drop while they are not met, in place of the usual remark
  std::string lies = {};  // the large picture into which the item turns, before `play`, and which stays
  Steps play = {};        // without it and `lies`, the item is brought to its place
  Steps lasting = {};
  Steps after = {};
  std::string thought = {};    // for a click without the item; may be NONE
  Steps wrong = {};            // what else that click does, and in a panel the item that comes too early
  Condition keeps = {};        // the item stays in the bar; if not given, until its last use in the level
  Condition enters = Never();  // dropped on the gate too early, it goes in all the same
  Condition lights = {};       // its plus calls for the item; if not given, once all of it is in the bar
  bool free = false;
  std::string energy = {};

  void Install(Place& place) const;
};

// A thing that is clicked once, or somebody who is spoken to.
struct Click {
  std::string event;
  std::string object = {};  // "obj_", the place and the event
  Condition needs = {};
  Steps play = {};
  Steps lasting = {};
  Steps after = {};
  bool optional = false;     // no hint leads to it, and its zone does not wait for it
  bool on_entry = false;     // it plays without a click if it is possible already when the place is entered
  bool after_black = false;  // and then only when the room is seen
  std::string cursor = "CURSOR_HAND";
  bool free = false;
  std::string energy = {};

  void Install(Place& place) const;
};

// A paper that opens large: spr_chest_letter, which may have a spr_chest_letter_shadow, and spr_chest_letter_big.
struct Note {
  std::string name;
  std::string event = {};  // done when it is put away; without one its zone does not wait for it
  Condition needs = {};    // for as long as it can be opened
  Steps opened = {};       // each time, as it grows
  Steps play = {};         // as it is put away, before the event is done
  Steps lasting = {};
  Steps after = {};
  Steps closed = {};                // each time, too
  bool at_opening = false;          // the event is done at the click that opens it
  bool free = true;                 // or it asks for energy whenever it is opened
  std::string opening_energy = {};  // this is paid for then, too
  std::string closing_energy = {};  // this is paid for whenever it is put away; without energy it stays open
  bool silent = false;              // it does not rustle
  bool shuts_at_once = false;       // it is not seen or heard to shrink
  bool goes_first = false;          // left open, it is away before its close-up shuts, and not with it

  void Install(Place& place) const;
};

// A paper that is read and then taken, event get_ITEM: it opens like a Note, and whoever puts it away has it in the bag.
// Without the energy for that it stays, to be read again.
struct Paper {
  std::string item;
  std::string event;  // of having read it
  Condition needs = {};
  Steps opened = {};  // each time
  Steps lasting = {};
  std::string opening_energy = {};  // this is paid for whenever it is opened, too
  std::string closing_energy = {};  // and this whenever it is put away
  bool free = false;                // of energy, when it is taken
  Condition free_when = Never();    // something that lies with it was taken
  bool goes_first = false;          // as for a Note

  void Install(Place& place) const;
};

// What a click does again and again, for as long as the condition holds and no row above has the object: the thought
// at a locked door, a cat that hisses.
struct Remark {
  std::string object;
  Condition when = {};
  Steps play = {};
  std::string cursor = "CURSOR_HAND";

  void Install(Place& place) const;
};

// --- What happens by itself (rows/happenings.cpp)

// For what is no event and yet comes only once: with names it is noted in the event's saved entry, as TakeNote does;
// without, it comes again after the next start of the level.
struct Once {
  std::string event = {}, field = {};
};

// Plays as soon as its needs are met, its place is in front and nothing covers it; of several, the upper one first. The
// first one that is due when a room is entered begins behind the black, from which the room then comes.
// What was interrupted begins again. Films, scares, talks, choices, tasks, the way on and the endings are such rows.
struct Due {
  std::string event = {};         // without one it plays once at every visit
  std::optional<Once> once = {};  // or only the first time
  Condition needs = {};
  Steps play = {};
  Steps lasting = {};
  Steps after = {};
  bool optional = false;     // no hint leads to it, and its zone does not wait for it
  bool after_black = false;  // the room is seen first

  void Install(Place& place) const;
};

// Several steps of which the player may take any first: keys, idols, the parts of a machine. The last one, whichever
// it is, sets something off that belongs to it, so an interruption takes both back.
struct InAnyOrder {
  Rows rows;
  Steps play = {};  // after that of the last one
  Steps lasting = {};
  Steps after = {};
  Rows then = {};  // what can be done only when all of them are

  void Install(Place& place) const;
};

// How a chapter ends. The outcome is kept, its film plays, and the player is back in the bar. Whoever comes here again
// in the finished chapter sees the film again.
struct Ending {
  struct Outcome {
    int number;  // from 1, the worst, to 3; the bar turns it into a token
    Condition when = {};
    Steps play = {};  // with the film
  };
  Condition needs;
  std::vector<Outcome> outcomes;  // the first that holds
  Steps after = {};               // on leaving
  bool optional = false;          // no hint leads to it, and its place can be finished without it

  void Install(Place& place) const;
};

// Applied at the start of the level, and again whenever an If in it goes another way: a look that follows from
// several events or from another module's, and what moves for ever.
struct Look {
  Steps steps;

  void Install(Place& place) const;
};

// Each time, beside the game.
struct Visit {
  Steps begins = {};  // before the place shows
  Steps shown = {};   // as soon as the player stands there
  Steps ends = {};    // as it begins to go
  Steps gone = {};

  void Install(Place& place) const;
};

// A loop that is heard while the place is shown, and on into a scene or a mini-game that has no such row. A room without
// one has aud_ROOM_env.
struct Ambience {
  std::string sound;
  Condition when = {};
  bool after_black = false;  // it begins when the room is seen

  void Install(Place& place) const;
};

// Now and then, beside the game, while time passes in the place: a crow, a flicker.
struct Idle {
  double least, most;  // seconds from the end of one time to the next
  Condition when = {};
  Steps play = {};

  void Install(Place& place) const;
};

// --- Places and the ways between them (rows/ways.cpp)

// The way to a room, scene or mini-game, through the gate grm_HERE_THERE, gho_ or gmg_. The map locks the rooms that no
// open way leads to.
struct Exit {
  std::string to;  // "rm_yard"
  Condition needs = {};
  Condition until = {};  // it shuts then; if not given, a scene's or mini-game's shuts when all in it is done
  std::string gate = {};    // NONE for a way that is only gone by the map or by GoTo
  bool glows = true;        // from room to room, as long as it is open
  bool always_lit = false;  // it is in sight and glows while it is shut, too
  bool revisited = false;   // a mini-game's, which can be looked into again when its room is revisited

  void Install(Place& place) const;
};

// The map refuses this room although a way leads here.
struct MapLock {
  Condition when;

  void Install(Place& place) const;
};

// A close-up, zz_NAME, behind the gate gzz_ROOM_NAME. When all in it is done, it closes and its gate shuts. From then on
// a click there gives the thought bbt_NAME_over, if there is one.
struct Zone {
  std::string name;
  Condition needs = {};
  Condition until = {};                     // in place of "all is done"; Never() for one that stays
  FrameMode frame = FrameMode::OVER_FRAME;  // NOT_FRAME: its picture has an outline of its own
  Rows rows = {};

  void Install(Place& place) const;
};

// The inside of a composite item, deploy_inv_ITEM. What lies ready in it is taken when the player closes it. When all
// in it is done, it closes and the item is used up.
struct Panel {
  std::string item;
  Condition until = {};             // in place of "all is done"
  std::string closing_energy = {};  // this is paid for before closing it takes anything
  Rows rows = {};

  void Install(Place& place) const;
};

// Rows that all need the same: nothing before the helmet is off, no way out while the monsters are there.
struct While {
  Condition needs;
  Rows rows;

  void Install(Place& place) const;
};
