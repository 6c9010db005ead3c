#pragma once
#include "framework/controllers/Controller.h"

namespace Common {

/// How far the pipeline is.
struct LoadingProgressModel {
  float CurrentProgress = 0;
  Event<const LoadingProgressModel&> OnProgress;
  Event<> OnCompleted;  ///< at each call that finds it complete

  bool IsCompleted() const { return CurrentProgress >= 1; }
  void NextStep(float weight);
  void Complete();
};

/// Shows the loading. Its running ends when all is loaded, its stop when it is hidden.
class LoadingProgressController : public Controller<Ref<LoadingProgressModel>> {};

}  // namespace Common
