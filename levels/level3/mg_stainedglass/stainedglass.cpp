// The chapel's great window. Once the glitch is filmed away, two figurines and the script set scene 12 going.
#include "game/content/misuse.h"
#include "game/content/rows.h"
#include "levels/level3/level3.h"
#include "levels/level3/mg_stainedglass/window.h"

namespace {

constexpr const char *GLITCH = "obj_stainedglass_glitch", *VIEWFINDER = "spr_stainedglass_viewfinder";
constexpr const char *FIGURINE = "spr_stainedglass_figurine", *SCRIPT = "spr_stainedglass_script";
constexpr const char *ALEXS_FIGURE = "spr_stainedglass_alex", *LUS_FIGURE = "spr_stainedglass_lu";

// Whichever of the three comes last brings the window to life. Alex can walk when he has turned from a figurine into himself.
Steps OnceCast() {
  return {If(level3::WindowIsCast(), {PlayMusic("aud_mg_mus"), Say("bbt_stainedglass_alex_start"),
                                      PlayVoice("aud_sgpuzzle_1_voc"), Fade(ALEXS_FIGURE, 1, 0.5)})};
}

Use SetFigurine(const std::string& item, const std::string& figure, const std::string& hollow) {
  return {.item = item,
          .place = "obj_stainedglass_use_figurine",
          .play = {Bring(item, hollow), Fade(figure, 1, 0.4)},
          .lasting = {Delete(hollow), Show(figure)},
          .after = OnceCast(),
          .wrong = {Shake(hollow, 3)},
          .free = true};
}

struct MusicComesWithTheCast {
  void Install(Place& place) const { place.has_music = level3::WindowIsCast(); }
};

}  // namespace

Condition level3::WindowIsCast() { return {"use_alexsfigurine", "use_lufigurine", "use_moviescript1"}; }

Rows level3::StainedGlass() {
  return {
      Exit{"rm_inchapel"},
      MusicComesWithTheCast{},
      Look{{WindowLook("stainedglass")}},
      Use{.item = "videocamera",
          .event = "use_videocamera_2",
          .place = "obj_stainedglass_use_videocamera",
          .play = {FilmAway("videocamera", GLITCH, VIEWFINDER)},
          .lasting = {Delete(GLITCH)},
          .thought = "bbt_stainedglass_use_videocamera",
          .wrong = {Shake(GLITCH)},
          .keeps = Always(),
          .free = true},
      Get{.item = "screwdriver", .needs = "use_videocamera_2", .free = true},
      Get{.item = "circlepart2",
          .event = "get_circlepart23",
          .needs = "use_videocamera_2",
          .adds = "circlepart33",
          .free = true},
      SetFigurine("alexsfigurine", FIGURINE, "spr_stainedglass_alex_hollow"),
      SetFigurine("lufigurine", LUS_FIGURE, "spr_stainedglass_lu_hollow"),
      // The hint rings the hollow that is still empty.
      Look{{If("use_alexsfigurine", {Put("obj_stainedglass_use_figurine_thing", {.x = 748})})}},
      // The bar makes way for the puzzle, so nothing may be left lying on the sill.
      Use{.item = "moviescript1",
          .needs = "use_videocamera_2",
          .play = {Take("get_screwdriver"), Take("get_circlepart23"), Bring("moviescript1", SCRIPT),
                   Fade(SCRIPT, 1, 0.4)},
          .lasting = {Delete("spr_stainedglass_script_mark"), Show(SCRIPT)},
          .after = OnceCast(),
          .wrong = {Shake("spr_stainedglass_script_mark", 3)},
          .free = true},
      InVain("sheetofpaper", "obj_stainedglass_use_moviescript1", "stainedglass_sheetofpaper"),
      While{{"use_videocamera_2", Not(WindowIsCast())},
            {ThinkOf("obj_stainedglass_knifes", "stainedglass_figures"),
             ThinkOf("obj_stainedglass_clowns", "stainedglass_figures"),
             ThinkOf("obj_stainedglass_snakes", "stainedglass_figures")}},
      Look{{If(WindowIsCast(),
               {Delete(FIGURINE), Show(ALEXS_FIGURE), Sway(ALEXS_FIGURE, Track::ANGLE, -0.03, 0.03, 2),
                Sway(LUS_FIGURE, Track::ANGLE, 0.03, -0.03, 2.6)})}},
      WindowWalk(),
      Get{.item = "elementstone1",
          .event = "get_elementstone14",
          .needs = {"win_stainedglass", Not(InReplay())},
          .after = {GoTo("rm_inchapel")},
          .adds = "elementstone44",
          .free = true},
  };
}
