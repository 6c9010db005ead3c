#include "map/level-start/power-ups/PowerUpsViewController.h"

#include "map/level-start/power-ups/PowerUpCatalogue.h"

namespace Features::PowerUps {

Task<> PowerUpsViewController::OnInitialize(PowerUpButtonsRequest request, CancellationToken) {
  _container = request.Container;
  auto recommended = _use.Recommendations->GetRecommendedPowerUp(request.Offer, *request.Deal, request.Level);
  for (auto* button : _container->CurrentLevelPowerUps()) {
    auto type = button->PowerUpType;
    ShowAmount(*button);
    if (request.IsModeActive) {
      button->InitAvailabilityPowerUpWithModes(IsOpen(type));
    } else {
      button->InitAvailabilityPowerUpWithoutModes(IsOpen(type));
    }
    button->InitRecommendationBadge(IsOpen(type) && type == recommended);
    if (InfoOf(type).Tutorial && _use.PowerUps->IsEnabledTutorial(type) && !IsSelected(type)) button->HideMarks();
    Listen(button->PowerUpClickEvent, &PowerUpsViewController::OnTap);
  }
  Listen(_use.Refunds->Refunded, &PowerUpsViewController::UpdatePowerUpAmountView);
  return {};
}

void PowerUpsViewController::UpdatePowerUpAmountView() {
  for (auto* button : _container->CurrentLevelPowerUps()) {
    if (IsOpen(button->PowerUpType)) ShowAmount(*button);
  }
}

void PowerUpsViewController::ShowAmount(PowerUpView& button) {
  auto type = button.PowerUpType;
  if (Balance(type) == 0) _use.Selection->RemoveSelectedPowerUpFromList(type);
  button.SetPowerUpAmountView(Balance(type), IsSelected(type));
}

void PowerUpsViewController::OnTap(PowerUpsType type) {
  if (!IsOpen(type)) return PowerUpShowMessageEvent(type);
  if (Balance(type) == 0) return PowerUpPurchaseEvent(type);
  if (IsSelected(type)) {
    _use.Selection->RemoveSelectedPowerUpFromList(type);
  } else {
    _use.Selection->SelectPowerUp(type);
  }
  ShowAmount(_container->GetPowerUpView(type));
}

}  // namespace Features::PowerUps
