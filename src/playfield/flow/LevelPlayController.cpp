#include "playfield/flow/LevelPlayController.h"

#include <set>

#include "base/WhenAll.h"
#include "playfield/flow/CorePlayfieldState.h"
#include "playfield/flow/PlayfieldStateMachine.h"
#include "playfield/flow/UserPlayfieldSystems.h"

namespace Features::Playfield {

Task<> LevelPlayController::OnInitialize(LevelRequest request, CancellationToken token) {
  _machine = Children().Create(_use.Machine);
  co_await _machine->Initialize({StateMachineTools::GoTo(_use.Core, "").WithoutPayload()}, token);
  token.ThrowIfCancelled();
  auto setups = UserPlayfieldSystems::GetSystemSetups(
      *_use.Deal, Data::AdditionalLevelFeatures(request->StartLevelConfig), AbsentFeatures(*request));
  _use.Setups->RegisterEcsFeatureSetups(setups);
  _runner = Children().Create(_use.Runner);
  co_await _runner->Initialize(setups, token);
  token.ThrowIfCancelled();
  _world = _runner->Execute(token);  // the intro begins behind the loader
}

EcsBusinessFeatures LevelPlayController::AbsentFeatures(const RequestPlayfieldStatePayload& request) const {
  std::set<EcsFeatures::PlayfieldFeature> present;
  for (auto& feature : _use.MetaFeatures) {
    if (feature.Create()->TakesPart(request)) present.insert(feature.Row().Systems);
  }
  EcsBusinessFeatures absent;
  for (auto& row : LevelMetaFeatures::Rows) {
    if (!present.contains(row.Systems)) absent.push_back(&EcsFeatures::GetFeature(row.Systems));
  }
  return absent;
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
