#include "common/player/migration/FarmProgressLegacy.h"

#include "common/player/records/PlayerData.h"
#include "common/player/records/TutorialRecords.h"

namespace Common {

static Ref<FarmTutorialFlags> ConvertFlags(std::int32_t seasonId, const FarmTutorialFlagsLegacy& legacy) {
  auto flags = std::make_shared<FarmTutorialFlags>();
  flags->SeasonId = seasonId;
  flags->FirstTaskComplete = legacy.FirstTaskComplete;
  flags->ProgressBarComplete = legacy.ProgressBarComplete;
  flags->MeetTheGemsComplete = legacy.MeetTheGemsComplete;
  flags->SecondTaskComplete = legacy.SecondTaskComplete;
  flags->ThirdTaskComplete = legacy.ThirdTaskComplete;
  flags->OutOfGemsComplete = legacy.OutOfGemsComplete;
  flags->GemsInLevelComplete = legacy.GemsInLevelComplete;
  flags->IntroPopupComplete = legacy.IntroPopupComplete;
  flags->LobbyBadgeComplete = legacy.FarmLobbyBadgeComplete;
  flags->IntroduceGemsComplete = legacy.IntroduceGemsComplete;
  flags->NamingComplete = legacy.FarmNamingComplete;
  flags->BigPrizeComplete = legacy.FarmBigPrizeComplete;
  auto harvest = std::make_shared<DailyHarvestTutorialFlags>();
  harvest->DailyHarvestPopupComplete = legacy.DailyHarvestPopupComplete;
  harvest->DailyHarvestIntroPopupComplete = legacy.DailyHarvestIntroPopupComplete;
  harvest->DailyHarvestGiftBoxPopupComplete = legacy.DailyHarvestGiftBoxPopupComplete;
  harvest->DailyHarvestButtonComplete = legacy.DailyHarvestButtonComplete;
  flags->DailyHarvest = harvest;
  return flags;
}

static Ref<DecoCollectionTutorialFlags> ConvertFlags(const DecoCollectionTutorialFlagsLegacy& legacy) {
  auto flags = std::make_shared<DecoCollectionTutorialFlags>();
  flags->DecoStoreLobbyBadgeComplete = legacy.LobbyBadgeComplete;
  flags->DecoStorePopup1Completed = legacy.StorePopup1Completed;
  flags->DecoStoreStarterKitCompleted = legacy.StarterKitCompleted;
  flags->DecoStorePopup2Completed = legacy.StorePopup2Completed;
  flags->DecoStoreInfoPopupCompleted = legacy.InfoPopupCompleted;
  return flags;
}

void ConvertFarmProgress(const MyFarmProgressLegacy& legacy, PlayerData& data) {
  data.FarmHarvestLastUsedTime = 0;
  data.FarmHarvestMultiplier = legacy.FarmHarvestMultiplier;
  if (!data.TutorialFlags) data.TutorialFlags = std::make_shared<TutorialFlags>();
  auto& farm = legacy.FarmTutorialFlags;
  auto& deco = legacy.DecoCollectionTutorialFlags;
  data.TutorialFlags->Farm = ConvertFlags(legacy.SeasonId, farm ? *farm : FarmTutorialFlagsLegacy());
  data.TutorialFlags->DecoCollection = ConvertFlags(deco ? *deco : DecoCollectionTutorialFlagsLegacy());
}

}  // namespace Common
