// The composite items of Eve's own night: what goes into each, and what comes of it.
#include "game/content/rows.h"
#include "levels/levelext/levelext.h"

Rows levelext::Items() { return {}; }
