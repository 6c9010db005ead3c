#pragma once
#include "base/Container.h"
#include "base/Event.h"
#include "common/finance/RewardConversion.h"
#include "common/finance/SkuProcessor.h"

namespace Common {

enum class ProcessType { Reward, Price };

/// What a call did.
struct ProcessCompletedData {
  Common::ProcessType ProcessType;
  Common::SkuChangeInfo SkuChangeInfo;
  bool IsSuccess = false;
  std::vector<Ref<const ITransaction>> ProcessedTransactions;  ///< those that went through, in their order
};

/// The one gate for everything that the player pays and gets. Main thread only.
class IFinanceProcessor {
 public:
  virtual ~IFinanceProcessor() = default;
  /// Each balance that changed.
  Event<const ITransaction&> TransactionProcessed;
  /// Raised at the end of every call; its changes are stored by then.
  Event<const ProcessCompletedData&> OnProcessCompleted;

  virtual bool IsEnough(const IPrice& price) const = 0;
  /// Tells whenever the price becomes affordable or ceases to be, as long as the subscription is held.
  virtual Subscription SubscribeEnoughChanged(Ref<const IPrice> price, std::function<void(bool)> action) = 0;
  /// False when it can't be paid or granted; of several rewards, when one can't. What was done stays done.
  virtual bool Process(Ref<IPrice> price, const SkuChangeInfo& info, bool useDefaultAnimation = true) = 0;
  virtual bool Process(Ref<IReward> reward, const SkuChangeInfo& info, bool useDefaultAnimation = true) = 0;
};

/// Shows changes of balances on the screen.
class ITransactionAnimationController;

class FinanceProcessor : public Object, public IFinanceProcessor {
 public:
  FinanceProcessor(Many<ISkuProcessor> processors, Lazy<ILevelCostProvider> levelCost,
                   Lazy<ITransactionAnimationController> animation);
  bool IsEnough(const IPrice& price) const override;
  Subscription SubscribeEnoughChanged(Ref<const IPrice> price, std::function<void(bool)> action) override;
  bool Process(Ref<IPrice> price, const SkuChangeInfo& info, bool useDefaultAnimation) override;
  bool Process(Ref<IReward> reward, const SkuChangeInfo& info, bool useDefaultAnimation) override;

 private:
  struct Watched {
    Ref<const IPrice> Price;
    bool IsEnough;
    Event<bool> Changed;
  };
  struct Goods {
    Ref<ISkuProcessor> Processor;
    std::vector<Ref<Watched>> Prices;
  };

  Goods* Find(RewardSkuId kind) const;
  bool ProcessOne(const Ref<IReward>& reward, ProcessCompletedData& done, bool useDefaultAnimation);
  void Tell(Goods& goods, const ITransaction& transaction, const std::string& line);
  void UpdateWatched(Goods& goods);

  std::unordered_map<RewardSkuId, Ref<Goods>> _goods;
  Lazy<ILevelCostProvider> _levelCost;
  Lazy<ITransactionAnimationController> _animation;
  Ref<ILogger> _logger = GetLogger<IFinanceProcessor>();
};

}  // namespace Common
