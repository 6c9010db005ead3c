#pragma once
#include "map/level-start/power-ups/PowerUpViews.h"
#include "presentation/windows/ClosableWindow.h"

namespace Features::PowerUps {

struct PowerUpPurchaseViewRequest {
  PowerUpsType PowerUpType;
  int PowerUpsAmountInPack;
  std::string PowerUpCostByPackLocalizationText, PowerUpLocalizationTitle, PowerUpLocalizationText;
};

class PowerUpPurchaseView : public Common::ClosableWindow {
 public:
  static constexpr auto TemplateKey = "PowerUpPurchasePopup";

  Event<> OnBuy;

  void InitPurchasePowerUpPopup(const PowerUpPurchaseViewRequest& request);
  static void Describe(Fields<PowerUpPurchaseView>& f);

 protected:
  void OnCreated() override;

 private:
  Link<PowerUpIcon> _powerUpIcon;
  Link<Engine::Button> _buyButton;
  Link<Engine::Text> _nameOfPowerUp, _descriptionOfPowerUp, _costOfPowerUp, _amountInPack;
};

}  // namespace Features::PowerUps
