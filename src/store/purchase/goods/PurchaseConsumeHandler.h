/*
 * Declares the handler that animates a purchase and consumes its product, choosing between the
 * paid and the free facade by the product itself.
 */
#pragma once
#include "base/Container.h"
#include "common/finance/meters/TransactionAnimation.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "presentation/finance/TransactionParticleProvider.h"
#include "store/purchase/api/IPaymentsFacade.h"
#include "store/purchase/api/IPurchaseConsumeHandler.h"

namespace Features::Payments {

class PurchaseConsumeHandler : public Object, public IPurchaseConsumeHandler {
 public:
  struct Needs {
    Ref<IPaymentsFacade> Payments;
    Ref<IFreePaymentsFacade> FreePayments;
    Ref<Common::ITransactionParticleProvider> Particles;
    Ref<Common::ITransactionAnimationController> Meters;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    // Told only after a successful consume, and only if the caller asked for it.
    Many<IRewardConsumeListener> Listeners;
  };
  explicit PurchaseConsumeHandler(Needs needs) : _use(std::move(needs)) {}

  // Does nothing for a null product or one without coins. Either link may be empty.
  void AnimatePurchase(Engine::Link<Engine::Node> particlesParent, Engine::Link<Engine::Node> particlesSource,
                       const Ref<ShopProduct>& product) override;
  // False for a null product or when the chosen facade consumed nothing.
  bool ConsumeShopProduct(const Ref<ShopProduct>& product, bool needNotifyAboutConsume) override;

 private:
  Needs _use;
};

}  // namespace Features::Payments
