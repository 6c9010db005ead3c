#pragma once
#include <bitset>

#include "base/Event.h"

namespace Common {

/// The stretches of the start. The step that does one finishes it, once; the splash screen closes when all are
/// finished.
enum class LoadingSegment {
  ContextInstall,
  PreloadingSteps,
  MainGameSession,
  LoadingMap,
  LoadingMapConfigs,
  UpdateBonuses,
  MapControllers,
  InitializeStateMachines,
  InitializeParticles,
  InitializePools,
  FinishLoading,
};
inline constexpr int kLoadingSegments = int(LoadingSegment::FinishLoading) + 1;

class ILoadingProgressService {
 public:
  virtual ~ILoadingProgressService() = default;
  Event<float> OnFinishSegment;  ///< with the progress, from 0 to 1
  Event<> OnFinishAllSegments;
  virtual float CurrentProgress() const = 0;
  /// Nothing happens when it is finished already.
  virtual void FinishSegment(LoadingSegment segment) = 0;
};

class LoadingProgressService : public Object, public ILoadingProgressService {
 public:
  float CurrentProgress() const override;
  void FinishSegment(LoadingSegment segment) override;

 private:
  std::bitset<kLoadingSegments> _finished;
};

}  // namespace Common
