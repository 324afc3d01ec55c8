// What stands on the screen and waits for a click, whatever it is about. Whoever plays by himself gets on by it: the
// developers' bot, and the players of the tests.
#pragma once

#include <string>
#include <vector>

class Level;

// Whether a click can reach the object.
bool CanPress(Level& level, const std::string& object);

// What to click to get on with something that only waits to be read: a page of a talk, a film, a card, a page of the
// tutorial, an open note. Empty when there is no such thing, or when it is not ready for a click.
std::string NextToRead(Level& level);

// The answers that can be given now, in a talk or in a choice against the clock, by the objects to click. The names end
// in an underscore and the answer's number.
std::vector<std::string> AnswersOnOffer(Level& level);
