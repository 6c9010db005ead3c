#pragma once

#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "events/pass/api/IMilestones.h"
#include "presentation/graphics/SkuGraphics.h"
#include "presentation/rewards/RewardsView.h"

// What the views on the trail are made of. Animators forget their pose while the other tab is shown, so each part
// keeps what has happened to it and takes that pose again when it is enabled.

namespace Features::Missions {

/// One side of a milestone: a reward, or a door.
class MilestoneSideView : public Engine::Component {
 public:
  Engine::Button& RewardButton() const { return *_rewardButton; }
  Task<> PlayStartCompleteAnimation(CancellationToken token) const;
  virtual Task<> PlayEndCompleteAnimation(CancellationToken token);
  static void Describe(Fields<MilestoneSideView>& f);

 protected:
  Engine::Link<Engine::Animator> _animator;

 private:
  Engine::Link<Engine::Button> _rewardButton;
};

class MilestoneRewardView : public MilestoneSideView {
 public:
  /// Several rewards are shown as a gift; without any the slot is hidden.
  void Setup(const Common::RewardList& rewards, bool isCompleted);
  Task<> PlayEndCompleteAnimation(CancellationToken token) override;
  static void Describe(Fields<MilestoneRewardView>& f);

 protected:
  void OnEnabled() override;

 private:
  Engine::Link<Common::SkuGraphic> _rewardIcon;
  Engine::Link<Common::RewardGraphicBase> _decoIcon;
  Engine::Link<Engine::Node> _giftBoxSprite;
  Engine::Link<Engine::Text> _amountField;
  bool _isCompleted = false;
};

class MilestoneDoorView : public MilestoneSideView {
 public:
  void SetHasLeaves(bool hasLeaves);
  Task<> Blossom(CancellationToken token);
  Task<> PlayEndCompleteAnimation(CancellationToken token) override;
  static void Describe(Fields<MilestoneDoorView>& f) { f.Base<MilestoneSideView>(); }

 protected:
  void OnEnabled() override { PlayIdle(); }

 private:
  void PlayIdle() const;
  bool _hasLeaves = false;
};

/// The way from the milestone before, with the milestone's number.
class MilestoneProgressBarView : public Engine::Component {
 public:
  Engine::Button& IndexButton() const { return *_milestoneIndexButton; }
  void Setup(const Common::MilestoneData& milestone) const;
  void SetMilestoneProgress(const Common::MilestoneData& milestone) const;
  Task<> ShowProgress(float targetValue, CancellationToken token) const;
  /// Fills the bar, and then marks the number at its end as reached.
  Task<> ShowFullProgress(CancellationToken token);
  static void Describe(Fields<MilestoneProgressBarView>& f);

 private:
  Engine::Link<Engine::Slider> _slider;
  Engine::Link<Engine::Button> _milestoneIndexButton;
  Engine::Link<Engine::Text> _milestoneWhiteId, _milestoneDarkId;
  Engine::Link<Engine::Node> _reached;
  float _fullProgressDuration = 0.5f;
};

class MilestoneLockView : public Engine::Component {
 public:
  Task<> PlayLockedAnimation(CancellationToken token) const;
  Task<> PlayUnlockAnimation(int delayMultiplier, CancellationToken token);
  void Hide() const { Owner().SetActive(false); }
  static void Describe(Fields<MilestoneLockView>& f);

 private:
  Engine::Link<Engine::Animator> _animator;
  float _animationDelay = 0.1f;
};

}  // namespace Features::Missions
