#include "game/tools/touch/tool_choices.h"

#include "engine/engine.h"
#include "game/level.h"
#include "game/names.h"
#include "game/phone/analytics.h"
#include "game/phone/port.h"
#include "game/play/collecting.h"
#include "game/player/achievements.h"
#include "game/player/progress.h"
#include "game/tools/tools.h"
#include "game/tools/touch/log.h"

namespace {

Choice Taking(Level& level, const std::string& name, const std::string& collectible) {
  return {name, [&level, collectible] { PickCollectible(level, collectible); }};
}

Choice GivingAllAwards(Tools& tools, const std::string& name) {
  return {name, [&tools, &level = tools.level, name] {
            tools.LogTrace(name);
            std::vector<std::string> awards;
            for (const auto& [award, record] : level.kx_global["achievements"].items()) {
              if (record.is_object() && record.contains("done")) awards.push_back(award);
            }
            for (const std::string& award : awards) level.achievements.GiveAchiev(award);
            level.analytics.IsAllProgressDone();
          }};
}

// The first piece of the puzzle lies in the first room of all.
void PutBackPiece(Level& level) {
  level.kx_global["collectibles2"]["get_collect2_obj_1"]["done"] = false;
  const std::string room = "rm_mountaintrail", piece = "spr_mountaintrail_collect2_item1";
  if (!level.scene.Exists(room)) return;
  level.scene.Create(piece, Kind::PICTURE, room);
  level.scene.Set(piece, {.x = 362, .y = 377, .z = 3, .picture = "assets/interface/map/piece"});
}

void TraceMainSteps(Level& level) {
  for (const ProgressRow& row : level.plan.progress) {
    const std::string kind = GetObjectPrefix(row.event);
    if (kind == "opn" || kind == "use" || kind == "win") level.engine.Trace("\"" + row.event + "\",");
  }
}

// Whether a picture comes back after the memory was cleared.
void ReloadPicture(Level& level) {
  const std::string object = "inv_hammerext_back";
  const std::string picture = level.scene.Exists(object) ? level.scene.Get(object).picture : "";
  level.engine.pictures.Unload(picture);
  level.engine.pictures.Trim();
  level.engine.pictures.Prefetch({picture});
}

}  // namespace

Choices EnergyChoices(Level& level, TouchLog& log) {
  Phone& phone = level.engine.phone;
  Choices choices = {{"set to 0", [&phone] { phone.SetEnergy(0); }},
                     {"set to MAX cap", [&phone] { phone.SetEnergy(Phone::MAX_ENERGY); }}};
  for (const char* change : {"-50", "-1", "+1", "+50", "+5", "+10"})
    choices.push_back({change, [&phone, spent = -std::stoi(change)] { phone.SpendEnergy(spent); }});
  choices.push_back({"show BALANCE", [&phone, &log] {
                       log.Show("\nenergy = " + std::to_string(phone.Energy()) +
                                "\nmax_energy = " + std::to_string(Phone::MAX_ENERGY) + "\n");
                     }});
  return choices;
}

// There is no marketing service that they could ask.
Choices PlacementChoices() {
  return {{"test_placement"}, {"complete_hour1"},  {"complete_hour2"},
          {"complete_hour3"}, {"complete_hour4"},  {"unlock_new_location"},
          {"start_game"},     {"after_outro_std"}, {"after_outro_ext"}};
}

Choices ExampleChoices(Tools& tools) {
  Level& level = tools.level;
  return {{"marketing11promoTest"},
          {"AndroidBack", [&level] { level.port.back_key.AndroidBackPressed(); }},
          {"getAllCollect", [&level] { PutBackPiece(level); }},
          Taking(level, "getAllCollectWithoutFirst", "get_collect2_obj_1"),
          GivingAllAwards(tools, "getAllAch"),
          GivingAllAwards(tools, "getAllAchWithoutFirst"),
          {"getAllPuzzlesForScreenSaver",
           [&level] { level.progress.Record("std")["get_collect_item_1_1"]["done"] = 0; }},
          Taking(level, "getAllPuzzlesWithoutFirst", "get_collect_item_1_1"),
          {"get_in_log_all_progress_port", [&level] { TraceMainSteps(level); }},
          {"check_parent_parametrs", [&level] { ReloadPicture(level); }}};
}
