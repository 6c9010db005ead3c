#pragma once
#include <optional>

#include "base/Log.h"
#include "common/rewards/SkuChange.h"
#include "common/rewards/Transactions.h"

namespace Common {

/// Knows the balances of some kinds of goods: where they are kept and what may be done with them. Only the finance
/// processor calls it, and tells everybody else.
class ISkuProcessor {
 public:
  virtual ~ISkuProcessor() = default;
  virtual std::vector<RewardSkuId> Kinds() const = 0;
  virtual bool IsEnough(const IPrice& price) const = 0;
  /// Both change the stored balance and return a line for the log, or refuse and return none. A price or reward of a
  /// class that they don't know fails with InvalidCast.
  virtual std::optional<std::string> Pay(const IPrice& price, const SkuChangeInfo& info) = 0;
  /// It may put another reward in the place of the one that it can't grant whole.
  virtual std::optional<std::string> Grant(Ref<IReward>& reward, const SkuChangeInfo& info) = 0;
};

template <class T>
const T& Expect(const ITransaction& transaction) {
  if (auto* expected = dynamic_cast<const T*>(&transaction)) return *expected;
  throw InvalidCast("A " + Describe(transaction) + " of another class was expected.");
}

/// Goods that are counted.
class CountedGoods : public Object, public ISkuProcessor {
 public:
  bool IsEnough(const IPrice& price) const override;
  std::optional<std::string> Pay(const IPrice& price, const SkuChangeInfo& info) override;
  std::optional<std::string> Grant(Ref<IReward>& reward, const SkuChangeInfo& info) override;

 protected:
  virtual std::int64_t Balance(RewardSkuId kind) const = 0;
  virtual void Add(RewardSkuId kind, std::int64_t change, const SkuChangeInfo& info) = 0;
  /// Its own analytics event.
  virtual void ReportGranted(std::int32_t, const SkuChangeInfo&) {}

  Ref<ILogger> Logger = GetLogger("Finance");
};

}  // namespace Common
