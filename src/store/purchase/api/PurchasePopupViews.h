#pragma once
#include "base/CompletionSource.h"
#include "engine/Forward.h"
#include "presentation/rewards/RewardsView.h"

namespace Engine {
class CanvasGroup;
}

namespace Features::Payments {

/// Says that a purchase was not made.
class PurchaseFailedPopupView : public Engine::Component {
 public:
  static constexpr float HideDuration = 0.3f;
  Task<> Show(CancellationToken token);
  Task<> Hide();
  Task<> ButtonPressed(CancellationToken token);
  static void Describe(Fields<PurchaseFailedPopupView>& f);

 private:
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::Button> _button;
  Engine::Link<Engine::CanvasGroup> _canvasGroup;
  Engine::Link<Common::Audio> _alertAudio;
};

/// Shows goods and lets the player collect them with one click.
class PurchaseSuccessPopupView : public Engine::Component {
 public:
  /// It stays unseen until Show.
  void Initialize(std::string buttonText, Ref<Common::IRewardFormatConverterFacade> formats);
  Task<> Show(Common::RewardList rewards, CancellationToken token);
  Task<> WaitForCollectButtonPressed(CancellationToken token);
  Task<> TakeRewards(CancellationToken token);
  Task<> Hide();
  Common::CollectableRewardsView& RewardsView() const { return *_rewardsView; }
  /// Where the credits fly from.
  Engine::Node& CreditsSource() const;
  static void Describe(Fields<PurchaseSuccessPopupView>& f);

 private:
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::CanvasGroup> _canvasGroup;
  Engine::Link<Common::CollectableRewardsView> _rewardsView;
  Engine::Link<Engine::Text> _buttonText;
  CancellationSource _collected;
  Subscription _clicks;
};

}  // namespace Features::Payments
