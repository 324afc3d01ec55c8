// Places things by what they hold, for screens whose words change.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/scene.h"

enum class ButtonColor { RED, GREEN, GRAY, BLUE };

// A <button> as wide as its words and pictures need, and no narrower than asked. Gives the width.
double SetButtonWidth(Scene& scene, const std::string& button, double width = 0);
// The same for a slim one, which takes clicks up to its edges.
void SetButtonWhiteWidth(Scene& scene, const std::string& button, double width = 0);
void SetButtonColor(Scene& scene, const std::string& button, ButtonColor color);

// Side by side, in the order given, with the middle of the row at x = 0.
void SetObjectsCentered(Scene& scene, const std::vector<std::string>& objects, double gap = 15);
