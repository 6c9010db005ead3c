#pragma once
#include <string>

#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/player/records/DailyRecords.h"
#include "common/player/repositories/IRepository.h"
#include "common/rewards/Transactions.h"
#include "store/retention/goodies/DailyGoodiesController.h"
#include "store/retention/goodies/DailyGoodiesRewardsController.h"

namespace Features::DailyGoodies {

/// The board id names one run of the board's state.
class DailyGoodiesAnalytics : public Object {
 public:
  struct Needs {
    Ref<Common::IAnalyticsStream> Stream;
    Ref<Common::CommonEventFactory> Events;
    Ref<Common::IRepository<Common::ZezozIzeData>> Record;
    DailyGoodiesConfigNeeds Configs;
  };
  explicit DailyGoodiesAnalytics(Needs needs) : _use(std::move(needs)) {}

  /// Only the first of a run of the game is sent.
  void SendRetentionEvent(const std::string& boardId, const DailyGoodiesDescriptionData& board,
                          bool isAvailableToCollectReward);
  void SendImpressionEvent(const std::string& boardId) const;
  void SendBonusEvent(const std::string& boardId, const Common::RewardList& rewards) const;

 private:
  Needs _use;
  bool _isRetentionEventSent = false;
};

}  // namespace Features::DailyGoodies
