#pragma once
#include "common/localization/Localization.h"

// Every text that code asks for by name, one namespace a table: GetTranslation(Localization::CommonTerms::Common_Ok).
// The name is the term with "_" for each "/" and blank. The texts stand in content/texts.

namespace Common {

/// Names a text without making strings; turns into a LocalizationConstantData where one is wanted.
struct LocalizationTerm {
  const char *Key, *TableName;
  operator LocalizationConstantData() const { return {Key, TableName}; }
};

// clang-format off
namespace Localization {
using Term = LocalizationTerm;

namespace AgeGate {
inline constexpr Term AgeGatePopupDescription{"AgeGatePopupDescription", "AgeGate"};
inline constexpr Term AgeGatePopupInputFieldText{"AgeGatePopupInputFieldText", "AgeGate"};
inline constexpr Term AgeGatePopupTitle{"AgeGatePopupTitle", "AgeGate"};
inline constexpr Term TooYoungPopupDescription{"TooYoungPopupDescription", "AgeGate"};
inline constexpr Term TooYoungPopupTitle{"TooYoungPopupTitle", "AgeGate"};
}  // namespace AgeGate

namespace Collectibles {
inline constexpr Term StartModesPopup_Label{"StartModesPopup/Label", "Collectibles"};
inline constexpr Term StartModesPopup_Mode1_Info{"StartModesPopup/Mode1/Info", "Collectibles"};
inline constexpr Term StartModesPopup_Mode2_Info{"StartModesPopup/Mode2/Info", "Collectibles"};
inline constexpr Term StartModesPopup_Mode3_Info{"StartModesPopup/Mode3/Info", "Collectibles"};
inline constexpr Term StartModesPopup_Offline_Info{"StartModesPopup/Offline/Info", "Collectibles"};
}  // namespace Collectibles

namespace CommonTerms {
inline constexpr Term BlackoutMaintenancePopup_Description{"BlackoutMaintenancePopup/Description", "CommonTerms"};
inline constexpr Term BlackoutMaintenancePopup_Relaunch{"BlackoutMaintenancePopup/Relaunch", "CommonTerms"};
inline constexpr Term BlackoutMaintenancePopup_Title{"BlackoutMaintenancePopup/Title", "CommonTerms"};
inline constexpr Term Common_AccountSwitch_Body{"Common/AccountSwitch/Body", "CommonTerms"};
inline constexpr Term Common_AccountSwitch_Title{"Common/AccountSwitch/Title", "CommonTerms"};
inline constexpr Term Common_Activate{"Common/Activate", "CommonTerms"};
inline constexpr Term Common_AddCreditsPopup_Credits{"Common/AddCreditsPopup/Credits", "CommonTerms"};
inline constexpr Term Common_AddCreditsPopup_FacebookConfirmLogInRewardBody{"Common/AddCreditsPopup/FacebookConfirmLogInRewardBody", "CommonTerms"};
inline constexpr Term Common_AddCreditsPopup_FacebookTitle{"Common/AddCreditsPopup/FacebookTitle", "CommonTerms"};
inline constexpr Term Common_AddCreditsPopup_OkButton{"Common/AddCreditsPopup/OkButton", "CommonTerms"};
inline constexpr Term Common_Badge_Ended{"Common/Badge/Ended", "CommonTerms"};
inline constexpr Term Common_Cancel{"Common/Cancel", "CommonTerms"};
inline constexpr Term Common_Collect{"Common/Collect", "CommonTerms"};
inline constexpr Term Common_Confirm{"Common/Confirm", "CommonTerms"};
inline constexpr Term Common_ContactSupport{"Common/ContactSupport", "CommonTerms"};
inline constexpr Term Common_Crops_GeneralFarmText{"Common/Crops/GeneralFarmText", "CommonTerms"};
inline constexpr Term Common_Crops_GeneralPrevCropsText{"Common/Crops/GeneralPrevCropsText", "CommonTerms"};
inline constexpr Term Common_DeleteMyAccount{"Common/DeleteMyAccount", "CommonTerms"};
inline constexpr Term Common_ForceUpdatePopup_Body{"Common/ForceUpdatePopup/Body", "CommonTerms"};
inline constexpr Term Common_ForceUpdatePopup_Head{"Common/ForceUpdatePopup/Head", "CommonTerms"};
inline constexpr Term Common_LoadingProgressPopup_Description{"Common/LoadingProgressPopup/Description", "CommonTerms"};
inline constexpr Term Common_LoadingProgressPopup_GotIt{"Common/LoadingProgressPopup/GotIt", "CommonTerms"};
inline constexpr Term Common_LoadingProgressPopup_Title{"Common/LoadingProgressPopup/Title", "CommonTerms"};
inline constexpr Term Common_LoginFailedPopupContinueBtn{"Common/LoginFailedPopupContinueBtn", "CommonTerms"};
inline constexpr Term Common_loginFailedPopupDescription{"Common/loginFailedPopupDescription", "CommonTerms"};
inline constexpr Term Common_LoginFailedPopupSupportBtn{"Common/LoginFailedPopupSupportBtn", "CommonTerms"};
inline constexpr Term Common_loginFailedPopupTitle{"Common/loginFailedPopupTitle", "CommonTerms"};
inline constexpr Term Common_No{"Common/No", "CommonTerms"};
inline constexpr Term Common_NoInternetPopup_Text{"Common/NoInternetPopup/Text", "CommonTerms"};
inline constexpr Term Common_NoInternetPopup_Title{"Common/NoInternetPopup/Title", "CommonTerms"};
inline constexpr Term Common_Ok{"Common/Ok", "CommonTerms"};
inline constexpr Term Common_PrivacyNotice{"Common/PrivacyNotice", "CommonTerms"};
inline constexpr Term Common_Purchase_FailedPopup_Body{"Common/Purchase/FailedPopup/Body", "CommonTerms"};
inline constexpr Term Common_Purchase_FailedPopup_Title{"Common/Purchase/FailedPopup/Title", "CommonTerms"};
inline constexpr Term Common_Purchase_FailedPopup_TryAgain{"Common/Purchase/FailedPopup/TryAgain", "CommonTerms"};
inline constexpr Term Common_Purchase_SuccessPopup_Body{"Common/Purchase/SuccessPopup/Body", "CommonTerms"};
inline constexpr Term Common_Purchase_SuccessPopup_Title{"Common/Purchase/SuccessPopup/Title", "CommonTerms"};
inline constexpr Term Common_ReLogin_Apple_Body{"Common/ReLogin/Apple/Body", "CommonTerms"};
inline constexpr Term Common_ResponsibleGaming{"Common/ResponsibleGaming", "CommonTerms"};
inline constexpr Term Common_RewardsPopup_DoubleHourFormat{"Common/RewardsPopup/DoubleHourFormat", "CommonTerms"};
inline constexpr Term Common_RewardsPopup_IntegerHourFormat{"Common/RewardsPopup/IntegerHourFormat", "CommonTerms"};
inline constexpr Term Common_SelfExcludedPopupDescription{"Common/SelfExcludedPopupDescription", "CommonTerms"};
inline constexpr Term Common_SelfExcludedPopupTitle{"Common/SelfExcludedPopupTitle", "CommonTerms"};
inline constexpr Term Common_TermsOfService{"Common/TermsOfService", "CommonTerms"};
inline constexpr Term Common_Time_DaysShortcut{"Common/Time/DaysShortcut", "CommonTerms"};
inline constexpr Term Common_Time_HoursShortcut{"Common/Time/HoursShortcut", "CommonTerms"};
inline constexpr Term Common_Time_MinutesShortcut{"Common/Time/MinutesShortcut", "CommonTerms"};
inline constexpr Term Common_Uppercase_Collect{"Common/Uppercase/Collect", "CommonTerms"};
inline constexpr Term Common_Uppercase_LetsHarvest{"Common/Uppercase/LetsHarvest", "CommonTerms"};
inline constexpr Term Common_Uppercase_Ok{"Common/Uppercase/Ok", "CommonTerms"};
inline constexpr Term Common_Yes{"Common/Yes", "CommonTerms"};
inline constexpr Term Contests_DefaultPlayerName{"Contests/DefaultPlayerName", "CommonTerms"};
inline constexpr Term CREDITS{"CREDITS", "CommonTerms"};
inline constexpr Term Credits{"Credits", "CommonTerms"};
inline constexpr Term DeleteUserConfirmationPopup_Delete{"DeleteUserConfirmationPopup/Delete", "CommonTerms"};
inline constexpr Term DeleteUserConfirmationPopup_Description{"DeleteUserConfirmationPopup/Description", "CommonTerms"};
inline constexpr Term DeleteUserConfirmationPopup_Keep{"DeleteUserConfirmationPopup/Keep", "CommonTerms"};
inline constexpr Term DeleteUserConfirmationPopup_Title{"DeleteUserConfirmationPopup/Title", "CommonTerms"};
inline constexpr Term DownloadPopup_Downloading{"DownloadPopup/Downloading", "CommonTerms"};
inline constexpr Term ExitGame_Description{"ExitGame/Description", "CommonTerms"};
inline constexpr Term ExitGame_Title{"ExitGame/Title", "CommonTerms"};
inline constexpr Term FinishLevel_End_Game{"FinishLevel/End Game", "CommonTerms"};
inline constexpr Term FinishLevel_LooseTitle{"FinishLevel/LooseTitle", "CommonTerms"};
inline constexpr Term FinishLevel_Next{"FinishLevel/Next", "CommonTerms"};
inline constexpr Term FinishLevel_Replay{"FinishLevel/Replay", "CommonTerms"};
inline constexpr Term FinishLevel_Retry{"FinishLevel/Retry", "CommonTerms"};
inline constexpr Term FinishLevel_ToMap{"FinishLevel/ToMap", "CommonTerms"};
inline constexpr Term LevelStone_ComingSoon{"LevelStone/ComingSoon", "CommonTerms"};
inline constexpr Term Loader_Connecting{"Loader/Connecting", "CommonTerms"};
inline constexpr Term Loader_Loading{"Loader/Loading", "CommonTerms"};
inline constexpr Term Loader_Purchasing{"Loader/Purchasing", "CommonTerms"};
inline constexpr Term LoadingScreen_UserIdText{"LoadingScreen/UserIdText", "CommonTerms"};
inline constexpr Term Map_ConsentPopup_InfoText{"Map/ConsentPopup/InfoText", "CommonTerms"};
inline constexpr Term Map_PreparationConsentPopup_InfoText{"Map/PreparationConsentPopup/InfoText", "CommonTerms"};
inline constexpr Term MenuPopup_QuitApp{"MenuPopup/QuitApp", "CommonTerms"};
inline constexpr Term MenuPopup_QuitLevel{"MenuPopup/QuitLevel", "CommonTerms"};
inline constexpr Term MenuPopup_Settings{"MenuPopup/Settings", "CommonTerms"};
inline constexpr Term MenuPopup_Shop{"MenuPopup/Shop", "CommonTerms"};
inline constexpr Term MultipleTabsPopup_Desription{"MultipleTabsPopup/Desription", "CommonTerms"};
inline constexpr Term MultipleTabsPopup_Title{"MultipleTabsPopup/Title", "CommonTerms"};
inline constexpr Term NoInternetPopup_Text{"NoInternetPopup/Text", "CommonTerms"};
inline constexpr Term PlayMorePopup_InfoText{"PlayMorePopup/InfoText", "CommonTerms"};
inline constexpr Term PlayMorePopup_MissOutBtn_BtnText{"PlayMorePopup/MissOutBtn/BtnText", "CommonTerms"};
inline constexpr Term PlayMorePopup_TitleText{"PlayMorePopup/TitleText", "CommonTerms"};
inline constexpr Term PlayMorePopup_WatchAdBtn_BtnText{"PlayMorePopup/WatchAdBtn/BtnText", "CommonTerms"};
inline constexpr Term StoreIsNotAvailablePopup_AndroidAmazonStoreText{"StoreIsNotAvailablePopup/AndroidAmazonStoreText", "CommonTerms"};
inline constexpr Term StoreIsNotAvailablePopup_AndroidGoogleStoreText{"StoreIsNotAvailablePopup/AndroidGoogleStoreText", "CommonTerms"};
inline constexpr Term StoreIsNotAvailablePopup_DefaultText{"StoreIsNotAvailablePopup/DefaultText", "CommonTerms"};
inline constexpr Term StoreIsNotAvailablePopup_IOSText{"StoreIsNotAvailablePopup/IOSText", "CommonTerms"};
inline constexpr Term SupportServiceRestorePopup_CollectButtonContent{"SupportServiceRestorePopup/CollectButtonContent", "CommonTerms"};
inline constexpr Term SupportServiceRestorePopup_DefaultProgressMessage{"SupportServiceRestorePopup/DefaultProgressMessage", "CommonTerms"};
inline constexpr Term SupportServiceRestorePopup_OkButtonContent{"SupportServiceRestorePopup/OkButtonContent", "CommonTerms"};
}  // namespace CommonTerms

namespace CropMaster {
inline constexpr Term BtnLetsGo{"BtnLetsGo", "CropMaster"};
inline constexpr Term CompletedPopup_BtnTextLeft{"CompletedPopup/BtnTextLeft", "CropMaster"};
inline constexpr Term CompletedPopup_BtnTextRight{"CompletedPopup/BtnTextRight", "CropMaster"};
inline constexpr Term CompletedPopup_Replay{"CompletedPopup/Replay", "CropMaster"};
inline constexpr Term CrateUnlockedTitle{"CrateUnlockedTitle", "CropMaster"};
inline constexpr Term CrateUpgradedTitle{"CrateUpgradedTitle", "CropMaster"};
inline constexpr Term CropCompletedTitle{"CropCompletedTitle", "CropMaster"};
inline constexpr Term HowToPopup_InfoTextIcon1{"HowToPopup/InfoTextIcon1", "CropMaster"};
inline constexpr Term HowToPopup_InfoTextIcon2{"HowToPopup/InfoTextIcon2", "CropMaster"};
inline constexpr Term HowToPopup_InfoTextIcon3{"HowToPopup/InfoTextIcon3", "CropMaster"};
inline constexpr Term HowToPopup_MainText{"HowToPopup/MainText", "CropMaster"};
inline constexpr Term InfoPopup_InfoBtnText{"InfoPopup/InfoBtnText", "CropMaster"};
inline constexpr Term InfoPopup_MainText{"InfoPopup/MainText", "CropMaster"};
inline constexpr Term InfoPopup_Pick{"InfoPopup/Pick", "CropMaster"};
inline constexpr Term MiniGame_PicksLeft{"MiniGame/PicksLeft", "CropMaster"};
inline constexpr Term MiniGame_PickTutorial{"MiniGame/PickTutorial", "CropMaster"};
inline constexpr Term MiniGame_SignText{"MiniGame/SignText", "CropMaster"};
inline constexpr Term MiniGame_VideoAdsTutorial{"MiniGame/VideoAdsTutorial", "CropMaster"};
inline constexpr Term MiniGame_VideoBadge{"MiniGame/VideoBadge", "CropMaster"};
inline constexpr Term PreviewPopup_InfoText{"PreviewPopup/InfoText", "CropMaster"};
inline constexpr Term Tutorial_InfoText{"Tutorial/InfoText", "CropMaster"};
inline constexpr Term Tutorial_TitleText{"Tutorial/TitleText", "CropMaster"};
inline constexpr Term UnlockPopup_InfoText{"UnlockPopup/InfoText", "CropMaster"};
inline constexpr Term UpgradePopup_InfoText{"UpgradePopup/InfoText", "CropMaster"};
inline constexpr Term UpgradePopup_InfoTextCompleted{"UpgradePopup/InfoTextCompleted", "CropMaster"};
}  // namespace CropMaster

namespace DailyGoodies {
inline constexpr Term Day{"Day", "DailyGoodies"};
inline constexpr Term TitleSmall{"TitleSmall", "DailyGoodies"};
inline constexpr Term Week{"Week", "DailyGoodies"};
}  // namespace DailyGoodies

namespace DecoCollection {
inline constexpr Term ConfirmationPopup_AvailableNow{"ConfirmationPopup/AvailableNow", "DecoCollection"};
inline constexpr Term ConfirmationPopup_GetNow{"ConfirmationPopup/GetNow", "DecoCollection"};
inline constexpr Term ConfirmationPopup_WillAvailable{"ConfirmationPopup/WillAvailable", "DecoCollection"};
inline constexpr Term DecoDefaultName{"DecoDefaultName", "DecoCollection"};
inline constexpr Term IntroducingDecoPopup_BtnCollect{"IntroducingDecoPopup/BtnCollect", "DecoCollection"};
inline constexpr Term IntroducingDecoPopup_Text{"IntroducingDecoPopup/Text", "DecoCollection"};
inline constexpr Term IntroducingDecoPopup_Title{"IntroducingDecoPopup/Title", "DecoCollection"};
inline constexpr Term LowOnCurrencyPopup_BtnPlay{"LowOnCurrencyPopup/BtnPlay", "DecoCollection"};
inline constexpr Term LowOnCurrencyPopup_Text{"LowOnCurrencyPopup/Text", "DecoCollection"};
inline constexpr Term LowOnCurrencyPopup_TextWithCurrency{"LowOnCurrencyPopup/TextWithCurrency", "DecoCollection"};
inline constexpr Term LowOnCurrencyPopup_Title{"LowOnCurrencyPopup/Title", "DecoCollection"};
inline constexpr Term MetaItem_Claim{"MetaItem/Claim", "DecoCollection"};
inline constexpr Term MetaItem_Live{"MetaItem/Live", "DecoCollection"};
inline constexpr Term MetaItem_Soon{"MetaItem/Soon", "DecoCollection"};
}  // namespace DecoCollection

namespace DiceQuest {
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
}  // namespace DiceQuest

namespace DynamicStore {
inline constexpr Term DynamicStore_AfterPurchasePopup_Button{"DynamicStore/AfterPurchasePopup/Button", "DynamicStore"};
inline constexpr Term DynamicStore_AfterPurchasePopup_Text{"DynamicStore/AfterPurchasePopup/Text", "DynamicStore"};
inline constexpr Term DynamicStore_AfterPurchasePopup_Title{"DynamicStore/AfterPurchasePopup/Title", "DynamicStore"};
inline constexpr Term DynamicStore_Title{"DynamicStore/Title", "DynamicStore"};
inline constexpr Term Payments_ProductIsNotPurchasable_Body{"Payments/ProductIsNotPurchasable/Body", "DynamicStore"};
inline constexpr Term Payments_ProductIsNotPurchasable_Title{"Payments/ProductIsNotPurchasable/Title", "DynamicStore"};
inline constexpr Term Payments_PurchaseCancelled_Body{"Payments/PurchaseCancelled/Body", "DynamicStore"};
inline constexpr Term Payments_PurchaseCancelled_Title{"Payments/PurchaseCancelled/Title", "DynamicStore"};
inline constexpr Term Payments_PurchaseFailedContactSupport_Body{"Payments/PurchaseFailedContactSupport/Body", "DynamicStore"};
inline constexpr Term Payments_PurchaseFailedContactSupport_Title{"Payments/PurchaseFailedContactSupport/Title", "DynamicStore"};
inline constexpr Term Payments_PurchaseFailedNotCharged_Body{"Payments/PurchaseFailedNotCharged/Body", "DynamicStore"};
inline constexpr Term Payments_PurchaseFailedNotCharged_Title{"Payments/PurchaseFailedNotCharged/Title", "DynamicStore"};
inline constexpr Term Payments_PurchaseFailedRecovery_Body{"Payments/PurchaseFailedRecovery/Body", "DynamicStore"};
inline constexpr Term Payments_PurchaseFailedRecovery_Title{"Payments/PurchaseFailedRecovery/Title", "DynamicStore"};
}  // namespace DynamicStore

namespace Farm {
inline constexpr Term BigPrizeBadge_Ended{"BigPrizeBadge/Ended", "Farm"};
inline constexpr Term Clouds_Loading{"Clouds/Loading", "Farm"};
inline constexpr Term FarmBadge_Timer_Days{"FarmBadge/Timer/Days", "Farm"};
inline constexpr Term FarmBadge_Timer_Ended{"FarmBadge/Timer/Ended", "Farm"};
inline constexpr Term FarmBadge_Timer_Loading{"FarmBadge/Timer/Loading", "Farm"};
inline constexpr Term FarmBadge_Timer_Retry{"FarmBadge/Timer/Retry", "Farm"};
inline constexpr Term FarmBonusBadge_Title{"FarmBonusBadge/Title", "Farm"};
inline constexpr Term FarmInfoPopup_Footer{"FarmInfoPopup/Footer", "Farm"};
inline constexpr Term FarmInfoPopup_GoPlay{"FarmInfoPopup/GoPlay", "Farm"};
inline constexpr Term FarmInfoPopup_Icon1_Info{"FarmInfoPopup/Icon1/Info", "Farm"};
inline constexpr Term FarmInfoPopup_Icon1_Play{"FarmInfoPopup/Icon1/Play", "Farm"};
inline constexpr Term FarmInfoPopup_Icon2_Collect{"FarmInfoPopup/Icon2/Collect", "Farm"};
inline constexpr Term FarmInfoPopup_Icon2_Info{"FarmInfoPopup/Icon2/Info", "Farm"};
inline constexpr Term FarmInfoPopup_Icon3_Build{"FarmInfoPopup/Icon3/Build", "Farm"};
inline constexpr Term FarmInfoPopup_Icon3_Info{"FarmInfoPopup/Icon3/Info", "Farm"};
inline constexpr Term FarmInfoPopup_TitleInfo{"FarmInfoPopup/TitleInfo", "Farm"};
inline constexpr Term FarmInfoPopup_TitleTutorial{"FarmInfoPopup/TitleTutorial", "Farm"};
inline constexpr Term GiftBoxPopup_Collect{"GiftBoxPopup/Collect", "Farm"};
inline constexpr Term GiftBoxPopup_Title{"GiftBoxPopup/Title", "Farm"};
inline constexpr Term IntroducingGemsPopup_BtnCollect{"IntroducingGemsPopup/BtnCollect", "Farm"};
inline constexpr Term IntroducingGemsPopup_Text{"IntroducingGemsPopup/Text", "Farm"};
inline constexpr Term IntroducingGemsPopup_Title{"IntroducingGemsPopup/Title", "Farm"};
inline constexpr Term IntroPopup_ChapterCounter{"IntroPopup/ChapterCounter", "Farm"};
inline constexpr Term IntroPopup_Complete{"IntroPopup/Complete", "Farm"};
inline constexpr Term IntroPopup_FinalChapterCounter{"IntroPopup/FinalChapterCounter", "Farm"};
inline constexpr Term IntroPopup_GoBuild{"IntroPopup/GoBuild", "Farm"};
inline constexpr Term NoConnectionPopup_GotIt{"NoConnectionPopup/GotIt", "Farm"};
inline constexpr Term NoConnectionPopup_Text{"NoConnectionPopup/Text", "Farm"};
inline constexpr Term NoConnectionPopup_Title{"NoConnectionPopup/Title", "Farm"};
inline constexpr Term OopsPopup_Cancel{"OopsPopup/Cancel", "Farm"};
inline constexpr Term OopsPopup_Text{"OopsPopup/Text", "Farm"};
inline constexpr Term OopsPopup_Title{"OopsPopup/Title", "Farm"};
inline constexpr Term OopsPopup_TryAgain{"OopsPopup/TryAgain", "Farm"};
inline constexpr Term OutOfGems_BtnBuyGems{"OutOfGems/BtnBuyGems", "Farm"};
inline constexpr Term OutOfGems_BtnPlay{"OutOfGems/BtnPlay", "Farm"};
inline constexpr Term OutOfGems_HigherModePanel{"OutOfGems/HigherModePanel", "Farm"};
inline constexpr Term OutOfGems_Text{"OutOfGems/Text", "Farm"};
inline constexpr Term OutOfGems_Title{"OutOfGems/Title", "Farm"};
inline constexpr Term ProgressBar_Completed{"ProgressBar/Completed", "Farm"};
inline constexpr Term RecompletionPopup_BadgeInfo{"RecompletionPopup/BadgeInfo", "Farm"};
inline constexpr Term RecompletionPopup_FarmBonusBadge_Title{"RecompletionPopup/FarmBonusBadge/Title", "Farm"};
inline constexpr Term RecompletionPopup_GiftInfo{"RecompletionPopup/GiftInfo", "Farm"};
inline constexpr Term RecompletionPopup_StartButton{"RecompletionPopup/StartButton", "Farm"};
inline constexpr Term RecompletionPopup_Title{"RecompletionPopup/Title", "Farm"};
inline constexpr Term SeasonEndPopup_BtnContinue{"SeasonEndPopup/BtnContinue", "Farm"};
inline constexpr Term SeasonEndPopup_Text{"SeasonEndPopup/Text", "Farm"};
inline constexpr Term SeasonEndPopup_Title{"SeasonEndPopup/Title", "Farm"};
inline constexpr Term SeasonEndPopup_TitleRewardText{"SeasonEndPopup/TitleRewardText", "Farm"};
inline constexpr Term TaskIndicator_Free{"TaskIndicator/Free", "Farm"};
}  // namespace Farm

namespace GoldenGlade {
inline constexpr Term BtnOk{"BtnOk", "GoldenGlade"};
inline constexpr Term BtnPlay{"BtnPlay", "GoldenGlade"};
inline constexpr Term BtnQuit{"BtnQuit", "GoldenGlade"};
inline constexpr Term BtnRetry{"BtnRetry", "GoldenGlade"};
inline constexpr Term BtnToMap{"BtnToMap", "GoldenGlade"};
inline constexpr Term Challenge{"Challenge", "GoldenGlade"};
inline constexpr Term ChallengeCompleted{"ChallengeCompleted", "GoldenGlade"};
inline constexpr Term ChallengeMeter_Info{"ChallengeMeter/Info", "GoldenGlade"};
inline constexpr Term ChallengeMeter_Title{"ChallengeMeter/Title", "GoldenGlade"};
inline constexpr Term ChallengeUnlockGolden{"ChallengeUnlockGolden", "GoldenGlade"};
inline constexpr Term ComingSoonPopup_Info{"ComingSoonPopup/Info", "GoldenGlade"};
inline constexpr Term ComingSoonPopup_Title{"ComingSoonPopup/Title", "GoldenGlade"};
inline constexpr Term CompletedPopup_VipPoints{"CompletedPopup/VipPoints", "GoldenGlade"};
inline constexpr Term Credits{"Credits", "GoldenGlade"};
inline constexpr Term Gems{"Gems", "GoldenGlade"};
inline constexpr Term GladeChestInfo{"GladeChestInfo", "GoldenGlade"};
inline constexpr Term GladeLocked_Info{"GladeLocked/Info", "GoldenGlade"};
inline constexpr Term GladeLocked_Title{"GladeLocked/Title", "GoldenGlade"};
inline constexpr Term GladePyramidInfo{"GladePyramidInfo", "GoldenGlade"};
inline constexpr Term GladeUpdated{"GladeUpdated", "GoldenGlade"};
inline constexpr Term GoldenGladeName{"GoldenGladeName", "GoldenGlade"};
inline constexpr Term LosePopupOhNo{"LosePopupOhNo", "GoldenGlade"};
inline constexpr Term LosePopupRemoveAllCards{"LosePopupRemoveAllCards", "GoldenGlade"};
inline constexpr Term LosePopupTryAgain{"LosePopupTryAgain", "GoldenGlade"};
inline constexpr Term NotYetPopup_Info{"NotYetPopup/Info", "GoldenGlade"};
inline constexpr Term NotYetPopup_Title{"NotYetPopup/Title", "GoldenGlade"};
inline constexpr Term PyramidComplete_Info{"PyramidComplete/Info", "GoldenGlade"};
inline constexpr Term PyramidComplete_Title{"PyramidComplete/Title", "GoldenGlade"};
inline constexpr Term QuitPopup_Info{"QuitPopup/Info", "GoldenGlade"};
inline constexpr Term QuitPopup_Title{"QuitPopup/Title", "GoldenGlade"};
inline constexpr Term ReplayBnt{"ReplayBnt", "GoldenGlade"};
inline constexpr Term RowCompletePopup_Info{"RowCompletePopup/Info", "GoldenGlade"};
inline constexpr Term RowCompletePopup_Title{"RowCompletePopup/Title", "GoldenGlade"};
inline constexpr Term SecretCarrotPopup_Info{"SecretCarrotPopup/Info", "GoldenGlade"};
inline constexpr Term SecretCarrotPopup_Title{"SecretCarrotPopup/Title", "GoldenGlade"};
inline constexpr Term ToFarm{"ToFarm", "GoldenGlade"};
inline constexpr Term TopInfoPopup_Info{"TopInfoPopup/Info", "GoldenGlade"};
inline constexpr Term TopInfoPopup_Title{"TopInfoPopup/Title", "GoldenGlade"};
inline constexpr Term TutorialButtonForcedIntro{"TutorialButtonForcedIntro", "GoldenGlade"};
inline constexpr Term TutorialButtonIntro{"TutorialButtonIntro", "GoldenGlade"};
inline constexpr Term TutorialChallengeFirst{"TutorialChallengeFirst", "GoldenGlade"};
inline constexpr Term TutorialChallengeFirstGold{"TutorialChallengeFirstGold", "GoldenGlade"};
inline constexpr Term TutorialMoreIntro{"TutorialMoreIntro", "GoldenGlade"};
inline constexpr Term WinPopup_CardsClearedText{"WinPopup/CardsClearedText", "GoldenGlade"};
inline constexpr Term WinPopup_ChallengeCompletedText{"WinPopup/ChallengeCompletedText", "GoldenGlade"};
inline constexpr Term WinPopup_CreditsCollectedText{"WinPopup/CreditsCollectedText", "GoldenGlade"};
inline constexpr Term WinPopup_YouWon{"WinPopup/YouWon", "GoldenGlade"};
}  // namespace GoldenGlade

namespace InApps {
inline constexpr Term InAppsLoader_LoadingText{"InAppsLoader/LoadingText", "InApps"};
inline constexpr Term NoInternetPopup_Text{"NoInternetPopup/Text", "InApps"};
inline constexpr Term NoInternetPopup_Title{"NoInternetPopup/Title", "InApps"};
}  // namespace InApps

namespace LevelProposal {
inline constexpr Term Congratulations3Stars{"Congratulations3Stars", "LevelProposal"};
inline constexpr Term ConnectBtn{"ConnectBtn", "LevelProposal"};
inline constexpr Term FinishFieldProgress{"FinishFieldProgress", "LevelProposal"};
inline constexpr Term GeneralFieldProgress{"GeneralFieldProgress", "LevelProposal"};
inline constexpr Term GeneralFieldProgressPrefix{"GeneralFieldProgressPrefix", "LevelProposal"};
inline constexpr Term Level2Progress{"Level2Progress", "LevelProposal"};
inline constexpr Term Level3Progress{"Level3Progress", "LevelProposal"};
inline constexpr Term LevelCost{"LevelCost", "LevelProposal"};
inline constexpr Term LevelCostFree{"LevelCostFree", "LevelProposal"};
inline constexpr Term LevelNumber{"LevelNumber", "LevelProposal"};
inline constexpr Term OkBtn{"OkBtn", "LevelProposal"};
inline constexpr Term PlayForMoreStars{"PlayForMoreStars", "LevelProposal"};
}  // namespace LevelProposal

namespace LuckyWheel {
inline constexpr Term LuckyWheel_Spin{"LuckyWheel/Spin", "LuckyWheel"};
inline constexpr Term LuckyWheel_YouWin{"LuckyWheel/YouWin", "LuckyWheel"};
inline constexpr Term SuperLuckyWheel_Price{"SuperLuckyWheel/Price", "LuckyWheel"};
inline constexpr Term SuperLuckyWheel_SpinNow{"SuperLuckyWheel/SpinNow", "LuckyWheel"};
inline constexpr Term SuperLuckyWheel_YouWin{"SuperLuckyWheel/YouWin", "LuckyWheel"};
}  // namespace LuckyWheel

namespace Map {
inline constexpr Term AreYouSureDownloadPopup_Text{"AreYouSureDownloadPopup/Text", "Map"};
inline constexpr Term AreYouSureDownloadPopup_Title{"AreYouSureDownloadPopup/Title", "Map"};
inline constexpr Term ConsentPopup_NextBtn{"ConsentPopup/NextBtn", "Map"};
inline constexpr Term CropUnlockPopup_ButtonOk{"CropUnlockPopup/ButtonOk", "Map"};
inline constexpr Term CropUnlockPopup_Title{"CropUnlockPopup/Title", "Map"};
inline constexpr Term DownloadErrorMessage_Attention{"DownloadErrorMessage/Attention", "Map"};
inline constexpr Term DownloadErrorMessage_DownloadFailedText{"DownloadErrorMessage/DownloadFailedText", "Map"};
inline constexpr Term DownloadErrorMessage_DownloadFailedTitle{"DownloadErrorMessage/DownloadFailedTitle", "Map"};
inline constexpr Term DownloadPopup_ProgressBar{"DownloadPopup/ProgressBar", "Map"};
inline constexpr Term FacebookBtn_CREDITS{"FacebookBtn/CREDITS", "Map"};
inline constexpr Term HarvestArea_HarvestNow{"HarvestArea/HarvestNow", "Map"};
inline constexpr Term HarvestArea_NextHarvest{"HarvestArea/NextHarvest", "Map"};
inline constexpr Term HarvestBonus_Bonus{"HarvestBonus/Bonus", "Map"};
inline constexpr Term HarvestBonus_Collect{"HarvestBonus/Collect", "Map"};
inline constexpr Term HarvestBonus_CropUnlocked{"HarvestBonus/CropUnlocked", "Map"};
inline constexpr Term HarvestBonus_Total{"HarvestBonus/Total", "Map"};
inline constexpr Term HarvestBonusPopup_TurboHarvest{"HarvestBonusPopup/TurboHarvest", "Map"};
inline constexpr Term HarvestBonusPopup_TurboHintTextLeft{"HarvestBonusPopup/TurboHintTextLeft", "Map"};
inline constexpr Term HarvestBonusPopup_TurboHintTextRight{"HarvestBonusPopup/TurboHintTextRight", "Map"};
inline constexpr Term HarvestBonusPopup_X2Harvest{"HarvestBonusPopup/X2Harvest", "Map"};
inline constexpr Term HarvestBonusPopup_X2HarvestHint{"HarvestBonusPopup/X2HarvestHint", "Map"};
inline constexpr Term HarvestDailyBonusAnimation_FarmBonusText{"HarvestDailyBonusAnimation/FarmBonusText", "Map"};
inline constexpr Term HarvestDailyBonusPopup_AvailableText{"HarvestDailyBonusPopup/AvailableText", "Map"};
inline constexpr Term HarvestDailyBonusPopup_CropsUnlocked{"HarvestDailyBonusPopup/CropsUnlocked", "Map"};
inline constexpr Term HarvestDailyBonusPopup_FarmBonus{"HarvestDailyBonusPopup/FarmBonus", "Map"};
inline constexpr Term HarvestDailyBonusPopup_TotalBonus{"HarvestDailyBonusPopup/TotalBonus", "Map"};
inline constexpr Term HarvestDailyBonusPopup_X2HarvestHint{"HarvestDailyBonusPopup/X2HarvestHint", "Map"};
inline constexpr Term NextCrop{"NextCrop", "Map"};
inline constexpr Term NextCrops{"NextCrops", "Map"};
inline constexpr Term PlayMorePopup_Text{"PlayMorePopup/Text", "Map"};
inline constexpr Term Popups_GiftCouponPopup_DefaultText{"Popups/GiftCouponPopup/DefaultText", "Map"};
inline constexpr Term Popups_LevelStartCommon_OnHold{"Popups/LevelStartCommon/OnHold", "Map"};
inline constexpr Term Popups_LevelStartModsPopup_ElementsContainerMods_StatusText1{"Popups/LevelStartModsPopup/ElementsContainerMods/StatusText1", "Map"};
inline constexpr Term Popups_LevelStartModsPopup_ElementsContainerMods_StatusText2{"Popups/LevelStartModsPopup/ElementsContainerMods/StatusText2", "Map"};
inline constexpr Term Popups_LevelStartModsPopup_ElementsContainerMods_StatusText3{"Popups/LevelStartModsPopup/ElementsContainerMods/StatusText3", "Map"};
inline constexpr Term Popups_LevelStartModsPopup_ElementsContainerMods_TutorialBubbleText{"Popups/LevelStartModsPopup/ElementsContainerMods/TutorialBubbleText", "Map"};
inline constexpr Term Popups_LevelStartModsPopup_InfoModsPopup_Footer{"Popups/LevelStartModsPopup/InfoModsPopup/Footer", "Map"};
inline constexpr Term Popups_LevelStartModsPopup_InfoModsPopup_FooterModes2{"Popups/LevelStartModsPopup/InfoModsPopup/FooterModes2", "Map"};
inline constexpr Term Popups_LevelStartModsPopup_InfoModsPopup_ModInfoIcon_IconText1{"Popups/LevelStartModsPopup/InfoModsPopup/ModInfoIcon/IconText1", "Map"};
inline constexpr Term Popups_LevelStartModsPopup_InfoModsPopup_ModInfoIcon_IconText2{"Popups/LevelStartModsPopup/InfoModsPopup/ModInfoIcon/IconText2", "Map"};
inline constexpr Term Popups_LevelStartModsPopup_InfoModsPopup_ModInfoIcon_IconText3{"Popups/LevelStartModsPopup/InfoModsPopup/ModInfoIcon/IconText3", "Map"};
inline constexpr Term Popups_LevelStartModsPopup_InfoModsPopup_ModInfoIcon_LabelText1{"Popups/LevelStartModsPopup/InfoModsPopup/ModInfoIcon/LabelText1", "Map"};
inline constexpr Term Popups_LevelStartModsPopup_InfoModsPopup_ModInfoIcon_LabelText2{"Popups/LevelStartModsPopup/InfoModsPopup/ModInfoIcon/LabelText2", "Map"};
inline constexpr Term Popups_LevelStartModsPopup_InfoModsPopup_ModInfoIcon_LabelText3{"Popups/LevelStartModsPopup/InfoModsPopup/ModInfoIcon/LabelText3", "Map"};
inline constexpr Term Popups_LevelStartModsPopup_InfoModsPopup_Title{"Popups/LevelStartModsPopup/InfoModsPopup/Title", "Map"};
inline constexpr Term Popups_LevelStartObstaclePopup_BtnPlay{"Popups/LevelStartObstaclePopup/BtnPlay", "Map"};
inline constexpr Term Popups_LevelStartObstaclePopup_Level{"Popups/LevelStartObstaclePopup/Level", "Map"};
inline constexpr Term Popups_MapCompletedPopup_OkBtn{"Popups/MapCompletedPopup/OkBtn", "Map"};
inline constexpr Term Popups_MapCompletedPopup_popup_map_complete_downloaded{"Popups/MapCompletedPopup/popup_map_complete_downloaded", "Map"};
inline constexpr Term Popups_MapCompletedPopup_popup_map_complete_info1{"Popups/MapCompletedPopup/popup_map_complete_info1", "Map"};
inline constexpr Term Popups_MapCompletedPopup_popup_map_complete_needs_download{"Popups/MapCompletedPopup/popup_map_complete_needs_download", "Map"};
inline constexpr Term Popups_PlayerInventoryPopup_Boosters{"Popups/PlayerInventoryPopup/Boosters", "Map"};
inline constexpr Term Popups_PlayerInventoryPopup_GoldenGlade{"Popups/PlayerInventoryPopup/GoldenGlade", "Map"};
inline constexpr Term Popups_PlayerInventoryPopup_PowerUps{"Popups/PlayerInventoryPopup/PowerUps", "Map"};
inline constexpr Term Popups_PlayerInventoryPopup_Rank{"Popups/PlayerInventoryPopup/Rank", "Map"};
inline constexpr Term Popups_PlayerInventoryPopup_Vip{"Popups/PlayerInventoryPopup/Vip", "Map"};
inline constexpr Term Popups_PlayerInventoryPopup_You{"Popups/PlayerInventoryPopup/You", "Map"};
inline constexpr Term PreviousCrops{"PreviousCrops", "Map"};
inline constexpr Term WelcomePopup_PlayBtn{"WelcomePopup/PlayBtn", "Map"};
}  // namespace Map

namespace MasterLeagues {
inline constexpr Term BadgeFinalResult{"BadgeFinalResult", "MasterLeagues"};
inline constexpr Term BadgeNextIn{"BadgeNextIn", "MasterLeagues"};
inline constexpr Term ButtonOK{"ButtonOK", "MasterLeagues"};
inline constexpr Term ChangeName{"ChangeName", "MasterLeagues"};
inline constexpr Term ChoosePrizeText{"ChoosePrizeText", "MasterLeagues"};
inline constexpr Term ChooseWinText{"ChooseWinText", "MasterLeagues"};
inline constexpr Term ComingSoonName{"ComingSoonName", "MasterLeagues"};
inline constexpr Term ComingSoonText{"ComingSoonText", "MasterLeagues"};
inline constexpr Term CurrentLeague{"CurrentLeague", "MasterLeagues"};
inline constexpr Term CurrentLeagueRanking{"CurrentLeagueRanking", "MasterLeagues"};
inline constexpr Term EligibleForMasterLeagueText{"EligibleForMasterLeagueText", "MasterLeagues"};
inline constexpr Term EligibleForMonthlyLeagueText{"EligibleForMonthlyLeagueText", "MasterLeagues"};
inline constexpr Term EnterYourName{"EnterYourName", "MasterLeagues"};
inline constexpr Term ErrorCalculatingText{"ErrorCalculatingText", "MasterLeagues"};
inline constexpr Term ErrorContactSupportText{"ErrorContactSupportText", "MasterLeagues"};
inline constexpr Term ErrorLoadingText{"ErrorLoadingText", "MasterLeagues"};
inline constexpr Term ErrorReOpenText{"ErrorReOpenText", "MasterLeagues"};
inline constexpr Term InfoBadge{"InfoBadge", "MasterLeagues"};
inline constexpr Term LeaderboardCredits{"LeaderboardCredits", "MasterLeagues"};
inline constexpr Term LeaderboardStars{"LeaderboardStars", "MasterLeagues"};
inline constexpr Term LeagueEndedText{"LeagueEndedText", "MasterLeagues"};
inline constexpr Term LevelCost{"LevelCost", "MasterLeagues"};
inline constexpr Term LevelCostFree{"LevelCostFree", "MasterLeagues"};
inline constexpr Term LoadingText{"LoadingText", "MasterLeagues"};
inline constexpr Term MasterLeagueNoRewardSubtitleText{"MasterLeagueNoRewardSubtitleText", "MasterLeagues"};
inline constexpr Term MasterLeagueStartsInAFewHoursText{"MasterLeagueStartsInAFewHoursText", "MasterLeagues"};
inline constexpr Term MonthlyLeague{"MonthlyLeague", "MasterLeagues"};
inline constexpr Term MonthlyLeagueStartsInAFewHoursText{"MonthlyLeagueStartsInAFewHoursText", "MasterLeagues"};
inline constexpr Term MonthlyLeagueWaitingState{"MonthlyLeagueWaitingState", "MasterLeagues"};
inline constexpr Term MonthlyMastersRanking{"MonthlyMastersRanking", "MasterLeagues"};
inline constexpr Term PlayButtonText{"PlayButtonText", "MasterLeagues"};
inline constexpr Term PlayedLeagues{"PlayedLeagues", "MasterLeagues"};
inline constexpr Term ProfileHeader{"ProfileHeader", "MasterLeagues"};
inline constexpr Term ResultText{"ResultText", "MasterLeagues"};
inline constexpr Term RoundText{"RoundText", "MasterLeagues"};
inline constexpr Term SearchingForPlayers{"SearchingForPlayers", "MasterLeagues"};
inline constexpr Term SLWRoundText{"SLWRoundText", "MasterLeagues"};
inline constexpr Term StartsInText{"StartsInText", "MasterLeagues"};
inline constexpr Term TheNewLeagueText{"TheNewLeagueText", "MasterLeagues"};
inline constexpr Term Title{"Title", "MasterLeagues"};
inline constexpr Term TitleCollectStars{"TitleCollectStars", "MasterLeagues"};
inline constexpr Term TitleMonthlyLeague{"TitleMonthlyLeague", "MasterLeagues"};
inline constexpr Term TotalStarsCollected{"TotalStarsCollected", "MasterLeagues"};
inline constexpr Term TutorialOpenMasterLeagues{"TutorialOpenMasterLeagues", "MasterLeagues"};
inline constexpr Term WaitingForFinalResultText{"WaitingForFinalResultText", "MasterLeagues"};
inline constexpr Term YouDidItCongratulations{"YouDidItCongratulations", "MasterLeagues"};
inline constexpr Term YourName{"YourName", "MasterLeagues"};
inline constexpr Term YourWinText{"YourWinText", "MasterLeagues"};
}  // namespace MasterLeagues

namespace Missions {
inline constexpr Term Badge_Ended{"Badge/Ended", "Missions"};
inline constexpr Term BonusRewardsPopup_Title{"BonusRewardsPopup/Title", "Missions"};
inline constexpr Term CongratsPopup_Info{"CongratsPopup/Info", "Missions"};
inline constexpr Term CongratsPopup_Title{"CongratsPopup/Title", "Missions"};
inline constexpr Term InfoPopup_Collect{"InfoPopup/Collect", "Missions"};
inline constexpr Term InfoPopup_CollectEnergy{"InfoPopup/CollectEnergy", "Missions"};
inline constexpr Term InfoPopup_GoldenPath{"InfoPopup/GoldenPath", "Missions"};
inline constexpr Term InfoPopup_HowToPlay{"InfoPopup/HowToPlay", "Missions"};
inline constexpr Term InfoPopup_Play{"InfoPopup/Play", "Missions"};
inline constexpr Term InfoPopup_PlayLevels{"InfoPopup/PlayLevels", "Missions"};
inline constexpr Term InfoPopup_Unlock{"InfoPopup/Unlock", "Missions"};
inline constexpr Term InfoPopup_UnlockRewards{"InfoPopup/UnlockRewards", "Missions"};
inline constexpr Term MilestonesRewardPopup_Title{"MilestonesRewardPopup/Title", "Missions"};
inline constexpr Term Popup_Energy_Collect{"Popup/Energy/Collect", "Missions"};
inline constexpr Term Popup_Energy_Info{"Popup/Energy/Info", "Missions"};
inline constexpr Term Popup_Energy_Title{"Popup/Energy/Title", "Missions"};
inline constexpr Term Popup_GetBtn{"Popup/GetBtn", "Missions"};
inline constexpr Term Popup_GoldenTicket{"Popup/GoldenTicket", "Missions"};
inline constexpr Term Popup_GoldenTicketActive{"Popup/GoldenTicketActive", "Missions"};
inline constexpr Term Popup_MilestoneIndexTooltip_FirstPartition{"Popup/MilestoneIndexTooltip/FirstPartition", "Missions"};
inline constexpr Term Popup_MilestoneIndexTooltip_SecondPartition{"Popup/MilestoneIndexTooltip/SecondPartition", "Missions"};
inline constexpr Term Popup_MissionsTabBtnName{"Popup/MissionsTabBtnName", "Missions"};
inline constexpr Term Popup_MissionsTooltip{"Popup/MissionsTooltip", "Missions"};
inline constexpr Term Popup_MissionsTooltip_DidntReach{"Popup/MissionsTooltip/DidntReach", "Missions"};
inline constexpr Term Popup_MissionsTooltip_Reach{"Popup/MissionsTooltip/Reach", "Missions"};
inline constexpr Term Popup_MissionTabTimer{"Popup/MissionTabTimer", "Missions"};
inline constexpr Term Popup_MysteryDoor_Continue{"Popup/MysteryDoor/Continue", "Missions"};
inline constexpr Term Popup_MysteryDoor_Info{"Popup/MysteryDoor/Info", "Missions"};
inline constexpr Term Popup_MysteryDoor_Title{"Popup/MysteryDoor/Title", "Missions"};
inline constexpr Term Popup_RewardsTabBtnName{"Popup/RewardsTabBtnName", "Missions"};
inline constexpr Term PremiumRewardsTab_MysteryDoors{"PremiumRewardsTab/MysteryDoors", "Missions"};
inline constexpr Term ProgressBar_Completed{"ProgressBar/Completed", "Missions"};
inline constexpr Term ProgressBar_State_Completed{"ProgressBar/State/Completed", "Missions"};
inline constexpr Term QuitPopup_TextContainer{"QuitPopup/TextContainer", "Missions"};
inline constexpr Term Tooltip_GetGoldenTicket{"Tooltip/GetGoldenTicket", "Missions"};
inline constexpr Term Tooltip_GetGoldenTicketMysteryDoor{"Tooltip/GetGoldenTicketMysteryDoor", "Missions"};
inline constexpr Term Tooltip_MoreEnergyUnlockBonus{"Tooltip/MoreEnergyUnlockBonus", "Missions"};
inline constexpr Term Tooltip_MoreEnergyUnlockFreemium{"Tooltip/MoreEnergyUnlockFreemium", "Missions"};
inline constexpr Term Tooltip_ReachMysteryDoorExclusiveBonus{"Tooltip/ReachMysteryDoorExclusiveBonus", "Missions"};
inline constexpr Term Tooltip_ReachMysteryDoorFreemium{"Tooltip/ReachMysteryDoorFreemium", "Missions"};
}  // namespace Missions

namespace Narrative {
inline constexpr Term InfoPopup_Icon1Info{"InfoPopup/Icon1Info", "Narrative"};
inline constexpr Term InfoPopup_Icon1Label{"InfoPopup/Icon1Label", "Narrative"};
inline constexpr Term InfoPopup_Icon2Info{"InfoPopup/Icon2Info", "Narrative"};
inline constexpr Term InfoPopup_Icon2Label{"InfoPopup/Icon2Label", "Narrative"};
inline constexpr Term InfoPopup_Icon3Info{"InfoPopup/Icon3Info", "Narrative"};
inline constexpr Term InfoPopup_Icon3Label{"InfoPopup/Icon3Label", "Narrative"};
inline constexpr Term InfoPopup_Title{"InfoPopup/Title", "Narrative"};
inline constexpr Term MainPopup_Btn_LetsGo{"MainPopup/Btn/LetsGo", "Narrative"};
inline constexpr Term MainPopup_RenCorner{"MainPopup/RenCorner", "Narrative"};
inline constexpr Term RewardItemDeco{"RewardItemDeco", "Narrative"};
inline constexpr Term RewardsPopup_Btn_Collect{"RewardsPopup/Btn/Collect", "Narrative"};
}  // namespace Narrative

namespace Notification {
inline constexpr Term DailyBonusNotificationBodyFirstText{"DailyBonusNotificationBodyFirstText", "Notification"};
inline constexpr Term DailyBonusNotificationBodyFourthText{"DailyBonusNotificationBodyFourthText", "Notification"};
inline constexpr Term DailyBonusNotificationBodySecondText{"DailyBonusNotificationBodySecondText", "Notification"};
inline constexpr Term DailyBonusNotificationBodyThirdText{"DailyBonusNotificationBodyThirdText", "Notification"};
inline constexpr Term HarvestBonusNotificationBodyText{"HarvestBonusNotificationBodyText", "Notification"};
inline constexpr Term NotificationHeadText{"NotificationHeadText", "Notification"};
inline constexpr Term OverdueNotificationBodyText{"OverdueNotificationBodyText", "Notification"};
}  // namespace Notification

namespace PersonalOffers {
inline constexpr Term PersonalOfferLayout_FreePurchaseButtonText{"PersonalOfferLayout/FreePurchaseButtonText", "PersonalOffers"};
inline constexpr Term PersonalOfferLoader_LoadingText{"PersonalOfferLoader/LoadingText", "PersonalOffers"};
inline constexpr Term PersonalOfferLoader_PurchasingText{"PersonalOfferLoader/PurchasingText", "PersonalOffers"};
inline constexpr Term PersonalOfferPopup_LetsGo{"PersonalOfferPopup/LetsGo", "PersonalOffers"};
}  // namespace PersonalOffers

namespace Piggy {
inline constexpr Term PiggyInfoPopup_Board1Text{"PiggyInfoPopup/Board1Text", "Piggy"};
inline constexpr Term PiggyInfoPopup_Board2Text{"PiggyInfoPopup/Board2Text", "Piggy"};
inline constexpr Term PiggyInfoPopup_Board3Text{"PiggyInfoPopup/Board3Text", "Piggy"};
inline constexpr Term PiggyInfoPopup_Icon1Text{"PiggyInfoPopup/Icon1Text", "Piggy"};
inline constexpr Term PiggyInfoPopup_Icon2Text{"PiggyInfoPopup/Icon2Text", "Piggy"};
inline constexpr Term PiggyInfoPopup_Icon3Text{"PiggyInfoPopup/Icon3Text", "Piggy"};
inline constexpr Term PiggyMainPopup_BenefitsTitleText{"PiggyMainPopup/BenefitsTitleText", "Piggy"};
inline constexpr Term PiggyMainPopup_NoInternetPopupText{"PiggyMainPopup/NoInternetPopupText", "Piggy"};
inline constexpr Term PiggyMainPopup_PurchaseButtonInactiveText{"PiggyMainPopup/PurchaseButtonInactiveText", "Piggy"};
inline constexpr Term PiggyMainPopup_ShopRedirectText{"PiggyMainPopup/ShopRedirectText", "Piggy"};
inline constexpr Term PiggyMainPopup_SleepSignTitleText{"PiggyMainPopup/SleepSignTitleText", "Piggy"};
inline constexpr Term PiggyMainPopup_TitleText{"PiggyMainPopup/TitleText", "Piggy"};
inline constexpr Term PiggyPurchasInterruptedPopup_Text{"PiggyPurchasInterruptedPopup/Text", "Piggy"};
inline constexpr Term PiggyTutorials_PiggyFirstTimeTutorialText{"PiggyTutorials/PiggyFirstTimeTutorialText", "Piggy"};
inline constexpr Term PiggyTutorials_PiggyFreemiumTutorialText{"PiggyTutorials/PiggyFreemiumTutorialText", "Piggy"};
inline constexpr Term PiggyTutorials_PiggyMaxedOutTutorialText{"PiggyTutorials/PiggyMaxedOutTutorialText", "Piggy"};
inline constexpr Term PiggyTutorials_PiggyNotAGoodDealTutorial_Footer{"PiggyTutorials/PiggyNotAGoodDealTutorial/Footer", "Piggy"};
inline constexpr Term PiggyTutorials_PiggyNotAGoodDealTutorial_Text{"PiggyTutorials/PiggyNotAGoodDealTutorial/Text", "Piggy"};
inline constexpr Term PiggyTutorials_PiggyNotAGoodDealTutorial_Title{"PiggyTutorials/PiggyNotAGoodDealTutorial/Title", "Piggy"};
inline constexpr Term RewardsView_TitleText{"RewardsView/TitleText", "Piggy"};
}  // namespace Piggy

namespace PlayerInventory {
inline constexpr Term Boosters{"Boosters", "PlayerInventory"};
inline constexpr Term GoldenGlade{"GoldenGlade", "PlayerInventory"};
inline constexpr Term LevelsCount{"LevelsCount", "PlayerInventory"};
inline constexpr Term MaxLevelNumber{"MaxLevelNumber", "PlayerInventory"};
inline constexpr Term MaxOpenedCropNumber{"MaxOpenedCropNumber", "PlayerInventory"};
inline constexpr Term PowerUps{"PowerUps", "PlayerInventory"};
inline constexpr Term Rank{"Rank", "PlayerInventory"};
inline constexpr Term Vip{"Vip", "PlayerInventory"};
inline constexpr Term You{"You", "PlayerInventory"};
}  // namespace PlayerInventory

namespace Playfield {
inline constexpr Term BombPopup_Description{"BombPopup/Description", "Playfield"};
inline constexpr Term BombPopup_EndGame{"BombPopup/EndGame", "Playfield"};
inline constexpr Term BombPopup_Title{"BombPopup/Title", "Playfield"};
inline constexpr Term CodeBreakerPopup_Description{"CodeBreakerPopup/Description", "Playfield"};
inline constexpr Term CodeBreakerPopup_EndGame{"CodeBreakerPopup/EndGame", "Playfield"};
inline constexpr Term CodeBreakerPopup_Title{"CodeBreakerPopup/Title", "Playfield"};
inline constexpr Term EndGame{"EndGame", "Playfield"};
inline constexpr Term MenuPlayfieldPopup_BonesBonus{"MenuPlayfieldPopup/BonesBonus", "Playfield"};
inline constexpr Term MenuPlayfieldPopup_Description{"MenuPlayfieldPopup/Description", "Playfield"};
inline constexpr Term MenuPlayfieldPopup_Play{"MenuPlayfieldPopup/Play", "Playfield"};
inline constexpr Term MenuPlayfieldPopup_Quit{"MenuPlayfieldPopup/Quit", "Playfield"};
inline constexpr Term MenuPlayfieldPopup_Title{"MenuPlayfieldPopup/Title", "Playfield"};
inline constexpr Term Popups_LevelEndLoosePopup_BtnToMap{"Popups/LevelEndLoosePopup/BtnToMap", "Playfield"};
inline constexpr Term Popups_LevelEndLoosePopup_Retry{"Popups/LevelEndLoosePopup/Retry", "Playfield"};
inline constexpr Term Popups_LevelEndLoosePopup_SubTitle{"Popups/LevelEndLoosePopup/SubTitle", "Playfield"};
inline constexpr Term Popups_LevelEndLoosePopup_Title{"Popups/LevelEndLoosePopup/Title", "Playfield"};
inline constexpr Term Popups_LevelEndPopups_BoneBonus{"Popups/LevelEndPopups/BoneBonus", "Playfield"};
inline constexpr Term Popups_LevelEndPopups_Credits{"Popups/LevelEndPopups/Credits", "Playfield"};
inline constexpr Term Popups_LevelEndPopups_CreditsCollected{"Popups/LevelEndPopups/CreditsCollected", "Playfield"};
inline constexpr Term Popups_LevelEndPopups_Gems{"Popups/LevelEndPopups/Gems", "Playfield"};
inline constexpr Term Popups_LevelEndPopups_LevelCleared{"Popups/LevelEndPopups/LevelCleared", "Playfield"};
inline constexpr Term Popups_LevelEndPopups_YouWon{"Popups/LevelEndPopups/YouWon", "Playfield"};
inline constexpr Term Popups_LevelEndPopups_YouWonFarm{"Popups/LevelEndPopups/YouWonFarm", "Playfield"};
inline constexpr Term STREAK_BONUS{"STREAK BONUS", "Playfield"};
inline constexpr Term StreakPopup_Text{"StreakPopup/Text", "Playfield"};
inline constexpr Term StreakPopup_Title{"StreakPopup/Title", "Playfield"};
}  // namespace Playfield

namespace PowerUps {
inline constexpr Term InfoPowerUpsPopup_TitlePowerUps{"InfoPowerUpsPopup/TitlePowerUps", "PowerUps"};
inline constexpr Term Map_PowerUps_InfoPopup_TitlePowerUps{"Map/PowerUps/InfoPopup/TitlePowerUps", "PowerUps"};
inline constexpr Term PowerUpsSelect{"PowerUpsSelect", "PowerUps"};
inline constexpr Term PowerUpUnavailable_Text{"PowerUpUnavailable/Text", "PowerUps"};
inline constexpr Term PowerUpUnavailable_Title{"PowerUpUnavailable/Title", "PowerUps"};
inline constexpr Term PurchasePopup_Buy{"PurchasePopup/Buy", "PowerUps"};
inline constexpr Term PurchasePopup_Cost{"PurchasePopup/Cost", "PowerUps"};
inline constexpr Term Tutorials_LevelProposal_SliceCard{"Tutorials/LevelProposal/SliceCard", "PowerUps"};
inline constexpr Term Tutorials_LevelProposal_WildDrop{"Tutorials/LevelProposal/WildDrop", "PowerUps"};
inline constexpr Term Tutorials_LevelProposal_Windmill{"Tutorials/LevelProposal/Windmill", "PowerUps"};
inline constexpr Term Tutorials_Mode_RemoveBombs{"Tutorials/Mode/RemoveBombs", "PowerUps"};
inline constexpr Term Tutorials_Mode_RemoveCodeBreaker{"Tutorials/Mode/RemoveCodeBreaker", "PowerUps"};
inline constexpr Term Tutorials_Mode_RemoveValueChanger{"Tutorials/Mode/RemoveValueChanger", "PowerUps"};
inline constexpr Term Tutorials_Mode_SliceCard{"Tutorials/Mode/SliceCard", "PowerUps"};
inline constexpr Term Tutorials_Mode_WildDrop{"Tutorials/Mode/WildDrop", "PowerUps"};
inline constexpr Term Tutorials_Mode_Windmill{"Tutorials/Mode/Windmill", "PowerUps"};
}  // namespace PowerUps

namespace PrivacyPolicy {
inline constexpr Term BtnTextAcceptAndPlay{"BtnTextAcceptAndPlay", "PrivacyPolicy"};
inline constexpr Term InitialPopup_InfoText1{"InitialPopup/InfoText1", "PrivacyPolicy"};
inline constexpr Term InitialPopup_InfoText2{"InitialPopup/InfoText2", "PrivacyPolicy"};
inline constexpr Term UpdatedPopup_InfoText{"UpdatedPopup/InfoText", "PrivacyPolicy"};
}  // namespace PrivacyPolicy

namespace RateUs {
inline constexpr Term ContactUsBtn{"ContactUsBtn", "RateUs"};
inline constexpr Term HereIsAGift{"HereIsAGift", "RateUs"};
inline constexpr Term RateYourExperience{"RateYourExperience", "RateUs"};
inline constexpr Term ReviewUsBtn{"ReviewUsBtn", "RateUs"};
inline constexpr Term SpreadTheJoy{"SpreadTheJoy", "RateUs"};
inline constexpr Term ThanksForSharing{"ThanksForSharing", "RateUs"};
inline constexpr Term WeLoveToHearFeedback{"WeLoveToHearFeedback", "RateUs"};
inline constexpr Term Yay{"Yay", "RateUs"};
}  // namespace RateUs

namespace RecognitionPopup {
inline constexpr Term RecognitionDescription{"RecognitionDescription", "RecognitionPopup"};
inline constexpr Term RecognitionHeader{"RecognitionHeader", "RecognitionPopup"};
}  // namespace RecognitionPopup

namespace SettingsPopup {
inline constexpr Term AppleConnect_AlreadyConnected{"AppleConnect/AlreadyConnected", "SettingsPopup"};
inline constexpr Term AppleConnect_ApplePlayerData{"AppleConnect/ApplePlayerData", "SettingsPopup"};
inline constexpr Term AppleConnect_CloudPlayerData{"AppleConnect/CloudPlayerData", "SettingsPopup"};
inline constexpr Term AppleConnect_ConnectedText{"AppleConnect/ConnectedText", "SettingsPopup"};
inline constexpr Term AppleConnect_DevicePlayerData{"AppleConnect/DevicePlayerData", "SettingsPopup"};
inline constexpr Term AppleConnect_LoggedIn{"AppleConnect/LoggedIn", "SettingsPopup"};
inline constexpr Term AppleConnect_LoggedOut{"AppleConnect/LoggedOut", "SettingsPopup"};
inline constexpr Term AppleConnect_LogOutBtn{"AppleConnect/LogOutBtn", "SettingsPopup"};
inline constexpr Term AppleConnect_NoInternet{"AppleConnect/NoInternet", "SettingsPopup"};
inline constexpr Term AppleConnect_NoInternetText{"AppleConnect/NoInternetText", "SettingsPopup"};
inline constexpr Term AppleConnect_SyncBtn{"AppleConnect/SyncBtn", "SettingsPopup"};
inline constexpr Term AppleConnect_SyncYourData{"AppleConnect/SyncYourData", "SettingsPopup"};
inline constexpr Term AppleConnect_Title{"AppleConnect/Title", "SettingsPopup"};
inline constexpr Term AppleConnect_UseApple{"AppleConnect/UseApple", "SettingsPopup"};
inline constexpr Term AppleConnect_UseDevice{"AppleConnect/UseDevice", "SettingsPopup"};
inline constexpr Term ContactSupportPopup_Body{"ContactSupportPopup/Body", "SettingsPopup"};
inline constexpr Term ContactSupportPopup_Title{"ContactSupportPopup/Title", "SettingsPopup"};
inline constexpr Term FacebookConnect_ConnectBtn{"FacebookConnect/ConnectBtn", "SettingsPopup"};
inline constexpr Term FacebookConnect_ConnectToFacebook{"FacebookConnect/ConnectToFacebook", "SettingsPopup"};
inline constexpr Term FacebookConnect_EachInvitedFriendKey{"FacebookConnect/EachInvitedFriendKey", "SettingsPopup"};
inline constexpr Term FacebookConnect_FacebookTitle{"FacebookConnect/FacebookTitle", "SettingsPopup"};
inline constexpr Term FacebookConnect_InviteButton{"FacebookConnect/InviteButton", "SettingsPopup"};
inline constexpr Term FacebookConnect_InviteSyncText{"FacebookConnect/InviteSyncText", "SettingsPopup"};
inline constexpr Term FacebookConnect_LoggedInWindowText{"FacebookConnect/LoggedInWindowText", "SettingsPopup"};
inline constexpr Term FacebookConnect_LoggedOutWindowText{"FacebookConnect/LoggedOutWindowText", "SettingsPopup"};
inline constexpr Term FacebookConnect_LogOutButton{"FacebookConnect/LogOutButton", "SettingsPopup"};
inline constexpr Term FacebookConnect_NewSighInOnly{"FacebookConnect/NewSighInOnly", "SettingsPopup"};
inline constexpr Term FacebookConnect_PlusInviteFriends{"FacebookConnect/PlusInviteFriends", "SettingsPopup"};
inline constexpr Term FacebookConnect_SyncButton{"FacebookConnect/SyncButton", "SettingsPopup"};
inline constexpr Term FacebookConnect_ThousandCredits{"FacebookConnect/ThousandCredits", "SettingsPopup"};
inline constexpr Term FacebookConnect_ThousandCreditsPostfix{"FacebookConnect/ThousandCreditsPostfix", "SettingsPopup"};
inline constexpr Term FacebookConnect_ThousandCreditsValue{"FacebookConnect/ThousandCreditsValue", "SettingsPopup"};
inline constexpr Term FacebookReconnect_ReconnectText{"FacebookReconnect/ReconnectText", "SettingsPopup"};
inline constexpr Term GameRules{"GameRules", "SettingsPopup"};
inline constexpr Term GameRules_GameRulesText{"GameRules/GameRulesText", "SettingsPopup"};
inline constexpr Term Music{"Music", "SettingsPopup"};
inline constexpr Term Notifications{"Notifications", "SettingsPopup"};
inline constexpr Term Off{"Off", "SettingsPopup"};
inline constexpr Term On{"On", "SettingsPopup"};
inline constexpr Term PersonalizedAds{"PersonalizedAds", "SettingsPopup"};
inline constexpr Term Settings{"Settings", "SettingsPopup"};
inline constexpr Term SoundEffects{"SoundEffects", "SettingsPopup"};
inline constexpr Term SoundSettings{"SoundSettings", "SettingsPopup"};
inline constexpr Term Sync{"Sync", "SettingsPopup"};
inline constexpr Term UserAccount{"UserAccount", "SettingsPopup"};
inline constexpr Term UserIdField{"UserIdField", "SettingsPopup"};
inline constexpr Term VerificationCode{"VerificationCode", "SettingsPopup"};
}  // namespace SettingsPopup

namespace SyncPopup {
inline constexpr Term AppleBackup{"AppleBackup", "SyncPopup"};
inline constexpr Term AppleBtn{"AppleBtn", "SyncPopup"};
inline constexpr Term BenefitPoints{"BenefitPoints", "SyncPopup"};
inline constexpr Term CloudBackup{"CloudBackup", "SyncPopup"};
inline constexpr Term CloudBtn{"CloudBtn", "SyncPopup"};
inline constexpr Term CloudSettings{"CloudSettings", "SyncPopup"};
inline constexpr Term Credits{"Credits", "SyncPopup"};
inline constexpr Term DeviceBtn{"DeviceBtn", "SyncPopup"};
inline constexpr Term DeviceSettings{"DeviceSettings", "SyncPopup"};
inline constexpr Term Glades{"Glades", "SyncPopup"};
inline constexpr Term Info{"Info", "SyncPopup"};
inline constexpr Term Levels{"Levels", "SyncPopup"};
inline constexpr Term MastersLeague{"MastersLeague", "SyncPopup"};
inline constexpr Term ThisDevice{"ThisDevice", "SyncPopup"};
inline constexpr Term Title{"Title", "SyncPopup"};
inline constexpr Term Vip{"Vip", "SyncPopup"};
}  // namespace SyncPopup

namespace Tournament {
inline constexpr Term ChooseLuckyCardDescription1{"ChooseLuckyCardDescription1", "Tournament"};
inline constexpr Term ChooseLuckyCardDescription2{"ChooseLuckyCardDescription2", "Tournament"};
inline constexpr Term CompeteButton{"CompeteButton", "Tournament"};
inline constexpr Term ContinueButton{"ContinueButton", "Tournament"};
inline constexpr Term EnterNameButton{"EnterNameButton", "Tournament"};
inline constexpr Term EnterNameHeaderText{"EnterNameHeaderText", "Tournament"};
inline constexpr Term EnterNameHintText{"EnterNameHintText", "Tournament"};
inline constexpr Term ErrorCloseButton{"ErrorCloseButton", "Tournament"};
inline constexpr Term ErrorOkButton{"ErrorOkButton", "Tournament"};
inline constexpr Term ErrorOops{"ErrorOops", "Tournament"};
inline constexpr Term ErrorWeAreStillCalculating{"ErrorWeAreStillCalculating", "Tournament"};
inline constexpr Term InfoPopup_IconCollectDescription{"InfoPopup/IconCollectDescription", "Tournament"};
inline constexpr Term InfoPopup_IconCollectLabel{"InfoPopup/IconCollectLabel", "Tournament"};
inline constexpr Term InfoPopup_IconPlayDescription{"InfoPopup/IconPlayDescription", "Tournament"};
inline constexpr Term InfoPopup_IconPlayLabel{"InfoPopup/IconPlayLabel", "Tournament"};
inline constexpr Term InfoPopup_IconWinDescription{"InfoPopup/IconWinDescription", "Tournament"};
inline constexpr Term InfoPopup_IconWinLabel{"InfoPopup/IconWinLabel", "Tournament"};
inline constexpr Term InfoPopup_ModePanel{"InfoPopup/ModePanel", "Tournament"};
inline constexpr Term InfoPopup_ReplayAvailable{"InfoPopup/ReplayAvailable", "Tournament"};
inline constexpr Term LeaderboardSearchingForPlayers{"LeaderboardSearchingForPlayers", "Tournament"};
inline constexpr Term LosePopupCongratsText{"LosePopupCongratsText", "Tournament"};
inline constexpr Term LosePopupSeeYouText{"LosePopupSeeYouText", "Tournament"};
inline constexpr Term LuckyCardTriggerDescription{"LuckyCardTriggerDescription", "Tournament"};
inline constexpr Term LuckyCardTriggerTitle{"LuckyCardTriggerTitle", "Tournament"};
inline constexpr Term OfflineGoOnlineToCompete{"OfflineGoOnlineToCompete", "Tournament"};
inline constexpr Term OfflineYouNeedInternetConnection{"OfflineYouNeedInternetConnection", "Tournament"};
inline constexpr Term OfflineYouveGone{"OfflineYouveGone", "Tournament"};
inline constexpr Term OkButtonText{"OkButtonText", "Tournament"};
inline constexpr Term PickButton{"PickButton", "Tournament"};
inline constexpr Term RemainingStackCardTriggerDescription{"RemainingStackCardTriggerDescription", "Tournament"};
inline constexpr Term RemainingStackCardTriggerTitle{"RemainingStackCardTriggerTitle", "Tournament"};
inline constexpr Term RulesHintFirstPart{"RulesHintFirstPart", "Tournament"};
inline constexpr Term RulesHintSecondPart{"RulesHintSecondPart", "Tournament"};
inline constexpr Term StreakTriggerDescription{"StreakTriggerDescription", "Tournament"};
inline constexpr Term StreakTriggerTitle{"StreakTriggerTitle", "Tournament"};
inline constexpr Term ThresholdHiThere{"ThresholdHiThere", "Tournament"};
inline constexpr Term ThresholdKeepItUp{"ThresholdKeepItUp", "Tournament"};
inline constexpr Term ThresholdNotEnough{"ThresholdNotEnough", "Tournament"};
inline constexpr Term ThresholdPlayAndCollect{"ThresholdPlayAndCollect", "Tournament"};
inline constexpr Term ThresholdRemainingTimeToJoin{"ThresholdRemainingTimeToJoin", "Tournament"};
inline constexpr Term ThresholdToJoinText{"ThresholdToJoinText", "Tournament"};
inline constexpr Term ThresholdWereCollected{"ThresholdWereCollected", "Tournament"};
inline constexpr Term TooltipDecoItem{"TooltipDecoItem", "Tournament"};
inline constexpr Term TournamentEnded{"TournamentEnded", "Tournament"};
inline constexpr Term TournamentEndedUppercase{"TournamentEndedUppercase", "Tournament"};
inline constexpr Term Tutorial_DecoItemTutorial{"Tutorial/DecoItemTutorial", "Tournament"};
inline constexpr Term Tutorial_InfoButton{"Tutorial/InfoButton", "Tournament"};
inline constexpr Term Tutorial_LuckyCardInLevelBottomText{"Tutorial/LuckyCardInLevelBottomText", "Tournament"};
inline constexpr Term Tutorial_LuckyCardInLevelTopLeftText{"Tutorial/LuckyCardInLevelTopLeftText", "Tournament"};
inline constexpr Term Tutorial_LuckyCardInLevelTopRightText{"Tutorial/LuckyCardInLevelTopRightText", "Tournament"};
inline constexpr Term Tutorial_RemainingStackCardInLevelBottomText{"Tutorial/RemainingStackCardInLevelBottomText", "Tournament"};
inline constexpr Term Tutorial_RemainingStackCardInLevelTopLeftText{"Tutorial/RemainingStackCardInLevelTopLeftText", "Tournament"};
inline constexpr Term Tutorial_SwitchCardButton{"Tutorial/SwitchCardButton", "Tournament"};
inline constexpr Term YouAreTheBest{"YouAreTheBest", "Tournament"};
}  // namespace Tournament

namespace Tutorial {
inline constexpr Term BigCardTutorialText{"BigCardTutorialText", "Tutorial"};
inline constexpr Term CollectiblesAlbumSetButtonText{"CollectiblesAlbumSetButtonText", "Tutorial"};
inline constexpr Term CollectiblesBadgeButtonText{"CollectiblesBadgeButtonText", "Tutorial"};
inline constexpr Term CollectiblesGrandPrizeText{"CollectiblesGrandPrizeText", "Tutorial"};
inline constexpr Term CollectiblesSetPrizeText{"CollectiblesSetPrizeText", "Tutorial"};
inline constexpr Term ColorCardTutorialStepOneText{"ColorCardTutorialStepOneText", "Tutorial"};
inline constexpr Term ColorCardTutorialStepThreeText{"ColorCardTutorialStepThreeText", "Tutorial"};
inline constexpr Term ColorCardTutorialStepTwoText{"ColorCardTutorialStepTwoText", "Tutorial"};
inline constexpr Term DailyHarvestChapterIntro{"DailyHarvestChapterIntro", "Tutorial"};
inline constexpr Term DailyHarvestChapterReward{"DailyHarvestChapterReward", "Tutorial"};
inline constexpr Term DailyHarvestMapButtonTutorialText{"DailyHarvestMapButtonTutorialText", "Tutorial"};
inline constexpr Term DailyHarvestPopupBonusTutorialText{"DailyHarvestPopupBonusTutorialText", "Tutorial"};
inline constexpr Term DecoStoreBadgeLobbyTutorialText{"DecoStoreBadgeLobbyTutorialText", "Tutorial"};
inline constexpr Term DecoStoreBuyFirstItemTutorial{"DecoStoreBuyFirstItemTutorial", "Tutorial"};
inline constexpr Term DecoStoreScrollTutor{"DecoStoreScrollTutor", "Tutorial"};
inline constexpr Term DiceQuestBoardTutorialText{"DiceQuestBoardTutorialText", "Tutorial"};
inline constexpr Term DiceQuestJackpotKeyTutorialText{"DiceQuestJackpotKeyTutorialText", "Tutorial"};
inline constexpr Term DiceQuestLevelTutorialText{"DiceQuestLevelTutorialText", "Tutorial"};
inline constexpr Term DiceQuestLobbyBadgeTutorialText{"DiceQuestLobbyBadgeTutorialText", "Tutorial"};
inline constexpr Term DoubleHarvestVideoAdTutorialText{"DoubleHarvestVideoAdTutorialText", "Tutorial"};
inline constexpr Term FarmBadgeLobbyTutorialText{"FarmBadgeLobbyTutorialText", "Tutorial"};
inline constexpr Term FarmerPassCollectEnergyText{"FarmerPassCollectEnergyText", "Tutorial"};
inline constexpr Term FarmerPassCompleteMissionsText{"FarmerPassCompleteMissionsText", "Tutorial"};
inline constexpr Term FarmerPassLobbyBadgeTutorialText{"FarmerPassLobbyBadgeTutorialText", "Tutorial"};
inline constexpr Term FarmerPassPremiumGetTicket{"FarmerPassPremiumGetTicket", "Tutorial"};
inline constexpr Term FarmerPassPremiumLobbyBadgeText{"FarmerPassPremiumLobbyBadgeText", "Tutorial"};
inline constexpr Term FarmerPassPremiumMilestoneTutorialText{"FarmerPassPremiumMilestoneTutorialText", "Tutorial"};
inline constexpr Term FarmTutorialFinalPrizeText{"FarmTutorialFinalPrizeText", "Tutorial"};
inline constexpr Term FarmTutorialFirstTaskText{"FarmTutorialFirstTaskText", "Tutorial"};
inline constexpr Term FarmTutorialProgressBarText{"FarmTutorialProgressBarText", "Tutorial"};
inline constexpr Term ForcedUndoTutorialText{"ForcedUndoTutorialText", "Tutorial"};
inline constexpr Term FrogIntroFirstText{"FrogIntroFirstText", "Tutorial"};
inline constexpr Term FrogIntroSecondText{"FrogIntroSecondText", "Tutorial"};
inline constexpr Term GemsFinishLevelTutorialText{"GemsFinishLevelTutorialText", "Tutorial"};
inline constexpr Term GemsInLevelTutorialText{"GemsInLevelTutorialText", "Tutorial"};
inline constexpr Term HallOfFarmsBadgeLobbyTutorialText{"HallOfFarmsBadgeLobbyTutorialText", "Tutorial"};
inline constexpr Term HarvestTutorialText{"HarvestTutorialText", "Tutorial"};
inline constexpr Term HarvestTutorialTitle{"HarvestTutorialTitle", "Tutorial"};
inline constexpr Term InventoryTutorialText{"InventoryTutorialText", "Tutorial"};
inline constexpr Term LadderIntroTutorialText{"LadderIntroTutorialText", "Tutorial"};
inline constexpr Term Level1TutorialText{"Level1TutorialText", "Tutorial"};
inline constexpr Term LevelStartFrozenVideoAdTutorialText{"LevelStartFrozenVideoAdTutorialText", "Tutorial"};
inline constexpr Term LevelStartMode2Play{"LevelStartMode2Play", "Tutorial"};
inline constexpr Term LevelStartMode3Play{"LevelStartMode3Play", "Tutorial"};
inline constexpr Term LevelStartVideoAdTutorialText{"LevelStartVideoAdTutorialText", "Tutorial"};
inline constexpr Term MouseIntroTutorialText{"MouseIntroTutorialText", "Tutorial"};
inline constexpr Term NarrativeBadgeFirstImpressionText{"NarrativeBadgeFirstImpressionText", "Tutorial"};
inline constexpr Term NarrativeMissionsFirstImpressionText{"NarrativeMissionsFirstImpressionText", "Tutorial"};
inline constexpr Term NarrativeMissionsFirstProgressionText{"NarrativeMissionsFirstProgressionText", "Tutorial"};
inline constexpr Term NarrativePuzzleButtonFirstImpressionText{"NarrativePuzzleButtonFirstImpressionText", "Tutorial"};
inline constexpr Term NarrativePuzzleFirstImpressionText{"NarrativePuzzleFirstImpressionText", "Tutorial"};
inline constexpr Term ReflectionCardTutorialText{"ReflectionCardTutorialText", "Tutorial"};
inline constexpr Term RopeIntroFirstText{"RopeIntroFirstText", "Tutorial"};
inline constexpr Term RopeIntroSecondText{"RopeIntroSecondText", "Tutorial"};
inline constexpr Term ZavAndBonesIntroFirstText{"ZavAndBonesIntroFirstText", "Tutorial"};
inline constexpr Term ZavAndBonesIntroSecondText{"ZavAndBonesIntroSecondText", "Tutorial"};
inline constexpr Term ScrollingIntroTutorialText{"ScrollingIntroTutorialText", "Tutorial"};
inline constexpr Term SquirrelCardTutorialText{"SquirrelCardTutorialText", "Tutorial"};
inline constexpr Term StackIntroTutorialText{"StackIntroTutorialText", "Tutorial"};
inline constexpr Term StreakIntroTutorialText{"StreakIntroTutorialText", "Tutorial"};
inline constexpr Term StreakPureIntroTutorialText{"StreakPureIntroTutorialText", "Tutorial"};
inline constexpr Term SurpriseCardTutorialText{"SurpriseCardTutorialText", "Tutorial"};
inline constexpr Term TournamentsLobbyBadgeTutorialText{"TournamentsLobbyBadgeTutorialText", "Tutorial"};
inline constexpr Term TurboHarvestVideoAdTutorialText{"TurboHarvestVideoAdTutorialText", "Tutorial"};
inline constexpr Term TutorialLevel5Help{"TutorialLevel5Help", "Tutorial"};
inline constexpr Term ValueChangerTutorialText{"ValueChangerTutorialText", "Tutorial"};
inline constexpr Term WildIntroTutorialText{"WildIntroTutorialText", "Tutorial"};
inline constexpr Term WildOnStackTutorialText{"WildOnStackTutorialText", "Tutorial"};
}  // namespace Tutorial

namespace WhatsNewPopup {
inline constexpr Term BottomText{"BottomText", "WhatsNewPopup"};
inline constexpr Term FbGiftText{"FbGiftText", "WhatsNewPopup"};
inline constexpr Term NewInfo{"NewInfo", "WhatsNewPopup"};
inline constexpr Term SaGiftText{"SaGiftText", "WhatsNewPopup"};
inline constexpr Term TakeItButton{"TakeItButton", "WhatsNewPopup"};
inline constexpr Term Title{"Title", "WhatsNewPopup"};
}  // namespace WhatsNewPopup

namespace WinStreak {
inline constexpr Term AreYouSureWithCarrotsPopup_TextContainer{"AreYouSureWithCarrotsPopup/TextContainer", "WinStreak"};
inline constexpr Term CarrotTipPermanent_Text{"CarrotTipPermanent/Text", "WinStreak"};
inline constexpr Term CarrotTipTimer_Text{"CarrotTipTimer/Text", "WinStreak"};
inline constexpr Term InfoPopup_Footer_Text{"InfoPopup/Footer/Text", "WinStreak"};
inline constexpr Term InfoPopup_IconBoost_InfoText{"InfoPopup/IconBoost/InfoText", "WinStreak"};
inline constexpr Term InfoPopup_IconBoost_Text{"InfoPopup/IconBoost/Text", "WinStreak"};
inline constexpr Term InfoPopup_IconCollect_InfoText{"InfoPopup/IconCollect/InfoText", "WinStreak"};
inline constexpr Term InfoPopup_IconCollect_Text{"InfoPopup/IconCollect/Text", "WinStreak"};
inline constexpr Term InfoPopup_IconWin_InfoText{"InfoPopup/IconWin/InfoText", "WinStreak"};
inline constexpr Term InfoPopup_IconWin_Text{"InfoPopup/IconWin/Text", "WinStreak"};
inline constexpr Term InfoPopup_InfoIconCarrot_Text{"InfoPopup/InfoIconCarrot/Text", "WinStreak"};
inline constexpr Term InfoPopup_InfoIconStreak_Text{"InfoPopup/InfoIconStreak/Text", "WinStreak"};
inline constexpr Term LevelStartModes_TutorialBubbleCarrots_Text{"LevelStartModes/TutorialBubbleCarrots/Text", "WinStreak"};
inline constexpr Term TipPermanent_Text{"TipPermanent/Text", "WinStreak"};
inline constexpr Term TipPermanent_TitleText{"TipPermanent/TitleText", "WinStreak"};
inline constexpr Term TipTimer_Text{"TipTimer/Text", "WinStreak"};
inline constexpr Term TipTimer_TitleText{"TipTimer/TitleText", "WinStreak"};
inline constexpr Term WinStreakAreYouSureWithCarrotsPopup_CarrotsText{"WinStreakAreYouSureWithCarrotsPopup/CarrotsText", "WinStreak"};
inline constexpr Term WinStreakAreYouSureWithCarrotsPopup_CarrotText{"WinStreakAreYouSureWithCarrotsPopup/CarrotText", "WinStreak"};
inline constexpr Term WinStreakAreYouSureWithCarrotsPopup_Header{"WinStreakAreYouSureWithCarrotsPopup/Header", "WinStreak"};
inline constexpr Term WinStreakMainPopup_Button_Text{"WinStreakMainPopup/Button/Text", "WinStreak"};
inline constexpr Term WinStreakMainPopup_Frame_Text{"WinStreakMainPopup/Frame/Text", "WinStreak"};
inline constexpr Term WinStreakMainPopup_GoldBadge_Text{"WinStreakMainPopup/GoldBadge/Text", "WinStreak"};
inline constexpr Term WinStreakMainPopup_WoodBadge_Text{"WinStreakMainPopup/WoodBadge/Text", "WinStreak"};
inline constexpr Term WinStreakTutorials_AfterFifthWin_HeaderText{"WinStreakTutorials/AfterFifthWin/HeaderText", "WinStreak"};
inline constexpr Term WinStreakTutorials_AfterFifthWin_Text{"WinStreakTutorials/AfterFifthWin/Text", "WinStreak"};
inline constexpr Term WinStreakTutorials_AfterFirstWin_Text{"WinStreakTutorials/AfterFirstWin/Text", "WinStreak"};
inline constexpr Term WinStreakTutorials_CarrotCard_Text{"WinStreakTutorials/CarrotCard/Text", "WinStreak"};
inline constexpr Term WinStreakTutorials_CarrotWin_Text{"WinStreakTutorials/CarrotWin/Text", "WinStreak"};
inline constexpr Term WinStreakTutorials_FirstImpression_BadgeText{"WinStreakTutorials/FirstImpression/BadgeText", "WinStreak"};
inline constexpr Term WinStreakTutorials_PlayfieldMeter_Text{"WinStreakTutorials/PlayfieldMeter/Text", "WinStreak"};
}  // namespace WinStreak

}  // namespace Localization
// clang-format on
}  // namespace Common
