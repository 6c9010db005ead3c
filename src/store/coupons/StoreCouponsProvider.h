#pragma once
#include "common/lifecycle/ITickerProvider.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/repositories/PlayerChange.h"
#include "common/startup/Initialize.h"
#include "playfield/core/PlayfieldInstaller.h"
#include "session/bonuses/api/IBonusService.h"
#include "session/compliance/api/IPlayerTraces.h"
#include "store/coupons/StoreCouponsFeature.h"
#include "store/coupons/StoreCouponsNetworkModule.h"
#include "store/purchase/api/IPaymentsFacade.h"

namespace Features::StoreCoupons {

/// The ids of the coupons that the player has seen, in the device's own record.
class StoreCouponsRepository : public Object {
 public:
  explicit StoreCouponsRepository(Ref<Common::IRepository<Common::UnsyncedData>> device) : _device(std::move(device)) {}

  std::vector<std::int64_t> ViewedCouponsIds() const;
  void SetViewedCouponsIds(std::vector<std::int64_t> ids);
  bool IsViewed(const StoreCouponItem& coupon) const { return std::ranges::count(ViewedCouponsIds(), coupon.CouponId); }

 private:
  Ref<Common::IRepository<Common::UnsyncedData>> _device;
};

/// The player's coupons. They are fetched whenever something may have changed them, and counted down tick by tick.
/// Only its end takes a coupon off the list: the server tells of a used one by giving it no time.
class StoreCouponsProvider : public Object,
                             public Common::IBootstrapInitialize,
                             public Compliance::IPlayerTraces,
                             public IDisposable {
 public:
  struct Needs {
    Ref<StoreCouponsNetworkModule> Network;
    Ref<StoreCouponsFeature> Feature;
    Ref<StoreCouponsNotifier> Notifier;
    Ref<StoreCouponsRepository> Viewed;
    Ref<Common::ITickerProvider> Ticker;
    Ref<Playfield::Notifiers::IPlayfieldStateNotifier> Levels;
    Ref<Payments::IPaymentsFacade> Purchases;
    Ref<Common::IBonusService> Bonuses;
    Ref<Common::PlayerChange> PlayerChange;
    Ref<Common::IRepository<Common::UnsyncedData>> Device;
  };
  explicit StoreCouponsProvider(Needs needs) : _use(std::move(needs)) {}

  Task<> Initialize() override;
  void Dispose() override;
  void Erase() override;

  /// They stand in the order in which they are shown.
  const StoreCouponList& GetStoreCoupons() const { return _coupons; }
  int GetNotSeenStoreCouponsCount() const;
  /// True when the server has done so. The coupon is then the last of the list, and no event is raised.
  Task<bool> ActivateStoreCoupon(std::int64_t couponId);

 private:
  void Refresh();
  Task<> Fetch();
  void CountDown();
  void OnExpired(std::int64_t couponId);
  void SaveViewedIds();
  void OnPurchase(const Payments::FinalizedPurchaseInfo& purchase);
  void OnBonuses();
  void OnPlayerChanged();

  Needs _use;
  StoreCouponList _coupons;
  std::string _userId;  // whose coupons they are
  bool _areOfFormerFarm = false;
  CancellationSource _calls;
  std::vector<Subscription> _subscriptions;
};

}  // namespace Features::StoreCoupons
