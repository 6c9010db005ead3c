#include "app/splash/SplashScreenLoadingIndicatorController.h"

#include "base/FrameLoop.h"
#include "engine/scene/Scene.h"

namespace Common {

Task<> SplashScreenLoadingIndicatorController::OnInitialize(Ref<LoadingProgressModel>, CancellationToken token) {
  if (_splash->View) {
    Resources().AttachGameObject(_splash->View->Owner());
  } else {
    auto view =
        co_await OpenView<SplashScreenView>(SplashScreenView::kTemplate, Engine::Scene::Current().Root(), token);
    _splash->View = *view;
  }
  Subscriptions().Attach(
      _loadingProgressService->OnFinishSegment.Subscribe(this, &SplashScreenLoadingIndicatorController::Show));
}

void SplashScreenLoadingIndicatorController::Show(float progress) {
  if (_splash->View) _splash->View->SetProgressValue(progress);
}

Task<> SplashScreenLoadingIndicatorController::Running(CancellationToken token) {
  co_await WaitUntil([this] { return IsFinished(); }, token);
  Show(1);
}

Task<> SplashScreenLoadingIndicatorController::OnStop(bool isForced) {
  auto view = _splash->View;
  if (!isForced) co_await WaitUntil([view] { return !view || view->IsFilled(); });
  if (view) co_await view->Hide(isForced);
}

}  // namespace Common
