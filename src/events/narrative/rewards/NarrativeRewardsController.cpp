#include "events/narrative/rewards/NarrativeRewardsController.h"

#include "base/NextOf.h"
#include "base/WhenAll.h"
#include "common/finance/RewardConversion.h"
#include "events/narrative/NarrativeConstants.h"

namespace Features::Narrative {

using namespace Common;

int NarrativeRewardsRequest::RegularMilestonesCount() const {
  return int(std::ranges::count_if(MilestonesToCollect, [this](auto& each) { return each.Index < EnergyCap; }));
}

bool NarrativeRewardsRequest::IsNarrativeCompleted() const {
  return std::ranges::count(MilestonesToCollect, EnergyCap, &NarrativeMilestoneDto::Index) > 0;
}

RewardList NarrativeRewardsRequest::MergedRewards() const {
  RewardList rewards;
  for (auto& milestone : MilestonesToCollect) {
    std::ranges::copy(GetRewardsWithAmountList(milestone.RewardsDict), std::back_inserter(rewards));
  }
  return Combine(rewards);
}

Task<> NarrativeRewardsController::OnInitialize(NarrativeRewardsRequest request, CancellationToken token) {
  using namespace NarrativeKeys;
  _request = std::move(request);
  _view = co_await OpenView<NarrativeRewardView>(RewardsPopupPrefabKey, _request.ParentTransform, token);
  _view->RewardsView().SetRewardFormatConverter(_format);
  _view->SetCompletedState(_request.IsNarrativeCompleted());
  _view->SetStory(_request.Story);

  Engine::Link<Engine::Node> row = _view->GiftBoxesRootTransform();
  int regular = _request.RegularMilestonesCount();
  for (int count = _request.NeedsAmountLabel() ? 1 : regular; count > 0; --count) {
    auto box = co_await OpenView<NarrativeMilestoneGiftRewardView>(RegularGiftBoxPrefabKey, row, token);
    if (_request.NeedsAmountLabel()) box->SetGiftBoxesAmount(regular);
    _giftBoxes.push_back(*box);
  }
  if (_request.IsNarrativeCompleted()) {
    auto box = co_await OpenView<NarrativeGiftRewardView>(FinalGiftBoxPrefabKey, row, token);
    _giftBoxes.push_back(*box);
  }
}

Task<> NarrativeRewardsController::Running(CancellationToken token) {
  auto rewards = _request.MergedRewards();
  co_await _view->Show(rewards, _giftBoxes, token);
  co_await NextOf(_view->RewardsView().TakeRewardsButtonClicked, token);
  co_await _view->TakeRewards(token);
  _view->Owner().SetActive(false);
  _request.HideBackground();
  _collector->Collect(rewards, _request.EnergyPlaced);
  auto fly = [&](RewardSkuId kind) {
    return _particles->AnimateParticles({rewards, kind, _view->RewardsView().OwnerLink()});
  };
  co_await WhenAll(TaskList(fly(RewardSkuId::Credits), fly(RewardSkuId::Gems)));
}

}  // namespace Features::Narrative
