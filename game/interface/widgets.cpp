#include "game/interface/widgets.h"

#include <vector>

#include "game/interface/buttons/button_cd.h"
#include "game/interface/buttons/button_info.h"
#include "game/interface/buttons/button_reset.h"
#include "game/interface/buttons/hud_button.h"
#include "game/interface/buttons/puzzlehelp.h"
#include "game/interface/buttons/recharge_button.h"
#include "game/interface/cards/blackbartext.h"
#include "game/interface/cards/bonus_cards.h"
#include "game/interface/cards/character_new.h"
#include "game/interface/cards/dialog_hint.h"
#include "game/interface/cards/dialog_task.h"
#include "game/interface/cards/message_box.h"
#include "game/interface/cards/panel_notification.h"
#include "game/interface/cards/popup.h"
#include "game/interface/cards/tutorial_bubble.h"
#include "game/interface/inventory/button_lock.h"
#include "game/interface/inventory/complex_inv.h"
#include "game/interface/inventory/deploy_inv.h"
#include "game/interface/inventory/inventory.h"
#include "game/interface/inventory/loupe.h"
#include "game/interface/lock.h"
#include "game/interface/search/button_mini_ho.h"
#include "game/interface/search/deploy_mini_ho.h"
#include "game/interface/search/dialog_ho.h"
#include "game/interface/search/effects.h"
#include "game/interface/search/taskheader.h"
#include "game/interface/search/taskminipanel.h"
#include "game/interface/search/taskpanel.h"
#include "game/interface/views/character_inf.h"
#include "game/interface/views/choice_panel.h"
#include "game/interface/views/dialog_character.h"
#include "game/interface/views/dialog_video.h"
#include "game/interface/views/frame_subroom.h"
#include "game/interface/views/loading.h"
#include "game/interface/views/map.h"
#include "game/interface/views/pause.h"
#include "game/interface/views/strategy_guide.h"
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
    {"InterfaceWidget_BlackBarText", BlackBarText::NAME, New<BlackBarText>},
    SmallButton("InterfaceWidget_BtnCharinf", "int_button_charinf"),
    SmallButton("InterfaceWidget_BtnGuide", "int_button_guide"),
    {"InterfaceWidget_BtnHint", ButtonHint::NAME, New<ButtonHint>},
    {"InterfaceWidget_BtnInfo", ButtonInfo::NAME, New<ButtonInfo>},
    {"InterfaceWidget_Dialog", MessageBox::NAME, New<MessageBox>},
    {"InterfaceWidget_DialogCharacter", DialogCharacter::NAME, New<DialogCharacter>},
    {"InterfaceWidget_DialogVideo", DialogVideo::NAME, New<DialogVideo>},
    {"InterfaceWidget_Dialog_Hint", DialogHint::NAME, New<DialogHint>},
    {"InterfaceWidget_BtnLock", ButtonLock::NAME, New<ButtonLock>},
    SmallButton("InterfaceWidget_BtnMap", "int_button_map"),
    SmallButton("InterfaceWidget_BtnMenu", "int_button_menu"),
    {"InterfaceWidget_BtnReset", ButtonReset::NAME, New<ButtonReset>},
    {"InterfaceWidget_BtnSkip", ButtonSkip::NAME, New<ButtonSkip>},
    {"InterfaceWidget_ButtonMiniHo", ButtonMiniHo::NAME, New<ButtonMiniHo>},
    SmallButton("InterfaceWidget_Button_Task", "int_button_task"),
    {"InterfaceWidget_Change_Difficult", ButtonCd::NAME, New<ButtonCd>},
    {"InterfaceWidget_Character_Inf", CharacterInf::NAME, New<CharacterInf>},
    {"InterfaceWidget_Character_New", CharacterNew::NAME, New<CharacterNew>},
    {"InterfaceWidget_ComplexInv", ComplexInv::NAME, New<ComplexInv>},
    {"InterfaceWidget_Deploy_Inv", DeployInv::NAME, New<DeployInv>},
    {"InterfaceWidget_Deploy_Mini_Ho", DeployMiniHo::NAME, New<DeployMiniHo>},
    {"InterfaceWidget_DialogHo", DialogHo::NAME, New<DialogHo>},
    {"InterfaceWidget_Dialog_Task", DialogTask::NAME, New<DialogTask>},
    {"InterfaceWidget_Effects", Effects::NAME, New<Effects>},
    {"InterfaceWidget_FrameSubroom", FrameSubroom::NAME, New<FrameSubroom>},
    {"InterfaceWidget_Inventory", Inventory::NAME, New<Inventory>},
    {"InterfaceWidget_Loading", LoadingScreen::NAME, New<LoadingScreen>},
    {"InterfaceWidget_Lock", LockWidget::NAME, New<LockWidget>},
    {"InterfaceWidget_Loupe", Loupe::NAME, New<Loupe>},
    {"InterfaceWidget_Map", Map::NAME, New<Map>},
    {"InterfaceWidget_PanelNotification", PanelNotification::NAME, New<PanelNotification>},
    {"InterfaceWidget_Pause", PauseCard::NAME, New<PauseCard>},
    {"InterfaceWidget_Popup", Popup::NAME, New<Popup>},
    {"InterfaceWidget_PuzzleHelp", PuzzleHelp::NAME, New<PuzzleHelp>},
    {"InterfaceWidget_StrategyGuide", StrategyGuide::NAME, New<StrategyGuide>},
    {"InterfaceWidget_TaskHeader", TaskHeader::NAME, New<TaskHeader>},
    {"InterfaceWidget_TaskMiniPanel", TaskMiniPanel::NAME, New<TaskMiniPanel>},
    {"InterfaceWidget_TaskPanel", TaskPanel::NAME, New<TaskPanel>},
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
