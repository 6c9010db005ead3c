/*
 * Maps tutorial progress to JSON in two shapes, the current one and the legacy one. The current
 * tree starts at TutorialFlags and reaches the farm flags, then the daily harvest flags, and on
 * another branch the deco flags. The legacy tree starts at MyFarmProgressLegacy and keeps farm and
 * deco flags in types of its own. Several keys appear in both shapes, so the type being described
 * decides where a key belongs. No values are copied between the shapes here.
 */
#include "common/player/records/TutorialRecords.h"

namespace Common {

// These four keys are also found in FarmTutorialFlagsLegacy, where they sit directly among the
// farm flags; here they form an object of their own.
void DailyHarvestTutorialFlags::Describe(Fields<DailyHarvestTutorialFlags>& f) {
  f("DailyHarvestPopupComplete", &DailyHarvestTutorialFlags::DailyHarvestPopupComplete);
  f("DailyHarvestIntroPopupComplete", &DailyHarvestTutorialFlags::DailyHarvestIntroPopupComplete);
  f("DailyHarvestGiftBoxPopupComplete", &DailyHarvestTutorialFlags::DailyHarvestGiftBoxPopupComplete);
  f("DailyHarvestButtonComplete", &DailyHarvestTutorialFlags::DailyHarvestButtonComplete);
}
void FarmTutorialFlags::Describe(Fields<FarmTutorialFlags>& f) {
  // Spelled with a capital S, whereas MyFarmProgressLegacy stores its season under "seasonId". The
  // two keys are not interchangeable if matching is by exact text.
  f("SeasonId", &FarmTutorialFlags::SeasonId);
  // Adds one level of nesting: a harvest flag is found under "DailyHarvest", then under its own
  // key, such as "DailyHarvestButtonComplete".
  f("DailyHarvest", &FarmTutorialFlags::DailyHarvest, Write::NotNull);
  f("GemsInLevelComplete", &FarmTutorialFlags::GemsInLevelComplete);
  f("FirstTaskComplete", &FarmTutorialFlags::FirstTaskComplete);
  f("IntroPopupComplete", &FarmTutorialFlags::IntroPopupComplete);
  f("ProgressBarComplete", &FarmTutorialFlags::ProgressBarComplete);
  f("MeetTheGemsComplete", &FarmTutorialFlags::MeetTheGemsComplete);
  f("SecondTaskComplete", &FarmTutorialFlags::SecondTaskComplete);
  f("ThirdTaskComplete", &FarmTutorialFlags::ThirdTaskComplete);
  f("OutOfGemsComplete", &FarmTutorialFlags::OutOfGemsComplete);
  // The legacy record calls its counterpart "FarmLobbyBadgeComplete"; naming and big prize differ
  // by the same "Farm" prefix.
  f("LobbyBadgeComplete", &FarmTutorialFlags::LobbyBadgeComplete);
  f("IntroduceGemsComplete", &FarmTutorialFlags::IntroduceGemsComplete);
  f("NamingComplete", &FarmTutorialFlags::NamingComplete);
  f("BigPrizeComplete", &FarmTutorialFlags::BigPrizeComplete);
}
// The keys end in "Complete" for the first three flags and in "Completed" for the other four. A
// wrong ending in the string still compiles, while a wrong member name does not, so copy the keys
// exactly.
void DecoCollectionTutorialFlags::Describe(Fields<DecoCollectionTutorialFlags>& f) {
  f("DecoBarPart1Complete", &DecoCollectionTutorialFlags::DecoBarPart1Complete);
  f("DecoBarPart2Complete", &DecoCollectionTutorialFlags::DecoBarPart2Complete);
  f("DecoStoreLobbyBadgeComplete", &DecoCollectionTutorialFlags::DecoStoreLobbyBadgeComplete);
  f("DecoStorePopup1Completed", &DecoCollectionTutorialFlags::DecoStorePopup1Completed);
  f("DecoStoreStarterKitCompleted", &DecoCollectionTutorialFlags::DecoStoreStarterKitCompleted);
  f("DecoStorePopup2Completed", &DecoCollectionTutorialFlags::DecoStorePopup2Completed);
  f("DecoStoreInfoPopupCompleted", &DecoCollectionTutorialFlags::DecoStoreInfoPopupCompleted);
}
// Each key here equals its member name. That is a habit of this list and not something the
// compiler checks, so a new flag needs its member in the header and a matching line here.
void TutorialFlags::Describe(Fields<TutorialFlags>& f) {
  // Farm and deco progress are objects of their own, so their flags don't share a level with the
  // many flags below.
  f("Farm", &TutorialFlags::Farm, Write::NotNull);
  f("DecoCollection", &TutorialFlags::DecoCollection, Write::NotNull);
  f("TutorialMainPiggyShown", &TutorialFlags::TutorialMainPiggyShown);
  f("TutorialMaxedoutPiggyShown", &TutorialFlags::TutorialMaxedoutPiggyShown);
  f("TutorialNotAGoodDealPiggyShown", &TutorialFlags::TutorialNotAGoodDealPiggyShown);
  f("TutorialFirstTimePiggyShown", &TutorialFlags::TutorialFirstTimePiggyShown);
  f("TutorialFreemiumPiggyShown", &TutorialFlags::TutorialFreemiumPiggyShown);
  f("TutorialVideoAdHarvestShown", &TutorialFlags::TutorialVideoAdHarvestShown);
  // A flag separate from the one above, told apart by the trailing 2 alone; setting one does not
  // set the other.
  f("TutorialVideoAdHarvestShown2", &TutorialFlags::TutorialVideoAdHarvestShown2);
  f("TutorialVideoAdLevelStartShown", &TutorialFlags::TutorialVideoAdLevelStartShown);
  f("TutorialVideoAdCropMasterShown", &TutorialFlags::TutorialVideoAdCropMasterShown);
  // The frozen, V2 and V3 level start hints have a flag each beside the plain one, so having seen
  // one variant says nothing about the others.
  f("TutorialVideoAdLevelStartFrozenShown", &TutorialFlags::TutorialVideoAdLevelStartFrozenShown);
  f("TutorialVideoAdLevelStartV2Shown", &TutorialFlags::TutorialVideoAdLevelStartV2Shown);
  f("TutorialVideoAdLevelStartV3Shown", &TutorialFlags::TutorialVideoAdLevelStartV3Shown);
  f("TutorialVideoAdStorePlacementShown", &TutorialFlags::TutorialVideoAdStorePlacementShown);
  // Mode 2 and mode 3 have separate flags for free rounds, info and reset, six in all, with no
  // combined one.
  f("TutorialFreeRoundsMode2Complete", &TutorialFlags::TutorialFreeRoundsMode2Complete);
  f("TutorialFreeRoundsMode3Complete", &TutorialFlags::TutorialFreeRoundsMode3Complete);
  f("TutorialMode2InfoComplete", &TutorialFlags::TutorialMode2InfoComplete);
  f("TutorialMode3InfoComplete", &TutorialFlags::TutorialMode3InfoComplete);
  f("TutorialMode2ResetComplete", &TutorialFlags::TutorialMode2ResetComplete);
  f("TutorialMode3ResetComplete", &TutorialFlags::TutorialMode3ResetComplete);
  // An integer among flags: the header declares it as std::int32_t, starting at 0.
  f("TutorialGameModeVersion", &TutorialFlags::TutorialGameModeVersion);
  f("TutorialPowerUpRemoveCodeBreakerShown", &TutorialFlags::TutorialPowerUpRemoveCodeBreakerShown);
  f("TutorialPowerUpRemoveSuicideShown", &TutorialFlags::TutorialPowerUpRemoveSuicideShown);
  f("TutorialPowerUpRemoveValueChangerShown", &TutorialFlags::TutorialPowerUpRemoveValueChangerShown);
  f("TutorialWinStreakFirstImpressionShown", &TutorialFlags::TutorialWinStreakFirstImpressionShown);
  f("TutorialWinStreakAfterFirstWinShown", &TutorialFlags::TutorialWinStreakAfterFirstWinShown);
  f("TutorialWinStreakAfterCarrotWinShown", &TutorialFlags::TutorialWinStreakAfterCarrotWinShown);
  f("TutorialWinStreakAfterFifthWinShown", &TutorialFlags::TutorialWinStreakAfterFifthWinShown);
  // The two level flags lack the "Shown" ending that the other win streak keys have.
  f("TutorialWinStreakLevel1", &TutorialFlags::TutorialWinStreakLevel1);
  f("TutorialWinStreakLevel2", &TutorialFlags::TutorialWinStreakLevel2);
  f("TutorialWinStreakCarrotCardShown", &TutorialFlags::TutorialWinStreakCarrotCardShown);
  f("TutorialWinStreakMeterShown", &TutorialFlags::TutorialWinStreakMeterShown);
  // Kept apart from TutorialFreeRoundsMode2Complete above; the "LevelStart" keys have their own
  // members and are not aliases of the "Tutorial" ones.
  f("LevelStartFreeRoundsMode2", &TutorialFlags::LevelStartFreeRoundsMode2);
  f("LevelStartFreeRoundsMode3", &TutorialFlags::LevelStartFreeRoundsMode3);
  f("LevelStartMode2Info", &TutorialFlags::LevelStartMode2Info);
  f("LevelStartMode3Info", &TutorialFlags::LevelStartMode3Info);
  // The one map in this record, and with the two Refs at the top the only fields here that take
  // Write::NotNull.
  f("PowerUpsInitialStock", &TutorialFlags::PowerUpsInitialStock, Write::NotNull);
  // The name suggests a number, but the member is a bool, unlike TutorialGameModeVersion.
  f("LevelStartTutorialVersion", &TutorialFlags::LevelStartTutorialVersion);
  f("TutorialFarmerPassPopupShown", &TutorialFlags::TutorialFarmerPassPopupShown);
  f("TutorialFarmerPassFirstPremiumUnlocked", &TutorialFlags::TutorialFarmerPassFirstPremiumUnlocked);
  f("HallOfFarmsLobbyBadgeComplete", &TutorialFlags::HallOfFarmsLobbyBadgeComplete);
  f("HallOfFarmsFarmBadgeComplete", &TutorialFlags::HallOfFarmsFarmBadgeComplete);
  f("TutorialMissionsV4NarrativesPuzzleCompleted", &TutorialFlags::TutorialMissionsV4NarrativesPuzzleCompleted);
  f("TutorialMissionsV4NarrativesFirstCollectionCompleted",
    &TutorialFlags::TutorialMissionsV4NarrativesFirstCollectionCompleted);
  f("TutorialCollectiblesAlbumInfoCompleted", &TutorialFlags::TutorialCollectiblesAlbumInfoCompleted);
  f("TutorialCollectiblesInfoPopupCompleted", &TutorialFlags::TutorialCollectiblesInfoPopupCompleted);
  f("TutorialFarmerPassHighlightPremiumMilestonesAndGoldenTicketCompleted",
    &TutorialFlags::TutorialFarmerPassHighlightPremiumMilestonesAndGoldenTicketCompleted);
}
// The order differs from FarmTutorialFlags, so pair the two lists by name and not by position:
// GemsInLevelComplete comes seventh here but is the first flag there.
void FarmTutorialFlagsLegacy::Describe(Fields<FarmTutorialFlagsLegacy>& f) {
  f("FirstTaskComplete", &FarmTutorialFlagsLegacy::FirstTaskComplete);
  f("ProgressBarComplete", &FarmTutorialFlagsLegacy::ProgressBarComplete);
  f("MeetTheGemsComplete", &FarmTutorialFlagsLegacy::MeetTheGemsComplete);
  f("SecondTaskComplete", &FarmTutorialFlagsLegacy::SecondTaskComplete);
  f("ThirdTaskComplete", &FarmTutorialFlagsLegacy::ThirdTaskComplete);
  f("OutOfGemsComplete", &FarmTutorialFlagsLegacy::OutOfGemsComplete);
  f("GemsInLevelComplete", &FarmTutorialFlagsLegacy::GemsInLevelComplete);
  f("IntroPopupComplete", &FarmTutorialFlagsLegacy::IntroPopupComplete);
  f("FarmLobbyBadgeComplete", &FarmTutorialFlagsLegacy::FarmLobbyBadgeComplete);
  f("IntroduceGemsComplete", &FarmTutorialFlagsLegacy::IntroduceGemsComplete);
  // Counterpart by name of "NamingComplete" in FarmTutorialFlags; a plain copy of keys from one
  // shape to the other would miss it.
  f("FarmNamingComplete", &FarmTutorialFlagsLegacy::FarmNamingComplete);
  f("FarmBigPrizeComplete", &FarmTutorialFlagsLegacy::FarmBigPrizeComplete);
  // The last four flags stand at the same level as the rest, with no "DailyHarvest" object around
  // them.
  f("DailyHarvestPopupComplete", &FarmTutorialFlagsLegacy::DailyHarvestPopupComplete);
  f("DailyHarvestIntroPopupComplete", &FarmTutorialFlagsLegacy::DailyHarvestIntroPopupComplete);
  f("DailyHarvestGiftBoxPopupComplete", &FarmTutorialFlagsLegacy::DailyHarvestGiftBoxPopupComplete);
  f("DailyHarvestButtonComplete", &FarmTutorialFlagsLegacy::DailyHarvestButtonComplete);
}
// Five flags against seven in DecoCollectionTutorialFlags: the two deco bar parts have no
// counterpart here, and the shared ones drop the "DecoStore" prefix.
void DecoCollectionTutorialFlagsLegacy::Describe(Fields<DecoCollectionTutorialFlagsLegacy>& f) {
  f("LobbyBadgeComplete", &DecoCollectionTutorialFlagsLegacy::LobbyBadgeComplete);
  f("StorePopup1Completed", &DecoCollectionTutorialFlagsLegacy::StorePopup1Completed);
  f("StarterKitCompleted", &DecoCollectionTutorialFlagsLegacy::StarterKitCompleted);
  f("StorePopup2Completed", &DecoCollectionTutorialFlagsLegacy::StorePopup2Completed);
  f("InfoPopupCompleted", &DecoCollectionTutorialFlagsLegacy::InfoPopupCompleted);
}
// None of the four keys matches its member name exactly, so both columns matter when one is
// changed.
void MyFarmProgressLegacy::Describe(Fields<MyFarmProgressLegacy>& f) {
  f("seasonId", &MyFarmProgressLegacy::SeasonId);
  // This is the member of that name, whose type is FarmTutorialFlagsLegacy; the struct
  // FarmTutorialFlags is not involved.
  f("tutorialFlags", &MyFarmProgressLegacy::FarmTutorialFlags, Write::NotNull);
  f("harvestMultiplier", &MyFarmProgressLegacy::FarmHarvestMultiplier);
  // The key says "decoStore" where the member says "DecoCollection".
  f("decoStoreTutorialFlags", &MyFarmProgressLegacy::DecoCollectionTutorialFlags, Write::NotNull);
}

}  // namespace Common
