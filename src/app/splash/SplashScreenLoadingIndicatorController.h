#pragma once
#include "app/loading/LoadingProgressController.h"
#include "app/splash/SplashScreenView.h"
#include "common/startup/LoadingProgress.h"
#include "presentation/windows/OpensViews.h"

namespace Common {

/// Moves the splash screen's bar with the loading and hides it when all is loaded. A game that begins anew gets another
/// splash screen.
class SplashScreenLoadingIndicatorController : public LoadingProgressController, public OpensViews {
 public:
  SplashScreenLoadingIndicatorController(Ref<SplashScreen> splash, Ref<ILoadingProgressService> progress)
      : _splash(std::move(splash)), _loadingProgressService(std::move(progress)) {}

 protected:
  Task<> OnInitialize(Ref<LoadingProgressModel> model, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;

 private:
  bool IsFinished() const { return _loadingProgressService->CurrentProgress() >= 1; }
  void Show(float progress);

  Ref<SplashScreen> _splash;
  Ref<ILoadingProgressService> _loadingProgressService;
};

}  // namespace Common
