/*
 * Declares the counter of purchases, which spans two repositories: the list of purchases in the
 * player data and the number in the common data.
 */
#pragma once
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "store/purchase/api/IPurchaseCountController.h"

namespace Features::Payments {

class PurchaseCountMigrationController : public Object, public IPurchaseCountController {
 public:
  PurchaseCountMigrationController(Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> player,
                                   Ref<Common::IRepository<Common::ICommonDataPart>> common)
      : _player(std::move(player)), _common(std::move(common)) {}

  // Not const, because reading may write the raised number back.
  std::int32_t PurchasesCount() override;
  // Leaves the stored number alone; the next PurchasesCount raises it if the list has outgrown it.
  void AddPurchase(Ref<Common::PurchaseData> purchaseData) override;
  void IncrementLevelsWonSinceLastPurchase() override;
  void IncrementPurchasesCount() override;

 private:
  Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> _player;
  Ref<Common::IRepository<Common::ICommonDataPart>> _common;
};

}  // namespace Features::Payments
