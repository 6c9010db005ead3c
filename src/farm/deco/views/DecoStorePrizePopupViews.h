#pragma once
#include "farm/deco/api/DecoCurrencyMeterView.h"
#include "presentation/graphics/ParticleMoving.h"
#include "presentation/rewards/RewardsView.h"
#include "presentation/windows/UIWindow.h"

namespace Features::Deco {

/// The bar's gift jumps to the middle and opens on the prize.
class DecoStorePrizeCollectionPopupView : public Common::UIWindow {
 public:
  Common::CollectableRewardsView& RewardsView() const { return *_rewardsView; }
  /// Ends when the button can be used. Without a gift to jump from, it stays in its place.
  Task<> Present(Common::RewardList rewards, Engine::Link<Engine::Node> gift, CancellationToken token);
  Task<> TakeRewards(CancellationToken token);
  static void Describe(Fields<DecoStorePrizeCollectionPopupView>& f);

 protected:
  virtual Task<> AnimateShowing(CancellationToken token);
  Engine::Link<Engine::Animator> _animator;

 private:
  Task<> AnimateGiftJump(Engine::Link<Engine::Node> gift, CancellationToken token);

  Engine::Link<Common::CollectableRewardsView> _rewardsView;
  Engine::Link<Engine::Node> _giftBox;  // may be missing
};

/// The currency that is left flies away, and the prize comes for it.
class DecoStoreExchangePopupView : public DecoStorePrizeCollectionPopupView {
 public:
  void Setup(Engine::Sprite icon, int decoCurrencyAmount);
  static void Describe(Fields<DecoStoreExchangePopupView>& f);

 protected:
  Task<> AnimateShowing(CancellationToken token) override;

 private:
  Engine::Link<Common::ParticleMoving> _particleMoving;
  Engine::Link<Engine::ParticleSystem> _particleSystem;
  Engine::Link<DecoCurrencyMeterView> _currencyMeterView;
  float _currencyDecelerationSpeed = 1;
};

}  // namespace Features::Deco
