#include "playfield/flow/RootPlayFieldState.h"

#include "playfield/flow/LevelPlayController.h"
#include "playfield/flow/LevelPublisher.h"
#include "playfield/flow/LevelRecorder.h"
#include "playfield/flow/LevelSceneController.h"
#include "playfield/flow/StartParts.h"
#include "playfield/presentation/background/LoadPlayfieldBackgroundController.h"
#include "playfield/simulator/PlayfieldSimulatorBase.h"
#include "presentation/windows/popups/FailurePopupController.h"

namespace Features::Playfield {

Task<> RootPlayFieldState::OnInitialize(RequestPlayfieldStatePayload payload, CancellationToken token) {
  _request = std::make_shared<const RequestPlayfieldStatePayload>(std::move(payload));
  try {
    co_await Start(token);
  } catch (...) {
    if (_request->OnFailedToStart) _request->OnFailedToStart();
    token.ThrowIfCancelled();
    Logger().Error("The level could not start", std::current_exception());
    if (auto play = std::exchange(_play, nullptr)) play->Dispose();
  }
}

Task<> RootPlayFieldState::Start(CancellationToken token) {
  _use.Publisher->PublishRequest(*_request, Resources());
  _use.Recorder->OnStarting(*_request);
  Data::Extensions::AddNewStackCards(*_request->LevelProperty);
  auto generating = GenerateLevelProperty(token);  // on a worker, while the scene loads
  co_await Children().Run(_use.Scene, _request, {.Token = token});
  auto deal = co_await std::move(generating);
  token.ThrowIfCancelled();
  _use.Publisher->PublishDeal(std::move(deal), Resources());

  co_await Children().Run(_use.Background, {}, {.Token = token});
  token.ThrowIfCancelled();
  co_await StartParts(Self(this), _use.Parts, _request, token);
  _play = Children().Create(_use.Play);
  co_await _play->Initialize(_request, token);
  token.ThrowIfCancelled();
  _use.Recorder->OnStarted(*_request);
}

Task<Ref<Data::LevelPropertyBase>> RootPlayFieldState::GenerateLevelProperty(CancellationToken token) {
  return Children().RunToDisposeForResult(
      _use.Simulator,
      {.OriginalLevelProperty = _request->LevelProperty,
       .Statistics = std::make_shared<Simulator::SimulatorStatistics>(),
       .PlayfieldEcsSimulatorArgs = Simulator::PlayfieldEcsSimulatorArgs::SimulationWithoutReward},
      {.Token = std::move(token)});
}

Task<StackInstruction> RootPlayFieldState::RunningForResult(CancellationToken token) {
  if (_play) _use.Recorder->OnShown();
  auto next = co_await Play(token);
  if (token.IsCancelled()) co_return Exit();
  DivingEvent(PlayfieldLeavingEvent());
  if (next.HasValue()) co_return next;
  if (_play) _play->Dispose();  // with its windows, and whatever keeps touches away
  co_await Children().RunToDispose(_use.FailurePopup, {}, {.Token = token});
  co_return GoToPreviousRootState();
}

Task<StackInstruction> RootPlayFieldState::Play(CancellationToken token) {
  try {
    if (_play) co_return co_await ExecuteForQuickResult(_play, token);
  } catch (...) {
    if (!token.IsCancelled()) Logger().Error("The level could not go on", std::current_exception());
  }
  co_return StackInstruction();
}

StackInstruction RootPlayFieldState::GoToPreviousRootState() const {
  auto exit = *_request->PlayfieldExitStates->ExitToPreviousRootState();
  exit.IsFinalState = false;  // the mark is for the level's own machine
  return std::make_shared<const StackedControllerInfo>(std::move(exit));
}

Task<> RootPlayFieldState::OnStop(bool) {
  _use.Recorder->OnEnded();
  return {};
}

}  // namespace Features::Playfield
