// The hero's diary, as far as the saved state knows it. No chapter has one yet.
#pragma once

class Progress;

// A page has been written; it opens there. Two pages lie side by side, the odd one on the left.
void AddPageDiary(Progress& progress, int page);
