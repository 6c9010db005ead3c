#pragma once

#include "events/pass/MissionsPopupRelays.h"
#include "events/pass/popup/InnerState.h"

// Completed missions are celebrated first and claimed last, so a collection that is cut short begins anew.

namespace Features::Missions {

/// Shows what the completed missions pay besides points, and goes back.
class MissionsPopupBonusRewardsState : public InnerState<> {
 public:
  MissionsPopupBonusRewardsState(PopupNeeds popup, Ref<Common::IRewardFormatConverterFacade> formats)
      : InnerState(std::move(popup)), _formats(std::move(formats)) {}

 private:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Ref<Common::IRewardFormatConverterFacade> _formats;
};

/// Lets their points fly to the meter, which fills up to the balance that the claim will bring, and goes back.
class MissionsPopupMissionsPointsState : public InnerState<> {
 public:
  MissionsPopupMissionsPointsState(PopupNeeds popup, Ref<Common::IRepository<Common::FarmerPassData>> pass)
      : InnerState(std::move(popup)), _pass(std::move(pass)) {}

 private:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Task<> ShowMilestonesProgress(int currentBalance, CancellationToken token);
  Ref<Common::IRepository<Common::FarmerPassData>> _pass;
};

/// Turns the cells to their next missions, and claims.
class MissionsPopupChangeCompletedMissionsState : public InnerState<> {
 public:
  struct Needs {
    Ref<IFarmerPassFacade> Pass;
    Ref<MissionsRecoveryHandler> Recovery;
    Factory<MissionsPopupMilestonesRewardsState> Rewards;
    Factory<MissionsPopupListInputChoiceState> Choice;
  };
  MissionsPopupChangeCompletedMissionsState(PopupNeeds popup, Needs needs)
      : InnerState(std::move(popup)), _use(std::move(needs)) {}

 private:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Needs _use;
};

/// Ticks the completed missions off, and leads through the states above.
class MissionsPopupProgressState : public InnerState<> {
 public:
  struct Needs {
    Factory<MissionsPopupListInputChoiceState> Choice;
    Factory<MissionsPopupBonusRewardsState> Bonus;
    Factory<MissionsPopupMissionsPointsState> Points;
    Factory<MissionsPopupChangeCompletedMissionsState> Change;
  };
  MissionsPopupProgressState(PopupNeeds popup, Needs needs) : InnerState(std::move(popup)), _use(std::move(needs)) {}

 private:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Needs _use;
};

}  // namespace Features::Missions
