#pragma once
#include "base/Cancellation.h"
#include "base/Need.h"
#include "common/finance/FinanceProcessor.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/player/configs/LuckyWheelConfig.h"
#include "engine/scene/Link.h"
#include "framework/controllers/Controller.h"
#include "framework/controllers/ControllerEvent.h"
#include "presentation/windows/OpensViews.h"
#include "presentation/windows/alerts/NativePopupController.h"
#include "store/offers/api/InAppTriggerNotifier.h"
#include "store/purchase/api/PurchasePopups.h"
#include "store/purchase/api/PurchaseWithLoaderController.h"
#include "store/wheel/LuckyWheelAnalytics.h"
#include "store/wheel/LuckyWheelCommonController.h"
#include "store/wheel/LuckyWheelConfigs.h"
#include "store/wheel/LuckyWheelRewardsController.h"
#include "store/wheel/SuperWheelRecordNeeds.h"
#include "store/wheel/views/SuperLuckyWheelView.h"

namespace Features::LuckyWheel {

/// The paid wheel: its offer, the purchase, the spin and the prize. Each stage is saved before the next begins, and the
/// controller begins at the saved one, so a game that is killed in between neither loses the prize nor pays it twice.
class SuperLuckyWheelController : public Controller<Ref<LuckyWheelStateData>>, public Common::OpensViews {
 public:
  struct Needs {
    Ref<LuckyWheelConfigs> Configs;
    Ref<LuckyWheelRewardsController> Rewards;
    Ref<LuckyWheelAnalytics> Analytics;
    SuperWheelRecordNeeds Record;
    Ref<Common::IFinanceProcessor> Finance;
    Ref<Common::ISegmentationProvider> Flags;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Ref<Offers::InAppTriggerNotifier> InApps;
    Factory<Payments::PurchaseWithLoaderController> Purchase;
    Factory<Payments::PaymentsResultPopupsController> ResultPopups;
    Factory<Common::NativePopupController> Alert;
  };
  explicit SuperLuckyWheelController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(Ref<LuckyWheelStateData> visit, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  bool HandleEvent(const ControllerEvent& event) override;

  void DrawOrRestoreWedge();
  /// False when the player closes the offer.
  Task<bool> Sell(CancellationToken token);
  Task<> TryToBuy(CancellationToken token);
  void StoreSpin() const;
  void GrantPrize() const;

  Needs _use;
  Ref<LuckyWheelStateData> _visit;
  Common::SuperLuckyWheelConfigData _config;
  Engine::Link<SuperLuckyWheelView> _view;  // none: nothing is shown
};

}  // namespace Features::LuckyWheel
