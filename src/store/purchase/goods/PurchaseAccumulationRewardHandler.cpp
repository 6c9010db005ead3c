/*
 * Grants the goods of one purchase entry and updates the records tied to it. AddRewards hands a
 * reward list to the finance processor, notes a wheel purchase, resets the player's after-purchase
 * data and then fetches bonuses. It doesn't remember which entries it has granted, so callers must
 * call it once per purchase.
 */
#include "store/purchase/goods/PurchaseAccumulationRewardHandler.h"

#include "common/finance/RewardConversion.h"
#include "common/player/records/DailyRecords.h"
#include "common/rewards/Rounding.h"

namespace Features::Payments {

void PurchaseAccumulationRewardHandler::AddRewards(const Common::LocalPurchaseDataEntry& entry,
                                                   bool useDefaultAnimation) {
  using namespace Common;
  auto& product = *entry.Product;
  auto rewards = GetRewardsList(product);
  for (auto [kind, amount] : {std::pair(RewardSkuId::DiceQuestDice, product.DiceQuestDice),
                              {RewardSkuId::CropMasterExtraPicks, product.ExtraPicks}}) {
    // Zero amounts add nothing: a product with 5 dice and 0 extra picks gains one reward here.
    if (amount > 0) rewards.push_back(std::make_shared<RewardWithAmount>(kind, Saturate(amount)));
  }
  _use.Finance->Process(std::make_shared<RewardListContainer>(std::move(rewards)),
                        {SkuChangeSource::InAppPurchase, entry.PurchaseSourceUuid}, useDefaultAnimation);
  if (product.GroupType == ShopProductsGroupType::LUCKY_WHEEL) NoteWheelPurchase(entry);
  Update(*_use.Player, [&](auto& player) {
    auto& help = player.HelpingHandAfterPurchase;
    // The record may not exist before the first purchase; later purchases overwrite its
    // multipliers.
    if (!help) help = std::make_shared<HelpingHandAfterPurchaseData>();
    help->LevelMultipliers = product.LevelMultipliers;
    player.LevelsWonSinceLastPurchase = 0;
  });
  _use.Bonuses->FetchBonuses();
}

void PurchaseAccumulationRewardHandler::NoteWheelPurchase(const Common::LocalPurchaseDataEntry& entry) {
  Update(*_use.Wheels, [&](auto& wheels) {
    auto& wheel = wheels.SuperLuckyWheelRestoreData;
    if (!wheel) wheel = std::make_shared<Common::SuperLuckyWheelData>();
    // A newer wheel purchase replaces the id, ticket and cost together, so the three describe the
    // same purchase.
    wheel->SuperLuckyWheelPurchaseId = entry.PurchaseId;
    wheel->SuperLuckyWheelPurchaseTransactionTicket = entry.ZebPaymentsTransactionTicket;
    wheel->SuperLuckyWheelEstimatedCostInUsd = entry.Product->EstimatedCostInUsd;
  });
}

}  // namespace Features::Payments
