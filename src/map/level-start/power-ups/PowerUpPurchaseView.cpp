/*
 * Shows the pack on offer and passes taps on the buy button to OnBuy, which the purchase state
 * listens to. Title, description and cost arrive as finished texts; only the icon and the amount
 * are worked out from the type.
 */
#include "map/level-start/power-ups/PowerUpPurchaseView.h"

#include "common/finance/RewardTexts.h"
#include "map/level-start/power-ups/PowerUpCatalogue.h"

namespace Features::PowerUps {

void PowerUpPurchaseView::Describe(Fields<PowerUpPurchaseView>& f) {
  f.Base<ClosableWindow>();
  f("_powerUpIcon", &PowerUpPurchaseView::_powerUpIcon);
  f("_buyButton", &PowerUpPurchaseView::_buyButton);
  f("_nameOfPowerUp", &PowerUpPurchaseView::_nameOfPowerUp);
  f("_descriptionOfPowerUp", &PowerUpPurchaseView::_descriptionOfPowerUp);
  f("_costOfPowerUp", &PowerUpPurchaseView::_costOfPowerUp);
  f("_amountInPack", &PowerUpPurchaseView::_amountInPack);
}

void PowerUpPurchaseView::OnCreated() {
  ClosableWindow::OnCreated();
  Bind(_buyButton, OnBuy);
}

void PowerUpPurchaseView::InitPurchasePowerUpPopup(const PowerUpPurchaseViewRequest& request) {
  _powerUpIcon->Show(request.PowerUpType);
  _nameOfPowerUp->Set(request.PowerUpLocalizationTitle);
  _descriptionOfPowerUp->Set(request.PowerUpLocalizationText);
  _costOfPowerUp->Set(request.PowerUpCostByPackLocalizationText);
  // The count is formatted for the item of the catalogue row, so a type without a row throws here.
  _amountInPack->Set(Common::GetRewardCountString(InfoOf(request.PowerUpType).Item, request.PowerUpsAmountInPack));
}

}  // namespace Features::PowerUps
