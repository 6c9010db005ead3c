#pragma once
#include "base/Container.h"
#include "framework/controllers/Controller.h"

namespace Common {

/// What runs behind the splash screen before the session. Each is bound as one of these, in the order of their running.
struct LoadingStepData {
  std::string Name;
  std::function<Ref<Controller<>>()> StepFactory;
  std::vector<std::string> DependsOn = {};  ///< names of steps that have to come before it
};

class LoadingPipeline {
 public:
  explicit LoadingPipeline(Many<LoadingStepData> steps);
  const std::vector<Ref<LoadingStepData>>& Steps() const { return _steps; }

  /// A line for each step that stands before one it depends on.
  static std::vector<std::string> FindMisplaced(const std::vector<Ref<LoadingStepData>>& steps);

 private:
  std::vector<Ref<LoadingStepData>> _steps;
};

}  // namespace Common
