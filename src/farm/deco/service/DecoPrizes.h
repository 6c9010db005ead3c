#pragma once
#include "farm/deco/service/DecoReports.h"
#include "farm/deco/service/DecoStoreService.h"
#include "farm/season/api/FarmPrizes.h"

namespace Features::Deco {

/// Claims the prizes of milestones and of the exchange, and pays each once.
class DecoPrizes : public Object {
 public:
  struct Needs {
    Ref<DecoStoreService> Service;
    Ref<DecoClaims> Claims;
    Ref<StoreStateRepository> State;
    Ref<Farm::FarmPrizes> Payment;
    Ref<DecoCollectionAnalytics> Analytics;
  };
  explicit DecoPrizes(Needs needs) : _use(std::move(needs)) {}

  Common::RewardList Convert(const DecoClaimedPrize& claim) const { return _use.Payment->Convert(claim.Prize.Rewards); }
  DecoClaimedPrize OfMilestone(const Common::DecoStorePendingPrizeData& prize) const;
  /// What the exchange popup has to show: a prize that is left from a former event, or that of the current one.
  std::optional<DecoClaimedPrize> OfExchange() const;
  /// A prize of a former event that was never paid.
  bool IsOwed() const { return _use.Claims->FromFormerEvent(_use.State->Get().get()).has_value(); }

  /// Asks the server unless it has handed out the prize already.
  Task<ClaimPackage> Claim(DecoClaimedPrize claim, CancellationToken token);
  /// Belongs after a successful claim. False when the rewards have to wait, because the cloud's record may take the
  /// place of the device's; they are offered again later.
  Task<bool> Grant(DecoClaimedPrize claim, CancellationToken token);

 private:
  Needs _use;
};

}  // namespace Features::Deco
