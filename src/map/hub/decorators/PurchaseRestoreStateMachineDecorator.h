#pragma once
#include "base/Container.h"
#include "framework/states/BaseStateMachineDecorator.h"
#include "presentation/flows/Loader.h"
#include "store/purchase/api/RestoredProducts.h"

namespace Common {

/// Shows products that were paid for while no screen waited for them, one after the other, when the hub is alone.
class PurchaseRestoreStateMachineDecorator : public BaseStateMachineDecorator {
 public:
  PurchaseRestoreStateMachineDecorator(Many<IRestoredProducts> queues, Ref<IOverlayCanvas> overlay,
                                       Factory<PurchaseRestoredState> restored)
      : _queues(std::move(queues)), _overlayCanvas(std::move(overlay)), _purchaseRestoredState(std::move(restored)) {}
  Task<> OnAfterStop(Ref<ControllerBase> state, const StateStack& stacked) override;

 protected:
  Task<> OnInitialize(IStackController* machine, CancellationToken token) override;

 private:
  void TryShowRestorePopup();

  Many<IRestoredProducts> _queues;
  Ref<IOverlayCanvas> _overlayCanvas;
  Factory<PurchaseRestoredState> _purchaseRestoredState;
};

}  // namespace Common
