/*
 * Declares the states of a visit to the second farm. The root state holds factories for the
 * controllers it starts and for the core state it enters once they are up. The core state listens
 * to the canvas, frees the camera while it runs and leaves for the map. Reloading means leaving
 * through a factory for the root state itself, so nothing of the old visit is reset in place.
 */
#pragma once
#include "farm/v2/api/RootFarmV2State.h"
#include "farm/v2/scene/FarmV2Controllers.h"
#include "map/scene/api/SideScreenState.h"
#include "presentation/badges/BadgeControllers.h"
#include "presentation/windows/MultiTouchController.h"

namespace Features::FarmV2 {

// Adds no behaviour to its base; it serves as the state machine type that the root state names in
// its own base.
class FarmV2StateMachine : public Common::InternalStateMachine {
 public:
  using InternalStateMachine::InternalStateMachine;
};

/// Asks for a fresh start of the farm.
class FarmV2ReloadStateEvent : public AnonymousControllerEvent {};

/// The player looks around until the cross button leads back to the map.
class FarmV2CoreState : public State<> {
 public:
  FarmV2CoreState(Ref<FarmV2CameraViewModel> camera, Ref<Farm::FarmCanvas> canvas, Factory<Common::RootMapState> map)
      : _camera(std::move(camera)), _canvas(std::move(canvas)), _map(std::move(map)) {}

  // The back key takes the same way out as the cross button.
  void OnBackKeyPressed() override { LeaveForMap(); }

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;
  void LeaveForMap();

  Ref<FarmV2CameraViewModel> _camera;
  Ref<Farm::FarmCanvas> _canvas;
  Factory<Common::RootMapState> _map;
};

/// One visit to the second farm.
class RootFarmV2StateImplementation : public Common::SideScreenState<Common::RootFarmV2State, FarmV2StateMachine> {
 public:
  struct Needs {
    Factory<FarmV2UpdateDataController> UpdateData;
    Factory<FarmV2InitMapController> World;
    Factory<FarmV2UiController> Interface;
    Factory<Common::MultiTouchController> MultiTouch;
    Factory<Common::FarmV2BadgesController> Badges;
    Factory<FarmV2CoreState> Core;
    // Makes the state that follows this one when a FarmV2ReloadStateEvent arrives.
    Factory<Common::RootFarmV2State> Again;
  };
  RootFarmV2StateImplementation(ScreenNeeds screen, Needs needs)
      : SideScreenState(std::move(screen)), _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(FarmV2RequestStateEvent request, CancellationToken token) override;
  bool HandleEvent(const ControllerEvent& event) override;
  Task<std::vector<StackEntry>> Start(CancellationToken token);

  Needs _use;
};

}  // namespace Features::FarmV2
