// A module that is written as rows: a room, a scene, a mini-game, or the composite items of a chapter.
#pragma once

#include "game/content/place.h"
#include "game/level_plan.h"
#include "game/places/module.h"

class PlannedModule : public Module {
 public:
  PlannedModule(Level& level, const std::string& name, Rows (*rows)());

  void Init() override;
  void PreOpen() override;
  void Open() override { place_.Tell(Place::Moment::OPEN); }
  void PreClose() override { place_.Tell(Place::Moment::PRE_CLOSE); }
  void Close() override;
  bool UseItem(const std::string& item) override;
  bool GoBack() override { return place_.GoBack(); }

  void Reset(const std::string& event) override;
  void Skip(const std::string& event) override;
  std::string GetInfo() override;

 private:
  bool IsGame() const { return name.starts_with("ho_") || name.starts_with("mg_"); }
  void InitGame();
  void Leave();
  void InitRoom();

  Rows (*rows_)();
  Place& place_;
  std::string first_visit_;  // the event that entering it sets done, if any
};

// For the list of a level's modules.
ModulePlan Plan(const std::string& name, Rows (*rows)());
