/*
 * Keeps the list of prizes being claimed and settles it against the state that the server sends. A
 * record is remembered before the claim, marked once the prize is known to be handed out, and
 * forgotten after payment. A list that runs empty is stored as null, so the methods check for null
 * before they touch the prizes.
 */
#include "farm/deco/service/DecoClaims.h"

#include "common/player/queries/UserQueries.h"

namespace Features::Deco {

// The flag, the balance and the source don't count. Milestone prize 7 and exchange prize 7 of one
// event are two records.
static bool IsSame(const DecoClaimedPrize& a, const DecoClaimedPrize& b) {
  return a.EventId == b.EventId && a.IsExchange == b.IsExchange && a.Prize.Id == b.Prize.Id;
}

static bool IsListed(const StoreState& state, const DecoClaimedPrize& claim) {
  if (claim.IsExchange) return state.Status == Common::DecoStoreStatus::Exchange && HasExchangePrize(state);
  return std::ranges::count(state.PendingPrizes, claim.Prize.Id, &Common::DecoStorePendingPrizeData::Id) > 0;
}

DecoClaimedPrize DecoClaims::Remember(DecoClaimedPrize claim) {
  auto stored = _stored->Get();
  if (!stored) stored = std::make_shared<DecoClaimedPrizes>();
  auto found = std::ranges::find_if(stored->Prizes, [&](auto& known) { return IsSame(known, claim); });
  // The known record wins over the new one, so a set IsHandedOut survives and DecoPrizes can skip
  // the request.
  if (found != stored->Prizes.end()) return *found;
  stored->Prizes.push_back(claim);
  _stored->Update(stored);
  return claim;
}

void DecoClaims::MarkHandedOut(const DecoClaimedPrize& claim) {
  if (!_stored->Get()) return;
  Update(*_stored, [&](auto& stored) {
    for (auto& known : stored.Prizes) known.IsHandedOut |= IsSame(known, claim);
  });
}

void DecoClaims::MarkAllHandedOut() {
  if (!_stored->Get()) return;
  Update(*_stored, [](auto& stored) {
    for (auto& known : stored.Prizes) known.IsHandedOut = true;
  });
}

void DecoClaims::Forget(const DecoClaimedPrize& claim) {
  auto stored = _stored->Get();
  if (!stored) return;
  std::erase_if(stored->Prizes, [&](auto& known) { return IsSame(known, claim); });
  _stored->Update(stored->Prizes.empty() ? nullptr : stored);
}

bool DecoClaims::AreOfAnotherUser() const { return _stored->Get() && !Common::IsPlayerDataOfUser(*_device->Get()); }

// Say the state of event 5 has pending {2}, with records 1 and 2 of that event, neither handed
// out. 2 is still listed, so its record goes; 1 isn't, so it is marked and put back, which makes
// {2, 1}.
void DecoClaims::Compare(StoreState& state) {
  auto stored = _stored->Get();
  if (!stored) return;
  std::erase_if(stored->Prizes, [&](auto& claim) {
    return claim.EventId == state.EventId && !claim.IsHandedOut && IsListed(state, claim);
  });
  for (auto& claim : stored->Prizes) {
    claim.IsHandedOut = true;
    bool isMissing = claim.EventId == state.EventId && !claim.IsExchange && !IsListed(state, claim);
    if (isMissing) state.PendingPrizes.push_back(claim.Prize);
  }
  _stored->Update(stored->Prizes.empty() ? nullptr : stored);
}

std::optional<DecoClaimedPrize> DecoClaims::FromFormerEvent(const StoreState* current) const {
  auto stored = _stored->Get();
  if (!stored) return std::nullopt;
  for (auto& claim : stored->Prizes) {
    // An exchange prize qualifies even in the current event, since Compare doesn't put it back
    // among the pending ones. Without a current state each event counts as former.
    if (claim.IsHandedOut && (claim.IsExchange || !current || claim.EventId != current->EventId)) return claim;
  }
  return std::nullopt;
}

}  // namespace Features::Deco
