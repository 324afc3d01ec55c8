// What is seen of the farewell: the seal, the crows, the hands, and how the two beasts take it.
#pragma once

#include <set>
#include <string>
#include <utility>
#include <vector>

#include "game/content/steps.h"
#include "game/names.h"

namespace feast {

// The objects of the fire (1), the birds (2), the hands (3).
constexpr Numbered RiteGroup{"obj_monsters_step_"};

// --- The cards with the three rites, from which the player chooses the next

constexpr const char* CARDS = "obj_monsters_panel";
constexpr Numbered Card{"obj_monsters_panel_choice_"}, CardEdge{"spr_monsters_panel_edge_"};

Steps CardFits(int rite);
Steps CardIsRefused(int rite);

// --- The fire. The seal has fifteen studs, and six of them sit in a star of cracks.

constexpr int STUDS = 15, CRACKS = 12, BLOWS = 6;
constexpr const char* LIMBS = "obj_monsters_step_1_amulet";  // of the tortoise on it
constexpr const char* ASH = "spr_monsters_ash";              // what is left of it
constexpr Numbered Stud{"spr_monsters_point_"}, StudLight{"spr_monsters_point_", "_focus"};

struct Fire {
  std::set<int> cracks, studs;  // along which it has run, and those that it has reached
};
Fire After(const std::vector<int>& struck);
// No blow was wasted on a smooth stud.
bool AreStars(const std::vector<int>& struck);

// Once its rite is chosen, the tortoise on it puts out head, feet and tail.
Steps SealIs(const std::vector<int>& struck, bool chosen);
Steps Strike(const std::vector<int>& struck, int stud);
Steps AllStarsBurn();
Steps SealBurns();

// --- The birds. The odd ones sit on What If; the even ones, on If Only, hold the other halves.

constexpr int CROWS = 8;
constexpr Numbered Crow{"obj_monsters_crow_"}, CrowLight{"spr_monsters_crow_", "_focus"};
constexpr Numbered Worry{"spr_monsters_symbol_"};
constexpr int OtherHalf(int crow) { return crow % 2 ? crow + 1 : crow - 1; }

Steps CrowSits(int crow, bool driven);
Steps CrowsPeck();
Steps CrowsCome();
Steps ShowWorry(int crow);
// The two halves of a worry.
Steps CrowsFly(int crow, int other);
Steps AllCrowsFly();
Steps WorryReturns();

// --- The hands

constexpr int HANDS = 8, SIGNS = 3;
std::pair<int, int> HandsOf(int sign);
constexpr Numbered Hand{"obj_monsters_hands_"}, HandLight{"spr_monsters_hands_", "_focus"};
// On the medal; after the last sign there is a picture of the way home.
constexpr Numbered NextSign{"spr_monsters_task_hands_"};

Steps HandIs(int number, bool raised);
Steps HandComes(int number);
Step HandGoesBack(int number);
Steps MakeSign(int sign);
Steps HandsWithdraw();

// --- The beasts, as they are seen home or driven off

Steps BeastsBreathe();
Steps BeastsStand(bool driven, bool near);
// One of them comes near, and so do the people of Tarry.
Steps CrowsAreGone(bool driven);
Steps BeastsGo(bool driven);

}  // namespace feast
