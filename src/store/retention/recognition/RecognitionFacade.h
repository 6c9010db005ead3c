/*
 * Describes the configured level rewards, the offer worked out from them and the service that
 * connects the two. A caller checks IsFeatureAvailable, takes the offer from GetCurrentReward and
 * passes it unchanged to CollectRecognitionReward. The facade holds no progress of its own: which
 * level was last rewarded is kept in the player record.
 */
#pragma once
#include <string>
#include <vector>

#include "base/Fields.h"
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/data/JsonData.h"
#include "common/finance/FinanceProcessor.h"
#include "common/finance/RewardConversion.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/options/Options.h"
#include "common/player/configs/SegmentedConfig.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/repositories/SaveNotifier.h"
#include "common/player/world/MainMapLevelNumber.h"
#include "common/rewards/RewardRecords.h"
#include "common/rewards/Transactions.h"
#include "store/retention/api/RetentionFlags.h"

namespace Features::Recognition {

struct RecognitionPopupData : Common::JsonData {
  std::string TriggerType;  ///< only "Levels" is known, in any case of letters
  // Number of the level at which the popup is due; it is compared for equality, not as a minimum.
  std::int32_t TriggerTarget = 0;
  std::vector<Common::RewardListData> Rewards;
  static void Describe(Fields<RecognitionPopupData>& f);
};

struct RecognitionConfigData : Common::SegmentedConfig {
  static constexpr auto ConfigId = "recognition_popups";
  // The order counts, because the search stops at the first popup that fits.
  std::vector<RecognitionPopupData> RecognitionConfigs;
  static void Describe(Fields<RecognitionConfigData>& f) { f("popups", &RecognitionConfigData::RecognitionConfigs); }
};

// An offer for one level. The default value, with both lists empty, means that there is nothing to
// offer.
struct RecognitionLevelRewardData {
  Common::MainMapLevelNumber CurrentLevel{};
  std::vector<Common::RewardListData> RewardsFromConfig = {};
  Common::RewardList Rewards = {};

  // Looks at the converted rewards, so a popup that fits but converts to nothing counts as no
  // reward.
  bool IsRewardExist() const { return !Rewards.empty(); }
};

/// Rewards the player once for reaching a level that the server has chosen.
class RecognitionFacade : public Object {
 public:
  struct Needs {
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::IRepository<Common::ICropDataPart>> Crops;
    Ref<Common::IRequestSaveNotifier> Save;
    Ref<Common::IOptionsMonitor<RecognitionConfigData>> Config;
    Ref<Common::ISegmentationProvider> Flags;
    Ref<Common::ILevelCostProvider> LevelCost;
    Ref<Common::IFinanceProcessor> Finance;
    Ref<Common::CommonEventFactory> Events;
    Ref<Common::IAnalyticsStream> Analytics;
  };
  explicit RecognitionFacade(Needs needs) : _use(std::move(needs)) {}

  // GetCurrentReward and CollectRecognitionReward don't check this flag themselves, so the caller
  // has to ask first.
  bool IsFeatureAvailable() const { return _use.Flags->IsActiveFeature(Common::FeaturesID::RecognitionEnabled); }
  RecognitionLevelRewardData GetCurrentReward() const;
  /// The rewards stay on offer only when all are refused: a part that is granted must not be paid again.
  void CollectRecognitionReward(const RecognitionLevelRewardData& reward, const std::string& boardId) const;
  // RecognitionState passes the same id here and as the boardId of the collection, which ties the
  // two events to one appearance.
  void SendImpressionEvent(Common::MainMapLevelNumber level, const std::string& appearanceId) const;

 private:
  void SendBonusEvent(const RecognitionLevelRewardData& reward, const std::string& boardId) const;

  Needs _use;
};

}  // namespace Features::Recognition
