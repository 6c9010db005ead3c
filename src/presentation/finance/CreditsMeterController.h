#pragma once
#include "framework/controllers/Controller.h"
#include "presentation/finance/CreditsMeterView.h"
#include "presentation/finance/TransactionParticleProvider.h"

namespace Common {

/// Makes the credits meter of the screen show the balance and lets coins fly to it, as long as the controller lives.
class CreditsMeterController : public Controller<> {
 public:
  static constexpr auto CoinsParticlesEffectDefaultKey = "CoinsParticlesEffectDefault";

  struct Needs {
    Ref<IAssetProvider> Assets;
    Ref<TransactionAnimationController> Transactions;
    Ref<ITransactionParticleProvider> Particles;
    Ref<CreditsMeterViewModel> Meter;
  };
  explicit CreditsMeterController(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }

 private:
  Needs _use;
};

}  // namespace Common
