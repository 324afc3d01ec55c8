// The panels of this chapter that have a file of their own.
#pragma once

#include "game/content/rows.h"

namespace levelext {

Panel Ledger();

}  // namespace levelext
