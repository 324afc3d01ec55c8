#include "game/help/tutorial_pages.h"

#include <algorithm>

namespace {

constexpr Vec ABOVE{0, -1}, LEFT{-1, 0};
constexpr Vec UPPER_LEFT{-0.7, -0.7}, UPPER_RIGHT{0.7, -0.7};
constexpr bool NOSKIP = true;

const std::vector<TutorialPage> PAGES = {
    // The question whether the player wants to be told anything, and the first steps.
    {1, {512, 486}, {}, NOSKIP},
    {2, {512, 486}, {{"obj_therapistoffice_clk_therapist", LEFT}}},
    {3, {820, 60}, {{"spr_therapistoffice_card", ABOVE}}},
    // Close-ups and items
    {4, {600, 110}, {{"gzz_mountaintrail_blockage", ABOVE}}},
    {5, {500, 30}, {{"spr_blockage_insense12", LEFT}}},
    {6, {512, 314}, {{"inv_basecompass", ABOVE}}, NOSKIP},
    {7, {190, 0}},
    {8, {400, 0}, {{"inv_vintagehairpin", ABOVE}, {"spr_protectivebox_latch", LEFT}}},
    {9, {678, 128}, {{"gho_mountaintrail_belongings", ABOVE}}},
    // Searches and hints
    {10, {512, 270}, {{"obj_int_taskpanel_impl", ABOVE}}},
    {11, {782, 300}, {{"obj_int_button_hint_button", UPPER_LEFT}}},
    {12, {512, 314}, {{"inv_basecompass", ABOVE}}},
    // Mini-games
    {13, {512, 270}, {{"obj_int_button_info_impl", ABOVE}}},
    {14, {512, 240}, {{"obj_int_button_skip_button", ABOVE}, {"obj_int_button_reset_impl", ABOVE}}},
    // The map
    {15, {264, 20}, {{"obj_int_button_map_button", ABOVE}}, NOSKIP},
    {16, {640, 0}, {}, NOSKIP},
    // What is there to be collected
    {17, {512, 300}, {{"spr_int_achievements_back", LEFT}}, NOSKIP},
    {18, {512, 50}, {{"spr_mountaintrail_collect2_item1", UPPER_RIGHT}}, NOSKIP},
    {19, {512, 200}, {{"spr_mountaintrail_collect_item", UPPER_LEFT}}, NOSKIP},
    // Choices and what they make of the player
    {20, {512, 300}, {{"obj_int_button_charinf_button", ABOVE}}, NOSKIP},
    {21, {512, 498}, {}, NOSKIP},
    {22, {512, 470}, {}, NOSKIP},
    {23,
     {650, 60},
     {{"spr_int_dialog_character_choise_1", LEFT}, {"spr_int_dialog_character_choise_2", LEFT}},
     NOSKIP},
    {24, {660, 310}, {}, NOSKIP},
    // With the first thing that has changed its shape
    {25, {512, 200}, {{"obj_int_button_morph_button", LEFT}}, NOSKIP},
};

}  // namespace

const TutorialPage* FindTutorialPage(int number) {
  const auto page = std::ranges::find(PAGES, number, &TutorialPage::number);
  return page == PAGES.end() ? nullptr : &*page;
}
