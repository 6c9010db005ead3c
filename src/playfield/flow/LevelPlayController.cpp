/*
 * Runs a level: it starts the state machine at the core state, gathers the ECS features and sets
 * the world ticking, then waits until machine or world ends and returns the machine's answer.
 * Meanwhile it meets the closing of the window with a question. OnInitialize must have run before
 * RunningForResult, which takes over the task of the world.
 */
#include "playfield/flow/LevelPlayController.h"

#include "base/RaisedFlag.h"
#include "base/WhenAll.h"
#include "engine/app/Lifecycle.h"
#include "playfield/flow/CorePlayfieldState.h"
#include "playfield/flow/PlayfieldStateMachine.h"
#include "playfield/flow/UserPlayfieldSystems.h"
#include "presentation/localization/Terms.h"
#include "presentation/windows/alerts/NativePopupController.h"

namespace Features::Playfield {

Task<> LevelPlayController::OnInitialize(LevelRequest request, CancellationToken token) {
  _machine = Children().Create(_use.Machine);
  co_await _machine->Initialize({StateMachineTools::GoTo(_use.Core, "").WithoutPayload()}, token);
  token.ThrowIfCancelled();
  auto setups = UserPlayfieldSystems::GetSystemSetups(*_use.Deal, FeaturesOf(*request));
  // Registered before the runner is made, which gets the same setups.
  _use.Setups->RegisterEcsFeatureSetups(setups);
  _runner = Children().Create(_use.Runner);
  co_await _runner->Initialize(setups, token);
  token.ThrowIfCancelled();
  _world = _runner->Execute(token);  // the intro begins behind the loader
  // Comes last, since the handler uses _machine.
  Listen(Engine::Lifecycle::Current().Closing, &LevelPlayController::OnWindowClosing);
}

void LevelPlayController::OnWindowClosing(bool& isAsked) {
  if (_isAsking || _machine->IsLevelOver()) return;
  isAsked = true;
  AskBeforeQuitting().Forget();
}

Task<> LevelPlayController::AskBeforeQuitting() {
  using namespace Common::Localization::Playfield;
  // Stays raised while the alert is open, so closing again doesn't open a second one.
  RaisedFlag asking(_isAsking);
  Common::NativeAlertConfig question{.TitleKey = MenuPlayfieldPopup_Title,
                                     .MessageKey = MenuPlayfieldPopup_Description,
                                     .PositiveButtonKey = MenuPlayfieldPopup_Quit,
                                     .NegativeButtonKey = MenuPlayfieldPopup_Play,
                                     .IsCancellable = true};
  auto answer = co_await Children().RunToDisposeForResult(_use.Alert, std::move(question));
  if (answer == Engine::AlertAnswer::Positive) Engine::Lifecycle::Current().Quit();
}

Data::AdditionalLevelFeatures LevelPlayController::FeaturesOf(const RequestPlayfieldStatePayload& request) const {
  Data::AdditionalLevelFeatures features(request.StartLevelConfig);
  // Flag points to a member of features, so each bound feature overwrites its own flag on top of
  // what the start config gave.
  for (auto& feature : _use.MetaFeatures) features.*feature.Row().Flag = feature.Create()->TakesPart(request);
  return features;
}

Task<StackInstruction> LevelPlayController::RunningForResult(CancellationToken token) {
  co_await WhenAny(TaskList(std::move(_world), _machine->Execute(token)));
  token.ThrowIfCancelled();
  auto& next = _machine->Result().Value;
  // No answer, an answer without an entry and an entry that is only an exit all name no root
  // state, so the level fails here.
  if (!next || !next->Entry || next->Entry->IsExitControllerInfo()) {
    throw InvalidOperation("The level has ended without saying where to go");
  }
  co_return *next;
}

}  // namespace Features::Playfield
