#pragma once
#include "events/dice/states/DiceQuestTaskStates.h"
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
    Factory<Payments::PurchaseWithLoaderController> Purchase;
    Payments::FailedSaleNeeds Failure;
  };
  explicit DiceQuestPurchaseState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnShow(CancellationToken token) override;
  Task<> OnClose() override;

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
