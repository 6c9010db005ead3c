#pragma once
#include "common/finance/RewardFormats.h"
#include "common/finance/RewardTexts.h"
#include "events/narrative/NarrativeTerms.h"

namespace Features::Narrative {

/// Amounts as everywhere; a decoration, which has none, is named.
class NarrativeRewardFormat : public Object, public Common::IRewardFormatConverterFacade {
 public:
  explicit NarrativeRewardFormat(Ref<Common::IRewardFormatConverterFacade> usual) : _usual(std::move(usual)) {}

  Task<std::string> GetFormattedReward(Ref<Common::IReward> reward, CancellationToken token) override {
    if (Common::IsDecoType(*reward)) return Common::GetTranslation(Common::Localization::Narrative::RewardItemDeco);
    return _usual->GetFormattedReward(std::move(reward), std::move(token));
  }

 private:
  Ref<Common::IRewardFormatConverterFacade> _usual;
};

enum class NarrativeRewardGroup { Credits, Deco, Boosters };

inline NarrativeRewardGroup GroupOf(const Common::IReward& reward) {
  using enum Common::RewardSkuId;
  if (reward.Kind == Credits || reward.Kind == Gems) return NarrativeRewardGroup::Credits;
  return reward.Kind == DecoItem || reward.Kind == DecoCoupon ? NarrativeRewardGroup::Deco
                                                              : NarrativeRewardGroup::Boosters;
}

}  // namespace Features::Narrative
