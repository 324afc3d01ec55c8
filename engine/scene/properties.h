// The properties of an object by name, as the scene data writes them and as the driver reads them.
//
//   at "X Y"   x   y   z   scale "K" or "X Y"   ang (radians)   alp   colour "#rrggbb"
//   visible   active   input   candrag   canzoom   additive      "on" or "off"
//   picture   frame   anchor "left", "right", "corner", "top", "bottom" or "X Y" from 0 to 1   offset "X Y"
//   area "W H" around the position, or "X Y W H"   crop the same   sweep, from 0 to 1: how much of the picture
//   shows, as the hand of a clock has passed over it
//   text (a key)   literal   param0 .. param4   font   size   width   spacing   stretch   outline   shown (0 to 1)
//   align "left", "centre" or "right"   story   effect   frames "COUNT SECONDS"
//   cuts "X X X X / Y Y Y Y"   fit "W H" (the size that a picture with cuts is stretched to)
#pragma once

#include <string>

#include "engine/scene/scene.h"

// False for an unknown property or a value that cannot be read; the object is then left as it was.
bool SetProperty(Object& object, const std::string& property, const std::string& value);

// One property as a value; null for an unknown one.
Value GetProperty(const Object& object, const std::string& property);

// All of them, ready for SetProperty.
Value AllProperties(const Object& object);
