#include "events/narrative/rewards/NarrativeTooltipView.h"

#include "common/animation/AnimatorTasks.h"
#include "engine/ui/Layout.h"
#include "events/narrative/NarrativeConstants.h"

namespace Features::Narrative {

void NarrativeTooltipView::Describe(Fields<NarrativeTooltipView>& f) {
  f("_relativeOffset", &NarrativeTooltipView::_relativeOffset);
  f("_animator", &NarrativeTooltipView::_animator);
  f("_creditsContainer", &NarrativeTooltipView::_creditsContainer);
  f("_decoSeparator", &NarrativeTooltipView::_decoSeparator);
  f("_decoContainer", &NarrativeTooltipView::_decoContainer);
  f("_boostersContainer", &NarrativeTooltipView::_boostersContainer);
  f("_pointer", &NarrativeTooltipView::_pointer);
  f("_rewardsView", &NarrativeTooltipView::_rewardsView);
}

Engine::Node& NarrativeTooltipView::GetRewardParent(NarrativeRewardGroup group) const {
  using enum NarrativeRewardGroup;
  if (group == Deco) _decoSeparator->SetActive(true);
  auto& parent = group == Credits ? *_creditsContainer : group == Deco ? *_decoContainer : *_boostersContainer;
  parent.SetActive(true);
  return parent;
}

Task<> NarrativeTooltipView::Show(Engine::vec2 giftBoxPosition, float share, float frameWidth,
                                  CancellationToken token) {
  Owner().SetActive(true);
  Engine::RebuildLayout(Owner());
  float overhang = Owner().Size().x / NarrativeConstants::TooltipOffsetFactorX;
  float shift = std::max(0.f, overhang - frameWidth * std::clamp(share, 0.f, 1.f));
  Owner().SetAnchoredPosition(giftBoxPosition + Engine::vec2(shift, _relativeOffset.y));
  _pointer->SetAnchoredPosition(_pointer->AnchoredPosition() - Engine::vec2(shift, 0));
  return Common::PlayAsync(_animator, "tooltip_show", std::move(token));
}

Task<> NarrativeTooltipView::Hide() { return Common::PlayAsync(_animator, "tooltip_hide", Destroyed()); }

}  // namespace Features::Narrative
