// What the kinds of rows have in common.
#pragma once

#include <string>

#include "game/content/place.h"

inline std::string Or(const std::string& given, const std::string& derived) {
  return given.empty() ? derived : given;
}

// The steps, after the sound aud_NAME_ROOM if there is one, and neither they play it nor what follows when all of an
// InAnyOrder is done. In a panel the sound is aud_NAME_ITEM.
Steps WithSound(const Place& place, const std::string& name, const Steps& steps);
std::string SoundOf(const Place& place, const std::string& name);

// For what may begin behind the black from which a room comes, or only after it.
Condition IsTime(bool after_black);

// What a row with an event does when its time has come: `play`, the event, `after`.
Action Performance(Place& place, const std::string& event, const Steps& play, const Steps& after);
