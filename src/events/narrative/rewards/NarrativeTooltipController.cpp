#include "events/narrative/rewards/NarrativeTooltipController.h"

#include "base/FrameLoop.h"
#include "base/Timeout.h"
#include "common/finance/RewardConversion.h"
#include "events/narrative/NarrativeConstants.h"
#include "presentation/badges/BadgeControllers.h"

namespace Features::Narrative {

using namespace Common;

Task<> NarrativeTooltipController::OnInitialize(NarrativeTooltipControllerPayload payload, CancellationToken token) {
  using namespace NarrativeKeys;
  constexpr const char* kItemKeys[] = {TooltipHeaderRewardPrefabName, TooltipDecoRewardPrefabName,
                                       TooltipBoosterRewardPrefabName};  // by group
  _payload = std::move(payload);
  try {
    _view = co_await OpenView<NarrativeTooltipView>(TooltipPrefabName, _payload.TooltipParent, token);
  } catch (const OperationCanceled&) {
    Logger().Warning(BadgesConstants::MessageCanceled);
  } catch (...) {
    Logger().Error(BadgesConstants::MessageError, std::current_exception());
  }
  if (!_view) co_return;
  RewardList shown;
  std::vector<Engine::Link<RewardItemView>> items;
  int boosters = 0;
  for (auto& reward : GetRewardsWithAmountList(_payload.Milestone.RewardsDict)) {
    auto group = GroupOf(*reward);
    if (group == NarrativeRewardGroup::Boosters && ++boosters > NarrativeConstants::TooltipMaxBoostersAmount) continue;
    auto item = co_await OpenView<RewardItemView>(kItemKeys[int(group)], _view->GetRewardParent(group), token);
    items.push_back(*item);
    shown.push_back(reward);
  }
  _view->RewardsView().SetRewardItemViews(std::move(items));
  _view->RewardsView().SetRewardFormatConverter(_format);
  co_await _view->RewardsView().Show(std::move(shown), token);
}

Task<> NarrativeTooltipController::Running(CancellationToken token) {
  if (!_view) co_return;
  float share = float(_payload.Milestone.Index) / float(_payload.Cap);
  co_await _view->Show(_payload.GiftBoxAnchoredPosition, share, _payload.TooltipFrameWidth, token);
  auto showing = CancellationSource::Linked({token});
  CancelAfter(showing, NarrativeConstants::TooltipShowingTime, Clock::Scaled);
  auto ended = showing.Token().Register([signal = _payload.ShowingTcs] { signal.TrySetResult(); });
  co_await _payload.ShowingTcs;
  token.ThrowIfCancelled();
  co_await _view->Hide();
}

}  // namespace Features::Narrative
