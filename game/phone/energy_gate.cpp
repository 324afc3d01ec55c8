#include "game/phone/energy_gate.h"

#include "engine/engine.h"
#include "game/framework/level.h"
#include "game/framework/names.h"
#include "game/framework/room.h"

bool EnergyGate::CheckEnergy(const std::string& action, bool only_ask) {
  const std::string prefix = GetObjectPrefix(action);
  return level_.engine.phone.CheckEnergy(prefix.empty() ? action : prefix, action, level_.room.GetCurrent(),
                                         only_ask);
}
