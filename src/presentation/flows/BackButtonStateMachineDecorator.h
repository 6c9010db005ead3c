#pragma once
#include "framework/states/BaseStateMachineDecorator.h"
#include "presentation/flows/IBadgesAlignerFacade.h"

namespace Common {

/// Hands the device's back key to the state that runs.
class BackButtonStateMachineDecorator : public BaseStateMachineDecorator {
 public:
  explicit BackButtonStateMachineDecorator(Ref<IBlackoutMaintenanceActivityProvider> maintenance)
      : _blackoutMaintenanceActivityProvider(std::move(maintenance)) {}
  Task<> OnBeforeExecute(Ref<ControllerBase> state, const StateStack& stacked) override;

 protected:
  Task<> OnInitialize(IStackController* machine, CancellationToken token) override;

 private:
  void CheckIfQuitMenuButtonIsPressed();

  Ref<IBlackoutMaintenanceActivityProvider> _blackoutMaintenanceActivityProvider;
  Ref<ControllerBase> _currentController;
};

/// After each state the badges on the screen find their places anew.
class BadgeAlignersStateMachineDecorator : public BaseStateMachineDecorator {
 public:
  explicit BadgeAlignersStateMachineDecorator(Ref<IBadgesAlignerFacade> badges)
      : _badgesAlignerFacade(std::move(badges)) {}
  Task<> OnAfterStop(Ref<ControllerBase> state, const StateStack& stacked) override;

 private:
  Ref<IBadgesAlignerFacade> _badgesAlignerFacade;
};

}  // namespace Common
