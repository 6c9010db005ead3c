#pragma once
#include "farm/season/api/FarmRequests.h"
#include "farm/season/api/FarmScreen.h"
#include "farm/season/hud/FarmUiController.h"
#include "farm/season/scene/FarmMapController.h"
#include "farm/season/scene/FarmMusicController.h"
#include "map/scene/api/SideScreenState.h"
#include "presentation/badges/BadgeControllers.h"
#include "presentation/windows/MultiTouchController.h"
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

/// One visit to the farm: its world, canvas, music and badges, and the machine of its states.
class RootFarmStateImplementation : public Common::SideScreenState<Common::RootFarmState, FarmStateMachine> {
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
    Factory<FarmDistributionState> Distribution;
    Factory<Offers::RootInAppState> InApps;
    Joined<FarmStates> Others;
    Factory<Common::RootFarmState> Again;
    Factory<Common::RootMapState> Map;
    Optional<IWayToHallOfFarms> HallOfFarms;
  };
  RootFarmStateImplementation(ScreenNeeds screen, Needs needs)
      : SideScreenState(std::move(screen)), _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(Common::RequestFarmStateEvent request, CancellationToken token) override;
  bool HandleEvent(const ControllerEvent& event) override;
  Task<> OnStop(bool isForced) override;
  Task<std::vector<StackEntry>> Start(CancellationToken token);
  std::vector<StackEntry> GetChainOfStates() const;

  Needs _use;
  Common::RequestFarmStateEvent _request{nullptr};
};

}  // namespace Features::Farm
