/*
 * Declares the popup of the daily board and the small markers that number its weeks. The owner
 * calls Init before the popup is shown, because showing starts the week animation, which relies on
 * the current week. It then waits for ContinueClicked, calls SwitchToRewardMode, waits for
 * CollectClicked and calls TakeRewards. The popup itself neither pays nor stores anything; it only
 * shows the board it is given.
 */
#pragma once
#include <vector>

#include "assets/provider/ViewTemplate.h"
#include "base/Cancellation.h"
#include "base/Event.h"
#include "base/Fields.h"
#include "common/finance/RewardFormats.h"
#include "common/rewards/Sku.h"
#include "common/rewards/Transactions.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Component.h"
#include "engine/scene/Link.h"
#include "engine/scene/Node.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "presentation/audio/AudioComponents.h"
#include "presentation/rewards/RewardsView.h"
#include "presentation/windows/UIWindow.h"
#include "store/retention/goodies/DailyGoodiesController.h"
#include "store/retention/goodies/DailyGoodiesMainPopupWeeksPartView.h"

namespace Features::DailyGoodies {

// The number of one week above the board, with two independent marks: finished is set once by
// Init, while the focus moves as the weeks are swiped.
class DailyGoodiesWeekNumberView : public Engine::Component {
 public:
  void Init(bool isFinished) const { _finishedImage->SetActive(isFinished); }
  void Focus(bool isFocused, float seconds) const;
  static void Describe(Fields<DailyGoodiesWeekNumberView>& f);

 private:
  Engine::Link<Engine::Node> _finishedImage;
  Engine::Link<Engine::Image> _focusedImage;
};

/// Shows the board and swipes back to the current week; after the player's tap, the opened crate with its gifts.
class DailyGoodiesMainPopupView : public Common::UIWindow {
 public:
  Event<>& ContinueClicked() const { return _continueButton->Clicked; }
  // Comes from the gifts' view, which takes input only after SwitchToRewardMode has ended.
  Event<>& CollectClicked() const { return _collectableRewardsView->TakeRewardsButtonClicked; }

  // The returned task is that of building the crates; the rest is already set when the call
  // returns.
  Task<> Init(DailyGoodiesDescriptionData board, Common::ViewTemplate<Engine::Node> week,
              Ref<Common::IRewardFormatConverterFacade> formats);
  /// Can be called at any moment of the week mode. Ends when the gifts can be collected.
  Task<> SwitchToRewardMode(CancellationToken token);
  Task<> TakeRewards(CancellationToken token);
  Engine::Node* CoinsFlyOutTransform() const {
    return _collectableRewardsView->GetParticlesStartPositionBySkuId(Common::SkuId::Credits);
  }

  static void Describe(Fields<DailyGoodiesMainPopupView>& f);

 private:
  void OnShow() override {
    // Nobody awaits the animation, so its token has to end it: either the player goes on to the
    // gifts, or the popup is destroyed.
    PlayFocusOnCurrentDayAnimation(GetLinkedToken(_skipAnimation.Token(), Destroyed())).Forget();
  }
  Task<> PlayFocusOnCurrentDayAnimation(CancellationToken token);
  Task<> FocusOnWeek(int weekNumber, float time, CancellationToken token);

  // In the order of the weeks, as the position gives the number; it must not be empty, since the
  // last one is focused first.
  std::vector<Engine::Link<DailyGoodiesWeekNumberView>> _weekNumbersList;
  Engine::Link<DailyGoodiesMainPopupWeeksPartView> _weeksModeView;
  Engine::Link<Common::CollectableRewardsView> _collectableRewardsView;
  Engine::Link<Engine::Animator> _collectableRewardsAnimator;
  Engine::Link<Engine::Button> _continueButton;
  Engine::Link<Engine::Text> _titleText;
  Engine::Link<Engine::Node> _confetti, _creditsHeap;
  Engine::Link<Common::Audio> _startAudio, _openCrateAudio, _swipeAudio;

  // Today's gifts in the order of showing, kept from Init until the crate is open.
  Common::RewardList _rewardsData;
  int _currentWeek = 1;
  // Never renewed after its cancellation, so the week animation cannot run again in this popup
  // once the gifts are shown.
  CancellationSource _skipAnimation;
};

}  // namespace Features::DailyGoodies
