#pragma once
#include "presentation/localization/Term.h"

namespace Common::Localization::DiceQuest {
inline constexpr Term BonusTaskPopup_BtnLetsWin{"BonusTaskPopup/BtnLetsWin", "DiceQuest"};
inline constexpr Term BonusTaskPopup_Text{"BonusTaskPopup/Text", "DiceQuest"};
inline constexpr Term DiceQuestBadge_Ended{"DiceQuestBadge/Ended", "DiceQuest"};
inline constexpr Term DiceQuestLapsPlural{"DiceQuestLapsPlural", "DiceQuest"};
inline constexpr Term DiceQuestLapsSingular{"DiceQuestLapsSingular", "DiceQuest"};
inline constexpr Term DiceQuestTaskHeader{"DiceQuestTaskHeader", "DiceQuest"};
inline constexpr Term InfoPopup_ButtonGrow{"InfoPopup/ButtonGrow", "DiceQuest"};
inline constexpr Term InfoPopup_IconPlay{"InfoPopup/IconPlay", "DiceQuest"};
inline constexpr Term InfoPopup_IconRoll{"InfoPopup/IconRoll", "DiceQuest"};
inline constexpr Term InfoPopup_IconWin{"InfoPopup/IconWin", "DiceQuest"};
inline constexpr Term InfoPopup_ModePanel{"InfoPopup/ModePanel", "DiceQuest"};
inline constexpr Term InfoPopup_TextPlay1{"InfoPopup/TextPlay1", "DiceQuest"};
inline constexpr Term InfoPopup_TextPlay2{"InfoPopup/TextPlay2", "DiceQuest"};
inline constexpr Term InfoPopup_TextPlay3{"InfoPopup/TextPlay3", "DiceQuest"};
inline constexpr Term InfoPopup_TextPlay4{"InfoPopup/TextPlay4", "DiceQuest"};
inline constexpr Term InfoPopup_TextRoll{"InfoPopup/TextRoll", "DiceQuest"};
inline constexpr Term InfoPopup_TextWin{"InfoPopup/TextWin", "DiceQuest"};
inline constexpr Term JeckPotPanelTooltip_BottomText1{"JeckPotPanelTooltip/BottomText1", "DiceQuest"};
inline constexpr Term JeckPotPanelTooltip_BottomText2{"JeckPotPanelTooltip/BottomText2", "DiceQuest"};
inline constexpr Term JeckPotPanelTooltip_DecoText1{"JeckPotPanelTooltip/DecoText1", "DiceQuest"};
inline constexpr Term JeckPotPanelTooltip_DecoText2{"JeckPotPanelTooltip/DecoText2", "DiceQuest"};
inline constexpr Term JeckPotPanelTooltip_JPText1{"JeckPotPanelTooltip/JPText1", "DiceQuest"};
inline constexpr Term JeckPotPanelTooltip_JPText2{"JeckPotPanelTooltip/JPText2", "DiceQuest"};
inline constexpr Term JeckPotPanelTooltip_JPText3{"JeckPotPanelTooltip/JPText3", "DiceQuest"};
inline constexpr Term JeckPotPanelTooltip_Title{"JeckPotPanelTooltip/Title", "DiceQuest"};
inline constexpr Term LapsCounter_Laps{"LapsCounter/Laps", "DiceQuest"};
inline constexpr Term LastChance_BtnLeave{"LastChance/BtnLeave", "DiceQuest"};
inline constexpr Term LastChance_BtnStay{"LastChance/BtnStay", "DiceQuest"};
inline constexpr Term LastChance_TextBottom{"LastChance/TextBottom", "DiceQuest"};
inline constexpr Term LastChance_TextLeft{"LastChance/TextLeft", "DiceQuest"};
inline constexpr Term OopsPopup_Text{"OopsPopup/Text", "DiceQuest"};
inline constexpr Term OopsPopup_Title{"OopsPopup/Title", "DiceQuest"};
inline constexpr Term OutOfRolls_BackToFarm{"OutOfRolls/BackToFarm", "DiceQuest"};
inline constexpr Term OutOfRolls_KeepRolling{"OutOfRolls/KeepRolling", "DiceQuest"};
inline constexpr Term OutOfRolls_PlayLevels{"OutOfRolls/PlayLevels", "DiceQuest"};
inline constexpr Term PurchaseSuccessful_BtnLetsRoll{"PurchaseSuccessful/BtnLetsRoll", "DiceQuest"};
inline constexpr Term StarterKit_BtnLetsRoll{"StarterKit/BtnLetsRoll", "DiceQuest"};
inline constexpr Term TaskCompletionPopup_BonusTaskContent{"TaskCompletionPopup/BonusTaskContent", "DiceQuest"};
inline constexpr Term TaskCompletionPopup_BtnCollect{"TaskCompletionPopup/BtnCollect", "DiceQuest"};
inline constexpr Term TaskCompletionPopup_Task1Content{"TaskCompletionPopup/Task1Content", "DiceQuest"};
inline constexpr Term TaskCompletionPopup_Task2Content{"TaskCompletionPopup/Task2Content", "DiceQuest"};
inline constexpr Term TaskCompletionPopup_Task3Content{"TaskCompletionPopup/Task3Content", "DiceQuest"};
inline constexpr Term TaskCompletionPopup_Task4Content{"TaskCompletionPopup/Task4Content", "DiceQuest"};
}  // namespace Common::Localization::DiceQuest
