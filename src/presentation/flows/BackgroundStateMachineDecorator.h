/*
 * Declares the decorator that gives states marked with UseBackgroundAttribute a common background.
 * Its hooks before execution and before a stop work on one controller reference, and the pool is
 * made ready at initialization.
 */
#pragma once
#include "base/Container.h"
#include "framework/states/BaseStateMachineDecorator.h"
#include "presentation/flows/Background.h"

namespace Common {

/// Shows the dark background behind marked states; it stays while one follows the other.
class BackgroundStateMachineDecorator : public BaseStateMachineDecorator {
 public:
  BackgroundStateMachineDecorator(Factory<BackgroundController> background, Ref<IBackgroundPool> pool)
      : _backgroundControllerFabric(std::move(background)), _backgroundPopupViewPool(std::move(pool)) {}

  Task<> OnBeforeExecute(Ref<ControllerBase> state, const StateStack& stacked) override;
  Task<> OnBeforeStop(Ref<ControllerBase> state, const StateStack& stacked) override;

 protected:
  Task<> OnInitialize(IStackController* machine, CancellationToken token) override;
  Task<> OnStop(bool isForced) override;

 private:
  Task<> ShowBackground();
  Task<> TryHideBackground();

  Factory<BackgroundController> _backgroundControllerFabric;
  Ref<IBackgroundPool> _backgroundPopupViewPool;
  // Null when no background is up, and already null while the last one is hiding, so that the next
  // marked state creates a new one.
  Ref<BackgroundController> _backgroundController;
  int _counterForUniqueChildCreation = 0;
};

}  // namespace Common
