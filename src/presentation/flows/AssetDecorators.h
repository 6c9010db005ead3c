#pragma once
#include "framework/states/BaseStateMachineDecorator.h"

namespace Common {

/// Lets everything go that the last state held, before the next one loads.
class AssetsUnloadStateMachineDecorator : public BaseStateMachineDecorator {
 public:
  static constexpr int ResourcesUnloadUnusedAssetsDelayFramesCount = 2;
  Task<> OnBeforeInitialize(Ref<ControllerBase> state, const StateStack& stacked) override;
};

/// Loading in the background gives way to a state that runs.
class AssetsPriorityLoadStateMachineDecorator : public BaseStateMachineDecorator {
 public:
  Task<> OnBeforeInitialize(Ref<ControllerBase> state, const StateStack& stacked) override;
  Task<> OnBeforeExecute(Ref<ControllerBase> state, const StateStack& stacked) override;
};

}  // namespace Common
