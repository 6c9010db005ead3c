#pragma once
#include "farm/deco/lessons/DecoStoreLessons.h"
#include "farm/deco/states/DecoStorePopupStates.h"
#include "farm/deco/states/DecoStorePurchaseFlowState.h"

namespace Features::Deco {

/// Asks before an item is bought, or tells where it can be won. The first purchase can't be refused.
class DecoStoreConfirmationPopupStateImplementation
    : public Common::WindowBehind<DecoStoreConfirmationPopupState, DecoStoreConfirmationPopupView> {
 public:
  struct Needs {
    Ref<StoreStateRepository> State;
    Ref<DecoStorePopupView> Popup;
    Ref<Common::IFinanceProcessor> Finance;
    Ref<DecoCollectionAnalytics> Analytics;
    Ref<DecoStoreTutorialFacade> Tutorials;
    Ref<Common::IRequestSaveNotifier> Save;
    Factory<DecoStorePurchaseFlowState> Purchase;
    Factory<DecoStoreLowOnCurrencyPopupState> LowOnCurrency;
    Factory<DecoStoreTutorialBuyFirstItemConfirmationController> Lesson;
  };
  explicit DecoStoreConfirmationPopupStateImplementation(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnShow(CancellationToken token) override;
  Task<> OnClose() override;
  Task<> OnStop(bool isForced) override;
  Task<> OpenPreview(std::string key, CancellationToken token);
  void OnBuy();

  Needs _use;
};

}  // namespace Features::Deco
