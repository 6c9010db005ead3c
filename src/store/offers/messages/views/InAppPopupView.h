#pragma once
#include "common/rewards/Transactions.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "presentation/skins/DynamicView.h"
#include "presentation/windows/ClosableWindow.h"
#include "store/offers/OfferRewardView.h"
#include "store/offers/messages/InAppData.h"

namespace Features::Offers {

/// The letter of a message. All its texts and buttons begin switched off: the message's skin switches on and places
/// those that it uses.
class InAppPopupView : public Common::ClosableWindow {
 public:
  Event<InAppCtaIndexedButtonData> OnCta;
  Event<InAppCtaButtonData> OnLink;

  Common::DynamicAssets::DynamicView& DynamicView() const { return *Owner().Get<Common::DynamicAssets::DynamicView>(); }
  /// The keys of the dynamic fields that the skin has switched on.
  std::vector<std::string> CollectDynamicFields() const;
  /// Belongs after the skin. Where that has left no button on, the close button comes.
  Task<> InitView(std::string information, InAppAssetsData assets, std::map<std::string, std::string> dynamicFields);
  /// Shows as many as there are cells.
  void SetRewards(const Common::RewardList& rewards);
  void SetTimerText(double secondsLeft, std::string timerTemplate);
  /// Where the credits of a reward fly from.
  Engine::Node& RewardsSource() const { return *_rewards; }

  static void Describe(Fields<InAppPopupView>& f);

 protected:
  void OnCreated() override;
  void OnShow() override { _animator->SetTrigger("show"); }

 private:
  Engine::Link<Engine::Animator> _animator;
  std::vector<Engine::Link<Engine::Button>> _actionButtons;
  std::vector<float> _actionButtonHeights;  // before a skin has resized them
  Engine::Link<Engine::Button> _linkButton;
  Engine::Link<Engine::Text> _timerText, _labelText, _parameterizedLabelText, _inputText, _linkText;
  Engine::Link<Engine::Text> _externalConfigsText, _levelCostText;
  Engine::Link<Engine::Text> _informationText;  // for testers: off unless a skin asks for it
  Engine::Link<Engine::Node> _closeCorner, _rewards;
  std::vector<Engine::Link<OfferRewardView>> _rewardCells;
  std::string _daysWord;
};

}  // namespace Features::Offers
