/*
 * Takes progress entries in an older shape through BringUpToDate and compares them with the shape
 * used today. Each entry is put under the standard progress of a small record, which is changed in
 * place. The same record then goes through a second time, since a converted entry must not be
 * converted again.
 */
#include "game/player/older_saves.h"

#include <gtest/gtest.h>

namespace {

TEST(OlderSaves, GoOnWhereTheyWere) {
  // The event's name decides how its state is read. For win_memoriesdeath the decors [7,1] list
  // pieces from the lowest layer up: the seventh of nine gets layer 1, the first gets layer 2 and
  // the others 0. For win_childhoodmemories the number 2 becomes two true values out of six.
  const struct {
    const char *event, *older, *today;
  } cases[] = {
      {"win_net", R"({"start":1,"state":[4,2]})", R"({"start":1,"knot_hole":[0,4,2]})"},
      {"win_energy", R"({"state":{"closed":[1]}})", R"({"mmg_eyes_closed":[1]})"},
      {"win_findway", R"({"state":{"current":4,"pos":[6,3]}})", R"({"current":4,"pos":[6,3]})"},
      {"win_childhoodmemories", R"({"state":{"first_tasks":2}})",
       R"({"first_tasks":[true,true,false,false,false,false],"second_tasks":[false,false,false,false,false,false]})"},
      {"win_memoriesdeath", R"({"state":{"act":0,"decors":[7,1],"rope":-310}})",
       R"({"CurrentScene":1,"IsNowMG":true,"LoverRopeParams":{"pos_y":-310},"Decors":[{"layer":2},{"layer":0},
           {"layer":0},{"layer":0},{"layer":0},{"layer":0},{"layer":1},{"layer":0},{"layer":0}]})"},
      {"win_magicspinningwheel", R"({"lst_sectors":[true,false]})",
       R"({"lst_sectors":{"sctr1":{"id":1,"is_choosed":true,"is_active":false},
                          "sctr2":{"id":2,"is_choosed":false,"is_active":false}}})"},
      {"win_vintagecase_mmg", R"({"state":[0,3,2]})", R"({"state":[4,3,2]})"},
      {"win_drawes", R"({"found":[],"state":{"unlock":true}})",
       R"({"found":[],"state":{"unlock":true},"unlock":true})"},
      // One that cannot be read begins anew.
      {"win_shots", R"({"start":1,"state":"?"})", R"({"start":1})"},
      // Today's, which look alike.
      {"win_moviescene", R"({"level":2,"state":[1]})", R"({"level":2,"state":[1]})"},
      {"win_corridors", R"({"lost":false,"state":{"result":2}})", R"({"lost":false,"state":{"result":2}})"},
      {"choice_2_1", R"({"state":{"choice":2}})", R"({"state":{"choice":2}})"},
  };
  for (const auto& c : cases) {
    Value global = {{"progress", {{"std", {{c.event, Value::parse(c.older)}}}}}};
    for (int load = 1; load <= 2; ++load) {
      BringUpToDate(global);
      EXPECT_EQ(global["progress"]["std"][c.event], Value::parse(c.today)) << c.event << ", loaded " << load;
    }
  }
}

}  // namespace
