#pragma once
#include "app/loading/LoadingPipeline.h"
#include "app/loading/LoadingProgressController.h"

namespace Common {

struct LoadingInitializationArgs {
  Ref<LoadingPipeline> Pipeline;
  std::function<Task<>()> InitializeSessionController;
};

struct LoadingModel {
  bool IsInterrupted = false;  ///< cancelled between two steps
};

/// Runs the pipeline and initializes the session while the loading is shown. Ends when that is hidden.
class GameLoadingController : public ControllerWithResult<LoadingInitializationArgs, LoadingModel> {
 public:
  explicit GameLoadingController(Factory<LoadingProgressController> progress)
      : _loadingProgressFactory(std::move(progress)) {}

 protected:
  Task<> OnInitialize(LoadingInitializationArgs args, CancellationToken token) override;
  Task<LoadingModel> RunningForResult(CancellationToken token) override;

 private:
  Factory<LoadingProgressController> _loadingProgressFactory;
  LoadingInitializationArgs _args;
  Ref<LoadingProgressModel> _progress;
  Ref<LoadingProgressController> _loadingProgress;
};

}  // namespace Common
