#pragma once
#include "framework/systems/RunEcsSystemsControllerBase.h"

namespace Common::Ecs {

/// Ticks its world once a frame, after all updates, from the moment it runs until it is stopped.
class RunEcsSystemsController : public RunEcsSystemsControllerBase {
 public:
  using RunEcsSystemsControllerBase::RunEcsSystemsControllerBase;

 protected:
  Task<> OnInitialize(std::vector<Ref<EcsFeatureSetup>> setups, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
};

}  // namespace Common::Ecs
