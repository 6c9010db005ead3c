/*
 * Declares the root state that carries one visit of the map, from loading to the answer that names
 * the next root state. The framework enters through the protected overrides, and the private
 * coroutines split the start, the run and the recovery into steps. Those steps share the payload,
 * the world, the machine and the start's failure as fields. What the state creates comes from the
 * factories in Needs.
 */
#pragma once
#include "common/player/repositories/SaveNotifier.h"
#include "framework/systems/RunEcsSystemsController.h"
#include "map/hub/api/MapMachine.h"
#include "map/scene/MapViewController.h"
#include "map/scene/api/RootMapState.h"
#include "map/scene/loading/MapDataController.h"
#include "map/scene/loading/MapEntrySteps.h"
#include "presentation/badges/BadgeControllers.h"
#include "presentation/windows/popups/FailurePopupController.h"

namespace Features::Map {

/// One visit of the map: loads its data and its screen, starts its world, and runs the hub's machine until that leads
/// to another root state. After any failure the player is told, and the map is entered anew.
class RootMapStateImplementation : public Common::RootMapState {
 public:
  // Taken by value and moved into the state, so a new dependency is added here and the constructor
  // stays as it is.
  struct Needs {
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::IRepository<Common::ICropDataPart>> Crops;
    Ref<Common::ILoadingFunnel> Funnel;
    Ref<Common::ILoadingProgressService> Progress;
    Ref<Common::IRequestSaveNotifier> Save;
    Ref<ObjectHolderAcrossControllersChildren<Common::RootMapStatePayload>> Payload;
    Factory<MapDataController> Data;
    Factory<MapViewController> View;
    Factory<UpdateEachOnEnterRootMapStateController> Updates;
    Factory<Common::Ecs::RunEcsSystemsController> World;
    Factory<Common::MapStateMachine> Machine;
    Factory<Common::IMapInitializeStateMachineStack> Chain;
    Factory<MapAssetsShadowPreloadController> NextMap;
    Factory<Common::MapBadgesController> Badges;
    Factory<Common::FailurePopupController> FailurePopup;
    // Makes the door that this class itself implements, so entering anew can go through a fresh
    // state.
    Factory<Common::RootMapState> Again;
    Joined<MapEntry> Features;
  };
  explicit RootMapStateImplementation(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(Ref<Common::RootMapStatePayload> payload, CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;
  bool HandleEvent(const ControllerEvent& event) override;

 private:
  Task<> Start(CancellationToken token);
  Task<> InitializeEcs(CancellationToken token);
  Task<> InitializeStateMachine(CancellationToken token);
  Task<> RunWorld(CancellationToken token);
  Task<> RunMachine(CancellationToken token);
  // Text and exception come by value: the coroutine's frame then keeps its own copies while it is
  // suspended, where references could outlive the caller's objects.
  Task<> Recover(std::string what, std::exception_ptr failure, int mapIndex);
  void EnterAgain(const Common::RootMapStatePayload& payload);

  Needs _use;
  Ref<Common::RootMapStatePayload> _payload;
  // Empty until the start has made it, like _machine below; code that may run earlier has to test
  // it first.
  Ref<Common::Ecs::RunEcsSystemsController> _world;
  Ref<Common::MapStateMachine> _machine;
  // Null as long as the start has not failed.
  std::exception_ptr _startFailure;
  bool _isRecovering = false;
};

}  // namespace Features::Map
