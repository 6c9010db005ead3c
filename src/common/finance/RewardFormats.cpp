/*
 * Turns a reward into the short text for its icon. The facade hands it to the first converter that
 * supports it, and the default converter then chooses the form by class and kind. Both throw
 * InvalidOperation for a reward that none of them can write.
 */
#include "common/finance/RewardFormats.h"

#include <cmath>

#include "common/localization/Localization.h"
#include "common/numbers/ScientificNotation.h"

namespace Common {

bool DefaultRewardFormatConverter::IsRewardSupported(const IReward& reward) const {
  return dynamic_cast<const RewardWithAmount*>(&reward) || dynamic_cast<const RewardWithMultiplier*>(&reward);
}

Task<std::string> DefaultRewardFormatConverter::FormatReward(Ref<IReward> reward, CancellationToken) {
  if (auto* multiplied = dynamic_cast<RewardWithMultiplier*>(reward.get())) {
    if (reward->Kind != RewardSkuId::FarmHarvestMultiplier) {
      // The cast drops the fraction, so 2.5 is shown as "x2".
      co_return "x" + std::to_string(std::int64_t(multiplied->Multiplier));
    }
    // Rounded and not cut, since 0.29 * 100 lies just below 29 as a double.
    co_return "+" + std::to_string(std::llrint(multiplied->Multiplier * 100)) + "%";
  }
  auto* counted = dynamic_cast<RewardWithAmount*>(reward.get());
  if (!counted) {
    throw InvalidOperation(ToText(reward->Kind) + " - such skuId is not supported by DefaultRewardFormatConverter");
  }
  switch (reward->Kind) {
    case RewardSkuId::Credits:
    case RewardSkuId::Gems:
    case RewardSkuId::DecoCurrency: co_return ScientificNotation::SetScientificNotationString(counted->Amount);
    case RewardSkuId::TurboHarvest: co_return co_await GetTurboHarvestTranslation(counted->Amount);
    case RewardSkuId::MissionPoints: co_return std::to_string(counted->Amount);
    // Supported, but shown without text; leaving the case out would give "x1".
    case RewardSkuId::GoldenTicket: co_return "";
    // A negative amount brings its own sign and gets no "x".
    default: co_return (counted->Amount < 0 ? "" : "x") + std::to_string(counted->Amount);
  }
}

Task<std::string> RewardFormatConverterFacade::GetFormattedReward(Ref<IReward> reward, CancellationToken token) {
  for (auto& converter : _converters) {
    // The first match wins, so a special converter must stand ahead of a general one.
    if (converter->IsRewardSupported(*reward)) return converter->FormatReward(std::move(reward), std::move(token));
  }
  throw InvalidOperation("Couldn't find provider for " + Describe(*reward));
}

}  // namespace Common
