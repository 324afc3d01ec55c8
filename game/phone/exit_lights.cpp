#include "game/phone/exit_lights.h"

#include <algorithm>
#include <sstream>
#include <utility>

#include "engine/engine.h"
#include "game/level.h"
#include "game/names.h"
#include "game/player/progress.h"

namespace {

constexpr double OUT_SECONDS = 0.1;

struct Exits {
  const char *module, *targets;  // those with "+" are lit from the start
};

const std::map<std::string, std::vector<Exits>> CHAPTERS = {
    {"level1",
     {{"ho_drawes", "oldkitchen"},
      {"ho_incave", "outskirtsvillage"},
      {"ho_belongings", "mountaintrail"},
      {"mg_childhoodmemories", "villageplace"},
      {"mg_findway", "mountaintrail"},
      {"mg_memoriesdeath", "villageplace"},
      {"rm_abandonedvillage", "mountaintrail oldkitchen villageplace"},
      {"rm_mountaintrail", "abandonedvillage"},
      {"rm_oldkitchen", "abandonedvillage+"},
      {"rm_outskirtsvillage", "villageplace+"},
      {"rm_villageplace", "abandonedvillage+ outskirtsvillage"}}},
    {"level2",
     {{"ho_inshaft", "inhospital"},
      {"ho_inwater", "nearlake"},
      {"ho_townlegend", "library"},
      {"mg_boardgame", "cemetery"},
      {"mg_corridors", "nearhospital"},
      {"rm_cafe", "library"},
      {"rm_cemetery", "library+ nearlake"},
      {"rm_inhospital", "nearhospital+"},
      {"rm_library", "cafe cemetery"},
      {"rm_nearhospital", "nearlake inhospital"},
      {"rm_nearlake", "cemetery+"}}},
    {"level3",
     {{"ho_alexsdesk", "nearchapel"},
      {"ho_butcherstore", "oldstreet"},
      {"ho_movieset", "cornfield"},
      {"mg_moviescene", "oldstreet"},
      {"mg_stainedglass", "inchapel"},
      {"rm_cornfield", "oldstreet"},
      {"rm_inchapel", "nearchapel+"},
      {"rm_nearchapel", "inchapel oldstreet"},
      {"rm_oldsaloon", "oldstreet+"},
      {"rm_oldstreet", "nearchapel oldsaloon cornfield"}}},
    {"levelext",
     {{"ho_basrelief", "roundroom"},
      {"ho_findingway", "mysteriousforest"},
      {"ho_inteahouse", "villagesquare"},
      {"ho_memories", "gloomycemetery"},
      {"mg_angelsanddemons", "gloomycemetery"},
      {"mg_fate", "roundroom"},
      {"mg_monsters", "villagesquare"},
      {"mg_release", "cave"},
      {"rm_barcounter", "roundroom"},
      {"rm_cave", "outskirts+"},
      {"rm_gloomycemetery", "roundroom renearchapel"},
      {"rm_lake", "mysteriousforest+"},
      {"rm_mysteriousforest", "roundroom lake"},
      {"rm_outskirts", "villagesquare+ cave"},
      {"rm_renearchapel", "gloomycemetery+"},
      {"rm_roundroom", "barcounter mysteriousforest villagesquare gloomycemetery"},
      {"rm_villagesquare", "roundroom outskirts"}}},
};

std::string GlowOf(const std::string& exit) { return exit + "_focus"; }

}  // namespace

ExitLights::ExitLights(Level& level) : level_(level) {
  for (const auto& [chapter, rows] : CHAPTERS) {
    for (const Exits& exits : rows) {
      std::istringstream targets(exits.targets);
      for (std::string target; targets >> target;) {
        const bool lit = target.back() == '+';
        if (lit) target.pop_back();
        const std::string exit = "grm_" + GetObjectName(exits.module) + "_" + target;
        chapters_[chapter].push_back({exits.module, GlowOf(exit), lit});
      }
    }
  }
}

ExitLights::GateLights& ExitLights::GetCurListGates() {
  const auto found = chapters_.find(level_.progress.Chapter());
  // Rooms of the first chapter are also entered from the frame story and in replays.
  return found == chapters_.end() ? chapters_.at("level1") : found->second;
}

bool ExitLights::Has(const std::string& exit) {
  return std::ranges::count(GetCurListGates(), GlowOf(exit), &GateLight::glow) > 0;
}

void ExitLights::GrmLightOn(const std::string& module) {
  for (const GateLight& light : GetCurListGates()) {
    if (light.module != module || !light.lit) continue;
    level_.scene.Set(light.glow, {.visible = true, .active = true});
    Blink(light.glow);
  }
}

void ExitLights::GrmEventLightOn(const std::string& glow) {
  for (GateLight& light : GetCurListGates()) {
    if (light.glow == glow && !std::exchange(light.lit, true)) Blink(glow);
  }
}

void ExitLights::GrmEventLightOff(const std::string& glow) {
  for (GateLight& light : GetCurListGates()) {
    if (light.glow != glow) continue;
    light.lit = false;
    level_.scene.Animate(glow, Track::ALPHA, {{OUT_SECONDS, 0}});
  }
}

void ExitLights::Blink(const std::string& glow) {
  const double d = 1.5 + level_.engine.device.Random();  // each at its own pace
  const Curve soft = Curve::EASE_IN_OUT;
  level_.scene.Loop(glow, Track::ALPHA, {{0, 0}, {d / 2, 1, soft}, {d, 1}, {1.5 * d, 0, soft}, {1.8 * d, 0}});
}
