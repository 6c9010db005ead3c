#pragma once
#include "framework/systems/RunEcsSystemsControllerBase.h"

namespace Common::Ecs {

/// Ticks its world when it is told to. Begins with everything switched off.
class ManualRunEcsSystemsController : public RunEcsSystemsControllerBase {
 public:
  using RunEcsSystemsControllerBase::RunEcsSystemsControllerBase;

  void SetEnableAll() { SetupsHolder->SetEnableAll(); }
  /// Tears everything down and empties the playfield.
  void SetDisableAll();
  /// When it fails, the world is torn down.
  void Tick();
  void WaitWhile(const std::function<bool()>& lasts) {
    while (lasts()) Tick();
  }
  void WaitUntil(const std::function<bool()>& isReached) {
    while (!isReached()) Tick();
  }

 protected:
  Task<> OnInitialize(std::vector<Ref<EcsFeatureSetup>> setups, CancellationToken token) override;
};

}  // namespace Common::Ecs
