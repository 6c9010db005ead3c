#include "app/splash/SplashScreenLoadingIndicatorController.h"

#include "base/FrameLoop.h"

namespace Common {

Task<> SplashScreenLoadingIndicatorController::OnInitialize(Ref<LoadingProgressModel>, CancellationToken) {
  if (_loadingView) Resources().AttachGameObject(_loadingView->Owner());
  Subscriptions().Attach(
      _loadingProgressService->OnFinishSegment.Subscribe(this, &SplashScreenLoadingIndicatorController::Show));
  return {};
}

void SplashScreenLoadingIndicatorController::Show(float progress) {
  if (_loadingView) _loadingView->SetProgressValue(progress);
}

Task<> SplashScreenLoadingIndicatorController::Running(CancellationToken token) {
  co_await WaitUntil([this] { return IsFinished(); }, token);
  Show(1);
}

Task<> SplashScreenLoadingIndicatorController::OnStop(bool isForced) {
  auto view = _loadingView;
  if (!isForced) co_await WaitUntil([view] { return !view || view->IsFilled(); });
  if (view) co_await view->Hide(isForced);
}

}  // namespace Common
