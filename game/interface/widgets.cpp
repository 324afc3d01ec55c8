#include "game/interface/widgets.h"

#include <vector>

#include "game/interface/buttons/difficulty_buttons.h"
#include "game/interface/buttons/hud_button.h"
#include "game/interface/buttons/recharge_button.h"
#include "game/interface/buttons/reset_button.h"
#include "game/interface/buttons/rules_panel.h"
#include "game/interface/buttons/task_button.h"
#include "game/interface/cards/bonus_cards.h"
#include "game/interface/cards/hint_card.h"
#include "game/interface/cards/message_box.h"
#include "game/interface/cards/new_character_card.h"
#include "game/interface/cards/news_strip.h"
#include "game/interface/cards/task_card.h"
#include "game/interface/cards/thought_bar.h"
#include "game/interface/cards/tooltip.h"
#include "game/interface/cards/tutorial_bubble.h"
#include "game/interface/input_blockers.h"
#include "game/interface/inventory/bar_lock_button.h"
#include "game/interface/inventory/inventory.h"
#include "game/interface/inventory/item_panel.h"
#include "game/interface/search/hint_sparkle.h"
#include "game/interface/search/search_list.h"
#include "game/interface/search/small_search_list.h"
#include "game/interface/search/won_search_card.h"
#include "game/interface/unused/film_card.h"
#include "game/interface/unused/magnifier.h"
#include "game/interface/unused/object_close_up.h"
#include "game/interface/unused/panel_search_list.h"
#include "game/interface/unused/puzzle_help.h"
#include "game/interface/unused/search_tabs.h"
#include "game/interface/unused/small_search_button.h"
#include "game/interface/views/character_sheet.h"
#include "game/interface/views/choice_panel.h"
#include "game/interface/views/film_screen.h"
#include "game/interface/views/loading_screen.h"
#include "game/interface/views/map.h"
#include "game/interface/views/pause_card.h"
#include "game/interface/views/strategy_guide.h"
#include "game/interface/views/talk_panel.h"
#include "game/interface/views/zone_frame.h"
#include "game/interface/window.h"

namespace {

template <class W>
std::unique_ptr<Widget> New(Level& level) {
  return std::make_unique<W>(level);
}

WidgetType SmallButton(const char* type, const char* name) {
  return {type, name, [name](Level& level) { return std::make_unique<HudButton>(level, name); }};
}

const std::vector<WidgetType> WIDGETS = {
    {"InterfaceWidget_BlackBarText", ThoughtBar::NAME, New<ThoughtBar>},
    SmallButton("InterfaceWidget_BtnCharinf", "int_button_charinf"),
    SmallButton("InterfaceWidget_BtnGuide", "int_button_guide"),
    {"InterfaceWidget_BtnHint", ButtonHint::NAME, New<ButtonHint>},
    {"InterfaceWidget_BtnInfo", RulesPanel::NAME, New<RulesPanel>},
    {"InterfaceWidget_Dialog", MessageBox::NAME, New<MessageBox>},
    {"InterfaceWidget_DialogCharacter", TalkPanel::NAME, New<TalkPanel>},
    {"InterfaceWidget_DialogVideo", FilmScreen::NAME, New<FilmScreen>},
    {"InterfaceWidget_Dialog_Hint", HintCard::NAME, New<HintCard>},
    {"InterfaceWidget_BtnLock", BarLockButton::NAME, New<BarLockButton>},
    SmallButton("InterfaceWidget_BtnMap", "int_button_map"),
    SmallButton("InterfaceWidget_BtnMenu", "int_button_menu"),
    {"InterfaceWidget_BtnReset", ResetButton::NAME, New<ResetButton>},
    {"InterfaceWidget_BtnSkip", ButtonSkip::NAME, New<ButtonSkip>},
    {"InterfaceWidget_ButtonMiniHo", SmallSearchButton::NAME, New<SmallSearchButton>},
    {"InterfaceWidget_Button_Task", TaskButton::NAME, New<TaskButton>},
    {"InterfaceWidget_Change_Difficult", DifficultyButtons::NAME, New<DifficultyButtons>},
    {"InterfaceWidget_Character_Inf", CharacterSheet::NAME, New<CharacterSheet>},
    {"InterfaceWidget_Character_New", NewCharacterCard::NAME, New<NewCharacterCard>},
    {"InterfaceWidget_ComplexInv", ObjectCloseUp::NAME, New<ObjectCloseUp>},
    {"InterfaceWidget_Deploy_Inv", ItemPanel::NAME, New<ItemPanel>},
    {"InterfaceWidget_Deploy_Mini_Ho", PanelSearchList::NAME, New<PanelSearchList>},
    {"InterfaceWidget_DialogHo", WonSearchCard::NAME, New<WonSearchCard>},
    {"InterfaceWidget_Dialog_Task", TaskCard::NAME, New<TaskCard>},
    {"InterfaceWidget_Effects", HintSparkle::NAME, New<HintSparkle>},
    {"InterfaceWidget_FilmCard", FilmCard::NAME, New<FilmCard>},
    {"InterfaceWidget_FrameSubroom", ZoneFrame::NAME, New<ZoneFrame>},
    {Inventory::TYPE, Inventory::NAME, New<Inventory>},
    {"InterfaceWidget_Loading", LoadingScreen::NAME, New<LoadingScreen>},
    {"InterfaceWidget_Lock", InputBlockers::NAME, New<InputBlockers>},
    {"InterfaceWidget_Loupe", SimpleMagnifier::NAME, New<SimpleMagnifier>},
    {"InterfaceWidget_Loupeext", ExtendedMagnifier::NAME, New<ExtendedMagnifier>},
    {"InterfaceWidget_Map", Map::NAME, New<Map>},
    {"InterfaceWidget_PanelNotification", NewsStrip::NAME, New<NewsStrip>},
    {"InterfaceWidget_Pause", PauseCard::NAME, New<PauseCard>},
    {"InterfaceWidget_Popup", Tooltip::NAME, New<Tooltip>},
    {"InterfaceWidget_PuzzleHelp", PuzzleHelp::NAME, New<PuzzleHelp>},
    {"InterfaceWidget_StrategyGuide", StrategyGuide::NAME, New<StrategyGuide>},
    {"InterfaceWidget_TaskHeader", SearchTabs::NAME, New<SearchTabs>},
    {"InterfaceWidget_TaskMiniPanel", SmallSearchList::NAME, New<SmallSearchList>},
    {"InterfaceWidget_TaskPanel", SearchList::NAME, New<SearchList>},
    {"InterfaceWidget_TimedChoice", ChoicePanel::NAME, New<ChoicePanel>},
    {"InterfaceWidget_Tutorial", TutorialBubble::NAME, New<TutorialBubble>},
    {"InterfaceWidget_Window", WindowStack::NAME, New<WindowStack>},
    {"InterfaceWidget_achievements", AchievementCard::NAME, New<AchievementCard>},
    {"InterfaceWidget_collectibles", CollectibleCard::NAME, New<CollectibleCard>},
    {"InterfaceWidget_collectibles2", PieceCard::NAME, New<PieceCard>},
    {"InterfaceWidget_morph", MorphCard::NAME, New<MorphCard>},
};

}  // namespace

const WidgetType* FindWidgetType(const std::string& type) {
  for (const WidgetType& widget : WIDGETS) {
    if (widget.type == type) return &widget;
  }
  return nullptr;
}
