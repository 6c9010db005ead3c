#pragma once

#include "base/Random.h"
#include "common/finance/FinanceProcessor.h"
#include "events/pass/MissionsAnalyticsService.h"
#include "events/pass/api/IFarmerPassFacade.h"
#include "map/harvest/api/Harvest.h"

namespace Features::Missions {

/// The rules of the trail. All of its state stands in the stored pass.
class MissionsMilestonesService : public Object, public IMilestonesDataProvider, public IMilestonesDataUpdater {
 public:
  struct Needs {
    Ref<Common::IRepository<Common::FarmerPassData>> Pass;
    Ref<Common::IRepository<Common::ITutorialDataPart>> Tutorials;
    Ref<IRandom> Random;
    Ref<MissionsAnalyticsService> Analytics;
    Ref<Harvest::IHarvestTimerController> Harvest;
    Ref<Common::IFinanceProcessor> Finance;
    Ref<FarmerPassNotifier> Notifier;
    Ref<Common::ITimeService> Time;
  };
  explicit MissionsMilestonesService(Needs needs) : _use(std::move(needs)) {}

  int RegularMilestonesCount() override { return int(Pass()->RegularMilestonesTrail.size()); }
  MilestoneList GetRegularMilestones() override;
  int GetCurrentMilestoneIndex() override { return GetMilestoneIndexByMissionPoints(Balance()); }
  int GetViewedMilestoneIndex() override { return GetMilestoneIndexByMissionPoints(Viewed()); }
  Milestone GetFreemiumRegularViewedMilestone() override { return GetMilestone(OnRegularTrail(Viewed()), 0); }
  Milestone GetPremiumRegularViewedMilestone() override { return GetMilestone(OnRegularTrail(PremiumViewed()), 0); }
  MilestoneList GetRegularMilestonesWithUnclaimedPremiumRewards() override;
  bool HasCompletedMilestones() override { return GetViewedMilestoneIndex() < GetCurrentMilestoneIndex(); }
  int GetRemainingMissionPointsToMilestone(int milestoneIndex) override;
  int GetMilestoneIndexByMissionPoints(int balance) override;
  bool WillMilestonesBeCompletedByMissionPointsAddition(int amount) override;
  Milestone GetMilestone(int balance, int indexOffset) override;
  Milestone GetCurrentMilestone() override { return GetMilestone(Balance(), 0); }
  Milestone GetLastCompletedMilestone() override { return GetMilestone(Balance(), -1); }
  Milestone GetViewedMilestone(int indexOffset) override { return GetMilestone(Viewed(), indexOffset); }
  MilestoneList GetCompletedMilestones() override;

  bool IsPremiumValid() override { return Pass()->IsPremiumTrailValid; }
  bool IsGoldenTrailActive() override { return Pass()->IsGoldenTrailActive; }
  bool NeedToActivateGoldenTrail() override { return CanOpenGoldenTrail() && Pass()->GoldenTicketAmount > 0; }
  /// Not after the pass's end, which an open popup may outlast.
  bool CanPurchaseGoldenTicket() override {
    return CanOpenGoldenTrail() && Pass()->GoldenTicketAmount <= 0 && _use.Time->GetCurrentTime() < Pass()->EndTime;
  }
  bool IsPremiumMilestoneTutorialRequired() override;

  void ClaimMilestonesRewardsAndFireBonusEvents() override;
  void ClaimMilestonesPremiumRewardsAndFireBonusEvents() override;
  void SaveViewedMissionPoints() override;
  void ActivateGoldenTrail() override;
  void GenerateMysteryDoorsByBalance(int missionPointsAfterClaim) override;
  void PurchaseGoldenTicket(int ticketsInProduct, const std::string& transactionTicket) override;
  void CompletePremiumMilestoneTutorial() override;

 private:
  Ref<Common::FarmerPassData> Pass() const;
  int Balance() const { return Pass()->MissionPointsBalance; }
  int Viewed() const { return Pass()->MissionPointsViewedFreemium; }
  int PremiumViewed() const { return Pass()->MissionPointsViewedPremium; }
  bool CanOpenGoldenTrail() { return IsPremiumValid() && !IsGoldenTrailActive(); }
  /// Points beyond the regular trail count as its end.
  int OnRegularTrail(int points) const;
  /// Where the last door, or else the regular trail, ends.
  int HighestTarget() const;
  /// False without a trail or without templates.
  bool GenerateDoor() const;
  Milestone Prepared(int index, int balance) const;
  /// The milestones from the first index up to the second, which is left out.
  MilestoneList Between(int from, int to) const;
  void Pay(const Common::MilestoneData& milestone, Common::RewardList rewards) const;
  void Report(const Common::MilestoneData& milestone, bool isPremium) const;

  Needs _use;
};

}  // namespace Features::Missions
