/*
 * Declares the step that turns a purchase entry into goods, with the wheel and player records it
 * changes on the way.
 */
#pragma once
#include "base/Container.h"
#include "common/finance/FinanceProcessor.h"
#include "common/player/records/PlayerData.h"
#include "common/player/records/PurchaseRecords.h"
#include "common/player/records/WheelRecords.h"
#include "common/player/repositories/IRepository.h"
#include "session/bonuses/api/IBonusService.h"

namespace Features::Payments {

/// Gives the player all that a purchase holds.
class PurchaseAccumulationRewardHandler : public Object {
 public:
  struct Needs {
    Lazy<Common::IFinanceProcessor> Finance;
    Ref<Common::IRepository<Common::LuckyWheelData>> Wheels;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Lazy<Common::IBonusService> Bonuses;
  };
  explicit PurchaseAccumulationRewardHandler(Needs needs) : _use(std::move(needs)) {}

  // The entry's Product must be set, since it is read without a check. useDefaultAnimation is
  // passed on to the finance processor.
  void AddRewards(const Common::LocalPurchaseDataEntry& entry, bool useDefaultAnimation);

 private:
  // Called for products of the LUCKY_WHEEL group only.
  void NoteWheelPurchase(const Common::LocalPurchaseDataEntry& entry);

  Needs _use;
};

}  // namespace Features::Payments
