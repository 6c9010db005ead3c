/*
 * Holds which tutorials the player has been through, both in the current layout and in the older
 * farm layout. Flags start as false, meaning not done, which is the reverse of the tournament
 * records, where true means still due. Sub-records are reached through Ref members, while plain
 * flags lie directly in their record. The legacy types repeat much of the current farm and deco
 * flags under partly different names, so a change to one layout does not carry over to the other.
 */
#pragma once
#include "common/data/JsonData.h"

namespace Common {

// Reached through FarmTutorialFlags::DailyHarvest, not directly from TutorialFlags.
struct DailyHarvestTutorialFlags : JsonData {
  bool DailyHarvestPopupComplete = false, DailyHarvestIntroPopupComplete = false,
       DailyHarvestGiftBoxPopupComplete = false, DailyHarvestButtonComplete = false;
  static void Describe(Fields<DailyHarvestTutorialFlags>& f);
};
struct FarmTutorialFlags : JsonData {
  // One season id for the whole record, so the flags below cannot tell progress of two seasons
  // apart.
  std::int32_t SeasonId = 0;
  // May have to be tested before use; the flags beside it can be read without that.
  Ref<DailyHarvestTutorialFlags> DailyHarvest;
  bool GemsInLevelComplete = false, FirstTaskComplete = false, IntroPopupComplete = false, ProgressBarComplete = false,
       MeetTheGemsComplete = false, SecondTaskComplete = false, ThirdTaskComplete = false, OutOfGemsComplete = false,
       LobbyBadgeComplete = false, IntroduceGemsComplete = false, NamingComplete = false, BigPrizeComplete = false;
  static void Describe(Fields<FarmTutorialFlags>& f);
};
// The parts and popups are independent bools, so nothing here enforces that part 1 is finished
// before part 2.
struct DecoCollectionTutorialFlags : JsonData {
  bool DecoBarPart1Complete = false, DecoBarPart2Complete = false, DecoStoreLobbyBadgeComplete = false,
       DecoStorePopup1Completed = false, DecoStoreStarterKitCompleted = false, DecoStorePopup2Completed = false,
       DecoStoreInfoPopupCompleted = false;
  static void Describe(Fields<DecoCollectionTutorialFlags>& f);
};
// Root of the current layout. Adding a flag takes two steps: a member with its default here, and a
// line in Describe, without which the JSON mapping does not know it.
struct TutorialFlags : JsonData {
  Ref<FarmTutorialFlags> Farm;
  Ref<DecoCollectionTutorialFlags> DecoCollection;
  // Grouped in one declaration, yet each name needs its own "= false"; without it a
  // default-initialized record would hold an indeterminate value for that flag.
  bool TutorialMainPiggyShown = false, TutorialMaxedoutPiggyShown = false, TutorialNotAGoodDealPiggyShown = false,
       TutorialFirstTimePiggyShown = false, TutorialFreemiumPiggyShown = false, TutorialVideoAdHarvestShown = false,
       TutorialVideoAdHarvestShown2 = false, TutorialVideoAdLevelStartShown = false,
       TutorialVideoAdCropMasterShown = false, TutorialVideoAdLevelStartFrozenShown = false,
       TutorialVideoAdLevelStartV2Shown = false, TutorialVideoAdLevelStartV3Shown = false,
       TutorialVideoAdStorePlacementShown = false, TutorialFreeRoundsMode2Complete = false,
       TutorialFreeRoundsMode3Complete = false, TutorialMode2InfoComplete = false, TutorialMode3InfoComplete = false,
       TutorialMode2ResetComplete = false, TutorialMode3ResetComplete = false;
  // A number and not a flag, so 0 is the starting value and can't be told from a version 0 that
  // was set on purpose.
  std::int32_t TutorialGameModeVersion = 0;
  // LevelStartTutorialVersion in this group is a bool despite its name, so it can hold no more
  // than two states.
  bool TutorialPowerUpRemoveCodeBreakerShown = false, TutorialPowerUpRemoveSuicideShown = false,
       TutorialPowerUpRemoveValueChangerShown = false, TutorialWinStreakFirstImpressionShown = false,
       TutorialWinStreakAfterFirstWinShown = false, TutorialWinStreakAfterCarrotWinShown = false,
       TutorialWinStreakAfterFifthWinShown = false, TutorialWinStreakLevel1 = false, TutorialWinStreakLevel2 = false,
       TutorialWinStreakCarrotCardShown = false, TutorialWinStreakMeterShown = false, LevelStartFreeRoundsMode2 = false,
       LevelStartFreeRoundsMode3 = false, LevelStartMode2Info = false, LevelStartMode3Info = false,
       LevelStartTutorialVersion = false, TutorialFarmerPassPopupShown = false,
       TutorialFarmerPassFirstPremiumUnlocked = false, HallOfFarmsLobbyBadgeComplete = false,
       HallOfFarmsFarmBadgeComplete = false, TutorialMissionsV4NarrativesPuzzleCompleted = false,
       TutorialMissionsV4NarrativesFirstCollectionCompleted = false, TutorialCollectiblesAlbumInfoCompleted = false,
       TutorialCollectiblesInfoPopupCompleted = false,
       TutorialFarmerPassHighlightPremiumMilestonesAndGoldenTicketCompleted = false;
  std::map<std::string, std::int32_t> PowerUpsInitialStock;  ///< how many of each were granted, by name
  static void Describe(Fields<TutorialFlags>& f);
};
// Flat forerunner of FarmTutorialFlags: the same twelve farm steps plus the four daily harvest
// ones, sixteen bools in one record and no season id, which sits in MyFarmProgressLegacy instead.
struct FarmTutorialFlagsLegacy : JsonData {
  bool FirstTaskComplete = false, ProgressBarComplete = false, MeetTheGemsComplete = false, SecondTaskComplete = false,
       ThirdTaskComplete = false, OutOfGemsComplete = false, GemsInLevelComplete = false, IntroPopupComplete = false,
       FarmLobbyBadgeComplete = false, IntroduceGemsComplete = false, FarmNamingComplete = false,
       FarmBigPrizeComplete = false, DailyHarvestPopupComplete = false, DailyHarvestIntroPopupComplete = false,
       DailyHarvestGiftBoxPopupComplete = false, DailyHarvestButtonComplete = false;
  static void Describe(Fields<FarmTutorialFlagsLegacy>& f);
};
// Separate from DecoCollectionTutorialFlags because the names differ and the two deco bar flags
// are absent.
struct DecoCollectionTutorialFlagsLegacy : JsonData {
  bool LobbyBadgeComplete = false, StorePopup1Completed = false, StarterKitCompleted = false,
       StorePopup2Completed = false, InfoPopupCompleted = false;
  static void Describe(Fields<DecoCollectionTutorialFlagsLegacy>& f);
};
/// The farm in saves of the former client; only the migration reads it.
struct MyFarmProgressLegacy : JsonData {
  std::int32_t SeasonId = 0;
  // From here on, the plain name FarmTutorialFlags inside this struct means this member and hides
  // the struct of the same name.
  Ref<FarmTutorialFlagsLegacy> FarmTutorialFlags;
  // Starts at 0 and not 1, so multiplying by an untouched value gives 0.
  double FarmHarvestMultiplier = 0;
  Ref<DecoCollectionTutorialFlagsLegacy> DecoCollectionTutorialFlags;
  static void Describe(Fields<MyFarmProgressLegacy>& f);
};

}  // namespace Common
