#pragma once
#include "base/Container.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "map/scene/canvas/MapCanvas.h"
#include "presentation/flows/MenuDoors.h"
#include "presentation/timers/TimeFormatConverters.h"
#include "presentation/windows/OpensViews.h"
#include "presentation/windows/alerts/NativePopupController.h"
#include "store/coupons/StoreCouponsAnalytics.h"
#include "store/coupons/StoreCouponsLooks.h"

namespace Features::StoreCoupons {

/// Shows a card for each coupon that the player has as it opens. Activating one leads to the shop, which takes this
/// state's place. Only on the map.
class StoreCouponsPopupState : public State<>, public Common::OpensViews {
 public:
  static constexpr std::int64_t SecondsToMakeTimerRed = 18'000;
  struct Needs {
    Ref<StoreCouponsProvider> Provider;
    Ref<StoreCouponsNotifier> Notifier;
    Ref<StoreCouponsAnalytics> Analytics;
    Ref<StoreCouponsLooks> Looks;
    Ref<Map::Views::MapCanvas> Canvas;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Factory<Common::StoreRootState> Store;
    Factory<Common::NativePopupController> Alert;
  };
  explicit StoreCouponsPopupState(Needs needs) : _use(std::move(needs)) {}

 private:
  using Card = Engine::Link<StoreCouponItemView>;

  Task<> OnInitialize(CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;

  Task<> CreateViews(CancellationToken token);
  Card CardOf(std::int64_t couponId) const;
  void UpdateCouponTimerView(const StoreCouponItem& coupon);
  static Task<> ShowCoupon(Card card, double delay, CancellationToken token);
  /// The activated card leaves in its own way.
  Task<> HidePopup(Card activated, CancellationToken token);

  void OnStoreCouponActivate(std::int64_t couponId);
  Task<> ActivateStoreCoupon(std::int64_t couponId);
  void GoToStoreState(Common::PurchaseSourceType source);

  Needs _use;
  Ref<Common::TimeFormatConverterWithZeros> _timeFormat =
      std::make_shared<Common::TimeFormatConverterWithZeros>(double(SecondsToMakeTimerRed));
  Engine::Link<StoreCouponsPopupView> _view;
  std::vector<Card> _cards;
  bool _isActivating = false;
};

}  // namespace Features::StoreCoupons
