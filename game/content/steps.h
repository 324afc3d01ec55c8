// What happens on the screen, written as a list: the animation of a use, a wrong click, a scare, and the state that
// a room is in afterwards.
//
//   {PlaySound("aud_lid"), Turn("spr_chest_lid", -1.2, 0.6), Fade("spr_chest_glow", 1, 0.3), Say("bbt_chest_open")}
//
// A step that is given seconds takes them before the next begins. In a list that is applied (`lasting`, `Look`)
// every step goes to its end at once, and those that leave nothing behind are left out. A step whose object is gone
// does nothing.
#pragma once

#include <map>
#include <optional>

#include "engine/scene/scene.h"
#include "game/content/stage.h"
#include "game/player/phobias.h"
#include "game/telling/cut_scenes.h"
#include "game/telling/timed_choice.h"

// In place of a name that would be derived: there is none.
constexpr const char* NONE = "-";

// --- Objects (steps/objects.cpp)

Step Show(Name object, Here here = Here::current());
Step Hide(Name object, Here here = Here::current());
Step Delete(Name object, Here here = Here::current());
// Takes clicks or takes none. Only for objects of plain code: those of rows follow from `needs`.
Step Enable(Name object, Here here = Here::current());
Step Disable(Name object, Here here = Here::current());
// A picture beside the object's scene data, or a path that begins with "assets/".
Step ChangePicture(Name object, Name picture, Here here = Here::current());
// Any properties: Put("spr_well_bucket", {.y = 120, .z = 3}).
Step Put(Name object, const Props& props, Here here = Here::current());

Step Fade(Name object, double alp, double seconds, Here here = Here::current());
// Slowly at both ends.
Step FadeSoftly(Name object, double alp, double seconds, Here here = Here::current());
Step Move(Name object, Vec to, double seconds, Curve curve = Curve::EASE_IN_OUT, Here here = Here::current());
Step Turn(Name object, double ang, double seconds, Curve curve = Curve::EASE_IN_OUT,
          Here here = Here::current());
Step Scale(Name object, Values scale, double seconds, Curve curve = Curve::EASE_IN_OUT,
           Here here = Here::current());
Step Tint(Name object, Colour colour, double seconds, Here here = Here::current());
// Through several values: Animate("spr_axe", Track::ANGLE, {{0.3, -1}, {0.4, 0.2, Curve::EASE_IN}}).
Step Animate(Name object, Track track, std::vector<Key> keys, Here here = Here::current());
// It trembles by so many pixels and ends where it was: a lock that holds, a room in a scare.
Step Shake(Name object, double pixels = 5, double seconds = 0.4, Here here = Here::current());
// The item's picture comes from the pointer to the object and fades there.
Step Bring(Name item, Name object, Here here = Here::current());
// It fades under the pointer, beside all else; one that is brought somewhere does not.
Step LetGo(Name item, Here here = Here::current());

// Shows a frame animation and plays it to its end.
Step Play(Name object, Name sequence = "", Here here = Here::current());
// Again and again, beside all else, until Stop.
Step Loop(Name object, Name sequence = "", Here here = Here::current());
Step Loop(Name object, Track track, std::vector<Key> keys, Here here = Here::current());
// Softly from one value to the other and back, in so many seconds, until Stop.
Step Sway(Name object, Track track, Values from, Values to, double seconds, Here here = Here::current());
Step Stop(Name object, Here here = Here::current());

// --- Sounds and words (steps/telling.cpp)

// One of the level's sounds.txt, or else one that all levels share.
Step PlaySound(Name sound, Here here = Here::current());
// It dies away in that time.
Step StopSound(Name sound, double seconds = 0.3, Here here = Here::current());
// Silence as long as it is not recorded; what it says has to be written, too.
Step PlayVoice(Name voice);
// A track in place of the ambient music, again and again; without one, the ambient music returns.
Step PlayMusic(Name track = "", Here here = Here::current());
Step StopMusic();
// Nothing of the place is heard any more until it is entered again. It dies away in that time.
Step FallSilent(double seconds = 0.5);

// A thought on the black bar, unless the player wants to read none. The list goes on at once.
Step Say(Name text, Here here = Here::current());
// The same to a wrong use. It is heard as such, also where thoughts are off.
Step Refuse(Name text, Here here = Here::current());
// The same in every game mode: what somebody says, or what the story cannot do without.
Step Tell(Name text, Here here = Here::current());

// What the task button tells from now on, without a card.
Step NameTask(Name task, Here here = Here::current());

// These wait for the player.
Step GiveTask(Name task, Here here = Here::current());
Step ShowTutorial(int page);
Step PlayFilm(Name video, Screening screening = {}, Here here = Here::current());
// What follows goes by the answer: If(Answered("choice_1_1", 2), ...).
Step Ask(TimedChoice choice, Here here = Here::current());

struct Staging {
  std::string event = {};                  // keeps the answer, if not "dlg_" and the talk's name; may be NONE
  std::string figure = {};                 // the character as it stands in the room, hidden meanwhile
  std::string place = {};                  // where to begin, if not where the file says
  std::map<std::string, Steps> acts = {};  // what the room plays, as the file asks for it
  Steps gives = {};                        // what is taken as the panel begins to go, also after a skip
  bool bright = false;                     // the room is not darkened behind the words
};
// The talk "ghost1" lies beside the room as dlg_ghost1.txt; see game/telling/talk.h.
Step Converse(Name talk, Staging staging = {}, Here here = Here::current());

// --- The game (steps/flow.cpp)

// To a room, scene or mini-game. The list goes on at once, so this is its last step.
Step GoTo(Name place, Here here = Here::current());
// The zone or panel in front.
Step CloseZone();
// The heads-up display steps aside, until it is called back.
Step HideHud();
Step ShowHud();
// The same for the map button alone.
Step HideMapButton();
Step ShowMapButton();
// For the bar alone.
Step HideBar();
Step ShowBar();
// What the Get row of the event gives is taken now, at no cost.
Step Take(Name event, Here here = Here::current());
// Plays the row of that event, as its own click would. For what follows at once, and begins by its row for whoever left
// the game meanwhile. The list goes on at once, so this is its last step.
Step Begin(Name event, Here here = Here::current());
// An event that has no row of its own.
Step SetDone(Name event, Here here = Here::current());
// Something that happens once and is no event: it is noted beside one, and a condition can ask for it.
Step TakeNote(Name event, Name field);

// --- Lists (steps/flow.cpp)

Step Wait(double seconds);
Step If(const Condition& condition, Steps steps, Steps otherwise = {});
// The steps for the player's phobia of that kind, "rats"; for `otherwise`, if none was chosen.
Step ByPhobia(Fear kind, Name otherwise, const std::function<Steps(const std::string& phobia)>& steps);
// Several steps as one, which a function can return.
Step InOrder(Steps steps);
// All begin at once; it ends with the last.
Step Together(Steps steps);
// They begin now, one after the other, and nobody waits for them.
Step Meanwhile(Steps steps);
Step Repeat(int times, const Steps& steps);

// What no other word says. The content check cannot look into it, so keep it short. It runs in applied lists too.
Step Do(std::function<void(Level& level)> action);
// The same for what takes its time and may need the player; it calls `done` at its end. Left out where applied.
Step Await(std::function<void(Level& level, Action done)> begin);
