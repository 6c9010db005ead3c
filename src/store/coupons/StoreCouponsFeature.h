#pragma once
#include "common/flags/Feature.h"
#include "store/coupons/StoreCouponItem.h"
#include "store/coupons/api/StoreCouponsFlags.h"

namespace Features::StoreCoupons {

/// The events between the coupons' provider, their badges and their popup.
struct StoreCouponsNotifier : Object {
  Event<const StoreCouponList&> StoreCouponsUpdated;
  /// The provider hears of it first, so a badge finds the coupons marked as viewed.
  Event<> CouponsWereShown;
  Event<> BadgeClicked;
  Event<const StoreCouponItem&> TimerUpdated;
  Event<std::int64_t> StoreCouponExpired;
};

/// Available while its flag is on and the player has a coupon.
class StoreCouponsFeature : public Common::FeatureBase {
 public:
  StoreCouponsFeature(Ref<Common::ISegmentationProvider> flags, Ref<StoreCouponsNotifier> notifier)
      : FeatureBase(std::move(flags)), _notifier(std::move(notifier)) {}

  Event<> AvailabilityChanged;

  std::string GetName() const override { return std::string(Common::FeaturesID::StoreCoupons); }
  bool IsFeatureAvailable() const override { return _hasCoupons && IsFeatureFlagEnabled(); }

 private:
  Task<> OnInitialize(CancellationToken) override {
    _listUpdates = _notifier->StoreCouponsUpdated.Subscribe(this, [this](const StoreCouponList& coupons) {
      if (std::exchange(_hasCoupons, !coupons.empty()) == coupons.empty()) AvailabilityChanged();
    });
    _stateChanges = StateChanged.Subscribe(this, [this] { AvailabilityChanged(); });
    StateChanged();
    return {};
  }
  void OnDispose() override {
    _listUpdates.Dispose();
    _stateChanges.Dispose();
  }

  Ref<StoreCouponsNotifier> _notifier;
  bool _hasCoupons = false;
  Subscription _listUpdates, _stateChanges;
};

}  // namespace Features::StoreCoupons
