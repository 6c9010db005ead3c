#pragma once

namespace Common {

/// Milestones of the player, for marketing.
// LATER(settings): nothing is bound under it yet, and it lacks the milestones of purchases and daily rewards.
class IBiAnalyticsService {
 public:
  virtual ~IBiAnalyticsService() = default;
  virtual void SendEventLevelCompleted(int levelNumber) = 0;  ///< of the main map, from 1
  virtual void SendEventCropCompleted(int cropIndex) = 0;     ///< from 0
};

}  // namespace Common
