#pragma once
#include "presentation/rewards/RewardsView.h"

namespace Features::Hub {

/// A box that opens and hands over the reward of one gift coupon. Its owner gives RewardsView the converter of formats,
/// then calls the operations in their order.
class GiftCouponPopupView : public Engine::Component {
 public:
  static constexpr auto TemplateKey = "GiftCouponPopup";

  void Initialize(std::string couponCollectedMessage, CancellationToken token);
  Task<> Show(Ref<Common::IReward> couponReward, CancellationToken token);
  /// Ends at once when it was pressed before.
  Task<> WaitForCollectButtonPressed();
  Task<> TakeRewards();
  Task<> Hide() { return PlayState("hide_popup", _lifetime); }

  Common::CollectableRewardsView& RewardsView() const { return *_rewardsView; }
  static void Describe(Fields<GiftCouponPopupView>& f);

 protected:
  void OnCreated() override;

 private:
  Task<> PlayState(std::string state, CancellationToken token);
  Task<> PlayOpeningSound(CancellationToken token);

  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Common::CollectableRewardsView> _rewardsView;
  Engine::Link<Engine::Text> _messageText;
  Engine::Link<Common::Audio> _showPopupAudio;
  CancellationToken _lifetime;  // ends with the view and with its owner
  Subscription _clicks;
  bool _isTakeRewardsButtonClicked = false;
};

}  // namespace Features::Hub
