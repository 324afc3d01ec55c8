// The play of the shadow theatre: what its puppets do between the moments at which it waits for the player.
#pragma once

#include "game/content/steps.h"
#include "game/names.h"

namespace shadow_play {

constexpr const char* GIRL_IN_WHITE = "spr_memoriesdeath_white_girl";
constexpr const char* CAVE_MOUTH = "obj_memoriesdeath_girl_target";
constexpr int MOST_ANSWERS = 3;

constexpr Numbered AnswerPlate{"spr_memoriesdeath_circle_chose_"};

// The lamp flickers and the puppets tremble on their rods.
Steps Life();

// --- How the stage stands, whatever it showed before
Steps SetForHouse();
Steps SetForCave();
Step GirlStandsBeforeCave();
Steps SetWalledUp();

// --- Before her house. Each but the last ends with the next question.
Steps CrowdComes();
Steps CrowdAnswers(int answer);
Steps GirlAnswers(int answer);
// The play is broken off.
Step PuppetsWithdraw();

// --- At the cave
Step LampsGoOut();
Step CrowdAndGirlFade();
Steps CrowdReturns();
Steps AskForHerLastWords();
Steps LastWords(int answer);
// The player has carried her there, or has not wanted to.
Steps GirlIsLaidIn();
Steps GirlFadesIn();
Steps StonesFall();
Steps CrowdLeaves();

}  // namespace shadow_play
