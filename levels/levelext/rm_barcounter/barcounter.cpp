// A stand-in: the chapter needs a room to start in.
#include "game/content/rows.h"
#include "levels/levelext/levelext.h"

Rows levelext::BarCounter() { return {Visit{.begins = {If(Not(InReplay()), {SetDone("beg_levelext")})}}}; }
