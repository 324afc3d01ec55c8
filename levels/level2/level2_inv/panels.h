// The two composite items that have more in them than rows.
#pragma once

#include "game/content/rows.h"

namespace level2 {

Panel Folder();
Panel KaylasPhone();

}  // namespace level2
