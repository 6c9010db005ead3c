#include "farm/deco/states/DecoStoreEndStates.h"

namespace Features::Deco {

Task<StackInstruction> DecoStorePrizeCheckState::RunningForResult(CancellationToken) {
  auto state = _state->Get();
  if (!state || !HasPendingPrizes(*state)) co_return GoBack();
  co_return GoTo(_prize).IgnoreInHistory().WithPayload(state->PendingPrizes.front());
}

Task<> DecoStorePlacementStateImplementation::OnInitialize(std::vector<Common::DecoItemData> items, CancellationToken) {
  auto season = _use.Farm->Get();
  if (!season) return {};
  for (auto& item : items) {
    auto* known = Farm::GetDecoration(*season, item.DecoId);
    if (known && known->State != Common::DecorationState::None) continue;
    Update(*_use.Farm, [&](auto& farm) {
      auto& decoration = known ? *known : Farm::AddDecoration(farm, item.DecoId);
      decoration.State = Common::DecorationState::Claimed;
    });
  }
  return {};
}

Task<StackInstruction> DecoStorePlacementStateImplementation::RunningForResult(CancellationToken) {
  auto& screen = _use.Screen->Current();
  if (screen == "Farm") {
    auto placement = Farm::MakeFarmState(_use.FarmStates, "DecoPlacementState");
    if (!placement) co_return Exit();
    auto exit = std::make_shared<StackedControllerInfo>(*placement);
    exit->IsFinalState = true;  // of the store's machine; the farm's goes on with it
    co_return StackEntry(exit);
  }
  if (screen == "Map")
    co_return StateMachineTools::Exit(_use.RootFarm)
        .WithPayload(Common::RequestFarmStateEvent(_use.Costs->CurrentValue()));
  Logger().Warning("Deco Placement is not implemented for root state " + screen);
  co_return Exit();
}

Task<StackInstruction> DecoStoreEndEventFlowState::RunningForResult(CancellationToken token) {
  auto state = _use.State->Get();
  if (!state) co_return Exit();
  auto granted = state->AutoClaimedItems;
  for (auto& item : granted) {
    if (_use.AutoClaims->IsClaimed(item.DecoId)) continue;
    _use.AutoClaims->MarkClaimed(item.DecoId);
    if (GetDecoItem(*state, item.DecoId))
      co_await _use.Popup->AnimatePurchase(item.DecoId, _use.Store->GetProgressInfo(), token);
    token.ThrowIfCancelled();
    if (HasPendingPrizes(*state)) break;
  }
  if (HasPendingPrizes(*state)) co_return GoTo(_use.PrizeCheck).WithoutPayload();
  if (_use.AutoClaims->IsAllPlaced()) co_return Exit();
  std::vector<Common::DecoItemData> items;
  for (auto& item : granted) {
    if (auto* found = GetDecoItem(*state, item.DecoId)) items.push_back(*found);
  }
  co_return GoTo(_use.Placement).WithPayload(items);
}

}  // namespace Features::Deco
