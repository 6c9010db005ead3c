#pragma once
#include "engine/motion/Animator.h"
#include "events/narrative/rewards/NarrativeRewardFormat.h"
#include "presentation/rewards/RewardsView.h"

namespace Features::Narrative {

/// The bubble above a gift box of the bar.
class NarrativeTooltipView : public Engine::Component {
 public:
  Common::RewardsView& RewardsView() const { return *_rewardsView; }
  /// Switches that part of the bubble on.
  Engine::Node& GetRewardParent(NarrativeRewardGroup group) const;
  /// `share`: how far along the bar the box stands. Near its left end the bubble moves right; the pointer stays.
  Task<> Show(Engine::vec2 giftBoxPosition, float share, float frameWidth, CancellationToken token);
  Task<> Hide();

  static void Describe(Fields<NarrativeTooltipView>& f);

 private:
  Engine::vec2 _relativeOffset{0};
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::Node> _creditsContainer, _decoSeparator, _decoContainer, _boostersContainer, _pointer;
  Engine::Link<Common::RewardsView> _rewardsView;
};

}  // namespace Features::Narrative
