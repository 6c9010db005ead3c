#pragma once

#include "common/player/records/MissionRecords.h"

// The trail of the farmer pass: regular milestones, then mystery doors without end. Mission points move the player
// along it. The viewed points say how far the rewards of a side have been paid.

namespace Features::Missions {

using Milestone = Ref<Common::MilestoneData>;
using MilestoneList = std::vector<Milestone>;

/// A milestone is none where the trail has none: before the first, without a trail, or past its end without doors.
class IMilestonesDataProvider {
 public:
  virtual ~IMilestonesDataProvider() = default;

  virtual int RegularMilestonesCount() = 0;
  bool HasRegularMilestones() { return RegularMilestonesCount() > 0; }
  /// The last milestone comes first.
  virtual MilestoneList GetRegularMilestones() = 0;
  virtual int GetCurrentMilestoneIndex() = 0;
  virtual int GetViewedMilestoneIndex() = 0;
  virtual Milestone GetFreemiumRegularViewedMilestone() = 0;
  virtual Milestone GetPremiumRegularViewedMilestone() = 0;
  virtual MilestoneList GetRegularMilestonesWithUnclaimedPremiumRewards() = 0;
  virtual bool HasCompletedMilestones() = 0;
  virtual int GetRemainingMissionPointsToMilestone(int milestoneIndex) = 0;
  /// A balance at a milestone's target lies in the next one.
  virtual int GetMilestoneIndexByMissionPoints(int balance) = 0;
  virtual bool WillMilestonesBeCompletedByMissionPointsAddition(int amount) = 0;
  /// Fills in the milestone's index, and its progress at that balance.
  virtual Milestone GetMilestone(int balance, int indexOffset) = 0;
  virtual Milestone GetCurrentMilestone() = 0;
  virtual Milestone GetLastCompletedMilestone() = 0;
  virtual Milestone GetViewedMilestone(int indexOffset) = 0;
  /// What the next claim pays. One that finishes the regular trail leaves the doors to the claim after it.
  virtual MilestoneList GetCompletedMilestones() = 0;

  virtual bool IsPremiumValid() = 0;
  virtual bool IsGoldenTrailActive() = 0;
  virtual bool NeedToActivateGoldenTrail() = 0;
  virtual bool CanPurchaseGoldenTicket() = 0;
  virtual bool IsPremiumMilestoneTutorialRequired() = 0;
};

/// Only a claim moves viewed points past a milestone, so each reward is paid once in whatever order these are called.
/// The caller asks for the save.
class IMilestonesDataUpdater {
 public:
  virtual ~IMilestonesDataUpdater() = default;

  virtual void ClaimMilestonesRewardsAndFireBonusEvents() = 0;
  /// The premium rewards of milestones whose free side is paid; without the golden trail only the tutorial's.
  virtual void ClaimMilestonesPremiumRewardsAndFireBonusEvents() = 0;
  /// The viewed points catch up with the balance, unless a milestone waits for its claim.
  virtual void SaveViewedMissionPoints() = 0;
  virtual void ActivateGoldenTrail() = 0;
  virtual void GenerateMysteryDoorsByBalance(int missionPointsAfterClaim) = 0;
  /// After the purchase, which has granted the tickets in its product. A product without any still brings one.
  virtual void PurchaseGoldenTicket(int ticketsInProduct, const std::string& transactionTicket) = 0;
  virtual void CompletePremiumMilestoneTutorial() = 0;
};

inline constexpr int kTutorialMilestoneIndex = 0;

// ---- of a milestone that the provider gave

inline int GetTargetToShow(const Common::MilestoneData& milestone) { return milestone.Target - milestone.StartTarget; }
inline bool IsCompleted(const Common::MilestoneData& m) { return m.CurrentProgressValue >= GetTargetToShow(m); }
inline bool HasProgress(const Common::MilestoneData& milestone) { return milestone.CurrentProgressValue >= 0; }
inline int GetMilestoneIndexToShow(const Common::MilestoneData& milestone) { return milestone.Index + 1; }

/// Each milestone's premium rewards come before its free ones.
Common::RewardList GetAllRewards(const MilestoneList& milestones);
Common::RewardList GetFreemiumRewards(const MilestoneList& milestones);
Common::RewardList GetPremiumRewards(const MilestoneList& milestones);
// What the premium side holds.
int GetPurchaseCreditsCount(const MilestoneList& milestones);
int GetPurchaseGemsCount(const MilestoneList& milestones);
int GetPurchaseBoostersCount(const MilestoneList& milestones);

}  // namespace Features::Missions
