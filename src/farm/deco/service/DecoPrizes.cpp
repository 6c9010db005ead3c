/*
 * Makes claim records out of prizes, claims them from the server and pays their rewards. Claim
 * comes first and Grant after its success; in between the record stays with DecoClaims, so a prize
 * that was handed out but not paid can be found again.
 */
#include "farm/deco/service/DecoPrizes.h"

#include <fmt/format.h>

namespace Features::Deco {

DecoClaimedPrize DecoPrizes::OfMilestone(const Common::DecoStorePendingPrizeData& prize) const {
  DecoClaimedPrize claim;
  claim.Prize = prize;
  claim.SourceUid = _use.Service->LastPurchaseSourceUid();
  if (auto state = _use.State->Get()) {
    claim.EventId = state->EventId;
    claim.CollectionId = state->CollectionId;
  }
  return claim;
}

std::optional<DecoClaimedPrize> DecoPrizes::OfExchange() const {
  auto state = _use.State->Get();
  // A prize left from before goes ahead of the current one, and does so until Grant forgets it.
  if (auto owed = _use.Claims->FromFormerEvent(state.get())) return owed;
  if (!state || !HasExchangePrize(*state)) return std::nullopt;
  auto claim = OfMilestone(*state->ExchangePrize);
  claim.IsExchange = true;
  claim.DecoCurrency = state->DecoCurrency;
  return claim;
}

Task<ClaimPackage> DecoPrizes::Claim(DecoClaimedPrize claim, CancellationToken token) {
  claim = _use.Claims->Remember(std::move(claim));
  if (claim.IsHandedOut) {
    // The state lists it only for the player's sake.
    if (auto state = _use.State->Get(); state && !claim.IsExchange && state->EventId == claim.EventId) {
      Update(*_use.State, [&](auto& current) {
        std::erase_if(current.PendingPrizes, [&](auto& pending) { return pending.Id == claim.Prize.Id; });
      });
      _use.Service->StatusChanged();
    }
    // Looks like the server's success, so the caller can go on to Grant as after a real claim.
    co_return ClaimPackage{{.HttpStatusCode = Http::NetworkHttpStatus::Ok, .HasValidResponse = true}, {}, {}};
  }
  // Without a record on the disk, a prize handed out just before the game ends would be lost, so
  // nothing is sent.
  if (!_use.Claims->AreStored()) co_return ClaimPackage::OfNoResponse("The disk doesn't take the prize's record.");
  auto package = co_await (claim.IsExchange ? _use.Service->ClaimExchangePrize(claim.Prize.Id, token)
                                            : _use.Service->ClaimMilestone(claim.Prize, token));
  // The server has handed the prize out before, for instance when the answer got lost. It counts
  // as success so that the rewards can still be paid.
  if (package.HasServerError(DecoStoreServiceErrorCodes::BonusAlreadyCollectedCode)) {
    package.ServerError.reset();
    package.HasValidResponse = true;
  }
  if (package.IsSuccess()) _use.Claims->MarkHandedOut(claim);
  co_return package;
}

Task<bool> DecoPrizes::Grant(DecoClaimedPrize claim, CancellationToken token) {
  // On false the record stays, so the prize can be offered again.
  if (!co_await _use.Payment->WaitForSync(token)) co_return false;
  // Must come out the same at each attempt. Prize 3 of event 5 gives "deco/5/3", and as an
  // exchange prize "deco/5/exchange3".
  auto receipt = fmt::format("deco/{}/{}{}", claim.EventId, claim.IsExchange ? "exchange" : "", claim.Prize.Id);
  // Analytics are sent only when this call did the granting, so a repeat isn't reported twice.
  if (_use.Payment->GrantOnce(Convert(claim), receipt, Common::SkuChangeSource::DecoStore)) {
    auto& rewards = claim.Prize.Rewards;
    claim.IsExchange ? _use.Analytics->SendCurrencyConversionBonus(rewards)
                     : _use.Analytics->SendMilestoneBonus(claim.SourceUid, rewards);
  }
  // Comes after the payment: in the other order, a game that ends in between would lose the prize.
  _use.Claims->Forget(claim);
  co_return true;
}

}  // namespace Features::Deco
