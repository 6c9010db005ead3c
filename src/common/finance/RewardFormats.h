/*
 * Declares how rewards get their texts: converters that each know some rewards, and a facade that
 * picks one of them. Callers use the facade and need not know which converter answers. The texts
 * come as tasks, because a converter may have to wait, for example for a translation.
 */
#pragma once
#include "base/Cancellation.h"
#include "base/Container.h"
#include "base/Task.h"
#include "common/rewards/Transactions.h"

namespace Common {

/// Writes what stands beside the icons of some kinds of rewards.
class IRewardFormatConverter {
 public:
  virtual ~IRewardFormatConverter() = default;
  // To be asked before FormatReward, which may throw for a reward that isn't supported.
  virtual bool IsRewardSupported(const IReward& reward) const = 0;
  virtual Task<std::string> FormatReward(Ref<IReward> reward, CancellationToken token) = 0;
};

/// "x3", "1,234", "2hr" or "+125%".
class DefaultRewardFormatConverter : public Object, public IRewardFormatConverter {
 public:
  // Goes by the class of the reward and not by its kind.
  bool IsRewardSupported(const IReward& reward) const override;
  Task<std::string> FormatReward(Ref<IReward> reward, CancellationToken token) override;
};

/// Asks the first converter that knows the reward.
class IRewardFormatConverterFacade {
 public:
  virtual ~IRewardFormatConverterFacade() = default;
  virtual Task<std::string> GetFormattedReward(Ref<IReward> reward, CancellationToken token) = 0;
};

class RewardFormatConverterFacade : public Object, public IRewardFormatConverterFacade {
 public:
  // The order of the converters is their priority.
  explicit RewardFormatConverterFacade(Many<IRewardFormatConverter> converters) : _converters(std::move(converters)) {}
  Task<std::string> GetFormattedReward(Ref<IReward> reward, CancellationToken token) override;

 private:
  Many<IRewardFormatConverter> _converters;
};

}  // namespace Common
