#pragma once
#include "events/dice/states/DiceQuestTaskStates.h"
#include "presentation/flows/Loader.h"
#include "store/purchase/api/IPaymentsFacade.h"
#include "store/purchase/api/PurchasePopups.h"
#include "store/purchase/api/PurchaseWithLoaderController.h"

namespace Features::DiceQuest {

/// Buys dice and thanks for it. The purchase itself grants them, also when the game ends on the way; the board counts
/// them once the player goes on.
class DiceQuestPurchaseState : public DiceQuestWindowState<DiceQuestGiftPopupView, Ref<Common::ShopProduct>> {
 public:
  struct Needs {
    Ref<DiceQuestDataUpdatedMonitor> Monitor;
    Ref<DiceQuestCanvasViewModel> Canvas;
    Ref<IDiceQuestAnalytics> Analytics;
    Ref<Common::ITimeService> Time;
    Ref<Common::IOverlayCanvas> Overlay;
    Factory<Payments::PurchaseWithLoaderController> Purchase;
    Factory<Payments::PurchaseFailedPopupController> FailedPopup;
    Factory<Payments::PaymentsResultPopupsController> Message;
  };
  explicit DiceQuestPurchaseState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnShow(CancellationToken token) override;
  Task<> OnClose() override;
  /// The failed popup says that nothing was charged, so a payment that may have been made gets the stock message.
  Task<> ShowFailure(Payments::PurchasingResultDescription result, CancellationToken token);

  Needs _use;
};

/// No dice are left: there are more in the levels, and in the shop.
class DiceQuestOutOfDiceState : public DiceQuestWindowState<DiceQuestOutOfRollsPopupView> {
 public:
  struct Needs {
    Ref<Payments::IPaymentsFacade> Payments;
    Ref<DiceQuestCanvasViewModel> Canvas;
    Ref<IDiceQuestAnalytics> Analytics;
    Factory<DiceQuestPurchaseState> Purchase;
  };
  explicit DiceQuestOutOfDiceState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnOpen(CancellationToken token) override;
  Task<> CheckAvailableProducts(CancellationToken token);

  Needs _use;
  Ref<Common::ShopProduct> _product;
};

}  // namespace Features::DiceQuest
