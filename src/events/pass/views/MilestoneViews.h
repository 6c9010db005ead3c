#pragma once

#include "common/scene/ViewWithButtons.h"
#include "events/pass/views/MilestoneParts.h"

// The views on the trail. Their templates for a trail without a premium side have neither that side nor a lock.

namespace Features::Missions {

enum class MilestoneRewardType { Freemium, Premium };

class MilestoneView : public Common::ViewWithButtons {
 public:
  /// The milestone's index, the side, and what was tapped.
  Event<int, MilestoneRewardType, Engine::Link<Engine::Node>> RewardClicked;

  virtual void Setup(const Common::MilestoneData& milestone);
  virtual Task<> PlayStartCompleteAnimation(CancellationToken token);
  /// A lock shakes in place of the side that it closes.
  virtual Task<> PlayEndCompleteAnimation(CancellationToken token);
  Task<> PlayEndCompleteAnimationPremium(CancellationToken token) const;
  Task<> OpenLock(int delayMultiplier, CancellationToken token);
  Engine::Node& PremiumSide() const { return _premiumView->Owner(); }

  static void Describe(Fields<MilestoneView>& f);

 protected:
  void OnCreated() override;
  /// Both sides, as far as there are two.
  template <class TSide>
  std::vector<TSide*> Sides() const {
    std::vector<TSide*> sides{&dynamic_cast<TSide&>(*_freemiumView)};
    if (_premiumView) sides.push_back(&dynamic_cast<TSide&>(*_premiumView));
    return sides;
  }
  std::vector<MilestoneSideView*> OpenSides() const;

  int _index = -1;
  bool _isLocked = false;

 private:
  Engine::Link<MilestoneSideView> _freemiumView, _premiumView;
  Engine::Link<MilestoneLockView> _lockView;
};

class RegularMilestoneView : public MilestoneView {
 public:
  /// The milestone's index and its number. Not for a completed milestone.
  Event<int, Engine::Link<Engine::Node>> IndexClicked;

  void Setup(const Common::MilestoneData& milestone) override;
  void SetMilestoneProgress(const Common::MilestoneData& milestone) const {
    _progressBarView->SetMilestoneProgress(milestone);
  }
  Task<> ShowProgress(float targetValue, CancellationToken token) const;
  /// Ends when the bar is full; the rewards hop on by themselves.
  Task<> PlayStartCompleteAnimation(CancellationToken token) override;

  static void Describe(Fields<RegularMilestoneView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<MilestoneProgressBarView> _progressBarView;
  bool _isCompleted = false;
};

/// The first milestone, until a tutorial has given its premium reward away.
class RegularTutorialPremiumMilestoneView : public RegularMilestoneView {
 public:
  Task<> PlayEndCompleteAnimation(CancellationToken token) override;
  Task<> PlayRewardClickAnimation(CancellationToken token);
  static void Describe(Fields<RegularTutorialPremiumMilestoneView>& f);

 private:
  Engine::Link<Engine::Animator> _animator;
};

/// Stands for all doors behind the regular trail. Its index is -1 until the player is beyond that trail.
class MysteryDoorMilestoneView : public MilestoneView {
 public:
  void Setup(const Common::MilestoneData& milestone) override;
  Task<> Blossom(CancellationToken token) const;
  static void Describe(Fields<MysteryDoorMilestoneView>& f) { f.Base<MilestoneView>(); }
};

}  // namespace Features::Missions
