#include "map/level-start/power-ups/RefundPowerUpController.h"

#include "map/level-start/power-ups/PowerUpCatalogue.h"

namespace Features::PowerUps {

using namespace Common;

void RefundPowerUpController::RefundAllBoughtPowerUps() {
  if (_purchases.empty()) return;
  for (auto& purchase : std::exchange(_purchases, {})) {
    auto pack = GetPowerUpPrice(purchase.PowerUpType, purchase.Amount);
    if (!_finance->IsEnough(*pack) || !_finance->Process(pack, SkuChangeSource::RefundPowerUp)) continue;
    _finance->Process(std::make_shared<RewardWithAmount>(RewardSkuId::Credits, purchase.CreditsPaid),
                      SkuChangeSource::RefundPowerUp);
  }
  _saves->RequestSave();
  Refunded();
}

}  // namespace Features::PowerUps
