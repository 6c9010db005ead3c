#pragma once
#include "base/Random.h"
#include "common/player/queries/CropQueries.h"
#include "common/player/records/DailyRecords.h"
#include "common/player/records/Ranks.h"
#include "common/time/ITimeService.h"

// Ranks, help, difficulty and times of the player.

namespace Common {

/// The last map can't be chosen; what is no map changes nothing.
void SetMapIndex(IUnmappedPlayerDataPart& playerData, int mapIndex);

struct VipLevelsInfo {
  int Levels = 0;
  std::int64_t Stars = 0;
};
VipLevelsInfo GetPlayerVipLevelsInfo(const IUnmappedPlayerDataPart& playerData);

/// Counts levels or stars, whichever give the higher rank.
Rank GetPlayerRank(const RanksInfoData& ranks, int totalLevels, int totalStars);
Task<std::string> GetPlayerRankLocalizedName(Ref<const RanksInfoData> ranks, int totalLevels, int totalStars);
VipRank GetPlayerVipRank(const IWalletDataPart& wallet, const VipRanksInfoData& ranks);
Task<std::pair<VipRank, std::string>> GetPlayerVipRankFullInfo(Ref<const IWalletDataPart> wallet,
                                                               Ref<const VipRanksInfoData> ranks);
/// Gives -1 to 4. Unlike a rank, a tier is reached with exactly its points.
int GetCurrentVipTier(const IWalletDataPart& wallet);

// ---- turbo harvest
void UpdateIsTurboHarvestActive(IUnmappedPlayerDataPart& playerData, const ITimeService& time);
double GetDoubleHarvestLeftSeconds(const IUnmappedPlayerDataPart& playerData, const ITimeService& time);

// ---- easier levels and helping hands
inline bool HasEasierLevels(const IUnmappedPlayerDataPart& data) { return data.EasierLevelCounter > 0; }
/// Uses up all of them; whether there were any.
bool DecrementEasierLevels(IUnmappedPlayerDataPart& data);
bool UseSupportHelpingHand(const IUnmappedPlayerDataPart& data);
void IncrementLevelsWonSinceLastSupportHelpingHand(IUnmappedPlayerDataPart& data);
/// True from the fifth loss at first try on.
bool UseHelpingHandForProgressLevelsLostOnFirstPlay(const IUnmappedPlayerDataPart& data);
inline bool HasProgressLevelsDrawWinningGames(const IUnmappedPlayerDataPart& data) {
  return data.ProgressLevelsDrawWinningGames > 0;
}
void DecrementProgressLevelsDrawWinningGames(IUnmappedPlayerDataPart& data);

// ---- tournament triggers
bool IsTournamentTriggerConfigured(const IUnmappedPlayerDataPart& data, TournamentTriggerType type);
std::vector<TriggerConfiguration> GetTournamentTriggersSortedByDescending(const IUnmappedPlayerDataPart& data);

/// The code that the player tells the support; made on first use.
const std::string& GetVerificationCode(ICommonDataPart& commonData, IRandom& random);

// ---- credits as the player reads them
/// Players who are further on have so many that they are shown in thousands.
bool ShouldConvertNumbersToShortString(int highestPlayedCropIndex);
std::string GetCreditsStringByPlayedCrops(const ICropDataPart& cropData, std::int64_t amount);

}  // namespace Common
