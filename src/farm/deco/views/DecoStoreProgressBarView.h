#pragma once
#include "common/lifecycle/ITickerProvider.h"
#include "common/scene/ViewWithButtons.h"
#include "farm/deco/api/DecoStoreProgress.h"
#include "presentation/rewards/RewardsView.h"

namespace Engine {
class Slider;
}
namespace Common {
class Audio;
}

namespace Features::Deco {

/// A gift on the bar, with its rewards in a tooltip.
class DecoStoreGiftMilestoneView : public Common::ViewWithButtons {
 public:
  Event<DecoStoreGiftMilestoneView&> Clicked;
  int MilestoneIndex = 0;

  Common::RewardsView& RewardsTooltipView() const { return *_rewardsView; }
  Task<> Show(CancellationToken token);
  Task<> Hide(CancellationToken token);
  Task<> Shake(CancellationToken token);
  void SetInteractable(bool isInteractable);
  void SetBoxVisibility(bool isVisible) { _boxRoot->SetActive(isVisible); }
  Engine::Link<Engine::Node> GetBoxTransform() const { return _boxRoot; }
  static void Describe(Fields<DecoStoreGiftMilestoneView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Animator> _boxAnimator, _tooltipAnimator;
  Engine::Link<Common::RewardsView> _rewardsView;
  Engine::Link<Engine::Button> _button;
  Engine::Link<Engine::Node> _boxRoot, _tooltipRoot;
  Engine::Link<Common::Audio> _shakeAudio;
};

/// The event's progress, with a place for each of four gifts.
class DecoStoreProgressBarView : public Engine::Component {
 public:
  struct Content {
    Ref<Common::ITickerProvider> Ticker;
    std::map<int, Common::RewardList> Rewards;  ///< by the place on the bar
    DecoStoreProgressInfo Progress;
    Ref<Common::IRewardFormatConverterFacade> Formats;
  };
  Event<> TooltipShowed, TooltipHidden;
  Event<int> MilestoneClicked;

  Task<> Setup(Content content, CancellationToken token);
  void SetProgress(const DecoStoreProgressInfo& progress);
  Task<> AnimateProgress(float progress, CancellationToken token);
  /// Shakes the gift of the first prize that waits, takes it off the bar and gives it; none when no prize waits.
  Task<Engine::Link<Engine::Node>> ShakeFirstBox(DecoStoreProgressInfo info, CancellationToken token);
  Task<> HideTooltip(CancellationToken token);
  static void Describe(Fields<DecoStoreProgressBarView>& f);

 private:
  void OnGiftClicked(DecoStoreGiftMilestoneView& gift);
  Task<> ShowTooltip(Engine::Link<DecoStoreGiftMilestoneView> gift, CancellationToken token);
  void OnTick();

  Engine::Link<Engine::Slider> _progressSlider;
  std::vector<Engine::Link<DecoStoreGiftMilestoneView>> _giftMilestones;
  float _tooltipShowtime = 4, _purchaseAnimationDuration = 2;
  Engine::Link<Common::Audio> _fillAudio;

  Ref<Common::ITickerProvider> _ticker;
  float _tooltipShowtimeLeft = 0;
  Engine::Link<DecoStoreGiftMilestoneView> _giftWithTooltip;
  Subscription _ticks;
  std::vector<Subscription> _clicks;
};

}  // namespace Features::Deco
