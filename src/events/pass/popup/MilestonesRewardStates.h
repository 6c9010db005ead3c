#pragma once

#include "events/pass/popup/MilestonesRewardsPopupController.h"

namespace Features::Missions {

/// Celebrates the completed milestones on the trail and has their rewards claimed.
class MissionsPopupMilestonesRewardsState : public InnerState<> {
 public:
  struct Needs {
    Factory<MilestonesRewardsPopupController> RewardsPopup;
    Factory<MissionsPopupMilestonesListState> List;
    Factory<MilestonesPostCompletionState> PostCompletion;
    Factory<MissionsPopupPremiumMilestoneTutorialState> Tutorial;
  };
  MissionsPopupMilestonesRewardsState(PopupNeeds popup, Needs needs)
      : InnerState(std::move(popup)), _use(std::move(needs)) {}

 private:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Task<> PlayProgressBarFillAnimation(MilestoneList completed, CancellationToken token);
  Needs _use;
};

/// Follows the final milestone: tells of the mystery doors, and lets the door blossom.
class MilestonesPostCompletionState : public InnerState<> {
 public:
  MilestonesPostCompletionState(PopupNeeds popup, Factory<MissionsPopupMilestonesListState> list,
                                Factory<MissionsPopupMilestonesRewardsState> rewards)
      : InnerState(std::move(popup)), _list(std::move(list)), _rewards(std::move(rewards)) {}

 private:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Factory<MissionsPopupMilestonesListState> _list;
  Factory<MissionsPopupMilestonesRewardsState> _rewards;
};

/// Builds the trail from the stored milestones. The views end with the popup.
class MilestonesSetupController : public Controller<>, public InMissionsPopup {
 public:
  explicit MilestonesSetupController(PopupNeeds popup) : InMissionsPopup(std::move(popup)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }
};

}  // namespace Features::Missions
