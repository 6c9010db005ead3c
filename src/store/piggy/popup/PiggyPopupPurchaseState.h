#pragma once
#include "presentation/flows/Loader.h"
#include "store/offers/api/InAppTriggerNotifier.h"
#include "store/piggy/lessons/PiggyPopupLessons.h"
#include "store/piggy/popup/PiggyRewardStates.h"
#include "store/purchase/api/PurchasePopups.h"
#include "store/purchase/api/PurchaseWithLoaderController.h"

namespace Features::Piggy {

/// Buys the piggy. Its goods are granted inside the purchase; the reward state only shows them.
class PiggyPopupPurchaseState : public State<> {
 public:
  struct Needs {
    Ref<IPiggyProgress> Progress;
    Ref<PiggyPopupStateData> Data;
    Ref<PiggyBonusAnalytics> Analytics;
    Ref<Common::IRequestSaveNotifier> Saves;
    Ref<Offers::InAppTriggerNotifier> InApps;
    Ref<Common::IOverlayCanvas> Overlay;
    Factory<TutorialPiggyNotAGoodDealController> NotAGoodDeal;
    Factory<Payments::PurchaseWithLoaderController> Purchase;
    Factory<Payments::PaymentsResultPopupsController> ResultPopup;
    Factory<PiggyPopupRewardState> Reward;
  };
  explicit PiggyPopupPurchaseState(Needs needs) : _use(std::move(needs)) {}

  /// Closes the popup of a failed purchase. A purchase that is under way goes on.
  void OnBackKeyPressed() override;

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Task<> ShowFailure(Payments::PurchasingResultDescription result, CancellationToken token);

  Needs _use;
  bool _hasFailed = false;
};

}  // namespace Features::Piggy
