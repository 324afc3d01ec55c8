// The story closes its places behind it. Only the cafe, which no door leads to, stays on the map.
#include "tests/playing.h"

namespace {

class MapOfAldmere : public Playing {
 protected:
  // Leaves the map open.
  std::vector<std::string> Offered() {
    Do({"read", "click obj_int_button_map_button"});
    std::vector<std::string> rooms = {"cafe", "library", "cemetery", "nearlake", "nearhospital"};
    std::erase_if(rooms, [this](auto& room) { return !driver.CanPress("obj_map_place_marker_" + room); });
    return rooms;
  }
};

TEST_F(MapOfAldmere, LeadsToTheCafeAndBackToWhatIsStillOpen) {
  const struct {
    std::string room, events;
    std::vector<std::string> open;
  } stages[] = {
      {"library", "opn_library clk_notelibrary", {"cafe", "library"}},
      {"nearlake",
       "opn_cemetery dlg_friends3 see_lightning use_waterinbucket opn_nearlake choice_2_1 dlg_friends4",
       {"cafe", "cemetery", "nearlake"}},
      {"nearhospital", "dlg_friends5 opn_nearhospital", {"cafe", "nearhospital"}},
  };
  Do({"start level2", "read", "click spr_cafe_phone", "answer 1", "read"});
  for (const auto& [room, events, open] : stages) {
    SCOPED_TRACE(room);
    Do({"give " + events, "goto rm_" + room});
    EXPECT_EQ(Offered(), open);
    Do({"click obj_map_place_marker_cafe"});
    EXPECT_EQ(Offered(), open);
    Do({"click obj_map_place_marker_" + room});
    EXPECT_EQ(Ask("room"), "rm_" + room);
  }
  Do({"give use_flashlight", "goto mg_corridors", "read", "click obj_corridors_left_clk"});
  EXPECT_EQ(Offered(), stages[2].open) << "the map leads out of the maze, from wherever the player stands";
}

}  // namespace
