// What the player has told the therapist: one fear of each kind. The chapters choose their scares by them.
#pragma once

#include <array>
#include <string>

class Progress;

// In the order of the saved list.
enum class Fear { WEAPONS, FIGURES, DANGERS, CREATURES };

constexpr std::array<std::array<const char*, 3>, 4> PHOBIAS = {{{"knifes", "guns", "needles"},
                                                                {"clowns", "scarecrows", "dolls"},
                                                                {"height", "darkness", "drowning"},
                                                                {"snakes", "rats", "insects"}}};

// One of the three of that kind; `otherwise` for a player who has chosen none.
std::string MainPhobia(const Progress& progress, Fear kind, const std::string& otherwise);
