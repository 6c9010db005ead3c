#include "app/session/MainGameSessionController.h"

#include "app/funnel/LoadingFunnelTimer.h"
#include "app/saves/SaveTroublesController.h"
#include "app/session/FailureNoticesController.h"
#include "app/steps/InitializeLoadingStepsController.h"
#include "engine/app/Application.h"
#include "engine/input/Input.h"
#include "framework/controllers/RunController.h"
#include "framework/states/StateController.h"
#include "presentation/windows/popups/FailurePopupController.h"

namespace Common {

static constexpr int TargetFrameRate = 60;
static constexpr bool IsMultitouchEnabled = false;
static const Features::Map::Data::LevelCost::LevelCostSeed kFirstMapLevelsCost{0, "FirstMapLevelsCost"};

Task<> MainGameSessionController::OnInitialize(CancellationToken token) {
  Subscribe();
  _use.LoadingProgress->FinishSegment(LoadingSegment::ContextInstall);
  co_await Children().RunToDispose(_use.LoadingSteps, {}, {.Token = token});
  token.ThrowIfCancelled();  // the player may close the game at any time
  _use.LoadingProgress->FinishSegment(LoadingSegment::PreloadingSteps);

  Update(*_use.Unsynced, [](UnsyncedData& data) { ++data.LaunchCounter; });
  _use.LoadingFunnel->Start();
  _use.LoadingFunnel->StartNode(LoadingFunnelNodeNames::InitMainGameSession, "");
  if (_use.PrivacyPolicy->PrivacyPolicyState() != PrivacyPolicyState::AnyNotAccepted) RunServicesInitialization();
  Children().Run(_use.ApplicationMetrics, {}, {.Token = token}).Forget();
  co_await Children().Run(_use.LevelCosts, kFirstMapLevelsCost, {.Token = token});
  token.ThrowIfCancelled();

  auto settings = _use.Unsynced->Get();
  _use.Audio->SetMusicVolumeActive(settings->IsMusicEnabled);
  _use.Audio->SetSfxVolumeActive(settings->IsSoundEnabled);
  Engine::Application::SetTargetFrameRate(TargetFrameRate);
  Engine::Input::Current().IsMultiTouch = IsMultitouchEnabled;
  _use.LoadingProgress->FinishSegment(LoadingSegment::MainGameSession);

  co_await Children().Run(_use.Prewarm, {}, {.Token = token});
  token.ThrowIfCancelled();
  Children().Run(_use.FeaturesPreload, {}, {.Token = token}).Forget();
  _rootStateMachineController = Children().Create(_use.RootStates);
  co_await _rootStateMachineController->Initialize(_use.FirstRootStates->GetChainOfStates(), token);

  _use.LoadingFunnel->FinishNode(LoadingFunnelNodeNames::InitMainGameSession);
  _use.LoadingFunnel->Finish();
  LoadingFunnelTimer::Dispose();
  TryShowBlackoutModePopup().Forget();
}

void MainGameSessionController::Subscribe() {
  using Session = MainGameSessionController;
  Listen(_use.PrivacyPolicy->OnAccept, &Session::RunServicesInitialization);
  Listen(_use.Maintenance->BlackoutMaintenanceActivityChangedEvent, &Session::TryShowBlackoutModePopup);
  Listen(_use.MultipleTabs->MultipleTabsActivityChangedEvent, &Session::TryShowMultipleTabsPopup);
  Listen(_use.Lifecycle->ApplicationPauses, [this](bool isPaused) {
    if (!isPaused) TryShowBlackoutModePopup().Forget();
  });
}

/// Root states follow one another for as long as the game runs. When none is left, the game begins anew.
Task<> MainGameSessionController::Running(CancellationToken token) {
  Children().Run(_use.SaveTroubles, {}, {.Token = token}).Forget();
  _failureNotices = Children().Create(_use.FailureNotices);
  co_await _failureNotices->Initialize({}, token);
  _failureNotices->Execute(token).Forget();
  std::exception_ptr failure;
  try {
    co_await _rootStateMachineController->Execute(token);
  } catch (...) {
    failure = std::current_exception();
  }
  if (token.IsCancelled()) co_return;
  Logger().Error("No root state is left", failure);
  co_await Kill(_rootStateMachineController, true);  // with its loader
  co_await Children().RunToDispose(_use.FailurePopup, {}, {.Token = token});
  if (!token.IsCancelled()) BubbleEvent(RestartGameRequest());
}

bool MainGameSessionController::HandleEvent(const ControllerEvent& event) {
  auto* failure = event.As<ControllerFailedEvent>();
  if (failure && _failureNotices && std::dynamic_pointer_cast<AnyState>(failure->Sender())) {
    _failureNotices->OnStateFailed();
  }
  if (!event.As<ServicesInitializationEvent>()) return GameSessionController::HandleEvent(event);
  RunServicesInitialization();
  return true;
}

void MainGameSessionController::RunServicesInitialization() {
  auto runtime = _use.Runtime->Get();
  if (runtime->IsServicesInitialized) return;
  RunOptions options{.Token = GetCancellationToken()};
  if (runtime->IsUserDeleteInSession) {
    Children().Run(_use.SessionRestart, {}, options).Forget();
  } else {
    Children().Run(_use.ServicesInitialization, {}, options).Forget();
  }
  Update(*_use.Runtime, [](RuntimeData& data) { data.IsServicesInitialized = true; });
}

template <class T>
bool MainGameSessionController::HasRunningChild() const {
  return std::ranges::any_of(Children().Controllers(), [](auto& child) {
    return dynamic_cast<T*>(child.get()) && child->CurrentState() != ControllerState::Stopped;
  });
}

Task<> MainGameSessionController::TryShowBlackoutModePopup() {
  if (!_use.Maintenance->IsBlackoutMaintenanceActive()) co_return;
  if (HasRunningChild<BlackoutMaintenanceModePopupController>()) co_return;
  co_await Children().RunToDispose(_use.MaintenancePopup, {}, {.Token = GetCancellationToken()});
}

Task<> MainGameSessionController::TryShowMultipleTabsPopup() {
  if (!_use.MultipleTabs->IsSessionBlockedByMultipleTabs()) co_return;
  if (HasRunningChild<MultipleTabsPopupController>()) co_return;
  co_await Children().RunToDispose(_use.MultipleTabsPopup, {}, {.Token = GetCancellationToken()});
}

}  // namespace Common
