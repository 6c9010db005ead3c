#pragma once
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "presentation/rewards/RewardsView.h"

namespace Features::Narrative {

/// A gift box of the rewards' popup.
class NarrativeGiftRewardView : public Engine::Component {
 public:
  /// It comes, shakes and opens.
  Task<> Show(CancellationToken token);
  static void Describe(Fields<NarrativeGiftRewardView>& f);

 private:
  Engine::Link<Engine::Animator> _animator;
};

class NarrativeMilestoneGiftRewardView : public NarrativeGiftRewardView {
 public:
  /// Labels one box that stands for several.
  void SetGiftBoxesAmount(int amount) const;
  static void Describe(Fields<NarrativeMilestoneGiftRewardView>& f);

 private:
  Engine::Link<Engine::Node> _labelRoot;
  Engine::Link<Engine::Text> _labelText;
};

/// The popup that hands out the rewards of milestones, with their lines of the story.
class NarrativeRewardView : public Engine::Component {
 public:
  using GiftBoxes = std::vector<Engine::Link<NarrativeGiftRewardView>>;

  Common::CollectableRewardsView& RewardsView() const { return *_rewardsView; }
  Engine::Node& GiftBoxesRootTransform() const { return *_giftBoxesRoot; }

  void SetCompletedState(bool isNarrativeCompleted) const;
  void SetStory(std::string story) const { _storyText->Set(std::move(story)); }
  /// Ends when the button can be pressed.
  Task<> Show(Common::RewardList rewards, GiftBoxes giftBoxes, CancellationToken token);
  /// The rewards fly into the button, and the popup goes.
  Task<> TakeRewards(CancellationToken token);

  static void Describe(Fields<NarrativeRewardView>& f);

 private:
  /// The popup stays at least until the label of each booster has had its time to fade.
  Task<> HideBoostersLabels(CancellationToken token) const;

  int _boosters = 0;  // among the rewards that are shown
  Engine::Link<Engine::Animator> _popupAnimator;
  Engine::Link<Common::CollectableRewardsView> _rewardsView;
  Engine::Link<Engine::Node> _defaultTitle, _completedTitle, _giftBoxesRoot;
  Engine::Link<Engine::Text> _storyText;
};

}  // namespace Features::Narrative
