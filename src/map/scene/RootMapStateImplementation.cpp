#include "map/scene/RootMapStateImplementation.h"

#include "base/Log.h"
#include "common/player/queries/CropQueries.h"
#include "map/systems/MapSystems.h"
#include "presentation/flows/CommonRequests.h"

namespace Features::Map {

namespace FunnelNodes = Common::LoadingFunnelNodeNames;
using Common::LoadingSegment;

Task<> RootMapStateImplementation::OnInitialize(Ref<Common::RootMapStatePayload> payload, CancellationToken token) {
  _payload = std::move(payload);
  try {
    co_await Start(GetCancellationToken(token));
  } catch (const OperationCanceled&) {
    throw;
  } catch (...) {
    _startFailure = std::current_exception();
    // The state runs, and tells the player, only when the splash screen has gone.
    for (int segment = 0; segment < Common::kLoadingSegments; ++segment) {
      _use.Progress->FinishSegment(LoadingSegment(segment));
    }
  }
}

Task<> RootMapStateImplementation::Start(CancellationToken token) {
  _use.Funnel->StartNode(FunnelNodes::InitRootMapState, "");
  if (_payload->ShouldBeSavedCurrentLevelIndexInPlayerData) {
    Update(
        *_use.Player, [&](auto& player) { player.LevelIndex = _payload->CropLevelIndex; },
        Common::UpdateReasonType::Common);
  }
  if (!IsLevelEnabled(*_use.Crops->Get(), Common::CropLevelIndex(0, 0))) {
    Update(*_use.Crops, [](auto& crops) { ExpandCropsPlayed(crops, Common::CropLevelIndex(0, 0)); });  // opens it
  }
  Subscriptions().Attach(_use.Payload->GetDisposableFromBindObject(_payload));
  co_await RunMapEntry(*this, _use.Features, MapEntryPlace::BeforeData, token);
  co_await Children().Run(_use.Data, _payload, {.Token = token});
  token.ThrowIfCancelled();
  co_await Children().Run(_use.View, _payload, {.Token = token});
  token.ThrowIfCancelled();
  _use.Progress->FinishSegment(LoadingSegment::LoadingMap);

  Children().Run(_use.Updates, {}, {.Token = token}).Forget();
  co_await InitializeEcs(token);
  co_await InitializeStateMachine(token);
  _use.Save->RequestSave();
  co_await RunMapEntry(*this, _use.Features, MapEntryPlace::Shown, token);
  _use.Progress->FinishSegment(LoadingSegment::FinishLoading);

  Children().Run(_use.NextMap, _payload->MapIndex, {.Token = token}).Forget();
  co_await RunMapEntry(*this, _use.Features, MapEntryPlace::Preloads, token);
  Children().Run(_use.Badges, {}, {.Token = token}).Forget();
  co_await RunMapEntry(*this, _use.Features, MapEntryPlace::Last, token);
  _use.Progress->FinishSegment(LoadingSegment::MapControllers);
  _use.Funnel->FinishNode(FunnelNodes::InitRootMapState);
}

Task<> RootMapStateImplementation::InitializeEcs(CancellationToken token) {
  _use.Funnel->StartNode(FunnelNodes::InitEcsMapFeatures, FunnelNodes::InitRootMapState);
  _world = Children().Create(_use.World);
  bool isHarvest = IsHarvestEnabled(*_use.Crops->Get(), *_use.Player->Get());
  co_await _world->Initialize(MapSystems::GetSystemSetups(true, isHarvest), token);
  token.ThrowIfCancelled();
  _use.Funnel->FinishNode(FunnelNodes::InitEcsMapFeatures);
}

Task<> RootMapStateImplementation::InitializeStateMachine(CancellationToken token) {
  _use.Funnel->StartNode(FunnelNodes::InitializeStateMachine, FunnelNodes::InitRootMapState);
  _machine = Children().Create(_use.Machine);
  co_await _machine->Initialize(_use.Chain.Create()->GetChainOfStates(_world->Contexts().Map, _payload));
  token.ThrowIfCancelled();
  _use.Funnel->FinishNode(FunnelNodes::InitializeStateMachine);
  _use.Progress->FinishSegment(LoadingSegment::InitializeStateMachines);
}

Task<StackInstruction> RootMapStateImplementation::RunningForResult(CancellationToken token) {
  if (_startFailure) {
    Recover("The map could not be entered", _startFailure, 0).Forget();  // the first map is always on the device
  } else {
    RunWorld(token).Forget();
    RunMachine(token).Forget();
  }
  return WaitForAnswer(Answer, std::move(token));
}

Task<> RootMapStateImplementation::RunWorld(CancellationToken token) {
  try {
    co_await _world->Execute(token);
  } catch (const OperationCanceled&) {
  } catch (...) {
    Recover("The map's world has failed", std::current_exception(), _payload->MapIndex).Forget();
  }
}

Task<> RootMapStateImplementation::RunMachine(CancellationToken token) {
  std::exception_ptr failure;
  try {
    co_await _machine->Execute(token);
  } catch (...) {
    failure = std::current_exception();
  }
  if (GetCancellationToken(token).IsCancelled() || _isRecovering) co_return;
  auto& result = _machine->Result().Value;
  StackEntry next = !failure && result ? result->Entry : nullptr;
  if (!next || next->IsGoBack) {
    co_await Recover("The map's flow has ended without saying where to go", failure, _payload->MapIndex);
  } else if (!next->IsExitControllerInfo()) {  // after a plain exit the game restarts or quits
    Complete(next);
  }
}

Task<> RootMapStateImplementation::Recover(std::string what, std::exception_ptr failure, int mapIndex) {
  if (std::exchange(_isRecovering, true)) co_return;
  Logger().Error(what, failure);
  if (_machine) co_await TryStop(_machine, true);
  co_await Children().RunToDispose(_use.FailurePopup, {}, {.Token = GetCancellationToken()});
  EnterAgain(Common::RootMapStatePayload::ToPlayerMarkerMap(mapIndex));
}

void RootMapStateImplementation::EnterAgain(const Common::RootMapStatePayload& payload) {
  Complete(GoTo(_use.Again).WithPayload(std::make_shared<Common::RootMapStatePayload>(payload)));
}

bool RootMapStateImplementation::HandleEvent(const ControllerEvent& event) {
  if (!event.As<Common::MainGameSessionRestartEvent>()) return RootMapState::HandleEvent(event);
  EnterAgain(Common::RootMapStatePayload::Entering(Common::GoToMapFlowType::SignIn));
  return true;
}

Task<> RootMapStateImplementation::OnStop(bool isForced) {
  if (_machine) co_await TryStop(_machine, isForced);
}

}  // namespace Features::Map
