#include "app/session/MainGameSessionController.h"

#include "app/funnel/LoadingFunnelTimer.h"
#include "app/steps/InitializeLoadingStepsController.h"
#include "engine/app/Application.h"
#include "engine/input/Input.h"
#include "framework/controllers/RunController.h"

namespace Common {

static constexpr int TargetFrameRate = 60;
static constexpr bool IsMultitouchEnabled = false;
static const Features::Map::Data::LevelCost::LevelCostSeed kFirstMapLevelsCost{0, "FirstMapLevelsCost"};

Task<> MainGameSessionController::OnInitialize(CancellationToken token) {
  Subscribe();
  _loadingProgressService->FinishSegment(LoadingSegment::ContextInstall);
  co_await Children().RunToDispose(_initLoadingStepController, {}, {.Token = token});
  token.ThrowIfCancelled();  // the player may close the game at any time
  _loadingProgressService->FinishSegment(LoadingSegment::PreloadingSteps);

  Update(*_unsyncedRepository, [](UnsyncedData& data) { ++data.LaunchCounter; });
  _loadingFunnel->Start();
  _loadingFunnel->StartNode(LoadingFunnelNodeNames::InitMainGameSession, "");
  if (_privacyPolicyFacade->PrivacyPolicyState() != PrivacyPolicyState::AnyNotAccepted) RunServicesInitialization();
  Children().Run(_applicationMetricsController, {}, {.Token = token}).Forget();
  co_await Children().Run(_setUpProgressLevelCostDataController, kFirstMapLevelsCost, {.Token = token});
  token.ThrowIfCancelled();

  auto settings = _unsyncedRepository->Get();
  _audioManager->SetMusicVolumeActive(settings->IsMusicEnabled);
  _audioManager->SetSfxVolumeActive(settings->IsSoundEnabled);
  Engine::Application::SetTargetFrameRate(TargetFrameRate);
  Engine::Input::Current().IsMultiTouch = IsMultitouchEnabled;
  _loadingProgressService->FinishSegment(LoadingSegment::MainGameSession);

  co_await Children().Run(_globalPrewarmPrefabsController, {}, {.Token = token});
  token.ThrowIfCancelled();
  Children().Run(_featuresPreloadStartController, {}, {.Token = token}).Forget();
  _rootStateMachineController = Children().Create(_rootStateMachineControllerFactory);
  co_await _rootStateMachineController->Initialize(_firstRootStates->GetChainOfStates(), token);

  _loadingFunnel->FinishNode(LoadingFunnelNodeNames::InitMainGameSession);
  _loadingFunnel->Finish();
  LoadingFunnelTimer::Dispose();
  TryShowBlackoutModePopup().Forget();
}

void MainGameSessionController::Subscribe() {
  using Session = MainGameSessionController;
  auto& events = Subscriptions();
  events.Attach(_privacyPolicyFacade->OnAccept.Subscribe(this, &Session::RunServicesInitialization));
  events.Attach(_blackoutMaintenanceActivityProvider->BlackoutMaintenanceActivityChangedEvent.Subscribe(
      this, &Session::TryShowBlackoutModePopup));
  events.Attach(_multipleTabsActivityProvider->MultipleTabsActivityChangedEvent.Subscribe(
      this, &Session::TryShowMultipleTabsPopup));
  events.Attach(_applicationLifecycleNotifier->ApplicationPauses.Subscribe(this, [this](bool isPaused) {
    if (!isPaused) TryShowBlackoutModePopup().Forget();
  }));
}

Task<> MainGameSessionController::Running(CancellationToken token) {
  return _rootStateMachineController->Execute(std::move(token));
}

bool MainGameSessionController::HandleEvent(const ControllerEvent& event) {
  if (!event.As<ServicesInitializationEvent>()) return GameSessionController::HandleEvent(event);
  RunServicesInitialization();
  return true;
}

void MainGameSessionController::RunServicesInitialization() {
  auto runtime = _runtimeDataRepository->Get();
  if (runtime->IsServicesInitialized) return;
  RunOptions options{.Token = GetCancellationToken()};
  if (runtime->IsUserDeleteInSession) {
    Children().Run(_sessionRestartController, {}, options).Forget();
  } else {
    Children().Run(_servicesInitializationController, {}, options).Forget();
  }
  Update(*_runtimeDataRepository, [](RuntimeData& data) { data.IsServicesInitialized = true; });
}

template <class T>
bool MainGameSessionController::HasRunningChild() const {
  return std::ranges::any_of(Children().Controllers(), [](auto& child) {
    return dynamic_cast<T*>(child.get()) && child->CurrentState() != ControllerState::Stopped;
  });
}

Task<> MainGameSessionController::TryShowBlackoutModePopup() {
  if (!_blackoutMaintenanceActivityProvider->IsBlackoutMaintenanceActive()) co_return;
  if (HasRunningChild<BlackoutMaintenanceModePopupController>()) co_return;
  co_await Children().Run(_blackoutMaintenanceModePopupController, {}, {.Token = GetCancellationToken()});
}

Task<> MainGameSessionController::TryShowMultipleTabsPopup() {
  if (!_multipleTabsActivityProvider->IsSessionBlockedByMultipleTabs()) co_return;
  if (HasRunningChild<MultipleTabsPopupController>()) co_return;
  co_await Children().Run(_multipleTabsPopupController, {}, {.Token = GetCancellationToken()});
}

}  // namespace Common
