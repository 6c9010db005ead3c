#pragma once
#include "common/lifecycle/IRootStateTracker.h"
#include "map/hub/api/HubPart.h"
#include "presentation/badges/BadgeControllers.h"
#include "presentation/badges/BadgesAligner.h"
#include "store/coupons/StoreCouponsPopupState.h"
#include "store/shop/api/StorePopupPart.h"

// The coupons on the map and in the shop.

namespace Features::StoreCoupons {

struct StoreCouponsBadgeNeeds {
  Ref<StoreCouponsFeature> Feature;
  Ref<StoreCouponsProvider> Provider;
  Ref<StoreCouponsNotifier> Notifier;
  Ref<StoreCouponsAnalytics> Analytics;

  /// Keeps the badge's bubble right until the controller stops.
  void CountUnseenOn(StoreCouponsBadgeView& badge, ControllerBase& controller) const;
};

/// The badge is there if the player has coupons and is online when the map is entered. It goes with the last coupon.
class StoreCouponsBadgeController : public Common::BadgeBaseController, public Common::OpensViews {
 public:
  struct Needs {
    StoreCouponsBadgeNeeds Coupons;
    Ref<Common::IBadgesAligner> Aligner;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Factory<Common::NativePopupController> Alert;
  };
  explicit StoreCouponsBadgeController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  void OnClick();
  Task<> OnAvailabilityChanged();

  Needs _use;
  Engine::Link<StoreCouponsBadgeView> _view;
};

class StoreCouponsHubPart : public Hub::HubPart {
 public:
  StoreCouponsHubPart(Ref<StoreCouponsNotifier> notifier, Factory<StoreCouponsPopupState> popup)
      : _notifier(std::move(notifier)), _popup(std::move(popup)) {}
  void Subscribe() override;

 private:
  Ref<StoreCouponsNotifier> _notifier;
  Factory<StoreCouponsPopupState> _popup;
};

/// The shelf with the badge, in a shop that is open over the map. A tap puts the popup in the shop's place.
class StoreCouponsInStoreBadgeController : public Store::StorePopupPart, public Common::OpensViews {
 public:
  StoreCouponsInStoreBadgeController(StoreCouponsBadgeNeeds coupons, Ref<Common::IRootStateTracker> root,
                                     Factory<StoreCouponsPopupState> popup)
      : _coupons(std::move(coupons)), _root(std::move(root)), _popup(std::move(popup)) {}

 private:
  Task<> OnInitialize(Ref<Store::StorePopupViewModel> shop, CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }

  StoreCouponsBadgeNeeds _coupons;
  Ref<Common::IRootStateTracker> _root;
  Factory<StoreCouponsPopupState> _popup;
};

/// Marks every product with the bonus of the coupon that is active as the shop opens.
class StoreCouponsBundleIconsController : public Store::StorePopupPart, public Common::OpensViews {
 public:
  explicit StoreCouponsBundleIconsController(Ref<StoreCouponsProvider> provider) : _provider(std::move(provider)) {}

 private:
  Task<> OnInitialize(Ref<Store::StorePopupViewModel> shop, CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }
  void PlayAnimation(const char* state);

  Ref<StoreCouponsProvider> _provider;
  std::vector<Engine::Link<StoreCouponsBundleBonusIconView>> _icons;
  const char* _state = nullptr;  // the latest one, also for icons that are made after it
};

}  // namespace Features::StoreCoupons
