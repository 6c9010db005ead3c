#pragma once
#include "farm/season/api/FarmRequests.h"
#include "farm/season/api/FarmScreen.h"
#include "farm/season/hud/FarmUiController.h"
#include "farm/season/scene/FarmMapController.h"
#include "farm/season/scene/FarmMusicController.h"
#include "map/scene/api/RootMapState.h"
#include "presentation/badges/BadgeControllers.h"
#include "presentation/flows/CoreStateMachine.h"
#include "presentation/windows/MultiTouchController.h"
#include "presentation/windows/popups/FailurePopupController.h"
#include "store/offers/api/InAppStates.h"
#include "store/offers/api/InAppTriggerNotifier.h"

namespace Features::Farm {

class FarmStateMachine : public Common::CoreStateMachine {
 public:
  using CoreStateMachine::CoreStateMachine;

 protected:
  /// The dispatcher would run a state that fails again and again: the third failure of a visit closes the farm.
  Task<> OnBeforeStop(Ref<ControllerBase> state, const StateStack& stacked) override;

 private:
  int _failures = 0;
};

/// One visit to the farm: its world, canvas, music and badges, and the machine of its states. Whatever goes wrong, it
/// ends on the map.
class FarmScreenState : public Common::RootFarmState {
 public:
  struct Needs {
    Ref<IFarmProgressService> Progress;
    Ref<SeasonProgressRepository> Stored;
    Ref<IFarmService> Farm;
    Ref<IFarmAnalytics> Analytics;
    Ref<Offers::InAppTriggerNotifier> Messages;
    Ref<ObjectHolderAcrossControllersChildren<Common::RequestFarmStateEvent::Costs>> Costs;
    Factory<FarmMapController> World;
    Factory<FarmUiController> Interface;
    Factory<Common::MultiTouchController> MultiTouch;
    Factory<FarmMusicController> Music;
    Factory<Common::FarmBadgesController> Badges;
    Factory<Common::FailurePopupController> FailurePopup;
    Factory<FarmStateMachine> Machine;
    Factory<FarmDistributionState> Distribution;
    Factory<Offers::RootInAppState> InApps;
    Joined<FarmStates> Others;
    Factory<Common::RootFarmState> Again;
    Factory<Common::RootMapState> Map;
    Optional<IWayToHallOfFarms> HallOfFarms;
  };
  explicit FarmScreenState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(Common::RequestFarmStateEvent request, CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  bool HandleEvent(const ControllerEvent& event) override;
  Task<> OnStop(bool isForced) override;
  Task<> Start(CancellationToken token);
  std::vector<StackEntry> GetChainOfStates() const;
  Task<> RunMachine(CancellationToken token);

  Needs _use;
  Common::RequestFarmStateEvent _request{nullptr};
  Ref<FarmStateMachine> _machine;  // none when the farm could not be entered
};

}  // namespace Features::Farm
