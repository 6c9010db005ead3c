#pragma once
#include <string>
#include <vector>

#include "base/Cancellation.h"
#include "base/Fields.h"
#include "base/NextOf.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Component.h"
#include "engine/scene/Link.h"
#include "engine/scene/Node.h"
#include "engine/ui/Button.h"
#include "presentation/audio/AudioComponents.h"
#include "store/wheel/RewardsDescription.h"
#include "store/wheel/views/LuckyWheelEdgeView.h"
#include "store/wheel/views/LuckyWheelSpinWheelAnimator.h"

namespace Features::LuckyWheel {

/// A wheel with a panel beside it. Its controller calls the steps in their order; a button counts only while a step
/// waits for it.
class LuckyWheelPopupViewBase : public Engine::Component {
 public:
  static constexpr float LuckyWheelSpinDurationTime = 10, VictoryAudioDelay = 0.25f;

  /// Takes the eight wedges and the one that will win.
  void SetRewardsInfo(std::vector<RewardsDescription> rewards, int index, PrizeTemplate prize);
  Task<> WaitForSpinClick(CancellationToken token);
  /// Ends when the pointer has stopped.
  Task<> Spin(CancellationToken token);
  /// Ends when the panel shows the prize.
  Task<> PlayWin(CancellationToken token);
  Task<> WaitForCollectClick(CancellationToken token) { return NextOf(_getRewardButton->Clicked, token); }
  Task<> Hide(CancellationToken token) { return Leave("Hide", std::move(token)); }

  static void Describe(Fields<LuckyWheelPopupViewBase>& f);

 protected:
  virtual void FillWheelRewards() = 0;
  void FillEdge(LuckyWheelEdgeView& edge, size_t wedge, bool initialSetting) const;
  /// Plays one trigger on the panel's animator and one on the wheel's.
  Task<> PlayBoth(std::string popupTrigger, std::string wheelTrigger, CancellationToken token);
  Task<> Leave(std::string trigger, CancellationToken token);
  /// True when the reward button is pressed before the other one.
  Task<bool> WaitForRewardButtonOr(Engine::Link<Engine::Button> other, CancellationToken token);
  void ShowButtonLabel(const Engine::Node& label) const;

  std::vector<RewardsDescription> Rewards;
  int Index = 0;
  Engine::Link<LuckyWheelSpinWheelBaseAnimator> _spinWheelAnimator;
  Engine::Link<Engine::Animator> _popupAnimator;
  Engine::Link<Engine::Button> _getRewardButton;
  Engine::Link<Engine::Node> _spinLabel;

 private:
  /// Where the wedge's credits stand among those of all wedges: 0 for the fewest, 1 for the most.
  float CreditsShareOf(size_t wedge) const;
  Task<> PlayVictoryAudio(CancellationToken token);

  PrizeTemplate _prize;
  Engine::Link<Engine::Button> _wheelButton;
  Engine::Link<Engine::Node> _collectLabel, _beforeWin, _afterWin, _rewardsParent, _confetti;
  Engine::Link<Common::Audio> _wheelSectorChangedAudio, _victoryAudio, _dingDingAudio;
};

/// The free wheel.
class LuckyWheelPopupView : public LuckyWheelPopupViewBase {
 public:
  Task<> Show(CancellationToken token) { return PlayBoth("Show", "Show", std::move(token)); }
  /// Makes room for the paid wheel.
  Task<> HideWithTransition(CancellationToken token) { return Leave("Transition", std::move(token)); }
  static void Describe(Fields<LuckyWheelPopupView>& f);

 private:
  void FillWheelRewards() override;

  std::vector<Engine::Link<LuckyWheelEdgeView>> _edgeViews;
};

}  // namespace Features::LuckyWheel
