#pragma once
#include "app/loading/LoadingProgressController.h"
#include "app/splash/SplashScreenView.h"
#include "common/startup/LoadingProgress.h"

namespace Common {

/// Moves the splash screen's bar with the loading and hides it when all is loaded.
class SplashScreenLoadingIndicatorController : public LoadingProgressController {
 public:
  SplashScreenLoadingIndicatorController(Ref<SplashScreen> splash, Ref<ILoadingProgressService> progress)
      : _loadingView(splash->View), _loadingProgressService(std::move(progress)) {}

 protected:
  Task<> OnInitialize(Ref<LoadingProgressModel> model, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;

 private:
  bool IsFinished() const { return _loadingProgressService->CurrentProgress() >= 1; }
  void Show(float progress);

  Engine::Link<SplashScreenView> _loadingView;  // none when the game has begun anew
  Ref<ILoadingProgressService> _loadingProgressService;
};

}  // namespace Common
