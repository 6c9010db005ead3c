/*
 * Records a bonus reward in an analytics event by looking up the event field for its SKU and
 * handing the event back with the amount in it.
 */
#include "common/rewards/BonusRewardEvents.h"

#include "common/analytics/EventFields.h"

namespace Common {

// Taking and returning the event by value lets calls be nested, one for each reward.
EventStream::Event AddBonusReward(EventStream::Event event, SkuId sku, std::int64_t rewardAmount) {
  using namespace BonusEventFields;
  // A kind is recorded only if it has a row here; VipPoints has none, so such a reward adds no
  // field.
  static constexpr std::pair<SkuId, const char*> kFields[] = {
      {SkuId::Credits, Credits},
      {SkuId::CreditsFactor, CreditsFactor},
      {SkuId::FreeRound, FreeRound},
      {SkuId::FreeWild, FreeWild},
      {SkuId::FreePlus5, FreePlus5},
      {SkuId::FreeUndo, FreeUndo},
      {SkuId::PowerUpWildDrop, WildDrop},
      {SkuId::PowerUpClearPlayables, ClearPlayables},
      {SkuId::PowerUpRemoveCards, RemoveCards},
      {SkuId::PowerUpRemoveValueChangers, RemoveValueChangers},
      {SkuId::PowerUpRemoveCodeBreakers, RemoveCodeBreakers},
      {SkuId::PowerUpRemoveBombs, RemoveBombs},
      {SkuId::TurboHarvest, TurboHarvest},
      {SkuId::CropMasterExtraPicks, CropMasterExtraPicks},
      {SkuId::DiceQuestDice, DiceQuestDice},
      {SkuId::DiceQuestEnergy, DiceQuestEnergy},
  };
  for (auto& [known, field] : kFields) {
    if (known == sku) return event.With(field, rewardAmount);
  }
  return event;
}

}  // namespace Common
