#pragma once
#include "framework/controllers/KeepsPayload.h"
#include "presentation/flows/Loader.h"
#include "store/offers/api/InAppTriggerNotifier.h"
#include "store/purchase/api/IPurchaseConsumeHandler.h"
#include "store/purchase/api/PurchasePopups.h"
#include "store/purchase/api/RestoredProducts.h"

namespace Features::Payments {

/// Hands one restored product to its popup. It runs again after that popup, until the queues are empty.
class RestorePurchasesState : public State<> {
 public:
  RestorePurchasesState(Many<Common::IRestoredProducts> queues, Ref<Common::IOverlayCanvas> overlay,
                        Factory<Common::PurchaseRestoredState> restored)
      : _queues(std::move(queues)), _overlay(std::move(overlay)), _restored(std::move(restored)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  Many<Common::IRestoredProducts> _queues;
  Ref<Common::IOverlayCanvas> _overlay;
  Factory<Common::PurchaseRestoredState> _restored;
};

/// The product is granted before anything is loaded: the popup only shows it, or tells of goods without a picture.
class PurchaseRestoredStateImplementation : public KeepsPayload<Common::PurchaseRestoredState> {
 public:
  struct Needs {
    Ref<IPurchaseConsumeHandler> Consumer;
    Ref<Offers::InAppTriggerNotifier> InApps;
    Factory<PurchaseSuccessPopupController> Popup;
    Factory<Common::GenericPopupController> Message;
    Factory<Common::BackgroundAtCustomPlaceController> Background;
  };
  explicit PurchaseRestoredStateImplementation(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Task<> ShowAndCollect(CancellationToken token);

  Needs _use;
};

}  // namespace Features::Payments
