#pragma once
#include "presentation/rewards/RewardsView.h"
#include "presentation/windows/UIWindow.h"

namespace Features::Compliance {

/// An envelope from which the support's letter rises.
class SupportRestorePopupView : public Common::UIWindow {
 public:
  Common::CollectableRewardsView& RewardsView() const { return *_rewardPopupView; }

  void Setup(std::string message, const std::string& buttonContent, Common::RewardList rewards);
  /// Opens the envelope and shows message and rewards; ends when the player presses the button.
  Task<> OpenAndWaitForCollect(CancellationToken token);
  /// The rewards fly to the button, and the letter goes.
  Task<> TakeRewardsAndClose(CancellationToken token);

  static void Describe(Fields<SupportRestorePopupView>& f);

 private:
  Task<> PlayOpeningSound(CancellationToken token);
  void FitRewards();

  Engine::Link<Common::CollectableRewardsView> _rewardPopupView;
  Engine::Link<Engine::Node> _rewardsGrid, _titleWithRewards, _titleWithoutRewards;
  Engine::Link<Engine::Text> _buttonContent, _messageLabelSmall, _messageLabelBig;
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Common::Audio> _showPopupAudio;
  std::string _message;
  Common::RewardList _rewardsData;
};

}  // namespace Features::Compliance
