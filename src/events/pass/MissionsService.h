/*
 * One object serves several callers: screens and rules ask it through the provider interface, the
 * game reports progress through the updater, and the pass starts and stops it with Init and
 * Dispose. The constructor only builds the rows; fetching begins with Init. The private helpers
 * return missions as the rows hold them, while the public lists add the narrative conversion.
 */
#pragma once

#include "common/finance/FinanceProcessor.h"
#include "common/lifecycle/ILiveEvent.h"
#include "common/options/Options.h"
#include "events/pass/FarmerPassSteps.h"
#include "events/pass/MissionNarrativeEnergyRewardsConversionHandler.h"
#include "events/pass/MissionsConfigService.h"
#include "events/pass/MissionsGroup.h"
#include "events/pass/api/IFarmerPassFacade.h"

namespace Features::Missions {

/// Owns the three rows, keeps them in step with the server, and pays the missions that the player collects.
class MissionsService : public Object,
                        public IMissionsDataProvider,
                        public IMissionsDataUpdater,
                        public IFarmerPassInitializeStep,
                        public Common::ILiveEvent {
 public:
  struct Needs {
    Ref<MissionsConfigService> Server;
    Ref<Common::ITimeService> Time;
    Ref<Common::ILoginState> Login;
    Ref<Common::IUserSessionNotifier> Sessions;
    Ref<Common::IRepository<Common::UnsyncedData>> Device;
    Ref<Common::IFinanceProcessor> Finance;
    Ref<Common::IOptionsMonitor<MissionsConfig>> Config;
    Ref<MissionNarrativeEnergyRewardsConversionHandler> Conversion;
    // May be absent; the service then neither listens for restored narratives nor reports
    // collected energy.
    Optional<Narrative::INarrativeForMissions> Narrative;
    Ref<FarmerPassNotifier> Notifier;
    // Handed to each row, and used by the service itself for the missions record and the
    // analytics.
    MissionsGroup::RowNeeds Rows;
  };
  explicit MissionsService(Needs needs);

  void Init() override;
  void Dispose() override;
  // Fetches at once instead of waiting for the interval when nothing in play has time left. That
  // includes having no mission in play, so each such call starts the loop anew.
  void LookForNextRun() override {
    if (_fetching && GetTimeToEnd() <= 0) RestartFetching();
  }

  // Needs only the presence of missions, so it does without the conversion.
  bool HasActiveMissions() override { return !MissionsInPlay().empty(); }
  bool HasCompletedMissions() override;
  bool HasCompletedMissionsWithProgressShown() override;
  Mission GetActiveNotCompletedMissionsOfType(MissionType missionType) override;
  // Not const, like the questions built on it: the conversion works on the missions themselves.
  MissionList GetActiveMissions() override;
  MissionList GetMissionsWithProgressToShow() override;
  MissionList GetNextMissionsToActivate() override;
  Mission GetNextMissionAfter(const Mission& active) override;
  double GetTimeToEnd() override;
  Common::RewardList GetCompletedMissionsCrmRewards() override;
  int GetMissionPointsForCompletedMissions() override;
  bool ShouldCollectUncollectedMissionsRewards() override;
  bool HasRewardInActiveMissions(Common::RewardSkuId rewardSkuId) override;

  void TryToStoreMissionsProgress(const std::vector<MissionType>& missionTypes) override;
  void TryToStoreMissionsCardProgress(MissionType missionType, int amount) override;
  void TryToUndoMissionsCardProgress(MissionType missionType, int amount) override;
  void TryToApplyMissionsProgress(MissionType missionType, const std::string& levelEndedEventUid, int amount) override;
  void TryToUndoMissionsProgress(MissionType missionType, int amount) override;
  void SaveDisplayedProgress() override;
  void ClaimCompletedMissionsAndStartNext() override;
  void TryToApplyMissionsStoredProgress(const std::string& levelEndedEventUid) override;
  void TryToResetMissionProgress(MissionType missionType) override;

 private:
  void RestartFetching();
  // Has no end of its own; only cancelling the token stops it.
  Task<> ProcessConfigUpdates(CancellationToken token);
  Task<> ProcessFetch(CancellationToken token);
  void OnRepositoryUpdated(const Common::RepositoryUpdateReason& reason);
  void UpdateMissionsRewardsList();
  // At most one mission for each row, in row order; rows without one are skipped.
  MissionList MissionsInPlay();
  MissionList NextMissions() const;
  MissionList CompletedMissions();
  // Const because it writes to the device's record and not to this object; 0 clears the time.
  void SetForcedPopupTime(double time) const;

  Needs _use;
  // Filled once in the constructor, so a row's position equals its GroupIndex.
  std::vector<MissionsGroup> _regularGroups;
  std::optional<CancellationSource> _fetching;  // while the service runs
  // The first two are taken in Init and dropped in Dispose; the third is taken in the constructor,
  // if there is a narrative.
  Subscription _recordUpdates, _userChanges, _narrativeRestores;
};

}  // namespace Features::Missions
