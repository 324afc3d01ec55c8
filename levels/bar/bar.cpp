#include "levels/bar/bar.h"

#include "game/content/planned_module.h"
#include "game/story.h"

using namespace bar;

namespace {

constexpr const char* STORY = R"(
  beg_bar choice_set

  opn_therapistoffice see_intro1 clk_dlg_therapist clk_card clk_therapist_after_card
  clk_box win_phobias dlg_therapist

  see_tobar opn_bar dlg_eve1 set_snake_tohint see_transtostory
  dlg_eve2 opn_storycharts first_scroll
  clk_toconsole2 dlg_eve3 clk_toconsole3 dlg_eve4
  win_finalgame see_outro3
)";

}  // namespace

LevelPlan BarLevel() {
  return {
      .name = "bar",
      .progress_type = "bar",
      .start_room = "rm_therapistoffice",
      .modules = {Plan("rm_bar", Bar), Plan("rm_therapistoffice", TherapistOffice),
                  Plan("rm_storycharts", StoryCharts), Plan("mg_finalgame", FinalGame)},
      .progress = Story(STORY),
      .ambient_tracks = 6,
      .start = StartStory,
  };
}
