#pragma once
#include "base/FrameLoop.h"
#include "base/Log.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/startup/Initialize.h"
#include "session/device/api/Attribution.h"
#include "session/gift-coupons/GiftCouponsRepository.h"
#include "session/sync/api/Sync.h"

namespace Common::GiftCoupons {

/// Takes the code of a gift link, keeps it until the server has given a final answer to it, and leaves the collected
/// coupon in the record, where the map finds it.
class GiftCouponsService : public Object, public IBootstrapInitialize {
 public:
  static constexpr double kSecondsBetweenTries = 30;
  struct Needs {
    Ref<Features::Device::IQuillfenCouponObserver> Links;
    Ref<CouponsApiService> Api;
    Ref<ISegmentationProvider> Flags;
    Ref<IUserOnlineStatusProvider> Online;
    Ref<ILoginState> Login;
    Ref<ISyncService> Sync;
    Ref<IRepository<GiftCouponsData>> Coupons;
  };
  explicit GiftCouponsService(Needs needs) : _use(std::move(needs)) {}
  Task<> Initialize() override;

 private:
  void OnCouponCodeChanged(const std::string& couponCode);
  void OnUpdateFeatures();
  bool CanCollectCoupon() const;
  Task<> ProcessCouponCode();

  Needs _use;
  Ref<ILogger> _logger = GetLogger<GiftCouponsService>();
  bool _isCollecting = false;
  std::optional<Deadline> _nextTry;
  Subscription _codes, _flags, _frames;
};

}  // namespace Common::GiftCoupons
