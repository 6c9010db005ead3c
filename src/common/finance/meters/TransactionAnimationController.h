#pragma once
#include "base/Container.h"
#include "base/Disposables.h"
#include "common/finance/meters/TransactionMeter.h"
#include "common/player/records/DecoRecords.h"
#include "common/player/records/FarmRecords.h"
#include "common/player/records/MissionRecords.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"

namespace Common {

/// Knows the meters of the screens that are open. Main thread only.
class TransactionAnimationController : public Object, public ITransactionAnimationController {
 public:
  struct Needs {
    Ref<IRepository<IWalletDataPart>> Wallet;
    Ref<IRepository<FarmerPassData>> FarmerPass;
    Optional<IRepository<GemsData>> Gems;
    Optional<IRepository<DecoCurrencyData>> DecoCurrency;
  };
  explicit TransactionAnimationController(Needs needs) : _use(std::move(needs)) {}

  /// It shows the stored balance at once, and every change until what this returns is disposed.
  Ref<IDisposable> AddTransactionMeter(RewardSkuId kind, TransactionMeter& meter);
  void RemoveTransactionMeter(const TransactionMeter& meter);
  /// The meters of a kind, in the order in which they came.
  std::vector<TransactionMeter*> MetersOf(RewardSkuId kind) const;

  void AddAmount(RewardSkuId kind, std::int64_t amount, const TransactionAnimationSettings& settings) override;
  void Update(RewardSkuId kind, const TransactionAnimationSettings& settings) override;

 private:
  std::int64_t BalanceOf(RewardSkuId kind) const;

  Needs _use;
  std::vector<std::pair<RewardSkuId, Engine::Link<TransactionMeter>>> _meters;
};

}  // namespace Common
