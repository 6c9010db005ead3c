#include "map/win-streak/rules/WinStreakUpdateStatusController.h"

#include "base/FrameLoop.h"
#include "base/RaisedFlag.h"

namespace Features::WinStreak {

Task<> WinStreakUpdateStatusController::OnInitialize(CancellationToken) {
  Listen(_use.Lifecycle->ApplicationFocuses, [this](bool isFocused) {
    if (isFocused) _use.Status->StopEventIfNeed();
  });
  Listen(_use.Facade->ConfigReceived, [this](bool isEmptyConfigReplaced) {
    _use.Status->StopEventIfNeed();
    if (isEmptyConfigReplaced) TryToStart().Forget();
  });
  Listen(_use.Flags->OnUpdateFeatures, [this] {  // the flag may come after the map
    _use.Status->StopEventIfNeed();
    TryToStart().Forget();
  });
  return {};
}

Task<> WinStreakUpdateStatusController::Running(CancellationToken token) {
  _use.Status->StopEventIfNeed();
  TryToStart().Forget();
  _use.TutorialLevels->ProcessProgress();
  if (_use.Status->GetTimeToEnd() > 0) StopAtEnd(GetCancellationToken(token)).Forget();
  return {};
}

Task<> WinStreakUpdateStatusController::TryToStart() {
  if (_isWaitingForStart || !_use.Status->CanStartEvent()) co_return;
  RaisedFlag waiting(_isWaitingForStart);
  if (!_use.Assets->AreAssetsReady()) co_await _use.Assets->WaitUntilAssetsReady(GetCancellationToken());
  _use.Status->StartEventIfNeed();
}

Task<> WinStreakUpdateStatusController::StopAtEnd(CancellationToken token) {
  co_await Delay(_use.Status->GetTimeToEnd() + ExtraCheckTimeInSeconds, token);
  _use.Status->StopEventIfNeed();
}

}  // namespace Features::WinStreak
