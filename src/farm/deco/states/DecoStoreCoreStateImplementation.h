#pragma once
#include "farm/deco/states/DecoStorePopupStates.h"
#include "farm/deco/states/DecoStorePurchaseFlowState.h"

namespace Features::Deco {

/// The idle store: the first tap or the event's end says where to go.
class DecoStoreCoreStateImplementation : public DecoStoreCoreState {
 public:
  struct Needs {
    Ref<DecoStorePopupView> Popup;
    Ref<IDecoStoreFeature> Store;
    Ref<StoreStateRepository> State;
    Ref<DecoCollectionAnalytics> Analytics;
    Factory<DecoStorePurchaseFlowState> Purchase;
    Factory<DecoStoreConfirmationPopupState> Confirmation;
    Factory<DecoStoreCollectionPreviewPopupState> Preview;
    Factory<DecoStoreInfoPopupState> Info;
    Factory<DecoStoreEndEventFlowState> EndOfEvent;
  };
  explicit DecoStoreCoreStateImplementation(Needs needs) : _use(std::move(needs)) {}

  void OnBackKeyPressed() override { Complete(StateMachineTools::Exit()); }

 private:
  Task<> OnInitialize(CancellationToken token) override;
  void OnDecoItemClicked(const DecoItemViewInfo& info);
  void OnMilestoneClicked(int index);
  void OnStoreStateChanged();

  Needs _use;
};

}  // namespace Features::Deco
