#include "farm/deco/states/DecoStoreCoreStateImplementation.h"

namespace Features::Deco {

Task<> DecoStoreCoreStateImplementation::OnInitialize(CancellationToken) {
  namespace Names = DecoCollectionEventNames;
  Listen(_use.Popup->InfoButtonClicked, [this] {
    _use.Analytics->SendClick(Names::DecoStoreInfoClick);
    Complete(GoTo(_use.Info).WithPayload(_use.Popup->OwnerLink()));
  });
  Listen(_use.Popup->PreviewButtonClicked, [this] {
    _use.Analytics->SendClick(Names::DecoStorePreviewClick);
    Complete(GoTo(_use.Preview).WithoutPayload());
  });
  Listen(_use.Popup->CloseButtonClicked, [this] { OnBackKeyPressed(); });
  Listen(_use.Popup->DecoItemClicked, &DecoStoreCoreStateImplementation::OnDecoItemClicked);
  Listen(_use.Popup->MilestoneClicked, &DecoStoreCoreStateImplementation::OnMilestoneClicked);
  Listen(_use.Store->StateChanged, &DecoStoreCoreStateImplementation::OnStoreStateChanged);
  OnStoreStateChanged();  // the event may have ended behind another state
  return {};
}

void DecoStoreCoreStateImplementation::OnDecoItemClicked(const DecoItemViewInfo& info) {
  using enum Common::DecoItemState;
  if (Answer.IsDone()) return;
  _use.Analytics->SendClick(DecoCollectionEventNames::DecoStoreItemClick);
  auto state = _use.State->Get();
  auto* item = state ? GetDecoItem(*state, info.Id) : nullptr;
  if (!item) return;
  if (item->State == Purchasable || item->State == InMetaEvent) {
    Complete(GoTo(_use.Confirmation).IgnoreInHistory().WithPayload({info}));
  } else if (item->State == Claimable) {
    Complete(GoTo(_use.Purchase).IgnoreInHistory().WithPayload(*item));
  }
}

void DecoStoreCoreStateImplementation::OnMilestoneClicked(int index) {
  auto state = _use.State->Get();
  if (!state || index < 0 || size_t(index) >= state->Progress.Milestones.size()) return;
  _use.Analytics->SendMilestonePrizeImpression(index, state->Progress.Milestones[size_t(index)].Rewards);
}

void DecoStoreCoreStateImplementation::OnStoreStateChanged() {
  auto status = _use.Store->Status();
  if (status == DecoStoreFeatureStatus::Exchange) OnBackKeyPressed();
  if (status == DecoStoreFeatureStatus::Ended) Complete(GoTo(_use.EndOfEvent).WithoutPayload());
}

}  // namespace Features::Deco
