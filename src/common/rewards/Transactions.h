#pragma once
#include <vector>

#include "common/rewards/RewardRecords.h"
#include "common/rewards/Rounding.h"
#include "common/rewards/Sku.h"

// What changes hands: prices that the player pays and rewards that the player gets. Prices are told apart by identity:
// code that waits for one to become affordable keeps it.

namespace Common {

struct ITransaction {
  explicit ITransaction(RewardSkuId kind) : Kind(kind) {}
  virtual ~ITransaction() = default;
  const RewardSkuId Kind;
};
struct IPrice : ITransaction {
  using ITransaction::ITransaction;
};
struct IReward : ITransaction {
  using ITransaction::ITransaction;
};

struct ITransactionWithAmount {
  explicit ITransactionWithAmount(std::int32_t amount) : Amount(amount) {}
  virtual ~ITransactionWithAmount() = default;
  std::int32_t Amount;
};
struct TransactionWithMultiplier {
  double Multiplier = 0;
};
/// A decoration of the farm; its season is the hundreds of the number.
struct TransactionWithDeco {
  std::int32_t DecoId = 0;
};

struct PriceWithAmount : IPrice, ITransactionWithAmount {
  PriceWithAmount(RewardSkuId kind, std::int32_t amount) : IPrice(kind), ITransactionWithAmount(amount) {}
};
struct PriceWithMultiplier : IPrice, TransactionWithMultiplier {
  PriceWithMultiplier(RewardSkuId kind, double multiplier) : IPrice(kind), TransactionWithMultiplier{multiplier} {}
};
struct SuperLuckyWheelPrice : IPrice {
  explicit SuperLuckyWheelPrice(std::int32_t stateId = 0) : IPrice(RewardSkuId::SuperLuckyWheel), StateId(stateId) {}
  const std::int32_t StateId;
};
struct DecoCouponPrice : IPrice, TransactionWithDeco {
  explicit DecoCouponPrice(std::int32_t decoId) : IPrice(RewardSkuId::DecoCoupon), TransactionWithDeco{decoId} {}
};
struct DecoItemPrice : IPrice, TransactionWithDeco {
  explicit DecoItemPrice(std::int32_t decoId) : IPrice(RewardSkuId::DecoItem), TransactionWithDeco{decoId} {}
};

struct RewardWithAmount : IReward, ITransactionWithAmount {
  RewardWithAmount(RewardSkuId kind, std::int32_t amount) : IReward(kind), ITransactionWithAmount(amount) {}
};
struct RewardWithMultiplier : IReward, TransactionWithMultiplier {
  RewardWithMultiplier(RewardSkuId kind, double multiplier) : IReward(kind), TransactionWithMultiplier{multiplier} {}
};
struct SuperLuckyWheelReward : IReward {
  explicit SuperLuckyWheelReward(std::int32_t stateId = 0) : IReward(RewardSkuId::SuperLuckyWheel), StateId(stateId) {}
  std::int32_t StateId;
};
struct DecoCouponReward : IReward, TransactionWithDeco {
  explicit DecoCouponReward(std::int32_t decoId) : IReward(RewardSkuId::DecoCoupon), TransactionWithDeco{decoId} {}
};
struct DecoItemReward : IReward, TransactionWithDeco {
  explicit DecoItemReward(std::int32_t decoId) : IReward(RewardSkuId::DecoItem), TransactionWithDeco{decoId} {}
};

/// Rewards in the order in which they are granted and shown.
using RewardList = std::vector<Ref<IReward>>;

/// Holds several rewards as a configuration gives them; resolved when it is granted.
struct RewardContainer : IReward {
  explicit RewardContainer(Common::RewardsData data, RoundingDescription rounding = {})
      : IReward(RewardSkuId::Container), Data(std::move(data)), Rounding(rounding) {}
  const Common::RewardsData Data;
  const RoundingDescription Rounding;
};
struct RewardListContainer : IReward {
  explicit RewardListContainer(RewardList rewards) : IReward(RewardSkuId::Container), RewardsList(std::move(rewards)) {}
  const RewardList RewardsList;
};

/// The same kind and amount on the other side; none for what can't be returned.
Ref<RewardWithAmount> ToReward(const IPrice& price);
Ref<PriceWithAmount> ToPrice(const IReward& reward);

/// The text for log lines.
std::string Describe(const ITransaction& transaction);

}  // namespace Common
