// Taking the collectibles that lie about in the rooms. To have one, a room needs a row in the level's progress and a
// picture in its scene data; the rest follows:
//
//   {"get_collect2_obj_7", "rm_cellar"}            spr_cellar_collect2_item7
//   {"get_collect_item_1_3", "rm_cellar"}          spr_cellar_collect_item
//   {"get_collect_morph_item_1_3", "rm_cellar"}    obj_cellar_morph, and in it obj_cellar_collect_morph_item
//                                                  with spr_cellar_collect_morph_item, and what it turns
//                                                  into, obj_cellar_replace_morph_item
#pragma once

#include <string>

class Level;

// The player's progress is there: what was taken before is taken out of the rooms, the rest can be clicked.
void OfferCollectibles(Level& level);

// For developers, from wherever the player is: at once and in silence, or as a click on it takes it, with its sound and
// card. Each counts once. `reported`: a phone tells its platform of it, as of one that was clicked.
void TakeCollectible(Level& level, const std::string& event, bool reported = false);
void PickCollectible(Level& level, const std::string& event);
