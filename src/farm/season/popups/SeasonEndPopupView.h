#pragma once
#include "presentation/rewards/RewardsView.h"
#include "presentation/windows/ClosableWindow.h"

namespace Features::Farm {

/// Thanks the player, and then shows what the last gems have become. OnClose is the button of the thanks.
class SeasonEndPopupView : public Common::ClosableWindow {
 public:
  Common::CollectableRewardsView& RewardsView() const { return *_gemsExchangeView; }
  Engine::Link<Engine::Node> CreditsPosition, GemsMeterPosition, BoxPosition;  ///< for particles

  void SetGemsMeterAmount(int amount);
  /// The thanks make way for the shut gift.
  Task<> ShowGift(CancellationToken token);
  Task<> ShowReward(Common::RewardList rewards, CancellationToken token);
  Task<> TakeRewards(CancellationToken token);
  static void Describe(Fields<SeasonEndPopupView>& f);

 private:
  Engine::Link<Common::UIView> _thankYouPopupView;
  Engine::Link<Common::CollectableRewardsView> _gemsExchangeView;
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::Text> _gemsMeterAmount;
};

}  // namespace Features::Farm
