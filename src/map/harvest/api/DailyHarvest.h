#pragma once
#include "base/Event.h"
#include "common/player/repositories/IRepository.h"

// The first harvest of each local day pays a share more. The share is earned on the seasonal farm and stands in
// IRepository<FarmHarvestMultiplierData>.

namespace Features::Harvest {

class IDailyHarvestService {
 public:
  virtual ~IDailyHarvestService() = default;
  /// Once, when the game's services start. Before, the daily harvest is never active.
  virtual void Init() = 0;
  virtual void DailyHarvestWasUsed() = 0;
  /// It is switched on, and the player has a share.
  virtual bool IsDailyHarvestActive() const = 0;
  virtual bool IsDailyHarvestReady() const = 0;
  /// Seconds; -1 when it was never used.
  virtual double GetDailyHarvestTimeLeft() const = 0;
};

/// Bound by the seasonal farm. Without it there is no daily harvest.
class IDailyHarvestFarm {
 public:
  virtual ~IDailyHarvestFarm() = default;
  /// Also while the season's assets load or have failed to; not once it has ended.
  virtual bool IsSeasonRunning() const = 0;
  Event<> StatusChanged;
  /// The season's progress was stored and is empty: the share is lost with it.
  Event<const Common::RepositoryUpdateReason&> ProgressCleared;
};

/// The tutorials of the daily harvest report with it.
class IDailyHarvestAnalytics {
 public:
  virtual ~IDailyHarvestAnalytics() = default;
  virtual void UpdateAppearanceId() = 0;
  virtual void SendLobbyDailyHarvestYieldTutorial() = 0;
  virtual void SendLobbyDailyHarvestYieldTutorialClick() = 0;
  virtual void SendDailyHarvestYieldTutorial() = 0;
};

}  // namespace Features::Harvest
