#include "farm/deco/service/DecoStoreAutoClaimService.h"

#include <fmt/format.h>

#include "farm/season/api/FarmProgress.h"

namespace Features::Deco {

DecoStoreAutoClaimService::DecoStoreAutoClaimService(Ref<StoreStateRepository> state,
                                                     Ref<Common::IRepository<Common::FarmSeasonProgressResponse>> farm,
                                                     Ref<Common::IRepository<DecoAutoClaimInfo>> claims)
    : _state(std::move(state)), _farm(std::move(farm)), _claims(std::move(claims)) {
  _updates = _state->OnUpdated.Subscribe([this](const Common::RepositoryUpdateReason&) { FollowState(); });
}

bool DecoStoreAutoClaimService::IsPlaced(int decoId) const {
  auto season = _farm->Get();
  return season && Farm::IsDecorationPlaced(*season, decoId);
}

void DecoStoreAutoClaimService::FollowState() {
  auto state = _state->Get();
  auto claims = _claims->Get();
  if (!state || state->Status != Common::DecoStoreStatus::Exchange || state->AutoClaimedItems.empty()) {
    if (claims) _claims->Update(nullptr);
    return;
  }
  if (claims && claims->EventId == state->EventId) return;
  claims = std::make_shared<DecoAutoClaimInfo>();
  claims->EventId = state->EventId;
  for (auto& item : state->AutoClaimedItems) {
    auto& claim = claims->Coupons.emplace_back();
    claim.DecoId = item.DecoId;
    claim.Status = IsPlaced(item.DecoId) ? DecoCouponAutoClaimStatus::Claimed : DecoCouponAutoClaimStatus::Pending;
  }
  _claims->Update(claims);
}

void DecoStoreAutoClaimService::MarkClaimed(int decoId) {
  auto claims = _claims->Get();
  if (!claims) claims = std::make_shared<DecoAutoClaimInfo>();
  auto found = std::ranges::find(claims->Coupons, decoId, &DecoCouponAutoClaimData::DecoId);
  if (found == claims->Coupons.end()) {
    _logger->Error(fmt::format("Not found deco '{}' for auto claim.", decoId));
    found = claims->Coupons.insert(found, DecoCouponAutoClaimData());
    found->DecoId = decoId;
  }
  found->Status = DecoCouponAutoClaimStatus::Claimed;
  _claims->Update(claims);
  ItemClaimed();
}

bool DecoStoreAutoClaimService::IsClaimed(int decoId) const {
  if (auto claims = _claims->Get()) {
    auto found = std::ranges::find(claims->Coupons, decoId, &DecoCouponAutoClaimData::DecoId);
    if (found != claims->Coupons.end()) return found->Status == DecoCouponAutoClaimStatus::Claimed;
  }
  _logger->Error(fmt::format("Not found deco '{}' in auto claim data.", decoId));
  return false;
}

bool DecoStoreAutoClaimService::IsAllPlaced() const {
  auto state = _state->Get();
  return !state || std::ranges::all_of(state->AutoClaimedItems, [&](auto& item) { return IsPlaced(item.DecoId); });
}

int DecoStoreAutoClaimService::GetAutoClaimedItemsProgress(const StoreState& state) const {
  int sum = 0;
  for (auto& item : state.AutoClaimedItems) {
    if (!IsClaimed(item.DecoId)) sum += item.Progress;
  }
  return sum;
}

}  // namespace Features::Deco
