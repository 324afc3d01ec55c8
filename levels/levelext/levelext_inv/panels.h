// What the panels of this chapter share, and those that have a file of their own.
#pragma once

#include "game/content/rows.h"

namespace levelext {

// It is put down as picture, and seen in the bar as layer from the drop on. Both are called after its event, "use_NAME".
Use Part(const std::string& panel, const std::string& name, const Steps& wrong, const std::string& item);
inline Use Part(const std::string& panel, const std::string& item, const Steps& wrong) {
  return Part(panel, item, wrong, item);
}

Panel Ledger();

}  // namespace levelext
