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
  TransactionAnimationController(Ref<IRepository<IWalletDataPart>> wallet, Ref<IRepository<FarmerPassData>> farmerPass,
                                 Many<IRepository<GemsData>> gems, Many<IRepository<DecoCurrencyData>> decoCurrency)
      : _wallet(std::move(wallet)),
        _farmerPass(std::move(farmerPass)),
        _gems(std::move(gems)),
        _decoCurrency(std::move(decoCurrency)) {}

  /// It shows the stored balance at once, and every change until what this returns is disposed.
  Ref<IDisposable> AddTransactionMeter(RewardSkuId kind, TransactionMeter& meter);
  void RemoveTransactionMeter(const TransactionMeter& meter);
  /// Those of a kind, in the order in which they came.
  std::vector<TransactionMeter*> MetersOf(RewardSkuId kind) const;

  void AddAmount(RewardSkuId kind, std::int64_t amount, const TransactionAnimationSettings& settings) override;
  void Update(RewardSkuId kind, const TransactionAnimationSettings& settings) override;

 private:
  std::int64_t BalanceOf(RewardSkuId kind) const;

  Ref<IRepository<IWalletDataPart>> _wallet;
  Ref<IRepository<FarmerPassData>> _farmerPass;
  Many<IRepository<GemsData>> _gems;  // these two only while their features are installed
  Many<IRepository<DecoCurrencyData>> _decoCurrency;
  std::vector<std::pair<RewardSkuId, Engine::Link<TransactionMeter>>> _meters;
};

}  // namespace Common
