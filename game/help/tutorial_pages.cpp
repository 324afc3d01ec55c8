#include "game/help/tutorial_pages.h"

#include <algorithm>

namespace {

constexpr bool NOSKIP = true;

const std::vector<TutorialPage> PAGES = {
    // The question whether the player wants to be told anything, and the first steps.
    {1, {512, 200}, {}, NOSKIP},
    {2, {512, 486}, {{"obj_therapistoffice_clk_therapist", {-150, 0}}}},
    {3, {737, 180}, {{"spr_therapistoffice_card", {0, -94}}}},
    // Close-ups and items
    {4, {600, 150}, {{"gzz_mountaintrail_blockage", {90, -90}}}},
    {5, {500, 100}, {{"spr_blockage_insense12", {-110, 0}}}},
    {6, {512, 314}, {{"inv_basecompass", {0, -108}}}, NOSKIP},
    {7, {228, 105}},
    {8, {400, 30}, {{"inv_vintagehairpin", {0, -108}}, {"spr_protectivebox_latch", {-104, 0}}}},
    {9, {678, 128}, {{"gho_mountaintrail_belongings", {0, -99}}}},
    // Searches and hints
    {10, {512, 270}, {{"obj_int_taskpanel_impl", {0, -54}}}},
    {11, {782, 300}, {{"obj_int_button_hint_button", {-89, -89}}}},
    {12, {512, 314}, {{"inv_basecompass", {0, -108}}}},
    // Mini-games
    {13, {512, 270}, {{"obj_int_button_info_impl", {0, -110}}}},
    {14, {512, 240}, {{"obj_int_button_skip_button", {0, -106}}, {"obj_int_button_reset_impl", {0, -90}}}},
    // The map
    {15, {264, 345}, {{"obj_int_button_map_button", {0, -92}}}, NOSKIP},
    {16, {512, 150}, {}, NOSKIP},
    // What is there to be collected
    {17, {512, 300}, {{"spr_int_achievements_back", {-150, 0}}}, NOSKIP},
    {18, {512, 50}, {{"spr_mountaintrail_collect2_item1", {65, -65}}}, NOSKIP},
    {19, {512, 200}, {{"spr_mountaintrail_collect_item", {-65, -65}}}, NOSKIP},
    // Choices and what they make of the player
    {20, {512, 300}, {{"obj_int_button_charinf_button", {0, -92}}}, NOSKIP},
    {21, {512, 356}, {}, NOSKIP},
    {22, {259, 100}, {}, NOSKIP},
    {23,
     {350, 90},
     {{"spr_int_dialog_character_choise_1", {-299, 0}}, {"spr_int_dialog_character_choise_2", {-299, 0}}},
     NOSKIP},
    {24, {660, 310}, {}, NOSKIP},
};

}  // namespace

const TutorialPage* FindTutorialPage(int number) {
  const auto page = std::ranges::find(PAGES, number, &TutorialPage::number);
  return page == PAGES.end() ? nullptr : &*page;
}
