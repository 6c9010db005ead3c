#pragma once
#include "common/finance/meters/CreditsMeterView.h"
#include "framework/controllers/Controller.h"
#include "presentation/finance/TransactionParticleProvider.h"

namespace Common {

/// Makes the credits meter of the screen show the balance and lets coins fly to it, as long as the controller lives.
class CreditsMeterController : public Controller<> {
 public:
  static constexpr auto CoinsParticlesEffectDefaultKey = "CoinsParticlesEffectDefault";

  CreditsMeterController(Ref<IAssetProvider> assets, Ref<TransactionAnimationController> transactions,
                         Ref<ITransactionParticleProvider> particles, Ref<CreditsMeterViewModel> meter)
      : _assets(std::move(assets)),
        _transactions(std::move(transactions)),
        _particles(std::move(particles)),
        _meter(std::move(meter)) {}

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }

 private:
  Ref<IAssetProvider> _assets;
  Ref<TransactionAnimationController> _transactions;
  Ref<ITransactionParticleProvider> _particles;
  Ref<CreditsMeterViewModel> _meter;
};

}  // namespace Common
