/*
 * Declares what the seasonal farm reports: what the player sees and clicks on one interface, and
 * mismatches found in the farm's data on the other. The records carry the values that belong to
 * one report together. No report returns anything, so a caller cannot learn from it whether it was
 * delivered.
 */
#pragma once
#include "common/data/GameModes.h"
#include "common/finance/FeatureGoods.h"
#include "common/rewards/RewardRecords.h"

namespace Features::Farm {

// Describe sets the keys of this record, so a new field also needs an entry there.
struct FarmAnalyticRewardChapterPopupData {
  std::int32_t ChapterId = 0, TotalTasks = 0;
  std::vector<Common::RewardListData> Rewards;
  static void Describe(Fields<FarmAnalyticRewardChapterPopupData>& f);
};

/// The loot configuration under which a level was played.
struct GemsAccumulationAnalyticsData {
  std::int32_t LootCardCount = 0;  ///< the configuration's entries, not the cards on the board
  // One for each result from 0 to 3 stars, copied side by side with the one that applied. With
  // 0.1, 0.2, 0.3 and 0.5, a level won with two stars has a GemsFactor of 0.3.
  float NoStarsMultiplier = 0, OneStarMultiplier = 0, TwoStarsMultiplier = 0, ThreeStarsMultiplier = 0;
  float GemsFactor = 0;  ///< the multiplier that applied
  Common::GamePriceMode Mode{};
};

namespace FarmOutOfGemsPopupCTANames {
inline constexpr auto Level = "level", Exit = "exit";
}

class IFarmAnalytics {
 public:
  using Rewards = std::vector<Common::RewardListData>;
  virtual ~IFarmAnalytics() = default;

  virtual void SendFarmAssetsDownloadedImpression() = 0;
  virtual void SendFarmAssetsDownloadingImpression() = 0;
  virtual void SendEventEndRewardPopupImpression(std::int32_t gemsBalance) = 0;
  /// The reward may be none.
  virtual void SendFinalPrizeImpression(const Common::RewardListData* creditsRewards) = 0;
  virtual void SendFarmRewardChapterPopupImpression(FarmAnalyticRewardChapterPopupData data) = 0;
  // Any string is accepted here; the compiler does not hold callers to constants such as those in
  // FarmOutOfGemsPopupCTANames.
  virtual void SendOOGPopupClickImpression(const std::string& ctaButtonName) = 0;
  virtual void SendFarmChapterBonus(std::int32_t chapterId, Rewards rewards, const std::string& biEventSourceUuid) = 0;
  virtual void SendExitFromFarmImpressionClick() = 0;
  virtual void SendInfoPopupImpressionClick() = 0;
  virtual void SendFarmLobbyBadgeImpressionClick() = 0;
  virtual void SendOopsPopupTryAgainImpressionClick() = 0;
  virtual void SendOopsPopupCloseImpressionClick() = 0;
  virtual void SendUserConfig(const GemsAccumulationAnalyticsData& data) = 0;
  virtual void SendFarmRecompletionImpressionClick() = 0;
  virtual void SendGemsConversionBonus(std::int32_t gemsBalance, Rewards rewards) = 0;
  /// The id ties together the clicks of one visit.
  virtual void UpdateAppearanceId() = 0;
};

/// Reports of data that fits neither the assets nor the server.
class IFarmAlerts : public Common::IFarmAlerts {
 public:
  // Takes only the hash of the configuration, not its contents.
  virtual void SendInvalidLootConfigAlert(const std::string& configHash) = 0;
  virtual void SendFailedToLoadSeasonPrefabAlert() = 0;
  // Both counts go into the report, configuration first. They have the same type, so swapped
  // arguments would compile and turn the report round.
  virtual void SendFarmProgressChaptersCountMismatchAssetsAlert(int chaptersCountInConfig,
                                                                int chaptersCountInAssets) = 0;
  virtual void SendFarmProgressTasksInChapterMismatchAssetsAlert(int chapterId, int tasksCountInConfig,
                                                                 int tasksCountInAssets) = 0;
  virtual void SendChapterSkinChooseMismatchAssetsAlert(int chapterId, int tasksId) = 0;
  virtual void SendFarmUnsynchronizedUpdateAlert() = 0;
  virtual void SendFarmErrorsOverflowAlert() = 0;
  virtual void SendDecoPlacementMismatchAssets(int itemDecorationId, int seasonId) = 0;
};

}  // namespace Features::Farm
