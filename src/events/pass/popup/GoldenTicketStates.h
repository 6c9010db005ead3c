#pragma once

#include "events/pass/popup/MilestonesRewardsPopupController.h"

namespace Features::Missions {

/// Congratulates the player on a golden ticket that waits.
class GoldenTicketActivationState : public InnerState<> {
 public:
  GoldenTicketActivationState(PopupNeeds popup, Factory<MissionsPopupMilestonesUnlockState> unlock,
                              Factory<MissionsPopupMilestonesListState> list)
      : InnerState(std::move(popup)), _unlock(std::move(unlock)), _list(std::move(list)) {}

 private:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Factory<MissionsPopupMilestonesUnlockState> _unlock;
  Factory<MissionsPopupMilestonesListState> _list;
};

/// Opens the locks, spends the ticket, and has the premium rewards of the milestones behind the player claimed.
class MissionsPopupMilestonesUnlockState : public InnerState<> {
 public:
  MissionsPopupMilestonesUnlockState(PopupNeeds popup, Factory<MilestonesRewardsPopupController> rewardsPopup,
                                     Factory<MissionsPopupMilestonesListState> list)
      : InnerState(std::move(popup)), _rewardsPopup(std::move(rewardsPopup)), _list(std::move(list)) {}

 private:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Task<> ShowUnlockAnimations(const CancellationToken& token) const;
  Factory<MilestonesRewardsPopupController> _rewardsPopup;
  Factory<MissionsPopupMilestonesListState> _list;
};

}  // namespace Features::Missions
