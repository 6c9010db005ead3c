#pragma once
#include "framework/controllers/Controller.h"
#include "map/level-start/costs/PlayerProgressNeeds.h"
#include "map/level-start/power-ups/PowerUpRecommendationController.h"
#include "map/level-start/power-ups/PowerUpViews.h"
#include "map/level-start/power-ups/RefundPowerUpController.h"

namespace Features::PowerUps {

struct PowerUpButtonsRequest {
  Link<LevelProposalPowerUpContainerView> Container;  ///< has its offer already
  PowerUpsSet Offer;
  Ref<const Playfield::Data::LevelPropertyBase> Deal;
  PlayedLevel Level;
  bool IsModeActive = false;
};

/// Sets the three buttons of an open level-start popup up and answers their taps.
class PowerUpsViewController : public Controller<PowerUpButtonsRequest> {
 public:
  struct Needs {
    PlayerProgressNeeds Progress;
    Ref<Common::IRepository<Common::IWalletDataPart>> Wallet;
    Ref<IPowerUpsController> PowerUps;
    Ref<ISelectPowerUpsForLevelProposal> Selection;
    Ref<PowerUpRecommendationController> Recommendations;
    Ref<RefundPowerUpController> Refunds;
  };
  explicit PowerUpsViewController(Needs needs) : _use(std::move(needs)) {}

  Event<PowerUpsType> PowerUpPurchaseEvent;     ///< a tap on a power-up that the player has none of
  Event<PowerUpsType> PowerUpShowMessageEvent;  ///< a tap on one that isn't open yet

 protected:
  Task<> OnInitialize(PowerUpButtonsRequest request, CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }

 private:
  bool IsOpen(PowerUpsType type) const { return _use.Progress.LatestLevel() >= GetOpeningLevel(type); }
  bool IsSelected(PowerUpsType type) const { return std::ranges::count(_use.Selection->GetSelectedPowerUps(), type); }
  int Balance(PowerUpsType type) const { return GetPowerUpAmount(*_use.Wallet->Get(), type); }
  void UpdatePowerUpAmountView();
  void ShowAmount(PowerUpView& button);
  void OnTap(PowerUpsType type);

  Needs _use;
  Link<LevelProposalPowerUpContainerView> _container;
};

}  // namespace Features::PowerUps
