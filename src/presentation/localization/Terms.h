/*
 * Gives code compile-time names for translation keys, so that a mistyped name stops the build.
 * Each constant pairs a key with its table as two pointers to string literals, which live as long
 * as the program, so nothing has to be constructed at start-up. Where a constant is used it
 * converts to LocalizationConstantData, the form LocalizedText::SetTerm takes, and from there on
 * just the two strings count. The identifier and the namespace serve the compiler alone, so key,
 * table, name and namespace have to be kept in step by hand.
 */
#pragma once
#include "presentation/localization/Term.h"

// The texts of the shared windows, one namespace a table; each feature's stand in its own ...Terms.h:
// GetTranslation(Localization::CommonTerms::Common_Ok). The name is the term with "_" for each "/" and blank. The texts
// stand in content/texts.

namespace Common {

// clang-format off
namespace Localization {

namespace CommonTerms {
// LocalizedText's table field starts out as "CommonTerms", so a component that is given no other
// table reads its key from here. Renaming the table means changing the second string of each row
// in this block and that default together.
inline constexpr Term BlackoutMaintenancePopup_Description{"BlackoutMaintenancePopup/Description", "CommonTerms"};
inline constexpr Term BlackoutMaintenancePopup_Relaunch{"BlackoutMaintenancePopup/Relaunch", "CommonTerms"};
inline constexpr Term BlackoutMaintenancePopup_Title{"BlackoutMaintenancePopup/Title", "CommonTerms"};
// The leading Common belongs to the key and not to the table: "Common/AccountSwitch/Body" is one
// whole key within CommonTerms. Dropping it as a repetition of the table name would ask for
// "AccountSwitch/Body", which is a different key.
inline constexpr Term Common_AccountSwitch_Body{"Common/AccountSwitch/Body", "CommonTerms"};
inline constexpr Term Common_AccountSwitch_Title{"Common/AccountSwitch/Title", "CommonTerms"};
inline constexpr Term Common_Activate{"Common/Activate", "CommonTerms"};
inline constexpr Term Common_AddCreditsPopup_Credits{"Common/AddCreditsPopup/Credits", "CommonTerms"};
// Formatting is switched off for these rows, so even a long one stays on a single line and a text
// search for a key finds its name and table with it.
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
// The small l comes from the key, and the name copies it, although the neighbouring rows have a
// capital. Changing the case in the string would make it another key. Rows are sorted by key
// without regard to case, which is why the two spellings stand mixed here.
inline constexpr Term Common_loginFailedPopupDescription{"Common/loginFailedPopupDescription", "CommonTerms"};
inline constexpr Term Common_LoginFailedPopupSupportBtn{"Common/LoginFailedPopupSupportBtn", "CommonTerms"};
inline constexpr Term Common_loginFailedPopupTitle{"Common/loginFailedPopupTitle", "CommonTerms"};
inline constexpr Term Common_No{"Common/No", "CommonTerms"};
// This key and "NoInternetPopup/Text" further down are two entries of the same table. They are
// told apart by the Common prefix alone, so a wording changed under one key stays as it was under
// the other.
inline constexpr Term Common_NoInternetPopup_Text{"Common/NoInternetPopup/Text", "CommonTerms"};
inline constexpr Term Common_NoInternetPopup_Title{"Common/NoInternetPopup/Title", "CommonTerms"};
inline constexpr Term Common_Ok{"Common/Ok", "CommonTerms"};
inline constexpr Term Common_PrivacyNotice{"Common/PrivacyNotice", "CommonTerms"};
inline constexpr Term Common_Purchase_FailedPopup_Body{"Common/Purchase/FailedPopup/Body", "CommonTerms"};
inline constexpr Term Common_Purchase_FailedPopup_Title{"Common/Purchase/FailedPopup/Title", "CommonTerms"};
inline constexpr Term Common_Purchase_FailedPopup_TryAgain{"Common/Purchase/FailedPopup/TryAgain", "CommonTerms"};
inline constexpr Term Common_Purchase_SuccessPopup_Body{"Common/Purchase/SuccessPopup/Body", "CommonTerms"};
inline constexpr Term Common_Purchase_SuccessPopup_Title{"Common/Purchase/SuccessPopup/Title", "CommonTerms"};
// Apple is a part of the key here, and the row stands alone: this prefix has a body but no title
// constant. A window that needs a title has to take it from another key or gain a row and an
// entry.
inline constexpr Term Common_ReLogin_Apple_Body{"Common/ReLogin/Apple/Body", "CommonTerms"};
inline constexpr Term Common_ResponsibleGaming{"Common/ResponsibleGaming", "CommonTerms"};
// A Term has room for a key and a table but not for arguments. Whatever values belong in a text
// have to be supplied by the code that uses the constant, and a choice between this row and the
// next is made there too.
inline constexpr Term Common_RewardsPopup_DoubleHourFormat{"Common/RewardsPopup/DoubleHourFormat", "CommonTerms"};
inline constexpr Term Common_RewardsPopup_IntegerHourFormat{"Common/RewardsPopup/IntegerHourFormat", "CommonTerms"};
inline constexpr Term Common_SelfExcludedPopupDescription{"Common/SelfExcludedPopupDescription", "CommonTerms"};
inline constexpr Term Common_SelfExcludedPopupTitle{"Common/SelfExcludedPopupTitle", "CommonTerms"};
inline constexpr Term Common_TermsOfService{"Common/TermsOfService", "CommonTerms"};
// The short unit forms stop at minutes: days, hours and minutes have a row, seconds have none. A
// countdown that has to show seconds needs a new row here and an entry of the same key in the
// table.
inline constexpr Term Common_Time_DaysShortcut{"Common/Time/DaysShortcut", "CommonTerms"};
inline constexpr Term Common_Time_HoursShortcut{"Common/Time/HoursShortcut", "CommonTerms"};
inline constexpr Term Common_Time_MinutesShortcut{"Common/Time/MinutesShortcut", "CommonTerms"};
// "Common/Uppercase/Collect" is a key in its own right beside "Common/Collect". Nothing here
// derives one from the other, so a new wording has to be entered under both; the same goes for the
// two Ok rows.
inline constexpr Term Common_Uppercase_Collect{"Common/Uppercase/Collect", "CommonTerms"};
inline constexpr Term Common_Uppercase_LetsHarvest{"Common/Uppercase/LetsHarvest", "CommonTerms"};
inline constexpr Term Common_Uppercase_Ok{"Common/Uppercase/Ok", "CommonTerms"};
inline constexpr Term Common_Yes{"Common/Yes", "CommonTerms"};
// The first part of a key does not tell its table. This one begins with Contests but is held in
// CommonTerms, and that is why it stands in this namespace.
inline constexpr Term Contests_DefaultPlayerName{"Contests/DefaultPlayerName", "CommonTerms"};
// This name and the next differ by case alone, and so do their keys. C++ keeps them apart as two
// constants, so a slip of the shift key still compiles and picks the other entry.
inline constexpr Term CREDITS{"CREDITS", "CommonTerms"};
inline constexpr Term Credits{"Credits", "CommonTerms"};
inline constexpr Term DeleteUserConfirmationPopup_Delete{"DeleteUserConfirmationPopup/Delete", "CommonTerms"};
inline constexpr Term DeleteUserConfirmationPopup_Description{"DeleteUserConfirmationPopup/Description", "CommonTerms"};
inline constexpr Term DeleteUserConfirmationPopup_Keep{"DeleteUserConfirmationPopup/Keep", "CommonTerms"};
inline constexpr Term DeleteUserConfirmationPopup_Title{"DeleteUserConfirmationPopup/Title", "CommonTerms"};
inline constexpr Term DownloadPopup_Downloading{"DownloadPopup/Downloading", "CommonTerms"};
inline constexpr Term ExitGame_Description{"ExitGame/Description", "CommonTerms"};
inline constexpr Term ExitGame_Title{"ExitGame/Title", "CommonTerms"};
// The key holds a blank, "FinishLevel/End Game", and the name turns it into "_" just as it does
// the slash. Working back from the name alone could give "FinishLevel/End/Game", so copy keys from
// the string and not from the identifier.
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
// Map is a key prefix here, not the table: the row reads from CommonTerms, while
// "ConsentPopup/NextBtn" is held in the table Map. Moving this row to the namespace Map would also
// need the entry moved and the second string changed.
inline constexpr Term Map_ConsentPopup_InfoText{"Map/ConsentPopup/InfoText", "CommonTerms"};
inline constexpr Term Map_PreparationConsentPopup_InfoText{"Map/PreparationConsentPopup/InfoText", "CommonTerms"};
inline constexpr Term MenuPopup_QuitApp{"MenuPopup/QuitApp", "CommonTerms"};
inline constexpr Term MenuPopup_QuitLevel{"MenuPopup/QuitLevel", "CommonTerms"};
inline constexpr Term MenuPopup_Settings{"MenuPopup/Settings", "CommonTerms"};
inline constexpr Term MenuPopup_Shop{"MenuPopup/Shop", "CommonTerms"};
inline constexpr Term MultipleTabsPopup_Desription{"MultipleTabsPopup/Desription", "CommonTerms"};
inline constexpr Term MultipleTabsPopup_Title{"MultipleTabsPopup/Title", "CommonTerms"};
inline constexpr Term NoInternetPopup_Text{"NoInternetPopup/Text", "CommonTerms"};
// Keys beginning with PlayMorePopup are split between two tables. InfoText, TitleText and the two
// button texts are in CommonTerms, while "PlayMorePopup/Text" is in Map, so the prefix alone is
// not enough to find a text.
inline constexpr Term PlayMorePopup_InfoText{"PlayMorePopup/InfoText", "CommonTerms"};
inline constexpr Term PlayMorePopup_MissOutBtn_BtnText{"PlayMorePopup/MissOutBtn/BtnText", "CommonTerms"};
inline constexpr Term PlayMorePopup_TitleText{"PlayMorePopup/TitleText", "CommonTerms"};
inline constexpr Term PlayMorePopup_WatchAdBtn_BtnText{"PlayMorePopup/WatchAdBtn/BtnText", "CommonTerms"};
// Nothing here picks between the four StoreIsNotAvailablePopup texts. The constants are fixed at
// compile time, so the choice belongs to the calling code, and a further store needs a row here as
// well as a branch there.
inline constexpr Term StoreIsNotAvailablePopup_AndroidAmazonStoreText{"StoreIsNotAvailablePopup/AndroidAmazonStoreText", "CommonTerms"};
inline constexpr Term StoreIsNotAvailablePopup_AndroidGoogleStoreText{"StoreIsNotAvailablePopup/AndroidGoogleStoreText", "CommonTerms"};
inline constexpr Term StoreIsNotAvailablePopup_DefaultText{"StoreIsNotAvailablePopup/DefaultText", "CommonTerms"};
inline constexpr Term StoreIsNotAvailablePopup_IOSText{"StoreIsNotAvailablePopup/IOSText", "CommonTerms"};
inline constexpr Term SupportServiceRestorePopup_CollectButtonContent{"SupportServiceRestorePopup/CollectButtonContent", "CommonTerms"};
inline constexpr Term SupportServiceRestorePopup_DefaultProgressMessage{"SupportServiceRestorePopup/DefaultProgressMessage", "CommonTerms"};
inline constexpr Term SupportServiceRestorePopup_OkButtonContent{"SupportServiceRestorePopup/OkButtonContent", "CommonTerms"};
}  // namespace CommonTerms

namespace DynamicStore {
// The doubled word in DynamicStore::DynamicStore_Title is no slip: the namespace stands for the
// table, and the key itself begins with "DynamicStore/" once more.
inline constexpr Term DynamicStore_AfterPurchasePopup_Button{"DynamicStore/AfterPurchasePopup/Button", "DynamicStore"};
inline constexpr Term DynamicStore_AfterPurchasePopup_Text{"DynamicStore/AfterPurchasePopup/Text", "DynamicStore"};
inline constexpr Term DynamicStore_AfterPurchasePopup_Title{"DynamicStore/AfterPurchasePopup/Title", "DynamicStore"};
inline constexpr Term DynamicStore_Title{"DynamicStore/Title", "DynamicStore"};
// Keys under "Payments/" are held in the table DynamicStore, and the namespace follows the table,
// not the prefix. Writing "Payments" as the second string would send the lookup to a table of that
// name.
inline constexpr Term Payments_ProductIsNotPurchasable_Body{"Payments/ProductIsNotPurchasable/Body", "DynamicStore"};
inline constexpr Term Payments_ProductIsNotPurchasable_Title{"Payments/ProductIsNotPurchasable/Title", "DynamicStore"};
// The Payments rows come in pairs of Body and Title. Both are plain Terms, so the compiler accepts
// the body of one outcome beside the title of another; take the two from the same prefix and add
// new outcomes as a pair.
inline constexpr Term Payments_PurchaseCancelled_Body{"Payments/PurchaseCancelled/Body", "DynamicStore"};
inline constexpr Term Payments_PurchaseCancelled_Title{"Payments/PurchaseCancelled/Title", "DynamicStore"};
// Three prefixes begin with PurchaseFailed and differ in their tails, and there is no general
// PurchaseFailed row to fall back on in this table. The caller has to know which outcome it has
// before it picks a text. CommonTerms holds a further set under "Common/Purchase/FailedPopup".
inline constexpr Term Payments_PurchaseFailedContactSupport_Body{"Payments/PurchaseFailedContactSupport/Body", "DynamicStore"};
inline constexpr Term Payments_PurchaseFailedContactSupport_Title{"Payments/PurchaseFailedContactSupport/Title", "DynamicStore"};
inline constexpr Term Payments_PurchaseFailedNotCharged_Body{"Payments/PurchaseFailedNotCharged/Body", "DynamicStore"};
inline constexpr Term Payments_PurchaseFailedNotCharged_Title{"Payments/PurchaseFailedNotCharged/Title", "DynamicStore"};
inline constexpr Term Payments_PurchaseFailedRecovery_Body{"Payments/PurchaseFailedRecovery/Body", "DynamicStore"};
inline constexpr Term Payments_PurchaseFailedRecovery_Title{"Payments/PurchaseFailedRecovery/Title", "DynamicStore"};
}  // namespace DynamicStore

namespace Farm {
// Three keys end in Ended: this one, "FarmBadge/Timer/Ended" below and "Common/Badge/Ended" in
// CommonTerms. They are separate entries, so a badge has to use the one with its own prefix for a
// change of wording to reach it.
inline constexpr Term BigPrizeBadge_Ended{"BigPrizeBadge/Ended", "Farm"};
inline constexpr Term Clouds_Loading{"Clouds/Loading", "Farm"};
inline constexpr Term FarmBadge_Timer_Days{"FarmBadge/Timer/Days", "Farm"};
inline constexpr Term FarmBadge_Timer_Ended{"FarmBadge/Timer/Ended", "Farm"};
inline constexpr Term FarmBadge_Timer_Loading{"FarmBadge/Timer/Loading", "Farm"};
inline constexpr Term FarmBadge_Timer_Retry{"FarmBadge/Timer/Retry", "Farm"};
inline constexpr Term FarmBonusBadge_Title{"FarmBonusBadge/Title", "Farm"};
inline constexpr Term FarmInfoPopup_Footer{"FarmInfoPopup/Footer", "Farm"};
inline constexpr Term FarmInfoPopup_GoPlay{"FarmInfoPopup/GoPlay", "Farm"};
// The icon number is a part of the key, and the endings differ: Icon1 has Info and Play, Icon2
// Collect and Info, Icon3 Build and Info. Code that goes through the icons by index therefore
// needs its own array of Terms and cannot put these names together.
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
// This text and "IntroPopup/FinalChapterCounter" are separate entries. A constant knows nothing of
// the chapter at hand, so the code that shows the counter has to decide whether it is at the last
// one.
inline constexpr Term IntroPopup_ChapterCounter{"IntroPopup/ChapterCounter", "Farm"};
inline constexpr Term IntroPopup_Complete{"IntroPopup/Complete", "Farm"};
inline constexpr Term IntroPopup_FinalChapterCounter{"IntroPopup/FinalChapterCounter", "Farm"};
inline constexpr Term IntroPopup_GoBuild{"IntroPopup/GoBuild", "Farm"};
// The farm has its own NoConnectionPopup texts, apart from the two NoInternetPopup sets in
// CommonTerms. An edit to the general wording does not reach these three rows.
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
// The inner FarmBonusBadge does not point to "FarmBonusBadge/Title" above. A key is one whole
// string without inheritance between its parts, so the same badge title under RecompletionPopup is
// an entry of its own.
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

namespace Map {
// This namespace is for the table named plainly "Map". Crop names of single maps are elsewhere:
// MapCrops::GetCropNameStruct builds the table from the map's number, such as "Map2_Crops" for 2,
// so they cannot be constants here.
inline constexpr Term AreYouSureDownloadPopup_Text{"AreYouSureDownloadPopup/Text", "Map"};
inline constexpr Term AreYouSureDownloadPopup_Title{"AreYouSureDownloadPopup/Title", "Map"};
inline constexpr Term ConsentPopup_NextBtn{"ConsentPopup/NextBtn", "Map"};
inline constexpr Term CropUnlockPopup_ButtonOk{"CropUnlockPopup/ButtonOk", "Map"};
inline constexpr Term CropUnlockPopup_Title{"CropUnlockPopup/Title", "Map"};
inline constexpr Term DownloadErrorMessage_Attention{"DownloadErrorMessage/Attention", "Map"};
inline constexpr Term DownloadErrorMessage_DownloadFailedText{"DownloadErrorMessage/DownloadFailedText", "Map"};
inline constexpr Term DownloadErrorMessage_DownloadFailedTitle{"DownloadErrorMessage/DownloadFailedTitle", "Map"};
// The texts under DownloadPopup are divided: "DownloadPopup/Downloading" is in CommonTerms and the
// progress bar's is here. Both tables have to hold their entry in a language for the two texts to
// be found.
inline constexpr Term DownloadPopup_ProgressBar{"DownloadPopup/ProgressBar", "Map"};
inline constexpr Term FacebookBtn_CREDITS{"FacebookBtn/CREDITS", "Map"};
inline constexpr Term HarvestArea_HarvestNow{"HarvestArea/HarvestNow", "Map"};
inline constexpr Term HarvestArea_NextHarvest{"HarvestArea/NextHarvest", "Map"};
// Three similar prefixes follow one another, HarvestBonus, HarvestBonusPopup and
// HarvestDailyBonusPopup, and none stands in for another. Even the endings vary, with CropUnlocked
// here but CropsUnlocked under the daily popup.
inline constexpr Term HarvestBonus_Bonus{"HarvestBonus/Bonus", "Map"};
inline constexpr Term HarvestBonus_Collect{"HarvestBonus/Collect", "Map"};
inline constexpr Term HarvestBonus_CropUnlocked{"HarvestBonus/CropUnlocked", "Map"};
inline constexpr Term HarvestBonus_Total{"HarvestBonus/Total", "Map"};
inline constexpr Term HarvestBonusPopup_TurboHarvest{"HarvestBonusPopup/TurboHarvest", "Map"};
// Left and Right are two entries, and a Term names one, so showing both sides takes two lookups.
// Each is awaited on its own when it goes through LocalizedText, and the two texts may appear at
// different moments.
inline constexpr Term HarvestBonusPopup_TurboHintTextLeft{"HarvestBonusPopup/TurboHintTextLeft", "Map"};
inline constexpr Term HarvestBonusPopup_TurboHintTextRight{"HarvestBonusPopup/TurboHintTextRight", "Map"};
inline constexpr Term HarvestBonusPopup_X2Harvest{"HarvestBonusPopup/X2Harvest", "Map"};
// The daily popup has a row with the same ending, "HarvestDailyBonusPopup/X2HarvestHint". Changing
// this hint leaves that one as it is.
inline constexpr Term HarvestBonusPopup_X2HarvestHint{"HarvestBonusPopup/X2HarvestHint", "Map"};
inline constexpr Term HarvestDailyBonusAnimation_FarmBonusText{"HarvestDailyBonusAnimation/FarmBonusText", "Map"};
inline constexpr Term HarvestDailyBonusPopup_AvailableText{"HarvestDailyBonusPopup/AvailableText", "Map"};
inline constexpr Term HarvestDailyBonusPopup_CropsUnlocked{"HarvestDailyBonusPopup/CropsUnlocked", "Map"};
inline constexpr Term HarvestDailyBonusPopup_FarmBonus{"HarvestDailyBonusPopup/FarmBonus", "Map"};
inline constexpr Term HarvestDailyBonusPopup_TotalBonus{"HarvestDailyBonusPopup/TotalBonus", "Map"};
inline constexpr Term HarvestDailyBonusPopup_X2HarvestHint{"HarvestDailyBonusPopup/X2HarvestHint", "Map"};
// The singular and the plural are two keys, and neither carries a number. Code that knows the
// count has to choose between them, and a language with more than two plural forms gets no further
// help from this pair.
inline constexpr Term NextCrop{"NextCrop", "Map"};
inline constexpr Term NextCrops{"NextCrops", "Map"};
inline constexpr Term PlayMorePopup_Text{"PlayMorePopup/Text", "Map"};
inline constexpr Term Popups_GiftCouponPopup_DefaultText{"Popups/GiftCouponPopup/DefaultText", "Map"};
inline constexpr Term Popups_LevelStartCommon_OnHold{"Popups/LevelStartCommon/OnHold", "Map"};
// The numbers in these names start at 1, not 0. Code with an index from 0 to 2 has to add one:
// index 0 goes with StatusText1 and index 2 with StatusText3.
inline constexpr Term Popups_LevelStartModsPopup_ElementsContainerMods_StatusText1{"Popups/LevelStartModsPopup/ElementsContainerMods/StatusText1", "Map"};
inline constexpr Term Popups_LevelStartModsPopup_ElementsContainerMods_StatusText2{"Popups/LevelStartModsPopup/ElementsContainerMods/StatusText2", "Map"};
inline constexpr Term Popups_LevelStartModsPopup_ElementsContainerMods_StatusText3{"Popups/LevelStartModsPopup/ElementsContainerMods/StatusText3", "Map"};
inline constexpr Term Popups_LevelStartModsPopup_ElementsContainerMods_TutorialBubbleText{"Popups/LevelStartModsPopup/ElementsContainerMods/TutorialBubbleText", "Map"};
inline constexpr Term Popups_LevelStartModsPopup_InfoModsPopup_Footer{"Popups/LevelStartModsPopup/InfoModsPopup/Footer", "Map"};
inline constexpr Term Popups_LevelStartModsPopup_InfoModsPopup_FooterModes2{"Popups/LevelStartModsPopup/InfoModsPopup/FooterModes2", "Map"};
// IconText and LabelText both run from 1 to 3. A fourth item would need a row in each set and two
// entries in the table, or one of its two texts would have no key.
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
// Underscores can also belong to the key. Only the first two in this name stand for slashes; those
// within popup_map_complete_downloaded are in the string itself, so replacing each "_" by "/"
// would not give the key back.
inline constexpr Term Popups_MapCompletedPopup_popup_map_complete_downloaded{"Popups/MapCompletedPopup/popup_map_complete_downloaded", "Map"};
inline constexpr Term Popups_MapCompletedPopup_popup_map_complete_info1{"Popups/MapCompletedPopup/popup_map_complete_info1", "Map"};
inline constexpr Term Popups_MapCompletedPopup_popup_map_complete_needs_download{"Popups/MapCompletedPopup/popup_map_complete_needs_download", "Map"};
inline constexpr Term Popups_PlayerInventoryPopup_Boosters{"Popups/PlayerInventoryPopup/Boosters", "Map"};
inline constexpr Term Popups_PlayerInventoryPopup_GoldenGlade{"Popups/PlayerInventoryPopup/GoldenGlade", "Map"};
inline constexpr Term Popups_PlayerInventoryPopup_PowerUps{"Popups/PlayerInventoryPopup/PowerUps", "Map"};
// This is one fixed key in the table Map. The text for a particular rank comes from
// Rank::GetLocalizationData, which takes the rank's name as the key and "Rank" as the table;
// VipRank does the same with the table "VipRank".
inline constexpr Term Popups_PlayerInventoryPopup_Rank{"Popups/PlayerInventoryPopup/Rank", "Map"};
inline constexpr Term Popups_PlayerInventoryPopup_Vip{"Popups/PlayerInventoryPopup/Vip", "Map"};
inline constexpr Term Popups_PlayerInventoryPopup_You{"Popups/PlayerInventoryPopup/You", "Map"};
inline constexpr Term PreviousCrops{"PreviousCrops", "Map"};
inline constexpr Term WelcomePopup_PlayBtn{"WelcomePopup/PlayBtn", "Map"};
}  // namespace Map

namespace Playfield {
// BombPopup and CodeBreakerPopup have the same three endings, Description, EndGame and Title. Code
// shared by the two popups can be handed three Terms and need not know which popup it serves.
inline constexpr Term BombPopup_Description{"BombPopup/Description", "Playfield"};
inline constexpr Term BombPopup_EndGame{"BombPopup/EndGame", "Playfield"};
inline constexpr Term BombPopup_Title{"BombPopup/Title", "Playfield"};
inline constexpr Term CodeBreakerPopup_Description{"CodeBreakerPopup/Description", "Playfield"};
inline constexpr Term CodeBreakerPopup_EndGame{"CodeBreakerPopup/EndGame", "Playfield"};
inline constexpr Term CodeBreakerPopup_Title{"CodeBreakerPopup/Title", "Playfield"};
// A key without a slash belongs to no popup. This one exists beside the EndGame of BombPopup and
// of CodeBreakerPopup, and CommonTerms has "FinishLevel/End Game" with a blank, so four entries
// need attention when the wording changes.
inline constexpr Term EndGame{"EndGame", "Playfield"};
// The spelling is BonesBonus under this popup but BoneBonus under LevelEndPopups below. Each has
// to agree with its own entry, so carrying the ending from one prefix to the other gives a key of
// a different name.
inline constexpr Term MenuPlayfieldPopup_BonesBonus{"MenuPlayfieldPopup/BonesBonus", "Playfield"};
inline constexpr Term MenuPlayfieldPopup_Description{"MenuPlayfieldPopup/Description", "Playfield"};
inline constexpr Term MenuPlayfieldPopup_Play{"MenuPlayfieldPopup/Play", "Playfield"};
inline constexpr Term MenuPlayfieldPopup_Quit{"MenuPlayfieldPopup/Quit", "Playfield"};
inline constexpr Term MenuPlayfieldPopup_Title{"MenuPlayfieldPopup/Title", "Playfield"};
// LevelEndLoosePopup and LevelEndPopups, the second with a final s, are two prefixes. Title and
// Retry are found under the first, and the credits, gems and bonus texts under the second.
inline constexpr Term Popups_LevelEndLoosePopup_BtnToMap{"Popups/LevelEndLoosePopup/BtnToMap", "Playfield"};
inline constexpr Term Popups_LevelEndLoosePopup_Retry{"Popups/LevelEndLoosePopup/Retry", "Playfield"};
inline constexpr Term Popups_LevelEndLoosePopup_SubTitle{"Popups/LevelEndLoosePopup/SubTitle", "Playfield"};
inline constexpr Term Popups_LevelEndLoosePopup_Title{"Popups/LevelEndLoosePopup/Title", "Playfield"};
inline constexpr Term Popups_LevelEndPopups_BoneBonus{"Popups/LevelEndPopups/BoneBonus", "Playfield"};
inline constexpr Term Popups_LevelEndPopups_Credits{"Popups/LevelEndPopups/Credits", "Playfield"};
inline constexpr Term Popups_LevelEndPopups_CreditsCollected{"Popups/LevelEndPopups/CreditsCollected", "Playfield"};
inline constexpr Term Popups_LevelEndPopups_Gems{"Popups/LevelEndPopups/Gems", "Playfield"};
inline constexpr Term Popups_LevelEndPopups_LevelCleared{"Popups/LevelEndPopups/LevelCleared", "Playfield"};
// YouWon is a whole key as well as the beginning of the next one. Keys are separate strings, so
// the farm's text is not a variant that is found through this row; the caller has to name it.
inline constexpr Term Popups_LevelEndPopups_YouWon{"Popups/LevelEndPopups/YouWon", "Playfield"};
inline constexpr Term Popups_LevelEndPopups_YouWonFarm{"Popups/LevelEndPopups/YouWonFarm", "Playfield"};
// The key is "STREAK BONUS" with a blank and in capitals, and the name follows it with "_". The
// two StreakPopup rows below are separate entries with ordinary keys.
inline constexpr Term STREAK_BONUS{"STREAK BONUS", "Playfield"};
inline constexpr Term StreakPopup_Text{"StreakPopup/Text", "Playfield"};
inline constexpr Term StreakPopup_Title{"StreakPopup/Title", "Playfield"};
}  // namespace Playfield

namespace SettingsPopup {
inline constexpr Term AppleConnect_AlreadyConnected{"AppleConnect/AlreadyConnected", "SettingsPopup"};
inline constexpr Term AppleConnect_ApplePlayerData{"AppleConnect/ApplePlayerData", "SettingsPopup"};
inline constexpr Term AppleConnect_CloudPlayerData{"AppleConnect/CloudPlayerData", "SettingsPopup"};
inline constexpr Term AppleConnect_ConnectedText{"AppleConnect/ConnectedText", "SettingsPopup"};
inline constexpr Term AppleConnect_DevicePlayerData{"AppleConnect/DevicePlayerData", "SettingsPopup"};
inline constexpr Term AppleConnect_LoggedIn{"AppleConnect/LoggedIn", "SettingsPopup"};
inline constexpr Term AppleConnect_LoggedOut{"AppleConnect/LoggedOut", "SettingsPopup"};
inline constexpr Term AppleConnect_LogOutBtn{"AppleConnect/LogOutBtn", "SettingsPopup"};
// NoInternet and NoInternetText are two keys of the same prefix. Both names are valid Terms, so
// mixing them up compiles and shows the other text.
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
// The two services do not share their endings: this is LogOutButton but Apple has LogOutBtn, and
// SyncButton stands against SyncBtn. Swapping the prefix in a key at run time would therefore not
// lead from one service's text to the other's.
inline constexpr Term FacebookConnect_LogOutButton{"FacebookConnect/LogOutButton", "SettingsPopup"};
inline constexpr Term FacebookConnect_NewSighInOnly{"FacebookConnect/NewSighInOnly", "SettingsPopup"};
inline constexpr Term FacebookConnect_PlusInviteFriends{"FacebookConnect/PlusInviteFriends", "SettingsPopup"};
inline constexpr Term FacebookConnect_SyncButton{"FacebookConnect/SyncButton", "SettingsPopup"};
// ThousandCredits, ThousandCreditsPostfix and ThousandCreditsValue are three separate entries.
// Code that sets a line from several of them has to fetch each and fix their order itself, since
// no row joins them.
inline constexpr Term FacebookConnect_ThousandCredits{"FacebookConnect/ThousandCredits", "SettingsPopup"};
inline constexpr Term FacebookConnect_ThousandCreditsPostfix{"FacebookConnect/ThousandCreditsPostfix", "SettingsPopup"};
inline constexpr Term FacebookConnect_ThousandCreditsValue{"FacebookConnect/ThousandCreditsValue", "SettingsPopup"};
// FacebookReconnect is a prefix apart from FacebookConnect, so a search for the longer
// "FacebookConnect/" does not turn this row up.
inline constexpr Term FacebookReconnect_ReconnectText{"FacebookReconnect/ReconnectText", "SettingsPopup"};
// "GameRules" is a complete key and also the first part of the next one. That is no conflict,
// because a key is compared as a whole string and its slashes build no tree in these constants.
inline constexpr Term GameRules{"GameRules", "SettingsPopup"};
inline constexpr Term GameRules_GameRulesText{"GameRules/GameRulesText", "SettingsPopup"};
inline constexpr Term Music{"Music", "SettingsPopup"};
inline constexpr Term Notifications{"Notifications", "SettingsPopup"};
// Off and On are two entries, so a switch has to set the other Term when its state changes;
// showing a state is the caller's choice and not a property of the row.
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
// The keys of this table have no slashes, so name and key are the same word. That makes for very
// general names such as Info and Title, which are best written with their namespace in front to
// show the table they come from.
inline constexpr Term AppleBackup{"AppleBackup", "SyncPopup"};
inline constexpr Term AppleBtn{"AppleBtn", "SyncPopup"};
inline constexpr Term BenefitPoints{"BenefitPoints", "SyncPopup"};
inline constexpr Term CloudBackup{"CloudBackup", "SyncPopup"};
inline constexpr Term CloudBtn{"CloudBtn", "SyncPopup"};
inline constexpr Term CloudSettings{"CloudSettings", "SyncPopup"};
// CommonTerms has a constant of the same name and the same key, "Credits". The table string alone
// separates the two entries, and code that has using directives for both namespaces cannot write
// plain Credits, because the name is then ambiguous.
inline constexpr Term Credits{"Credits", "SyncPopup"};
inline constexpr Term DeviceBtn{"DeviceBtn", "SyncPopup"};
inline constexpr Term DeviceSettings{"DeviceSettings", "SyncPopup"};
inline constexpr Term Glades{"Glades", "SyncPopup"};
inline constexpr Term Info{"Info", "SyncPopup"};
inline constexpr Term Levels{"Levels", "SyncPopup"};
inline constexpr Term MastersLeague{"MastersLeague", "SyncPopup"};
inline constexpr Term ThisDevice{"ThisDevice", "SyncPopup"};
inline constexpr Term Title{"Title", "SyncPopup"};
// "Popups/PlayerInventoryPopup/Vip" in the table Map is another entry, so a changed wording has to
// be made in both tables if the two are to stay alike.
inline constexpr Term Vip{"Vip", "SyncPopup"};
}  // namespace SyncPopup

}  // namespace Localization
// clang-format on
}  // namespace Common
