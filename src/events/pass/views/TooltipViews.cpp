#include "events/pass/views/TooltipViews.h"

#include "base/FrameLoop.h"
#include "common/animation/AnimatorTasks.h"
#include "common/localization/Localization.h"
#include "common/numbers/ScientificNotation.h"
#include "engine/ui/Layout.h"
#include "events/pass/MissionsTerms.h"
#include "events/pass/views/MissionsViewData.h"

namespace Features::Missions {

using namespace Common;

void TooltipView::Describe(Fields<TooltipView>& f) {
  f("_showingPeriod", &TooltipView::_showingPeriod);
  f("_reach", &TooltipView::_reach);
  f("_animator", &TooltipView::_animator);
  f("_topPointer", &TooltipView::_topPointer);
  f("_bottomPointer", &TooltipView::_bottomPointer);
  f("_leftPointer", &TooltipView::_leftPointer);
  f("_rightPointer", &TooltipView::_rightPointer);
}

void TooltipView::ConfigurePosition(const Engine::Node& target, TooltipPositionType positionType) const {
  using enum TooltipPositionType;
  using Engine::vec2, Engine::vec3;
  auto& bubble = Owner();
  auto& parent = *bubble.Parent();
  vec2 middle = parent.ToLocal(target.WorldPosition());
  vec2 towards(0, 1);  // from the target to the bubble
  if (positionType == Bottom || (positionType == Vertical && middle.y >= 0)) towards = {0, -1};
  if (positionType == Horizontal) towards = {middle.x < 0 ? 1 : -1, 0};
  vec2 edge = positionType == Point ? vec2(0) : target.Bounds().Center() + towards * target.Size() / 2.f;
  vec3 place = parent.ToLocal(target.ToWorld(vec3(edge, 0)));

  auto& pointer = towards.x > 0   ? _leftPointer
                  : towards.x < 0 ? _rightPointer
                  : towards.y > 0 ? _bottomPointer
                                  : _topPointer;
  pointer->SetActive(true);
  Engine::RebuildLayout(bubble);
  vec2 pivot = 0.5f - towards / 2.f;
  if (float width = bubble.Size().x; towards.x == 0 && width > 0) {
    pivot.x += (place.x - std::clamp(place.x, width / 2 - _reach, _reach - width / 2)) / width;
    pointer->SetAnchors(pivot, pivot);
  }
  bubble.SetPivot(pivot);
  bubble.SetPosition(place);
}

Task<> TooltipView::ShowAndHideAfterDelayAsync(CancellationToken token) {
  try {
    co_await TriggerAsync(_animator, "show", token, Sample::Now);
    co_await Delay(_showingPeriod, token);
  } catch (const OperationCanceled&) {  // the usual way to close it early
  }
  co_await TriggerAsync(_animator, "hide", Destroyed());
}

// ---- what the bubbles hold

void FarmerPassCommonTooltipView::Describe(Fields<FarmerPassCommonTooltipView>& f) {
  f("_textField", &FarmerPassCommonTooltipView::_textField);
  f("_icon", &FarmerPassCommonTooltipView::_icon);
}

void FarmerPassCommonTooltipView::Prepare(const std::string& text, bool isIconRequired) const {
  _textField->Set(text);
  _icon->SetActive(isIconRequired);
}

void MilestoneIndexTooltipView::Describe(Fields<MilestoneIndexTooltipView>& f) {
  f("_splitTextField", &MilestoneIndexTooltipView::_splitTextField);
}

Task<> MilestoneIndexTooltipView::PrepareMessageSync(int remainingMissionPoints) {
  auto first = co_await GetTranslation(Localization::Missions::Popup_MilestoneIndexTooltip_FirstPartition);
  auto second = co_await GetTranslation(Localization::Missions::Popup_MilestoneIndexTooltip_SecondPartition);
  _splitTextField->SetText(
      {first + " " + ScientificNotation::SetScientificNotationString(remainingMissionPoints), second});
}

void TooltipRewardView::Describe(Fields<TooltipRewardView>& f) {
  f("_rewardIcon", &TooltipRewardView::_rewardIcon);
  f("_rewardTextField", &TooltipRewardView::_rewardTextField);
}

void TooltipRewardView::Setup(const IReward& reward, std::string text) const {
  Owner().SetActive(true);
  _rewardIcon->SetGraphicByReward(reward);
  _rewardTextField->Set(std::move(text));
}

void MilestoneRewardTooltipView::Describe(Fields<MilestoneRewardTooltipView>& f) {
  f("_primaryRewardsViews", &MilestoneRewardTooltipView::_primaryRewardsViews);
  f("_secondaryRewardsViews", &MilestoneRewardTooltipView::_secondaryRewardsViews);
  f("_decoItemRewardView", &MilestoneRewardTooltipView::_decoItemRewardView);
  f("_textContainer", &MilestoneRewardTooltipView::_textContainer);
}

Task<> MilestoneRewardTooltipView::Populate(RewardList rewards, bool needToShowGoldenTicketLabel,
                                            Ref<IRewardFormatConverterFacade> converterFacade) {
  auto primary = _primaryRewardsViews.begin(), secondary = _secondaryRewardsViews.begin();
  for (auto& reward : rewards) {
    bool isPrimary = reward->Kind == RewardSkuId::Credits || reward->Kind == RewardSkuId::Gems;
    if (reward->Kind == RewardSkuId::DecoItem || reward->Kind == RewardSkuId::DecoCoupon) {
      auto text = co_await converterFacade->GetFormattedReward(reward, Destroyed());
      _decoItemRewardView->Setup(*reward, text);
    } else if (isPrimary && primary != _primaryRewardsViews.end()) {
      (*primary++)->Setup(*reward, AmountTextOf(*reward));
    } else if (secondary != _secondaryRewardsViews.end()) {
      (*secondary++)->Setup(*reward, AmountTextOf(*reward));
    }
  }
  _textContainer->SetActive(needToShowGoldenTicketLabel);
}

}  // namespace Features::Missions
