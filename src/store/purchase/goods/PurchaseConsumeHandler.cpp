/*
 * Shows the coins of a purchase on the credits meter and consumes the purchased product. The two
 * methods don't call each other, so the caller decides on both and on their order. Consuming goes
 * to the free or the paid facade, then syncs the player, then tells the listeners.
 */
#include "store/purchase/goods/PurchaseConsumeHandler.h"

#include "common/finance/RewardConversion.h"
#include "common/player/purchases/ShopProducts.h"
#include "store/purchase/api/ShopProductExtensions.h"

namespace Features::Payments {

void PurchaseConsumeHandler::AnimatePurchase(Engine::Link<Engine::Node> particlesParent,
                                             Engine::Link<Engine::Node> particlesSource,
                                             const Ref<ShopProduct>& product) {
  if (!product || !ContainsCoins(*product)) return;
  constexpr auto kCredits = Common::RewardSkuId::Credits;
  Common::TransactionAnimationSettings settings{.PlayAudio = true};
  // Particles need a living parent, a living source and a default effect; without one of them the
  // meter is still updated, only with no particles to wait for.
  if (auto* particles = particlesParent && particlesSource ? _use.Particles->GetDefaultParticles(kCredits) : nullptr) {
    particles->Owner().SetParent(*particlesParent);
    particles->Owner().SetSiblingIndex(0);
    particles->Owner().SetScale(Engine::vec3(1));
    settings.Wait = particles->SpawnParticlesFromSource(*particlesSource);
  }
  // The meter goes to the balance, not on by the amount: one that was made after the grant shows the credits already.
  _use.Meters->Update(kCredits, settings);
}

bool PurchaseConsumeHandler::ConsumeShopProduct(const Ref<ShopProduct>& product, bool needNotifyAboutConsume) {
  if (!product) return false;
  bool isConsumed = Common::IsFree(*product) ? _use.FreePayments->TryConsumeShopProduct(product)
                                             : _use.Payments->ConsumeShopProduct(product, false);
  if (!isConsumed) return false;
  // The player is written back unchanged, to ask for an immediate sync.
  _use.Player->Update(_use.Player->Get(),
                      {Common::UpdateReasonType::Common, Common::SyncBehaviourType::SyncImmediately});
  if (!needNotifyAboutConsume) return true;
  for (auto& [sku, amount] : Common::GetRewardsDictionary(*product)) {
    // Listeners hear the kind but not the amount: 3 kinds and 2 listeners make 6 calls.
    for (auto& listener : _use.Listeners) listener->NotifyAboutConsuming(sku);
  }
  return true;
}

}  // namespace Features::Payments
