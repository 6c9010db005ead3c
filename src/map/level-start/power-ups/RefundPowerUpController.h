#pragma once
#include "common/finance/FinanceProcessor.h"
#include "common/player/repositories/PlayerChange.h"
#include "common/player/repositories/SaveNotifier.h"
#include "map/level-start/api/PowerUps.h"

namespace Features::PowerUps {

struct PowerUpBoughtCostData {
  PowerUpsType PowerUpType;
  int Amount;
  int CreditsPaid;
};

/// A pack's price depends on the price mode. So when the mode changes, the packs bought since the last level start are
/// given back. Kept in memory only.
class RefundPowerUpController : public Object {
 public:
  RefundPowerUpController(Ref<Common::IFinanceProcessor> finance, Ref<Common::IRequestSaveNotifier> saves,
                          Ref<Common::PlayerChange> player)
      : _finance(std::move(finance)),
        _saves(std::move(saves)),
        _playerChanged(player->Happened.Subscribe([this] { ResetRefundList(); })) {}

  void SavePurchasedPowerUpForRefund(PowerUpBoughtCostData purchase) { _purchases.push_back(purchase); }
  /// A pack that is no longer whole stays with the player.
  void RefundAllBoughtPowerUps();
  void ResetRefundList() { _purchases.clear(); }

  Event<> Refunded;

 private:
  Ref<Common::IFinanceProcessor> _finance;
  Ref<Common::IRequestSaveNotifier> _saves;
  std::vector<PowerUpBoughtCostData> _purchases;
  Subscription _playerChanged;
};

}  // namespace Features::PowerUps
