/*
 * Keeps the purchase count in the common data at least as high as the length of the player's
 * purchase list. The other counting methods read it through PurchasesCount, which does this
 * catching up.
 */
#include "store/purchase/goods/PurchaseCountMigrationController.h"

namespace Features::Payments {

std::int32_t PurchaseCountMigrationController::PurchasesCount() {
  auto listed = std::int32_t(_player->Get()->PurchaseDataV2.size());
  // Only ever raises the counter: 7 listed and 5 stored gives 7, while 9 stored stays 9.
  if (_common->Get()->PurchasesCount < listed) Update(*_common, [&](auto& common) { common.PurchasesCount = listed; });
  return _common->Get()->PurchasesCount;
}

void PurchaseCountMigrationController::AddPurchase(Ref<Common::PurchaseData> purchaseData) {
  Update(
      *_player, [&](auto& player) { player.PurchaseDataV2.push_back(purchaseData); }, Common::UpdateReasonType::Common);
}

void PurchaseCountMigrationController::IncrementLevelsWonSinceLastPurchase() {
  if (PurchasesCount() > 0) Update(*_player, [](auto& player) { ++player.LevelsWonSinceLastPurchase; });
}

void PurchaseCountMigrationController::IncrementPurchasesCount() {
  auto count = PurchasesCount() + 1;
  Update(*_common, [&](auto& common) { common.PurchasesCount = count; }, Common::UpdateReasonType::Common);
}

}  // namespace Features::Payments
