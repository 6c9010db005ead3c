#pragma once
#include "common/player/records/ShopProduct.h"
#include "common/rewards/Sku.h"
#include "engine/Forward.h"
#include "engine/scene/Link.h"

namespace Features::Payments {

/// Serves screens on which the player collects a purchase, paid or free.
class IPurchaseConsumeHandler {
 public:
  virtual ~IPurchaseConsumeHandler() = default;
  /// Lets the product's credits fly to the meter. Consuming doesn't move the meter.
  virtual void AnimatePurchase(Engine::Link<Engine::Node> particlesParent, Engine::Link<Engine::Node> particlesSource,
                               const Ref<Common::ShopProduct>& product) = 0;
  /// False: nothing was granted.
  virtual bool ConsumeShopProduct(const Ref<Common::ShopProduct>& product, bool needNotifyAboutConsume) = 0;
};

/// Every object bound under this hears each kind of goods of a product that is consumed with a notice.
class IRewardConsumeListener {
 public:
  virtual ~IRewardConsumeListener() = default;
  virtual void NotifyAboutConsuming(Common::SkuId skuId) = 0;
};

}  // namespace Features::Payments
