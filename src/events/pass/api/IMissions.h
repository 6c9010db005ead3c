#pragma once

#include "base/Event.h"
#include "common/player/records/MissionRecords.h"

// The three rows of missions of the farmer pass. Each row has at most one mission in play.

namespace Features::Missions {

using Common::MissionType;
using Mission = Ref<Common::RegularMissionDto>;
using MissionList = std::vector<Mission>;

class IMissionsDataProvider {
 public:
  virtual ~IMissionsDataProvider() = default;

  virtual bool HasActiveMissions() = 0;
  virtual bool HasCompletedMissions() = 0;
  virtual bool HasCompletedMissionsWithProgressShown() = 0;
  /// None where there is none.
  virtual Mission GetActiveNotCompletedMissionsOfType(MissionType missionType) = 0;
  /// They stand in the order of the rows. Narrative energy that the puzzle can't take stands in their rewards as
  /// mission points.
  virtual MissionList GetActiveMissions() = 0;
  virtual MissionList GetMissionsWithProgressToShow() = 0;
  virtual MissionList GetNextMissionsToActivate() = 0;
  /// What follows an active mission in its row; none where nothing does.
  virtual Mission GetNextMissionAfter(const Mission& active) = 0;
  /// Seconds until the last mission in play ends; never below 0.
  virtual double GetTimeToEnd() = 0;
  /// What the completed missions pay besides mission points.
  virtual Common::RewardList GetCompletedMissionsCrmRewards() = 0;
  virtual int GetMissionPointsForCompletedMissions() = 0;
  /// The missions are over, or rewards have waited for a day.
  virtual bool ShouldCollectUncollectedMissionsRewards() = 0;
  /// Looks at the missions that are still to be completed.
  virtual bool HasRewardInActiveMissions(Common::RewardSkuId rewardSkuId) = 0;
};

/// `levelEndedEventUid` is that of the level's StartLevelConfig, and kEmptyGuid outside of levels.
class IMissionsDataUpdater {
 public:
  virtual ~IMissionsDataUpdater() = default;

  /// A level begins: the progress of these types is set aside, and cards count there until the level ends.
  virtual void TryToStoreMissionsProgress(const std::vector<MissionType>& missionTypes) = 0;
  virtual void TryToStoreMissionsCardProgress(MissionType missionType, int amount) = 0;
  /// The amount is below 0.
  virtual void TryToUndoMissionsCardProgress(MissionType missionType, int amount) = 0;
  /// Amounts below 1 are ignored.
  virtual void TryToApplyMissionsProgress(MissionType missionType, const std::string& levelEndedEventUid,
                                          int amount) = 0;
  virtual void TryToUndoMissionsProgress(MissionType missionType, int amount) = 0;
  /// The player has seen the progress.
  virtual void SaveDisplayedProgress() = 0;
  virtual void ClaimCompletedMissionsAndStartNext() = 0;
  /// The level is over: what was set aside counts again.
  virtual void TryToApplyMissionsStoredProgress(const std::string& levelEndedEventUid) = 0;
  virtual void TryToResetMissionProgress(MissionType missionType) = 0;
};

}  // namespace Features::Missions
