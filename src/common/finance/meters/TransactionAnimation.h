#pragma once
#include "base/Cancellation.h"
#include "base/Event.h"
#include "common/rewards/Sku.h"

namespace Common {

/// How a change of a balance is shown.
struct TransactionAnimationSettings {
  CancellationToken Wait = {};  ///< held until it is cancelled; a token that never will be doesn't hold it
  bool PlayAudio = false;       ///< the meter ticks and pulses while it rises
  float Deceleration = 1;       ///< seconds in which it rises; it falls ten times faster
};

/// Passes changes of balances on to the meters that show them.
class ITransactionAnimationController {
 public:
  virtual ~ITransactionAnimationController() = default;
  /// Tells every meter of the kind. Prices come with a negative amount.
  virtual void AddAmount(RewardSkuId kind, std::int64_t amount, const TransactionAnimationSettings& settings) = 0;
  /// Brings the meters of the kind to the stored balance; what they are told of already isn't counted twice.
  virtual void Update(RewardSkuId kind, const TransactionAnimationSettings& settings) = 0;
};

}  // namespace Common
