// What recurs in the scene data of rooms has an element of its own:
//
//   <gate name="gzz_kitchen_cupboard" at="420 460" area="330 110"/>
//     The way into a zone, a scene, a mini-game or another room, as its name tells; it glows under the
//     pointer, with the tooltip pop_cellar for text="cellar", and all but the last glimmer. The ways between the
//     rooms of a chapter glow by themselves instead. It is shut until a row opens it.
//   <way_back name="grm_attic_kitchen"/>
//     Out of a scene or a mini-game, or to the room that the player came from: the same sign in the same corner
//     everywhere. It is seen while it is open.
//   <thing name="spr_cupboard_candle" at="120 80" picture="candle"/>
//     Something to take: the picture, and the sparkle gfx_cupboard_candle that draws the eye to it.
//   <moment name="obj_kitchen_fire" at="310 200"> ... </moment>
//     A group, or with a `picture` one such, that the room's rows show only for a while. It is left out where the
//     room is shown without them, in the extras.
//   <dark name="spr_attic_dark"/>
//     The black over a whole place, for GoDark("attic") before a film that ends it.
#pragma once

class Level;

void DefineContentElements(Level& level);
