/*
 * Prepares the coin particles first, then registers the meter for credits transactions.
 */
#include "presentation/finance/CreditsMeterController.h"

namespace Common {

Task<> CreditsMeterController::OnInitialize(CancellationToken) {
  Resources().Attach(_use.Assets);
  Subscriptions().Attach([this] { _use.Meter->StopAudio(); });
  if (!_use.Meter->View()) co_return;
  co_await _use.Particles->Initialize(_use.Assets, CoinsParticlesEffectDefaultKey, RewardSkuId::Credits,
                                      _use.Meter->View()->OwnerLink(), 1);
  // Asked for again, since the view may have gone or changed during the wait.
  if (auto* view = _use.Meter->View()) {
    Resources().Attach(_use.Transactions->AddTransactionMeter(RewardSkuId::Credits, *view));
  }
}

}  // namespace Common
