#pragma once

#include <string>

namespace Common {

/// Milestones of the player, for marketing.
class IBiAnalyticsService {
 public:
  virtual ~IBiAnalyticsService() = default;
  virtual void SendEventLevelCompleted(int levelNumber) = 0;  ///< of the main map, from 1
  virtual void SendEventCropCompleted(int cropIndex) = 0;     ///< from 0
  virtual void SendEventIapFirst(const std::string& packId) = 0;
  virtual void SendEventFtdInFirstTwoDays() = 0;  ///< nothing after the second day
  // Each of these two is settled once on a device.
  virtual void SendEvent4007CampaignIfFullfilled(int rewardDayIndex) = 0;
  virtual void SendEvent2NdDayRetentionCampaignIfFulfilled(int rewardDayIndex) = 0;
};

}  // namespace Common
