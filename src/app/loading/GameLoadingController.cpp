#include "app/loading/GameLoadingController.h"

#include "framework/controllers/RunController.h"

namespace Common {

void LoadingProgressModel::NextStep(float weight) {
  CurrentProgress = std::clamp(CurrentProgress + weight, 0.f, 1.f);
  OnProgress(*this);
  if (IsCompleted()) OnCompleted();
}

void LoadingProgressModel::Complete() {
  CurrentProgress = 1;
  OnCompleted();
}

Task<> GameLoadingController::OnInitialize(LoadingInitializationArgs args, CancellationToken token) {
  _args = std::move(args);
  _progress = std::make_shared<LoadingProgressModel>();
  _loadingProgress = Children().Create(_loadingProgressFactory);
  co_await _loadingProgress->Initialize(_progress, token);
}

Task<LoadingModel> GameLoadingController::RunningForResult(CancellationToken token) {
  auto& pipeline = _args.Pipeline->Steps();
  std::vector<Ref<Controller<>>> steps;
  for (auto& step : pipeline) steps.push_back(Children().Create(step->StepFactory));
  auto showing = _loadingProgress->Execute(token);
  for (auto& step : steps) {
    if (token.IsCancelled()) co_return LoadingModel{.IsInterrupted = true};
    _progress->NextStep(1 / float(steps.size()));
    co_await step->Initialize({}, token);
    co_await step->Execute(token);
    co_await Kill(step);
  }
  co_await _args.InitializeSessionController();
  co_await std::move(showing);
  co_await Kill(_loadingProgress);
  co_return LoadingModel();
}

}  // namespace Common
