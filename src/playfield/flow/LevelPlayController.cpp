#include "playfield/flow/LevelPlayController.h"

#include "base/WhenAll.h"
#include "playfield/flow/CorePlayfieldState.h"
#include "playfield/flow/PlayfieldStateMachine.h"
#include "playfield/flow/UserPlayfieldSystems.h"

namespace Features::Playfield {

Task<> LevelPlayController::OnInitialize(LevelRequest request, CancellationToken token) {
  _machine = Children().Create(_use.Machine);
  co_await _machine->Initialize({StateMachineTools::GoTo(_use.Core, "").WithoutPayload()}, token);
  token.ThrowIfCancelled();
  auto setups = UserPlayfieldSystems::GetSystemSetups(*_use.Deal, FeaturesOf(*request));
  _use.Setups->RegisterEcsFeatureSetups(setups);
  _runner = Children().Create(_use.Runner);
  co_await _runner->Initialize(setups, token);
  token.ThrowIfCancelled();
  _world = _runner->Execute(token);  // the intro begins behind the loader
}

Data::AdditionalLevelFeatures LevelPlayController::FeaturesOf(const RequestPlayfieldStatePayload& request) const {
  Data::AdditionalLevelFeatures features(request.StartLevelConfig);
  for (auto& feature : _use.MetaFeatures) features.*feature.Row().Flag = feature.Create()->TakesPart(request);
  return features;
}

Task<StackInstruction> LevelPlayController::RunningForResult(CancellationToken token) {
  co_await WhenAny(TaskList(std::move(_world), _machine->Execute(token)));
  token.ThrowIfCancelled();
  auto& next = _machine->Result().Value;
  if (!next || !next->Entry || next->Entry->IsExitControllerInfo()) {
    throw InvalidOperation("The level has ended without saying where to go");
  }
  co_return *next;
}

}  // namespace Features::Playfield
