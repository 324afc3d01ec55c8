// What lies in a close-up is also seen in the room, only smaller. The scene data has it once, in a group of the
// close-up; the room has an empty group that says where its copy lies and how large:
//
//   <obj name="rm_cellar">  <obj name="obj_chest_afar" at="310 520" scale="0.4"/>  </obj>
//   <spr name="zz_chest">   <obj name="obj_chest_things"> ... </obj>  </spr>
//
// The copy is made anew when the room is entered and when the close-up closes, so no step has to look after it. A click
// on what can be taken there opens the close-up.
#pragma once

#include <string>

class Level;

// Nothing happens for a zone that has no such groups.
void ShowZoneFromAfar(Level& level, const std::string& zone);
void ShowZonesFromAfar(Level& level, const std::string& room);
// What is taken from the close-up is gone from the room as well.
void TakeFromAfar(Level& level, const std::string& object);
