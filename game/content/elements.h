// What recurs in the scene data of rooms has an element of its own:
//
//   <gate name="gzz_kitchen_cupboard" at="420 460" area="330 110"/>
//     The way into a zone, a scene, a mini-game or another room, as its name tells; it glows under the
//     pointer, and all but the last glimmer. <gate ... text="cellar"/> shows the tooltip pop_cellar;
//     cursor="CURSOR_DOWN" suits a way back.
//   <way_back name="grm_attic_kitchen" at="58 596"/>
//     The same as a button, out of a scene or a mini-game. It is seen while it is open.
//   <thing name="spr_cupboard_candle" at="120 80" picture="candle"/>
//     Something to take: the picture, and the sparkle gfx_cupboard_candle that draws the eye to it.
#pragma once

class Level;

void DefineContentElements(Level& level);
