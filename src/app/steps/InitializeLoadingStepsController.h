#pragma once
#include "common/startup/LoadingStep.h"

namespace Common {

/// Runs all loading steps, those of one order together.
class InitializeLoadingStepsController : public Controller<> {
 public:
  explicit InitializeLoadingStepsController(Many<LoadingStepFactory> steps) : _steps(std::move(steps)) {}

 protected:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override;

 private:
  static Task<> RunToDispose(Ref<BaseLoadingStepController> step, CancellationToken token);
  Many<LoadingStepFactory> _steps;
};

}  // namespace Common
