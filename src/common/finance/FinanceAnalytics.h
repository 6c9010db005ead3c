/*
 * Declares the reporting of balance changes and the listener that feeds it.
 * FinanceAnalyticsProcessor listens to the finance processor and calls IFinanceAnalytics; others
 * may call it directly. DisableSendingAnalytics begins the holding back, and
 * EnableSendingAnalytics must follow, or the held reports are never sent.
 */
#pragma once
#include "base/Container.h"
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/finance/FinanceProcessor.h"
#include "common/player/records/DailyRecords.h"
#include "common/player/records/MissionRecords.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"

namespace Common {

/// Reports how balances change. During a level the reports are held back and put together by their cause.
class IFinanceAnalytics {
 public:
  virtual ~IFinanceAnalytics() = default;
  // Changes are differences, negative for what was spent. They should be reported after the
  // balances have changed, because the new balance is looked up and not passed in.
  virtual void BalanceUpdate(const SkuChangeInfo& info, const SkuAmounts& changes) = 0;
  /// The discount on a level's cost; never held back.
  virtual void BalanceUpdate(const SkuChangeInfo& info, const LevelCostDiscountData& before,
                             const LevelCostDiscountData& after) = 0;
  // Also sends what was held, with the balances of this moment.
  virtual void EnableSendingAnalytics() = 0;
  virtual void DisableSendingAnalytics() = 0;
};

class FinanceAnalytics : public Object, public IFinanceAnalytics {
 public:
  struct Needs {
    Ref<IAnalyticsStream> Stream;
    Ref<CommonEventFactory> Events;
    Ref<IRepository<IUnmappedPlayerDataPart>> Player;
    Ref<IRepository<IWalletDataPart>> Wallet;
    Ref<IRepository<FarmerPassData>> FarmerPass;
  };
  explicit FinanceAnalytics(Needs needs) : _use(std::move(needs)) {}
  void BalanceUpdate(const SkuChangeInfo& info, const SkuAmounts& changes) override;
  void BalanceUpdate(const SkuChangeInfo& info, const LevelCostDiscountData& before,
                     const LevelCostDiscountData& after) override;
  void EnableSendingAnalytics() override;
  void DisableSendingAnalytics() override { _isAccumulating = true; }

 private:
  // Empty for SKUs whose balance is not reported.
  std::optional<std::int64_t> CurrentBalance(SkuId sku) const;
  void Send(const SkuChangeInfo& info, const SkuAmounts& changes) const;

  Needs _use;
  // One entry per cause, in the order in which the causes first came; it is sent in that order
  // too.
  std::vector<std::pair<SkuChangeInfo, SkuAmounts>> _held;
  bool _isAccumulating = false;
};

/// Tells the analytics of everything that the finance processor has done.
class FinanceAnalyticsProcessor : public Object {
 public:
  FinanceAnalyticsProcessor(Ref<IFinanceProcessor> finance, Ref<IFinanceAnalytics> analytics);

 private:
  Ref<IFinanceAnalytics> _analytics;
  // Stands after _analytics so that the handler, which uses it, can't run before it is set; on
  // destruction the subscription goes first.
  Subscription _completed;
};

}  // namespace Common
