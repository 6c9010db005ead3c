/*
 * Derives ranks, tiers, remaining help, tournament triggers and the display of credits from the
 * player's records. Ranks and VIP ranks share one search through thresholds, and both trigger
 * queries read the same null-checked list. What changes is written straight into the part that the
 * caller passes in; nothing is stored or reported from here.
 */
#include "common/player/queries/PlayerQueries.h"

#include "common/localization/Localization.h"
#include "common/numbers/ScientificNotation.h"
#include "common/texts/StringFormat.h"

namespace Common {

// The place of the last threshold below the value; the first without one.
template <class T>
static int RankOf(const std::vector<std::int32_t>& thresholds, T value) {
  // Goes from the top down, so the first hit is the highest rank. A threshold must be exceeded:
  // with 0, 100 and 200, the value 100 gives 0 and 101 gives 1. The first threshold is never
  // compared, so an empty list gives 0 as well.
  for (int rank = int(thresholds.size()) - 1; rank > 0; --rank) {
    if (T(thresholds[size_t(rank)]) < value) return rank;
  }
  return 0;
}

void SetMapIndex(IUnmappedPlayerDataPart& playerData, int mapIndex) {
  if (mapIndex >= 0 && mapIndex < static_cast<int>(kLastMapIndex)) playerData.MapIndex = mapIndex;
}

VipLevelsInfo GetPlayerVipLevelsInfo(const IUnmappedPlayerDataPart& playerData) {
  VipLevelsInfo info;
  for (auto& crop : playerData.VipPlayed) {
    info.Levels += int(crop->LevelsPlayed.size());
    for (auto& level : crop->LevelsPlayed) info.Stars += level->NumStars;
  }
  return info;
}

Rank GetPlayerRank(const RanksInfoData& ranks, int totalLevels, int totalStars) {
  // Turns stars into levels: 300 stars count as 125 levels and so outweigh 100 levels won.
  constexpr float kStarsPerLevel = 2.4f;
  return Rank(RankOf(ranks.RankPoints, std::max(float(totalLevels), float(totalStars) / kStarsPerLevel)));
}
Task<std::string> GetPlayerRankLocalizedName(Ref<const RanksInfoData> ranks, int totalLevels, int totalStars) {
  return GetTranslation(ToText(GetPlayerRank(*ranks, totalLevels, totalStars)), "Rank");
}
VipRank GetPlayerVipRank(const IWalletDataPart& wallet, const VipRanksInfoData& ranks) {
  return VipRank(RankOf(ranks.VipRankPoints, wallet.VipPoints));
}
Task<std::pair<VipRank, std::string>> GetPlayerVipRankFullInfo(Ref<const IWalletDataPart> wallet,
                                                               Ref<const VipRanksInfoData> ranks) {
  auto rank = GetPlayerVipRank(*wallet, *ranks);
  co_return {rank, co_await GetTranslation(ToText(rank), "VipRank")};
}
int GetCurrentVipTier(const IWalletDataPart& wallet) {
  // Each threshold that is reached adds one, so the count less one is the tier, and -1 remains if
  // none is.
  int tier = -1;
  for (int points : GameConstants::VipTierPts) tier += points <= wallet.VipPoints;
  return tier;
}

void UpdateIsTurboHarvestActive(IUnmappedPlayerDataPart& playerData, const ITimeService& time) {
  // The flag is a snapshot: it stays set after the end time until this is called again.
  // GetDoubleHarvestLeftSeconds reads the end time instead.
  playerData.DoubleHarvestTimeActive = playerData.DoubleHarvestEndTime > time.GetCurrentTime();
}
double GetDoubleHarvestLeftSeconds(const IUnmappedPlayerDataPart& playerData, const ITimeService& time) {
  return std::max(0., playerData.DoubleHarvestEndTime - time.GetCurrentTime());
}

bool DecrementEasierLevels(IUnmappedPlayerDataPart& data) {
  if (!HasEasierLevels(data)) return false;
  // One call ends the whole help: a counter of 3 goes to 0, not to 2.
  data.EasierLevelCounter = 0;
  return true;
}
bool UseSupportHelpingHand(const IUnmappedPlayerDataPart& data) {
  // With 2 hands granted, it holds at 0 and 1 wins and ends at the second.
  return data.LevelsWonSinceLastSupportHelpingHand < data.SupportNumberOfHelpingHands;
}
void IncrementLevelsWonSinceLastSupportHelpingHand(IUnmappedPlayerDataPart& data) {
  // Wins are counted only while hands are granted; otherwise the counter stays as it is.
  if (data.SupportNumberOfHelpingHands > 0) ++data.LevelsWonSinceLastSupportHelpingHand;
}
bool UseHelpingHandForProgressLevelsLostOnFirstPlay(const IUnmappedPlayerDataPart& data) {
  return data.ProgressLevelsLostOnFirstPlaySinceLastWonOnFirstPlay > 4;
}
void DecrementProgressLevelsDrawWinningGames(IUnmappedPlayerDataPart& data) {
  if (HasProgressLevelsDrawWinningGames(data)) --data.ProgressLevelsDrawWinningGames;
}

// Gives a copy, and an empty list without a tournament or its additional data, so that the callers
// need no null checks.
static std::vector<TriggerConfiguration> TriggersOf(const IUnmappedPlayerDataPart& data) {
  auto& tournament = data.TournamentProperties;
  return tournament && tournament->AdditionalData ? tournament->AdditionalData->Triggers
                                                  : std::vector<TriggerConfiguration>();
}
bool IsTournamentTriggerConfigured(const IUnmappedPlayerDataPart& data, TournamentTriggerType type) {
  return std::ranges::any_of(TriggersOf(data), [&](auto& trigger) { return trigger.TriggerType == type; });
}
std::vector<TriggerConfiguration> GetTournamentTriggersSortedByDescending(const IUnmappedPlayerDataPart& data) {
  std::vector<TriggerConfiguration> sorted;
  for (auto& trigger : TriggersOf(data)) {
    if (trigger.TriggerType == TournamentTriggerType::Undefined) continue;
    // Finds the place behind all triggers with at least as many points, so that equal ones keep
    // their configured order.
    auto place = std::ranges::upper_bound(sorted, trigger.Points, std::greater(), &TriggerConfiguration::Points);
    sorted.insert(place, trigger);
  }
  return sorted;
}

const std::string& GetVerificationCode(ICommonDataPart& commonData, IRandom& random) {
  // Made only while empty, because the code must stay the same once the player has been told it.
  // The result refers to the stored string and lives no longer than that.
  if (commonData.VerificationCode.empty()) commonData.VerificationCode = GenerateVerificationCode(random);
  return commonData.VerificationCode;
}

bool ShouldConvertNumbersToShortString(int highestPlayedCropIndex) { return highestPlayedCropIndex > 10; }
std::string GetCreditsStringByPlayedCrops(const ICropDataPart& cropData, std::int64_t amount) {
  // The highest index is the count less one: 11 crops give 10 and still the long form, 12 give 11
  // and the short one. Without crops it is -1.
  return ShouldConvertNumbersToShortString(int(cropData.CropsPlayed.size()) - 1)
             ? ScientificNotation::ToShortString(amount)
             : ScientificNotation::SetScientificNotationString(amount);
}

}  // namespace Common
