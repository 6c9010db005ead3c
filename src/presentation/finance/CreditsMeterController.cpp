#include "presentation/finance/CreditsMeterController.h"

namespace Common {

Task<> CreditsMeterController::OnInitialize(CancellationToken) {
  Resources().Attach(_assets);
  if (!_meter->View()) co_return;
  co_await _particles->Initialize(_assets, CoinsParticlesEffectDefaultKey, RewardSkuId::Credits,
                                  _meter->View()->OwnerLink(), 1);
  if (auto* view = _meter->View()) {
    Resources().Attach(_transactions->AddTransactionMeter(RewardSkuId::Credits, *view));
  }
}

}  // namespace Common
